/*
 * Paints the cloud island's garden on a tall 1024 by 1536 picture, working from far to near. Sky
 * and cloud banks come first, then the ground with harp and hedge, the path, lawn and trees, and
 * at last a cord of lamps, stones and flowers under a soft glow. Later calls cover earlier ones,
 * so their order is part of the composition. Most fixed positions are measured from the middle
 * line at x 512, which the path, harp and gaps share.
 */
import {
  brass,
  cloud,
  crystal,
  flowers,
  hazy,
  hill,
  lawn,
  lilac,
  Picture,
  type Point,
  paper,
  puff,
  ramp,
  rock,
  rope,
  rose,
  shadow,
  sky,
  tree,
  tuft,
  wisp,
  worlds,
} from '../../kit'
import { courseTo, lamp, steps } from './parts'

const { insel: world } = worlds
const evening = ['#fffaf2', '#f6e8ee', '#dcd0e8', '#bdb3d8']
const blossom = ramp('#8d6f9c', '#b78db4', '#dcaec6', '#f2cfd6', '#fdeee4')
const rockRamp = ramp('#7b6f98', '#9d90b6', '#c3b8d2', '#e6dfe8')

/** A harp as high as a gate; the wind plays it. */
function harp(p: Picture, x: number, y: number, w: number, h: number) {
  shadow(p, x, y + 2, w * 0.6, 10, { colour: world.shade, opacity: 0.3 })
  const bow = (k: number) =>
    `M${x - (w / 2) * k} ${y}C${x - (w / 2) * k} ${y - h * 0.8} ${x - w * 0.2 * k} ${y - h} ${x} ${y - h}S${x + (w / 2) * k} ${y - h * 0.8} ${x + (w / 2) * k} ${y}`
  let strings = ''
  // Nine strings, each cut to stay under the bow. The middle one rises to 8 below the top; for the
  // outermost, 1 - 0.8 ** 2.4 is about 0.41, so with h 210 it ends some 79 above the foot. At i 5
  // the height would be nothing, hence the stop at 4.
  for (let i = -4; i <= 4; i++) {
    const sx = x + i * w * 0.1
    strings += `M${sx} ${y - 4}V${y - h * (1 - Math.abs(i / 5) ** 2.4) + 8}`
  }
  p.line(strings, '#fffaf0', 2.4, { opacity: 0.8 })
  // Three passes over one curve, a dark one shifted down right, the body, and a thin light one
  // shifted up left, make the bow look round. They follow the strings and so cover their ends.
  p.line(bow(1), brass(0.2), 17, { opacity: 0.6, move: [3, 3] })
  p.line(bow(1), brass(0.55), 14)
  p.line(bow(1), brass(0.95), 4, { move: [-3, -2] })
  for (const side of [-1, 1]) p.fill(`M${x + side * w * 0.5 - 14} ${y + 4}h28l-5 -16h-18z`, brass(0.42))
}

/** The cloud island's garden: beds among blossom trees, behind a hedge of cloud. */
export function cloudGarden(): Picture {
  const p = new Picture(1024, 1536, 113)
  const { random } = p
  sky(p, world, 460)
  for (let i = 0; i < 40; i++)
    p.glow(random() * 1024, random() * 260, 3.4, 3.4, '#fffdf0', random.between(0.3, 0.9))
  wisp(p, 420, 110, 360, 0.5, '#fdeff2')
  cloud(p, 680, 250, 330, 90, { colours: evening, opacity: 0.6 })
  p.endSky()
  for (const [x, y, w, h] of [
    [200, 430, 460, 170],
    [820, 440, 500, 190],
    [512, 450, 420, 130],
    [330, 500, 460, 130],
    [720, 512, 480, 120],
  ])
    cloud(p, x, y, w, h, { colours: evening, opacity: 0.96 })
  const near = (x: number) => 556 - 12 * Math.sin(x / 160)
  hill(p, world.ground, near, {
    top: 0.8,
    foot: 0.42,
    dabs: 2700,
    touch: [52, 7],
    depth: 860,
    amount: 0.18,
    seed: 21,
  })
  harp(p, 512, 590, 190, 210)
  p.touches(t => {
    // Lower puffs get the higher depth. The `x / 1e4` stays below 0.11, so it orders neighbours
    // within a row without ever reaching the next row's number.
    for (let x = -10; x < 1034; x += random.between(22, 36)) {
      // Keeps the hedge clear of the harp, which reaches 95 to either side of 512.
      if (Math.abs(x - 512) < 120) continue
      for (let i = 0; i < 3; i++)
        puff(t, x + random.wobble(12), 578 - i * 22, random.between(22, 34), {
          ramp: world.ground,
          leaf: 12,
          depth: 3 - i + x / 1e4,
          tone: 0.14,
          within: [x, 560, 90, 60],
        })
    }
  })
  shadow(p, 150, 800, 290, 40, { colour: world.shade, opacity: 0.2 })
  shadow(p, 890, 820, 280, 40, { colour: world.shade, opacity: 0.2 })
  steps(p, courseTo(512, 1500, 512, 690, 10, 40), hazy(rockRamp, '#f4e9f0', 0.3), world.leaf, 66)
  lawn(p, 620, 1520, { ramp: world.leaf, count: 190, calm: [512, 1080, 300, 200] })
  tree(p, 60, 806, 140, { ramp: blossom, grass: world.leaf, shade: world.shade, bark: rockRamp })
  tree(p, 970, 842, 150, {
    ramp: blossom,
    grass: world.leaf,
    shade: world.shade,
    bark: rockRamp,
    lean: -0.05,
  })
  const cord: Point[] = Array.from({ length: 9 }, (_, i) => {
    const u = i / 8
    return [120 + u * 790, 420 + Math.sin(u * Math.PI) * 70]
  })
  rope(p, cord, 4, hazy(brass, '#efe2ee', 0.2))
  // The slice drops both ends of the cord, leaving seven lamps that hang 24 below it.
  for (const [x, y] of cord.slice(1, -1)) lamp(p, x, y, y + 24, 9, '#ffe9b8')
  p.touches(t => {
    rock(t, 190, 880, 100, 52, { ramp: rockRamp, moss: world.leaf, depth: 1 })
    crystal(t, 236, 884, 74, 25, lilac, 0.1, 8)
    crystal(t, 262, 888, 46, 19, rose, 0.2, 9)
    crystal(t, 820, 900, 86, 27, ramp('#5b7ba6', '#8fb6d2', '#d9eef0'), -0.1, 10)
    crystal(t, 792, 906, 50, 20, lilac, -0.2, 11)
    for (const [x, y, kind] of [
      [300, 690, 2],
      [730, 696, 1],
      [150, 980, 0],
      [880, 1000, 2],
      [210, 1360, 1],
      [820, 1390, 0],
    ])
      flowers(t, x, y, 100, 22, { count: 28, size: 5.4, kind })
    for (let i = 0; i < 50; i++) {
      const [x, y] = [random() * 1024, random.between(650, 1520)]
      // Leaves the path free, so fewer than 50 tufts may appear. Size grows with y, by about 0.54
      // at 650 and 1.27 at 1520, to bring the lower ones nearer.
      if (Math.abs(x - 512) > 170)
        tuft(t, x, y, random.between(10, 24) * (y / 1200), { ramp: world.leaf, tone: 0.7, depth: 80 })
    }
  })
  p.glow(512, 1070, 360, 200, '#fff6ec', 0.45)
  paper(p, { shade: world.shade, foot: 0.2 })
  return p
}
