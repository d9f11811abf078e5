import { type Family, whole } from '../build/plans'
import { clearing } from './yards/clearing'
import { cove } from './yards/cove'
import { isles } from './yards/isles'
import { meadow } from './yards/meadow'
import { winter } from './yards/winter'

export default {
  'background-meadow': whole(meadow),
  'background-lichtung': whole(clearing),
  'background-bucht': whole(cove),
  'background-dorf': whole(winter),
  'background-insel': whole(isles),
} satisfies Family
