import { clamp } from '../../core/numbers'
import type { Box } from '../model/geometry'
import type { Shell } from './room-shell'

/** Things of the house that hang where the others leave room. */
export type Hanging = Partial<Record<'zeichnungen' | 'garderobe', Box>>

interface Strip {
  x: number
  w: number
}

/** The end of the wall that no round button and no name plate covers. */
const openEnd = ({ box, to, px }: Shell) =>
  Math.min(to, box.buttons.x, (box.free?.[1] ?? Number.POSITIVE_INFINITY) - px(8))

const belowGarland = ({ wall: { bands } }: Shell) => bands[0].y + bands[0].h

/** What the others leave of a stretch of wall at the height of a thing. */
function gaps({ y, h }: Pick<Box, 'y' | 'h'>, others: readonly Box[], from: number, to: number): Strip[] {
  const free: Strip[] = []
  let at = from
  for (const other of [...others].sort((a, b) => a.x - b.x)) {
    if (other.y >= y + h || other.y + other.h <= y) continue
    free.push({ x: at, w: Math.min(other.x, to) - at })
    at = Math.max(at, other.x + other.w)
  }
  free.push({ x: at, w: to - at })
  return free.filter(({ w }) => w > 0)
}

const grown = ({ x, y, w, h }: Box, by: number): Box => ({
  x: x - by,
  y: y - by,
  w: w + 2 * by,
  h: h + 2 * by,
})

export function placeWindows(shell: Shell): Box[] {
  const { plan, box, floor, px } = shell
  const inset = px(box.wide ? 24 : 50)
  const end = openEnd(shell)
  let { from } = shell
  return [plan.window, plan.window2].flatMap(place => {
    if (!place) return []
    const [x, , w, h] = place
    const free = Math.max(0, floor - box.y - inset - px(4))
    const shape = (w * 900) / (h * 1200)
    const width = Math.min(w * box.w, px(120), free * shape)
    const height = width / shape
    const y = box.y + inset + Math.max(0, (floor - box.y - inset - height) * 0.18)
    const middle = Math.max(from + width / 2, Math.min(box.x + (x + w / 2) * box.w, end - width / 2))
    from = middle + width / 2 + px(12)
    return [{ x: middle - width / 2, y, w: width, h: height }]
  })
}

/**
 * The family's picture hangs where its house wants it. Where a round button would hide it, it hangs below the buttons,
 * and on a low wall beside them; never lower than on the shelf.
 */
export function placePicture(shell: Shell, others: readonly Box[]): Box {
  const { plan, box, px, aspect, wallAbove, wall, from, to } = shell
  const shape = aspect('erinnerung')
  const most = Math.min(
    plan.pictures[2] * box.w,
    px(72),
    Math.max(px(12), wallAbove(box.wide ? 32 : 57)) * shape,
  )
  const wish = box.x + plan.pictures[0] * box.w
  const end = openEnd(shell)
  const around = others.map(other => grown(other, px(6)))
  const high = Math.max(box.y + px(box.wide ? 25 : 50), belowGarland(shell))
  for (const size of [1, 0.8, 0.6]) {
    const [w, h] = [size * most, (size * most) / shape]
    const onShelf = wall.ledge - h
    const heights = [[Math.min(high, onShelf), end]]
    if (!box.wide && wish + w > end && box.buttons.y <= onShelf) heights.unshift([box.buttons.y, to])
    for (const [y, limit] of heights) {
      const places = gaps({ y, h }, around, from, limit)
        .filter(gap => gap.w >= w)
        .map(gap => clamp(wish, gap.x, gap.x + gap.w - w))
        .sort((a, b) => Math.abs(a - wish) - Math.abs(b - wish))
      if (places.length) return { x: places[0], y, w, h }
    }
  }
  const w = 0.6 * most
  return { x: clamp(wish, from, end - w), y: wall.ledge - w / shape, w, h: w / shape }
}

/** In the middle of the widest gap at that height, a little smaller if need be; else not at all. */
function inGap(shell: Shell, y: number, w: number, shape: number, others: readonly Box[]): Box | undefined {
  const around = [...others, ...shell.wall.posts].map(other => grown(other, shell.px(5)))
  const [widest] = gaps({ y, h: w / shape }, around, shell.from, openEnd(shell)).sort((a, b) => b.w - a.w)
  const size = Math.min(1, (widest?.w ?? 0) / w)
  if (size < 0.72) return
  return { x: widest.x + (widest.w - size * w) / 2, y, w: size * w, h: (size * w) / shape }
}

export function hang(shell: Shell, others: readonly Box[], drawingShape: number): Hanging {
  const { px, wall, aspect } = shell
  const [high, hooks] = [belowGarland(shell) + px(6), aspect('garderobe')]
  const drawings = 240 * wall.scale
  // Below the drawings stand the things on the shelf
  const roomy = high + drawings / drawingShape < wall.ledge - 76 * wall.scale
  return {
    ...(roomy && { zeichnungen: inGap(shell, high, drawings, drawingShape, others) }),
    garderobe: inGap(shell, wall.panel + px(7), 196 * wall.scale, hooks, others),
  }
}
