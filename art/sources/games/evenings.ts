/*
 * Paints two scenes from back to front, on pages made by `field` and `upright`. In the first, a
 * chain of stars in a dusk sky is echoed by lamps on a cord between two firs; in the second,
 * lanterns hang over a plank stage between two trunks. Later strokes cover earlier ones, so the
 * order of calls sets what stands in front.
 */
import { starPath } from '../../../src/art/star'
import {
  at,
  beam,
  blob,
  bush,
  cloud,
  farTree,
  fir,
  hazy,
  hill,
  honey,
  lawn,
  lerp,
  lilac,
  type Picture,
  type Point,
  paper,
  ramp,
  rose,
  sage,
  sky,
  smooth,
  trunk,
  worlds,
} from '../../kit'
import { roll, skyOf } from '../backdrops/day'
import { lantern } from '../interface/headers'
import { field, planks, upright } from './parts'
import { footlights, gathered, valance } from './stages'

const dusk = ramp('#2b3058', '#444677', '#666394', '#9088b4', '#c3b4d2')

/** A star of glass that glows on its cord. */
function lamp(p: Picture, x: number, y: number, r: number, colour: string) {
  // The glow goes down first, then a wide coloured outline, then the pale star on top, which hides
  // the inner half of that outline.
  p.glow(x, y, r * 2.8, r * 2.8, colour, 0.75)
  p.line(starPath(x, y, r), colour, r * 0.5)
  p.fill(starPath(x, y, r), '#fffbe6')
}

/** Star beside star: a chain of lights from tree to tree, and its likeness in the sky. */
export function starChain(): Picture {
  const p = field(215)
  sky(p, skyOf('#2a2f62', '#4c4b88', '#8272ac', '#cfa0b4'), 900)
  const { random } = p
  for (let i = 0; i < 170; i++) {
    const r = random.between(1, 3)
    // The power of 1.3 draws the stars towards the top: a middling 0.5 becomes about 0.41, so that
    // star lies near y 341 instead of 420.
    p.fill(blob(random() * 1152, random() ** 1.3 * 840, r, r, random, 0, 6), '#fff6de', {
      opacity: random.between(0.3, 0.9),
    })
  }
  // The great chain of stars
  const chain: Point[] = [
    [330, 690],
    [400, 592],
    [490, 634],
    [566, 550],
    [660, 604],
    [728, 520],
    [826, 580],
  ]
  p.line(`M${chain.map(([x, y]) => at(x, y)).join('L')}`, '#f4e4f4', 3, { opacity: 0.5 })
  // Painted after the connecting line, so that each star covers the joint beneath it.
  for (const [x, y] of chain) {
    p.glow(x, y, 40, 40, '#fff0c4', 0.8)
    p.fill(starPath(x, y, 13), '#fff8dc')
  }
  hill(p, hazy(dusk, '#b48db0', 0.4), roll(850, 40, 180, 1), { top: 0.6, foot: 0.7, depth: 200 })
  p.touches(t => {
    for (let x = 0; x < 1160; x += 70)
      fir(t, x + t.random.wobble(20), 930 + t.random.wobble(10), t.random.between(90, 170), 70, {
        ramp: hazy(dusk, '#8878a8', 0.34),
        snow: null,
        depth: x,
      })
  })
  hill(p, dusk, roll(940, 16, 250, 3), { top: 0.62, foot: 0.2, depth: 500, dabs: 1200, touch: [44, 6] })
  lawn(p, 980, 1440, { ramp: dusk, count: 90, calm: [576, 1180, 330, 200] })
  p.touches(t => {
    fir(t, 232, 1150, 900, 330, { ramp: dusk, snow: null, depth: 0 })
    fir(t, 930, 1170, 930, 340, { ramp: dusk, snow: null, depth: 40 })
  })
  // The cord is 25 points from fir to fir. The term in `u * (1 - u)` is zero at both ends and
  // largest in the middle: the ends hang at y 210 and 196, the middle at 203 + 70 = 273.
  const cord = Array.from({ length: 25 }, (_, i): Point => {
    const u = i / 24
    return [lerp(236, 926, u), lerp(250, 236, u) - 40 + 560 * u * (1 - u) * 0.5]
  })
  p.line(smooth(cord), '#2a2748', 5)
  const colours = ['#f59ab0', '#ffd97d', '#a8e6cf', '#9ad0ec']
  // Lamps hang 26 below every second cord point, from `cord[2]` to `cord[22]`, which keeps both
  // ends free. With fewer points in the cord these indexes would run past its end.
  for (let i = 1; i < 12; i++) lamp(p, cord[i * 2][0], cord[i * 2][1] + 26, 19, colours[i % 4])
  // Lamps in the two firs. The sine swings them from side to side, and the reach grows from 40 to
  // 110 going down, as a fir widens. `from` shifts the colours, so lamps at the same step in the
  // two trees differ.
  for (const [x, y, from] of [
    [250, 560, 0],
    [910, 570, 1],
  ])
    for (let i = 0; i < 6; i++)
      lamp(p, x + Math.sin(i * 1.9) * (40 + i * 14), y + i * 84, 15, colours[(i + from) % 4])
  p.glow(576, 1240, 380, 120, '#ffe6b8', 0.3)
  paper(p, { shade: '#252a52', foot: 0.3 })
  return p
}

/** A stage under the trees, with lanterns: half mint, half lilac, like the two who play on it. */
export function forestStage(): Picture {
  const p = upright(216)
  const { lichtung } = worlds
  const air = '#cfe0cc'
  sky(p, lichtung, 900)
  cloud(p, 512, 800, 620, 200, { opacity: 0.6 })
  p.touches(t => {
    // The upper row is smaller and mistier, so it seems further off. Since x stays below 1080, `x
    // / 1100` stays below 1: it tells trees in a row apart but cannot lift one row's depth into
    // the other's.
    for (const [y, mist, r] of [
      [860, 0.6, 70],
      [950, 0.42, 90],
    ])
      for (let x = 0; x < 1080; x += r * 1.1)
        farTree(t, x, y + t.random.wobble(14), r, {
          ramp: hazy(lichtung.leaf, air, mist),
          depth: y + x / 1100,
          rough: 0.03,
        })
  })
  hill(p, lichtung.ground, roll(912, 10, 180, 1), { top: 0.7, foot: 0.5, dabs: 360, depth: 260 })
  p.glow(512, 800, 400, 520, '#fffbe0', 0.44)
  planks(p, 1150, ramp('#5c4238', '#80604a', '#b08860', '#d6af80', '#f0d7a8'), 6, 0.62)
  beam(p, [-20, 1146], [1044, 1146], 22, { tone: 0.6 })
  p.touches(t => {
    trunk(t, 96, 1190, 1200, 74, { fork: false, shade: 0.2 })
    trunk(t, 928, 1190, 1200, 74, { fork: false, shade: 0.2 })
  })
  // The two calls mirror each other about x 512: 330 and 694 lie 182 from it, 190 and 834 lie 322
  // from it. Move one side and the other must follow.
  gathered(p, -1, 330, 190, 120, 1240, sage)
  gathered(p, 1, 694, 834, 120, 1240, lilac)
  // The change of colour after index 2 repeats the sage and lilac of the two sides.
  valance(p, 168, i => (i < 3 ? sage : lilac))
  for (const [i, [x, y]] of [
    [400, 300],
    [512, 340],
    [624, 300],
  ].entries()) {
    // The cord ends at y and the lantern is placed 20 lower, painted afterwards so that it covers
    // the cord's end.
    p.line(`M${x} 170V${y}`, '#6b5a48', 3)
    lantern(p, x, y + 20, 26, [honey, rose, honey][i])
  }
  p.touches(t => {
    bush(t, 150, 1500, 96, { ramp: lichtung.leaf })
    bush(t, 880, 1506, 96, { ramp: lichtung.leaf, depth: 30 })
  })
  footlights(p, 5)
  paper(p, { shade: lichtung.shade, foot: 0.2 })
  return p
}
