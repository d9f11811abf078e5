import { starPath } from '../../../src/art/star'
import {
  at,
  band,
  blob,
  bush,
  farTree,
  flowers,
  footGrass,
  hazy,
  hill,
  honey,
  lawn,
  lerp,
  lilac,
  mushroom,
  type Picture,
  type Point,
  paper,
  type Ramp,
  ramp,
  road,
  rock,
  rose,
  rounded,
  trunk,
  water,
  wood,
  worlds,
} from '../../kit'
import { roll } from '../backdrops/day'
import { fern } from '../yards/ferns'
import { field, rays } from './parts'

const { lichtung } = worlds

/** Tall trunks that fade into the air, row behind row. */
function stems(p: Picture, foot: number, count: number, width: number, colours: Ramp, gap = 0) {
  p.touches(t => {
    for (let i = 0; i < count; i++) {
      const x = ((i + 0.5) / count) * p.width + t.random.wobble(p.width / count)
      if (Math.abs(x - p.width / 2) < gap) continue
      trunk(t, x, foot + t.random.wobble(14), foot + 60, width * t.random.between(0.7, 1.3), {
        ramp: colours,
        fork: false,
        shade: 0.1,
        lean: t.random.wobble(0.02),
      })
    }
  })
}

const oldBark = ramp('#3d3432', '#5f4d42', '#866d55', '#b2966f', '#dcc598')

/** Points along a soft curve through a few given ones. */
const smoothly = (points: readonly Point[], steps: number): Point[] =>
  Array.from({ length: steps + 1 }, (_, k) => {
    const v = (k / steps) * (points.length - 1)
    const i = Math.min(points.length - 2, Math.floor(v))
    const [a, b, c, d] = [
      points[Math.max(0, i - 1)],
      points[i],
      points[i + 1],
      points[Math.min(points.length - 1, i + 2)],
    ]
    const u = v - i
    const value = (n: 0 | 1) =>
      0.5 *
      (2 * b[n] +
        (c[n] - a[n]) * u +
        (2 * a[n] - 5 * b[n] + 4 * c[n] - d[n]) * u * u +
        (3 * b[n] - a[n] - 3 * c[n] + d[n]) * u ** 3)
    return [value(0), value(1)]
  })

/** A root that rises out of the ground and thins out where it dips into it again. Grass closes over its ends. */
function root(p: Picture, points: readonly Point[], width: number, from = 1) {
  const steps = 26
  const course = smoothly(points, steps)
  const strip = (upper: number, lower: number, shift = 0) => {
    const edge = (out: number) =>
      course.map(([x, y], i): Point => {
        const half = (width / 2) * lerp(from, 0.36, i / steps) * (1 + 0.08 * Math.sin(i * 1.7))
        return [x, y + out * half + shift]
      })
    return band(edge(upper), edge(lower))
  }
  p.fill(strip(-0.6, 1.5, width * 0.3), lichtung.shade, { opacity: 0.4, blur: 5 })
  for (const [upper, lower, tone] of [
    [-1, 1, 0.06],
    [-0.98, 0.66, 0.34],
    [-0.94, 0.2, 0.56],
    [-0.9, -0.3, 0.78],
    [-0.84, -0.62, 0.96],
  ])
    p.fill(strip(upper, lower), oldBark(tone))
  for (const k of [-0.1, 0.34, 0.6]) p.fill(strip(k, k + 0.07), oldBark(0.04), { opacity: 0.5 })
  p.touches(t => {
    const ends = from < 0.8 ? [points[0], points[points.length - 1]] : [points[points.length - 1]]
    for (const [x, y] of ends)
      footGrass(t, x, y + width * 0.2, width * 0.8, { ramp: lichtung.ground, height: width * 0.6 })
  })
}

function pawPrint(p: Picture, x: number, y: number, s: number, turn: number, colour: string) {
  p.group({ turn: [turn, x, y], opacity: 0.55 }, () => {
    p.fill(blob(x, y + s * 0.3, s * 0.62, s * 0.4, p.random, 0.02), colour)
    for (const [u, v] of [
      [-0.7, -0.1],
      [-0.26, -0.44],
      [0.26, -0.44],
      [0.7, -0.1],
    ])
      p.fill(blob(x + u * s, y + v * s, s * 0.2, s * 0.22, p.random, 0.02), colour)
  })
}

/** Paw prints lead under the roots of the oldest tree to a golden star. */
export function rootPath(): Picture {
  const p = field(210)
  p.wash(
    p.linear([
      [0, lichtung.sky[0]],
      [0.3, lichtung.sky[2]],
      [0.5, lichtung.sky[3]],
    ]),
  )
  const air = '#c6d9be'
  stems(p, 690, 13, 15, hazy(lichtung.leaf, air, 0.62))
  hill(p, hazy(lichtung.ground, air, 0.4), roll(670, 12, 200, 1), {
    top: 0.66,
    foot: 0.6,
    dabs: 240,
    depth: 120,
  })
  stems(p, 740, 8, 24, hazy(lichtung.leaf, air, 0.34), 150)
  hill(p, lichtung.ground, roll(740, 14, 220, 3), {
    top: 0.74,
    foot: 0.36,
    dabs: 1600,
    depth: 700,
    touch: [46, 7],
    seed: 6,
  })
  rays(p, 460, -40, 980, '#fff7cf', 0.26)
  const way: Point[] = [
    [500, 1500],
    [470, 1330],
    [560, 1190],
    [690, 1080],
    [690, 970],
    [590, 890],
    [566, 826],
    [576, 776],
  ]
  road(
    p,
    way.map(([x, y], i) => [x, y, [120, 104, 84, 62, 46, 33, 24, 18][i]] as const),
    { ground: lichtung.ground, earth: lichtung.earth },
  )
  for (let i = 0; i < 6; i++) {
    const [a, b] = [way[i], way[i + 1]]
    const s = 27 * 0.8 ** i
    for (const k of [0.25, 0.75])
      pawPrint(
        p,
        a[0] + (b[0] - a[0]) * k + (k < 0.5 ? -s : s),
        a[1] + (b[1] - a[1]) * k,
        s,
        (b[0] - a[0]) * 0.2,
        lichtung.earth(0),
      )
  }
  // The star waits in the hollow of the old tree
  p.touches(t => {
    trunk(t, 576, 790, 900, 116, { shade: 0.2, fork: false })
  })
  const hollow = 'M536 786Q520 690 576 660Q632 690 616 786Q576 800 536 786Z'
  p.line(hollow, wood(0.06), 22, { opacity: 0.7 })
  p.fill(hollow, '#3a2c30')
  p.glow(576, 736, 120, 120, '#ffdf88', 0.9)
  p.line(starPath(576, 736, 26), honey(0.7), 9)
  p.fill(starPath(576, 736, 26), '#fff0b0')
  root(
    p,
    [
      [516, 776],
      [420, 742],
      [330, 800],
      [250, 870],
    ],
    60,
  )
  root(
    p,
    [
      [636, 776],
      [732, 742],
      [822, 806],
      [906, 880],
    ],
    60,
  )
  root(
    p,
    [
      [150, 1040],
      [240, 950],
      [330, 962],
      [420, 1050],
    ],
    50,
    0.6,
  )
  root(
    p,
    [
      [730, 1300],
      [810, 1214],
      [900, 1200],
      [1010, 1290],
    ],
    56,
    0.6,
  )
  root(
    p,
    [
      [180, 1380],
      [250, 1290],
      [320, 1290],
      [380, 1380],
    ],
    54,
    0.6,
  )
  lawn(p, 820, 1440, {
    ramp: lichtung.ground,
    count: 130,
    skip: (x, y) => Math.abs(x - 560) < 190 && y > 800,
  })
  p.touches(t => {
    for (const [x, y, h] of [
      [300, 1010, 62],
      [340, 1020, 40],
      [846, 1010, 56],
      [880, 1330, 74],
      [832, 1344, 46],
    ])
      mushroom(t, x, y, h, { depth: y, ramp: h > 50 ? rose : honey, dots: h > 50 })
    fern(t, 120, 1190, 190, { depth: 1500 })
    fern(t, 1050, 1040, 190, { depth: 1500 })
    bush(t, 60, 930, 90, { ramp: lichtung.leaf, depth: 900 })
    bush(t, 1100, 900, 90, { ramp: lichtung.leaf, depth: 900 })
    flowers(t, 690, 1390, 80, 24, { count: 20, size: 6, kind: 2, grass: lichtung.ground })
  })
  paper(p, { shade: lichtung.shade })
  return p
}

const dusk = ramp('#12303a', '#1f4a50', '#356a66', '#5b9180', '#93b99a', '#cfdfae')

/** A lantern jar in which a firefly rests. */
function jar(p: Picture, x: number, y: number, s: number) {
  p.glow(x, y - s * 0.6, s * 2.6, s * 2.2, '#ffe07a', 0.6)
  p.fill(rounded([x - s * 0.5, y - s * 1.2, s, s * 1.2], s * 0.24), '#d9efe0', { opacity: 0.34 })
  p.glow(x, y - s * 0.52, s * 0.56, s * 0.5, '#fff2a8', 1)
  p.line(rounded([x - s * 0.5, y - s * 1.2, s, s * 1.2], s * 0.24), '#effbe8', s * 0.05, { opacity: 0.7 })
  p.fill(rounded([x - s * 0.44, y - s * 1.4, s * 0.88, s * 0.24], s * 0.08), wood(0.6))
  p.line(`M${at(x - s * 0.3, y - s)}v${s * 0.6}`, '#ffffff', s * 0.08, { opacity: 0.6 })
  p.fill(blob(x, y - s * 0.46, s * 0.09, s * 0.12, p.random, 0), '#7a5a2a')
}

/** A forest pond at night; fireflies blink over it, all in one beat. */
export function fireflies(): Picture {
  const p = field(211)
  p.wash(
    p.linear([
      [0, '#1c3f52'],
      [0.3, '#2c6468'],
      [0.55, '#5c9482'],
    ]),
  )
  p.glow(576, 640, 520, 330, '#d8e8a8', 0.5)
  for (let i = 0; i < 44; i++)
    p.fill(blob(p.random() * 1152, p.random() * 380, 2.4, 2.4, p.random, 0, 6), '#f4f2d4', {
      opacity: p.random.between(0.3, 0.8),
    })
  const air = '#6fa58c'
  stems(p, 690, 14, 14, hazy(dusk, air, 0.55))
  p.touches(t => {
    for (let x = 0; x < 1152; x += 92)
      farTree(t, x, 712 + t.random.wobble(8), t.random.between(46, 66), {
        ramp: hazy(dusk, air, 0.4),
        depth: x,
      })
  })
  stems(p, 740, 7, 27, hazy(dusk, '#2c5a5c', 0.3), 260)
  water(
    p,
    () => 716,
    x => 940 + 26 * Math.sin(x / 190),
    { ramp: ramp('#1d4a55', '#34716f', '#6ba389', '#c6d898'), glints: 120 },
  )
  for (let i = 0; i < 16; i++)
    p.glow(p.random.between(180, 980), p.random.between(740, 900), 26, 8, '#ffeb9a', 0.6)
  hill(p, dusk, x => 930 + 26 * Math.sin(x / 190), {
    top: 0.52,
    foot: 0.14,
    dabs: 1200,
    depth: 520,
    touch: [46, 7],
    seed: 4,
  })
  lawn(p, 980, 1440, { ramp: dusk, count: 90, calm: [576, 1180, 300, 190] })
  p.touches(t => {
    for (const [x, y, h, c] of [
      [300, 1130, 92, rose],
      [356, 1146, 56, lilac],
      [838, 1110, 80, lilac],
      [886, 1130, 50, rose],
    ] as const)
      mushroom(t, x, y, h, { depth: y, ramp: c })
    fern(t, 90, 1150, 230, { depth: 1500, ramp: dusk })
    fern(t, 1070, 1130, 230, { depth: 1500, ramp: dusk })
    rock(t, 250, 960, 110, 56, { ramp: dusk, moss: dusk, depth: 1 })
    rock(t, 930, 968, 130, 66, { ramp: dusk, moss: dusk, depth: 1 })
    bush(t, 40, 1410, 130, { ramp: dusk, depth: 1800 })
    bush(t, 1110, 1410, 130, { ramp: dusk, depth: 1800 })
  })
  jar(p, 330, 1336, 96)
  jar(p, 822, 1350, 84)
  // An arc of lights, brightest in its middle
  for (let i = 0; i < 13; i++) {
    const u = i / 6 - 1
    const [x, y] = [576 + u * 400, 250 + u * u * 190 + p.random.wobble(16)]
    const s = 1.2 - Math.abs(u) * 0.6
    p.glow(x, y, 62 * s, 62 * s, '#ffe780', 0.85)
    p.fill(blob(x, y, 9 * s, 9 * s, p.random, 0, 10), '#fffbd2')
  }
  for (let i = 0; i < 40; i++) {
    const side = i % 2 ? p.random.between(180, 380) : p.random.between(770, 980)
    const [y, s] = [p.random.between(420, 1400), p.random.between(0.4, 1)]
    p.glow(side, y, 36 * s, 36 * s, '#ffe780', 0.7)
    p.fill(blob(side, y, 5 * s, 5 * s, p.random, 0, 8), '#fffbd2')
  }
  paper(p, { shade: '#0e2730', foot: 0.3, grain: 0.14 })
  return p
}
