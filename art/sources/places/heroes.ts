/*
 * Paints one tall landmark for each world, all on a canvas of the same size with the same ground
 * line. A picture grows from the back forwards: first the trunk, tower or fir, then what hangs on
 * it, and last the grass, sand, snow or clouds that hide where things meet the ground. Within one
 * batch of touches the depth numbers rank the parts, so fruit or eyes need higher ones than what
 * they lie on. The exported table holds the functions, and nothing is painted until one is called.
 */
import {
  aqua,
  at,
  type Box,
  ball,
  bark,
  beam,
  berry,
  blob,
  branch,
  brass,
  bush,
  crown,
  crystal,
  fir,
  flowers,
  footGrass,
  frond,
  honey,
  iron,
  lilac,
  linen,
  mushroom,
  n,
  Picture,
  type Point,
  palm,
  pane,
  type Ramp,
  ramp,
  rock,
  rope,
  rose,
  sage,
  snow,
  stone,
  surface,
  trunk,
  turned,
  worlds,
} from '../../kit'
import { entrance, goldStar, lantern } from '../buildings/fittings'
import { barkWall } from '../buildings/forms'

/**
 * The ground line for every landmark; 44 of the 700 remain below it for grass, snow and clouds
 * that reach lower.
 */
const FOOT = 656
// As high against its width as its place in the yard. The house covers its lower right: what counts stands upper left.
const canvas = (seed: number) => new Picture(540, 700, seed)

/** The old apple tree of the meadow, with a swing and a birdhouse. */
function appleTree(): Picture {
  const p = canvas(5)
  const { leaf } = worlds.meadow
  p.touches(t => {
    trunk(t, 262, FOOT, 330, 52, { lean: -0.04 })
    branch(t, 262, 430, -0.62, 130, 34, 0)
    branch(t, 250, 420, -2.5, 130, 32, 0)
  })
  p.touches(t => {
    // The crowns follow in a batch of their own, so they cover the ends of the branches. The big
    // middle one has depth 40 and overlaps the two at the sides.
    crown(t, 398, 300, 118, 104, { ramp: leaf, leaf: 13, tone: -0.05, balls: 7 })
    crown(t, 138, 296, 122, 108, { ramp: leaf, leaf: 13, depth: 20, balls: 7 })
    crown(t, 256, 176, 190, 146, { ramp: leaf, leaf: 14, depth: 40, balls: 10, tone: 0.03 })
    for (const [x, y] of [
      [70, 266],
      [118, 344],
      [176, 286],
      [122, 196],
      [196, 122],
      [262, 70],
      [296, 168],
      [246, 236],
      [348, 116],
      [392, 206],
      [352, 262],
      [430, 282],
      [392, 354],
      [464, 330],
      [72, 330],
    ]) {
      // Depth 90 puts the apples before all three crowns, and the leaf at 93 before its apple.
      ball(t, x, y, 13, 13, berry, 90)
      t.add(93, leaf(0.3), `M${at(x, y - 11)}q6 -12 14 -10q-2 10 -14 10z`)
    }
  })
  // The swing, and a house for the birds
  for (const x of [350, 416])
    rope(
      p,
      [
        [x, 378],
        [x, 566],
      ],
      5,
    )
  // The seat is 15 thick around y = 570 and so covers the rope ends at 566. It reaches 14 past the
  // ropes on both sides.
  beam(p, [336, 570], [430, 570], 15, { tone: 0.8 })
  beam(p, [206, 440], [206, 470], 5, { tone: 0.4 })
  surface(p, 'M176 500H236V554H176Z', [176, 500, 60, 54], rose, {
    top: 0.66,
    bottom: 0.5,
    touches: 30,
    angle: 1.57,
  })
  p.fill(blob(206, 524, 11, 11, p.random, 0, 12), '#4a3540')
  beam(p, [164, 502], [207, 466], 11, { ramp: sage, tone: 0.66 })
  // The two halves of the roof cross by 2 at the ridge, which leaves no gap, and the right one is
  // darker because it is turned from the light.
  beam(p, [248, 502], [205, 466], 11, { ramp: sage, tone: 0.4 })
  p.touches(t => {
    bush(t, 150, FOOT, 34, { ramp: leaf })
    for (const [x, y] of [
      [320, 650],
      [346, 655],
      [216, 655],
      [378, 650],
    ])
      ball(t, x, y, 12, 11, berry, 4)
    footGrass(t, 262, FOOT + 4, 100, { height: 26 })
    flowers(t, 180, FOOT - 4, 80, 8, { count: 16, size: 6 })
  })
  return p
}

/** The oldest oak of the clearing: an owl lives above, somebody small below. */
function ancientOak(): Picture {
  const p = canvas(6)
  const { leaf, ground } = worlds.lichtung
  const old = ramp('#4a3a34', '#6c5244', '#927259', '#ba9973', '#e2caa0')
  p.touches(t => {
    branch(t, 320, 366, -0.7, 120, 56, 0, old)
    branch(t, 206, 360, -2.4, 120, 56, 0, old)
  })
  // Painted after the branches, so the trunk hides where they begin.
  barkWall(p, [262, 268, 92, FOOT], old, { flare: 1.9 })
  // A knothole with its owl
  p.fill(blob(262, 420, 35, 41, p.random, 0.03), old(0.86))
  // Smaller than the pale blob beneath and moved by 1, 2, so a rim of bare wood stays visible,
  // wider at the upper left.
  p.fill(blob(263, 422, 29, 35, p.random, 0.03), '#3a2c38')
  p.touches(t => {
    ball(t, 262, 436, 22, 24, honey, 0)
    for (const side of [-1, 1]) {
      // The face is stacked by number: body 0, ears 9, whites 10, pupils 11, beak 12. The pupils
      // sit 8 from the middle and the whites 9, so the owl looks slightly inwards.
      t.add(10, linen(0.95), blob(262 + side * 9, 428, 8.6, 8.6, t.random, 0, 10))
      t.add(11, '#3d3040', blob(262 + side * 8, 428, 4.4, 4.8, t.random, 0, 10))
      t.add(9, honey(0.4), `M${262 + side * 6} 420L${262 + side * 20} 408L${262 + side * 18} 426Z`)
    }
    t.add(12, '#dc8f3f', 'M258 434h8l-4 8z')
  })
  entrance(p, [232, 552, 60, 92], ramp('#3c4f38', '#567247', '#7f9a5c', '#afc07c', '#dfe0a6'), stone)
  pane(p, [316, 530, 34, 40], { round: true, sill: false })
  p.touches(t => {
    crown(t, 412, 286, 98, 94, { ramp: leaf, leaf: 13, tone: -0.04, balls: 7 })
    crown(t, 124, 276, 100, 98, { ramp: leaf, leaf: 13, depth: 20, balls: 7, tone: 0.04 })
    crown(t, 262, 164, 196, 138, { ramp: leaf, leaf: 14, depth: 40, balls: 11, tone: 0.05 })
    for (const [x, y, h] of [
      [176, 524, 40],
      [166, 552, 30],
      [352, 614, 36],
    ] as const)
      mushroom(t, x, y, h, { ramp: honey, depth: 60 })
  })
  for (const [x, y] of [
    [96, 372],
    [180, 384],
    [424, 376],
  ]) {
    p.line(`M${x} ${y - 40}V${y - 10}`, iron(0.3), 3)
    lantern(p, x, y, 38)
  }
  p.touches(t => {
    // Seven fronds on each side fan out by up to 1.14, and the upright one in the middle is the
    // nearest.
    for (const x of [92, 436])
      for (let i = 0; i < 7; i++)
        frond(t, x, FOOT, -Math.PI / 2 + (i - 3) * 0.38, 74, {
          ramp: leaf,
          depth: 3 - Math.abs(i - 3),
          tone: 0.6,
        })
    mushroom(t, 142, FOOT + 2, 52, { ramp: berry, depth: 8 })
    footGrass(t, 262, FOOT + 4, 170, { height: 18, ramp: ground, depth: 9 })
  })
  return p
}

/** The lighthouse of the cove, with a palm, a jetty and a gull. */
function lighthouse(): Picture {
  const p = canvas(7)
  const paint = ramp('#95484a', '#c56a5c', '#e69279', '#f6bc9f', '#ffe4cd')
  palm(p, 360, 646, 262, { lean: 0.05 })
  p.touches(t => {
    rock(t, 100, FOOT, 190, 110, { depth: 0 })
    rock(t, 300, FOOT, 220, 104, { depth: 1 })
    rock(t, 196, FOOT + 4, 180, 74, { depth: 2 })
  })
  const shape = turned(
    p,
    180,
    [
      [196, 58],
      [400, 76],
      [606, 102],
    ],
    linen,
    { tone: 0.62 },
  )
  // The stripes and the shade are cut out by the tower's outline. The stripes run from 60 to 300,
  // wider than the tower even at its foot, where it spans 78 to 282, so they need not follow its
  // taper.
  p.group({ clip: shape }, () => {
    for (const y of [240, 372, 504])
      surface(
        p,
        `M60 ${y}Q180 ${y + 36} 300 ${y}V${y + 64}Q180 ${y + 100} 60 ${y + 64}Z`,
        [60, y, 240, 92],
        paint,
        { top: 0.62, bottom: 0.5, side: 0.56 },
      )
    // Shades the right half alone, from nothing at the axis to 0.26 at x = 280, which makes the
    // tower look round.
    p.fill(
      'M180 190H300V620H180Z',
      p.linear(
        [
          [0, '#5a4a72', 0],
          [1, '#5a4a72', 0.26],
        ],
        [180, 0],
        [280, 0],
      ),
    )
  })
  pane(p, [162, 326, 36, 44], { round: true })
  pane(p, [166, 458, 34, 42], { round: true })
  entrance(p, [152, 540, 52, 76], ramp('#2f6278', '#4a8797', '#76b0b6', '#a9d3cf'), stone)
  // Gallery, lamp room, cap
  turned(
    p,
    180,
    [
      [178, 78],
      [196, 70],
      [208, 58],
    ],
    paint,
    { tone: 0.5 },
  )
  p.fill(
    'M140 104H220V176H140Z',
    p.linear(
      [
        [0, '#fff8d8'],
        [1, '#f4d493'],
      ],
      [0, 104],
      [0, 176],
    ),
  )
  p.fill('M196 104H220V176H196Z', '#c99a72', { opacity: 0.3 })
  p.line('M140 104V176M167 104V176M194 104V176M220 104V176', iron(0.4), 5)
  // The posts come before the rail, which then covers their upper ends. Nine of them, 18 apart,
  // run from 108 to 252 and stay within the rail.
  for (let i = 0; i < 9; i++) beam(p, [108 + i * 18, 146], [108 + i * 18, 180], 4, { ramp: linen, tone: 0.8 })
  p.line('M106 146Q180 160 254 146', linen(0.9), 7)
  const cap = 'M126 106Q142 50 180 42Q218 50 234 106Q180 122 126 106Z'
  // The cap follows the lamp room because its curved rim, 106 at the sides and 114 in the middle,
  // has to hide the straight upper edge at 104.
  surface(p, cap, [126, 42, 108, 72], paint, { top: 0.74, bottom: 0.44, side: 0.5, angle: 0.3 })
  p.line('M180 44V22', brass(0.4), 5)
  p.touches(t => {
    ball(t, 180, 22, 9, 9, brass)
    // The gull on the rail
    ball(t, 246, 130, 17, 11, linen, 4)
    ball(t, 260, 119, 8, 8, linen, 6)
    t.add(20, '#e09a4c', 'M267 118l11 3l-11 3z')
    t.add(20, iron(0.5), 'M232 126l-14 5l18 4z')
    t.add(21, '#39404c', blob(262, 117, 1.7, 1.7, t.random, 0, 6))
  })
  lantern(p, 226, 556, 26)
  // A jetty for the boats
  for (const x of [330, 392, 456]) beam(p, [x, 622], [x, FOOT + 6], 13, { ramp: stone, tone: 0.3 })
  // Planks lie over the piles. They are 19 wide and 21 apart, so a narrow gap shows between them,
  // and they darken from 0.5 to 0.34 away from the tower.
  for (let i = 0; i < 9; i++)
    beam(p, [300 + i * 21, 616], [306 + i * 21, 630], 19, { ramp: honey, tone: 0.5 - i * 0.02 })
  p.touches(t => {
    for (const x of [52, 296]) bush(t, x, FOOT + 6, 26, { ramp: worlds.bucht.leaf, depth: 8 })
    for (let i = 0; i < 26; i++)
      t.add(
        9,
        worlds.bucht.ground(t.random.between(0.6, 0.95)),
        blob(t.random.between(30, 490), FOOT + 9, t.random.between(14, 30), 5, t.random),
      )
  })
  return p
}

/** A wrapped present with its ribbon. */
function gift(p: Picture, [x, y, w, h]: Box, paper: Ramp, ribbon: Ramp) {
  surface(p, `M${at(x, y)}h${n(w)}v${n(h)}h${n(-w)}z`, [x, y, w, h], paper, {
    top: 0.66,
    bottom: 0.46,
    side: 0.36,
    touch: [14, 3],
  })
  p.line(`M${at(x + w / 2, y)}v${n(h)}M${at(x, y + h * 0.4)}h${n(w)}`, ribbon(0.7), w * 0.13)
  // Each loop of the bow ends where it began: the second curve goes back by the same 0.32 of the
  // width and 0.2 of the height that the first one went out. With side as the sign, one path
  // serves for both loops.
  for (const side of [-1, 1])
    p.line(
      `M${at(x + w / 2, y)}q${n(side * w * 0.16)} ${n(-h * 0.4)} ${n(side * w * 0.32)} ${n(-h * 0.2)}q${n(-side * w * 0.04)} ${n(h * 0.2)} ${n(-side * w * 0.32)} ${n(h * 0.2)}`,
      ribbon(0.6),
      w * 0.08,
    )
}

/** The fir in the village square with its lights, its star and a heap of presents. */
function festiveFir(): Picture {
  const p = canvas(8)
  const x = 230
  p.touches(t => fir(t, x, FOOT - 6, 580, 400, { cover: 0.62, tiers: 7 }))
  for (let row = 0; row < 6; row++) {
    // The cords widen with the tree, from 40 to 175 on either side, and stay within its half width
    // of 200.
    const [y, half] = [208 + row * 70, 40 + row * 27]
    const cord = Array.from({ length: 9 }, (_, i): Point => {
      const u = i / 4 - 1
      return [x + u * half, y + (1 - u * u) * 28]
    })
    p.line(`M${cord.map(([px, level]) => at(px, level)).join('L')}`, honey(0.8), 2.6, { opacity: 0.7 })
    p.touches(t => {
      for (const [i, [px, level]] of cord.entries()) {
        // Adding the row shifts the pattern, so equal colours don't stand in columns. For row 2
        // and i = 4 the cord hangs lowest, at 376; 6 % 4 picks aqua and 6 % 3 gives the radius 10.
        const [kind, r] = [(i + row) % 4, 10 + ((i + row) % 3) * 1.6]
        ball(t, px, level + 8, r, r, [honey, berry, aqua, lilac][kind], i * 2)
      }
    })
  }
  goldStar(p, x, 62, 38)
  gift(p, [82, 584, 76, 66], rose, honey)
  gift(p, [296, 602, 60, 50], aqua, linen)
  gift(p, [136, 614, 52, 40], honey, berry)
  // A snowman admires it
  p.touches(t => {
    ball(t, 432, 600, 56, 52, snow)
    ball(t, 432, 516, 40, 38, snow, 4)
    ball(t, 430, 452, 29, 28, snow, 8)
    // Eyes, nose and buttons are set left of the snowman's middle, so that he is turned towards
    // the tree. Coal is at depth 20, the nose at 21, scarf 22, hat 23 and its band 24.
    for (const dx of [-11, 7]) t.add(20, '#39455c', blob(426 + dx, 447, 3.4, 3.8, t.random, 0, 8))
    t.add(21, '#ec9650', 'M424 454l-28 6l28 5z')
    for (const y of [510, 530, 584]) t.add(20, '#4a5870', blob(424, y, 4.6, 4.6, t.random, 0, 8))
    t.add(22, berry(0.46), 'M398 474q34 17 66 0l3 13q-36 19 -72 0z')
    t.add(22, berry(0.38), 'M446 484l15 48l-19 5l-9 -46z')
    t.add(23, '#3e4c66', 'M398 430q32 9 64 0l2 8q-34 10 -68 0z')
    t.add(23, '#4b5b78', 'M410 390q20 -6 40 0l3 42q-23 6 -46 0z')
    t.add(24, berry(0.5), 'M408 418q22 7 44 0l1 10q-23 6 -46 0z')
  })
  beam(p, [470, 520], [506, 474], 7, { ramp: bark, tone: 0.4 })
  // The snow comes last and buries the feet of tree, presents and snowman. Every heap has three
  // layers, each lighter, smaller and a little higher than the one below, which gives it a rounded
  // top.
  p.touches(t => {
    for (const [px, r] of [
      [110, 76],
      [300, 74],
      [210, 90],
      [420, 84],
    ]) {
      t.add(0, snow(0.5), blob(px + 3, FOOT + 8, r, 17, t.random, 0.04))
      t.add(1, snow(0.78), blob(px, FOOT + 4, r * 0.97, 14, t.random, 0.04))
      t.add(2, snow(0.98), blob(px - 6, FOOT, r * 0.8, 8, t.random, 0.05))
    }
  })
  return p
}

/** The wishing tree of the isles: pale blossoms, crystals at its roots, stars on cords. */
function wishingTree(): Picture {
  const p = canvas(9)
  const blossom = ramp('#a86f96', '#cf94ab', '#ecbcc0', '#fadbd2', '#fff3e8')
  const silver = ramp('#6a5a92', '#8f7fb4', '#b8a9d0', '#dfd3e8', '#faf3f4')
  p.touches(t => {
    trunk(t, 262, FOOT, 330, 46, { ramp: silver, lean: -0.02, fork: false })
    branch(t, 262, 440, -0.66, 150, 38, 0, silver)
    branch(t, 250, 440, -2.46, 150, 38, 0, silver)
  })
  p.touches(t => {
    crown(t, 404, 296, 110, 92, { ramp: blossom, leaf: 14, tone: -0.02, balls: 7 })
    crown(t, 124, 286, 112, 96, { ramp: blossom, leaf: 14, depth: 20, balls: 7, tone: 0.04 })
    crown(t, 262, 216, 184, 150, { ramp: blossom, leaf: 15, depth: 40, balls: 10, tone: 0.06 })
  })
  for (const [x, y, length, size] of [
    [78, 364, 60, 19],
    [142, 378, 104, 23],
    [206, 356, 54, 16],
    [330, 360, 84, 21],
    [398, 378, 124, 24],
    [456, 366, 58, 18],
  ]) {
    p.line(`M${x} ${y - 12}V${y + length}`, linen(0.6), 3)
    // The star's centre hangs 0.8 of its size below the cord, so the cord ends near the upper
    // point. For the one at x = 142 the cord ends at 482 and the centre lies at 500.4.
    goldStar(p, x, y + length + size * 0.8, size)
  }
  p.touches(t => {
    // The name paint belongs to this loop; the clouds' paint declared further down is a different
    // one and could not be read yet at this point.
    for (const [x, h, w, paint, lean] of [
      [128, 96, 34, aqua, -0.24],
      [166, 138, 40, lilac, -0.08],
      [196, 66, 26, aqua, 0.1],
      [350, 150, 42, aqua, 0.1],
      [392, 104, 34, lilac, 0.26],
      [322, 72, 26, lilac, -0.06],
    ] as const)
      crystal(t, x, FOOT + 4, h, w, paint, lean, 4)
  })
  const paint = p.ball([
    [0, '#fffaf2'],
    [0.34, '#f8eef2'],
    [0.68, '#dccfe6'],
    [1, '#a99cca'],
  ])
  // These clouds stand in for the ground. They are painted last, flattened to 0.62 of their width,
  // and cover the foot of the trunk at 656 and those of the crystals at 660.
  for (const [x, y, r] of [
    [108, 652, 40],
    [420, 652, 42],
    [176, 660, 36],
    [350, 660, 36],
    [262, 662, 44],
    [218, 666, 26],
    [308, 667, 28],
    [78, 664, 24],
    [456, 664, 24],
  ])
    p.fill(blob(x, y, r, r * 0.62, p.random, 0.03, 12), paint)
  return p
}

/** What stands behind the house and can be seen from afar. */
export const heroes = {
  meadow: appleTree,
  lichtung: ancientOak,
  bucht: lighthouse,
  dorf: festiveFir,
  insel: wishingTree,
}
