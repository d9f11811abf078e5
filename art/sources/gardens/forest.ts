/*
 * Paints the forest's garden from the misty background to the ferns at the picture's sides.
 * Distance is made by blending colours into one pale air tone, strongly for the far hill and firs,
 * less for the two rows of trunks, and not at all from the garden's own ground onwards. On that
 * ground come the brook with its stones, the path and lawn, two great trunks, the leaves overhead,
 * the lamps and the stump. Nearer things are drawn later and cover what lies behind them.
 */
import {
  bark,
  blob,
  bush,
  cloud,
  fir,
  flowers,
  footGrass,
  hazy,
  hill,
  lawn,
  lerp,
  mushroom,
  Picture,
  paper,
  puff,
  rock,
  shadow,
  sky,
  stone,
  stroke,
  trunk,
  tuft,
  worlds,
} from '../../kit'
import { fern } from '../yards/ferns'
import { courseTo, lamp, steps } from './parts'

const { lichtung: world } = worlds
const air = '#cbe0ca'

/** A stump with rings, moss and a few small toadstools: the garden's table. */
function stump(p: Picture, x: number, y: number, w: number) {
  shadow(p, x + w * 0.2, y + 3, w * 0.9, w * 0.16, { colour: world.shade })
  p.touches(t => {
    trunk(t, x, y, w * 0.62, w * 0.52, { fork: false, shade: 0 })
    // The cut face: five discs, each smaller than the one before and alternating dark and light,
    // read as rim and rings. Their numbers 20 to 24 leave 30 and up for the moss and 60 for the
    // grass.
    t.add(20, bark(0.3), blob(x, y - w * 0.62, w * 0.4, w * 0.14, t.random, 0.03, 12))
    t.add(21, '#dcb98b', blob(x, y - w * 0.63, w * 0.36, w * 0.12, t.random, 0.03, 12))
    t.add(22, '#c39a6c', blob(x + 2, y - w * 0.63, w * 0.24, w * 0.075, t.random, 0.04, 12))
    t.add(23, '#e8cda2', blob(x + 2, y - w * 0.63, w * 0.2, w * 0.058, t.random, 0.04, 12))
    t.add(24, '#b98c60', blob(x + 3, y - w * 0.63, w * 0.06, w * 0.02, t.random, 0.05, 8))
    for (let i = 0; i < 8; i++)
      puff(t, x - w * 0.4 + random(t) * w * 0.5, y - w * 0.08 - random(t) * w * 0.2, w * 0.09, {
        ramp: world.ground,
        leaf: 4,
        depth: 30 + i,
      })
    footGrass(t, x, y + 4, w * 0.6, { ramp: world.ground, depth: 60, height: 16 })
  })
}

/**
 * Lets `stump` draw chance from the touches it is given. `stump` stands above this constant but
 * may use it, because its body runs only when called, after the module has loaded.
 */
const random = (t: { random: () => number }) => t.random()

/** The forest's garden: a hollow between old trunks, with a brook, ferns and lamps in the branches. */
export function forestGarden(): Picture {
  const p = new Picture(1024, 1536, 83)
  // `random` in this module is the helper above, which needs a `t`, so the picture's own generator
  // goes by another name.
  const { random: chance } = p
  sky(p, world, 420)
  cloud(p, 560, 300, 340, 90, { opacity: 0.6 })
  p.endSky()
  hill(p, hazy(world.ground, air, 0.5), x => 360 - 18 * Math.sin(x / 130), {
    top: 0.6,
    foot: 0.8,
    dabs: 240,
    depth: 160,
  })
  p.touches(t => {
    for (let x = 0; x < 1024; x += chance.between(30, 54))
      fir(t, x, 430 + chance.wobble(10), chance.between(170, 260), 96, {
        ramp: hazy(world.leaf, air, 0.6),
        snow: null,
        depth: x / 1000,
      })
  })
  // The far row comes first. From it to the near row the haze falls from 0.38 to 0.2 while foot,
  // gap, height and width grow; swapped, the pale trunks would stand in front of the strong ones.
  for (const [haze, y, gap, h, w] of [
    [0.38, 500, 104, 460, 15],
    [0.2, 560, 150, 560, 22],
  ])
    p.touches(t => {
      for (let x = -30; x < 1060; x += gap * chance.between(0.8, 1.25)) {
        trunk(t, x, y + chance.wobble(14), h, w, {
          ramp: hazy(bark, air, haze),
          fork: false,
          shade: 0.3,
          depth: x / 1e4,
        })
        for (let i = 0; i < 4; i++)
          puff(t, x + chance.wobble(gap * 0.7), y - h * chance.between(0.66, 1), gap * 0.62, {
            ramp: hazy(world.leaf, air, haze),
            leaf: 11,
            depth: 1 + i,
            within: [x, y - h * 0.85, gap * 1.7, h * 0.4],
          })
      }
    })
  const edge = (x: number) => 566 - 10 * Math.sin(x / 120)
  hill(p, world.ground, edge, {
    top: 0.68,
    foot: 0.4,
    dabs: 2800,
    touch: [40, 6],
    depth: 860,
    amount: 0.25,
    seed: 4,
  })

  // A brook comes down between mossy stones
  const brook =
    'M700 566C660 620 830 660 880 720S1000 800 1040 830V890C960 860 850 800 800 746S600 650 640 566Z'
  // A dark, blurred copy shifted up by 6 shows along the upper edge as the shadow of the bank; the
  // water then covers the rest.
  p.fill(brook, world.ground(0.22), { opacity: 0.6, move: [0, -6], blur: 3 })
  p.fill(
    brook,
    p.linear(
      [
        [0, '#bfe3dc'],
        [1, '#6fa9ac'],
      ],
      [660, 560],
      [960, 880],
    ),
  )
  p.touches(
    t => {
      for (let i = 0; i < 90; i++) {
        // One u sets both x and y, so the glints follow the brook's diagonal: 0.5 gives x 840 and
        // y 720 before the wobble. Those that stray over the bank are cut off by the clip.
        const u = t.random()
        t.add(
          1,
          '#f0fbf3',
          stroke(
            lerp(660, 1020, u),
            lerp(580, 860, u) + t.random.wobble(24),
            0.6 + t.random.wobble(0.2),
            t.random.between(10, 34),
            2,
          ),
        )
      }
    },
    { clip: brook, opacity: 0.7 },
  )
  p.touches(t => {
    // The stones are not listed from far to near; each takes its own y as depth, so the one at 856
    // ranks above the one at 690.
    for (const [x, y, w] of [
      [632, 596, 60],
      [700, 690, 74],
      [786, 774, 84],
      [890, 690, 70],
      [800, 632, 54],
      [736, 580, 40],
      [900, 856, 96],
      [990, 770, 80],
    ])
      rock(t, x, y, w, w * 0.56, { ramp: stone, moss: world.ground, depth: y })
  })
  shadow(p, 150, 760, 300, 46, { colour: world.shade })
  shadow(p, 860, 1180, 280, 50, { colour: world.shade })
  steps(p, courseTo(500, 1500, 470, 760, 9, -50), stone, world.ground, 66)
  lawn(p, 600, 1530, { ramp: world.ground, count: 330, calm: [500, 1120, 300, 230] })

  // Both trunks are taller than the space above their feet, 900 from y 840 and 1060 from y 1010,
  // so they run out of the picture at the top.
  for (const [x, y, h, w] of [
    [56, 840, 900, 66],
    [984, 1010, 1060, 60],
  ])
    p.touches(t => {
      trunk(t, x, y, h, w, { fork: false, shade: 0.4 })
      footGrass(t, x, y + 8, w * 1.5, { ramp: world.ground, depth: 40, height: 34 })
    })
  p.touches(t => {
    for (const [x, y, r] of [
      [40, 60, 210],
      [250, 10, 150],
      [980, 40, 220],
      [770, 0, 150],
    ])
      for (let i = 0; i < 6; i++)
        puff(t, x + chance.wobble(r * 0.7), y + chance.wobble(r * 0.5), r * 0.5, {
          ramp: world.leaf,
          leaf: 15,
          depth: i,
          within: [x, y, r * 1.3, r],
        })
  })
  // Starting at y 0, these lamps hang from the upper edge, and the listed y is where each one
  // ends.
  for (const [x, y, r] of [
    [200, 250, 14],
    [330, 180, 11],
    [820, 230, 14],
    [700, 160, 10],
  ])
    lamp(p, x, 0, y, r)
  stump(p, 236, 720, 92)
  p.touches(t => {
    mushroom(t, 322, 708, 62, { depth: 1 })
    mushroom(t, 356, 716, 38, { depth: 3 })
    bush(t, 420, 590, 34, { ramp: world.leaf, depth: 10 })
    bush(t, 560, 588, 28, { ramp: world.leaf, depth: 20 })
    // Tufts follow the same `edge` curve as the ground and break up its hard outline; a new curve
    // carries them along.
    for (let x = 0; x < 1024; x += chance.between(8, 20))
      tuft(t, x, edge(x) + 8, chance.between(8, 16), { ramp: world.ground, tone: 0.62, depth: 60 })
    flowers(t, 360, 860, 70, 18, { count: 22, size: 4.4, kind: 2 })
    flowers(t, 660, 880, 70, 18, { count: 22, size: 4.4, kind: 0 })
    flowers(t, 220, 1350, 110, 28, { count: 30, size: 6, kind: 1 })
    flowers(t, 800, 1380, 110, 28, { count: 30, size: 6, kind: 0 })
  })
  for (const [x, y, length] of [
    [40, 1130, 190],
    [990, 1290, 200],
    [20, 1480, 220],
  ])
    p.touches(t => fern(t, x, y, length, { ramp: world.leaf, tone: 0.54 }))
  p.glow(500, 1080, 340, 200, '#fff3c2', 0.34)
  paper(p, { shade: world.shade })
  return p
}
