import { type Family, snug, whole } from '../build/plans'
import { barn } from './depths/barn'
import { emberChamber, rootCave, shellGrotto } from './depths/caves'
import { campfire, chest, hole, signpost } from './depths/finds'

/** The places of the depths, by the ids of their dungeons. */
export default {
  'depths-scheune': whole(barn),
  'depths-wurzel': whole(rootCave),
  'depths-grotte': whole(shellGrotto),
  'depths-glutkam': whole(emberChamber),
  'depths-met-sign': snug(signpost, 360),
  'depths-met-chest': snug(chest, 360),
  'depths-met-rest': snug(campfire, 360),
  'depths-met-trap': snug(hole, 360),
} satisfies Family
