/*
 * Holds what tells five worlds apart indoors: their materials, their cloth, a board outline and a
 * small painted emblem. The emblem functions share one signature and paint straight onto the
 * picture they are given, so a caller can use any of them without knowing which world it draws.
 * `styles` ties one set of choices to each world. The outlines in it are unit-sized and only
 * become a path in picture coordinates by way of `shaped`.
 */
import {
  azure,
  bark,
  berry,
  brass,
  honey,
  leaf as leafShape,
  lilac,
  linen,
  type Picture,
  type Ramp,
  ramp,
  rose,
  sage,
  smooth,
} from '../../kit'

export type RoomWorld = 'meadow' | 'lichtung' | 'bucht' | 'dorf' | 'insel'

/** What a house is made of, and what its people like to paint and carve. */
export interface Style {
  timber: Ramp
  /** Sheets, main cloth, second cloth. */
  sheet: Ramp
  cloth: Ramp
  /**
   * `hooks` compares this with `honey` by identity, so a new ramp with the same colours would not
   * count as a match.
   */
  second: Ramp
  metal: Ramp
  /** The broad band of its rug, and the rings on it. */
  rug: readonly [band: string, rings: string]
  /** The outline of a head board or a back, in a box of 1 × 1 with its foot at y = 1. */
  board: string
  /**
   * x and y are the middle and r is the reach, roughly. Without a colour each motif falls back to
   * its own default.
   */
  motif: (p: Picture, x: number, y: number, r: number, colour?: string) => void
}

const heart: Style['motif'] = (p, x, y, r, colour = '#e9a08f') =>
  p.fill(
    `M${x} ${y + r}C${x - r * 1.6} ${y - r * 0.2} ${x - r * 0.9} ${y - r * 1.1} ${x} ${y - r * 0.3}C${x + r * 0.9} ${y - r * 1.1} ${x + r * 1.6} ${y - r * 0.2} ${x} ${y + r}Z`,
    colour,
  )

const sprig: Style['motif'] = (p, x, y, r, colour = '#7fa468') => {
  // Angles are radians and y grows downwards, so -1.57 points straight up and the outer two lean
  // 0.73 to either side of it.
  const leaves = [-2.3, -1.57, -0.84].map(angle => leafShape(x, y + r * 0.8, angle, r * 1.7, r * 0.7))
  p.fill(leaves.join(''), colour)
}

const shell: Style['motif'] = (p, x, y, r, colour = '#f3c6a6') => {
  // `T` mirrors the control point of the `Q` before it, which makes the right half of the fan
  // match the left.
  p.fill(
    `M${x} ${y + r}L${x - r} ${y - r * 0.1}Q${x - r * 0.8} ${y - r} ${x} ${y - r}T${x + r} ${y - r * 0.1}Z`,
    colour,
  )
  // The ribs keep this brown whatever colour is passed; `colour` reaches the fan alone.
  p.line(
    `M${x} ${y + r}V${y - r * 0.8}M${x} ${y + r}L${x - r * 0.6} ${y - r * 0.6}M${x} ${y + r}L${x + r * 0.6} ${y - r * 0.6}`,
    '#a9745c',
    r * 0.12,
    {
      opacity: 0.5,
    },
  )
}

const flake: Style['motif'] = (p, x, y, r, colour = '#f7f3ea') => {
  let lines = ''
  for (let i = 0; i < 6; i++) {
    const angle = (i / 6) * Math.PI * 2
    // A point k radii out on the current arm, swung aside by `turn`. With r = 10 the twigs leave
    // the arm at 6.2 and end 9.2 from the middle.
    const on = (k: number, turn = 0) =>
      `${x + Math.cos(angle + turn) * r * k} ${y + Math.sin(angle + turn) * r * k}`
    lines += `M${x} ${y}L${on(1)}M${on(0.62)}L${on(0.92, 0.34)}M${on(0.62)}L${on(0.92, -0.34)}`
  }
  p.line(lines, colour, r * 0.17)
}

const star: Style['motif'] = (p, x, y, r, colour = '#f8dc96') => {
  const points = Array.from({ length: 10 }, (_, i) => {
    const angle = (i / 10) * Math.PI * 2 - Math.PI / 2
    // Even points are tips at r, odd ones notches at half of it. The quarter turn taken off above
    // puts tip 0 at the top.
    const k = i % 2 ? r * 0.5 : r
    return [x + Math.cos(angle) * k, y + Math.sin(angle) * k] as const
  })
  p.fill(smooth(points, true, 14), colour)
}

export const styles: Readonly<Record<RoomWorld, Style>> = {
  meadow: {
    timber: ramp('#5a4036', '#80593f', '#ad835c', '#d3aa79', '#f1d6a6'),
    sheet: linen,
    cloth: rose,
    second: sage,
    rug: ['#ead5a8', '#b98d52'],
    metal: brass,
    board: 'M0 1V.42Q0 .1 .22 .14Q.36 -.04 .5 0Q.64 -.04 .78 .14Q1 .1 1 .42V1Z',
    motif: heart,
  },
  lichtung: {
    timber: ramp('#453a30', '#655341', '#8b7254', '#b29871', '#d9c397'),
    sheet: ramp('#a79b84', '#ccc2a4', '#e8e0c4', '#f7f1da'),
    cloth: ramp('#45684c', '#668c5c', '#8fae74', '#b9cc94', '#e2e6bd'),
    second: honey,
    rug: ['#d6e3bd', '#8fa76c'],
    metal: bark,
    board: 'M0 1V.2Q.04 .02 .14 .16Q.26 .3 .34 .1Q.46 -.06 .56 .08Q.66 .22 .76 .12Q.94 -.04 1 .26V1Z',
    motif: sprig,
  },
  bucht: {
    timber: ramp('#6b5244', '#917156', '#b8946f', '#d9b992', '#f3dfbb'),
    sheet: ramp('#b7aa9c', '#ddd0be', '#f3ead8', '#fffaf0'),
    cloth: azure,
    second: ramp('#b0705c', '#d99879', '#f0bf9c', '#fbdfc4'),
    rug: ['#cfe5e2', '#7fb0ab'],
    metal: brass,
    board: 'M0 1V.34Q.02 .1 .1 .06L.5 .16L.9 .06Q.98 .1 1 .34V1Z',
    motif: shell,
  },
  dorf: {
    timber: ramp('#4c322e', '#6f4a40', '#9a6c56', '#c39879', '#e6c5a2'),
    sheet: ramp('#a9a7b4', '#cfd0d8', '#eceae8', '#fdf9f2'),
    cloth: berry,
    second: ramp('#4f6a8a', '#7590ac', '#a1b8cb', '#d2dee6'),
    rug: ['#f1cdbf', '#c5846f'],
    metal: brass,
    board: 'M0 1V.3Q0 .06 .12 .08Q.3 .1 .5 .02Q.7 .1 .88 .08Q1 .06 1 .3V1Z',
    motif: flake,
  },
  insel: {
    timber: ramp('#6d4f5e', '#93707a', '#bb9695', '#dcbfb2', '#f5e1cf'),
    sheet: ramp('#b3a4c8', '#d6cae2', '#efe6f2', '#fffaf8'),
    cloth: lilac,
    second: ramp('#b78aa4', '#dcaebc', '#f2cfd0', '#fdeae0'),
    rug: ['#e6d8f4', '#a98ed4'],
    metal: brass,
    board: 'M0 1V.5Q-.04 .24 .14 .22Q.2 .02 .4 .08Q.56 -.08 .7 .1Q.9 .06 .9 .26Q1.04 .34 1 .56V1Z',
    motif: star,
  },
}

/** Fits a board's outline into a box. */
export function shaped(outline: string, x: number, y: number, w: number, h: number): string {
  // Both outlive a single match: `replace` walks the outline from left to right, and each number
  // needs to know what came before it.
  let vertical = false
  let command = ''
  // Outlines must use absolute commands with plain x y pairs, or `V`. Small letters pass through
  // unseen, and the radii and flags of an arc would be scaled as if they were points.
  return outline.replace(/([A-Z])|(-?[\d.]+)/g, (_, letter: string, number: string) => {
    if (letter) {
      command = letter
      vertical = letter === 'V'
      return letter
    }
    const value = vertical ? y + Number(number) * h : x + Number(number) * w
    // `V` takes heights alone, so the axis must not flip there. In a box at 10, 20 of 100 × 50,
    // `M0 1V.42` gives x 10, y 70, then y 41.
    if (command !== 'V') vertical = !vertical
    return ` ${value.toFixed(1)} `
  })
}
