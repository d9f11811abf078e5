/*
 * Paints single pieces of a garden, a fence, a hedge, a lamp and stepping stones, at places the
 * caller gives. Most take the picture itself; the hedge takes an open batch of touches, so that
 * several hedges can share one. The stones need a list of points, and the last function can make
 * such a list. Sizes and tones are varied with the random generator of what is passed in, so the
 * same call gives another shape elsewhere in a picture.
 */
import {
  type Box,
  beam,
  clamp,
  footGrass,
  inSnow,
  lerp,
  type Picture,
  type Point,
  puff,
  type Ramp,
  shadow,
  type Touches,
  wood,
} from '../../kit'

interface Fence {
  ramp?: Ramp
  high?: number
  /**
   * From the middle of one picket to the next. A picket is 0.6 of it wide, so 25 gives 15 of wood
   * and 10 of air. It must be above zero, or the loop over the pickets does not end.
   */
  gap?: number
  /** Snow or moss on the tops of the posts. */
  cap?: string
  tone?: number
}

/** A garden fence along a line: two rails and uneven pickets. */
export function fence(p: Picture, from: number, to: number, at: (x: number) => number, options: Fence = {}) {
  const { ramp = wood, high = 74, gap = 26, tone = 0.6 } = options
  // Snow wins over the caller's cap and also covers fences that have none.
  const cap = inSnow() ? '#f4f6f5' : options.cap
  const { random } = p
  // The rails run straight between the two ends, while each picket asks for its own height, so the
  // line should be nearly straight.
  for (const v of [0.36, 0.74])
    beam(p, [from, at(from) - high * v], [to, at(to) - high * v], high * 0.1, { ramp, tone: tone - 0.12 })
  for (let x = from; x <= to; x += gap) {
    const y = at(x)
    const top = y - high * random.between(0.94, 1.06)
    const lean = random.wobble(2)
    const half = gap * 0.3
    // The lean moves only the shoulders and the tip; the foot stays in place, 3 below the line so
    // that it sinks into the ground.
    const shape = `M${x - half} ${y + 3}L${x - half + lean} ${top + half}L${x + lean} ${top}L${x + half + lean} ${top + half}L${x + half} ${y + 3}Z`
    p.fill(shape, ramp(tone - 0.3), { move: [2, 1.5] })
    p.fill(shape, ramp(tone + random.wobble(0.07)))
    p.line(`M${x - half + lean + 1.5} ${top + half + 3}L${x - half + 1.5} ${y}`, ramp(tone + 0.3), 2, {
      opacity: 0.7,
    })
    if (cap)
      p.fill(
        `M${x - half + lean - 2} ${top + half + 3}Q${x + lean} ${top - half * 1.3} ${x + half + lean + 2} ${top + half + 3}Z`,
        cap,
      )
  }
}

/** A hedge that fills a box, cut round at its top. */
export function hedge(
  t: Touches,
  [x, y, w, h]: Box,
  ramp: Ramp,
  options: { depth?: number; leaf?: number } = {},
) {
  const { depth = 0, leaf = 8 } = options
  const { random } = t
  const r = h * 0.42
  const within = [x + w / 2, y + h * 0.45, w * 0.72, h * 0.9] as const
  // From the bottom row to the top, with depths 2, 2.99 and 3.98 above the given one. Hedges in
  // one batch need depths further apart than that to stay separate.
  for (let row = 0; row < 3; row++)
    for (let px = x + r * 0.6; px < x + w - r * 0.4; px += r * 0.8)
      puff(t, px + random.wobble(r * 0.2), y + h * (0.82 - row * 0.28), r * random.between(0.75, 1), {
        ramp,
        leaf,
        depth: depth + 2 - row * 0.01 + row,
        within,
        caps: 0.08,
      })
}

/** A round lamp that glows a little, hanging on its cord. */
export function lamp(p: Picture, x: number, top: number, y: number, r: number, colour = '#ffe3a1') {
  // The cord ends at the top of the ball. Its width does not fall below 1.4: a radius of 9 would
  // give 1.08.
  p.line(`M${x} ${top}V${y - r}`, '#6f5a50', Math.max(1.4, r * 0.12))
  p.glow(x, y, r * 4, r * 4, colour, 0.3)
  p.fill(
    `M${x - r} ${y}a${r} ${r} 0 1 1 ${2 * r} 0a${r} ${r} 0 1 1 ${-2 * r} 0`,
    p.ball([
      [0, '#fffdf0'],
      [0.6, colour],
      [1, '#d9a35e'],
    ]),
  )
}

/** Flat stones from the near edge to the garden's middle. */
export function steps(p: Picture, course: readonly Point[], ramp: Ramp, grass: Ramp, wide = 60) {
  course.forEach(([x, y], i) => {
    // Stones shrink with distance: 0.45 of full size at y = 700 and above, 0.725 at 1100, full
    // size from 1500 down.
    const k = lerp(0.45, 1, clamp((y - 700) / 800, 0, 1))
    const [rx, ry] = [wide * k * p.random.between(0.9, 1.1), wide * k * 0.36]
    shadow(p, x + 4, y + ry * 0.4, rx * 1.05, ry, { opacity: 0.3 })
    p.fill(
      `M${x - rx} ${y}Q${x - rx * 0.9} ${y - ry} ${x} ${y - ry}T${x + rx} ${y}Q${x + rx * 0.8} ${y + ry} ${x} ${y + ry}T${x - rx} ${y}Z`,
      ramp(0.4),
    )
    // The lighter face lies a little higher than the dark stone and ends sooner below, so a dark
    // edge remains as its thickness. The tone changes in turns of three.
    p.fill(
      `M${x - rx * 0.94} ${y - 3}Q${x - rx * 0.8} ${y - ry} ${x} ${y - ry - 2}T${x + rx * 0.94} ${y - 3}Q${x + rx * 0.7} ${y + ry * 0.7} ${x} ${y + ry * 0.7}T${x - rx * 0.94} ${y - 3}Z`,
      ramp(0.72 + (i % 3) * 0.05),
    )
    p.touches(t => footGrass(t, x, y + ry * 0.8, rx * 0.9, { ramp: grass, height: 9 * k + 4 }))
  })
}

/**
 * Needs a count of at least 2, since one point would divide zero by zero. The power of 0.8 sets
 * the points closer towards the end: halfway along, y has already gone 57 percent of its way. The
 * bow pushes the middle sideways and leaves both ends where they are.
 */
export const courseTo = (x0: number, y0: number, x1: number, y1: number, count: number, bow = 0): Point[] =>
  Array.from({ length: count }, (_, i) => {
    const u = i / (count - 1)
    return [lerp(x0, x1, u) + Math.sin(u * Math.PI) * bow, lerp(y0, y1, u ** 0.8)]
  })
