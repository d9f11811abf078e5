import { d2 } from '../../core/numbers'
/**
 * What the small pictures are made of. All of them are lit from the upper left: a darker tone shows along the lower
 * right, a white gleam in the upper left. `more` adds attributes to the element.
 */

/** A stroke with round ends. */
export const line = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${more}/>`

export const shape = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}"${more}/>`
export const dot = (x: number, y: number, r: number, fill: string, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"${more}/>`
export const oval = (x: number, y: number, rx: number, ry: number, fill: string, more = '') =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"${more}/>`
export const box = (x: number, y: number, w: number, h: number, r: number, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}"${more}/>`
export const edge = (colour: string, width: number) =>
  ` stroke="${colour}" stroke-width="${width}" stroke-linejoin="round"`
/** For what is either filled or drawn as a line; said of the whole, the page would keep it apart in every picture. */
export const faint = (opacity: number) => ` fill-opacity="${opacity}" stroke-opacity="${opacity}"`
export const turned = (angle: number, x: number, y: number) => ` transform="rotate(${angle} ${x} ${y})"`

/** The light on a smooth surface. */
export const gleam = (d: string, width = 1.5, opacity = 0.7) => line(d, '#FFF', width, faint(opacity))

/** A disc with its shaded rim and its gleam. */
export const ball = (x: number, y: number, r: number, fill: string, shade: string) => {
  const at = (share: number) => d2(share * r)
  return (
    dot(x, y, r, shade) +
    dot(d2(x - 0.075 * r), d2(y - 0.075 * r), at(0.893), fill) +
    gleam(`M${d2(x - at(0.66))} ${d2(y - at(0.26))}a${at(0.72)} ${at(0.72)} 0 0 1 ${at(0.4)} ${-at(0.4)}`)
  )
}

/** A rounded box with a shaded lower and right side. */
export const block = (
  x: number,
  y: number,
  w: number,
  h: number,
  r: number,
  fill: string,
  shade: string,
  depth = 1.3,
) => box(x, y, w, h, r, shade) + box(x, y, d2(w - depth), d2(h - depth), r, fill)

const STEP = /([a-z])([^a-z]*)/gi
const NUMBER = /-?(?:\d+\.?\d*|\.\d+)/g

/** What the numbers of a step are in turn: places across and down, radii, and what no size changes. */
const NUMBERS: Record<string, string> = { h: 'x', v: 'y', a: 'rr---xy' }

/** An outline shrunk towards a point. It is reckoned once: the page would carry a `transform` along in every picture. */
export const smaller = (d: string, share: number, x: number, y: number) =>
  d.replace(STEP, (_, step: string, numbers: string) => {
    const kinds = NUMBERS[step.toLowerCase()] ?? 'xy'
    const point: Record<string, number> = step < 'a' ? { x, y } : {}
    const shrunk = (numbers.match(NUMBER) ?? []).map((number, i) => {
      const kind = kinds[i % kinds.length]
      return kind === '-' ? number : d2(Number(number) * share + (point[kind] ?? 0) * (1 - share))
    })
    return step + shrunk.join(' ')
  })

/** How a form is finished: its corners rounded by a stroke of `soft`, an outline around it, the lit part's size. */
interface Finish {
  soft?: number
  rim?: string
  rimWidth?: number
  lit?: number
}

/** Any closed outline with a shaded lower right; (x, y) is the point of its edge where the light falls. */
export const form = (
  d: string,
  fill: string,
  shade: string,
  x: number,
  y: number,
  { soft = 0.8, rim, rimWidth = 1.3, lit = 0.9 }: Finish = {},
) => {
  const around = rim ? shape(d, rim, edge(rim, d2(soft + 2 * rimWidth))) : ''
  const inner = smaller(d, lit, x, y)
  return around + shape(d, shade, edge(shade, soft)) + shape(inner, fill, edge(fill, d2(soft * lit)))
}

/** A star with four long points. */
export const twinkle = (x: number, y: number, r: number, fill: string, more = '') => {
  const q = r * 0.24
  const [near, far] = [d2(q * 0.9), d2(r - q * 0.9)]
  return shape(
    `M${x} ${d2(y - r)}q${near} ${far} ${r} ${r}q${-far} ${near} ${-r} ${r}q${-near} ${-far} ${-r} ${-r}q${far} ${-near} ${r} ${-r}Z`,
    fill,
    more,
  )
}
