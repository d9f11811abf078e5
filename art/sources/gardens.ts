import { type Family, whole } from '../build/plans'
import { cloudGarden } from './gardens/clouds'
import { duneGarden } from './gardens/dunes'
import { forestGarden } from './gardens/forest'
import { winterGarden } from './gardens/glasshouse'
import { meadowGarden } from './gardens/meadow'

export default {
  'garden-background-meadow': whole(meadowGarden),
  'garden-background-lichtung': whole(forestGarden),
  'garden-background-bucht': whole(duneGarden),
  'garden-background-dorf': whole(winterGarden),
  'garden-background-insel': whole(cloudGarden),
} satisfies Family
