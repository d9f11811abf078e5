/*
 * Paints a wide landscape from the back to the front: clouds, three ridges in haze, then the near
 * hill with its lawn, trees, bushes and flowers. Each ridge is a function from x to y, and what
 * stands on a ridge asks the same function for its height, so changing a curve moves its trees
 * along. The share of air colour in the ground falls from 0.78 over 0.52 and 0.28 to none, which
 * makes the distance.
 */
import {
  bush,
  drift,
  farHouse,
  farTree,
  flowers,
  hazy,
  hill,
  lawn,
  Picture,
  ramp,
  tree,
  wisp,
} from '../../kit'

const air = '#8f83b8'
const ground = ramp('#2f4560', '#3f6070', '#5a8078', '#7fa27f', '#b0c48f', '#e8e3b4')
const leaf = ramp('#2a3d5a', '#3a5a68', '#527a70', '#7a9d78', '#aabf88', '#e2dca8')
const [shade, treeLeaf] = ['#2a3a66', hazy(leaf, air, 0.12)]
/** The hill where the pet waits: plain in the middle, its house far off, clear sky to shine through. Two pixels are one of the page. */
export function homeHill(): Picture {
  const p = new Picture(1664, 760, 173)
  const { random, width } = p
  const clouds = [
    [560, 96, 420, 0.34],
    [1090, 58, 460, 0.26],
    [1010, 136, 300, 0.3],
    [180, 60, 380, 0.26],
    [1480, 110, 380, 0.3],
  ]
  for (const [x, y, w, opacity] of clouds) wisp(p, x, y, w, opacity, '#f3dfe8')
  hill(p, hazy(ground, air, 0.78), x => 214 - 26 * Math.sin(x / 210 + 0.4) - 9 * Math.sin(x / 74), {
    top: 0.5,
    foot: 0.85,
    dabs: 260,
    depth: 110,
    amount: 0.1,
  })
  const far = (x: number) => 276 - 24 * Math.sin(x / 260 + 2.1) - 7 * Math.sin(x / 83 + 1)
  // These trees are painted before their own hill and start 6 below its line, so the hill covers
  // their feet. The drift test leaves gaps, which breaks the row into groups.
  p.touches(t => {
    for (let x = -10; x < width; x += random.between(16, 34))
      if (drift(x / 120, 3, 4) > 0.04)
        farTree(t, x, far(x) + 6, random.between(10, 19), { ramp: hazy(leaf, air, 0.56), depth: x / 1000 })
  })
  hill(p, hazy(ground, air, 0.52), far, {
    top: 0.56,
    foot: 0.78,
    dabs: 420,
    depth: 120,
    amount: 0.16,
    seed: 5,
  })
  const near = (x: number) => 332 - 16 * Math.sin(x / 300 + 4.4) - 5 * Math.sin(x / 90)
  p.touches(t => {
    for (const [x, r] of [
      [462, 25],
      [500, 19],
      [618, 22],
      [656, 15],
    ])
      farTree(t, x, near(x) + 8, r, { ramp: hazy(leaf, air, 0.34), depth: x / 1000 })
  })
  // The house also comes before its hill, which hides the lowest 14 units of it.
  farHouse(p, 552, near(552) + 14, 2.3, {
    wall: '#efe0cc',
    shade: '#b7a9bd',
    roof: '#b9808a',
    roofShade: '#8a6488',
    window: '#ffe3a0',
  })
  hill(p, hazy(ground, air, 0.28), near, { top: 0.6, foot: 0.6, dabs: 600, depth: 120, amount: 0.2, seed: 9 })
  // Since y grows downwards, the square makes a dome with its top near x 800: about 390 there and
  // 456 at x 0.
  const crest = (x: number) => 392 + ((x - 800) / 130) ** 2 * 1.7 - 5 * Math.sin(x / 120)
  hill(p, ground, crest, {
    top: 0.72,
    foot: 0.22,
    dabs: 1500,
    touch: [46, 6],
    depth: 380,
    amount: 0.16,
    seed: 31,
  })
  lawn(p, 420, 760, { ramp: ground, count: 170, calm: [832, 540, 330, 130] })
  // Unlike the far trees, these are painted after the hill, so the added 20 and 26 set them on the
  // grass in front of the crest.
  tree(p, 1212, crest(1212) + 20, 82, { ramp: treeLeaf, shade, grass: ground, lean: -0.04 })
  tree(p, 250, crest(250) + 26, 104, { ramp: treeLeaf, shade, grass: ground, lean: 0.03 })
  p.touches(t => {
    for (const [x, r] of [
      [1296, 34],
      [392, 30],
    ])
      bush(t, x, crest(x) + 30, r, { ramp: leaf })
    const drifts = [
      [500, 560, 60, 14],
      [1160, 600, 60, 16],
      [560, 690, 90, 18],
      [1110, 715, 90, 16],
    ]
    // The place in the list is also the kind of flower, 0 to 3, so changing the order changes the
    // flowers.
    drifts.forEach(([x, y, rx, ry], kind) => {
      flowers(t, x, y, rx, ry, { count: 24, size: 3.3, kind, grass: ground })
    })
  })
  return p
}
