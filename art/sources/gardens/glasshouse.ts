/*
 * Paints the winter village's garden, from mountains and misty firs through a lit glasshouse
 * between two walls to the snowy ground with path, trees and lamp posts. The near ground is drawn
 * after the walls, so it hides their feet. Snow on roofs, walls, trees and posts is a separate
 * pale shape laid over the finished object, which means it has to follow that object in the code
 * and be moved along with it.
 */
import {
  cloud,
  fir,
  hazy,
  hill,
  iron,
  lerp,
  masonry,
  noise,
  Picture,
  paper,
  peak,
  puff,
  rounded,
  shadow,
  sky,
  stone,
  stroke,
  worlds,
} from '../../kit'
import { courseTo, lamp, steps } from './parts'

const { dorf: world } = worlds
const air = '#dfe6ee'

/** A small glasshouse, green and warm inside while it snows. */
function glasshouse(p: Picture, x: number, y: number, w: number, h: number) {
  shadow(p, x, y + 4, w * 0.6, 20, { colour: world.shade, opacity: 0.3 })
  // Walls up to 0.56 of the height, then a gable to the full height. The same path serves as
  // glass, clip and frame, so the three cannot drift apart.
  const outline = `M${x - w / 2} ${y}V${y - h * 0.56}L${x} ${y - h}L${x + w / 2} ${y - h * 0.56}V${y}Z`
  p.fill(
    outline,
    p.linear(
      [
        [0, '#d7ecec'],
        [0.6, '#f7ecc6'],
        [1, '#e9d9a8'],
      ],
      [x, y - h],
      [x, y],
    ),
  )
  // Plants are scattered right up to the walls in puffs of up to 30, so the clip is what keeps
  // them behind the glass.
  p.group({ clip: outline }, () => {
    p.touches(t => {
      for (let i = 0; i < 20; i++)
        puff(t, x + t.random.wobble(w * 0.46), y - t.random.between(4, h * 0.36), t.random.between(14, 30), {
          ramp: worlds.meadow.leaf,
          leaf: 7,
          depth: i,
        })
    })
    p.glow(x, y - h * 0.5, w * 0.4, h * 0.36, '#fff2c0', 0.8)
  })
  let bars = ''
  for (let i = 1; i < 6; i++) {
    // Five bars at sixths of the width, each rising to meet the roof slope. The middle one reaches
    // the full h; the first gets 0.56 + 0.44 / 3, about 0.71 of it, or 141 for a height of 200.
    const bx = x - w / 2 + (w * i) / 6
    bars += `M${bx} ${y}V${y - h * 0.56 - (1 - Math.abs(i - 3) / 3) * h * 0.44}`
  }
  bars += `M${x - w / 2} ${y - h * 0.28}H${x + w / 2}M${x - w / 2} ${y - h * 0.56}H${x + w / 2}`
  p.line(bars, iron(0.62), 4)
  p.line(outline, iron(0.5), 7)
  p.fill(rounded([x - w / 2 - 6, y - 22, w + 12, 24], 4), stone(0.5))
  p.line(
    `M${x - w / 2 - 12} ${y - h * 0.55}L${x} ${y - h - 7}L${x + w / 2 + 12} ${y - h * 0.55}`,
    world.ground(0.96),
    17,
  )
  p.line(
    `M${x - w / 2 - 12} ${y - h * 0.55 + 7}L${x} ${y - h}L${x + w / 2 + 12} ${y - h * 0.55 + 7}`,
    world.ground(0.4),
    4,
    { opacity: 0.6 },
  )
}

/** The winter village's garden: walled in against the wind, with a glasshouse and lamps over the snow. */
export function winterGarden(): Picture {
  const p = new Picture(1024, 1536, 103)
  const { random } = p
  sky(p, world, 400)
  cloud(p, 330, 230, 340, 90, { opacity: 0.6 })
  cloud(p, 700, 130, 300, 60, { opacity: 0.4 })
  p.endSky()
  peak(p, 760, 206, 560, 480, world.ground, { air })
  peak(p, 300, 250, 460, 480, world.ground, { air })
  const slope = (x: number) => 440 - 12 * Math.sin(x / 130)
  p.touches(t => {
    for (let x = 0; x < 1024; x += random.between(24, 44))
      fir(t, x, slope(x) + 8, random.between(80, 150), 62, {
        ramp: hazy(world.leaf, air, 0.5),
        haze: 0.08,
        depth: x / 1000,
      })
  })
  hill(p, hazy(world.ground, air, 0.15), slope, { top: 0.86, foot: 0.7, dabs: 400, depth: 120, amount: 0.1 })
  glasshouse(p, 512, 566, 300, 200)
  // The walls end at x 340 and begin again at 684. The glasshouse spans 362 to 662, so 22 stay
  // free on either side; widening it means moving both walls.
  for (const [x, w] of [
    [-10, 350],
    [684, 350],
  ]) {
    masonry(p, [x, 500, w, 88], 4, Math.round(w / 42), hazy(stone, '#aebfd4', 0.2))
    p.fill(
      `M${x - 8} 508Q${x + w * 0.2} 478 ${x + w * 0.5} 492T${x + w + 8} 506Q${x + w * 0.8} 516 ${x + w * 0.5} 511T${x - 8} 508Z`,
      world.ground(0.97),
    )
  }
  // At most 586, so this ground starts above the walls' lower edge at 588 and they seem to stand
  // in the snow.
  const near = (x: number) => 578 - 8 * Math.sin(x / 150)
  hill(p, world.ground, near, {
    top: 0.9,
    foot: 0.56,
    dabs: 2700,
    touch: [60, 7],
    depth: 860,
    amount: 0.13,
    seed: 15,
  })
  for (const [x, y, rx, ry] of [
    [160, 800, 300, 40],
    [880, 820, 290, 40],
    [700, 1230, 330, 46],
    [200, 1340, 300, 50],
  ])
    shadow(p, x, y, rx, ry, { colour: world.shade, opacity: 0.17 })
  p.touches(
    t => {
      for (let i = 0; i < 300; i++) {
        const v = random() ** 0.8
        const [x, y] = [random() * 1024, lerp(640, 1520, v)]
        // The noise changes slowly across the picture, so bright and dull strokes gather in
        // patches, like drifts, instead of mixing evenly.
        t.add(
          1,
          world.ground(noise(x / 130, y / 80, 3) > 0 ? 1 : 0.5),
          stroke(x, y, random.wobble(0.08), lerp(30, 110, v), lerp(2, 5, v)),
        )
      }
    },
    { opacity: 0.5 },
  )
  steps(p, courseTo(520, 1500, 512, 660, 10, -36), hazy(stone, '#c3d0e0', 0.25), world.ground, 66)
  for (const [x, y, h, w] of [
    [52, 800, 420, 240],
    [976, 830, 460, 260],
    [200, 690, 190, 110],
    [838, 696, 200, 116],
  ]) {
    shadow(p, x + 36, y + 4, w * 0.6, 16, { colour: world.shade, opacity: 0.3 })
    p.touches(t => fir(t, x, y, h, w))
    // A heap of snow over the tree's foot, drawn after the fir to hide where it meets the ground.
    p.fill(
      `M${x - w * 0.4} ${y + 2}Q${x} ${y - 18} ${x + w * 0.4} ${y + 2}Q${x} ${y + 16} ${x - w * 0.4} ${y + 2}Z`,
      world.ground(0.95),
    )
  }
  for (const x of [300, 726]) {
    // The post is a dark line with a narrow light one 2 to the left. Lamp, snow cap and the heap
    // at the foot come afterwards, because they cover its ends.
    p.line(`M${x} 690V584`, iron(0.36), 7)
    p.line(`M${x - 2} 690V584`, iron(0.8), 2)
    lamp(p, x, 574, 572, 15)
    p.fill(`M${x - 18} 560Q${x} 540 ${x + 18} 560Z`, world.ground(0.97))
    p.fill(`M${x - 22} 692Q${x} 678 ${x + 22} 692Q${x} 700 ${x - 22} 692Z`, world.ground(0.97))
    p.glow(x, 690, 110, 24, '#ffe0a0', 0.35)
  }
  p.glow(512, 1070, 360, 190, '#fff6e6', 0.45)
  paper(p, { shade: world.shade, foot: 0.2 })
  return p
}
