import {
  aqua,
  at,
  beam,
  blob,
  bush,
  crystal,
  farHouse,
  fir,
  honey,
  lerp,
  lilac,
  linen,
  mushroom,
  Picture,
  type Point,
  palm,
  paper,
  ramp,
  rock,
  rose,
  rounded,
  smooth,
  surface,
  wood,
  worlds,
} from '../../kit'
import { hollow } from '../places/nursery'

/** The groove of a progress bar. */
export function track(): Picture {
  const p = new Picture(360, 36, 3)
  surface(p, rounded([1, 1, 358, 34], 17), [0, 0, 360, 36], wood, {
    top: 0.12,
    bottom: 0.4,
    touches: 260,
    touch: [40, 4],
  })
  p.line('M18 6H342', '#241a22', 5, { opacity: 0.45 })
  p.line('M18 33H342', '#fff0d0', 2, { opacity: 0.35 })
  return p
}

/** Light and shade over the filled part; the game takes only its tones. */
export function filling(): Picture {
  const p = new Picture(360, 36, 4)
  const grey = ramp('#5c5c5c', '#8c8c8c', '#c4c4c4', '#f6f6f6')
  surface(p, 'M0 0H360V36H0Z', [0, 0, 360, 36], grey, {
    top: 0.9,
    bottom: 0.3,
    touches: 320,
    touch: [46, 5],
    side: 0,
  })
  p.line('M10 9H350', '#ffffff', 5, { opacity: 0.8 })
  return p
}

/** A ring of braided grass and small flowers around what is chosen. */
export function ring(): Picture {
  const p = new Picture(320, 320, 5)
  const frame = rounded([14, 14, 292, 292], 52)
  p.line(frame, worlds.meadow.leaf(0.1), 17, { opacity: 0.4, move: [1, 3] })
  p.line(frame, worlds.meadow.leaf(0.5), 15)
  p.line(frame, worlds.meadow.leaf(0.86), 4, { move: [-2, -3] })
  for (const [x, y] of [
    [32, 30],
    [288, 30],
    [32, 290],
    [288, 290],
  ] as Point[]) {
    for (let i = 0; i < 5; i++) {
      const angle = (i / 5) * Math.PI * 2
      p.fill(blob(x + Math.cos(angle) * 10, y + Math.sin(angle) * 10, 9, 9, p.random, 0.04), linen(0.95))
    }
    p.fill(blob(x, y, 7, 7, p.random, 0.04), honey(0.6))
  }
  return p
}

/** The map of all journeys, on old paper: wood, beach, mountains, fire and stars. */
export function journeys(): Picture {
  const p = new Picture(960, 1280, 6)
  const parchment = ramp('#a98557', '#cfae7c', '#e9d2a2', '#f7e8c4', '#fff7e0')
  surface(p, 'M0 0H960V1280H0Z', [0, 0, 960, 1280], parchment, {
    top: 0.72,
    bottom: 0.62,
    touches: 2600,
    touch: [80, 10],
    amount: 0.1,
    side: 0.06,
  })
  const isle = (x: number, y: number, rx: number, ry: number, colour: (tone: number) => string) => {
    p.fill(blob(x, y, rx * 1.16, ry * 1.2, p.random, 0.07, 16), aqua(0.7), { opacity: 0.5 })
    p.fill(blob(x, y + 6, rx, ry, p.random, 0.06, 16), colour(0.25), { opacity: 0.7 })
    p.fill(blob(x, y, rx, ry, p.random, 0.06, 16), colour(0.62))
  }
  isle(250, 1020, 190, 110, worlds.meadow.ground)
  isle(690, 850, 200, 120, worlds.bucht.ground)
  isle(270, 600, 200, 120, worlds.dorf.ground)
  isle(700, 440, 180, 110, ramp('#4b3a48', '#7d5a62', '#b58478', '#e0b296'))
  isle(300, 220, 190, 110, lilac)
  const route: Point[] = [
    [300, 1060],
    [500, 960],
    [660, 880],
    [520, 720],
    [320, 630],
    [480, 520],
    [680, 460],
    [520, 320],
    [330, 250],
  ]
  p.add(
    `<path d="${smooth(route)}" fill="none" stroke="#a4594c" stroke-width="9" stroke-linecap="round" stroke-dasharray="2 24"/>`,
  )
  p.touches(t => {
    for (const [x, y, h] of [
      [140, 1030, 110],
      [200, 990, 130],
      [330, 990, 90],
    ])
      fir(t, x, y, h, h * 0.6, { ramp: worlds.meadow.leaf, snow: null, depth: y })
    for (const [x, y, h] of [
      [180, 600, 120],
      [260, 570, 150],
      [360, 600, 90],
    ])
      fir(t, x, y, h, h * 0.6, { depth: y })
    rock(t, 620, 450, 130, 100, { depth: 500 })
    rock(t, 760, 440, 160, 140, { depth: 490 })
    for (const [i, x] of [220, 280, 360].entries())
      crystal(t, x, 230, 80 + i * 14, 26, i % 2 ? aqua : lilac, 0, 600)
    bush(t, 420, 1040, 30, { depth: 900 })
  })
  palm(p, 760, 850, 150)
  palm(p, 830, 880, 110, { lean: -0.2 })
  farHouse(p, 270, 1080, 2.6)
  for (const [x, y] of [route[0], route[2], route[4], route[6], route[8]]) {
    p.fill(blob(x, y, 17, 13, p.random, 0.03), rose(0.2), { move: [1, 3] })
    p.fill(blob(x, y, 15, 11, p.random, 0.03), rose(0.7))
  }
  p.wash(
    p.radial(
      [
        [0.6, '#8a6038', 0],
        [1, '#6b4526', 0.5],
      ],
      [480, 640],
      860,
    ),
  )
  paper(p, { shade: '#7a5a3a', foot: 0 })
  return p
}

/** Down in the depths: a hall of roots and glowing stones, with a floor to stand on. */
export function depths(): Picture {
  const p = new Picture(960, 1280, 7)
  const { random } = p
  const deep = ramp('#16242c', '#24404a', '#3c646a', '#64918c', '#a6c8b4')
  hollow(p, deep, [480, 520])
  for (const side of [-1, 1])
    for (let i = 0; i < 4; i++) {
      const x = 480 + side * (300 + i * 60)
      beam(p, [x, -40], [x + side * 40, 860 + i * 50], 60 - i * 6, { ramp: deep, tone: 0.2 + (i % 2) * 0.1 })
    }
  const floor = Array.from({ length: 13 }, (_, i): Point => [i * 90 - 60, 800 - 26 * Math.cos((i - 6) / 2.4)])
  surface(p, `${smooth(floor)}V1290H-60Z`, [0, 770, 960, 510], deep, {
    top: 0.66,
    bottom: 0.08,
    touches: 1300,
    touch: [80, 8],
  })
  p.glow(480, 880, 420, 130, '#bfe8c8', 0.34)
  p.touches(t => {
    for (let i = 0; i < 7; i++) {
      const side = i % 2 ? 1 : -1
      const [x, y] = [480 + side * random.between(300, 440), 830 + i * 58]
      crystal(t, x, y, random.between(90, 190), 44, i % 3 ? aqua : lilac, side * 0.14, y)
      mushroom(t, x - side * 70, y + 12, random.between(36, 66), { depth: y + 1, ramp: i % 2 ? honey : aqua })
    }
  })
  for (let i = 0; i < 30; i++) {
    const [x, y] = [random() * 960, lerp(120, 1100, random())]
    p.glow(x, y, 20, 20, '#d6ffd8', 0.5)
    p.fill(`M${at(x, y - 3)}l3 3l-3 3l-3 -3z`, '#f2ffe8')
  }
  paper(p, { shade: '#0f1c22', foot: 0.4 })
  return p
}
