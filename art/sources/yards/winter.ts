/*
 * Composes a tall snow scene from back to front and returns it as a Picture. Sky and peaks come
 * first, then a valley with distant firs and the village, a pond with skaters, and the near slope
 * with road, tracks and large trees. Each slope is a function from x to height; the village takes
 * the valley's function as an argument and stands on it. Later calls on the picture cover earlier
 * ones, so firs come before the hill that hides their feet, and snow mounds come after the trunks
 * they bury.
 */
import {
  bark,
  blob,
  branch,
  cloud,
  drift,
  farHouse,
  fir,
  hazy,
  hill,
  houses,
  lerp,
  noise,
  Picture,
  paper,
  peak,
  ramp,
  road,
  shadow,
  sky,
  snowyHouse,
  stroke,
  trunk,
  wayHome,
  wisp,
  worlds,
} from '../../kit'

const { dorf: world } = worlds
const air = '#dfe6ee'
const farFir = hazy(world.leaf, air, 0.6)
const middleFir = hazy(world.leaf, air, 0.32)
const lantern = '#ffd894'

/** A village that gathers around its bell tower, warm behind every window. */
function village(p: Picture, ground: (x: number) => number) {
  const { random } = p
  // Position and size of each house. The wide step from 418 to 560 leaves room for the tower at
  // 470.
  const homes = [
    [316, 1.7],
    [362, 2.3],
    [418, 1.8],
    [560, 1.9],
    [612, 2.2],
    [668, 2.6],
    [728, 1.9],
  ]
  for (const [x, size] of homes) {
    farHouse(p, x, ground(x) + 16, size, snowyHouse)
    p.glow(x + 2, ground(x) + 8, 26 * size, 15 * size, lantern, 0.16)
  }
  // The foot of the tower; all its parts are measured from here, so changing this point moves the
  // whole tower with its bell window and glow.
  const [x, y] = [470, ground(470) + 16]
  p.fill(`M${x - 16} ${y}V${y - 84}H${x + 16}V${y}Z`, '#f0dfc4')
  p.fill(`M${x + 3} ${y}V${y - 84}H${x + 16}V${y}Z`, '#b7a2aa')
  p.fill(`M${x - 22} ${y - 82}L${x} ${y - 156}L${x + 22} ${y - 82}Z`, '#b56f6b')
  p.fill(`M${x + 2} ${y - 82}L${x} ${y - 156}L${x + 22} ${y - 82}Z`, '#87566a')
  p.fill(
    `M${x - 24} ${y - 80}Q${x - 14} ${y - 112} ${x} ${y - 158}Q${x - 2} ${y - 108} ${x + 2} ${y - 92}Q${x - 10} ${y - 76} ${x - 24} ${y - 80}Z`,
    '#fbfaf6',
  )
  p.fill(`M${x - 6} ${y - 50}V${y - 62}Q${x} ${y - 72} ${x + 6} ${y - 62}V${y - 50}Z`, '#f0c584')
  p.fill(blob(x, y - 159, 5, 5, random, 0.02, 8), '#e9bd6a')
  p.glow(x, y - 58, 30, 28, lantern, 0.3)
  // Smoke rises straight on a still day
  for (const [sx, sy] of [
    [372, ground(360) - 34],
    [678, ground(664) - 36],
  ]) {
    p.line(`M${sx} ${sy}q-8 -24 4 -44t0 -44`, '#ffffff', 9, { opacity: 0.35, blur: 4 })
  }
}

/** The winter village: snowy slopes, firs under their load, and a few roofs in the valley. */
export function winter(): Picture {
  const p = new Picture(1024, 1536, 53)
  const { random } = p
  sky(p, world, 650)
  cloud(p, 330, 450, 380, 110, { opacity: 0.75 })
  cloud(p, 760, 340, 340, 90, { opacity: 0.6 })
  wisp(p, 540, 200, 360, 0.5)
  p.endSky()

  peak(p, 300, 430, 520, 720, world.ground, { air })
  peak(p, 700, 398, 600, 720, world.ground, { air })
  peak(p, 492, 494, 400, 720, world.ground, { air })
  const valley = (x: number) => 690 - 14 * Math.sin(x / 120 + 1)
  p.touches(t => {
    for (let x = 0; x < 1024; x += random.between(14, 30))
      if (Math.abs(x - 512) > 120 || random() < 0.3)
        fir(t, x, valley(x) + 4, random.between(44, 84), 36, {
          ramp: farFir,
          haze: 0.1,
          bark: null,
          depth: x / 1000,
        })
  })
  hill(p, hazy(world.ground, air, 0.2), valley, {
    top: 0.84,
    foot: 0.66,
    dabs: 500,
    depth: 130,
    amount: 0.12,
  })
  village(p, valley)
  p.touches(t => {
    for (let x = -10; x < 1030; x += random.between(26, 50)) {
      const out = Math.abs(x - 512) / 512
      // Keeps these larger firs at least 215 from the middle, which leaves the village in view;
      // drift then breaks up the rows on both sides.
      if (out > 0.42 && drift(x / 90, 2, 3) > -0.35)
        fir(t, x, 772 + out * 30, random.between(110, 170) * (0.7 + out * 0.7), 84, {
          ramp: middleFir,
          haze: 0.05,
          depth: out * 10 + x / 1000,
        })
    }
  })

  // A frozen pond in front of the village, with a few children on skates
  const pond = blob(560, 752, 150, 17, random, 0.03, 16)
  p.fill(pond, world.ground(0.16), { opacity: 0.7, move: [0, -3] })
  p.fill(
    pond,
    p.linear(
      [
        [0, '#a9c9dd'],
        [1, '#d9eaf0'],
      ],
      [0, 735],
      [0, 770],
    ),
  )
  for (const [x, y, coat] of [
    [500, 752, '#c8766d'],
    [522, 756, '#6d95b3'],
    [604, 750, '#d9a452'],
    [650, 754, '#8b7dab'],
  ] as const) {
    // A skater's feet stand at x and x + 5 on the ice, so the body, head and cap are centred on x
    // + 2.5. Below them runs a pale scratch.
    p.line(`M${x - 9} ${y + 1}h20`, '#f5fafb', 1.6, { opacity: 0.8 })
    p.line(`M${x} ${y}l2 -7m3 7l-2 -7`, '#5a5468', 2.2)
    p.line(`M${x + 2.5} ${y - 8}v-6`, coat, 6.4)
    p.fill(blob(x + 2.5, y - 20.5, 3.6, 3.8, random, 0.03, 8), '#f3d3b6')
    p.fill(blob(x + 2.5, y - 23, 3.9, 2.4, random, 0.03, 8), coat)
  }

  const near = (x: number) => 796 - 20 * Math.sin(x / 190 + 0.5) - 6 * Math.sin(x / 61)
  hill(p, world.ground, near, {
    top: 0.92,
    foot: 0.6,
    dabs: 2600,
    touch: [60, 7],
    depth: 640,
    amount: 0.13,
    seed: 12,
  })
  for (const [x, y, rx, ry] of [
    [170, 990, 330, 46],
    [880, 960, 300, 40],
    [730, 1240, 330, 44],
    [190, 1330, 300, 50],
  ])
    shadow(p, x, y, rx, ry, { colour: world.shade, opacity: 0.17 })
  road(p, wayHome(p, houses.dorf), { earth: world.earth, ground: world.ground, edge: 'snow' })

  // Waves that the wind has blown, and tracks of a hare
  p.touches(
    t => {
      for (let i = 0; i < 300; i++) {
        // One number sets the distance: as v grows, the stroke moves down from 840 to 1520 and
        // becomes longer and thicker. The power favours the lower, nearer part.
        const v = random() ** 0.8
        const [x, y] = [random() * 1024, lerp(840, 1520, v)]
        const tone = noise(x / 130, y / 80, 3) > 0 ? 1 : 0.52
        t.add(1, world.ground(tone), stroke(x, y, random.wobble(0.08), lerp(30, 110, v), lerp(2, 5, v)))
      }
    },
    { opacity: 0.5 },
  )
  let tracks = ''
  for (let i = 0; i < 9; i++) {
    const [x, y] = [700 + i * 24 + Math.sin(i) * 12, 1420 - i * 46]
    // Prints shrink from full size to 0.52 as the trail climbs from y = 1420 to 1052, so it seems
    // to lead away.
    const s = 1 - i * 0.06
    tracks += `M${x} ${y}q${2 * s} ${-9 * s} ${3 * s} 0M${x + 11 * s} ${y - 2}q${2 * s} ${-9 * s} ${3 * s} 0M${x + 5 * s} ${y + 15 * s}h0.100`
  }
  p.line(tracks, world.ground(0.3), 5, { opacity: 0.45 })

  for (const [x, y, h, w] of [
    [88, 962, 520, 300],
    [236, 884, 300, 170],
    [946, 984, 560, 320],
    [806, 876, 270, 160],
  ]) {
    // Each shadow is laid before its own fir and pushed 46 to the right, away from the light.
    shadow(p, x + 46, y + 4, w * 0.62, 18, { colour: world.shade, opacity: 0.3 })
    p.touches(t => fir(t, x, y, h, w))
  }
  p.touches(t => {
    trunk(t, 180, 1010, 96, 13, { ramp: ramp('#8a7f83', '#c3b8b2', '#f2ebe0'), fork: false, shade: 0 })
    // Three branches fan out from a point 88 above the trunk's foot; -1.57 is straight up and u
    // tilts them to either side.
    for (const u of [-0.55, 0.5, 0.02]) branch(t, 181, 922, -1.57 + u, 52, 13, 3, bark)
  })
  // Snow heaped over the feet of the bare tree and the four firs, each mound 4 to 6 below its
  // tree's foot. These are copied positions, so a tree that moves needs its mound moved too.
  for (const [x, y, rx] of [
    [180, 1014, 46],
    [88, 968, 120],
    [946, 990, 130],
    [236, 888, 60],
    [806, 880, 56],
  ])
    p.fill(
      `M${x - rx} ${y}Q${x - rx * 0.5} ${y - 18} ${x} ${y - 11}T${x + rx} ${y}Q${x} ${y + 16} ${x - rx} ${y}Z`,
      world.ground(0.95),
    )
  p.glow(512, 1060, 360, 170, '#fff6e6', 0.45)
  // The paper finish goes on last, over the whole picture.
  paper(p, { shade: world.shade, foot: 0.2 })
  return p
}
