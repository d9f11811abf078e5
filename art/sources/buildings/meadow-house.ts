/*
 * Paints one cottage, 512 by 483, from the back to the front. Both roofs are described by
 * functions that turn a place on the roof, u and v from 0 to 1, into a point of the picture;
 * outlines, tiles, ridge and moss ask the same function and so keep to the same curves.
 * meadowHouse sets the order: chimney, wall and windows, the shade under the eaves, the main roof,
 * then the gable and the door in front of it, and plants last. Moving a step changes what is
 * hidden.
 */
import {
  beam,
  blob,
  boards,
  bush,
  climber,
  course,
  door,
  flower,
  lerp,
  masonry,
  n,
  Picture,
  type Point,
  pane,
  plaster,
  roofOutline,
  roofTile,
  rose,
  rosette,
  type Stone,
  shingles,
  smooth,
  stone,
  stones,
  surface,
  tuft,
  wood,
  worlds,
} from '../../kit'
import { entrance } from './fittings'

const { leaf } = worlds.meadow
const shade = '#4a3f5c'
/** The door leaf: the game cuts it out of the picture exactly here. */
const LEAF = [209, 298, 95, 143] as const
/**
 * This is the middle of LEAF, 209 + 95 / 2, typed in by hand. The gable roof is built around it
 * and the heart on the door repeats it in its path, so a door that moves sideways has to take
 * these along.
 */
const CENTRE = 256.5

/** The big roof: a soft saddle that sags a little and flares at its ends. */
const roof = (u: number, v: number): Point => {
  // The exponent below 1 spreads the sides quickly near the ridge: halfway down, the left edge is
  // already at 61.5 on its way from 112 to 24. A negative v would give NaN here.
  const x = lerp(lerp(112, 24, v ** 0.8), lerp(402, 490, v ** 0.8), u)
  const sag = Math.sin(u * Math.PI)
  // The middle sinks while the ends curl up towards the eaves. At v = 1 the middle lies at 264 + 5
  // = 269 and the corners at 264 - 13 = 251.
  return [x, lerp(62, 264, v ** 0.92) + sag * lerp(9, 5, v) - (1 - sag) ** 3 * 13 * v]
}

/**
 * The shaft runs down to 148, far below the ridge, because the roof is painted over it later and
 * needs something to cover.
 */
function chimney(p: Picture) {
  masonry(p, [364, 44, 50, 104], 6, 3)
  stones(p, [
    [357, 32, 22, 14, 0.16],
    [377, 31, 24, 14, 0.08],
    [399, 32, 22, 14, 0],
  ])
}

function sideWindow(p: Picture, x: number, lit: number) {
  for (const side of [-1, 1]) {
    // The shutters begin at x - 24 and x + 54. Being 20 wide, they leave a gap of 4 on both sides
    // of the 50 wide pane.
    const left = x + 15 + side * 39
    boards(p, [left, 302, 20, 66], 3, door, { top: lit, bottom: lit - 0.1 })
    p.line(`M${left + 3} 318.500h14M${left + 3} 352h14`, door(0.16), 2.6, { opacity: 0.5 })
  }
  pane(p, [x, 302, 50, 62])
}

function flowerBox(p: Picture, x: number) {
  beam(p, [x, 383], [x + 66, 383], 15)
  p.touches(t => {
    const { random } = t
    for (let i = 0; i < 13; i++)
      t.add(
        i,
        leaf(random.between(0.3, 0.65)),
        rosette(x + 2 + i * 5.2, 375 + random.wobble(3), 7, random, 6),
      )
    // Flower depths start at 20, above the leaves, which end at 12. One pink is listed twice to
    // make it come up more often.
    for (let i = 0; i < 12; i++) {
      const petal = random.pick(['#e98f87', '#f6b7a6', '#fff1dc', '#e98f87'])
      flower(t, x + 3 + random() * 60, 371 + random.wobble(5), 4.4, [petal, '#f7d27c'], 20 + i)
    }
  })
}

function mainRoof(p: Picture) {
  const outline = roofOutline(roof)
  // A dark ground under the shingles shows through wherever they leave a gap.
  p.fill(outline, roofTile(0.12))
  shingles(p, roof, 11, 17, roofTile, { tone: (u, v) => 0.74 - u * 0.36 - v * 0.06 })
  const ridge = Array.from({ length: 11 }, (_, i): Stone => {
    // Dividing by 11 and not by 10 stops the last stone at x = 380, so that its own width of 33
    // brings the ridge to its end. The height is read from roof, which lets the stones follow the
    // sag.
    const x = lerp(104, 408, i / 11)
    return [x - 2, roof(i / 11, 0)[1] - 9, 33, 21, 0.1 - i * 0.022]
  })
  stones(p, ridge, roofTile)
  p.fill(
    outline,
    p.radial(
      [
        [0, '#ffe2b0', 0.34],
        [1, '#ffe2b0', 0],
      ],
      [150, 90],
      190,
    ),
  )
  p.fill(
    outline,
    p.linear(
      [
        [0.45, '#4a3566', 0],
        [1, '#4a3566', 0.26],
      ],
      [100, 60],
      [490, 230],
    ),
  )
  p.touches(t => {
    const { random } = t
    for (const [u, v, count, spread] of [
      [0.07, 0.96, 34, 0.05],
      [0.95, 0.95, 26, 0.035],
    ])
      for (let i = 0; i < count; i++) {
        // Moss is scattered in u and v and only then placed by roof, so it follows the curve of
        // the eaves. The limits keep it from growing past the edge of the tiles.
        const [x, y] = roof(
          Math.min(0.99, Math.max(0.01, u + random.wobble(spread))),
          Math.min(1, v + random.wobble(0.03)),
        )
        t.add(
          i,
          worlds.meadow.ground(0.52 + random.wobble(0.14)),
          rosette(x, y, random.between(2.5, 5), random, 6),
        )
      }
  })
}

/** One flank of the small roof over the door: `side` -1 left, 1 right. */
function gableFlank(p: Picture, side: number) {
  // v runs from the peak to the eaves and u across the strip, which is 30 wide; u = 0 is its lower
  // edge. The x at v = 0 lies 2 beyond the centre, so the two flanks overlap at the peak. Over the
  // last fifth the slope is lifted by up to 5.2, which makes the foot flare.
  const flank = (u: number, v: number): Point => {
    const x = CENTRE + side * lerp(-2, 116, v ** 0.95)
    const y = lerp(126, 280, v ** 1.12) - Math.max(0, v - 0.8) * 26
    return [x + side * 0.66 * (u - 0.5) * 30, y - 0.75 * (u - 0.5) * 30]
  }
  const rim = (u: number, down = 0) =>
    Array.from({ length: 9 }, (_, i): Point => [flank(u, i / 8)[0], flank(u, i / 8)[1] + down])
  p.fill(smooth([...rim(0), ...rim(1).reverse()], true, 9), roofTile(0.1))
  p.touches(t => {
    const rows = 11
    // Rows go on from the eaves upwards with growing depth. A tile is one and a half rows long, so
    // its end lies over the row below.
    for (let i = rows - 1; i >= 0; i--) {
      const [a, b] = [flank(0, i / rows), flank(1, i / rows)]
      const [d, c] = [flank(1, (i + 1.5) / rows), flank(0, (i + 1.5) / rows)]
      const tile = (down: number) =>
        `M${n(a[0])} ${n(a[1])}L${n(b[0])} ${n(b[1])}Q${n(d[0])} ${n(d[1] + down)} ${n((d[0] + c[0]) / 2)} ${n((d[1] + c[1]) / 2 + down)}Q${n(c[0])} ${n(c[1] + down)} ${n(a[0])} ${n(a[1])}Z`
      const tone = (side < 0 ? 0.78 : 0.5) + t.random.wobble(0.07)
      // The dark copy, 3 lower, shows as the shadow under the tile. The step of 0.2 lifts the tile
      // above its own shadow but keeps it below the next row.
      t.add(rows - i, roofTile(tone - 0.36), tile(3))
      t.add(rows - i + 0.2, roofTile(tone), tile(0))
    }
  })
  p.line(smooth(rim(0, 3)), wood(side < 0 ? 0.3 : 0.2), 8)
  p.line(smooth(rim(0, 1.6)), wood(side < 0 ? 0.78 : 0.55), 3.6)
}

function gable(p: Picture) {
  // These shadows fall to the right on the wall and roof behind, so they must be painted before
  // the gable itself.
  p.fill('M352 262Q306 196 262 150L300 150Q350 210 398 266Z', shade, { opacity: 0.26, blur: 3 })
  p.fill('M346 280h16v170h-16z', shade, { opacity: 0.22, blur: 3 })
  surface(
    p,
    'M166 452V262Q210 196 256 150Q302 196 346 262V452Q256 457 166 452Z',
    [166, 150, 180, 304],
    plaster,
    {
      top: 0.66,
      bottom: 0.84,
      touches: 260,
      angle: 0.5,
      amount: 0.09,
      opacity: 0.45,
      side: 0.22,
    },
  )
  masonry(p, [165, 418, 44, 37], 2, 2)
  masonry(p, [305, 418, 42, 37], 2, 2)
  for (const [a, b, c, d, w] of [
    [173, 262, 174, 420, 13],
    [339, 262, 338, 420, 13],
    [172, 268, 340, 268, 13],
    [214, 262, 226, 206, 8],
    [298, 262, 287, 206, 8],
  ])
    beam(p, [a, b], [c, d], w, { tone: a > CENTRE ? 0.38 : 0.5 })
  pane(p, [240, 210, 32, 32], { round: true, sill: false })
  p.fill('M170 262Q212 196 256 150Q300 196 342 262L330 262Q290 210 256 184Q222 210 182 262Z', shade, {
    opacity: 0.3,
  })
  // The left flank comes second and covers the right one at the peak; the two blobs below then cap
  // the joint.
  gableFlank(p, 1)
  gableFlank(p, -1)
  p.fill(blob(256, 118, 11, 13, p.random, 0.04), roofTile(0.72))
  p.fill(blob(253, 114, 5, 5, p.random, 0.04), roofTile(0.98), { opacity: 0.7 })
}

function frontDoor(p: Picture) {
  entrance(p, LEAF, door, stone)
  // The dark heart is a little larger than the pale one that follows and remains visible as its
  // rim.
  p.fill(
    'M256.500 349C238 336 241 318 250 319Q255 320 256.500 325Q258 320 263 319C272 318 275 336 256.500 349Z',
    '#2a474c',
  )
  p.fill(
    'M256.500 345.500C242 335 244 321.500 250 322Q255 323 256.500 329Q258 323 263 322C269 321.500 271 335 256.500 345.500Z',
    '#f6dfa0',
  )
  p.fill('M246 327q3 -4 6 -2l-5 8z', '#fffbe4', { opacity: 0.8 })
}

/** The cottage of the home meadow: a deep tiled roof, a gable over the door, roses and flower boxes. */
export function meadowHouse(): Picture {
  const p = new Picture(512, 483, 8)
  chimney(p)

  surface(p, 'M66 250H446L442 452Q256 458 72 452Z', [66, 250, 380, 205], plaster, {
    top: 0.55,
    bottom: 0.78,
    touches: 260,
    touch: [34, 6],
    angle: 0.5,
    amount: 0.1,
    opacity: 0.45,
    side: 0.3,
  })
  p.fill('M69 417H443L442 454H72Z', stone(0.1))
  // The lower course comes first. The upper one is inset by 2 on both sides and has one stone
  // fewer, which keeps the joints from lining up.
  for (const [row, count] of [13, 12].entries())
    stones(p, course(p.random, [68 + row * 2, 436 - row * 17, 376 - row * 4, 19], count))
  for (const [a, b, c, d, w] of [
    [76, 256, 78, 420, 15],
    [436, 256, 433, 420, 15],
    [70, 268, 442, 268, 14],
    [84, 330, 100, 276, 9],
    [428, 330, 414, 276, 9],
  ])
    beam(p, [a, b], [c, d], w, { tone: a > 300 ? 0.34 : 0.46 })
  sideWindow(p, 106, 0.6)
  sideWindow(p, 356, 0.48)
  // The shade must follow the timbers and windows to darken them too, but come before the roof,
  // which has to stay bright.
  p.fill(
    'M66 250H446V330H66Z',
    p.linear(
      [
        [0, shade, 0.55],
        [0.4, shade, 0.25],
        [1, shade, 0],
      ],
      [0, 252],
      [0, 326],
    ),
  )

  mainRoof(p)
  gable(p)
  frontDoor(p)
  // The steps are two stones, the upper one narrower; the lower one is painted second and overlaps
  // its foot.
  stones(p, [[186, 442, 140, 16, 0.16]])
  stones(p, [[170, 451, 172, 15, 0.06]])
  flowerBox(p, 98)
  flowerBox(p, 348)

  // Roses on the sunny corner; bushes and grass root the house in the ground
  p.touches(t => {
    // The stem climbs from 446 to about 254, swaying by 9 and drifting to the right as it rises.
    const stem = Array.from({ length: 46 }, (_, i): Point => {
      const v = i / 46
      return [60 + Math.sin(v * 7) * 9 + v * v * 10, 446 - v * 196]
    })
    climber(t, stem, 13, { bloom: rose })
    bush(t, 92, 453, 26, { depth: 200, leaf: 7 })
    bush(t, 424, 453, 30, { depth: 240, leaf: 7, tone: -0.06 })
    bush(t, 372, 456, 17, { depth: 280, leaf: 6 })
    for (let i = 0; i < 30; i++)
      tuft(t, t.random.between(40, 470), 463 + t.random.wobble(1), t.random.between(8, 15), { depth: 400 })
  })
  return p
}
