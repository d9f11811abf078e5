/*
 * Draws what a pet wears on top of its head as SVG text: small mirrored horns, a unicorn's horn,
 * antlers, swept horns or a diadem. The exported function picks one drawing by the kind of horns
 * and the pet's id. The small horns and the unicorn's have fixed pixel sizes and just follow the
 * head's position, whereas antlers, swept horns and diadem scale with the head radius. These
 * larger ones bring their own gradients and filters, under ids that start with the figure's `u`;
 * the cream, storm and rainbow paints must be defined elsewhere in the picture.
 */
import { d1, path } from '../drawing'
import { starPath } from '../star'
import type { Figure } from './types'

/**
 * An opacity of 1 is left out, as SVG assumes it anyway.
 */
const stop = (offset: number, colour: string, opacity = 1) =>
  `<stop offset="${offset}" stop-color="${colour}"${opacity < 1 ? ` stop-opacity="${opacity}"` : ''}/>`

/**
 * Centre and radius are fractions of the painted shape's bounding box, so one gradient fits shapes
 * of different sizes.
 */
const radial = (id: string, cx: number, cy: number, r: number, ...stops: string[]) =>
  `<radialGradient id="${id}" cx="${cx}" cy="${cy}" r="${r}">${stops.join('')}</radialGradient>`

const linear = (id: string, x1: number, y1: number, x2: number, y2: number, ...stops: string[]) =>
  `<linearGradient id="${id}" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${stops.join('')}</linearGradient>`

/**
 * The filter's area, widened on four sides so that a blur is not cut off at the shape's box: a
 * margin of 40 starts at -40% and is 180% wide.
 */
const region = (margin: number) =>
  `x="-${margin}%" y="-${margin}%" width="${100 + 2 * margin}%" height="${100 + 2 * margin}%"`

/**
 * Leaves just the blurred shape, for halos; `glow` puts the crisp shape back on top.
 */
const blur = (id: string, deviation: string, margin: number) =>
  `<filter id="${id}" ${region(margin)}><feGaussianBlur stdDeviation="${deviation}"/></filter>`

/** A soft glow around a crisp shape. */
const glow = (id: string, deviation: string, margin: number) =>
  `<filter id="${id}" ${region(margin)}><feGaussianBlur stdDeviation="${deviation}" result="b"/><feMerge><feMergeNode in="b"/><feMergeNode in="SourceGraphic"/></feMerge></filter>`

const ellipse = (x: number, y: number, rx: number, ry: number, paint: string) =>
  `<ellipse cx="${d1(x)}" cy="${d1(y)}" rx="${d1(rx)}" ry="${d1(ry)}" ${paint}/>`

/**
 * Turns an offset in pixels from a horn's anchor into path coordinates. Positive `dx` leads
 * towards the middle of the head, positive `dy` down.
 */
type Place = (dx: number, dy: number) => string

/** A pair of small horns: each drawn about its own anchor, the right one mirrored. */
function pair({ hR, hY }: Figure, draw: (at: Place) => string, paint: string): string {
  // With a head radius of 55 the left anchor lies at 100 - 20.9 = 79.1 and the right one at 120.9;
  // a `dx` of 8 gives 87.1 and 112.9. Mirroring happens in the coordinates, so the shapes need no
  // transform.
  const horn = (s: number) => {
    const at: Place = (dx, dy) => path`${100 + s * (0.38 * hR - dx)} ${hY - 0.92 * hR + dy}`
    return `<path d="${draw(at)}" ${paint}/>`
  }
  return horn(-1) + horn(1)
}

/**
 * Symmetrical about its anchor, from 8 below it to 5 above.
 */
const nub = (at: Place) => `M${at(-7, 8)}Q${at(-7, -5)} ${at(0, -5)}Q${at(7, -5)} ${at(7, 8)}Z`

/**
 * The tip at (8, -16) leans towards the middle of the head.
 */
const crescent = (at: Place) =>
  `M${at(-4, 10)}C${at(-11, 0)} ${at(-5, -15)} ${at(8, -16)}C${at(3, -11)} ${at(5, -4)} ${at(12, 0)}C${at(9, 8)} ${at(2, 13)} ${at(-4, 10)}Z`

/**
 * The tip at (-12, -9) points outwards, away from the middle.
 */
const devilish = (at: Place) =>
  `M${at(-6, 9)}Q${at(-14, 1)} ${at(-12, -9)}Q${at(-7, -2)} ${at(-1, 5)}Q${at(-2, 9)} ${at(-6, 9)}Z`

/**
 * The edge facing the middle is stepped, with notches at (10, -28), (16, -18), (14, -6) and (10,
 * 6). `grooves` starts next to the first three, so the two shapes must be changed together.
 */
const storm = (at: Place) =>
  `M${at(-2, 12)}C${at(-16, 0)} ${at(-14, -26)} ${at(2, -34)}C${at(5, -38)} ${at(10, -35)} ${at(10, -28)}Q${at(18, -26)} ${at(16, -18)}Q${at(21, -12)} ${at(14, -6)}Q${at(17, 1)} ${at(10, 6)}Q${at(5, 14)} ${at(-2, 12)}Z`

/** The grooves that run from the notches of a storm horn to its outer edge. */
const grooves = (at: Place) =>
  `M${at(9, -27)}Q${at(2, -28)} ${at(-4, -23)}M${at(15, -18)}Q${at(4, -18)} ${at(-7, -11)}M${at(13, -6)}Q${at(4, -7)} ${at(-7, 0)}`

function unicorn({ u, hR, hY }: Figure): string {
  // The same height as the anchors of the small horns; the tip stands 42 pixels above it.
  const y = hY - 0.92 * hR
  // A straight line between two points encloses no area, so the grooves need no `fill="none"`.
  const groove = (x1: number, y1: number, x2: number, y2: number) => path`M${x1} ${y + y1}L${x2} ${y + y2}`
  return (
    `<path d="${path`M100 ${y - 42}L110 ${y + 4}Q100 ${y + 10} 90 ${y + 4}Z`}" fill="url(#${u}-rbw)"/>` +
    `<path d="${groove(95.5, -24, 106, -19)}${groove(93.5, -12, 107.5, -6)}${groove(92, -1, 108, 5)}" stroke="#FFFFFF" stroke-width="1.6" opacity="0.75"/>`
  )
}

function antlers({ u, pal, hR, hY }: Figure): string {
  const defs = `<defs>${linear(`${u}-antlerGrad`, 0, 1, 1, 0, stop(0, pal.dark), stop(0.5, pal.base), stop(1, pal.accent))}${radial(`${u}-antlerHalo`, 0.5, 0.5, 0.5, stop(0, pal.accent, 0.55), stop(0.6, pal.accent, 0.22), stop(1, pal.accent, 0))}${glow(`${u}-antlerGlow`, (0.025 * hR).toFixed(2), 40)}${blur(`${u}-antlerHaloBlur`, d1(0.1 * hR), 60)}</defs>`
  // Painted before the antlers, so that it shines from behind them.
  const halo = ellipse(
    100,
    hY - 1.9 * hR,
    1.9 * hR,
    1.35 * hR,
    `fill="url(#${u}-antlerHalo)" filter="url(#${u}-antlerHaloBlur)"`,
  )
  // Places are given in head radii from the middle of the head, with negative heights above it.
  // For a radius of 55 and a middle at 90 the right beam starts at (123.1, 37.75); `s` mirrors it
  // for the left.
  const antler = (s: number) => {
    const x = (k: number) => d1(100 + s * k * hR)
    const y = (k: number) => d1(hY + k * hR)
    const branch = (d: string, width: number) =>
      `<path d="${d}" stroke="url(#${u}-antlerGrad)" stroke-width="${d1(width * hR)}" stroke-linecap="round" fill="none"/>`
    // A kite around a branch's end. The three numbers are distances from `high`: the first goes
    // up, the others down, so the largest crystal spans -2.78 to -2.48 with its corners at -2.61.
    const crystal = (k: number, high: number, wide: number, [up, middle, down]: number[], opacity: number) =>
      `<path d="M${x(k)} ${y(high - up)}L${x(k + wide)} ${y(high + middle)}L${x(k)} ${y(high + down)}L${x(k - wide)} ${y(high + middle)}Z" fill="#D8FFF8" opacity="${opacity}"/>`
    // Ends at (1.55, -2.75), where the largest crystal sits; the other two sit on the ends of the
    // tines. Moving an end means moving its crystal too.
    const beam = `M${x(0.42)} ${y(-0.95)}C${x(0.81)} ${y(-1.68)} ${x(1.15)} ${y(-1.85)} ${x(1.15)} ${y(-2.05)}C${x(1.15)} ${y(-2.52)} ${x(1.48)} ${y(-2.41)} ${x(1.55)} ${y(-2.75)}`
    return `<g filter="url(#${u}-antlerGlow)">${
      branch(beam, 0.24) +
      branch(
        `M${x(1.15)} ${y(-1.91)}C${x(0.41)} ${y(-2.12)} ${x(0.74)} ${y(-2.15)} ${x(0.74)} ${y(-2.35)}`,
        0.15,
      ) +
      branch(
        `M${x(1.34)} ${y(-2.48)}C${x(1.6)} ${y(-2.4)} ${x(1.82)} ${y(-2.08)} ${x(1.82)} ${y(-2.2)}`,
        0.13,
      ) +
      // Once more, so that the tines grow out of the beam instead of lying on it
      branch(beam, 0.22) +
      crystal(1.55, -2.75, 0.07, [0.03, 0.14, 0.27], 0.9) +
      crystal(0.74, -2.35, 0.05, [0.02, 0.09, 0.17], 0.85) +
      crystal(1.82, -2.2, 0.05, [0.02, 0.09, 0.17], 0.85)
    }</g>`
  }
  return defs + halo + antler(-1) + antler(1)
}

/**
 * The measures of one swept horn, in head radii except for `s`, which is -1 on the left and 1 on
 * the right.
 */
interface Swept {
  s: number
  /**
   * Height of the tip above the root.
   */
  reach: number
  /**
   * How far the bend lies outside the root.
   */
  sweep: number
  /**
   * How far the tip turns back from the bend towards the middle.
   */
  hook: number
  /**
   * Thickness at the root; `tip` is the thickness of the last stretch.
   */
  base: number
  tip: number
}

function swept({ u, pal, hR, hY }: Figure): string {
  const root = hY - 0.55 * hR
  const defs = `<defs>${linear(`${u}-schHornGrad`, 0, 1, 0.6, 0, stop(0, pal.dark), stop(0.55, pal.base), stop(1, pal.accent))}${linear(`${u}-schHornRift`, 0, 1, 0.6, 0, stop(0, '#7CF2E8', 0), stop(0.45, '#7CF2E8', 0.9), stop(1, '#7CF2E8', 0))}${radial(`${u}-schHornAura`, 0.5, 0.55, 0.55, stop(0, pal.accent, 0.45), stop(0.55, pal.dark, 0.3), stop(1, pal.dark, 0))}${glow(`${u}-schHornGlow`, (0.02 * hR).toFixed(2), 50)}${blur(`${u}-schHornAuraBlur`, d1(0.11 * hR), 70)}</defs>`
  const aura = ellipse(
    100,
    root - 1.05 * hR,
    1.55 * hR,
    1.1 * hR,
    `fill="url(#${u}-schHornAura)" filter="url(#${u}-schHornAuraBlur)"`,
  )
  const horn = ({ s, reach, sweep, hook, base, tip }: Swept) => {
    type Spot = [number, number]
    const to = ([ax, ay]: Spot, [bx, by]: Spot): Spot => [bx - ax, by - ay]
    const add = ([ax, ay]: Spot, [bx, by]: Spot, k = 1): Spot => [ax + k * bx, ay + k * by]
    // A vector of length 1 at right angles to the given one. The `|| 1` turns a zero vector into
    // zero instead of NaN, which would spoil the path.
    const normal = ([x, y]: Spot): Spot => {
      const length = Math.hypot(x, y) || 1
      return [-y / length, x / length]
    }
    const text = ([x, y]: Spot) => `${d1(x)} ${d1(y)}`
    const line = (d: string, stroke: string, width: number, opacity = 1) =>
      `<path d="${d}" stroke="${stroke}" stroke-width="${d1(width)}" stroke-linecap="round" fill="none"${opacity < 1 ? ` opacity="${opacity}"` : ''}/>`
    // Root, bend and tip. With a radius of 55 and the head's middle at 90, the right horn has its
    // root at (126.4, 59.75), its bend at (173.15, -7.9) and its tip at (148.4, -53).
    const R: Spot = [100 + s * 0.48 * hR, root]
    const B: Spot = [R[0] + s * sweep * hR, root - 0.6 * reach * hR]
    const T: Spot = [B[0] - s * hook * hR, root - reach * hR]
    // Splits the way from root to bend, so that the horn can get thinner in three steps.
    const Q = add(R, to(R, B), 0.65)
    const [d1st, d2nd, d3rd] = [to(R, Q), to(Q, B), to(B, T)]
    const [across, acrossTip] = [normal(d1st), normal(d3rd)]
    const skin = `url(#${u}-schHornGrad)`
    const middle = add(B, d3rd, 0.5)
    const bend = normal(add(d2nd, d3rd))
    // The control point for the outline's turn, pushed 0.6 beyond the bend. With the bend itself
    // as control the curve would come just halfway from the midpoint of its ends to the bend; this
    // way it covers 0.8 of that distance.
    const knee = add(B, to(add(Q, to(Q, middle), 0.5), B), 0.6)
    // Five spots along one side, from root to tip, each set off from the centre line by half a
    // thickness. The third is a control point, not a spot on the edge.
    const edge = (side: number) => {
      const at = (spot: Spot, out: Spot, half: number) => text(add(spot, out, side * half * hR))
      return [
        at(R, across, 0.5 * base),
        at(Q, across, 0.42 * base),
        at(knee, bend, 0.32 * base),
        at(middle, acrossTip, 0.9 * tip),
        at(T, acrossTip, 0.4 * tip),
      ]
    }
    // The outline goes up the first edge and back down the second in reverse; in the same
    // direction twice it would cross itself.
    const [a, b] = [edge(1), edge(-1)]
    // Over the three steps, so that they read as one horn
    const smooth = `M${a[0]}L${a[1]}Q${a[2]} ${a[3]}L${a[4]}L${b[4]}L${b[3]}Q${b[2]} ${b[1]}L${b[0]}Z`
    // Later parts cover earlier ones: three strokes, the smooth skin, the bright rift, two dark
    // bands, the spur at the bend and the star on the tip.
    return `<g filter="url(#${u}-schHornGlow)">${
      line(`M${text(R)}Q${text(add(add(R, d1st, 0.5), [-s * 0.05 * hR, 0]))} ${text(Q)}`, skin, base * hR) +
      line(
        `M${text(Q)}Q${text(add(add(Q, d2nd, 0.5), [0, -0.06 * reach * hR]))} ${text(B)}`,
        skin,
        0.62 * base * hR,
      ) +
      line(
        `M${text(B)}Q${text(add(add(B, d3rd, 0.55), [-s * 0.15 * hook * hR, 0]))} ${text(T)}`,
        skin,
        tip * hR,
      ) +
      `<path d="${smooth}" fill="${skin}"/>` +
      line(`M${text(R)}Q${text(B)} ${text(T)}`, `url(#${u}-schHornRift)`, 0.55 * tip * hR, 0.85) +
      line(
        `M${text(add(Q, across, -0.5 * base * hR))}L${text(add(Q, across, 0.5 * base * hR))}`,
        pal.dark,
        1.2,
        0.55,
      ) +
      line(
        `M${text(add(middle, acrossTip, -1.1 * tip * hR))}L${text(add(middle, acrossTip, 1.1 * tip * hR))}`,
        pal.dark,
        1,
        0.5,
      )
    }<path d="M${text(B)}L${text(add(B, acrossTip, 1.3 * base * hR))}L${text(add(B, d3rd, -0.15))}Z" fill="${pal.dark}" stroke="${pal.accent}" stroke-width="0.6" opacity="0.9"/><path d="${starPath(T[0], T[1], 0.085 * hR, 4)}" fill="#EFE6FF" opacity="0.9"/></g>`
  }
  return (
    defs +
    aura +
    horn({ s: -1, reach: 1.55, sweep: 0.55, hook: 0.2, base: 0.2, tip: 0.055 }) +
    horn({ s: 1, reach: 2.05, sweep: 0.85, hook: 0.45, base: 0.23, tip: 0.06 })
  )
}

/**
 * A `begin` of 0 is left out, being the default.
 */
const animate = (values: string, seconds: number, begin = 0) =>
  `<animate attributeName="opacity" values="${values}" dur="${seconds}s"${begin ? ` begin="${begin}s"` : ''} repeatCount="indefinite"/>`

function diadem({ u, pal, hR, hY }: Figure): string {
  // Band, gem and star stand above each other; at a radius of 55 and a middle at 90 they lie at
  // 43.25, 25.65 and 2.55.
  const band = hY - 0.85 * hR
  const gem = hY - 1.17 * hR
  const star = hY - 1.59 * hR
  // Half the band's width and also the arc's horizontal radius, which makes the band exactly half
  // an ellipse. It peaks 1.12 head radii above the middle, just under the gem's centre.
  const half = 0.5 * hR
  const defs = `<defs>${linear(`${u}-tmBand`, 0, 0.5, 1, 0.5, stop(0, pal.accent, 0), stop(0.18, pal.light, 0.85), stop(0.5, '#FFFBEF'), stop(0.82, pal.light, 0.85), stop(1, pal.accent, 0))}${radial(`${u}-tmGem`, 0.5, 0.42, 0.6, stop(0, '#FFFFFF'), stop(0.45, pal.accent), stop(1, pal.dark, 0.75))}${radial(`${u}-tmStar`, 0.5, 0.42, 0.58, stop(0, '#FFFFFF'), stop(0.4, pal.light), stop(0.75, pal.accent), stop(1, pal.accent, 0.35))}${radial(`${u}-tmMote`, 0.5, 0.5, 0.5, stop(0, '#FFFFFF'), stop(0.45, pal.accent, 0.85), stop(1, pal.accent, 0))}${radial(`${u}-tmHalo`, 0.5, 0.5, 0.5, stop(0, pal.light, 0.55), stop(0.6, pal.accent, 0.22), stop(1, pal.accent, 0))}${blur(`${u}-tmHaloBlur`, d1(0.11 * hR), 80)}${glow(`${u}-tmGlow`, (0.025 * hR).toFixed(2), 60)}</defs>`
  // The two motes differ in duration and start, so they do not twinkle in step.
  const mote = (s: number, low: number, r: number, seconds: number, begin: number) =>
    `<circle cx="${d1(100 + s * 0.72 * hR)}" cy="${d1(band - 0.02 * hR + low * hR)}" r="${d1(r * hR)}" fill="url(#${u}-tmMote)">${animate('0.2;0.95;0.2', seconds, begin)}</circle>`
  // The star has a group of its own, so the up-and-down movement leaves band and gem at rest.
  return (
    defs +
    ellipse(
      100,
      star + 0.05 * hR,
      0.62 * hR,
      0.5 * hR,
      `fill="url(#${u}-tmHalo)" filter="url(#${u}-tmHaloBlur)"`,
    ) +
    `<g filter="url(#${u}-tmGlow)"><path d="M${d1(100 - half)} ${d1(band)}A${d1(half)} ${d1(0.27 * hR)} 0 0 1 ${d1(100 + half)} ${d1(band)}" fill="none" stroke="url(#${u}-tmBand)" stroke-width="${d1(0.055 * hR)}" stroke-linecap="round"/><path d="${starPath(100, gem, 0.115 * hR, 4)}" fill="url(#${u}-tmGem)" stroke="${pal.dark}" stroke-width="0.8" opacity="0.95"/></g>` +
    `<g><animateTransform attributeName="transform" type="translate" values="0 0;0 -3;0 0" dur="3.6s" repeatCount="indefinite"/><path d="${starPath(100, star, 0.17 * hR, 6)}" fill="url(#${u}-tmStar)" stroke="${pal.accent}" stroke-width="1">${animate('0.82;1;0.82', 2.4)}</path></g>` +
    mote(-1, 0, 0.055, 2.1, 0) +
    mote(1, 0.06, 0.045, 2.6, 1.3)
  )
}

/** Everything that grows from the top of the head; it stands over the ears and behind the head. */
export function horns(figure: Figure): string {
  // The order of the checks decides: nubs win over an id, and an id wins over the remaining kinds.
  // An unknown kind without a special id draws nothing. The storm horns take two passes through
  // `pair`, so the grooves share the horns' anchors and lie on top.
  const { u, id, pal, species } = figure
  const kind = species.parts.horns
  const cream = `fill="url(#${u}-horng)"`
  if (kind === 'nubs') return pair(figure, nub, cream)
  if (id === 'donni')
    return (
      pair(figure, storm, `fill="url(#${u}-donnihorn)" stroke="${pal.dark}" stroke-width="1.3"`) +
      pair(
        figure,
        grooves,
        'fill="none" stroke="#B9812F" stroke-width="1.5" stroke-linecap="round" opacity="0.7"',
      )
    )
  if (id === 'quarzi') return antlers(figure)
  if (id === 'traumi') return diadem(figure)
  if (id === 'schlupfi') return swept(figure)
  if (kind === 'curved') return pair(figure, crescent, `${cream} stroke="#D8C8A8" stroke-width="1.2"`)
  if (kind === 'curvedglow')
    return pair(figure, crescent, 'fill="#FF9E5C" stroke="#E8763C" stroke-width="1.2"')
  if (kind === 'devil') return pair(figure, devilish, 'fill="#E86A5C"')
  return kind === 'unicorn' ? unicorn(figure) : ''
}
