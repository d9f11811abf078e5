/*
 * Paints the meadow garden as one picture from back to front: sky and clouds, the far hill with
 * its trees, the meadow, then sunflowers, fences, hedges and the rose arch, and last the lawn with
 * its beds, tree and hives. What is painted later covers what is there, so the order of the calls
 * is the depth of the scene. The random numbers come from the picture's own generator, so an added
 * or moved call that draws from it also changes the shapes painted after it.
 */
import {
  band,
  beam,
  blob,
  climber,
  cloud,
  dab,
  farTree,
  flower,
  flowers,
  hazy,
  hill,
  honey,
  inSnow,
  lawn,
  leaf,
  Picture,
  type Point,
  paper,
  ramp,
  road,
  rose,
  shadow,
  sky,
  tree,
  tuft,
  wisp,
  wood,
  worlds,
} from '../../kit'
import { fence, hedge, lamp } from './parts'

const { meadow: world } = worlds
const far = hazy(world.leaf, '#cfe2da', 0.5)

/** A straw beehive on a stool, with two bees. */
function hive(p: Picture, x: number, y: number, s: number) {
  shadow(p, x + 6, y + 2, 40 * s, 8 * s)
  beam(p, [x - 30 * s, y - 12 * s], [x + 30 * s, y - 12 * s], 7 * s)
  beam(p, [x - 20 * s, y - 10 * s], [x - 24 * s, y], 6 * s)
  beam(p, [x + 20 * s, y - 10 * s], [x + 24 * s, y], 6 * s, { tone: 0.35 })
  // Six rings of straw lie 9 * s apart, from y - 20 * s up to y - 65 * s. Their half widths swell
  // from 25 to 27 and then close to 8, which gives the dome; each ring gets a dark, a middle and a
  // bright blob, shifted further up and left.
  for (let i = 0; i < 6; i++) {
    const half = [25, 27, 26, 22, 16, 8][i] * s
    const cy = y - (20 + i * 9) * s
    p.fill(blob(x, cy, half, 6.6 * s, p.random, 0.02, 12), honey(0.34))
    p.fill(blob(x - half * 0.08, cy - 1.6 * s, half * 0.94, 5 * s, p.random, 0.02, 12), honey(0.66))
    p.fill(blob(x - half * 0.4, cy - 2.4 * s, half * 0.36, 2 * s, p.random, 0.04, 8), honey(0.92))
  }
  p.fill(blob(x, y - 24 * s, 6 * s, 5 * s, p.random, 0.03, 10), '#5c4230')
  // The snow sits at 68 * s, just above the middle of the top ring at 65 * s, so it has to follow
  // the rings.
  if (inSnow()) p.fill(blob(x, y - 68 * s, 15 * s, 8 * s, p.random, 0.05, 12), '#f4f6f5')
}

const sunny = ramp('#a8642a', '#d68f2f', '#f2bb45', '#fbd875', '#fff0b4')

/** A sunflower that nods a little: two rings of petals around a seeded heart, big leaves on a bowed stalk. */
function sunflower(p: Picture, x: number, y: number, h: number, r: number) {
  const { random } = p
  // The lean is a share of the height, and stalk, leaves and head use the same one: with 0.1 and h
  // = 100 the head stands 10 to the right, a leaf halfway up 5.
  const lean = random.wobble(0.1)
  const [cx, cy] = [x + lean * h, y - h]
  const flat = random.between(0.84, 0.98)
  // In snow the flower gets opacity 0 instead of being skipped. A return at the top would take
  // fewer random numbers and so change what is painted after it.
  p.touches(
    t => {
      t.add(0, world.leaf(0.34), dab(x, y, Math.atan2(-h, lean * h), h, 5.4))
      t.add(1, world.leaf(0.66), dab(x - 1.5, y, Math.atan2(-h, lean * h), h * 0.94, 1.8))
      for (const [u, side] of [
        [0.26, 1],
        [0.42, -1],
        [0.58, 1],
        [0.72, -1],
      ]) {
        const [lx, ly] = [x + lean * h * u, y - h * u]
        // Angles grow clockwise since y points down, so -0.1 on the right and PI + 0.1 on the left
        // both lift the leaf a little before the wobble.
        const turn = side > 0 ? -0.1 + random.wobble(0.2) : Math.PI + 0.1 + random.wobble(0.2)
        t.add(2, world.leaf(0.3), leaf(lx, ly + 2, turn, r * 1.5, r * 0.84))
        t.add(3, world.leaf(side < 0 ? 0.72 : 0.54), leaf(lx, ly, turn, r * 1.45, r * 0.74))
        t.add(4, world.leaf(0.86), dab(lx, ly, turn, r * 1.3, 1.4))
      }
      const petals = 17
      for (const ring of [0, 1])
        for (let i = 0; i < petals; i++) {
          // The second ring is turned by half a petal, about 10.6 of the 21.2 degrees between two,
          // so its petals fill the gaps of the first.
          const angle = ((i + ring * 0.5) / petals) * Math.PI * 2 + random.wobble(0.08)
          const [dx, dy] = [Math.cos(angle), Math.sin(angle)]
          // Light comes from the upper left: before the wobble a petal of the first ring that
          // points straight up has 0.70, one that points down 0.42.
          const lit = 0.56 + ring * 0.14 - dx * 0.12 - dy * 0.14 + random.wobble(0.06)
          const length = r * random.between(0.62, 0.76)
          t.add(
            5 + ring,
            sunny(lit),
            leaf(cx + dx * r * 0.36, cy + dy * r * 0.36 * flat, Math.atan2(dy * flat, dx), length, r * 0.3),
          )
        }
      t.add(7, '#4f3530', blob(cx, cy, r * 0.46, r * 0.46 * flat, random, 0.02, 14))
      t.add(8, '#7d5138', blob(cx - r * 0.05, cy - r * 0.06, r * 0.35, r * 0.34 * flat, random, 0.03, 12))
      for (let i = 0; i < 26; i++) {
        // The root spreads the seeds evenly over the disc, and steps of 2.4 radians, close to the
        // golden angle, keep them from forming rows. The outermost lies at about 0.39 * r, inside
        // the dark heart of 0.46 * r.
        const out = Math.sqrt(i / 26) * r * 0.4
        const size = r * 0.04 + 0.5
        t.add(
          9,
          i < 9 ? '#5b3b32' : '#b5824c',
          blob(cx + Math.cos(i * 2.4) * out, cy + Math.sin(i * 2.4) * out * flat, size, size, random, 0, 5),
        )
      }
    },
    inSnow() ? { opacity: 0 } : undefined,
  )
}

/** The meadow's garden: a white fence with roses, bees, and an orchard behind it. */
export function meadowGarden(): Picture {
  const p = new Picture(1536, 1024, 71)
  const { random, width } = p
  sky(p, world, 300)
  cloud(p, 830, 215, 380, 110)
  cloud(p, 520, 190, 280, 70, { opacity: 0.7 })
  wisp(p, 700, 70, 320)
  p.endSky()
  hill(p, hazy(world.ground, '#cfe2da', 0.45), x => 250 - 24 * Math.sin(x / 210), {
    top: 0.6,
    foot: 0.8,
    dabs: 300,
    depth: 100,
  })
  p.touches(t => {
    for (let x = -10; x < width; x += random.between(30, 54))
      farTree(t, x, 300 + random.wobble(8), random.between(26, 44), { ramp: far, depth: x / 2000 })
  })
  // The edge swings between 316 and 328, below the feet of the far trees at about 300, so the
  // meadow does not cut them off.
  const edge = (x: number) => 322 + 6 * Math.sin(x / 170)
  hill(p, world.ground, edge, {
    top: 0.7,
    foot: 0.44,
    dabs: 2400,
    touch: [46, 6],
    depth: 620,
    amount: 0.2,
    seed: 5,
  })
  // Behind the gate the path goes on to the orchard
  const fade = p.linear(
    [
      [0, '#fff'],
      [1, '#000'],
    ],
    [0, 410],
    [0, 520],
  )
  // White keeps and black hides, so the road is full down to y = 410 and gone at 520; its near end
  // at 540 never shows as a hard edge.
  p.group({ mask: fade }, () =>
    road(p, [
      [752, 540, 46],
      [758, 450, 32],
      [770, 390, 20],
      [784, 346, 10],
      [788, 326, 5],
    ]),
  )
  // Painted before the fence, so the pickets stand in front of the stalks, while the heads, 78 to
  // 122 above the ground, look over pickets about 70 high. The gap between 672 and 864 is kept for
  // the arch.
  for (const x of [462, 500, 546, 588, 640, 672, 864, 900, 948, 992, 1040, 1082])
    sunflower(p, x + random.wobble(8), 360, random.between(78, 122), random.between(19, 26))
  fence(p, 430, 690, () => 384, { high: 70, gap: 25, tone: 0.82 })
  fence(p, 850, 1110, () => 384, { high: 70, gap: 25, tone: 0.82 })
  p.touches(t => {
    hedge(t, [-20, 240, 470, 150], world.leaf, { leaf: 10 })
    hedge(t, [1090, 236, 470, 156], world.leaf, { leaf: 10, depth: 20 })
  })

  // An arch of roses leads out to the fields
  const arch: Point[] = Array.from({ length: 40 }, (_, i) => {
    const angle = Math.PI * (1 - i / 39)
    return [768 + Math.cos(angle) * 62, 316 - Math.max(0, Math.sin(angle)) * 84]
  })
  beam(p, [706, 392], [706, 306], 10, { ramp: wood })
  beam(p, [830, 392], [830, 306], 10, { ramp: wood, tone: 0.4 })
  p.fill(
    band(
      arch,
      arch.map(([x, y]): Point => [x, y + 8]),
    ),
    wood(0.5),
  )
  p.touches(t => {
    climber(t, [[706, 392], ...arch, [830, 392]], 13, { bloom: rose })
  })
  // The cord starts at 240, the underside of the arch's crest, which is 8 thick.
  lamp(p, 768, 240, 272, 9)
  shadow(p, 430, 560, 260, 30)
  shadow(p, 1160, 590, 240, 30)
  lawn(p, 410, 1020, { count: 330, calm: [768, 640, 330, 150] })
  p.touches(t => {
    for (const [x, y, rx, kind] of [
      [520, 420, 110, 1],
      [960, 412, 90, 0],
      [470, 900, 130, 0],
      [1080, 930, 130, 1],
      [600, 700, 60, 2],
      [960, 690, 60, 2],
    ])
      flowers(t, x, y, rx, 18, { count: 34, size: 4.4, kind })
    for (let i = 0; i < 44; i++) {
      const x = 440 + i * 15.5
      // Keeps the gateway open: with steps of 15.5 this skips i from 18 to 25, that is x from 719
      // to 827.5.
      if (Math.abs(x - 768) < 60) continue
      tuft(t, x, 392, random.between(10, 20), { tone: 0.6 })
      if (i % 2) flower(t, x, 380 + random.wobble(5), 5.5, ['#eeb3a8', '#f7dca0'], 900 + i)
    }
  })
  tree(p, 560, 470, 74, {})
  hive(p, 1000, 452, 1.1)
  hive(p, 1066, 462, 0.95)
  p.glow(768, 640, 420, 150, '#fff0c0', 0.3)
  paper(p)
  return p
}
