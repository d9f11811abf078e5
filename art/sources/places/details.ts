/*
 * Paints the small finds that lie about on the map, each on its own little picture, and exports
 * them in a table of functions by name. Most begin with a soft shadow or glow and end with what
 * lies in front. The bowl of twigs is exported as well, because it draws onto any picture at a
 * given place and size.
 */
import {
  aqua,
  ball,
  beam,
  blob,
  boards,
  crystal,
  frond,
  honey,
  linen,
  mouth,
  mushroom,
  Picture,
  type Point,
  rock,
  rooted,
  rose,
  smooth,
  snow,
  stone,
  stroke,
  surface,
  turned,
  wood,
  worlds,
} from '../../kit'
import { trellis } from '../decorations/plants'

/** Twigs woven into a bowl; `x`, `y` is the middle of its rim. */
export function weave(p: Picture, x: number, y: number, rx: number, ry: number, deep: number) {
  p.touches(t => {
    const { random } = t
    for (let layer = 0; layer < 3; layer++)
      for (let i = 0; i < rx * 0.9; i++) {
        // Angles between 0 and pi have a positive sine, and y grows downwards, so twigs cover the
        // front of the bowl alone; its inside has to be painted by the caller beforehand.
        const angle = random.between(0.02, Math.PI - 0.02)
        const down = random()
        const [k, bow] = [1 - down * 0.3, Math.sin(angle)]
        const px = x + Math.cos(angle) * rx * k
        // The wall is deepest in the middle. For the nest, with ry = 36 and deep = 56, the lowest
        // twig there sits at 120 + 25.2 + 56, about 201, while at the sides the wall drops only
        // some 20.
        const py = y + bow * ry * k + down * deep * (0.35 + bow * 0.65)
        const slope = -Math.cos(angle) * (ry / rx) * 1.6 + random.wobble(0.5)
        // Each layer is 0.15 lighter than the last, and twigs darken to the right and towards the
        // bottom.
        const tone = 0.3 + layer * 0.15 - Math.cos(angle) * 0.14 - down * 0.16 + random.wobble(0.14)
        t.add(
          layer,
          wood(tone),
          stroke(px, py, slope, random.between(0.28, 0.5) * rx, Math.max(2, rx * 0.028)),
        )
      }
  })
}

function nest(): Picture {
  const p = new Picture(300, 240, 3)
  p.glow(150, 186, 120, 16, '#28503f', 0.45)
  p.fill(blob(150, 118, 104, 34, p.random, 0.02), wood(0.1))
  p.fill(blob(150, 122, 84, 24, p.random, 0.03), linen(0.56))
  p.touches(t => {
    for (const [i, x] of [112, 150, 188].entries())
      ball(t, x, 102 + (i % 2) * 8, 25, 31, [aqua, linen, rose][i], i * 2)
  })
  // The front wall follows the lining and the eggs. Its rim passes the middle at y = 156, and the
  // lowest egg ends at 141, so the eggs stay in view.
  weave(p, 150, 120, 112, 36, 56)
  rooted(p, [[150, 196, 90]])
  return p
}

function mossStones(): Picture {
  const p = new Picture(300, 220, 4)
  const moss = worlds.lichtung.leaf
  p.touches(t => {
    rock(t, 104, 190, 120, 88, { moss, depth: 0 })
    rock(t, 202, 192, 110, 66, { moss, depth: 2 })
    rock(t, 150, 196, 66, 40, { moss, depth: 4 })
  })
  rooted(p, [[150, 196, 110]], worlds.lichtung.ground)
  return p
}

function fernMushrooms(): Picture {
  const p = new Picture(300, 260, 5)
  p.touches(t => {
    // Nine fronds fan out by up to 1.28 to either side. The middle one is longest, 130 against 94,
    // and has the greatest depth, so the outer ones tuck in behind it.
    for (let i = 0; i < 9; i++)
      frond(t, 130, 226, -Math.PI / 2 + (i - 4) * 0.32, 130 - Math.abs(i - 4) * 9, {
        ramp: worlds.lichtung.leaf,
        depth: 4 - Math.abs(i - 4),
      })
    mushroom(t, 196, 228, 96, { depth: 10 })
    mushroom(t, 236, 230, 56, { depth: 12 })
    mushroom(t, 92, 230, 50, { depth: 12, ramp: honey })
  })
  rooted(p, [[160, 230, 100]], worlds.lichtung.ground)
  return p
}

function reefShell(): Picture {
  const p = new Picture(300, 240, 6)
  p.glow(150, 196, 112, 14, '#8a6f78', 0.5)
  const rim: Point[] = Array.from({ length: 17 }, (_, i) => {
    // Goes from left to right over the top, a little past the half circle at both ends. Every odd
    // point lies 7 percent further out, which makes the scallops, and the ribs below aim at these
    // same points.
    const angle = Math.PI * (1.04 - (i / 16) * 1.08)
    const out = 1 + (i % 2) * 0.07
    return [150 + Math.cos(angle) * 104 * out, 186 - Math.sin(angle) * 124 * out]
  })
  const shell = `${smooth(rim)}Q210 206 168 198L150 206L132 198Q90 206 ${rim[0].join(' ')}Z`
  surface(p, shell, [46, 60, 208, 146], rose, { top: 0.82, bottom: 0.46, side: 0.3 })
  // Clipped, because the ribs run right up to the rim and their thick ends would stick out.
  p.group({ clip: shell }, () => {
    for (let i = 1; i < 16; i += 2) {
      const [x, y] = rim[i]
      p.line(`M150 204Q${(150 + x) / 2} ${(204 + y) / 2 - 12} ${x} ${y}`, rose(0.24), 4, { opacity: 0.55 })
      p.line(`M147 202Q${(147 + x) / 2 - 4} ${(202 + y) / 2 - 12} ${x - 5} ${y}`, rose(1), 3.4, {
        opacity: 0.6,
      })
    }
  })
  p.touches(t => ball(t, 214, 188, 15, 15, linen))
  return p
}

function moonStones(): Picture {
  const p = new Picture(300, 240, 7)
  p.glow(150, 150, 130, 90, '#fff3cc', 0.4)
  p.touches(t => {
    // The place also decides the look: an x divisible by 4 gives snow, otherwise aqua, and the one
    // at 146 is put behind the rest. Moving a crystal can therefore change its colour or its
    // depth.
    for (const [x, h, w, lean] of [
      [104, 96, 34, -0.24],
      [146, 146, 44, 0],
      [196, 110, 36, 0.22],
      [236, 62, 24, 0.4],
      [70, 54, 22, -0.4],
    ])
      crystal(t, x, 200, h, w, x % 4 ? aqua : snow, lean, x === 146 ? 0 : 3)
    for (const x of [80, 150, 220]) t.add(9, stone(0.95), blob(x, 204, 46, 9, t.random, 0.05))
  })
  return p
}

/** A chest with little drawers: every kind of seed has its own. */
function seedBank(): Picture {
  const p = new Picture(330, 320, 8)
  p.glow(160, 292, 130, 14, '#28503f', 0.4)
  boards(p, [40, 70, 240, 216], 8, wood, { top: 0.5, bottom: 0.36 })
  for (let row = 0; row < 3; row++)
    for (let column = 0; column < 3; column++) {
      // Drawers of 66 by 56 repeat every 73 and 65, which leaves gaps of 7 and 9. The last one
      // ends at 266, 272, inside the chest.
      const [x, y] = [54 + column * 73, 86 + row * 65]
      surface(p, `M${x} ${y}h66v56h-66z`, [x, y, 66, 56], honey, { top: 0.68, bottom: 0.5 })
      p.line(`M${x} ${y}h66v56h-66z`, wood(0.1), 3, { opacity: 0.5 })
      p.fill(`M${x + 17} ${y + 10}h32v22h-32z`, linen(0.9))
      p.touches(t => {
        // The column turns the leaf and the row makes it broader, so no two labels are alike.
        t.add(0, worlds.meadow.leaf(0.5), stroke(x + 33, y + 21, -1.2 + column * 0.5, 17, 6 + row))
        ball(t, x + 33, y + 43, 5, 5, wood, 2)
      })
    }
  beam(p, [30, 66], [290, 66], 24, { tone: 0.66 })
  for (const x of [62, 258]) beam(p, [x, 284], [x, 302], 18, { tone: 0.4 })
  turned(
    p,
    96,
    [
      [24, 18],
      [54, 15],
    ],
    rose,
  )
  mouth(p, 96, 24, 18, rose)
  p.touches(t => {
    for (let i = -2; i < 3; i++) frond(t, 96, 24, -Math.PI / 2 + i * 0.4, 34, { depth: 3 })
  })
  return p
}

/** The climbing frame beside the garden bed, with a lantern for whoever waters late. */
function litTrellis(): Picture {
  // Draws onto the picture that trellis hands over, so the lantern's place is fixed in that
  // picture's measures and must move if the frame changes.
  const p = trellis()
  const [x, y] = [232, 150]
  p.line(`M${x} 112V${y - 18}`, '#5b4a44', 5)
  p.glow(x, y + 30, 74, 74, '#ffe3a1', 0.4)
  p.fill(
    `M${x - 27} ${y}H${x + 27}L${x + 20} ${y + 62}H${x - 20}Z`,
    p.radial(
      [
        [0, '#fffbe4'],
        [0.6, '#ffe09a'],
        [1, '#e2a94e'],
      ],
      [x, y + 32],
      40,
    ),
  )
  p.line(`M${x - 27} ${y}H${x + 27}L${x + 20} ${y + 62}H${x - 20}ZM${x} ${y}V${y + 62}`, '#4a5258', 5)
  // The roof comes after the glass and covers its upper edge. Its top lies at about 130.5, just
  // where the hook's line ends at 132.
  p.fill(`M${x - 36} ${y + 3}Q${x} ${y - 42} ${x + 36} ${y + 3}Z`, '#4a5258')
  p.fill(
    `M${x - 27} ${y - 3}Q${x - 4} ${y - 29} ${x + 10} ${y - 24}Q${x - 8} ${y - 18} ${x - 18} ${y - 3}Z`,
    '#93a0a4',
    { opacity: 0.7 },
  )
  return p
}

export const details = {
  trellis: litTrellis,
  nest,
  'moss-stones': mossStones,
  'fern-mushrooms': fernMushrooms,
  'reef-shell': reefShell,
  'moon-stones': moonStones,
  'seed-bank': seedBank,
}
