/*
 * Paints two pictures: a tall cave scene with a round window onto an evening landscape, and a wide
 * bowl-shaped nest. Both exported functions build a fresh Picture from back to front and return
 * it, so the order of their calls decides what covers what. The helpers paint onto the Picture
 * they are given, add strokes to a batch of touches, or return a path. Within a batch the first
 * argument of `add` is a depth, chosen so that shadows sit under leaves and props stand before
 * rocks. Most coordinates are absolute pixels with y growing downwards, so things that touch have
 * to be moved together.
 */
import {
  at,
  azure,
  bark,
  blob,
  blossoms,
  crystal,
  dab,
  farHouse,
  fir,
  flower,
  hill,
  honey,
  leaf,
  lerp,
  lilac,
  mushroom,
  noise,
  Picture,
  type Point,
  paper,
  type Ramp,
  ramp,
  rock,
  rose,
  rosette,
  sky,
  smooth,
  stroke,
  surface,
  type Touches,
  wisp,
  worlds,
} from '../../kit'
import { fern } from '../yards/ferns'

/**
 * Both ramps run from dark to light: tones near 0 give deep shade, tones near 1 the lit end.
 * Lighting further down is therefore written as sums of small shifts in tone.
 */
const earth = ramp('#2b2140', '#46365c', '#6a5478', '#94789a', '#c3a6b8')
const sill = ramp('#3c3054', '#62506f', '#8f7688', '#c09c98', '#ecc8ac')

/** The walls of a cave: light around (x, y), darkness towards the rim, strokes that run around. */
function hollow(p: Picture, ramp: Ramp, [cx, cy]: Point) {
  // Inside this function the parameter `ramp` hides the imported `ramp`; here it turns a tone into
  // a colour and builds no new ramp.
  const { random, width, height } = p
  const glow = p.radial(
    [
      [0, ramp(0.72)],
      [0.45, ramp(0.42)],
      [1, ramp(0.02)],
    ],
    [cx, cy],
    width * 0.92,
  )
  p.wash(glow)
  p.touches(
    t => {
      // Strokes stop at 72% of the height, about 1106 of the cave's 1536 pixels. The floor starts
      // near 850 to 884 and is painted later, so the wall below it needs no strokes.
      for (let i = 0; i < 2600; i++) {
        const [x, y] = [random() * width, random() * height * 0.72]
        // Distance from the light as a share of the width, with height counting for less, so the
        // light falls off in an upright ellipse. With the centre at (512, 800), a stroke at (0,
        // 800) gets 512 / 881 = 0.58 and a tone of about 0.25 before noise, against 0.62 at the
        // centre.
        const out = Math.hypot(x - cx, (y - cy) * 0.8) / (width * 0.86)
        const tone = 0.62 - out * 0.64 + noise(x / 120, y / 90, 4) * 0.22
        // A quarter turn on top of the direction away from the centre makes the stroke follow the
        // circle instead of pointing at the light.
        const around = Math.atan2(y - cy, x - cx) + Math.PI / 2
        t.add(1, ramp(tone), stroke(x, y, around, random.between(30, 90), 9))
      }
    },
    { opacity: 0.5 },
  )
}

/** The evening outside: a moon over wooded hills, and a village with its first lights. */
function evening(p: Picture): void {
  // Nothing is clipped here: the positions are laid out for the cave's window around (512, 392),
  // and the caller's clip group cuts off what reaches past it.
  const { random } = p
  sky(p, { sky: ['#6d6bb0', '#a98cc0', '#e6ad9f', '#ffdca8'] }, 560)
  for (let i = 0; i < 26; i++) {
    const r = random.between(1.2, 2.8)
    p.fill(blob(random.between(270, 760), random.between(190, 330), r, r, random, 0, 6), '#fff6dc', {
      opacity: random.between(0.4, 0.9),
    })
  }
  p.glow(640, 300, 120, 120, '#fff0c8', 0.7)
  p.fill(blob(640, 300, 36, 36, random, 0.004, 18), '#fff4d6')
  p.fill(blob(630, 292, 9, 7, random, 0.1), '#f3dcb6', { opacity: 0.6 })
  p.fill(blob(650, 312, 6, 5, random, 0.1), '#f3dcb6', { opacity: 0.6 })
  wisp(p, 420, 290, 220, 0.4, '#ffe3cf')
  wisp(p, 560, 384, 260, 0.45, '#ffe3cf')
  // The ridge swings between y - high and y + high, and `shift` keeps the crests of the three
  // hills from lining up. The first hill at x = 512 gives 452 - 20 * sin(5.65), about 464. Call it
  // from far to near, as each hill is painted over the one before.
  const swell = (tones: Ramp, y: number, high: number, shift: number) =>
    hill(p, tones, x => y - high * Math.sin(x / 110 + shift), { top: 0.72, foot: 0.3, dabs: 420, depth: 110 })
  swell(ramp('#8d7bae', '#b796b8', '#e0b3b4'), 452, 20, 1)
  swell(ramp('#5f6796', '#7f7fa8', '#b096b4'), 486, 16, 3.4)
  for (const [x, y, s] of [
    [430, 492, 1.1],
    [466, 488, 0.9],
    [398, 496, 0.8],
    [500, 494, 0.8],
  ])
    farHouse(p, x, y, s, {
      wall: '#c9a3a6',
      shade: '#7f739c',
      roof: '#8d6a8c',
      roofShade: '#6a5a86',
      window: '#ffe08c',
    })
  p.touches(t => {
    const woods = ramp('#3f5070', '#5a6d86', '#8a8fa4')
    for (let x = 260; x < 780; x += random.between(20, 34))
      fir(t, x, 548 + random.wobble(10), random.between(44, 84), random.between(26, 40), {
        ramp: woods,
        snow: null,
        depth: x / 1000,
      })
  })
  // Follows the firs on purpose: its crest runs between 544 and 560, so it overlaps their feet
  // around 548.
  swell(ramp('#3c4c62', '#52657a', '#7d8496'), 552, 8, 2)
}

/** A root that winds from a to its tip, thinning out; lit where it faces the window. */
function root(p: Picture, points: readonly Point[], width: number): void {
  // Gives one edge of the root, with k = 1 or -1 choosing the side. Each point moves at right
  // angles to the line between its neighbours. It needs at least two points, and neighbours that
  // differ, or the length is 0 and the division yields NaN.
  const side = (k: number) =>
    points.map(([x, y], i): Point => {
      const [[ax, ay], [bx, by]] = [points[Math.max(0, i - 1)], points[Math.min(points.length - 1, i + 1)]]
      const length = Math.hypot(bx - ax, by - ay)
      // i / points.length stays below 1, so the last point keeps some width. For six points and a
      // width of 120 the half width falls from 60 to about 13.5.
      const half = (width / 2) * (1 - (i / points.length) ** 1.4) * k
      return [x - ((by - ay) / length) * half, y + ((bx - ax) / length) * half]
    })
  // The second edge is reversed so that the outline runs down one side and back up the other.
  // slice(1) drops that path's opening move command, and the L joins both edges into one closed
  // shape.
  const shape = `${smooth(side(1))}L${smooth(side(-1).reverse()).slice(1)}Z`
  p.fill(shape, '#1c1530', { opacity: 0.4, move: [10, 12], blur: 8 })
  p.fill(shape, bark(0.16))
  p.touches(
    t => {
      const { random } = t
      for (let i = 0; i < 300; i++) {
        // Subtracting 1.001 rather than 1 keeps k + 1 a valid index. With six points `at` stays
        // under 4.999, so k is at most 4 and points[5] still exists.
        const at = random() * (points.length - 1.001)
        const [k, part] = [Math.floor(at), at % 1]
        const [[ax, ay], [bx, by]] = [points[k], points[k + 1]]
        const across = random.wobble(0.5)
        const slope = Math.atan2(by - ay, bx - ax)
        // Holds the whole local width here, not half of it as in `side`, because `across` already
        // measures from the middle of the root.
        const half = width * (1 - (at / points.length) ** 1.4)
        const [x, y] = [
          lerp(ax, bx, part) - Math.sin(slope) * half * across,
          lerp(ay, by, part) + Math.cos(slope) * half * across,
        ]
        // The sign flips at the middle of the picture, so both left and right roots brighten on
        // the side towards the window. On a left root running straight down, across = -0.4 lies to
        // the right and adds 0.36, giving a tone of 0.72 before the wobble.
        const inward = Math.sin(slope) * across * (x < 512 ? -1 : 1) * 0.9
        t.add(
          1,
          bark(0.36 + inward + random.wobble(0.12)),
          stroke(x, y, slope + random.wobble(0.1), random.between(24, 70), random.between(2.4, 5)),
        )
      }
    },
    { clip: shape, opacity: 0.85 },
  )
}

/** Strands of leaves that hang from the roof. */
function strand(t: Touches, x: number, top: number, length: number, size: number, depth: number): void {
  const { random } = t
  const ivy = worlds.lichtung.leaf
  // The step is drawn anew on every pass, so gaps vary; at size 34 they lie between about 14 and
  // 25 pixels. A size of 0 would never advance the loop.
  for (let s = 0; s < length; s += size * random.between(0.4, 0.74)) {
    const k = s / length
    // Adding x inside the sine gives neighbouring strands different phases, so they do not sway in
    // step.
    const px = x + Math.sin(s / 46 + x) * 7
    const near = lerp(size, size * 0.5, k) * random.between(0.75, 1.2)
    for (const side of [-1, 1]) {
      const turn = Math.PI / 2 - side * random.between(0.15, 1.15)
      const tone = 0.3 + k * 0.26 + random.wobble(0.14) - side * 0.05
      // The darker copy, shifted by (2, 3), serves as the leaf's shadow and sits 0.1 lower in
      // depth than the leaf itself. Adding k lets lower leaves overlap the ones above them.
      t.add(depth + k, ivy(tone - 0.22), leaf(px + 2, top + s + 3, turn, near, near * 0.56))
      t.add(depth + k + 0.1, ivy(tone), leaf(px, top + s, turn, near, near * 0.54))
    }
  }
}

/** The warm hollow under an old tree in which eggs are hatched: a round window to the evening, roots, moss, little lights. */
export function cave(): Picture {
  const p = new Picture(1024, 1536, 17)
  const { random } = p
  hollow(p, earth, [512, 800])
  // Point i of `of` on the uneven window outline, scaled by k. The noise is sampled over 14 units
  // whatever the count, so the 28-point outline and the ring of 25 stones share the same bumps: 14
  // of 28 and 12.5 of 25 both read the noise at 7.
  const around = (i: number, of: number, k: number): Point => {
    const angle = (i / of) * Math.PI * 2
    const r = k * (1 + noise(i * (14 / of), 3) * 0.06)
    return [512 + Math.cos(angle) * 226 * r, 392 + Math.sin(angle) * 186 * r]
  }
  const mouthOf = (k: number) =>
    smooth(
      Array.from({ length: 28 }, (_, i) => around(i, 28, k)),
      true,
    )
  p.glow(512, 400, 500, 460, '#ffcf9c', 0.5)
  // Cut a little wider than the opening, at 1.04. The sill line at 1.13 is 52 wide and reaches
  // inwards to about 229 pixels from the centre sideways, which covers the cut edge at 235.
  p.group({ clip: mouthOf(1.04) }, () => evening(p))
  p.line(mouthOf(1), '#2b2140', 26, { opacity: 0.35, blur: 8 })
  p.line(mouthOf(1.13), sill(0.02), 52)

  // Field stones hold the window, mossy at the top
  p.touches(t => {
    const count = 25
    for (let i = 0; i < count; i++) {
      const [x, y] = around(i + random.wobble(0.14), count, 1.12)
      const w = random.between(72, 92)
      const h = random.between(58, 70)
      // Stones above y = 440 get moss, a limit slightly below the window's middle at 392. The
      // extra 6 in depth for odd stones makes neighbours of similar height overlap in turn.
      rock(t, x, y + h * 0.46, w, h, {
        ramp: sill,
        moss: y < 440 ? worlds.lichtung.leaf : undefined,
        depth: y + (i % 2) * 6,
      })
    }
  })

  const floor = (x: number) => 880 - 30 * Math.cos((x - 512) / 300)
  // The outline starts at x = -30, ends at 1070 and closes at 1540, past the picture on three
  // sides, so no rim of the floor shows at the border.
  const shape = `${smooth(Array.from({ length: 12 }, (_, i): Point => [i * 100 - 30, floor(i * 100 - 30)]))}V1540H-30Z`
  surface(p, shape, [0, 840, 1024, 696], earth, { top: 0.6, bottom: 0.16, touches: 1500, touch: [70, 8] })
  // Both thick roots come after the floor because their tips, at 930 and 950, reach below its
  // upper edge and would otherwise vanish under it.
  root(
    p,
    [
      [60, -40],
      [176, 120],
      [196, 330],
      [150, 560],
      [186, 760],
      [150, 930],
    ],
    120,
  )
  root(
    p,
    [
      [980, -40],
      [850, 130],
      [846, 350],
      [884, 580],
      [842, 780],
      [890, 950],
    ],
    128,
  )
  root(
    p,
    [
      [300, -30],
      [262, 60],
      [226, 190],
      [236, 330],
      [206, 450],
    ],
    48,
  )
  root(
    p,
    [
      [760, -30],
      [786, 70],
      [812, 210],
      [800, 370],
      [820, 470],
    ],
    44,
  )

  // The nest stands on a cushion of moss
  p.glow(530, 1030, 440, 110, '#1c1530', 0.5)
  p.touches(t => {
    const moss = ramp('#2f3f54', '#42605a', '#668458', '#9aac66', '#d3cd8c')
    for (let i = 0; i < 900; i++) {
      const angle = random() * Math.PI * 2
      // The square root spreads the tufts evenly over the ellipse; a plain random radius would
      // crowd them in the middle.
      const out = Math.sqrt(random())
      const [u, v] = [Math.cos(angle) * out, Math.sin(angle) * out]
      const [x, y] = [512 + u * 366, 1000 + v * 62]
      const tone = 0.5 - u * 0.16 - v * 0.24 + random.wobble(0.13)
      t.add(y, moss(tone), rosette(x, y, random.between(10, 22), random, 6))
    }
  })
  // Depth sets the layers in this batch, not the order of the loops: ferns 1000, rocks 1010 to
  // 1090, crystals 1174 to 1222, mushrooms 2330 to 2420, moss tufts 2600, hanging leaves from
  // 3000. A new prop needs a depth on this scale.
  p.touches(t => {
    for (const [x, y, w, h] of [
      [196, 1010, 130, 92],
      [150, 1080, 150, 100],
      [838, 1016, 136, 96],
      [890, 1090, 150, 104],
    ])
      rock(t, x, y, w, h, { ramp: earth, moss: worlds.lichtung.leaf, depth: y })
    for (const [x, y, size] of [
      [246, 968, 1],
      [802, 980, 0.94],
    ])
      for (const [dx, h, lean, tones] of [
        [-24, 84, -0.24, lilac],
        [26, 74, 0.26, azure],
        [0, 122, 0.03, rose],
      ] as const)
        crystal(t, x + dx * size, y, h * size, 30 * size, tones, lean, 1100 + h)
    for (const [x, y, h, cap] of [
      [306, 1030, 58, honey],
      [280, 1046, 40, rose],
      [738, 1040, 62, rose],
      [768, 1052, 42, honey],
      [216, 1110, 70, rose],
      [824, 1120, 74, honey],
    ] as const)
      mushroom(t, x, y, h, { ramp: cap, depth: 1300 + y })
    for (const [x, y] of [
      [176, 968],
      [866, 974],
    ])
      fern(t, x, y, 124, { depth: 1000, tone: 0.44 })
    // These tufts hide the feet of the crystals and mushrooms, so their centres repeat or lie
    // between those positions; move both together. `half` also sets the number: 46 gives 37 tufts,
    // 20 gives 16.
    for (const [x, y, half] of [
      [246, 970, 46],
      [802, 982, 46],
      [216, 1110, 20],
      [824, 1120, 20],
      [292, 1044, 34],
      [752, 1050, 34],
    ])
      for (let i = 0; i < half * 0.8; i++)
        t.add(
          2600,
          worlds.lichtung.leaf(0.4 + random.wobble(0.2)),
          rosette(x + random.wobble(half), y + random.between(-4, 8), random.between(7, 13), random, 6),
        )
    // Leaves hang in from above
    for (let i = 0; i < 30; i++) {
      const x = 150 + i * 25 + random.wobble(8)
      // Squaring keeps the strands short before the window and long at the sides. In the middle
      // only 70 to 130 pixels remain, while near x = 150 the length reaches roughly 130 to 360.
      const edge = Math.abs(x - 512) / 360
      strand(t, x, -10, random.between(70, 130) + edge ** 2 * random.between(60, 230), 34, 3000 + (i % 3) * 2)
    }
  })
  for (const [x, y] of [
    [246, 910],
    [802, 926],
  ])
    p.glow(x, y, 120, 100, '#ffd9e6', 0.34)
  p.glow(512, 930, 420, 150, '#ffdcae', 0.34)
  for (let i = 0; i < 24; i++) {
    // Steps of 2.4 radians, about 137.5 degrees, set successive lights far apart and keep them
    // from lining up in spokes.
    const angle = i * 2.4
    const [x, y] = [512 + Math.cos(angle) * lerp(230, 330, random()), 740 + Math.sin(angle) * 300]
    p.glow(x, y, 24, 24, '#ffe7ae', 0.6)
    p.fill(blob(x, y, 3.4, 3.4, random, 0), '#fff6d8')
  }
  paper(p, { shade: '#1c1530', foot: 0.4 })
  return p
}

/** A thin twig from a to b, bowed by `sag`. */
function twig([x1, y1]: Point, [x2, y2]: Point, sag: number, width: number): string {
  // The sag moves the control points, and a quadratic curve follows them only half way: a sag of 4
  // bows the twig by 2 pixels, downwards. In the same way the controls at plus and minus `width`
  // leave it `width` thick in the middle and pointed at both ends.
  const [mx, my] = [(x1 + x2) / 2, (y1 + y2) / 2 + sag]
  return `M${at(x1, y1)}Q${at(mx, my - width)} ${at(x2, y2)}Q${at(mx, my + width)} ${at(x1, y1)}`
}

/** The big nest of the hatchery: a deep bowl of twigs, lined with down that an egg has pressed a hollow into. */
export function bowl(): Picture {
  const p = new Picture(1040, 560, 12)
  const { random } = p
  const twigs = ramp('#4a3440', '#704f49', '#9a7358', '#c79f74', '#ecd0a0')
  const down = ramp('#a98088', '#d3ab9f', '#efd2b8', '#fbe9d2', '#fffaf0')
  const [cx, cy, rx, ry] = [520, 176, 440, 126]
  // Angle 0 is the right end, and 0 to π runs along the near side because y grows downwards: π / 2
  // gives (520, 302), 3π / 2 the far point (520, 50). `lift` is in pixels, and positive values
  // lower the point.
  const rim = (angle: number, k = 1, lift = 0): Point => [
    cx + Math.cos(angle) * rx * k,
    cy + Math.sin(angle) * ry * k + lift,
  ]

  // The far side: its inner wall lies in shade
  p.touches(t => {
    t.add(0, twigs(0.14), blob(cx, cy, rx, ry, random, 0.01, 20))
    for (let i = 0; i < 620; i++) {
      const angle = Math.PI + random.between(-0.12, Math.PI + 0.12)
      const k = random.between(0.86, 1.04)
      const reach = random.between(0.08, 0.2)
      const outer = (k - 0.86) / 0.18
      const tone = 0.24 + outer * 0.36 - Math.cos(angle) * 0.12 + random.wobble(0.1)
      t.add(
        Math.round(outer * 5),
        twigs(tone),
        twig(
          rim(angle - reach, k + random.wobble(0.03)),
          rim(angle + reach, k + random.wobble(0.03)),
          -ry * 0.02,
          random.between(3, 7),
        ),
      )
    }
  })

  // Down, plucked into soft heaps
  p.touches(t => {
    t.add(0, down(0.3), blob(cx, cy + 22, rx * 0.88, ry * 0.84, random, 0.015, 20))
    for (let i = 0; i < 330; i++) {
      const angle = random() * Math.PI * 2
      const out = Math.sqrt(random())
      const [x, y] = [cx + Math.cos(angle) * rx * 0.84 * out, cy + 24 + Math.sin(angle) * ry * 0.78 * out]
      // A soft bump with its peak of 1 at (520, 246) that darkens the down by up to 0.2, so the
      // heaps seem pressed in there. The glow after this batch deepens the same spot.
      const hollow = Math.exp(-(((x - cx) / 170) ** 2) - ((y - cy - 70) / 40) ** 2)
      const tone = 0.6 - Math.cos(angle) * out * 0.16 + Math.sin(angle) * out * 0.12 - hollow * 0.2
      const r = random.between(16, 32) * (0.7 + (y - cy + ry) / (ry * 3))
      // Heaps are sorted in rows of 8 pixels, nearer ones on top. The offsets 0.2 and 0.4 stay
      // below 1, so shadow, body and highlight do not leave their row.
      const depth = 1 + Math.round(y / 8)
      t.add(depth, down(tone - 0.16), blob(x + 2, y + 4, r * 1.2, r * 0.62, random, 0.1, 9))
      t.add(depth + 0.2, down(tone + random.wobble(0.06)), blob(x, y, r * 1.14, r * 0.56, random, 0.1, 9))
      t.add(
        depth + 0.4,
        down(tone + 0.16),
        blob(x - r * 0.3, y - r * 0.16, r * 0.6, r * 0.24, random, 0.12, 8),
      )
    }
  })
  p.glow(cx + 10, cy + 82, 180, 40, '#7a4c60', 0.5)

  // The near side: bands of twigs around a round belly
  const bottom = 492
  // v runs from 0 at the rim to 1 at the foot. The power keeps the belly wide for long: k is 1.02
  // at the top, 0.89 half way and 0.46 at the foot. Subtracting ry * 0.46 cancels the ellipse's
  // own drop, so the front ends exactly at 492.
  const belly = (angle: number, v: number): Point => {
    const k = 1.02 - 0.56 * v ** 2.1
    const [x, y] = rim(angle, k)
    return [x, y + v * (bottom - cy - ry * 0.46)]
  }
  const line = (v: number) => Array.from({ length: 25 }, (_, i) => belly(Math.PI * (1 - i / 24), v))
  p.fill(`${smooth(line(0))}L${smooth([...line(0.985)].reverse()).slice(1)}Z`, twigs(0.1))
  p.touches(t => {
    for (let layer = 0; layer < 3; layer++)
      for (let i = 0; i < 520; i++) {
        const v = random() ** 0.9
        const angle = random.between(0.02, Math.PI - 0.02)
        const reach = random.between(0.09, 0.24)
        const slant = random.wobble(0.1)
        const [a, b] = [
          belly(Math.max(-0.06, angle - reach), Math.max(-0.02, v * 0.94 + slant)),
          belly(Math.min(Math.PI + 0.06, angle + reach), Math.max(-0.02, v * 0.94 - slant)),
        ]
        const sag = (1 - v) * 9 * Math.sin(angle)
        // Light comes from the left: the left end of the rim gets 0.74, the right end of the foot
        // 0.
        const round = 0.52 - Math.cos(angle) * 0.22 - v * 0.3
        const tone = round + (layer - 1) * 0.13 + random.wobble(0.13)
        // Layers take depths 0 to 6, 10 to 16 and 20 to 26, so a lighter layer lies wholly over
        // the darker one before. The plait starts at 40 to stay above them all.
        t.add(layer * 10 + Math.round((1 - v) * 6), twigs(tone), twig(a, b, sag, random.between(3.4, 8)))
      }
    // A thick plait closes the rim
    for (let i = 0; i < 230; i++) {
      const angle = random.between(-0.06, Math.PI + 0.06)
      const reach = random.between(0.07, 0.15)
      const high = random.wobble(15)
      t.add(
        40 + Math.round((15 - high) / 6),
        twigs(0.62 + Math.cos(angle) * -0.16 - high * 0.012 + random.wobble(0.12)),
        twig(
          rim(angle - reach, 1.01, high + random.wobble(9)),
          rim(angle + reach, 1.01, high + random.wobble(9)),
          4,
          random.between(4, 8),
        ),
      )
    }
  })

  // Ivy and a few flowers, in two garlands
  p.touches(t => {
    const ivy = worlds.lichtung.leaf
    // The two ranges of angles leave the front middle, around π / 2, free of leaves. The flower
    // angles below fall inside these ranges, and their depth of 100 beats the highest leaf at
    // 45.4.
    for (const [from, to] of [
      [0.18, 1.12],
      [2.16, 2.98],
    ])
      for (let i = 0; i < 46; i++) {
        const angle = random.between(from, to)
        const [x, y] = rim(angle, 1.02, random.between(-10, 40))
        const turn = random.between(0.4, 2.7)
        const size = random.between(22, 36)
        const tone = 0.56 + Math.cos(angle) * -0.14 + random.wobble(0.16)
        t.add(i, ivy(tone - 0.3), leaf(x + 2, y + 4, turn, size, size * 0.52))
        t.add(i + 0.2, ivy(tone), leaf(x, y, turn, size, size * 0.5))
        t.add(i + 0.4, ivy(tone + 0.24), dab(x, y, turn, size * 0.8, 1.8))
      }
    for (const angle of [0.42, 0.6, 0.94, 2.3, 2.62, 2.8]) {
      const [x, y] = rim(angle, 1.02, random.between(2, 24))
      flower(t, x, y, random.between(11, 15), blossoms[Math.round(angle * 10) % 2], 100)
    }
  })
  return p
}
