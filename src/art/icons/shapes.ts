/** What the small pictures are made of. `more` adds attributes to the element. */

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
export const faint = (opacity: number) => ` opacity="${opacity}"`

/** A star with four long points. */
export const twinkle = (x: number, y: number, r: number, fill: string, more = '') => {
  const q = r * 0.24
  return shape(
    `M${x} ${y - r}Q${x + q * 0.6} ${y - q * 0.6} ${x + r} ${y}Q${x + q * 0.6} ${y + q * 0.6} ${x} ${y + r}Q${x - q * 0.6} ${y + q * 0.6} ${x - r} ${y}Q${x - q * 0.6} ${y - q * 0.6} ${x} ${y - r}Z`,
    fill,
    more,
  )
}
