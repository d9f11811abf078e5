/*
 * Maps five garden background names to their painters, each wrapped by `whole` and then
 * `alsoInSnow`; `satisfies Family` checks the entries while the exported type keeps its exact
 * keys.
 */
import { alsoInSnow, type Family, whole } from '../build/plans'
import { cloudGarden } from './gardens/clouds'
import { duneGarden } from './gardens/dunes'
import { forestGarden } from './gardens/forest'
import { winterGarden } from './gardens/glasshouse'
import { meadowGarden } from './gardens/meadow'

export default {
  'garden-background-meadow': alsoInSnow(whole(meadowGarden)),
  'garden-background-lichtung': alsoInSnow(whole(forestGarden)),
  'garden-background-bucht': alsoInSnow(whole(duneGarden)),
  'garden-background-dorf': alsoInSnow(whole(winterGarden)),
  'garden-background-insel': alsoInSnow(whole(cloudGarden)),
} satisfies Family
