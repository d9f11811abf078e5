/*
 * Draws what grows out of the head: ears, wool and gills. An ear is first described without a
 * side, as offsets from a reference point; ears() then maps these offsets into the picture twice,
 * mirrored about x = 100, and records the point about which each ear turns. Wool and gills are
 * placed straight from the head's centre and radius. The results are strings of SVG, empty where
 * the pet has no such part.
 */
import { d1, path } from '../drawing'
import { starPath } from '../star'
import { coat, deep, fur } from './coat'
import type { Figure } from './types'

/** One ear in offsets from its reference point, positive towards the middle; x and y bring them into the picture. */
interface Ear {
  /** The reference point's distance from the middle line. */
  from: number
  /**
   * In the same offsets as the drawing, so it is mirrored along with it.
   */
  pivot: [x: number, y: number]
  /**
   * Shapes have to send every coordinate through `x` and `y`; a bare number would land on the same
   * spot for both ears. `outer` holds the fill and stroke for the side being drawn.
   */
  draw: (x: (dx: number) => number, y: (dy: number) => number, outer: string) => string
}

const disc = (x: number, y: number, r: number, paint: string) =>
  `<circle cx="${d1(x)}" cy="${d1(y)}" r="${d1(r)}" ${paint}/>`

/**
 * Adds the closing Z itself, so `d` must come without one.
 */
const closed = (d: string, paint: string) => `<path d="${d}Z" ${paint}/>`

/** A pointed leaf: from its outer root over the tip to the inner root, both edges bowing outward. */
function leaf(
  [ax, ay]: [number, number],
  [tx, ty]: [number, number],
  [bx, by]: [number, number],
  bulge: number,
  x: (dx: number) => number,
  y: (dy: number) => number,
): string {
  // A curve reaches `bulge` beyond its root when its control point stands out this far
  const [outX, outY] = [ax - bulge - Math.sqrt(bulge * (bulge + tx - ax)), (ay + ty) / 2 - 2]
  // The inner edge bows 2.4 past the inner root, at 42 % of the way down from tip to root. For a
  // tip at -20 and a root at (6, -0.8) the control point is (8.4, -11.9).
  const [inX, inY] = [bx + 2.4, ty + 0.42 * (by - ty)]
  return path`M${x(ax)} ${y(ay)}Q${x(outX)} ${y(outY)} ${x(tx)} ${y(ty)}Q${x(inX)} ${y(inY)} ${x(bx)} ${y(by)}`
}

/**
 * The two species with ears of their own are tested first, so their `parts.ears` is never looked
 * at. Null means that no ear is drawn.
 */
function earOf({ u, id, species, shape, pal, hR }: Figure): Ear | null {
  const { earS } = shape
  // Together with the line at 0.62 * hR above the centre this puts the usual reference point about
  // 0.9 * hR from the head's centre, so the roots disappear behind the head.
  const offset = 0.65 * hR
  const blush = `fill="url(#${u}-blushg)"`
  // Only the height follows `high`; the roots stay 18 apart. With 24 the tip is at 4 - 24 = -20
  // and the inner root at -0.8.
  const pointed = (high: number): Ear => ({
    from: offset,
    pivot: [-6, 10],
    draw: (x, y, outer) =>
      closed(leaf([-12, 10], [-2, 4 - high], [6, 4 - 0.2 * high], 0.9, x, y), outer) +
      closed(leaf([-6, 2], [-1, 2 - 0.5 * high], [2, 2 - 0.15 * high], 0.4, x, y), blush),
  })
  if (id === 'schlupfi') {
    const high = 38 * earS
    return {
      from: offset,
      pivot: [-6, 10],
      draw: (x, y, outer) =>
        closed(leaf([-12, 10], [-1, 2 - high], [7, 2 - 0.15 * high], 1.2, x, y), outer) +
        closed(
          leaf([-7, 3], [-1, 3 - 0.56 * high], [2, 3 - 0.16 * high], 0.5, x, y),
          `fill="${pal.dark}" opacity="0.5"`,
        ),
    }
  }
  if (id === 'traumi') {
    return {
      from: 0.84 * offset,
      pivot: [0, 9],
      // Leaves out `outer` and paints with the two gradients from lobePaint, so it has no outline
      // or fur from the coat.
      draw: (x, y) =>
        `${closed(
          path`M${x(0)} ${y(9)}Q${x(-10)} ${y(2)} ${x(-11)} ${y(-11)}Q${x(-10.5)} ${y(-19)} ${x(-5)} ${y(-19)}Q${x(1)} ${y(-18.5)} ${x(2)} ${y(-12)}Q${x(3.5)} ${y(-2)} ${x(0)} ${y(9)}`,
          `fill="url(#${u}-tmEarG)" stroke="${pal.dark}" stroke-width="1" opacity="0.9"`,
        )}<path d="${starPath(x(1), y(-13), 3.4, 4)}" fill="url(#${u}-tmEarTip)"/>`,
    }
  }
  switch (species.parts.ears) {
    case 'round':
      return {
        from: offset,
        pivot: [0, 14],
        draw: (x, y, outer) => disc(x(0), y(0), 16 * earS, outer) + disc(x(0), y(0), 8 * earS, blush),
      }
    case 'nub':
      return {
        from: 0.8 * offset,
        pivot: [0, 5],
        draw: (x, y, outer) => disc(x(0), y(-2), 9 * earS, outer),
      }
    case 'pointy':
      return pointed(24 * earS)
    case 'bigpointy':
      return pointed(34 * earS)
    case 'long':
      // Fixed in size: unlike the round and pointed ears, this one does not follow `earS`.
      return {
        from: 0.62 * offset,
        pivot: [0, 6],
        draw: (x, y, outer) =>
          closed(
            path`M${x(0)} ${y(6)}C${x(-13)} ${y(-4)} ${x(-16)} ${y(-24)} ${x(-14)} ${y(-40)}C${x(-13)} ${y(-49)} ${x(-9)} ${y(-52)} ${x(-4)} ${y(-52)}C${x(3)} ${y(-52)} ${x(6)} ${y(-47)} ${x(6)} ${y(-39)}C${x(7)} ${y(-24)} ${x(7)} ${y(-8)} ${x(0)} ${y(6)}`,
            outer,
          ) +
          closed(
            path`M${x(-2)} ${y(-4)}C${x(-8)} ${y(-12)} ${x(-9.5)} ${y(-26)} ${x(-8)} ${y(-38)}C${x(-7.5)} ${y(-44)} ${x(-6)} ${y(-46)} ${x(-4)} ${y(-46)}C${x(0)} ${y(-46)} ${x(1.5)} ${y(-42)} ${x(1)} ${y(-37)}C${x(2)} ${y(-24)} ${x(2)} ${y(-12)} ${x(-2)} ${y(-4)}`,
            blush,
          ),
      }
    case 'tufts':
      return {
        from: offset + 4,
        pivot: [0, 10],
        draw: (x, y, outer) =>
          closed(
            path`M${x(0)} ${y(10)}Q${x(-11)} ${y(-1)} ${x(-9)} ${y(-18)}Q${x(3)} ${y(-13)} ${x(6)} ${y(-2)}Q${x(5)} ${y(5)} ${x(0)} ${y(10)}`,
            outer,
          ),
      }
    // Any other value gives a pet without ears, not an error.
    default:
      return null
  }
}

/**
 * Both ears share these definitions, so they are written once, ahead of the two groups.
 */
const lobePaint = ({ u, id, pal }: Figure) =>
  id === 'traumi'
    ? `<defs><linearGradient id="${u}-tmEarG" x1="0" y1="1" x2="0.15" y2="0"><stop stop-color="${pal.dark}" stop-opacity="0.55"/><stop offset="0.6" stop-color="${pal.light}"/><stop offset="1" stop-color="#FFFBEF"/></linearGradient><radialGradient id="${u}-tmEarTip"><stop stop-color="#FFFFFF"/><stop offset="0.45" stop-color="${pal.accent}" stop-opacity="0.85"/><stop offset="1" stop-color="${pal.accent}" stop-opacity="0"/></radialGradient></defs>`
    : ''

/** Halves go up, also where a sum of fractions lands just below one. */
const pivotText = (value: number) => (Math.floor(value * 10 + 0.5 + 1e-9) / 10).toFixed(1)

/** The groups `-earL` and `-earR`, each with the point it turns about; they stand behind the head. */
export function ears(figure: Figure): string {
  const { u, pal, hR, hY } = figure
  const ear = earOf(figure)
  if (!ear) return ''
  const line = hY - 0.62 * hR
  const side = (name: 'L' | 'R', s: number) => {
    // With `from` = 26, an offset of -12 lands at 62 on the left and 138 on the right, and one of
    // 6 at 80 and 120: positive offsets approach the middle on both sides.
    const x = (dx: number) => 100 + s * (ear.from - dx)
    const y = (dy: number) => line + dy
    const [px, py] = ear.pivot
    const outer = `fill="${fur(figure, name)}" stroke="${pal.dark}" stroke-width="1.4"`
    // The turning point is stored in picture coordinates, already mirrored, so a reader need not
    // know the side.
    return `<g id="${u}-ear${name}" data-px="${pivotText(x(px))}" data-py="${pivotText(y(py))}">${ear.draw(x, y, outer)}</g>`
  }
  return lobePaint(figure) + side('L', -1) + side('R', 1)
}

/** The wool along the top of the head, with a curl in every lock. */
export function fluff(figure: Figure): string {
  const { u, pal, has, shape, hR, hY } = figure
  if (!has('cloudfluff')) return ''
  const places = Array.from({ length: 7 }, (_, i) => {
    // Seven angles from 0.12 to 0.88 of a half turn, running from left to right. The fourth is
    // exactly a quarter turn, which puts its lock at x = 100 and 0.95 * hR above the centre.
    const angle = Math.PI * (0.12 + (0.76 * i) / 6)
    return { x: 100 - Math.cos(angle) * 0.95 * hR, y: hY - Math.sin(angle) * 0.95 * hR }
  })
  const balls = places.map(({ x, y }) => `<circle cx="${d1(x)}" cy="${d1(y)}" r="${d1(13 * shape.earS)}"/>`)
  const r = 5.5 * shape.earS
  // Every curl starts with an absolute M, which lets all seven be joined into a single path with
  // one stroke.
  const curls = places.map(
    ({ x, y }) =>
      path`M${x - r} ${y + 0.5 * r}A${r} ${r} 0 1 1 ${x + 0.6 * r} ${y + 0.8 * r}Q${x - 0.3 * r} ${y + r} ${x - 0.1 * r} ${y}`,
  )
  return (
    `<g fill="url(#${u}-bg)">${balls.join('')}</g>` +
    coat(
      figure,
      () =>
        `<path d="${curls.join('')}" fill="none" stroke="${deep(pal.dark)}" stroke-width="1.5" stroke-linecap="round" opacity="0.5"/>`,
    )
  )
}

/** The group `-gillsg`: three fronds on each side, each with a bead. */
export function gills({ u, has, pal, hR, hY }: Figure): string {
  if (!has('gills')) return ''
  // The jelly sags to the left: on its narrow side the fronds reach back to the head
  const stalk = (i: number) => {
    // The extra 2 brings the stalk to the middle of the frond's root, which is 4 high.
    const y = hY - 0.35 * hR + 13 * i + 2
    return path`M${100 + 0.74 * hR} ${y + 1}Q${100 + 0.84 * hR} ${y - 1.5} ${100 + 0.94 * hR} ${y}`
  }
  // Stalks exist on the right side only and come before the fronds, which cover their outer ends.
  const stalks = `<path d="${[0, 1, 2].map(stalk).join('')}" stroke="${pal.accent}" stroke-width="4" stroke-linecap="round" fill="none"/>`
  const frond = (s: number, i: number) => {
    // Rows are 13 units apart whatever the head's size, while their start and their distance from
    // the middle follow hR.
    const [x, y] = [100 + s * 0.92 * hR, hY - 0.35 * hR + 13 * i]
    const leafed = path`M${x} ${y}Q${x + s * 11} ${y - 6} ${x + s * 20} ${y + 2}Q${x + s * 11} ${y + 9.5} ${x} ${y + 4}Z`
    return `<path d="${leafed}" fill="${pal.accent}"/><circle cx="${d1(x + s * 16)}" cy="${d1(y + 1)}" r="3.4" fill="#FFD4E0"/>`
  }
  const rows = [-1, 1].flatMap(s => [0, 1, 2].map(i => frond(s, i)))
  return `<g id="${u}-gillsg">${stalks}${rows.join('')}</g>`
}
