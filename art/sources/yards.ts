/*
 * Lists the background of each of the five yards, where whole takes the complete painting and
 * alsoInSnow wraps the result in the same way for all.
 */
import { alsoInSnow, type Family, whole } from '../build/plans'
import { clearing } from './yards/clearing'
import { cove } from './yards/cove'
import { isles } from './yards/isles'
import { meadow } from './yards/meadow'
import { winter } from './yards/winter'

export default {
  'background-meadow': alsoInSnow(whole(meadow)),
  'background-lichtung': alsoInSnow(whole(clearing)),
  'background-bucht': alsoInSnow(whole(cove)),
  'background-dorf': alsoInSnow(whole(winter)),
  'background-insel': alsoInSnow(whole(isles)),
} satisfies Family
