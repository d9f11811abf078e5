/*
 * Adds the glows, sparks and strokes that mark a species, as SVG text. The exported function looks
 * up the figure's id and draws when the asked place is the one the species is listed for. It hands
 * the drawing a brush, which turns shares of the body's size into pixels and names gradients and
 * filters after the figure's `u`. A drawing first defines its paints and then uses them by the
 * same short names, so a name must match in both places.
 */
import { d1 } from '../drawing'
import type { Figure } from './types'

/** Behind the body's outline, over the body, or over the ghost, which has no body. */
type MaterialPlace = 'back' | 'front' | 'ghost'

/**
 * Offset and opacity run from 0 to 1; a missing opacity means fully opaque.
 */
type Stop = [offset: number, colour: string, opacity?: number]

/** Draws with the body as its measure: x in body widths from the middle, y in body heights from the body line. */
function brush({ u, bW, bH, bY }: Figure) {
  // On a body 60 wide, -0.5 gives 70 and 0.5 gives 130.
  const x = (a: number) => d1(100 + a * bW)
  // Positive values lie below the body line, negative ones above it.
  const y = (b: number) => d1(bY + b * bH)
  // A length, without the offset of `x`. Radii and stroke widths go through here, which keeps
  // circles round whatever the body's proportions.
  const w = (a: number) => d1(a * bW)
  // The prefix keeps the paints of several pets on one page apart.
  const id = (name: string) => `${u}-${name}`
  const stops = (list: Stop[]) =>
    list
      .map(
        ([at, colour, opacity = 1]) =>
          `<stop offset="${at}" stop-color="${colour}" stop-opacity="${opacity}"/>`,
      )
      .join('')
  return {
    x,
    y,
    w,
    // For use as `fill` or `stroke`; the name must be one given to `radial` or `linear`.
    paint: (name: string) => `url(#${id(name)})`,
    // The numbers are shares of the painted shape's box, not of the body. A radius of 0.5 around
    // (0.5, 0.5) therefore ends exactly at the rim of a circle or ellipse.
    radial: (name: string, cx: number, cy: number, r: number, ...list: Stop[]) =>
      `<radialGradient id="${id(name)}" cx="${cx}" cy="${cy}" r="${r}">${stops(list)}</radialGradient>`,
    linear: (name: string, x1: number, y1: number, x2: number, y2: number, ...list: Stop[]) =>
      `<linearGradient id="${id(name)}" x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}">${stops(list)}</linearGradient>`,
    // The deviation is in body widths, so the softness grows with the pet. The margin is a
    // percentage of the shape's box and gives the blur room to spread.
    blur: (name: string, deviation: number, margin: number) =>
      `<filter id="${id(name)}" x="-${margin}%" y="-${margin}%" width="${100 + 2 * margin}%" height="${100 + 2 * margin}%"><feGaussianBlur stdDeviation="${w(deviation)}"/></filter>`,
    // Starts with a space, like `opacity`, because it is joined straight onto the attributes
    // before it.
    filter: (name: string) => ` filter="url(#${id(name)})"`,
    circle: (a: number, b: number, r: number) => `<circle cx="${x(a)}" cy="${y(b)}" r="${w(r)}"/>`,
    /** `ry` in body heights. */
    ellipse: (a: number, b: number, rx: number, ry: number, more = '') =>
      `<ellipse cx="${x(a)}" cy="${y(b)}" rx="${w(rx)}" ry="${d1(ry * bH)}"${more}/>`,
    /** An open line: its start, then for each bend the control point and the end. */
    stroke: (points: [number, number][], name: string, width: number, more = '') => {
      // After the start the points come in pairs, control then end, so their number must be odd:
      // five points make two bends. An even number would leave a control point without its end.
      const [start, ...rest] = points.map(([a, b]) => `${x(a)} ${y(b)}`)
      const bends = rest.map((point, i) => (i % 2 ? ` ${point}` : `Q${point}`)).join('')
      return `<path d="M${start}${bends}" fill="none" stroke="${name.startsWith('#') ? name : `url(#${id(name)})`}" stroke-width="${w(width)}" stroke-linecap="round"${more}/>`
    },
    // Corners in order around the shape; SVG closes it by itself.
    polygon: (points: [number, number][]) =>
      `<polygon points="${points.map(([a, b]) => `${x(a)},${y(b)}`).join(' ')}"/>`,
    // The shapes inherit the fill, but the gradient is fitted to the box of each one, so every
    // spark gets a full gradient of its own.
    group: (name: string, ...shapes: string[]) => `<g fill="url(#${id(name)})">${shapes.join('')}</g>`,
  }
}

/**
 * Derived from the function, so a new helper is known to the drawings without a second list.
 */
type Brush = ReturnType<typeof brush>
type Draw = (b: Brush, figure: Figure) => string

const defs = (...servers: string[]) => `<defs>${servers.join('')}</defs>`
/**
 * An attribute for the `more` argument of `ellipse` and `stroke`.
 */
const opacity = (value: number) => ` opacity="${value}"`
/** Some ellipses are measured by the body's whole height, which is 1.42 times the height above its line. */
const WHOLE = 1.42

/**
 * The aura is clear in the middle and strongest at 0.58 of its radius, which makes it a ring of
 * light instead of a disc. Its height, 0.6 of the whole body, comes to 0.852 body heights.
 */
const donni: Draw = (b, { pal: { accent } }) =>
  defs(
    b.radial('donniAura', 0.5, 0.46, 0.62, [0, accent, 0], [0.58, accent, 0.8], [1, accent, 0]),
    b.radial('donniSpark', 0.5, 0.5, 0.5, [0, '#FFF3D6', 0.95], [0.45, accent, 0.7], [1, accent, 0]),
    b.blur('donniBlur', 0.045, 60),
  ) +
  b.group('donniAura', b.ellipse(0, -0.29, 0.62, 0.6 * WHOLE, b.filter('donniBlur'))) +
  b.group('donniSpark', b.circle(0.5, -0.05, 0.03), b.circle(-0.45, 0.3, 0.023))

/**
 * A blurred core low in the body and two crisp four-sided facets, which fade from the upper left
 * to the lower right.
 */
const quarzi: Draw = (b, { pal: { accent } }) =>
  defs(
    b.radial('quarziCore', 0.5, 0.62, 0.46, [0, '#FFF3D0', 0.9], [0.55, accent, 0.55], [1, accent, 0]),
    b.linear('quarziFacet', 0, 0, 1, 1, [0, '#FFF6E0', 0.95], [1, accent, 0.1]),
    b.blur('quarziBlur', 0.05, 60),
  ) +
  b.group('quarziCore', b.ellipse(0, 0.32, 0.3, 0.26, b.filter('quarziBlur'))) +
  b.group(
    'quarziFacet',
    b.polygon([
      [-0.18, 0.08],
      [-0.14, 0.13],
      [-0.19, 0.16],
      [-0.22, 0.11],
    ]),
    b.polygon([
      [0.16, 0.3],
      [0.2, 0.34],
      [0.16, 0.38],
      [0.13, 0.34],
    ]),
  )

/**
 * Layers from back to front: a ring of mist around the whole figure, the bright core, then five
 * small stars of decreasing size.
 */
const traumi: Draw = (b, { pal: { accent, light } }) =>
  defs(
    b.radial('traumiCore', 0.5, 0.42, 0.55, [0, '#FFFBEF', 0.95], [0.5, accent, 0.55], [1, accent, 0]),
    b.radial('traumiMist', 0.5, 0.55, 0.65, [0, light, 0], [0.7, light, 0.35], [1, light, 0]),
    b.radial('traumiStar', 0.5, 0.5, 0.5, [0, '#FFFFFF'], [0.4, accent, 0.8], [1, accent, 0]),
    b.blur('traumiBlur', 0.04, 60),
  ) +
  b.group('traumiMist', b.ellipse(0, -0.35, 0.66, 0.74 * WHOLE, b.filter('traumiBlur'))) +
  b.group('traumiCore', b.ellipse(0, -0.2, 0.36, 0.4)) +
  b.group(
    'traumiStar',
    b.circle(-0.46, -0.55, 0.036),
    b.circle(0.5, -0.1, 0.03),
    b.circle(0.34, -0.62, 0.026),
    b.circle(-0.32, 0.12, 0.022),
    b.circle(0.1, -0.78, 0.02),
  )

/**
 * From back to front: the aura, a dark arch over the figure with a thinner glowing rift just
 * inside it, three motes and a pulsing disc low on the body.
 */
const schlupfi: Draw = (b, { pal: { accent, dark }, bW }) => {
  // Leaves the tag open: one caller closes it at once, the other puts an animation inside. Both
  // radii are in body widths, unlike in `ellipse`, where `ry` is in body heights.
  const disc = (more: string) =>
    `<ellipse cx="${b.x(0)}" cy="${b.y(0.18)}" rx="${b.w(0.36)}" ry="${b.w(0.13)}" ${more}`
  // The animated radius starts and ends at the disc's own 0.13 body widths and swells to 0.16
  // between. The negative `begin` below makes the pulse start partway through its cycle.
  const [low, high] = [d1(0.13 * bW), d1(0.16 * bW)]
  return (
    defs(
      b.radial('schlupfiAura', 0.5, 0.42, 0.6, [0, accent, 0], [0.6, accent, 0.55], [1, accent, 0]),
      b.linear('schlupfiRift', 0, 0, 1, 0, [0, '#7CF2E8', 0], [0.5, '#7CF2E8', 0.95], [1, '#7CF2E8', 0]),
      b.radial(
        'schlupfiMote',
        0.5,
        0.5,
        0.5,
        [0, '#E4D6FF', 0.95],
        [0.45, '#7CF2E8', 0.65],
        [1, '#7CF2E8', 0],
      ),
      b.blur('schlupfiBlur', 0.04, 70),
    ) +
    b.group('schlupfiAura', b.ellipse(0, -0.3, 0.58, 0.56 * WHOLE, b.filter('schlupfiBlur'))) +
    b.stroke(
      [
        [-0.52, -0.98],
        [0, -1.32],
        [0.52, -0.98],
      ],
      dark,
      0.05,
      opacity(0.85),
    ) +
    b.stroke(
      [
        [-0.46, -0.92],
        [0, -1.22],
        [0.46, -0.92],
      ],
      'schlupfiRift',
      0.016,
      b.filter('schlupfiBlur'),
    ) +
    b.group(
      'schlupfiMote',
      b.circle(-0.2, -1.05, 0.024),
      b.circle(0.3, -0.88, 0.018),
      b.circle(-0.44, 0.22, 0.016),
    ) +
    disc(`fill="${b.paint('schlupfiMote')}" opacity="0.5"/>`) +
    disc(
      `fill="none" stroke="${b.paint('schlupfiRift')}" stroke-width="${b.w(0.045)}"${b.filter('schlupfiBlur')}><animate attributeName="ry" values="${low};${high};${low}" dur="3.4s" begin="-1.1s" repeatCount="indefinite"/></ellipse>`,
    )
  )
}

/**
 * A blurred ember at the lower left with a crisp spark on either side of it; sparks and ember
 * share the species' blush colour.
 */
const grummel: Draw = (b, { pal: { blush } }) =>
  defs(
    b.radial('grummelEmber', 0.5, 0.5, 0.55, [0, '#FFD9B0', 0.95], [0.55, blush, 0.65], [1, blush, 0]),
    b.radial('grummelSpark', 0.5, 0.5, 0.5, [0, '#FFF0DC', 0.95], [0.45, blush, 0.75], [1, blush, 0]),
    b.blur('grummelBlur', 0.05, 70),
  ) +
  b.group('grummelEmber', b.ellipse(-0.26, 0.46, 0.2, 0.17, b.filter('grummelBlur'))) +
  b.group('grummelSpark', b.circle(-0.36, 0.3, 0.022), b.circle(-0.16, 0.52, 0.017))

/**
 * The larger swirl has five points: it bows to the right up to -1.36 and then to the left up to
 * -1.62, an S above the body line. The smaller one is a single bow on the other side. Their
 * gradient is clear at both ends, so the strokes fade in and out.
 */
const mopsi: Draw = (b, { pal: { blush } }) =>
  defs(
    b.radial('mopsiBlush', 0.5, 0.58, 0.48, [0, '#FFEDF0', 0.95], [0.5, blush, 0.6], [1, blush, 0]),
    b.linear('mopsiSwirl', 0, 1, 0.3, 0, [0, '#B8CCE8', 0], [0.55, '#B8CCE8', 0.9], [1, '#B8CCE8', 0]),
  ) +
  b.group('mopsiBlush', b.ellipse(0, 0.06, 0.44, 0.34)) +
  b.stroke(
    [
      [0.3, -1.02],
      [0.42, -1.2],
      [0.3, -1.36],
      [0.2, -1.48],
      [0.3, -1.62],
    ],
    'mopsiSwirl',
    0.035,
  ) +
  b.stroke(
    [
      [-0.38, -0.9],
      [-0.29, -1.04],
      [-0.38, -1.16],
    ],
    'mopsiSwirl',
    0.024,
  )

/**
 * Draws its squares by hand, because the brush has no helper for a turned shape.
 */
const zahni: Draw = (b, { pal: { blush, accent }, bW, bH, bY }) => {
  // `a` and `high` place the upper left corner before the turn; `side` is in body widths for both
  // edges, which keeps the piece square.
  const confetti = (a: number, high: number, side: number, turned: number) => {
    const [x, y, size] = [100 + a * bW, bY + high * bH, side * bW]
    // Turned about its own middle; without the centre SVG would turn it about the picture's origin
    // and carry it away. On a body 60 wide the larger piece starts at x 122.8, measures 5.4 and
    // turns about x 125.5.
    return `<rect x="${d1(x)}" y="${d1(y)}" width="${d1(size)}" height="${d1(size)}" rx="1" transform="rotate(${turned} ${d1(x + size / 2)} ${d1(y + size / 2)})"/>`
  }
  return (
    defs(
      b.radial('zahniEmber', 0.5, 0.5, 0.55, [0, '#FFE1A8', 0.95], [0.55, blush, 0.6], [1, blush, 0]),
      b.radial('zahniConfetti', 0.5, 0.5, 0.5, [0, '#FFF6D6', 0.95], [0.5, accent, 0.75], [1, accent, 0]),
      b.blur('zahniBlur', 0.035, 70),
    ) +
    b.group('zahniEmber', b.ellipse(0.2, -0.02, 0.24, 0.2, b.filter('zahniBlur'))) +
    b.group('zahniConfetti', confetti(0.38, -0.05, 0.09, 20), confetti(0.3, 0.1, 0.06, -35))
  )
}

/**
 * The sheen's gradient runs from the lower left to the upper right, the same way as its stroke, so
 * the gleam is strongest halfway and gone at both ends. The two bubbles float at the upper right.
 */
const glibbi: Draw = (b, { pal: { light } }) =>
  defs(
    b.radial('glibbiCore', 0.5, 0.46, 0.5, [0, '#F0FFFC', 0.98], [0.4, '#C8F5EC', 0.85], [1, '#C8F5EC', 0]),
    b.linear('glibbiSheen', 0.1, 1, 0.7, 0, [0, '#FFFFFF', 0], [0.55, '#FFFFFF', 0.55], [1, '#FFFFFF', 0]),
    b.radial('glibbiBubble', 0.5, 0.5, 0.5, [0, '#FFFFFF', 0.9], [0.6, light, 0.5], [1, light, 0]),
  ) +
  b.group('glibbiCore', b.ellipse(-0.1, 0.06, 0.34, 0.28)) +
  b.stroke(
    [
      [-0.3, 0.3],
      [-0.16, -0.2],
      [0.04, -0.36],
    ],
    'glibbiSheen',
    0.05,
  ) +
  b.group('glibbiBubble', b.circle(0.48, -0.55, 0.04), b.circle(0.38, -0.78, 0.026))

/**
 * No blur is needed: these gradients reach full transparency exactly at the rim of their shapes.
 */
const flauschi: Draw = (b, { pal: { accent } }) =>
  defs(
    b.radial('flauschiLift', 0.5, 0.5, 0.5, [0, '#EAF6FF', 0.9], [0.55, '#8FC7EE', 0.5], [1, '#8FC7EE', 0]),
    b.radial('flauschiPuff', 0.5, 0.5, 0.5, [0, '#FFFFFF', 0.95], [0.55, accent, 0.6], [1, accent, 0]),
  ) +
  b.group('flauschiLift', b.ellipse(-0.08, 0.44, 0.36, 0.14)) +
  b.group('flauschiPuff', b.circle(-0.34, 0.52, 0.052), b.circle(0.3, 0.58, 0.036))

/**
 * Three bows spread to the left from a spark, getting longer, thinner and fainter with distance.
 */
const wuschel: Draw = b => {
  // `near` is where both ends lie, `far` the control point, and 0.4 the height about which the bow
  // is symmetrical. The curve goes just halfway to its control: from -0.3 towards -0.37 it reaches
  // -0.335.
  const wave = (near: number, high: number, far: number, width: number, faint: number) =>
    b.stroke(
      [
        [near, 0.4 - high],
        [far, 0.4],
        [near, 0.4 + high],
      ],
      'wuschelWave',
      width,
      opacity(faint),
    )
  // The gradient runs from right to left, so the middle of a bow, its farthest part, is the
  // faintest.
  return (
    defs(
      b.linear('wuschelWave', 1, 0.5, 0, 0.5, [0, '#FFB74D', 0.9], [0.7, '#FFB74D', 0.4], [1, '#FFB74D', 0]),
      b.radial(
        'wuschelSpark',
        0.5,
        0.5,
        0.5,
        [0, '#FFF6DC', 0.95],
        [0.45, '#FFB74D', 0.75],
        [1, '#FFB74D', 0],
      ),
    ) +
    wave(-0.3, 0.08, -0.37, 0.022, 0.9) +
    wave(-0.36, 0.14, -0.48, 0.016, 0.6) +
    wave(-0.42, 0.2, -0.59, 0.012, 0.35) +
    b.group('wuschelSpark', b.circle(-0.27, 0.4, 0.028))
  )
}

/**
 * Three rings around one spark, like a signal spreading out. The centre (0.22, 0.26) stands in
 * both the rings and the spark, so move them together.
 */
const kraxx: Draw = b => {
  // Paints its outline itself and is not put into a `group`; the larger the ring, the thinner and
  // fainter it is drawn.
  const ring = (rx: number, ry: number, width: number, faint: number) =>
    b.ellipse(
      0.22,
      0.26,
      rx,
      ry,
      ` fill="none" stroke="${b.paint('kraxxPing')}" stroke-width="${b.w(width)}"${opacity(faint)}`,
    )
  return (
    defs(
      b.linear(
        'kraxxPing',
        0.2,
        1,
        0.9,
        0,
        [0, '#7DEBD4', 0.9],
        [0.6, '#4FC7B0', 0.55],
        [1, '#4FC7B0', 0.15],
      ),
      b.radial('kraxxSpark', 0.5, 0.5, 0.5, [0, '#F0FFFC', 0.95], [0.45, '#7DEBD4', 0.85], [1, '#7DEBD4', 0]),
    ) +
    ring(0.09, 0.07, 0.018, 0.9) +
    ring(0.15, 0.12, 0.013, 0.55) +
    ring(0.22, 0.18, 0.009, 0.3) +
    b.group('kraxxSpark', b.circle(0.22, 0.26, 0.024))
  )
}

/**
 * Built like `grummel`, with a blurred glow at the lower left and two crisp sparks within or
 * beside it, but in fixed colours instead of the palette's.
 */
const funki: Draw = b =>
  defs(
    b.radial('funkiGlim', 0.5, 0.5, 0.55, [0, '#F0EBFF', 0.95], [0.5, '#A8B8F0', 0.6], [1, '#A8B8F0', 0]),
    b.radial('funkiFunk', 0.5, 0.5, 0.5, [0, '#FFFFFF', 0.95], [0.45, '#8FA0E8', 0.8], [1, '#8FA0E8', 0]),
    b.blur('funkiBlur', 0.03, 70),
  ) +
  b.group('funkiGlim', b.ellipse(-0.3, 0.44, 0.18, 0.14, b.filter('funkiBlur'))) +
  b.group('funkiFunk', b.circle(-0.36, 0.34, 0.024), b.circle(-0.2, 0.5, 0.016))

/**
 * A blurred gleam sweeps along the lower body from left to right. It sags towards its control
 * point at (-0.08, 0.48) without touching it, and two motes lie above.
 */
const luni: Draw = b =>
  defs(
    b.linear('luniGleam', 0.15, 1, 0.75, 0, [0, '#FFE9B8', 0], [0.5, '#FFE9B8', 0.75], [1, '#FFF6DC', 0]),
    b.radial('luniGlim', 0.5, 0.5, 0.5, [0, '#FFF9E8', 0.95], [0.5, '#FFE9B8', 0.65], [1, '#FFE9B8', 0]),
    b.blur('luniBlur', 0.02, 60),
  ) +
  b.stroke(
    [
      [-0.32, 0.38],
      [-0.08, 0.48],
      [0.14, 0.22],
    ],
    'luniGleam',
    0.06,
    b.filter('luniBlur'),
  ) +
  b.group('luniGlim', b.circle(-0.3, 0.3, 0.024), b.circle(-0.1, 0.14, 0.017))

/**
 * The steam rises from the lower right and bows outwards; its gradient goes upwards too and is
 * clear at both ends. Two drops lie below its foot.
 */
const vulki: Draw = b =>
  defs(
    b.linear('vulkiSteam', 0.2, 1, 0.75, 0, [0, '#BFEFEA', 0], [0.5, '#BFEFEA', 0.85], [1, '#E8FFFC', 0]),
    b.radial('vulkiDrop', 0.5, 0.5, 0.5, [0, '#F0FFFD', 0.95], [0.55, '#8FE0D6', 0.75], [1, '#8FE0D6', 0]),
    b.blur('vulkiBlur', 0.035, 70),
  ) +
  b.stroke(
    [
      [0.3, 0.44],
      [0.4, 0.3],
      [0.32, 0.16],
    ],
    'vulkiSteam',
    0.05,
    b.filter('vulkiBlur'),
  ) +
  b.group('vulkiDrop', b.circle(0.22, 0.5, 0.026), b.circle(0.32, 0.56, 0.018))

/**
 * Light falls through a shard: the crisp shard at the top, a coloured ray from its lower edge, and
 * a blurred pool where the ray ends. The three are placed by hand, so moving one breaks the line.
 * Ray and pool share one gradient, fitted to the box of each, and so both show the full range of
 * colours.
 */
const prisma: Draw = (b, { pal: { accent } }) =>
  defs(
    b.linear(
      'prismaSpectrum',
      0,
      0.1,
      1,
      0.7,
      [0, '#FF9AA2', 0.85],
      [0.25, '#FFD97D', 0.85],
      [0.5, '#A8E6CF', 0.8],
      [0.75, '#9AD0EC', 0.8],
      [1, accent, 0.75],
    ),
    b.radial('prismaShard', 0.5, 0.5, 0.5, [0, '#FFFFFF', 0.98], [0.55, accent, 0.75], [1, accent, 0]),
    b.blur('prismaBlur', 0.03, 70),
  ) +
  b.group(
    'prismaShard',
    b.polygon([
      [0.32, 0.16],
      [0.37, 0.24],
      [0.3, 0.27],
      [0.27, 0.2],
    ]),
  ) +
  b.stroke(
    [
      [0.32, 0.24],
      [0.34, 0.38],
      [0.38, 0.48],
    ],
    'prismaSpectrum',
    0.03,
    opacity(0.85),
  ) +
  b.group('prismaSpectrum', b.ellipse(0.36, 0.54, 0.2, 0.08, b.filter('prismaBlur')))

/**
 * One nebula paint serves a large blurred cloud, a winding stroke and a small cloud on the other
 * side. The last two are held back by their opacity, and the ember lies on top of them all.
 */
const nyx: Draw = b =>
  defs(
    b.radial('nyxNebula', 0.45, 0.45, 0.55, [0, '#B8FFF2', 0.9], [0.5, '#2FA8B8', 0.55], [1, '#2FA8B8', 0]),
    b.radial('nyxEmber', 0.5, 0.5, 0.5, [0, '#FFEFC2', 0.95], [0.45, '#F5A623', 0.7], [1, '#F5A623', 0]),
    b.blur('nyxBlur', 0.045, 70),
  ) +
  b.group('nyxNebula', b.ellipse(-0.14, 0.16, 0.34, 0.22, b.filter('nyxBlur'))) +
  b.stroke(
    [
      [-0.32, 0.1],
      [-0.16, 0.24],
      [-0.26, 0.4],
      [-0.36, 0.52],
      [-0.24, 0.64],
    ],
    'nyxNebula',
    0.03,
    opacity(0.8),
  ) +
  b.group('nyxNebula', b.ellipse(0.24, 0.34, 0.14, 0.09, opacity(0.7))) +
  b.group('nyxEmber', b.circle(-0.1, 0.2, 0.026))

/**
 * The wisp is strongest at its top and fades downwards to nothing. Its five points make two bends,
 * to the left and then to the right. Its measures are still those of `bW`, `bH` and `bY`, although
 * it lies on the ghost.
 */
const boo: Draw = b =>
  defs(
    b.linear('booWisp', 0.3, 0, 0.65, 1, [0, '#BFFCE8', 0.85], [0.55, '#6FDCC0', 0.45], [1, '#6FDCC0', 0]),
    b.radial('booMote', 0.5, 0.5, 0.5, [0, '#F0FFFA', 0.95], [0.5, '#6FDCC0', 0.7], [1, '#6FDCC0', 0]),
  ) +
  b.stroke(
    [
      [-0.22, 0.02],
      [-0.36, 0.14],
      [-0.24, 0.24],
      [-0.14, 0.34],
      [-0.3, 0.48],
    ],
    'booWisp',
    0.03,
  ) +
  b.group('booMote', b.circle(0.3, 0.1, 0.026), b.circle(0.2, 0.24, 0.017))

/** The glow, sparks and strokes by which each species is known, and where they belong. */
const MATERIALS: Record<string, [MaterialPlace, Draw]> = {
  donni: ['back', donni],
  quarzi: ['back', quarzi],
  traumi: ['back', traumi],
  schlupfi: ['back', schlupfi],
  grummel: ['front', grummel],
  mopsi: ['front', mopsi],
  zahni: ['front', zahni],
  glibbi: ['front', glibbi],
  flauschi: ['front', flauschi],
  wuschel: ['front', wuschel],
  kraxx: ['front', kraxx],
  funki: ['front', funki],
  luni: ['front', luni],
  vulki: ['front', vulki],
  prisma: ['front', prisma],
  nyx: ['front', nyx],
  boo: ['ghost', boo],
}

/** The material of the figure's species, when it is drawn at this place. */
export function material(figure: Figure, place: MaterialPlace): string {
  // Checks own entries, so that an id such as `constructor` does not pick up something inherited
  // by the table's object.
  const found = Object.hasOwn(MATERIALS, figure.id) ? MATERIALS[figure.id] : undefined
  // An unlisted species, or one listed for another place, gives an empty string. A caller can
  // therefore ask at each place without knowing the species.
  return found?.[0] === place ? found[1](brush(figure), figure) : ''
}
