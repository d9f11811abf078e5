/*
 * Draws, for each of the five room worlds, the plant its garden is known for, as a pair of
 * functions: growing first, ripe second. No picture exists until one of them is called. A shared
 * builder prepares canvas, mound and glow, then hands the world's painter a `ripe` flag, which the
 * painter turns into sizes, counts and colours. The painters use absolute coordinates around x 220
 * and one common ground line, so the builder's shift suits them all.
 */
import {
  azure,
  ball,
  blob,
  brass,
  dab,
  flower,
  frond,
  leaf as leafShape,
  lerp,
  lilac,
  mound,
  Picture,
  puff,
  ramp,
  rose,
  smooth,
  snow,
  stroke,
  type Touches,
  worlds,
} from '../../kit'
import type { RoomWorld } from '../rooms/style'

/**
 * The y of the ground line. Since y grows downwards, heights are subtracted from it, and 40 of the
 * canvas's 640 pixels stay free below.
 */
const FOOT = 600
/** Growing, and ripe with a glow around its upper half, `high` pixels over the ground. */
const grow = (high: number, draw: (t: Touches, ripe: boolean) => void) =>
  [false, true].map(ripe => () => {
    const p = new Picture(640, 640, 29)
    // Plants are laid out around x 220; the shift of 100 brings them to 320, the middle of the
    // canvas.
    p.group({ move: [100, 0] }, () => {
      mound(p, 220, FOOT, 110)
      // Only the glow uses `high`; the painters set their own sizes, so a resized plant needs a
      // new `high` as well. For the meadow, 300 puts the centre at y 300 with a vertical extent of
      // 186.
      if (ripe) p.glow(220, FOOT - high, 200, high * 0.62, '#fff2c4', 0.42)
      p.touches(t => draw(t, ripe))
    })
    return p
  })

const ice = ramp('#5b86a8', '#8fbcd0', '#c3e2e8', '#eefaf6')
const drop = ramp('#9fb8a0', '#e2ecb8', '#fffde2')
const pearl = ramp('#b58f9a', '#e3c4bf', '#f9e8dc', '#fffdf6')
const sun = ramp('#b8702a', '#e9a33c', '#fccb60', '#ffe9a6', '#fff8dc')
const moon = ramp('#4d6f86', '#7ba7ae', '#b2d6c8', '#eef6d8')

/** The plant for which each world's garden is known: growing, and ripe. */
export const signatures: Readonly<Record<RoomWorld, (() => Picture)[]>> = {
  // A little tree whose apples shine like the sun
  meadow: grow(300, (t, ripe) => {
    const k = ripe ? 1 : 0.76
    // Shrinks heights towards the ground, so the small tree still stands on its mound: y 164
    // becomes 600 - 436 * 0.76, about 269.
    const up = (y: number) => FOOT - (FOOT - y) * k
    t.add(0, '#6e5145', dab(220, FOOT - 6, -1.57, 330 * k, 62 * k))
    t.add(0.1, '#a07c60', dab(214, FOOT - 10, -1.57, 300 * k, 30 * k))
    const balls = [
      [220, 300, 120],
      [118, 322, 92],
      [324, 318, 94],
      [160, 212, 104],
      [284, 214, 100],
      [222, 164, 92],
    ]
    for (const [i, [x, y, r]] of balls.entries())
      puff(t, 220 + (x - 220) * k, up(y), r * k, {
        leaf: 19,
        depth: 3 + i,
        within: [220, up(250), 215 * k, 190 * k],
      })
    for (const [i, [x, y]] of [
      [92, 300],
      [150, 226],
      [226, 152],
      [300, 210],
      [354, 312],
      [276, 318],
      [196, 282],
      [138, 366],
    ].entries())
      if (ripe) {
        // Ripe fruit can use the raw coordinates because k is 1. Steps of 3 leave room for the
        // leaf: the first apple has 30 and its leaf 32, before the next apple at 33.
        ball(t, x, y, 31, 30, sun, 30 + i * 3)
        t.add(32 + i * 3, worlds.meadow.leaf(0.5), leafShape(x, y - 26, -0.6, 26, 13))
      } else flower(t, 220 + (x - 220) * k, up(y), 20, ['#fff1dc', '#f7d27c'], 30 + i)
  }),
  // A fern that rolls out at night and carries drops of moonlight
  lichtung: grow(230, (t, ripe) => {
    const fronds = ripe ? 7 : 5
    for (let i = 0; i < fronds; i++) {
      // Runs from -1 on the left to 1 on the right. Both counts are odd, so one frond gets u 0 and
      // is the longest, 370 when ripe against 296 at the edges. A count of 1 would divide by zero.
      const u = (i / (fronds - 1)) * 2 - 1
      const length = (ripe ? 370 : 230) * (1 - Math.abs(u) * 0.2)
      const angle = -1.57 + u * 0.92
      const depth = 10 - Math.abs(u) * 8 + (i % 2) * 0.5
      frond(t, 220, FOOT - 20, angle, length, {
        ramp: moon,
        leaflet: 0.2,
        depth,
        tone: i % 2 ? 0.36 : 0.62,
        bend: u * 0.5,
      })
      if (!ripe) continue
      for (const v of [0.5, 0.74, 0.97]) {
        // Estimates where the bent frond runs, turning more towards the tip through `v * v`. The
        // `u * 0.5` repeats the `bend` given above, so change both together or the drops leave
        // their frond.
        const turn = angle + u * 0.5 * v * v * 0.55
        const [x, y] = [220 + Math.cos(turn) * length * v, FOOT - 20 + Math.sin(turn) * length * v]
        t.add(30, '#f3f6c4', blob(x, y + 12, 15 * v, 19 * v, t.random, 0.03, 9))
        ball(t, x, y + 12, 13 * v, 16 * v, drop, 31)
      }
    }
  }),
  // A flower like the foam of a wave
  bucht: grow(380, (t, ripe) => {
    const h = ripe ? 380 : 250
    const green = worlds.bucht.leaf
    t.add(0, green(0.36), dab(222, FOOT - 14, -1.57, h, 26))
    t.add(0.1, green(0.62), dab(217, FOOT - 14, -1.57, h, 11))
    for (let i = 0; i < 6; i++) {
      const side = i % 2 ? 1 : -1
      const [y, turn, long] = [FOOT - 26 - i * 25, -1.57 + side * (1.06 - i * 0.05), 176 - i * 12]
      t.add(1 + i * 0.1, green(0.34 - side * 0.06), leafShape(220, y + 5, turn, long, 60))
      t.add(1.05 + i * 0.1, green(0.58 - side * 0.1), leafShape(220, y, turn, long * 0.96, 50))
      t.add(1.08 + i * 0.1, green(0.8 - side * 0.1), dab(220, y, turn, long * 0.84, 7))
    }
    const [x, y] = [220, FOOT - h - 14]
    const size = ripe ? 150 : 84
    for (let ring = 0; ring < (ripe ? 4 : 2); ring++) {
      // Inner rings are smaller and have fewer petals: ripe gives 15, 13, 11 and 9 petals with
      // reaches of 150, 117, 84 and 51.
      const count = 15 - ring * 2
      const reach = size * (1 - ring * 0.22)
      for (let i = 0; i < count; i++) {
        const angle = (i / count) * Math.PI * 2 + ring * 0.4
        const tone = 0.42 + ring * 0.17 - Math.sin(angle) * 0.08 - Math.cos(angle) * 0.07
        const [tipX, tipY] = [x + Math.cos(angle) * reach * 0.86, y + Math.sin(angle) * reach * 0.74]
        t.add(5 + ring, azure(tone - 0.2), leafShape(x, y + 4, angle, reach, reach * 0.44))
        t.add(5.1 + ring, azure(tone + 0.08), leafShape(x, y, angle, reach * 0.95, reach * 0.36))
        // Foam on the tip of every petal
        for (const d of [-0.5, 0, 0.5])
          t.add(
            5.3 + ring,
            azure(0.96 - Math.abs(d) * 0.12),
            blob(
              tipX - Math.sin(angle) * d * reach * 0.24,
              tipY + Math.cos(angle) * d * reach * 0.24,
              reach * 0.09,
              reach * 0.085,
              t.random,
              0.05,
              8,
            ),
          )
      }
    }
    ball(t, x, y, size * 0.22, size * 0.21, pearl, 20)
  }),
  // Berries that are sweet only after the frost
  dorf: grow(150, (t, ripe) => {
    const r = ripe ? 128 : 88
    puff(t, 220, FOOT - r - 24, r, { ramp: worlds.dorf.leaf, leaf: 20, depth: 1 })
    puff(t, 220 - r * 0.8, FOOT - r * 0.7, r * 0.7, { ramp: worlds.dorf.leaf, leaf: 18, depth: 2 })
    puff(t, 220 + r * 0.8, FOOT - r * 0.7, r * 0.7, { ramp: worlds.dorf.leaf, leaf: 18, depth: 3 })
    // Snow lies on the bush in both states. With r 128 the nine caps form an arc from y 446 at the
    // ends to 354 in the middle.
    for (let i = 0; i < 9; i++)
      t.add(
        20 + i,
        snow(0.95),
        blob(
          220 + lerp(-r, r, i / 8),
          FOOT - r * 1.2 - Math.sin((i / 8) * Math.PI) * r * 0.72,
          34,
          17,
          t.random,
          0.06,
          9,
        ),
      )
    // Steps of 2.4 radians, close to the golden angle, keep the thirteen berries apart on one
    // ellipse.
    if (ripe)
      for (let i = 0; i < 13; i++)
        ball(
          t,
          220 + Math.cos(i * 2.4) * r * 0.95,
          FOOT - r + Math.sin(i * 2.4) * r * 0.62,
          21,
          21,
          i % 4 ? ice : rose,
          40 + i,
        )
  }),
  // A vine whose blossoms are small stars, around a golden ring
  insel: grow(330, (t, ripe) => {
    const k = ripe ? 1 : 0.7
    const [x, y, r] = [220, FOOT - 300 * k, 150 * k]
    t.add(0, brass(0.3), dab(x + 2, FOOT - 8, -1.57, 160 * k, 22))
    t.add(0.1, brass(0.66), dab(x - 2, FOOT - 8, -1.57, 156 * k, 9))
    // Gives a point on the ring, with `out` scaling the radius. `as const` makes it a tuple, which
    // TypeScript needs to spread it into the first two arguments of `stroke` and `leafShape`.
    const on = (angle: number, out = 1) =>
      [x + Math.cos(angle) * r * out, y + Math.sin(angle) * r * out] as const
    for (let i = 0; i < 60; i++) {
      const angle = (i / 60) * Math.PI * 2
      const lit = 0.5 - Math.cos(angle) * 0.2 - Math.sin(angle) * 0.24
      t.add(1, brass(lit - 0.3), stroke(...on(angle, 1.02), angle + 1.57, 30 * k, 13))
      t.add(1.1, brass(lit + 0.14), stroke(...on(angle, 0.985), angle + 1.57, 28 * k, 6))
    }
    const leaves = ripe ? 34 : 17
    for (let i = 0; i < leaves; i++) {
      // Starts at the bottom of the ring and winds clockwise, nearly all the way round when ripe
      // and about two thirds while growing.
      const angle = 1.57 + (i / leaves) * (ripe ? 6.2 : 4.2)
      const side = i % 2 ? 1 : -1
      const turn = angle + (side > 0 ? 0.5 : 2.5) + t.random.wobble(0.3)
      const tone = 0.46 - Math.cos(angle) * 0.14 - Math.sin(angle) * 0.12 + side * 0.06
      const size = 62 * t.random.between(0.8, 1.1)
      t.add(
        2 + (i % 3) * 0.1,
        worlds.insel.leaf(tone - 0.18),
        leafShape(on(angle)[0] + 2, on(angle)[1] + 4, turn, size, 40),
      )
      t.add(
        2.05 + (i % 3) * 0.1,
        worlds.insel.leaf(tone + 0.06),
        leafShape(...on(angle), turn, size * 0.94, 33),
      )
    }
    const star = (cx: number, cy: number, size: number) =>
      smooth(
        Array.from({ length: 10 }, (_, i) => {
          const [angle, out] = [(i / 10) * Math.PI * 2 - 1.57, i % 2 ? 0.56 : 1]
          return [cx + Math.cos(angle) * size * out, cy + Math.sin(angle) * size * out] as const
        }),
        true,
        9,
      )
    for (let i = 0; i < (ripe ? 9 : 4); i++) {
      // Both spacings keep the stars on the part the vine covers: the last growing one is at angle
      // 4.6, while the leaves run to about 5.5.
      const [cx, cy] = on(1.9 + i * (ripe ? 0.68 : 0.9), 1.02)
      const size = ripe ? 40 : 17
      t.add(20 + i, lilac(0.2), star(cx + 2, cy + 5, size * 1.04))
      t.add(20.1 + i, ripe ? sun(0.62) : lilac(0.7), star(cx, cy, size))
      t.add(20.2 + i, ripe ? sun(0.84) : lilac(0.9), star(cx - size * 0.08, cy - size * 0.1, size * 0.6))
    }
  }),
}
