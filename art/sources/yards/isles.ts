/*
 * Composes a tall scene from back to front and returns it as a Picture. Sky, small lights and high
 * clouds come first and are closed by endSky; a rainbow, three floating islands and a bank of
 * cloud follow, then the near ground with its road, plants and stones. Later calls on the picture
 * paint over earlier ones, so their order sets what hides what. Inside one touches call, the depth
 * numbers given to the strokes do that work instead.
 */
import {
  bush,
  cloud,
  crystal,
  flowers,
  footGrass,
  hazy,
  hill,
  houses,
  lawn,
  lerp,
  lilac,
  Picture,
  type Point,
  paper,
  puff,
  ramp,
  road,
  rock,
  rose,
  shadow,
  sky,
  smooth,
  stroke,
  tree,
  tuft,
  wayHome,
  wisp,
  worlds,
} from '../../kit'

const { insel: world } = worlds
const air = '#e9dbe9'
const blossom = ramp('#8d6f9c', '#b78db4', '#dcaec6', '#f2cfd6', '#fdeee4')
const rockRamp = ramp('#7b6f98', '#9d90b6', '#c3b8d2', '#e6dfe8')
const evening = ['#fffaf2', '#f6e8ee', '#dcd0e8', '#bdb3d8']

/** An island in the air: a rounded meadow, rock that tapers below in ledges, little trees, water that falls into the sky. */
function isle(p: Picture, x: number, y: number, w: number, haze: number, fall = 0) {
  const stone = hazy(rockRamp, air, haze)
  const grass = hazy(world.leaf, air, haze * 0.8)
  const { random } = p
  // Half the width of the rock at v, from 0 at the meadow to 1 at the tip: 0.47 of w at the top,
  // nothing at the end. The sine swells and pinches it by up to 12 percent, which makes the
  // ledges. Keep v within 0 and 1, because a negative base under a fractional power gives NaN.
  const half = (v: number) => w * 0.47 * (1 - v ** 1.25) ** 0.8 * (1 + 0.12 * Math.sin(v * 17))
  const ledges = Array.from({ length: 12 }, (_, i) => i / 11)
  const tip = x + w * 0.05
  const edge = (side: number) =>
    ledges.map((v): Point => [lerp(x, tip, v) + side * half(v) + random.wobble(w * 0.012), y + v * w * 0.52])
  // One side runs down and the other, reversed, runs back up; slice(1) drops the second path's
  // opening move so that both join in one closed outline. The edges wobble at random, so the
  // outline is built once and serves as both fill and clip.
  const foot = `${smooth(edge(-1), false, 8)}L${smooth(edge(1).reverse(), false, 8).slice(1)}Z`
  p.fill(foot, stone(0.3))
  p.touches(
    t => {
      for (let i = 0; i < w * 1.1; i++) {
        // The power pulls strokes towards the top, where the rock is widest: a draw of 0.5 lands
        // at about 0.41.
        const v = random() ** 1.3
        const u = random.between(-1, 1)
        const tone = 0.5 - u * 0.34 - v * 0.12 + Math.sin(v * 30) * 0.12 + random.wobble(0.12)
        t.add(
          Math.round(v * 5),
          stone(tone),
          stroke(lerp(x, tip, v) + u * half(v), y + v * w * 0.52, 0.2 * u, w * 0.09, w * 0.017),
        )
      }
    },
    { clip: foot },
  )
  p.touches(t => {
    const within = [x, y + w * 0.02, w * 0.56, w * 0.14] as const
    // Fifteen steps across the meadow, heaped by the cosine: 0.085 of w high in the middle, about
    // 0.019 at either end.
    for (let i = 0; i < 15; i++) {
      const u = lerp(-0.45, 0.45, i / 14)
      const high = w * 0.085 * Math.cos(u * 3)
      // The upper row takes depths 0 to 14 and the lower row 14 to 28, so the lower puffs overlap
      // the upper ones.
      for (const k of [1, 0.3])
        puff(t, x + u * w, y - high * k + w * 0.02, w * 0.062, {
          ramp: grass,
          leaf: w * 0.022,
          depth: i + (1 - k) * 20,
          caps: 0.06,
          tone: 0.04,
          within,
        })
    }
    for (const [u, r] of [
      [-0.24, 0.12],
      [-0.08, 0.085],
      [0.2, 0.1],
    ]) {
      const top = y - w * (0.07 + r * 1.3)
      // Trunks at 40 and crowns at about 41 clear the depths given to the meadow puffs, which end
      // at 28.
      t.add(40, stone(0.1), stroke(x + u * w, y - w * 0.1, Math.PI / 2, w * 0.16, w * 0.014))
      puff(t, x + u * w, top, w * r, {
        ramp: hazy(blossom, air, haze * 0.8),
        leaf: w * 0.026,
        depth: 41 + u,
        caps: 0.08,
      })
    }
  })
  // Zero means no waterfall. Any other value is its offset from the middle as a share of the
  // width: -0.3 on the island at 736 with width 250 puts the water at 661.
  if (!fall) return
  const [fx, fy] = [x + fall * w, y + w * 0.03]
  // The stream widens on its way down and its gradient ends at opacity 0, so it has no hard lower
  // edge.
  p.fill(
    `M${fx - w * 0.03} ${fy}Q${fx} ${fy - w * 0.02} ${fx + w * 0.03} ${fy}L${fx + w * 0.045} ${fy + w * 0.72}H${fx - w * 0.045}Z`,
    p.linear(
      [
        [0, '#f6f7fb', 0.95],
        [0.5, '#dfe9f6', 0.7],
        [1, '#f6f3fa', 0],
      ],
      [fx, fy],
      [fx, fy + w * 0.72],
    ),
  )
  p.glow(fx, fy + w * 0.66, w * 0.16, w * 0.07, '#fffaf6', 0.5)
}

/** A bridge of light from island to island. */
function rainbow(p: Picture, x: number, y: number, rx: number, ry: number) {
  ;['#f0a9a4', '#f5cfa0', '#f6ebb4', '#bfe0bf', '#a9cde6', '#c5b2e2'].forEach((colour, i) => {
    // Each band steps inwards by 10 but is drawn 10.5 wide, so neighbours overlap slightly and
    // leave no gap. Six bands take 50 off both radii, which must be larger than that.
    const [a, b] = [rx - i * 10, ry - i * 10]
    p.line(`M${x - a} ${y}A${a} ${b} 0 0 1 ${x + a} ${y}`, colour, 10.5, { opacity: 0.4 })
  })
}

/** The cloud island: a meadow above the clouds, with smaller islands adrift in the evening air. */
export function isles(): Picture {
  const p = new Picture(1024, 1536, 61)
  const { random } = p
  sky(p, world, 700)
  for (let i = 0; i < 60; i++) {
    // The power gathers the lights near the top of the sky and thins them towards y = 420.
    const [x, y] = [random() * 1024, random() ** 1.4 * 420]
    p.glow(x, y, random.between(2, 5), random.between(2, 5), '#fffdf0', random.between(0.3, 0.9))
  }
  wisp(p, 380, 190, 360, 0.45, '#fdeff2')
  wisp(p, 700, 300, 320, 0.4, '#fdeff2')
  cloud(p, 700, 470, 360, 110, { colours: evening, opacity: 0.7 })
  cloud(p, 300, 560, 420, 130, { colours: evening, opacity: 0.85 })
  p.endSky()

  rainbow(p, 512, 700, 330, 250)
  isle(p, 330, 512, 220, 0.34)
  isle(p, 736, 570, 250, 0.24, -0.3)
  // The smallest island has the most haze and the largest the least, which sets them at different
  // distances.
  isle(p, 556, 424, 120, 0.5)
  for (const [x, y, w, h] of [
    [160, 740, 460, 170],
    [830, 760, 520, 190],
    [500, 730, 420, 130],
    [330, 790, 500, 130],
    [720, 810, 520, 120],
  ])
    cloud(p, x, y, w, h, { colours: evening, opacity: 0.96 })

  // The island's own edge: soft ground with a rim of cloud
  const near = (x: number) => 812 - 24 * Math.sin(x / 200 + 0.4) - 8 * Math.sin(x / 64)
  hill(p, world.ground, near, {
    top: 0.78,
    foot: 0.42,
    dabs: 2500,
    touch: [52, 7],
    depth: 640,
    amount: 0.18,
    seed: 14,
  })
  p.touches(t => {
    for (let x = -10; x < 1034; x += random.between(16, 30))
      puff(t, x, near(x) + 8, random.between(12, 24), {
        ramp: world.ground,
        leaf: 9,
        depth: x / 1e4,
        caps: 0.05,
        tone: 0.16,
      })
  })
  shadow(p, 160, 1010, 300, 44, { colour: world.shade, opacity: 0.2 })
  shadow(p, 890, 990, 280, 40, { colour: world.shade, opacity: 0.2 })
  road(p, wayHome(p, houses.insel), { earth: world.earth, ground: world.ground, edge: 'soft' })
  lawn(p, 850, 1520, {
    ramp: world.leaf,
    count: 170,
    calm: [512, 1080, 280, 190],
    // Leaves a strip 180 wide free of grass at the bottom of the picture: x = 560 at y = 1300 is
    // skipped, x = 610 is not.
    skip: (x, y) => y > 1160 && Math.abs(x - 512) < 90,
  })

  tree(p, 98, 968, 150, { ramp: blossom, grass: world.leaf, shade: world.shade, bark: rockRamp })
  tree(p, 944, 996, 164, {
    ramp: blossom,
    grass: world.leaf,
    shade: world.shade,
    bark: rockRamp,
    lean: -0.05,
  })
  tree(p, 812, 872, 70, { ramp: blossom, grass: world.leaf, shade: world.shade, bark: rockRamp })
  p.touches(t => {
    rock(t, 846, 1056, 110, 56, { ramp: rockRamp, moss: world.leaf, depth: 1 })
    crystal(t, 884, 1052, 92, 28, lilac, 0.12, 10)
    crystal(t, 912, 1058, 58, 22, rose, 0.2, 12)
    crystal(t, 176, 1070, 80, 26, lilac, -0.14, 14)
    crystal(t, 150, 1076, 50, 20, ramp('#5b7ba6', '#8fb6d2', '#d9eef0'), -0.2, 16)
    bush(t, 230, 902, 34, { ramp: world.leaf, depth: 20 })
    bush(t, 190, 1088, 24, { ramp: world.leaf, depth: 30 })
    footGrass(t, 880, 1064, 80, { ramp: world.leaf, depth: 60, height: 20 })
    footGrass(t, 166, 1080, 50, { ramp: world.leaf, depth: 60, height: 18 })
    for (let i = 0; i < 60; i++) {
      const [x, y] = [random() * 1024, random.between(860, 1520)]
      // The middle third stays open, so roughly 40 of the 60 tries leave a tuft. Size and depth
      // both grow with y, which makes lower tufts larger and puts them in front.
      if (Math.abs(x - 512) > 170)
        tuft(t, x, y, random.between(10, 24) * (y / 1200), {
          ramp: world.leaf,
          tone: 0.7,
          depth: 80 + y / 100,
        })
    }
    flowers(t, 300, 1190, 90, 24, { count: 26, size: 5, kind: 2 })
    flowers(t, 740, 1230, 90, 24, { count: 26, size: 5, kind: 1 })
    flowers(t, 200, 1420, 110, 28, { count: 30, size: 6, kind: 0 })
    flowers(t, 830, 1440, 110, 28, { count: 28, size: 6, kind: 2 })
  })
  p.glow(512, 1070, 360, 170, '#fff6ec', 0.45)
  paper(p, { shade: world.shade, foot: 0.2 })
  return p
}
