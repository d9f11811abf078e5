/*
 * Paints places where a way divides: a forking road, a river around an isle, and the wooden boards
 * to press for left and right. Colour links sign and goal: in the road scene the left pointer
 * shares its ramp with the cottage and the right one with the mill, while in the river scene
 * pointers, cottages and boats pair up side by side. Small helpers draw pointers, houses and boats
 * from a foot or centre point and a size. Each scene paints from far to near, so houses must
 * follow the hill, and signs must follow their post.
 */
import {
  aqua,
  at,
  beam,
  blob,
  bush,
  cloud,
  farTree,
  flowers,
  footGrass,
  hazy,
  hill,
  lawn,
  linen,
  Picture,
  paper,
  type Ramp,
  ramp,
  road,
  shadow,
  sky,
  surface,
  tree,
  tuft,
  wisp,
  wood,
  worlds,
} from '../../kit'
import { roll } from '../backdrops/day'
import { field } from './parts'

const { meadow } = worlds

/** A board of a signpost that points to one side: -1 left, 1 right. */
function pointer(p: Picture, x: number, y: number, length: number, side: number, paint: Ramp) {
  // Every horizontal offset is multiplied by side, so one path serves both directions. For x =
  // 582, length 210 and side 1 the height is 84, the blunt end lies at 556.8, the shoulders at
  // 741.6 and the tip at 792.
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
  // The arrow stops half a board height before the tip, at 750 in the same example, so it stays
  // within the narrowing point.
  const arrow = `M${at(x + side * length * 0.12, y)}H${tip - side * h * 0.5}M${at(tip - side * h * 0.85, y - h * 0.24)}L${at(tip - side * h * 0.5, y)}L${at(tip - side * h * 0.85, y + h * 0.24)}`
  p.line(arrow, linen(0.96), h * 0.14)
}

/** A board to press, large enough for a thumb; the game puts the arrow on it. */
export const board = (side: number, paint: Ramp) => (): Picture => {
  // Nothing is painted until the returned function is called, and each call makes its own picture.
  const p = new Picture(320, 200, 12 + side)
  // Turns a distance from the middle into a position: 146 becomes 306 for the right board and 14
  // for the left.
  const x = (out: number) => 160 + side * out
  const shape = `M${at(x(-146), 30)}Q${at(x(-152), 100)} ${at(x(-144), 166)}L${at(x(62), 172)}Q${at(x(78), 172)} ${at(x(88), 160)}L${at(x(146), 106)}Q${at(x(152), 98)} ${at(x(145), 90)}L${at(x(88), 36)}Q${at(x(78), 26)} ${at(x(62), 26)}Z`
  p.fill(shape, '#2f4a3b', { opacity: 0.4, move: [4, 16], blur: 5 })
  p.fill(shape, paint(0.02), { move: [0, 9] })
  // The outline reaches 152 to either side of 160, from 8 to 312, so this box fits both directions
  // without mirroring.
  surface(p, shape, [8, 26, 304, 146], paint, {
    top: 0.74,
    bottom: 0.5,
    side: 0.1,
    touch: [70, 6],
    touches: 420,
  })
  // The clip cuts the grain lines at the board's edge. It also keeps only the inner part of the
  // shifted pale outline, which leaves a lit rim at the top and left.
  p.group({ clip: shape }, () => {
    for (const y of [74, 124]) p.line(`M0 ${y}Q160 ${y + 5} 320 ${y - 2}`, paint(0.16), 3, { opacity: 0.5 })
    p.line(shape, paint(1), 7, { opacity: 0.6, move: [2, 4] })
  })
  for (const y of [52, 146]) p.fill(blob(x(-124), y, 7, 7, p.random, 0, 10), wood(0.2))
  return p
}

/** A small round hill with a house or a mill on it, where a way ends. */
function mill(p: Picture, x: number, y: number, s: number, paint: Ramp) {
  // The full tower goes down in a darker tone and the next shape lights its left part; cottages
  // and boats are lit from the left in the same way.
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
  // The four angles are a quarter turn apart. The cloth sits beside its arm, pushed out along the
  // perpendicular (-d, c), and covers it from 0.3 to 0.8 of s, while the arm itself reaches 0.86.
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
  // The roof juts out 0.18 of s beyond each wall and starts below the wall tops, which hides the
  // seam.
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

/**
 * The stops run from dark to light, so paint(0) gives a shaded edge and paint(1) a highlight.
 */
export const coral = ramp('#8a3f44', '#c2625a', '#e8907c', '#f8bfa4', '#fff0dc')
export const violet = ramp('#574a86', '#7d6cb0', '#a898d2', '#d0c4ea', '#f6f0fc')
export const mint = ramp('#2f6e5c', '#4c9a7c', '#7cc6a0', '#b4e2c2', '#f0fae6')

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
  // The third number shrinks from 128 to 12 to carry the road into the distance. Both roads start
  // at x = 576 and lie over each other at first, then part above about 1200 and end just below
  // their doors.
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
  // Keeps grass off the shared road and both bends: near y = 900 the roads are 178 and 186 away
  // from the middle, just within the 190.
  lawn(p, 790, 1440, { count: 150, skip: (x, y) => Math.abs(x - 576) < 190 && y > 880 })
  shadow(p, 612, 934, 74, 10)
  // High enough to be read above the pet that stands before it
  beam(p, [576, 940], [576, 438], 34, { grain: 8 })
  // The boards start 6 pixels to either side of the post's middle, and their blunt ends reach back
  // across it, so each seems nailed to the whole post.
  pointer(p, 570, 502, 210, -1, coral)
  pointer(p, 582, 600, 210, 1, mint)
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

/** A folded paper boat with a flag. */
function boat(p: Picture, x: number, y: number, s: number, paper: Ramp) {
  // Here paper is the ramp handed in and hides the imported function of that name. The y is the
  // waterline: the hull dips 0.12 of s below it, into the dark patch painted first.
  p.fill(blob(x, y + s * 0.1, s * 1.2, s * 0.16, p.random, 0.03), '#2f6f86', { opacity: 0.35 })
  p.fill(
    `M${at(x - s * 0.46, y - s * 0.3)}L${at(x, y - s * 1.1)}L${at(x + s * 0.46, y - s * 0.3)}Z`,
    paper(0.5),
  )
  p.fill(`M${at(x - s * 0.46, y - s * 0.3)}L${at(x, y - s * 1.1)}V${y - s * 0.2}Z`, paper(0.84))
  p.fill(
    `M${at(x - s * 1.06, y - s * 0.5)}L${at(x - s * 0.56, y + s * 0.12)}H${x + s * 0.56}L${at(x + s * 1.06, y - s * 0.5)}L${at(x, y - s * 0.12)}Z`,
    paper(0.58),
  )
  p.fill(
    `M${at(x - s * 1.06, y - s * 0.5)}L${at(x - s * 0.56, y + s * 0.12)}H${x}V${y - s * 0.12}Z`,
    paper(0.92),
  )
  p.line(
    `M${at(x - s * 1.3, y + s * 0.2)}h${s * 0.7}M${at(x + s * 0.6, y + s * 0.24)}h${s * 0.7}`,
    '#f2fbf8',
    s * 0.06,
    { opacity: 0.8 },
  )
}

/** A river parts around an isle, and two paper boats must choose: a mint one and a lilac one. */
export function riverFork(): Picture {
  const p = field(224)
  sky(p, meadow, 620)
  wisp(p, 760, 150, 440, 0.55)
  cloud(p, 420, 540, 560, 190, { opacity: 0.8 })
  cloud(p, 900, 560, 460, 140, { opacity: 0.7 })
  const air = '#cfe3dc'
  hill(p, hazy(meadow.ground, air, 0.46), roll(540, 40, 150, 2), {
    top: 0.64,
    foot: 0.8,
    dabs: 260,
    depth: 150,
  })
  const grove = roll(604, 10, 170, 1)
  p.touches(t => {
    for (let x = 0; x < 1152; x += t.random.between(34, 60))
      if (Math.abs(x - 310) > 70 && Math.abs(x - 850) > 70)
        farTree(t, x, grove(x) + 6, t.random.between(16, 28), {
          ramp: hazy(meadow.leaf, air, 0.4),
          depth: x / 1000,
        })
  })
  hill(p, meadow.ground, grove, { top: 0.78, foot: 0.44, dabs: 1500, depth: 800, touch: [50, 7], seed: 8 })
  // Each bank from far to near; the arms meet below the isle
  const river =
    'M322 650C318 690 296 730 262 800C190 950 170 1110 214 1240C246 1330 214 1410 190 1480H962C938 1410 906 1330 938 1240C982 1110 962 950 890 800C856 730 834 690 830 650H822C822 700 838 760 830 850C818 1000 720 1110 576 1110C432 1110 334 1000 322 850C314 760 330 700 330 650Z'
  // The outline is one closed shape: down the outer left bank, across the bottom, up the right
  // bank, then back around the isle, whose lowest point is at 1110. The arms are 8 pixels wide at
  // the top. Half of each stroke falls inside and is covered by the water, so 13 and 7 pixels
  // remain as banks.
  p.line(river, meadow.earth(0.3), 26, { opacity: 0.5 })
  p.line(river, meadow.earth(0.8), 14)
  surface(p, river, [150, 650, 852, 830], aqua, {
    top: 0.74,
    bottom: 0.5,
    side: 0.06,
    touch: [80, 5],
    touches: 1500,
    amount: 0.14,
  })
  p.group({ clip: river }, () => {
    p.line(river, aqua(0.1), 26, { opacity: 0.3, blur: 8 })
    for (let i = 0; i < 60; i++) {
      // Ripples are scattered without regard to the isle; the clip drops those on land. They grow
      // towards the viewer: at 660 one is about 66 long and 1.6 thick, at 1430 about 97 long and
      // 3.4 thick.
      const y = p.random.between(660, 1430)
      p.line(
        `M${at(p.random.between(160, 960), y)}q${20 + y * 0.02} -6 ${40 + y * 0.04} 0`,
        '#f4fcf6',
        y / 420,
        { opacity: 0.5 },
      )
    }
  })
  cottage(p, 382, 662, 74, mint)
  cottage(p, 770, 662, 74, violet)
  // Both boats lie below the isle's end at 1110, in the shared water, with either arm still ahead
  // of them.
  boat(p, 440, 1250, 62, mint)
  boat(p, 716, 1250, 62, violet)
  // The isle with its signpost
  shadow(p, 612, 934, 74, 10)
  beam(p, [576, 940], [576, 640], 30, { grain: 8 })
  pointer(p, 570, 700, 166, -1, mint)
  pointer(p, 582, 778, 166, 1, violet)
  tree(p, 100, 900, 100)
  tree(p, 1054, 906, 104)
  p.touches(t => {
    footGrass(t, 576, 944, 46, { height: 26 })
    flowers(t, 470, 960, 60, 24, { count: 20, size: 6 })
    flowers(t, 690, 970, 60, 24, { count: 20, size: 6, kind: 2 })
    for (const [x, y] of [
      [212, 1120],
      [944, 1130],
      [232, 1320],
      [926, 1330],
    ])
      for (let i = 0; i < 9; i++)
        tuft(t, x + t.random.wobble(34), y + t.random.wobble(12), 84, {
          ramp: meadow.leaf,
          tone: 0.5,
          depth: y,
          spread: 0.24,
        })
    bush(t, 70, 1330, 90, { depth: 3 })
    bush(t, 1090, 1340, 90, { depth: 3 })
  })
  paper(p)
  return p
}
