import { type Family, whole } from '../build/plans'
import { meadow } from './yards/meadow'

export default {
  'background-meadow': whole(meadow),
} satisfies Family
