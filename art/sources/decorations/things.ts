/*
 * Draws garden decorations, each built by a function that returns a finished Picture. A builder
 * fixes the picture's size, lays the ground contact first in nearly every case, then paints from
 * back to front in code order, so moving a call changes what covers what. Marks inside a touches
 * callback also carry depth numbers that rank them. Swing, hammock and wind chime are split into
 * functions that draw on a given picture, and a small wrapper turns these into builders for the
 * parts and the assembled piece. Parts that meet repeat each other's coordinates, so change them
 * together.
 */
import {
  at,
  azure,
  ball,
  beam,
  berry,
  blob,
  boards,
  brass,
  carrot,
  climber,
  contact,
  course,
  drape,
  footGrass,
  honey,
  hoop,
  iron,
  leaf as leafShape,
  lerp,
  lilac,
  linen,
  mouth,
  Picture,
  type Point,
  pad,
  pebble,
  puff,
  roofTile,
  rooted,
  rope,
  rose,
  rounded,
  sage,
  shingles,
  soil,
  stone,
  stones,
  stroke,
  surface,
  turned,
  wood,
  worlds,
} from '../../kit'

/**
 * The meadow's leaf is a colour ramp called with a tone, while the kit's function of the same name
 * makes an outline. The import is renamed to leafShape so that both can be used here.
 */
const { leaf, ground } = worlds.meadow

export function lantern(): Picture {
  const p = new Picture(180, 390, 3)
  contact(p, 90, 364, 56, 8)
  // The rows of a turned body run from top to bottom as a height and a half width around the
  // centre x. The last row here, 364 and 36, spans x 54 to 126. The other turned shapes below read
  // the same way.
  turned(
    p,
    90,
    [
      [326, 17],
      [350, 28],
      [364, 36],
    ],
    stone,
    { tone: 0.5 },
  )
  beam(p, [90, 346], [90, 158], 17, { ramp: iron, tone: 0.42 })
  p.glow(90, 104, 86, 84, '#ffe3a1', 0.5)
  // The pane is filled first and its bars are stroked over the same corner points afterwards.
  // Changing a corner here means changing it in the line call too, or light shows outside the
  // frame.
  p.fill(
    'M50 62H130L118 152H62Z',
    p.radial(
      [
        [0, '#fffbe4'],
        [0.6, '#ffe09a'],
        [1, '#e2a94e'],
      ],
      [90, 108],
      56,
    ),
  )
  p.line('M50 62H130L118 152H62ZM90 62V152', iron(0.3), 7)
  p.fill('M38 64Q90 14 142 64Z', iron(0.34))
  p.fill('M46 60Q84 28 104 34Q78 40 60 62Z', iron(0.8), { opacity: 0.7 })
  p.touches(t => ball(t, 90, 28, 9, 9, brass))
  p.line('M56 154H124', iron(0.5), 11)
  rooted(p, [[90, 366, 42]])
  return p
}

export function pawStatue(): Picture {
  const p = new Picture(300, 490, 3)
  contact(p, 150, 464, 112, 12)
  surface(p, rounded([52, 358, 196, 104], 10), [52, 358, 196, 104], stone, {
    top: 0.66,
    bottom: 0.4,
    touch: [50, 7],
  })
  surface(p, rounded([36, 336, 228, 34], 9), [36, 336, 228, 34], stone, {
    top: 0.84,
    bottom: 0.6,
    touch: [60, 6],
  })
  p.fill(rounded([96, 390, 108, 36], 8), brass(0.5))
  p.line(rounded([96, 390, 108, 36], 8), brass(0.86), 3)
  p.touches(t => {
    ball(t, 150, 262, 74, 66, stone, 0)
    // Four toes stand in an arc above the large pad, the outer pair about 45 units lower than the
    // inner pair. Their last argument is 4 against 0 for the pad, which keeps them in front where
    // they overlap it.
    for (const [x, y, rx, ry] of [
      [70, 190, 27, 35],
      [120, 146, 29, 39],
      [182, 146, 29, 39],
      [232, 192, 27, 35],
    ])
      ball(t, x, y, rx, ry, stone, 4)
    // The greenery gathers only where the left part of the paw meets the plinth: x starts at 66
    // and spans 90 units, and y lies within 14 units above 344, close to the slab top at 336.
    for (let i = 0; i < 9; i++)
      puff(t, 66 + t.random() * 90, 344 - t.random() * 14, 13, { ramp: ground, leaf: 6, depth: 20 })
    footGrass(t, 150, 466, 108, { depth: 60, height: 26 })
  })
  return p
}

export function compost(): Picture {
  const p = new Picture(320, 326, 3)
  contact(p, 160, 300, 130, 11)
  p.touches(t => {
    // The factor 1 - u * u heaps the scraps in the middle. At u = 0 a scrap can rise 46 units
    // above y 96, to 50; at u = 0.8 the factor is 0.36, so it rises at most about 17 units. The
    // remainder i % 4 deals the 60 scraps evenly over four depths, 15 to each.
    for (let i = 0; i < 60; i++) {
      const u = t.random.wobble(0.8)
      t.add(
        i % 4,
        t.random.pick([soil(0.4), soil(0.7), leaf(0.5), honey(0.5), carrot(0.6)]),
        blob(160 + u * 112, 96 - (1 - u * u) * 46 * t.random(), 15, 9, t.random, 0.1, 7),
      )
    }
  })
  for (const [y, tone] of [
    [110, 0.7],
    [160, 0.62],
    [210, 0.56],
    [262, 0.5],
  ])
    beam(p, [28, y], [292, y], 33, { tone, grain: 8 })
  // The posts come after the slats so that they cross in front of them. The slats run from 28 to
  // 292, which carries each end 14 units past the centre line of its post.
  for (const x of [42, 278]) beam(p, [x, 300], [x, 78], 23, { tone: x > 100 ? 0.4 : 0.56 })
  rooted(p, [[160, 302, 128]])
  return p
}

export function rainBarrel(): Picture {
  const p = new Picture(296, 384, 3)
  contact(p, 148, 358, 116, 12)
  // The middle row is the widest, 112 against 92 at both ends, which gives the barrel its belly.
  // The mouth further down repeats the first row's height 100 and half width 92; if one changes
  // without the other, the water no longer meets the rim.
  turned(
    p,
    148,
    [
      [100, 92],
      [220, 112],
      [346, 92],
    ],
    wood,
    { angle: Math.PI / 2 },
  )
  // The hoops stand slightly proud of the staves. A straight line between the body's rows gives a
  // half width of 98 at y 136, and the hoop there uses 101.
  hoop(p, 148, 136, 101, 13)
  hoop(p, 148, 306, 100, 13)
  mouth(p, 148, 100, 92, wood, '#6aa9b4')
  p.touches(t => {
    for (let i = 0; i < 8; i++)
      t.add(1, '#d9f0ee', stroke(148 + t.random.wobble(66), 100 + t.random.wobble(10), 0, 26, 3))
  })
  // A pipe is made of two strokes, a dark one 17 wide and a light one 4 wide shifted 3 units to
  // the left. The narrow stroke reads as the lit side, so both have to follow the same bend.
  p.line('M262 26V84Q262 96 236 98', iron(0.3), 17)
  p.line('M259 26V82Q259 92 236 94', iron(0.8), 4)
  p.line('M148 268h-8q-10 0 -10 20', brass(0.3), 11)
  p.touches(t => ball(t, 148, 262, 11, 9, brass))
  rooted(p, [[148, 350, 100]])
  return p
}

export function wateringCan(): Picture {
  const p = new Picture(270, 210, 3)
  contact(p, 146, 186, 84, 9)
  // Handle and spout are painted before the body so that the body hides the joins. The base of the
  // spout ends at x 92 at y 158, while the body's left edge there is near 91.
  p.line('M196 80Q264 72 244 128Q234 160 200 158', azure(0.28), 15)
  p.line('M196 78Q258 72 240 126', azure(0.8), 5)
  p.fill('M98 118L34 52L22 66L92 158Z', azure(0.4))
  p.line('M94 126L36 62', azure(0.84), 5)
  p.fill('M14 72L42 36L54 48L28 84Z', azure(0.6))
  turned(
    p,
    146,
    [
      [78, 47],
      [96, 52],
      [184, 56],
    ],
    azure,
    { tone: 0.54 },
  )
  mouth(p, 146, 78, 47, azure, '#3f7d8f')
  p.fill(blob(146, 138, 17, 15, p.random, 0.04), '#fff3dc')
  p.fill(
    'M146 148C134 138 136 128 142 128Q146 129 146 133Q147 129 151 128C157 128 158 138 146 148Z',
    '#e28f80',
  )
  rooted(p, [[146, 188, 58]])
  return p
}

export function wheelbarrow(): Picture {
  const p = new Picture(450, 290, 3)
  contact(p, 210, 264, 176, 11)
  beam(p, [250, 176], [434, 132], 17, { tone: 0.6 })
  beam(p, [300, 170], [318, 262], 15, { tone: 0.42 })
  p.touches(t => {
    for (let i = 0; i < 8; i++)
      puff(t, 110 + i * 26, 92 + Math.abs(i - 3.5) * 6, 31, { ramp: leaf, leaf: 10, depth: i })
    // The fruit gets depth 30, above the leaves' 0 to 7, so it rests on top of the greenery. The
    // tray is painted after this callback and hides the lower part of the load. With as const each
    // tuple keeps its types by position; otherwise r and ramp would both be typed as a mix of
    // number and ramp.
    for (const [x, y, r, ramp] of [
      [140, 88, 25, carrot],
      [196, 72, 29, carrot],
      [252, 88, 22, berry],
    ] as const)
      ball(t, x, y, r, r * 0.9, ramp, 30)
  })
  surface(p, 'M62 104H322L276 206H116Z', [62, 104, 260, 102], sage, {
    top: 0.66,
    bottom: 0.42,
    touch: [70, 7],
  })
  p.line('M58 104H326', sage(0.88), 13)
  // Three discs with radii 41, 30 and 24 share one centre, so what stays visible of the first two
  // are rings 11 and 6 units wide. The green centre is painted, not a hole, and the spokes and hub
  // must come after it.
  p.fill(blob(74, 224, 41, 41, p.random, 0.01, 14), iron(0.2))
  p.fill(blob(74, 224, 30, 30, p.random, 0.01, 14), iron(0.62))
  p.fill(blob(74, 224, 24, 24, p.random, 0.01, 14), '#7ba66a')
  p.line('M74 196V252M46 224H102', wood(0.6), 8)
  p.touches(t => ball(t, 74, 224, 9, 9, brass))
  rooted(p, [
    [74, 264, 46],
    [318, 264, 30],
  ])
  return p
}

export function birdBath(): Picture {
  const p = new Picture(290, 350, 3)
  contact(p, 145, 326, 88, 11)
  turned(
    p,
    145,
    [
      [130, 36],
      [170, 24],
      [250, 27],
      [300, 46],
      [324, 66],
    ],
    stone,
    { tone: 0.54 },
  )
  // The basin is painted over the top of the stem. Its lowest row is at y 136 and the stem begins
  // at y 130, and those 6 units of overlap prevent a gap. The water below uses a half width of 120
  // inside the basin's 122, which leaves a thin stone rim.
  turned(
    p,
    145,
    [
      [82, 122],
      [104, 112],
      [136, 52],
    ],
    stone,
    { tone: 0.6 },
  )
  mouth(p, 145, 82, 120, stone, '#7fbcc4')
  p.touches(t => {
    for (let i = 0; i < 9; i++)
      t.add(1, '#dff3f0', stroke(145 + t.random.wobble(80), 83 + t.random.wobble(12), 0, 34, 3))
    for (let i = 0; i < 6; i++)
      puff(t, 96 + t.random() * 40, 318 - t.random() * 14, 12, { ramp: ground, leaf: 6, depth: 4 })
    footGrass(t, 145, 328, 80, { depth: 60, height: 26 })
  })
  return p
}

export function fountain(): Picture {
  const p = new Picture(430, 390, 3)
  contact(p, 215, 362, 186, 14)
  turned(
    p,
    215,
    [
      [258, 188],
      [290, 182],
      [350, 168],
    ],
    stone,
    { tone: 0.52 },
  )
  mouth(p, 215, 258, 186, stone, '#6db0bc')
  stones(p, course(p.random, [46, 296, 338, 44], 8))
  // The column goes in after the lower water, so it appears to stand in the pool, and before the
  // upper bowl, which covers its top: the column starts at y 140 and the bowl reaches down to 148.
  turned(
    p,
    215,
    [
      [140, 22],
      [180, 18],
      [252, 34],
    ],
    stone,
    { tone: 0.6 },
  )
  turned(
    p,
    215,
    [
      [112, 88],
      [126, 80],
      [148, 36],
    ],
    stone,
    { tone: 0.62 },
  )
  mouth(p, 215, 112, 86, stone, '#8cc6cc')
  p.touches(t => ball(t, 215, 76, 19, 21, stone))
  // One pass draws both jets of a side and the sign mirrors them around x 215. The first falls at
  // 215 ± 66, inside the upper bowl's half width of 86; the second starts at ± 78 and lands at ±
  // 128, inside the pool's 186. Widening a jet beyond those limits would make it miss the water.
  for (const side of [-1, 1]) {
    p.line(`M215 66Q${215 + side * 40} 30 ${215 + side * 66} 108`, '#e4f5f3', 6, { opacity: 0.8 })
    p.line(`M${215 + side * 78} 118Q${215 + side * 118} 150 ${215 + side * 128} 252`, '#e4f5f3', 7, {
      opacity: 0.75,
    })
  }
  rooted(p, [[215, 356, 176]])
  return p
}

export function birdHouse(): Picture {
  const p = new Picture(270, 480, 3)
  contact(p, 135, 454, 62, 8)
  beam(p, [135, 454], [135, 214], 23, { tone: 0.5 })
  boards(p, [58, 96, 154, 142], 4, honey, { top: 0.62, bottom: 0.52 })
  // Maps u across the roof and v down it to a point in the picture. At v = 0 the roof is 30 wide,
  // at v = 1 it is 236 wide. The term with u lowers the sides: on the bottom edge the middle lies
  // at y 120 and the left end, x 17, at y 129. The shingles take their places from this function.
  const roof = (u: number, v: number): Point => [
    135 + (u - 0.5) * lerp(30, 236, v),
    lerp(22, 120, v) + Math.abs(u - 0.5) * 18,
  ]
  p.fill('M135 18L256 124L236 134L135 48L34 134L14 124Z', roofTile(0.2))
  shingles(p, roof, 5, 8, roofTile)
  p.fill(blob(135, 158, 26, 26, p.random, 0.01, 14), '#4b3430')
  // The ring calls blob again with the same centre and radii, and that call draws new random
  // values. The two outlines can therefore differ a little, which the small 0.01 and the 6 unit
  // stroke keep from showing.
  p.line(blob(135, 158, 26, 26, p.random, 0.01, 14), wood(0.84), 6)
  beam(p, [104, 204], [166, 204], 9, { tone: 0.7 })
  p.touches(t => {
    ball(t, 152, 186, 20, 17, azure, 1)
    ball(t, 168, 172, 12, 11, azure, 3)
    t.add(6, '#e9a24e', `M179 172l13 3l-12 5Z`)
    t.add(7, '#33302f', blob(171, 170, 2.2, 2.2, t.random))
    // The vine climbs the post in steps of 8, from y 450 up to 250, swaying 13 units around x 128.
    // It ends 12 units below the box, whose lower edge is at y 238.
    climber(
      t,
      Array.from({ length: 26 }, (_, i): Point => [128 + Math.sin(i / 3) * 13, 450 - i * 8]),
      14,
      { bloom: rose, depth: 10 },
    )
    footGrass(t, 135, 456, 50, { depth: 60, height: 26 })
  })
  return p
}

export function insectHotel(): Picture {
  const p = new Picture(320, 460, 3)
  contact(p, 160, 434, 116, 10)
  for (const x of [62, 258]) beam(p, [x, 434], [x, 380], 20, { tone: 0.42 })
  surface(p, rounded([42, 110, 236, 284], 6), [42, 110, 236, 284], wood, {
    top: 0.24,
    bottom: 0.2,
    touch: [40, 6],
  })
  // The clip only cuts; it does not move the origin. Each draw callback works in coordinates of
  // the whole picture, so moving a cell means changing both its rectangle and the numbers in its
  // callback. Contents may overrun the rectangle on purpose, since the overhang is cut away.
  const cell = (x: number, y: number, w: number, h: number, draw: () => void) =>
    p.group({ clip: rounded([x, y, w, h], 3) }, draw)
  cell(56, 126, 98, 74, () =>
    p.touches(t => {
      // The depth y + x / 10 orders the canes by row and then by column. The last one in a row
      // adds 0.5, still below the next whole number, so a lower row stays in front. The last
      // column is centred at x 154, exactly the cell's right edge, and is cut in half.
      for (let y = 0; y < 4; y++)
        for (let x = 0; x < 6; x++) ball(t, 64 + x * 18, 136 + y * 19, 9, 9, honey, y + x / 10)
    }),
  )
  cell(164, 126, 100, 74, () => boards(p, [164, 126, 100, 74], 9, wood, { top: 0.7, bottom: 0.6 }))
  cell(56, 212, 208, 74, () =>
    p.touches(t => {
      // The index is split into rows of 11: i = 12 gives column 1 and row 1, so x 85 and y 262.
      // Centres are 19 apart with a radius of 14, so neighbours overlap and the later one lies in
      // front. Every third piece is honey coloured.
      for (let i = 0; i < 22; i++)
        ball(t, 66 + (i % 11) * 19, 228 + Math.floor(i / 11) * 34, 14, 12, i % 3 ? soil : honey, i)
    }),
  )
  cell(56, 298, 98, 80, () =>
    p.touches(t => {
      for (let i = 0; i < 40; i++)
        t.add(
          i % 3,
          honey(t.random.between(0.4, 0.9)),
          stroke(105, 300 + t.random() * 80, t.random.wobble(0.1), 100, 4),
        )
    }),
  )
  cell(164, 298, 100, 80, () =>
    p.touches(t => {
      for (let i = 0; i < 16; i++) ball(t, 176 + (i % 4) * 26, 312 + Math.floor(i / 4) * 20, 12, 9, stone, i)
    }),
  )
  // Shelves and uprights come after the cells to cover their cut edges. The inner ones sit in the
  // middle of the gaps: the top row ends at y 200 and the next starts at 212, which gives 206, and
  // x 159 lies between 154 and 164. Move them along with the cells.
  for (const y of [118, 206, 292, 386]) beam(p, [40, y], [280, y], 13, { tone: 0.72 })
  for (const x of [48, 159, 272]) beam(p, [x, 386], [x, 116], 13, { tone: x > 200 ? 0.5 : 0.66 })
  const roof = (u: number, v: number): Point => [160 + (u - 0.5) * lerp(40, 300, v), lerp(28, 124, v)]
  shingles(p, roof, 5, 10, roofTile, { moss: ground })
  rooted(p, [[160, 436, 110]])
  return p
}

export function picnicBlanket(): Picture {
  const p = new Picture(500, 286, 3)
  contact(p, 250, 176, 226, 84)
  const cloth = 'M70 70Q250 50 424 66L474 238Q250 258 26 242Z'
  surface(p, cloth, [26, 54, 448, 200], linen, { top: 0.8, bottom: 0.66, touch: [60, 8] })
  // The stripes are longer than the cloth and the clip trims them to its outline. The upright ones
  // fan out towards the viewer: the first goes from x 80 at the top to 20 at the bottom, the
  // middle one stays at 250. Both sets have half opacity, so the crossings turn darker, as in a
  // checked weave.
  p.group({ clip: cloth }, () => {
    for (let i = 0; i < 9; i++)
      p.line(`M${lerp(80, 420, i / 8)} 40L${lerp(20, 480, i / 8)} 260`, rose(0.5), 19, { opacity: 0.5 })
    for (let i = 0; i < 5; i++) p.line(`M0 ${80 + i * 40}H500`, rose(0.5), 15, { opacity: 0.5 })
  })
  p.line(cloth, rose(0.3), 5, { opacity: 0.7 })
  // This second contact belongs to the basket. It has to follow the cloth, or the blanket would
  // cover it, and come before the basket, which stands on it.
  contact(p, 350, 140, 76, 12)
  turned(
    p,
    346,
    [
      [84, 66],
      [100, 64],
      [138, 52],
    ],
    honey,
    { tone: 0.5 },
  )
  p.line('M286 84Q346 16 406 84', honey(0.4), 11)
  p.touches(t => {
    for (const [x, y, r, ramp] of [
      [320, 76, 21, berry],
      [356, 70, 19, carrot],
      [384, 80, 16, honey],
      [150, 150, 25, berry],
      [196, 168, 21, honey],
    ] as const)
      ball(t, x, y, r, r * 0.92, ramp, y)
  })
  p.fill(blob(172, 186, 62, 17, p.random, 0.01, 14), '#fffaf0', { opacity: 0.5 })
  return p
}

export function picnicTable(): Picture {
  const p = new Picture(514, 336, 3)
  contact(p, 257, 310, 216, 12)
  // Each pass crosses two legs into an X. For side -1 one leg runs from x 137 to 81 and the other
  // from 81 to 137, both between y 100 and 310. The table planks are painted later and hide the
  // upper ends.
  for (const side of [-1, 1]) {
    beam(p, [257 + side * 120, 100], [257 + side * 176, 310], 21, { tone: side < 0 ? 0.54 : 0.36 })
    beam(p, [257 + side * 176, 100], [257 + side * 120, 310], 21, { tone: side < 0 ? 0.44 : 0.3 })
  }
  beam(p, [70, 212], [444, 212], 16, { tone: 0.36 })
  beam(p, [28, 226], [486, 226], 33, { tone: 0.74, grain: 9 })
  for (const [y, tone] of [
    [66, 0.8],
    [92, 0.74],
    [118, 0.66],
  ])
    beam(p, [40, y], [474, y], 29, { tone, grain: 9 })
  turned(
    p,
    330,
    [
      [18, 20],
      [34, 26],
      [58, 18],
    ],
    azure,
    { tone: 0.66 },
  )
  p.touches(t => {
    // The plant's height of 12 + 6 equals 18, the y of the vase's first row, so it grows out of
    // the rim. Moving the vase requires moving this too.
    puff(t, 330, 12 + 6, 26, { ramp: leaf, leaf: 8 })
    ball(t, 172, 48, 22, 20, berry, 9)
    ball(t, 206, 52, 18, 17, honey, 10)
  })
  rooted(p, [
    [90, 312, 40],
    [424, 312, 40],
  ])
  return p
}

const swingPosts = (p: Picture) => {
  for (const x of [70, 500]) contact(p, x, 514, 66, 10)
  // Each pair holds a direction and the x of the outer foot. For the left stand the outer leg runs
  // from 70 to 110 and the inner one from 134 to 110, so the two meet at the top; the right stand
  // mirrors this with 500, 436 and 460. The crossbar is added afterwards and passes above both
  // peaks.
  for (const [side, x] of [
    [-1, 70],
    [1, 500],
  ]) {
    beam(p, [x, 514], [x - side * 40, 58], 21, { tone: side < 0 ? 0.56 : 0.4 })
    beam(p, [x - side * 64, 514], [x - side * 40, 58], 19, { tone: side < 0 ? 0.46 : 0.34 })
  }
  beam(p, [64, 48], [506, 48], 29, { tone: 0.68, grain: 9 })
  p.touches(t =>
    climber(
      t,
      Array.from({ length: 40 }, (_, i): Point => [70 + i * 11, 44 + Math.sin(i) * 7]),
      15,
      { bloom: rose },
    ),
  )
  rooted(p, [
    [100, 516, 62],
    [470, 516, 62],
  ])
}

const swingSeat = (p: Picture) => {
  for (const x of [40, 340])
    rope(
      p,
      [
        [x, 18],
        [x, 300],
      ],
      9,
    )
  boards(p, [22, 180, 336, 126], 10, wood, { top: 0.64, bottom: 0.56 })
  beam(p, [18, 184], [362, 184], 19, { tone: 0.76 })
  pad(p, [22, 290, 336, 72], sage, { tone: 0.66 })
  beam(p, [14, 366], [366, 366], 23, { tone: 0.6 })
  pad(p, [50, 216, 96, 84], rose, { tone: 0.7 })
  pad(p, [240, 216, 96, 84], honey, { tone: 0.7 })
}

/**
 * Turns drawing functions into a builder without arguments. The picture is created inside the
 * inner function, so each call starts empty and results never share marks. The functions run in
 * the order given, which puts the first one at the back. As a const it has to stay above the
 * exports that call it while the module loads.
 */
const on =
  (w: number, h: number, ...draw: ((p: Picture) => void)[]) =>
  () => {
    const p = new Picture(w, h, 3)
    for (const one of draw) one(p)
    return p
  }

export const swingFrame = on(570, 546, swingPosts)
export const swingSeatPart = on(382, 400, swingSeat)
/**
 * The seat is drawn in its own 382 by 400 space and shifted by 94 and 62, so its ropes at x 40 and
 * 340 land at 134 and 434. The separate part uses the same function, so a change to the seat
 * reaches both exports.
 */
export const swing = on(570, 546, swingPosts, p => p.group({ move: [94, 62] }, () => swingSeat(p)))

const hammockPosts = (p: Picture) => {
  for (const [x, lean] of [
    [58, -22],
    [540, 22],
  ]) {
    contact(p, x, 424, 60, 10)
    beam(p, [x, 424], [x + lean, 60], 31, { tone: x < 100 ? 0.58 : 0.4, grain: 8 })
    p.touches(t => {
      puff(t, x + lean, 44, 36, { ramp: leaf, leaf: 11 })
      footGrass(t, x, 426, 48, { depth: 60, height: 28 })
    })
  }
}

const hammockCloth = (p: Picture) => {
  // Both edges follow half a sine wave over 11 points from x 40 to 460. At the ends they lie at y
  // 44 and 52, only 8 units apart; in the middle, where the sine is 1, they reach 130 and 248.
  // Cloth that is gathered at the ropes and sags between them is the result.
  const upper: Point[] = Array.from({ length: 11 }, (_, i) => [
    40 + i * 42,
    44 + Math.sin((i / 10) * Math.PI) * 86,
  ])
  const lower: Point[] = Array.from({ length: 11 }, (_, i) => [
    40 + i * 42,
    52 + Math.sin((i / 10) * Math.PI) * 196,
  ])
  const shape = drape(p, upper, lower, azure, 12, 0.62)
  p.group({ clip: shape }, () => {
    for (let i = 0; i < 5; i++)
      p.line(`M20 ${60 + i * 20}Q250 ${240 + i * 36} 480 ${60 + i * 20}`, linen(0.9), 11, { opacity: 0.5 })
  })
  for (const side of [0, 1])
    for (let i = 0; i < 4; i++) p.line(`M${side ? 460 : 40} 48L${side ? 492 : 10} ${16 + i}`, honey(0.5), 4)
  // The pillow is outside the clipped group on purpose: its top rises above the cloth's upper edge
  // and would otherwise be cut off.
  p.group({ turn: [8, 180, 160] }, () => pad(p, [130, 108, 104, 66], rose, { tone: 0.72 }))
}

export const hammockFrame = on(600, 456, hammockPosts)
export const hammockClothPart = on(502, 276, hammockCloth)
export const hammock = on(600, 456, hammockPosts, p => p.group({ move: [50, 90] }, () => hammockCloth(p)))

const chimeTop = (p: Picture) => {
  p.line('M110 16V40', iron(0.3), 7)
  turned(
    p,
    110,
    [
      [38, 30],
      [56, 74],
      [78, 80],
    ],
    wood,
    { tone: 0.6 },
  )
  p.line('M110 12q16 -2 16 12', iron(0.5), 6)
}

const chimeHanging = (p: Picture) => {
  const tubes = [azure, honey, lilac, sage, rose]
  // Tubes and lengths are paired by index, so both lists need the same number of entries; an extra
  // ramp would find no length and produce NaN. The third tube hangs at x 90 and ends at 60 + 220 =
  // 280.
  tubes.forEach((ramp, i) => {
    const x = 30 + i * 30
    const long = [150, 190, 220, 180, 140][i]
    p.line(`M${x} 14V60`, iron(0.4), 2.6)
    turned(
      p,
      x,
      [
        [60, 9],
        [60 + long, 9],
      ],
      ramp,
      { tone: 0.66 },
    )
  })
  p.line('M90 14V320', iron(0.4), 2.6)
  p.fill('M90 306C60 286 66 256 82 258Q90 260 90 268Q92 260 100 258C116 256 122 286 90 306Z', rose(0.6))
}

export const windChimeTop = on(220, 96, chimeTop)
export const windChimeHanging = on(180, 330, chimeHanging)
/**
 * The shift of 20 brings the middle tube from x 90 to 110, the centre of the wooden top.
 */
export const windChime = on(220, 430, chimeTop, p => p.group({ move: [20, 70] }, () => chimeHanging(p)))

export function sundial(): Picture {
  const p = new Picture(320, 330, 3)
  contact(p, 160, 304, 112, 12)
  turned(
    p,
    160,
    [
      [138, 52],
      [170, 36],
      [250, 40],
      [300, 84],
    ],
    stone,
    { tone: 0.54 },
  )
  turned(
    p,
    160,
    [
      [108, 128],
      [124, 126],
      [140, 108],
    ],
    stone,
    { tone: 0.62 },
  )
  p.fill(blob(160, 106, 128, 36, p.random, 0.01, 16), stone(0.82))
  p.line(blob(160, 106, 108, 29, p.random, 0.01, 16), brass(0.5), 4)
  // The twelve marks start at the right and go round clockwise, because y grows downward. The
  // radii 94 and 25 flatten the circle to match the tilted dial: i = 0 lands at 254, 106 and i = 3
  // at 160, 131.
  for (let i = 0; i < 12; i++) {
    const angle = (i / 12) * Math.PI * 2
    p.fill(blob(160 + Math.cos(angle) * 94, 106 + Math.sin(angle) * 25, 5, 3.4, p.random), brass(0.34))
  }
  p.fill('M160 110L250 118L160 124Z', '#5b5560', { opacity: 0.35 })
  p.fill('M150 112L214 40L168 114Z', brass(0.4))
  p.fill('M150 112L214 40L158 108Z', brass(0.86))
  rooted(p, [[160, 306, 96]])
  return p
}

export function pawSign(): Picture {
  const p = new Picture(360, 380, 3)
  contact(p, 180, 354, 92, 9)
  for (const x of [104, 256]) beam(p, [x, 354], [x, 150], 21, { tone: x < 200 ? 0.54 : 0.4 })
  surface(p, rounded([28, 60, 304, 150], 22), [28, 60, 304, 150], wood, {
    top: 0.78,
    bottom: 0.58,
    touch: [90, 7],
  })
  p.line(rounded([40, 72, 280, 126], 16), wood(0.24), 5, { opacity: 0.6 })
  p.touches(t => {
    t.add(1, wood(0.16), blob(180, 150, 33, 27, t.random, 0.03, 12))
    for (const [x, y] of [
      [138, 124],
      [164, 104],
      [196, 104],
      [222, 124],
    ])
      t.add(1, wood(0.16), blob(x, y, 12, 15, t.random, 0.03, 10))
    climber(
      t,
      Array.from({ length: 34 }, (_, i): Point => [30 + i * 9.4, 62 + Math.sin(i / 2) * 6]),
      15,
      { bloom: honey, depth: 5 },
    )
  })
  rooted(p, [
    [104, 356, 34],
    [256, 356, 34],
  ])
  return p
}

export function gardenFrame(): Picture {
  const p = new Picture(290, 390, 3)
  contact(p, 145, 364, 92, 9)
  beam(p, [92, 364], [132, 120], 17, { tone: 0.5 })
  beam(p, [204, 364], [164, 120], 17, { tone: 0.36 })
  surface(p, rounded([24, 40, 242, 214], 14), [24, 40, 242, 214], brass, {
    top: 0.76,
    bottom: 0.5,
    touch: [60, 6],
  })
  // This outline is used three times, for the background, the clip and the inner edge line. The
  // line comes last so that it covers the seam where the picture is cut.
  const inner = rounded([50, 66, 190, 162], 8)
  p.fill(
    inner,
    p.linear(
      [
        [0, '#9ccbd8'],
        [0.55, '#f6ecd0'],
        [0.56, '#a5c584'],
        [1, '#6f9f6a'],
      ],
      [0, 66],
      [0, 228],
    ),
  )
  p.group({ clip: inner }, () => {
    p.fill(blob(196, 104, 18, 18, p.random, 0.01), '#fff2c0')
    p.touches(t => {
      puff(t, 92, 148, 34, { ramp: leaf, leaf: 9 })
      ball(t, 158, 192, 30, 27, rose, 20)
      ball(t, 138, 168, 10, 11, rose, 18)
      ball(t, 178, 168, 10, 11, rose, 18)
    })
    for (const x of [148, 168]) p.fill(blob(x, 190, 3.6, 5, p.random, 0), '#42322c')
  })
  p.line(inner, brass(0.2), 5, { opacity: 0.6 })
  rooted(p, [[145, 366, 84]])
  return p
}

export function balloon(): Picture {
  const p = new Picture(250, 470, 3)
  contact(p, 125, 444, 56, 8)
  // The string is painted first because both ends must disappear: it starts at y 214, above the
  // balloon's lower edge at 228, and ends at 432, behind the pebble.
  p.line('M125 214Q104 300 128 360T124 432', '#b8a48c', 4)
  p.touches(t => {
    ball(t, 125, 122, 96, 106, rose)
    t.add(4, rose(0.4), 'M125 226l-14 18h28Z')
    t.add(5, '#fff8ea', stroke(82, 84, -1.1, 62, 15))
    pebble(t, 124, 438, 17, stone, 9)
    footGrass(t, 125, 446, 40, { depth: 60, height: 24 })
  })
  return p
}

export function gnome(): Picture {
  const p = new Picture(270, 370, 3)
  contact(p, 135, 344, 92, 11)
  p.touches(t => {
    ball(t, 98, 332, 32, 18, soil, 1)
    ball(t, 172, 332, 32, 18, soil, 1)
  })
  turned(
    p,
    135,
    [
      [196, 52],
      [262, 74],
      [322, 68],
    ],
    azure,
    { tone: 0.54 },
  )
  p.line('M66 292Q135 318 204 292', soil(0.4), 14)
  p.touches(t => ball(t, 135, 306, 11, 9, brass))
  // Each sleeve is a dark stroke of 36 under a lighter one of 30, which leaves a narrow darker
  // edge. The left arm gets the brighter tone. The hand follows last and covers the cuff.
  for (const side of [-1, 1]) {
    p.line(`M${135 + side * 54} 218Q${135 + side * 88} 236 ${135 + side * 72} 268`, azure(0.3), 36)
    p.line(
      `M${135 + side * 53} 217Q${135 + side * 86} 235 ${135 + side * 70} 266`,
      azure(side < 0 ? 0.68 : 0.5),
      30,
    )
    p.touches(t => ball(t, 135 + side * 68, 276, 18, 16, honey))
  }
  // The beard: long locks that end in one tip
  p.touches(t => {
    for (let row = 0; row < 5; row++)
      for (let i = 0; i < 9; i++) {
        // Here u runs from -1 to 1 across a row. The half width shrinks from 56 in the first row
        // to 20 in the fifth, and the middle hangs 12 units lower than the sides, which narrows
        // the beard. A lock in the middle of the first row is 74 long, one at its edge 52. The
        // shade uses depth row and the lock row + 0.1, so each lower row covers the one above
        // while the face, at 9 and 10, stays on top.
        const u = (i / 8) * 2 - 1
        const [x, y] = [135 + u * (56 - row * 9), 172 + row * 13 + (1 - u * u) * 12]
        const turn = 1.57 + u * 0.3
        const long = (74 - Math.abs(u) * 22) * (1 - row * 0.04)
        t.add(row, linen(0.26 - u * 0.08), leafShape(x + 2, y + 4, turn, long, 28))
        t.add(row + 0.1, linen(0.7 - u * 0.14 + row * 0.05), leafShape(x, y, turn, long * 0.96, 24))
      }
    ball(t, 112, 180, 13, 10, rose, 9)
    ball(t, 158, 180, 13, 10, rose, 9)
    ball(t, 135, 184, 21, 18, rose, 10)
  })
  // The hat follows the beard and face so that it covers their upper parts, and the two brim
  // strokes then hide the hat's own lower edge.
  surface(
    p,
    'M64 168Q76 92 128 48Q150 24 196 30Q214 36 204 48Q176 52 178 74Q198 116 208 166Q135 190 64 168Z',
    [64, 26, 148, 156],
    berry,
    { top: 0.74, bottom: 0.5, touch: [46, 7], angle: 1.2, side: 0.2 },
  )
  p.line('M176 78Q150 92 132 84', berry(0.24), 5, { opacity: 0.5 })
  p.line('M63 168Q135 192 209 166', linen(0.36), 25, { move: [1, 4] })
  p.line('M63 166Q135 190 209 164', linen(0.88), 21)
  p.touches(t => {
    ball(t, 206, 44, 17, 17, linen)
    footGrass(t, 135, 346, 84, { depth: 60, height: 24 })
  })
  return p
}

/**
 * Maps names to builders, not to finished pictures. The chimes and hammock entries reuse builders
 * defined above and must stay below them. The lantern here is a different drawing from the
 * exported lantern function, so changing one does not change the other.
 */
export const contentDecorations = {
  cushion: on(300, 250, p => {
    contact(p, 150, 226, 122, 11)
    pad(p, [20, 124, 260, 98], sage, { tone: 0.56, round: 0.46 })
    // The bend of each seam changes across the cushion. The control point differs from the ends by
    // i - 4, so the first seam bows 4 units to the left, the fifth is straight and the last leans
    // 1 to the right.
    for (let i = 0; i < 6; i++)
      p.line(`M${52 + i * 39} 132Q${48 + i * 40} 172 ${52 + i * 39} 212`, linen(0.8), 6, { opacity: 0.6 })
    pad(p, [44, 34, 212, 104], honey, { tone: 0.62, round: 0.46 })
    p.fill('M150 112C104 80 118 52 139 58Q147 60 150 69Q153 60 161 58C182 52 196 80 150 112Z', rose(0.5))
    p.line('M128 70Q130 64 137 65', rose(0.92), 5)
    for (const [x, y] of [
      [46, 44],
      [254, 44],
      [24, 214],
      [276, 214],
    ])
      p.touches(t => ball(t, x, y, 11, 11, y < 100 ? rose : honey))
  }),
  lantern: on(200, 300, p => {
    contact(p, 100, 276, 66, 9)
    p.glow(100, 160, 96, 100, '#ffe3a1', 0.5)
    turned(
      p,
      100,
      [
        [86, 40],
        [150, 70],
        [220, 66],
        [262, 36],
      ],
      honey,
      { tone: 0.74 },
    )
    for (const y of [110, 150, 190, 230]) hoop(p, 100, y, 64, 4, honey)
    p.line('M70 66Q100 10 130 66', iron(0.4), 7)
  }),
  basket: on(300, 250, p => {
    contact(p, 150, 226, 112, 10)
    p.line('M50 120Q150 -30 250 120', honey(0.36), 17)
    p.touches(t => {
      // Even fruits sit at y 100 and odd ones at 82, and the colours repeat after four. The basket
      // wall is painted after them and hides everything below its rim.
      for (let i = 0; i < 6; i++)
        ball(t, 74 + i * 31, 100 - (i % 2) * 18, 29, 27, [berry, carrot, honey, leaf][i % 4], i)
    })
    turned(
      p,
      150,
      [
        [118, 112],
        [150, 110],
        [222, 88],
      ],
      honey,
      { tone: 0.52 },
    )
    // The hoops shrink with the tapering wall: 106 at y 132 and 106 - 72 * 0.2 = 91.6 at y 204.
    for (const y of [132, 156, 180, 204]) hoop(p, 150, y, 106 - (y - 132) * 0.2, 7, wood)
  }),
  chimes: windChime,
  planter: on(280, 330, p => {
    contact(p, 140, 306, 92, 10)
    turned(
      p,
      140,
      [
        [170, 96],
        [200, 90],
        [302, 60],
      ],
      lilac,
      { tone: 0.6 },
    )
    mouth(p, 140, 170, 94, lilac, soil(0.3))
    p.touches(t => {
      // The leaves form a dome: both ends are at y 130, and the sine lifts the middle ones by
      // almost 50. Their depths of 0 to 7 keep them behind the blossoms at 40.
      for (let i = 0; i < 8; i++)
        puff(t, 60 + i * 23, 130 - Math.sin((i / 7) * Math.PI) * 50, 39, { ramp: leaf, leaf: 11, depth: i })
      for (let i = 0; i < 14; i++)
        ball(t, 140 + t.random.wobble(100), 96 + t.random.wobble(56), 11, 11, rose, 40)
    })
  }),
  // A cloth tunnel to race through, with the ears of a cat
  tunnel: on(440, 320, p => {
    contact(p, 226, 292, 196, 13)
    const [top, foot, rx] = [72, 288, 74]
    const ry = (foot - top) / 2
    const cloth = [rose, linen, sage, linen, honey, linen]
    // The stripes are laid from the far end to the near one. Both upright edges bulge to the right
    // by rx, so the right edge of one stripe is the left edge of the next and no gap opens. Since
    // ry is half the height, 108, each arc is exactly half an ellipse. The box is 40 + rx wide to
    // take in the bulge.
    for (let i = 5; i >= 0; i--) {
      const [x0, x1] = [112 + i * 40, 112 + (i + 1) * 40]
      const stripe = `M${x0} ${top}H${x1}A${rx} ${ry} 0 0 1 ${x1} ${foot}H${x0}A${rx} ${ry} 0 0 0 ${x0} ${top}Z`
      surface(p, stripe, [x0, top, 40 + rx, foot - top], cloth[i], {
        top: 0.82 - i * 0.02,
        bottom: 0.4,
        touch: [26, 6],
        angle: 0.1,
      })
      p.line(`M${x0} ${top}A${rx} ${ry} 0 0 1 ${x0} ${foot}`, cloth[i](0.2), 3, { opacity: 0.5 })
    }
    for (const side of [-1, 1]) {
      const x = 112 + side * 44
      p.fill(
        `M${x - 26} ${top + 34}Q${x + side * 8} ${top - 62} ${x + side * 20} ${top - 36}L${x + 28} ${top + 34}Z`,
        rose(0.4),
      )
      p.fill(
        `M${x - 13} ${top + 26}Q${x + side * 8} ${top - 36} ${x + side * 13} ${top - 20}L${x + 15} ${top + 26}Z`,
        rose(0.82),
      )
    }
    // The rings share one centre and differ only by the factor k, so they must be painted from
    // large to small. They also come after the ears, whose lower ends they cover.
    const ring = (k: number) => blob(112, top + ry, rx * k, ry * k, p.random, 0, 18)
    p.fill(ring(1.06), rose(0.34))
    p.fill(ring(1), rose(0.62))
    p.fill(ring(0.8), '#4a3d4c')
    p.fill(blob(126, top + ry + 8, rx * 0.52, ry * 0.6, p.random, 0, 16), '#75606a', { blur: 9 })
    p.line(
      `M${112 - rx * 0.86} ${top + ry * 0.8}Q${112 - rx * 0.7} ${top + ry * 0.26} ${112 - 8} ${top + 12}`,
      rose(0.96),
      6,
      { opacity: 0.7 },
    )
    rooted(p, [[220, 292, 180]])
  }),
  hammock,
  projector: on(280, 290, p => {
    contact(p, 140, 266, 92, 10)
    for (const [x, foot] of [
      [116, 60],
      [140, 140],
      [164, 220],
    ])
      beam(p, [x, 160], [foot, 266], 12, { tone: 0.5 })
    surface(p, rounded([58, 66, 164, 100], 22), [58, 66, 164, 100], azure, {
      top: 0.7,
      bottom: 0.44,
      touch: [50, 7],
    })
    p.touches(t => {
      ball(t, 140, 116, 35, 35, brass, 1)
      ball(t, 140, 116, 22, 22, lilac, 4)
    })
    p.glow(140, 40, 120, 40, '#fff0bc', 0.5)
    // The sparkle path starts 9 units above y and its relative steps reach 9 below, so each point
    // in the list is the star's centre.
    for (const [x, y] of [
      [60, 30],
      [120, 18],
      [190, 34],
      [232, 20],
    ])
      p.fill(`M${at(x, y - 9)}l3 6l6 3l-6 3l-3 6l-3 -6l-6 -3l6 -3Z`, '#ffe59c')
  }),
}
