/*
 * Makes the frames of five eggs that share one outline and one page size and differ in colour ramp
 * and pattern. `egg` returns a function, so nothing is painted until a frame is called. The
 * pattern runs inside the outline's clip, over the shell and under shade and shine, so it may
 * overshoot the edge.
 */
import { starPath } from '../../../src/art/star'
import {
  azure,
  blob,
  honey,
  lilac,
  linen,
  Picture,
  type Point,
  type Ramp,
  rose,
  sage,
  smooth,
  surface,
  worlds,
} from '../../kit'

const shape =
  'M200 24C300 24 366 168 366 284C366 396 296 462 200 462C104 462 34 396 34 284C34 168 100 24 200 24Z'

const egg = (ramp: Ramp, pattern: (p: Picture) => void) => (): Picture => {
  const p = new Picture(400, 490, 41)
  p.line(shape, ramp(0), 14, { opacity: 0.6 })
  surface(p, shape, [34, 24, 332, 438], ramp, { top: 0.84, bottom: 0.5, side: 0.3, touch: [40, 8] })
  p.group({ clip: shape }, () => {
    pattern(p)
    // Shifted up and left, this wide stroke mostly leaves the clip at the upper left and reaches
    // further in at the lower right, where the shade gathers.
    p.line(shape, ramp(0), 70, { opacity: 0.4, move: [-20, -20], blur: 18 })
    p.fill('M96 196Q112 108 168 78Q178 96 150 140Q128 176 124 214Q104 222 96 196Z', '#fffdf4', {
      opacity: 0.75,
    })
  })
  return p
}

/**
 * Nine points, 50 apart, span x 0 to 400, the whole page. Even ones lie above y and odd ones
 * below: `wave(250, 22)` gives 228, 272, 228 and so on.
 */
const wave = (y: number, high: number): Point[] =>
  Array.from({ length: 9 }, (_, i) => [i * 50, y + (i % 2 ? high : -high)])

/**
 * The outline in the fill's own colour adds about 0.15 r all round.
 */
const star = (p: Picture, x: number, y: number, r: number, colour: string) => {
  p.line(starPath(x, y, r), colour, r * 0.3)
  p.fill(starPath(x, y, r), colour)
}

/** The eggs that fly over the net: cuddle, glitter, wave, forest and star. */
export const eggFrames = [
  egg(rose, p => {
    p.line(smooth(wave(250, 22)), linen(0.95), 44)
    p.line(smooth(wave(340, 22)), honey(0.7), 24)
  }),
  egg(lilac, p => {
    for (const [x, y, r] of [
      [120, 280, 40],
      [252, 190, 44],
      [286, 330, 34],
      [184, 390, 30],
      [196, 88, 20],
    ])
      star(p, x, y, r, honey(0.76))
  }),
  egg(azure, p => {
    for (const [y, colour] of [
      [190, linen(0.95)],
      [270, azure(0.16)],
      [350, linen(0.95)],
    ] as const)
      p.line(smooth(wave(y, 26), false, 5), colour, 28)
  }),
  egg(sage, p => {
    for (const [x, y, r] of [
      [116, 290, 46],
      [250, 218, 54],
      [280, 370, 42],
      [176, 400, 24],
      [190, 110, 26],
    ]) {
      p.fill(blob(x, y, r, r * 0.9, p.random, 0.05), worlds.meadow.leaf(0.34))
      p.fill(blob(x - r * 0.14, y - r * 0.16, r * 0.7, r * 0.6, p.random, 0.06), worlds.meadow.leaf(0.62))
    }
  }),
  egg(honey, p => {
    p.fill(
      'M0 220L50 260 100 220 150 260 200 220 250 260 300 220 350 260 400 220V330L350 370 300 330 250 370 200 330 150 370 100 330 50 370 0 330Z',
      azure(0.3),
    )
    star(p, 200, 296, 40, linen(1))
  }),
]
