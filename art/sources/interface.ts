import { type Family, whole } from '../build/plans'
import { clearing, journal, pavilion } from './interface/headers'
import { emblem, familyTree, portraitFrame, shelf } from './interface/keepsakes'
import { orchard } from './interface/orchard'

export default {
  'ui-games-pavilion-043': whole(pavilion),
  'ui-friends-clearing-043': whole(clearing),
  'ui-task-journal-042': whole(journal),
  'ui-title-emblem': whole(emblem),
  'ui-portrait-frame': whole(portraitFrame),
  'ui-family-tree': whole(familyTree),
  'ui-shop-shelf': whole(shelf),
  'game-fangduell-scene': whole(orchard),
} satisfies Family
