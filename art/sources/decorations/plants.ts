/*
 * Paints the plants of the garden, one exported function for each decoration, with `gardenCrown`
 * making one for a given season. A function opens a picture with its own size and seed, marks the
 * ground, adds the strokes and returns the picture. Inside `touches` the depth decides what
 * overlaps, with higher numbers on top; between separate calls on the picture it is the order that
 * counts. Random places come from the picture's generator, so an extra draw in the middle shifts
 * the ones after it.
 */
import {
  ball,
  beam,
  blossoms,
  branch,
  bush,
  carrot,
  climber,
  contact,
  crown,
  dab,
  flower,
  footGrass,
  frond,
  honey,
  leaf as leafShape,
  lerp,
  mix,
  mouth,
  Picture,
  type Point,
  puff,
  type Ramp,
  ramp,
  rooted,
  rose,
  sage,
  soil,
  surface,
  turned,
  wood,
  worlds,
} from '../../kit'

const { leaf } = worlds.meadow
const PETALS = ['#f0a493', '#fbe3b2', '#f7c9bd', '#c9b4dd', '#fff1dc']

/** A heap of flowers over green, as wide as `half` to each side. */
function posy(p: Picture, x: number, y: number, half: number, high: number, count: number, petals = PETALS) {
  // The green takes depths 0 to 6 and the flowers start at 60, so blossoms stay in front however
  // many there are.
  p.touches(t => {
    const { random } = t
    for (let i = 0; i < 7; i++)
      puff(t, x + lerp(-half, half, i / 6) * 0.8, y - high * random.between(0.25, 0.6), high * 0.42, {
        ramp: leaf,
        leaf: 9,
        depth: i,
      })
    for (let i = 0; i < count; i++) {
      const u = random.wobble(0.8)
      // The heap is a dome: in the middle a flower may rise to the full height, but at `u` = 0.8
      // only to 1 - 0.64 / 2 = 0.68 of it.
      const v = random.between(0.3, 1) * (1 - u * u * 0.5)
      flower(t, x + u * half, y - v * high, random.between(9, 14), [random.pick(petals), '#f7d27c'], 60 + i)
    }
  })
}

export function pot(): Picture {
  const p = new Picture(220, 240, 2)
  contact(p, 110, 214, 70, 8)
  // Each pair is a height and half a width: [118, 60] puts the rim at 50 to 170, the same ends
  // that the two bands and the mouth below use.
  turned(
    p,
    110,
    [
      [118, 60],
      [134, 56],
      [170, 52],
      [212, 38],
    ],
    carrot,
    { tone: 0.56 },
  )
  p.line('M50 122Q110 146 170 122', carrot(0.86), 9)
  p.line('M50 130Q110 154 170 130', carrot(0.2), 3, { opacity: 0.5 })
  mouth(p, 110, 118, 60, carrot, soil(0.3))
  posy(p, 110, 122, 66, 92, 13)
  return p
}

export function flowerBed(): Picture {
  const p = new Picture(240, 256, 4)
  contact(p, 120, 230, 100, 10)
  p.touches(t => {
    const { random } = t
    for (const [i, [x, y, r]] of [
      [62, 96, 40],
      [182, 104, 38],
      [122, 54, 44],
      [36, 164, 28],
      [206, 170, 27],
      [122, 146, 36],
    ].entries()) {
      // Ten depths for each flower keep its stem, leaves, petals and heart, which reach up to 5,
      // together and below the next flower.
      const depth = i * 10
      // Stems draw together towards the ground: a flower at 62 has its foot at 91, one at 206 at
      // 163.
      const foot = 120 + (x - 120) * 0.5
      t.add(
        depth,
        leaf(0.36),
        dab(foot, 228, Math.atan2(y - 228, x - foot), Math.hypot(y - 228, x - foot), 8),
      )
      for (const side of [-1, 1])
        t.add(
          depth + 0.1,
          leaf(0.56 - side * 0.12),
          leafShape(foot, 224, -1.57 + side * random.between(0.3, 0.8), 80, 24),
        )
      const petal = PETALS[i % PETALS.length]
      for (const ring of [0, 1])
        for (let k = 0; k < 9; k++) {
          // The second ring is turned by half a petal, 20 degrees, so its petals fall into the
          // gaps of the first.
          const angle = ((k + ring / 2) / 9) * Math.PI * 2
          // Petals that point down and to the right are darkest. Only the second ring can fall
          // below 0, to about -0.09, and then the petal is mixed with cream instead of violet.
          const shade = 0.3 + Math.sin(angle) * 0.14 + Math.cos(angle) * 0.1 - ring * 0.22
          t.add(
            depth + 2 + ring,
            shade > 0 ? mix(petal, '#7a5f88', shade) : mix(petal, '#fffaf0', -shade + 0.1),
            leafShape(x, y, angle, r * (1 - ring * 0.2), r * 0.5),
          )
        }
      ball(t, x, y, r * 0.3, r * 0.28, honey, depth + 5)
    }
    // These puffs lie above the last flower, whose heart is at 55, and cover the feet of the
    // stems.
    for (let i = 0; i < 6; i++) puff(t, 34 + i * 34, 214, 22, { ramp: leaf, leaf: 9, depth: 70 + i })
    footGrass(t, 120, 230, 100, { depth: 90, height: 20 })
  })
  return p
}

export function shrub(): Picture {
  const p = new Picture(310, 270, 6)
  contact(p, 155, 242, 124, 13)
  p.touches(t => {
    bush(t, 155, 236, 98, { leaf: 13 })
    for (let i = 0; i < 18; i++)
      flower(t, 155 + t.random.wobble(104), 150 + t.random.wobble(62), 7.5, blossoms[i % 3], 90 + i)
    footGrass(t, 155, 242, 106, { depth: 200, height: 22 })
  })
  return p
}

const treeTrunk = (p: Picture) => {
  contact(p, 220, 566, 120, 14)
  p.touches(t => {
    branch(t, 220, 570, -1.57, 176, 58, 3)
    footGrass(t, 220, 570, 60, { depth: 60, height: 26 })
  })
}

type Season = 'winter' | 'spring' | 'summer' | 'autumn'
const CROWNS: Readonly<Record<Season, Ramp>> = {
  winter: ramp('#6f8aa6', '#9db4c8', '#c9d8e2', '#eaf0f0', '#fffdf6'),
  spring: ramp('#8f5f72', '#c0808a', '#e2a6a4', '#f4cabc', '#fff0e2'),
  summer: leaf,
  autumn: ramp('#7a4a3c', '#b06a42', '#d99550', '#efbf70', '#fbe3a4'),
}

/**
 * The season changes only the ramp, except that summer also hangs nine fruits at depth 90.
 */
const treeCrown = (season: Season) => (p: Picture) =>
  p.touches(t => {
    crown(t, 220, 210, 186, 172, { ramp: CROWNS[season], leaf: 16, balls: 10 })
    if (season === 'summer')
      for (let i = 0; i < 9; i++)
        ball(t, 220 + t.random.wobble(140), 220 + t.random.wobble(110), 11, 11, carrot, 90)
  })

const layer =
  (...draw: ((p: Picture) => void)[]) =>
  () => {
    // Size and seed are the same for each layer, so a trunk and a crown painted apart still fit
    // when laid over each other.
    const p = new Picture(440, 600, 8)
    for (const one of draw) one(p)
    return p
  }

export const gardenTree = layer(treeTrunk, treeCrown('summer'))
export const gardenTrunk = layer(treeTrunk)
export const gardenCrown = (season: Season) => layer(treeCrown(season))

export function roseArch(): Picture {
  const p = new Picture(530, 580, 9)
  for (const x of [74, 456]) contact(p, x, 552, 56, 9)
  // Points run from the left end over the top to the right end. With `r` = 191 they start at 265 -
  // 191 = 74 and end at 456, exactly where the posts stand.
  const bow = (r: number, dx = 0): Point[] =>
    Array.from({ length: 26 }, (_, i) => {
      const angle = Math.PI * (1 - i / 25)
      return [265 + dx + Math.cos(angle) * r, 240 - Math.sin(angle) * r * 1.02]
    })
  // The darker frame, 14 to the right, is painted first and the lighter one over it, so the arch
  // looks deep.
  for (const [dx, tone] of [
    [14, 0.36],
    [0, 0.66],
  ]) {
    beam(p, [74 + dx, 552], [74 + dx, 232], 15, { tone })
    beam(p, [456 + dx, 552], [456 + dx, 232], 15, { tone: tone - 0.1 })
    const line = bow(191, dx)
    p.line(`M${line.map(([x, y]) => `${x} ${y}`).join('L')}`, wood(tone), 15)
  }
  for (let y = 270; y < 540; y += 58)
    for (const x of [74, 456]) beam(p, [x - 4, y], [x + 20, y - 6], 8, { tone: 0.56 })
  p.touches(t => {
    // The vine climbs from 540 to 540 - 43 * 7 = 239, where the bow takes over at 240.
    climber(
      t,
      Array.from({ length: 44 }, (_, i): Point => [78 + Math.sin(i / 3) * 12, 540 - i * 7]),
      21,
      { bloom: rose },
    )
    climber(t, bow(192), 26, { bloom: rose, depth: 10 })
    climber(
      t,
      Array.from({ length: 44 }, (_, i): Point => [460 + Math.sin(i / 3) * 12, 540 - i * 7]),
      21,
      { bloom: rose, depth: 20 },
    )
    for (let i = 0; i < 26; i++) {
      // Roses gather at nine chosen points of the bow. An index must stay below 26, the number of
      // its points.
      const [x, y] = bow(192)[t.random.pick([1, 3, 6, 9, 12, 14, 17, 20, 23])]
      ball(t, x + t.random.wobble(18), y + t.random.wobble(18), 12, 11, rose, 60 + i)
    }
  })
  rooted(p, [
    [80, 552, 44],
    [462, 552, 44],
  ])
  return p
}

const hedgeLeaf = ramp('#2f5d52', '#417358', '#5f9459', '#8db664', '#bcd27c')

export function lowHedge(): Picture {
  const p = new Picture(400, 230, 5)
  contact(p, 200, 204, 176, 12)
  p.touches(t => {
    const within = [200, 110, 210, 110] as const
    // Lower rows have the higher depth and overlap the ones above. The 24 puffs share one
    // `within`, set around the whole hedge.
    for (let row = 0; row < 3; row++)
      for (let i = 0; i < 8; i++)
        puff(t, 48 + i * 43 + t.random.wobble(6), 172 - row * 50, 41, {
          ramp: hedgeLeaf,
          leaf: 11,
          depth: 3 - row,
          within,
        })
    footGrass(t, 200, 206, 168, { depth: 60, height: 20 })
  })
  return p
}

export function hedgeCorner(): Picture {
  const p = new Picture(350, 250, 5)
  contact(p, 175, 222, 150, 13)
  p.touches(t => {
    // Two wings meet near the middle: this one sinks by 14 with each puff, the next rises by 8 and
    // lies in front with depths 11 to 13. The round bush at 30 then covers the joint.
    for (let row = 0; row < 3; row++)
      for (let i = 0; i < 4; i++)
        puff(t, 60 + i * 36, 138 - row * 34 + i * 14, 37, {
          ramp: hedgeLeaf,
          leaf: 11,
          depth: 3 - row,
          within: [110, 100, 140, 110],
        })
    for (let row = 0; row < 3; row++)
      for (let i = 0; i < 4; i++)
        puff(t, 190 + i * 36, 192 - row * 44 - i * 8, 40, {
          ramp: hedgeLeaf,
          leaf: 11,
          depth: 13 - row,
          within: [240, 150, 130, 110],
        })
    ball(t, 176, 78, 42, 42, hedgeLeaf, 30)
    puff(t, 176, 78, 46, { ramp: hedgeLeaf, leaf: 11, depth: 32 })
    footGrass(t, 180, 224, 140, { depth: 60, height: 20 })
  })
  return p
}

export function trellis(): Picture {
  const p = new Picture(320, 480, 5)
  contact(p, 160, 452, 108, 10)
  // The slats end in a shallow arch: the outer ones at about 69, the inner ones at about 50.
  for (const x of [58, 126, 194, 262])
    beam(p, [x, 446], [x, 40 + Math.abs(x - 160) * 0.28], 13, { tone: 0.66 - x / 1300 })
  for (const y of [110, 190, 270, 350]) beam(p, [42, y], [278, y], 12, { tone: 0.56 })
  p.touches(t => {
    climber(
      t,
      Array.from({ length: 60 }, (_, i): Point => [90 + Math.sin(i / 6) * 56 + i * 1.6, 446 - i * 6.6]),
      22,
      { bloom: honey },
    )
    climber(
      t,
      Array.from({ length: 46 }, (_, i): Point => [238 - Math.sin(i / 5) * 40, 446 - i * 7]),
      20,
      { bloom: honey, depth: 5 },
    )
    for (let i = 0; i < 15; i++)
      flower(t, 160 + t.random.wobble(110), 210 + t.random.wobble(180), 13, ['#c9b4dd', '#f7d27c'], 200 + i)
    footGrass(t, 160, 452, 110, { depth: 400, height: 22 })
  })
  return p
}

export function herbBox(): Picture {
  const p = new Picture(340, 226, 5)
  contact(p, 170, 202, 144, 11)
  p.touches(t => {
    // Columns repeat in threes: fronds, a puff of sage, a puff of leaves.
    for (let i = 0; i < 9; i++) {
      const x = 46 + i * 31
      if (i % 3 === 0)
        for (const u of [-0.4, 0, 0.4]) frond(t, x, 130, -1.57 + u, 84, { ramp: leaf, leaflet: 0.22 })
      else puff(t, x, 100 + (i % 2) * 10, 29, { ramp: i % 3 === 1 ? sage : leaf, leaf: 8, depth: 2 + i })
    }
  })
  // The front of the box comes after the plants, because fronds start at 130, below its upper edge
  // at 122, and their feet must be hidden.
  surface(p, 'M26 122H314L302 204H38Z', [26, 122, 288, 82], wood, { top: 0.7, bottom: 0.46, touch: [90, 6] })
  beam(p, [22, 126], [318, 126], 17, { tone: 0.78 })
  beam(p, [34, 164], [306, 164], 5, { tone: 0.24 })
  for (const x of [70, 170, 270]) {
    p.fill(`M${x - 16} 142h32v22h-32z`, '#fff3dc', { opacity: 0.9 })
    p.line(`M${x - 9} 150h18M${x - 9} 157h12`, '#8f7a5a', 2.4, { opacity: 0.7 })
  }
  rooted(p, [[170, 204, 136]])
  return p
}

export function raisedBed(): Picture {
  const p = new Picture(450, 290, 5)
  contact(p, 225, 264, 200, 13)
  p.fill('M34 130H416L400 150H50Z', soil(0.4))
  p.touches(t => {
    for (let i = 0; i < 6; i++) {
      const x = 64 + i * 64
      // Odd places get a fan of eight fronds with a carrot at its foot, even ones a head of leaves
      // with a paler heart.
      if (i % 2) {
        for (let k = 0; k < 8; k++)
          frond(t, x, 140, -1.57 + lerp(-0.9, 0.9, k / 7), 92, { ramp: leaf, leaflet: 0.2, depth: 1 })
        ball(t, x, 136, 15, 13, carrot, 5)
      } else {
        puff(t, x, 112, 42, { ramp: leaf, leaf: 15, depth: 8 + i })
        puff(t, x, 106, 26, { ramp: ramp('#5f9459', '#a5c974', '#e0eaa4'), leaf: 12, depth: 20 + i })
      }
    }
  })
  // Boards 41 thick stand 40 apart, so no gap shows between them. They are painted over the feet
  // of the plants.
  for (const [y, tone] of [
    [162, 0.7],
    [202, 0.6],
    [242, 0.5],
  ])
    beam(p, [30, y], [420, y], 41, { tone, grain: 9 })
  for (const x of [40, 225, 410]) beam(p, [x, 136], [x, 262], 20, { tone: x > 300 ? 0.4 : 0.54 })
  rooted(p, [[225, 264, 200]])
  return p
}

export function seasonWreath(): Picture {
  const p = new Picture(370, 190, 5)
  contact(p, 185, 116, 160, 60)
  p.touches(t => {
    const { random } = t
    for (let i = 0; i < 46; i++) {
      const angle = (i / 46) * Math.PI * 2
      // Depth runs from 1 at the back of the ring to 9 at the front, so the near leaves overlap
      // the far ones.
      puff(t, 185 + Math.cos(angle) * 130, 92 + Math.sin(angle) * 46, 24, {
        ramp: leaf,
        leaf: 9,
        depth: Math.sin(angle) * 4 + 5,
      })
    }
    for (let i = 0; i < 24; i++) {
      const angle = random() * Math.PI * 2
      const at: Point = [
        185 + Math.cos(angle) * (130 + random.wobble(16)),
        84 + Math.sin(angle) * (46 + random.wobble(9)),
      ]
      // Out of each three places two get a flower and one a berry; `i % 5` relies on the five
      // colours in `PETALS`.
      if (i % 3) flower(t, ...at, 13, [PETALS[i % 5], '#f7d27c'], 60 + i)
      else ball(t, ...at, 9, 9, rose, 60 + i)
    }
  })
  return p
}
