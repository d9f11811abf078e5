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
  paleWood,
  plaster,
  type Ramp,
  ramp,
  rose,
  sage,
  smooth,
  wood,
} from '../../kit'

export type RoomWorld = 'meadow' | 'lichtung' | 'bucht' | 'dorf' | 'insel'

/** What a house is made of, and what its people like to paint and carve. */
export interface Style {
  timber: Ramp
  /** Sheets, main cloth, second cloth. */
  sheet: Ramp
  cloth: Ramp
  second: Ramp
  metal: Ramp
  wall: Ramp
  floor: Ramp
  /** The outline of a head board or a back, in a box of 1 × 1 with its foot at y = 1. */
  board: string
  motif: (p: Picture, x: number, y: number, r: number, colour?: string) => void
}

const heart: Style['motif'] = (p, x, y, r, colour = '#e9a08f') =>
  p.fill(
    `M${x} ${y + r}C${x - r * 1.6} ${y - r * 0.2} ${x - r * 0.9} ${y - r * 1.1} ${x} ${y - r * 0.3}C${x + r * 0.9} ${y - r * 1.1} ${x + r * 1.6} ${y - r * 0.2} ${x} ${y + r}Z`,
    colour,
  )

const sprig: Style['motif'] = (p, x, y, r, colour = '#7fa468') => {
  const leaves = [-2.3, -1.57, -0.84].map(angle => leafShape(x, y + r * 0.8, angle, r * 1.7, r * 0.7))
  p.fill(leaves.join(''), colour)
}

const shell: Style['motif'] = (p, x, y, r, colour = '#f3c6a6') => {
  p.fill(
    `M${x} ${y + r}L${x - r} ${y - r * 0.1}Q${x - r * 0.8} ${y - r} ${x} ${y - r}T${x + r} ${y - r * 0.1}Z`,
    colour,
  )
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
    const on = (k: number, turn = 0) =>
      `${x + Math.cos(angle + turn) * r * k} ${y + Math.sin(angle + turn) * r * k}`
    lines += `M${x} ${y}L${on(1)}M${on(0.62)}L${on(0.92, 0.34)}M${on(0.62)}L${on(0.92, -0.34)}`
  }
  p.line(lines, colour, r * 0.17)
}

const star: Style['motif'] = (p, x, y, r, colour = '#f8dc96') => {
  const points = Array.from({ length: 10 }, (_, i) => {
    const angle = (i / 10) * Math.PI * 2 - Math.PI / 2
    const k = i % 2 ? r * 0.5 : r
    return [x + Math.cos(angle) * k, y + Math.sin(angle) * k] as const
  })
  p.fill(smooth(points, true, 14), colour)
}

export const styles: Readonly<Record<RoomWorld, Style>> = {
  meadow: {
    timber: wood,
    sheet: linen,
    cloth: rose,
    second: sage,
    metal: brass,
    wall: plaster,
    floor: ramp('#7c5a48', '#a37b5c', '#c79f78', '#e2c298', '#f3ddb6'),
    board: 'M0 1V.42Q0 .1 .22 .14Q.36 -.04 .5 0Q.64 -.04 .78 .14Q1 .1 1 .42V1Z',
    motif: heart,
  },
  lichtung: {
    timber: ramp('#4c4036', '#6d5a46', '#937a5c', '#b99f78', '#dcc79c'),
    sheet: ramp('#a79b84', '#ccc2a4', '#e8e0c4', '#f7f1da'),
    cloth: ramp('#45684c', '#668c5c', '#8fae74', '#b9cc94', '#e2e6bd'),
    second: honey,
    metal: bark,
    wall: ramp('#8d8468', '#b3a884', '#d3c9a3', '#e9e1c0', '#f6f0d8'),
    floor: ramp('#6b5140', '#94714f', '#ba9566', '#d8b985', '#efd9aa'),
    board: 'M0 1V.2Q.04 .02 .14 .16Q.26 .3 .34 .1Q.46 -.06 .56 .08Q.66 .22 .76 .12Q.94 -.04 1 .26V1Z',
    motif: sprig,
  },
  bucht: {
    timber: paleWood,
    sheet: ramp('#b7aa9c', '#ddd0be', '#f3ead8', '#fffaf0'),
    cloth: azure,
    second: ramp('#b0705c', '#d99879', '#f0bf9c', '#fbdfc4'),
    metal: brass,
    wall: ramp('#97a8a6', '#bfccc4', '#dfe5d8', '#f1f1e4', '#fdfaf0'),
    floor: ramp('#94775f', '#b8987a', '#d6b997', '#ead5b4', '#f8ebd0'),
    board: 'M0 1V.34Q.02 .1 .1 .06L.5 .16L.9 .06Q.98 .1 1 .34V1Z',
    motif: shell,
  },
  dorf: {
    timber: ramp('#43302e', '#654640', '#8c6354', '#b38a70', '#d9b795'),
    sheet: ramp('#a9a7b4', '#cfd0d8', '#eceae8', '#fdf9f2'),
    cloth: berry,
    second: ramp('#4f6a8a', '#7590ac', '#a1b8cb', '#d2dee6'),
    metal: brass,
    wall: ramp('#6f5148', '#94705f', '#b78f77', '#d3b094', '#e9cdb0'),
    floor: ramp('#5b423b', '#82604f', '#a98266', '#caa584', '#e6cba8'),
    board: 'M0 1V.3Q0 .06 .12 .08Q.3 .1 .5 .02Q.7 .1 .88 .08Q1 .06 1 .3V1Z',
    motif: flake,
  },
  insel: {
    timber: ramp('#80709c', '#a292ba', '#c6b8d4', '#e4d9e6', '#f8f0f2'),
    sheet: ramp('#b3a4c8', '#d6cae2', '#efe6f2', '#fffaf8'),
    cloth: lilac,
    second: ramp('#b78aa4', '#dcaebc', '#f2cfd0', '#fdeae0'),
    metal: brass,
    wall: ramp('#a99cc2', '#c8bcd8', '#e2d8ea', '#f2eaf2', '#fdf7f6'),
    floor: ramp('#8c80ac', '#ac9fc4', '#cbbfd9', '#e2d8e8', '#f5eef4'),
    board: 'M0 1V.5Q-.04 .24 .14 .22Q.2 .02 .4 .08Q.56 -.08 .7 .1Q.9 .06 .9 .26Q1.04 .34 1 .56V1Z',
    motif: star,
  },
}

/** Fits a board's outline into a box. */
export function shaped(outline: string, x: number, y: number, w: number, h: number): string {
  let vertical = false
  let command = ''
  return outline.replace(/([A-Z])|(-?[\d.]+)/g, (_, letter: string, number: string) => {
    if (letter) {
      command = letter
      vertical = letter === 'V'
      return letter
    }
    const value = vertical ? y + Number(number) * h : x + Number(number) * w
    if (command !== 'V') vertical = !vertical
    return ` ${value.toFixed(1)} `
  })
}
