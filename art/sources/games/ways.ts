import {
  at,
  beam,
  bush,
  cloud,
  farTree,
  flowers,
  footGrass,
  hazy,
  hill,
  lawn,
  linen,
  type Picture,
  paper,
  type Ramp,
  ramp,
  road,
  shadow,
  sky,
  surface,
  tree,
  wisp,
  wood,
  worlds,
} from '../../kit'
import { roll } from '../backdrops/day'
import { field } from './parts'

const { meadow } = worlds

/** A board of a signpost that points to one side: -1 left, 1 right. */
function pointer(p: Picture, x: number, y: number, length: number, side: number, paint: Ramp) {
  const h = length * 0.4
  const tip = x + side * length
  const shape = `M${at(x - side * length * 0.12, y - h / 2)}L${at(tip - side * h * 0.6, y - h / 2 - 4)}L${at(tip, y)}L${at(tip - side * h * 0.6, y + h / 2 + 3)}L${at(x - side * length * 0.12, y + h / 2)}Z`
  p.fill(shape, paint(0), { move: [3, 8] })
  surface(p, shape, [Math.min(x, tip) - 20, y - h / 2, length + 30, h], paint, {
    top: 0.74,
    bottom: 0.5,
    side: 0.1,
    touch: [50, 6],
  })
  const arrow = `M${at(x + side * length * 0.12, y)}H${tip - side * h * 0.5}M${at(tip - side * h * 0.85, y - h * 0.24)}L${at(tip - side * h * 0.5, y)}L${at(tip - side * h * 0.85, y + h * 0.24)}`
  p.line(arrow, linen(0.96), h * 0.14)
}

/** A small round hill with a house or a mill on it, where a way ends. */
function mill(p: Picture, x: number, y: number, s: number, paint: Ramp) {
  p.fill(
    `M${at(x - s * 0.34, y)}L${at(x - s * 0.22, y - s)}H${x + s * 0.22}L${at(x + s * 0.34, y)}Z`,
    linen(0.36),
  )
  p.fill(
    `M${at(x - s * 0.34, y)}L${at(x - s * 0.22, y - s)}H${x + s * 0.04}L${at(x + s * 0.08, y)}Z`,
    linen(0.84),
  )
  p.fill(
    `M${at(x - s * 0.32, y - s * 0.96)}Q${at(x - s * 0.1, y - s * 1.5)} ${at(x, y - s * 1.5)}Q${at(x + s * 0.2, y - s * 1.4)} ${at(x + s * 0.32, y - s * 0.96)}Z`,
    paint(0.5),
  )
  p.fill(`M${at(x - s * 0.08, y)}v${-s * 0.3}h${s * 0.16}v${s * 0.3}Z`, wood(0.4))
  for (const turn of [0.5, 2.07, 3.64, 5.21]) {
    const [c, d] = [Math.cos(turn), Math.sin(turn)]
    p.line(`M${at(x, y - s * 1.1)}l${at(c * s * 0.86, d * s * 0.86)}`, wood(0.5), s * 0.05)
    p.line(
      `M${at(x + c * s * 0.3 - d * s * 0.08, y - s * 1.1 + d * s * 0.3 + c * s * 0.08)}l${at(c * s * 0.5, d * s * 0.5)}`,
      linen(0.96),
      s * 0.15,
    )
  }
}

function cottage(p: Picture, x: number, y: number, s: number, roof: Ramp) {
  p.fill(`M${at(x - s * 0.5, y)}v${-s * 0.6}h${s}v${s * 0.6}Z`, linen(0.5))
  p.fill(`M${at(x - s * 0.5, y)}v${-s * 0.6}h${s * 0.62}v${s * 0.6}Z`, linen(0.88))
  p.fill(
    `M${at(x - s * 0.68, y - s * 0.52)}L${at(x - s * 0.34, y - s * 1.1)}H${x + s * 0.38}L${at(x + s * 0.68, y - s * 0.52)}Z`,
    roof(0.5),
  )
  p.fill(
    `M${at(x - s * 0.68, y - s * 0.52)}L${at(x - s * 0.34, y - s * 1.1)}H${x}L${at(x - s * 0.1, y - s * 0.52)}Z`,
    roof(0.74),
  )
  p.fill(`M${at(x - s * 0.32, y)}v${-s * 0.34}h${s * 0.2}v${s * 0.34}Z`, wood(0.4))
  p.fill(`M${at(x + s * 0.02, y - s * 0.2)}v${-s * 0.16}h${s * 0.18}v${s * 0.16}Z`, '#b9d3cf')
}

const coral = ramp('#8a3f44', '#c2625a', '#e8907c', '#f8bfa4', '#fff0dc')
const mint = ramp('#2f6e5c', '#4c9a7c', '#7cc6a0', '#b4e2c2', '#f0fae6')

/** The way forks: left to the red house, right to the green mill. */
export function fork(): Picture {
  const p = field(204)
  sky(p, meadow, 760)
  wisp(p, 420, 190, 440, 0.55)
  wisp(p, 830, 110, 360, 0.5)
  cloud(p, 576, 650, 700, 210, { opacity: 0.85 })
  const air = '#cfe3dc'
  hill(p, hazy(meadow.ground, air, 0.46), roll(640, 46, 150, 0.4), {
    top: 0.64,
    foot: 0.8,
    dabs: 260,
    depth: 170,
  })
  const grove = roll(716, 12, 170, 3)
  p.touches(t => {
    for (let x = 0; x < 1152; x += t.random.between(34, 70))
      if (Math.abs(x - 330) > 80 && Math.abs(x - 830) > 80)
        farTree(t, x, grove(x) + 6, t.random.between(16, 28), {
          ramp: hazy(meadow.leaf, air, 0.4),
          depth: x / 1000,
        })
  })
  hill(p, meadow.ground, grove, { top: 0.78, foot: 0.44, dabs: 1600, depth: 720, touch: [50, 7], seed: 8 })
  cottage(p, 322, 748, 82, coral)
  mill(p, 838, 752, 92, mint)
  road(p, [
    [576, 1500, 128],
    [576, 1360, 112],
    [572, 1230, 92],
    [540, 1110, 70],
    [470, 1000, 48],
    [398, 900, 32],
    [350, 820, 19],
    [322, 756, 12],
  ])
  road(p, [
    [576, 1480, 110],
    [578, 1340, 108],
    [582, 1220, 90],
    [616, 1100, 70],
    [690, 990, 48],
    [762, 896, 32],
    [808, 820, 19],
    [836, 760, 12],
  ])
  lawn(p, 790, 1440, { count: 150, skip: (x, y) => Math.abs(x - 576) < 190 && y > 880 })
  shadow(p, 612, 934, 74, 10)
  beam(p, [576, 940], [576, 580], 32, { grain: 8 })
  pointer(p, 570, 640, 178, -1, coral)
  pointer(p, 582, 722, 178, 1, mint)
  tree(p, 116, 1010, 116)
  tree(p, 1044, 1016, 122)
  p.touches(t => {
    footGrass(t, 576, 944, 48, { height: 26 })
    bush(t, 262, 1250, 70, { depth: 5 })
    bush(t, 914, 1270, 74, { depth: 5 })
    flowers(t, 280, 1110, 90, 40, { count: 30, size: 6, kind: 1 })
    flowers(t, 890, 1120, 90, 40, { count: 30, size: 6, kind: 0 })
    flowers(t, 576, 850, 60, 18, { count: 16, size: 5, kind: 2 })
  })
  paper(p)
  return p
}
