import {
  azure,
  ball,
  blob,
  brass,
  carrot,
  dab,
  flower,
  frond,
  honey,
  leaf as leafShape,
  lerp,
  lilac,
  mound,
  Picture,
  puff,
  ramp,
  rose,
  snow,
  type Touches,
  worlds,
} from '../../kit'
import type { RoomWorld } from '../rooms/style'

const FOOT = 600
const grow = (draw: (t: Touches, ripe: boolean) => void) =>
  [false, true].map(ripe => () => {
    const p = new Picture(440, 640, 29)
    mound(p, 220, FOOT, 110)
    p.touches(t => draw(t, ripe))
    if (ripe) p.glow(220, 290, 210, 230, '#fff2c4', 0.3)
    return p
  })

const ice = ramp('#5b86a8', '#8fbcd0', '#c3e2e8', '#eefaf6')
const moon = ramp('#4d6f86', '#7ba7ae', '#b2d6c8', '#eef6d8')

/** The plant for which each world's garden is known: growing, and ripe. */
export const signatures: Readonly<Record<RoomWorld, (() => Picture)[]>> = {
  // A little tree whose apples shine like the sun
  meadow: grow((t, ripe) => {
    const k = ripe ? 1 : 0.72
    t.add(0, '#8f6e55', dab(220, FOOT - 10, -1.57, 330 * k, 40 * k))
    for (const [x, y, r] of [
      [220, 190, 118],
      [132, 262, 92],
      [312, 256, 94],
    ])
      puff(t, 220 + (x - 220) * k, FOOT - (FOOT - y) * k, r * k, {
        leaf: 18,
        depth: 3,
        within: [220, 230, 190, 150],
      })
    for (let i = 0; i < 10; i++) {
      const [x, y] = [220 + Math.cos(i * 2.2) * 132 * k, FOOT - (FOOT - 226 - Math.sin(i * 2.2) * 96) * k]
      if (ripe) ball(t, x, y, 27, 27, honey, 30 + i)
      else flower(t, x, y, 15, ['#fff1dc', '#f7d27c'], 30 + i)
    }
  }),
  // A fern that rolls out at night and carries drops of moonlight
  lichtung: grow((t, ripe) => {
    for (let i = 0; i < 9; i++) {
      const u = i / 4 - 1
      const length = (ripe ? 420 : 270) * (1 - Math.abs(u) * 0.24)
      frond(t, 220, FOOT - 20, -1.57 + u * 0.95, length, {
        ramp: moon,
        leaflet: 0.24,
        depth: 5 - Math.abs(i - 4),
        tone: 0.6,
      })
      if (ripe)
        ball(
          t,
          220 + Math.sin(u * 1.25) * length * 0.86,
          FOOT - 30 - Math.cos(u * 1.2) * length * 0.86,
          17,
          17,
          ramp('#9fb8a0', '#e2ecb8', '#fffde2'),
          30 + i,
        )
    }
  }),
  // A flower like the foam of a wave
  bucht: grow((t, ripe) => {
    const h = ripe ? 360 : 240
    t.add(0, worlds.bucht.leaf(0.5), dab(220, FOOT - 14, -1.57, h, 22))
    for (let i = 0; i < 6; i++)
      t.add(
        1,
        worlds.bucht.leaf(0.5 + (i % 3) * 0.12),
        leafShape(220, FOOT - 30 - i * 26, -1.57 + (i % 2 ? 0.95 : -0.95), 150, 52),
      )
    const petals = ripe ? 15 : 7
    for (let row = 0; row < (ripe ? 3 : 1); row++)
      for (let i = 0; i < petals; i++) {
        const angle = (i / petals) * Math.PI * 2 + row
        const r = (ripe ? 118 : 66) * (1 - row * 0.28)
        t.add(
          5 + row,
          [azure(0.6), azure(0.8), '#fdfdf4'][row],
          blob(
            220 + Math.cos(angle) * r,
            FOOT - h - 20 + Math.sin(angle) * r * 0.8,
            r * 0.34,
            r * 0.3,
            t.random,
            0.08,
            8,
          ),
        )
      }
    ball(t, 220, FOOT - h - 20, 32, 29, honey, 20)
  }),
  // Berries that are sweet only after the frost
  dorf: grow((t, ripe) => {
    const r = ripe ? 128 : 88
    puff(t, 220, FOOT - r - 24, r, { ramp: worlds.dorf.leaf, leaf: 20, depth: 1 })
    puff(t, 220 - r * 0.8, FOOT - r * 0.7, r * 0.7, { ramp: worlds.dorf.leaf, leaf: 18, depth: 2 })
    puff(t, 220 + r * 0.8, FOOT - r * 0.7, r * 0.7, { ramp: worlds.dorf.leaf, leaf: 18, depth: 3 })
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
  // A vine whose blossoms are small stars
  insel: grow((t, ripe) => {
    const h = ripe ? 440 : 270
    t.add(0, brass(0.6), dab(206, FOOT - 10, -1.57, h + 20, 10))
    t.add(0, brass(0.5), dab(238, FOOT - 10, -1.57, h + 20, 10))
    for (let i = 0; i < h / 17; i++) {
      const v = i / (h / 17)
      const x = 222 + Math.sin(v * 13) * 66
      t.add(
        2 + Math.cos(v * 13),
        worlds.insel.leaf(0.5 + Math.cos(v * 13) * 0.2),
        leafShape(x, FOOT - 20 - v * h, i % 2 ? -0.4 : -2.7, 66, 42),
      )
      if (!ripe || i % 3) continue
      let star = 'M'
      for (let k = 0; k < 10; k++) {
        const [angle, out] = [(k / 10) * Math.PI * 2 - 1.57, k % 2 ? 13 : 30]
        star += `${k ? 'L' : ''}${(x + Math.cos(angle) * out).toFixed(1)} ${(FOOT - 34 - v * h + Math.sin(angle) * out).toFixed(1)}`
      }
      t.add(20, honey(0.6), `${star}Z`)
      ball(t, x, FOOT - 34 - v * h, 10, 10, i % 2 ? lilac : carrot, 21)
    }
  }),
}
