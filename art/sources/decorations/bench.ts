/*
 * Paints the bench from back to front on a single picture, because later strokes cover earlier
 * ones: marks on the ground, back, seat, arms, cushion, and grass at the feet. Positions are plain
 * pixels that repeat from part to part, so a leg that moves takes its ground mark and its grass
 * along.
 */
import { beam, contact, footGrass, Picture, rose, surface, wood } from '../../kit'

/** A wooden garden bench with a heart in its back and a striped cushion. */
export function bench(): Picture {
  const p = new Picture(390, 256, 3)
  // Each mark lies a little to the right of its leg: 42 has 56, 84 has 100, 296 has 304 and 338
  // has 350.
  for (const x of [56, 100, 304, 350]) contact(p, x, 225, 40, 7)
  contact(p, 198, 222, 176, 13)

  // Back: posts first, then three boards
  beam(p, [62, 34], [64, 205], 17, { tone: 0.42 })
  beam(p, [318, 34], [316, 205], 17, { tone: 0.34 })
  beam(p, [40, 50], [340, 50], 25, { tone: 0.64, grain: 9 })
  beam(p, [40, 80], [340, 80], 25, { tone: 0.59, grain: 9 })
  beam(p, [40, 112], [340, 112], 23, { tone: 0.54, grain: 9 })
  p.fill('M190 92C172 80 176 66 184 67Q189 68 190 73Q191 68 196 67C204 66 208 80 190 92Z', wood(0.1), {
    opacity: 0.75,
  })
  p.fill('M190 92C180 86 175 78 176 73Q180 84 190 89Z', wood(0.9), { opacity: 0.5 })
  const shade = '#3d2f45'
  p.fill(
    'M44 118H336V138H44Z',
    p.linear(
      [
        [0, shade, 0],
        [1, shade, 0.4],
      ],
      [0, 118],
      [0, 138],
    ),
  )

  // Seat
  beam(p, [84, 160], [84, 214], 14, { tone: 0.2 })
  beam(p, [296, 160], [296, 214], 14, { tone: 0.2 })
  // Towards the viewer the boards grow longer and thicker, from 312 by 15 to 332 by 20, which
  // gives the seat its depth.
  beam(p, [34, 140], [346, 140], 15, { tone: 0.74, grain: 9 })
  beam(p, [29, 155], [351, 155], 17, { tone: 0.71, grain: 9 })
  beam(p, [24, 173], [356, 173], 20, { tone: 0.68, grain: 9 })
  p.fill(
    'M40 183H340V197H40Z',
    p.linear(
      [
        [0, shade, 0.55],
        [1, shade, 0],
      ],
      [0, 183],
      [0, 197],
    ),
  )

  // Arms
  for (const [x, side, tone] of [
    [42, 1, 0.56],
    [338, -1, 0.38],
  ]) {
    beam(p, [x, 118], [x, 224], 19, { tone })
    // `side` mirrors the offsets: this piece runs from 48 to 37 on the left and from 332 to 343 on
    // the right.
    beam(p, [x + 6 * side, 96], [x - 5 * side, 120], 14, { tone: tone + 0.06 })
    beam(p, [x + 14 * side, 113], [x - 14 * side, 114], 17, { tone: tone + 0.16 })
  }

  // The outline is also the clip for the stripes, which run from 100 to 162 and would otherwise
  // stick out of the cushion.
  const cushion = 'M226 154Q222 112 232 106Q262 99 292 106Q302 112 298 154Q262 162 226 154Z'
  p.fill('M232 160Q262 168 306 158L300 150H230Z', shade, { opacity: 0.3 })
  surface(p, cushion, [222, 100, 80, 60], rose, {
    top: 0.68,
    bottom: 0.42,
    touches: 70,
    touch: [22, 5],
    angle: 0.4,
    side: 0.3,
  })
  let stripes = ''
  for (let x = 232; x < 300; x += 15) stripes += `M${x} 100Q${x - 4} 130 ${x} 162`
  p.line(stripes, '#fff0dc', 3, { opacity: 0.55, clip: cushion })
  p.line('M231 108Q262 101 293 108', '#fff3e0', 2.4, { opacity: 0.7 })

  p.touches(t => {
    for (const [x, w] of [
      [42, 30],
      [338, 30],
      [84, 14],
      [296, 14],
    ])
      footGrass(t, x, 226, w, { height: 15 })
  })
  return p
}
