import type { RoomPlan } from '../../art/painted/rooms'
import { clamp } from '../../core/numbers'
import { GEO } from '../model/geometry'
import { ratio } from './painted-layers'
import type { RoomBox } from './room-box'
import { type WallBands, wallBands } from './wall-bands'

/** A room with its wall and floor, before anything stands in it. */
export interface Shell {
  of: string
  plan: RoomPlan
  box: RoomBox
  /** The height at which the wall meets the floor. */
  floor: number
  /** Between these two stands everything along the wall: what no side wall and, held sideways, no bar hides. */
  from: number
  to: number
  /** How its painted wall lies on it. */
  wall: WallBands
  px(pixels: number): number
  aspect(part: string): number
  /** What the wall leaves above the floor, below an inset from the ceiling. */
  wallAbove(inset: number): number
  /** The middle of a thing of that width, moved into the room. */
  within(x: number, width: number): number
}

/** `edge` is kept free along the walls, `band` is how much of the floor the beds take. */
export function shellOf(
  of: string,
  plan: RoomPlan,
  box: RoomBox,
  { edge, band }: { edge: number; band: number },
): Shell {
  const px = (pixels: number) => pixels / box.pixelScale
  const floor = box.y + box.h - Math.max(0.42 * box.h, band + edge + px(38))
  const from = Math.max(box.x + edge, (box.free?.[0] ?? box.x) + px(8))
  const to = Math.min(box.x + box.w - edge, box.wide ? box.buttons.x : Number.POSITIVE_INFINITY)
  return {
    of,
    plan,
    box,
    floor,
    from,
    to,
    px,
    wall: wallBands(box, floor, { x: GEO.x0, y: GEO.y0, w: GEO.w }),
    aspect: part => ratio(`interior-${of}-${part}`),
    wallAbove: inset => floor - box.y - px(inset),
    within: (x, width) => clamp(x, from + width / 2, to - width / 2),
  }
}
