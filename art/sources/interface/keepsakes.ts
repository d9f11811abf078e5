/*
 * Paints five separate things, each in a picture with its own size and seed: a sign, a round
 * frame, a tall background and a shelf, with the wreath as a part of the sign. Each is built from
 * back to front, with shadows first and lights late. Only the tall background washes its whole
 * surface and ends with `paper`; the others paint just their object. The boxes given to `surface`
 * are written by hand and have to follow when a path changes.
 */
import {
  at,
  berry,
  blob,
  brass,
  bush,
  cloud,
  crown,
  flower,
  flowers,
  footGrass,
  hazy,
  hill,
  honey,
  lawn,
  leaf,
  linen,
  n,
  Picture,
  paleWood,
  paper,
  rose,
  shadow,
  surface,
  trunk,
  wisp,
  wood,
  worlds,
} from '../../kit'

const { meadow } = worlds
const TURN = Math.PI * 2

/** A ring of leaves with small blossoms, open at the top like a wreath of the fields. */
function wreath(p: Picture, x: number, y: number, r: number, size: number) {
  p.touches(t => {
    const { random } = t
    // One leaf for each 0.42 of `size` along the circle, so that they overlap: a radius of 112
    // with size 30 gives 703.7 / 12.6, hence 56 leaves.
    const count = Math.round((TURN * r) / (size * 0.42))
    for (let i = 0; i < count; i++) {
      const turn = (i / count) * TURN
      const [sx, sy] = [Math.cos(turn), Math.sin(turn)]
      // Lets the leaves on both sides grow upwards from the foot. At the far right `turn` is 0 and
      // gives a quarter turn back, at the far left it is π and gives three quarters forward; both
      // point up, as y grows downward.
      const along = turn + (sx > 0 ? -Math.PI / 2 : Math.PI / 2)
      // Light comes from the upper left: both terms raise the tone there and lower it at the lower
      // right.
      const tone = 0.5 - sx * 0.16 - sy * 0.22 + random.wobble(0.1)
      const out = random.wobble(size * 0.2)
      t.add(
        random(),
        meadow.leaf(tone),
        leaf(
          x + sx * (r + out),
          y + sy * (r + out),
          along + random.wobble(0.9),
          size * random.between(0.8, 1.2),
          size * 0.42,
        ),
      )
    }
    for (let i = 0; i < 11; i++) {
      // The blossoms cover only the lower arc, from about 14 to 166 degrees, where the sine is
      // positive and y lies below the centre. Dividing by 10 for eleven blossoms puts one on
      // either end.
      const turn = Math.PI * (0.08 + 0.84 * (i / 10))
      flower(
        t,
        x + Math.cos(turn) * (r + random.wobble(size * 0.16)),
        y + Math.sin(turn) * (r + random.wobble(size * 0.16)),
        size * (i % 3 === 1 ? 0.5 : 0.36),
        [
          ['#fbf1dc', '#e9bb5c'],
          ['#eeb3a8', '#f7dca0'],
          ['#c4b4dc', '#f5e3ae'],
        ][i % 3] as [string, string],
        10 + i,
      )
    }
  })
}

/** The sign of the game: an egg with a heart, resting in a wreath. */
export function emblem(): Picture {
  const p = new Picture(288, 288, 12)
  p.glow(144, 150, 138, 138, '#fff6d8', 0.9)
  const egg =
    'M144 46C190 46 218 110 218 158C218 204 186 232 144 232C102 232 70 204 70 158C70 110 98 46 144 46Z'
  p.fill(egg, '#5d4a3c', { opacity: 0.25, move: [5, 8], blur: 5 })
  surface(p, egg, [70, 46, 148, 186], linen, {
    top: 0.94,
    bottom: 0.62,
    touch: [26, 6],
    angle: 0.5,
    side: 0.3,
  })
  p.line(egg, linen(0.2), 3, { opacity: 0.55 })
  p.glow(118, 96, 34, 44, '#fffdf4', 0.9)
  const heart =
    'M144 186C100 158 104 118 124 116C136 115 142 124 144 132C146 124 152 115 164 116C184 118 188 158 144 186Z'
  surface(p, heart, [100, 114, 88, 74], rose, {
    top: 0.62,
    bottom: 0.36,
    touch: [18, 5],
    angle: 0.8,
    side: 0.25,
  })
  p.line(heart, berry(0.4), 2.5, { opacity: 0.5 })
  p.fill(blob(125, 132, 8, 6, p.random), '#fff3e6', { opacity: 0.7 })
  p.touches(t => {
    for (const [x, y, r] of [
      [98, 190, 7],
      [188, 196, 8],
      [176, 92, 6],
      [150, 212, 5],
    ])
      t.add(0, honey(0.66), blob(x, y, r, r * 0.85, t.random))
  })
  wreath(p, 144, 152, 112, 30)
  return p
}

/** A round frame for a family portrait: turned wood with a sprig at its foot. */
export function portraitFrame(): Picture {
  const p = new Picture(256, 256, 15)
  // Two half circles, because an SVG arc that ends where it starts draws nothing.
  const ring = (r: number) =>
    `M${at(128 - r, 128)}a${n(r)} ${n(r)} 0 1 1 ${n(r * 2)} 0a${n(r)} ${n(r)} 0 1 1 ${n(-r * 2)} 0Z`
  p.line(ring(116), '#3a2c30', 15, { opacity: 0.3, move: [2, 4], blur: 3 })
  p.line(ring(115), wood(0.32), 15)
  // The lighter stroke is 11 wide on a dark one of 15, which leaves 2 pixels of dark wood on
  // either side as an edge.
  p.line(
    ring(115),
    p.linear(
      [
        [0, wood(0.92)],
        [0.5, wood(0.62)],
        [1, wood(0.42)],
      ],
      [40, 30],
      [220, 230],
    ),
    11,
  )
  p.line(ring(118), wood(1), 2, { opacity: 0.6, move: [-0.6, -1] })
  p.line(ring(109), brass(0.6), 2.4, { opacity: 0.9 })
  p.touches(t => {
    const { random } = t
    for (let i = 0; i < 26; i++) {
      // Spreads the 26 leaves about 43 degrees to either side of the lowest point. With an even
      // count none falls exactly on the middle, so `side` parts them into two equal halves that
      // sweep away from it.
      const turn = Math.PI / 2 + (i / 25 - 0.5) * 1.5
      const side = turn > Math.PI / 2 ? 1 : -1
      t.add(
        1 + random(),
        meadow.leaf(0.5 + random.wobble(0.2)),
        leaf(
          128 + Math.cos(turn) * 115,
          128 + Math.sin(turn) * 115,
          turn + side * (1.2 + random.wobble(0.5)),
          random.between(16, 26),
          10,
        ),
      )
    }
    flower(t, 128, 240, 13, ['#fbf1dc', '#e9bb5c'], 9)
    flower(t, 104, 238, 9, ['#eeb3a8', '#f7dca0'], 8)
    flower(t, 152, 237, 9, ['#c4b4dc', '#f5e3ae'], 8)
  })
  return p
}

/** Behind the family: a great old tree in pale morning light, calm enough to read over. */
export function familyTree(): Picture {
  const p = new Picture(960, 1440, 21)
  const air = '#f3f1dc'
  p.wash(
    p.linear([
      [0, '#cfe6e3'],
      [0.3, '#eaf1df'],
      [0.55, '#f6f1da'],
      [1, '#e6ecc9'],
    ]),
  )
  wisp(p, 620, 150, 420, 0.7)
  cloud(p, 700, 560, 560, 150, { opacity: 0.7 })
  // The share of `air` falls from 0.72 on the far hill to 0.55 here, 0.42 in the leaves and 0.35
  // in the trunk, so nearer things stand out more.
  const pale = hazy(meadow.ground, air, 0.55)
  hill(p, hazy(meadow.ground, air, 0.72), x => 600 - 26 * Math.sin(x / 190), {
    top: 0.6,
    foot: 0.8,
    dabs: 200,
    depth: 200,
  })
  hill(p, pale, x => 690 - 34 * Math.sin(x / 260 + 2), {
    top: 0.62,
    foot: 0.72,
    dabs: 500,
    depth: 500,
    seed: 4,
  })
  const leaves = hazy(meadow.leaf, air, 0.42)
  const stem = hazy(wood, air, 0.35)
  shadow(p, 300, 800, 420, 46, { colour: '#7fa07f', opacity: 0.25 })
  p.touches(t => {
    trunk(t, 170, 800, 620, 74, { ramp: stem, lean: 0.04, shade: 0.1 })
    footGrass(t, 170, 806, 120, { ramp: pale, height: 26, depth: 5 })
    crown(t, 170, 190, 420, 250, { ramp: leaves, leaf: 20, caps: 0.05, depth: 6 })
    crown(t, 900, 60, 230, 150, { ramp: leaves, leaf: 18, caps: 0.05, depth: 9 })
    bush(t, 820, 830, 80, { ramp: leaves })
  })
  lawn(p, 840, 1440, { ramp: pale, count: 130, size: 1.4 })
  p.touches(
    t => {
      flowers(t, 760, 960, 130, 40, { count: 24, size: 6, grass: pale })
      flowers(t, 160, 1120, 130, 60, { count: 24, size: 6, kind: 1, grass: pale })
      flowers(t, 820, 1290, 120, 60, { count: 24, size: 6, kind: 2, grass: pale })
    },
    { opacity: 0.75 },
  )
  // This pale light comes after the tree and the meadow, because it has to soften them as well as
  // the sky.
  p.glow(520, 330, 460, 300, '#fffbe9', 0.6)
  paper(p, { foot: 0, bloom: 0.3 })
  return p
}

/** A board on two brackets, seen from a little above: the goods of the shop stand on its lit upper side. */
export function shelf(): Picture {
  const p = new Picture(480, 96, 3)
  p.fill('M20 50H460V74H20Z', '#101a16', { opacity: 0.5, blur: 6 })
  // The brackets start at y 46, above the lower edge of the board, so the front painted afterwards
  // hides their upper ends.
  for (const x of [74, 406]) {
    p.fill(`M${x - 13} 46h26q-1 30 -13 44q-12 -14 -13 -44z`, wood(0.22))
    p.line(`M${x - 8} 50q1 22 8 32`, wood(0.72), 4, { opacity: 0.7 })
  }
  const front = 'M4 22Q240 19 476 22Q479 36 475 50Q240 54 5 50Q1 36 4 22Z'
  surface(p, front, [4, 20, 472, 32], paleWood, { top: 0.66, bottom: 0.3, touch: [70, 3], side: 0.12 })
  // The lower edge of this upper side lies 2 pixels below the top edge of the front, so no gap can
  // show between them. It narrows towards the back, from 472 pixels to 436, and is the lighter of
  // the two.
  surface(p, 'M22 6Q240 3 458 6L476 24Q240 21 4 24Z', [4, 4, 472, 20], paleWood, {
    top: 0.72,
    bottom: 0.94,
    touch: [70, 2.6],
    side: 0.12,
  })
  // With a dark colour the glow works as a soft shade on the upper side.
  p.glow(246, 17, 128, 11, '#4a2f1c', 0.75)
  p.line('M6 25Q240 21.5 474 25', paleWood(1), 2.6, { opacity: 0.7 })
  return p
}
