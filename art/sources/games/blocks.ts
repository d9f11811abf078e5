/*
 * Draws the hard blocks and the soft cushions for three settings: forest, beach and moon. Each
 * hard block starts from cube, which lays down the body, and then adds its own moss, holes or
 * crystals on top; each cushion starts from soft, which takes an outline as a function of scale.
 * Paint order is depth order, so details must follow the body. Each drawing makes its own Picture
 * with its own seed, and no state passes between them.
 */
import {
  aqua,
  at,
  azure,
  blob,
  blossoms,
  clamp,
  crystal,
  dab,
  flower,
  honey,
  leaf,
  lilac,
  linen,
  Picture,
  type Point,
  type Ramp,
  ramp,
  rose,
  rounded,
  smooth,
  stone,
  surface,
  worlds,
} from '../../kit'

const SIDE = 400

/** A wall block seen a little from above: a lit top, a front in shade. */
function cube(p: Picture, ramp: Ramp, round: number, front = 96): string {
  // The whole silhouette goes down first in the darkest tone and shows as a rim about 6 units
  // wide. The front is then painted over nearly the full height and the top covers most of it:
  // with front = 96 the top ends at y 24 + 260 = 284, which leaves the front visible from there to
  // 374.
  p.fill(rounded([20, 20, 360, 360], round), ramp(0))
  surface(p, rounded([26, 70, 348, 304], round), [26, 70, 348, 304], ramp, {
    top: 0.4,
    bottom: 0.24,
    side: 0.2,
    touch: [40, 9],
  })
  const top = rounded([26, 24, 348, 356 - front], round)
  surface(p, top, [26, 24, 348, 350 - front], ramp, { top: 0.86, bottom: 0.62, side: 0.16, touch: [44, 9] })
  return top
}

/** Forest: an old hewn stone, which nothing moves, with moss on it. */
export function mossyStone(): Picture {
  const p = new Picture(SIDE, SIDE, 51)
  const { random } = p
  cube(p, stone, 74)
  for (const crack of ['M262 30L238 92L272 130L256 190', 'M238 92L196 108', 'M70 372L96 318L84 296'])
    p.line(crack, stone(0.1), 9, { opacity: 0.6 })
  for (let i = 0; i < 9; i++)
    p.fill(
      dab(random.between(70, 330), random.between(70, 350), random.between(-0.4, 0.4), 40, 8),
      stone(0.3),
      {
        opacity: 0.5,
      },
    )
  const moss = worlds.lichtung.leaf
  p.touches(t => {
    // The power pushes far towards 0, the mossy corner. A draw of 0.5 gives about 0.31, so on the
    // upper edge x is about 128 and y lies between 46 and 92; at far = 1 the spread is gone and
    // the moss ends in a thin line.
    for (let i = 0; i < 240; i++) {
      // Thick in one corner, thinner along the upper edge
      const far = t.random() ** 1.7
      const [x, y] =
        t.random() < 0.6
          ? [60 + 220 * far, 46 + t.random.between(0, 66) * (1 - far)]
          : [48 + t.random.between(0, 56) * (1 - far), 56 + 170 * far]
      t.add(
        y,
        moss(clamp(0.8 - 0.4 * far + t.random.wobble(0.16), 0, 1)),
        leaf(x, y, t.random.between(0, 6), 30, 20),
      )
    }
    for (const [x, y] of [
      [74, 62],
      [128, 50],
      [62, 122],
    ])
      flower(t, x, y, 13, blossoms[0], 500)
  })
  return p
}

/** Beach: a coral stone with holes. */
export function reefStone(): Picture {
  const p = new Picture(SIDE, SIDE, 52)
  const coral = ramp('#8a5f66', '#b98a80', '#dcb49c', '#f3d8ba', '#fff0d8')
  cube(p, coral, 90)
  for (const [x, y, r] of [
    [120, 110, 34],
    [250, 90, 26],
    [200, 190, 36],
    [300, 184, 24],
    [88, 210, 22],
  ]) {
    // The dark hollow is smaller than its lip and sits 6 lower, so the lip shows wide above and
    // narrow below. For r = 34 that is about 16 units against 4, which gives the hole its depth.
    p.fill(blob(x, y, r, r * 0.8, p.random, 0.05), coral(0.28))
    p.fill(blob(x + 2, y + 6, r * 0.72, r * 0.5, p.random, 0.05), coral(0.06))
  }
  return p
}

/** Moon: pale rock with a crystal grown into it. */
export function moonStone(): Picture {
  const p = new Picture(SIDE, SIDE, 53)
  const rock = ramp('#3d3a6b', '#625e96', '#928fc0', '#c3c0e0', '#f0ecfa')
  cube(p, rock, 60)
  p.touches(t => {
    crystal(t, 150, 252, 150, 56, aqua, -0.16, 1)
    crystal(t, 258, 262, 134, 54, lilac, 0.2, 2)
    crystal(t, 204, 276, 220, 76, aqua, 0.02, 3)
  })
  // Rock laid over the feet of the crystals makes them look grown in; painted earlier, it would
  // lie behind them.
  p.fill(blob(204, 282, 120, 24, p.random, 0.05), rock(0.5))
  return p
}

/**
 * Round caps add half the stroke width at both ends of a dash, so 22 on and 20 off looks like
 * stitches of 32 with gaps of 10.
 */
function seam(p: Picture, path: string, colour: string) {
  p.add(
    `<path d="${path}" fill="none" stroke="${colour}" stroke-width="10" stroke-linecap="round" stroke-dasharray="22 20"/>`,
  )
}

function soft(seed: number, cloth: Ramp, shape: (k: number) => string): Picture {
  const p = new Picture(SIDE, SIDE, seed)
  p.fill(shape(1), cloth(0))
  surface(p, shape(0.95), [30, 30, 340, 340], cloth, { top: 0.8, bottom: 0.5, side: 0.24, touch: [40, 9] })
  // The blurred line is moved up and left, so it shades the lower right inside the cushion. The
  // clip cuts off what would spill over the rim.
  p.group({ clip: shape(0.95) }, () => {
    p.line(shape(0.95), cloth(0), 50, { opacity: 0.4, move: [-16, -18], blur: 14 })
    p.glow(140, 120, 110, 80, '#fffaf0', 0.6)
  })
  return p
}

/**
 * A quadratic curve goes only halfway to its control point, so the offset of 14 bulges a side by
 * 7: at k = 1 the top runs from y 36 at its ends to 29 in the middle.
 */
const bulging = (k: number) => {
  const [a, b] = [200 - 164 * k, 200 + 164 * k]
  return `M${at(a + 30, a)}Q200 ${a - 14} ${at(b - 30, a)}Q${at(b + 8, a)} ${at(b, a + 30)}Q${b + 14} 200 ${at(b, b - 30)}Q${at(b + 8, b)} ${at(b - 30, b)}Q200 ${b + 14} ${at(a + 30, b)}Q${at(a - 8, b)} ${at(a, b - 30)}Q${a - 14} 200 ${at(a, a + 30)}Q${at(a - 8, a)} ${at(a + 30, a)}Z`
}

/** Forest: a leaf-green cushion with a leaf sewn on. */
export function leafCushion(): Picture {
  const p = soft(54, worlds.meadow.leaf, bulging)
  p.fill('M110 284Q96 140 286 110Q306 280 110 284Z', linen(0.9))
  p.line('M124 272Q190 200 262 138M176 216l-4 -46M200 194l52 2', worlds.meadow.leaf(0.3), 10)
  return p
}

/** Beach: a scallop shell, as soft as a pillow. */
export function shellCushion(): Picture {
  const fan = (k: number) =>
    smooth(
      Array.from({ length: 21 }, (_, i): Point => {
        // The angles run from 0.88 to 2.12 half turns, over the top since y points down. Every
        // fourth point reaches further out, which gives five lobes, one for each rib below.
        const angle = Math.PI * (0.88 + (i / 20) * 1.24)
        const r = (i % 4 === 2 ? 190 : 178) * k
        return [200 + Math.cos(angle) * r, 216 + Math.sin(angle) * r * 1.02]
      }).concat([
        [250, 216 + 150 * k],
        [150, 216 + 150 * k],
      ]),
      true,
    )
  const p = soft(55, rose, fan)
  for (const u of [-1, -0.5, 0, 0.5, 1])
    p.line(
      `M${at(200 + u * 26, 334)}Q${at(200 + u * 110, 230)} ${at(200 + u * 140, 84 + u * u * 66)}`,
      rose(0.12),
      12,
      {
        opacity: 0.7,
      },
    )
  seam(p, 'M134 348Q200 376 266 348', linen(0.95))
  return p
}

/** Moon: a night-blue cushion with a sewn moon. */
export function moonCushion(): Picture {
  const p = soft(56, azure, bulging)
  // Both arcs bulge left, which leaves a crescent open to the right. Its tips are about 180 apart,
  // so the inner radius of 92 is just over the half that an arc needs at least.
  p.fill('M236 96A108 108 0 1 0 306 262A92 92 0 0 1 236 96Z', honey(0.8))
  p.fill(blob(276, 158, 16, 16, p.random, 0), linen(1))
  return p
}
