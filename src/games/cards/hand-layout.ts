import { clamp } from '../../core/numbers'

/** Where a card of the hand lies: its upper left corner, and how far it leans, in degrees. */
export interface Place {
  x: number
  y: number
  lean: number
}

interface HandLayout {
  places: Place[]
  width: number
  height: number
}

/** So much of a covered card is always seen: its value and its sign, wide enough for a finger. */
const LEAST_STRIP = 0.47
const WIDEST_STRIP = 0.86
/** So much of a card is seen under the next row. */
const ROW = 0.42
/** Room above the cards, into which those that may be played rise. */
export const RISE = 0.13

/**
 * Lays cards side by side, covering each other, in as many rows as they need. When not even `most` rows suffice,
 * the rows become longer than `room`, and the hand scrolls.
 */
export function layHand(
  count: number,
  room: number,
  most: number,
  card: { width: number; height: number },
): HandLayout {
  const { width, height } = card
  const fitting = Math.max(1, 1 + Math.floor((room - width) / (width * LEAST_STRIP)))
  const rows = clamp(Math.ceil(count / fitting), 1, most)
  const inRow = Math.ceil(count / rows)
  const strip = clamp((room - width) / Math.max(1, inRow - 1), width * LEAST_STRIP, width * WIDEST_STRIP)
  const wide = Math.max(room, width + (inRow - 1) * strip)
  const fan = rows === 1 && wide === room
  const lean = fan ? Math.min(3, 16 / Math.max(1, count)) : 0
  const places = Array.from({ length: count }, (_, i) => {
    const row = Math.floor(i / inRow)
    const length = Math.min(inRow, count - row * inRow)
    const off = (i % inRow) - (length - 1) / 2
    const x =
      rows === 1
        ? wide / 2 + off * strip - width / 2
        : (wide - width - (inRow - 1) * strip) / 2 + (i % inRow) * strip
    const sink = (off * lean * off * strip * Math.PI) / 360
    return { x, y: height * (RISE + row * ROW) + sink, lean: off * lean }
  })
  const sink = Math.max(0, ...places.map(({ y }) => y)) + height
  return { places, width: wide, height: sink }
}
