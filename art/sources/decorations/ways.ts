/*
 * Draws paths, barriers and landscape pieces for a garden, each function returning a finished
 * Picture. The two paths share one routine that lays sand, stones and grass along a curve given as
 * a function, so they differ only in size and course. The other builders paint directly, from the
 * ground contact up to the front details. Where marks are collected in a touches callback, depth
 * numbers decide which ones lie in front, so a new mark needs a number that fits between its
 * neighbours.
 */
import {
  at,
  azure,
  beam,
  blob,
  contact,
  footGrass,
  honey,
  Picture,
  type Point,
  pebble,
  rock,
  rooted,
  rope,
  rose,
  sage,
  stone,
  stroke,
  tuft,
  worlds,
} from '../../kit'

const { leaf, ground } = worlds.meadow

/** Flat stones in sand along a middle line; the grass grows in from both sides. */
function paved(p: Picture, middle: (u: number) => Point, half: number) {
  const { earth } = worlds.meadow
  p.touches(t => {
    const { random } = t
    // The sand is 61 overlapping blobs, not one outline, so it can follow any curve. On the
    // straight path the centres are about 6 units apart with a radius of 15, which closes the
    // strip. The factor ends rounds it off: 0.5 at the first slice, then 0.7 and 0.9, and 1 from
    // the fourth on, mirrored at the far end.
    for (let i = 0; i <= 60; i++) {
      const [x, y] = middle(i / 60)
      const ends = Math.min(1, Math.min(i, 60 - i) / 5 + 0.5)
      t.add(0, earth(0.2), blob(x, y + 4, 15, half * 0.96 * ends, random, 0.08, 9))
      t.add(1, earth(0.56), blob(x, y - 1, 15, half * 0.86 * ends, random, 0.1, 9))
      for (let k = 0; k < 3; k++)
        t.add(
          2,
          earth(random.between(0.4, 0.86)),
          stroke(x, y + random.wobble(half * 0.7 * ends), 0.1, 16, 3),
        )
    }
    for (let row = 0; row < 3; row++)
      for (let i = 0; i < 7; i++) {
        // The middle row is shifted by half a step so that the joints do not line up: its first
        // stone is at u 0.8 / 7.1, about 0.11, and the outer rows begin near 0.04.
        const u = (i + (row % 2) * 0.5 + 0.3) / 7.1
        if (u > 0.98) continue
        const [x, y] = middle(u)
        const [px, py] = [x + random.wobble(4), y + (row - 1) * half * 0.58 + random.wobble(3)]
        const [rx, ry] = [24 * random.between(0.84, 1.06), half * 0.27 * random.between(0.9, 1.1)]
        const tone = 0.62 - row * 0.04 + random.wobble(0.09)
        // Each stone has three layers, shade, face and light, at 10, 10.1 and 10.2 plus the row.
        // The fractions keep them together and still below the next row, which may overlap this
        // one.
        t.add(10 + row, stone(0.16), blob(px + 2, py + 4, rx, ry, random, 0.06, 9))
        t.add(10.1 + row, stone(tone), blob(px, py, rx * 0.96, ry * 0.94, random, 0.06, 9))
        t.add(
          10.2 + row,
          stone(tone + 0.2),
          blob(px - rx * 0.18, py - ry * 0.26, rx * 0.6, ry * 0.42, random, 0.08, 8),
        )
      }
    for (let i = 0; i < 70; i++) {
      const [x, y] = middle(random())
      const side = random.pick([-1, 1])
      // Grass on the upper side gets depth 5, above the sand but behind the stones, while the
      // lower side gets 30 and stands in front of them.
      tuft(t, x, y + side * half * random.between(0.84, 1.02) + 5, random.between(9, 16), {
        tone: 0.44 + random.wobble(0.14),
        depth: side < 0 ? 5 : 30,
      })
    }
  })
}

export function straightPath(): Picture {
  const p = new Picture(400, 160, 4)
  paved(p, u => [24 + u * 352, 80], 46)
  return p
}

export function bentPath(): Picture {
  const p = new Picture(380, 216, 4)
  // The square keeps the path nearly level at first and steeper later: y is 74 at the start, 92.5
  // halfway and 148 at the end.
  paved(p, u => [24 + u * 332, 74 + u * u * 74], 46)
  return p
}

export function steppingStones(): Picture {
  const p = new Picture(364, 184, 4)
  for (const [x, y, r] of [
    [58, 60, 40],
    [150, 110, 46],
    [244, 70, 42],
    [312, 126, 38],
  ]) {
    contact(p, x + 3, y + 9, r * 1.1, r * 0.4)
    p.fill(blob(x, y + 7, r, r * 0.56, p.random, 0.05, 10), stone(0.24))
    p.fill(blob(x, y, r, r * 0.54, p.random, 0.05, 10), stone(0.66))
    p.fill(blob(x - r * 0.2, y - r * 0.12, r * 0.62, r * 0.28, p.random, 0.08, 9), stone(0.86), {
      opacity: 0.8,
    })
    p.touches(t => footGrass(t, x, y + r * 0.5, r * 0.95, { height: 15 }))
  }
  return p
}

export function fencePiece(): Picture {
  const p = new Picture(370, 214, 4)
  contact(p, 185, 190, 166, 9)
  for (const y of [92, 146]) beam(p, [20, y], [350, y], 14, { tone: 0.5 })
  for (let i = 0; i < 8; i++) {
    const x = 34 + i * 43
    // The pickets alternate between tops at y 34 and 40. The first starts at x 20 and the last
    // ends at 349, matching the rails that run from 20 to 350.
    const top = 34 + (i % 2) * 6
    p.fill(`M${x - 14} 194V${top + 17}L${x} ${top}L${x + 14} ${top + 17}V194Z`, '#b59c84', { move: [3, 2] })
    p.fill(`M${x - 14} 194V${top + 17}L${x} ${top}L${x + 14} ${top + 17}V194Z`, i > 4 ? '#ecdcc4' : '#fbf0dc')
    p.line(`M${x - 9} 186V${top + 20}`, '#fffdf4', 4, { opacity: 0.8 })
    p.line(`M${x + 5} 184V${top + 30}`, '#cdb69a', 2.4, { opacity: 0.6 })
  }
  rooted(p, [[185, 194, 166]])
  return p
}

export function boulder(): Picture {
  const p = new Picture(290, 210, 4)
  contact(p, 150, 186, 120, 13)
  p.touches(t => {
    rock(t, 130, 186, 200, 150, { moss: ground })
    rock(t, 226, 190, 86, 60, { moss: ground, depth: 10 })
    footGrass(t, 148, 188, 122, { depth: 60, height: 24 })
  })
  return p
}

export function bunting(): Picture {
  const p = new Picture(430, 236, 4)
  for (const x of [32, 398]) contact(p, x, 212, 26, 6)
  beam(p, [32, 212], [32, 26], 13, { tone: 0.6 })
  beam(p, [398, 212], [398, 26], 13, { tone: 0.42 })
  const line: Point[] = Array.from({ length: 15 }, (_, i) => [
    32 + (i / 14) * 366,
    40 + Math.sin((i / 14) * Math.PI) * 50,
  ])
  rope(p, line, 5)
  const cloths = [rose, honey, sage, azure]
  // The end points are left out because they sit on the poles. Of the 13 remaining, the odd
  // indexes are skipped, which leaves seven flags and makes i / 2 a whole number that can index
  // the cloths. Index 8 gives 4 % 4 = 0, so the fifth flag is rose again.
  line.slice(1, -1).forEach(([x, y], i) => {
    if (i % 2) return
    const cloth = cloths[(i / 2) % 4]
    const flag = `M${at(x - 21, y)}L${at(x + 21, y + 2)}L${at(x + 1, y + 54)}Z`
    p.fill(flag, cloth(0.2), { move: [2, 3], opacity: 0.6 })
    p.fill(flag, cloth(0.66))
    p.fill(`M${at(x - 21, y)}L${at(x - 2, y + 1)}L${at(x + 1, y + 54)}Z`, cloth(0.9), { opacity: 0.6 })
  })
  rooted(p, [
    [32, 212, 22],
    [398, 212, 22],
  ])
  return p
}

export function gate(): Picture {
  const p = new Picture(430, 356, 4)
  contact(p, 215, 330, 186, 11)
  for (const [x, tone] of [
    [44, 0.62],
    [386, 0.42],
  ]) {
    beam(p, [x, 330], [x, 52], 34, { tone, grain: 8 })
    p.fill(blob(x, 42, 24, 19, p.random, 0.03), '#c9a27c')
    p.fill(blob(x - 6, 36, 11, 7, p.random, 0.05), '#f2d9ae')
  }
  beam(p, [66, 270], [364, 120], 13, { tone: 0.4 })
  for (const y of [120, 270]) beam(p, [62, y], [368, y], 18, { tone: 0.6 })
  for (let i = 0; i < 6; i++) {
    const x = 88 + i * 51
    // The distance from 2.5, the middle of six boards, shapes the arch: the two in the centre
    // start at y 80.5 and the outermost at 106.5.
    const top = 74 + Math.abs(i - 2.5) * 13
    beam(p, [x, 310], [x, top], 28, { tone: 0.72 - i * 0.03 })
  }
  p.line('M350 196h22', '#4d5a5c', 9)
  rooted(p, [
    [44, 332, 40],
    [386, 332, 40],
    [215, 322, 120],
  ])
  return p
}

export function pond(): Picture {
  const p = new Picture(570, 320, 4)
  contact(p, 285, 206, 262, 96)
  // The outline is random, so it is made once and reused for the rim, the water and the clip.
  // Calling blob again for each would let their edges drift apart.
  const shape = blob(285, 168, 240, 106, p.random, 0.04, 14)
  p.fill(shape, stone(0.2), { move: [0, 8] })
  p.fill(
    shape,
    p.linear(
      [
        [0, '#8fc6cc'],
        [0.5, '#5f9fae'],
        [1, '#4c8a9e'],
      ],
      [0, 62],
      [0, 274],
    ),
  )
  p.group({ clip: shape }, () => {
    p.touches(
      t => {
        for (let i = 0; i < 44; i++)
          t.add(
            1,
            i % 2 ? '#bfe4e2' : '#477f94',
            stroke(
              60 + t.random() * 450,
              80 + t.random() * 190,
              t.random.wobble(0.06),
              t.random.between(20, 70),
              3,
            ),
          )
      },
      { opacity: 0.5 },
    )
    p.fill('M90 90Q240 50 330 84L200 210Q110 190 90 90Z', '#f4fbf2', { opacity: 0.2 })
  })
  p.touches(t => {
    // The 28 rocks follow an ellipse around the water. Depth grows with the sine, from 2 at the
    // far side to 18 at the near side, so nearer rocks cover those behind. Everything from 40 up
    // lies in front of the whole ring.
    for (let i = 0; i < 28; i++) {
      const angle = (i / 28) * Math.PI * 2
      const [x, y] = [285 + Math.cos(angle) * 240, 172 + Math.sin(angle) * 108]
      rock(t, x, y + 16, t.random.between(40, 62), t.random.between(26, 40), {
        moss: ground,
        depth: 10 + Math.sin(angle) * 8,
      })
    }
    for (const [x, y, r] of [
      [216, 150, 34],
      [276, 190, 27],
      [370, 148, 30],
    ]) {
      t.add(40, leaf(0.36), blob(x + 2, y + 4, r, r * 0.48, t.random, 0.03, 10))
      t.add(
        41,
        leaf(0.66),
        `M${at(x, y)}L${at(x + r, y - r * 0.2)}A${r} ${r * 0.48} 0 1 1 ${at(x + r * 0.8, y + r * 0.28)}Z`,
      )
    }
    // Steps of 0.8 radians make eight petals cover 6.4, just over a full turn. The second curve of
    // each petal undoes the offset of the first, so all of them start and end at 370, 144.
    for (let i = 0; i < 8; i++)
      t.add(
        50,
        i % 2 ? '#fbe3dc' : '#f0b4ae',
        `M370 144q${Math.cos(i * 0.8) * 17 - 6} ${-22} ${Math.cos(i * 0.8) * 20} ${-6 + Math.sin(i * 0.8) * 5}q-4 6 ${-Math.cos(i * 0.8) * 20} ${6 - Math.sin(i * 0.8) * 5}Z`,
      )
    t.add(52, '#f7d27c', blob(370, 140, 5, 4, t.random))
    // Each reed stands on y 190 whatever its height, since its stroke is centred half of h above
    // that. With h = 120 it reaches up to about 70, and the brown head sits 8 units lower, at 78.
    for (const [x, h] of [
      [478, 120],
      [496, 150],
      [512, 108],
      [72, 96],
      [88, 124],
    ]) {
      t.add(60, leaf(0.5), stroke(x, 190 - h / 2, -1.54, h, 6))
      t.add(61, '#7a5440', blob(x + 2, 190 - h + 8, 6, 19, t.random, 0.03, 8))
      tuft(t, x, 196, 52, { ramp: leaf, depth: 62, blades: 5 })
    }
    pebble(t, 120, 286, 12, stone, 70)
    pebble(t, 426, 282, 10, stone, 70)
    footGrass(t, 285, 276, 230, { depth: 90, height: 24 })
  })
  return p
}
