/*
 * Paints the wide header pictures, 1440 by 420 pixels, with y growing downward. Each scene takes
 * its landscape from `countryside`, sets its own things into the same picture and ends with
 * `paper`, which has to come last to lie over all of it. The helpers paint straight into the
 * picture they are given, so the order of calls decides what covers what. Places are plain pixel
 * numbers, and things that touch, such as a cup on a stump, agree only through these numbers.
 */
import {
  at,
  ball,
  beam,
  berry,
  blob,
  brass,
  bush,
  carrot,
  cloud,
  contact,
  farTree,
  flowers,
  footGrass,
  hazy,
  hill,
  honey,
  lawn,
  lerp,
  lilac,
  linen,
  mouth,
  mushroom,
  n,
  Picture,
  type Point,
  paper,
  polygon,
  type Ramp,
  rope,
  rose,
  sage,
  shadow,
  sky,
  smooth,
  surface,
  tree,
  turned,
  wisp,
  wood,
  worlds,
} from '../../kit'

/** Headers are cut to a wide strip, and a light plate with the heading lies in their middle. */
const [WIDTH, HEIGHT] = [1440, 420]

/**
 * A ridge line made of two sines, the second one shorter and weaker, so that the hills do not
 * repeat evenly. The line strays from `y` by at most 1.3 times `high`: with 208 and 16 it stays
 * between 187.2 and 228.8.
 */
const swell = (y: number, high: number, length: number, shift: number) => (x: number) =>
  y - high * Math.sin(x / length + shift) - high * 0.3 * Math.sin(x / (length * 0.37) + shift)

/**
 * Paints the landscape from the sky to the lawn and hands the picture back without `paper`, so
 * that callers can still add things beneath that last layer.
 */
function countryside(seed: number, world: typeof worlds.meadow | typeof worlds.lichtung = worlds.meadow) {
  const p = new Picture(WIDTH, HEIGHT, seed)
  sky(p, world, 230)
  wisp(p, 500, 60, 420, 0.6)
  cloud(p, 930, 214, 520, 130, { opacity: 0.85 })
  cloud(p, 190, 208, 360, 90, { opacity: 0.7 })
  // The hills are mixed with this sky colour, by 0.5 at the back, 0.2 in the middle and not at all
  // in front. That makes them recede.
  const air = world.sky[2]
  const far = hazy(world.leaf, air, 0.5)
  hill(p, hazy(world.ground, air, 0.5), swell(208, 16, 210, 1), { top: 0.6, foot: 0.8, dabs: 160, depth: 80 })
  // Trees and hill share this curve. The feet stand 6 pixels below it and vanish only because the
  // hill is painted after the trees.
  const grove = swell(232, 10, 160, 3)
  p.touches(t => {
    for (let x = 0; x < WIDTH; x += p.random.between(16, 44))
      farTree(t, x, grove(x) + 6, p.random.between(11, 22), { ramp: far, depth: x / 1000 })
  })
  hill(p, hazy(world.ground, air, 0.2), grove, { top: 0.66, foot: 0.6, dabs: 260, depth: 90, seed: 4 })
  hill(p, world.ground, swell(272, 12, 330, 5), {
    top: 0.7,
    foot: 0.46,
    dabs: 700,
    depth: 190,
    touch: [40, 5],
    seed: 8,
  })
  // The calm patch is centred on x 720, half the width, where the plate with the heading lies.
  lawn(p, 290, 420, { ramp: world.ground, count: 90, calm: [720, 340, 260, 90] })
  return p
}

/** A row of little flags on a cord that sags between two points. */
export function bunting(
  p: Picture,
  from: Point,
  to: Point,
  sag: number,
  size: number,
  ramps: readonly Ramp[],
) {
  // A parabola: `4 * u * (1 - u)` is 0 at both ends and 1 in the middle, so `sag` is the full drop
  // there. From [300, 92] to [1130, 112] with a sag of 46 the middle hangs at [715, 148].
  const on = (u: number): Point => [lerp(from[0], to[0], u), lerp(from[1], to[1], u) + sag * 4 * u * (1 - u)]
  // One flag for each one and a half flag widths: 830 pixels with size 30 give 18.4, hence 18
  // flags. `to` has to lie to the right of `from`, otherwise the count is not positive and the
  // cord stays bare.
  const count = Math.round((to[0] - from[0]) / (size * 1.5))
  const line = Array.from({ length: 13 }, (_, i) => on(i / 12))
  p.line(smooth(line), '#7a5f52', 2.4)
  p.touches(t => {
    for (let i = 0; i < count; i++) {
      // The half step centres each flag in its share of the cord, so none hangs on an end point.
      const [x, y] = on((i + 0.5) / count)
      // The colours repeat in turn. `ramps` must not be empty once a flag fits, since there would
      // be no ramp to call.
      const ramp = ramps[i % ramps.length]
      const tip = x + t.random.wobble(size * 0.16)
      // `k` scales the flag and `shift` moves it to the right: the dark copy, a little larger and
      // 1.6 pixels aside, shows as an edge. `tip` is drawn once beforehand, so all three layers
      // end at the same crooked point.
      const flag = (k: number, shift: number) =>
        polygon([
          [x - size * 0.46 * k + shift, y],
          [x + size * 0.46 * k + shift, y],
          [tip + shift, y + size * k],
        ])
      t.add(0, ramp(0.3), flag(1.04, 1.6))
      t.add(1, ramp(0.62), flag(1, 0))
      t.add(
        2,
        ramp(0.86),
        polygon([
          [x - size * 0.4, y + 1],
          [x - size * 0.08, y + 1],
          [tip - 1, y + size * 0.8],
        ]),
      )
    }
  })
}

/** A round fairground tent: striped roof with scallops, striped walls, an open front. */
export function tent(p: Picture, x: number, y: number, half: number, high: number, stripe: Ramp) {
  const eaves = y - high * 0.52
  const top = y - high
  const rim = half * 1.12
  shadow(p, x + half * 0.5, y + 6, half * 1.6, half * 0.16)
  const parts = 10
  // Places a point of the round wall as seen from the front: `u` runs from 0 at the left to 1 at
  // the right. Equal steps grow narrow towards the sides. With `half` 128 and ten parts, a stripe
  // next to the middle is about 39.6 pixels wide and the outermost about 6.3.
  const edge = (u: number, wide: number) => x + Math.sin((u - 0.5) * Math.PI) * wide
  // Lowers the middle by `deep` and leaves both sides where they are, which makes the edges look
  // round.
  const bow = (u: number, deep: number) => Math.cos((u - 0.5) * Math.PI) * deep
  for (let i = 0; i < parts; i++) {
    const [a, b] = [i / parts, (i + 1) / parts]
    const ramp = i % 2 ? linen : stripe
    const tone = 0.74 - a * 0.36
    // The order of the corners matters: `surface` below gets its left side and width from the
    // first two, the upper ones.
    const wall: Point[] = [
      [edge(a, half), eaves + bow(a, half * 0.08)],
      [edge(b, half), eaves + bow(b, half * 0.08)],
      [edge(b, half * 1.04), y + bow(b, half * 0.1)],
      [edge(a, half * 1.04), y + bow(a, half * 0.1)],
    ]
    surface(p, polygon(wall), [wall[0][0], eaves, wall[1][0] - wall[0][0], high * 0.52], ramp, {
      top: tone - 0.2,
      bottom: tone,
      touch: [high * 0.12, 3],
      angle: Math.PI / 2,
    })
  }
  // The tip of the doorway lies `half * 0.1` below the eaves, while the roof hangs lower there.
  // The roof therefore has to be painted after it and covers the tip.
  const doorway = `M${at(x - half * 0.3, y + half * 0.1)}C${at(x - half * 0.24, eaves + high * 0.2)} ${at(x - half * 0.1, eaves + high * 0.1)} ${at(x, eaves + half * 0.1)}C${at(x + half * 0.1, eaves + high * 0.1)} ${at(x + half * 0.24, eaves + high * 0.2)} ${at(x + half * 0.3, y + half * 0.1)}Z`
  p.fill(doorway, '#6c4a4c')
  p.glow(x, y - high * 0.08, half * 0.24, high * 0.18, '#ffd99a', 0.7)
  p.line(doorway, linen(0.9), 5, { opacity: 0.9 })
  for (let i = 0; i < parts; i++) {
    const [a, b] = [i / parts, (i + 1) / parts]
    const ramp = i % 2 ? linen : stripe
    const tone = 0.86 - a * 0.44
    const low = eaves + high * 0.02
    const [ax, ay] = [edge(a, rim), low + bow(a, half * 0.12)]
    const [bx, by] = [edge(b, rim), low + bow(b, half * 0.12)]
    // The control point lies 38 % of the way out but 66 % of the way down, below the straight
    // line, so the roof curves inwards like hanging cloth.
    const slope = (px: number, py: number) => `Q${at(lerp(x, px, 0.38), lerp(top, py, 0.66))} ${at(px, py)}`
    // A quadratic curve reaches only half way to its control point, so a scallop hangs about 6 %
    // of `high` below its corners, some 14 pixels for a tent 236 high.
    const scallop = `Q${at((ax + bx) / 2, Math.max(ay, by) + high * 0.12)} ${at(ax, ay)}`
    // Runs the same curve as `slope`, from the rim back to the top. The numbers 0.38 and 0.66 must
    // match there and here, or gaps open between neighbouring stripes.
    const back = `Q${at(lerp(x, ax, 0.38), lerp(top, ay, 0.66))} ${at(x, top)}`
    const shape = `M${at(x, top)}${slope(bx, by)}${scallop}${back}Z`
    surface(p, shape, [Math.min(ax, x), top, Math.abs(bx - ax) + half * 0.5, high * 0.55], ramp, {
      top: tone + 0.08,
      bottom: tone - 0.1,
      touch: [high * 0.1, 3],
      angle: Math.PI / 2 - (0.5 - a) * 1.2,
    })
    p.line(
      `M${at(ax, ay)}Q${at((ax + bx) / 2, Math.max(ay, by) + high * 0.12)} ${at(bx, by)}`,
      ramp(0.2),
      2.4,
      {
        opacity: 0.5,
      },
    )
  }
  p.line(`M${at(x, top)}v${n(-high * 0.2)}`, wood(0.4), 5)
  p.fill(
    `M${at(x + 2, top - high * 0.2)}q${n(half * 0.22)} ${n(-high * 0.01)} ${n(half * 0.4)} ${n(high * 0.05)}q${n(-half * 0.2)} ${n(high * 0.02)} ${n(-half * 0.4)} ${n(high * 0.07)}z`,
    honey(0.66),
  )
  p.touches(t => ball(t, x, top, 7, 7, brass))
  p.touches(t => footGrass(t, x, y + half * 0.08, half * 1.05, { height: 16 }))
}

/**
 * `foot` is where the string ends, and several balloons may share it, as the three in `pavilion`
 * do. The string is painted first and starts at `y + r`, so the balloon, slightly taller than
 * that, covers its upper end.
 */
export function balloon(p: Picture, x: number, y: number, r: number, ramp: Ramp, foot: Point) {
  p.line(`M${at(x, y + r)}Q${at(x + r * 0.3, lerp(y, foot[1], 0.6))} ${at(foot[0], foot[1])}`, '#8b7468', 2)
  p.touches(t => {
    ball(t, x, y, r * 0.9, r * 1.06, ramp)
    t.add(
      9,
      ramp(0.4),
      polygon([
        [x - 5, y + r * 1.14],
        [x + 5, y + r * 1.14],
        [x, y + r],
      ]),
    )
  })
}

/** The games: two tents on a meadow, flags between them. */
export function pavilion(): Picture {
  const p = countryside(31)
  tree(p, 78, 300, 74)
  tree(p, 1376, 306, 84)
  // The cord ends near the poles of the two tents, which stand at x 290 and 1140 and rise from y
  // 102 and 118. Whoever moves a tent has to move these ends as well.
  bunting(p, [300, 92], [1130, 112], 46, 30, [rose, honey, sage, lilac, linen, carrot])
  balloon(p, 470, 196, 25, berry, [452, 330])
  balloon(p, 510, 170, 25, honey, [452, 330])
  balloon(p, 432, 168, 23, lilac, [452, 330])
  tent(p, 290, 338, 128, 236, rose)
  tent(p, 1140, 340, 118, 222, sage)
  p.touches(t => {
    ball(t, 980, 366, 24, 24, carrot)
    ball(t, 940, 378, 14, 14, lilac)
    footGrass(t, 970, 388, 50, { height: 13, depth: 20 })
    bush(t, 1290, 350, 32)
    flowers(t, 130, 372, 90, 16, { count: 26, size: 4 })
    flowers(t, 560, 384, 60, 12, { count: 16, size: 4, kind: 1 })
    flowers(t, 1330, 386, 90, 12, { count: 26, size: 4, kind: 2 })
  })
  paper(p)
  return p
}

/** A paper lantern on a cord. */
export function lantern(p: Picture, x: number, y: number, r: number, ramp: Ramp) {
  p.glow(x, y, r * 2.6, r * 2.6, '#ffe6a8', 0.5)
  p.touches(t => {
    ball(t, x, y, r, r * 0.9, ramp)
    t.add(
      9,
      wood(0.3),
      polygon([
        [x - r * 0.4, y - r * 0.9],
        [x + r * 0.4, y - r * 0.9],
        [x + r * 0.34, y - r * 0.72],
        [x - r * 0.34, y - r * 0.72],
      ]),
    )
  })
}

/** A tree stump to sit on, seen from a little above. */
function stump(p: Picture, x: number, y: number, half: number) {
  contact(p, x, y + 4, half * 1.5, 10)
  // Each row holds a height and the half width there, from top to bottom. The first row has to
  // agree with the height of `mouth` and of the rings below, or the sawn face floats off the
  // trunk.
  turned(
    p,
    x,
    [
      [y - half * 0.9, half * 0.92],
      [y - half * 0.3, half * 0.94],
      [y, half * 1.08],
    ],
    wood,
    { angle: Math.PI / 2, tone: 0.46 },
  )
  mouth(p, x, y - half * 0.9, half * 0.9, wood, wood(0.86))
  for (const k of [0.66, 0.42, 0.2])
    p.line(blob(x, y - half * 0.9, half * 0.9 * k, half * 0.18 * k, p.random, 0.03), wood(0.55), 1.6, {
      opacity: 0.7,
    })
  p.touches(t => footGrass(t, x, y + 4, half * 1.1, { height: 15, ramp: worlds.lichtung.ground }))
}

/**
 * `y` is the foot of the cup and `r` the half width of its opening. The handle comes first: both
 * its ends lie just inside the outline of the body, which covers them.
 */
function cup(p: Picture, x: number, y: number, r: number, ramp: Ramp) {
  p.line(
    `M${at(x + r * 0.9, y - r * 1.2)}q${n(r * 0.9)} ${n(r * 0.1)} ${n(-r * 0.1)} ${n(r * 0.9)}`,
    ramp(0.5),
    4,
  )
  turned(
    p,
    x,
    [
      [y - r * 1.5, r],
      [y - r * 0.7, r * 0.96],
      [y, r * 0.7],
    ],
    ramp,
    { tone: 0.66 },
  )
  mouth(p, x, y - r * 1.5, r, ramp, '#8a5a44')
}

/** Friends: seats around a blanket in a clearing, lanterns in the trees. */
export function clearing(): Picture {
  const world = worlds.lichtung
  const p = countryside(47, world)
  const look = { ramp: world.leaf, grass: world.ground, shade: world.shade }
  tree(p, 220, 300, 96, look)
  tree(p, 1230, 304, 100, look)
  tree(p, 40, 340, 128, look)
  tree(p, 1410, 344, 130, look)
  const cord: Point[] = Array.from({ length: 9 }, (_, i) => [
    250 + i * 118,
    96 + 70 * Math.sin((i / 8) * Math.PI),
  ])
  rope(p, cord, 3)
  // The two end points lie in the trees and get no lantern. That leaves seven, and `i` counts from
  // 0 again, so the colours run honey, rose, linen, carrot and then start over.
  cord.slice(1, -1).forEach(([x, y], i) => {
    lantern(p, x, y + 20, 16, [honey, rose, linen, carrot][i % 4])
  })
  const blanket = polygon([
    [900, 344],
    [1120, 336],
    [1180, 392],
    [880, 402],
  ])
  p.fill(blanket, world.shade, { opacity: 0.35, move: [4, 7] })
  surface(p, blanket, [880, 336, 300, 66], rose, { top: 0.74, bottom: 0.56, touch: [30, 4], angle: -0.05 })
  // The lines join matching points on opposite edges, so they spread with the blanket, 220 pixels
  // wide at the back and 300 in front. The middle line across runs from [890, 373] to [1150, 364].
  // The corners are repeated here as numbers and have to change together with `blanket`.
  let checks = ''
  for (let i = 1; i < 7; i++)
    checks += `M${at(lerp(900, 1120, i / 7), lerp(344, 336, i / 7))}L${at(lerp(880, 1180, i / 7), lerp(402, 392, i / 7))}`
  for (let i = 1; i < 4; i++)
    checks += `M${at(lerp(900, 880, i / 4), lerp(344, 402, i / 4))}L${at(lerp(1120, 1180, i / 4), lerp(336, 392, i / 4))}`
  p.line(checks, linen(0.95), 7, { opacity: 0.5, clip: blanket })
  cup(p, 990, 374, 13, sage)
  cup(p, 1062, 376, 13, lilac)
  stump(p, 300, 360, 42)
  stump(p, 420, 372, 36)
  // The top of the second stump lies at 372 - 36 * 0.9 = 339.6, so a cup with its foot at 342
  // stands on it. It has to be painted after the stump.
  cup(p, 420, 342, 12, honey)
  p.touches(t => {
    mushroom(t, 506, 384, 38)
    mushroom(t, 530, 388, 24, { ramp: honey, dots: false })
    bush(t, 160, 356, 40, { ramp: world.leaf })
    bush(t, 1290, 362, 44, { ramp: world.leaf })
    flowers(t, 210, 388, 110, 12, { count: 26, size: 4, kind: 2, grass: world.ground })
    flowers(t, 1270, 392, 90, 12, { count: 22, size: 4, grass: world.ground })
  })
  paper(p, { shade: world.shade })
  return p
}

/** An open book lying in the grass, seen from the front and a little above. */
function openBook(p: Picture, x: number, y: number, half: number) {
  const deep = half * 0.5
  contact(p, x, y + 6, half * 1.3, 14)
  p.fill(
    polygon([
      [x - half * 0.94, y - deep],
      [x + half * 0.94, y - deep],
      [x + half * 1.14, y + 7],
      [x - half * 1.14, y + 7],
    ]),
    berry(0.4),
  )
  for (const side of [-1, 1]) {
    // One sheet of the half that `side` picks, -1 for left and 1 for right. `lift` raises the
    // middle of the sheet more than its corners, so the page swells as the stack grows.
    const sheet = (lift: number) =>
      `M${at(x, y - deep + 8 - lift * 0.4)}C${at(x + side * half * 0.3, y - deep - 14 - lift)} ${at(x + side * half * 0.7, y - deep - 8 - lift)} ${at(x + side * half * 0.9, y - deep - lift * 0.6)}L${at(x + side * half * 1.08, y - lift * 0.5)}C${at(x + side * half * 0.8, y - 12 - lift)} ${at(x + side * half * 0.32, y - 18 - lift)} ${at(x, y + 6 - lift * 0.4)}Z`
    for (const lift of [0, 3, 6]) p.fill(sheet(lift), linen(0.42 + lift * 0.05))
    const page = sheet(9)
    // The gradient spans the whole book and each page shows only its own half of it. Both pages
    // therefore darken towards the fold.
    p.fill(
      page,
      p.linear(
        [
          [0, linen(side < 0 ? 0.98 : 0.8)],
          [1, linen(side < 0 ? 0.84 : 0.96)],
        ],
        [x - half, 0],
        [x + half, 0],
      ),
    )
    let lines = ''
    for (const k of [0.22, 0.42, 0.62, 0.82]) {
      const ly = y - deep + deep * k - 14
      const [a, b] = side < 0 ? [0.2 + k * 0.02, 0.7 + k * 0.12] : [0.34 + k * 0.04, 0.8 + k * 0.14]
      lines += `M${at(x + side * half * a, ly)}L${at(x + side * half * b, ly + 5)}`
    }
    p.line(lines, '#a08a86', 3, { opacity: 0.6 })
    p.touches(t => {
      for (const [i, k] of [0.2, 0.4, 0.6, 0.8].entries()) {
        // On the left page the dots sit near the outer edge, on the right page near the fold.
        // Either way they stand left of the lines and almost level with them, like marks in a
        // list.
        const [bx, by] = [x + side * half * (side < 0 ? 0.78 + k * 0.14 : 0.22), y - deep + deep * k - 12]
        ball(t, bx, by, 5.5, 4.6, [rose, honey, sage, lilac][i], 5)
      }
    })
    p.line(`M${at(x, y - deep + 4)}L${at(x, y + 2)}`, '#7a5a58', 4, { opacity: 0.35, blur: 2 })
  }
  p.fill(`M${at(x + half * 0.08, y - 4)}q6 20 2 40l8 -7l8 8q2 -22 -6 -42z`, carrot(0.5))
}

/** Closed books lying on each other. */
function pile(
  p: Picture,
  x: number,
  y: number,
  books: ReadonlyArray<readonly [half: number, high: number, ramp: Ramp]>,
) {
  // The first book is the lowest one and sets the width of the shadow. `books` must hold at least
  // one entry, because this line reads it unchecked.
  contact(p, x, y + 4, books[0][0] * 1.3, 11)
  let foot = y
  for (const [half, high, ramp] of books) {
    const shift = p.random.wobble(9)
    const [left, right] = [x - half + shift, x + half + shift]
    const body = `M${at(left + 5, foot)}H${n(right)}V${n(foot - high)}H${n(left + 5)}Q${at(left - 6, foot - high / 2)} ${at(left + 5, foot)}Z`
    surface(p, body, [left, foot - high, half * 2, high], ramp, { top: 0.7, bottom: 0.4, touch: [24, 4] })
    // The pages leave 5 pixels of cover above and below, so a book 30 high shows 20 pixels of
    // paper. `high` has to stay above 10.
    p.fill(
      `M${at(right - half * 0.9, foot - high + 5)}H${n(right + 1)}V${n(foot - 5)}H${n(right - half * 0.9)}Q${at(right - half * 0.98, foot - high / 2)} ${at(right - half * 0.9, foot - high + 5)}Z`,
      linen(0.86),
    )
    p.line(
      `M${at(right - half * 0.86, foot - high / 2 - 2)}H${n(right - 1)}M${at(right - half * 0.86, foot - high / 2 + 4)}H${n(right - 1)}`,
      linen(0.4),
      1.4,
      { opacity: 0.7 },
    )
    p.line(`M${at(left + half * 0.3, foot - high + 2)}v${n(high - 4)}`, brass(0.7), 4, { opacity: 0.8 })
    foot -= high
  }
  // Hands back the height of the uppermost cover, so that something can be set on the pile: 372 -
  // 30 - 26 - 24 = 292 in `journal`.
  return foot
}

/** The journal: a book full of plans in the grass, with more of them and a pot of flowers beside it. */
export function journal(): Picture {
  const p = countryside(59)
  tree(p, 60, 296, 80)
  tree(p, 1390, 298, 82)
  openBook(p, 300, 366, 168)
  beam(p, [470, 376], [560, 348], 11, { ramp: honey, tone: 0.6 })
  // The pencil's bare wood and its lead are fitted by hand to the end of the beam at [560, 348]
  // and have to move with it.
  p.touches(t => {
    t.add(
      0,
      linen(0.7),
      polygon([
        [559, 342],
        [577, 342],
        [562, 354],
      ]),
    )
    t.add(
      1,
      '#5b4a52',
      polygon([
        [570, 342],
        [577, 342],
        [571, 347],
      ]),
    )
  })
  const top = pile(p, 1130, 372, [
    [112, 30, sage],
    [98, 26, rose],
    [84, 24, lilac],
  ])
  // The pot hangs on `top`, so it follows the pile when books change. Its foot reaches down to 2
  // pixels above the uppermost cover, and its first row has to match `mouth` below.
  turned(
    p,
    1122,
    [
      [top - 46, 33],
      [top - 40, 31],
      [top - 2, 22],
    ],
    carrot,
  )
  mouth(p, 1122, top - 46, 33, carrot)
  p.touches(t => {
    flowers(t, 1122, top - 72, 26, 12, { count: 13, size: 9, kind: 1 })
    flowers(t, 1122, top - 62, 20, 8, { count: 6, size: 8 })
    bush(t, 1270, 356, 38)
    footGrass(t, 300, 382, 190, { height: 16 })
    footGrass(t, 1130, 380, 120, { height: 15 })
    flowers(t, 100, 386, 70, 12, { count: 18, size: 4 })
    flowers(t, 640, 392, 60, 10, { count: 14, size: 4, kind: 2 })
    flowers(t, 930, 390, 60, 10, { count: 14, size: 4, kind: 1 })
    flowers(t, 1340, 392, 70, 10, { count: 18, size: 4, kind: 1 })
  })
  paper(p)
  return p
}
