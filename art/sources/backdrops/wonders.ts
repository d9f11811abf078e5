/*
 * Paints three free-standing props onto a Picture supplied by the caller, with (x, y) as the spot
 * where each meets the ground. Their parts are scaled from one measure, a height or a radius, so a
 * prop keeps its proportions at different sizes. Each begins with its ground shadow and works
 * towards the viewer, ending with highlights or small details, and clips keep loose strokes inside
 * their shapes.
 */
import {
  arched,
  at,
  blob,
  clamp,
  dab,
  lerp,
  light,
  linen,
  type Picture,
  type Point,
  type Ramp,
  rounded,
  shadow,
  smooth,
  stroke,
  surface,
  wood,
} from '../../kit'

interface Toadstool {
  stem?: Ramp
  /** A door, a window with a light behind it, a chimney. */
  home?: boolean
  shade?: string
}

/** A toadstool as big as a tree: gills, a fibrous stem, a cap lit as one round form. Small folk may live in it. */
export function giant(p: Picture, x: number, y: number, h: number, cap: Ramp, options: Toadstool = {}): void {
  const { stem = linen, home = false, shade = '#24544c' } = options
  const { random } = p
  // The cap's rim sits at 0.54 of the height and the dome rises 0.44 above it. With h 100 that
  // puts the rim 54 and the top 98 above the ground, and the cap reaches about 46 to either side.
  const half = h * 0.44
  const rim = y - h * 0.54
  const tall = h * 0.44
  shadow(p, x + half * 0.4, y + 3, half * 1.05, h * 0.045, { colour: shade, opacity: 0.32 })
  // The chimney goes first so that the cap, painted later, hides its foot and it seems to stick
  // out of the roof.
  if (home) {
    surface(
      p,
      rounded([x + half * 0.34, rim - tall * 1.12, h * 0.07, tall * 0.5], 3),
      [x + half * 0.34, rim - tall * 1.12, h * 0.07, tall * 0.5],
      wood,
      { top: 0.7, bottom: 0.5, touch: [10, 5] },
    )
    p.fill(rounded([x + half * 0.34 - h * 0.012, rim - tall * 1.15, h * 0.094, h * 0.026], 3), wood(0.84))
  }

  const gills = blob(x, rim, half * 0.97, h * 0.078, random, 0.004, 20)
  p.fill(gills, stem(0.2))
  p.touches(
    t => {
      for (let i = 0; i < 90; i++) {
        const angle = (i / 90) * Math.PI * 2
        const [ex, ey] = [x + Math.cos(angle) * half, rim + Math.sin(angle) * h * 0.08]
        t.add(
          1,
          stem(0.42 - Math.cos(angle) * 0.14),
          dab(ex, ey, Math.atan2(rim - ey, x - ex), half * 0.9, h * 0.004 + 0.8),
        )
      }
    },
    { clip: gills },
  )

  const wide = h * 0.105
  const left = `M${at(x - wide * 1.5, y)}C${at(x - wide * 0.9, y - h * 0.16)} ${at(x - wide * 0.8, y - h * 0.3)} ${at(x - wide * 0.95, rim)}`
  const column = `${left}H${x + wide * 0.95}C${at(x + wide * 0.8, y - h * 0.3)} ${at(x + wide * 0.9, y - h * 0.16)} ${at(x + wide * 1.5, y)}Q${at(x, y + h * 0.03)} ${at(x - wide * 1.5, y)}Z`
  surface(p, column, [x - wide * 1.5, rim, wide * 3, h * 0.56], stem, {
    top: 0.4,
    bottom: 0.66,
    angle: Math.PI / 2,
    touch: [h * 0.16, Math.max(2, wide * 0.12)],
    side: 0.56,
    amount: 0.16,
    opacity: 0.7,
  })
  p.group({ clip: column }, () => p.glow(x, rim, half * 0.6, h * 0.16, shade, 0.5))

  // Lifts the front edge of the cap so the gills show beneath it. With h 100 the curve runs from 2
  // below the rim at the sides to 2.75 above it in the middle.
  const bow = h * 0.075
  const edge = (k: number): Point[] =>
    Array.from({ length: 19 }, (_, i): Point => {
      const angle = Math.PI * (1 + i / 18)
      // A power below 1 pushes points outwards, 0.5 to about 0.55, which gives the dome fuller
      // shoulders than a plain ellipse.
      const flat = Math.sign(Math.cos(angle)) * Math.abs(Math.cos(angle)) ** 0.86
      return [x + flat * half * 1.04 * k, rim + Math.sin(angle) * tall * k + Math.abs(flat) ** 4 * h * 0.02]
    })
  const dome = `${smooth(edge(1))}Q${at(x, rim - bow)} ${at(x - half * 1.04, rim + h * 0.02)}Z`
  p.fill(dome, cap(0.3))
  p.touches(
    t => {
      for (let i = 0; i < 260 + h * 1.6; i++) {
        const [u, v] = [random.between(-1, 1), random()]
        // Keeps strokes to a half disc slightly larger than the cap, so they reach its edge and
        // the clip trims them. Rejected tries are not repeated, and about four in five are kept.
        if (u * u + v * v > 1.06) continue
        const [px, py] = [x + u * half, rim - v * tall]
        const lit = clamp(
          0.26 + 0.6 * light(px, py, x, rim, half * 1.05, tall * 1.05) + random.wobble(0.07),
          0,
          1,
        )
        // Strokes follow the curve of the cap: level at the top, where u is 0, and steeper towards
        // the sides. The floor of 0.14 stops them short of vertical at the rim, where u 1 and v 0
        // give about 81 degrees.
        const turn = Math.atan2(u * tall * 0.9, half * Math.max(0.14, v))
        t.add(
          Math.round(lit * 8),
          cap(lit),
          stroke(px, py, turn, h * random.between(0.07, 0.16), h * random.between(0.01, 0.024)),
        )
      }
    },
    { clip: dome },
  )
  p.touches(
    t => {
      for (const [u, v, r] of [
        [-0.68, 0.22, 0.062],
        [-0.34, 0.56, 0.074],
        [-0.22, 0.2, 0.05],
        [0.1, 0.82, 0.052],
        [0.18, 0.42, 0.078],
        [0.52, 0.58, 0.05],
        [0.62, 0.2, 0.064],
        [0.92, 0.12, 0.04],
        [-0.94, 0.1, 0.036],
      ]) {
        const [px, py, size] = [x + u * half, rim - v * tall, r * h * random.between(0.85, 1.15)]
        // Spots narrow as they turn away to the sides and flatten towards the top. At u 0.92 the
        // width drops to about 0.62 of the spot's size.
        const [wx, wy] = [size * Math.sqrt(1 - u * u * 0.72), size * lerp(1, 0.6, v)]
        const tone = 0.72 - u * 0.26
        t.add(0, cap(0.14), blob(px + h * 0.006, py + h * 0.01, wx, wy, random, 0.06, 10))
        t.add(1, linen(tone - 0.14), blob(px, py, wx, wy, random, 0.06, 10))
        t.add(
          2,
          linen(tone + 0.16),
          blob(px - wx * 0.18, py - wy * 0.22, wx * 0.68, wy * 0.6, random, 0.08, 9),
        )
      }
    },
    { clip: dome },
  )
  // Door and window come last, over the finished stem, and only for a lived-in toadstool.
  if (!home) return
  const door = arched([x - wide * 0.5, y - h * 0.17, wide, h * 0.17])
  p.line(door, wood(0.72), h * 0.016)
  p.fill(door, wood(0.34))
  p.fill(blob(x + wide * 0.28, y - h * 0.07, h * 0.008, h * 0.008, random, 0), '#f3d28a')
  const pane = blob(x, y - h * 0.3, wide * 0.42, wide * 0.44, random, 0.01, 14)
  p.glow(x, y - h * 0.3, wide * 1.6, wide * 1.6, '#ffe2a0', 0.5)
  p.line(pane, wood(0.6), h * 0.016)
  p.fill(pane, '#ffeab2')
  p.line(
    `M${at(x - wide * 0.4, y - h * 0.3)}h${wide * 0.8}M${at(x, y - h * 0.3 - wide * 0.4)}v${wide * 0.8}`,
    wood(0.6),
    h * 0.008,
  )
}

/** A lollipop tree: glassy sugar, a spiral that thins out to its heart. */
export function lollipop(p: Picture, x: number, y: number, r: number, sugar: Ramp): void {
  const { random } = p
  const cy = y - r * 2.5
  shadow(p, x + r * 0.3, y + 3, r * 0.9, r * 0.12, { colour: '#a8708e', opacity: 0.3 })
  const stick = `M${at(x - r * 0.08, cy)}L${at(x - r * 0.09, y)}Q${at(x, y + r * 0.05)} ${at(x + r * 0.09, y)}L${at(x + r * 0.08, cy)}Z`
  surface(p, stick, [x - r * 0.1, cy, r * 0.2, y - cy], linen, {
    top: 0.5,
    bottom: 0.86,
    angle: Math.PI / 2,
    touch: [r * 0.5, 3],
    side: 0.6,
  })
  const disc = blob(x, cy, r, r, random, 0.008, 22)
  p.fill(disc, sugar(0.26), { move: [r * 0.05, r * 0.06] })
  p.fill(disc, sugar(0.56))
  p.group({ clip: disc }, () => {
    // Two arms of cream wind inwards
    for (const start of [0, Math.PI]) {
      const arm = (k: number): Point[] =>
        Array.from({ length: 44 }, (_, i): Point => {
          const angle = start + (i / 43) * Math.PI * 3.3 + k
          // The arm starts just outside the disc, where the clip cuts it, and ends close to the
          // centre. Its two edges stay 0.95 radians apart, so the ribbon thins as the radius
          // shrinks.
          const out = r * 1.06 * (1 - i / 44) ** 1.06
          return [x + Math.cos(angle) * out, cy + Math.sin(angle) * out]
        })
      p.fill(`${smooth(arm(0))}L${smooth(arm(0.95).reverse()).slice(1)}Z`, linen(0.9))
    }
    p.touches(
      t => {
        for (let i = 0; i < 170; i++) {
          const angle = random() * Math.PI * 2
          // The square root spreads strokes evenly over the disc. Without it they would crowd the
          // centre; a draw of 0.25 lands at half the radius.
          const out = Math.sqrt(random()) * r
          const [px, py] = [x + Math.cos(angle) * out, cy + Math.sin(angle) * out]
          const lit = light(px, py, x, cy, r, r)
          t.add(
            0,
            lit > 0.45 ? '#fffaf0' : sugar(0.1),
            stroke(px, py, angle + Math.PI / 2, r * 0.3, r * 0.05),
          )
        }
      },
      { opacity: 0.17 },
    )
    p.line(disc, sugar(0), r * 0.16, { opacity: 0.28, move: [-r * 0.04, -r * 0.05], blur: 4 })
  })
  p.line(
    smooth(
      Array.from({ length: 7 }, (_, i): Point => {
        const angle = Math.PI * (1.08 + i * 0.06)
        return [x + Math.cos(angle) * r * 0.78, cy + Math.sin(angle) * r * 0.78]
      }),
    ),
    '#fffdf6',
    r * 0.09,
    { opacity: 0.75 },
  )
}

/** A candy cane stuck into the ground; `side` is where it bends to. */
export function cane(p: Picture, x: number, y: number, h: number, side: number, stripe: Ramp): void {
  const bow = h * 0.2
  // Straight shaft, half circle, short drop. With h 100 the shaft stops 80 up and the bend tops
  // out at 100. V needs a single number, so the y is cut out of the text at() returns, which
  // relies on a space between the two. side should be 1 or -1, since it scales the span while the
  // radius stays the same.
  const line = `M${at(x, y)}V${at(0, y - h + bow).split(' ')[1]}A${bow} ${bow} 0 0 ${side > 0 ? 1 : 0} ${at(x + side * bow * 2, y - h + bow)}v${h * 0.07}`
  const width = h * 0.12
  shadow(p, x + 8, y + 2, h * 0.2, h * 0.03, { colour: '#a8708e', opacity: 0.3 })
  p.line(line, stripe(0.1), width, { opacity: 0.5, move: [3, 3] })
  p.line(line, linen(0.86), width)
  const { random } = p
  const points: Point[] = []
  for (let v = 0; v < 1; v += 0.11) points.push([x, y - v * (h - bow)])
  for (let i = 1; i < 8; i++) {
    const angle = (i / 8) * Math.PI
    points.push([x + side * bow * (1 - Math.cos(angle)), y - h + bow - Math.sin(angle) * bow])
  }
  p.touches(t => {
    for (const [i, [px, py]] of points.entries()) {
      // The shaft supplies points 0 to 9, so stripes start turning at index 10. Each step adds
      // 0.39, close to the pi / 8 between points on the bend. Changing the 0.11 spacing of the
      // shaft means changing this 9 as well.
      const bend = Math.max(0, i - 9) * 0.39 * side
      t.add(0, stripe(0.5 + random.wobble(0.05)), stroke(px, py, -0.5 + bend, width * 1.24, width * 0.42))
    }
  })
  p.line(line, '#fffdf6', width * 0.14, { opacity: 0.7, move: [-width * 0.24, -width * 0.1] })
}
