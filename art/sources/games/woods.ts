/*
 * Paints two forest scenes, a clearing by day around the roots of a huge tree and a pond by night.
 * Both build distance from rows of trunks that take on less air colour as they come nearer, then
 * lay the ground over the trunks' feet. The roots are computed: a few given points become a smooth
 * course, and strips along that course are stacked into a rounded body. Plants keep to the sides
 * and the lower part so that the middle stays free, and the paper layer closes each picture.
 */
import {
  at,
  band,
  blob,
  bush,
  farTree,
  flowers,
  footGrass,
  hazy,
  hill,
  honey,
  lawn,
  lerp,
  lilac,
  mushroom,
  type Picture,
  type Point,
  paper,
  type Ramp,
  ramp,
  rock,
  rose,
  rounded,
  trunk,
  water,
  wood,
  worlds,
} from '../../kit'
import { roll } from '../backdrops/day'
import { fern } from '../yards/ferns'
import { field, rays } from './parts'

const { lichtung } = worlds

/** Tall trunks that fade into the air, row behind row. */
function stems(p: Picture, foot: number, count: number, width: number, colours: Ramp, gap = 0) {
  p.touches(t => {
    for (let i = 0; i < count; i++) {
      const x = ((i + 0.5) / count) * p.width + t.random.wobble(p.width / count)
      // Trunks too close to the middle are dropped rather than moved, so fewer than count may
      // stand. A gap of 150 on a width of 1152 keeps 426 to 726 free.
      if (Math.abs(x - p.width / 2) < gap) continue
      // The height is the foot line plus 60, so the trunks run out through the top edge even when
      // the foot wobbles downwards.
      trunk(t, x, foot + t.random.wobble(14), foot + 60, width * t.random.between(0.7, 1.3), {
        ramp: colours,
        fork: false,
        shade: 0.1,
        lean: t.random.wobble(0.02),
      })
    }
  })
}

const oldBark = ramp('#3d3432', '#5f4d42', '#866d55', '#b2966f', '#dcc598')

/** Points along a soft curve through a few given ones. */
const smoothly = (points: readonly Point[], steps: number): Point[] =>
  Array.from({ length: steps + 1 }, (_, k) => {
    // A Catmull-Rom curve that passes through every given point; it needs at least two points and
    // one step. With 4 points and 26 steps, k = 13 gives v = 1.5, so i = 1 and u = 0.5, halfway
    // between the second and third point.
    const v = (k / steps) * (points.length - 1)
    // The limit matters for the last step, where v equals the last index: it stays in the final
    // segment with u = 1 and lands exactly on the end point.
    const i = Math.min(points.length - 2, Math.floor(v))
    // At either end the missing neighbour is replaced by the end point itself.
    const [a, b, c, d] = [
      points[Math.max(0, i - 1)],
      points[i],
      points[i + 1],
      points[Math.min(points.length - 1, i + 2)],
    ]
    const u = v - i
    const value = (n: 0 | 1) =>
      0.5 *
      (2 * b[n] +
        (c[n] - a[n]) * u +
        (2 * a[n] - 5 * b[n] + 4 * c[n] - d[n]) * u * u +
        (3 * b[n] - a[n] - 3 * c[n] + d[n]) * u ** 3)
    return [value(0), value(1)]
  })

/** A root that rises out of the ground and thins out where it dips into it again. Grass closes over its ends. */
function root(p: Picture, points: readonly Point[], width: number, from = 1) {
  const steps = 26
  const course = smoothly(points, steps)
  // The edges are given in half thicknesses, -1 for the top and 1 for the underside, so every
  // layer follows the same swelling and tapering.
  const strip = (upper: number, lower: number, shift = 0) => {
    const edge = (out: number) =>
      course.map(([x, y], i): Point => {
        // For a width of 58 the half thickness goes from 29 to about 10, with a ripple of up to 8
        // percent. It is measured straight up and down, not across the course, so a steep stretch
        // looks thinner.
        const half = (width / 2) * lerp(from, 0.36, i / steps) * (1 + 0.08 * Math.sin(i * 1.7))
        return [x, y + out * half + shift]
      })
    return band(edge(upper), edge(lower))
  }
  p.fill(strip(-0.6, 1.5, width * 0.3), lichtung.shade, { opacity: 0.4, blur: 5 })
  // From the full dark body to a narrow pale ridge near the top, each strip lies inside the one
  // before. Wide ones must come first, or they would bury the light.
  for (const [upper, lower, tone] of [
    [-1, 1, 0.06],
    [-0.98, 0.66, 0.34],
    [-0.94, 0.2, 0.56],
    [-0.9, -0.3, 0.78],
    [-0.84, -0.62, 0.96],
  ])
    p.fill(strip(upper, lower), oldBark(tone))
  for (const k of [-0.1, 0.34, 0.6]) p.fill(strip(k, k + 0.07), oldBark(0.04), { opacity: 0.5 })
  p.touches(t => {
    // With the usual full-width start only the far end gets grass; a thin start gets some as well.
    const ends = from < 0.8 ? [points[0], points[points.length - 1]] : [points[points.length - 1]]
    for (const [x, y] of ends)
      footGrass(t, x, y + width * 0.2, width * 0.8, { ramp: lichtung.ground, height: width * 0.6 })
  })
}

/** A clearing seen from above, at the foot of the oldest tree: its roots lie around a lawn with room for stones. */
export function rootPath(): Picture {
  const p = field(210)
  p.wash(
    p.linear([
      [0, lichtung.sky[1]],
      [0.16, lichtung.sky[3]],
    ]),
  )
  const air = '#c6d9be'
  stems(p, 196, 13, 15, hazy(lichtung.leaf, air, 0.62))
  stems(p, 226, 8, 24, hazy(lichtung.leaf, air, 0.34), 150)
  hill(p, lichtung.ground, roll(224, 12, 220, 3), {
    top: 0.8,
    foot: 0.5,
    dabs: 3000,
    depth: 1220,
    touch: [44, 8],
    seed: 6,
  })
  p.touches(t => {
    trunk(t, 576, 262, 420, 120, { shade: 0.2, fork: false })
  })
  for (const side of [-1, 1]) {
    // Distances from the middle are mirrored by side, so one list of points yields both roots.
    const x = (out: number) => 576 + side * out
    root(
      p,
      [
        [x(70), 250],
        [x(190), 226],
        [x(300), 280],
        [x(366), 366],
      ],
      58,
    )
  }
  // Grass goes over the place where trunk and roots meet and hides their blunt starts.
  p.touches(t => footGrass(t, 576, 258, 130, { ramp: lichtung.ground, height: 44 }))
  rays(p, 420, -40, 1250, '#fff7cf', 0.24)
  // The stones lie in the middle; what grows here leaves them room
  lawn(p, 300, 1440, { ramp: lichtung.ground, count: 130, calm: [576, 720, 330, 400] })
  p.touches(t => {
    for (const [x, y, h, colours] of [
      [300, 1196, 66, rose],
      [346, 1214, 40, honey],
      [846, 1236, 76, rose],
      [896, 1250, 44, honey],
    ] as const)
      mushroom(t, x, y, h, { depth: y, ramp: colours })
    fern(t, 150, 1180, 190, { depth: 1180, ramp: lichtung.leaf })
    fern(t, 1010, 1160, 190, { depth: 1160, ramp: lichtung.leaf })
    fern(t, 250, 1440, 210, { depth: 1500, ramp: lichtung.leaf })
    fern(t, 930, 1446, 210, { depth: 1500, ramp: lichtung.leaf })
    bush(t, 120, 330, 90, { ramp: lichtung.leaf, depth: 330 })
    bush(t, 1040, 330, 90, { ramp: lichtung.leaf, depth: 330 })
    // Only a lying phone shows these
    bush(t, 52, 640, 70, { ramp: lichtung.leaf, depth: 640 })
    fern(t, 64, 900, 170, { depth: 900, ramp: lichtung.leaf })
    fern(t, 1096, 690, 170, { depth: 690, ramp: lichtung.leaf })
    bush(t, 1090, 920, 74, { ramp: lichtung.leaf, depth: 920 })
    for (const [x, y, kind] of [
      [420, 1230, 0],
      [720, 1260, 2],
      [576, 1390, 1],
    ] as const)
      flowers(t, x, y, 60, 26, { count: 18, size: 6, kind, grass: lichtung.ground })
  })
  paper(p, { shade: lichtung.shade })
  return p
}

const dusk = ramp('#12303a', '#1f4a50', '#356a66', '#5b9180', '#93b99a', '#cfdfae')

/** A lantern jar in which a firefly rests. */
function jar(p: Picture, x: number, y: number, s: number) {
  // The wide glow lies behind the glass and the small bright one within it, so the jar seems lit
  // from inside. The y is the jar's foot, and the lid ends 1.4 times s above it.
  p.glow(x, y - s * 0.6, s * 2.6, s * 2.2, '#ffe07a', 0.6)
  p.fill(rounded([x - s * 0.5, y - s * 1.2, s, s * 1.2], s * 0.24), '#d9efe0', { opacity: 0.34 })
  p.glow(x, y - s * 0.52, s * 0.56, s * 0.5, '#fff2a8', 1)
  p.line(rounded([x - s * 0.5, y - s * 1.2, s, s * 1.2], s * 0.24), '#effbe8', s * 0.05, { opacity: 0.7 })
  p.fill(rounded([x - s * 0.44, y - s * 1.4, s * 0.88, s * 0.24], s * 0.08), wood(0.6))
  p.line(`M${at(x - s * 0.3, y - s)}v${s * 0.6}`, '#ffffff', s * 0.08, { opacity: 0.6 })
  p.fill(blob(x, y - s * 0.46, s * 0.09, s * 0.12, p.random, 0), '#7a5a2a')
}

/** A forest pond at night; fireflies blink over it, all in one beat. */
export function fireflies(): Picture {
  const p = field(211)
  p.wash(
    p.linear([
      [0, '#1c3f52'],
      [0.3, '#2c6468'],
      [0.55, '#5c9482'],
    ]),
  )
  p.glow(576, 640, 520, 330, '#d8e8a8', 0.5)
  // The pale dots stay in the top 380 pixels and come before the trunks, which may cover them.
  for (let i = 0; i < 44; i++)
    p.fill(blob(p.random() * 1152, p.random() * 380, 2.4, 2.4, p.random, 0, 6), '#f4f2d4', {
      opacity: p.random.between(0.3, 0.8),
    })
  const air = '#6fa58c'
  stems(p, 690, 14, 14, hazy(dusk, air, 0.55))
  p.touches(t => {
    for (let x = 0; x < 1152; x += 92)
      farTree(t, x, 712 + t.random.wobble(8), t.random.between(46, 66), {
        ramp: hazy(dusk, air, 0.4),
        depth: x,
      })
  })
  stems(p, 740, 7, 27, hazy(dusk, '#2c5a5c', 0.3), 260)
  // The two functions give the far and the near shore. The near one uses the same wave as the bank
  // below, which starts 10 pixels higher and so overlaps the water; change both together or a gap
  // may open.
  water(
    p,
    () => 716,
    x => 940 + 26 * Math.sin(x / 190),
    { ramp: ramp('#1d4a55', '#34716f', '#6ba389', '#c6d898'), glints: 120 },
  )
  // The reflections end at 900, just above the highest point of the bank at 904.
  for (let i = 0; i < 16; i++)
    p.glow(p.random.between(180, 980), p.random.between(740, 900), 26, 8, '#ffeb9a', 0.6)
  hill(p, dusk, x => 930 + 26 * Math.sin(x / 190), {
    top: 0.52,
    foot: 0.14,
    dabs: 1200,
    depth: 520,
    touch: [46, 7],
    seed: 4,
  })
  lawn(p, 980, 1440, { ramp: dusk, count: 90, calm: [576, 1180, 300, 190] })
  p.touches(t => {
    for (const [x, y, h, c] of [
      [300, 1130, 92, rose],
      [356, 1146, 56, lilac],
      [838, 1110, 80, lilac],
      [886, 1130, 50, rose],
    ] as const)
      mushroom(t, x, y, h, { depth: y, ramp: c })
    fern(t, 90, 1150, 230, { depth: 1500, ramp: dusk })
    fern(t, 1070, 1130, 230, { depth: 1500, ramp: dusk })
    // Depth 1 ranks the rocks behind all the other plants of this group, although they lie on the
    // near shore.
    rock(t, 250, 960, 110, 56, { ramp: dusk, moss: dusk, depth: 1 })
    rock(t, 930, 968, 130, 66, { ramp: dusk, moss: dusk, depth: 1 })
    bush(t, 40, 1410, 130, { ramp: dusk, depth: 1800 })
    bush(t, 1110, 1410, 130, { ramp: dusk, depth: 1800 })
  })
  // The jars follow the plants so that their light falls over them.
  jar(p, 330, 1336, 96)
  jar(p, 822, 1350, 84)
  for (let i = 0; i < 40; i++) {
    // Odd turns go left and even ones right, twenty each, which leaves 380 to 770 without
    // fireflies. One factor scales both body and glow: at 0.4 they measure 2 and 14.4.
    const side = i % 2 ? p.random.between(180, 380) : p.random.between(770, 980)
    const [y, s] = [p.random.between(420, 1400), p.random.between(0.4, 1)]
    p.glow(side, y, 36 * s, 36 * s, '#ffe780', 0.7)
    p.fill(blob(side, y, 5 * s, 5 * s, p.random, 0, 8), '#fffbd2')
  }
  paper(p, { shade: '#0e2730', foot: 0.3, grain: 0.14 })
  return p
}
