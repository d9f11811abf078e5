/*
 * Paints the buildings of a farm, 512 by 512 each, and gathers them in the exported object meadow.
 * Its entries are functions that build a new picture when called; lager is a list of four, for
 * levels 1 to 4. The pictures grow from back to front by the order of calls: walls, dark openings
 * and what stands in them, the shade under the eaves, then roofs and things in the foreground.
 * Inside a touches block a depth number settles the order instead, with higher numbers on top. The
 * smaller functions paint into the picture they are given.
 */
import {
  arched,
  at,
  type Box,
  ball,
  beam,
  berry,
  blob,
  boards,
  bush,
  carrot,
  climber,
  door,
  flower,
  footGrass,
  frond,
  honey,
  iron,
  lerp,
  linen,
  masonry,
  n,
  Picture,
  type Point,
  pane,
  plaster,
  polygon,
  puff,
  roofTile,
  rope,
  rose,
  rosette,
  sage,
  soil,
  stone,
  stones,
  surface,
  trunk,
  turned,
  wood,
  worlds,
} from '../../kit'
import { dormer, limeWall, rooted, saddle, tiled, underEaves } from './cottage'
import {
  awning,
  barrel,
  bench,
  bucket,
  bunting,
  crate,
  entrance,
  FRUIT,
  fruits,
  jars,
  lantern,
  oven,
  pans,
  pot,
  sack,
  signBoard,
  slide,
  steam,
  tools,
  wellRing,
} from './fittings'
import { inside } from './forms'

const { leaf, ground: grass } = worlds.meadow
const shade = '#4a3f5c'

/** Flowers in a box or a barrow. */
function posies(p: Picture, x: number, y: number, w: number) {
  // Leaf depths count up from 0 and flowers start at 90, so the blossoms stay on top as long as w
  // is at most 450. With w at 78 there are sixteen leaves and sixteen flowers.
  p.touches(t => {
    const { random } = t
    for (let i = 0; i < w / 5; i++)
      t.add(i, leaf(random.between(0.3, 0.66)), rosette(x + i * 5, y + random.wobble(3), 8, random, 6))
    for (let i = 0; i < w / 5; i++)
      flower(
        t,
        x + random() * w,
        y - 4 + random.wobble(7),
        5.4,
        [random.pick(['#e98f87', '#f6b7a6', '#fff1dc', '#f5d98a']), '#f7d27c'],
        90 + i,
      )
  })
}

/**
 * The shop is built around x = 232, left of the middle of the picture, to make room for the
 * barrow. Chimney, wall and opening go first so that the roof, the awning and the counter can
 * overlap them.
 */
function shop(): Picture {
  const p = new Picture(512, 512, 31)
  const foot = 462
  masonry(p, [326, 92, 44, 86], 5, 3)
  stones(p, [
    [319, 80, 30, 16, 0.14],
    [346, 79, 31, 17, 0.02],
  ])
  limeWall(p, [74, 240, 316, foot - 240])
  // The opening is written twice, as a path and as a box, and the two must agree: 104 to 360 is
  // 256 wide, 300 to 396 is 96 high. The lantern hangs at 232, in its middle.
  const hole = 'M104 300H360V396H104Z'
  inside(p, hole, [104, 300, 256, 96], 0.6)
  jars(p, 108, 364, 248, wood)
  lantern(p, 232, 322, 25)
  // The shade falls on the wall, jars and lantern, and the roof painted next stays free of it.
  underEaves(p, [76, 260, 312, 60])
  tiled(p, saddle(232, 130, 266, 194), 8, 14)
  awning(p, [78, 272, 308, 40], rose)
  boards(p, [92, 402, 280, 58], 12, wood, { top: 0.64, bottom: 0.5 })
  fruits(p, 106, 396, 252, FRUIT)
  beam(p, [80, 398], [384, 398], 16, { tone: 0.72 })
  signBoard(p, 256, 210, 158, 48)
  // A barrow full of flowers waits beside the counter
  p.group({ move: [-12, 0] }, () => {
    // The whole barrow is shifted 12 to the left by its group, so the tray written as 388 to 478
    // stands at 376 to 466.
    beam(p, [396, 432], [372, 446], 7, { tone: 0.5 })
    surface(
      p,
      polygon([
        [388, 398],
        [478, 398],
        [466, 434],
        [400, 434],
      ]),
      [388, 398, 90, 36],
      door,
      { top: 0.62, bottom: 0.44, angle: 0 },
    )
    beam(p, [384, 399], [482, 399], 9, { tone: 0.8 })
    posies(p, 394, 386, 78)
    // One path serves for the dark underside and the rim. The spokes reach 18 from the centre of a
    // wheel with radius 20, so their ends meet the rim.
    const wheel = blob(434, 444, 20, 20, p.random, 0, 16)
    p.line(wheel, wood(0.1), 9, { move: [1, 2] })
    p.line(wheel, wood(0.66), 7)
    p.line('M416 444h36M434 426v36M421 431l26 26M447 431l-26 26', wood(0.74), 4)
  })
  rooted(
    p,
    [
      [74, 24],
      [458, 10],
    ],
    foot + 4,
  )
  return p
}

/**
 * Two houses stand here side by side: the kitchen with its open front, and the narrower oven house
 * at the left. The oven house is painted after the kitchen roof because it stands before it, while
 * its chimney goes first and is partly covered by what follows.
 */
function kueche(): Picture {
  const p = new Picture(512, 512, 41)
  const foot = 460
  // The baker's oven has a house of its own, with the chimney on top
  masonry(p, [66, 92, 54, 150], 9, 3, stone)
  stones(p, [
    [58, 80, 36, 17, 0.12],
    [92, 79, 36, 18, 0],
  ])
  limeWall(p, [160, 244, 276, foot - 244])
  // Path and box name the same opening, 206 to 414 by 296 to 404, and have to be changed together.
  const hole = 'M206 296H414V404H206Z'
  inside(p, hole, [206, 296, 208, 108], 0.55)
  pans(p, 214, 312, 150, wood)
  // On both strings four balls hang 8 apart and step from 3 left to 4 right of the string, which
  // gives a plait. The first string takes carrot, the second linen.
  for (const [i, x] of [376, 394].entries()) {
    p.line(`M${x} 300V322`, linen(0.3), 2)
    p.touches(t => {
      for (let k = 0; k < 4; k++)
        ball(t, x + (k % 2) * 7 - 3, 324 + k * 8, 6.4, 6.4, i ? linen : carrot, k * 2)
    })
  }
  underEaves(p, [162, 256, 272, 60])
  boards(p, [196, 406, 230, 54], 9, door, { top: 0.56, bottom: 0.44 })
  beam(p, [184, 402], [440, 402], 16, { tone: 0.76 })
  pot(p, 252, 358, 29, rose)
  steam(p, 252, 350, 40)
  // Two loaves and a cherry pie
  p.touches(t => {
    // The x of a loaf also serves as its depth: the second loaf, at 344, lies above the first, at
    // 308, and the cuts at x + 2 lie above the loaf they belong to.
    for (const x of [308, 344]) {
      ball(t, x, 384, 20, 13, honey, x)
      for (const d of [-7, 0, 7]) t.add(x + 2, honey(0.96), `M${x + d - 3} 377l5 9l2 -1l-4 -9z`)
    }
  })
  surface(
    p,
    polygon([
      [372, 382],
      [418, 382],
      [412, 395],
      [378, 395],
    ]),
    [372, 382, 46, 13],
    honey,
    { top: 0.7, bottom: 0.5 },
  )
  p.touches(t => {
    // The cherries are centred 2 above the edge of the dish, so they look over it.
    for (let i = 0; i < 5; i++) ball(t, 379 + i * 8, 380, 5.4, 5, berry, i)
  })
  tiled(p, saddle(298, 128, 266, 172), 8, 12)
  dormer(p, 298, 204, 40)
  const front = 'M52 460V282Q58 226 122 222Q186 226 192 282V460Z'
  surface(p, front, [52, 222, 140, 238], plaster, { top: 0.76, bottom: 0.7, side: 0.4, angle: 0.5 })
  // The roof edge is one arch stroked twice: the dark stroke, shifted down by 4, remains as a
  // shadow below the lighter one.
  p.line('M48 290Q52 218 122 214Q192 218 196 290', roofTile(0.16), 24, { move: [1, 4] })
  p.line('M48 290Q52 218 122 214Q192 218 196 290', roofTile(0.56), 22)
  p.touches(t => {
    for (let i = 0; i < 13; i++) {
      // The angle runs from the left end of the arch over the top to the right end: i = 0 gives x
      // = 49, i = 6 the peak at 122 and 214, i = 12 gives x = 195.
      const a = Math.PI * (1 - i / 12)
      // The power 0.8 lifts the shoulders above a plain ellipse, to 0.76 of the height and not
      // 0.71 at 45 degrees. The angle must stay between 0 and half a turn, since a negative sine
      // raised to this power is NaN.
      const [x, y] = [122 + Math.cos(a) * 73, 290 - Math.sin(a) ** 0.8 * 76]
      t.add(1, roofTile(0.78 - i * 0.03), blob(x - 1, y - 2, 10, 9, t.random, 0.05, 9))
    }
  })
  oven(p, 122, foot, 58, plaster, stone)
  rooted(
    p,
    [
      [48, 18],
      [440, 22],
    ],
    foot + 3,
  )
  return p
}

/**
 * The order follows the depth of the scene: the tree, then the slide, the hut with its roof, the
 * platform across the front, and last the ladder, the swing and the ball on the grass.
 */
function spiel(): Picture {
  const p = new Picture(512, 512, 51)
  const foot = 466
  // A tree house: the hut sits in the crown of an old apple tree
  p.touches(t => {
    trunk(t, 204, foot, 210, 42, {})
    // The lower a tuft of the crown sits, the higher its depth: 5.12 at y = 112 and 6.56 at y =
    // 256. The apples use 40 and so hang in front of the leaves.
    for (const [x, y, r] of [
      [96, 196, 64],
      [318, 190, 66],
      [150, 118, 70],
      [262, 112, 74],
      [84, 256, 44],
      [336, 250, 46],
    ])
      puff(t, x, y, r, { leaf: 12, depth: 4 + y / 100, within: [206, 180, 190, 130] })
    for (const [x, y] of [
      [70, 186],
      [110, 232],
      [128, 92],
      [214, 58],
      [300, 92],
      [352, 178],
      [330, 238],
      [62, 246],
    ])
      ball(t, x, y, 9, 9, berry, 40)
  })
  slide(p, [306, 306], [456, 446])
  beam(p, [402, 388], [406, foot], 13, { tone: 0.4 })
  limeWall(p, [128, 186, 156, 122])
  pane(p, [146, 218, 40, 44], { round: true })
  const gate = arched([216, 216, 46, 86])
  // The frame is stroked along the outline of the doorway before the dark inside is painted, which
  // covers the inner half of the stroke and leaves the outer half as a frame.
  p.line(gate, wood(0.7), 9)
  inside(p, gate, [216, 216, 46, 86], 0.6)
  underEaves(p, [128, 192, 156, 40])
  tiled(p, saddle(206, 112, 202, 106), 6, 8)
  // The railing posts stand 28 apart from x = 92. Leaving out 5 to 7, at 232, 260 and 288, keeps
  // the doorway free; the last post stands alone at 316, beyond the gap.
  for (let i = 0; i < 9; i++)
    if (i < 5 || i > 7) beam(p, [92 + i * 28, 272], [92 + i * 28, 306], 7, { tone: 0.66 })
  beam(p, [84, 270], [210, 270], 9, { tone: 0.82 })
  beam(p, [76, 312], [332, 312], 19, { tone: 0.66 })
  // The two braces run from the platform inwards to the trunk, which stands at 204.
  beam(p, [122, 322], [188, 392], 13, { tone: 0.4 })
  beam(p, [290, 322], [222, 392], 13, { tone: 0.34 })
  // The ladder leans 8 to the left over its height, a little more than 1 for a step of 21. The
  // rungs follow by moving 1 to the left each time.
  for (const x of [98, 134]) beam(p, [x, 322], [x - 8, foot], 8, { tone: 0.7 })
  for (let i = 0; i < 6; i++) beam(p, [92 - i, 342 + i * 21], [132 - i, 342 + i * 21], 8, { tone: 0.82 })
  // A tyre swings from the platform
  rope(
    p,
    [
      [274, 322],
      [276, 392],
    ],
    4,
  )
  // The rope ends at 392, just where this circle of radius 20 around 412 has its top. A stroke of
  // 15 leaves an open hole of radius 12.5.
  const tyre = blob(276, 412, 20, 20, p.random, 0, 16)
  p.line(tyre, '#35404a', 15)
  p.line(tyre, '#6f7f86', 4, { move: [-2, -3], opacity: 0.8 })
  bunting(p, [112, 208], [300, 208], 8)
  p.touches(t => {
    ball(t, 340, 448, 19, 19, rose, 4)
    // The depth of 8 puts the pale band over the ball, which has 4.
    t.add(8, linen(0.94), 'M323 441Q340 431 357 441L357 449Q340 440 323 449Z')
    footGrass(t, 204, foot, 70, { height: 20 })
  })
  rooted(
    p,
    [
      [72, 18],
      [300, 14],
    ],
    foot,
  )
  return p
}

/**
 * The measures hang on x and rim. The posts, the far side of the ring and the bucket are painted
 * first, then the front wall closes over them, and the roof and the climbing rose finish the
 * picture.
 */
function brunnen(): Picture {
  const p = new Picture(512, 512, 61)
  const foot = 458
  const [x, rim] = [256, 330]
  for (const side of [-1, 1])
    beam(p, [x + side * 112, 190], [x + side * 112, rim + 30], 19, { tone: 0.5 - side * 0.1 })
  beam(p, [x - 128, 238], [x + 128, 238], 16, { tone: 0.6 })
  wellRing(p, x, rim, 134, stone)
  bucket(p, x + 6, 240, 286, wood)
  // The front of the ring: courses that bow like its rim
  const front = `M${at(x - 134, rim)}Q${at(x, rim + 62)} ${at(x + 134, rim)}L${at(x + 124, foot - 18)}Q${at(x, foot + 34)} ${at(x - 124, foot - 18)}Z`
  p.fill(front, stone(0.08))
  // The courses are wider than the wall: the first stone starts at x - 154, the wall at x - 134.
  // The clip trims them to the bowed outline.
  p.group({ clip: front }, () => {
    for (let row = 0; row < 5; row++)
      stones(
        p,
        Array.from({ length: 9 }, (_, i) => {
          // u runs across the front from -1 to 1. Odd rows move on by half a stone, and the
          // divisor 8.5 lets both kinds fit: even rows cover -1 to 0.88, odd ones -0.88 to 1.
          const u = ((i + (row % 2) * 0.5) / 8.5) * 2 - 1
          // Stones in the middle sit up to 28 lower than those at the sides, close to the 31 by
          // which the rim bows. They also narrow from 37 to 31 towards the sides, which makes the
          // wall look round.
          return [
            x + u * 136 - 18,
            rim - 4 + row * 27 + (1 - u * u) * 28,
            37 - Math.abs(u) * 6,
            29,
            0.1 - u * 0.16,
          ] as const
        }),
      )
    // The shade deepens towards the right and stays inside the clip, so it does not spill beyond
    // the wall.
    p.fill(
      `M${at(x, rim)}h140v170h-140z`,
      p.linear(
        [
          [0, shade, 0],
          [1, shade, 0.34],
        ],
        [x, 0],
        [x + 130, 0],
      ),
    )
  })
  // The top stones come after the clipped group because they stick out over the edge of the wall.
  // Their bow of 30 follows the same rim.
  stones(
    p,
    Array.from({ length: 8 }, (_, i) => {
      const u = (i / 7) * 2 - 1
      return [x + u * 122 - 21, rim - 12 + (1 - u * u) * 30, 42, 22, 0.24 - u * 0.1] as const
    }),
  )
  tiled(p, saddle(x, 92, 198, 162), 6, 10)
  // The rose climbs along the left post, which stands at x = 144: the stem sways by 6 around 140
  // and rises from 448 to 223.
  p.touches(t =>
    climber(
      t,
      Array.from({ length: 26 }, (_, i): Point => [140 + Math.sin(i * 0.6) * 6, 448 - i * 9]),
      11,
      { bloom: rose },
    ),
  )
  rooted(
    p,
    [
      [128, 20],
      [384, 21],
    ],
    foot + 6,
  )
  return p
}

/** One sail of the mill: a lattice with cloth on half of it. */
function sail(p: Picture, x: number, y: number, degrees: number, length: number) {
  // The sail is drawn pointing straight up from the hub at x and y, and the group then turns it
  // around that point. This way the measures below need no angles.
  p.group({ turn: [degrees, x, y] }, () => {
    // The cloth fills the outer 0.76 of the length. For a length of 152 it is 39.5 wide and 115.5
    // long, and the 36.5 next to the hub show the bare spar.
    const cloth: Box = [x + 4, y - length, length * 0.26, length * 0.76]
    surface(p, `M${at(cloth[0], cloth[1])}h${n(cloth[2])}v${n(cloth[3])}h${n(-cloth[2])}z`, cloth, linen, {
      top: 0.94,
      bottom: 0.74,
      touch: [20, 3],
      side: 0.2,
    })
    let lattice = ''
    // Counting up to and including 6 gives seven bars, with one on both ends of the lattice. They
    // lie over the cloth, and the spar comes last to cover their inner ends.
    for (let i = 0; i <= 6; i++)
      lattice += `M${at(x, y - length + (length * 0.76 * i) / 6)}h${n(length * 0.28)}`
    p.line(
      `${lattice}M${at(x + length * 0.27, y - length)}v${n(length * 0.76)}M${at(x + length * 0.135, y - length)}v${n(length * 0.76)}`,
      wood(0.62),
      3.4,
    )
    beam(p, [x, y], [x, y - length - 4], 9, { tone: 0.6 })
  })
}

/**
 * The workshop is finished first, roof and leaning planks included, and the mill tower is then
 * painted over its left part. The sails come after the cap of the tower because they turn in front
 * of it.
 */
function werk(): Picture {
  const p = new Picture(512, 512, 71)
  const foot = 462
  // The wind works too: a little mill with the open workshop at its side
  limeWall(p, [236, 284, 216, foot - 284])
  // The opening is given as a path and again as a box, 168 wide and 134 high; the two must be kept
  // alike.
  const hole = 'M262 326H430V460H262Z'
  inside(p, hole, [262, 326, 168, 134], 0.5)
  boards(p, [266, 330, 160, 130], 7, wood, { top: 0.36, bottom: 0.28 })
  tools(p, 266, 338, 0.68)
  underEaves(p, [238, 296, 212, 60])
  bench(p, 268, 416, 158, foot, wood)
  tiled(p, saddle(340, 218, 302, 136), 6, 9)
  for (const [i, tone] of [0.5, 0.66, 0.8].entries())
    beam(p, [446 + i * 10, 330 + i * 20], [458 + i * 8, foot], 11, { tone })
  // The tower widens downwards, from 62 on both sides of x = 168 at the top to 98 at the foot. The
  // outline that comes back is kept as the clip for the stones and timbers.
  const body = turned(
    p,
    168,
    [
      [168, 62],
      [300, 76],
      [452, 98],
    ],
    plaster,
    { tone: 0.64, opacity: 0.4 },
  )
  p.group({ clip: body }, () => {
    // The masonry spans 58 to 278, more than the tower's 70 to 266, and relies on the clip to get
    // its slanted ends.
    masonry(p, [58, 424, 220, 50], 3, 9)
    for (const [a, b] of [
      [118, 92],
      [168, 168],
      [218, 244],
    ])
      beam(p, [a, 170], [b, 430], 10, { tone: a > 170 ? 0.38 : 0.52 })
    beam(p, [70, 300], [266, 300], 11, { tone: 0.5 })
  })
  // This shade belongs under the cap, so it goes on before the cap's roof does. It fades out at
  // 216.
  p.fill(
    'M104 170H232V218H104Z',
    p.linear(
      [
        [0, shade, 0.5],
        [1, shade, 0],
      ],
      [0, 176],
      [0, 216],
    ),
  )
  pane(p, [150, 316, 36, 42], { round: true })
  entrance(p, [140, 380, 56, 78], door, stone)
  tiled(p, saddle(168, 80, 180, 92, 0.3), 7, 8)
  const hub: Point = [168, 206]
  // These broad lines are the shadow of the sails on the tower, shifted right and down. Their
  // angles must be the same four that the sails use below.
  p.group({ move: [7, 9], opacity: 0.2 }, () => {
    for (const turn of [28, 118, 208, 298])
      p.line(
        `M${at(...hub)}L${at(hub[0] + Math.sin((turn * Math.PI) / 180) * 150, hub[1] - Math.cos((turn * Math.PI) / 180) * 150)}`,
        shade,
        26,
      )
  })
  for (const turn of [28, 118, 208, 298]) sail(p, hub[0], hub[1], turn, 152)
  // Three discs, smaller and lighter one by one, cover the inner ends of the sails and make the
  // hub look round.
  p.fill(blob(hub[0] + 1, hub[1] + 2, 14, 14, p.random, 0.02), iron(0.2))
  p.fill(blob(hub[0], hub[1], 12, 12, p.random, 0.02), honey(0.6))
  p.fill(blob(hub[0] - 2, hub[1] - 2, 6, 6, p.random, 0.02), honey(0.94))
  rooted(
    p,
    [
      [66, 22],
      [458, 18],
    ],
    foot + 4,
  )
  return p
}

/** One side of a gable: tiles on edge along the slope. */
function verge(p: Picture, points: readonly Point[], thick: number, lit: boolean) {
  // Two strokes for the boards under the tiles go along the same line, a broad dark one and a thin
  // lighter one. They are painted before the tiles, which then overlap their upper edge.
  for (let k = 0; k < points.length - 1; k++) {
    const [a, b] = [points[k], points[k + 1]]
    p.line(`M${at(...a)}L${at(...b)}`, wood(lit ? 0.3 : 0.18), thick * 1.05, { move: [0, thick * 0.34] })
    p.line(`M${at(...a)}L${at(...b)}`, wood(lit ? 0.74 : 0.5), thick * 0.3, { move: [0, thick * 0.5] })
  }
  p.touches(t => {
    // Depth counts down along the line, so a tile lies over the one after it. Tiles overlap the
    // right way only if the points are given from the peak down to the eaves.
    let depth = 200
    for (let k = 0; k < points.length - 1; k++) {
      const [a, b] = [points[k], points[k + 1]]
      const length = Math.hypot(b[0] - a[0], b[1] - a[1])
      // A tile is about as long as thick, while the step is 0.62 of that, so neighbours overlap by
      // more than a third. A stretch shorter than 0.31 of thick would round to 0 and turn the
      // positions into NaN.
      const count = Math.round(length / (thick * 0.62))
      const turn = Math.atan2(b[1] - a[1], b[0] - a[0])
      // Both ends of a stretch get a tile, so a knee carries two, one for either slope, and the
      // bend is closed.
      for (let i = 0; i <= count; i++) {
        const [x, y] = [lerp(a[0], b[0], i / count), lerp(a[1], b[1], i / count)]
        const tone = (lit ? 0.74 : 0.48) + t.random.wobble(0.07)
        const tile = (down: number, size: number) => {
          // c and s measure along the slope, nx and ny across it. The rounded nose points in the
          // direction of the line, which is downhill.
          const [c, s] = [Math.cos(turn) * thick * size, Math.sin(turn) * thick * size]
          const [nx, ny] = [-Math.sin(turn) * thick * 0.56 * size, Math.cos(turn) * thick * 0.56 * size]
          return `M${at(x - c * 0.5 - nx, y - s * 0.5 - ny + down)}L${at(x + c * 0.3 - nx, y + s * 0.3 - ny + down)}Q${at(x + c * 0.75, y + s * 0.75 + down)} ${at(x + c * 0.3 + nx, y + s * 0.3 + ny + down)}L${at(x - c * 0.5 + nx, y - s * 0.5 + ny + down)}Z`
        }
        depth--
        // A tile has three layers: a dark copy 2.4 lower as its shadow, the tile itself, and a
        // half-size highlight 2 higher. The depth steps stay below 1, so the layers of
        // neighbouring tiles do not mix.
        t.add(depth, roofTile(tone - 0.34), tile(2.4, 1))
        t.add(depth + 0.4, roofTile(tone), tile(0, 0.97))
        t.add(depth + 0.5, roofTile(tone + 0.14), tile(-2, 0.5))
      }
    }
  })
}

/**
 * Measures of a barn. x is its middle and half is half its width; the knee of the roof is not
 * given here but worked out in barn.
 */
interface Barn {
  x: number
  half: number
  /** Heights above the ground: where the roof begins, its knee, its top. */
  eaves: number
  top: number
  /**
   * With a loft the gable gets an arched hatch with hay in it, otherwise a small round window.
   */
  loft: boolean
  /**
   * When true, the gate is a dark opening with a frame; when left out, it is a closed double door.
   */
  open?: boolean
}

/** A barn with its gable towards us. */
function barn(p: Picture, foot: number, { x, half, eaves, top, loft, open = false }: Barn) {
  // The knee is given as a distance from the middle and a height above the ground. For half 96,
  // eaves 92 and top 172 it is 59.5 and 141.6. A straight slope would be at 122.4 there, so the
  // roof breaks outwards by 19.
  const knee: Point = [half * 0.62, lerp(eaves, top, 0.62)]
  const outline = polygon([
    [x - half, foot],
    [x - half, foot - eaves],
    [x - knee[0], foot - knee[1]],
    [x, foot - top],
    [x + knee[0], foot - knee[1]],
    [x + half, foot - eaves],
    [x + half, foot],
  ])
  surface(p, outline, [x - half, foot - top, half * 2, top], plaster, {
    top: 0.64,
    bottom: 0.78,
    touch: [32, 6],
    angle: 0.5,
    side: 0.28,
    amount: 0.1,
    opacity: 0.45,
  })
  // Stones, posts and braces run past the edge of the gable in places, and the clip cuts them to
  // its outline. It also keeps the blurred shade of the roof on the wall.
  p.group({ clip: outline }, () => {
    // The number of stones grows with the barn: 7, 8 and 9 for half widths of 96, 116 and 128.
    masonry(p, [x - half, foot - 26, half * 2, 30], 2, Math.round(half / 14))
    beam(p, [x - half, foot - eaves + 6], [x + half, foot - eaves + 6], 12, { tone: 0.5 })
    for (const side of [-1, 1]) {
      beam(p, [x + side * (half - 7), foot - eaves - 8], [x + side * (half - 7), foot - 26], 13, {
        tone: side < 0 ? 0.52 : 0.36,
      })
      beam(p, [x + side * half * 0.5, foot - eaves + 2], [x + side * half * 0.34, foot - top * 0.93], 9, {
        tone: side < 0 ? 0.5 : 0.4,
      })
    }
    p.line(
      `M${at(x - half, foot - eaves)}L${at(x - knee[0], foot - knee[1])}L${at(x, foot - top)}L${at(x + knee[0], foot - knee[1])}L${at(x + half, foot - eaves)}`,
      shade,
      46,
      { opacity: 0.34, move: [2, 12], blur: 4 },
    )
  })
  // The gate takes its size from the barn and stays below the eaves: 94 wide and 77 high for half
  // 96 and eaves 92.
  const [w, h] = [half * 0.98, eaves * 0.84]
  const gate: Box = [x - w / 2, foot - h, w, h]
  if (open) {
    const hole = `M${at(gate[0], foot)}v${n(-h)}h${n(w)}v${n(h)}z`
    inside(p, hole, gate, 0.5)
    p.line(`M${at(gate[0], foot)}v${n(-h)}h${n(w)}v${n(h)}`, wood(0.66), 10)
  } else {
    boards(p, gate, 8, door, { top: 0.54, bottom: 0.46 })
    for (const side of [-1, 1]) {
      // a is the edge of the door leaf near the middle and b the outer one. On the left leaf a is
      // the larger, so min and max make the rails run from left to right on both leaves.
      const [a, b] = [x + side * 5, x + side * (w / 2 - 5)]
      for (const y of [foot - h + 7, foot - 8])
        beam(p, [Math.min(a, b), y], [Math.max(a, b), y], 8, { ramp: linen, tone: 0.74 })
      // The brace rises from the lower outer corner to the upper inner one, which makes the two
      // leaves mirror each other.
      beam(p, [b, foot - 12], [a, foot - h + 11], 7, { ramp: linen, tone: 0.7 })
    }
    p.line(`M${at(x, foot - h)}V${foot}`, door(0.08), 3)
  }
  if (loft) {
    const hatch = arched([x - half * 0.2, foot - top * 0.8, half * 0.4, top * 0.24])
    p.line(hatch, wood(0.72), 8)
    inside(p, hatch, [x - half * 0.2, foot - top * 0.8, half * 0.4, top * 0.24], 0.6)
    p.touches(t => {
      for (let i = 0; i < 34; i++) {
        // The hatch ends at 0.56 of the height, so straw scattered around 0.57 lies on its sill.
        // It spreads over 0.24 of half, a bit wider than the hatch with 0.2, and hangs out at the
        // sides.
        const [hx, hy] = [x + t.random.wobble(half * 0.24), foot - top * 0.57 + t.random.wobble(6)]
        t.add(
          i % 3,
          honey(t.random.between(0.5, 0.95)),
          `M${at(hx, hy)}l${n(t.random.wobble(9))} ${n(t.random.between(8, 20))}l3 -1z`,
        )
      }
    })
    beam(p, [x, foot - top * 0.9], [x + 3, foot - top * 0.9 + 1], 8, { tone: 0.5 })
  } else pane(p, [x - 14, foot - top * 0.76, 28, 30], { round: true, sill: false })
  // The edge of the roof grows only slightly with the barn, from 21.8 at half 96 to 23.4 at half
  // 128.
  const thick = 17 + half * 0.05
  // The right slope is painted first and the left, brighter one laps over it at the peak, where
  // the blob below hides the joint. The points start at the peak, as verge needs them, and end 17
  // outside the wall.
  for (const side of [1, -1])
    verge(
      p,
      [
        [x, foot - top - 5],
        [x + side * (knee[0] + 6), foot - knee[1] - 5],
        [x + side * (half + 17), foot - eaves + 8],
      ],
      thick,
      side < 0,
    )
  p.fill(blob(x, foot - top - 10, thick * 0.5, thick * 0.56, p.random, 0.04), roofTile(0.74))
}

/**
 * x is the left edge of the bale and foot its underside; the height follows from w. The sides are
 * 0.6 w high and the top bulges by another 0.05 w, so the box of 0.66 w holds it.
 */
function hay(p: Picture, x: number, foot: number, w: number) {
  surface(
    p,
    `M${at(x, foot)}v${n(-w * 0.6)}q${n(w / 2)} ${n(-w * 0.1)} ${n(w)} 0v${n(w * 0.6)}z`,
    [x, foot - w * 0.66, w, w * 0.66],
    honey,
    { top: 0.72, bottom: 0.42, touch: [16, 2], side: 0.3, touches: 90 },
  )
  // The cords stop at 0.63 w, just below the bulging top, which is about 0.64 w high at these two
  // places.
  for (const k of [0.28, 0.7]) p.line(`M${at(x + w * k, foot)}V${n(foot - w * 0.63)}`, rose(0.3), 3)
}

/** The store grows from an open shed to a farm with its silo. */
const lager = (level: number) => (): Picture => {
  const p = new Picture(512, 512, 80 + level)
  const foot = 460
  // Level 1 is a shed of its own and returns early. The later levels share the barn code below.
  if (level === 1) {
    // The back posts are thinner and darker and end 10 higher than the front ones, which makes the
    // shed look deep. The stores are painted between the two pairs.
    for (const [x, tone] of [
      [150, 0.42],
      [362, 0.32],
    ])
      beam(p, [x, 330], [x, foot - 10], 13, { tone })
    p.fill('M146 340H366V450H146Z', '#4a3f52', { opacity: 0.9 })
    hay(p, 160, foot - 2, 76)
    crate(p, 244, foot, 52, wood)
    crate(p, 302, foot, 48, wood, 0.58)
    crate(p, 262, foot - 42, 46, wood, 0.76)
    // The shade covers the stores and back posts but not the front posts, which follow it; the
    // roof then hides the tops of the posts.
    underEaves(p, [146, 336, 220, 50])
    for (const [x, tone] of [
      [136, 0.6],
      [376, 0.44],
    ])
      beam(p, [x, 330], [x, foot], 17, { tone })
    tiled(p, saddle(256, 272, 340, 142), 5, 9)
    sack(p, 404, foot + 2, 42)
    rooted(
      p,
      [
        [118, 16],
        [424, 13],
      ],
      foot + 3,
    )
    return p
  }
  // The silo stands behind the barn and must be painted first: it begins at 360, and the barn's
  // roof reaches out to 371 over it.
  if (level === 4) {
    // The silo
    turned(
      p,
      404,
      [
        [196, 42],
        [320, 43],
        [452, 44],
      ],
      stone,
      { tone: 0.6 },
    )
    for (const y of [238, 300, 362, 420]) p.line(`M361 ${y}Q404 ${y + 16} 448 ${y}`, wood(0.36), 5)
    tiled(p, saddle(404, 130, 204, 56, 0.12), 5, 6)
  }
  // The list starts with level 2, hence the index level - 2. A fifth level would need an entry of
  // its own, as a missing one makes size.half fail.
  const size = [
    { half: 96, eaves: 92, top: 172 },
    { half: 116, eaves: 112, top: 212 },
    { half: 128, eaves: 126, top: 244 },
  ][level - 2]
  // At level 4 the barn moves 30 to the left to make room for the silo.
  const x = level === 4 ? 226 : 256
  barn(p, foot, { x, ...size, loft: level > 2 })
  barrel(p, x - size.half - 10, foot + 2, 34, wood)
  if (level > 2) hay(p, x + size.half - 12, foot + 4, 50)
  else sack(p, x + size.half + 6, foot + 2, 40)
  if (level > 3) {
    hay(p, x + size.half + 40, foot + 5, 52)
    // This bale sits on two others. Their sides are 30 and 31 high and they stand 4 and 5 below
    // foot, so both upper edges lie about 26 above it. From +14 to +62 it bridges the gap between
    // them, at +38 to +40.
    hay(p, x + size.half + 14, foot - 26, 48)
    sack(p, x - size.half + 24, foot + 5, 40)
  }
  rooted(
    p,
    [
      [x - size.half - 38, 16],
      [level === 4 ? 452 : x + size.half + 46, 15],
    ],
    foot + 4,
  )
  return p
}

/**
 * Only x moves the figure. The heights from shirt to hat are fixed, and foot just sets where the
 * pole ends, so a caller who wants it lower has to shift it with a group.
 */
function scarecrow(p: Picture, x: number, foot: number) {
  beam(p, [x, foot], [x, 150], 11, { tone: 0.5 })
  beam(p, [x - 76, 216], [x + 76, 210], 10, { tone: 0.62 })
  // The outline of the shirt is also the clip for the checks, whose lines run past sleeves and hem
  // on purpose.
  const shirt = `M${x - 66} 202L${x + 66} 196L${x + 68} 226L${x + 34} 230L${x + 38} 306L${x - 38} 308L${x - 34} 234L${x - 68} 230Z`
  surface(p, shirt, [x - 70, 196, 140, 112], sage, {
    top: 0.7,
    bottom: 0.46,
    side: 0.34,
    angle: 1.5,
    touch: [24, 5],
  })
  p.group({ clip: shirt }, () => {
    for (let i = -3; i < 4; i++) p.line(`M${x + i * 22} 190V312`, sage(0.2), 3, { opacity: 0.5 })
    for (let i = 0; i < 6; i++)
      p.line(`M${x - 74} ${206 + i * 20}H${x + 74}`, sage(0.94), 3, { opacity: 0.5 })
  })
  surface(p, `M${x + 6} 262h22v24h-22z`, [x + 6, 262, 22, 24], rose, { top: 0.6, bottom: 0.5, touches: 10 })
  p.touches(t => {
    for (const side of [-1, 1])
      for (let i = 0; i < 9; i++)
        t.add(
          0,
          honey(t.random.between(0.5, 0.95)),
          `M${at(x + side * 66, 206 + i * 2.4)}l${n(side * t.random.between(12, 22))} ${n(t.random.wobble(9))}l${n(-side * 14)} 4z`,
        )
    ball(t, x, 172, 27, 27, linen, 10)
    // Both eyes are joined in one path. The face uses depths 20 and 21 to lie above the head,
    // which has 10.
    t.add(20, '#5b4640', blob(x - 9, 168, 3, 3.6, t.random, 0, 8) + blob(x + 9, 168, 3, 3.6, t.random, 0, 8))
    t.add(21, carrot(0.5), `M${x - 4} 175l17 4l-17 4z`)
    for (const side of [-1, 1]) t.add(20, rose(0.56), blob(x + side * 16, 179, 5, 3.4, t.random, 0.05, 8))
  })
  p.line(`M${x - 9} 186q9 7 18 0`, '#5b4640', 2.6)
  // Brim and crown are two closed shapes in one path, painted after the head so that the brim
  // covers its top. The ribbon follows where they meet.
  const hat = `M${x - 44} 156Q${x} 140 ${x + 44} 154Q${x} 168 ${x - 44} 156ZM${x - 22} 152L${x - 15} 118Q${x} 108 ${x + 17} 118L${x + 23} 151Q${x} 158 ${x - 22} 152Z`
  surface(p, hat, [x - 44, 110, 88, 56], honey, {
    top: 0.74,
    bottom: 0.5,
    side: 0.3,
    touch: [18, 2.4],
    touches: 60,
  })
  p.line(`M${x - 21} 146Q${x} 154 ${x + 22} 145`, rose(0.44), 7)
}

/**
 * The garden is layered from the back: fence, bushes and tall flowers, the scarecrow, then the bed
 * with its plants, and the front boards last, which hide the lower edge of the soil.
 */
function beet(): Picture {
  const p = new Picture(512, 512, 91)
  const foot = 452
  // A fence behind, and somebody who minds the birds
  for (const y of [262, 300]) beam(p, [72, y], [440, y], 9, { ramp: linen, tone: 0.56 })
  for (let i = 0; i < 11; i++) {
    // Eleven pickets, 20 wide and 35 apart, reach from 76 to 446 and grow slightly darker to the
    // right.
    const x = 76 + i * 35
    surface(
      p,
      polygon([
        [x, 330],
        [x, 248],
        [x + 10, 234],
        [x + 20, 248],
        [x + 20, 330],
      ]),
      [x, 234, 20, 96],
      linen,
      { top: 0.84 - i * 0.014, bottom: 0.6, angle: 1.57, touch: [20, 2.4], touches: 14 },
    )
  }
  p.touches(t => {
    for (const [x, r] of [
      [92, 24],
      [410, 26],
    ])
      bush(t, x, 330, r, { depth: 2 })
    for (const [i, x] of [140, 372].entries()) {
      t.add(0, leaf(0.5), `M${x - 2} 330L${x} 222L${x + 3} 330Z`)
      for (let k = 0; k < 12; k++) {
        // Twelve petals in two alternating tones go around the head of the flower. The disc has
        // depth 21 and covers their inner ends, while the stalk at 0 stays behind.
        const a = (k / 12) * Math.PI * 2
        t.add(
          20,
          honey(0.6 + (k % 2) * 0.2),
          blob(x + Math.cos(a) * 19, 214 + i * 8 + Math.sin(a) * 18, 8, 8, t.random, 0.05, 7),
        )
      }
      ball(t, x, 214 + i * 8, 13, 12, soil, 21)
    }
  })
  // The shift brings the end of the pole from 346 to 396. The bed begins at 326 and is painted
  // next, so the pole seems to stick in the soil.
  p.group({ move: [0, 50] }, () => scarecrow(p, 256, 346))
  const bed = 'M92 326H420L446 404H66Z'
  surface(p, bed, [66, 326, 380, 80], soil, { top: 0.34, bottom: 0.5, touch: [22, 6], amount: 0.2 })
  beam(p, [92, 326], [420, 326], 12, { tone: 0.5 })
  p.touches(t => {
    for (let row = 0; row < 2; row++)
      for (let i = 0; i < 6; i++) {
        // The front row is set wider, as the bed widens towards us: the back row runs from 118 to
        // 393 in steps of 55, the front one from 106 to 406 in steps of 60.
        const [x, y] = [118 + row * -12 + i * (55 + row * 5), 354 + row * 38]
        // A hundred between the rows keeps the front plants over the back ones, whatever small
        // amounts the plants add for their own layers.
        const depth = row * 100 + i
        // Leafy heads and roots alternate like the fields of a chessboard. The two rows start
        // differently, so neighbours from front to back differ too.
        if ((i + row) % 2)
          for (const [r, tone] of [
            [25, 0.3],
            [20, 0.5],
            [14, 0.72],
            [8, 0.9],
          ])
            t.add(
              depth + (25 - r) * 0.01,
              (row ? leaf : sage)(tone),
              rosette(x, y - 14 - (25 - r) * 0.3, r, t.random, 8),
            )
        else {
          ball(t, x, y - 2, 10, 11, row ? carrot : berry, depth)
          // Five fronds fan out around straight up, the middle one 42 long and the outer ones 32.
          // Their depth of 2 more keeps them over the root.
          for (let k = -2; k < 3; k++)
            frond(t, x, y - 9, -Math.PI / 2 + k * 0.34, 42 - Math.abs(k) * 5, {
              ramp: leaf,
              depth: depth + 2,
            })
        }
      }
  })
  // The boards come after the plants and cover the front edge of the bed. The lower one is darker
  // and sticks out by 1 on both sides.
  for (const [i, y] of [414, 436].entries()) beam(p, [62 - i, y], [450 + i, y], 24, { tone: 0.64 - i * 0.1 })
  for (const x of [72, 440]) beam(p, [x, 394], [x, foot], 21, { tone: 0.7 })
  p.touches(t => footGrass(t, 256, foot + 3, 140, { ramp: grass, height: 12 }))
  rooted(
    p,
    [
      [62, 15],
      [452, 16],
    ],
    foot,
  )
  return p
}

/** Round the old cottage stands a farm: tiles, timber and whitewash, roses and hay. */
export const meadow = { shop, kueche, spiel, brunnen, werk, beet, lager: [1, 2, 3, 4].map(lager) }
