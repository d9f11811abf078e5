/*
 * Paints seven tall backdrops in soft daylight, from a beach to an oasis. Each painter starts a
 * fresh canvas with a seed of its own, lays the sky and closes it with endSky, then works from the
 * far hills to the near plants, since later paint covers earlier paint. All of them end in finish,
 * which lights the spot for the pet and hands the picture back. The middle of the foreground is
 * therefore kept mostly free. Scattered things draw from the picture's random numbers, so an extra
 * draw shifts the ones after it.
 */
import {
  beam,
  blob,
  bush,
  cloud,
  farHouse,
  fir,
  flowers,
  footGrass,
  hazy,
  hill,
  honey,
  lawn,
  lerp,
  lilac,
  linen,
  mushroom,
  Picture,
  type Point,
  pane,
  paper,
  peak,
  pebble,
  type Ramp,
  ramp,
  road,
  rock,
  rose,
  sage,
  shadow,
  shore,
  sky,
  smooth,
  snow,
  surface,
  tree,
  tuft,
  type Way,
  water,
  wisp,
  worlds,
} from '../../kit'
import { fern } from '../yards/ferns'
import { coconutPalm } from '../yards/palms'
import { cane, giant, lollipop } from './wonders'

/**
 * The painters place things in plain pixels of this size, so a change here would not scale them.
 */
const [WIDTH, HEIGHT] = [1024, 1536]
export const canvas = (seed: number) => new Picture(WIDTH, HEIGHT, seed)
/**
 * Wraps loose colours in an object with a sky member, the shape in which sky otherwise receives a
 * world.
 */
export const skyOf = (...colours: string[]) => ({ sky: colours })

/** A rolling line around `y`. */
export const roll =
  (y: number, high: number, length: number, shift = 0) =>
  (x: number) =>
    y - high * Math.sin(x / length + shift) - high * 0.35 * Math.sin(x / (length * 0.4) + shift * 2)

/** The lit clearing on which the pet stands, and the last pass over the picture. */
export function finish(p: Picture, shade: string, light = '#fffbe0', foot = 0.24) {
  // The glow sits at (512, 1070). Painters that scatter things leave out a band around x = 512 for
  // it. The paper has to follow all other paint, so nothing may be added after finish.
  p.glow(512, 1070, 370, 150, light, 0.4)
  paper(p, { shade, foot })
  return p
}

/**
 * Points of a road as x, y and half its width. It starts at y = 1590, below the bottom edge of
 * 1536, so no end shows, and narrows from 150 to 14 towards the distance. Two painters share it.
 */
const bend: Way = [
  [520, 1590, 150],
  [486, 1400, 118],
  [540, 1220, 84],
  [610, 1060, 54],
  [560, 940, 30],
  [600, 860, 14],
]

/** A wide beach in the evening sun, with a parasol and the tide far out. */
export function beach(): Picture {
  const p = canvas(101)
  sky(p, skyOf('#8cc3d6', '#bfdcd8', '#fbe3bd', '#ffd0a4'), 640)
  p.fill(blob(470, 560, 62, 62, p.random, 0, 16), '#fff0c8')
  p.glow(470, 560, 260, 210, '#ffdf9e', 0.6)
  cloud(p, 240, 626, 330, 90, { opacity: 0.8 })
  wisp(p, 620, 260, 380)
  p.endSky()
  // The second wave in roll adds 35 percent, so this line stays within 35.1 of 860. The water runs
  // 24 past it and the shore then starts on it, which leaves no gap between them.
  const rim = roll(860, 26, 240, 2)
  water(
    p,
    () => 640,
    x => rim(x) + 24,
    { glints: 190 },
  )
  p.glow(470, 700, 120, 90, '#fff2c4', 0.7)
  shore(p, rim, worlds.bucht.ground)
  shadow(p, 250, 1060, 190, 26, { colour: worlds.bucht.shade })
  // The pole comes before the cloth, so the canopy hides its upper end.
  beam(p, [210, 1064], [246, 790], 13, { ramp: linen })
  const stripes: Ramp[] = [rose, linen, rose, linen, rose]
  for (const [i, cloth] of stripes.entries()) {
    const [a, b] = [66 + i * 72, 66 + (i + 1) * 72]
    // Each stripe ends where the next begins: the first runs from x = 66 to 138 and from y = 852
    // to 846, and the second starts at 138 and 846. The falling rim tilts the parasol.
    const [dip, next] = [852 - i * 6, 846 - i * 6]
    surface(
      p,
      `M250 772Q${a + 16} ${790 - i * 3} ${a} ${dip}Q${(a + b) / 2} ${dip - 16} ${b} ${next}Q${b} 790 250 772Z`,
      [a, 772, 72, 80],
      cloth,
      { top: 0.8, bottom: 0.55 },
    )
  }
  // Painted after the pole and across its foot at (210, 1064), so the pole ends behind the cloth.
  surface(p, 'M118 1060L330 1036L392 1078L168 1106Z', [118, 1036, 274, 70], sage, { top: 0.76, bottom: 0.6 })
  coconutPalm(p, 960, 1010, 470, { lean: -0.2 })
  coconutPalm(p, 880, 980, 280, { lean: 0.1 })
  p.touches(t => {
    for (const x of [900, 980, 40]) bush(t, x, 1020, 46, { ramp: worlds.bucht.leaf, depth: 3 })
    // Four clumps of twelve tufts at the sides, each blade bundle strewn around its point.
    for (const [x, y] of [
      [70, 1180],
      [940, 1230],
      [120, 1420],
      [900, 1450],
    ])
      for (let i = 0; i < 12; i++)
        tuft(t, x + t.random.wobble(56), y + t.random.wobble(12), t.random.between(24, 58), {
          ramp: worlds.bucht.leaf,
          tone: 0.58 + t.random.wobble(0.14),
          depth: y,
          blades: 5,
        })
    for (let i = 0; i < 50; i++) {
      const [x, y] = [t.random() * 1024, t.random.between(950, 1500)]
      // Fifty is the number of tries: pebbles within 170 of the middle are left out. The factor y
      // / 1300 makes those further up, and so further away, smaller, about 0.73 at y = 950 and
      // 1.15 at 1500.
      if (Math.abs(x - 512) > 170) pebble(t, x, y, t.random.between(3, 8) * (y / 1300), i % 2 ? linen : rose)
    }
  })
  return finish(p, worlds.bucht.shade)
}

/** A quiet wood: old firs, a brook, light between the trunks. */
export function forest(): Picture {
  const p = canvas(102)
  const { leaf, ground, shade } = worlds.lichtung
  sky(p, skyOf('#9cc7b4', '#c1dcc0', '#e2ebcb', '#f5f0cf'), 720)
  p.glow(560, 560, 380, 420, '#fffbe0', 0.6)
  p.endSky()
  // Two ranks of firs, the far one first. It has more haze, smaller trees and a higher ground
  // line, 710 against 790.
  for (const [haze, top, size] of [
    [0.62, 640, 300],
    [0.4, 720, 420],
  ])
    p.touches(t => {
      // The step grows with the trees, 90 for the far rank and 126 for the near one, so both stay
      // equally dense. Starting at -20 and going past 1024 leaves no bare edge.
      for (let x = -20; x < 1060; x += size * 0.3)
        fir(
          t,
          x + t.random.wobble(30),
          top + 70 + t.random.wobble(20),
          size * t.random.between(0.8, 1.15),
          size * 0.5,
          {
            ramp: hazy(leaf, '#d9e8cc', haze),
            snow: null,
            depth: x,
          },
        )
    })
  hill(p, ground, roll(780, 18, 220), { top: 0.66, foot: 0.4, depth: 700, dabs: 1500, touch: [44, 6] })
  // A brook comes down from the hills, wider with every bend
  const course: Way = [
    [742, 786, 12],
    [700, 830, 20],
    [770, 890, 30],
    [880, 960, 42],
    [866, 1060, 60],
    [960, 1180, 84],
    [1080, 1290, 110],
  ]
  // Goes down one bank and back up the other, so the shape closes; k scales the width. For the
  // point [700, 830, 20] and k = 1 the banks are at x = 680 and 720, with y 4 lower on the left
  // and 4 higher on the right.
  const banks = (k: number) =>
    `${smooth(course.map(([x, y, half]): Point => [x - half * k, y + half * 0.2]))}L${smooth([...course].reverse().map(([x, y, half]): Point => [x + half * k, y - half * 0.2])).slice(1)}Z`
  // The same course a quarter wider, dark and blurred, shows as a damp rim around the water
  // painted on it.
  p.fill(banks(1.25), ground(0.06), { opacity: 0.5, blur: 3 })
  surface(p, banks(1), [660, 780, 420, 520], ramp('#4f8f96', '#7db6b8', '#b3dad2', '#eaf7ea'), {
    top: 0.74,
    bottom: 0.36,
    touch: [46, 4],
    angle: 0.5,
    touches: 900,
    side: 0,
  })
  p.touches(t => {
    // Sets a stone on either side of every point of the brook, 1.2 half widths out, so the stones
    // grow with the water.
    for (const [x, y, half] of course)
      for (const side of [-1, 1])
        rock(t, x + side * half * 1.2 + t.random.wobble(8), y + 10, half * 0.9 + 14, half * 0.5 + 10, {
          moss: leaf,
          depth: y,
        })
  })
  // The calm spot is centred on (512, 1080), close to where finish puts its light.
  lawn(p, 820, 1520, { ramp: ground, count: 260, calm: [512, 1080, 250, 170] })
  p.touches(t => {
    // Near firs frame the view; the tallest, 880 high from y = 1010, reaches up to y = 130.
    for (const [x, y, h] of [
      [70, 1010, 880],
      [960, 980, 820],
      [210, 900, 560],
      [850, 884, 520],
    ])
      fir(t, x, y, h, h * 0.56, { ramp: leaf, snow: null, depth: y })
    for (const [x, y] of [
      [150, 1090],
      [786, 1140],
      [60, 1320],
      [980, 1380],
    ])
      fern(t, x, y, 120, { ramp: leaf, depth: 1100 + y })
    // The remainder only staggers the three: 250 stands at y = 1150, 282 and 232 at 1166.
    for (const x of [250, 282, 232]) mushroom(t, x, 1150 + (x % 5) * 8, 54, { depth: 1300 })
  })
  return finish(p, shade, '#fdfbd2')
}

/** Sugar hills, lollipop trees and a river of cream. */
export function candyland(): Picture {
  const p = canvas(103)
  const { random } = p
  const candy = ramp('#c98aa4', '#e2a9bd', '#f3c8d2', '#fbe2e2', '#fff6ee')
  const mint = ramp('#7fb3a6', '#a6cfbf', '#cbe6d6', '#eaf7ea')
  const floss = ramp('#a8749c', '#d095b4', '#eebccb', '#fbdcdc', '#fff4ec')
  const cream = ramp('#d9a98e', '#efcfae', '#fbe8cf', '#fffaf0')
  sky(p, skyOf('#c9a9d8', '#ebc3da', '#fbdcd8', '#fff3df'), 700)
  cloud(p, 300, 500, 420, 150, { opacity: 0.9 })
  cloud(p, 780, 600, 480, 160)
  wisp(p, 560, 220, 380, 0.5)
  p.endSky()
  hill(p, hazy(lilac, '#fbe0dc', 0.45), roll(650, 50, 150, 1), { top: 0.7, foot: 0.9, depth: 200 })
  // Kept by name because the houses below stand on it: each takes its height from the hill line at
  // its own x, 26 further down. A change to the hill moves the town along.
  const slope = roll(730, 36, 200, 4)
  hill(p, hazy(mint, '#fbe8dc', 0.2), slope, { top: 0.78, foot: 0.56, depth: 240 })
  // A town of gingerbread under icing
  for (const [x, size, roof] of [
    [404, 2.2, '#fffaf2'],
    [474, 2.7, '#f4b9c4'],
    [560, 2.1, '#fffaf2'],
    [618, 2.5, '#b9dccb'],
  ] as const)
    farHouse(p, x, slope(x) + 26, size, {
      wall: '#dba877',
      shade: '#b5805f',
      roof,
      roofShade: '#d8a9bd',
      window: '#fff0c4',
    })
  // The lower a tree stands, the larger its radius, from 40 at y = 800 to 60 at y = 830, which
  // gives depth.
  for (const [x, y, r] of [
    [300, 800, 40],
    [724, 806, 46],
    [214, 826, 56],
    [828, 830, 60],
  ])
    tree(p, x, y, r, { ramp: hazy(floss, '#fbe0dc', 0.2), bark: cream, grass: mint, shade: '#a8708e' })
  hill(p, candy, roll(840, 22, 260, 2), { top: 0.8, foot: 0.42, depth: 700, dabs: 1300, touch: [50, 8] })
  // The road lies on the hill just painted, so its ground has to be the same candy ramp.
  road(p, bend, { earth: ramp('#d9b596', '#f0d6b8', '#fbeed8', '#fffaf0'), ground: candy, edge: 'soft' })
  // Sweets grow from 60 to 130 towards the viewer and stand left and right of the road. Keep the
  // far ones first, as later ones may cover them.
  lollipop(p, 262, 960, 60, sage)
  lollipop(p, 806, 952, 62, honey)
  cane(p, 318, 1010, 130, 1, rose)
  cane(p, 752, 1000, 120, -1, sage)
  lollipop(p, 96, 1060, 116, rose)
  lollipop(p, 938, 1050, 124, lilac)
  cane(p, 214, 1150, 170, -1, lilac)
  cane(p, 842, 1160, 170, 1, rose)
  lollipop(p, 30, 1390, 130, honey)
  lollipop(p, 1004, 1410, 130, sage)
  p.touches(t => {
    const sugar = [rose, honey, lilac, mint]
    for (let i = 0; i < 230; i++) {
      // Both numbers are drawn before the test, and a grain in the middle 380 pixels is skipped.
      // Of 230 tries roughly 145 remain.
      const [x, y] = [random.between(0, 1024), random.between(880, 1520)]
      if (Math.abs(x - 512) < 190) continue
      // The radius grows with nearness: 3.4 at y = 880, 6.2 at 1200 and 9 at 1520.
      const r = lerp(3.4, 9, (y - 880) / 640)
      // Three blobs make one grain: a dark one shifted down, the body, and a small light one at
      // the upper left, each with a depth one above the last.
      t.add(y, sugar[i % 4](0.36), blob(x + 1, y + r * 0.5, r * 1.1, r * 0.7, random))
      t.add(y + 1, sugar[i % 4](0.72), blob(x, y, r, r * 0.75, random))
      t.add(y + 2, sugar[i % 4](1), blob(x - r * 0.3, y - r * 0.2, r * 0.34, r * 0.22, random))
    }
  })
  return finish(p, '#b06f92', '#fffaf0')
}

/** A hollow of giant toadstools where spores drift like lanterns. */
export function toadstools(): Picture {
  const p = canvas(104)
  const { random } = p
  const { leaf, ground, shade } = worlds.lichtung
  // One colour for the distance; firs and far toadstools are mixed towards it, so they sink into
  // the same haze.
  const air = '#d4e6d4'
  sky(p, skyOf('#86b4b4', '#b3d2c4', '#dbe8cf', '#f2f0d4'), 760)
  p.glow(520, 600, 400, 340, '#fffbe0', 0.6)
  p.endSky()
  p.touches(t => {
    // A random step of 44 to 80 keeps the trees from standing in an even row.
    for (let x = -20; x < 1050; x += random.between(44, 80))
      fir(t, x, 836, random.between(260, 440), random.between(120, 180), {
        ramp: hazy(leaf, air, 0.72),
        snow: null,
        depth: x / 1000,
      })
  })
  const far = (tones: Ramp, amount: number) => hazy(tones, air, amount)
  // Haze falls from 0.62 to 0.46 as the feet move down from 800 to 816, so the lower ones look
  // nearer.
  for (const [x, y, h, cap, amount] of [
    [420, 800, 200, rose, 0.62],
    [626, 806, 240, lilac, 0.6],
    [300, 814, 330, honey, 0.48],
    [752, 816, 300, rose, 0.46],
  ] as const)
    giant(p, x, y, h, far(cap, amount), { stem: far(linen, amount), shade: far(leaf, amount)(0.2) })
  hill(p, ground, roll(810, 18, 190, 2), { top: 0.62, foot: 0.36, depth: 700, dabs: 1500, touch: [40, 6] })
  // Shadows are laid before the near giants, which then stand on them.
  shadow(p, 200, 1080, 300, 36, { colour: shade, opacity: 0.24 })
  shadow(p, 880, 1090, 270, 36, { colour: shade, opacity: 0.24 })
  road(p, bend, { earth: worlds.lichtung.earth, ground })
  lawn(p, 840, 1520, {
    ramp: ground,
    count: 240,
    calm: [512, 1080, 250, 170],
    // Keeps the strip between x = 380 and 620 below y = 1150 free of grass, where the near part of
    // the road runs.
    skip: (x, y) => y > 1150 && Math.abs(x - 500) < 120,
  })
  // From far to near; the last two stand low at the edges and may cover what is behind them.
  giant(p, 292, 936, 210, honey)
  giant(p, 806, 930, 300, lilac, { home: true })
  giant(p, 110, 1040, 560, rose, { home: true })
  giant(p, 968, 1030, 420, honey)
  giant(p, 20, 1380, 300, lilac)
  giant(p, 1010, 1400, 290, rose)
  p.touches(t => {
    // These are the feet of the first four near giants, 2 to 6 pixels lower, so the grass hides
    // where the stems meet the ground. Move a giant and its entry here together.
    for (const [x, y, half] of [
      [292, 938, 34],
      [806, 934, 50],
      [110, 1046, 92],
      [968, 1036, 70],
    ])
      footGrass(t, x, y, half, { ramp: ground, height: half * 0.3 })
    for (let i = 0; i < 20; i++) {
      // Odd numbers go to the left side and even ones to the right, so the middle stays free.
      const [x, y] = [i % 2 ? random.between(40, 250) : random.between(790, 1000), random.between(1080, 1480)]
      mushroom(t, x, y, random.between(26, 52), { ramp: i % 3 ? rose : honey, depth: 2000 + y })
      // A depth one above that of its own mushroom puts the grass at the foot of the stem.
      footGrass(t, x, y + 2, 12, { ramp: ground, height: 11, depth: 2001 + y })
    }
    for (const x of [206, 880]) fern(t, x, 1124, 120, { ramp: leaf, depth: 1900 })
    flowers(t, 250, 1240, 90, 22, { count: 26, size: 5, kind: 0, grass: ground })
    flowers(t, 800, 1260, 90, 22, { count: 26, size: 5, kind: 2, grass: ground })
  })
  // A spore is a wide soft glow with a small solid dot on it; the glow must come first.
  for (let i = 0; i < 36; i++) {
    const [x, y] = [random() * 1024, random.between(420, 1250)]
    p.glow(x, y, 20, 20, '#fff3b8', 0.5)
    p.fill(blob(x, y, 3.4, 3.4, random, 0), '#fffbe0')
  }
  return finish(p, shade)
}

/** Above the clouds: white hills, a rainbow, and nothing that is hard. */
export function cloudNine(): Picture {
  const p = canvas(105)
  const { random } = p
  const fluff = ramp('#9fb8da', '#c3d5ea', '#e0eaf4', '#f6f8fa', '#fffdf6')
  const lit = ['#fffdf4', '#f6f5f1', '#dde8f3', '#b7cce6']
  sky(p, skyOf('#6fa9dc', '#a3cdec', '#d4eaf4', '#ffeedd'), 780)
  p.glow(512, 700, 560, 300, '#ffe3c8', 0.5)
  // Each band starts 15 further in and has a radius 15 smaller: the first goes from 130 to 894
  // with radius 382, the second from 145 to 879 with 367. The end is always the start plus twice
  // the radius. At 16 wide the strokes overlap by one, so no sky shows between them.
  for (const [i, colour] of ['#f3a8a0', '#f7cf90', '#f5eca8', '#b0dcb4', '#a4caec', '#c3b2e2'].entries())
    p.line(`M${130 + i * 15} 900A${382 - i * 15} ${440 - i * 15} 0 0 1 ${894 - i * 15} 900`, colour, 16, {
      opacity: 0.6,
    })
  cloud(p, 240, 400, 380, 120, { colours: lit, opacity: 0.9 })
  cloud(p, 830, 320, 320, 100, { colours: lit, opacity: 0.8 })
  wisp(p, 520, 170, 420)
  p.endSky()
  const gulls = [
    [440, 560, 15],
    [486, 540, 11],
    [530, 572, 9],
  ]
  // Two short curves make a bird 2s wide; the smaller ones look further off.
  for (const [x, y, s] of gulls)
    p.line(
      `M${x - s} ${y - s * 0.4}q${s * 0.6} ${-s * 0.5} ${s} ${s * 0.3}q${s * 0.4} ${-s * 0.8} ${s} ${-s * 0.3}`,
      '#7f97bd',
      3,
    )
  for (const [x, y, w, h] of [
    [180, 760, 460, 200],
    [850, 770, 500, 220],
    [520, 770, 420, 130],
    [330, 830, 560, 150],
    [740, 840, 560, 160],
    [60, 900, 420, 210],
    [980, 910, 420, 220],
  ])
    cloud(p, x, y, w, h, { colours: lit, opacity: 1 })
  // Lies over the ends of the rainbow at y = 900, since the hill begins around 880.
  hill(p, fluff, roll(880, 12, 190, 1), { top: 0.88, foot: 0.4, depth: 640, dabs: 1300, touch: [110, 12] })
  // Nine small clouds, 118 apart, sit along the edge of the white hill and break its hard line.
  for (let i = 0; i < 9; i++)
    cloud(p, 40 + i * 118 + random.wobble(24), 902 + random.wobble(8), 190, random.between(34, 60), {
      colours: lit,
      opacity: 0.95,
    })
  // Laid before the clouds of the foreground, which then float above them.
  for (const [x, y, rx] of [
    [190, 1110, 240],
    [850, 1140, 240],
    [500, 1330, 300],
  ])
    shadow(p, x, y, rx, 26, { colour: '#8ba6cc', opacity: 0.22 })
  for (const [x, y, w, h] of [
    [70, 1110, 330, 150],
    [960, 1130, 340, 160],
    [20, 1360, 380, 180],
    [1010, 1390, 400, 190],
    [190, 1510, 380, 110],
    [850, 1520, 380, 110],
  ])
    cloud(p, x, y, w, h, { colours: lit, opacity: 1 })
  for (let i = 0; i < 30; i++) {
    const [x, y] = [random() * 1024, random.between(900, 1500)]
    // Sparks within 170 of the middle are dropped, so fewer than 30 may appear.
    if (Math.abs(x - 512) > 170) p.glow(x, y, 7, 7, '#fff3c4', 0.9)
  }
  return finish(p, '#8ba6cc', '#fffdf0', 0.16)
}

/** A frozen lake before the mountains, a hut with lit windows. */
export function winter(): Picture {
  const p = canvas(106)
  const { leaf, shade } = worlds.dorf
  sky(p, skyOf('#93b6d6', '#bcd3e4', '#dfe7ec', '#f6e9e0'), 700)
  cloud(p, 700, 470, 480, 110, { opacity: 0.6 })
  p.endSky()
  peak(p, 250, 400, 620, 760, snow)
  peak(p, 720, 330, 760, 780, snow)
  p.touches(t => {
    for (let x = 0; x < 1040; x += 46)
      fir(t, x + t.random.wobble(20), 800 + t.random.wobble(12), t.random.between(90, 170), 76, {
        ramp: hazy(leaf, '#dfe7ec', 0.4),
        depth: x,
        haze: 0.3,
      })
  })
  hill(p, snow, roll(800, 14, 240), { top: 0.9, foot: 0.62, depth: 600, dabs: 900, touch: [70, 7] })
  // The outline is random, so it is made once and used twice: first moved down by 5 as a snowy
  // rim, then as the ice itself.
  const lake = blob(560, 880, 330, 56, p.random, 0.04, 16)
  p.fill(lake, snow(0.3), { move: [0, 5] })
  surface(p, lake, [230, 824, 660, 112], ramp('#86aecb', '#a9c9dc', '#cfe2ea', '#f2f8f6'), {
    top: 0.4,
    bottom: 0.8,
    touch: [110, 5],
  })
  // The middle of the hut's foot; walls, windows, glow and roof are all measured from it, so the
  // hut moves as one. It comes after the lake, whose left end it overlaps.
  const [x, y] = [214, 900]
  surface(
    p,
    `M${x - 76} ${y}v-80h152v80z`,
    [x - 76, y - 80, 152, 80],
    ramp('#5b4640', '#866651', '#b18d6c', '#dcbc92'),
    { top: 0.5, bottom: 0.6 },
  )
  pane(p, [x - 48, y - 62, 30, 32], { glass: ['#ffd98a', '#ffe7ae', '#fff3cc'] })
  pane(p, [x + 18, y - 62, 30, 32], { glass: ['#ffd98a', '#ffe7ae', '#fff3cc'] })
  // Warms the wall around both windows. The roof is painted afterwards, so its snow stays free of
  // this light.
  p.glow(x, y - 40, 150, 90, '#ffd98a', 0.35)
  // The roof juts out 28 beyond the wall on each side, 104 against 76 from the middle.
  surface(
    p,
    `M${x - 104} ${y - 74}Q${x - 40} ${y - 170} ${x} ${y - 176}Q${x + 40} ${y - 170} ${x + 104} ${y - 74}Q${x} ${y - 92} ${x - 104} ${y - 74}Z`,
    [x - 104, y - 176, 208, 102],
    snow,
    { top: 0.98, bottom: 0.7 },
  )
  p.touches(t => {
    for (const [px, py, h] of [
      [40, 1040, 560],
      [982, 1030, 620],
      [880, 940, 330],
      [16, 1380, 380],
      [1010, 1400, 400],
    ])
      fir(t, px, py, h, h * 0.6, { ramp: leaf, depth: py })
  })
  return finish(p, shade, '#fffdf4')
}

/** A green spot between dunes: palms, a pool, warm stones. */
export function oasis(): Picture {
  const p = canvas(107)
  const sand = ramp('#b98a5e', '#d7ab74', '#ecc98f', '#f7e0b0', '#fff2d2')
  sky(p, skyOf('#8fc0cc', '#c9dcc8', '#f6e2b4', '#fdd9a0'), 680)
  p.fill(blob(300, 420, 54, 54, p.random, 0, 16), '#fff6d4')
  p.glow(300, 420, 240, 220, '#fff0b8', 0.5)
  p.endSky()
  // Three dunes, each lower and clearer than the last: haze 0.5, then 0.2, then none, with lines
  // around 680, 770 and 860.
  hill(p, hazy(sand, '#f6e2b4', 0.5), roll(680, 60, 210, 1), {
    top: 0.8,
    foot: 0.5,
    depth: 240,
    touch: [80, 6],
  })
  hill(p, hazy(sand, '#f6e2b4', 0.2), roll(770, 44, 300, 4), {
    top: 0.82,
    foot: 0.5,
    depth: 300,
    touch: [90, 7],
  })
  hill(p, sand, roll(860, 20, 260, 2), { top: 0.78, foot: 0.44, depth: 700, dabs: 1300, touch: [90, 7] })
  // Random as well, so damp edge and water must share this one outline.
  const pool = blob(560, 950, 300, 54, p.random, 0.05, 16)
  // Half of the 26 wide stroke falls inside the pool and vanishes under the water, leaving about
  // 13 of wet sand around it.
  p.line(pool, sand(0.08), 26, { opacity: 0.4, blur: 5 })
  surface(p, pool, [260, 896, 600, 108], ramp('#3f8791', '#69b0b2', '#a3d5cc', '#e4f4e4'), {
    top: 0.3,
    bottom: 0.75,
    touch: [90, 5],
  })
  coconutPalm(p, 190, 980, 500, { lean: 0.16 })
  coconutPalm(p, 90, 1020, 380, { lean: -0.1 })
  coconutPalm(p, 900, 990, 540, { lean: -0.18 })
  coconutPalm(p, 980, 1030, 360, { lean: 0.06 })
  p.touches(t => {
    for (const [x, y, w] of [
      [800, 1020, 120],
      [290, 1010, 90],
      [940, 1150, 150],
    ])
      rock(t, x, y, w, w * 0.56, { ramp: sand, depth: y })
    for (let i = 0; i < 150; i++) {
      const angle = t.random() * Math.PI * 2
      // Leaves the near side of the pool open: sin above 0 points down the picture, and the two
      // tests together drop angles from about 44 to 136 degrees. About a quarter of the 150 tufts
      // fall away.
      if (Math.sin(angle) > 0.3 && Math.abs(Math.cos(angle)) < 0.72) continue
      // The ring is slightly larger than the pool, 306 by 58 against 300 by 54, so the reeds root
      // on the bank.
      const [x, y] = [560 + Math.cos(angle) * 306, 952 + Math.sin(angle) * 58]
      tuft(t, x + t.random.wobble(12), y + t.random.wobble(5), t.random.between(20, 62), {
        ramp: worlds.bucht.leaf,
        depth: y,
        tone: 0.5 + t.random.wobble(0.14),
        blades: 5,
        spread: 0.34,
      })
    }
    // The first four points are the feet of the palms, 4 to 6 lower, so the tufts cover the base
    // of each trunk; they have to follow a palm that moves. The last two fill the lower corners.
    for (const [x, y] of [
      [190, 984],
      [90, 1026],
      [900, 996],
      [980, 1036],
      [150, 1230],
      [880, 1330],
    ])
      for (let i = 0; i < 9; i++)
        tuft(t, x + t.random.wobble(44), y + t.random.wobble(9), t.random.between(24, 52), {
          ramp: worlds.bucht.leaf,
          depth: y,
          tone: 0.56 + t.random.wobble(0.14),
          blades: 5,
        })
    flowers(t, 210, 1100, 80, 20, { size: 6, count: 20, kind: 1 })
    flowers(t, 830, 1130, 80, 20, { size: 6, count: 20, kind: 2 })
  })
  return finish(p, '#a8745c', '#fffbe0')
}
