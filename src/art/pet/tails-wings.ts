/*
 * Turns a figure's measures and colours into SVG markup for its shadow, its tail and its wings.
 * Shadow and tail are placed in the picture itself, about its middle at x = 100, while wings are
 * drawn about their own root and have to be moved into place by whoever uses them. Shapes are
 * written as offsets that a small function turns into coordinates, so one set of numbers serves
 * every body size and both wings. Ids of paints begin with the figure's `u`, which keeps several
 * pets on a page apart.
 */
import { d1, path } from '../drawing'
import { starPath } from '../star'
import { fur } from './coat'
import { bodyOutline, ghostOutline, ghostSize } from './outlines'
import type { Figure } from './types'

const MARGIN = 3.4

/** A dark shadow of the whole pet behind everything; only the playing cards show it. */
export function silhouette({ ghost, cards, hR, hY, bW, bH, bY }: Figure): string {
  // The body's width gets the margin twice, once for each side, but its height only once.
  const { G, gy } = ghostSize(hR, hY)
  const shapes = ghost
    ? `<path d="${ghostOutline(G + MARGIN, gy)}"/>`
    : `<ellipse cx="100" cy="${hY}" rx="${hR + MARGIN}" ry="${0.94 * hR + MARGIN}"/>` +
      `<path d="${bodyOutline(bW + 2 * MARGIN, bH + MARGIN, bY)}"/>`
  // Without `cards` the shadow stays in the markup, fully transparent, and lets touches through.
  // Its class also keeps it out of the ready images.
  return `<g class="silo" pointer-events="none" opacity="${cards ? 0.45 : 0}" fill="#42322C">${shapes}</g>`
}

/** Turns an offset from where a tail grows into a place in the picture. */
type At = (dx: number, dy: number) => string

const line = (d: string, colour: string, width: number) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${d1(width)}" stroke-linecap="round"/>`

/**
 * Closes the path itself, so `d` comes without a Z. `more` is added as it is and must begin with a
 * space.
 */
const filled = (d: string, colour: string, more = '') => `<path d="${d}Z" fill="${colour}"${more}/>`

const RAINBOW = ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC', '#C9A0E8']

/**
 * `partS` scales radii and line widths but not the offsets: a larger tail gets thicker, while its
 * curve keeps its course. Kinds without a case here give an empty string.
 */
function tailDrawing(figure: Figure, at: At, x: number, y: number): string {
  const { species, shape, pal, has } = figure
  const { partS } = shape
  const coated = fur(figure, 'tail')
  const dark = fur(figure, 'tail', pal.dark)
  const ball = (dx: number, dy: number, r: number) =>
    `<circle cx="${d1(x + dx)}" cy="${d1(y + dy)}" r="${d1(r * partS)}"/>`
  switch (species.parts.tail) {
    case 'pom':
      return `<g fill="${coated}">${ball(6, 14, 13)}</g>`
    case 'puff':
      return `<g fill="${coated}">${ball(4, 12, 10)}${ball(12, 8, 8)}${ball(9, 17, 7)}</g>`
    case 'curl': {
      const curl = line(
        `M${at(0, 10)}Q${at(22, 6)} ${at(20, -12)}Q${at(18, -26)} ${at(4, -24)}Q${at(-5, -22)} ${at(-3, -13)}`,
        coated,
        11 * partS,
      )
      // Sits at the tip of the curl and is added after it, so that it lies on top. Other kinds of
      // tail never ask for `tailstar`.
      const star = `<path d="${starPath(x + 11, y - 26, 7 * partS)}" fill="#FFE29A" stroke="#F0B850" stroke-width="1.5"/>`
      return curl + (has('tailstar') ? star : '')
    }
    case 'spade':
      return (
        line(`M${at(-2, 8)}Q${at(18, 10)} ${at(24, -6)}`, dark, 7 * partS) +
        filled(`M${at(18, -16)}L${at(32, -22)}L${at(28, -7)}Q${at(22, -3)} ${at(18, -16)}`, dark)
      )
    // The yellow flame comes last because it lies within the orange one, which would hide it.
    case 'flame':
      return (
        line(`M${at(-2, 8)}Q${at(16, 8)} ${at(22, -4)}`, dark, 7 * partS) +
        filled(
          `M${at(22, -4)}Q${at(14, -16)} ${at(24, -26)}Q${at(25, -18)} ${at(32, -16)}Q${at(38, -14)} ${at(36, -6)}Q${at(34, 2)} ${at(22, -4)}`,
          '#FF8A50',
        ) +
        filled(
          `M${at(24, -6)}Q${at(20, -14)} ${at(25, -19)}Q${at(26, -14)} ${at(30, -12)}Q${at(33, -8)} ${at(24, -6)}`,
          '#FFD97D',
        )
      )
    case 'fin':
      return filled(
        `M${at(-4, 6)}Q${at(22, 10)} ${at(26, -12)}Q${at(10, -10)} ${at(8, -18)}Q${at(0, -10)} ${at(-4, 6)}`,
        dark,
        ' opacity="0.85"',
      )
    case 'rainbow':
      // Stripes start 2.6 apart, less than their width of 4, so each covers the edge of the one
      // before. They end 5.6 apart in height and fan out: the first at (20, -8), the last at (32,
      // -30.4).
      return RAINBOW.map((colour, i) =>
        line(
          `M${at(-2, 8 - 2.6 * i)}Q${at(16 + 2 * i, 6 - 2.6 * i)} ${at(20 + 3 * i, -8 - 5.6 * i)}`,
          colour,
          4,
        ),
      ).join('')
    default:
      return ''
  }
}

/** The tail, and the x of the point it turns about (its y is the body line). */
export function tail(figure: Figure): { drawing: string; pivotX: number } {
  const { species, ghost, cards, shape, weightScale, bW, bY } = figure
  const kind = species.parts.tail
  const ball = kind === 'pom' || kind === 'puff'
  // A heavier body pushes the tail outwards by half of what it gains in width; balls also move
  // with their own size. With `bW` 60, `weightScale` 1.1 and a ball of `partS` 1 that is 3 - 5 =
  // -2, so the tail grows at x = 132 and turns about 128. Cards leave all of this out.
  const shift = cards ? 0 : (bW / 2) * (weightScale - 1) + (ball ? 5 * shape.partS - 10 : 0)
  const [x, y] = [100 + bW / 2 + 4 + shift, bY - 6]
  const at: At = (dx, dy) => path`${x + dx} ${y + dy}`
  // A ghost has no tail to draw, but still gets a pivot.
  return { drawing: ghost ? '' : tailDrawing(figure, at, x, y), pivotX: 100 + bW / 2 + shift }
}

const stop = (offset: number, colour: string, opacity = 1) =>
  `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${opacity}"/>`

/**
 * The margin widens the filter's area on all sides, as a blur is cut off at its edge: 40 means
 * from -40% on, 180% wide. `merged` lays the sharp shape over its blur as a glow; without it only
 * the blur is left.
 */
const soft = (id: string, deviation: number, margin: number, merged: boolean) =>
  `<filter id="${id}" x="-${margin}%" y="-${margin}%" width="${100 + 2 * margin}%" height="${100 + 2 * margin}%"><feGaussianBlur stdDeviation="${deviation}"${merged ? ' result="b"/><feMerge><feMergeNode in="b"/><feMergeNode in="SourceGraphic"/></feMerge>' : '/>'}</filter>`

/** A wing's places: the left one reaches to negative x, the right one is its mirror. */
type Side = (x: number, y: number) => string

/** Dream wings: a shimmer, a membrane with fine veins, and three sparks. */
function dreamWing({ u, pal }: Figure, at: Side, x: (value: number) => number): string {
  // `x` is needed beside `at` because circles and ellipses take their centre as single attributes.
  // The names given to `paint` must match the ids in `dreamPaint`.
  const paint = (name: string) => `url(#${u}-traumi${name})`
  const spark = (cx: number, cy: number, r: number) => `<circle cx="${x(cx)}" cy="${cy}" r="${r}"/>`
  return (
    `<ellipse cx="${x(-30)}" cy="-6" rx="34" ry="28" fill="${paint('wingglow')}" filter="${paint('wingblur')}"/>` +
    `<path d="M${at(0, 8)}C${at(-20, -24)} ${at(-50, -42)} ${at(-70, -32)}C${at(-78, -14)} ${at(-70, 8)} ${at(-55, 19)}C${at(-36, 26)} ${at(-14, 20)} ${at(0, 8)}Z" fill="${paint('wing2')}" opacity="0.4" filter="${paint('wingsoft')}"/>` +
    `<path d="M${at(0, 4)}C${at(-14, -20)} ${at(-38, -38)} ${at(-58, -30)}C${at(-62, -12)} ${at(-56, 4)} ${at(-46, 14)}C${at(-28, 20)} ${at(-10, 15)} ${at(0, 4)}Z" fill="${paint('wing1')}" stroke="${pal.light}" stroke-width="0.6" stroke-opacity="0.5" filter="${paint('wingsoft')}"/>` +
    `<path d="M${at(-1, 1)}C${at(-6, -6)} ${at(-13, -14)} ${at(-20, -19)}M${at(-2, 2)}C${at(-12, -4)} ${at(-26, -11)} ${at(-38, -13)}M${at(-3, 4)}C${at(-16, 4)} ${at(-34, 4)} ${at(-49, 1)}" stroke="${pal.light}" stroke-width="0.5" stroke-linecap="round" fill="none" opacity="0.45"/>` +
    `<g fill="${paint('wingspark')}">${spark(-57, -27, 2.4)}${spark(-44, 12, 1.6)}${spark(-24, -19, 1.3)}</g>`
  )
}

const dreamPaint = ({ u, pal: { dark, base, light, accent } }: Figure) =>
  `<defs><linearGradient id="${u}-traumiwing1" x1="0" y1="1" x2="0.8" y2="0">${stop(0, dark, 0.75)}${stop(0.55, base, 0.55)}${stop(1, light, 0.12)}</linearGradient><linearGradient id="${u}-traumiwing2" x1="0" y1="1" x2="0.7" y2="0.1">${stop(0, accent, 0.55)}${stop(0.6, accent, 0.22)}${stop(1, accent, 0)}</linearGradient><radialGradient id="${u}-traumiwingglow">${stop(0, light, 0.65)}${stop(1, light, 0)}</radialGradient><radialGradient id="${u}-traumiwingspark">${stop(0, '#FFFFFF')}${stop(0.45, accent, 0.85)}${stop(1, accent, 0)}</radialGradient>${soft(`${u}-traumiwingblur`, 3.2, 80, false)}${soft(`${u}-traumiwingsoft`, 0.6, 40, true)}</defs>`

/**
 * The tips of the fingers. The wing's outline and the claws in `clawWing` repeat these points as
 * plain numbers, so a tip can only be moved in all three places together.
 */
const FINGERS: [number, number][] = [
  [-52, -46],
  [-66, -36],
  [-68, -20],
  [-66, -4],
]

/** A large wing with finger struts and claws. */
function clawWing({ u, pal }: Figure, at: Side): string {
  const claw = (a: [number, number], b: [number, number], c: [number, number]) =>
    `M${at(...a)}L${at(...b)}L${at(...c)}Z`
  const roots: [number, number][] = [
    [-2, 2],
    [-4, 4],
    [-6, 6],
    [-8, 7],
  ]
  // Struts pair each finger with the root of the same index, so both lists need the same length.
  // The first runs from (-2, 2) by way of (-12.4, -21.32) and (-34.32, -38.88) to (-52, -46).
  const struts = FINGERS.map(([x, y], i) => {
    const [rx, ry] = roots[i]
    return `M${at(rx, ry)}C${at(rx + 0.2 * x, ry + 0.42 * y - 4)} ${at(0.66 * x, 0.78 * y - 3)} ${at(x, y)}`
  })
  return (
    `<path d="M${at(0, 4)}C${at(-10, -16)} ${at(-28, -38)} ${at(-52, -46)}C${at(-55, -40)} ${at(-60, -37)} ${at(-66, -36)}C${at(-64, -30)} ${at(-64, -25)} ${at(-68, -20)}C${at(-64, -15)} ${at(-63, -9)} ${at(-66, -4)}C${at(-61, -1)} ${at(-57, 3)} ${at(-56, 8)}C${at(-38, 6)} ${at(-16, 14)} ${at(0, 4)}Z" fill="url(#${u}-slWing)" stroke="#7CF2E8" stroke-width="0.7" stroke-opacity="0.7" filter="url(#${u}-slWingGlow)"/>` +
    `<path d="${struts.join('')}" stroke="${pal.dark}" stroke-width="1" stroke-linecap="round" fill="none" opacity="0.55"/>` +
    `<path d="${claw([-52, -46], [-63, -57], [-56, -47])}${claw([-66, -36], [-76, -42], [-70, -32])}${claw([-68, -20], [-79, -23], [-72, -15])}${claw([-66, -4], [-77, -4], [-70, 3])}" fill="#2A1030" stroke="#7CF2E8" stroke-width="0.6"/>`
  )
}

const clawPaint = ({ u, pal: { dark, base, light } }: Figure) =>
  `<defs><linearGradient id="${u}-slWing" x1="0" y1="1" x2="0.8" y2="0">${stop(0, dark)}${stop(0.7, base)}${stop(1, light, 0.85)}</linearGradient>${soft(`${u}-slWingGlow`, 0.9, 40, true)}</defs>`

/**
 * Both wings, each drawn about its own root at (0, 0); the left one reaches to negative x.
 * A wing must be one single element: that element flaps.
 */
export function wings(figure: Figure): { left: string; right: string } {
  const { u, id, species, pal } = figure
  const both = (draw: (at: Side, x: (value: number) => number) => string, paint = '') => {
    // `s` is 1 for the left wing and -1 for the right: an x of -20 becomes 20, and y stays.
    const wing = (s: number) => {
      const x = (value: number) => s * value
      return draw((a, b) => path`${x(a)} ${b}`, x)
    }
    // The paints are written once, into the left wing, and the right one refers to them by id, so
    // it needs the left one in the same page. The group makes one element of each wing; a `draw`
    // without `paint` has to bring its own.
    return paint
      ? { left: `<g>${paint}${wing(1)}</g>`, right: `<g>${wing(-1)}</g>` }
      : { left: wing(1), right: wing(-1) }
  }
  // The order decides: `traumi` gets dream wings whatever its species says, `schlupfi` gets claws
  // only if its wings aren't `stubby`.
  if (id === 'traumi') return both((at, x) => dreamWing(figure, at, x), dreamPaint(figure))
  if (species.parts.wings === 'stubby') {
    return both(
      at =>
        `<g><path d="M${at(0, 0)}Q${at(-24, -8)} ${at(-26, 12)}Q${at(-12, 22)} ${at(2, 10)}Z" fill="url(#${u}-bg)" stroke="${pal.dark}" stroke-width="1.4"/>` +
        `<path d="M${at(-4, 4)}Q${at(-13, 2)} ${at(-20, 8)}M${at(-3, 8)}Q${at(-11, 8)} ${at(-16, 13)}" fill="none" stroke="${pal.dark}" stroke-width="1.2" stroke-linecap="round"/></g>`,
    )
  }
  if (id === 'schlupfi') return both(at => clawWing(figure, at), clawPaint(figure))
  if (species.parts.wings === 'bat') {
    return both(
      at =>
        `<g><path d="M${at(0, 2)}Q${at(-16, -20)} ${at(-38, -16)}Q${at(-28, -8)} ${at(-30, 0)}Q${at(-20, -2)} ${at(-20, 6)}Q${at(-12, 2)} ${at(-6, 10)}Z" fill="${pal.dark}"/>` +
        `<path d="M${at(-3, 2)}Q${at(-16, -15)} ${at(-35, -14.6)}M${at(-4, 4)}Q${at(-16, -8)} ${at(-28.6, -1.4)}M${at(-5, 6)}Q${at(-12, -2)} ${at(-19, 4)}" fill="none" stroke="${pal.light}" stroke-width="1.2" stroke-linecap="round" opacity="0.4"/></g>`,
    )
  }
  return { left: '', right: '' }
}
