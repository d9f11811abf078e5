/*
 * Draws the buildings of one world, each in a function that takes no arguments and returns a
 * finished Picture. Parts are painted from back to front, and many loose ends rely on it: walls
 * and posts run up behind the roof that is drawn after them. Curved forms are a Sheet, a function
 * that turns u (left to right) and v (top to bottom), both from 0 to 1, into a point. The helpers
 * trace its edges with rimOf and lay planks or thatch over it. Each building ends with rooted,
 * which sets sand and grass over its foot.
 */
import {
  aqua,
  arched,
  at,
  azure,
  ball,
  band,
  beam,
  blanket,
  blob,
  boards,
  brass,
  carrot,
  frond,
  honey,
  iron,
  lerp,
  linen,
  n,
  Picture,
  type Point,
  type Ramp,
  ramp,
  rope,
  rose,
  sage,
  smooth,
  soil,
  stone,
  stones,
  surface,
  tuft,
  worlds,
} from '../../kit'
import {
  barrel,
  bunting,
  crate,
  entrance,
  fruits,
  jars,
  lantern,
  oven,
  pans,
  pot,
  signBoard,
  slide,
  star,
  steam,
  tools,
} from './fittings'
import { clapboard, inside, rimOf, type Sheet, strakes, thatch } from './forms'

const { leaf: green, ground: sand } = worlds.bucht
/**
 * These ramps list their colours from dark to light and are called with a tone. Low tones such as
 * driftwood(0.1) serve as the shadow under an edge, high ones such as driftwood(0.9) as the light
 * along it.
 */
const white = ramp('#8fa0a6', '#bcc6c2', '#e0e0d2', '#f5efdf', '#fffbee')
const sea = ramp('#2f6278', '#4a8797', '#76b0b6', '#a9d3cf', '#e0f0e2')
const coral = ramp('#95484a', '#c56a5c', '#e69279', '#f6bc9f', '#ffe4cd')
const driftwood = ramp('#6a5a54', '#8f7d70', '#b5a28d', '#d6c5aa', '#f2e6cc')
const straw = ramp('#80603e', '#ab8552', '#d2ad6d', '#ecd193', '#fdeec4')
const rock = ramp('#8a7d7c', '#ab9d94', '#ccbead', '#e5d9c3', '#f9f0dc')

/** Sand in soft drifts, beach grass, shells and starfish. */
function rooted(p: Picture, feet: readonly Point[], foot: number) {
  p.touches(t => {
    const { random } = t
    // The drifts reach 10 beyond the outermost feet, about one for every 13 units: feet at 64 and
    // 446 give a span of 402 and so 31 drifts. An empty list makes the span minus infinity, the
    // loop never runs and nothing is drawn.
    const [from, to] = [Math.min(...feet.map(([x]) => x)) - 10, Math.max(...feet.map(([x]) => x)) + 10]
    for (let i = 0; i < (to - from) / 13; i++) {
      const x = random.between(from, to)
      t.add(0, sand(0.5), blob(x + 2, foot + 3, random.between(12, 26), random.between(4, 7), random))
      t.add(
        1,
        sand(random.between(0.72, 0.92)),
        blob(x, foot + 1, random.between(11, 24), random.between(3, 5), random),
      )
    }
    for (const [i, [x, r]] of feet.entries()) {
      for (let k = 0; k < 8; k++)
        tuft(t, x + random.wobble(r), foot + 3, r * random.between(0.8, 1.5), {
          ramp: green,
          tone: 0.56,
          spread: 0.7,
          depth: 4,
        })
      // Even feet get a pale shell on their right, odd ones a starfish on their left. When the
      // left foot is listed first and the right one second, both lie towards the building: in haus
      // the shell of the foot at 64 lands near 86, the starfish of the foot at 446 near 421.
      const [sx, sy] = [x + (i % 2 ? -1.3 : 1.3) * r, foot + 1]
      if (i % 2) {
        t.add(6, coral(0.3), star(sx + 1, sy + 1.5, 11))
        t.add(7, coral(0.62), star(sx, sy, 10.5))
        t.add(8, coral(0.86), star(sx - 1, sy - 1, 5))
      } else {
        t.add(6, linen(0.4), blob(sx + 1, sy + 1, 9, 6.5, random, 0.03))
        t.add(7, linen(0.86), blob(sx, sy, 8.4, 6, random, 0.03))
      }
    }
  })
}

/** A boat that lies keel up: the roof of the cove. */
function keelUp(
  p: Picture,
  [x, rim, half, high]: readonly [number, number, number, number],
  paint: Ramp,
  stripe: Ramp = white,
) {
  const top = rim - high
  // At v = 0 this is the keel, at v = 1 the wider rim. The keel bulges up in the middle and the
  // rim sags, because v * 2.4 - 1 changes its sign on the way down. The last term lifts only the
  // left end, the bow. In haus, with x 256 and half 216, the keel runs from 148 to about 416 and
  // the rim from 40 to about 468.
  const sheet: Sheet = (u, v) => {
    const left = x - half * lerp(0.5, 1, v ** 0.62)
    const right = x + half * lerp(0.74, 0.98, v ** 0.8)
    const ends = (u * 2 - 1) ** 2
    return [
      lerp(left, right, u),
      lerp(top, rim, v) + (1 - ends) * high * 0.07 * (v * 2.4 - 1) - (1 - u) ** 5 * high * 0.1 * v,
    ]
  }
  // The shadow is the lowest tenth of the hull, pushed 14 down. It has to come before the planks,
  // which cover its upper part and leave just the strip that falls on the wall.
  p.fill(band(rimOf(sheet, 0.9), rimOf(sheet, 1)), '#36314c', { opacity: 0.4, move: [4, 14], blur: 5 })
  strakes(p, sheet, 8, paint)
  blanket(p, band(rimOf(sheet, 0), rimOf(sheet, 1)), [x, top, half, high * 0.5])
  const trimmed = band(rimOf(sheet, 0.84), rimOf(sheet, 1))
  surface(p, trimmed, [x - half, rim - high * 0.2, half * 2, high * 0.3], stripe, {
    top: 0.84,
    bottom: 0.62,
    side: 0.4,
    touch: [40, 5],
  })
  // Each edge is one path stroked three times: a wide dark line set lower, the wood itself, then a
  // thin light line set higher. In another order the wide strokes would bury the light.
  const gunwale = smooth(rimOf(sheet, 1))
  p.line(gunwale, driftwood(0.1), 13, { move: [0, 3] })
  p.line(gunwale, driftwood(0.5), 11)
  p.line(gunwale, driftwood(0.9), 3.4, { move: [-1, -3] })
  const keel = smooth(rimOf(sheet, 0.005))
  p.line(keel, driftwood(0.15), 15, { move: [1, 2] })
  p.line(keel, driftwood(0.6), 13)
  p.line(keel, driftwood(0.95), 3.6, { move: [-1, -4] })
  // The stem runs from the keel down to the bow
  const stem = smooth(Array.from({ length: 7 }, (_, i) => sheet(0, i / 6)))
  p.line(stem, driftwood(0.5), 11)
  p.line(stem, driftwood(0.92), 3.4, { move: [-2, -1] })
  const stern = smooth(Array.from({ length: 7 }, (_, i) => sheet(1, i / 6)))
  p.line(stern, driftwood(0.4), 8)
  p.line(stern, driftwood(0.75), 2.6, { move: [-2, 0] })
  return sheet
}

function porthole(p: Picture, x: number, y: number, r: number, metal: Ramp = brass) {
  // Everything scales with r. For r = 21 the metal disc reaches 26.25 and the glass 19.3, so a rim
  // of about 7 stays visible, with a shadow that peeks out below because it is a little larger and
  // set 3 lower.
  p.fill(blob(x + 1.5, y + 3, r * 1.3, r * 1.3, p.random, 0, 16), '#35304a', { opacity: 0.35 })
  p.fill(blob(x, y, r * 1.25, r * 1.25, p.random, 0, 16), metal(0.4))
  p.line(blob(x, y, r * 1.1, r * 1.1, p.random, 0, 16), metal(0.78), r * 0.2)
  const glass = p.linear(
    [
      [0, '#7fa6b0'],
      [0.5, '#b9d3cf'],
      [1, '#f0e6c0'],
    ],
    [x - r, y - r],
    [x + r, y + r],
  )
  p.fill(blob(x, y, r * 0.92, r * 0.92, p.random, 0, 16), glass)
  p.fill(
    `M${at(x - r * 0.7, y + r * 0.3)}L${at(x + r * 0.2, y - r * 0.8)}h${n(r * 0.34)}L${at(x - r * 0.5, y + r * 0.66)}Z`,
    '#fffbe8',
    { opacity: 0.45 },
  )
}

function lifeRing(p: Picture, x: number, y: number, r: number) {
  const ring = blob(x, y, r, r, p.random, 0, 16)
  p.line(ring, coral(0.1), r * 0.56, { opacity: 0.5, move: [2, 4] })
  p.line(ring, linen(0.82), r * 0.5)
  // Four coral arcs lie a quarter turn apart. Each has five points 0.17 radians apart and so spans
  // 0.68, less than half of its quarter; linen shows between them. The ring is only stroked, never
  // filled, so the wall stays visible through its middle.
  for (let i = 0; i < 4; i++) {
    const a = i * (Math.PI / 2) + 0.4
    const arc = Array.from(
      { length: 5 },
      (_, k): Point => [x + Math.cos(a + k * 0.17) * r, y + Math.sin(a + k * 0.17) * r],
    )
    p.line(smooth(arc), coral(0.5), r * 0.5)
  }
}

/** The window of a beach house with its blue shutters. */
function shutters(p: Picture, x: number, y: number, w: number, h: number) {
  for (const side of [-1, 1]) {
    // The leaf is always 22 wide, while its place depends on w. For x = 130 and w = 38 the left
    // one covers 105.3 to 127.3 and ends just short of the glass. Below a width of about 31 the
    // leaves would reach behind the pane.
    const left = x + w / 2 + side * w * 0.86 - 11
    boards(p, [left, y - 2, 22, h + 4], 3, sea, { top: 0.6 - side * 0.05, bottom: 0.46 })
  }
  // The darker arch is slightly larger than the white one on top of it and remains as a thin
  // outline. Both come after the shutters and overlap their inner edges.
  p.fill(arched([x - 5, y - 6, w + 10, h + 10]), white(0.3))
  p.fill(arched([x - 4, y - 6, w + 8, h + 8]), white(0.96))
  p.fill(
    arched([x, y, w, h]),
    p.linear(
      [
        [0, '#7fa6b0'],
        [0.5, '#b9d3cf'],
        [1, '#f0e6c0'],
      ],
      [x, y],
      [x + w / 2, y + h],
    ),
  )
  p.line(`M${at(x + w / 2, y + 4)}v${n(h - 4)}M${at(x, y + h * 0.56)}h${n(w)}`, white(0.9), 4)
  beam(p, [x - 9, y + h + 6], [x + w + 9, y + h + 6], 9, { ramp: white, tone: 0.8 })
}

function haus(): Picture {
  const p = new Picture(512, 512, 221)
  const foot = 454
  // The stovepipe comes first and runs down to 170, far below the keel near 80, so that the hull
  // painted later hides its lower end.
  p.line('M356 170V48', iron(0.24), 21)
  p.line('M353 170V48', iron(0.62), 9)
  p.line('M338 44H374', iron(0.35), 13)
  clapboard(p, [92, 240, 328, foot - 240], 13, white)
  for (const [x, tone] of [
    [94, 0.9],
    [418, 0.62],
  ])
    beam(p, [x, 250], [x, foot], 15, { ramp: white, tone })
  // The shade of the roof fades out down the wall. It is laid over boards and corner posts but
  // before the windows, which therefore keep their full brightness.
  p.fill(
    'M86 250H426V340H86Z',
    p.linear(
      [
        [0, '#3a3c5c', 0.55],
        [0.4, '#5a7088', 0.24],
        [1, '#5a7088', 0],
      ],
      [0, 262],
      [0, 332],
    ),
  )
  shutters(p, 130, 334, 38, 56)
  shutters(p, 346, 334, 38, 56)
  // The rim lies at 268 while the wall starts at 240, so the hull covers the upper edge of the
  // wall. The two portholes after it sit in the roof and would vanish if they were drawn earlier.
  keelUp(p, [256, 268, 216, 182], sea)
  porthole(p, 196, 176, 21)
  porthole(p, 300, 176, 21)
  stones(
    p,
    [
      [80, 442, 56, 19],
      [132, 444, 50, 17],
      [330, 444, 52, 17],
      [378, 442, 54, 19],
    ],
    rock,
  )
  entrance(p, [216, 316, 82, 138], coral, rock)
  porthole(p, 257, 356, 14)
  beam(p, [184, 461], [330, 461], 11, { ramp: driftwood, tone: 0.78 })
  lifeRing(p, 256, 244, 21)
  rope(
    p,
    [
      [82, 430],
      [70, 440],
      [72, 452],
      [92, 456],
      [106, 448],
    ],
    6,
  )
  rooted(
    p,
    [
      [64, 17],
      [446, 19],
      [404, 10],
    ],
    foot + 9,
  )
  return p
}

/** The sheet of a thatched roof. */
const hut =
  (x: number, top: number, eaves: number, half: number, ridge: number): Sheet =>
  (u, v) => {
    // The term with 1 - v * 2 lowers the ends of the ridge and raises the ends of the eaves, and
    // the last one lets the eaves hang in the middle. For the large roof of shop the ridge is at
    // 110 in its middle and 123 at its ends, the eaves at about 287 and 263.
    const side = u * 2 - 1
    return [
      x + side * half * lerp(ridge, 1, v ** 0.86),
      lerp(top, eaves, v) + side * side * half * 0.06 * (1 - v * 2) + (1 - side * side) * half * 0.05 * v,
    ]
  }

function bamboo(p: Picture, x: number, top: number, foot: number, w = 16, tone = 0.6) {
  beam(p, [x, top], [x, foot], w, { ramp: straw, tone })
  // The first joint sits 24 below the top, the next ones every 42, and none within 6 of the foot.
  // From 250 to 462 that makes five: 274, 316, 358, 400 and 442.
  for (let y = top + 24; y < foot - 6; y += 42) {
    p.line(`M${at(x - w / 2, y)}h${n(w)}`, straw(0.14), 3.4, { opacity: 0.7 })
    p.line(`M${at(x - w / 2, y - 3)}h${n(w)}`, straw(0.96), 2.2, { opacity: 0.7 })
  }
}

function surfboard(p: Picture, x: number, foot: number, h: number, paint: Ramp, lean = 0) {
  // lean moves the tip and the control points near it but not the foot, so the board tilts without
  // sliding along the ground.
  const shape = `M${at(x - h * 0.06, foot)}C${at(x - h * 0.16, foot - h * 0.4)} ${at(x - h * 0.12 + lean, foot - h * 0.86)} ${at(x + lean, foot - h)}C${at(x + h * 0.12 + lean, foot - h * 0.86)} ${at(x + h * 0.16, foot - h * 0.4)} ${at(x + h * 0.06, foot)}Z`
  p.fill(shape, '#3a3450', { opacity: 0.3, move: [5, 4], blur: 2 })
  surface(p, shape, [x - h * 0.14, foot - h, h * 0.28, h], white, {
    top: 0.9,
    bottom: 0.7,
    side: 0.5,
    angle: Math.PI / 2,
  })
  // The stripes run out to 0.2 h on both sides, further than the board is wide, and the clip trims
  // them to its outline.
  p.group({ clip: shape }, () => {
    for (const [v, w] of [
      [0.34, 20],
      [0.44, 8],
      [0.72, 13],
    ])
      p.line(`M${at(x - h * 0.2, foot - h * v)}L${at(x + h * 0.2, foot - h * v - 22)}`, paint(0.5), w)
  })
  p.line(`M${at(x, foot - 4)}L${at(x + lean, foot - h + 6)}`, driftwood(0.4), 1.8, { opacity: 0.6 })
}

function shop(): Picture {
  const p = new Picture(512, 512, 231)
  const foot = 462
  surfboard(p, 446, foot, 226, coral, 12)
  clapboard(p, [98, 270, 316, 190], 12, sea, 0.56)
  const hole = 'M116 276H396V400H116Z'
  inside(p, hole, [116, 276, 280, 124], 0.6)
  jars(p, 122, 354, 268, driftwood, [honey, coral, aqua, linen, sage])
  lantern(p, 256, 306, 25)
  // Counter of split bamboo with a garland of shells
  boards(p, [92, 402, 328, 58], 21, straw, { top: 0.66, bottom: 0.5 })
  p.line('M96 418Q176 444 256 420Q336 444 416 418', linen(0.3), 3)
  // The sine repeats the two sagging bows of the cord above: the pieces hang lowest at a quarter
  // and three quarters of the counter and highest at its ends and middle. Every third one, counted
  // from the second, is a starfish, which gives four among thirteen.
  p.touches(t => {
    for (let i = 0; i < 13; i++) {
      const u = i / 12
      const [x, y] = [100 + u * 312, 421 + Math.abs(Math.sin(u * Math.PI * 2)) * 12]
      if (i % 3 === 1) t.add(2, coral(0.6), star(x, y + 5, 11))
      else t.add(2, linen(0.9), blob(x, y + 4, 7, 7, t.random, 0.06, 8))
    }
  })
  p.touches(t => {
    for (const [i, x] of [130, 160, 190].entries()) {
      ball(t, x, 384, 16, 15, i === 1 ? sage : driftwood, i * 3)
      t.add(12 + i, linen(0.95), blob(x - 2, 377, 8, 4, t.random, 0.02, 9))
    }
  })
  fruits(p, 222, 396, 178, [honey, carrot, coral, rose], 22)
  // The counter top comes after the goods and covers their lower edges, and the bamboo posts come
  // after it, so they stand in front.
  beam(p, [80, 400], [432, 400], 17, { ramp: driftwood, tone: 0.8 })
  bamboo(p, 92, 250, foot)
  bamboo(p, 420, 250, foot, 16, 0.46)
  p.fill(
    'M98 268H414V330H98Z',
    p.linear(
      [
        [0, '#332c44', 0.5],
        [1, '#332c44', 0],
      ],
      [0, 276],
      [0, 330],
    ),
  )
  // The main roof has a narrow ridge, only 73 to each side. The second, shorter layer starts
  // higher and reaches 92 to each side, so it closes the ridge like a cap and must come later.
  thatch(p, hut(256, 110, 276, 216, 0.34), 5, straw)
  thatch(p, hut(256, 92, 148, 92, 0.7), 1, straw, 0.74)
  p.line('M172 134Q256 146 340 134', driftwood(0.3), 6)
  signBoard(p, 260, 200, 166, 50)
  rooted(
    p,
    [
      [82, 18],
      [440, 18],
    ],
    foot + 3,
  )
  return p
}

/** Half a scallop shell as a roof, standing on its hinge or lying on its rim. */
function scallop(
  p: Picture,
  [x, rim, half, high]: readonly [number, number, number, number],
  paint: Ramp,
  ribs = 11,
) {
  const hub: Point = [x, rim + high * 0.02]
  // Walks the rim from the left (u = 0) over the top to the right (u = 1); k pulls the point
  // towards the hub. The cosine makes the radius 0.965 at the border of two ribs and 1.035 in the
  // middle of a rib. u has to stay within 0 and 1: outside, the sine turns negative and its
  // fractional power is NaN.
  const edge = (u: number, k = 1): Point => {
    const a = Math.PI * (1 - u)
    const flat = 1 + 0.035 * Math.cos(u * ribs * Math.PI * 2 + Math.PI)
    return [hub[0] + Math.cos(a) * half * flat * k, hub[1] - Math.sin(a) ** 0.82 * high * flat * k]
  }
  // Six steps for each rib are enough to follow its bulge. The closing curve dips slightly below
  // the rim, so the lower edge is not a straight cut.
  const outline = `M${at(...edge(0))}${Array.from({ length: ribs * 6 }, (_, i) => `L${at(...edge((i + 1) / (ribs * 6)))}`).join('')}Q${at(x, rim + high * 0.16)} ${at(...edge(0))}Z`
  p.fill(outline, '#36314c', { opacity: 0.35, move: [4, 14], blur: 5 })
  p.fill(outline, paint(0.3))
  for (let i = 0; i < ribs; i++) {
    // The 0.006 left free on both sides of a rib lets the dark fill of the outline show through as
    // a groove. Tones fall from left to right, with 11 ribs from about 0.74 to 0.42.
    const [a, b, m] = [edge(i / ribs + 0.006), edge((i + 1) / ribs - 0.006), edge((i + 0.5) / ribs, 1.03)]
    const u = (i + 0.5) / ribs
    const tone = 0.76 - u * 0.36
    const rib = `M${at(hub[0] + (u - 0.5) * half * 0.2, hub[1])}L${at(...a)}Q${at(...m)} ${at(...b)}Z`
    p.fill(rib, paint(tone - 0.2))
    p.group({ clip: rib }, () => {
      // The lighter wedge covers the left 62 hundredths of the rib, which leaves its right flank
      // in the darker tone and makes it look round.
      p.fill(
        `M${at(hub[0] + (u - 0.5) * half * 0.2, hub[1])}L${at(...edge(i / ribs))}L${at(...edge((i + 0.62) / ribs, 1.04))}Z`,
        paint(tone + 0.06),
      )
      p.line(`M${at(...hub)}L${at(...edge((i + 0.34) / ribs))}`, paint(tone + 0.3), half * 0.02, {
        opacity: 0.6,
      })
    })
  }
  // The growth rings reuse edge with a smaller k, so they repeat the waves of the rim. They go
  // over all ribs at once and are clipped to the shell.
  p.group({ clip: outline }, () => {
    for (const k of [0.93, 0.78, 0.6]) {
      const ring = Array.from({ length: 41 }, (_, i) => edge(i / 40, k))
      p.line(smooth(ring), paint(1), half * 0.035, { opacity: 0.34 })
      p.line(smooth(ring), paint(0.1), half * 0.014, { opacity: 0.3, move: [0, half * 0.03] })
    }
  })
  blanket(p, outline, [x, rim - high, half, high * 0.46])
  return edge
}

function fish(p: Picture, x: number, y: number, size: number, paint: Ramp) {
  // The cord ends where the body begins. The eye sits near the top and the tail fins end 1.6 sizes
  // down, so the fish hangs by its head: at y = 318 and size 24 it reaches 356.
  p.line(`M${at(x, y - size * 0.5)}V${n(y)}`, linen(0.3), 2.4)
  const body = `M${at(x, y)}C${at(x - size * 0.5, y + size * 0.5)} ${at(x - size * 0.3, y + size)} ${at(x, y + size * 1.2)}L${at(x - size * 0.3, y + size * 1.6)}H${n(x + size * 0.3)}L${at(x, y + size * 1.2)}C${at(x + size * 0.3, y + size)} ${at(x + size * 0.5, y + size * 0.5)} ${at(x, y)}Z`
  p.fill(body, paint(0.4))
  p.fill(blob(x - size * 0.08, y + size * 0.6, size * 0.2, size * 0.42, p.random, 0.04), paint(0.8))
  p.fill(blob(x - size * 0.06, y + size * 0.2, 2.4, 2.4, p.random, 0, 8), '#33404a')
}

function kueche(): Picture {
  const p = new Picture(512, 512, 241)
  const foot = 460
  for (const x of [96, 416])
    beam(p, [x, 250], [x, foot], 20, { ramp: driftwood, tone: x < 200 ? 0.62 : 0.44 })
  clapboard(p, [104, 270, 304, foot - 270], 11, white, 0.56)
  p.fill(
    'M104 262H408V350H104Z',
    p.linear(
      [
        [0, '#3a3c5c', 0.6],
        [0.5, '#5a7088', 0.24],
        [1, '#5a7088', 0],
      ],
      [0, 268],
      [0, 346],
    ),
  )
  pans(p, 258, 314, 140, driftwood)
  for (const [i, x] of [134, 166, 198].entries()) fish(p, x, 318, 24, i === 1 ? coral : azure)
  // The rail is drawn after the fish and covers the cords where they cross it at 312.
  beam(p, [114, 312], [220, 312], 6, { ramp: driftwood, tone: 0.7 })
  oven(p, 168, foot, 56, rock, rock)
  boards(p, [240, 408, 168, 52], 8, sea, { top: 0.56, bottom: 0.42 })
  beam(p, [230, 404], [420, 404], 16, { ramp: driftwood, tone: 0.82 })
  pot(p, 300, 362, 29, coral, '#9fd0cc')
  steam(p, 300, 352, 40)
  // Each centre is raised by the vertical radius, so that every ball rests on 396, the upper edge
  // of the counter beam. For r = 14 the centre is at 384.8 and the half height 11.2.
  p.touches(t => {
    for (const [x, r, paint] of [
      [356, 13, honey],
      [382, 14, coral],
      [404, 10, honey],
    ] as const)
      ball(t, x, 396 - r * 0.8, r, r * 0.8, paint, x)
  })
  scallop(p, [256, 268, 214, 176], coral)
  rooted(
    p,
    [
      [76, 20],
      [438, 20],
    ],
    foot + 3,
  )
  return p
}

/** A boat from its side, the right way up. */
function boat(
  p: Picture,
  [x, rim, half, deep]: readonly [number, number, number, number],
  paint: Ramp,
  rows = 5,
) {
  // Here v = 0 is the open rim and v = 1 the bottom, the reverse of keelUp. Both ends rise with
  // side ** 2, and the left one higher still as the bow; the factor 1 - v takes this back until
  // the bottom is flat. In spiel the rim is at 364 in the middle, near 319 at the bow and near 335
  // at the stern.
  const sheet: Sheet = (u, v) => {
    const left = x - half * lerp(1, 0.6, v ** 1.5)
    const right = x + half * lerp(0.97, 0.72, v ** 1.6)
    const side = u * 2 - 1
    return [
      lerp(left, right, u),
      lerp(rim, rim + deep, v) -
        side ** 2 * deep * 0.3 * (1 - v) -
        (side < 0 ? side ** 4 * deep * 0.16 * (1 - v) : 0),
    ]
  }
  strakes(p, sheet, rows, paint)
  const stripe = band(rimOf(sheet, 0), rimOf(sheet, 0.24))
  surface(p, stripe, [x - half, rim - deep * 0.4, half * 2, deep * 0.7], white, {
    top: 0.88,
    bottom: 0.7,
    side: 0.4,
    touch: [36, 4],
  })
  const edge = smooth(rimOf(sheet, 0))
  p.line(edge, driftwood(0.14), 13, { move: [0, 3] })
  p.line(edge, driftwood(0.6), 11)
  p.line(edge, driftwood(0.96), 3.2, { move: [-1, -3] })
  return sheet
}

function spiel(): Picture {
  const p = new Picture(512, 512, 251)
  const foot = 468
  // Mast, yard and a fat striped sail
  beam(p, [214, 48], [218, 350], 15, { ramp: driftwood, tone: 0.66 })
  p.line('M214 66L78 318M214 66L372 300', linen(0.2), 3)
  const sail = 'M118 108Q214 92 310 108Q338 182 302 258Q214 280 128 258Q92 184 118 108Z'
  p.fill(sail, '#3a3450', { opacity: 0.3, move: [6, 8], blur: 3 })
  surface(p, sail, [92, 92, 246, 186], linen, { top: 0.9, bottom: 0.72, side: 0.34, angle: 0.1 })
  // The stripes are longer than the sail is wide, and a soft shade darkens its right side. The
  // clip keeps both inside the cloth.
  p.group({ clip: sail }, () => {
    for (const y of [128, 188, 246]) p.line(`M80 ${y}Q214 ${y + 22} 350 ${y}`, coral(0.56), 24)
    p.fill('M250 90Q330 180 290 280L360 280V90Z', '#4a3f6a', { opacity: 0.16, blur: 8 })
  })
  beam(p, [104, 106], [324, 106], 12, { ramp: driftwood, tone: 0.72 })
  p.fill('M216 46Q244 36 268 50Q246 58 240 68L216 70Z', coral(0.6))
  p.fill('M216 46Q240 38 258 48L216 56Z', coral(0.84))
  slide(p, [326, 342], [458, 450], sea, honey)
  beam(p, [420, 412], [424, foot], 12, { ramp: driftwood, tone: 0.5 })
  // The cabin at the stern, then the hull
  clapboard(p, [252, 282, 92, 76], 5, white, 0.7)
  p.fill(arched([284, 300, 32, 58]), '#3d3342')
  beam(p, [240, 282], [356, 282], 15, { ramp: sea, tone: 0.5 })
  // The railing posts end at 360, below the rim of the hull on this side. The hull follows after
  // them and hides their feet, as it does with the lower edge of the cabin.
  for (let i = 0; i < 6; i++) beam(p, [86 + i * 27, 322], [88 + i * 27, 360], 7, { ramp: white, tone: 0.86 })
  beam(p, [74, 320], [236, 322], 8, { ramp: driftwood, tone: 0.84 })
  boat(p, [204, 364, 158, 98], sea, 5)
  porthole(p, 142, 412, 14)
  porthole(p, 202, 416, 14)
  porthole(p, 262, 412, 14)
  lifeRing(p, 60, 428, 18)
  bunting(p, [222, 86], [352, 280], 5)
  rooted(
    p,
    [
      [84, 17],
      [330, 15],
    ],
    foot,
  )
  return p
}

function brunnen(): Picture {
  const p = new Picture(512, 512, 261)
  const foot = 458
  // A giant shell pours fresh water into a ring of beach stones
  scallop(p, [256, 336, 142, 206], rose, 9)
  // The jets are painted twice. These first ones fan out from the middle, and the pool covers
  // their lower part; the jet at 226 drifts to 214.
  for (const [x, w] of [
    [226, 13],
    [256, 20],
    [288, 12],
  ]) {
    p.line(`M${x} 292Q${x + (x - 256) * 0.3} 330 ${x + (x - 256) * 0.4} 372`, aqua(0.6), w, { opacity: 0.9 })
    p.line(`M${x - 2} 292Q${x - 2 + (x - 256) * 0.3} 330 ${x - 2 + (x - 256) * 0.4} 368`, aqua(1), w * 0.36, {
      opacity: 0.85,
    })
  }
  p.fill(blob(256, 362, 154, 36, p.random, 0.01, 16), rock(0.26))
  p.fill(blob(256, 367, 134, 27, p.random, 0.01, 16), '#3d7f90')
  p.fill(blob(250, 371, 104, 17, p.random, 0.03, 14), aqua(0.56))
  // Now the water in front of the basin's back edge, from 306 into the pool. It spreads only half
  // as much, and a pale patch of foam hides the blunt end of each jet.
  for (const [x, w] of [
    [230, 13],
    [256, 20],
    [284, 12],
  ]) {
    p.line(`M${x} 306L${x + (x - 256) * 0.2} 366`, aqua(0.66), w)
    p.line(`M${x - 2} 306L${x - 2 + (x - 256) * 0.2} 362`, aqua(1), w * 0.36)
    p.fill(blob(x, 370, w * 1.3, 5, p.random, 0.06, 10), '#fbfff6', { opacity: 0.85 })
  }
  const front = `M100 362Q256 424 412 362L400 ${foot - 14}Q256 ${foot + 34} 112 ${foot - 14}Z`
  p.fill(front, rock(0.1))
  p.group({ clip: front }, () => {
    // Odd rows shift by half a stone so that joints do not stand above each other. The term 1 - u
    // * u lowers the middle by 30 to follow the round front. Stones at the ends stick out and are
    // cut by the clip, and the dark fill below shows as mortar.
    for (let row = 0; row < 4; row++)
      stones(
        p,
        Array.from({ length: 9 }, (_, i) => {
          const u = ((i + (row % 2) * 0.5) / 8.4) * 2 - 1
          return [
            256 + u * 158 - 22,
            360 + row * 27 + (1 - u * u) * 30,
            43 - Math.abs(u) * 6,
            30,
            0.14 - u * 0.18,
          ] as const
        }),
        rock,
      )
  })
  // The last ring of stones lies over the upper edge of the front. It bends by nearly the same
  // amount, 31 in the middle, and so hides the seam between wall and water.
  stones(
    p,
    Array.from({ length: 9 }, (_, i) => {
      const u = (i / 8) * 2 - 1
      return [256 + u * 144 - 22, 350 + (1 - u * u) * 31, 45, 22, 0.26 - u * 0.12] as const
    }),
    rock,
  )
  p.touches(t => {
    for (const [x, y, r] of [
      [148, 372, 15],
      [352, 376, 13],
    ]) {
      t.add(0, coral(0.25), star(x + 1.5, y + 2.5, r))
      t.add(1, coral(0.6), star(x, y, r))
      t.add(2, coral(0.88), star(x - 1, y - 1, r * 0.5))
    }
  })
  rooted(
    p,
    [
      [104, 19],
      [410, 20],
    ],
    foot + 5,
  )
  return p
}

function werk(): Picture {
  const p = new Picture(512, 512, 271)
  const foot = 460
  // A sail, stretched over poles, keeps the sun off the boat builder
  clapboard(p, [112, 236, 286, 190], 11, driftwood, 0.5)
  p.fill('M112 236H398V420H112Z', '#3a3450', { opacity: 0.22 })
  tools(p, 150, 294, 0.9)
  // The awning widens from 150 to 214 on each side towards the front. At the front edge its
  // corners are pulled up to 222 while the middle sags to 272, as cloth does between two poles.
  const sheet: Sheet = (u, v) => {
    const side = u * 2 - 1
    return [
      256 + side * lerp(150, 214, v),
      lerp(132, 250, v) - Math.abs(side) ** 3 * 20 * (v * 2 - 0.6) + (1 - side * side) * 22 * v,
    ]
  }
  for (const [x, tone] of [
    [62, 0.66],
    [450, 0.5],
  ])
    beam(p, [x, 216], [x < 200 ? x + 8 : x - 8, foot], 15, { ramp: driftwood, tone })
  // Only the front fifth of the cloth throws this shadow, 22 lower. It must come before the
  // strips, or it would darken the awning itself.
  p.fill(band(rimOf(sheet, 0.8), rimOf(sheet, 1)), '#322c48', { opacity: 0.45, move: [4, 22], blur: 7 })
  // Each strip ends exactly where the next one starts, so there are no gaps. At the front the
  // middle of its three points drops by 13, which gives the edge its hanging scallops. Strips
  // alternate in colour and grow darker to the right.
  for (let i = 0; i < 8; i++) {
    const piece = band(
      [0, 0.5, 1].map(k => sheet((i + k) / 8, 0)),
      [0, 0.5, 1].map(k => {
        const [x, y] = sheet((i + k) / 8, 1)
        return [x, y + (k === 0.5 ? 13 : 0)] as const
      }),
    )
    surface(p, piece, [40 + i * 54, 130, 56, 150], i % 2 ? white : sea, {
      top: 0.86 - i * 0.03,
      bottom: 0.6 - i * 0.02,
      angle: Math.PI / 2,
      touch: [40, 5],
      side: 0.1,
    })
  }
  p.line(smooth(rimOf(sheet, 0.01)), driftwood(0.6), 11)
  rope(
    p,
    [
      [42, 236],
      [28, 300],
      [34, foot - 4],
    ],
    4,
  )
  rope(
    p,
    [
      [470, 236],
      [484, 300],
      [478, foot - 4],
    ],
    4,
  )
  // The new boat on its trestles
  for (const x of [176, 334]) {
    // The legs lean together, from 22 beside the middle at the ground to 2 at a height of 396. The
    // hull drawn next reaches down to 424 and covers their tops.
    beam(p, [x - 22, foot], [x - 2, 396], 12, { ramp: driftwood, tone: 0.56 })
    beam(p, [x + 22, foot], [x + 2, 396], 12, { ramp: driftwood, tone: 0.44 })
  }
  boat(p, [254, 362, 148, 62], coral, 4)
  turnedBrush(p, 408, foot)
  rooted(
    p,
    [
      [62, 17],
      [452, 16],
    ],
    foot + 3,
  )
  return p
}

/** A pot of paint with its brush. */
function turnedBrush(p: Picture, x: number, foot: number) {
  // The brush goes first, as its lower end starts at the height of the pot and should disappear
  // behind it.
  beam(p, [x + 4, foot - 34], [x + 16, foot - 74], 7, { ramp: honey, tone: 0.6 })
  pot(p, x, foot - 34, 19, iron, coral(0.6))
}

/** Under a boat there is always a dry place: each level has a bigger one. */
const lager = (level: number) => (): Picture => {
  const p = new Picture(512, 512, 280 + level)
  const foot = 460
  // These tables are read by level, so entry 0 is only a filler, and a level above 4 would give
  // undefined and then NaN in the coordinates. Level 3, for example, has half 174, its rim at 308
  // and a roof 124 high.
  const half = [0, 136, 154, 174, 188][level]
  const x = level === 4 ? 238 : 256
  const rim = foot - [0, 92, 128, 152, 172][level]
  const high = [0, 92, 108, 124, 136][level]
  const paint = [coral, coral, sea, sea, sea][level]
  // The largest store gets a small boathouse on its right. The main hull stands 18 further left to
  // make room, and it is painted later so that it overlaps the annex.
  if (level === 4) {
    clapboard(p, [370, 356, 92, 104], 6, coral, 0.6)
    keelUp(p, [418, 356, 62, 62], coral)
  }
  // The wall starts 14 above the rim, so the roof drawn over it leaves no gap. It is also narrower
  // than the hull, 0.78 of its half width, which lets the roof overhang.
  const wall = [x - half * 0.78, rim - 14, half * 1.56, foot - rim + 14] as const
  // Level 1 is just a roof on two posts with its goods in the open. From level 2 on there is a
  // wall with a double door, from level 3 on also portholes.
  if (level === 1) {
    for (const side of [-1, 1])
      beam(p, [x + side * half * 0.72, rim - 6], [x + side * half * 0.76, foot], 17, {
        ramp: driftwood,
        tone: 0.56 - side * 0.1,
      })
    p.fill(`M${at(wall[0] + 8, rim - 10)}h${n(wall[2] - 16)}V${foot - 2}h${n(16 - wall[2])}z`, '#4a4358', {
      opacity: 0.85,
    })
    crate(p, x - 86, foot, 54, driftwood)
    crate(p, x - 26, foot, 54, driftwood, 0.58)
    crate(p, x - 58, foot - 44, 46, driftwood, 0.76)
    barrel(p, x + 66, foot, 38, straw)
  } else {
    clapboard(p, wall, 6 + level * 2, white, 0.7)
    const [w, h] = [88 + level * 8, (foot - rim) * 0.78]
    boards(p, [x - w / 2, foot - h, w, h], 8, paint, { top: 0.56, bottom: 0.46 })
    for (const side of [-1, 1]) {
      // a lies at the middle of the door and b at the outer edge, so on the left leaf a is the
      // larger one. Min and max let the crossbars run from left to right on both leaves, while the
      // diagonals stay mirrored.
      const [a, b] = [x + side * 6, x + side * (w / 2 - 5)]
      for (const y of [foot - h + 8, foot - 9])
        beam(p, [Math.min(a, b), y], [Math.max(a, b), y], 9, { ramp: white, tone: 0.84 })
      beam(p, [a, foot - 12], [b, foot - h + 12], 8, { ramp: white, tone: 0.8 })
    }
    p.line(`M${x} ${n(foot - h)}V${foot}`, paint(0.1), 3.4)
    p.fill(
      `M${at(wall[0], rim)}h${n(wall[2])}v54h${n(-wall[2])}z`,
      p.linear(
        [
          [0, '#3a3c5c', 0.55],
          [1, '#5a7088', 0],
        ],
        [0, rim],
        [0, rim + 54],
      ),
    )
    if (level > 2)
      for (const side of [-1, 1]) porthole(p, x + side * half * 0.6, foot - (foot - rim) * 0.5, 15)
  }
  // The roof follows wall and door and covers their upper ends; its own porthole has to wait until
  // after this call.
  keelUp(p, [x, rim, half, high], paint)
  if (level > 2) porthole(p, x, rim - high * 0.5, 17 + level)
  if (level > 1) {
    barrel(p, x - half * 0.88, foot + 3, 36, straw)
    crate(p, x + half * 0.62, foot + 4, 42, driftwood)
  }
  // A net hangs to dry
  if (level === 2) {
    const [nx, ny] = [x + half * 0.5, rim + 16]
    p.group({ clip: `M${at(nx, ny)}q26 12 52 0l-8 56q-18 14 -34 0z` }, () => {
      // Each strand moves 70 sideways on its way down. The starts therefore reach from 72 left of
      // the net's corner to 99 right of it, although the net is only 52 wide; otherwise its lower
      // parts would have no mesh. The clip gives it its shape.
      for (let i = -8; i < 12; i++)
        p.line(`M${at(nx + i * 9, ny - 6)}l70 90M${at(nx + i * 9, ny - 6)}l-70 90`, honey(0.36), 1.8)
    })
  }
  rooted(
    p,
    [
      [52, 16],
      [464, 16],
    ],
    foot + 4,
  )
  return p
}

/** An old rowing boat has become a garden. */
function beet(): Picture {
  const p = new Picture(512, 512, 291)
  const foot = 452
  // The garden is layered like a real boat: the far side, then the soil, then the plants, and at
  // last the near side of the hull.
  const back = 'M56 332Q256 372 452 336L430 366Q256 390 80 364Z'
  p.fill(back, driftwood(0.3))
  p.fill('M72 346Q256 318 440 348L424 386Q256 402 90 384Z', soil(0.4))
  p.touches(t => {
    // Three kinds of plants take turns along the boat. Each one has four layer numbers from i * 4
    // upwards, and its parts stay below the next multiple of 4, so neighbours do not mix. Another
    // part for a plant must keep to that range.
    for (let i = 0; i < 8; i++) {
      const x = 104 + i * 43
      const y = 372 + Math.sin(i * 2) * 5
      if (i % 3 === 0) {
        for (let k = -3; k < 4; k++)
          frond(t, x, y, -Math.PI / 2 + k * 0.3, 66 - Math.abs(k) * 6, {
            ramp: green,
            depth: i * 4,
            tone: 0.6,
          })
        ball(t, x - 9, y - 12, 11, 11, carrot, i * 4 + 2)
        ball(t, x + 10, y - 9, 10, 10, honey, i * 4 + 3)
      } else if (i % 3 === 1) {
        for (let k = -2; k < 3; k++) {
          const a = -Math.PI / 2 + k * 0.42
          t.add(
            i * 4,
            green(0.5 - k * 0.06),
            `M${at(x - 5, y)}Q${at(x + Math.cos(a) * 40 - 9, y + Math.sin(a) * 34)} ${at(x + Math.cos(a) * 56, y + Math.sin(a) * 56)}Q${at(x + Math.cos(a) * 40 + 9, y + Math.sin(a) * 34)} ${at(x + 5, y)}Z`,
          )
        }
        t.add(i * 4 + 1, rose(0.7), blob(x, y - 50, 11, 9, t.random, 0.08, 8))
        t.add(i * 4 + 2, honey(0.9), blob(x - 1, y - 52, 4, 4, t.random, 0.05, 8))
      } else {
        // Three blobs shrink, grow lighter and move up, which makes a round head. The small
        // fraction added to the layer rises as r falls, so the smallest lies on top.
        for (const [r, tone] of [
          [25, 0.32],
          [19, 0.54],
          [12, 0.8],
        ])
          t.add(
            i * 4 + (26 - r) * 0.01,
            sage(tone),
            blob(x, y - 14 - (26 - r) * 0.3, r, r * 0.8, t.random, 0.12, 11),
          )
      }
    }
  })
  // The near side comes after the plants and covers the lower edge of the soil, so that they seem
  // to grow inside the boat.
  boat(p, [254, 388, 210, 66], sea, 4)
  stones(
    p,
    [
      [118, 442, 38, 18],
      [352, 442, 40, 18],
    ],
    stone,
  )
  rope(
    p,
    [
      [50, 372],
      [34, 404],
      [42, 446],
      [70, 452],
    ],
    5,
  )
  rooted(
    p,
    [
      [84, 17],
      [428, 17],
    ],
    foot + 4,
  )
  return p
}

/** In the cove people live under old boats, in shells and on ships that sail no more. */
export const bucht = { haus, shop, kueche, spiel, brunnen, werk, beet, lager: [1, 2, 3, 4].map(lager) }
