/*
 * Composes the play house, well, workshop and storage from the shared building painters plus fixed
 * details. Each export takes a style, and storage also a level, and returns a function that makes
 * a fresh 512 square Picture when called. Parts are painted back to front, so many shapes run on
 * behind whatever covers them, and moving a step changes what is hidden. Ground growth comes last
 * and settles each building at its foot.
 */
import {
  aqua,
  at,
  ball,
  beam,
  berry,
  blob,
  boards,
  honey,
  hoop,
  iron,
  linen,
  mouth,
  n,
  Picture,
  pane,
  type Ramp,
  rope,
  rose,
  sage,
  stones,
  surface,
  turned,
} from '../../kit'
import { dormer, entrance, ground, paintRoof, paintWall, type Style, saddle, star, underEaves } from './style'

/** Little flags on a cord between two points. */
function bunting(
  p: Picture,
  [x1, y1]: readonly [number, number],
  [x2, y2]: readonly [number, number],
  sag: number,
) {
  const colours: Ramp[] = [rose, honey, sage, berry, aqua]
  // Flags hang from a sine arc, while the cord is a quadratic curve. Its control point lies at
  // twice the sag because such a curve reaches half that far, so both are lowest by the same
  // amount in the middle.
  const on = (u: number) => [x1 + (x2 - x1) * u, y1 + (y2 - y1) * u + Math.sin(u * Math.PI) * sag] as const
  p.line(`M${at(x1, y1)}Q${at((x1 + x2) / 2, (y1 + y2) / 2 + sag * 2)} ${at(x2, y2)}`, linen(0.3), 3)
  const count = Math.round(Math.abs(x2 - x1) / 34)
  for (let i = 0; i < count; i++) {
    // The half step centres each flag in its share of the cord, leaving a half gap at either end.
    // A cord 250 wide gets 7 flags, and the five colours start over at the sixth.
    const [x, y] = on((i + 0.5) / count)
    const flag = `M${at(x - 11, y - 1)}L${at(x + 11, y - 1)}L${at(x, y + 25)}Z`
    surface(p, flag, [x - 11, y, 22, 25], colours[i % colours.length], {
      top: 0.76,
      bottom: 0.55,
      touches: 12,
    })
  }
}

/** The play house: a crooked tower with a slide, flags and a ball. */
export const playHouse = (style: Style) => (): Picture => {
  const p = new Picture(512, 512, 51)
  const foot = 466
  const roof = saddle(style, 206, 122, 226, 138)
  // The slide comes down on the right, behind the post
  const slide = (dx: number) =>
    `M${at(300 + dx, 318)}C${at(380 + dx, 330)} ${at(372 + dx, 440)} ${at(452 + dx, 448)}`
  p.line(slide(0), rose(0.2), 50, { move: [3, 8], opacity: 0.6 })
  p.line(slide(0), rose(0.42), 50)
  p.line(slide(0), honey(0.82), 34)
  p.line(slide(-6), honey(0.98), 9, { opacity: 0.7 })
  beam(p, [400, 396], [404, foot], 13, { ramp: style.timber, tone: 0.4 })
  // The slide begins at x 300 and the wall reaches to 310, so painting the wall now hides the
  // slide's upper end.
  paintWall(p, style, [102, 212, 208, foot - 212])
  pane(p, [130, 256, 50, 54], { ramp: style.timber, round: true })
  p.fill('M216 338V300Q216 262 252 262Q288 262 288 300V338Z', '#43354a')
  p.line('M216 338V300Q216 262 252 262Q288 262 288 300V338', style.timber(0.7), 9)
  // This beam doubles as the sill: it covers y 334 to 350, hiding the open lower end of the
  // doorway arch at 338.
  beam(p, [92, 342], [322, 342], 15, { ramp: style.timber, tone: 0.66 })
  entrance(p, [172, 366, 64, 96], style.door, style.base)
  p.fill(star(132, 406, 17), honey(0.5), { move: [1.5, 2] })
  p.fill(star(132, 406, 16), honey(0.9))
  p.fill(blob(274, 408, 17, 17, p.random, 0.02), rose(0.4))
  p.fill(blob(273, 406, 11, 11, p.random, 0.02), linen(0.9))
  p.fill(blob(273, 406, 5, 5, p.random, 0.02), rose(0.5))
  underEaves(p, style, [104, 222, 204, 60])
  paintRoof(p, style, roof, 7, 9)
  bunting(p, [82, 240], [332, 240], 12)
  p.touches(t => {
    ball(t, 356, 446, 20, 20, aqua, 4)
    t.add(8, linen(0.9), `M338 438Q356 428 374 438L374 446Q356 437 338 446Z`)
  })
  ground(
    p,
    style,
    [
      [98, 23],
      [310, 16],
    ],
    foot,
  )
  return p
}

/** The well: a ring of stones, a small roof, a bucket on its rope. */
export const well = (style: Style) => (): Picture => {
  const p = new Picture(512, 512, 61)
  const foot = 458
  const [x, rim] = [256, 330]
  // The posts run 30 below the rim, where the stone front painted later conceals their ends; the
  // roof does the same for their tops.
  for (const side of [-1, 1])
    beam(p, [x + side * 112, 190], [x + side * 112, rim + 30], 19, {
      ramp: style.timber,
      tone: 0.5 - side * 0.1,
    })
  beam(p, [x - 128, 238], [x + 128, 238], 16, { ramp: style.timber, tone: 0.6 })
  const back = blob(x, rim, 132, 34, p.random, 0.01, 16)
  // Far wall, water, bucket, then front: in this order the near stones can cover the lower parts
  // of what stands inside the ring.
  p.fill(back, style.base(0.28))
  p.fill(blob(x, rim + 6, 110, 25, p.random, 0.01, 16), '#35606f')
  p.fill(blob(x - 14, rim + 12, 74, 13, p.random, 0.03, 12), aqua(0.6))
  p.fill(blob(x - 32, rim + 13, 30, 4, p.random, 0.05, 10), aqua(0.98))
  rope(
    p,
    [
      [x + 6, 240],
      [x + 6, 276],
    ],
    6,
  )
  turned(
    p,
    x + 6,
    [
      [286, 27],
      [326, 21],
    ],
    style.timber,
    { angle: Math.PI / 2, tone: 0.62 },
  )
  mouth(p, x + 6, 286, 27, style.timber)
  // The radius of 23 fits the bucket's taper, which narrows from 27 at y 286 to 21 at 326 and so
  // is about 23 at 312. Change the profile and the hoop must follow.
  hoop(p, x + 6, 312, 23, 4, iron)
  p.line(`M${at(x - 20, 286)}Q${at(x + 6, 252)} ${at(x + 32, 286)}`, iron(0.4), 4)
  // The front of the ring: four courses that bow like its rim
  const front = `M${at(x - 134, rim)}Q${at(x, rim + 62)} ${at(x + 134, rim)}L${at(x + 124, foot - 18)}Q${at(x, foot + 34)} ${at(x - 124, foot - 18)}Z`
  p.fill(front, style.base(0.08))
  p.group({ clip: front }, () => {
    // Courses are 27 apart and stones 29 high, so they overlap by 2. They overfill the front on
    // purpose, and the clip trims the sides and bottom.
    for (let row = 0; row < 5; row++)
      stones(
        p,
        Array.from({ length: 9 }, (_, i) => {
          // Odd courses shift by half a stone: even ones run from -1 to 0.88, odd ones from -0.88
          // to 1. The bow then lowers the middle by 28 to suggest a round wall.
          const u = ((i + (row % 2) * 0.5) / 8.5) * 2 - 1
          const bow = (1 - u * u) * 28
          return [
            x + u * 136 - 18,
            rim - 4 + row * 27 + bow,
            37 - Math.abs(u) * 6,
            29,
            0.1 - u * 0.16,
          ] as const
        }),
        style.base,
      )
    p.fill(
      `M${at(x, rim)}h140v170h-140z`,
      p.linear(
        [
          [0, '#4a3f5c', 0],
          [1, '#4a3f5c', 0.34],
        ],
        [x, 0],
        [x + 130, 0],
      ),
    )
  })
  stones(
    p,
    Array.from({ length: 8 }, (_, i) => {
      // Rim stones sit about 35 apart but are 42 wide, so they overlap and cover the seam between
      // the front and the inside.
      const u = (i / 7) * 2 - 1
      return [x + u * 122 - 21, rim - 12 + (1 - u * u) * 30, 42, 22, 0.24 - u * 0.1] as const
    }),
    style.base,
  )
  paintRoof(p, style, saddle(style, x, 92, 198, 162), 6, 10)
  ground(
    p,
    style,
    [
      [134, 20],
      [378, 21],
    ],
    foot + 6,
  )
  return p
}

/** The workshop: an open shed with a bench, tools on the wall and planks beside it. */
export const workshop = (style: Style) => (): Picture => {
  const p = new Picture(512, 512, 71)
  const foot = 460
  // Four leaning planks, each further right, shorter and lighter than the last. The first begins
  // at x 402, behind the wall that reaches to 410 and is painted next.
  for (const [i, tone] of [0.36, 0.5, 0.66, 0.78].entries())
    beam(p, [402 + i * 13, 236 + i * 22], [428 + i * 8, foot], 13, { ramp: style.timber, tone })
  paintWall(p, style, [84, 232, 326, foot - 232])
  p.fill('M108 286H386V456H108Z', '#46384a')
  // The back boards are inset by 4 at the top and sides, which leaves a dark outline around the
  // opening.
  boards(p, [112, 290, 270, 166], 10, style.timber, { top: 0.36, bottom: 0.28 })
  // Saw, hammer and pliers hang where every hand finds them
  p.fill('M134 318l86 -9 4 21 -84 15z', iron(0.78))
  p.line('M140 344l8 -4 8 2 8 -4 8 2 8 -5 8 2 8 -4 8 2 8 -4 8 1', iron(0.4), 2.4)
  p.fill(blob(232, 319, 16, 14, p.random, 0.04), honey(0.5))
  // Uses the same dark as the opening so that the saw handle appears pierced; keep the two colours
  // equal.
  p.fill(blob(232, 319, 7, 6, p.random, 0.04), '#46384a')
  p.line('M282 306V362', honey(0.42), 9)
  p.fill('M262 296h42q6 9 0 18h-42z', iron(0.62))
  p.line('M266 300h34', iron(0.95), 3)
  p.line('M336 362L346 318M362 362L352 318', rose(0.4), 8)
  p.line('M344 322Q338 304 349 298M354 322Q361 304 350 298', iron(0.7), 6)
  // Comes after the tools so that they fall into the same shade as the wall behind them.
  underEaves(p, style, [86, 250, 322, 90])
  for (const x of [134, 352]) beam(p, [x, 404], [x, foot], 17, { ramp: style.timber, tone: 0.5 })
  beam(p, [108, 398], [386, 398], 21, { ramp: style.timber, tone: 0.76 })
  p.touches(t => {
    for (let i = 0; i < 12; i++)
      t.add(
        1,
        honey(t.random.between(0.6, 0.95)),
        blob(
          t.random.between(170, 330),
          386 + t.random.wobble(2),
          t.random.between(4, 9),
          3.4,
          t.random,
          0.1,
          7,
        ),
      )
  })
  beam(p, [176, 374], [306, 380], 13, { ramp: style.timber, tone: 0.9 })
  paintRoof(p, style, saddle(style, 248, 132, 252, 202), 7, 13)
  const [cx, cy] = [248, 196]
  // A star of nine points serves as a cog: its notches lie at about 18, under the disc of radius
  // 27 painted next, so just the tips out to 38 show as teeth.
  const wheel = star(cx, cy, 38, 9)
  p.fill(wheel, iron(0.2), { move: [3, 5], opacity: 0.5 })
  p.fill(wheel, honey(0.4))
  p.fill(blob(cx, cy, 27, 27, p.random, 0.01, 14), honey(0.72))
  p.fill(blob(cx - 3, cy - 4, 20, 19, p.random, 0.01, 14), honey(0.9))
  p.fill(blob(cx, cy, 10, 10, p.random, 0.01, 12), iron(0.3))
  ground(
    p,
    style,
    [
      [86, 23],
      [412, 23],
    ],
    foot + 4,
  )
  return p
}

/** A barn in four sizes: from a rack of crates to the big store with its loft. */
export const storage = (style: Style, level: number) => (): Picture => {
  const p = new Picture(512, 512, 80 + level)
  const foot = 460
  // All measures grow from level. Level 1 gives a wall 232 wide and 116 high, level 4 one 352 wide
  // and 188 high, whose roof spans x 46 to 466 and still fits the canvas.
  const half = 96 + level * 20
  const high = 92 + level * 24
  const top = foot - high
  const roof = saddle(style, 256, top - 62 - level * 16, top + 18, half + 34)
  paintWall(p, style, [256 - half, top, half * 2, high])
  const door = [256 - 46 - level * 3, foot - high * 0.74, 92 + level * 6, high * 0.74] as const
  if (level === 1) {
    p.fill(`M${at(door[0] - 26, door[1])}h${n(door[2] + 52)}v${n(door[3])}h${n(-door[2] - 52)}z`, '#46384a')
    for (const [i, x] of [214, 262].entries())
      boards(p, [x - 14, foot - 44, 44, 42], 4, style.timber, { top: 0.72 - i * 0.08, bottom: 0.56 })
    // The third crate ends at foot - 44, exactly where the lower two begin, and straddles the gap
    // between them.
    boards(p, [226, foot - 84, 42, 40], 4, style.timber, { top: 0.78, bottom: 0.6 })
  } else {
    boards(p, door, 8, style.door, { top: 0.52, bottom: 0.56 })
    const [x, y, w, h] = door
    for (const side of [0, 1]) {
      const [a, b] = [x + (side * w) / 2 + 5, x + ((side + 1) * w) / 2 - 5]
      beam(p, [a, y + 8], [b, y + 8], 9, { ramp: linen, tone: 0.62 })
      beam(p, [a, y + h - 9], [b, y + h - 9], 9, { ramp: linen, tone: 0.55 })
      // The braces mirror each other: both run from the outer upper corner down to the middle,
      // forming a V across the two leaves.
      beam(p, side ? [b, y + 12] : [a, y + 12], side ? [a, y + h - 12] : [b, y + h - 12], 8, {
        ramp: linen,
        tone: 0.58,
      })
    }
    p.line(`M${at(x + w / 2, y)}v${n(h)}`, style.door(0.1), 3.4)
  }
  underEaves(p, style, [256 - half, top + 8, half * 2, 50])
  paintRoof(p, style, roof, 5 + level, 9 + level)
  // Placed after paintRoof so it sits on the shingles; levels 3 and 4 get sizes 40 and 42.
  if (level > 2) dormer(p, style, 256, top - 20, 34 + level * 2)
  const barrel = (x: number, size: number) => {
    turned(
      p,
      x,
      [
        [foot - size * 1.5, size * 0.52],
        [foot - size * 0.75, size * 0.66],
        [foot, size * 0.52],
      ],
      style.timber,
      { angle: Math.PI / 2 },
    )
    mouth(p, x, foot - size * 1.5, size * 0.52, style.timber, style.timber(0.8))
    // Hoops sit between the end radius of 0.52 and the belly of 0.66, hence 0.6. For size 36 the
    // barrel is 54 high and the hoops lie about 11 and 42 above the ground.
    for (const v of [0.3, 1.16]) hoop(p, x, foot - size * v, size * 0.6, size * 0.09, iron)
  }
  barrel(256 - half - 4, 36)
  // Level 1 has one barrel, levels 2 and 3 have two, and level 4 adds a smaller one in front of
  // the wall.
  if (level > 1) barrel(256 + half + 2, 40)
  if (level > 3) barrel(256 + half - 34, 30)
  ground(
    p,
    style,
    [
      [256 - half - 30, 15],
      [256 + half + 28, 16],
    ],
    foot + 3,
  )
  return p
}
