/*
 * Returns, for a given world, a function that paints its house into a new picture. The style entry
 * gives the materials and the LEAVES box sets the door, from which the foot of the wall, the step
 * and the lantern are measured. Parts go on from back to front, with a few chosen by world.
 */
import { type Box, climber, Picture, type Point, pane, rose, stones } from '../../kit'
import {
  type BuildingWorld,
  chimney,
  dormer,
  entrance,
  ground,
  lantern,
  paintRoof,
  paintWall,
  saddle,
  styles,
  underEaves,
} from './style'

/** The door leaves: the game cuts them out of the pictures exactly here. */
const LEAVES: Readonly<Record<Exclude<BuildingWorld, 'meadow'>, Box>> = {
  lichtung: [210, 312, 94, 142],
  bucht: [216, 316, 82, 138],
  dorf: [210, 314, 90, 144],
  insel: [220, 300, 82, 142],
}

/** The home of the pets in the four far worlds, in a square of 512 pixels. */
export const house = (world: keyof typeof LEAVES) => (): Picture => {
  const p = new Picture(512, 512, 21)
  const style = styles[world]
  const leaf = LEAVES[world]
  const [x, y, w, h] = leaf
  const foot = y + h
  const roof = saddle(style, 256, 106, 284, 216)
  // Painted before wall and roof, so that they cover its lower end.
  if (world !== 'bucht') chimney(p, style, [356, 92, 44, 120])
  paintWall(p, style, [82, 256, 348, foot - 256])
  const frame = { ramp: style.timber, round: world === 'insel' || world === 'lichtung' }
  pane(p, [118, 338, 52, 62], frame)
  pane(p, [344, 338, 52, 62], frame)
  underEaves(p, style, [84, 272, 344, 70])
  paintRoof(p, style, roof, 10, 15)
  if (world === 'bucht') {
    dormer(p, style, 180, 206, 40)
    dormer(p, style, 334, 206, 40)
  } else dormer(p, style, 256, 212, 46)
  entrance(p, leaf, style.door, style.base)
  stones(p, [[x - 26, foot - 5, w + 52, 14, 0.14]], style.base)
  lantern(p, x - 24, y + 22, 22)
  if (world === 'lichtung')
    p.touches(t => {
      // The stem climbs from y 450 to 276 in steps of 6 and sways 8 to either side of x 418.
      const stem = Array.from({ length: 30 }, (_, i): Point => [418 + Math.sin(i * 0.5) * 8, 450 - i * 6])
      climber(t, stem, 12, { bloom: rose })
    })
  ground(
    p,
    style,
    [
      [96, 27],
      [416, 30],
      [356, 18],
    ],
    foot + 4,
  )
  return p
}
