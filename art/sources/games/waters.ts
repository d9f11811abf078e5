/*
 * Paints an underwater reef from the lit surface down to the sand. Blue wash and water strokes
 * come first, then two ridges, slanting light, small fish, the sea floor, corals, weeds and rocks,
 * and at the end starfish and bubbles. The big plants stand at both sides and the bubbles keep to
 * two columns, which leaves the middle open.
 */
import {
  aqua,
  ball,
  berry,
  blob,
  branch,
  carrot,
  frond,
  hazy,
  hill,
  honey,
  lilac,
  linen,
  type Picture,
  paper,
  polygon,
  type Ramp,
  ramp,
  rock,
  rose,
  sage,
  smooth,
  stroke,
  worlds,
} from '../../kit'
import { roll } from '../backdrops/day'
import { rays, upright } from './parts'

function fish(p: Picture, x: number, y: number, size: number, colours: Ramp, way = 1) {
  // The tail starts inside the body, 0.8 of the size behind the centre, and is painted first so
  // the body hides the joint. Setting way to -1 mirrors tail and eye; the length is 2.5 times the
  // size.
  p.fill(
    polygon([
      [x - way * size * 0.8, y],
      [x - way * size * 1.5, y - size * 0.5],
      [x - way * size * 1.4, y + size * 0.5],
    ]),
    colours(0.4),
  )
  p.fill(blob(x, y, size, size * 0.56, p.random, 0.02), colours(0.3))
  p.fill(blob(x, y - size * 0.08, size * 0.9, size * 0.42, p.random, 0.02), colours(0.7))
  p.fill(blob(x + way * size * 0.56, y - size * 0.12, size * 0.1, size * 0.1, p.random, 0), '#33465c')
}

/** Down at the reef, where the bubbles rise. */
export function reef(): Picture {
  const p = upright(202)
  p.wash(
    p.linear([
      [0, '#a5dfe2'],
      [0.3, '#74c3d0'],
      [0.7, '#4a9fb9'],
      [1, '#3d7fa3'],
    ]),
  )
  p.touches(
    t => {
      for (let i = 0; i < 420; i++) {
        const y = t.random() * 1300
        // The tone falls with depth, from 0.9 at the top to about 0.14 at 1300, before the random
        // wobble.
        t.add(
          0,
          aqua(0.9 - y / 1700 + t.random.wobble(0.16)),
          stroke(t.random() * 1024, y, t.random.wobble(0.04), t.random.between(60, 190), 6),
        )
      }
    },
    { opacity: 0.2 },
  )
  const far = ramp('#3a7f9b', '#4f96ad', '#6aaebd', '#8fc8cd')
  hill(p, hazy(far, '#6fbac8', 0.35), roll(1060, 90, 130, 1), { top: 0.6, foot: 0.5, dabs: 260, depth: 260 })
  hill(p, far, roll(1190, 70, 190, 4), { top: 0.5, foot: 0.3, dabs: 300, depth: 260, seed: 5 })
  rays(p, 330, -20, 1150, '#f3fff2', 0.3)
  for (const [x, y, s, c] of [
    [330, 420, 17, honey],
    [384, 452, 14, honey],
    [300, 474, 13, honey],
    [356, 500, 15, honey],
    [690, 880, 18, carrot],
    [742, 908, 15, carrot],
  ] as const)
    p.group({ opacity: 0.6 }, () => fish(p, x, y, s, c, x < 500 ? 1 : -1))
  const sand = hazy(worlds.bucht.ground, '#a8c8c0', 0.14)
  hill(p, sand, roll(1330, 18, 200, 2), { top: 0.86, foot: 0.5, dabs: 700, depth: 220, touch: [50, 6] })
  const corals: Array<[number, number, number, Ramp]> = [
    [186, 1400, 112, rose],
    [60, 1350, 150, lilac],
    [858, 1396, 120, berry],
    [980, 1350, 150, honey],
  ]
  p.touches(t => {
    for (const [x, y, h, colours] of corals)
      for (const turn of [-0.5, 0, 0.5]) branch(t, x, y, -Math.PI / 2 + turn, h * 0.6, h * 0.2, 3, colours)
  })
  p.touches(t => {
    for (const [x, y, h] of [
      [28, 1420, 620],
      [110, 1440, 460],
      [996, 1420, 640],
      [910, 1450, 430],
    ])
      frond(t, x, y, -Math.PI / 2, h, {
        ramp: sage,
        tone: 0.42,
        bend: x < 500 ? 0.22 : -0.22,
        leaflet: 0.14,
        depth: h,
      })
    rock(t, 30, 1490, 260, 150, { ramp: far, moss: sage, depth: 900 })
    rock(t, 1000, 1490, 280, 160, { ramp: far, moss: sage, depth: 900 })
    rock(t, 286, 1470, 100, 50, { ramp: far, depth: 900 })
    ball(t, 700, 1452, 15, 14, linen, 950)
  })
  // A starfish and a shell
  const star = smooth(
    Array.from({ length: 10 }, (_, i): [number, number] => {
      const angle = (i / 10) * Math.PI * 2 - 0.3
      const r = i % 2 ? 15 : 36
      return [620 + Math.cos(angle) * r, 1478 + Math.sin(angle) * r * 0.6]
    }),
    true,
    8,
  )
  p.fill(star, carrot(0.2), { move: [2, 4] })
  p.fill(star, carrot(0.62))
  for (let i = 0; i < 34; i++) {
    // Bubbles rise only between 150 and 330 or 700 and 880.
    const side = p.random() < 0.5 ? p.random.between(150, 330) : p.random.between(700, 880)
    const [y, r] = [p.random.between(120, 1300), p.random.between(4, 13)]
    p.fill(blob(side, y, r, r, p.random, 0), '#eafcff', { opacity: 0.28 })
    p.line(blob(side, y, r, r, p.random, 0), '#f6ffff', 2, { opacity: 0.6 })
  }
  paper(p, { shade: '#24567a', foot: 0.12 })
  return p
}
