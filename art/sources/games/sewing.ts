/*
 * Makes the art for sewing: ten cloth patches, a table with tools at its edge, and a finished
 * quilt. Motifs are drawing functions with one signature, so patches and quilt can place the same
 * star, heart and paw at different sizes. The patches are stored as functions that draw only when
 * called. The small helpers for spool, button and cushion paint into a picture handed to them, so
 * whatever is called later lies on top.
 */
import { starPath } from '../../../src/art/star'
import {
  at,
  azure,
  type Box,
  berry,
  blob,
  honey,
  iron,
  lilac,
  linen,
  Picture,
  type Point,
  paleWood,
  paper,
  polygon,
  type Ramp,
  ramp,
  rose,
  rounded,
  sage,
  smooth,
  surface,
  wood,
} from '../../kit'
import { upright } from './parts'

/**
 * The point is the middle of the motif and s its scale; a new motif must keep all its offsets in
 * multiples of s, since patch draws at 52 and quilt at 36.
 */
type Motif = (p: Picture, x: number, y: number, s: number, colour: string) => void

const star: Motif = (p, x, y, s, colour) => {
  // The stroke on the same path reaches 0.15 of s beyond the fill, which fattens the star and
  // blunts its thin points.
  p.line(starPath(x, y, s), colour, s * 0.3)
  p.fill(starPath(x, y, s), colour)
}

/**
 * One path from the lower tip up the left side to the notch and down the mirrored right side. With
 * y 129 and s 52 the tip is at 181 and the notch at about 108.
 */
const heart: Motif = (p, x, y, s, colour) =>
  p.fill(
    `M${at(x, y + s)}C${at(x - s * 1.7, y - s * 0.2)} ${at(x - s * 0.7, y - s * 1.3)} ${at(x, y - s * 0.4)}C${at(x + s * 0.7, y - s * 1.3)} ${at(x + s * 1.7, y - s * 0.2)} ${at(x, y + s)}Z`,
    colour,
  )

const paw: Motif = (p, x, y, s, colour) => {
  p.fill(blob(x, y + s * 0.36, s * 0.7, s * 0.54, p.random, 0.01), colour)
  for (const [u, v] of [
    [-0.86, -0.1],
    [-0.32, -0.6],
    [0.32, -0.6],
    [0.86, -0.1],
  ])
    p.fill(blob(x + u * s, y + v * s, s * 0.25, s * 0.32, p.random, 0.01), colour)
}

/** The edge of a patch as pinking shears cut it. */
function pinked([x, y, w, h]: Box, teeth: number, deep: number): string {
  // The corners run clockwise on the screen. That order makes the offset further down point into
  // the box on all four sides; reversed, the notches would stick out.
  const corners: Point[] = [
    [x, y],
    [x + w, y],
    [x + w, y + h],
    [x, y + h],
  ]
  const edge = corners.flatMap(([x0, y0], side) => {
    const [x1, y1] = corners[(side + 1) % 4]
    // Each side lies along one axis, so dividing by w and h gives a unit direction such as (1, 0)
    // or (0, -1). A box without width or height would break this.
    const [ax, ay] = [(x1 - x0) / w, (y1 - y0) / h]
    // Even points are pushed in by deep, odd ones stay on the edge, and the far corner is left to
    // the next side. For the box at 10, 10 with side 236, 13 teeth and depth 8, the top side
    // starts (10, 18), then (19.1, 10).
    return Array.from({ length: 2 * teeth }, (_, i): Point => {
      const [k, inside] = [i / (2 * teeth), i % 2 ? 0 : deep]
      return [x0 + (x1 - x0) * k - ay * inside, y0 + (y1 - y0) * k + ax * inside]
    })
  })
  return polygon(edge)
}

type Weave = 'plain' | 'stripes' | 'dots' | 'checks'

/** A square of cloth, soft and a little padded. */
function patch(cloth: Ramp, weave: Weave, motif?: Motif): () => Picture {
  return () => {
    // The seed hangs on the weave's name alone: 'dots' gives 35, 'plain' 36. Patches of one weave
    // therefore share a seed, whatever their cloth.
    const p = new Picture(256, 256, 31 + weave.length)
    const box = [10, 10, 236, 236] as const
    const shape = pinked(box, 13, 8)
    surface(p, shape, box, cloth, { top: 0.74, bottom: 0.6, side: 0.1, touch: [30, 6], touches: 420 })
    // The weaves are drawn right across the canvas; the clip cuts them off at the pinked edge.
    p.group({ clip: shape }, () => {
      if (weave === 'stripes')
        for (let x = 22; x < 256; x += 38) p.line(`M${x} 0V256`, linen(0.96), 13, { opacity: 0.3 })
      if (weave === 'checks')
        for (let k = 16; k < 256; k += 48) p.line(`M${k} 0V256M0 ${k}H256`, linen(0.96), 16, { opacity: 0.2 })
      // Five dots to a row, with every second row shifted by 26, half the spacing. Dot 0 sits at
      // (18, 18) and dot 5 at (44, 48).
      if (weave === 'dots')
        for (let i = 0; i < 41; i++)
          p.fill(
            blob(
              18 + (i % 5) * 52 + (i % 10 > 4 ? 26 : 0),
              18 + Math.floor(i / 5) * 30,
              7,
              7,
              p.random,
              0.03,
            ),
            linen(0.96),
            { opacity: 0.42 },
          )
      // Only the inner half of this blurred stroke survives the clip, and it darkens the rim so
      // that the cloth looks padded.
      p.line(shape, cloth(0), 26, { opacity: 0.3, blur: 8 })
      p.glow(104, 92, 130, 110, '#fffaf0', 0.42)
    })
    if (motif) {
      // The first, darker motif lies 3 right and 5 down of the second and serves as its shadow, so
      // the two must keep this order.
      motif(p, 131, 134, 52, cloth(0.2))
      motif(p, 128, 129, 52, linen(0.94))
    }
    return p
  }
}

const mint = ramp('#3f7664', '#659c83', '#93c2a5', '#bfdfc4', '#ecf6e2')
const dusk = ramp('#4a5688', '#6c79ab', '#98a4cc', '#c4cce4', '#eef0f8')

/** For each of the seven animals one on which it stands out, then three that only adorn. */
export const patches = [
  patch(azure, 'dots'),
  patch(rose, 'checks'),
  patch(mint, 'stripes'),
  patch(honey, 'dots'),
  patch(dusk, 'checks'),
  patch(berry, 'stripes'),
  patch(sage, 'plain'),
  patch(lilac, 'plain', heart),
  patch(honey, 'plain', star),
  patch(rose, 'plain', paw),
]

/** A spool of thread, lying ready. */
function spool(p: Picture, x: number, y: number, s: number, thread: Ramp, turn: number) {
  // The shadow stays outside the turned group, so it falls to the lower right however the spool is
  // tilted.
  p.glow(x + 10, y + 14, s * 1.1, s * 0.9, '#4a2c2a', 0.5)
  p.group({ turn: [turn, x, y] }, () => {
    // An end reaches from 0.53 to 0.79 of s, while the thread body reaches 0.56. That small
    // overlap, with the body drawn later, leaves no gap between them.
    for (const side of [-1, 1]) {
      const end = [x + side * s * 0.66 - s * 0.13, y - s * 0.56, s * 0.26, s * 1.12] as const
      p.fill(rounded(end, s * 0.1), wood(0.3), { move: [3, 4] })
      p.fill(rounded(end, s * 0.1), wood(0.9))
    }
    const body = [x - s * 0.56, y - s * 0.44, s * 1.12, s * 0.88] as const
    const light = { top: 0.84, bottom: 0.2, side: 0, angle: 1.57, touch: [20, 3] } as const
    surface(p, rounded(body, s * 0.1), body, thread, light)
    for (let i = 0; i < 13; i++)
      p.line(`M${x - s * 0.5 + i * s * 0.083} ${y - s * 0.42}v${s * 0.84}`, thread(0.1), 2, { opacity: 0.4 })
  })
}

/**
 * Stacks discs from the shadow up to the face, then a groove and four holes. Apart from the
 * shadow's offset, the measures scale with r, so the button can be drawn at any size.
 */
function button(p: Picture, x: number, y: number, r: number, paint: Ramp) {
  p.fill(blob(x + 4, y + 6, r, r, p.random, 0, 14), '#4a2c2a', { opacity: 0.4 })
  p.fill(blob(x, y, r, r, p.random, 0, 14), paint(0.34))
  p.fill(blob(x - 1, y - 2, r * 0.92, r * 0.92, p.random, 0, 14), paint(0.7))
  p.line(blob(x, y, r * 0.66, r * 0.66, p.random, 0, 14), paint(0.4), r * 0.1)
  for (const [u, v] of [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ])
    p.fill(blob(x + u * r * 0.22, y + v * r * 0.22, r * 0.1, r * 0.1, p.random, 0, 8), paint(0))
}

/** A needle cushion like a tomato, with a few pins. */
function pinCushion(p: Picture, x: number, y: number, r: number) {
  p.glow(x + 10, y + 16, r * 1.4, r * 1.2, '#4a2c2a', 0.5)
  const box = [x - r, y - r * 0.9, 2 * r, r * 1.8] as const
  surface(p, blob(x, y, r, r * 0.9, p.random, 0.02, 18), box, berry, {
    top: 0.74,
    bottom: 0.34,
    side: 0.2,
    touch: [24, 6],
  })
  // Six seams, 60 degrees apart, bend from the middle to the rim. They end at 0.88 of r in height,
  // just inside the cushion's 0.9.
  for (let i = 0; i < 6; i++) {
    const angle = (i / 6) * 2 * Math.PI + 0.3
    const [c, d] = [Math.cos(angle), Math.sin(angle)]
    p.line(
      `M${at(x, y)}Q${at(x + c * r * 0.6 + 6, y + d * r * 0.5)} ${at(x + c * r, y + d * r * 0.88)}`,
      berry(0.06),
      3,
      { opacity: 0.6 },
    )
  }
  // Each row gives the point where a pin goes in, in units of r from the middle. The pin leans
  // outwards and its head sits at the far end: with r 38, (0.5, -0.3) enters at (19, -11.4) and
  // carries its head at about (28.5, -31.2).
  for (const [u, v, colour] of [
    [-0.3, -0.5, honey(0.8)],
    [0.16, -0.66, azure(0.8)],
    [0.5, -0.3, linen(1)],
  ] as const) {
    p.line(`M${at(x + u * r, y + v * r)}l${at(u * r * 0.5, -r * 0.5)}`, iron(0.9), 3)
    p.fill(blob(x + u * r * 1.5, y + v * r - r * 0.52, 7, 7, p.random, 0, 10), colour)
  }
}

/** A table in the sun, and at its edges what one needs to sew. */
export function sewingTable(): Picture {
  const p = upright(209)
  const boards = 9
  for (let i = 0; i < boards; i++) {
    // A board is one unit wider than its ninth of 1024, so the next one overlaps it and no
    // background shines through the joint.
    const box = [(i * 1024) / boards, 0, 1024 / boards + 1, 1536] as const
    const tone = 0.64 + p.random.wobble(0.05)
    surface(p, rounded(box, 1), box, paleWood, {
      top: tone + 0.07,
      bottom: tone - 0.05,
      side: 0.06,
      angle: 1.57,
      touch: [150, 5],
      touches: 460,
      amount: 0.1,
    })
  }
  // The joints wait until all boards are down, since a later board would cover half of the line.
  // Starting at 1 gives eight joints for nine boards and none at the picture's rim; the pale line
  // beside each is its lit edge.
  for (let i = 1; i < boards; i++) {
    const x = (i * 1024) / boards
    p.line(`M${x} 0V1536`, paleWood(0.08), 4, { opacity: 0.42 })
    p.line(`M${x + 4} 0V1536`, paleWood(0.98), 2, { opacity: 0.4 })
  }
  p.glow(380, 420, 620, 700, '#fff4d6', 0.42)
  // Beside the short first line there is room for them on every phone
  const thread: Point[] = [
    [262, 66],
    [300, 92],
    [330, 50],
    [372, 74],
  ]
  p.line(smooth(thread), '#4a2c2a', 6, { opacity: 0.2, move: [4, 6] })
  p.line(smooth(thread), berry(0.4), 5)
  spool(p, 216, 62, 42, berry, -14)
  button(p, 722, 88, 18, honey)
  button(p, 758, 46, 15, azure)
  pinCushion(p, 822, 72, 38)
  paper(p, { shade: '#6a4030', foot: 0.16, bloom: 0.3 })
  return p
}

/** A finished blanket of patches, seen from above. */
export function quilt(): Picture {
  const p = new Picture(720, 480, 57)
  const cloths = [azure, rose, honey, sage, lilac, berry, mint, dusk]
  const motifs = [star, heart, paw]
  p.wash(linen(0.86))
  for (let i = 0; i < 12; i++) {
    // The cells are 180 by 160 and the patches 170 by 150, set in by 5, so 10 units of linen show
    // between neighbours.
    const [column, line] = [i % 4, Math.floor(i / 4)]
    const [x, y] = [column * 180 + 5, line * 160 + 5]
    // The index moves by 3 across and by 5 down, so with eight cloths no two patches side by side
    // or one above the other match. Diagonal ones do: (0, 0) and (1, 1) both get azure. Another
    // number of cloths needs this checked anew.
    const cloth = cloths[(column * 3 + line * 5) % cloths.length]
    const box = [x, y, 170, 150] as const
    const light = { top: 0.78, bottom: 0.62, side: 0.08, touch: [24, 6], touches: 260 } as const
    surface(p, rounded(box, 16), box, cloth, light)
    p.line(rounded([x + 10, y + 10, 150, 130], 10), linen(0.98), 3, { opacity: 0.7 })
    // Odd i means columns 1 and 3 of each line. The motifs then come as heart, star, paw and again
    // heart, star, paw.
    if (i % 2) motifs[i % 3](p, x + 85, y + 75, 36, linen(0.96))
  }
  return p
}
