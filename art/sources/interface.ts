import { type Family, whole } from '../build/plans'
import { clearing, journal, pavilion } from './interface/headers'

export default {
  'ui-games-pavilion-043': whole(pavilion),
  'ui-friends-clearing-043': whole(clearing),
  'ui-task-journal-042': whole(journal),
} satisfies Family
