/*
 * Paints a shop and a kitchen as 512 by 512 pictures in the look that the given style supplies.
 * Calling shop or kitchen with a style only returns a function; the picture is built when that
 * function runs. Paint goes on from back to front, so the order of calls decides what hides what:
 * wall and interior come first, then the roof, then whatever stands before it, and the ground
 * last. The helpers awning, goods and oven add their part to the picture they are handed.
 */
import {
  at,
  ball,
  beam,
  berry,
  boards,
  brass,
  carrot,
  honey,
  hoop,
  iron,
  linen,
  masonry,
  mouth,
  n,
  Picture,
  type Ramp,
  rose,
  sage,
  snow,
  surface,
  turned,
} from '../../kit'
import {
  chimney,
  ground,
  lantern,
  paintRoof,
  paintWall,
  type Roof,
  type Style,
  saddle,
  signBoard,
  underEaves,
} from './style'

/** A striped awning with scallops between two heights. */
function awning(p: Picture, style: Style, x: number, y: number, w: number, h: number) {
  // Even stripes take the cloth of the style and odd ones linen, so an odd count gives both outer
  // stripes the cloth.
  const stripes = 9
  const wide = w / stripes
  p.fill(`M${at(x + 4, y + h)}h${n(w - 8)}v26h${n(8 - w)}z`, '#352e4c', { opacity: 0.34, blur: 4 })
  for (let i = 0; i < stripes; i++) {
    const ramp = i % 2 ? linen : style.cloth
    // The upper edge is drawn in by 12 on both sides while the lower one keeps the full width:
    // with w at 328 a stripe is 33.8 wide above and 36.4 below.
    const inset = (u: number) => x + 12 + u * (w - 24)
    const left = x + i * wide
    const shape = `M${at(inset(i / stripes), y)}L${at(inset((i + 1) / stripes), y)}L${at(left + wide, y + h)}Q${at(left + wide / 2, y + h + wide * 0.62)} ${at(left, y + h)}Z`
    // The scallop's control point hangs 0.62 of a stripe below the edge, and a quadratic curve
    // gets half that far, 11.3 for a stripe of 36.4. The box allows 0.4 of a stripe, 14.6, and so
    // takes in the whole curve.
    surface(p, shape, [left, y, wide, h + wide * 0.4], ramp, {
      top: 0.8 - i * 0.025,
      bottom: 0.54 - i * 0.015,
      angle: Math.PI / 2,
      touch: [h * 0.4, 4],
      side: 0.1,
    })
  }
  if (style.world === 'dorf') p.line(`M${at(x + 16, y)}h${n(w - 32)}`, snow(0.96), 10)
}

/** Fruit and jars on a shelf of the counter. */
function goods(p: Picture, x: number, y: number, w: number) {
  const fruit: Ramp[] = [berry, honey, carrot, sage, rose]
  p.touches(t => {
    for (let i = 0; i < w / 17; i++) {
      // Halving the index sets the fruit out in pairs of one kind, and the five kinds repeat after
      // ten. The bottoms sink a little below y, so the counter beam has to be painted afterwards
      // to cover them.
      const r = t.random.between(8, 11)
      ball(t, x + 9 + i * 17, y - r * 0.8, r, r * 0.95, fruit[Math.floor(i / 2) % fruit.length], i * 2)
    }
  })
}

/** The little shop: an awning over a counter full of good things, and a board for its name. */
export const shop = (style: Style) => (): Picture => {
  const p = new Picture(512, 512, 31)
  const foot = 462
  const roof = saddle(style, 256, 132, 268, 208)
  if (style.world === 'meadow') chimney(p, style, [350, 104, 38, 80])
  paintWall(p, style, [84, 244, 344, foot - 244])
  p.fill(`M124 306H388V392H124Z`, '#3d3342')
  p.fill(`M124 306H388V392H124Z`, '#e0a45c', { opacity: 0.3 })
  // The jars end at shelf - 4, the upper edge of the shelf beam, and leave a gap from 204 to 312
  // for the lantern. Ramps are matched to positions by index, so both lists need the same length.
  const shelf = 362
  beam(p, [124, shelf], [388, shelf], 7, { ramp: style.timber, tone: 0.4 })
  for (const [i, x] of [146, 176, 204, 312, 340, 368].entries())
    turned(
      p,
      x,
      [
        [shelf - 28, 7],
        [shelf - 21, 10],
        [shelf - 4, 10],
      ],
      [berry, honey, sage, rose, honey, berry][i],
    )
  lantern(p, 256, 334, 26)
  underEaves(p, style, [86, 262, 340, 60])
  paintRoof(p, style, roof, 8, 14)
  awning(p, style, 92, 272, 328, 38)
  boards(p, [104, 402, 304, 58], 13, style.timber, { top: 0.62, bottom: 0.5 })
  goods(p, 122, 394, 268)
  beam(p, [94, 396], [418, 396], 15, { ramp: style.timber, tone: 0.68 })
  // The highest place for the sign depends on the roof of the world. style.sign then slides it
  // from there (0) down to 480 (1): in the meadow 0.5 gives 93 + 193.5 = 286.5.
  const top = { meadow: 93, lichtung: 116, bucht: 118, dorf: 94, insel: 74 }[style.world]
  signBoard(p, 256, top + style.sign * (480 - top), 164, 50)
  ground(
    p,
    style,
    [
      [92, 24],
      [420, 26],
    ],
    foot + 4,
  )
  return p
}

/** The dome of an oven with its fire. */
function oven(p: Picture, style: Style, x: number, foot: number, r: number) {
  masonry(p, [x - r * 1.05, foot - r * 0.8, r * 2.1, r * 0.8], 3, 5, style.base)
  // The dome starts 0.02 r below the top of the masonry, so no gap shows between them.
  const y = foot - r * 0.78
  const dome = `M${at(x - r, y)}C${at(x - r, y - r * 1.3)} ${at(x + r, y - r * 1.3)} ${at(x + r, y)}Z`
  surface(p, dome, [x - r, y - r, r * 2, r], style.wall, { top: 0.86, bottom: 0.5, side: 0.4, angle: 0.4 })
  const hole = (k: number) =>
    `M${at(x - r * 0.5 * k, y)}C${at(x - r * 0.5 * k, y - r * 0.82 * k)} ${at(x + r * 0.5 * k, y - r * 0.82 * k)} ${at(x + r * 0.5 * k, y)}Z`
  // The arch is stroked slightly larger than the hole, and the dark fill then covers the inner
  // part of the stroke, which leaves a clean rim.
  p.line(hole(1.08), style.base(0.5), r * 0.17)
  p.fill(hole(1), '#3a2930')
  p.glow(x, y - r * 0.12, r * 0.62, r * 0.5, '#ffb45c', 0.95)
  p.fill(
    `M${at(x - r * 0.26, y)}q${n(r * 0.05)} ${n(-r * 0.3)} ${n(r * 0.2)} ${n(-r * 0.42)}q${n(r * 0.04)} ${n(r * 0.16)} ${n(r * 0.14)} ${n(r * 0.1)}q${n(r * 0.2)} ${n(r * 0.2)} ${n(r * 0.1)} ${n(r * 0.32)}z`,
    '#f6a04c',
  )
  p.fill(
    `M${at(x - r * 0.1, y)}q0 ${n(-r * 0.2)} ${n(r * 0.14)} ${n(-r * 0.24)}q${n(r * 0.14)} ${n(r * 0.14)} ${n(r * 0.04)} ${n(r * 0.24)}z`,
    '#ffe6a0',
  )
}

/** The open kitchen: an oven, a pot and a counter under one roof. */
export const kitchen = (style: Style) => (): Picture => {
  const p = new Picture(512, 512, 41)
  const foot = 460
  const roof: Roof = saddle(style, 256, 138, 262, 214)
  chimney(p, style, [118, 84, 46, 110])
  p.fill('M92 250H420V440H92Z', '#5a4a58')
  paintWall(p, style, [92, 250, 328, 186])
  underEaves(p, style, [92, 256, 328, 110])
  beam(p, [262, 322], [414, 322], 7, { ramp: style.timber, tone: 0.4 })
  // Pans hang at two heights and in three sizes; the handle stops at y - r, the upper edge of the
  // pan, for instance 346 - 13 = 333.
  for (const [i, x] of [284, 318, 352, 386].entries()) {
    const [y, r] = [346 + (i % 2) * 4, 13 - (i % 3)]
    p.line(`M${at(x, 324)}V${n(y - r)}`, iron(0.3), 3)
    p.touches(t => ball(t, x, y, r, r, i % 2 ? brass : iron))
  }
  oven(p, style, 166, foot, 66)
  boards(p, [252, 404, 168, 56], 7, style.timber, { top: 0.6, bottom: 0.48 })
  beam(p, [242, 400], [430, 400], 15, { ramp: style.timber, tone: 0.7 })
  turned(
    p,
    304,
    [
      [358, 30],
      [374, 36],
      [393, 28],
    ],
    style.cloth,
  )
  mouth(p, 304, 358, 30, style.cloth, '#e9b56a')
  hoop(p, 304, 366, 33, 4, iron)
  p.touches(t => {
    for (const [i, [x, r]] of [
      [362, 12],
      [384, 14],
      [406, 11],
    ].entries())
      ball(t, x, 392 - r * 0.8, r, r * 0.9, [carrot, honey, berry][i], i * 3)
  })
  paintRoof(p, style, roof, 7, 14)
  // The front posts stand just outside the wall, which runs from 92 to 420, and come after the
  // roof so that they pass in front of it.
  for (const [x, tone] of [
    [82, 0.6],
    [430, 0.42],
  ])
    beam(p, [x, 268], [x, foot], 17, { ramp: style.timber, tone })
  ground(
    p,
    style,
    [
      [82, 20],
      [430, 22],
    ],
    foot + 3,
  )
  return p
}
