import { clamp } from '../core/numbers'
import { CORE } from './model/catalogue'

/** How large a pet is drawn whose foot stands at that height, beside the size of its own place on the page. */
export function depthScale(y: number, size: number, indoors?: { room: number; base: number }): number {
  const near = clamp((y - CORE.HOR) / (CORE.H - CORE.HOR), 0, 1)
  // The smallest ones stay in sight at the back
  const depth = Math.max(0.6 + 0.75 * near, 0.45 / Math.max(0.45, size))
  if (!indoors) return depth
  const { room, base } = indoors
  return Math.max((depth * 180 * room) / base, 44 / (base * Math.max(0.4, size)))
}
