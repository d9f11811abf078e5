/*
 * Supplies stage dressing, namely side curtains, a scalloped valance and footlights, and puts it
 * together in a puppet theatre. The helpers paint into the picture they are given and take their
 * widths from it, so the caller decides what lies in front. In the theatre the backdrop and
 * hanging stars come first, then the boards, the curtains, the valance over their tops, and the
 * lamps and confetti in front.
 */
import { starPath } from '../../../src/art/star'
import {
  at,
  ball,
  berry,
  blob,
  brass,
  cloud,
  drape,
  honey,
  linen,
  n,
  type Picture,
  type Point,
  paleWood,
  paper,
  type Ramp,
  smooth,
  stroke,
  worlds,
} from '../../kit'
import { planks, upright } from './parts'

/** A curtain that is gathered to one side: -1 left, 1 right. */
export function gathered(
  p: Picture,
  side: number,
  inner: number,
  tie: number,
  top: number,
  foot: number,
  cloth: Ramp,
) {
  // The outer edge lies 20 beyond the picture, so no gap shows at the side. In the helper below, u
  // runs from that edge at 0 to the given x at 1.
  const edge = side < 0 ? -20 : p.width + 20
  const on = (u: number, x: number) => edge + (x - edge) * u
  const upper: Point[] = [0, 0.25, 0.5, 0.75, 1].map(u => [on(u, inner), top])
  const waist: Point[] = [0, 0.25, 0.5, 0.75, 1].map(u => [on(u, tie), top + (foot - top) * 0.62 + u * 16])
  // The hem ends 46 nearer to the outer edge than the tie: 150 for a left tie at 196, 874 for a
  // right one at 828.
  const hem: Point[] = [0, 0.25, 0.5, 0.75, 1].map((u, i) => [on(u, tie - side * -46), foot + (i % 2) * 10])
  // Points are built from the outer edge inwards, which for the right curtain means right to left.
  // Turning them round hands drape both curtains in the same direction.
  const order = (line: Point[]) => (side < 0 ? line : [...line].reverse())
  // The lower part goes first, so the upper one falls over it at the waist.
  drape(p, order(waist), order(hem), cloth, 6, 0.5)
  drape(p, order(upper), order(waist), cloth, 7, 0.56)
  // Index 4 is the inner end of the waist and relies on the five steps above; the cord's three
  // strokes all aim at it.
  const [x, y] = waist[4]
  p.line(`M${at(edge, y - 30)}Q${at((edge + x) / 2, y + 26)} ${at(x + side * 4, y - 4)}`, brass(0.1), 26, {
    move: [0, 5],
  })
  p.line(`M${at(edge, y - 30)}Q${at((edge + x) / 2, y + 26)} ${at(x + side * 4, y - 4)}`, brass(0.66), 22)
  p.line(`M${at(edge, y - 36)}Q${at((edge + x) / 2, y + 18)} ${at(x + side * 4, y - 10)}`, brass(1), 5, {
    opacity: 0.7,
  })
}

/** The scalloped cloth over a stage, with a golden fringe. */
export function valance(p: Picture, foot: number, cloth: (part: number) => Ramp, count = 6) {
  const wide = p.width / count
  for (let i = 0; i < count; i++) {
    const x = i * wide
    // Half a sine wave makes the scallop: with foot 172 the cloth ends at 128 where two pieces
    // meet and at 190 in the middle.
    const low: Point[] = [0, 0.25, 0.5, 0.75, 1].map(u => [
      x + u * wide,
      foot - 44 + Math.sin(u * Math.PI) * 62,
    ])
    drape(
      p,
      [
        [x, -20],
        [x + wide, -20],
      ],
      low,
      cloth(i),
      4,
      0.6 - (i / count) * 0.12,
    )
    p.line(smooth(low), brass(0.2), 17, { move: [0, 5] })
    p.line(smooth(low), brass(0.7), 13)
  }
  p.touches(t => {
    for (let i = 1; i < count; i++) ball(t, i * wide, foot - 34, 17, 17, honey, i * 20)
  })
}

/** Shell lamps along the rim of a stage. */
export function footlights(p: Picture, count: number) {
  for (let i = 0; i < count; i++) {
    // Spreads the lamps evenly about the middle, 120 apart; seven of them reach 360 to either
    // side. Their heights are fixed numbers and don't follow the picture.
    const x = p.width / 2 + (i - (count - 1) / 2) * 120
    const shell = `M${x - 38} 1484Q${x - 44} 1424 ${x} 1418Q${x + 44} 1424 ${x + 38} 1484Z`
    p.glow(x, 1440, 110, 80, '#fff0b4', 0.6)
    p.fill(shell, brass(0.16), { move: [2, 5] })
    p.fill(shell, brass(0.6))
    for (const u of [-0.5, 0, 0.5])
      p.line(`M${x + u * 20} 1478L${x + u * 50} 1434`, brass(0.96), 4, { opacity: 0.7 })
  }
}

/** A pet puppet theatre: red curtains, painted clouds, boards in front. */
export function theatre(): Picture {
  const p = upright(203)
  p.wash(
    p.linear([
      [0, '#a9cfdc'],
      [0.5, '#cfe5e0'],
      [0.84, '#f4ead0'],
    ]),
  )
  cloud(p, 350, 760, 460, 150, { opacity: 0.7 })
  cloud(p, 720, 980, 560, 190, { opacity: 0.7 })
  p.touches(t => {
    // Stars of card on threads
    for (const [x, y, r] of [
      [300, 330, 30],
      [452, 250, 22],
      [600, 296, 26],
      [742, 360, 30],
    ]) {
      // The thread starts at 100, a height that the valance covers later, and ends at the star's
      // middle, under the card.
      t.add(0, '#b79a6a', `M${at(x - 1, 100)}h2v${n(y - 100)}h-2z`)
      t.add(1, honey(0.24), starPath(x + 2, y + 4, r))
      t.add(2, honey(0.8), starPath(x, y, r))
    }
  })
  p.glow(512, 820, 420, 560, '#fff7dc', 0.5)
  planks(p, 1190, paleWood, 6, 0.6)
  p.glow(512, 1230, 560, 60, worlds.meadow.shade, 0.4)
  // The two calls mirror each other about 512: 330 and 694, 196 and 828. Change them in pairs.
  gathered(p, -1, 330, 196, 100, 1290, berry)
  gathered(p, 1, 694, 828, 100, 1290, berry)
  valance(p, 172, () => berry)
  footlights(p, 7)
  p.touches(t => {
    for (let i = 0; i < 60; i++)
      t.add(
        0,
        [honey(0.8), linen(0.9), berry(0.6)][i % 3],
        stroke(t.random.between(150, 870), t.random.between(1240, 1400), t.random() * 3, 13, 6),
      )
  })
  p.fill(blob(512, 1530, 700, 26, p.random, 0.01), paleWood(0.1), { opacity: 0.5 })
  paper(p, { shade: '#5a3040', foot: 0.2 })
  return p
}
