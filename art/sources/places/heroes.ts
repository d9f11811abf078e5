import {
  aqua,
  at,
  ball,
  beam,
  blob,
  branch,
  brass,
  bush,
  climber,
  crystal,
  fir,
  footGrass,
  frond,
  honey,
  lilac,
  linen,
  mushroom,
  Picture,
  type Point,
  pane,
  puff,
  rock,
  rope,
  rose,
  snow,
  stone,
  surface,
  tree,
  turned,
  worlds,
} from '../../kit'
import { goldStar } from '../buildings/fittings'

const FOOT = 610
const canvas = (seed: number) => new Picture(520, 660, seed)

/** The old apple tree of the meadow, with a birdhouse. */
function appleTree(): Picture {
  const p = canvas(5)
  tree(p, 226, FOOT, 172)
  p.touches(t => {
    for (let i = 0; i < 15; i++) {
      const angle = i * 2.4
      const out = 38 + i * 9
      ball(t, 226 + Math.cos(angle) * out, 236 + Math.sin(angle) * out * 0.8, 11, 11, rose, i * 2)
    }
    footGrass(t, 226, FOOT, 90, { height: 24 })
  })
  return p
}

/** The giant toadstool of the clearing; someone lives in it. */
function toadstool(): Picture {
  const p = canvas(6)
  p.touches(t => {
    mushroom(t, 262, FOOT, 500, { ramp: rose })
    mushroom(t, 78, FOOT, 120, { ramp: honey, depth: 10 })
    mushroom(t, 438, FOOT, 86, { ramp: rose, depth: 10 })
  })
  pane(p, [240, 452, 40, 46], { round: true })
  p.touches(t => {
    for (const x of [140, 372])
      for (let i = 0; i < 7; i++)
        frond(t, x, FOOT, -Math.PI / 2 + (i - 3) * 0.4, 78, {
          ramp: worlds.lichtung.leaf,
          depth: 3 - Math.abs(i - 3),
        })
    footGrass(t, 260, FOOT, 130, { height: 20, ramp: worlds.lichtung.ground })
  })
  return p
}

/** The little lighthouse of the cove. */
function lighthouse(): Picture {
  const p = canvas(7)
  p.touches(t => {
    rock(t, 170, FOOT, 190, 86, { depth: 0 })
    rock(t, 360, FOOT, 170, 74, { depth: 1 })
  })
  const shape = turned(
    p,
    262,
    [
      [196, 52],
      [400, 70],
      [582, 92],
    ],
    linen,
  )
  p.group({ clip: shape }, () => {
    for (const y of [262, 404, 546])
      surface(
        p,
        `M150 ${y}Q262 ${y + 36} 374 ${y}V${y + 62}Q262 ${y + 98} 150 ${y + 62}Z`,
        [150, y, 224, 90],
        rose,
        {
          top: 0.5,
          bottom: 0.42,
          side: 0.5,
        },
      )
  })
  pane(p, [244, 350, 34, 42], { round: true })
  p.glow(262, 150, 130, 110, '#ffe9ae', 0.7)
  p.fill(
    'M222 108H302V190H222Z',
    p.linear(
      [
        [0, '#fff8d8'],
        [1, '#f7d389'],
      ],
      [0, 108],
      [0, 190],
    ),
  )
  p.line('M222 108V190M262 108V190M302 108V190', brass(0.2), 6)
  beam(p, [196, 196], [328, 196], 15, { ramp: rose, tone: 0.3 })
  surface(p, 'M206 110Q230 44 262 40Q294 44 318 110Z', [206, 40, 112, 70], rose, { top: 0.62, bottom: 0.36 })
  p.touches(t => {
    ball(t, 262, 36, 9, 9, brass)
    for (const x of [120, 400]) bush(t, x, FOOT + 4, 30, { ramp: worlds.bucht.leaf, depth: 8 })
  })
  return p
}

/** The fir in the village square, with lights and a star. */
function festiveFir(): Picture {
  const p = canvas(8)
  p.touches(t => fir(t, 262, FOOT, 520, 350, { cover: 0.6 }))
  for (let row = 0; row < 5; row++) {
    const [y, half] = [226 + row * 72, 46 + row * 27]
    const cord = Array.from({ length: 9 }, (_, i): Point => {
      const u = i / 4 - 1
      return [262 + u * half, y + (1 - u * u) * 26]
    })
    p.line(`M${cord.map(([x, level]) => at(x, level)).join('L')}`, '#3d5368', 2.4, { opacity: 0.6 })
    for (const [i, [x, level]] of cord.entries()) {
      p.glow(x, level + 6, 20, 20, '#ffe29a', 0.7)
      p.touches(t => ball(t, x, level + 6, 7, 8, [honey, rose, aqua][(i + row) % 3]))
    }
  }
  goldStar(p, 262, 84, 30)
  p.touches(t => {
    for (const [x, r] of [
      [150, 70],
      [372, 76],
      [262, 92],
    ]) {
      t.add(0, snow(0.55), blob(x + 3, FOOT + 4, r, 18, t.random, 0.04))
      t.add(1, snow(0.95), blob(x, FOOT - 2, r * 0.95, 15, t.random, 0.04))
    }
  })
  return p
}

/** The wishing tree of the isles: pale blossoms, crystals, and stars on cords. */
function wishingTree(): Picture {
  const p = canvas(9)
  const blossom = rose
  p.touches(t => {
    branch(t, 262, FOOT, -1.5, 170, 44, 2, lilac)
    for (const [x, y, r] of [
      [170, 262, 96],
      [352, 252, 98],
      [262, 186, 118],
      [224, 300, 70],
      [318, 306, 66],
    ])
      puff(t, x, y, r, { ramp: blossom, leaf: 15, depth: 10 + y / 100, within: [262, 240, 200, 160] })
  })
  for (const [x, y, length] of [
    [150, 340, 70],
    [262, 350, 96],
    [372, 334, 60],
  ]) {
    rope(
      p,
      [
        [x, y],
        [x, y + length],
      ],
      3,
      linen,
    )
    goldStar(p, x, y + length + 14, 15)
  }
  p.touches(t => {
    for (const [x, h, lean] of [
      [168, 84, -0.2],
      [196, 58, 0.1],
      [342, 92, 0.2],
      [372, 60, 0.34],
    ])
      crystal(t, x, FOOT + 4, h, 28, x < 262 ? aqua : lilac, lean, 4)
    for (const x of [200, 262, 330]) t.add(6, stone(0.9), blob(x, FOOT + 6, 46, 9, t.random, 0.05))
  })
  p.touches(t =>
    climber(
      t,
      Array.from({ length: 12 }, (_, i): Point => [240 + i * 4, FOOT - 6 - i * 9]),
      8,
      { ramp: worlds.insel.leaf, bloom: honey },
    ),
  )
  return p
}

/** What stands behind the house and can be seen from afar. */
export const heroes = {
  meadow: appleTree,
  lichtung: toadstool,
  bucht: lighthouse,
  dorf: festiveFir,
  insel: wishingTree,
}
