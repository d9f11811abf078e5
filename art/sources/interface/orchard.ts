/*
 * Paints a wide orchard scene, and the fruit basket that it places three times. The scene is built
 * from the sky down to the grass at the front, and each layer hides the lower edge of the one
 * behind it. The tree and basket helpers follow the same rule on a small scale: they draw straight
 * onto the picture they are given and return nothing, so they have to be called at the right
 * moment.
 */
import {
  at,
  ball,
  beam,
  berry,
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
  mouth,
  Picture,
  paper,
  type Ramp,
  sky,
  stroke,
  tree,
  turned,
  wisp,
  wood,
  worlds,
} from '../../kit'

const { meadow } = worlds

function fruitTree(p: Picture, x: number, y: number, r: number, fruit: Ramp) {
  tree(p, x, y, r)
  p.touches(t => {
    const { random } = t
    for (let i = 0; i < 15; i++) {
      const turn = random() * Math.PI * 2
      // The square root spreads the fruit evenly over the crown; without it they would crowd in
      // the middle. The factor 0.78 keeps them off the rim: with r = 122 none hangs more than
      // about 105 to the side.
      const out = Math.sqrt(random()) * 0.78
      ball(
        t,
        x + Math.cos(turn) * out * r * 1.1,
        y - r * 1.95 + Math.sin(turn) * out * r * 0.9,
        9,
        9,
        fruit,
        i * 3,
      )
    }
  })
}

/** A woven basket, heaped with fruit. */
export function basket(p: Picture, x: number, y: number, half: number, fruits: readonly Ramp[]) {
  contact(p, x, y + 4, half * 1.5, 13)
  p.line(
    `M${at(x - half * 0.86, y - half * 0.9)}C${at(x - half * 0.8, y - half * 2.3)} ${at(x + half * 0.8, y - half * 2.3)} ${at(x + half * 0.86, y - half * 0.9)}`,
    wood(0.3),
    half * 0.17,
  )
  p.line(
    `M${at(x - half * 0.86, y - half * 0.9)}C${at(x - half * 0.8, y - half * 2.3)} ${at(x + half * 0.8, y - half * 2.3)} ${at(x + half * 0.86, y - half * 0.9)}`,
    honey(0.5),
    half * 0.1,
  )
  mouth(p, x, y - half * 0.9, half, honey, wood(0.1))
  p.touches(t => {
    for (let i = 0; i < 11; i++) {
      // Four fruits lie at the back, four in front and three on top. With half = 50 their centres
      // are 57, 47 and 64 above the foot. The front row gets the greatest depth, 28 to 34. The
      // list of fruits must not be empty, since i % 0 is NaN and would find no ramp.
      const row = i < 4 ? 0 : i < 8 ? 1 : 2
      const u = row === 0 ? (i - 1.5) / 2.1 : row === 1 ? (i - 5.5) / 2.6 : (i - 9) / 2.6
      const r = half * 0.25
      ball(
        t,
        x + u * half * 0.84,
        y - half * (1.02 + (row === 1 ? -0.08 : row === 0 ? 0.12 : 0.26)),
        r,
        r * 0.96,
        fruits[i % fruits.length],
        row === 2 ? 0 : row * 20 + i * 2,
      )
    }
  })
  // The body comes after the fruit so that it covers the lower part of the heap. Its outline is
  // kept to clip the weave.
  const shape = turned(
    p,
    x,
    [
      [y - half * 0.86, half],
      [y - half * 0.4, half * 0.94],
      [y, half * 0.74],
    ],
    honey,
    { tone: 0.5 },
  )
  p.touches(
    t => {
      for (let row = 0; row < 6; row++)
        for (let i = 0; i < 13; i++) {
          // Odd rows shift by half a strand, as in real weaving. In even rows u runs from -1 to
          // 0.94, in odd rows from -0.92 to 1.02, so the last strand passes the edge and needs the
          // clip.
          const u = (i + (row % 2) / 2 - 6.2) / 6.2
          t.add(
            row,
            honey(0.34 + (i % 2) * 0.3 - u * 0.16),
            stroke(
              x + u * half,
              y - half * 0.8 + row * half * 0.17 + (1 - u * u) * half * 0.16,
              u * 0.12,
              half * 0.16,
              half * 0.08,
            ),
          )
        }
    },
    { clip: shape },
  )
}

/** An orchard at picking time: room in the middle, trees and full baskets at the sides. */
export function orchard(): Picture {
  const p = new Picture(1440, 810, 77)
  sky(p, meadow, 420)
  wisp(p, 520, 110, 460, 0.6)
  wisp(p, 1010, 60, 320, 0.5)
  cloud(p, 860, 372, 560, 190, { opacity: 0.9 })
  cloud(p, 330, 366, 420, 140, { opacity: 0.75 })
  const air = '#c9dfdb'
  hill(p, hazy(meadow.ground, air, 0.5), x => 380 - 26 * Math.sin(x / 240 + 1), {
    top: 0.6,
    foot: 0.8,
    dabs: 240,
    depth: 110,
  })
  const rows = hazy(meadow.leaf, air, 0.42)
  // Shared by the far trees and the hill in front of them. The trees stand 8 below this line and
  // are painted first, so the hill hides their feet.
  const grove = (x: number) => 424 - 12 * Math.sin(x / 190 + 2)
  p.touches(t => {
    for (let x = 14; x < 1440; x += p.random.between(38, 52))
      farTree(t, x, grove(x) + 8, p.random.between(18, 24), { ramp: rows, depth: x / 1000 })
  })
  hill(p, meadow.ground, grove, { top: 0.72, foot: 0.46, dabs: 1300, depth: 360, touch: [46, 6], seed: 8 })
  lawn(p, 470, 810, { count: 190, calm: [720, 640, 360, 160] })
  fruitTree(p, 470, 520, 74, carrot)
  fruitTree(p, 1000, 522, 78, berry)
  fruitTree(p, 210, 590, 122, berry)
  fruitTree(p, 1250, 596, 128, carrot)
  // A ladder leans on the left tree
  for (const x of [0, 40]) beam(p, [326 + x, 612], [272 + x * 0.8, 350], 9, { ramp: wood, tone: 0.62 })
  // The rungs follow the lean of both rails, which close from 40 apart at the foot to 32 at the
  // top. Rung 7 lies at y = 388 and runs from 279.1 to 312.1.
  for (let i = 1; i < 8; i++)
    beam(p, [326 - i * 6.7, 612 - i * 32], [366 - i * 7.7, 612 - i * 32], 7, { tone: 0.7 })
  basket(p, 430, 660, 50, [berry, honey, berry])
  basket(p, 1030, 664, 52, [carrot, honey, carrot])
  basket(p, 118, 700, 58, [honey, berry, carrot])
  p.touches(t => {
    for (const [x, y, ramp] of [
      [520, 672, berry],
      [548, 684, honey],
      [944, 680, carrot],
    ] as const)
      ball(t, x, y, 12, 12, ramp, y)
    bush(t, 1390, 640, 62)
    footGrass(t, 430, 668, 56, { height: 16 })
    footGrass(t, 1030, 672, 58, { height: 16 })
    flowers(t, 640, 742, 90, 18, { count: 24, size: 5 })
    flowers(t, 250, 764, 120, 18, { count: 30, size: 5, kind: 1 })
    flowers(t, 1220, 752, 130, 20, { count: 30, size: 5, kind: 2 })
  })
  paper(p)
  return p
}
