/*
 * Composes a wide landscape in layers, from the sky down to the nearest grass, and returns it as a
 * Picture. Each slope has a function that gives its crest height for an x, and what stands on that
 * slope asks the same function for its footing, so changing a curve moves hill, crops and trees
 * together. Distant trees are painted before the hill in front of them, which hides their feet.
 * Houses, bushes and the large trees have fixed coordinates and do not follow a changed curve. The
 * helpers for crops, mill and apples draw straight into the picture or touches they are given.
 */
import {
  band,
  bark,
  blob,
  bush,
  cloud,
  drift,
  farHouse,
  farTree,
  flowers,
  footGrass,
  hazy,
  hill,
  houses,
  inSnow,
  lawn,
  leaf,
  lerp,
  n,
  noise,
  Picture,
  type Point,
  paper,
  puff,
  ramp,
  road,
  shadow,
  sky,
  type Touches,
  tree,
  tuft,
  wayHome,
  wisp,
  worlds,
} from '../../kit'

const { meadow: world } = worlds
const air = '#c9dfdb'
const cool = ramp('#2c5653', '#3c6d5b', '#578c60', '#82ab6a', '#aec97f', '#d9dfa2')
const farHills = ramp('#86abb4', '#a3c1bf', '#bfd2c3', '#dbe2cb')
const fieldHills = ramp('#7da69b', '#97bba0', '#b6cfa6', '#d8dfb6')
const midHills = ramp('#5f8f78', '#7fa97f', '#a3c185', '#cdd79c')
const farLeaf = hazy(world.leaf, air, 0.5)
const midLeaf = hazy(cool, air, 0.2)

/** A strip of another crop along a slope, with its furrows and a hedge at its lower edge. */
function field(
  p: Picture,
  ridge: (x: number) => number,
  from: number,
  to: number,
  top: Point,
  foot: Point,
  colour: string,
) {
  // The last pair is not a position: it holds the distances below the ridge at the left and right
  // end, blended across seven points. With [14, 8] the edge starts 14 under the ridge and ends 8
  // under it.
  const edge = (left: number, right: number, [a, b]: Point) =>
    Array.from({ length: 7 }, (_, i): Point => {
      const x = lerp(left, right, i / 6)
      return [x, ridge(x) + lerp(a, b, i / 6)]
    })
  // The foot is drawn in by 14 on the left and 8 on the right, so a strip from 600 to 770 runs
  // from 614 to 762 at its lower edge.
  const shape = band(edge(from, to, top), edge(from + 14, to - 8, foot))
  p.fill(shape, inSnow() ? '#f4f5f4' : colour, { opacity: 0.55 })
  let furrows = ''
  for (let i = 0; i < 9; i++) {
    // Taking the middle of each ninth keeps furrows off the upper and lower edges: k runs from
    // about 0.06 to 0.94.
    const k = (i + 0.5) / 9
    furrows += `M${n(from + 8)} ${n(ridge(from) + lerp(top[0], foot[0], k))}L${n(to - 6)} ${n(ridge(to) + lerp(top[1], foot[1], k))}`
  }
  // Furrows are straight while the strip bends with the ridge, so the clip cuts off whatever
  // strays outside.
  p.line(furrows, '#fff6d8', 1, { opacity: 0.35, clip: shape })
  p.touches(t => {
    for (let k = 0; k <= 1; k += 0.022) {
      const x = lerp(from, to, k)
      const y = ridge(x) + lerp(foot[0], foot[1], k)
      // Low noise leaves gaps in the hedge; as the noise follows x, they come in stretches and not
      // puff by puff.
      if (noise(x / 22, 9) > -0.55)
        puff(t, x, y, t.random.between(3, 6.5), { ramp: farLeaf, leaf: 3, depth: y, caps: 0 })
    }
  })
}

/** A small windmill on the far hill. */
function mill(p: Picture, x: number, y: number, s: number) {
  // Turns the mill's own units into picture coordinates: the origin is the middle of its foot,
  // negative v goes up, and s scales both axes.
  const path = (points: Point[]) => `M${points.map(([u, v]) => `${n(x + u * s)} ${n(y + v * s)}`).join('L')}Z`
  p.fill(
    path([
      [-6, 0],
      [-4, -22],
      [4, -22],
      [6, 0],
    ]),
    '#f3e8d2',
  )
  p.fill(
    path([
      [1, 0],
      [1, -22],
      [4, -22],
      [6, 0],
    ]),
    '#c9bdb4',
    { opacity: 0.7 },
  )
  p.fill(
    path([
      [-5.5, -21],
      [0, -30],
      [5.5, -21],
    ]),
    '#bf8a7c',
  )
  for (let i = 0; i < 4; i++) {
    // The hub lies 21 units above the foot. Every sail is drawn pointing straight up from there
    // and then turned about it, at 24, 114, 204 and 294 degrees, so the 21 here has to match the
    // one in the sail's points.
    const turn = [i * 90 + 24, x, y - 21 * s] as const
    p.fill(
      path([
        [-0.5, -21],
        [-0.5, -38],
        [3, -38],
        [2.6, -25],
        [0.5, -24],
      ]),
      '#fbf3e0',
      { turn },
    )
    p.line(`M${n(x)} ${n(y - 21 * s)}V${n(y - 38 * s)}`, '#a78a7a', 0.9, { turn })
  }
}

/** Ripe apples in threes, on the lit side of a crown. */
function apples(t: Touches, x: number, y: number, r: number, count: number) {
  const { random } = t
  for (let i = 0; i < count; i++) {
    const angle = random() * Math.PI * 2
    // The square root spreads clusters evenly over the area instead of crowding them in the
    // middle. The factor 0.8 keeps their centres within 0.84 r sideways and 0.64 r up and down.
    const out = Math.sqrt(random()) * 0.8
    const [cx, cy] = [x + Math.cos(angle) * r * 1.05 * out, y + Math.sin(angle) * r * 0.8 * out]
    for (let k = 0; k < random.pick([1, 2, 3]); k++) {
      const s = r * random.between(0.028, 0.036)
      const [ax, ay] = [cx + k * r * 0.07 + random.wobble(r * 0.02), cy + random.wobble(r * 0.06)]
      // An apple is a dark rim set down and to the right, a body, a highlight up and to the left,
      // and a leaf. The depths 1 to 4 are shared by all the apples, so no rim can cover a
      // neighbour's body.
      t.add(1, '#9a5a4c', blob(ax + s * 0.15, ay + s * 0.2, s, s, random, 0.03, 7))
      t.add(2, '#d98a6c', blob(ax, ay, s * 0.88, s * 0.88, random, 0.03, 7))
      t.add(3, '#f6c19c', blob(ax - s * 0.3, ay - s * 0.35, s * 0.3, s * 0.26, random, 0.03, 6))
      t.add(4, world.leaf(0.55), leaf(ax, ay - s, -0.9 + random.wobble(0.6), s * 1.9, s * 1.1))
    }
  }
}

/**
 * Paints the tree first and the fruit over it in a separate touches call. The fruit centres on a
 * point 1.95 r above the foot, moved sideways by the lean: a tree at 404, 636 with r = 108 and
 * lean 0.05 has it near 409, 425.
 */
function appleTree(p: Picture, x: number, y: number, r: number, lean: number, count: number) {
  tree(p, x, y, r, { lean })
  p.touches(t => apples(t, x + lean * r, y - r * 1.95, r, count))
}

/** The home meadow: apple trees frame a view over fields to a farm and a windmill. */
export function meadow(): Picture {
  const p = new Picture(1536, 1024, 12)
  const { random, width } = p

  sky(p, world, 370)
  cloud(p, 905, 350, 400, 150, { opacity: 0.95, peak: 0.62 })
  cloud(p, 560, 345, 260, 62, { opacity: 0.8, peak: 0.3 })
  cloud(p, 1230, 330, 300, 90, { opacity: 0.85, peak: 0.4 })
  cloud(p, 300, 300, 300, 90, { opacity: 0.85 })
  wisp(p, 660, 150, 300)
  wisp(p, 1130, 110, 330, 0.45)
  wisp(p, 330, 90, 300, 0.4)
  p.endSky()

  hill(p, farHills, x => 356 - 34 * Math.sin(x / 170 + 0.2) - 14 * Math.sin(x / 61 + 2), {
    top: 0.4,
    foot: 0.95,
    dabs: 260,
    depth: 110,
    amount: 0.12,
  })
  // Crest of the farmed slope. The mill and all the crop strips hang from it: at x = 700 it gives
  // about 408, so the mill's foot stands at 414.
  const fields = (x: number) => 398 - 26 * Math.sin(x / 230 + 3) - 7 * Math.sin(x / 70)
  hill(p, fieldHills, fields, { top: 0.45, foot: 0.9, dabs: 420, depth: 130, amount: 0.18, seed: 5 })
  mill(p, 700, fields(700) + 6, 1.15)
  field(p, fields, 600, 770, [14, 8], [44, 30], '#ead9a0')
  field(p, fields, 790, 930, [10, 22], [34, 50], '#d9c4bb')
  field(p, fields, 945, 1080, [24, 12], [52, 36], '#e6dc9c')
  field(p, fields, 650, 840, [52, 42], [74, 66], '#c2d49a')
  field(p, fields, 860, 1010, [60, 62], [86, 84], '#ecd9a2')
  field(p, fields, 380, 580, [20, 16], [52, 46], '#d7d79c')
  field(p, fields, 1100, 1300, [14, 24], [44, 58], '#dccab4')
  farHouse(p, 902, 414, 1.05)
  farHouse(p, 934, 418, 0.75)
  p.touches(t => {
    for (const [x, y, r] of [
      [882, 414, 9],
      [956, 419, 10],
      [968, 421, 7],
    ])
      puff(t, x, y - r * 0.7, r, { ramp: farLeaf, leaf: 3.4, squash: 1.15, caps: 0 })
  })

  const grove = (x: number) => 452 - 30 * Math.sin(x / 250 + 1.5) - 8 * Math.sin(x / 90 + 1)
  p.touches(t => {
    // Trees start 6 below the crest and are painted before the hill, which then covers their feet.
    // The drift test breaks the row into groves.
    for (let x = -10; x < width; x += random.between(14, 30))
      if (drift(x / 130, 3, 4) > 0.02)
        farTree(t, x, grove(x) + 6, random.between(11, 21), { ramp: farLeaf, bark, depth: x / 1000 })
  })
  hill(p, midHills, grove, { top: 0.62, foot: 0.75, dabs: 600, depth: 120, amount: 0.24, seed: 9 })

  const meadowEdge = (x: number) => 520 - 16 * Math.sin(x / 290 + 4.2) - 6 * Math.sin(x / 77)
  p.touches(t => {
    for (let x = -10; x < width; x += random.between(26, 60)) {
      const out = Math.abs(x - 810) / 560
      // Nothing grows within about 157 of x = 810, which keeps the view to the farm open. Beyond
      // that nine tries in ten give a tree, and the size factor below rises from about 1.07 at the
      // gap to about 2 at the left margin.
      if (out > 0.28 && random() < 0.9)
        farTree(t, x, meadowEdge(x) + 10, random.between(20, 32) * (0.85 + out * 0.8), {
          ramp: midLeaf,
          depth: x / 1000 + out,
          caps: 0.06,
        })
    }
  })

  // Two swells of lawn, each lit on its crest and shaded at its foot
  hill(p, world.ground, meadowEdge, {
    top: 0.52,
    foot: 0.4,
    dabs: 900,
    touch: [40, 5],
    depth: 200,
    amount: 0.2,
    seed: 21,
  })
  shadow(p, 380, 600, 260, 26)
  shadow(p, 1260, 585, 230, 24)
  const near = (x: number) => {
    // An eased step from 0 at x = 500 to 1 at x = 1536. It lowers the right side of the lawn by up
    // to 26, with 13 at x = 1018; the clamp keeps the ground left of 500 unaffected.
    const rise = Math.min(1, Math.max(0, (x - 500) / 1036))
    return 604 - 22 * Math.sin(x / 330 + 0.6) + 26 * rise * rise * (3 - 2 * rise)
  }
  hill(p, world.ground, near, {
    top: 0.68,
    foot: 0.46,
    dabs: 1700,
    touch: [46, 6],
    depth: 420,
    amount: 0.2,
    seed: 31,
  })
  road(p, wayHome(p, houses.meadow))
  lawn(p, 560, 1020, {
    count: 260,
    calm: [790, 740, 360, 170],
    skip: (x, y) => y > 780 && Math.abs(x - 764) < 74,
  })
  // A fringe of short grass along the crest softens the line where the near lawn meets the one
  // behind.
  p.touches(
    t => {
      for (let x = 0; x < width; x += random.between(5, 16))
        if (noise(x / 60, 3) > -0.1)
          tuft(t, x, near(x) + 4, random.between(5, 11), { tone: 0.6 + random.wobble(0.12) })
    },
    { opacity: 0.8 },
  )

  appleTree(p, 404, 636, 108, 0.05, 9)
  tree(p, 1190, 612, 92, { ramp: cool, lean: -0.04 })
  tree(p, 118, 700, 150, { ramp: cool, lean: 0.03 })
  appleTree(p, 1440, 690, 146, -0.03, 10)
  p.touches(t => {
    bush(t, 512, 634, 34, { ramp: cool })
    bush(t, 556, 640, 20, { depth: 20 })
    bush(t, 1086, 624, 40, { depth: 30 })
    bush(t, 1036, 630, 22, { ramp: cool, depth: 60 })
    // Depth 90 puts this grass in front of the bushes, whose given depths end at 60, so it covers
    // their feet.
    footGrass(t, 525, 640, 60, { depth: 90, height: 10 })
    footGrass(t, 1068, 630, 66, { depth: 90, height: 10 })
  })

  // Trees outside the picture shade its near corners
  shadow(p, 330, 960, 300, 60, { colour: '#2b6458', opacity: 0.26 })
  shadow(p, 1260, 985, 320, 54, { colour: '#2b6458', opacity: 0.26 })
  p.touches(t => {
    const drifts = [
      [560, 880, 60, 16, 30, 3],
      [965, 905, 60, 18, 30, 3.4],
      [430, 965, 110, 22, 36, 4],
      [1130, 950, 120, 24, 36, 4],
      [1000, 690, 50, 9, 20, 2],
      [330, 820, 90, 18, 26, 3],
      [1210, 800, 90, 16, 26, 3],
    ]
    // The row number doubles as the kind of flower, so reordering the table changes which flowers
    // grow where.
    drifts.forEach(([x, y, rx, ry, count, size], kind) => {
      flowers(t, x, y, rx, ry, { count, size, kind })
    })
  })
  p.glow(790, 770, 430, 130, '#fff0c0', 0.26)
  paper(p)
  return p
}
