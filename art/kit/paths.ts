import type { Random } from './random'

export type Point = readonly [x: number, y: number]
export type Box = readonly [x: number, y: number, w: number, h: number]

/** A number as short as a path needs it. */
export function n(value: number): string {
  const text = (Math.round(value * 10) / 10).toString()
  if (text.startsWith('0.')) return text.slice(1)
  return text.startsWith('-0.') ? `-${text.slice(2)}` : text
}

export const at = (x: number, y: number) => `${n(x)} ${n(y)}`

/** A straight-edged shape, or an open line. */
export const polygon = (points: readonly Point[]) => `M${points.map(([x, y]) => at(x, y)).join('L')}Z`
export const polyline = (points: readonly Point[]) => `M${points.map(([x, y]) => at(x, y)).join('L')}`

/** A soft curve through all points; `pull` 6 is round, 9 nearly straight. */
export function smooth(points: readonly Point[], closed = false, pull = 6): string {
  const count = points.length
  const get = (i: number) =>
    closed ? points[(i + count) % count] : points[Math.max(0, Math.min(count - 1, i))]
  let path = `M${at(points[0][0], points[0][1])}`
  for (let i = 0; i < (closed ? count : count - 1); i++) {
    const [a, b, c, d] = [get(i - 1), get(i), get(i + 1), get(i + 2)]
    const from = at(b[0] + (c[0] - a[0]) / pull, b[1] + (c[1] - a[1]) / pull)
    const to = at(c[0] - (d[0] - b[0]) / pull, c[1] - (d[1] - b[1]) / pull)
    path += `C${from} ${to} ${at(c[0], c[1])}`
  }
  return closed ? `${path}Z` : path
}

/** The area between an upper and a lower line, both given from left to right; its corners stay crisp. */
export const band = (upper: readonly Point[], lower: readonly Point[], pull = 6) =>
  `${smooth(upper, false, pull)}L${smooth([...lower].reverse(), false, pull).slice(1)}Z`

/** A slightly crooked ellipse. */
export function blob(
  x: number,
  y: number,
  rx: number,
  ry: number,
  random: Random,
  rough = 0.06,
  points = 10,
) {
  const phase = random() * Math.PI * 2
  return smooth(
    Array.from({ length: points }, (_, i) => {
      const angle = (i / points) * Math.PI * 2 + phase
      const k = 1 + random.wobble(rough)
      return [x + Math.cos(angle) * rx * k, y + Math.sin(angle) * ry * k] as const
    }),
    true,
  )
}

/** One touch of the brush: a thin lens from (x, y) along `angle`. */
export function dab(x: number, y: number, angle: number, length: number, width: number): string {
  const c = Math.cos(angle)
  const s = Math.sin(angle)
  const mx = x + c * length * 0.45
  const my = y + s * length * 0.45
  const [px, py] = [-s * width, c * width]
  return `M${at(x, y)}Q${at(mx + px, my + py)} ${at(x + c * length, y + s * length)}Q${at(mx - px, my - py)} ${at(x, y)}`
}

/** A dab laid around its middle instead of from its start. */
export const stroke = (x: number, y: number, angle: number, length: number, width: number) =>
  dab(x - (Math.cos(angle) * length) / 2, y - (Math.sin(angle) * length) / 2, angle, length, width)

/** A fuller, leaf-shaped touch. */
export function leaf(x: number, y: number, angle: number, length: number, width: number): string {
  const c = Math.cos(angle)
  const s = Math.sin(angle)
  const along = (t: number, side: number) =>
    at(x + c * length * t - s * width * 0.66 * side, y + s * length * t + c * width * 0.66 * side)
  return `M${at(x, y)}C${along(0.1, 1)} ${along(0.75, 1)} ${along(1, 0)}C${along(0.75, -1)} ${along(0.1, -1)} ${at(x, y)}`
}

/** A rectangle with rounded corners. */
export function rounded([x, y, w, h]: Box, radius: number): string {
  const r = Math.min(radius, w / 2, h / 2)
  return `M${at(x + r, y)}h${n(w - 2 * r)}q${n(r)} 0 ${n(r)} ${n(r)}v${n(h - 2 * r)}q0 ${n(r)} ${n(-r)} ${n(r)}h${n(2 * r - w)}q${n(-r)} 0 ${n(-r)} ${n(-r)}v${n(2 * r - h)}q0 ${n(-r)} ${n(r)} ${n(-r)}Z`
}

/** A door or window with a round head, exactly as the game cuts house doors out. */
export function arched([x, y, w, h]: Box): string {
  const c = w / 2
  return `M${at(x, y + h)}V${n(y + c)}Q${at(x, y)} ${at(x + c, y)}Q${at(x + w, y)} ${at(x + w, y + c)}V${n(y + h)}Z`
}
