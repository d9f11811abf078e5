/*
 * Paints four small scenes, each on a picture of its own size with its own seed. They share no
 * state, and each function hands back a finished picture without the darkened rim and paper that
 * the caves get. Depth comes from the order of painting: things behind, then the main object, then
 * whatever stands in front. Within one `touches` call, the numbers given to the pieces set them
 * apart in the same way.
 */
import {
  at,
  ball,
  beam,
  berry,
  blob,
  brass,
  carrot,
  clamp,
  contact,
  dab,
  honey,
  iron,
  Picture,
  type Point,
  paleWood,
  polygon,
  rock,
  rope,
  rounded,
  shadow,
  smooth,
  surface,
  wood,
} from '../../kit'

/** An old chest, open, with gold that lights the whole lid. */
export function chest(): Picture {
  const p = new Picture(640, 560, 5)
  const { random } = p
  shadow(p, 330, 486, 260, 34, { colour: '#1c1424', opacity: 0.5 })
  const lid = `M86 250C84 96 160 60 320 58S556 96 554 250Z`
  surface(p, lid, [84, 56, 472, 196], wood, {
    top: 0.5,
    bottom: 0.14,
    touches: 900,
    touch: [60, 5],
    side: 0.2,
  })
  p.line(lid, brass(0.3), 16)
  p.line(lid, brass(0.8), 5, { move: [-3, -4] })
  p.glow(320, 240, 260, 150, '#ffe08a', 0.85)
  // Nine wedges of light fan out over the lid from the middle of the opening. They come after the
  // lid and before the coins, so the gold stands in front of its own shine.
  for (let i = 0; i < 9; i++) {
    const angle = Math.PI * (1.12 + (i / 8) * 0.76)
    p.fill(
      `M${at(320, 250)}L${at(320 + Math.cos(angle - 0.05) * 300, 250 + Math.sin(angle - 0.05) * 240)}L${at(320 + Math.cos(angle + 0.05) * 300, 250 + Math.sin(angle + 0.05) * 240)}Z`,
      '#fff0b0',
      { opacity: 0.22, blur: 5 },
    )
  }
  p.touches(t => {
    for (let i = 0; i < 70; i++) {
      const u = random.between(-1, 1)
      // The heap is a parabola: up to 74 high in the middle, 55 at u = 0.5 and flat at both ends.
      const [x, y] = [320 + u * 200, 262 - (1 - u * u) * random.between(0, 74)]
      const r = random.between(15, 23)
      // Shade, coin and gleam take y, y + 1 and y + 1.5, so a coin's parts stay in sequence and
      // coins lower down get higher numbers. The two gems use 500, above any coin.
      t.add(y, honey(0.02), blob(x + 2, y + 4, r, r * 0.66, random, 0.02, 12))
      t.add(y + 1, honey(clamp(0.56 - u * 0.16, 0, 1)), blob(x, y, r, r * 0.62, random, 0.02, 12))
      t.add(y + 1.5, honey(0.95), blob(x - r * 0.2, y - r * 0.14, r * 0.5, r * 0.28, random, 0.05, 9))
    }
    ball(t, 214, 226, 25, 25, berry, 500)
    ball(t, 428, 222, 22, 22, carrot, 500)
  })
  // The front starts at 262, where the heap has its foot, and covers the lower halves of the coins
  // there. It has to be painted after them.
  const box = `M76 262H564L544 478Q320 500 96 478Z`
  surface(p, box, [76, 262, 488, 226], wood, {
    top: 0.72,
    bottom: 0.34,
    touches: 1200,
    touch: [70, 5],
    side: 0.26,
  })
  for (const y of [330, 404]) p.line(`M88 ${y}Q320 ${y + 10} 552 ${y}`, wood(0.06), 5, { opacity: 0.7 })
  for (const x of [76, 190, 414, 526]) {
    // The straps lean inwards with the tapering box. The 19 makes the pairs mirror each other: x =
    // 76 gives 11.25 and x = 526 gives -11.25.
    const lean = (320 - x - 19) * 0.05
    const strap = polygon([
      [x, 260],
      [x + 40, 260],
      [x + 40 + lean, 486],
      [x + lean, 486],
    ])
    surface(p, strap, [x, 260, 44, 226], brass, { top: 0.76, bottom: 0.28, touches: 120, touch: [20, 4] })
    for (const y of [286, 372, 458]) p.fill(blob(x + 20 + lean * 0.5, y, 6, 6, random, 0.03), brass(0.95))
  }
  // The rim covers the upper ends of the straps and the box's edge; the lock follows because it
  // hangs over the rim.
  p.line('M74 262H566', brass(0.3), 17)
  p.line('M74 258H566', brass(0.86), 5)
  p.fill(rounded([284, 250, 72, 84], 16), brass(0.32))
  p.fill(rounded([288, 250, 62, 76], 14), brass(0.7))
  p.fill(`M320 276a11 11 0 0 1 7 19l6 22h-26l6-22a11 11 0 0 1 7-19Z`, '#3a2430')
  for (const [x, y] of [
    [180, 170],
    [470, 150],
    [330, 120],
    [540, 236],
  ] as Point[])
    p.glow(x, y, 14, 14, '#fffbe0', 1)
  return p
}

/** A fire between stones: somebody has left it burning. */
export function campfire(): Picture {
  const p = new Picture(640, 640, 8)
  const { random } = p
  p.glow(320, 400, 310, 230, '#ffb35c', 0.5)
  shadow(p, 330, 560, 250, 32, { colour: '#1c1424', opacity: 0.45 })
  p.touches(t => {
    for (let i = 0; i < 7; i++) {
      // The angles stay in the upper half of the ellipse, so these seven stones lie behind the
      // fire. The six in front are painted after the flames.
      const angle = Math.PI * (1 + (i + 0.5) / 7)
      rock(t, 320 + Math.cos(angle) * 196, 520 + Math.sin(angle) * 50, 88, 66, { depth: i })
    }
  })
  beam(p, [180, 540], [440, 462], 44, { tone: 0.4 })
  beam(p, [460, 546], [206, 462], 44, { tone: 0.34 })
  beam(p, [320, 566], [322, 450], 42, { tone: 0.44 })
  // An outline from the left foot over the tip to the right foot. `lean` moves the tip alone, so
  // the foot stays in place.
  const flame = (x: number, y: number, w: number, h: number, lean: number): string =>
    smooth(
      [
        [x - w * 0.42, y],
        [x - w * 0.56, y - h * 0.28],
        [x - w * 0.2, y - h * 0.56],
        [x + lean, y - h],
        [x + w * 0.24, y - h * 0.6],
        [x + w * 0.56, y - h * 0.26],
        [x + w * 0.4, y],
      ],
      true,
      5,
    )
  // Broad dark flames come first and small light ones last, from a tone of 0.16 to 1. All stand at
  // 540; the tallest reaches up to 140, the innermost only to 444.
  for (const [x, w, h, lean, tone] of [
    [226, 150, 230, -26, 0.16],
    [416, 150, 250, 30, 0.16],
    [320, 250, 400, 16, 0.3],
    [266, 120, 220, -14, 0.5],
    [380, 110, 200, 16, 0.5],
    [322, 170, 290, 6, 0.66],
    [320, 108, 180, -6, 0.86],
    [320, 56, 96, 2, 1],
  ])
    p.fill(flame(x, 540, w, h, lean), carrot(tone), { opacity: 0.94 })
  p.touches(t => {
    for (let i = 0; i < 24; i++) {
      const r = random.between(3, 8)
      t.add(
        1,
        carrot(random.between(0.6, 1)),
        blob(320 + random.wobble(190), random.between(60, 330), r, r, random, 0.1, 7),
      )
    }
    for (let i = 0; i < 6; i++)
      rock(t, 126 + i * 78, 586 + Math.sin(i * 1.25) * 14, 94, 70, { depth: 20 + i })
  })
  return p
}

/** A board that was not as good as it looked. */
export function hole(): Picture {
  const p = new Picture(700, 460, 9)
  const { random } = p
  const top = 120
  p.fill(blob(350, 270, 330, 150, random, 0.03, 18), wood(0.16), { opacity: 0.9 })
  for (let i = 0; i < 5; i++) {
    const y = top + i * 58
    // The planks follow an ellipse: half width 320 in the middle, about 232 at the first and last.
    // Dividing by 2.9 keeps the value under the root above zero for distances up to 2.
    const wide = Math.sqrt(1 - ((i - 2) / 2.9) ** 2) * 320
    // Planks are 54 thick and 58 apart, so the dark ground painted before shows through in narrow
    // gaps.
    beam(p, [350 - wide, y + 30], [350 + wide, y + 30 + random.wobble(4)], 54, {
      tone: 0.56 - (i % 2) * 0.08,
    })
  }
  // Odd points lie at 0.78 and even ones around 1.08 of the radius, which gives splintered teeth.
  // The number of points has to be even, or two alike would meet where the ring closes.
  const rim = Array.from({ length: 22 }, (_, i): Point => {
    const angle = (i / 22) * Math.PI * 2
    const k = i % 2 ? 0.78 : 1.08 + random.wobble(0.12)
    return [350 + Math.cos(angle) * 170 * k, 268 + Math.sin(angle) * 92 * k]
  })
  // The same outline, moved right and up in pale wood. The dark hole then covers all but a thin
  // broken edge.
  p.fill(polygon(rim.map(([x, y]): Point => [x + 4, y - 7])), paleWood(0.86))
  p.fill(polygon(rim), '#1a1226')
  p.glow(350, 300, 120, 50, '#5a4a86', 0.5)
  p.touches(t => {
    for (let i = 0; i < 14; i++) {
      const angle = random.between(0, Math.PI * 2)
      const [x, y] = [350 + Math.cos(angle) * 230, 268 + Math.sin(angle) * 130]
      t.add(1, wood(0.1), dab(x + 3, y + 4, angle + random.wobble(1), random.between(26, 60), 6))
      t.add(
        2,
        paleWood(random.between(0.5, 0.95)),
        dab(x, y, angle + random.wobble(1), random.between(26, 60), 5),
      )
    }
    // Two pale discs with smaller dark ones look out of the hole. Their numbers, 5 and 6, set them
    // above the splinters with 1 and 2.
    for (const x of [318, 386]) {
      t.add(5, '#fff6d8', blob(x, 286, 13, 15, random, 0.02, 12))
      t.add(6, '#2a1d33', blob(x + 2, 288, 7, 9, random, 0.02, 12))
    }
  })
  return p
}

/** Where the ways part: two boards, and nobody knows which is better. */
export function signpost(): Picture {
  const p = new Picture(560, 700, 12)
  const { random } = p
  contact(p, 290, 652, 130, 18, '#1c1424')
  beam(p, [280, 660], [284, 70], 54, { tone: 0.5 })
  const board = (y: number, right: boolean, tilt: number) =>
    p.group({ turn: [tilt, 280, y] }, () => {
      const side = right ? 1 : -1
      // Mirrors the board about the post: the tip at 236 lands on 516 for a right board and on 44
      // for a left one. The box from 40 to 520 holds both.
      const x = (u: number) => 280 + side * u
      const shape = polygon([
        [x(-150), y - 58],
        [x(150), y - 62],
        [x(236), y],
        [x(150), y + 62],
        [x(-150), y + 56],
      ])
      p.fill(shape, '#1c1424', { opacity: 0.4, move: [7, 10] })
      surface(p, shape, [40, y - 62, 480, 124], paleWood, {
        top: 0.82,
        bottom: 0.4,
        touches: 700,
        touch: [80, 5],
        side: 0.2,
      })
      p.line(shape, paleWood(0.12), 7)
      for (const u of [-120, 120]) p.fill(blob(x(u), y - 34, 7, 7, random, 0.03), iron(0.4))
    })
  board(190, true, -4)
  board(360, false, 5)
  // One pad and four toes, all measured in `r`. It is painted outside the board's group and so
  // does not tilt with it.
  const paw = (x: number, y: number, r: number, colour: string) => {
    p.fill(blob(x, y + r * 0.3, r * 0.62, r * 0.5, random, 0.03), colour)
    for (const [dx, dy] of [
      [-0.72, -0.2],
      [-0.26, -0.6],
      [0.26, -0.6],
      [0.72, -0.2],
    ])
      p.fill(blob(x + dx * r, y + dy * r, r * 0.22, r * 0.28, random, 0.03), colour)
  }
  paw(290, 188, 44, '#6b3f2c')
  p.line('M254 342Q254 322 278 322T302 344Q302 358 288 364T279 378', '#6b3f2c', 13)
  p.fill(blob(279, 398, 8, 8, random, 0.02), '#6b3f2c')
  // The rope crosses the post around 280, in the gap between the upper board, which ends near 252,
  // and the lower one, which starts near 298.
  rope(
    p,
    [
      [252, 274],
      [280, 282],
      [310, 274],
    ],
    14,
  )
  // The stones come last to hide the foot of the post at 660. The width doubles as depth, so the
  // widest gets the highest number.
  p.touches(t => {
    for (const [x, w] of [
      [206, 84],
      [352, 96],
      [284, 70],
    ])
      rock(t, x, 664, w, w * 0.56, { depth: w })
  })
  return p
}
