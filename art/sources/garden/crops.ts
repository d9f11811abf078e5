/*
 * Draws the garden crops by pairing two kinds of function. A `Plant` paints the whole plant for a
 * share of growth from 0 to 1, and a `Fruit` paints one fruit at a given place, radius and depth.
 * `crops` joins them under a name; `growth` turns such a pair into five frames, and `harvest`
 * shows the picked crop by itself. Plants share `FOOT` as their ground line and stand around x =
 * 200, while the depth numbers decide which part covers which.
 */
import {
  at,
  azure,
  ball,
  berry,
  blob,
  bush,
  carrot,
  dab,
  flower,
  frond,
  honey,
  leaf as leafShape,
  lerp,
  lilac,
  linen,
  mound,
  mushroom,
  n,
  Picture,
  type Point,
  polygon,
  puff,
  type Ramp,
  ramp,
  smooth,
  soil,
  stroke,
  type Touches,
  worlds,
} from '../../kit'

/**
 * `leaf` is a colour ramp here; the leaf outline of the kit comes in as `leafShape` to keep the
 * two apart.
 */
const { leaf } = worlds.meadow
/**
 * The ground line in the growth frames, which are 400 by 480. Since y runs downwards, plants
 * subtract their height from it.
 */
const FOOT = 440
const tomato = ramp('#8f3440', '#c65149', '#e87c5e', '#f7ac84', '#ffdcbc')
const plum = ramp('#4f3b72', '#7a5d9c', '#a486c2', '#cdb4de', '#f2e4f2')
const ice = ramp('#5b86a8', '#8fbcd0', '#c3e2e8', '#eefaf6')
const pea = ramp('#4f7d3c', '#7fae4c', '#b2d468', '#e2f0a4')
const pink = ramp('#94466c', '#c66f92', '#e79cb2', '#f8c8cd', '#fff0ea')
const amber = ramp('#a8641f', '#dd9a34', '#f7c65c', '#ffe9ac')
const pale = ramp('#4f8f98', '#7fb8b4', '#b3dccb', '#e6f3da')
const moss = ramp('#3f6448', '#648a55', '#97b56f', '#cfdc9c')
const pumpkin = ramp('#a3522b', '#d67b3a', '#f0a454', '#fbc983', '#fff0c4')

/**
 * `r` is a nominal radius, and parts may reach beyond it: the carrot ends 1.5 `r` below its
 * middle. A fruit also uses depths above the one given, up to `depth + 7.1` for the lantern, so
 * overlapping fruit need enough distance in depth.
 */
type Fruit = (t: Touches, x: number, y: number, r: number, depth: number) => void
/**
 * `fruit` is null until the plant is ripe. Several plants show flowers instead once `grown` passes
 * 0.6.
 */
type Plant = (t: Touches, grown: number, fruit: Fruit | null) => void

const round =
  (colour: Ramp, long = 1): Fruit =>
  (t, x, y, r, depth) =>
    ball(t, x, y, r, r * long, colour, depth)

/** A smooth body of any outline, given around its middle in radii and lit like a ball. */
function body(
  t: Touches,
  x: number,
  y: number,
  r: number,
  outline: readonly Point[],
  colour: Ramp,
  depth: number,
) {
  // Ten rings shrink from full size to about 0.24 while moving up and left and growing lighter,
  // from tone 0.14 to about 0.80. The last ring lies at `depth + 0.45`, so the highlight at 0.6
  // stays on top.
  for (let i = 0; i < 10; i++) {
    const v = i / 10
    const k = 1 - v * 0.84
    const [dx, dy] = [-0.24 * v * r, -0.26 * v * r]
    const ring = outline.map(([u, w]): Point => [x + u * r * k + dx, y + w * r * k + dy])
    t.add(depth + v * 0.5, colour(0.14 + v ** 0.8 * 0.72), smooth(ring, true))
  }
  t.add(depth + 0.6, colour(1), blob(x - r * 0.34, y - r * 0.42, r * 0.12, r * 0.09, t.random, 0.06, 8))
}

/** The little green star on top of a fruit, with its stalk. */
function calyx(t: Touches, x: number, y: number, r: number, depth: number, green: Ramp = leaf) {
  t.add(depth, green(0.3), dab(x, y, -1.4, r * 0.56, r * 0.2))
  for (let i = 0; i < 5; i++) {
    // The five leaves fan from just above the right side, straight down at `i = 2` (1.57), to just
    // above the left side, so they hang over the top of the fruit.
    const angle = -0.3 + (i / 4) * 3.74
    t.add(depth + 0.1, green(0.66 - i * 0.08), leafShape(x, y, angle, r * 0.62, r * 0.3))
  }
}

/**
 * Ten corners, 36 degrees apart, start straight up and alternate between 1.12 and 0.62 radii.
 * `body` smooths them into a soft star with five arms.
 */
const STAR = Array.from({ length: 10 }, (_, i): Point => {
  const [angle, k] = [(i / 10) * Math.PI * 2 - 1.57, i % 2 ? 0.62 : 1.12]
  return [Math.cos(angle) * k, Math.sin(angle) * k]
})

const starry =
  (colour: Ramp): Fruit =>
  (t, x, y, r, depth) =>
    body(t, x, y, r, STAR, colour, depth)

/** Beads around a middle, like a blackberry. */
const beaded =
  (colour: Ramp): Fruit =>
  (t, x, y, r, depth) => {
    // A dark base shows between the beads and closes the gaps.
    t.add(depth, colour(0.1), blob(x, y, r * 0.86, r, t.random, 0.03, 12))
    for (let row = 0; row < 5; row++) {
      const v = row / 2 - 1
      // The rows hold 3, 4, 5, 4 and 2 beads from top to bottom; the extra one taken from the last
      // row makes the lower end narrower.
      const count = 5 - Math.abs(row - 2) - (row === 4 ? 1 : 0)
      for (let i = 0; i < count; i++) {
        const u = count > 1 ? (i / (count - 1)) * 2 - 1 : 0
        const wide = Math.sqrt(Math.max(0.1, 1 - v * v * 0.72)) * 0.72
        ball(t, x + u * wide * r, y + v * r * 0.74, r * 0.28, r * 0.27, colour, depth + 0.1 + row * 0.01)
      }
    }
    calyx(t, x, y - r * 0.9, r, depth + 2)
  }

/** A berry with the new moon on its skin. */
const moonlit: Fruit = (t, x, y, r, depth) => {
  ball(t, x, y, r, r, azure, depth)
  // The crescent opens to the right. Its outer edge is a half circle of radius `m` from top to
  // bottom, and the way back uses 1.15 `m`, a flatter arc that bulges less and leaves about 0.42
  // `m` of light at the widest point.
  const [mx, my, m] = [x + r * 0.06, y + r * 0.1, r * 0.46]
  t.add(
    depth + 1.2,
    '#fff6d2',
    `M${at(mx + m * 0.3, my - m)}A${n(m)} ${n(m)} 0 1 0 ${at(mx + m * 0.3, my + m)}A${n(m * 1.15)} ${n(m * 1.15)} 0 0 1 ${at(mx + m * 0.3, my - m)}Z`,
  )
  calyx(t, x, y - r * 0.9, r * 0.8, depth + 2)
}

/** A tomato with the morning still on it. */
const dewy: Fruit = (t, x, y, r, depth) => {
  ball(t, x, y, r * 1.06, r * 0.94, tomato, depth)
  for (const [u, v, k] of [
    [0.42, 0.2, 0.17],
    [0.06, 0.52, 0.13],
    [-0.5, 0.26, 0.11],
  ]) {
    // Each drop is a dark blob under a smaller pale one that sits slightly higher and to the left,
    // so a shaded rim remains below.
    t.add(
      depth + 1.2,
      '#7d8fae',
      blob(x + u * r, y + v * r + r * 0.03, k * r, k * r * 1.1, t.random, 0.03, 8),
    )
    t.add(
      depth + 1.3,
      '#e4f5f4',
      blob(x + u * r - r * 0.02, y + v * r, k * r * 0.8, k * r * 0.86, t.random, 0.03, 8),
    )
  }
  calyx(t, x, y - r * 0.8, r * 1.1, depth + 2)
}

/**
 * Points are in radii with y downwards, and the tip is at 1.3. The glow in `glowing` starts at
 * 1.24 and 1.18, so it has to move along when the tip does.
 */
const PEPPER: readonly Point[] = [
  [0, -0.84],
  [0.5, -0.92],
  [0.76, -0.46],
  [0.62, 0.2],
  [0.34, 0.84],
  [0.02, 1.3],
  [-0.22, 0.92],
  [-0.56, 0.24],
  [-0.76, -0.44],
  [-0.5, -0.92],
]

/** A pepper whose tip glows like embers. */
const glowing: Fruit = (t, x, y, r, depth) => {
  body(t, x, y, r, PEPPER, tomato, depth)
  t.add(depth + 0.7, '#f6a24e', leafShape(x + r * 0.03, y + r * 1.24, -1.62, r * 0.8, r * 0.4))
  t.add(depth + 0.8, '#ffdb86', leafShape(x + r * 0.02, y + r * 1.18, -1.62, r * 0.44, r * 0.2))
  calyx(t, x, y - r * 0.84, r, depth + 2)
}

/** A pumpkin with a friendly light inside. */
const lantern: Fruit = (t, x, y, r, depth) => {
  // The ribs run from the outside in, so the rising depth puts the middle one in front. Outer ribs
  // are also lower, about 0.68 `r` against 0.8 `r`.
  for (const [i, u] of [-0.74, 0.74, -0.42, 0.42, 0].entries())
    ball(
      t,
      x + u * r,
      y + Math.abs(u) * r * 0.05,
      r * 0.44,
      r * (0.8 - Math.abs(u) * 0.16),
      pumpkin,
      depth + i,
    )
  t.add(depth + 6, leaf(0.26), dab(x, y - r * 0.64, -1.3, r * 0.56, r * 0.3))
  t.add(depth + 6.1, leaf(0.56), dab(x - r * 0.03, y - r * 0.66, -1.3, r * 0.48, r * 0.14))
  // Called twice: a larger brown face at 1.24 lies under a bright one at 0.94 and shows around it
  // as the cut edge. The upper lip dips to the same height both times, while the lower lip sinks
  // with `k`.
  const face = (k: number) => {
    const eye = (u: number) => blob(x + u * r, y - r * 0.1, r * 0.12 * k, r * 0.15 * k, t.random, 0.02, 10)
    const [w, d] = [r * (0.3 + k * 0.1), r * 0.26 * k]
    return `${eye(-0.34)}${eye(0.34)}M${at(x - w, y + r * 0.2)}Q${at(x, y + r * 0.3)} ${at(x + w, y + r * 0.2)}Q${at(x, y + r * 0.26 + d * 1.7)} ${at(x - w, y + r * 0.2)}Z`
  }
  t.add(depth + 7, '#9c4c2a', face(1.24))
  t.add(depth + 7.1, '#ffe9a2', face(0.94))
}

/** A root cut like a gem. */
const gem: Fruit = (t, x, y, r, depth) => {
  // Tone also sets the depth, so lighter facets lie over darker ones. The full outline needs the
  // lowest tone, 0.1, to stay underneath, where it shows through the narrow gaps as dark edges.
  const face = (tone: number, ...points: Point[]) =>
    t.add(depth + tone * 0.1, ice(tone), polygon(points.map(([u, v]): Point => [x + u * r, y + v * r])))
  face(
    0.1,
    [-0.84, -0.3],
    [-0.4, -0.74],
    [0.4, -0.74],
    [0.84, -0.3],
    [0.56, 0.36],
    [0.02, 1.3],
    [-0.56, 0.36],
  )
  face(0.94, [-0.8, -0.3], [-0.38, -0.7], [-0.3, -0.2])
  face(0.84, [-0.38, -0.7], [0.38, -0.7], [0.26, -0.2], [-0.3, -0.2])
  face(0.62, [0.38, -0.7], [0.8, -0.3], [0.26, -0.2])
  face(0.78, [-0.8, -0.28], [-0.3, -0.17], [-0.04, 1.2], [-0.54, 0.34])
  face(0.56, [-0.27, -0.17], [0.24, -0.17], [0.02, 1.22])
  face(0.34, [0.27, -0.17], [0.8, -0.28], [0.54, 0.34], [0.05, 1.2])
  t.add(depth + 1, ice(1), stroke(x - r * 0.5, y + r * 0.1, 1.2, r * 0.6, r * 0.08))
  // The middle leaf is the longest and lies in front; tones fall from 0.96 on the left to 0.44 on
  // the right.
  for (const side of [-2, -1, 0, 1, 2])
    t.add(
      depth + 2 - Math.abs(side) * 0.1,
      pale(0.7 - side * 0.13),
      leafShape(x, y - r * 0.66, -1.57 + side * 0.42, r * (1 - Math.abs(side) * 0.16), r * 0.34),
    )
}

const SHOULDER: readonly Point[] = [
  [0, -0.9],
  [0.52, -0.92],
  [0.8, -0.5],
  [0.62, 0.4],
  [0, 1.5],
  [-0.62, 0.4],
  [-0.8, -0.5],
  [-0.52, -0.92],
]

/** A carrot, fat above and thin below. */
const shoulder: Fruit = (t, x, y, r, depth) => {
  body(t, x, y, r, SHOULDER, carrot, depth)
  for (const [u, v] of [
    [-0.34, -0.2],
    [0.36, -0.42],
    [0.2, 0.1],
  ])
    t.add(depth + 0.8, carrot(0.22), stroke(x + u * r, y + v * r, 0.12, r * 0.4, r * 0.06))
}

/** An open pod; `heart` sits in the middle of its peas. */
const pod =
  (colour: Ramp, heart?: string): Fruit =>
  (t, x, y, r, depth) => {
    const lean = -1.2
    // Turns pod coordinates into picture coordinates: `u` runs along the leaning pod and `v`
    // across it, both in radii. `on(1, 0)` lands about 0.36 `r` to the right and 0.93 `r` up.
    const on = (u: number, v: number): Point => [
      x + Math.cos(lean) * u * r - Math.sin(lean) * v * r,
      y + Math.sin(lean) * u * r + Math.cos(lean) * v * r,
    ]
    // Starting at -1.5 `k` with a length of 3 `k` keeps every hull centred on the pod, so the
    // smaller one leaves an even dark rim.
    const hull = (k: number) => leafShape(...on(-1.5 * k, 0), lean, r * 3 * k, r * 1.5 * k)
    t.add(depth, colour(0.2), hull(1))
    t.add(depth + 0.1, colour(0.56), hull(0.93))
    t.add(depth + 0.2, colour(0.12), leafShape(...on(-1.14, 0.02), lean, r * 2.3, r * 0.9))
    // With a heart, the middle pea at index 1 is left out and the heart takes its place.
    for (const [i, u] of [-0.66, 0, 0.64].entries())
      if (i !== 1 || !heart) ball(t, ...on(u, 0), r * 0.35, r * 0.34, colour, depth + 1 + i * 0.01)
    if (heart) {
      const h = r * 0.38
      t.add(
        depth + 3,
        heart,
        `M${at(x, y + h)}C${at(x - h * 1.7, y)} ${at(x - h, y - h * 1.2)} ${at(x, y - h * 0.4)}C${at(x + h, y - h * 1.2)} ${at(x + h * 1.7, y)} ${at(x, y + h)}Z`,
      )
    }
    t.add(depth + 4, colour(0.42), dab(...on(1.3, 0), lean - 0.3, r * 0.62, r * 0.16))
  }

/**
 * The cob wraps around this list with `% 6`, so that number has to follow its length.
 */
const RAINBOW = [tomato, pumpkin, honey, leaf, azure, plum]

/** A cob with all colours of the rainbow, half out of its husk. */
const cob: Fruit = (t, x, y, r, depth) => {
  t.add(depth, leaf(0.2), blob(x, y - r * 0.1, r * 0.62, r * 1.2, t.random, 0.02, 12))
  for (let row = 0; row < 9; row++) {
    const v = row / 4 - 1
    const wide = Math.sqrt(1 - v * v * 0.8) * 0.56
    for (let i = 0; i < 5; i++) {
      const u = i / 2 - 1
      // Counting from the middle column outwards bends the stripes into a V. The top row reads
      // honey, pumpkin, tomato, pumpkin, honey, and each row below moves one colour on.
      const colour = RAINBOW[(row + Math.abs(i - 2)) % 6]
      ball(
        t,
        x + u * wide * r,
        y + v * r * 1.06 - r * 0.1,
        r * 0.17,
        r * 0.16,
        colour,
        depth + 1 + row * 0.01,
      )
    }
  }
  // Depth 3 puts the husk over the kernels, which start from depth 1. Both leaves rise from a
  // point below the cob and spread to its two sides.
  for (const side of [-1, 1]) {
    const angle = -1.57 + side * 0.36
    t.add(depth + 3, leaf(0.4 - side * 0.1), leafShape(x, y + r * 1.24, angle, r * 2, r * 0.74))
    t.add(
      depth + 3.1,
      leaf(0.64 - side * 0.1),
      leafShape(x - r * 0.02, y + r * 1.2, angle, r * 1.84, r * 0.56),
    )
    t.add(depth + 3.2, leaf(0.84 - side * 0.1), dab(x, y + r * 1.1, angle, r * 1.4, r * 0.07))
  }
}

/** A clover blossom heavy with honey. */
const blossom: Fruit = (t, x, y, r, depth) => {
  t.add(depth, pink(0.1), blob(x, y, r * 0.94, r * 0.88, t.random, 0.03, 12))
  for (let row = 0; row < 5; row++) {
    // Rows go from the bottom at 0.7 to the top at -0.74 with rising depth, so upper petals
    // overlap lower ones like tiles.
    const v = 0.7 - row * 0.36
    const half = Math.sqrt(Math.max(0.12, 1 - v * v)) * 0.8
    // The widest row gets 6 petals and the lowest 4. The minimum of 3 also keeps `count - 1` below
    // from becoming zero.
    const count = Math.max(3, Math.round(half * 7))
    for (let i = 0; i < count; i++) {
      const u = (i / (count - 1)) * 2 - 1
      const [px, py, turn] = [x + u * half * r, y + v * r * 0.8, -1.57 + u * 0.8]
      const tone = 0.36 + row * 0.12 - u * 0.14
      t.add(
        depth + 0.1 + row * 0.1,
        pink(tone - 0.16),
        leafShape(px + 1, py + r * 0.26, turn, r * 0.56, r * 0.34),
      )
      t.add(
        depth + 0.15 + row * 0.1,
        pink(tone + 0.14),
        leafShape(px, py + r * 0.22, turn, r * 0.5, r * 0.24),
      )
    }
  }
  ball(t, x + r * 0.3, y + r * 0.78, r * 0.22, r * 0.3, amber, depth + 1)
}

/** Leaves from the ground, and the top of a root that shows when it is ripe. */
const rooted =
  (foliage: Ramp, root: Fruit): Plant =>
  (t, grown, fruit) => {
    const h = lerp(60, 232, grown)
    // Gives 6, 8 and 9 stalks for growth 0.42, 0.86 and 1. For growth from 0 up there are at least
    // 3, which the division by `stalks - 1` relies on.
    const stalks = Math.round(3 + grown * 6)
    for (let i = 0; i < stalks; i++)
      frond(
        t,
        200,
        FOOT - 26,
        -1.57 + lerp(-0.85, 0.85, stalks > 1 ? i / (stalks - 1) : 0.5),
        h * (1 - Math.abs(i / (stalks - 1) - 0.5) * 0.4),
        {
          ramp: foliage,
          leaflet: 0.24,
          depth: i % 3,
        },
      )
    // Young plants show leaves only. In bloom the root appears with radius 32, ripe with 46.
    if (grown < 0.7) return
    // `fruit` only serves as the sign of ripeness here; what gets drawn is `root`. At 46 the
    // middle of a carrot lies about 65 px above `FOOT` and its tip just below it, where the earth
    // hides it.
    const r = fruit ? 46 : 32
    root(t, 200, FOOT - r * 1.42, r, 20)
    // It still sits in the earth
    for (let i = 0; i < 34; i++) {
      const [u, v] = [t.random.wobble(1), t.random()]
      // Depth 30 and more puts the earth over the root, which starts at 20, and lower clods go in
      // front of higher ones.
      t.add(
        30 + Math.round((1 - v) * 5),
        soil(0.34 + v * 0.24 - u * 0.14),
        blob(200 + u * 70, FOOT - 10 - v * (1 - u * u) * r * 0.62, 15, 10, t.random, 0.1, 8),
      )
    }
  }

/** A rounded bush that bears fruit all over. */
const shrubby =
  (foliage: Ramp, size = 1, blossom = '#fff1dc'): Plant =>
  (t, grown, fruit) => {
    const r = lerp(34, 118, grown) * size
    bush(t, 200, FOOT - 14, r, { ramp: foliage, leaf: Math.max(9, r * 0.13) })
    // Places are in bush radii, sideways from the middle and upwards from the base, so fruit and
    // flowers spread out with the bush.
    const places = [
      [-1.18, 0.24],
      [-0.76, 0.62],
      [-0.62, 0.08],
      [-0.22, 1],
      [-0.16, 0.44],
      [0.3, 0.76],
      [0.36, 0.16],
      [0.78, 0.52],
      [1.16, 0.2],
    ]
    for (const [i, [u, v]] of places.entries()) {
      const [x, y] = [200 + u * r, FOOT - 26 - v * r]
      // Steps of 4 keep the calyx of one fruit, up to `depth + 2.1`, below the next fruit. At
      // growth 0.42 the bush has neither fruit nor flowers.
      if (fruit) fruit(t, x, y, 27 * size, 60 + i * 4)
      else if (grown > 0.6) flower(t, x, y, 15, [blossom, '#f7d27c'], 60 + i)
    }
  }

/** A plant that climbs a pole. */
const climbing =
  (foliage: Ramp): Plant =>
  (t, grown, fruit) => {
    const h = lerp(70, 330, grown)
    // The pole stands 30 px longer than the plant is high, but at least 200: at growth 0.35 the
    // plant measures 161 and the pole 200.
    if (grown > 0.3) t.add(0, '#a98763', dab(204, FOOT - 10, -1.55, Math.max(h + 30, 200), 9))
    const count = Math.round(5 + grown * 13)
    for (let i = 0; i < count; i++) {
      // `v` is the share of the height, from 0 to just under 1. Leaves alternate sides, and those
      // near the top are up to 40 percent smaller.
      const v = i / count
      const side = i % 2 ? 1 : -1
      const size = lerp(54, 88, grown) * (1 - v * 0.4) * t.random.between(0.72, 1.14)
      const [x, y] = [203 + Math.sin(v * 11) * 15, FOOT - 24 - v * h]
      const angle = -1.57 + side * (1.3 - v * 0.4 + t.random.wobble(0.46))
      const tone = 0.46 - side * 0.1 + v * 0.12
      t.add(1 + v, foliage(tone - 0.2), leafShape(x, y + 4, angle, size, size * 0.66))
      t.add(1.1 + v, foliage(tone + 0.04), leafShape(x, y, angle, size * 0.95, size * 0.58))
      t.add(1.2 + v, foliage(tone + 0.2), leafShape(x, y - 1, angle - 0.12, size * 0.72, size * 0.2))
    }
    // Seven fruit alternate sides, 38 px apart in height, moving closer to the pole as they climb:
    // the first hangs at x = 146, the last at about 163. Steps of 5 in depth leave room for a pod,
    // whose stalk lies at `depth + 4`.
    if (fruit)
      for (let i = 0; i < 7; i++)
        fruit(t, 202 + (i % 2 ? 58 : -56) * (1 - i * 0.05), FOOT - 62 - i * 38, 29, 40 + i * 5)
    else if (grown > 0.6)
      for (let i = 0; i < 7; i++)
        flower(t, 202 + (i % 2 ? 46 : -42), FOOT - 70 - i * 36, 13, ['#f7e6f0', '#f7d27c'], 40 + i)
  }

/**
 * A low heap of leaf puffs, highest in the middle and flat at both ends. Multiples of 0.618
 * without their whole part scatter the puffs without chance: `u` begins -1, 0.236, -0.528.
 */
const vine =
  (foliage: Ramp): Plant =>
  (t, grown, fruit) => {
    const wide = lerp(40, 165, grown)
    for (let i = 0; i < 5 + grown * 12; i++) {
      const u = ((i * 0.618) % 1) * 2 - 1
      puff(
        t,
        200 + u * wide,
        FOOT - 34 - (1 - u * u) * lerp(16, 84, grown) * ((i * 0.37) % 1),
        lerp(22, 40, grown),
        { ramp: foliage, leaf: 15, depth: i },
      )
    }
    // The small fruit lies in front of the large one. The gap of 10 in depth is needed because a
    // lantern uses a little over 7.
    if (fruit) {
      fruit(t, 214, FOOT - 62, 84, 50)
      fruit(t, 96, FOOT - 38, 46, 60)
    } else if (grown > 0.6)
      for (const [x, y] of [
        [130, 350],
        [246, 330],
        [200, 384],
      ])
        flower(t, x, y, 23, ['#f6c66a', '#e59a45'], 50)
  }

const corn: Plant = (t, grown, fruit) => {
  const h = lerp(60, 350, grown)
  // `k` scales the height and sets the depth, so the tall middle stalk stands in front of the
  // other two.
  for (const [x, k] of [
    [150, 0.86],
    [250, 0.9],
    [200, 1],
  ]) {
    t.add(k * 4, leaf(0.42), dab(x, FOOT - 14, -1.57, h * k, 15))
    for (let i = 0; i < 5 * grown + 2; i++) {
      const side = i % 2 ? 1 : -1
      t.add(
        k * 4 + 1,
        leaf(0.6 - side * 0.1),
        leafShape(x, FOOT - 20 - h * k * 0.14 * i, -1.57 + side * 0.72, h * 0.46, 26),
      )
    }
    if (grown > 0.75)
      for (let i = -2; i <= 2; i++)
        t.add(k * 4 + 3, honey(0.66), dab(x, FOOT - h * k, -1.57 + i * 0.2, 46, 6))
    // Only the two outer stalks bear a cob, moved 6 px towards the middle. Depth 40 puts it over
    // all stalks and leaves.
    if (fruit && x !== 200) fruit(t, x + (x < 200 ? 6 : -6), FOOT - h * k * 0.46, 56, 40)
  }
}

/**
 * Four mushrooms that differ only in place and scale. `fruit` acts as a switch: when ripe, the
 * pale caps turn green and get dots.
 */
const toadstools: Plant = (t, grown, fruit) => {
  for (const [x, k] of [
    [128, 0.62],
    [276, 0.7],
    [200, 1],
    [240, 0.4],
  ])
    mushroom(t, x, FOOT - 12, lerp(36, 250, grown) * k, {
      ramp: fruit ? ramp('#5d7a48', '#8aa560', '#bccb84', '#eceec0') : linen,
      dots: Boolean(fruit),
      depth: k * 10,
    })
}

const sapling: Plant = (t, grown, fruit) => {
  const h = lerp(50, 210, grown)
  // The trunk ends 10 px above the middle of the top crown, so its upper end stays hidden in the
  // leaves.
  t.add(0, '#8f6e55', dab(200, FOOT - 10, -1.57, h + 30, lerp(8, 26, grown)))
  puff(t, 200, FOOT - h - 30, lerp(30, 112, grown), { ramp: leaf, leaf: 15, depth: 2 })
  if (grown > 0.4) {
    puff(t, 130, FOOT - h, lerp(10, 72, grown), { ramp: leaf, leaf: 15, depth: 3 })
    puff(t, 268, FOOT - h - 4, lerp(10, 70, grown), { ramp: leaf, leaf: 15, depth: 4 })
  }
  for (let i = 0; i < 9; i++) {
    // Steps of 2.3 radians around an oval of 100 by 70 px put successive fruit far apart and fill
    // the crown without chance.
    const [x, y] = [200 + Math.cos(i * 2.3) * 100, FOOT - h - 30 + Math.sin(i * 2.3) * 70]
    if (fruit) fruit(t, x, y, 24, 40 + i)
    else if (grown > 0.6) flower(t, x, y, 15, ['#fbd8d0', '#f7d27c'], 40 + i)
  }
}

const clover: Plant = (t, grown, fruit) => {
  // This `n` hides the number formatter `n` from the kit inside this function. It comes to 13
  // stems in bloom and 15 when ripe.
  const n = Math.round(4 + grown * 11)
  for (let i = 0; i < n; i++) {
    const u = n > 1 ? (i / (n - 1)) * 2 - 1 : 0
    const [x, y] = [
      200 + u * lerp(50, 135, grown),
      FOOT - 20 - lerp(34, 190, grown) * (0.5 + ((i * 0.618) % 0.5)),
    ]
    // The stem needs an angle and a length, so both are worked out from its foot, drawn in towards
    // the middle, to the leaf at `x`, `y`.
    t.add(
      i * 0.1,
      leaf(0.36),
      dab(
        200 + u * 60,
        FOOT - 16,
        Math.atan2(y - FOOT + 16, x - 200 - u * 60),
        Math.hypot(y - FOOT + 16, x - 200 - u * 60),
        6,
      ),
    )
    for (const turn of [-2.6, -1.57, -0.54])
      t.add(
        3 + i * 0.1,
        leaf(0.5 + ((i * 0.3) % 0.3)),
        blob(x + Math.cos(turn) * 19, y + Math.sin(turn) * 16, 20, 17, t.random, 0.04, 8),
      )
    // Every second stem bears a blossom, which makes 7 of the 15 when ripe.
    if (fruit && i % 2) {
      fruit(t, x, y - 38, 27, 20 + i * 3)
    }
  }
}

interface Crop {
  plant: Plant
  fruit: Fruit
}

/** Every crop: how it grows and what it bears. */
export const crops: Readonly<Record<string, Crop>> = {
  carrot: { plant: rooted(leaf, shoulder), fruit: shoulder },
  apple: { plant: sapling, fruit: round(tomato) },
  berry: { plant: shrubby(leaf, 0.9), fruit: round(berry, 1.15) },
  magic: { plant: shrubby(lilac, 0.85, '#fff4c8'), fruit: starry(honey) },
  honigklee: { plant: clover, fruit: blossom },
  samtbeere: { plant: shrubby(moss), fruit: beaded(plum) },
  regenbohne: { plant: climbing(leaf), fruit: pod(azure) },
  laternenkuerbis: { plant: vine(leaf), fruit: lantern },
  moospilz: { plant: toadstools, fruit: round(moss) },
  kristallruebe: { plant: rooted(pale, gem), fruit: gem },
  glutpaprika: { plant: shrubby(leaf, 0.92), fruit: glowing },
  sternlinse: { plant: climbing(pale), fruit: starry(honey) },
  tautomate: { plant: climbing(moss), fruit: dewy },
  freundschaftserbse: { plant: climbing(leaf), fruit: pod(pea, '#ee8f92') },
  mondbeere: { plant: shrubby(pale, 0.95, '#f2ecff'), fruit: moonlit },
  regenbogenmais: { plant: corn, fruit: cob },
}

/**
 * Nothing is drawn until the returned function runs, and each call makes its own `Picture`, so
 * frames share no state. The mound comes first and the plant stands on it.
 */
const frame = (draw: (t: Touches) => void) => () => {
  const p = new Picture(400, 480, 13)
  mound(p, 200, FOOT, 112)
  p.touches(draw)
  return p
}

/** Seed, sprout, young plant, in bloom, ripe. */
export const growth = ({ plant, fruit }: Crop) => [
  frame(t => {
    for (const x of [166, 200, 236])
      t.add(0, honey(0.5), blob(x, FOOT - 34 - (x === 200 ? 6 : 0), 11, 8, t.random, 0.05, 8))
    // The frames share one scale: a whisper of height keeps the seed small
    t.add(1, '#ffffff00', stroke(200, 60, 0, 4, 2))
  }),
  frame(t => {
    for (const [x, k] of [
      [160, 0.8],
      [204, 1.1],
      [246, 0.8],
    ]) {
      // The stem is 52 `k` long and its two leaves start at 46 `k`, so a short tip shows above
      // them.
      t.add(0, leaf(0.46), dab(x, FOOT - 26, -1.57, 52 * k, 8))
      for (const side of [-1, 1])
        t.add(
          1,
          leaf(0.66 - side * 0.12),
          leafShape(x, FOOT - 26 - 46 * k, -1.57 + side * 0.95, 44 * k, 24 * k),
        )
    }
  }),
  frame(t => plant(t, 0.42, null)),
  frame(t => plant(t, 0.86, null)),
  frame(t => plant(t, 1, fruit)),
]

/** Where and how large the fruit lie that are not three of a kind. */
const SERVED: Readonly<Record<string, readonly [x: number, y: number, r: number][]>> = {
  laternenkuerbis: [[130, 134, 92]],
  kristallruebe: [[130, 118, 76]],
  regenbohne: [
    [92, 118, 56],
    [160, 128, 60],
  ],
  freundschaftserbse: [[132, 120, 72]],
  regenbogenmais: [[130, 112, 74]],
}

/** A few of the fruit, ready to eat. */
export const harvest = (name: string) => () => {
  // `name` must be a key of `crops`; taking `fruit` from an unknown entry would throw.
  const { fruit } = crops[name]
  const p = new Picture(260, 240, 9)
  p.glow(130, 208, 96, 12, '#28503f', 0.4)
  p.touches(t => {
    if (name === 'moospilz') {
      mushroom(t, 100, 206, 150, { ramp: moss })
      mushroom(t, 176, 210, 100, { ramp: moss, depth: 9 })
      return
    }
    // Names without an entry in `SERVED` get two fruit side by side and a slightly larger third
    // one above, drawn in front.
    const spots = SERVED[name] ?? [
      [84, 156, 40],
      [178, 158, 40],
      [131, 104, 44],
    ]
    if (name === 'honigklee')
      for (const [x, y, turn] of [
        [66, 194, 3.5],
        [196, 196, -0.4],
        [130, 206, 1.57],
      ])
        for (const side of [-0.8, 0, 0.8])
          t.add(0, leaf(0.5 + side * 0.1), leafShape(x, y, turn + side, 36, 26))
    // Ten steps of depth per fruit keep all parts of one, even the lantern face, below the next.
    // Starting at 10 leaves depth 0 for the clover leaves.
    spots.forEach(([x, y, r], i) => {
      fruit(t, x, y, r, 10 + i * 10)
    })
  })
  return p
}
