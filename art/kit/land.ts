/*
 * Paints the landscape parts of a backdrop, from sky and clouds down to hills, water, roads,
 * stones and a closing paper texture, as SVG markup added to a `Picture`. A later call covers an
 * earlier one, so callers work from far to near and finish with `paper`. Most painters lay a
 * smooth gradient shape first and then scatter brush touches over it, often clipped to that shape.
 * The random numbers come from the picture's one seeded stream, so one more or one fewer draw
 * changes everything painted after it. Helpers such as `land`, `laden` and `inSnow` switch colours
 * for snowy scenes.
 */
import { clamp, lerp } from '../../src/core/numbers'
import { mix, type Ramp } from './colour'
import { tuft } from './foliage'
import { aqua, snow, stone, worlds } from './palettes'
import { at, blob, dab, n, type Point, smooth, stroke } from './paths'
import type { Picture, Stop, Touches } from './picture'
import { drift, noise } from './random'
import { inSnow, laden, land, overcast, shaded, trodden } from './snow'

const WHITE = ['#fffcf1', '#fbf6e8', '#e9eeea', '#cfdfe3'] as const

/** The sky of a world down to `horizon` (a height in pixels); paint it first. */
export function sky(p: Picture, world: { sky: readonly string[] }, horizon: number): void {
  // The gradient spans the whole picture height, so its stops are shrunk to end at the horizon.
  // With a horizon of 600 in a height of 1000 they fall at 0, 0.24, 0.444 and 0.6, and the last
  // colour fills the rest. Four colours are read, so a sky needs at least four.
  const end = horizon / p.height
  const colours = overcast(world.sky)
  p.wash(p.linear([0, 0.4, 0.74, 1].map((stop, i): Stop => [Number((stop * end).toFixed(3)), colours[i]])))
  if (inSnow()) blanketOfClouds(p, horizon, colours)
}

/** Long heavy layers of cloud, one behind the other, closer and paler towards the horizon. */
function blanketOfClouds(p: Picture, horizon: number, colours: readonly string[]): void {
  // `down` runs from 0 to about 0.9 and never reaches 1. It drives position, thickness, wave
  // length and colour together, so the layers get thinner and more tightly waved as they near the
  // horizon.
  for (let i = 0; i < 8; i++) {
    const down = (i / 8) ** 0.8
    const [y, thick] = [lerp(0.1, 0.92, down) * horizon, lerp(0.13, 0.045, down) * horizon]
    const wide = lerp(330, 150, down)
    const foot: Point[] = []
    // The foot line starts and ends 60 pixels outside the picture, which keeps the blurred side
    // edges out of sight.
    for (let x = -60; x <= p.width + 60; x += 30)
      foot.push([x, y + thick * (noise(x / wide, i * 3.1, 5) + 0.4 * noise(x / (wide * 0.34), i, 8))])
    const top = y - 2.6 * thick
    const shape = `${smooth(foot)}L${p.width + 60} ${top}L-60 ${top}Z`
    // Fully transparent at the top of the shape and densest at the foot, so the straight upper
    // edge never shows and just the wavy foot reads as cloud.
    const layer = (colour: string, opacity: number) =>
      p.linear(
        [
          [0, colour, 0],
          [1, colour, opacity],
        ],
        [0, top],
        [0, y + thick],
      )
    // Picks one of the four sky colours by height: layer 4 has `down` near 0.57, which gives index
    // 2.
    const colour = colours[Math.round(down * 3)]
    // The bluish copy goes first and slightly lower; the pale one then covers it except for a soft
    // shadow along the foot.
    p.fill(shape, layer(mix(colour, '#64799e', 0.5), lerp(0.62, 0.3, down)), {
      blur: 7,
      move: [0, thick * 0.18],
    })
    p.fill(shape, layer(mix(colour, '#eef0ef', 0.42), 0.6), { blur: 4 })
  }
}

interface Cloud {
  opacity?: number
  /** Lit, light, shaded, deepest. */
  colours?: readonly string[]
  /** Where its highest heap stands, 0 to 1. */
  peak?: number
  /**
   * Number of humps, spread between 18% and 82% of the width.
   */
  heaps?: number
}

/** A bank of crisp round heaps standing on (x, y), `w` wide, `h` high; its foot melts away. */
export function cloud(p: Picture, x: number, y: number, w: number, h: number, options: Cloud = {}): void {
  const { opacity = 0.9, peak = 0.5, heaps = 3 } = options
  const colours = laden(options.colours ?? WHITE)
  const { random } = p
  // Height of the cloud's outline at `u` (0 to 1 across the width), as a share of `h`. It is the
  // highest of a low dome and one bell curve per heap, and heaps lose height with distance from
  // `peak`. With three heaps and a peak of 0.5 the middles lie near 0.18, 0.5 and 0.82, so the
  // outer two reach about 0.6. `u` must stay within 0 to 1, as the root of a negative sine is NaN.
  const profile = (u: number) => {
    let high = 0.26 * Math.sin(u * Math.PI) ** 0.5
    for (let i = 0; i < heaps; i++) {
      // A single heap takes the middle, because `i / (heaps - 1)` would be 0 / 0.
      const middle = lerp(0.18, 0.82, heaps > 1 ? i / (heaps - 1) : 0.5) + noise(i, x) * 0.08
      high = Math.max(high, (1 - Math.abs(middle - peak) * 1.25) * Math.exp(-(((u - middle) / 0.15) ** 2)))
    }
    return high
  }

  const balls: Array<[x: number, y: number, r: number]> = []
  const count = Math.round(14 + w / 14)
  for (let i = 0; i < count; i++) {
    const u = (i + 0.5) / count
    const top = profile(u) * h
    // Radius follows the local height but is held between 0.1 and 0.34 of `h` before the random
    // factor. The centre then sits one radius below the outline, so the ball's top touches it.
    const r = Math.min(h * 0.34, Math.max(h * 0.1, top * 0.36)) * random.between(0.8, 1.2)
    balls.push([x + (u - 0.5) * w, y - top + r, r])
    // Tall columns are filled downwards so that no hole opens under the top ball. For a top of 0.9
    // `h` and a radius of 0.324 `h` the limit is about 3.1, which adds three balls.
    if (top > h * 0.34)
      for (let k = 1; k < top / (r * 0.9); k++)
        balls.push([
          x + (u - 0.5) * w * 0.94 + random.wobble(r * 0.5),
          y - top + r + k * r * 0.85,
          r * random.between(0.9, 1.35),
        ])
  }
  // Walks over a copy because the loop appends to `balls`; on the live array the new small puffs
  // would be visited as well.
  for (const [bx, by, r] of [...balls])
    if (r > h * 0.16)
      for (let k = 0; k < 5; k++) {
        // Around straight up, since y grows downwards; the puffs sit on the upper rim of their
        // ball.
        const angle = -Math.PI / 2 + random.wobble(1.5)
        balls.push([
          bx + Math.cos(angle) * r * 1.12,
          by + Math.sin(angle) * r * 0.92,
          r * random.between(0.24, 0.46),
        ])
      }
  // Higher balls are painted first and lower ones overlap them. Subtracting part of the radius
  // sends big balls further back than small ones at the same height.
  balls.sort((a, b) => a[1] - a[2] * 0.4 - b[1] + b[2] * 0.4)

  const paint = p.ball([0, 0.42, 0.74, 1].map((stop, i): Stop => [stop, colours[i]]))
  // White shows and black hides: the cloud is solid down to about 0.38 `h` above its foot line and
  // gone just below that line.
  const mask = p.linear(
    [
      [0, '#fff'],
      [0.55, '#fff'],
      [0.95, '#000'],
    ],
    [0, y - h],
    [0, y + h * 0.12],
  )
  // Opacity belongs to the whole group. Set on each ellipse, it would let overlapping balls show
  // through one another.
  p.group({ mask, opacity }, () => {
    for (const [bx, by, r] of balls)
      if (by < y + h * 0.1)
        p.add(`<ellipse cx="${n(bx)}" cy="${n(by)}" rx="${n(r * 1.18)}" ry="${n(r)}" fill="${paint}"/>`)
  })
}

/** A high thin cloud: a bundle of long pale touches without an outline. */
export function wisp(p: Picture, x: number, y: number, w: number, opacity = 0.5, colour = '#fffaf0'): void {
  const { random } = p
  let path = ''
  // Touches shorten with distance from the middle axis, which tapers the bundle, and those further
  // out sideways sit slightly higher. They are joined into one path so that overlaps do not add up
  // their opacity.
  for (let i = 0; i < 34; i++) {
    const v = random.wobble(0.5)
    const px = x + random.wobble(w * 0.42)
    const length = w * random.between(0.15, 0.5) * (1 - Math.abs(v))
    path += stroke(
      px,
      y + v * w * 0.09 - Math.abs(px - x) * 0.02,
      -0.04 + random.wobble(0.05),
      length,
      w * random.between(0.012, 0.03),
    )
  }
  p.fill(path, colour, { opacity, blur: 2 })
}

export interface Hill {
  /** Tone at the crest and at the foot. */
  top?: number
  foot?: number
  /** How far down from the crest the tones run. */
  depth?: number
  /**
   * Number of brush touches, whatever the width of the picture.
   */
  dabs?: number
  /** Length and width of one brush touch. */
  touch?: Point
  /** How much the tones drift. */
  amount?: number
  /**
   * Shifts the tone pattern from `drift`; where the touches land depends on the picture's own
   * random stream.
   */
  seed?: number
}

/** A swell of land from its ridge down to the picture's foot; brush touches follow the slope. */
export function hill(p: Picture, ground: Ramp, ridge: (x: number) => number, options: Hill = {}): void {
  const ramp = land(ground)
  const {
    top = 0.62,
    foot = 0.4,
    depth = 220,
    dabs = 500,
    touch = [26, 5],
    amount = 0.16,
    seed = 1,
  } = options
  const { random, width, height } = p
  const line: Point[] = []
  // `ridge` must also answer for x outside the picture: from -24 to `width` + 24 here, and up to
  // 28 pixels beyond the edges in the slope below.
  for (let x = -24; x <= width + 24; x += 24) line.push([x, ridge(x)])
  const crest = Math.min(...line.map(([, y]) => y))
  const shape = `${smooth(line)}L${width + 24} ${height}L-24 ${height}Z`
  p.fill(
    shape,
    p.linear(
      [
        [0, ramp(top)],
        [1, ramp(foot)],
      ],
      [0, crest],
      [0, crest + depth],
    ),
  )
  p.touches(
    t => {
      for (let i = 0; i < dabs; i++) {
        const x = random.between(-20, width + 20)
        const y = ridge(x)
        // The power crowds touches towards the crest: a draw of 0.5 lands at 0.38 of `depth`,
        // about 83 of 220 pixels.
        const down = random() ** 1.4 * depth
        const far = down / depth
        // Measured over 16 pixels of ridge and faded to level at full depth, so touches hug the
        // crest's line and lie flat further down.
        const slope = Math.atan2(ridge(x + 8) - ridge(x - 8), 16) * (1 - far)
        const tone =
          lerp(top, foot, far) +
          drift(x / 120, (y + down) / 42, seed) * amount +
          random.wobble(0.03) +
          Math.sin(slope) * 0.12
        // Touches grow from 0.6 to 1.5 times their size on the way down, which makes the foot look
        // nearer.
        const size = 0.6 + far * 0.9
        const length = touch[0] * random.between(0.6, 1.5) * size
        t.add(
          1,
          ramp(tone),
          dab(
            x - length / 2,
            y + down + touch[1] * 0.4,
            slope + random.wobble(0.05),
            length,
            touch[1] * random.between(0.6, 1.2) * size,
          ),
        )
      }
    },
    { opacity: 0.55, clip: shape },
  )
}

interface Lawn {
  ramp?: Ramp
  count?: number
  size?: number
  /** An ellipse that stays plain, for the pet: centre and radii. */
  calm?: readonly [x: number, y: number, rx: number, ry: number]
  /** Where nothing grows. */
  skip?: (x: number, y: number) => boolean
}

/** Patches of grass between two heights, growing with nearness. */
export function lawn(p: Picture, top: number, bottom: number, options: Lawn = {}): void {
  const { ramp = worlds.meadow.ground, count = 200, size = 1, calm, skip } = options
  const { random } = p
  p.touches(
    t => {
      for (let i = 0; i < count; i++) {
        // A power below 1 favours the lower, nearer end: 0.5 becomes 0.57.
        const near = random() ** 0.8
        const y = lerp(top, bottom, near)
        const x = random.between(0, p.width)
        if (calm) {
          // A bell that is 1 at the centre and about 0.37 on the ellipse's rim. With the factor
          // 1.15 every patch within roughly 0.37 of the radii is dropped, and about 42% on the
          // rim. Patch centres are tested, not single tufts, so a few tufts can still stray in.
          const inside = Math.exp(-(((x - calm[0]) / calm[2]) ** 2) - ((y - calm[1]) / calm[3]) ** 2)
          if (random() < inside * 1.15) continue
        }
        const h = lerp(7, 24, near) * size
        const tone = 0.36 + drift(x / 150, y / 70, 21) * 0.5
        // `k` starts as a fraction, so 3.4 gives four tufts.
        for (let k = random.between(3, 9); k > 0; k--) {
          const px = x + random.wobble(h * 2.6)
          const py = y + random.wobble(h * 0.5)
          // Tested for each tuft rather than each patch, so a patch beside a path is trimmed
          // instead of lost or spilling over.
          if (skip?.(px, py)) continue
          tuft(t, px, py, h * random.between(0.6, 1.1), {
            ramp,
            tone: tone + random.between(0, 0.28),
            depth: py,
          })
        }
      }
    },
    { opacity: 0.7 },
  )
}

/** Points of a path from near to far, each with its half width. */
export type Way = ReadonlyArray<readonly [x: number, y: number, half: number]>

/**
 * Position and half width at `t` (0 to 1) on a Catmull-Rom curve through the points. Each segment
 * gets an equal share of `t` whatever its length: with four points, 0.5 lies midway between the
 * second and third. The way needs at least two points.
 */
function along(way: Way, t: number): [number, number, number] {
  const last = way.length - 1
  // Capped so that `t` = 1 gives the end of the last segment instead of reading past the array.
  const i = Math.min(last - 1, Math.floor(t * last))
  const u = t * last - i
  const value = (k: 0 | 1 | 2) => {
    // At either end the missing neighbour is replaced by the end point itself.
    const [a, b, c, d] = [way[Math.max(0, i - 1)][k], way[i][k], way[i + 1][k], way[Math.min(last, i + 2)][k]]
    return (
      0.5 * (2 * b + (c - a) * u + (2 * a - 5 * b + 4 * c - d) * u * u + (3 * b - a - 3 * c + d) * u * u * u)
    )
  }
  return [value(0), value(1), value(2)]
}

interface Road {
  earth?: Ramp
  /** What grows (or lies) at its edges. */
  ground?: Ramp
  /** `grass` bites into the edges, `soft` lets sand or cloud run in, `snow` lays a lit rim. */
  edge?: 'grass' | 'soft' | 'snow'
}

/** A trodden path: earth in fine dabs, pebbles, and edges that the ground bites into. */
export function road(p: Picture, way: Way, options: Road = {}): void {
  const { edge = 'grass' } = options
  const earth = trodden(options.earth ?? worlds.meadow.earth)
  const ground = land(options.ground ?? worlds.meadow.ground)
  const { random } = p
  // Depends on the step and the side but not on `k`, so outlines of different widths share the
  // same wobbles and stay parallel.
  const wavy = (i: number, side: number) => 1 + noise(i * 0.8, side < 0 ? 1 : 5) * 0.13
  // One edge of the road, from step `from` to step `to` of 26, at `k` times the half width. The
  // offset is purely sideways, so widths are measured along x even where the way bends.
  const bank = (k: number, side: number, from = 0, to = 26): Point[] =>
    Array.from({ length: to - from + 1 }, (_, j) => {
      const [x, y, half] = along(way, (from + j) / 26)
      return [x + side * half * k * wavy(from + j, side), y]
    })
  // Down the left bank and back up the right one, which makes a single closed outline.
  const shape = (k: number) => smooth([...bank(k, -1), ...bank(k, 1).reverse()], true)

  p.fill(shape(1.1), ground(0.42), { opacity: 0.45, blur: 4 })
  p.fill(shape(0.96), earth(0.52), { opacity: 0.9, blur: 1.5 })
  p.touches(
    t => {
      for (let i = 0; i < 900; i++) {
        const [x, y, half] = along(way, random())
        const u = random.between(-1, 1)
        // The cosine leaves the middle and both edges light and darkens two tracks near `u` =
        // ±0.48, where the base tone drops from 0.76 to about 0.44.
        const tone = 0.6 + 0.16 * Math.cos(u * 6.6) - u * 0.1 + drift(x / 26, y / 13, 8) * 0.3
        t.add(
          1,
          earth(tone),
          stroke(
            x + u * half,
            y,
            random.wobble(0.08),
            half * random.between(0.12, 0.42),
            half * random.between(0.04, 0.11),
          ),
        )
      }
      // Pebbles use depths 2 and 3, above the earth dabs at 1.
      for (let i = 0; i < 46; i++) {
        const [x, y, half] = along(way, random())
        pebble(t, x + random.between(-0.85, 0.85) * half, y, half * random.between(0.035, 0.08), earth, 2)
      }
    },
    { opacity: 0.55, clip: shape(1) },
  )

  if (edge === 'grass')
    p.touches(
      t => {
        for (let i = 0; i < 520; i++) {
          const [x, y, half] = along(way, random() ** 0.9)
          const side = random() < 0.5 ? -1 : 1
          const h = half * random.between(0.14, 0.34)
          // Roots start a little inside the edge and spread outwards. This piece has no clip, so
          // blades may hang over the earth and the ground alike.
          const out = 0.84 + Math.abs(random.wobble(0.3))
          const tone = 0.58 + random.wobble(0.13) + noise(y / 40, side) * 0.12
          tuft(t, x + side * half * out, y + h * 0.3, h, {
            ramp: options.ground,
            tone,
            depth: y,
            spread: 0.75,
          })
        }
      },
      { opacity: 0.9 },
    )

  if (edge === 'soft')
    p.touches(
      t => {
        for (let i = 0; i < 420; i++) {
          const [x, y, half] = along(way, random())
          const side = random() < 0.5 ? -1 : 1
          const out = 0.86 + Math.abs(random.wobble(0.3))
          const length = half * random.between(0.16, 0.5)
          t.add(
            0,
            ground(0.62 + random.wobble(0.16)),
            stroke(x + side * half * out, y, random.wobble(0.06), length, length * 0.13),
          )
        }
      },
      { opacity: 0.85 },
    )

  if (edge === 'snow') {
    // Shade just inside the left bank, on the side the light comes from.
    p.line(smooth(bank(0.9, -1)), earth(0), 12, { opacity: 0.4, blur: 5 })
    for (const side of [-1, 1])
      for (let i = 0; i < 24; i += 2) {
        const to = Math.min(26, i + random.pick([2, 2, 3]))
        // A line has one width along its whole length, so the rim is built from short pieces, each
        // as thick as its own spot demands: a half width of 50 gives 6 pixels of white.
        const half = along(way, i / 26)[2]
        p.line(smooth(bank(random.between(1.03, 1.12), side, i, to)), '#f6f9fa', half * 0.12, {
          opacity: random.between(0.35, 0.7),
          blur: 2,
        })
        p.line(smooth(bank(random.between(1.2, 1.34), side, i, to)), ground(0.5), half * 0.1, {
          opacity: 0.3,
          blur: 3,
        })
      }
  }
}

/** A small rounded stone with its shade; `r` is half its width. */
export function pebble(t: Touches, x: number, y: number, r: number, ramp: Ramp = stone, depth = y): void {
  const { random } = t
  // The shade lies one depth lower and is shifted right and down, away from the light. For `r` =
  // 10 it moves by 2 and 3.5 pixels.
  t.add(depth, ramp(0.2), blob(x + r * 0.2, y + r * 0.35, r * 1.1, r * 0.7, random, 0.05, 7))
  t.add(depth + 1, ramp(random.between(0.62, 0.9)), blob(x, y, r, r * 0.62, random, 0.06, 7))
}

/** A boulder standing on (x, y): facets by light, a lit top, cracks; moss if a ramp for it is given. */
export function rock(
  t: Touches,
  x: number,
  y: number,
  w: number,
  h: number,
  options: { ramp?: Ramp; moss?: Ramp; depth?: number } = {},
): void {
  const { ramp = stone, depth = 0 } = options
  // In snow the top is covered with snow even if no moss was asked for.
  const moss = inSnow() ? snow : options.moss
  const { random } = t
  // The body reaches from `h` above the standing point to 0.08 `h` below it, so the stone looks
  // sunk into the ground.
  const [cx, cy, rx, ry] = [x, y - h * 0.46, w / 2, h * 0.54]
  t.add(depth, ramp(0.16), blob(cx, cy, rx, ry, random, 0.07, 9))
  for (let i = 0; i < 46; i++) {
    const angle = random() * Math.PI * 2
    // The square root spreads facets evenly over the disc instead of crowding its centre; the 0.82
    // leaves a dark rim of the base shape.
    const out = Math.sqrt(random()) * 0.82
    const [u, v] = [Math.cos(angle) * out, Math.sin(angle) * out]
    const tone = clamp(0.44 - u * 0.28 - v * 0.42 + random.wobble(0.09), 0, 1)
    const size = rx * random.between(0.13, 0.3)
    // Brighter facets lie over darker ones, in steps from 0.1 to 0.5. Highlight, cracks and moss
    // follow at 0.6, 0.7 and 0.8, so a whole rock stays below `depth` + 1 and rocks at different
    // whole depths do not mix.
    t.add(
      depth + 0.1 + Math.round(tone * 8) * 0.05,
      ramp(tone),
      blob(cx + u * rx, cy + v * ry, size, size * 0.66, random, 0.14, 7),
    )
  }
  t.add(depth + 0.6, ramp(0.94), blob(cx - rx * 0.3, cy - ry * 0.56, rx * 0.34, ry * 0.16, random, 0.12, 8))
  for (let i = 0; i < 3; i++)
    t.add(
      depth + 0.7,
      ramp(0.12),
      dab(
        cx + random.between(-0.4, 0.5) * rx,
        cy + random.between(-0.2, 0.4) * ry,
        random.between(0.4, 1.4),
        rx * 0.3,
        1.2,
      ),
    )
  if (moss)
    for (let i = 0; i < 22; i++) {
      const u = random.wobble(0.7)
      const size = rx * random.between(0.06, 0.14)
      t.add(
        depth + 0.8,
        moss(0.62 - u * 0.3 + random.wobble(0.1)),
        blob(
          cx + u * rx,
          cy - ry * (0.86 - u * u * 0.5) + random.wobble(4),
          size * 1.3,
          size * 0.7,
          random,
          0.15,
          7,
        ),
      )
    }
}

interface Sea {
  ramp?: Ramp
  /** Pale touches of light, per 100 000 pixels. */
  glints?: number
}

/** Calm water between two lines, darker and finer far away, with long glints. */
export function water(
  p: Picture,
  far: (x: number) => number,
  near: (x: number) => number,
  options: Sea = {},
): void {
  const { ramp = aqua, glints = 90 } = options
  const { random, width } = p
  const upper: Point[] = []
  const lower: Point[] = []
  for (let x = -24; x <= width + 24; x += 24) {
    upper.push([x, far(x)])
    lower.push([x, near(x)])
  }
  const top = Math.min(...upper.map(([, y]) => y))
  const bottom = Math.max(...lower.map(([, y]) => y))
  // The near line is reversed so that the outline runs round the water instead of crossing itself.
  const shape = `${smooth(upper)}L${lower
    .reverse()
    .map(([x, y]) => at(x, y))
    .join('L')}Z`
  p.fill(
    shape,
    p.linear(
      [
        [0, ramp(0.52)],
        [0.45, ramp(0.36)],
        [1, ramp(0.76)],
      ],
      [0, top],
      [0, bottom],
    ),
  )
  p.touches(
    t => {
      // Scales with the area between the outermost heights: 200 by 1000 pixels at 90 glints gives
      // 180 touches.
      const count = ((bottom - top) * width * glints) / 100000
      for (let i = 0; i < count; i++) {
        const v = random()
        const x = random.between(-20, width + 20)
        const y = lerp(far(x), near(x), v)
        const length = lerp(14, 90, v) * random.between(0.5, 1.4)
        const tone = 0.46 + drift(x / 160, y / 26, 5) * 0.5 + v * 0.2 + random.wobble(0.1)
        t.add(1, ramp(tone), stroke(x, y, random.wobble(0.02), length, lerp(0.8, 3.4, v)))
      }
    },
    { opacity: 0.6, clip: shape },
  )
}

interface FarHouse {
  wall?: string
  shade?: string
  roof?: string
  roofShade?: string
  window?: string
}

/** A tiny house for the distance: a lit gable, a shaded side, a roof. Nothing more; 1 is about 30 px wide. */
export function farHouse(p: Picture, x: number, y: number, size: number, colours: FarHouse = {}): void {
  // In snow the caller's colours are ignored entirely.
  const {
    wall = '#f3e6cc',
    shade = '#cdbfb0',
    roof = '#c98f7e',
    roofShade = '#a8757a',
    window = '#c9b08c',
  } = inSnow() ? snowyHouse : colours
  // Points are in house units with (x, y) on the ground line, and negative v is up. The shapes
  // below overlap, so the roof must follow the walls.
  const path = (...points: Point[]) => `M${points.map(([u, v]) => at(x + u * size, y + v * size)).join('L')}Z`
  p.fill(path([-10, 0], [-10, -11], [-3, -20], [4, -11], [4, 0]), wall)
  p.fill(path([4, 0], [4, -11], [16, -11], [16, 0]), shade)
  p.fill(path([-3, -23.5], [13, -23.5], [19, -10], [5.5, -10]), roof)
  p.fill(path([9, -23.5], [13, -23.5], [19, -10], [12, -10]), roofShade, { opacity: 0.5 })
  p.fill(path([-14, -9.5], [-3, -24], [-1, -21.5], [-11.5, -9]), mix(roof, '#fff6e4', 0.35))
  p.fill(path([-5, -4.5], [-1.4, -4.5], [-1.4, -9], [-5, -9]), window)
  p.fill(path([8, -3.5], [11, -3.5], [11, -7.5], [8, -7.5]), window, { opacity: 0.8 })
}

/** A far house under snow. */
export const snowyHouse: FarHouse = {
  wall: '#ecd3ae',
  shade: '#b3939a',
  roof: '#f6f7f6',
  roofShade: '#9fb5cf',
  window: '#e3c79a',
}

interface Peak {
  /** How far it fades into the air at its foot, and the colour of that air. */
  haze?: number
  air?: string
}

/** A mountain with its summit at (x, top): lit flanks to the left, cool ones to the right, split by crooked ridges. */
export function peak(
  p: Picture,
  x: number,
  top: number,
  w: number,
  base: number,
  ramp: Ramp,
  options: Peak = {},
): void {
  const { haze = 0.85, air = '#e9e8ec' } = options
  const { random } = p
  const h = base - top
  // Falls from the summit to `base` on both sides. The sine is 0 at the summit and at both feet,
  // so roughness leaves those three points in place; adding `x` to the noise gives each mountain
  // its own outline.
  const outline = Array.from({ length: 25 }, (_, i): Point => {
    const u = i / 12 - 1
    const fall = Math.abs(u) ** 1.15
    return [
      x + (u * w) / 2,
      top + h * fall + noise(u * 6 + x, 2) * h * 0.07 * Math.sin(Math.PI * Math.abs(u)),
    ]
  })
  const shape = `${smooth(outline, false, 8)}Z`
  p.fill(
    shape,
    p.linear(
      [
        [0, ramp(0.9)],
        [1, ramp(0.62)],
      ],
      [0, top],
      [0, base],
    ),
  )

  // Each ridge runs down from the summit or from another ridge; to its right lies shade
  const ridge = (fromX: number, fromY: number, slope: number, length: number, tone: number, wide: number) => {
    const line: Point[] = []
    for (let i = 0; i <= 7; i++) {
      const v = i / 7
      // Zero at the first point, so a ridge starts close to the place it branches from.
      const zigzag = (i % 2 ? 1 : -1) * w * 0.012 * (i > 0 ? 1 : 0)
      line.push([fromX + slope * length * v + zigzag + random.wobble(w * 0.008), fromY + length * v])
    }
    // The far edge of the shade: it starts at the ridge's origin and swings out to the right.
    const far = line.map(
      ([px, py], i): Point => [
        px + wide * Math.sin((i / 7) * Math.PI * 0.62) * (1 + random.wobble(0.16)),
        py - h * 0.02 * i,
      ],
    )
    p.fill(`M${[...line, ...far.reverse()].map(([px, py]) => at(px, py)).join('L')}Z`, ramp(tone), {
      opacity: 0.5,
      clip: shape,
    })
    return line
  }
  // The spine shades most of the right flank, and the ridges below hang on its points. The first
  // number of each row is an index into its eight points.
  const spine = ridge(x, top, 0.1, h, 0.16, w * 0.52)
  for (const [i, slope, length, tone, wide] of [
    [1, -0.62, 0.72, 0.4, 0.1],
    [3, -0.5, 0.5, 0.42, 0.08],
    [1, 0.72, 0.62, 0.04, 0.09],
    [3, 0.62, 0.5, 0.06, 0.1],
    [5, 0.5, 0.3, 0.08, 0.06],
  ])
    ridge(spine[i][0], spine[i][1], slope, h * length, tone, w * wide)
  p.touches(
    t => {
      for (let i = 0; i < 90; i++) {
        const v = random.between(0.08, 1)
        // Scaled by `v`, so the touches spread with the widening mountain. Left of the middle they
        // are bright and lean down to the left, the others are dark and lean to the right.
        const u = random.between(-1, 1) * v
        const lit = u < v * 0.12
        t.add(
          0,
          ramp(lit ? random.between(0.82, 1) : random.between(0.12, 0.4)),
          stroke(
            x + (u * w) / 2,
            top + h * v,
            lit ? 2.1 + random.wobble(0.2) : 1 + random.wobble(0.2),
            h * random.between(0.05, 0.16),
            w * 0.006 + 0.8,
          ),
        )
      }
    },
    { opacity: 0.5, clip: shape },
  )
  // Comes last so that the air also veils the ridges and touches; it starts a quarter of the way
  // down and leaves the summit clear.
  p.fill(
    shape,
    p.linear(
      [
        [0.25, air, 0],
        [1, air, haze],
      ],
      [0, top],
      [0, base],
    ),
  )
}

/** A beach from its wet rim down to the picture's foot: foam, dark wet sand, then dry sand. */
export function shore(p: Picture, rim: (x: number) => number, ramp: Ramp, options: Hill = {}): void {
  const line: Point[] = []
  // The same noise term is repeated in the ridge given to `hill`; change both together, or foam
  // and sand drift apart.
  for (let x = -24; x <= p.width + 24; x += 16) line.push([x, rim(x) + noise(x / 46, 7) * 5])
  p.line(smooth(line), '#f9fbf1', 9, { opacity: 0.75, move: [0, -5] })
  p.line(smooth(line), '#f9fbf1', 3, { opacity: 0.5, move: [0, -17] })
  // `options` is spread last, so a caller can override any of these values.
  hill(p, ramp, x => rim(x) + noise(x / 46, 7) * 5, {
    top: 0.72,
    foot: 0.5,
    depth: 420,
    dabs: 1500,
    touch: [46, 5],
    amount: 0.14,
    seed: 17,
    ...options,
  })
  // The wet band has to follow `hill`, which would otherwise paint over it.
  p.line(smooth(line), ramp(0.12), 26, { opacity: 0.3, move: [0, 12], blur: 5 })
}

/** The last pass over every backdrop and room: darker foot, slow colour blooms and paper grain. Never on props. */
export function paper(
  p: Picture,
  options: { shade?: string; foot?: number; bloom?: number; grain?: number } = {},
): void {
  const { shade = worlds.meadow.shade, foot = 0.24, bloom = 0.5, grain = 0.24 } = options
  // Marks the end of the land before the washes are added, so a `land` rendering leaves them out.
  // Anything painted after this call is left out there too.
  p.endLand()
  if (foot)
    p.wash(
      p.linear([
        [0.82, shaded(shade), 0],
        [1, shaded(shade), foot],
      ]),
    )
  // Covers the picture with generated noise in soft light. The matrix's last row sets alpha to 1,
  // so `opacity` alone controls the strength.
  const layer = (opacity: number, turbulence: string, matrix: string) => {
    const filter = p.define(
      id =>
        `<filter id="${id}" x="0" y="0" width="100%" height="100%" color-interpolation-filters="sRGB"><feTurbulence type="fractalNoise" ${turbulence}/><feColorMatrix values="${matrix}"/></filter>`,
    )
    p.add(
      `<rect width="${p.width}" height="${p.height}" filter="${filter}" opacity="${opacity}" style="mix-blend-mode:soft-light"/>`,
    )
  }
  // A low frequency gives patches some 100 to 170 pixels across, and unequal colour rows tint them
  // slightly.
  layer(
    bloom,
    'baseFrequency=".006 .011" numOctaves="3" seed="7"',
    '1 .1 0 0 0 .9 .2 0 0 0 .7 .3 .1 0 -.02 0 0 0 0 1',
  )
  // Equal rows for red, green and blue keep this fine noise grey.
  layer(
    grain,
    'baseFrequency=".55" numOctaves="2" seed="4"',
    '.9 .3 0 0 -.08 .9 .3 0 0 -.08 .9 .3 0 0 -.08 0 0 0 0 1',
  )
}
