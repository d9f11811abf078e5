import { clamp } from '../core/numbers'
import { CORE } from './model/catalogue'

interface Room {
  /** Pixels to a unit of the room, and the width at which a pet is drawn before it is scaled. */
  room: number
  base: number
  /** No pet is drawn narrower: phones show a whole room on a small page. */
  least: number
}

/** How large a pet is drawn whose foot stands at that height, beside the size of its own place on the page. */
export function depthScale(y: number, size: number, indoors?: Room): number {
  const near = clamp((y - CORE.HOR) / (CORE.H - CORE.HOR), 0, 1)
  // The smallest ones stay in sight at the back
  const depth = Math.max(0.6 + 0.75 * near, 0.45 / Math.max(0.45, size))
  if (!indoors) return depth
  const { room, base, least } = indoors
  return Math.max((depth * 180 * room) / base, (least * (1 + 0.3 * near)) / (base * Math.max(0.4, size)))
}
