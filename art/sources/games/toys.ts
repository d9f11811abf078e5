/*
 * Draws single toys and playing pieces, each on its own canvas with its own seed. Several follow
 * one recipe: an outline is kept in a constant, laid down dark, covered with a shaded surface and
 * used again as the clip for stripes, shade and shine. Stitches and buttons that should lie on top
 * are added after the clipped group. The cushion differs in taking its colours first and handing
 * back the function that draws it.
 */
import {
  at,
  azure,
  band,
  blob,
  honey,
  lerp,
  linen,
  Picture,
  type Point,
  pad,
  paleWood,
  type Ramp,
  ramp,
  rope,
  rose,
  rounded,
  smooth,
  stroke,
  surface,
  wood,
} from '../../kit'

/** The front of a catching basket: a pet stands behind its bowed rim. */
export function basket(): Picture {
  const p = new Picture(560, 420, 21)
  const [x, top, foot] = [280, 130, 360]
  // The handles come first, because their ends lie within the basket and are covered by the rim
  // and the body.
  for (const side of [-1, 1])
    rope(
      p,
      [
        [x + side * 206, top + 26],
        [x + side * 250, top + 10],
        [x + side * 244, top + 74],
        [x + side * 192, top + 92],
      ],
      20,
      wood,
    )
  // With u from -1 to 1 the term 1 - u * u is 0 at the ends and 1 in the middle, so the rim bows
  // from 130 down to 182. The base below does the same, flatter and narrower.
  const rim = Array.from({ length: 9 }, (_, i): Point => {
    const u = i / 4 - 1
    return [x + u * 216, top + (1 - u * u) * 52]
  })
  const base = Array.from({ length: 9 }, (_, i): Point => {
    const u = i / 4 - 1
    return [x + u * 158, foot - 22 + (1 - u * u) * 36]
  })
  const body = band(rim, base)
  p.fill(body, wood(0.2))
  p.touches(
    t => {
      const [rows, columns] = [7, 11]
      for (let row = 0; row < rows; row++)
        for (let i = 0; i < columns; i++) {
          // Here v is the row's middle from top to bottom and u the place across, from -1 to 1.
          // Odd rows shift by half a column like bricks, and their last strand at u 1 is cut by
          // the clip. Row 0, strand 5 has u 0 and lands at about (280, 196), following the bow of
          // the rim.
          const v = (row + 0.5) / rows
          const u = ((i + 0.5 + (row % 2) * 0.5) / columns) * 2 - 1
          const half = lerp(216, 158, v)
          const [px, py] = [x + u * half, lerp(top, foot - 22, v) + (1 - u * u) * lerp(52, 36, v)]
          // Strands are spaced 2 * half / columns apart, so the 2.1 makes them overlap by a
          // twentieth. The height of 33 likewise exceeds the row step of about 30.
          const [w, h] = [(half / columns) * 2.1, 33]
          const tone = 0.6 - u * 0.24 - v * 0.16 + t.random.wobble(0.05)
          const strand = (k: number, dy: number) =>
            rounded([px - (w * k) / 2, py - (h * k) / 2 + dy, w * k, h * k], 14)
          // The fractions order shadow, strand and shine within a row, and stay below 1 so that
          // the next row still lies over all three.
          t.add(row, honey(tone - 0.34), strand(1, 4))
          t.add(row + 0.1, honey(tone), strand(0.94, 0))
          t.add(row + 0.2, honey(tone + 0.26), stroke(px, py - h * 0.2, u * 0.2, w * 0.6, 5))
        }
    },
    { clip: body },
  )
  p.line(smooth(rim), wood(0.2), 40, { move: [2, 7] })
  rope(p, rim, 32, honey)
  return p
}

/** A sock that lost its fellow: stripes, a darned toe. */
export function sock(): Picture {
  const p = new Picture(420, 480, 22)
  const shape =
    'M130 62Q200 44 276 62L284 236Q290 268 326 292Q384 330 362 384Q340 430 262 414Q186 398 152 350Q128 312 134 250Z'
  // Drawn before the cloth, so only the outer half of the stroke stays visible, as a dark contour
  // of about 6.
  p.line(shape, azure(0), 12, { opacity: 0.55 })
  surface(p, shape, [120, 50, 260, 370], azure, { top: 0.62, bottom: 0.36, side: 0.4, touch: [40, 7] })
  p.group({ clip: shape }, () => {
    // Inside this loop ramp is the stripe's colour scale and hides the imported function of the
    // same name.
    for (const [y, ramp] of [
      [134, linen],
      [206, rose],
      [278, linen],
    ] as const)
      p.line(`M110 ${y}Q200 ${y + 26} 330 ${y - 14}`, ramp(0.74), 34)
    p.fill(blob(346, 372, 70, 76, p.random, 0.03), rose(0.5))
    p.fill(blob(146, 342, 50, 50, p.random, 0.03), rose(0.46))
    p.line(shape, azure(0), 26, { opacity: 0.3, move: [-9, -9], blur: 7 })
    p.line('M152 90Q146 210 156 300', '#fffaf0', 14, { opacity: 0.4, blur: 5 })
  })
  p.line('M318 352l40 24M336 338l-12 46M356 346l-14 44', linen(0.95), 6)
  // The cuff is drawn after the clipped group and covers the sock's upper edge together with the
  // ends of the shades there.
  const cuff = 'M116 44Q200 24 290 44Q302 70 294 104Q206 88 118 106Q108 72 116 44Z'
  p.line(cuff, azure(0), 9, { opacity: 0.5 })
  surface(p, cuff, [110, 30, 190, 76], linen, {
    top: 0.86,
    bottom: 0.6,
    side: 0.4,
    angle: 1.57,
    touch: [30, 5],
  })
  p.line('M146 44v48M178 38v50M210 38v48M242 40v50M272 46v48', linen(0.2), 5, { opacity: 0.5 })
  return p
}

/** A soap bubble: nearly clear, with the colours of its skin along the rim. */
export function bubble(): Picture {
  const p = new Picture(480, 480, 23)
  const [c, r] = [240, 200]
  // A disc scaled by k about the middle. One number c serves for x and y, which holds only as long
  // as the canvas is square.
  const disc = (k: number, dx = 0, dy = 0) => blob(c + dx, c + dy, r * k, r * k, p.random, 0, 18)
  // The third value of each stop rises from 0.1 in the middle to 0.85 at the rim, so whatever lies
  // behind the bubble shows through its centre.
  p.fill(
    disc(1),
    p.radial(
      [
        [0, '#f2fbff', 0.1],
        [0.66, '#d8f1fb', 0.22],
        [0.86, '#bfe6f6', 0.5],
        [1, '#8fc8e4', 0.85],
      ],
      [c, c],
      r,
    ),
  )
  p.group({ clip: disc(0.99) }, () => {
    // Angles are in radians and y grows downwards, so the first three arcs lie along the lower
    // half and the last at the upper right. That leaves the upper left, 3.4 to 4.5, for the shine
    // drawn below.
    for (const [from, to, colour, k] of [
      [0.1, 1.3, '#f3b9d2', 0.9],
      [1.2, 2.3, '#c9b5ee', 0.88],
      [2.4, 3.3, '#9fe0d2', 0.9],
      [5.1, 6.2, '#ffe3a0', 0.9],
    ] as const) {
      const arc = Array.from({ length: 8 }, (_, i): Point => {
        const angle = lerp(from, to, i / 7)
        return [c + Math.cos(angle) * r * k, c + Math.sin(angle) * r * k]
      })
      p.line(smooth(arc), colour, 26, { opacity: 0.75, blur: 9 })
    }
    p.line(disc(0.965), '#fffdf4', 9, { opacity: 0.8 })
  })
  const shine = Array.from({ length: 8 }, (_, i): Point => {
    const angle = lerp(3.4, 4.5, i / 7)
    return [c + Math.cos(angle) * r * 0.72, c + Math.sin(angle) * r * 0.72]
  })
  p.line(smooth(shine), '#fffef8', 30, { opacity: 0.95 })
  p.fill(blob(c + 8, c - r * 0.78, 15, 12, p.random, 0.03), '#fffef8', { opacity: 0.9 })
  p.fill(blob(c + r * 0.5, c + r * 0.56, 26, 14, p.random, 0.03), '#fffef8', { opacity: 0.6 })
  return p
}

/** A plush ball for the throwing booth, sewn from two cloths. */
export function plushBall(): Picture {
  const p = new Picture(440, 440, 24)
  const [c, r] = [220, 184]
  const disc = blob(c, c, r, r, p.random, 0.006, 18)
  p.line(disc, rose(0), 10, { opacity: 0.5 })
  surface(p, disc, [c - r, c - r, r * 2, r * 2], rose, { top: 0.66, bottom: 0.36, side: 0.4, touch: [44, 8] })
  p.group({ clip: disc }, () => {
    // The band runs the full width of the canvas, past the ball, and gets its round ends from the
    // clip.
    surface(p, 'M0 120Q220 232 440 150V300Q220 370 0 268Z', [0, 120, 440, 240], linen, {
      top: 0.94,
      bottom: 0.6,
      side: 0.4,
      touch: [44, 8],
    })
    const pads: Array<[number, number, number, number]> = [
      [212, 268, 40, 30],
      [164, 232, 17, 20],
      [198, 212, 17, 21],
      [236, 214, 17, 21],
      [266, 240, 17, 20],
    ]
    for (const [x, y, rx, ry] of pads) p.fill(blob(x, y, rx, ry, p.random, 0.02), azure(0.34))
    // Moved up and left by 16 and 20, the blurred stroke leaves its broad dark side at the lower
    // right, opposite the glow.
    p.line(disc, rose(0), 60, { opacity: 0.34, move: [-16, -20], blur: 16 })
    p.glow(c - 74, c - 86, 76, 60, '#fffaf0', 0.6)
  })
  p.add(
    `<path d="M46 146Q220 250 396 168M44 254Q220 352 392 286" fill="none" stroke="${rose(0.1)}" stroke-width="7" stroke-linecap="round" stroke-dasharray="20 16"/>`,
  )
  return p
}

/** A wooden building block; its middle has only grain, since the game draws it out to any width. */
export function block(): Picture {
  const p = new Picture(520, 330, 25)
  const box = [30, 30, 460, 270] as const
  const shape = rounded(box, 46)
  p.fill(shape, paleWood(0))
  // The front is set into the dark shape by 4 at the top but by 20 at the bottom, which leaves the
  // underside visible as thickness.
  const front = rounded([36, 34, 446, 246], 42)
  surface(p, front, box, paleWood, { top: 0.76, bottom: 0.5, side: 0.04, touch: [150, 7], amount: 0.16 })
  // The edges of light and shade run level from end to end. Anything upright or round in the
  // middle would be distorted when the block is drawn out.
  p.group({ clip: front }, () => {
    p.fill('M0 0H520V66H0Z', paleWood(1), { opacity: 0.7 })
    p.line('M20 66H500', paleWood(0.3), 5, { opacity: 0.5 })
    p.line('M20 262H500', paleWood(0.1), 26, { opacity: 0.4, blur: 7 })
    p.line(front, paleWood(0), 14, { opacity: 0.4, blur: 4 })
  })
  return p
}

/** A fat cushion with a button in its middle. */
export const cushion =
  (ramp: Ramp = rose, button: Ramp = honey) =>
  (): Picture => {
    // The colours are bound by the outer call and the picture is made by the inner one, so the
    // default cushion is cushion()().
    const p = new Picture(420, 420, 26)
    p.fill(rounded([36, 44, 352, 350], 96), ramp(0))
    pad(p, [38, 36, 344, 344], ramp, { tone: 0.58, round: 0.28, seam: false })
    for (const [x, y] of [
      [62, 60],
      [358, 60],
      [62, 356],
      [358, 356],
    ] as Point[]) {
      // The folds run 62 parts in a hundred of the way to the middle button: from (62, 60) to
      // about (154, 152). The corner buttons come afterwards and cover where they start.
      p.line(`M${at(x, y)}L${at(lerp(x, 210, 0.62), lerp(y, 208, 0.62))}`, ramp(0.1), 12, {
        opacity: 0.3,
        blur: 4,
      })
      p.fill(blob(x, y, 22, 22, p.random, 0.05), button(0.5))
      p.fill(blob(x - 5, y - 6, 11, 10, p.random, 0.05), button(0.94))
    }
    p.glow(140, 112, 90, 62, '#fffaf0', 0.5)
    // Slightly larger than the button drawn over it, this dark patch remains as a dimple around
    // it.
    p.fill(blob(214, 216, 38, 36, p.random, 0.03), ramp(0.06), { opacity: 0.5 })
    p.fill(blob(210, 208, 34, 32, p.random, 0.03), button(0.44))
    p.fill(blob(204, 201, 22, 19, p.random, 0.03), button(0.84))
    return p
  }

/** What the snake wears: soft green plush in rows of stitches. */
export function plush(): Picture {
  const p = new Picture(160, 160, 27)
  const cloth = ramp('#5f8f5c', '#86b272', '#abcf8c', '#cfe6ac', '#f0f8d4')
  surface(p, 'M0 0H160V160H0Z', [0, 0, 160, 160], cloth, { top: 0.72, bottom: 0.6, side: 0, touch: [16, 5] })
  p.touches(
    t => {
      for (let i = 0; i < 64; i++) {
        // Eight by eight stitches, 20 apart and 10 from the rim, so the spacing carries on
        // unbroken when tiles lie side by side.
        const [x, y] = [(i % 8) * 20 + 10, Math.floor(i / 8) * 20 + 10]
        // As a row has eight stitches, an even number, i % 2 depends on the column alone: stitches
        // 1 and 9 lean the same way. The columns alternate and form rows of V shapes like
        // knitting; an odd count would stagger them.
        t.add(0, cloth(0.2), stroke(x, y, i % 2 ? 0.7 : -0.7, 13, 3))
        t.add(1, cloth(1), stroke(x - 1, y - 3, i % 2 ? 0.7 : -0.7, 12, 3))
      }
    },
    { opacity: 0.5 },
  )
  return p
}
