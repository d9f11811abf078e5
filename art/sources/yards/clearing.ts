/*
 * Paints a tall forest scene from the back to the front: sky, a far hill with firs, two rows of
 * trees with ground between them, the lawn with its road, then two big trunks, leaves, toadstools
 * and ferns. The helpers grove and beams paint onto the picture they are given and return nothing,
 * so the order of the calls in clearing decides what covers what. Both rows are lower in the
 * middle, which keeps a view to the sky. The light and the paper come last, over all the rest.
 */
import {
  bark,
  bush,
  cloud,
  crown,
  fir,
  flowers,
  footGrass,
  hazy,
  hill,
  houses,
  lawn,
  mushroom,
  noise,
  Picture,
  paper,
  puff,
  road,
  rock,
  shadow,
  sky,
  trunk,
  tuft,
  wayHome,
  wisp,
  worlds,
} from '../../kit'
import { fern } from './ferns'

const { lichtung: world } = worlds
const air = '#cfe2cd'
/**
 * The nearer the leaves, the less air colour they take: 0.66, 0.38, then 0.14. The bark and ground
 * below follow the same rule.
 */
const farLeaf = hazy(world.leaf, air, 0.66)
const middleLeaf = hazy(world.leaf, air, 0.38)
const nearLeaf = hazy(world.leaf, air, 0.14)
const farBark = hazy(bark, air, 0.6)
const middleBark = hazy(bark, air, 0.32)
const farGround = hazy(world.ground, air, 0.45)

/** A wall of tall trees at one distance: bare trunks below, one roof of leaves above. */
function grove(
  p: Picture,
  at: (x: number) => number,
  high: number,
  gap: number,
  leafRamp: typeof farLeaf,
  barkRamp: typeof farBark,
  open: readonly [from: number, to: number],
) {
  const { random, width } = p
  p.touches(t => {
    // The row starts and ends 20 outside the picture so that no gap shows at the sides. A gap of
    // 70 gives steps from 49 to 98.
    for (let x = -20; x < width + 20; x += gap * random.between(0.7, 1.4)) {
      const inOpening = x > open[0] && x < open[1]
      // Trees in the opening get half the height: in the far row about 172 to 231 instead of 344
      // to 462.
      const h = high * random.between(0.82, 1.1) * (inOpening ? 0.5 : 1)
      const y = at(x)
      // Trunk depths stay near 0.1 at most while the leaves begin at about 1, so the foliage of
      // the whole row covers every trunk in it.
      trunk(t, x, y, h, high * 0.035, {
        ramp: barkRamp,
        depth: x / 1e4,
        lean: random.wobble(0.05),
        shade: 0.2,
        fork: false,
      })
      for (let i = 0; i < 4; i++)
        puff(
          t,
          x + random.wobble(gap * 0.9),
          y - h * random.between(0.72, 1.08),
          gap * random.between(0.55, 0.85),
          {
            ramp: leafRamp,
            leaf: Math.max(4, gap * 0.13),
            depth: 1 + i + x / 1e4,
            caps: 0.05,
            within: [x, y - h * 0.92, gap * 2, high * 0.4],
          },
        )
    }
  })
}

/** Light that falls through the leaves onto the clearing. */
function beams(p: Picture) {
  // Left edge, width and strength of each beam. The first is 45 wide at the top, from 430 to 475,
  // and 180 wide at the bottom, from 550 to 730, so it leans right and spreads.
  for (const [x, w, opacity] of [
    [430, 90, 0.2],
    [560, 60, 0.16],
    [660, 120, 0.18],
  ])
    p.fill(
      `M${x} 330L${x + w * 0.5} 330L${x + w + 210} 1150L${x + 120} 1150Z`,
      p.linear(
        [
          [0, '#fff6cf', opacity],
          [1, '#fff6cf', 0],
        ],
        [x, 330],
        [x + 160, 1120],
      ),
      { blur: 12 },
    )
}

/** The forest clearing: old trees stand around a mossy lawn, with toadstools as high as a pet. */
export function clearing(): Picture {
  const p = new Picture(1024, 1536, 31)
  const { random } = p
  sky(p, world, 660)
  cloud(p, 560, 540, 420, 130, { opacity: 0.8 })
  cloud(p, 330, 360, 300, 80, { opacity: 0.5 })
  wisp(p, 620, 250, 330, 0.5)
  p.endSky()

  hill(p, farGround, x => 640 - 26 * Math.sin(x / 160), { top: 0.6, foot: 0.9, dabs: 200, depth: 140 })
  p.touches(t => {
    // Firs stand only from 330 to 720, about where the far row of trees opens; elsewhere that row
    // would hide them.
    for (let x = 330; x < 720; x += random.between(26, 46))
      fir(t, x, 650 + random.wobble(8), random.between(80, 140), 56, {
        ramp: farLeaf,
        snow: null,
        bark: null,
        depth: x / 1000,
      })
  })
  // The ground line is highest on the page at x 520, at 716, and reaches about 741 at the right
  // edge, so the row bends towards the viewer at the sides.
  grove(p, x => 716 + Math.abs(x - 520) * 0.05, 420, 70, farLeaf, farBark, [380, 690])
  hill(p, hazy(world.ground, air, 0.25), x => 716 + 12 * Math.sin(x / 120), {
    top: 0.7,
    foot: 0.6,
    dabs: 420,
    depth: 130,
  })
  // This row is taller, stands lower and opens wider than the one behind, so the far trees stay
  // visible through it.
  grove(p, x => 786 + Math.abs(x - 520) * 0.06, 620, 96, middleLeaf, middleBark, [300, 760])

  // Kept as a function because the tufts further down need the same line to sit on the edge of the
  // lawn.
  const lawnEdge = (x: number) => 800 - 14 * Math.sin(x / 150 + 1)
  hill(p, world.ground, lawnEdge, {
    top: 0.72,
    foot: 0.42,
    dabs: 2600,
    touch: [40, 6],
    depth: 620,
    amount: 0.24,
    seed: 8,
  })
  shadow(p, 140, 920, 330, 54, { colour: world.shade })
  shadow(p, 900, 950, 300, 60, { colour: world.shade })
  shadow(p, 930, 1300, 260, 60, { colour: world.shade, opacity: 0.24 })
  road(p, wayHome(p, houses.lichtung), { earth: world.earth, ground: world.ground })
  lawn(p, 830, 1530, {
    ramp: world.ground,
    count: 330,
    calm: [512, 1080, 260, 190],
    // True in a strip 84 to each side of the middle, below y 1180: (560, 1300) is skipped, (640,
    // 1300) is not.
    skip: (x, y) => y > 1180 && Math.abs(x - 512) < 84,
  })

  // Two old oaks frame the view; their crowns leave the picture
  for (const [x, y, h, w, lean] of [
    [92, 930, 760, 62, 0.02],
    [952, 968, 820, 70, -0.03],
  ]) {
    shadow(p, x + 60, y + 8, 190, 26, { colour: world.shade })
    p.touches(t => {
      trunk(t, x, y, h, w, { lean, shade: 0.34, fork: false })
      for (let i = 0; i < 26; i++) {
        const v = random.between(0.05, 0.62)
        // The moss follows the lean of the trunk. Half way up the first one, v 0.5, it is centred
        // 7.6 to the right of the foot, at y 550.
        puff(t, x + lean * h * v + random.wobble(w * 0.6), y - h * v, random.between(8, 17), {
          ramp: world.ground,
          leaf: 5,
          depth: 3 + i * 0.01,
          caps: 0.05,
        })
      }
      footGrass(t, x, y + 10, w * 1.5, { ramp: world.ground, depth: 40, height: 34 })
    })
  }
  p.touches(t => {
    crown(t, 20, 250, 260, 210, { ramp: nearLeaf, leaf: 15, balls: 10 })
    crown(t, 1010, 230, 270, 230, { ramp: nearLeaf, leaf: 15, balls: 10, depth: 40 })
    crown(t, 210, 70, 240, 130, { ramp: nearLeaf, leaf: 14, balls: 9, depth: 80 })
    crown(t, 800, 60, 250, 120, { ramp: nearLeaf, leaf: 14, balls: 9, depth: 120 })
  })

  // Depth and not the order of the calls sorts these: grass at 100 hides the feet of the
  // toadstools at 60 to 90, and rocks and bushes lie below both.
  p.touches(t => {
    rock(t, 836, 902, 110, 62, { moss: world.ground, depth: 1 })
    rock(t, 768, 912, 62, 36, { moss: world.ground, depth: 3 })
    bush(t, 250, 880, 40, { ramp: world.leaf, depth: 10 })
    bush(t, 196, 896, 30, { ramp: nearLeaf, depth: 20 })
    mushroom(t, 872, 1006, 116, { depth: 60 })
    mushroom(t, 922, 1030, 74, { depth: 70 })
    mushroom(t, 826, 1020, 48, { depth: 74 })
    mushroom(t, 152, 1040, 92, { depth: 80 })
    mushroom(t, 108, 1056, 54, { depth: 90 })
    footGrass(t, 880, 1020, 90, { ramp: world.ground, depth: 100, height: 22 })
    footGrass(t, 136, 1052, 70, { ramp: world.ground, depth: 100, height: 20 })
  })
  // The ferns grow with their nearness, from 56 at y 905 to 200 at y 1440, and those near the
  // sides frame the view.
  for (const [x, y, length] of [
    [70, 1240, 150],
    [968, 1210, 160],
    [40, 1430, 190],
    [990, 1440, 200],
    [300, 905, 56],
  ])
    p.touches(t => fern(t, x, y, length, { ramp: world.leaf, tone: 0.56 }))
  p.touches(t => {
    for (let x = 0; x < p.width; x += random.between(6, 16))
      if (noise(x / 50, 5) > -0.2)
        tuft(t, x, lawnEdge(x) + 6, random.between(6, 13), {
          ramp: world.ground,
          tone: 0.62 + random.wobble(0.1),
        })
    flowers(t, 300, 1130, 80, 22, { count: 24, size: 4, kind: 0 })
    flowers(t, 756, 1160, 70, 20, { count: 22, size: 4, kind: 2 })
    flowers(t, 240, 1370, 90, 26, { count: 26, size: 5, kind: 1 })
    flowers(t, 790, 1400, 90, 26, { count: 24, size: 5, kind: 0 })
  })
  // The beams must follow the trees and the lawn, since they are thin light laid over them.
  beams(p)
  p.glow(512, 1060, 340, 170, '#fff3c2', 0.34)
  paper(p, { shade: world.shade })
  return p
}
