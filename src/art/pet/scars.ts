/*
 * Draws one scar for each entry of `options.narben`, counting the entries without reading them.
 * Place and motif both follow from an entry's index, so a scar stays where it is when others are
 * added after it. The motifs are put together from short strokes, placed by a centre and an angle
 * in degrees.
 */
import { d1 } from '../drawing'
import { marksLine } from './outlines'
import type { Figure, Point } from './types'

const DARK = '#4A3A36'
const LIGHT = '#F7EEE8'

const at = (from: Point, along: Point, far: number): Point => ({
  x: from.x + along.x * far,
  y: from.y + along.y * far,
})

/**
 * The picture's y grows downwards, so positive degrees turn clockwise: 90 gives (0, 1), straight
 * down.
 */
const direction = (degrees: number): Point => {
  const angle = (degrees * Math.PI) / 180
  return { x: Math.cos(angle), y: Math.sin(angle) }
}

const across = ({ x, y }: Point): Point => ({ x: -y, y: x })

const point = ({ x, y }: Point) => `${d1(x)} ${d1(y)}`

const stroke = (d: string, colour: string, width: number, opacity: number) =>
  `<path d="${d}" stroke="${colour}" stroke-width="${width}" opacity="${opacity}"/>`

/** A fine dark line with a light rim. */
function line(centre: Point, degrees: number, half: number): string {
  const along = direction(degrees)
  const rim = at(centre, across(along), 0.8)
  const between = (middle: Point) => `M${point(at(middle, along, -half))}L${point(at(middle, along, half))}`
  return stroke(between(rim), LIGHT, 0.8, 0.5) + stroke(between(centre), DARK, 1.4, 0.6)
}

/**
 * A cut 10 long, with two stitches of 3.8 across it, each 2.3 from its middle.
 */
function seam(centre: Point, degrees: number): string {
  const along = direction(degrees)
  const stitch = (far: number) => {
    const middle = at(centre, along, far)
    const ends = [-1.9, 1.9].map(half => point(at(middle, across(along), half)))
    return stroke(`M${ends.join('L')}`, DARK, 0.9, 0.55)
  }
  return line(centre, degrees, 5) + stitch(-2.3) + stitch(2.3)
}

const cross = (centre: Point, degrees: number) => line(centre, degrees, 4) + line(centre, degrees + 90, 3.2)

/**
 * The curve bends only half as far as its control point: 1.5 off the straight line, not 3.
 */
function notch(centre: Point, degrees: number): string {
  const along = direction(degrees)
  const [from, bend, to] = [at(centre, along, -5), at(centre, across(along), 3), at(centre, along, 5)]
  return stroke(`M${point(from)}Q${point(bend)} ${point(to)}`, DARK, 1.3, 0.6)
}

const scratches = (centre: Point, degrees: number) =>
  [-2.8, 0, 2.8].map(far => line(at(centre, across(direction(degrees)), far), degrees, 2.1)).join('')

const MOTIFS = [seam, cross, notch, scratches]

export function scars(figure: Figure): string {
  const { options, hR, hY, bW, bH } = figure
  if (!options.narben?.length) return ''
  const body = marksLine(figure)
  // Head spots scale with `hR`, body spots with `bW` and `bH`. With `hR` 50 and `hY` 80 the first
  // lies at (81, 95.5).
  const spots: [number, number, number][] = [
    [100 - 0.38 * hR, hY + 0.31 * hR, 26],
    [100 + 0.27 * bW, body + 0.03 * bH, -22],
    [100 - 0.3 * bW, body + 0.15 * bH, 30],
    [100 + 0.36 * hR, hY - 0.4 * hR, -18],
    [100 + 0.15 * bW, body + 0.27 * bH, 14],
    [100 - 0.22 * hR, hY + 0.4 * hR, -40],
  ]
  // Six spots and four motifs go round separately: the seventh scar is a notch on the first one's
  // seam, and only the thirteenth repeats the first exactly.
  const marks = options.narben.map((_, i) => {
    const [x, y, degrees] = spots[i % spots.length]
    return MOTIFS[i % MOTIFS.length]({ x, y }, degrees)
  })
  return `<g stroke-linecap="round" fill="none">${marks.join('')}</g>`
}
