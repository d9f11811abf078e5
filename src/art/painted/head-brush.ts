import type { Palette } from '../species'

/** Half the side of the square that a head texture covers, where 100 is the radius of the head. */
const HALF = (50 * 3.4 * 128) / 96
/** No head reaches farther from its middle. */
const SEEN = 150

/** What a head is painted with: 0, 0 is its middle, 100 its radius, the eyes' line is -8 and the mouth's 33. */
export function brush() {
  const servers: string[] = []
  let strokes = ''

  const server = (make: (id: string) => string) => {
    const id = `p${servers.length}`
    servers.push(make(id))
    return id
  }
  const stop = (offset: number, colour: string, opacity: number) =>
    `<stop offset='${offset}' stop-color='${colour}' stop-opacity='${opacity}'/>`
  const all = (fill: string) =>
    `<path d='M${-SEEN} ${-SEEN}H${SEEN}V${SEEN}H${-SEEN}Z' fill='url(#${fill})'/>`

  return {
    /** The fur, lit from the upper left. */
    ground({ light, base, dark }: Palette) {
      strokes += all(
        server(
          id =>
            `<radialGradient id='${id}' gradientUnits='userSpaceOnUse' cx='-26' cy='-44' r='172'>${stop(0, light, 1)}${stop(0.46, base, 1)}${stop(1, dark, 1)}</radialGradient>`,
        ),
      )
    },
    /** The shade of a ball over all that was painted, and a little light from below. */
    round({ dark }: Palette, reach: number) {
      strokes += all(
        server(
          id =>
            `<radialGradient id='${id}' gradientUnits='userSpaceOnUse' cx='-16' cy='-20' r='${reach}'>${stop(0.58, dark, 0)}${stop(0.86, dark, 0.42)}${stop(1, dark, 0.75)}</radialGradient>`,
        ),
      )
    },
    /** An ellipse that fades at its edge; `core` is the part that doesn't. */
    soft(x: number, y: number, rx: number, ry: number, colour: string, opacity: number, core = 0) {
      const id = server(
        id =>
          `<radialGradient id='${id}'>${stop(core, colour, opacity)}${stop(core + 0.5 * (1 - core), colour, 0.55 * opacity)}${stop(1, colour, 0)}</radialGradient>`,
      )
      strokes += `<ellipse cx='${x}' cy='${y}' rx='${rx}' ry='${ry}' fill='url(#${id})'/>`
    },
    fill(d: string, colour: string, opacity = 1, transform = '') {
      strokes += `<path d='${d}' fill='${colour}' opacity='${opacity}'${transform && ` transform='${transform}'`}/>`
    },
    line(d: string, colour: string, width: number, opacity = 1) {
      strokes += `<path d='${d}' fill='none' stroke='${colour}' stroke-width='${width}' stroke-linecap='round' stroke-linejoin='round' opacity='${opacity}'/>`
    },
    url() {
      const picture = `<svg xmlns='http://www.w3.org/2000/svg' viewBox='${-HALF} ${-HALF} ${2 * HALF} ${2 * HALF}'><defs>${servers.join('')}</defs>${strokes}</svg>`
      return `data:image/svg+xml,${picture.replace(/[%#<>"]/g, encodeURIComponent)}`
    },
  }
}

export type Brush = ReturnType<typeof brush>

/** A path of absolute points, and the same on the other side of the face. */
export const mirror = (d: string): string =>
  d + d.replace(/(-?[\d.]+) (-?[\d.]+)/g, (_, x, y) => `${-Number(x)} ${y}`)
