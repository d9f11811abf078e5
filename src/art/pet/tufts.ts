import { clamp } from '../../core/numbers'
import { mulberry32 } from '../../core/seeded'
import { path } from '../drawing'
import type { Figure, Point } from './types'

/** A point on an outline, and the way out of the shape there. */
interface Edge extends Point {
  out: number
}

/** Walks along path data of absolute moves, lines and curves; a point every `gap` units. */
function edges(d: string, gap: number): Edge[] {
  const found: Edge[] = []
  let from: Point = { x: 0, y: 0 }
  let last: Point | undefined
  let left = 0
  for (const [, letter, data] of d.matchAll(/([MLQC])([^A-Z]*)/g)) {
    const numbers = data.trim().split(/[ ,]+/).map(Number)
    const points = [from]
    for (let i = 0; i < numbers.length; i += 2) points.push({ x: numbers[i], y: numbers[i + 1] })
    from = points.at(-1)!
    for (let step = letter === 'M' ? 16 : 0; step <= 16; step++) {
      let row = points
      const share = step / 16
      while (row.length > 1)
        row = row.slice(1).map(({ x, y }, i) => ({
          x: row[i].x + share * (x - row[i].x),
          y: row[i].y + share * (y - row[i].y),
        }))
      const [point] = row
      if (last) {
        const far = Math.hypot(point.x - last.x, point.y - last.y)
        left -= far
        if (left < 0) {
          found.push({ ...point, out: Math.atan2(point.y - last.y, point.x - last.x) - Math.PI / 2 })
          left += gap
        }
      }
      last = point
    }
  }
  return found
}

type Bump = [angle: number, spread: number, length: number]

/** How far the fur stands out, in hundredths of the head's radius: everywhere, and more about some angles. */
const FUR: Readonly<Record<string, [everywhere: number, ...Bump[]]>> = {
  mopsi: [5, [30, 22, 8], [150, 22, 8], [-88, 14, 12]],
  grummel: [0, [-90, 22, 22]],
  wuschel: [5, [32, 20, 9], [148, 20, 9], [-90, 18, 12]],
  kraxx: [5, [-92, 34, 17], [20, 20, 8], [165, 20, 8]],
  funki: [4, [32, 20, 15], [148, 20, 15], [-90, 16, 12]],
  luni: [4, [-90, 40, 6]],
  prisma: [0, [-108, 26, 16]],
  nyx: [0, [-90, 34, 17]],
  quarzi: [4, [25, 20, 8], [155, 20, 8], [-90, 30, 10]],
  schlupfi: [4, [25, 20, 10], [155, 20, 10], [-90, 30, 8]],
  donni: [5, [-60, 26, 17], [-120, 26, 17], [30, 20, 12], [150, 20, 12]],
}

const lengthAt = (id: string, angle: number) => {
  const [everywhere, ...bumps] = FUR[id]
  const near = ([middle, spread, length]: Bump) => {
    const away = Math.abs(((angle - middle + 540) % 360) - 180) / spread
    return length * Math.exp(-away * away)
  }
  return Math.max(everywhere, ...bumps.map(near))
}

/**
 * Locks of fur that stand out over an outline (it runs clockwise). `long` says how far at an angle about the middle:
 * 0 is the right side, -90 the top. They part in the middle and hang down on both sides.
 */
function locks(d: string, middle: Point, long: (angle: number) => number, gap: number): string {
  const random = mulberry32(7)
  let drawn = ''
  for (const { x, y, out } of edges(d, gap)) {
    const [high, wide, lean] = [random(), random(), random() - 0.5]
    const [dx, dy] = [x - middle.x, y - middle.y]
    const size = long((Math.atan2(dy, dx) * 180) / Math.PI) * (0.55 + 0.8 * high)
    if (size < 1) continue
    const hang = clamp(dx / 14, -1, 1) * 0.7 + 0.5 * lean
    const half = gap * (0.6 + 0.35 * wide)
    /** Along the outline, and out of the shape. */
    const at = (along: number, away: number) =>
      path`${x - Math.sin(out) * along + Math.cos(out) * away} ${y + Math.cos(out) * along + Math.sin(out) * away}`
    const tip = at(Math.sin(hang) * size, Math.cos(hang) * size)
    const bend = 0.3 * hang * size
    drawn += `M${at(-half, -1.8)}Q${at(bend - 0.7 * half, 0.55 * size)} ${tip}Q${at(bend + 0.5 * half, 0.4 * size)} ${at(half, -1.8)}`
  }
  return drawn
}

/** Tufts of fur that hide the head's hard edge: behind the head with an outline, before it without one. */
export function tufts({ u, id, pal, hR, hY }: Figure, outline = ''): { behind: string; before: string } {
  if (!Object.hasOwn(FUR, id)) return { behind: '', before: '' }
  const d = locks(outline, { x: 100, y: hY }, angle => (lengthAt(id, angle) * hR) / 100, 0.11 * hR)
  const use = (paint: string) => `<use href="#${u}-locks" ${paint}/>`
  return {
    behind:
      `<defs><path id="${u}-locks" d="${d}"/></defs>` +
      use(`fill="none" stroke="${pal.dark}" stroke-width="2" stroke-linejoin="round"`),
    before: use(`fill="url(#${u}-headbg)"`),
  }
}
