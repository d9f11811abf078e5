/*
 * Draws a butterfly that beats its wings and a ladybird that walks, each as a list of functions
 * that paint one frame. One number drives each film: how far the wings are open, or the step of
 * the walk. Both run through a full sine or cosine cycle, so the last frame leads back to the
 * first. The seed stays the same within a film.
 */
import { ball, blob, dab, Picture, type Ramp, ramp, stroke, type Touches } from '../../kit'

const petal = ramp('#a8553f', '#dc8850', '#f4b56c', '#fddc9c', '#fff3d0')
const rim = ramp('#4a3844', '#71505a')
const dark = ramp('#2b2833', '#4a4456', '#7a7384')
const wingcase = ramp('#8c2f33', '#c24a40', '#e5705a', '#f7a684')

/** One side of the wings; `open` narrows them towards the body. */
function wings(t: Touches, side: number, open: number, colour: Ramp, shade: number): void {
  // Measures outwards from the middle of the body: side mirrors the wing and open squeezes it,
  // while heights stay as they are. The tip at 104 lies at x 232 when open is 1, and at about 140
  // when it is 0.12.
  const at = (x: number) => 128 + side * x * open
  const upper = `M${at(4)} 122C${at(20)} 52 ${at(78)} 26 ${at(104)} 46C${at(112)} 88 ${at(70)} 130 ${at(4)} 130Z`
  const lower = `M${at(4)} 130C${at(54)} 128 ${at(84)} 156 ${at(74)} 188C${at(50)} 214 ${at(14)} 184 ${at(4)} 138Z`
  // Everything on the lower wing stays below depth 1, so the upper wing covers it; the coloured
  // panels are smaller than these shapes and leave a dark rim.
  for (const [depth, path] of [
    [0, lower],
    [1, upper],
  ] as const)
    t.add(depth, rim(0.4), path)
  t.add(
    1.1,
    colour(0.6 - shade),
    `M${at(8)} 122C${at(24)} 64 ${at(74)} 42 ${at(92)} 56C${at(98)} 86 ${at(64)} 120 ${at(8)} 126Z`,
  )
  t.add(
    0.1,
    colour(0.44 - shade),
    `M${at(8)} 134C${at(50)} 134 ${at(74)} 158 ${at(64)} 182C${at(46)} 200 ${at(18)} 176 ${at(8)} 140Z`,
  )
  t.add(
    1.2,
    colour(0.95 - shade),
    `M${at(14)} 110C${at(34)} 70 ${at(66)} 54 ${at(82)} 62C${at(76)} 84 ${at(44)} 104 ${at(14)} 110Z`,
  )
  t.add(1.3, '#fff6e0', blob(at(90), 62, 5 * open, 5, t.random, 0.1))
  t.add(0.2, '#fff0cc', blob(at(56), 176, 6 * open, 6, t.random, 0.1))
}

/** Seen from above at a slant: the wings clap and open. */
const flutter = (open: number) => (): Picture => {
  const p = new Picture(256, 256, 3)
  p.group({ turn: [-18, 128, 128] }, () =>
    p.touches(t => {
      wings(t, -1, open, petal, 0)
      // The right side is narrower and darker, which gives the slanted view.
      wings(t, 1, open * 0.86, petal, 0.14)
      t.add(3, dark(0.2), dab(128, 196, -1.57, 96, 9))
      t.add(3.1, dark(0.6), stroke(125, 150, -1.57, 50, 2.4))
      ball(t, 128, 106, 9, 9, dark, 4)
      // The feelers lie above the wings, whose highest depth is 1.3, and below the body at 3.
      for (const side of [-1, 1]) t.add(2, dark(0.3), dab(128, 104, -1.57 + side * 0.45, 46, 2))
    }),
  )
  return p
}

export const butterfly = Array.from({ length: 8 }, (_, i) =>
  flutter(0.56 + 0.44 * Math.cos((i / 8) * 2 * Math.PI)),
)

/** A step of six small legs. */
const crawl = (step: number) => (): Picture => {
  const p = new Picture(256, 256, 4)
  p.touches(t => {
    for (let i = 0; i < 3; i++)
      for (const side of [-1, 1]) {
        // The middle pair is three of six steps out of time, so it swings back while the front and
        // hind pairs swing forward. Multiplying by side mirrors the angle, so both legs of a pair
        // move the same way: at step 1 the front pair is 0.26 radians back.
        const swing = 0.3 * Math.sin(((step + (i % 2 ? 3 : 0)) / 6) * 2 * Math.PI) * side
        t.add(0, dark(0.1), dab(128 + side * 40, 100 + i * 36, (side > 0 ? 0 : Math.PI) + swing, 56, 6))
      }
    ball(t, 128, 66, 34, 26, dark, 1)
    for (const side of [-1, 1]) t.add(2.2, '#fff4e0', blob(128 + side * 18, 58, 6, 5, t.random, 0.1))
    ball(t, 128, 138, 70, 76, wingcase, 3)
    t.add(5, dark(0.15), stroke(128, 140, 1.57, 146, 3.4))
    for (const [x, y, r] of [
      [98, 108, 13],
      [160, 108, 13],
      [84, 152, 14],
      [172, 152, 14],
      [108, 190, 11],
      [150, 190, 11],
    ])
      t.add(5, dark(0.1), blob(x, y, r, r, t.random, 0.05))
    t.add(6, '#ffe6d0', stroke(96, 88, -0.6, 30, 5))
  })
  return p
}

/**
 * Step 6 would equal step 0, so six frames close the walk.
 */
export const ladybird = Array.from({ length: 6 }, (_, i) => crawl(i))
