/*
 * Paints the cove's garden from the horizon down to the viewer's feet: sky and sea with a
 * lighthouse, the beach, the dunes with grass and fence, then path, palms, stones and flowers. Two
 * curves tie the layers together: the surf line is shared by water and shore, and the dune line by
 * the ground and the grass on its crest. Each layer is drawn over the one behind it, so the calls
 * have to stay in this order.
 */
import {
  bush,
  cloud,
  farHouse,
  flowers,
  hazy,
  hill,
  lerp,
  noise,
  Picture,
  paleWood,
  paper,
  pebble,
  ramp,
  rock,
  shadow,
  shore,
  sky,
  stroke,
  tuft,
  water,
  wisp,
  worlds,
} from '../../kit'
import { coconutPalm } from '../yards/palms'
import { courseTo, fence, steps } from './parts'

const { bucht: world } = worlds
const cliff = ramp('#8a7773', '#b59c8a', '#d9c3a4', '#efdfc0')

/** A lighthouse with a red band, out on its rock. */
function lighthouse(p: Picture, x: number, y: number, s: number) {
  p.touches(t => rock(t, x, y + 8 * s, 74 * s, 30 * s, { ramp: hazy(cliff, '#cfe8e2', 0.2) }))
  // Paints a slice of the tapering tower between two heights given as fractions, 0 at the foot and
  // 1 at the top, then darkens its right side. Because the width comes from the height, the red
  // bands fit the walls exactly: at 0.18 the half width is 11.19 * s, at 0.42 it is 10.11 * s.
  const tower = (top: number, foot: number, colour: string) => {
    const half = (v: number) => lerp(12, 7.5, v) * s
    const [a, b] = [half(foot), half(top)]
    p.fill(
      `M${x - a} ${y - foot * 80 * s}L${x - b} ${y - top * 80 * s}H${x + b}L${x + a} ${y - foot * 80 * s}Z`,
      colour,
    )
    p.fill(
      `M${x + a * 0.1} ${y - foot * 80 * s}L${x + b * 0.1} ${y - top * 80 * s}H${x + b}L${x + a} ${y - foot * 80 * s}Z`,
      '#6b5c7a',
      { opacity: 0.22 },
    )
  }
  // The full white tower goes first, since the bands are painted over it.
  tower(1, 0, '#fff6e6')
  tower(0.42, 0.18, '#d98a7c')
  tower(0.84, 0.62, '#d98a7c')
  // Gallery, lantern and roof stack from the tower's top at 80 * s, starting at 80, 84 and 97; a
  // change to one height moves the next start.
  p.fill(`M${x - 10 * s} ${y - 80 * s}h${20 * s}v${-4 * s}h${-20 * s}z`, '#7b6a70')
  p.fill(`M${x - 6 * s} ${y - 84 * s}h${12 * s}v${-13 * s}h${-12 * s}z`, '#ffe7ae')
  p.fill(`M${x - 8 * s} ${y - 97 * s}Q${x} ${y - 110 * s} ${x + 8 * s} ${y - 97 * s}Z`, '#c9766c')
  p.glow(x, y - 90 * s, 34 * s, 22 * s, '#fff0bc', 0.5)
}

/** The cove's garden: a sheltered hollow between dunes, fenced with driftwood, above the sea. */
export function duneGarden(): Picture {
  const p = new Picture(1024, 1536, 97)
  const { random } = p
  sky(p, world, 330)
  cloud(p, 640, 300, 380, 120, { peak: 0.4 })
  cloud(p, 300, 230, 280, 70, { opacity: 0.7 })
  wisp(p, 520, 90, 330, 0.5)
  p.endSky()
  const surf = (x: number) => 470 + 12 * Math.sin(x / 130)
  // The water runs 18 past the surf line, and the shore drawn later covers that strip, so no gap
  // can show between them.
  water(
    p,
    () => 332,
    x => surf(x) + 18,
    { glints: 130 },
  )
  lighthouse(p, 606, 392, 1.15)
  shore(p, surf, hazy(world.ground, '#e6eee2', 0.2))
  farHouse(p, 300, 520, 1.6, { wall: '#f7ecd8', roof: '#9dc0bd', roofShade: '#7ba1a6' })

  // Two bell-shaped humps around x 120 and 920 lift the ground by lowering y, leaving a hollow
  // between: about 523 at x 120, but 587 at x 512.
  const dune = (x: number) =>
    584 -
    66 * Math.exp(-(((x - 120) / 190) ** 2)) -
    82 * Math.exp(-(((x - 920) / 200) ** 2)) +
    6 * Math.sin(x / 60)
  hill(p, world.ground, dune, {
    top: 0.86,
    foot: 0.46,
    dabs: 2600,
    touch: [54, 6],
    depth: 820,
    amount: 0.16,
    seed: 9,
  })
  p.touches(
    t => {
      for (let i = 0; i < 460; i++) {
        // The power below 1 pushes values towards 1, so 0.5 becomes about 0.57 and more strokes
        // land near the viewer. The same v sets position, length and thickness, which keeps the
        // perspective consistent.
        const v = random() ** 0.8
        const [x, y] = [random() * 1024, lerp(640, 1520, v)]
        t.add(
          1,
          world.ground(0.5 + noise(x / 90, y / 60, 5) * 0.35),
          stroke(x, y, 0.06 + random.wobble(0.1), lerp(20, 64, v), lerp(1.6, 4, v)),
        )
      }
    },
    { opacity: 0.5 },
  )
  p.touches(t => {
    for (let x = -10; x < 1034; x += random.between(8, 20)) {
      const side = Math.abs(x - 512) / 512
      // Grass thins out towards the middle: a 25% chance at x 512, rising to certainty from 384
      // pixels away.
      if (random() < side + 0.25)
        for (let i = 0; i < 2; i++)
          tuft(t, x, dune(x) + 14 + random.wobble(16), random.between(26, 58) * (0.5 + side * 0.7), {
            ramp: world.leaf,
            tone: 0.62 + random.wobble(0.14),
            depth: x / 1000,
            blades: 5,
          })
    }
  })
  fence(p, 300, 730, x => 634 + Math.sin(x / 70) * 5, { ramp: paleWood, high: 78, gap: 31, tone: 0.7 })
  shadow(p, 140, 780, 250, 30, { colour: world.shade, opacity: 0.22 })
  shadow(p, 900, 800, 240, 30, { colour: world.shade, opacity: 0.22 })
  steps(
    p,
    courseTo(500, 1500, 512, 740, 9, 44),
    ramp('#a88f7c', '#cbb497', '#ead8b6', '#fff2d8'),
    world.leaf,
    66,
  )
  coconutPalm(p, 56, 820, 500, { lean: 0.2, spread: 0.48 })
  coconutPalm(p, 980, 850, 520, { lean: -0.2, spread: 0.48 })
  p.touches(t => {
    rock(t, 120, 850, 120, 66, { ramp: cliff, depth: 1 })
    rock(t, 900, 880, 130, 70, { ramp: cliff, depth: 2 })
    rock(t, 834, 892, 60, 34, { ramp: cliff, depth: 3 })
    bush(t, 190, 846, 34, { ramp: world.leaf, depth: 10 })
    bush(t, 960, 884, 40, { ramp: world.leaf, depth: 20 })
    for (const [x, y, kind] of [
      [330, 664, 1],
      [690, 668, 0],
      [180, 900, 2],
      [840, 930, 1],
      [160, 1340, 1],
      [860, 1380, 0],
    ])
      flowers(t, x, y, 80, 16, { count: 22, size: 5, kind })
    for (let i = 0; i < 50; i++) {
      const [x, y] = [random() * 1024, random.between(780, 1510)]
      // Keeps pebbles off the path, so fewer than 50 may be drawn.
      if (Math.abs(x - 512) > 190)
        pebble(
          t,
          x,
          y,
          random.between(3, 8) * (y / 1300),
          random.pick([cliff, ramp('#b98f86', '#f2dac2', '#fffaf0')]),
        )
    }
    // Four clumps near the sides, clear of the path in the middle, each with six tufts scattered
    // around one spot.
    for (const [x, y] of [
      [240, 1180],
      [800, 1230],
      [60, 1440],
      [970, 1470],
    ])
      for (let i = 0; i < 6; i++)
        tuft(t, x + random.wobble(30), y + random.wobble(8), random.between(30, 60), {
          ramp: world.leaf,
          tone: 0.64,
          depth: 99,
          blades: 5,
        })
  })
  p.glow(512, 1080, 350, 190, '#fffbe6', 0.4)
  paper(p, { shade: world.shade, foot: 0.2 })
  return p
}
