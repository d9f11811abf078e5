/*
 * Paints the ground that garden plants stand on. `gardenBed` draws a wide bed of six plots in
 * perspective, working from the glow and soil up to boards, optional snow and spilled earth, so
 * each step partly covers the one before. `PLANTS` ties the drawing together: the earth mounds and
 * the gaps in the snow both sit at its points. `plotBed` returns a function that draws a single
 * round plot, with stones and grass coloured for the given world.
 */
import {
  band,
  beam,
  blob,
  clamp,
  drift,
  footGrass,
  inSnow,
  lerp,
  lilac,
  noise,
  Picture,
  type Point,
  pebble,
  type Ramp,
  ramp,
  snow,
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

type Board = readonly [from: Point, to: Point, thick: number]

/** Snow on the soil, thin where something grows, and thick on the boards. */
function underSnow(p: Picture, boards: readonly Board[], edge: (v: number) => number[]) {
  p.touches(
    t => {
      for (let i = 0; i < 9000; i++) {
        const v = t.random()
        const [l, r] = edge(v)
        const [x, y] = [lerp(l, r, t.random()), lerp(326, 706, v)]
        // Distance to the nearest plant in ellipse radii, 0 at the plant and 1 on an oval 128 px
        // wide and 66 px high from its middle. With `drift` at 0, snow starts at 1.12, about 143
        // px to the side or 74 px above or below.
        const near = Math.min(...PLANTS.map(([px, py]) => Math.hypot((x - px) / 128, (y - py) / 66)))
        const deep = near - 1.12 + 0.5 * drift(x / 90, y / 34, 3)
        if (deep < 0) continue
        // Deeper snow gets larger and brighter touches; the size factor stops at 2.1 however far
        // the plants are.
        const size = 1 + clamp(2 * deep, 0, 1.1)
        const tone = clamp(0.5 + 0.9 * deep, 0, 0.86) + t.random.wobble(0.07)
        t.add(
          Math.round(6 * tone),
          snow(tone),
          stroke(x, y, t.random.wobble(0.1), size * lerp(16, 30, v), size * lerp(5, 8, v)),
        )
      }
    },
    { opacity: 0.9 },
  )
  for (const [[x0, y0], [x1, y1], thick] of boards) {
    const long = Math.hypot(x1 - x0, y1 - y0)
    const [dx, dy] = [(y1 - y0) / long, (x1 - x0) / long]
    // Steps are at most 26 px long, and `count + 1` points put one on each end of the board. A
    // board of 260 px gives 10 steps and 11 points.
    const count = Math.ceil(long / 26)
    const side = (way: number, k: number) =>
      Array.from({ length: count + 1 }, (_, i): Point => {
        // `way` also enters the noise, so the two sides of a heap waver differently, while each
        // `k` reads the same noise and the three heaps stay nested.
        const out = thick * way * k * (1 + 0.34 * noise(i * 0.9, x0 + way, 6))
        return [lerp(x0, x1, i / count) + out * dx, lerp(y0, y1, i / count) + out * dy]
      })
    const heap = (k: number) => band(side(-0.5, k), side(0.5, k))
    // Blue shade first, slightly wider and moved down, then the snow, then a narrower bright crest
    // moved up and left.
    p.fill(heap(1.15), '#8ca4c4', { opacity: 0.6, move: [2, thick * 0.16] })
    p.fill(heap(1), snow(0.66))
    p.fill(heap(0.72), snow(0.93), { move: [-thick * 0.08, -thick * 0.1] })
  }
}

/** The one garden bed of six plots, seen from a little above. */
export function gardenBed(): Picture {
  const p = new Picture(1536, 1024, 19)
  p.glow(768, 800, 760, 56, '#39424e', 0.42)
  const [top, foot] = [318, 700]
  // The bed widens towards the viewer: `v` is 0 at the back and 1 at the front. Halfway, the soil
  // runs from 110 to 1426.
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
    // The angle of the sine below grows by 44 radians from back to front, which makes about seven
    // furrows before the noise bends them.
    for (let i = 0; i < 3400; i++) {
      const v = t.random()
      const [l, r] = edge(v)
      const [x, py] = [lerp(l, r, t.random()), y(v)]
      // Raked in furrows: each ridge is lit from behind, its near side lies in shade
      const ridge = Math.sin(v ** 0.9 * 44 + noise(x / 90, v * 4) * 1.3)
      // Nearer touches lie over farther ones, and the extra 0.5 lets a lit ridge cover the shade
      // of its own row.
      t.add(
        Math.round(v * 12) + (ridge > 0 ? 0.5 : 0),
        soil(0.36 + ridge * 0.17 + t.random.wobble(0.12)),
        stroke(x, py, t.random.wobble(0.16), lerp(16, 34, v), lerp(3.4, 7, v)),
      )
    }
    for (const [x, py] of PLANTS) {
      // The back row stands at 442 and gets mounds at 0.85 of the size; the front row at 626 gets
      // full size.
      const s = py < 500 ? 0.85 : 1
      for (let i = 0; i < 60; i++) {
        const [u, w] = [t.random.wobble(0.9), t.random()]
        const size = 11 * s * t.random.between(0.6, 1.2)
        // The furrows end at depth 12.5, so mounds starting above 24 cover them, front row over
        // back row. `1 - u * u` makes a dome: clods rise up to 34 px in the middle and less
        // towards the sides.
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
  // The cross board lies between the two plant rows, and its ends come from halfway along the
  // slanting sides.
  beam(p, [lerp(a[0], b[0], 0.5), 505], [lerp(a[1], b[1], 0.5), 505], 18, { tone: 0.54 })
  beam(p, [a[0] - 12, top], [a[1] + 12, top], 34, { tone: 0.72, grain: 8 })
  beam(p, [a[0] - 6, top + 4], [b[0] - 4, foot + 12], 36, { tone: 0.64, grain: 8 })
  beam(p, [a[1] + 6, top + 4], [b[1] + 4, foot + 12], 36, { tone: 0.44, grain: 8 })
  beam(p, [b[0] - 20, 764], [b[1] + 20, 764], 54, { tone: 0.46, grain: 9 })
  beam(p, [b[0] - 22, 716], [b[1] + 22, 716], 52, { tone: 0.7, grain: 9 })
  // Four posts over the front boards, at about 60, 535, 1001 and 1476. The two beyond 1000 get the
  // darker tone, as the right side board does.
  for (const x of [b[0] - 10, lerp(b[0], b[1], 1 / 3), lerp(b[0], b[1], 2 / 3), b[1] + 10])
    beam(p, [x, 690], [x, 802], 34, { ramp: wood, tone: x > 1000 ? 0.42 : 0.58 })
  // Snow has to follow the beams to lie on them, and come before the spilled earth, which covers
  // the foot of the frame.
  if (inSnow())
    underSnow(
      p,
      [
        [[a[0] - 6, top - 12], [a[1] + 6, top - 12], 20],
        [[a[0] - 8, top], [b[0] - 8, foot], 20],
        [[a[1] + 8, top], [b[1] + 8, foot], 20],
        [[lerp(a[0], b[0], 0.5), 498], [lerp(a[1], b[1], 0.5), 498], 13],
        [[lerp(a[0], a[1], 1 / 3), top + 10], [lerp(b[0], b[1], 1 / 3), foot - 8], 13],
        [[lerp(a[0], a[1], 2 / 3), top + 10], [lerp(b[0], b[1], 2 / 3), foot - 8], 13],
        [[b[0] - 14, 694], [b[1] + 14, 694], 24],
      ],
      edge,
    )
  // Spilled earth and stones hold the frame on every kind of ground
  p.touches(t => {
    for (let i = 0; i < 520; i++) {
      const x = t.random.between(46, 1490)
      const heap = 0.6 + noise(x / 70, 2) * 0.6
      const size = t.random.between(6, 15)
      const lift = t.random() * 22 * heap
      // Grains low in the heap go in front: a lift of 0 gives depth 6, a lift of 22 gives depth 0.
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
  // Sorting by the sine puts the back stones first. The index later becomes the depth, so front
  // stones overlap those behind them.
  const ring = Array.from({ length: 26 }, (_, i) => (i / 26) * Math.PI * 2)
    .map(angle => [Math.cos(angle), Math.sin(angle)] as const)
    .sort((a, b) => a[1] - b[1])
  p.touches(t => {
    const { random } = t
    for (let i = 0; i < 90; i++) {
      // The square root spreads the grains evenly over the area instead of crowding them in the
      // middle, and 0.78 keeps their centres inside the ring.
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
      // Stones on the left are lighter, about 0.70 against 0.42 on the right before the wobble.
      const tone = 0.56 - u * 0.14 + random.wobble(0.06)
      const rim = RIMS[world]
      // Shade, body and highlight use `1 + i` to `1 + i + 0.2`, so a whole stone is finished below
      // the next one.
      t.add(1 + i, rim(tone - 0.4), blob(px + 2, py + 4, size, size * 0.6, random, 0.05, 9))
      t.add(1 + i + 0.1, rim(tone), blob(px, py, size * 0.94, size * 0.56, random, 0.05, 9))
      t.add(
        1 + i + 0.2,
        rim(tone + 0.26),
        blob(px - size * 0.2, py - size * 0.17, size * 0.6, size * 0.28, random, 0.06, 8),
      )
    }
    // The positive root places the tufts on the front half of the rim. Depth 40 keeps them over
    // the last stone, which ends at 26.2.
    for (const u of [-0.86, -0.4, 0.3, 0.84])
      footGrass(t, x + u * rx, y + Math.sqrt(1 - u * u) * (ry - 8) + 6, 22, {
        ramp: worlds[world].ground,
        height: 15,
        depth: 40,
      })
  })
  return p
}
