import {
  beam,
  blob,
  footGrass,
  lerp,
  lilac,
  noise,
  Picture,
  pebble,
  type Ramp,
  ramp,
  soil,
  stone,
  stroke,
  surface,
  wood,
  worlds,
} from '../../kit'

/** Where plants stand: three behind, three in front. */
export const PLANTS: [x: number, y: number][] = [
  [413, 442],
  [770, 442],
  [1138, 442],
  [355, 626],
  [765, 626],
  [1165, 626],
]

/** The one garden bed of six plots, seen from a little above. */
export function gardenBed(): Picture {
  const p = new Picture(1536, 1024, 19)
  p.glow(768, 800, 760, 56, '#39424e', 0.42)
  const [top, foot] = [318, 700]
  const edge = (v: number) => [lerp(150, 70, v), lerp(1386, 1466, v)]
  const y = (v: number) => lerp(top, foot, v)
  const [a, b] = [edge(0), edge(1)]
  surface(p, `M${a[0]} ${top}H${a[1]}L${b[1]} ${foot}H${b[0]}Z`, [70, top, 1396, foot - top], soil, {
    top: 0.3,
    bottom: 0.5,
    touch: [60, 8],
    touches: 900,
    side: 0.1,
  })

  // Furrows of loose earth, a small mound for each plant
  p.touches(t => {
    for (let i = 0; i < 3400; i++) {
      const v = t.random()
      const [l, r] = edge(v)
      const [x, py] = [lerp(l, r, t.random()), y(v)]
      // Raked in furrows: each ridge is lit from behind, its near side lies in shade
      const ridge = Math.sin(v ** 0.9 * 44 + noise(x / 90, v * 4) * 1.3)
      t.add(
        Math.round(v * 12) + (ridge > 0 ? 0.5 : 0),
        soil(0.36 + ridge * 0.17 + t.random.wobble(0.12)),
        stroke(x, py, t.random.wobble(0.16), lerp(16, 34, v), lerp(3.4, 7, v)),
      )
    }
    for (const [x, py] of PLANTS) {
      const s = py < 500 ? 0.85 : 1
      for (let i = 0; i < 60; i++) {
        const [u, w] = [t.random.wobble(0.9), t.random()]
        const size = 11 * s * t.random.between(0.6, 1.2)
        t.add(
          20 + py / 100 + w,
          soil(0.42 + w * 0.3 - u * 0.12),
          stroke(x + u * 96 * s, py + 8 - w * (1 - u * u) * 34 * s, t.random.wobble(0.2), size * 2.4, size),
        )
      }
    }
    for (let i = 0; i < 30; i++)
      pebble(t, t.random.between(130, 1400), t.random.between(350, 680), t.random.between(3, 6))
  })

  // Boards between the plots, then the frame around them
  for (const u of [1 / 3, 2 / 3])
    beam(p, [lerp(a[0], a[1], u), top + 6], [lerp(b[0], b[1], u), foot], 20, { tone: 0.5 })
  beam(p, [lerp(a[0], b[0], 0.5), 505], [lerp(a[1], b[1], 0.5), 505], 18, { tone: 0.54 })
  beam(p, [a[0] - 12, top], [a[1] + 12, top], 34, { tone: 0.72, grain: 8 })
  beam(p, [a[0] - 6, top + 4], [b[0] - 4, foot + 12], 36, { tone: 0.64, grain: 8 })
  beam(p, [a[1] + 6, top + 4], [b[1] + 4, foot + 12], 36, { tone: 0.44, grain: 8 })
  beam(p, [b[0] - 20, 764], [b[1] + 20, 764], 54, { tone: 0.46, grain: 9 })
  beam(p, [b[0] - 22, 716], [b[1] + 22, 716], 52, { tone: 0.7, grain: 9 })
  for (const x of [b[0] - 10, lerp(b[0], b[1], 1 / 3), lerp(b[0], b[1], 2 / 3), b[1] + 10])
    beam(p, [x, 690], [x, 802], 34, { ramp: wood, tone: x > 1000 ? 0.42 : 0.58 })
  // Spilled earth and stones hold the frame on every kind of ground
  p.touches(t => {
    for (let i = 0; i < 520; i++) {
      const x = t.random.between(46, 1490)
      const heap = 0.6 + noise(x / 70, 2) * 0.6
      const size = t.random.between(6, 15)
      const lift = t.random() * 22 * heap
      t.add(
        Math.round((22 - lift) / 4),
        soil(0.4 + lift * 0.014 + t.random.wobble(0.14)),
        stroke(x, 802 - lift, t.random.wobble(0.2), size * 2, size * 0.9),
      )
    }
    for (let i = 0; i < 34; i++)
      pebble(t, t.random.between(60, 1476), 800 + t.random.wobble(7), t.random.between(6, 15), stone, 20 + i)
  })
  return p
}

/** What lies around a single plot of each world. */
const RIMS: Readonly<Record<keyof typeof worlds, Ramp>> = {
  meadow: stone,
  lichtung: ramp('#3f5a44', '#637c54', '#8ea06c', '#bcc794'),
  bucht: ramp('#b3907c', '#d8b99c', '#efdcc0', '#fff6e4'),
  dorf: ramp('#7f98b8', '#b4c6d8', '#e0e9ee', '#fffaf0'),
  insel: lilac,
}

/** A plot of its own: loose earth inside a ring of stones; `flat` is its height to its width. */
export const plotBed = (world: keyof typeof worlds, flat: number) => (): Picture => {
  const p = new Picture(560, 260, 23)
  const [x, y, rx] = [280, 130, 236]
  const ry = (rx * flat) / 1.06
  p.glow(x + 8, y + ry * 0.5, rx * 1.06, ry * 0.7, worlds[world].shade, 0.4)
  const earth = blob(x, y, rx * 0.95, ry * 0.86, p.random, 0.01, 16)
  surface(p, earth, [x - rx, y - ry, rx * 2, ry * 2], soil, {
    top: 0.32,
    bottom: 0.54,
    touch: [26, 6],
    amount: 0.2,
  })
  const ring = Array.from({ length: 26 }, (_, i) => (i / 26) * Math.PI * 2)
    .map(angle => [Math.cos(angle), Math.sin(angle)] as const)
    .sort((a, b) => a[1] - b[1])
  p.touches(t => {
    const { random } = t
    for (let i = 0; i < 90; i++) {
      const [angle, out] = [random() * Math.PI * 2, Math.sqrt(random()) * 0.78]
      const size = random.between(6, 13)
      t.add(
        0,
        soil(0.5 + random.wobble(0.24)),
        stroke(x + Math.cos(angle) * rx * out, y + Math.sin(angle) * ry * out, 0, size * 2.2, size * 0.8),
      )
    }
    for (const [i, [u, v]] of ring.entries()) {
      const size = 25 * random.between(0.84, 1.12) * (1 + v * 0.12)
      const [px, py] = [x + u * (rx - 18), y + v * (ry - 14)]
      const tone = 0.56 - u * 0.14 + random.wobble(0.06)
      const rim = RIMS[world]
      t.add(1 + i, rim(tone - 0.4), blob(px + 2, py + 4, size, size * 0.6, random, 0.05, 9))
      t.add(1 + i + 0.1, rim(tone), blob(px, py, size * 0.94, size * 0.56, random, 0.05, 9))
      t.add(
        1 + i + 0.2,
        rim(tone + 0.26),
        blob(px - size * 0.2, py - size * 0.17, size * 0.6, size * 0.28, random, 0.06, 8),
      )
    }
    for (const u of [-0.86, -0.4, 0.3, 0.84])
      footGrass(t, x + u * rx, y + Math.sqrt(1 - u * u) * (ry - 8) + 6, 22, {
        ramp: worlds[world].ground,
        height: 15,
        depth: 40,
      })
  })
  return p
}
