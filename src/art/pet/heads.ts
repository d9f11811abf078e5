import { path } from '../drawing'
import { coat } from './coat'
import { ghostOutline, ghostSize } from './outlines'
import { tufts } from './tufts'
import type { Figure } from './types'

/**
 * The right half of a head, from the top of the middle line down to the chin, in head radii: first the top, then
 * straight edges (x, y) and curves (two control points, x, y). The last point is the chin's corner.
 */
interface Half {
  points: number[][]
  /** How far the chin sags below its corners. */
  sag: number
}

const HALVES: Record<string, Half> = {
  mopsi: {
    points: [
      [0, -0.9],
      [0.62, -0.9, 1.12, -0.5, 1.12, 0.05],
      [1.12, 0.4, 0.9, 0.54, 0.76, 0.78],
    ],
    sag: 0.0375,
  },
  zahni: {
    points: [
      [0, -0.94],
      [0.4, -0.94, 1.02, -0.66, 1.02, -0.42],
      [1.02, 0.26, 0.62, 0.74, 0.44, 1.14],
    ],
    sag: 0.075,
  },
  quarzi: {
    points: [
      [0, -1.02],
      [0.42, -1.02, 1.02, -0.7, 1.02, -0.44],
      [1.02, 0.12, 0.52, 0.46, 0.32, 0.78],
    ],
    sag: 0.06,
  },
  schlupfi: {
    points: [
      [0, -0.88],
      [0.62, -0.88, 1.08, -0.58, 1.08, -0.05],
      [1.08, 0.42, 0.54, 0.42, 0.34, 0.82],
    ],
    sag: 0.075,
  },
  wuschel: {
    points: [
      [0, -0.94],
      [0.58, -0.94, 1.02, -0.58, 1.02, -0.06],
      [1.02, 0.18, 0.96, 0.34, 0.8, 0.46],
      [0.72, 0.54, 0.5, 0.6, 0.42, 0.78],
    ],
    sag: 0.06,
  },
  funki: {
    points: [
      [0, -0.94],
      [0.58, -0.94, 1.04, -0.62, 1.04, -0.12],
      [1.04, 0.22, 0.76, 0.44, 0.56, 0.48],
      [0.5, 0.62, 0.34, 0.74, 0.3, 0.92],
    ],
    sag: 0.06,
  },
  luni: {
    points: [
      [0, -0.72],
      [0.21, -0.72, 0.41, -0.71, 0.62, -0.68],
      [1.02, -0.6, 1.3, -0.36, 1.3, -0.02],
      [1.3, 0.32, 1, 0.56, 0.64, 0.66],
    ],
    sag: 0.05,
  },
  vulki: {
    points: [
      [0, -0.98],
      [0.24, -0.98, 0.38, -0.8, 0.4, -0.62],
      [0.44, -0.4, 1.05, -0.34, 1.14, -0.08],
      [1.19, 0.08, 1.16, 0.26, 1.08, 0.42],
      [0.98, 0.64, 0.62, 0.68, 0.5, 0.92],
    ],
    sag: 0.06,
  },
  prisma: {
    points: [
      [0, -0.93],
      [0.36, -0.93, 0.88, -0.7, 0.88, -0.42],
      [0.88, -0.1, 0.5, -0.02, 0.5, 0.24],
      [0.5, 0.48, 0.57, 0.62, 0.56, 0.9],
    ],
    sag: 0.0975,
  },
  donni: {
    points: [
      [0, -1.15],
      [0.15, -0.82],
      [0.42, -0.82, 1.08, -0.68, 1.08, -0.5],
      [1.08, -0.1, 0.98, 0.28, 0.82, 0.5],
      [0.68, 0.66, 0.36, 0.7, 0.3, 0.92],
    ],
    sag: 0.045,
  },
  nyx: {
    points: [
      [0, -0.98],
      [0.28, -0.98, 0.8, -0.84, 0.8, -0.6],
      [0.8, -0.2, 0.7, 0.06, 0.5, 0.3],
      [0.34, 0.62, 0.12, 0.92, 0.04, 1.24],
      [0, 1.28],
    ],
    sag: 0,
  },
}

/** Outlines that are not the same on both sides: whole paths in head radii. */
const WHOLE: Record<string, number[][]> = {
  glibbi: [
    [0.18, -0.68],
    [0.52, -0.7, 0.77, -0.44, 0.76, -0.1],
    [0.835, 0.14, 0.78, 0.42, 0.608, 0.62],
    [0.52, 0.8, 0.42, 0.93, 0.28, 0.94],
    [-0.14, 1.0, -0.56, 1.05, -0.9108, 0.9],
    [-1.22, 0.78, -1.4, 0.54, -1.38, 0.24],
    [-1.34, -0.3, -0.5, -0.75, 0.18, -0.68],
  ],
  kraxx: [
    [-0.62, -0.88],
    [0.7, -0.96],
    [0.96, -0.84, 1.1, -0.54, 1.1, -0.2],
    [1.1, 0.12, 0.78, 0.28, 0.58, 0.46],
    [0.46, 0.56, 0.34, 0.66, 0.3, 0.82],
    [0.16, 0.88, 0.02, 0.84, -0.08, 0.74],
    [-0.2, 0.6, -0.32, 0.52, -0.46, 0.4],
    [-0.7, 0.26, -0.92, 0.1, -0.92, -0.16],
    [-0.92, -0.5, -0.84, -0.76, -0.62, -0.88],
  ],
}

function draw(points: number[][], hR: number, hY: number): string {
  const x = (value: number) => 100 + value * hR
  const y = (value: number) => hY + value * hR
  return points
    .map((p, i) => {
      if (p.length === 6) return path`C${x(p[0])} ${y(p[1])} ${x(p[2])} ${y(p[3])} ${x(p[4])} ${y(p[5])}`
      return i ? path`L${x(p[0])} ${y(p[1])}` : path`M${x(p[0])} ${y(p[1])}`
    })
    .join('')
}

/** Goes down the right side, over the chin, and back up the left one. */
function mirrored({ points, sag }: Half): number[][] {
  const end = (p: number[]) => p.slice(-2)
  const [chinX, chinY] = end(points.at(-1)!)
  const low = chinY + sag / 0.75
  const whole = [...points]
  if (sag) whole.push([0.55 * chinX, low, -0.55 * chinX, low, -chinX, chinY])
  for (let i = points.length - 1; i > 0; i--) {
    const p = points[i]
    const [x, y] = end(points[i - 1])
    whole.push(p.length === 6 ? [-p[2], p[3], -p[0], p[1], -x, y] : [-x, y])
  }
  return whole
}

/** A box jaw under a narrow brow, flat at top and bottom. */
function boxJaw(hR: number, hY: number): string {
  const at = (a: number, b: number) => path`${100 + a * hR} ${hY + b * hR}`
  return `M${at(-0.36, -0.85)}L${at(0.36, -0.85)}Q${at(0.72, -0.85)} ${at(0.885, -0.2326)}L${at(1.05, 0.188)}Q${at(1.05, 0.62)} ${at(0.69, 0.62)}L${at(-0.69, 0.62)}Q${at(-1.05, 0.62)} ${at(-1.05, 0.188)}L${at(-0.885, -0.2326)}Q${at(-0.72, -0.85)} ${at(-0.36, -0.85)}`
}

/** Path data of the heads that are no ellipse; they run clockwise. */
function outline(id: string, hR: number, hY: number): string | undefined {
  if (id === 'grummel') return boxJaw(hR, hY)
  const points = Object.hasOwn(WHOLE, id)
    ? WHOLE[id]
    : Object.hasOwn(HALVES, id)
      ? mirrored(HALVES[id])
      : undefined
  return points && draw(points, hR, hY)
}

/** How far the chin lies below the middle of the head, in head radii. */
export function chinOf(id: string): number {
  const heights = outline(id, 1, 0)
    ?.match(/-?[\d.]+/g)
    ?.filter((_, i) => i % 2)
  return heights ? Math.max(...heights.map(Number)) : 0.94
}

/** The head's outline; the ghost's is its whole figure. */
export function headShape(figure: Figure): string {
  const { u, id, pal, ghost, hR, hY } = figure
  const { G, gy } = ghostSize(hR, hY)
  const d = ghost ? ghostOutline(G, gy) : outline(id, hR, hY)
  const form = d ? `path d="${d}Z"` : `ellipse cx="100" cy="${hY}" rx="${hR}" ry="${0.94 * hR}"`
  const shape = `<${form} fill="url(#${u}-headbg)" stroke="${pal.dark}" stroke-width="1.4"${ghost ? ' opacity="0.96"' : ''}/>`
  const whole =
    coat(figure, paint => {
      const { behind, before } = tufts(figure, d)
      return `${behind}${shape}${before || `<${form} fill="none" stroke="${paint('rim')}" stroke-width="1.8"/>`}`
    }) || shape
  if (!ghost) return whole
  return `${whole}<ellipse cx="${100 - 0.34 * G}" cy="${gy - 0.42 * G}" rx="${0.42 * G}" ry="${0.28 * G}" fill="url(#${u}-hl)"/>`
}

/** The gem on the storm guardian's forehead, cut into four facets. */
export function crownGem({ id, pal, hR, hY }: Figure): string {
  if (id !== 'donni') return ''
  const at = (a: number, b: number) => path`${100 + a * hR} ${hY + b * hR}`
  const [top, left, low, right, middle] = [
    at(0, -1.14),
    at(-0.19, -0.84),
    at(0, -0.54),
    at(0.19, -0.84),
    at(0, -0.84),
  ]
  const facet = (a: string, b: string, fill: string) => `<path d="M${a}L${b}L${middle}Z" fill="${fill}"/>`
  const facets =
    facet(top, left, '#FFF6D8') +
    facet(top, right, pal.accent) +
    facet(left, low, pal.accent) +
    facet(low, right, '#B9812F')
  return `<g stroke="${pal.dark}" stroke-width="0.8" stroke-linejoin="round">${facets}</g>`
}
