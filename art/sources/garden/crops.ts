import {
  azure,
  ball,
  berry,
  blob,
  bush,
  carrot,
  dab,
  flower,
  frond,
  honey,
  leaf as leafShape,
  lerp,
  lilac,
  linen,
  mound,
  mushroom,
  Picture,
  puff,
  type Ramp,
  ramp,
  rose,
  stroke,
  type Touches,
  worlds,
} from '../../kit'

const { leaf } = worlds.meadow
const FOOT = 440
const tomato = ramp('#8f3440', '#c65149', '#e87c5e', '#f7ac84', '#ffdcbc')
const plum = ramp('#4f3b72', '#7a5d9c', '#a486c2', '#cdb4de', '#f2e4f2')
const ice = ramp('#5b86a8', '#8fbcd0', '#c3e2e8', '#eefaf6')
const pumpkin = ramp('#a3522b', '#d67b3a', '#f0a454', '#fbc983', '#fff0c4')

type Fruit = (t: Touches, x: number, y: number, r: number, depth: number) => void
type Plant = (t: Touches, grown: number, fruit: Fruit | null) => void

const round =
  (colour: Ramp, long = 1): Fruit =>
  (t, x, y, r, depth) =>
    ball(t, x, y, r, r * long, colour, depth)

const starry =
  (colour: Ramp): Fruit =>
  (t, x, y, r, depth) => {
    let path = 'M'
    for (let i = 0; i < 10; i++) {
      const [angle, k] = [(i / 10) * Math.PI * 2 - 1.57, i % 2 ? 0.5 : 1.15]
      path += `${i ? 'L' : ''}${(x + Math.cos(angle) * r * k).toFixed(1)} ${(y + Math.sin(angle) * r * k).toFixed(1)}`
    }
    t.add(depth, colour(0.5), `${path}Z`)
    t.add(depth + 0.2, colour(0.9), blob(x - r * 0.1, y - r * 0.1, r * 0.42, r * 0.42, t.random, 0.04, 8))
  }

const pod =
  (colour: Ramp): Fruit =>
  (t, x, y, r, depth) => {
    t.add(depth, colour(0.4), leafShape(x - r * 0.4, y - r * 1.6, 1.45, r * 4, r * 1.1))
    for (let i = 0; i < 4; i++)
      ball(
        t,
        x - r * 0.32 + i * 3,
        y - r * 0.9 + i * r * 0.82,
        r * 0.42,
        r * 0.4,
        colour,
        depth + 1 + i * 0.1,
      )
  }

/** Leaves from the ground, and the top of a root that shows when it is ripe. */
const rooted =
  (foliage: Ramp, root: Ramp): Plant =>
  (t, grown, fruit) => {
    const h = lerp(60, 270, grown)
    const stalks = Math.round(3 + grown * 6)
    for (let i = 0; i < stalks; i++)
      frond(
        t,
        200,
        FOOT - 26,
        -1.57 + lerp(-0.85, 0.85, stalks > 1 ? i / (stalks - 1) : 0.5),
        h * (1 - Math.abs(i / (stalks - 1) - 0.5) * 0.4),
        {
          ramp: foliage,
          leaflet: 0.24,
          depth: i % 3,
        },
      )
    if (grown > 0.7)
      ball(t, 200, FOOT - 20, lerp(20, 58, (grown - 0.7) / 0.3), lerp(16, 44, (grown - 0.7) / 0.3), root, 20)
    if (fruit) ball(t, 140, FOOT - 6, 30, 24, root, 22)
  }

/** A rounded bush that bears fruit all over. */
const shrubby =
  (foliage: Ramp, size = 1, blossom = '#fff1dc'): Plant =>
  (t, grown, fruit) => {
    const r = lerp(34, 118, grown) * size
    bush(t, 200, FOOT - 14, r, { ramp: foliage, leaf: Math.max(9, r * 0.13) })
    const places = Array.from(
      { length: 13 },
      (_, i) =>
        [
          200 + Math.cos(i * 2.4) * r * 1.05 * (0.4 + (i % 4) * 0.2),
          FOOT - 20 - r * (0.32 + ((i * 0.37) % 0.95)),
        ] as const,
    )
    places.forEach(([x, y], i) => {
      if (fruit) fruit(t, x, y, 19 * size, 60 + i)
      else if (grown > 0.6) flower(t, x, y, 13, [blossom, '#f7d27c'], 60 + i)
    })
  }

/** A plant that climbs a pole. */
const climbing =
  (foliage: Ramp): Plant =>
  (t, grown, fruit) => {
    const h = lerp(70, 330, grown)
    if (grown > 0.3) t.add(0, '#a98763', dab(204, FOOT - 10, -1.55, Math.max(h + 30, 200), 9))
    for (let i = 0; i < 4 + grown * 22; i++) {
      const v = i / (4 + grown * 22)
      const x = 202 + Math.sin(v * 15) * 34
      t.add(
        1 + i * 0.01,
        foliage(0.36 + Math.cos(v * 15) * 0.12),
        leafShape(x, FOOT - 20 - v * h, i % 2 ? -0.5 : -2.6, lerp(50, 84, grown), 46),
      )
      t.add(1.5 + i * 0.01, foliage(0.7), dab(x, FOOT - 20 - v * h, i % 2 ? -0.5 : -2.6, 42, 4))
    }
    if (fruit)
      for (let i = 0; i < 8; i++)
        fruit(t, 202 + (i % 2 ? 60 : -54) * (0.7 + (i % 3) * 0.2), FOOT - 60 - i * 33, 17, 40 + i)
    else if (grown > 0.6)
      for (let i = 0; i < 7; i++)
        flower(t, 202 + (i % 2 ? 46 : -42), FOOT - 70 - i * 36, 13, ['#f7e6f0', '#f7d27c'], 40 + i)
  }

const vine =
  (foliage: Ramp): Plant =>
  (t, grown, fruit) => {
    const wide = lerp(40, 165, grown)
    for (let i = 0; i < 5 + grown * 12; i++) {
      const u = ((i * 0.618) % 1) * 2 - 1
      puff(
        t,
        200 + u * wide,
        FOOT - 34 - (1 - u * u) * lerp(16, 84, grown) * ((i * 0.37) % 1),
        lerp(22, 40, grown),
        { ramp: foliage, leaf: 15, depth: i },
      )
    }
    if (fruit) {
      fruit(t, 200, FOOT - 66, 88, 50)
      fruit(t, 96, FOOT - 40, 46, 56)
    } else if (grown > 0.6)
      for (const [x, y] of [
        [130, 350],
        [246, 330],
        [200, 384],
      ])
        flower(t, x, y, 23, ['#f6c66a', '#e59a45'], 50)
  }

const corn: Plant = (t, grown, fruit) => {
  const h = lerp(60, 350, grown)
  for (const [x, k] of [
    [150, 0.86],
    [250, 0.9],
    [200, 1],
  ]) {
    t.add(k * 4, leaf(0.42), dab(x, FOOT - 14, -1.57, h * k, 15))
    for (let i = 0; i < 5 * grown + 2; i++) {
      const side = i % 2 ? 1 : -1
      t.add(
        k * 4 + 1,
        leaf(0.6 - side * 0.1),
        leafShape(x, FOOT - 20 - h * k * 0.14 * i, -1.57 + side * 0.72, h * 0.46, 26),
      )
    }
    if (grown > 0.75)
      for (let i = -2; i <= 2; i++)
        t.add(k * 4 + 3, honey(0.66), dab(x, FOOT - h * k, -1.57 + i * 0.2, 46, 6))
    if (!fruit) continue
    const colours = [tomato, pumpkin, honey, leaf, azure, plum]
    for (let row = 0; row < 8; row++)
      for (let c = 0; c < 4; c++)
        ball(
          t,
          x + 12 + c * 12 - row * 0.5,
          FOOT - h * k * 0.5 + row * 13 - 50,
          8,
          7.4,
          colours[(row + c) % 6],
          k * 4 + 6 + row * 0.1,
        )
    t.add(k * 4 + 9, leaf(0.62), leafShape(x + 8, FOOT - h * k * 0.5 + 66, -1.9, 96, 24))
    t.add(k * 4 + 9, leaf(0.5), leafShape(x + 52, FOOT - h * k * 0.5 + 66, -1.2, 96, 24))
  }
}

const toadstools: Plant = (t, grown, fruit) => {
  for (const [x, k] of [
    [128, 0.62],
    [276, 0.7],
    [200, 1],
    [240, 0.4],
  ])
    mushroom(t, x, FOOT - 12, lerp(36, 250, grown) * k, {
      ramp: fruit ? ramp('#5d7a48', '#8aa560', '#bccb84', '#eceec0') : linen,
      dots: Boolean(fruit),
      depth: k * 10,
    })
}

const sapling: Plant = (t, grown, fruit) => {
  const h = lerp(50, 210, grown)
  t.add(0, '#8f6e55', dab(200, FOOT - 10, -1.57, h + 30, lerp(8, 26, grown)))
  puff(t, 200, FOOT - h - 30, lerp(30, 112, grown), { ramp: leaf, leaf: 15, depth: 2 })
  if (grown > 0.4) {
    puff(t, 130, FOOT - h, lerp(10, 72, grown), { ramp: leaf, leaf: 15, depth: 3 })
    puff(t, 268, FOOT - h - 4, lerp(10, 70, grown), { ramp: leaf, leaf: 15, depth: 4 })
  }
  for (let i = 0; i < 9; i++) {
    const [x, y] = [200 + Math.cos(i * 2.3) * 100, FOOT - h - 30 + Math.sin(i * 2.3) * 70]
    if (fruit) fruit(t, x, y, 24, 40 + i)
    else if (grown > 0.6) flower(t, x, y, 15, ['#fbd8d0', '#f7d27c'], 40 + i)
  }
}

const clover: Plant = (t, grown, fruit) => {
  const n = Math.round(4 + grown * 11)
  for (let i = 0; i < n; i++) {
    const u = n > 1 ? (i / (n - 1)) * 2 - 1 : 0
    const [x, y] = [
      200 + u * lerp(50, 135, grown),
      FOOT - 20 - lerp(34, 190, grown) * (0.5 + ((i * 0.618) % 0.5)),
    ]
    t.add(
      i * 0.1,
      leaf(0.36),
      dab(
        200 + u * 60,
        FOOT - 16,
        Math.atan2(y - FOOT + 16, x - 200 - u * 60),
        Math.hypot(y - FOOT + 16, x - 200 - u * 60),
        6,
      ),
    )
    for (const turn of [-2.6, -1.57, -0.54])
      t.add(
        3 + i * 0.1,
        leaf(0.5 + ((i * 0.3) % 0.3)),
        blob(x + Math.cos(turn) * 19, y + Math.sin(turn) * 16, 20, 17, t.random, 0.04, 8),
      )
    if (fruit && i % 2) {
      ball(t, x, y - 38, 23, 23, rose, 20 + i)
      ball(t, x - 2, y - 42, 13, 12, honey, 21 + i)
    }
  }
}

interface Crop {
  plant: Plant
  fruit: Fruit
}

const pale = ramp('#4f8f98', '#7fb8b4', '#b3dccb', '#e6f3da')
const moss = ramp('#3f6448', '#648a55', '#97b56f', '#cfdc9c')

/** Every crop: how it grows and what it bears. */
export const crops: Readonly<Record<string, Crop>> = {
  carrot: { plant: rooted(leaf, carrot), fruit: round(carrot) },
  apple: { plant: sapling, fruit: round(tomato) },
  berry: { plant: shrubby(leaf, 0.9), fruit: round(berry, 1.15) },
  magic: { plant: shrubby(lilac, 0.85, '#fff4c8'), fruit: starry(honey) },
  honigklee: { plant: clover, fruit: round(rose) },
  samtbeere: { plant: shrubby(moss), fruit: round(plum) },
  regenbohne: { plant: climbing(leaf), fruit: pod(azure) },
  laternenkuerbis: { plant: vine(leaf), fruit: round(pumpkin, 0.8) },
  moospilz: { plant: toadstools, fruit: round(moss) },
  kristallruebe: { plant: rooted(pale, ice), fruit: round(ice) },
  glutpaprika: { plant: shrubby(leaf, 0.92), fruit: round(tomato, 1.5) },
  sternlinse: { plant: climbing(pale), fruit: starry(honey) },
  tautomate: { plant: climbing(moss), fruit: round(tomato) },
  freundschaftserbse: { plant: climbing(leaf), fruit: pod(leaf) },
  mondbeere: { plant: shrubby(pale, 0.95, '#f2ecff'), fruit: round(ice) },
  regenbogenmais: { plant: corn, fruit: round(honey) },
}

const frame = (draw: (t: Touches) => void) => () => {
  const p = new Picture(400, 480, 13)
  mound(p, 200, FOOT, 112)
  p.touches(draw)
  return p
}

/** Seed, sprout, young plant, in bloom, ripe. */
export const growth = ({ plant, fruit }: Crop) => [
  frame(t => {
    for (const x of [166, 200, 236])
      t.add(0, honey(0.5), blob(x, FOOT - 34 - (x === 200 ? 6 : 0), 11, 8, t.random, 0.05, 8))
    // The frames share one scale: a whisper of height keeps the seed small
    t.add(1, '#ffffff00', stroke(200, 60, 0, 4, 2))
  }),
  frame(t => {
    for (const [x, k] of [
      [160, 0.8],
      [204, 1.1],
      [246, 0.8],
    ]) {
      t.add(0, leaf(0.46), dab(x, FOOT - 26, -1.57, 52 * k, 8))
      for (const side of [-1, 1])
        t.add(
          1,
          leaf(0.66 - side * 0.12),
          leafShape(x, FOOT - 26 - 46 * k, -1.57 + side * 0.95, 44 * k, 24 * k),
        )
    }
  }),
  frame(t => plant(t, 0.42, null)),
  frame(t => plant(t, 0.86, null)),
  frame(t => plant(t, 1, fruit)),
]

/** A few of the fruit, ready to eat. */
export const harvest = (name: string) => () => {
  const { fruit } = crops[name]
  const p = new Picture(260, 240, 9)
  p.glow(130, 208, 96, 12, '#28503f', 0.4)
  p.touches(t => {
    if (name === 'moospilz') {
      mushroom(t, 100, 206, 150, { ramp: moss })
      mushroom(t, 176, 210, 100, { ramp: moss, depth: 9 })
      return
    }
    if (name === 'regenbogenmais') {
      const colours = [tomato, pumpkin, honey, leaf, azure, plum]
      for (let row = 0; row < 9; row++)
        for (let c = 0; c < 5; c++)
          ball(
            t,
            82 + c * 22 + Math.abs(row - 4) * (2 - c),
            44 + row * 17,
            14,
            12,
            colours[(row + c) % 6],
            row,
          )
      for (const side of [-1, 1])
        t.add(20, leaf(0.56 - side * 0.1), leafShape(126, 214, -1.57 + side * 0.42, 170, 54))
      return
    }
    const large = ['laternenkuerbis', 'kristallruebe'].includes(name)
    const spots: [number, number, number][] = large
      ? [[130, 136, 78]]
      : [
          [86, 158, 38],
          [176, 160, 38],
          [130, 108, 42],
        ]
    spots.forEach(([x, y, r], i) => {
      fruit(t, x, y, r, i * 4)
      for (const side of [-1, 0, 1])
        t.add(
          30 + i,
          leaf(0.56 - side * 0.1),
          leafShape(x, y - r * 0.84, -1.57 + side * 0.8, r * 0.8, r * 0.36),
        )
    })
  })
  return p
}
