/*
 * Draws the plush bomb at four stages of its fuse and the bang at four stages of its fading. Both
 * bomb and bang take a stage and return a function, so bombFrames holds drawings still to be made,
 * not pictures. Every frame starts a new Picture with the seed of its kind and takes its random
 * values in the same order, which keeps the bomb's outline steady from frame to frame. Random
 * calls that only some frames make therefore belong at the end, as with the open mouth.
 */
import {
  at,
  blob,
  carrot,
  honey,
  iron,
  lerp,
  lilac,
  linen,
  Picture,
  type Point,
  ramp,
  rose,
  rounded,
  smooth,
  surface,
} from '../../kit'

const plush = ramp('#3f3160', '#5f4c8a', '#8670b0', '#b09fd2', '#ded3f0')

/** A star with round points, `count` of them, for sparks and puffs. */
const burst = (x: number, y: number, outer: number, inner: number, count: number, turn = 0) =>
  smooth(
    Array.from({ length: count * 2 }, (_, i): Point => {
      // Even points lie on the outer radius and odd ones on the inner, so a star of 7 needs 14
      // points.
      const angle = turn + (i / (count * 2)) * Math.PI * 2
      const r = i % 2 ? inner : outer
      return [x + Math.cos(angle) * r, y + Math.sin(angle) * r]
    }),
    true,
    9,
  )

/** A plush bomb whose fuse has `left` (1 to 0) to burn: the spark creeps down, the cheeks glow. */
const bomb = (left: number) => (): Picture => {
  const p = new Picture(480, 480, 31)
  const [x, y, r] = [222, 268, 182]
  // The frames share one scale: these points keep all of them equally large
  for (const [px, py] of [
    [30, 454],
    [450, 454],
    [240, 34],
  ])
    p.fill(blob(px, py, 2, 2, p.random, 0), plush(0.1), { opacity: 0.06 })
  const fuse: Point[] = [
    [272, 128],
    [296, 78],
    [348, 64],
    [386, 92],
  ]
  // Samples the unburnt part of the fuse, where k counts along its three pieces. At left = 1 the
  // last sample has k = 3, and the cap of 2 keeps it at the end of the last piece instead of
  // reading past the array. At left = 0 the fuse still keeps 0.24 of its course: k = 0.72 puts the
  // spark near (289, 92). In this callback at is an index and hides the imported helper.
  const burnt = Array.from({ length: 14 }, (_, i): Point => {
    const k = (i / 13) * (0.24 + left * 0.76) * 3
    const at = Math.min(2, Math.floor(k))
    return [lerp(fuse[at][0], fuse[at + 1][0], k - at), lerp(fuse[at][1], fuse[at + 1][1], k - at)]
  })
  const disc = blob(x, y, r, r * 0.98, p.random, 0.006, 20)
  p.line(disc, plush(0), 12, { opacity: 0.8 })
  surface(p, disc, [x - r, y - r, r * 2, r * 2], plush, { top: 0.56, bottom: 0.2, side: 0.4, touch: [40, 7] })
  p.group({ clip: disc }, () => {
    p.line(disc, plush(0), 60, { opacity: 0.5, move: [-18, -20], blur: 16 })
    p.glow(x - 62, y - 74, 78, 58, '#f4ecff', 0.8)
  })
  const cap = rounded([232, 76, 84, 50], 16)
  p.add(`<g transform="rotate(24 274 101)"><path d="${cap}" fill="${iron(0.16)}"/></g>`)
  p.add(
    `<g transform="rotate(24 274 101)"><path d="${rounded([236, 76, 72, 34], 14)}" fill="${iron(0.62)}"/></g>`,
  )
  p.line(smooth(burnt), honey(0), 20)
  p.line(smooth(burnt), honey(0.76), 12)
  const [sx, sy] = burnt[13]
  // The spark grows from 36 to 46 as the fuse shortens.
  const size = lerp(46, 36, left)
  p.glow(sx, sy, 42, 42, '#ffd27a', 0.9)
  p.fill(burst(sx, sy, size, size * 0.46, 7, 0.3), carrot(0.5))
  p.fill(burst(sx, sy, size * 0.62, size * 0.34, 7, 0.5), '#fff0b4')
  // A face that grows more astonished
  for (const side of [-1, 1]) {
    const [ex, ey] = [x + side * 56, y + 6]
    p.fill(blob(ex, ey, 21, lerp(32, 24, left), p.random, 0, 12), '#2a2140')
    p.fill(blob(ex - 5, ey - 9, 7, 7, p.random, 0, 8), '#fffdf4')
    p.fill(blob(x + side * 106, y + 50, 28, 17, p.random, 0.02), rose(0.5), {
      opacity: lerp(0.95, 0.5, left),
    })
  }
  // The frames at 1 and 0.66 smile; those at 0.33 and 0 get an open mouth, whose half height grows
  // from about 17 to 20.
  if (left > 0.4) p.line(`M${at(x - 18, y + 44)}q18 18 36 0`, '#2a2140', 9)
  else p.fill(blob(x, y + 54, 14, lerp(20, 12, left), p.random, 0, 12), '#2a2140')
  return p
}

/** A bang of feathers and stars instead of fire; `gone` from 0 to 1. All frames reach equally far. */
const bang = (gone: number) => (): Picture => {
  const p = new Picture(480, 480, 33)
  const c = 240
  const far = 192
  if (gone < 0.9) p.glow(c, c, 208, 208, '#ffd98a', 0.8 * (1 - gone))
  // Only the stages 0 and 0.34 show the big star. Its layers go from large to small, as each would
  // hide a smaller one painted before it.
  if (gone < 0.6) {
    const k = 1 - gone * 0.34
    p.fill(burst(c, c, far * k, far * 0.62 * k, 11, 0.2), carrot(0.44))
    p.fill(burst(c, c, far * 0.84 * k, far * 0.54 * k, 11, 0.36), honey(0.56))
    p.fill(burst(c, c, far * 0.6 * k, far * 0.4 * k, 9, 0.1), '#fff4c6')
    if (gone > 0.2) p.fill(burst(c, c, far * 0.3, far * 0.2, 9, 0.1), '#ffdf9a')
  }
  const puffs = 11
  for (let i = 0; i < puffs; i++) {
    const angle = (i / puffs) * Math.PI * 2 + 0.3
    const out = far * lerp(0.8, 0.94, gone)
    // The very first stage draws the puffs at 0.6 of their size, so they swell before they shrink:
    // an odd puff measures about 20, 31, 27 and 24 over the four frames.
    const size = lerp(34, 24, gone) * (gone ? 1 : 0.6) * (i % 2 ? 1 : 0.8)
    const [px, py] = [c + Math.cos(angle) * out, c + Math.sin(angle) * out]
    // With eleven puffs and three colours the last puff is rose and the first linen, so no
    // neighbours match; ten puffs would put linen beside linen. The name ramp hides the import
    // here.
    const ramp = [linen, rose, lilac][i % 3]
    p.fill(blob(px + 3, py + 4, size, size, p.random, 0.08), ramp(0.3), { opacity: 1 - gone * 0.4 })
    p.fill(blob(px, py, size * 0.9, size * 0.86, p.random, 0.08), ramp(0.86), { opacity: 1 - gone * 0.3 })
  }
  if (gone > 0.5)
    for (let i = 0; i < 6; i++) {
      const angle = (i / 6) * Math.PI * 2
      const out = far * 0.5 * gone
      p.fill(
        burst(c + Math.cos(angle) * out, c + Math.sin(angle) * out, 30 - gone * 10, 11, 4, angle),
        '#ffe08e',
      )
    }
  return p
}

/** The ticking bomb in four frames, then the bang in four. */
export const bombFrames = [bomb(1), bomb(0.66), bomb(0.33), bomb(0), bang(0), bang(0.34), bang(0.67), bang(1)]
