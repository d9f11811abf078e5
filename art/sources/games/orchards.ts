/*
 * Paints an orchard from the far sky to the grass in front and returns it as a Picture. Distant
 * layers are mixed with a pale air colour, near ones keep their full colours. The bough helper
 * makes leaves and fruit in one batch, where depth numbers put the fruit over the leaves; between
 * batches the order of the calls decides.
 */
import {
  ball,
  berry,
  bush,
  carrot,
  cloud,
  crown,
  farTree,
  flowers,
  hazy,
  hill,
  honey,
  lawn,
  type Picture,
  paper,
  type Ramp,
  sky,
  trunk,
  wisp,
  worlds,
} from '../../kit'
import { roll } from '../backdrops/day'
import { field, rays } from './parts'

const { meadow } = worlds

/** A bough that hangs into the picture, full of fruit. */
function bough(p: Picture, x: number, y: number, rx: number, ry: number, fruits: readonly Ramp[]) {
  p.touches(t => {
    const { random } = t
    // crown hands back a depth, and each fruit is placed from there upwards, so none sinks behind
    // the leaves.
    const above = crown(t, x, y, rx, ry, { leaf: 17, balls: 11, tone: -0.02 })
    for (let i = 0; i < 34; i++) {
      const turn = random() * Math.PI * 2
      // The square root spreads fruit evenly over the oval; a plain random number would crowd it
      // in the centre. A draw of 0.25 gives 0.46 of the way out, and 0.92 is the limit.
      const out = Math.sqrt(random()) * 0.92
      const r = random.between(19, 25)
      const [px, py] = [x + Math.cos(turn) * out * rx, y + Math.sin(turn) * out * ry]
      // Repeating a ramp in the list is a weight: carrot, carrot, honey makes 23 carrot fruits and
      // 11 honey ones out of 34.
      ball(t, px, py, r, r * 1.04, fruits[i % fruits.length], above + i * 3)
    }
  })
}

/** Under the apple trees: the boughs are so full that fruit comes raining down. */
export function fruitRain(): Picture {
  const p = field(201)
  sky(p, meadow, 820)
  wisp(p, 610, 330, 460, 0.5)
  cloud(p, 640, 760, 640, 220, { opacity: 0.85 })
  const air = '#cfe3dc'
  hill(p, hazy(meadow.ground, air, 0.5), roll(742, 30, 210, 1), {
    top: 0.6,
    foot: 0.8,
    dabs: 240,
    depth: 130,
  })
  // One curve serves both the tree feet and the hill. Trees stand 8 below it and the hill is
  // painted afterwards, which buries their feet.
  const grove = roll(800, 14, 180, 2)
  p.touches(t => {
    for (let x = 10; x < 1152; x += t.random.between(40, 60))
      farTree(t, x, grove(x) + 8, t.random.between(20, 32), {
        ramp: hazy(meadow.leaf, air, 0.45),
        depth: x / 1000,
      })
  })
  hill(p, meadow.ground, grove, { top: 0.76, foot: 0.44, dabs: 1500, depth: 640, touch: [50, 7], seed: 8 })
  lawn(p, 860, 1440, { count: 190, calm: [576, 1160, 330, 300] })
  p.touches(t => {
    trunk(t, 232, 1010, 820, 62, { lean: -0.08, shade: 0.4 })
    trunk(t, 936, 1040, 860, 66, { lean: 0.08, shade: 0.4 })
    bush(t, 250, 1030, 52, { depth: 90 })
    bush(t, 912, 1062, 56, { depth: 90 })
  })
  bough(p, 1080, 470, 200, 130, [carrot, honey])
  bough(p, 70, 480, 200, 130, [berry, honey])
  bough(p, 990, 130, 320, 240, [carrot, carrot, honey])
  bough(p, 170, 130, 320, 240, [berry, berry, honey])
  bough(p, 570, -30, 300, 130, [berry, carrot])
  rays(p, 420, 60, 900, '#fff6cf', 0.26)
  p.touches(t => {
    // No basket lies here: the only one is the player's
    bush(t, 270, 1262, 62, { depth: 1200 })
    bush(t, 900, 1282, 66, { depth: 1200 })
    for (const [x, y, ramp] of [
      [396, 1310, berry],
      [424, 1330, honey],
      [758, 1336, carrot],
    ] as const)
      ball(t, x, y, 17, 17, ramp, y)
    flowers(t, 570, 1390, 130, 24, { count: 30, size: 6 })
    flowers(t, 130, 1200, 90, 40, { count: 26, size: 6, kind: 1 })
    flowers(t, 1040, 1200, 90, 40, { count: 26, size: 6, kind: 2 })
  })
  paper(p, { grain: 0.14 })
  return p
}
