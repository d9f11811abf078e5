/*
 * Paints one tall farm scene in two storeys, a far terrace with barn, sheaves and cart, and a near
 * one with lavender and pumpkins, parted by a wall at about y 700. `pumpkin`, `sheaf` and `cart`
 * take the point where they touch the ground and a size, and each lays its contact shadow first.
 * The upper terrace must be finished before the wall and the lower ground, since these cover its
 * lower part.
 */
import {
  at,
  ball,
  band,
  beam,
  blob,
  bush,
  carrot,
  cloud,
  contact,
  dab,
  farTree,
  flowers,
  footGrass,
  hazy,
  hill,
  lawn,
  leaf,
  lilac,
  linen,
  masonry,
  type Picture,
  type Point,
  paper,
  ramp,
  roofTile,
  sky,
  stroke,
  surface,
  tree,
  trim,
  wisp,
  wood,
  worlds,
} from '../../kit'
import { roll } from '../backdrops/day'
import { field } from './parts'

const { meadow } = worlds
const corn = ramp('#a37a34', '#c99a45', '#e5bd66', '#f4d992', '#fff2c8')

/** A ribbed pumpkin with its stalk. */
function pumpkin(p: Picture, x: number, y: number, r: number) {
  contact(p, x, y, r * 1.3, r * 0.2)
  // The order matters: outer ribs first, the middle one last, each in its own `touches` call, so
  // that inner ribs overlap outer ones. `k` makes the outer ribs shorter: at r 70 the middle rib
  // has a half height of 49, the outermost about 38.
  for (const u of [-0.72, 0.72, -0.4, 0.4, 0]) {
    const k = 1 - Math.abs(u) * 0.3
    p.touches(t => ball(t, x + u * r * 0.84, y - r * 0.66, r * 0.5, r * 0.7 * k, carrot))
  }
  p.line(
    `M${at(x, y - r * 1.24)}q${r * 0.04} ${-r * 0.3} ${r * 0.26} ${-r * 0.34}`,
    meadow.leaf(0.3),
    r * 0.2,
  )
}

/** A sheaf of corn, tied in the middle. */
function sheaf(p: Picture, x: number, y: number, h: number) {
  contact(p, x, y, h * 0.4, h * 0.06)
  p.touches(t => {
    // Turns two end points into the start, angle and length that `dab` is given.
    const straw = (a: Point, b: Point, colour: string, depth: number) =>
      t.add(
        depth,
        colour,
        dab(
          a[0],
          a[1],
          Math.atan2(b[1] - a[1], b[0] - a[0]),
          Math.hypot(b[0] - a[0], b[1] - a[1]),
          h * 0.028,
        ),
      )
    for (let i = 0; i < 60; i++) {
      // `u` is the stalk's place across the sheaf, from -1 at the left to 1 at the right, and it
      // is kept from foot to tip. With h 120 a stalk at the edge stands 24 from the middle at the
      // foot, 12 at the waist and 30 at the top. The tone falls with `u`, so the left side is
      // lighter.
      const u = t.random.between(-1, 1)
      const tone = 0.56 - u * 0.22 + t.random.wobble(0.14)
      const waist: Point = [x + u * h * 0.1, y - h * 0.4]
      const top: Point = [x + u * h * 0.25, y - h * (0.86 - u * u * 0.1)]
      // The lower straw runs 0.08 h above the waist and the upper one begins 0.08 h below it, so
      // they overlap and no gap opens in the middle.
      straw([x + u * h * 0.2, y], [waist[0], waist[1] - h * 0.08], corn(tone - 0.1), 0)
      straw([waist[0], waist[1] + h * 0.08], top, corn(tone), 1)
      t.add(2, corn(tone + 0.16), leaf(top[0], top[1] + h * 0.04, -Math.PI / 2 + u * 0.4, h * 0.18, h * 0.06))
    }
  })
  // The band is a little wider than the waist, 0.12 h to each side against 0.1 h, and comes last
  // to cover the crossing straws.
  p.line(`M${at(x - h * 0.12, y - h * 0.42)}q${h * 0.12} ${h * 0.05} ${h * 0.24} 0`, wood(0.4), h * 0.06)
}

/** A hay cart with two wheels. */
function cart(p: Picture, x: number, y: number, s: number) {
  contact(p, x, y, s * 1.2, s * 0.1)
  const heap = blob(x, y - s * 0.86, s * 0.86, s * 0.42, p.random, 0.05)
  surface(p, heap, [x - s, y - s * 1.3, s * 2, s * 0.9], corn, {
    top: 0.86,
    bottom: 0.4,
    touch: [s * 0.24, 4],
    angle: 0.4,
  })
  beam(p, [x + s * 0.7, y - s * 0.46], [x + s * 1.5, y - s * 0.2], s * 0.09, { tone: 0.6 })
  // The boards are painted after the hay and cover the lower part of the heap, so the load seems
  // to lie inside.
  for (const v of [0.74, 0.56, 0.4])
    beam(p, [x - s * 0.86, y - s * v], [x + s * 0.86, y - s * v], s * 0.16, { tone: 0.6 })
  const [wx, wy, r] = [x - s * 0.1, y - s * 0.34, s * 0.36]
  // A dark ring under a narrower light one leaves a dark line of 0.025 s on both sides of the rim.
  p.line(blob(wx, wy, r, r, p.random, 0.01, 16), wood(0.1), s * 0.12)
  p.line(blob(wx, wy, r, r, p.random, 0.01, 16), wood(0.66), s * 0.07)
  // Each line runs right through the hub, so four lines, about 45 degrees apart, make eight
  // spokes.
  for (let i = 0; i < 4; i++) {
    const [c, d] = [Math.cos(i * 0.785) * r, Math.sin(i * 0.785) * r]
    p.line(`M${at(wx - c, wy - d)}L${at(wx + c, wy + d)}`, wood(0.6), s * 0.05)
  }
  p.fill(blob(wx, wy, s * 0.08, s * 0.08, p.random, 0), wood(0.3))
}

/** Two terraces of one farm, above and below: here both gather for the same basket. */
export function harvest(): Picture {
  const p = field(223)
  sky(p, meadow, 480)
  wisp(p, 380, 120, 420, 0.5)
  cloud(p, 700, 410, 640, 180, { opacity: 0.85 })
  const air = '#dfe6cf'
  hill(p, hazy(corn, air, 0.4), roll(420, 30, 190, 1), { top: 0.66, foot: 0.7, dabs: 300, depth: 120 })
  const grove = roll(486, 10, 200, 3)
  p.touches(t => {
    for (let x = 0; x < 1152; x += t.random.between(60, 120))
      farTree(t, x, grove(x) + 6, t.random.between(18, 28), {
        ramp: hazy(meadow.leaf, air, 0.4),
        depth: x / 1000,
      })
  })
  // The barn
  const barn: Point[] = [
    [260, 540],
    [260, 430],
    [334, 372],
    [408, 430],
    [408, 540],
  ]
  p.fill(`M${barn.map(([x, y]) => at(x, y)).join('L')}Z`, roofTile(0.5))
  p.fill('M408 430L334 372H470L532 430V540H408Z', roofTile(0.24))
  p.fill('M250 434L334 366L480 366L546 434L534 440L474 380H340L418 434L408 442L334 384L260 444Z', linen(0.8))
  p.fill('M304 540V462h60v78z', linen(0.8))
  p.line('M304 540L364 462M364 540L304 462', roofTile(0.4), 6)
  // This hill is painted after the barn so that its edge covers the barn's foot at y 540.
  hill(p, meadow.ground, roll(532, 8, 220, 2), {
    top: 0.78,
    foot: 0.6,
    dabs: 600,
    depth: 240,
    touch: [50, 6],
    seed: 8,
  })
  tree(p, 912, 620, 74)
  sheaf(p, 700, 640, 120)
  sheaf(p, 770, 652, 130)
  cart(p, 396, 668, 92)
  // The wall between the terraces
  const wall: Point[] = [
    [0, 700],
    [1152, 700],
  ]
  masonry(p, [-10, 690, 1172, 96], 3, 20)
  p.touches(t => trim(t, wall, 20))
  // A flat ground colour down to the lower edge of the page. The hill that follows lays its
  // touches over it.
  p.fill(
    band(
      [
        [0, 782],
        [576, 790],
        [1152, 782],
      ],
      [
        [0, 1440],
        [1152, 1440],
      ],
    ),
    meadow.ground(0.6),
  )
  // A constant height gives a straight edge at y 782, just above the foot of the masonry at 690 +
  // 96 = 786, which it hides.
  hill(p, meadow.ground, () => 782, {
    top: 0.62,
    foot: 0.42,
    dabs: 1000,
    depth: 600,
    touch: [56, 7],
    seed: 5,
  })
  // Rows of lavender run to the front
  p.touches(t => {
    for (const side of [-1, 1])
      for (let row = 0; row < 3; row++)
        for (let i = 0; i < 26; i++) {
          // `v` runs from 0 at the back to 1 at the front. The inner row moves from 170 to 280 off
          // the middle, the outer one from 350 to 640, so the rows fan out and the middle stays
          // open. Clumps grow from 12 to 36 on the way.
          const v = i / 25
          const x = 576 + side * (170 + row * 90 + v * (110 + row * 90))
          const y = 850 + v * 380
          const s = 12 + v * 24
          // The depth is y, so nearer clumps count as further forward. Clumps lie 15.2 apart in y,
          // and the blossoms' `y + 1` puts them before their own leaves but still behind the next
          // clump.
          t.add(y, meadow.leaf(0.44), blob(x, y, s, s * 0.5, t.random, 0.1, 8))
          for (let k = 0; k < 5; k++)
            t.add(
              y + 1,
              lilac(t.random.between(0.3, 0.8)),
              stroke(x + t.random.wobble(s), y - s * 0.6, -1.57 + t.random.wobble(0.4), s * 1.1, s * 0.2),
            )
        }
  })
  lawn(p, 900, 1440, { count: 70, calm: [576, 1100, 330, 260] })
  pumpkin(p, 330, 1330, 70)
  pumpkin(p, 430, 1370, 46)
  pumpkin(p, 820, 1340, 76)
  pumpkin(p, 726, 1380, 42)
  sheaf(p, 940, 1340, 200)
  sheaf(p, 210, 1330, 190)
  p.touches(t => {
    // These x values repeat those of the four pumpkins, and the grass height is chosen by
    // comparing x with 330 and 820. When a pumpkin moves, change its x here too, in the list and
    // in the comparison.
    for (const [x, w] of [
      [330, 80],
      [820, 86],
      [430, 50],
      [726, 50],
    ])
      footGrass(t, x, x === 330 ? 1336 : x === 820 ? 1346 : 1384, w, { height: 22 })
    flowers(t, 576, 1410, 90, 16, { count: 20, size: 6, kind: 2 })
    bush(t, 60, 1430, 90, { depth: 3 })
    bush(t, 1100, 1430, 90, { depth: 3 })
  })
  paper(p)
  return p
}
