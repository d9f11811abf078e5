/*
 * Paints two scenes, a fairground and a builders' yard, from back to front: sky, misty distance,
 * nearer ground, then the things that stand on it. The helpers `wheel`, `timber` and `crane` draw
 * straight onto the picture they are given and scale with their size arguments. Positions are page
 * coordinates with y growing downwards, and what is called later covers what came before.
 */
import {
  at,
  azure,
  ball,
  beam,
  berry,
  blob,
  brass,
  bush,
  carrot,
  cloud,
  farHouse,
  farTree,
  hazy,
  hill,
  honey,
  lawn,
  lilac,
  linen,
  n,
  type Picture,
  paleWood,
  paper,
  type Ramp,
  rose,
  rounded,
  sage,
  sky,
  surface,
  wisp,
  wood,
  worlds,
} from '../../kit'
import { roll } from '../backdrops/day'
import { balloon, bunting, tent } from '../interface/headers'
import { field, lying, planks } from './parts'

const { meadow } = worlds

/** A big wheel far away, in the colours of the air. */
function wheel(p: Picture, x: number, y: number, r: number) {
  // The opacity belongs to the group as a whole, which sets the wheel back into the distance.
  p.group({ opacity: 0.62 }, () => {
    p.line(
      `M${at(x, y)}L${at(x - r * 0.5, y + r * 1.3)}M${at(x, y)}L${at(x + r * 0.5, y + r * 1.3)}`,
      '#a3a9bd',
      r * 0.05,
    )
    p.line(blob(x, y, r, r, p.random, 0, 24), '#b6bccd', r * 0.04)
    p.line(blob(x, y, r * 0.86, r * 0.86, p.random, 0, 24), '#c8cdd9', r * 0.02)
    for (let i = 0; i < 12; i++) {
      // Twelve spokes, 30 degrees apart. The first points right, and because y grows downwards the
      // fourth points straight down. Four colours over twelve cabins come round three times.
      const angle = (i / 12) * Math.PI * 2
      const [gx, gy] = [x + Math.cos(angle) * r, y + Math.sin(angle) * r]
      p.line(`M${at(x, y)}L${at(gx, gy)}`, '#c1c6d4', r * 0.016)
      const colour = [rose, honey, sage, lilac][i % 4]
      // The cabin hangs from its rim point. `t` mirrors the control point of the curve before it,
      // so the bowl is even on both sides and ends where it began. At r 178 it is 35.6 wide and
      // 26.7 deep.
      p.fill(
        `M${at(gx - r * 0.1, gy + r * 0.05)}h${n(r * 0.2)}q0 ${n(r * 0.15)} ${n(-r * 0.1)} ${n(r * 0.15)}t${n(-r * 0.1)} ${n(-r * 0.15)}z`,
        colour(0.6),
      )
      p.line(
        `M${at(gx - r * 0.1, gy + r * 0.04)}L${at(gx, gy - r * 0.06)}L${at(gx + r * 0.1, gy + r * 0.04)}`,
        colour(0.8),
        r * 0.03,
      )
    }
    // The hub comes last to cover the point where the spokes meet.
    p.fill(blob(x, y, r * 0.09, r * 0.09, p.random, 0), '#d9a28c')
  })
}

/** The fairground: flags overhead, tents at the sides, and enough air for a wide throw. */
export function fairground(): Picture {
  const p = field(217)
  sky(p, meadow, 940)
  wisp(p, 560, 320, 420, 0.5)
  cloud(p, 800, 830, 560, 190, { opacity: 0.7 })
  const air = '#cfe3dc'
  wheel(p, 410, 640, 178)
  hill(p, hazy(meadow.ground, air, 0.46), roll(866, 18, 200, 1), {
    top: 0.64,
    foot: 0.8,
    dabs: 200,
    depth: 120,
  })
  // One height function serves both the trees and the hill. The trees are set 6 below its edge,
  // and the hill is painted after them, so it hides their feet.
  const grove = roll(900, 10, 170, 2)
  p.touches(t => {
    for (let x = 0; x < 1152; x += t.random.between(34, 60))
      farTree(t, x, grove(x) + 6, t.random.between(18, 30), {
        ramp: hazy(meadow.leaf, air, 0.4),
        depth: x / 1000,
      })
  })
  hill(p, meadow.ground, grove, { top: 0.76, foot: 0.44, dabs: 1300, depth: 540, touch: [50, 7], seed: 8 })
  lawn(p, 960, 1440, { count: 130, calm: [600, 1230, 360, 160] })
  tent(p, 154, 1010, 140, 300, rose)
  tent(p, 1012, 1000, 150, 330, azure)
  tent(p, 760, 960, 74, 160, honey)
  const flags = [rose, honey, sage, lilac, linen, carrot]
  bunting(p, [-30, 130], [600, 190], 30, 46, flags)
  bunting(p, [560, 186], [1190, 110], 34, 46, flags)
  // The three balloons share the last point, 268, 1260; move it in all three calls together.
  balloon(p, 290, 1076, 34, berry, [268, 1260])
  balloon(p, 340, 1046, 34, honey, [268, 1260])
  balloon(p, 246, 1036, 32, lilac, [268, 1260])
  // The stall at the lower edge: prizes on a striped counter
  p.fill('M180 1330H972V1440H180Z', wood(0.1), { opacity: 0.4, move: [8, -6], blur: 8 })
  // Fifteen strips, 80 wide, run from x -24 to 1176 without a gap, rose and linen by turns. They
  // overshoot the page at the sides and at the bottom, so no end shows.
  for (let i = 0; i < 15; i++) {
    const x = -24 + i * 80
    surface(p, `M${x} 1340h80v110h-80z`, [x, 1340, 80, 110], i % 2 ? linen : rose, {
      top: 0.8,
      bottom: 0.6,
      side: 0.1,
      angle: 1.57,
      touch: [30, 6],
    })
  }
  // Laid over the strips to hide their upper edge at y 1340.
  beam(p, [-20, 1336], [1172, 1336], 40, { ramp: paleWood, tone: 0.7, grain: 9 })
  p.touches(t => {
    // Centres 70 apart with a radius of 32 leave 6 between the balls. The fifth ball sits over the
    // middle pair, with a depth of 100, beyond the 60 of the last in the row.
    for (const [i, x] of [690, 760, 830, 900].entries())
      ball(t, x, 1288, 32, 31, [carrot, azure, lilac, honey][i], i * 20)
    ball(t, 796, 1236, 30, 29, berry, 100)
    bush(t, 1080, 1200, 70, { depth: 1 })
  })
  paper(p, { foot: 0.1 })
  return p
}

/** A pile of beams, their ends towards us. */
function timber(p: Picture, x: number, y: number, size: number, rows: number) {
  // Each row has one beam less than the row below: with `rows` 3 the pile holds 4, 3 and 2, nine
  // in all.
  for (let row = 0; row < rows; row++)
    for (let i = 0; i < rows - row + 1; i++) {
      // `row / 2` shifts a row by half a beam, so it rests over the joints below. Sideways the
      // step is 1.06 of the size, which leaves a thin gap; upwards it is 0.94, so rows overlap
      // slightly and no sky shows between them. `y` is the foot of the pile.
      const [px, py] = [x + (i + row / 2) * size * 1.06, y - row * size * 0.94]
      const end = rounded([px, py - size, size, size], size * 0.2)
      p.fill(end, wood(0.1), { move: [3, 4] })
      // The tone runs through 0.66, 0.74 and 0.82, so neighbours in a row differ.
      p.fill(end, paleWood(0.66 + ((i + row) % 3) * 0.08))
      p.line(
        blob(px + size / 2, py - size / 2, size * 0.28, size * 0.28, p.random, 0.05),
        paleWood(0.3),
        size * 0.05,
        { opacity: 0.7 },
      )
    }
}

/** A wooden toy crane with a block on its hook. */
function crane(p: Picture, x: number, y: number, h: number, way: number, paint: Ramp) {
  // `y` is the foot of the tower and `h` its height. `way` is 1 or -1 and turns the long arm to
  // the right or left.
  const top = y - h
  // The legs lean inwards, from 26 either side of the middle at the foot to 18.2 at the top.
  for (const dx of [-26, 26]) beam(p, [x + dx, y], [x + dx * 0.7, top], 17, { ramp: paint, tone: 0.56 })
  // Seven slanting braces, each starting at the height where the last one ended. The seventh ends
  // exactly at `top`.
  for (let i = 0; i < 7; i++) {
    const at1 = y - (i * h) / 7
    beam(p, [x - 24, at1], [x + 22, at1 - h / 7], 8, { ramp: paint, tone: 0.7 })
  }
  // The arm reaches 330 forwards and 110 back and rises a little to the front. In the yard the
  // tips come to x 426 and 1174, which leaves the middle free for the pole.
  beam(p, [x - way * 110, top + 8], [x + way * 330, top - 14], 24, { ramp: paint, tone: 0.64, grain: 8 })
  p.line(
    `M${at(x, top - 92)}L${at(x + way * 300, top - 16)}M${at(x, top - 92)}L${at(x - way * 100, top + 4)}`,
    wood(0.3),
    5,
  )
  // The mast follows the stays, so that it covers the point where they join.
  beam(p, [x, top + 10], [x, top - 96], 16, { ramp: paint, tone: 0.56 })
  // The block hangs under the short end of the arm. The lighter shape on top is 6 narrower and 8
  // lower, which leaves a dark edge at the right and below, whichever way the crane faces.
  p.fill(rounded([x - way * 100 - 34, top + 4, 68, 56], 10), brass(0.3))
  p.fill(rounded([x - way * 100 - 34, top + 4, 62, 48], 10), brass(0.6))
}

/** The builders' yard: two cranes, a measuring pole between them, and a lot of sky to build into. */
export function yard(): Picture {
  const p = lying(218)
  sky(p, meadow, 500)
  wisp(p, 560, 130, 420, 0.5)
  cloud(p, 480, 470, 560, 190, { opacity: 0.7 })
  cloud(p, 1150, 476, 600, 210, { opacity: 0.7 })
  const air = '#d3e4dc'
  hill(p, hazy(meadow.ground, air, 0.5), roll(462, 16, 240, 1), {
    top: 0.64,
    foot: 0.8,
    dabs: 200,
    depth: 120,
  })
  for (let i = 0; i < 13; i++)
    farHouse(p, 120 + i * 112 + p.random.wobble(30), 500 + p.random.wobble(8), p.random.between(1.1, 1.5), {
      roof: i % 2 ? '#d9a08c' : '#a9b9c8',
      roofShade: '#b08a88',
    })
  hill(p, hazy(meadow.ground, air, 0.12), roll(518, 8, 260, 4), {
    top: 0.74,
    foot: 0.5,
    dabs: 500,
    depth: 200,
    touch: [50, 6],
  })
  // A slatted fence, then the boards on which the towers stand
  for (let x = 10; x < 1600; x += 42)
    beam(p, [x, 640], [x, 562 + p.random.wobble(4)], 24, { ramp: paleWood, tone: 0.72 })
  beam(p, [-10, 588], [1610, 588], 13, { ramp: paleWood, tone: 0.6 })
  planks(p, 632, paleWood, 4, 0.6)
  crane(p, 96, 668, 500, 1, rose)
  crane(p, 1504, 668, 500, -1, azure)
  timber(p, 596, 660, 38, 3)
  timber(p, 852, 660, 38, 3)
  // How high is it by now?
  p.glow(806, 676, 50, 10, '#4a3020', 0.5)
  beam(p, [800, 676], [800, 96], 28, { ramp: linen, tone: 0.72 })
  // Eleven marks, 48 apart, climb from y 632 to 152. Those with an index divisible by 3, so 0, 3,
  // 6 and 9, are longer, thicker and berry red, for easy counting.
  for (let i = 0; i < 11; i++)
    p.line(`M${i % 3 ? 793 : 787} ${632 - i * 48}H813`, i % 3 ? wood(0.4) : berry(0.4), i % 3 ? 5 : 9)
  const flag = 'M806 92q50 -10 96 14q-40 12 -96 42z'
  // The same outline twice: a darker copy, moved by 3 and 5, shows as shade along the lower right.
  p.fill(flag, honey(0.3), { move: [3, 5] })
  p.fill(flag, honey(0.7))
  p.touches(t => ball(t, 800, 86, 16, 16, brass))
  paper(p, { foot: 0.08 })
  return p
}
