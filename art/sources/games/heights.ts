/*
 * Paints two tall scenes that are climbed from bottom to top: isles leading to a star, and a long
 * way up from forest floor to night sky. `isle` and `stars` serve both. Since y grows downwards,
 * the goal has the small numbers and the start the large ones. Things far away are painted first,
 * and nearer trunks, crowns and clouds go over them.
 */
import { starPath } from '../../../src/art/star'
import {
  blob,
  bush,
  cloud,
  crown,
  farTree,
  flowers,
  footGrass,
  hazy,
  hill,
  honey,
  lerp,
  lilac,
  mushroom,
  Picture,
  paper,
  puff,
  type Ramp,
  rose,
  sky,
  smooth,
  stone,
  surface,
  trunk,
  wisp,
  worlds,
} from '../../kit'
import { roll, skyOf } from '../backdrops/day'
import { fern } from '../yards/ferns'
import { rays, upright } from './parts'

const { meadow, lichtung, insel } = worlds

/** A piece of land that floats: a lawn on a tapering rock. */
function isle(p: Picture, x: number, y: number, half: number, grass: Ramp, rock: Ramp = stone) {
  // The rock hangs 1.15 times as deep as the isle is half wide: 96.6 for a half width of 84. Its
  // lowest point lies a little left of the middle, so the outline is not even.
  const deep = half * 1.15
  const under = smooth(
    [
      [x - half, y],
      [x - half * 0.8, y + deep * 0.34],
      [x - half * 0.42, y + deep * 0.62],
      [x - half * 0.1, y + deep],
      [x + half * 0.2, y + deep * 0.74],
      [x + half * 0.56, y + deep * 0.5],
      [x + half * 0.86, y + deep * 0.28],
      [x + half, y],
    ],
    true,
    8,
  )
  surface(p, under, [x - half, y, half * 2, deep], rock, {
    top: 0.66,
    bottom: 0.3,
    side: 0.5,
    angle: 1.2,
    touch: [half * 0.3, half * 0.05],
  })
  // Three ovals make the lawn: a dark one set lower as the edge, the turf itself, and a light
  // patch towards the upper left. The first two are wider than the rock and hide its flat top.
  p.fill(blob(x + half * 0.02, y + half * 0.08, half * 1.02, half * 0.24, p.random, 0.02, 14), grass(0.22))
  p.fill(blob(x, y, half * 1.04, half * 0.22, p.random, 0.02, 14), grass(0.66))
  p.fill(blob(x - half * 0.14, y - half * 0.04, half * 0.74, half * 0.13, p.random, 0.03, 12), grass(0.86))
  p.touches(t => footGrass(t, x, y + half * 0.2, half, { ramp: grass, height: half * 0.14 }))
}

function stars(p: Picture, from: number, to: number, count: number) {
  for (let i = 0; i < count; i++) {
    // The power of 1.4 crowds the stars towards `from`. Between 20 and 1000 a middling 0.5 gives
    // about y 391 instead of 510, so they thin out on the way down.
    const [x, y] = [p.random() * p.width, lerp(from, to, p.random() ** 1.4)]
    const r = p.random.between(1, 3)
    // `i % 8` is zero for every eighth star, beginning with the first; those get a glow and a real
    // star shape. Of 60 stars that makes 8.
    if (i % 8) p.fill(blob(x, y, r, r, p.random, 0, 6), '#fff8e2', { opacity: p.random.between(0.4, 0.9) })
    else {
      p.glow(x, y, 24, 24, '#fff3c8', 0.6)
      p.fill(starPath(x, y, 8), '#fff8dc')
    }
  }
}

/** Isles like steps lead up to a star. */
export function steps(): Picture {
  const p = upright(212)
  sky(p, skyOf('#7d84c4', '#a3b9de', '#cfe3ea', '#f6ecd8'), 1400)
  stars(p, 0, 360, 60)
  wisp(p, 300, 420, 420, 0.5)
  wisp(p, 800, 620, 380, 0.5)
  cloud(p, 180, 760, 520, 170, { opacity: 0.7 })
  cloud(p, 900, 1060, 560, 190, { opacity: 0.75 })
  p.glow(716, 214, 210, 210, '#fff0b4', 0.9)
  p.fill(starPath(716, 214, 64), honey(0.5), { move: [4, 7] })
  // The outline is 16 wide, and the fill after it covers the inner half, so a rim of 8 remains.
  p.line(starPath(716, 214, 62), honey(0.86), 16)
  p.fill(starPath(716, 214, 62), '#fff0b8')
  // Listed from the top down as x, y and half width. The isles grow from 84 to 134 towards the
  // viewer and change sides each time, and the lower ones are painted later.
  const climb: Array<[number, number, number]> = [
    [690, 346, 84],
    [400, 520, 92],
    [676, 716, 104],
    [360, 920, 118],
    [690, 1140, 134],
  ]
  climb.forEach(([x, y, half], i) => {
    isle(p, x, y, half, i < 2 ? insel.ground : meadow.ground, i < 2 ? lilac : stone)
  })
  p.touches(t => {
    // Each tree stands 8 above the y of its isle, on the lawn. The places are plain numbers, so a
    // change in `climb` has to be carried over here.
    farTree(t, 620, 1132, 40, { ramp: meadow.leaf, depth: 2 })
    farTree(t, 300, 912, 34, { ramp: meadow.leaf, depth: 2 })
    farTree(t, 728, 708, 30, { ramp: rose, depth: 2 })
    farTree(t, 362, 512, 26, { ramp: rose, depth: 2 })
    flowers(t, 740, 1140, 50, 8, { count: 12, size: 5 })
  })
  cloud(p, 120, 1500, 620, 260, { opacity: 0.9 })
  cloud(p, 620, 1560, 760, 260, { opacity: 0.95 })
  cloud(p, 1000, 1500, 460, 240, { opacity: 0.9 })
  paper(p, { shade: '#6a78b0', foot: 0.12 })
  return p
}

/**
 * The forest fill further down writes 640 and 3600 out as numbers, so a new size must be changed
 * there as well.
 */
const [WIDTH, HEIGHT] = [640, 3600]

/**
 * The whole way up, from the forest floor through the crowns and the clouds to the stars. A phone sees a third of it
 * at once. The middle stays calm, for platforms.
 */
export function ascent(): Picture {
  const p = new Picture(WIDTH, HEIGHT, 213)
  p.wash(
    p.linear([
      [0, '#33356f'],
      [0.14, '#57559a'],
      [0.28, '#8a8cc6'],
      [0.42, '#8fb8d8'],
      [0.56, '#a5d3d8'],
      [0.68, '#a9cfb2'],
      [0.84, '#6f9f80'],
      [1, '#426f5a'],
    ]),
  )
  stars(p, 20, 1000, 150)
  p.glow(560, 300, 170, 170, '#fff0c4', 0.45)
  // Two arcs between the same two points, the long way round with radius 70 and back with radius
  // 60, leave a crescent.
  p.fill('M572 236A70 70 0 1 0 614 332A60 60 0 0 1 572 236Z', '#fff2cc')
  // Isles of the night, then clouds
  isle(p, 70, 560, 110, insel.ground, lilac)
  isle(p, 590, 820, 120, insel.ground, lilac)
  p.touches(t => {
    farTree(t, 60, 552, 42, { ramp: lilac, depth: 1 })
    farTree(t, 586, 812, 46, { ramp: rose, depth: 1 })
  })
  for (const [x, y, w, h, opacity] of [
    [60, 1120, 420, 150, 0.6],
    [600, 1290, 460, 170, 0.75],
    [30, 1480, 480, 190, 0.85],
    [620, 1640, 440, 180, 0.85],
    [90, 1830, 420, 150, 0.7],
  ])
    cloud(p, x, y, w, h, { opacity })
  wisp(p, 330, 1380, 300, 0.4)
  wisp(p, 300, 1740, 280, 0.4)
  // Hot-air height: a balloon and birds far away
  p.fill(blob(500, 1960, 50, 58, p.random, 0.01, 16), rose(0.6), { opacity: 0.85 })
  p.fill(blob(486, 1948, 22, 52, p.random, 0.01, 16), rose(0.86), { opacity: 0.85 })
  p.line('M466 2004L488 2050M534 2004L512 2050', '#7a6a70', 3, { opacity: 0.8 })
  p.fill('M486 2048h28v20h-28Z', honey(0.4), { opacity: 0.9 })
  for (const [x, y] of [
    [150, 1990],
    [190, 2012],
    [130, 2030],
  ])
    p.line(`M${x - 13} ${y - 6}q9 -4 13 5q5 -9 14 -4`, '#5f7d90', 3.4, { opacity: 0.8 })
  // The crowns of the forest, seen from above their heads
  const air = '#a9cfb2'
  // One row of nine crowns, from x -20 to 660. `1 - Math.abs(u)` is 0 at the sides and 1 in the
  // middle, so the row hangs 130 lower there and opens a view upwards. A higher `mist` mixes in
  // more air, so the paler row must be painted first.
  const leaves = (y: number, mist: number, r: number) =>
    p.touches(t => {
      for (let i = 0; i < 9; i++) {
        const u = i / 4 - 1
        puff(
          t,
          320 + u * 340,
          y + (1 - Math.abs(u)) * 130 + t.random.wobble(24),
          r * t.random.between(0.85, 1.2),
          {
            ramp: hazy(lichtung.leaf, air, mist),
            leaf: 15,
            caps: 0.06,
            depth: i,
          },
        )
      }
    })
  leaves(2190, 0.62, 90)
  leaves(2290, 0.42, 100)
  // The fill starts clear at y 2330 and is opaque a tenth of the way down, at 2457, so the crowns
  // above melt into it without a hard edge.
  p.fill(
    'M0 2330H640V3600H0Z',
    p.linear(
      [
        [0, '#7fae86', 0],
        [0.1, '#7fae86', 1],
        [0.5, '#6a9c7c', 1],
        [1, '#4a7c62', 1],
      ],
      [0, 2330],
      [0, 3600],
    ),
  )
  // Between the trunks
  p.touches(t => {
    // Thin, pale trunks in the distance. They come before the rays and the thick trunks, which lie
    // over them.
    for (const [x, w] of [
      [190, 14],
      [290, 11],
      [392, 12],
      [470, 15],
    ])
      trunk(t, x, 3380, 1010, w, { ramp: hazy(lichtung.leaf, '#7fae86', 0.66), fork: false, shade: 0 })
  })
  rays(p, 200, 2380, 1000, '#f8f6cc', 0.22)
  p.touches(t => {
    trunk(t, 40, 3500, 1120, 84, { lean: -0.02, shade: 0.2, fork: false })
    trunk(t, 606, 3520, 1150, 90, { lean: 0.02, shade: 0.2, fork: false })
  })
  p.touches(t => {
    // The crowns sit at the two sides, partly beyond the page. Even the widest, at x 20 and 624
    // with a half width of 190, leave about 210 to 434 free.
    for (const [i, [x, y, rx, ry]] of [
      [0, 2960, 96, 66],
      [640, 2900, 104, 70],
      [40, 2660, 120, 84],
      [600, 2620, 120, 84],
      [20, 2330, 190, 170],
      [624, 2340, 190, 170],
    ].entries())
      crown(t, x, y, rx, ry, { ramp: lichtung.leaf, leaf: 15, depth: i * 40 })
  })
  // The forest floor follows the trunks and covers their feet.
  hill(p, lichtung.ground, roll(3410, 14, 130, 1), { top: 0.6, foot: 0.2, dabs: 420, depth: 200 })
  p.touches(t => {
    mushroom(t, 150, 3470, 70, { depth: 1 })
    mushroom(t, 190, 3480, 44, { depth: 2, ramp: honey, dots: false })
    mushroom(t, 510, 3476, 60, { depth: 2 })
    fern(t, 80, 3530, 150, { depth: 9 })
    fern(t, 566, 3536, 150, { depth: 9 })
    bush(t, 320, 3600, 70, { ramp: lichtung.leaf, depth: 12 })
    // Specks of light at depth 99, well beyond the ferns and the bush, and kept above the forest
    // floor.
    for (let i = 0; i < 14; i++)
      t.add(99, '#fdf3b4', blob(t.random() * 640, t.random.between(2600, 3350), 4, 4, t.random, 0, 6))
  })
  paper(p, { shade: lichtung.shade, foot: 0, grain: 0.2 })
  return p
}
