/*
 * Paints the buildings and the planting bed of one forest world, each as a fresh 512 by 512
 * picture that its function returns when called. Every drawing function works from back to front:
 * what lies behind comes first, then walls, openings and their contents, then roofs, moss and the
 * plants along the ground. Plain calls stack in the order they run, while marks added inside a
 * touches block carry a depth that decides their order there. The exported object holds functions
 * rather than finished pictures, and the store's entry is an array, so its level 1 sits at index
 * 0.
 */
import {
  at,
  beam,
  berry,
  blob,
  boards,
  carrot,
  frond,
  honey,
  iron,
  leaf,
  lerp,
  linen,
  mushroom,
  n,
  Picture,
  type Point,
  pane,
  ramp,
  rope,
  rosette,
  sage,
  soil,
  stone,
  stones,
  surface,
  trim,
  tuft,
  turned,
  worlds,
} from '../../kit'
import {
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
import { barkWall, bulge, cap, inside } from './forms'

/**
 * The world's leaf colours are renamed to green because leaf is already the imported shape
 * function.
 */
const { leaf: green, ground } = worlds.lichtung
/**
 * Each ramp runs from dark to light. Calling it with a number picks a tone, low for grooves and
 * shadows, high for lit edges, as in bark(0.08) against bark(0.92).
 */
const bark = ramp('#4a3a34', '#6c5244', '#927259', '#ba9973', '#e2caa0')
const timber = ramp('#4d3c32', '#705541', '#98785a', '#c3a177', '#ead0a0')
const red = ramp('#7c353c', '#a94a48', '#cf6f5c', '#e99a7d', '#fbcfae')
const ochre = ramp('#865326', '#b57a37', '#d9a155', '#efc682', '#fce6ba')
const brown = ramp('#5d3a33', '#825244', '#a97560', '#cf9f83', '#efd0b2')
const door = ramp('#3c4f38', '#567247', '#7f9a5c', '#afc07c', '#dfe0a6')

/** Ferns, moss and small toadstools that root a building in the forest floor. */
function rooted(p: Picture, feet: readonly Point[], foot: number) {
  // Each foot is an x and a size. An empty list draws nothing: the minimum is Infinity and the
  // maximum -Infinity, so neither loop below runs.
  p.touches(t => {
    const { random } = t
    const [from, to] = [Math.min(...feet.map(([x]) => x)), Math.max(...feet.map(([x]) => x))]
    for (const [i, [x, r]] of feet.entries()) {
      // Seven fronds fan out around straight up, 0.36 radians apart. The upright one, k = 3, has
      // depth 3 and the outermost have 0, so the middle overlaps the sides.
      for (let k = 0; k < 7; k++)
        frond(t, x, foot, -Math.PI / 2 + (k - 3) * 0.36, r * random.between(1.1, 1.5), {
          ramp: green,
          depth: 3 - Math.abs(k - 3),
          tone: 0.6 - k * 0.03,
        })
      // Just the first two feet get a toadstool, the first to its left and the second to its
      // right. List the left foot first and the right one second, or the toadstools grow inwards
      // across the building.
      if (i < 2)
        mushroom(t, x + (i ? -1 : 1) * r * 1.15, foot + 2, r * 0.95, { ramp: i ? ochre : red, depth: 6 })
    }
    // The number of tufts follows the span of the feet: from 74 to 442 gives 368 / 4.4, so 84
    // tufts. They reach 16 past either end, and depth 9 puts them over the stems of ferns (0 to 3)
    // and toadstools (6).
    for (let i = 0; i < (to - from) / 4.4; i++)
      tuft(t, random.between(from - 16, to + 16), foot + 4 + random.wobble(1.4), random.between(7, 14), {
        ramp: ground,
        tone: 0.44 + random.wobble(0.14),
        depth: 9,
      })
  })
}

/** Moss that creeps over an edge. */
const moss = (p: Picture, points: readonly Point[], size = 9) =>
  p.touches(t => trim(t, points, size, green, 0))

function haus(): Picture {
  const p = new Picture(512, 512, 121)
  // A bent stovepipe in the cap, and a small house for guests beside the big one
  p.line('M362 150V78Q362 62 378 62H392', iron(0.2), 25)
  // The lighter pipe is narrower and shifted 2 to the left, so the darker one stays visible as a
  // thin edge on the left and a wider shadow on the right.
  p.line('M360 150V78Q360 60 378 60H392', iron(0.55), 15)
  // The last number is the floor line, not a height; the other buildings pass their foot there.
  barkWall(p, [256, 236, 152, 456], bark, { flare: 1.3 })
  pane(p, [122, 322, 54, 60], { ramp: timber, round: true })
  pane(p, [336, 322, 54, 60], { ramp: timber, round: true })
  // Shade beneath the cap, fading to nothing at y 336. It has to follow the panes so that it
  // darkens them too, and precede the cap so that the cap's own colour stays clear.
  p.fill(
    'M100 250H412V330H100Z',
    p.linear(
      [
        [0, '#33283f', 0.62],
        [0.5, '#33413f', 0.25],
        [1, '#33413f', 0],
      ],
      [0, 262],
      [0, 336],
    ),
  )
  cap(p, [256, 258, 214, 196], red)
  moss(
    p,
    [
      [70, 274],
      [150, 296],
    ],
    9,
  )
  moss(
    p,
    [
      [382, 290],
      [436, 276],
    ],
    8,
  )
  entrance(p, [210, 312, 94, 142], door, stone)
  // A leaf is cut out of the door
  p.fill('M257 372C238 362 236 344 257 332C278 344 276 362 257 372Z', '#33452f')
  // Both leaf shapes and the vein are centred on x 257, the middle of the door: 210 + 94 / 2. Move
  // the door and all three must move with it.
  p.fill('M257 369C241 360 240 346 257 336C274 346 273 360 257 369Z', '#f6e3a4')
  p.line('M257 338V374', door(0.3), 2.6)
  stones(p, [[184, 455, 146, 12, 0.14]], stone)
  lantern(p, 186, 330, 24)
  rooted(
    p,
    [
      [74, 27],
      [442, 25],
      [396, 17],
    ],
    464,
  )
  return p
}

function shop(): Picture {
  const p = new Picture(512, 512, 131)
  const foot = 462
  barkWall(p, [256, 230, 166, foot], bark, { flare: 1.2 })
  // Frame, interior and clip share this path. The box given to inside must match its bounds by
  // hand: 118 + 276 = 394 and 288 + 116 = 404.
  const hole = 'M118 404V336Q122 292 170 288H342Q390 292 394 336V404Z'
  p.line(hole, bark(0.85), 13)
  inside(p, hole, [118, 288, 276, 116], 0.6)
  p.group({ clip: hole }, () => {
    jars(p, 112, 364, 288, timber)
    lantern(p, 256, 318, 24)
  })
  // Big leaves are the awning
  p.touches(t => {
    // The leaves hang side by side, 30 apart, longest in the middle: 74 at i = 5 and 66.5 at both
    // ends.
    for (let i = 0; i < 11; i++) {
      const x = 106 + i * 30
      const size = 74 - Math.abs(i - 5) * 1.5
      // Odd leaves lie over even ones. Shadow, blade and midrib use steps of 0.1, so an even
      // leaf's midrib at 0.2 still stays under its neighbour's shadow at 1.
      t.add(i % 2, green(0.12), leaf(x + 2, 270, Math.PI / 2 + (i - 5) * 0.03, size, 40))
      t.add(
        (i % 2) + 0.1,
        green(0.5 + (i % 2) * 0.17 - i * 0.012),
        leaf(x, 266, Math.PI / 2 + (i - 5) * 0.03, size, 38),
      )
      t.add(
        (i % 2) + 0.2,
        green(0.86 - i * 0.02),
        leaf(x - 1, 268, Math.PI / 2 + (i - 5) * 0.03, size * 0.86, 4),
      )
    }
  })
  boards(p, [102, 404, 308, 58], 13, timber, { top: 0.62, bottom: 0.48 })
  fruits(p, 116, 397, 280, FRUIT)
  // Drawn after the fruits and the boards, this beam covers the seam at y 404 where the opening
  // meets the counter.
  beam(p, [90, 399], [422, 399], 17, { ramp: timber, tone: 0.74 })
  // The cap comes after the awning so that it hides the upper ends of the leaves.
  cap(p, [256, 262, 214, 150], ochre, {
    dots: [
      [-0.8, 0.3, 0.08],
      [-0.56, 0.62, 0.07],
      [0.56, 0.62, 0.08],
      [0.82, 0.26, 0.07],
      [0, 0.9, 0.07],
      [-0.24, 0.82, 0.045],
    ],
  })
  moss(
    p,
    [
      [66, 276],
      [122, 294],
    ],
    8,
  )
  signBoard(p, 256, 214, 166, 50)
  rooted(
    p,
    [
      [70, 24],
      [444, 24],
    ],
    foot + 3,
  )
  return p
}

function kueche(): Picture {
  const p = new Picture(512, 512, 141)
  const foot = 460
  // The chimney is painted before the wall and the cap, which then cover its lower end.
  turned(
    p,
    122,
    [
      [82, 20],
      [96, 17],
      [220, 27],
    ],
    stone,
    { tone: 0.5 },
  )
  // Six courses, 20 apart from y 92 to y 192, grow a little wider downwards to follow the flare of
  // the shaft.
  for (let i = 0; i < 6; i++)
    stones(
      p,
      [
        [100 - i * 0.6, 92 + i * 20, 23 + i * 0.6, 19],
        [122, 90 + i * 20, 22 + i, 20, -0.1],
      ],
      stone,
    )
  barkWall(p, [256, 236, 168, foot], bark, { flare: 1.2 })
  // This opening reaches down to the floor, so the oven can stand on foot inside it. The frame is
  // stroked first, then the interior is laid over the same path.
  const hole = 'M106 458V344Q110 296 160 292H352Q402 296 406 344V458Z'
  p.line(hole, bark(0.85), 13)
  inside(p, hole, [106, 292, 300, 166], 0.7)
  pans(p, 250, 316, 146, timber)
  oven(p, 172, foot, 60, linen, stone)
  boards(p, [246, 408, 164, 52], 7, timber, { top: 0.6, bottom: 0.46 })
  beam(p, [238, 404], [420, 404], 15, { ramp: timber, tone: 0.74 })
  // The pot follows the worktop beam so that it stands in front of it, and the steam shares its x
  // of 298.
  pot(p, 298, 360, 30, sage)
  steam(p, 298, 352, 42)
  fruits(p, 346, 398, 60, [carrot, honey, berry], 20)
  cap(p, [256, 268, 212, 138], brown, { dots: [] })
  p.touches(t => {
    // Position and height of toadstools growing on the cap, hence drawn after it.
    for (const [x, y, h] of [
      [352, 172, 34],
      [378, 186, 24],
      [168, 178, 26],
    ])
      mushroom(t, x, y, h, { ramp: ochre, depth: 3 })
  })
  moss(
    p,
    [
      [226, 134],
      [330, 148],
    ],
    9,
  )
  rooted(
    p,
    [
      [66, 23],
      [446, 24],
    ],
    foot + 3,
  )
  return p
}

function spiel(): Picture {
  const p = new Picture(512, 512, 151)
  const foot = 468
  // The slide and its post come first so that the trunk covers the slide's upper end.
  slide(p, [286, 312], [452, 446], red, honey)
  beam(p, [402, 386], [406, foot], 13, { ramp: timber, tone: 0.4 })
  // A hollow tree with a lookout, and a cap on each of its two tops
  p.line('M122 330Q84 300 78 226', bark(0.2), 52)
  // The side bough is stroked twice on nearly the same curve, 44 wide over 52, which leaves a dark
  // rim. Its small cap follows at once, and the main trunk later hides where the bough joins.
  p.line('M120 330Q82 300 76 226', bark(0.56), 44)
  cap(p, [78, 216, 62, 62], ochre, {
    dots: [
      [-0.4, 0.4, 0.12],
      [0.3, 0.62, 0.13],
      [0.66, 0.22, 0.1],
    ],
  })
  barkWall(p, [200, 170, 96, foot], bark, { flare: 1.42 })
  const window = 'M172 316V268Q174 232 212 230Q250 232 252 268V316Z'
  p.line(window, bark(0.9), 11)
  inside(p, window, [172, 230, 80, 86], 0.6)
  beam(p, [92, 326], [312, 326], 17, { ramp: timber, tone: 0.7 })
  // Posts for the two rails below. The rails stop at x 146 and start again at x 264, so the
  // lookout window between 172 and 252 stays clear.
  for (const x of [104, 134, 274, 302]) beam(p, [x, 292], [x, 322], 8, { ramp: timber, tone: 0.6 })
  beam(p, [96, 290], [146, 290], 8, { ramp: timber, tone: 0.78 })
  beam(p, [264, 290], [310, 290], 8, { ramp: timber, tone: 0.7 })
  entrance(p, [170, 372, 62, 92], door, stone)
  // The rope ladder
  for (const x of [108, 138])
    rope(
      p,
      [
        [x, 334],
        [x - 3, 456],
      ],
      4,
    )
  // Rungs from y 350 to y 445. They run from 103 to 140, slightly past both ropes, which drift 3
  // to the left on their way down.
  for (let i = 0; i < 6; i++)
    beam(p, [103, 350 + i * 19], [140, 350 + i * 19], 7, { ramp: timber, tone: 0.8 })
  cap(p, [200, 184, 138, 132], red)
  moss(
    p,
    [
      [80, 196],
      [128, 206],
    ],
    7,
  )
  bunting(p, [112, 218], [300, 222], 9)
  rooted(
    p,
    [
      [78, 19],
      [300, 19],
    ],
    foot,
  )
  return p
}

function brunnen(): Picture {
  const p = new Picture(512, 512, 161)
  const foot = 460
  const rim = 336
  // Two forked branches carry a roof of leaves
  for (const side of [-1, 1]) {
    // The side factor of -1 or 1 mirrors the posts around x 256, giving 144 and 368 at the top. It
    // also shifts the tone, so the left post is lighter (0.62) than the right (0.42).
    beam(p, [256 + side * 112, 176], [256 + side * 120, rim + 34], 22, {
      ramp: bark,
      tone: 0.52 - side * 0.1,
    })
    beam(p, [256 + side * 114, 236], [256 + side * 150, 176], 13, { ramp: bark, tone: 0.5 })
  }
  beam(p, [124, 232], [388, 232], 17, { ramp: bark, tone: 0.62 })
  // The ring and the bucket precede the stump's front wall, which then closes the well before
  // them.
  wellRing(p, 256, rim, 136, bark)
  bucket(p, 262, 236, 282, timber)
  // A hollow stump is its ring
  const front = `M118 ${rim}Q256 ${rim + 66} 394 ${rim}Q390 410 416 ${foot - 8}Q380 ${foot + 10} 340 ${foot}Q300 ${foot + 16} 256 ${foot + 6}Q204 ${foot + 16} 172 ${foot}Q130 ${foot + 10} 96 ${foot - 8}Q122 410 118 ${rim}Z`
  // The box restates the bounds of the front path: 96 + 320 = 416 across, starting at the rim.
  surface(p, front, [96, rim, 320, 136], bark, {
    top: 0.6,
    bottom: 0.5,
    angle: Math.PI / 2,
    touch: [40, 6],
    side: 0.5,
    opacity: 0.6,
  })
  p.group({ clip: front }, () => {
    // Nineteen ribs, with u running from -1 to 1. They spread from 138 either side at the rim to
    // 158 at the bottom, following the flare. They start above the rim and run past the base, so
    // the clip is needed to trim them.
    for (let i = 0; i <= 18; i++) {
      const u = i / 9 - 1
      const rib = `M${at(256 + u * 138, rim - 4)}Q${at(256 + u * 134, 400)} ${at(256 + u * 158, 476)}`
      p.line(rib, bark(0.08), 5, { opacity: 0.5 })
      // The same rib, lighter, thinner and moved 5 to the right, turns the dark line into a groove
      // with a lit edge.
      p.line(rib, bark(0.92 - u * 0.3), 2.6, { opacity: 0.5, move: [5, 0] })
    }
  })
  // Both strokes retrace the first curve of the front path and must change along with it. The
  // wider dark one sits 4 lower and shows as a shadow under the lip.
  p.line(`M118 ${rim}Q256 ${rim + 66} 394 ${rim}`, bark(0.3), 17, { move: [0, 4] })
  p.line(`M118 ${rim}Q256 ${rim + 66} 394 ${rim}`, bark(0.92), 12)
  moss(
    p,
    [
      [126, 352],
      [210, 384],
    ],
    9,
  )
  p.touches(t => {
    const { random } = t
    for (let row = 3; row >= 0; row--)
      for (let i = 0; i < 7 + row; i++) {
        // Position across the row, from -1 to 1, taken at the middle of each leaf's slot. Row 3
        // has 10 leaves, so the first gets u = -0.9, which puts it at x 110.2 and y 182.8: outer
        // leaves sit farther down.
        const u = ((i + 0.5) / (7 + row)) * 2 - 1
        const [x, y] = [256 + u * (60 + row * 34), 84 + row * 27 + u * u * 22]
        // Leaves point down in the middle and splay outwards at the sides. The wobble is drawn
        // once and shared, so shadow, blade and midrib stay aligned.
        const angle = Math.PI / 2 - u * 0.95 + random.wobble(0.08)
        // Upper rows get the higher depth, 10 for row 0 against 7 for row 3, so they overlap the
        // rows below like shingles.
        t.add(10 - row, green(0.24), leaf(x + 2, y + 3, angle, 78, 42))
        t.add(10.1 - row, green(0.7 - u * 0.2 - row * 0.05 + random.wobble(0.06)), leaf(x, y, angle, 76, 40))
        t.add(10.2 - row, green(0.92 - u * 0.2), leaf(x, y, angle, 66, 4))
      }
  })
  rooted(
    p,
    [
      [96, 21],
      [418, 22],
    ],
    foot + 4,
  )
  return p
}

function werk(): Picture {
  const p = new Picture(512, 512, 171)
  const foot = 460
  // A fallen giant, hollow, with its cut end towards us
  const trunk = 'M150 166Q330 118 436 176Q484 214 482 320Q484 420 452 458H220Z'
  // bulge takes a centre and half sizes, unlike surface and inside, which take a corner with full
  // width and height.
  bulge(p, trunk, [330, 320, 170, 190], bark, { touch: [52, 7], bow: 0.2, tone: 0.5 })
  p.touches(t =>
    trim(
      t,
      [
        [204, 150],
        [290, 140],
        [372, 146],
        [438, 176],
        [472, 236],
      ],
      17,
      green,
      0,
    ),
  )
  const end =
    'M214 148C330 146 386 232 384 322C382 396 356 440 330 460H96C62 428 44 380 46 318C48 222 108 150 214 148Z'
  // A darker copy of the cut end, offset to the right and down, separates the face from the trunk
  // behind it.
  p.fill(end, bark(0.1), { move: [7, 4], opacity: 0.6 })
  surface(p, end, [46, 148, 340, 312], ochre, { top: 0.72, bottom: 0.56, side: 0.3 })
  // Growth rings made by scaling the face's outline around the point (214, 322). With k = 0.975
  // the top lies at y 152.35, just inside the outline's 148. The largest is drawn as a thick bark
  // edge, the others as thin faint lines.
  for (const k of [0.975, 0.93, 0.89]) {
    p.line(
      `M${at(214, 322 - 174 * k)}C${at(214 + 116 * k, 322 - 176 * k)} ${at(214 + 172 * k, 322 - 90 * k)} ${at(214 + 170 * k, 322)}Q${at(214 + 166 * k, 400)} ${at(214 + 130 * k, 470)}M${at(214, 322 - 174 * k)}C${at(214 - 106 * k, 322 - 172 * k)} ${at(214 - 166 * k, 322 - 100 * k)} ${at(214 - 168 * k, 318)}Q${at(214 - 166 * k, 400)} ${at(214 - 120 * k, 470)}`,
      k > 0.95 ? bark(0.4) : brown(0.5),
      k > 0.95 ? 9 : 3,
      { opacity: k > 0.95 ? 1 : 0.6 },
    )
  }
  const hole =
    'M212 196C296 194 338 256 336 326C336 388 322 436 306 458H122C98 430 88 380 90 322C92 248 134 198 212 196Z'
  inside(p, hole, [90, 196, 248, 262], 0.55)
  p.group({ clip: hole }, () => {
    tools(p, 118, 266, 0.84)
  })
  // The bench is painted outside the clipped group, so it can stand in front of the hollow's edge
  // while the tools stay within it.
  bench(p, 96, 396, 236, foot, timber)
  // Wood that waits to become something
  for (const [x, y, r] of [
    [414, 440, 24],
    [460, 442, 22],
    [438, 404, 22],
  ]) {
    // Each log end is four discs: a dark offset one as bark, then wood, a ring and the core. For r
    // = 24 the wood is 21.6 and the core 3.36.
    p.fill(blob(x + 2, y + 2, r, r, p.random, 0.03), bark(0.15))
    p.fill(blob(x, y, r * 0.9, r * 0.9, p.random, 0.03), ochre(0.78))
    p.line(blob(x, y, r * 0.55, r * 0.55, p.random, 0.03), brown(0.5), 2.4, { opacity: 0.7 })
    p.fill(blob(x, y, r * 0.14, r * 0.14, p.random, 0.03), brown(0.4))
  }
  p.touches(t => {
    mushroom(t, 356, 146, 46, { ramp: red, depth: 30 })
    mushroom(t, 388, 152, 30, { ramp: red, depth: 31 })
  })
  rooted(
    p,
    [
      [54, 22],
      [360, 18],
    ],
    foot + 3,
  )
  return p
}

/** One acorn as a store: its cup is the roof. */
function acorn(p: Picture, x: number, foot: number, half: number, open: boolean) {
  // Everything scales from half. With half = 100 and foot = 460, high is 186, the rim lies at
  // about 344.7 and the top of the cup at about 270.3.
  const high = half * 1.86
  const rim = foot - high * 0.62
  // The nut starts 6 above the rim, so the cup's scales hide the join.
  const nut = `M${at(x - half * 0.9, rim - 6)}C${at(x - half * 1.08, rim + high * 0.34)} ${at(x - half * 0.74, foot)} ${at(x - half * 0.42, foot + 2)}H${n(x + half * 0.42)}C${at(x + half * 0.74, foot)} ${at(x + half * 1.08, rim + high * 0.34)} ${at(x + half * 0.9, rim - 6)}Z`
  bulge(p, nut, [x, rim + high * 0.2, half, high * 0.5], ochre, {
    touch: [half * 0.3, half * 0.04],
    bow: 0,
    tone: 0.56,
  })
  // The clip holds back the ribs and the blurred shadow under the cup, whose band is 2.2 half wide
  // and would otherwise spill past the nut.
  p.group({ clip: nut }, () => {
    for (let i = -4; i <= 4; i++)
      p.line(
        `M${at(x + i * half * 0.24, rim)}Q${at(x + i * half * 0.27, rim + high * 0.34)} ${at(x + i * half * 0.13, foot + 4)}`,
        ochre(0.2),
        half * 0.018,
        { opacity: 0.4 },
      )
    p.fill(
      `M${at(x - half * 1.1, rim - 8)}h${n(half * 2.2)}v${n(half * 0.34)}h${n(-half * 2.2)}z`,
      '#3a2b3c',
      { opacity: 0.4, blur: 6 },
    )
  })
  const [w, h] = [half * 0.78, high * 0.44]
  if (open) {
    // The arch is a quadratic curve, so it peaks midway between its ends and its control point:
    // (0.62 + 1.36) / 2 = 0.99 of h, just within the box of height h handed to inside.
    const hole = `M${at(x - w * 0.7, foot)}V${n(foot - h * 0.62)}Q${at(x, foot - h * 1.36)} ${at(x + w * 0.7, foot - h * 0.62)}V${n(foot)}Z`
    p.line(hole, timber(0.72), half * 0.09)
    inside(p, hole, [x - w * 0.7, foot - h, w * 1.4, h], 0.5)
  } else entrance(p, [x - w * 0.42, foot - h - 2, w * 0.84, h], door, stone)
  // The cup: rows of small scales, and the stalk as its top
  const top = rim - high * 0.4
  // Maps u (-1 to 1 across) and v (0 at the top, 1 at the rim) onto the cup. The 0.12 keeps the
  // top about 0.3 half wide to each side instead of closing to a point. The second line lets the
  // middle sag towards the rim, which makes the cup look round. A v below about -0.13 would make
  // the sine negative, and its power NaN.
  const cupAt = (u: number, v: number): Point => [
    x + u * half * 1.14 * Math.sin((0.12 + v * 0.88) * (Math.PI / 2)) ** 0.8,
    lerp(top, rim, v) + (1 - u * u) * half * 0.13 * v,
  ]
  // The stalk begins 8 below the top of the cup and is drawn first, so the scales cover its base.
  p.line(
    `M${at(x, top + 8)}Q${at(x - half * 0.02, top - half * 0.16)} ${at(x + half * 0.14, top - half * 0.3)}`,
    bark(0.3),
    half * 0.15,
  )
  p.line(
    `M${at(x - 2, top + 8)}Q${at(x - half * 0.04, top - half * 0.16)} ${at(x + half * 0.12, top - half * 0.3)}`,
    bark(0.7),
    half * 0.07,
  )
  p.touches(t => {
    const rows = 6
    // Seven rows, from 16 scales at the rim to 5 at the top. Higher rows have the greater depth
    // and overlap those below.
    for (let row = rows; row >= 0; row--) {
      const count = Math.round(5 + row * 1.9)
      for (let i = 0; i < count; i++) {
        // Odd rows are shifted by 0.3 of a step so the scales don't line up in columns. The extra
        // 0.3 in the divisor keeps the last shifted scale below u = 1.
        const u = ((i + 0.5 + (row % 2) * 0.3) / (count + 0.3)) * 2 - 1
        // For the bottom row v is 6.3 / 6 = 1.05, so its scales hang slightly over the rim.
        const [px, py] = cupAt(u, (row + 0.3) / rows)
        const [rx, ry] = [(half * 1.35) / count + half * 0.03, half * 0.15]
        const tone = 0.58 - u * 0.3 + t.random.wobble(0.06)
        t.add(rows - row, brown(tone - 0.36), blob(px + 1, py + ry * 0.3, rx, ry, t.random, 0.04, 9))
        t.add(rows - row + 0.2, brown(tone), blob(px, py, rx * 0.94, ry * 0.92, t.random, 0.04, 9))
        t.add(
          rows - row + 0.3,
          brown(tone + 0.2),
          blob(px - rx * 0.2, py - ry * 0.1, rx * 0.5, ry * 0.4, t.random, 0.05, 8),
        )
      }
    }
  })
}

/** The store grows: from one hollow acorn to a little hamlet of them. */
const lager = (level: number) => (): Picture => {
  const p = new Picture(512, 512, 180 + level)
  const foot = 460
  // The smaller acorns are drawn before the main one and stand 4 higher, so they sit behind it.
  if (level > 2) acorn(p, 118, foot - 4, 66, false)
  if (level > 3) acorn(p, 402, foot - 4, 74, false)
  // Indexed by level, with an unused 0 in front. A level above 4 would read undefined and turn the
  // coordinates into NaN, so a new level needs an entry here.
  const half = [0, 100, 118, 126, 132][level]
  // At level 3 there is a neighbour on the left alone, so the main acorn moves right to make room.
  // At level 4 both sides are filled and it is centred again.
  const x = level === 3 ? 282 : 256
  acorn(p, x, foot, half, level === 1)
  if (level === 1) {
    crate(p, x - 42, foot, 42, timber)
    crate(p, x + 2, foot, 42, timber, 0.6)
    sack(p, x - 92, foot + 2, 44)
  } else {
    barrel(p, x - half * 0.78, foot + 4, 36, timber)
    sack(p, x + half * 0.72, foot + 4, 44)
  }
  if (level > 2) {
    pane(p, [x - 19, foot - half * 1.04, 38, 30], { ramp: timber, round: true, sill: false })
    crate(p, x + half * 0.9, foot + 4, 40, timber)
  }
  // Shares its x with the crate above and has to follow it, so the fruit lies in front.
  if (level > 3) fruits(p, x + half * 0.9, foot - 26, 40, FRUIT, 14)
  rooted(
    p,
    [
      [50, 18],
      [464, 19],
    ],
    foot + 4,
  )
  return p
}

/** A bed between mossy logs: wood mushrooms, ferns and berries. */
function beet(): Picture {
  const p = new Picture(512, 512, 191)
  const foot = 452
  surface(p, 'M100 326H412L446 410H66Z', [66, 326, 380, 84], soil, {
    top: 0.3,
    bottom: 0.46,
    touch: [22, 6],
    amount: 0.2,
  })
  beam(p, [92, 322], [420, 322], 22, { ramp: bark, tone: 0.5 })
  p.touches(t => {
    for (let row = 0; row < 2; row++)
      for (let i = 0; i < 5; i++) {
        // The front row starts farther left and is spaced 73 apart instead of 66, so it looks
        // nearer: x runs from 108 to 400, against 122 to 386 behind.
        const [x, y] = [122 + row * -14 + i * (66 + row * 7), 358 + row * 36]
        // A hundred per row keeps the whole front row over the back one. Four per plant leaves
        // room for the offsets of up to 2 used within a plant.
        const depth = row * 100 + i * 4
        // The back row gets kinds 0, 1, 2, 0, 1 and the front row 2, 0, 1, 2, 0, so no plant has
        // its own kind beside it or directly in front.
        const kind = (i + row * 2) % 3
        if (kind === 0) {
          mushroom(t, x, y, 54, { ramp: ochre, depth })
          mushroom(t, x + 20, y + 3, 34, { ramp: ochre, depth: depth + 2 })
        } else if (kind === 1)
          for (let k = -2; k < 3; k++)
            frond(t, x, y, -Math.PI / 2 + k * 0.4, 52 - Math.abs(k) * 5, { ramp: green, depth, tone: 0.62 })
        else {
          // Three rosettes, each smaller, lighter, higher and slightly deeper in the order, build
          // a mound. Their depths stay within 0.13 of each other, below the berries at depth + 1.
          for (const [r, tone] of [
            [26, 0.3],
            [20, 0.5],
            [13, 0.74],
          ])
            t.add(depth + (26 - r) * 0.01, green(tone), rosette(x, y - 16 - (26 - r) * 0.3, r, t.random, 8))
          for (let k = 0; k < 6; k++)
            t.add(
              depth + 1,
              berry(k % 2 ? 0.5 : 0.72),
              blob(x + Math.cos(k * 1.3) * 16, y - 18 + Math.sin(k * 1.3) * 12, 5, 5, t.random, 0.04, 8),
            )
        }
      }
  })
  // The front log is laid over the bed last, covering the soil's lower edge at y 410.
  beam(p, [64, 426], [448, 426], 46, { ramp: bark, tone: 0.58, grain: 9 })
  // Cut faces at the two ends of the front log; these x values must match the beam's.
  for (const x of [64, 448]) {
    p.fill(blob(x, 426, 17, 25, p.random, 0.03), bark(0.2))
    p.fill(blob(x - 1, 425, 13, 21, p.random, 0.03), ochre(0.76))
    p.line(blob(x - 1, 425, 7, 12, p.random, 0.03), brown(0.5), 2.4)
  }
  moss(
    p,
    [
      [96, 406],
      [210, 404],
    ],
    9,
  )
  moss(
    p,
    [
      [330, 405],
      [392, 406],
    ],
    8,
  )
  rooted(
    p,
    [
      [52, 16],
      [462, 16],
    ],
    foot,
  )
  return p
}

/** In the forest people live in hollow trees, under toadstools and in acorns. */
export const lichtung = { haus, shop, kueche, spiel, brunnen, werk, beet, lager: [1, 2, 3, 4].map(lager) }
