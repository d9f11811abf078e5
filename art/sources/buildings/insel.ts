/*
 * Paints the buildings of one world, each in a fresh picture of 512 by 512 that is filled from
 * back to front and then returned. Small helpers add whole parts, such as a tower, a dome, a
 * window or a heap of cloud, and the builder functions place them by fixed coordinates. Since
 * later calls cover earlier ones, their order stands for depth: a gold frame, for instance, is
 * drawn before the dark opening it surrounds. As its last step each builder sets the foot into
 * cloud and crystals, which hide the lower edges.
 */
import {
  aqua,
  arched,
  at,
  azure,
  type Box,
  ball,
  band,
  beam,
  blanket,
  blob,
  boards,
  crystal,
  honey,
  lerp,
  lilac,
  n,
  Picture,
  type Point,
  type Ramp,
  ramp,
  rope,
  rose,
  sage,
  shingles,
  smooth,
  stones,
  surface,
  turned,
  worlds,
} from '../../kit'
import {
  barrel,
  bench,
  bunting,
  crate,
  entrance,
  FRUIT,
  fruits,
  goldStar,
  jars,
  lantern,
  oven,
  pans,
  pot,
  sack,
  signBoard,
  star,
  steam,
} from './fittings'
import { bulge, inside, rimOf, type Sheet } from './forms'

/**
 * Each ramp lists its colours from dark to light and is then called with a tone: low numbers such
 * as 0.16 for shades, high ones such as 0.96 for lights.
 */
const pearl = ramp('#a092b8', '#c6b8d0', '#e6dae2', '#f8eeea', '#fffbf3')
const violet = ramp('#544c8c', '#756cae', '#9d92ca', '#c8bde3', '#efe5f4')
const blush = ramp('#a0688e', '#c88fa8', '#e6b5be', '#f7d6d2', '#fff0e8')
const mint = ramp('#4f8494', '#79abb2', '#a7cec9', '#d0e6dc', '#f3f9ec')
const marble = ramp('#8177a6', '#a79cc4', '#cbc1dc', '#e7deec', '#fcf7f7')
const gold = ramp('#94683a', '#c99a53', '#e8c67c', '#f8e2a8', '#fff6da')
const glass = ramp('#4f5f9a', '#7d8cc0', '#a9b8dc', '#d3def0', '#f8fbf8')

/** Heaps of cloud: crisp balls that share one light. */
function cloud(p: Picture, puffs: ReadonlyArray<readonly [x: number, y: number, r: number]>) {
  // One paint serves all the puffs, which is what makes them look lit from the same side.
  const paint = p.ball([
    [0, '#fffaf2'],
    [0.34, '#f8eef2'],
    [0.68, '#dccfe6'],
    [1, '#a99cca'],
  ])
  // Each ball is 74% as high as it is wide, and later ones cover earlier ones, so the order of the
  // list is the order from back to front.
  for (const [x, y, r] of puffs) p.fill(blob(x, y, r, r * 0.74, p.random, 0.03, 12), paint)
}

/** Cloud wells up around the foot, crystals grow out of it. */
function rooted(p: Picture, from: number, to: number, foot: number, size = 20, door?: Point) {
  // Crystals come first, so that the cloud below hides where they start. Two stand near each end,
  // placed by size, which leaves the middle free for a door.
  p.touches(t => {
    for (const [x, h, w, paint, lean] of [
      [from + size * 0.6, size * 2.2, size * 0.8, aqua, -0.2],
      [from + size * 1.5, size * 1.4, size * 0.6, lilac, 0.1],
      [to - size * 0.7, size * 2, size * 0.76, lilac, 0.24],
      [to - size * 1.6, size * 1.3, size * 0.56, aqua, -0.08],
    ] as const)
      crystal(t, x, foot, h, w, paint, lean, 1)
  })
  const puffs: Array<[number, number, number]> = []
  // A few big balls behind, smaller ones in front, heaped up towards both ends
  for (const [step, k, low] of [
    [2.3, 0.94, -2],
    [1.7, 0.66, 5],
  ]) {
    // Bigger steps give fewer balls. From 66 to 448 with size 25, the back row has count 7 and so
    // 8 balls, the front row count 9 and so 10, before any are left out for the door.
    const count = Math.round((to - from) / (size * step))
    for (let i = 0; i <= count; i++) {
      const u = Math.min(1, Math.max(0, (i + p.random.wobble(0.3)) / count))
      // The fourth power keeps the middle flat and lifts just the ends: u = 0.25 gives 0.06, u =
      // 0.1 gives 0.41 and u = 0 gives 1.
      const edge = Math.abs(u * 2 - 1) ** 4
      const r = size * (k * p.random.between(0.62, 1.12) + edge * 0.3)
      const x = lerp(from, to, u)
      // The door is a pair of x values here, left and right, not a place. A ball whose width
      // reaches into that gap is dropped whole, so nothing covers the door.
      if (door && x + r > door[0] && x - r < door[1]) continue
      puffs.push([x, foot + low - edge * size * 0.26, r])
    }
  }
  cloud(p, puffs)
}

/**
 * A crescent from two arcs through the same end points, open to the right before it is turned. The
 * outer arc reaches 0.7 r left of x, the flatter inner one about 0.34 r, so the sickle is some
 * 0.36 r thick.
 */
function moon(p: Picture, x: number, y: number, r: number, turn = -28) {
  const shape = `M${at(x + r * 0.3, y - r)}A${n(r)} ${n(r)} 0 1 0 ${at(x + r * 0.3, y + r)}A${n(r * 1.1)} ${n(r * 1.1)} 0 0 1 ${at(x + r * 0.3, y - r)}Z`
  // Shade, body and light share one turn around (x, y), so they stay in line at any angle.
  const look = { turn: [turn, x, y] as const }
  p.fill(shape, gold(0.16), { ...look, move: [1.6, 2.4] })
  p.fill(shape, gold(0.72), look)
  p.line(
    `M${at(x + r * 0.05, y - r * 0.9)}A${n(r * 0.94)} ${n(r * 0.94)} 0 0 0 ${at(x - r * 0.6, y + r * 0.3)}`,
    gold(1),
    r * 0.16,
    { ...look, opacity: 0.8 },
  )
}

/** A bell-shaped dome of round tiles on a tower. */
function dome(
  p: Picture,
  [x, rim, half, high]: Box,
  paint: Ramp,
  rows: number,
  top: 'moon' | 'star' = 'star',
) {
  // The sheet that tiles, outline and rim are all taken from. The half width grows from 0.03 of
  // half at the tip to 1.03 at v = 1.
  const roof: Sheet = (u, v) => {
    const w =
      half * (Math.sin(Math.min(1, v * 1.04) ** 0.92 * (Math.PI / 2)) ** 1.25 * 0.9 + 0.1 * v ** 7 + 0.03)
    // Spreads u as if around a half round: 0.25 lands at -0.71, not -0.5, so tiles get narrower
    // towards the edges.
    const side = Math.sin((u - 0.5) * Math.PI)
    // The middle sags by up to 0.13 of half at the rim, so the lower edge looks curved towards the
    // viewer.
    return [x + side * w, lerp(rim - high, rim, v) + (1 - side * side) * half * 0.13 * v]
  }
  const outline = band(rimOf(roof, 0, 16), rimOf(roof, 1.02, 16))
  // Runs from the two top corners down the right side, under the rim in one curve and back up the
  // left side.
  const sides = `M${rimOf(roof, 0, 1)
    .map(q => at(...q))
    .join(
      'L',
    )}${[0.1, 0.25, 0.4, 0.55, 0.7, 0.85, 1].map(v => `L${at(...roof(1, v))}`).join('')}Q${at(x, rim + half * 0.26)} ${at(...roof(0, 1))}${[0.85, 0.7, 0.55, 0.4, 0.25, 0.1].map(v => `L${at(...roof(0, v))}`).join('')}Z`
  // The shade that the dome throws on the tower; it comes first so that the dome itself stays
  // clear of it.
  p.fill(`M${at(x - half * 0.94, rim)}Q${at(x, rim + half * 0.42)} ${at(x + half * 0.94, rim)}Z`, '#3d3566', {
    opacity: 0.4,
    move: [3, 9],
    blur: 4,
  })
  p.fill(sides, paint(0.1))
  // Wider domes get more tiles to a row, but not in proportion: half 62 gives 11, half 162 gives
  // 17.
  shingles(p, roof, rows, Math.round(7 + half / 17), paint, {
    tone: (u, v) => 0.76 - u * 0.42 - v * 0.06,
    seed: 5,
  })
  // Shade on the right and then a warm light on the left lie over the finished tiles, so that the
  // single tiles read as one round body.
  p.fill(
    sides,
    p.linear(
      [
        [0.4, '#40367a', 0],
        [1, '#40367a', 0.3],
      ],
      [x - half, 0],
      [x + half, 0],
    ),
  )
  p.fill(
    outline,
    p.radial(
      [
        [0, '#fff0d0', 0.4],
        [1, '#fff0d0', 0],
      ],
      [x - half * 0.36, rim - high * 0.5],
      half * 0.6,
    ),
  )
  // Three strokes on the same line, dark, middle and a thin light one, make a rounded gold hoop
  // that covers the ragged ends of the last tiles.
  const rimLine = smooth(rimOf(roof, 1, 14))
  p.line(rimLine, gold(0.16), half * 0.05 + 3, { move: [0, 2] })
  p.line(rimLine, gold(0.64), half * 0.04 + 2)
  p.line(rimLine, gold(0.96), half * 0.014 + 0.8, { move: [-1, -1.4] })
  const tip = rim - high
  // The spike begins 6 below the tip, so no gap shows between it and the roof; moon or star is
  // painted over its upper end.
  p.line(`M${at(x, tip + 6)}V${n(tip - half * 0.14)}`, gold(0.4), half * 0.04 + 2)
  if (top === 'moon') moon(p, x, tip - half * 0.26, half * 0.14 + 4)
  else goldStar(p, x, tip - half * 0.2, half * 0.1 + 6)
}

/** A round tower of pearl plaster. */
function tower(
  p: Picture,
  x: number,
  top: number,
  half: number,
  foot: number,
  paint: Ramp = pearl,
  flare = 1.08,
) {
  // The profile is a list of heights with half widths from top to foot: a slight waist halfway,
  // then wider by flare at the base.
  turned(
    p,
    x,
    [
      [top, half],
      [lerp(top, foot, 0.5), half * 0.98],
      [foot - half * 0.16, half * flare],
    ],
    paint,
    { tone: 0.62, opacity: 0.45 },
  )
}

function roundWindow(p: Picture, x: number, y: number, r: number) {
  // With a wobble of 0 the ring keeps its even shape, and the glass and all the strokes of the
  // frame use this same path.
  const ring = blob(x, y, r, r, p.random, 0, 16)
  p.line(ring, violet(0.1), r * 0.5, { opacity: 0.4, move: [1.5, 3] })
  p.fill(
    ring,
    p.linear(
      [
        [0, '#7fa6c0'],
        [0.5, '#bcd3dc'],
        [1, '#f2e6cc'],
      ],
      [x - r, y - r],
      [x + r, y + r],
    ),
  )
  p.line(`M${at(x, y - r)}v${n(r * 2)}M${at(x - r, y)}h${n(r * 2)}`, gold(0.7), r * 0.14)
  // The frame follows the glazing bars, so it covers their ends.
  p.line(ring, gold(0.5), r * 0.34)
  p.line(ring, gold(0.94), r * 0.1, { move: [-0.8, -1.2] })
}

function haus(): Picture {
  const p = new Picture(512, 512, 421)
  const foot = 446
  // Two turrets lean on the round house
  tower(p, 112, 262, 47, foot, blush)
  dome(p, [112, 268, 62, 96], mint, 6)
  roundWindow(p, 104, 330, 15)
  tower(p, 404, 296, 44, foot, blush)
  dome(p, [404, 300, 58, 84], mint, 6)
  roundWindow(p, 410, 356, 14)
  // Painted after the turrets, whose inner sides it overlaps by about 25 units, so they seem to
  // stand behind it.
  tower(p, 260, 238, 126, foot + 4)
  // Shade under the dome that fades out downwards. The clip is a little narrower than the wall,
  // which keeps the shade from spilling past its sides.
  p.fill(
    'M130 236H390V330H130Z',
    p.linear(
      [
        [0, '#40367a', 0.42],
        [1, '#40367a', 0],
      ],
      [0, 250],
      [0, 326],
    ),
    { clip: 'M136 236H384V330H136Z' },
  )
  roundWindow(p, 174, 346, 21)
  roundWindow(p, 348, 346, 21)
  dome(p, [260, 254, 162, 156], violet, 9, 'moon')
  roundWindow(p, 260, 194, 24)
  // The same box as for this world in the LEAVES of houses.ts. Both have to change together, since
  // the leaves are cut out at that place.
  entrance(p, [220, 300, 82, 142], mint, marble)
  p.fill(star(261, 343, 17), violet(0.2))
  p.fill(star(261, 343, 13.5), '#f8e6b0')
  stones(
    p,
    [
      [186, 443, 74, 17, 0.16],
      [260, 443, 76, 17, 0.04],
    ],
    marble,
  )
  // The gap from 218 to 304 leaves 2 units free on either side of the door.
  rooted(p, 66, 448, foot + 6, 25, [218, 304])
  return p
}

/** Balloon silk in coloured gores. */
function balloon(p: Picture, [x, top, half, high]: Box, colours: readonly Ramp[]) {
  // Widest at v = 0.46, round above and drawn in below: v = 0.23 gives about 0.81 of half and v =
  // 1 gives 0.4.
  const width = (v: number) =>
    half *
    (v < 0.46 ? Math.sin((v / 0.46) * (Math.PI / 2)) ** 0.62 : lerp(1, 0.4, ((v - 0.46) / 0.54) ** 1.7))
  // Turns a place on the silk into a point of the picture. The sine makes gores at the edge look
  // narrow: the first of ten takes 0.05 of the half width, one next to the middle 0.31.
  const on = (u: number, v: number): Point => [
    x + Math.sin((u - 0.5) * Math.PI) * width(v),
    top + high * v + (1 - Math.cos((u - 0.5) * Math.PI * 2)) * half * -0.02 * v,
  ]
  const gores = 10
  const steps = Array.from({ length: 15 }, (_, i) => i / 14)
  for (let i = 0; i < gores; i++) {
    const [a, b] = [i / gores, (i + 1) / gores]
    // Down the left seam, along a scallop that hangs below the edge, and back up the right seam,
    // which is why the steps are reversed there.
    const shape = `M${steps.map(v => at(...on(a, v))).join('L')}Q${at(on((a + b) / 2, 1)[0], top + high + 12)} ${steps
      .toReversed()
      .map(v => at(...on(b, v)))
      .join('L')}Z`
    const paint = colours[i % colours.length]
    // Gores darken from left to right, from 0.78 for the first to 0.375 for the tenth; the colours
    // repeat when the list runs out.
    const tone = 0.78 - i * 0.045
    p.fill(
      shape,
      p.linear(
        [
          [0, paint(tone + 0.12)],
          [0.4, paint(tone)],
          [1, paint(tone - 0.26)],
        ],
        [0, top],
        [0, top + high],
      ),
    )
    p.line(`M${steps.map(v => at(...on(a + 0.015, v))).join('L')}`, paint(0.98), 2.4, { opacity: 0.55 })
  }
  p.glow(x - half * 0.4, top + high * 0.26, half * 0.44, high * 0.24, '#fffaf0', 0.5)
  const side = (u: number) => steps.map(v => on(u, v))
  blanket(p, band(side(0), side(1)), [x, top, half, high * 0.3])
  // Hands the mapping back so that the caller can fasten things to the silk, as the shop does with
  // its collar.
  return on
}

function shop(): Picture {
  const p = new Picture(512, 512, 431)
  const foot = 458
  const on = balloon(p, [256, 28, 206, 282], [blush, pearl, violet, pearl])
  // Nine points just above the lower edge of the silk, so the gold collar follows its curve and
  // hides most of the seam ends.
  const collar = Array.from({ length: 9 }, (_, i) => on(i / 8, 0.98))
  p.line(smooth(collar), gold(0.3), 13, { move: [0, 3] })
  p.line(smooth(collar), gold(0.74), 10)
  // Upper and lower x of each rope: they spread out from the collar down to the basket.
  for (const [a, b] of [
    [182, 128],
    [224, 206],
    [290, 306],
    [330, 384],
  ])
    rope(
      p,
      [
        [a, 314],
        [b, 404],
      ],
      5,
      gold,
    )
  bunting(p, [150, 336], [362, 336], 8)
  // The basket is the counter
  const basket = 'M104 398H408L390 458H122Z'
  surface(p, basket, [104, 398, 304, 60], honey, { top: 0.5, bottom: 0.34, side: 0.36 })
  p.group({ clip: basket }, () => {
    p.touches(t => {
      for (let row = 0; row < 5; row++)
        for (let i = 0; i < 19; i++) {
          // Odd rows are moved by 8, about half of the 16.5 between two knots, which gives the
          // look of weaving.
          const [x, y] = [108 + i * 16.5 + (row % 2) * 8, 404 + row * 12.4]
          t.add(0, honey(0.2), blob(x + 1, y + 2.4, 9.4, 6, t.random, 0.04, 9))
          t.add(1, honey(0.68 - i * 0.017), blob(x, y, 8.6, 5, t.random, 0.04, 9))
        }
    })
  })
  // Jars and balls stand behind the counter: the beam painted after them covers their lower edges.
  jars(p, 122, 394, 118, honey, [lilac, rose, aqua, gold])
  p.touches(t => {
    for (const [i, x] of [262, 288, 314, 340, 366, 388].entries())
      ball(t, x, 382 - (i % 2) * 3, 13, 13, [rose, gold, aqua, lilac][i % 4], i * 2)
  })
  beam(p, [92, 398], [420, 398], 16, { ramp: gold, tone: 0.66 })
  signBoard(p, 256, 196, 166, 50)
  for (const x of [150, 362]) {
    p.fill(star(x, 432, 15), gold(0.2), { move: [1.5, 2] })
    p.fill(star(x, 432, 14), gold(0.92))
  }
  rooted(p, 82, 430, foot + 6, 24)
  return p
}

function kueche(): Picture {
  const p = new Picture(512, 512, 441)
  const foot = 456
  // The kitchen is a teapot: spout, handle, lid and all
  const spout = 'M112 372C60 356 66 268 26 236L66 222C104 246 108 300 150 306Z'
  // A fixed 60 touches, where the radii would give about 118.
  bulge(p, spout, [88, 300, 62, 80], mint, { tone: 0.6, touches: 60 })
  p.line('M24 238Q44 220 68 222', gold(0.7), 9)
  steam(p, 42, 222, 84)
  const handle = 'M404 258Q486 236 484 318Q480 392 400 400'
  // Shade, body and a shifted light build the round handle. Spout and handle come before the body,
  // which then hides where they join it.
  p.line(handle, mint(0.14), 34, { move: [2, 4] })
  p.line(handle, mint(0.48), 30)
  p.line(handle, mint(0.86), 8, { move: [-4, -6], opacity: 0.7 })
  const body =
    'M152 200H362C436 230 446 330 420 392Q404 440 360 460H152Q108 440 92 392C66 330 78 230 152 200Z'
  bulge(p, body, [256, 330, 182, 150], mint, { tone: 0.62, touch: [44, 7] })
  p.group({ clip: body }, () => {
    p.line('M70 244Q256 286 444 244', gold(0.72), 9)
    p.touches(t => {
      for (let i = 0; i < 9; i++) {
        // Nine stars from u = -1 to 1. They draw closer, shrink from 11 to 8 and sit higher
        // towards the sides, so the row seems to run around the pot: neighbours are about 59 apart
        // in the middle and 25 at the edge.
        const u = i / 4 - 1
        t.add(
          0,
          pearl(0.95 - u * 0.1),
          star(256 + Math.sin(u * 1.3) * 184, 236 + (1 - u * u) * 16 - 6, 11 - Math.abs(u) * 3),
        )
      }
    })
  })
  const hole = 'M140 456V352Q146 290 206 288H310Q370 290 376 352V456Z'
  // Half of the stroke lies inside the hole and is painted over by the dark inside, so the frame
  // remains on the outer side alone.
  p.line(hole, gold(0.4), 17, { move: [1, 3] })
  p.line(hole, gold(0.8), 13)
  inside(p, hole, [140, 288, 236, 168], 0.8)
  // Everything in the kitchen is clipped to the opening, and the counter top comes last to cover
  // the lower edges of pot and fruit.
  p.group({ clip: hole }, () => {
    pans(p, 236, 314, 132, gold)
    oven(p, 196, foot, 46, blush, marble)
    boards(p, [250, 414, 130, 46], 6, violet, { top: 0.62, bottom: 0.5 })
    pot(p, 290, 374, 23, rose, '#cfe4e0')
    fruits(p, 322, 404, 52, [gold, aqua, rose], 17)
    beam(p, [244, 410], [384, 410], 13, { ramp: gold, tone: 0.7 })
  })
  const lid = 'M140 204C150 140 206 116 256 116S362 140 374 204Q256 236 140 204Z'
  // The lid goes on after the body; its shade, moved down by 11, falls on the pot, and the gold
  // line then covers the seam.
  p.fill(lid, '#40367a', { opacity: 0.36, move: [3, 11], blur: 4 })
  bulge(p, lid, [256, 186, 122, 78], violet, { tone: 0.6 })
  p.line('M138 204Q256 238 376 204', gold(0.2), 13, { move: [0, 2] })
  p.line('M138 204Q256 238 376 204', gold(0.74), 10)
  goldStar(p, 256, 92, 27)
  rooted(p, 86, 428, foot + 8, 24)
  return p
}

function spiel(): Picture {
  const p = new Picture(512, 512, 451)
  const foot = 462
  // A rainbow to slide down
  for (const [i, colour] of [rose, gold, sage, aqua, lilac].entries()) {
    // Each colour starts 13 lower and ends 13 further left than the one before. The stroke is 14.5
    // wide, so neighbours overlap by a little and no gap shows.
    const r = 13 * i
    p.line(
      `M236 ${n(236 + r)}C${n(356 - r * 0.5)} ${n(212 + r)} ${n(452 - r)} ${n(300 + r * 0.4)} ${n(462 - r)} 450`,
      colour(0.66),
      14.5,
    )
    p.line(
      `M236 ${n(232 + r)}C${n(356 - r * 0.5)} ${n(208 + r)} ${n(450 - r)} ${n(298 + r * 0.4)} ${n(459 - r)} 446`,
      colour(0.92),
      4,
      { opacity: 0.6 },
    )
  }
  tower(p, 108, 300, 45, foot, blush)
  dome(p, [108, 306, 60, 90], mint, 6)
  p.fill(arched([94, 352, 28, 40]), '#4a4272')
  p.line(arched([94, 352, 28, 40]), gold(0.74), 6)
  // Covers the upper start of the rainbow: the tower reaches to x 272, the stripes begin at 236.
  tower(p, 204, 184, 68, foot)
  dome(p, [204, 192, 88, 124], violet, 7)
  const lookout = arched([178, 222, 54, 62])
  p.line(lookout, gold(0.74), 9)
  inside(p, lookout, [178, 222, 54, 62], 0.6)
  // The posts come before the two rails, which cover their ends.
  for (let i = 0; i < 6; i++) beam(p, [142 + i * 25, 290], [142 + i * 25, 318], 6, { ramp: gold, tone: 0.7 })
  beam(p, [130, 288], [278, 288], 9, { ramp: gold, tone: 0.84 })
  beam(p, [128, 320], [280, 320], 13, { ramp: gold, tone: 0.6 })
  entrance(p, [174, 366, 60, 90], mint, marble)
  // This cloud lies over the lower ends of the rainbow, as a soft landing. The foot further down
  // stops at x 370, so this side needs cloud of its own.
  cloud(p, [
    [432, 448, 26],
    [470, 452, 20],
    [398, 456, 19],
    [446, 460, 22],
  ])
  // A swing hangs from the rainbow
  rope(
    p,
    [
      [318, 300],
      [316, 410],
    ],
    4,
    gold,
  )
  rope(
    p,
    [
      [366, 318],
      [364, 410],
    ],
    4,
    gold,
  )
  // Turned by -90 the sickle serves as the seat, at the height where both ropes end.
  moon(p, 340, 404, 31, -90)
  rooted(p, 62, 370, foot + 4, 22)
  return p
}

function brunnen(): Picture {
  const p = new Picture(512, 512, 461)
  const foot = 456
  // Paints the stone first and then the water over its rim as a flat oval, a fifth as high as
  // wide, with a gold edge around it.
  const bowl = (y: number, half: number, deep: number) => {
    turned(
      p,
      256,
      [
        [y, half],
        [y + deep * 0.45, half * 0.86],
        [y + deep, half * 0.24],
      ],
      marble,
      { tone: 0.64 },
    )
    const water = blob(256, y, half * 0.97, half * 0.2, p.random, 0.005, 18)
    p.fill(water, aqua(0.4))
    p.fill(blob(246, y + 2, half * 0.74, half * 0.12, p.random, 0.03, 14), aqua(0.78))
    p.line(water, gold(0.3), 9, { move: [0, 2] })
    p.line(water, gold(0.8), 6.5)
  }
  const falls = (y: number, half: number, to: number) => {
    for (const u of [-0.82, -0.4, 0.06, 0.5, 0.86]) {
      const x = 256 + u * half
      // Starts each stream on the front edge of the oval water. For half 92, a stream near the
      // middle begins about 18 lower than y and the one at u = -0.82 about 10.5.
      const top = y + Math.sqrt(1 - u * u) * half * 0.2
      p.line(`M${at(x, top)}Q${at(x + u * 12, top + 10)} ${at(x + u * 14, to)}`, aqua(0.7), 11, {
        opacity: 0.85,
      })
      p.line(
        `M${at(x - 2, top)}Q${at(x + u * 12 - 2, top + 10)} ${at(x + u * 14 - 2, to - 6)}`,
        aqua(1),
        3.6,
        { opacity: 0.9 },
      )
      p.fill(blob(x + u * 14, to, 13, 4.5, p.random, 0.08, 9), '#fbfff8', { opacity: 0.85 })
    }
  }
  bowl(360, 162, 100)
  turned(
    p,
    256,
    [
      [256, 20],
      [300, 26],
      [362, 34],
    ],
    marble,
    { tone: 0.6 },
  )
  // The streams come after the lower bowl and the stem but before the upper bowl, so they run out
  // from behind it and end at 362, just on the lower water.
  falls(254, 92, 362)
  bowl(250, 92, 50)
  p.glow(256, 168, 110, 120, '#e6f4ff', 0.7)
  p.touches(t => {
    crystal(t, 216, 248, 78, 30, lilac, -0.3, 0)
    crystal(t, 300, 248, 84, 32, lilac, 0.3, 0)
    // The big crystal gets depth 2 and the two leaning ones 0, so it stands in front of them.
    crystal(t, 256, 252, 176, 56, aqua, 0, 2)
  })
  goldStar(p, 178, 132, 12)
  goldStar(p, 344, 112, 14)
  rooted(p, 118, 396, foot + 4, 25)
  return p
}

/** A toothed wheel. */
function gear(p: Picture, x: number, y: number, r: number, paint: Ramp) {
  // Teeth are short thick spokes, 40 degrees apart, from 0.7 r out to r. The disc painted later
  // reaches 0.86 r and covers their inner ends.
  const teeth = Array.from({ length: 9 }, (_, i) => {
    const [c, s] = [Math.cos((i / 9) * Math.PI * 2), Math.sin((i / 9) * Math.PI * 2)]
    return `M${at(x + c * r * 0.7, y + s * r * 0.7)}L${at(x + c * r, y + s * r)}`
  }).join('')
  p.line(teeth, paint(0.1), r * 0.32, { move: [2, 3], opacity: 0.6 })
  p.line(teeth, paint(0.56), r * 0.32)
  p.fill(blob(x, y, r * 0.86, r * 0.86, p.random, 0, 16), paint(0.62))
  p.fill(blob(x - r * 0.12, y - r * 0.14, r * 0.62, r * 0.6, p.random, 0, 14), paint(0.84))
  p.fill(blob(x, y, r * 0.28, r * 0.28, p.random, 0, 12), '#4a4272')
}

function werk(): Picture {
  const p = new Picture(512, 512, 471)
  const foot = 458
  // The telescope looks out of the slit of its dome
  tower(p, 246, 246, 172, foot, pearl, 1.04)
  const shell = 'M62 256C62 130 150 74 246 74S430 130 430 256Q246 306 62 256Z'
  p.fill(shell, '#40367a', { opacity: 0.36, move: [3, 13], blur: 5 })
  bulge(p, shell, [246, 226, 184, 150], violet, { tone: 0.58, touch: [46, 7] })
  p.group({ clip: shell }, () => {
    for (const k of [-0.86, -0.5, 0.04, 0.9])
      p.line(`M246 70Q${n(246 + k * 190)} 130 ${n(246 + k * 184)} 284`, violet(0.2), 3.4, { opacity: 0.5 })
    // The slit covers the ribs of the dome; its lighter inner side, the stars and the gold edges
    // are then laid on top, all within the shell.
    p.fill('M250 60Q318 108 330 290L404 276Q384 120 296 60Z', '#3a3566')
    p.fill('M262 70Q326 130 340 290L362 286Q344 130 280 70Z', '#544e8c', { opacity: 0.7 })
    for (const [x, y, r] of [
      [318, 142, 4],
      [352, 190, 5],
      [346, 238, 3.4],
      [372, 248, 4],
    ])
      p.fill(star(x, y, r * 1.6, 4), gold(0.98))
    p.line('M250 60Q318 108 330 290M296 60Q384 120 404 276', gold(0.74), 8)
  })
  p.line('M62 256Q246 308 430 256', gold(0.16), 15, { move: [0, 3] })
  p.line('M62 256Q246 308 430 256', gold(0.7), 11)
  // The tube is drawn level and turned as a whole by -40 around a point inside it, so its parts
  // can be placed with plain boxes.
  p.group({ turn: [-40, 352, 184] }, () => {
    turnedTube(p, 320, 184)
  })
  const hole = 'M112 456V360Q118 318 160 316H332Q374 318 380 360V456Z'
  p.line(hole, gold(0.3), 16, { move: [1, 3] })
  p.line(hole, gold(0.78), 12)
  inside(p, hole, [112, 316, 268, 140], 0.6)
  p.group({ clip: hole }, () => {
    // A map of the stars, and the wheels that turn the dome
    surface(p, 'M138 334H244V394H138Z', [138, 334, 106, 60], azure, { top: 0.34, bottom: 0.14, touches: 40 })
    p.line('M138 334H244V394H138Z', gold(0.7), 5)
    const stars: Point[] = [
      [152, 378],
      [170, 352],
      [192, 362],
      [212, 346],
      [230, 372],
    ]
    p.line(`M${stars.map(q => at(...q)).join('L')}`, gold(0.9), 1.8, { opacity: 0.7 })
    for (const [x, y] of stars) p.fill(star(x, y, 7), gold(0.98))
    // Placed so that the teeth nearly meet: the first two wheels are 43 apart, with radii of 25
    // and 17.
    gear(p, 290, 362, 25, gold)
    gear(p, 330, 346, 17, blush)
    gear(p, 336, 382, 19, mint)
    bench(p, 134, 416, 224, foot + 4, honey)
  })
  rooted(p, 54, 440, foot + 6, 24)
  return p
}

/** The tube of a telescope that points to the right. */
function turnedTube(p: Picture, x: number, y: number) {
  // Each section begins 8 before the last one ends and is thicker, so it covers that end as if the
  // tube could slide together.
  for (const [from, to, half] of [
    [0, 60, 15],
    [52, 112, 20],
    [104, 148, 26],
  ]) {
    const box: Box = [x + from, y - half, to - from, half * 2]
    // Bright on top, dark below and without shading to the side: that makes a flat box look like a
    // lying tube.
    surface(p, `M${at(box[0], box[1])}h${n(box[2])}v${n(box[3])}h${n(-box[2])}z`, box, gold, {
      top: 0.94,
      bottom: 0.2,
      side: 0,
      touch: [24, 3],
    })
    p.line(`M${at(x + to, y - half)}v${n(half * 2)}`, gold(0.96), 6)
  }
  p.fill(blob(x + 150, y, 7, 25, p.random, 0, 14), glass(0.8))
  p.line(blob(x + 150, y, 7, 25, p.random, 0, 14), gold(0.4), 4)
}

/** A hollow stone full of crystals: the treasure chamber of the isles. */
function geode(p: Picture, x: number, foot: number, half: number, level: number) {
  const high = half * 1.62
  // Chosen so that the top lies at foot - high, while the oval would reach 0.06 of high below the
  // foot.
  const cy = foot - high * 0.47
  const rough = Array.from({ length: 15 }, (_, i): Point => {
    const a = (i / 15) * Math.PI * 2
    const k = 1 + p.random.wobble(0.06)
    // Cutting every point off at the foot gives the stone a flat base to stand on.
    return [x + Math.cos(a) * half * k, Math.min(foot, cy + Math.sin(a) * high * 0.53 * k)]
  })
  const outer = smooth(rough, true, 7)
  bulge(p, outer, [x, cy, half, high * 0.53], marble, { tone: 0.5, contrast: 0.62, touch: [24, 7] })
  // Bands of agate around the hollow
  const hollow = (k: number) => {
    const ring = rough.map(([px, py]): Point => [lerp(x + half * 0.04, px, k), lerp(cy + high * 0.07, py, k)])
    return smooth(ring, true, 7)
  }
  // From the largest to the smallest: each fill covers the middle of the one before and leaves a
  // narrow band of it.
  for (const [k, colour] of [
    [0.9, violet(0.24)],
    [0.87, blush(0.7)],
    [0.82, pearl(0.94)],
    [0.78, blush(0.5)],
    [0.74, violet(0.66)],
  ] as const)
    p.fill(hollow(k), colour)
  const room = hollow(0.7)
  p.fill(room, '#3b3463')
  p.group({ clip: room }, () => {
    p.glow(x, cy + high * 0.1, half * 0.7, high * 0.4, '#c9a4e0', 0.75)
    p.touches(t => {
      for (let i = 0; i < 17; i++) {
        // Angles from 1.02 to 1.98 times pi cover the upper half, so the crystals hang from the
        // ceiling and leave the floor free.
        const a = Math.PI * (1.02 + (i / 16) * 0.96)
        // The roots lie just outside the hollow, which is 0.7 wide against 0.73 here, so the clip
        // hides their flat ends.
        const [bx, by] = [
          x + half * 0.04 + Math.cos(a) * half * 0.73,
          cy + high * 0.07 + Math.sin(a) * high * 0.385,
        ]
        const length = half * t.random.between(0.2, 0.38)
        const [tx, ty] = [bx - Math.cos(a) * length, by - Math.sin(a) * length * 0.9]
        const [ox, oy] = [-Math.sin(a) * half * 0.075, Math.cos(a) * half * 0.075]
        const paint = i % 3 === 1 ? aqua : lilac
        t.add(i % 2, paint(0.36), `M${at(bx - ox, by - oy)}L${at(tx, ty)}L${at(bx + ox, by + oy)}Z`)
        // A second, lighter triangle covers about half of the crystal and makes a facet.
        t.add((i % 2) + 0.1, paint(0.84), `M${at(bx - ox, by - oy)}L${at(tx, ty)}L${at(bx - ox * 0.1, by)}Z`)
      }
    })
  })
  if (level > 1) {
    const y = foot - high * 0.36
    p.group({ clip: room }, () => {
      jars(p, x - half * 0.7, y, half * 1.4, gold, [aqua, gold, rose, lilac])
    })
  }
  p.group({ clip: `M0 0H512V${foot + 4}H0Z` }, () => {
    crate(p, x - half * 0.46, foot - 2, half * 0.38, honey)
    crate(p, x - half * 0.02, foot - 2, half * 0.42, honey, 0.6)
  })
}

const lager = (level: number) => (): Picture => {
  const p = new Picture(512, 512, 480 + level)
  const foot = 456
  // The smaller stones are painted first and stand 4 higher, so they seem to lie behind the big
  // one. They are called with level 1 and so get no jars.
  if (level > 2) geode(p, 128, foot - 4, 82, 1)
  if (level > 3) geode(p, 398, foot - 4, 88, 1)
  // Indexed by level, which starts at 1; the 0 in front just fills the first place.
  const half = [0, 104, 126, 134, 144][level]
  // At level 3 there is a stone on the left but none on the right yet, so the big one moves over
  // to make room.
  const x = level === 3 ? 292 : 262
  geode(p, x, foot, half, level)
  if (level > 1) {
    barrel(p, x - half * 0.86, foot + 2, 32, honey)
    sack(p, x + half * 0.8, foot + 4, 42, blush)
  }
  if (level > 2) lantern(p, x, foot - half * 1.36, 26)
  // Uses the same x and width as the left crate in the big stone, so the fruit lies in it.
  if (level > 3) fruits(p, x - half * 0.46, foot - half * 0.33, half * 0.38, FRUIT, 14)
  rooted(p, 50, 466, foot + 6, 22)
  return p
}

/** The moon lies on its back and is full of star flowers. */
function beet(): Picture {
  const p = new Picture(512, 512, 491)
  const foot = 448
  const soilLine = 'M84 352Q256 396 430 352Q400 330 256 330T84 352Z'
  p.fill(soilLine, '#6a5a86')
  p.touches(t => {
    const green = worlds.insel.leaf
    for (let i = 0; i < 9; i++) {
      const x = 106 + i * 38
      // The feet follow the front edge of the soil, up to 16 lower in the middle, where the edge
      // of the moon then covers them.
      const y = 362 + Math.sin((i / 8) * Math.PI) * 16
      const h = 62 + (i % 3) * 17
      // Plants fan out, from 12 to the left for the first to 12 to the right for the last.
      const lean = (i - 4) * 3
      // Each plant has three steps of depth to itself and uses at most 2.4 of them, so its blossom
      // lies over its own leaves and a later plant lies over the whole of it.
      t.add(
        i * 3,
        green(0.4),
        `M${at(x - 2.6, y)}Q${at(x + lean * 0.3, y - h * 0.5)} ${at(x + lean, y - h)}L${at(x + lean + 4, y - h)}Q${at(x + lean * 0.3 + 5, y - h * 0.5)} ${at(x + 3, y)}Z`,
      )
      for (const side of [-1, 1])
        t.add(
          i * 3 + 0.2,
          green(0.56 - side * 0.12),
          `M${at(x, y - 8)}Q${at(x + side * 13, y - 44)} ${at(x + side * 27, y - 38)}Q${at(x + side * 21, y - 12)} ${at(x, y - 8)}Z`,
        )
      const [fx, fy] = [x + lean + 2, y - h]
      if (i % 3 === 1) {
        ball(t, fx, fy, 15, 15, aqua, i * 3 + 1)
        t.add(i * 3 + 2.4, '#fffdf0', star(fx - 3, fy - 4, 5, 4))
      } else {
        const paint = i % 3 ? rose : gold
        t.add(i * 3 + 1, paint(0.2), star(fx + 1, fy + 2, 19))
        t.add(i * 3 + 1.1, paint(0.66), star(fx, fy, 18))
        t.add(i * 3 + 1.2, paint(0.94), star(fx - 1, fy - 1, 10))
      }
    }
  })
  const boat = 'M48 314Q84 380 256 380T464 314Q466 452 256 456T48 314Z'
  // Comes after soil and plants, so that the flowers grow out from behind its edge.
  bulge(p, boat, [256, 370, 206, 96], gold, { tone: 0.66, contrast: 0.5, touch: [40, 6] })
  p.line('M50 316Q84 380 256 380T462 316', gold(0.98), 6, { opacity: 0.8 })
  p.touches(t => {
    for (const [x, y, r] of [
      [150, 414, 9],
      [212, 428, 6],
      [310, 424, 10],
      [368, 402, 6],
    ])
      t.add(0, gold(0.42), blob(x, y, r, r * 0.7, t.random, 0.04, 10))
  })
  rooted(p, 96, 418, foot + 8, 24)
  return p
}

/** On the isles people live under bells and stars, in teapots and balloons, and keep their things in crystal. */
export const insel = { haus, shop, kueche, spiel, brunnen, werk, beet, lager: [1, 2, 3, 4].map(lager) }
