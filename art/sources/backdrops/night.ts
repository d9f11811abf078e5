/*
 * Paints three night scenes, each opened with canvas() and handed back through finish(). The order
 * of calls is the order of distance: sky, stars and planets go before endSky(), then far ground,
 * near ground and props, with later paint covering the edges of earlier paint. Ground lines are
 * functions from x to y, so a single line can bound water, hill and grass together.
 */
import {
  aqua,
  at,
  blob,
  bush,
  cloud,
  crystal,
  dab,
  farTree,
  hazy,
  hill,
  lilac,
  type Picture,
  type Point,
  ramp,
  rock,
  rose,
  shadow,
  sky,
  smooth,
  surface,
  tuft,
  water,
} from '../../kit'
import { campfire, rocket, tent } from './camp'
import { canvas, finish, roll, skyOf } from './day'

/** Many small stars and a few that shine. */
function starrySky(p: Picture, count: number, low: number) {
  const { random } = p
  for (let i = 0; i < count; i++) {
    // The power 1.3 pulls stars towards the top: a draw of 0.5 becomes about 0.41, so with low at
    // 800 the star sits near y 325, not 400.
    const [x, y] = [random() * 1024, random() ** 1.3 * low]
    const r = random.between(1, 3.4)
    // One star in nine shines, counting from the first, so 30 stars give four of them. The curves
    // use the centre as control point, which pinches the shape into a thin cross.
    if (i % 9 === 0) {
      p.glow(x, y, 26, 26, '#fff6d0', 0.6)
      p.fill(
        `M${at(x, y - 13)}Q${at(x, y)} ${at(x + 13, y)}Q${at(x, y)} ${at(x, y + 13)}Q${at(x, y)} ${at(x - 13, y)}Q${at(x, y)} ${at(x, y - 13)}Z`,
        '#fffbe4',
      )
    } else p.fill(blob(x, y, r, r, random, 0, 6), '#fdf6e0', { opacity: random.between(0.4, 0.9) })
  }
}

const dusk = ramp('#2b3058', '#444677', '#666394', '#9088b4', '#c3b4d2')

/** A hill under the Milky Way. */
export function starryNight(): Picture {
  const p = canvas(111)
  sky(p, skyOf('#2c3566', '#4a4c86', '#7c6ba4', '#c894ab'), 820)
  const band: Point[] = Array.from({ length: 9 }, (_, i) => [i * 130, 120 + i * 66])
  p.line(smooth(band), '#bfb2e2', 190, { opacity: 0.16, blur: 40 })
  p.line(smooth(band), '#f2dcea', 70, { opacity: 0.2, blur: 22 })
  starrySky(p, 240, 800)
  p.glow(752, 300, 190, 190, '#fff1cc', 0.4)
  p.fill('M784 226A78 78 0 1 0 832 330A66 66 0 0 1 784 226Z', '#fff3d2')
  p.fill('M748 236A70 70 0 0 0 770 364A84 84 0 0 1 748 236Z', '#f3dcb4', { opacity: 0.6 })
  p.endSky()
  hill(p, hazy(dusk, '#b48db0', 0.4), roll(760, 40, 180, 1), { top: 0.6, foot: 0.7, depth: 200 })
  p.touches(t => {
    for (let x = 0; x < 1030; x += 40)
      farTree(t, x, 850 + t.random.wobble(8), t.random.between(24, 46), {
        ramp: hazy(dusk, '#8878a8', 0.3),
        depth: x,
      })
  })
  // A still lake holds the stars
  const bank = roll(940, 16, 250, 3)
  // The lake reaches 20 below the bank line. The near hill is painted afterwards from the same
  // bank function, so it covers the overlap and leaves no gap along the shore.
  water(
    p,
    () => 856,
    x => bank(x) + 20,
    { ramp: ramp('#33386c', '#565792', '#8f7fb4', '#d3aec2'), glints: 150 },
  )
  for (let i = 0; i < 26; i++) {
    const [x, y] = [p.random() * 1024, p.random.between(868, 926)]
    p.glow(x, y, 9, 5, '#fff3d0', 0.8)
  }
  p.glow(752, 900, 44, 50, '#fff1cc', 0.5)
  hill(p, dusk, bank, { top: 0.66, foot: 0.22, depth: 600, dabs: 1500, touch: [44, 6] })
  p.touches(t => {
    for (let i = 0; i < 190; i++) {
      const [x, y] = [t.random() * 1024, t.random.between(900, 1520)]
      // Grass starts 24 below the shoreline and stays out of an ellipse around (512, 1080), 208 to
      // either side and 130 up and down. At y 1080, x 700 gives 117.5 and is skipped, while x 730
      // gives 136.25 and passes. A rejected spot is not tried again.
      if (y > bank(x) + 24 && Math.hypot((x - 512) / 1.6, y - 1080) > 130)
        tuft(t, x, y, 30, { ramp: dusk, tone: 0.6, depth: y })
    }
    for (const [x, y, r] of [
      [60, 1060, 100],
      [970, 1040, 110],
      [20, 1400, 130],
      [1010, 1420, 140],
    ])
      bush(t, x, y, r, { ramp: dusk, depth: y + 900 })
  })
  tent(p, 266, 1030, 84)
  campfire(p, 770, 1060, 22)
  for (let i = 0; i < 26; i++) p.glow(p.random() * 1024, p.random.between(980, 1420), 14, 14, '#ffeea6', 0.9)
  return finish(p, '#252a52', '#e6d8f2', 0.4)
}

/** Black rock, rivers of fire, and a volcano that only grumbles. */
export function lava(): Picture {
  const p = canvas(112)
  const basalt = ramp('#2f2534', '#4b3a48', '#6d5460', '#967480', '#c49c9c')
  const fire = ramp('#a8402f', '#d9663a', '#f29a4c', '#ffd07a', '#fff2c0')
  sky(p, skyOf('#4b3c58', '#7b5060', '#c07a62', '#f2b27a'), 760)
  cloud(p, 560, 380, 520, 190, { opacity: 0.35 })
  starrySky(p, 30, 300)
  p.endSky()
  p.glow(560, 420, 260, 200, '#ffb05c', 0.6)
  const cone = 'M130 900Q330 720 414 560Q452 470 486 430Q560 462 640 430Q676 480 716 570Q800 740 990 900Z'
  surface(p, cone, [130, 430, 860, 470], basalt, {
    top: 0.62,
    bottom: 0.4,
    touch: [80, 10],
    angle: 1.2,
    side: 0.3,
  })
  p.touches(
    t => {
      // Ridges that run down from the rim
      for (let i = 0; i < 46; i++) {
        // u goes across the cone and v down it. The spread widens from 70 at the rim to 340 at the
        // foot, and the angle leans outwards: u -0.5 with v 1 gives x 393 and angle 1.92, a little
        // left of straight down.
        const u = t.random.wobble(1)
        const v = t.random()
        const x = 563 + u * (70 + v * 270)
        t.add(
          1,
          basalt(u < -0.1 ? 0.66 : 0.16),
          dab(x, 450 + v * 330, 1.57 - u * 0.7, t.random.between(60, 150), 9),
        )
      }
    },
    { clip: cone },
  )
  for (const run of [
    'M560 448Q540 540 580 610T560 740Q552 800 600 860',
    'M520 444Q500 520 450 590T400 720',
    'M606 444Q640 520 650 580T720 700',
  ]) {
    p.line(run, '#ff9a4c', 70, { opacity: 0.2, blur: 16 })
    // The middle run is recognised by the start of its path text, M560, and gets about twice the
    // width. Changing that first coordinate would make it a thin one.
    p.line(run, fire(0.3), run.startsWith('M560') ? 34 : 17)
    p.line(run, fire(0.76), run.startsWith('M560') ? 18 : 8)
  }
  p.fill(blob(563, 440, 78, 17, p.random, 0.03), fire(0.86))
  hill(p, basalt, roll(830, 26, 170, 2), { top: 0.6, foot: 0.2, depth: 620, dabs: 1500, touch: [50, 8] })
  for (const river of [
    [
      [520, 842],
      [400, 872],
      [300, 930],
      [250, 1010],
      [150, 1110],
      [130, 1240],
      [40, 1390],
      [-40, 1560],
    ],
    [
      [640, 842],
      [760, 876],
      [820, 950],
      [850, 1040],
      [930, 1130],
      [930, 1250],
      [1010, 1400],
      [1080, 1560],
    ],
  ] as Point[][]) {
    // Thin where it leaves the mountain, broad in front
    const stream = (k: number, shift = 0) => {
      // The half width at point i is k * (9 + 11i), so at k 1 a stream grows from 9 at its source
      // to 86 at its last point. The first three points also spread in y, because the river runs
      // nearly sideways there.
      const edge = (side: number) =>
        river.map(
          ([x, y], i): Point => [x + shift * i + side * k * (9 + i * 11), y + side * k * (i < 3 ? 5 : 0)],
        )
      // Runs along one edge and back up the other as a closed outline. slice(1) drops the leading
      // M of the second path so that L can join it on.
      return `${smooth(edge(-1))}L${smooth(edge(1).reverse()).slice(1)}Z`
    }
    p.fill(stream(2.2), '#ff9a4c', { opacity: 0.28, blur: 24 })
    p.fill(stream(1.36), basalt(0.04))
    p.fill(stream(1), fire(0.26))
    p.fill(stream(0.74), fire(0.54))
    p.fill(stream(0.36, -1), fire(0.84))
    p.touches(
      t => {
        // Plates of cooling crust drift along
        for (let i = 0; i < 34; i++) {
          // The whole part of v picks a segment and its fraction the place within it. Taking off
          // 1.01 keeps v below 6.99 for eight points, so the next point exists. On the first river
          // v 3.4 lies 0.4 of the way from (300, 930) to (250, 1010), at (280, 962) before the
          // wobble.
          const v = t.random() * (river.length - 1.01)
          const [a, b] = [river[Math.floor(v)], river[Math.floor(v) + 1]]
          const k = v % 1
          const size = 2 + v * 2.1
          const x = a[0] + (b[0] - a[0]) * k + t.random.wobble(8 + v * 11)
          t.add(
            0,
            i % 3 ? fire(0.3) : fire(0.94),
            blob(x, a[1] + (b[1] - a[1]) * k, size * 1.7, size * 0.7, t.random, 0.14, 8),
          )
        }
      },
      { clip: stream(0.9) },
    )
  }
  p.touches(t => {
    for (const [x, y, w] of [
      [50, 1000, 170],
      [980, 1010, 180],
      [300, 1010, 90],
      [740, 1000, 96],
      [30, 1330, 200],
      [1000, 1340, 190],
    ])
      rock(t, x, y, w, w * 0.7, { ramp: basalt, depth: y })
  })
  for (let i = 0; i < 40; i++) p.glow(p.random() * 1024, p.random.between(500, 1400), 12, 12, '#ffc46c', 0.9)
  return finish(p, '#2a1d2c', '#f6c8a4', 0.4)
}

/** A small moon with crystals; a ringed planet hangs over it. */
export function space(): Picture {
  const p = canvas(113)
  const dust = ramp('#544c86', '#7870a8', '#a29ac6', '#ccc2de', '#f0e6ee')
  sky(p, skyOf('#221f49', '#3b3170', '#64499a', '#a86fb0'), 900)
  for (const [x, y, colour] of [
    [260, 360, '#d47fb4'],
    [760, 620, '#6f9ade'],
    [480, 180, '#8d6fd4'],
  ] as const)
    p.glow(x, y, 380, 260, colour, 0.4)
  starrySky(p, 280, 880)
  // Draws half an ellipse from its left tip to the mirror point through the planet's centre (704,
  // 362). With k 1 that is (472, 420) to (936, 304), which is the long axis itself, so the sweep
  // flag alone picks the half: 0 passes below, 1 above.
  const ring = (front: boolean, k = 1) => {
    const [x, y] = [704 - 232 * k, 362 + 58 * k]
    return `M${at(x, y)}A${239 * k} ${58 * k} -14 0 ${front ? 0 : 1} ${at(1408 - x, 724 - y)}`
  }
  const rings = (front: boolean) => {
    p.line(ring(front), '#f3d6b8', 20, { opacity: front ? 0.95 : 0.6 })
    p.line(ring(front, 0.86), '#d79ab0', 8, { opacity: front ? 0.8 : 0.45 })
  }
  // The far half has to be down before the planet and the near half after its bands, or the ring
  // would not seem to pass around it.
  rings(false)
  p.fill(
    blob(704, 362, 136, 136, p.random, 0, 20),
    p.ball([
      [0, '#ffe9c4'],
      [0.5, '#eeb08e'],
      [1, '#a8648e'],
    ]),
  )
  for (const [i, y] of [306, 352, 404].entries())
    p.line(`M${584 + i * 8} ${y}Q704 ${y + 34} ${826 - i * 8} ${y - 6}`, i % 2 ? '#fff0d2' : '#d18a88', 13, {
      opacity: 0.35,
    })
  rings(true)
  p.endSky()
  hill(p, hazy(dust, '#8a64a8', 0.4), roll(830, 30, 150, 2), { top: 0.6, foot: 0.6, depth: 220 })
  hill(p, dust, roll(900, 16, 270, 1), { top: 0.8, foot: 0.3, depth: 560, dabs: 1200, touch: [70, 8] })
  for (const [x, y, r] of [
    [420, 960, 60],
    [800, 980, 66],
    [150, 1260, 120],
    [880, 1290, 130],
    [520, 1440, 90],
  ]) {
    shadow(p, x, y, r, r * 0.3, { colour: '#4c447c', opacity: 0.5 })
    p.line(blob(x, y + r * 0.05, r * 0.95, r * 0.3, p.random, 0.03), dust(0.98), 5, { opacity: 0.6 })
  }
  p.touches(t => {
    for (const [x, y, size] of [
      [60, 1060, 220],
      [960, 1050, 250],
      [20, 1400, 200],
      [1000, 1420, 220],
    ])
      for (const [i, [dx, h, lean]] of [
        [-0.3, 0.7, -0.25],
        [0.3, 0.76, 0.25],
        [0, 1, 0.02],
      ].entries())
        crystal(t, x + dx * size, y, h * size, size * 0.24, [aqua, rose, lilac][i], lean, y + i)
    // Adding 1500 gives the rocks depths well beyond those of the crystals, which end at 1422.
    for (const [x, y, w] of [
      [10, 1076, 120],
      [118, 1078, 90],
      [904, 1068, 100],
      [1010, 1070, 130],
      [70, 1420, 130],
      [950, 1440, 140],
    ])
      rock(t, x, y, w, w * 0.44, { ramp: dust, depth: 1500 + y })
  })
  rocket(p, 262, 1010, 270)
  return finish(p, '#2c2656', '#eadcf6', 0.4)
}
