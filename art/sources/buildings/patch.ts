/*
 * Paints soil first, then two rows of leafy rosettes alternating with carrots, and last the front
 * boards, posts and ground growth, which overlap what is already there. The style supplies timber
 * and leaf colours, while the positions are fixed on a 512 square canvas.
 */
import { ball, beam, carrot, frond, Picture, rosette, sage, soil, surface, worlds } from '../../kit'
import { ground, type Style } from './style'

/** The vegetable patch: a raised bed seen from a little above, full of green. */
export const patch = (style: Style) => (): Picture => {
  const p = new Picture(512, 512, 91)
  const foot = 452
  const { leaf } = worlds[style.world]
  const bed = 'M92 322H420L446 402H66Z'
  surface(p, bed, [66, 322, 380, 80], soil, { top: 0.34, bottom: 0.5, touch: [22, 6], amount: 0.2 })
  beam(p, [92, 322], [420, 322], 12, { ramp: style.timber, tone: 0.5 })
  p.touches(t => {
    for (let row = 0; row < 2; row++)
      for (let i = 0; i < 6; i++) {
        // The front row starts 12 further left and is spaced 60 instead of 55, following the bed
        // as it widens: x runs 118 to 393 behind and 106 to 406 in front.
        const [x, y] = [118 + row * -12 + i * (55 + row * 5), 350 + row * 38]
        const depth = row * 100 + i
        if (i % 2) {
          for (const [r, tone] of [
            [25, 0.3],
            [20, 0.5],
            [14, 0.72],
            [8, 0.9],
          ])
            t.add(depth + (25 - r) * 0.01, sage(tone), rosette(x, y - 14 - (25 - r) * 0.3, r, t.random, 8))
        } else {
          ball(t, x, y - 2, 10, 11, carrot, depth)
          for (let k = -2; k < 3; k++)
            frond(t, x, y - 9, -Math.PI / 2 + k * 0.34, 42 - Math.abs(k) * 5, {
              ramp: leaf,
              depth: depth + 2,
            })
        }
      }
  })
  // The upper board spans about 397 to 422, so it hides the soil's lower edge at 402.
  for (const [i, y] of [410, 434].entries())
    beam(p, [62 - i, y], [450 + i, y], 25, { ramp: style.timber, tone: 0.64 - i * 0.1 })
  for (const x of [72, 440]) beam(p, [x, 390], [x, foot], 21, { ramp: style.timber, tone: 0.7 })
  ground(
    p,
    style,
    [
      [62, 15],
      [452, 16],
    ],
    foot,
  )
  return p
}
