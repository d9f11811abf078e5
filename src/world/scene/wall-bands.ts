import { clamp } from '../../core/numbers'
import type { Box } from '../model/geometry'
import type { RoomBox } from './room-box'

/** Heights in the painting of a wall, which is 940 high: its ceiling, the rows of its print, its shelf. */
export const WALL_WIDTH = 824
export const WALL_HEIGHT = 940
const BEAM = 172
const PRINT = 298
const ROW = 60
const ROWS = 5
const SHELF = 597
const LEDGE = 704
const PANEL = 727

/** How deep the garland hangs at a place of the wall, from its left end. */
export const sag = (x: number) => 222 + 34 * Math.sin((((x + 60) % 290) / 290) * Math.PI)

/** The small lights on the garland. */
export const BULBS = Array.from({ length: 12 }, (_, i) => {
  const x = 60.6 + i * 64.8
  return [x, sag(x) + 9] as const
})

/** A strip of the painting, and where it lies on the wall. */
interface WallBand {
  from: number
  to: number
  y: number
  h: number
}

/** How a painted wall fills the one that a screen has: nothing on it is squashed, plain wall is left out or added. */
export interface WallBands {
  bands: WallBand[]
  /** So often the painting stands side by side. */
  times: number
  /** Scene units to one of the painting. */
  scale: number
  /** Where the shelf's things stand, and where the panel begins below it. */
  ledge: number
  panel: number
  /** Where two of its pictures meet, a post stands. */
  posts: Box[]
}

/** `around` is the window of the scene; the wall ends at the floor. */
export function wallBands(
  { wide, pixelScale }: RoomBox,
  floor: number,
  { x, y: top, w: width }: Omit<Box, 'h'>,
): WallBands {
  const high = floor - top
  // Held sideways the ceiling is left out
  const from = wide ? BEAM : 0
  const scale = Math.min(0.5 / pixelScale, high / (PRINT - from + WALL_HEIGHT - SHELF))
  const [ceiling, shelf] = [(PRINT - from) * scale, (WALL_HEIGHT - SHELF) * scale]
  const plain = high - ceiling - shelf
  const rows = clamp(Math.round(plain / (ROW * scale)), 0, ROWS)
  const bands = [
    { from, to: PRINT, y: top, h: ceiling },
    // Less than a row: a little bare wall
    { from: PRINT, to: PRINT + (rows * ROW || 4), y: top + ceiling, h: plain },
    { from: SHELF, to: WALL_HEIGHT, y: floor - shelf, h: shelf },
  ]
  const times = Math.max(1, Math.round((width * pixelScale) / 412))
  const post = 34 * scale
  return {
    bands: bands.filter(({ h }) => h > 0.01),
    times,
    scale,
    ledge: floor - (WALL_HEIGHT - LEDGE) * scale,
    panel: floor - (WALL_HEIGHT - PANEL) * scale,
    posts: Array.from({ length: times - 1 }, (_, i) => ({
      x: x + ((i + 1) * width) / times - post / 2,
      y: top,
      w: post,
      h: high,
    })),
  }
}
