/*
 * Paints the capsules, the machine that holds them and its crank. One helper paints a capsule of
 * any size, colour and turn; it serves the large single ones, the heap in the glass and the one in
 * the mouth. The machine is built from back to front, so that the collar, lid and plate cover the
 * joints beneath them. The crank is a separate picture, as it has to turn by itself.
 */
import { starPath } from '../../../src/art/star'
import {
  at,
  azure,
  ball,
  berry,
  blob,
  brass,
  contact,
  honey,
  lilac,
  linen,
  Picture,
  type Ramp,
  ramp,
  rose,
  rounded,
  smooth,
  surface,
} from '../../kit'

const cream = ramp('#a98a78', '#d6bd9c', '#f2e2c2', '#fcf2da', '#fffaee')
const mint = ramp('#3f7664', '#659c83', '#93c2a5', '#bfdfc4', '#ecf6e2')
const silver = ramp('#5f6b80', '#8a96a8', '#b4bfcc', '#d8dfe4', '#f4f6f0')
const gold = ramp('#a06a24', '#d69a38', '#f4c658', '#fbe08c', '#fff4c8')

/** A ball of two halves: coloured above, cream below. */
function capsule(p: Picture, x: number, y: number, r: number, paint: Ramp, turn = 0) {
  const round = blob(x, y, r, r, p.random, 0.01, 14)
  // The whole ball is cream first; the coloured half is then laid over its upper part.
  p.touches(t => ball(t, x, y, r, r, cream))
  const lid = smooth([
    [x - r * 1.1, y + r * 0.04],
    [x, y + r * 0.2],
    [x + r * 1.1, y + r * 0.04],
  ])
  // The outline is clipped outside the turn and the halves are turned inside it, so the seam tilts
  // while the ball's edge stays as it is.
  p.group({ clip: round }, () =>
    p.group({ turn: [turn, x, y] }, () => {
      // Closes the sagging seam far above the ball, at 1.3 of its radius, so that the region takes
      // in the whole upper part and the round clip alone sets the edge.
      const upper = `${lid}L${at(x + r * 1.2, y - r * 1.3)}L${at(x - r * 1.2, y - r * 1.3)}Z`
      p.group({ clip: upper }, () => {
        // An even ground under the touches, so that no cream shows between them.
        p.fill(round, paint(0.5))
        p.touches(t => ball(t, x, y, r * 1.02, r * 1.02, paint))
      })
      p.line(lid, paint(0.16), r * 0.09, { opacity: 0.5, move: [0, r * 0.05] })
      p.line(lid, linen(1), r * 0.06)
    }),
  )
  // Painted outside the turned group, so the shine stays at the upper left however the capsule
  // lies.
  p.fill(blob(x - r * 0.4, y - r * 0.46, r * 0.2, r * 0.13, p.random, 0.05, 9), '#fffdf2', { opacity: 0.9 })
}

/** One for each rank of what is inside. */
export const capsules = [silver, azure, lilac, gold].map((paint, i) => (): Picture => {
  // The position gives both colour and seed, so the order of the four paints is the order of the
  // ranks.
  const p = new Picture(256, 256, 61 + i)
  p.glow(134, 226, 84, 16, '#2b2a50', 0.4)
  capsule(p, 128, 126, 100, paint, -12)
  return p
})

/** Stands on a fair: a glass full of capsules, a crank, and a mouth where they come out. */
export function capsuleMachine(): Picture {
  const p = new Picture(600, 760, 71)
  const { random } = p
  contact(p, 300, 712, 230, 30, '#1f2a3a')

  // Its foot and its body
  const foot = rounded([112, 664, 376, 50], 22)
  surface(p, foot, [112, 664, 376, 50], berry, { top: 0.5, bottom: 0.22, side: 0.2, touch: [40, 6] })
  const body = smooth(
    [
      [150, 396],
      [300, 388],
      [450, 396],
      [466, 540],
      [466, 666],
      [300, 678],
      [134, 666],
      [134, 540],
    ],
    true,
  )
  surface(p, body, [118, 388, 364, 294], rose, {
    top: 0.56,
    bottom: 0.3,
    side: 0.26,
    touch: [44, 8],
    touches: 900,
  })
  p.group({ clip: body }, () => {
    for (const x of [168, 232, 296, 360, 424])
      p.fill(`M${at(x, 380)}h30l${at(x > 296 ? 10 : -2, 310)}h-36Z`, linen(0.86), { opacity: 0.5 })
    p.glow(470, 560, 90, 190, '#5a3354', 0.4)
    p.glow(170, 450, 90, 110, '#fff6dc', 0.4)
  })

  // The glass and what lies in it
  const [gx, gy, r] = [300, 232, 178]
  const glass = blob(gx, gy, r, r * 0.97, random, 0.006, 18)
  p.fill(glass, azure(0.5), { opacity: 0.92 })
  p.group({ clip: glass }, () => {
    p.glow(250, 150, 150, 130, '#f6fbf0', 0.8)
    const paints = [gold, mint, rose, azure, lilac, berry, honey]
    // Runs on through the rows. Steps of three through seven paints meet each colour once before
    // one comes again: 0, 3, 6, 2, 5, 1, 4.
    let i = 0
    // Height, first x and number for each row, 24 capsules in all. They stand 68 apart but are 74
    // wide, so neighbours overlap a little, and lower rows cover upper ones. The middle row
    // reaches past the glass on both sides and is cut by the clip.
    for (const [y, from, count] of [
      [196, 196, 4],
      [246, 160, 5],
      [298, 132, 6],
      [350, 150, 5],
      [396, 190, 4],
    ] as const)
      for (let k = 0; k < count; k++, i++)
        capsule(
          p,
          from + k * 68 + random.wobble(8),
          y + random.wobble(9),
          37,
          paints[(i * 3) % paints.length],
          random.between(-70, 70),
        )
    p.glow(430, 330, 130, 160, '#33406e', 0.42)
  })
  // Drawn after the clipped group, so that the rim keeps its full width.
  p.line(glass, '#fffdf2', 7, { opacity: 0.6 })
  p.line(glass, azure(0.2), 3, { opacity: 0.5, scale: 1 })
  p.fill(
    smooth(
      [
        [164, 230],
        [172, 150],
        [226, 90],
        [238, 100],
        [194, 158],
        [182, 232],
      ],
      true,
    ),
    '#fffdf2',
    { opacity: 0.72 },
  )
  p.fill(blob(256, 80, 14, 9, random, 0.04, 9), '#fffdf2', { opacity: 0.72 })

  // Collar and lid
  const collar = rounded([140, 380, 320, 36], 16)
  // Covers y from 380 to 416 and so hides both the lower end of the glass, at about 405, and the
  // upper edge of the body.
  surface(p, collar, [140, 380, 320, 36], brass, { top: 0.86, bottom: 0.4, side: 0.3, touch: [40, 4] })
  const lid = smooth(
    [
      [204, 74],
      [232, 40],
      [300, 28],
      [368, 40],
      [396, 74],
      [300, 84],
    ],
    true,
  )
  surface(p, lid, [204, 28, 192, 56], berry, { top: 0.7, bottom: 0.34, side: 0.24, touch: [30, 5] })
  p.touches(t => ball(t, 300, 24, 19, 18, brass))

  // The plate on which the crank turns
  const plate = rounded([216, 430, 168, 122], 30)
  p.fill(plate, berry(0.1), { move: [4, 6], opacity: 0.5 })
  // Its middle is (300, 491). For the crank's own middle to lie there, its picture of 320 has to
  // start at (140, 331); move the two together.
  surface(p, plate, [216, 430, 168, 122], linen, { top: 0.9, bottom: 0.66, side: 0.1, touch: [30, 5] })
  // The mouth, with one that is just coming
  const opening = rounded([222, 574, 156, 92], 34)
  p.fill(opening, brass(0.72))
  p.line(opening, brass(0.3), 4)
  const inside = rounded([234, 586, 132, 76], 26)
  p.fill(inside, '#43263f')
  // The capsule reaches down to 672 but the opening ends at 662, so the clip cuts it and it seems
  // to lie inside.
  p.group({ clip: inside }, () => capsule(p, 304, 634, 38, gold, 18))
  return p
}

/** Turns about its middle, which lies on the plate of the machine. */
export function crank(): Picture {
  const p = new Picture(320, 320, 72)
  p.touches(t => ball(t, 160, 160, 47, 47, brass))
  p.fill(starPath(160, 160, 25), honey(0.98))
  // The knob ends 149 from the middle, less than the 160 to the edge, so the crank stays within
  // its square at any turn.
  p.group({ turn: [-24, 160, 160] }, () => {
    const arm = rounded([156, 147, 118, 26], 13)
    p.fill(arm, berry(0), { move: [4, 8], opacity: 0.4 })
    surface(p, arm, [156, 147, 118, 26], brass, { top: 0.9, bottom: 0.4, side: 0, touch: [30, 4] })
    p.touches(t => ball(t, 278, 160, 31, 31, mint))
  })
  // The dark and the bright disc come last and make a pin over the end of the arm.
  p.fill(blob(160, 160, 12, 12, p.random, 0, 10), brass(0.2))
  p.fill(blob(158, 157, 10, 10, p.random, 0, 10), brass(0.95))
  return p
}
