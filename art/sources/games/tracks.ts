/*
 * Paints three grounds for contests on the meadow: a long lap, a broad run and a flowered ring.
 * All go from far to near: sky and clouds, pale hills, a row of distant trees, the near meadow,
 * then tents, flags and the marked ground, with the paper layer last. In each scene one height
 * function gives both the line of the distant trees and the edge of the near hill, so the two must
 * change together. The meadow colours, the haze colour and the flag ramps are shared by all three.
 */
import {
  at,
  azure,
  beam,
  blob,
  bush,
  carrot,
  cloud,
  farTree,
  flower,
  flowers,
  hazy,
  hill,
  honey,
  lawn,
  lilac,
  linen,
  mix,
  Picture,
  paper,
  rose,
  sage,
  shadow,
  sky,
  tree,
  wisp,
  worlds,
} from '../../kit'
import { roll } from '../backdrops/day'
import { bunting, tent } from '../interface/headers'
import { field } from './parts'

const { meadow } = worlds
/**
 * Far things are blended towards this colour, the farther the more: in the run the back hill takes
 * 0.5 of it, the middle one 0.26 and the near one none.
 */
const air = '#cfe3dc'
const flags = [rose, honey, sage, lilac, linen, carrot]

/** A low fence of poles with two rails. */
function rail(p: Picture, y: number, s: number) {
  // One post more than the rounded-up number of gaps, so the last stands at or past the right
  // edge. For a width of 1920 and s = 36 the gap is 93.6, which gives 22 posts, the last at
  // 1965.6.
  const posts = Array.from(
    { length: Math.ceil(p.width / (s * 2.6)) + 1 },
    (_, i) => `M${at(i * s * 2.6, y)}v${-s}`,
  )
  const fence = `${posts.join('')}M0 ${y - s * 0.42}H${p.width}M0 ${y - s * 0.84}H${p.width}`
  // The same path is stroked twice, first dark and slightly shifted as a shade, then light on top.
  p.line(fence, '#8a7550', s * 0.13, { move: [1.5, 2.5], opacity: 0.7 })
  p.line(fence, '#f0dfb6', s * 0.11)
}

/**
 * The long lap. The race shows only a strip of it, 380 pixels high and pushed along sideways, whose ground begins at
 * 69 % of the height: everything that tells of the race stands right above that line.
 */
export function racetrack(): Picture {
  // 69 % of 880 is about 607. Tents at 580, poles and trees at 592 and the fence at 612 are placed
  // around that line by hand, so a new height means moving them all.
  const p = new Picture(1920, 880, 219)
  sky(p, meadow, 540)
  wisp(p, 500, 120, 480, 0.5)
  wisp(p, 1380, 90, 420, 0.5)
  for (const [x, w, h] of [
    [250, 460, 130],
    [820, 620, 170],
    [1450, 560, 150],
    [1880, 380, 120],
  ])
    cloud(p, x, 500, w, h, { opacity: 0.85 })
  hill(p, hazy(meadow.ground, air, 0.5), roll(478, 22, 230, 1), {
    top: 0.64,
    foot: 0.8,
    dabs: 300,
    depth: 100,
  })
  const grove = roll(520, 8, 210, 2)
  p.touches(t => {
    // The step is drawn anew for each tree, which keeps the gaps uneven. The feet lie 6 below the
    // crest, and the hill painted next covers them.
    for (let x = 0; x < 1920; x += t.random.between(30, 70))
      farTree(t, x, grove(x) + 6, t.random.between(16, 28), {
        ramp: hazy(meadow.leaf, air, 0.4),
        depth: x / 2000,
      })
  })
  hill(p, meadow.ground, grove, { top: 0.78, foot: 0.5, dabs: 1300, depth: 330, touch: [60, 6], seed: 8 })
  for (const [x, s, ramp] of [
    [330, 64, rose],
    [900, 58, azure],
    [1010, 46, honey],
    [1560, 66, sage],
  ] as const)
    tent(p, x, 580, s, s * 2.1, ramp)
  // Neighbouring spans share an end, and a pole is painted at the start of each span, after both
  // strings that meet there. Three spans need four poles, hence the single one after the loop.
  for (const [a, b] of [
    [60, 640],
    [640, 1240],
    [1240, 1870],
  ]) {
    bunting(p, [a, 436], [b, 436], 18, 24, flags)
    beam(p, [a, 592], [a, 420], 9, { ramp: linen, tone: 0.7 })
  }
  beam(p, [1870, 592], [1870, 420], 9, { ramp: linen, tone: 0.7 })
  for (const [x, r] of [
    [170, 46],
    [700, 42],
    [1200, 48],
    [1750, 46],
  ])
    tree(p, x, 592, r)
  p.touches(t => {
    for (const x of [480, 1130, 1400]) bush(t, x, 596, 24)
  })
  rail(p, 612, 36)
  p.fill('M0 640H1920V742H0Z', meadow.earth(0.7), { opacity: 0.7, blur: 3 })
  // The lines run exactly on the upper and lower edge of the earth strip and cover its blurred
  // border.
  for (const y of [640, 742]) p.line(`M0 ${y}H1920`, linen(0.98), 6, { opacity: 0.75 })
  p.touches(t => {
    flowers(t, 500, 804, 400, 26, { count: 60, size: 5 })
    flowers(t, 1500, 810, 360, 26, { count: 60, size: 5, kind: 1 })
  })
  paper(p, { foot: 0.12 })
  return p
}

/** A broad run through the hills. The pets' feet stand at two thirds of the screen, on its plain middle. */
export function dash(): Picture {
  const p = field(220)
  sky(p, worlds.meadow, 700)
  wisp(p, 400, 170, 440, 0.55)
  cloud(p, 760, 610, 640, 200, { opacity: 0.85 })
  cloud(p, 180, 600, 460, 150, { opacity: 0.75 })
  hill(p, hazy(meadow.ground, air, 0.5), roll(600, 44, 170, 1), {
    top: 0.64,
    foot: 0.8,
    dabs: 260,
    depth: 150,
  })
  hill(p, hazy(meadow.ground, air, 0.26), roll(666, 26, 210, 4), {
    top: 0.7,
    foot: 0.7,
    dabs: 300,
    depth: 120,
    seed: 4,
  })
  const grove = roll(704, 8, 200, 2)
  p.touches(t => {
    for (let x = 0; x < 1152; x += t.random.between(40, 90))
      farTree(t, x, grove(x) + 8, t.random.between(20, 36), {
        ramp: hazy(meadow.leaf, air, 0.3),
        depth: x / 1000,
      })
  })
  hill(p, meadow.ground, grove, { top: 0.78, foot: 0.44, dabs: 1200, depth: 740, touch: [60, 7], seed: 8 })
  // Both strings meet at 590, 600, where the pole is painted over the joint. Their outer ends lie
  // beyond the picture, so they need no poles.
  bunting(p, [-20, 560], [590, 600], 26, 34, flags)
  bunting(p, [590, 600], [1180, 556], 26, 34, flags)
  beam(p, [590, 752], [590, 586], 12, { ramp: linen, tone: 0.7 })
  rail(p, 764, 46)
  // The run itself: trodden grass between two chalk lines
  p.fill('M0 790H1152V1120H0Z', mix(meadow.earth(0.7), meadow.ground(0.7), 0.45), { opacity: 0.75, blur: 5 })
  // The nearer line is almost twice as thick as the far one, which makes the flat strip recede.
  for (const [y, w] of [
    [792, 6],
    [1122, 11],
  ])
    p.line(`M0 ${y}H1152`, linen(0.98), w, { opacity: 0.8 })
  // Round caps add half the stroke width at both ends, so a dash of 54 shows as 61 and the gap of
  // 60 as 53. At 944 the line lies a little above the middle of 792 and 1122, which leaves the
  // nearer lane wider.
  p.add(
    `<path d="M30 944H1152" fill="none" stroke="${linen(0.98)}" stroke-width="7" stroke-dasharray="54 60" stroke-linecap="round" opacity=".5"/>`,
  )
  lawn(p, 1150, 1440, { count: 90 })
  p.touches(t => {
    flowers(t, 360, 1240, 150, 40, { count: 40, size: 6 })
    flowers(t, 800, 1300, 150, 40, { count: 40, size: 6, kind: 1 })
    bush(t, 130, 1400, 100, { depth: 3 })
    bush(t, 1040, 1400, 100, { depth: 3 })
  })
  paper(p)
  return p
}

/** A ring of flowers on the meadow, for friendly fights. Its ground begins at 40 % of the height. */
export function arena(): Picture {
  const p = new Picture(1536, 1024, 221)
  // 410 is 40 % of the height of 1024; the near hill starts from about the same level, 402.
  sky(p, meadow, 410)
  wisp(p, 560, 90, 420, 0.55)
  wisp(p, 1080, 60, 340, 0.5)
  cloud(p, 920, 376, 560, 180, { opacity: 0.85 })
  cloud(p, 450, 372, 440, 130, { opacity: 0.75 })
  hill(p, hazy(meadow.ground, air, 0.5), roll(366, 26, 210, 1), {
    top: 0.64,
    foot: 0.8,
    dabs: 260,
    depth: 90,
  })
  const grove = roll(402, 6, 190, 2)
  p.touches(t => {
    for (let x = 0; x < 1536; x += t.random.between(30, 60))
      farTree(t, x, grove(x) + 8, t.random.between(18, 32), {
        ramp: hazy(meadow.leaf, air, 0.36),
        depth: x / 2000,
      })
  })
  hill(p, meadow.ground, grove, { top: 0.8, foot: 0.42, dabs: 1500, depth: 620, touch: [56, 7], seed: 8 })
  tent(p, 470, 470, 84, 176, rose)
  tent(p, 1076, 470, 84, 176, azure)
  bunting(p, [560, 330], [990, 330], 26, 30, flags)
  for (const x of [560, 990]) beam(p, [x, 470], [x, 318], 10, { ramp: linen, tone: 0.7 })
  tree(p, 150, 560, 120)
  tree(p, 1390, 566, 126)
  // The calm area is larger than the ring, 520 by 260 against 486 by 208, so the grass keeps clear
  // of the wreath too.
  lawn(p, 470, 1024, { count: 110, calm: [768, 740, 520, 260] })
  // The ring: trodden grass within a wreath
  const ring = (k: number) => blob(768, 740, 486 * k, 208 * k, p.random, 0.004, 26)
  p.fill(ring(1), meadow.earth(0.72), { opacity: 0.34, blur: 12 })
  p.line(ring(0.97), linen(0.98), 8, { opacity: 0.6 })
  p.touches(t => {
    const kinds: ReadonlyArray<readonly [string, string]> = [
      ['#fbf1dc', '#e9bb5c'],
      ['#eeb3a8', '#f7dca0'],
      ['#c4b4dc', '#f5e3ae'],
    ]
    for (let i = 0; i < 150; i++) {
      const angle = (i / 150) * Math.PI * 2
      const [x, y] = [768 + Math.cos(angle) * 486, 740 + Math.sin(angle) * 208]
      // Size follows the place on the ring: 0.4 at the far side, 0.7 at left and right, 1 at the
      // near side. A flower of 11 therefore shrinks to 4.4 at the back.
      const near = 0.7 + Math.sin(angle) * 0.3
      // The leaf gets depth y and its flower y + 1, so the pair stays in order while nearer pairs
      // rank in front. Colours change every nine flowers; the last run, of six, has the second
      // colour and so differs from the first run where the ring closes.
      t.add(y, meadow.leaf(0.36), blob(x + t.random.wobble(12), y + 5, 13 * near, 7 * near, t.random, 0.2, 6))
      flower(
        t,
        x + t.random.wobble(16),
        y + t.random.wobble(9),
        11 * near,
        kinds[Math.floor(i / 9) % 3],
        y + 1,
      )
    }
    // The wreath's depths end near 950, so 2000 puts the corner bushes in front of it.
    bush(t, 60, 940, 100, { depth: 2000 })
    bush(t, 1470, 940, 104, { depth: 2000 })
  })
  shadow(p, 768, 742, 250, 40, { opacity: 0.06 })
  paper(p, { foot: 0.18 })
  return p
}
