/*
 * Paints a tall beach scene from the back to the front: sky, islands, sea and boat, the headlands,
 * then sand, road, palms and the small things on the shore. The curve beach is shared by the water
 * and the sand, so the two always meet. Helpers for the boat and the sand ripples paint straight
 * onto the given picture, which makes the order of the calls matter. The middle is kept emptier
 * than the sides all the way down.
 */
import {
  bush,
  cloud,
  footGrass,
  hazy,
  hill,
  houses,
  lerp,
  noise,
  Picture,
  paper,
  pebble,
  ramp,
  road,
  rock,
  shadow,
  shore,
  sky,
  stroke,
  tuft,
  water,
  wayHome,
  wisp,
  worlds,
} from '../../kit'
import { coconutPalm } from './palms'

const { bucht: world } = worlds
const air = '#cfe8e2'
/**
 * The islands take the most air colour and the cliffs the least, so the islands look farthest
 * away.
 */
const islands = hazy(ramp('#5f8f96', '#86aeb0', '#b9cfbf', '#e2e0bd'), air, 0.35)
const headland = hazy(world.leaf, air, 0.3)
const cliff = hazy(ramp('#8a7773', '#b59c8a', '#d9c3a4', '#efdfc0'), air, 0.2)

/** A little boat with a patched sail, far out. */
function boat(p: Picture, x: number, y: number, s: number) {
  // All parts are offsets from the point (x, y) on the waterline, multiplied by s. At 1.05 the
  // mast rises 42 units.
  p.fill(`M${x - 16 * s} ${y}Q${x} ${y + 11 * s} ${x + 17 * s} ${y}Z`, '#b07c60')
  p.fill(`M${x - 16 * s} ${y}H${x + 17 * s}L${x + 15 * s} ${y + 3 * s}H${x - 13 * s}Z`, '#dfb08a')
  p.fill(
    `M${x + 1 * s} ${y - 2 * s}V${y - 38 * s}Q${x + 22 * s} ${y - 20 * s} ${x + 17 * s} ${y - 4 * s}Z`,
    '#fff4dc',
  )
  p.fill(
    `M${x - 2 * s} ${y - 3 * s}V${y - 31 * s}Q${x - 15 * s} ${y - 14 * s} ${x - 13 * s} ${y - 4 * s}Z`,
    '#f0b9a0',
  )
  p.line(`M${x} ${y}V${y - 40 * s}`, '#8a6a58', 1.6 * s)
}

/** Ripples that the wind leaves in dry sand. */
function ripples(p: Picture, from: number, to: number) {
  const { random } = p
  p.touches(
    t => {
      for (let i = 0; i < 520; i++) {
        // The power pushes the strokes a little towards the front: half of them lie beyond v 0.57,
        // which is about y 1235 on this beach.
        const v = random() ** 0.8
        const y = lerp(from, to, v)
        const x = random() * p.width
        // A soft hole around (512, 1080): at its centre every stroke is dropped, 230 to the side
        // about 37 in 100, and far away almost none.
        if (Math.exp(-(((x - 512) / 230) ** 2) - ((y - 1080) / 160) ** 2) > random()) continue
        const tone = 0.5 + noise(x / 90, y / 60, 5) * 0.35
        t.add(
          1,
          world.ground(tone),
          stroke(x, y, 0.06 + random.wobble(0.1), lerp(20, 64, v), lerp(1.6, 4, v)),
        )
      }
    },
    { opacity: 0.6 },
  )
}

/** The sandy cove: a calm bay between green headlands, palms, and a beach that curves to the water. */
export function cove(): Picture {
  const p = new Picture(1024, 1536, 47)
  const { random } = p
  const horizon = 600
  sky(p, world, horizon)
  cloud(p, 690, horizon - 4, 430, 160, { peak: 0.4 })
  cloud(p, 360, horizon - 10, 300, 76, { opacity: 0.8 })
  cloud(p, 300, 330, 320, 90, { opacity: 0.7 })
  wisp(p, 640, 210, 340, 0.55)
  wisp(p, 420, 130, 260, 0.4)
  p.endSky()

  // A dome over the horizon. The maximum with 0 stops a negative number from reaching the
  // fractional power, which would give NaN; beyond its half width an island lies flat at 606, and
  // the sea painted later covers that.
  const isle = (x: number, middle: number, half: number, high: number) =>
    horizon + 6 - high * Math.max(0, 1 - ((x - middle) / half) ** 2) ** 0.8
  // Since y grows downwards, the smallest value is the highest island at that x.
  hill(p, islands, x => Math.min(isle(x, 400, 130, 40), isle(x, 505, 80, 24), isle(x, 735, 60, 15)), {
    top: 0.5,
    foot: 0.8,
    dabs: 160,
    depth: 60,
  })
  const beach = (x: number) => 812 + 44 * Math.sin((x - 160) / 260) + Math.max(0, x - 620) * 0.1
  // The water reaches 26 past the beach line, so the sand painted later overlaps it and no gap
  // opens between them.
  water(
    p,
    () => horizon,
    x => beach(x) + 26,
    { glints: 170 },
  )
  boat(p, 548, horizon + 34, 1.05)

  // Headlands close the bay on both sides
  for (const side of [-1, 1]) {
    const edge = side < 0 ? 250 : 850
    const top = (x: number) => {
      // Measured from the bay outwards on either side, with 1 at 250 units. Half way, at x 975 on
      // the right, the slope has climbed about 130 of its 190 units.
      const inland = (side < 0 ? edge - x : x - edge) / 250
      // The first case also keeps a negative number out of the fractional power.
      return inland <= 0 ? 1700 : 690 - 190 * Math.min(1, inland) ** 0.55 - 12 * Math.sin(x / 24)
    }
    p.touches(t => {
      for (let i = 0; i < 9; i++) {
        const x = edge + side * (16 + i * 30)
        // Rocks grow with the distance from the bay while their depth falls, so the small ones at
        // the water lie in front. The bushes begin at depth 40 and cover them all.
        rock(t, x, 700 + i * 3 + random.wobble(5), 74 + i * 8, 60 + i * 18, { ramp: cliff, depth: 20 - i })
      }
      for (let i = 0; i < 16; i++) {
        const x = edge + side * (46 + i * 18)
        bush(t, x, Math.min(690, top(x) + 34), random.between(24, 40), {
          ramp: headland,
          depth: 40 + i * 6,
          caps: 0.06,
        })
      }
    })
  }
  shore(p, beach, world.ground)
  ripples(p, 850, 1520)
  shadow(p, 130, 1000, 260, 30, { colour: world.shade, opacity: 0.22 })
  shadow(p, 930, 1010, 240, 30, { colour: world.shade, opacity: 0.22 })
  road(p, wayHome(p, houses.bucht), { earth: world.earth, ground: world.ground, edge: 'soft' })

  // On each side the palm with the smaller y comes first, so the taller, nearer one overlaps it.
  coconutPalm(p, 168, 936, 330, { lean: -0.2 })
  coconutPalm(p, 62, 966, 520, { lean: 0.22, spread: 0.47 })
  coconutPalm(p, 884, 930, 300, { lean: 0.18 })
  coconutPalm(p, 972, 972, 560, { lean: -0.2, spread: 0.46 })
  p.touches(t => {
    rock(t, 872, 1000, 130, 74, { ramp: cliff, depth: 1 })
    rock(t, 946, 1020, 84, 52, { ramp: cliff, depth: 3 })
    rock(t, 120, 1000, 90, 48, { ramp: cliff, depth: 4 })
    bush(t, 60, 990, 46, { ramp: world.leaf, depth: 8 })
    bush(t, 990, 1000, 44, { ramp: world.leaf, depth: 14 })
    // The first four places are the feet of the palms, 4 to 6 lower, so the tufts hide where the
    // trunks meet the sand. Move a palm and its tuft must move too.
    for (const [x, y] of [
      [62, 970],
      [168, 940],
      [972, 976],
      [884, 936],
      [300, 1210],
      [760, 1250],
      [180, 1400],
      [860, 1420],
    ])
      for (let i = 0; i < 7; i++)
        tuft(t, x + random.wobble(34), y + random.wobble(8), random.between(22, 46), {
          ramp: world.leaf,
          tone: 0.62 + random.wobble(0.15),
          depth: 60 + y / 100,
          blades: 5,
        })
    footGrass(t, 900, 1016, 70, { ramp: world.leaf, depth: 100, height: 22 })
    footGrass(t, 170, 948, 40, { ramp: world.leaf, depth: 100, height: 26 })
  })
  // Dune grass in the corners, and a log that the sea brought
  p.touches(t => {
    for (let i = 0; i < 130; i++) {
      const left = i % 2 === 0
      const x = left ? random.between(-10, 190) : random.between(850, 1034)
      // The last term lowers the tufts towards the middle: on the left the base is 1440 at x 0 and
      // 1497 at x 190, so the grass is highest in the corners.
      tuft(t, x, 1440 + random.wobble(70) + (left ? x : 1024 - x) * 0.3, random.between(30, 66), {
        ramp: world.leaf,
        tone: 0.58 + random.wobble(0.18),
        depth: i,
        spread: 0.5,
      })
    }
  })

  // What the tide left: shells, pebbles, a starfish
  p.touches(t => {
    for (let i = 0; i < 46; i++) {
      const x = random() * p.width
      const y = random.between(900, 1500)
      // Leaves the middle 300 units clear, and below 1330 also the corners where the dune grass
      // stands: (700, 1400) stays, (850, 1400) is dropped.
      if (Math.abs(x - 512) < 150 || (y > 1330 && Math.abs(x - 512) > 290)) continue
      pebble(
        t,
        x,
        y,
        random.between(3, 8) * (y / 1300),
        random.pick([cliff, world.ground, ramp('#b98f86', '#f2dac2', '#fffaf0')]),
      )
    }
  })
  for (const [x, y, r, colour] of [
    [310, 1330, 15, '#ee9d78'],
    [742, 1120, 11, '#f0b48e'],
  ] as const) {
    // Five strokes from one centre make the star, flattened to 0.8 in height because it lies on
    // the ground.
    const arms = Array.from({ length: 5 }, (_, i) => {
      const angle = (i / 5) * Math.PI * 2 - 1.2
      return `M${x} ${y}L${x + Math.cos(angle) * r} ${y + Math.sin(angle) * r * 0.8}`
    })
    // The same arms are drawn three times, each thinner: the shadow moved by (2, 3), the colour,
    // then a light line. For r 15 the widths are 11.25, 9.9 and 3.
    p.line(arms.join(''), '#a97764', r * 0.75, { opacity: 0.5, move: [2, 3] })
    p.line(arms.join(''), colour, r * 0.66)
    p.line(arms.join(''), '#ffe0c2', r * 0.2, { opacity: 0.8 })
  }
  p.glow(512, 1070, 360, 160, '#fffbe6', 0.4)
  paper(p, { shade: world.shade, foot: 0.2 })
  return p
}
