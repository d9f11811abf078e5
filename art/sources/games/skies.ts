/*
 * Paints one wide scene of two hot-air balloons joined by a cord above the clouds. The scene is
 * built from back to front: sky, thin and distant clouds, cord with its small balls, balloons,
 * birds, and at last the near clouds with a pale haze. The balloon helper works from a centre and
 * a radius, but the cord's ends are fixed numbers that fit where the two baskets hang, so balloons
 * and cord must be moved together.
 */
import {
  at,
  azure,
  ball,
  blob,
  cloud,
  honey,
  lerp,
  linen,
  n,
  type Picture,
  type Point,
  paper,
  type Ramp,
  rose,
  sky,
  smooth,
  surface,
  wisp,
  wood,
} from '../../kit'
import { skyOf } from '../backdrops/day'
import { lying } from './parts'

/** A hot-air balloon in stripes, with its basket. */
function airship(p: Picture, x: number, y: number, r: number, stripe: Ramp) {
  // The factor k scales only the sideways offsets; the crown stays at y - r and the mouth at y +
  // 1.1 r.
  const envelope = (k: number) =>
    `M${at(x, y - r)}C${at(x + r * 1.16 * k, y - r)} ${at(x + r * 1.1 * k, y + r * 0.3)} ${at(x + r * 0.26 * k, y + r * 1.1)}H${n(x - r * 0.26 * k)}C${at(x - r * 1.1 * k, y + r * 0.3)} ${at(x - r * 1.16 * k, y - r)} ${at(x, y - r)}Z`
  // The ropes overlap both the envelope and the basket. They are drawn first, so both of their
  // ends are hidden.
  for (const u of [-0.22, 0.22])
    p.line(`M${at(x + u * r, y + r * 1.06)}L${at(x + u * r * 0.8, y + r * 1.56)}`, wood(0.4), 3)
  const basket = [x - r * 0.22, y + r * 1.52, r * 0.44, r * 0.3] as const
  surface(
    p,
    `M${at(basket[0], basket[1])}h${n(basket[2])}l${n(-r * 0.05)} ${n(basket[3])}h${n(-basket[2] + r * 0.1)}z`,
    basket,
    honey,
    { top: 0.6, bottom: 0.3, touch: [14, 4] },
  )
  p.line(`M${at(basket[0] - 3, basket[1])}h${n(basket[2] + 6)}`, wood(0.5), r * 0.06)
  surface(p, envelope(1), [x - r, y - r, r * 2, r * 2.1], linen, {
    top: 0.92,
    bottom: 0.6,
    side: 0.4,
    touch: [r * 0.3, 6],
  })
  p.group({ clip: envelope(1) }, () => {
    // Each pair holds the right and left edge of a coloured panel as a share of the half width;
    // linen stays bare between them. The 1.02 overshoots the outline on purpose of the clip, so no
    // pale sliver is left at the right rim.
    for (const [from, to] of [
      [1.02, 0.7],
      [0.36, 0],
      [-0.36, -0.7],
    ]) {
      const edge = (k: number) =>
        `C${at(x + r * 1.16 * k, y - r)} ${at(x + r * 1.1 * k, y + r * 0.3)} ${at(x + r * 0.26 * k, y + r * 1.1)}`
      // The same kind of curve as edge, but run from mouth to crown with its control points
      // swapped, so that the panel closes.
      const back = `C${at(x + r * 1.1 * to, y + r * 0.3)} ${at(x + r * 1.16 * to, y - r)} ${at(x, y - r)}`
      p.fill(
        `M${at(x, y - r)}${edge(from)}L${at(x + r * 0.26 * to, y + r * 1.1)}${back}Z`,
        stripe(0.62 - from * 0.16),
      )
    }
    // Shifted up and left, the stroke leaves a wide shade inside the right rim and only a narrow
    // one on the left.
    p.line(envelope(1), stripe(0), r * 0.3, { opacity: 0.28, move: [-r * 0.08, -r * 0.08], blur: 8 })
    p.glow(x - r * 0.4, y - r * 0.46, r * 0.46, r * 0.4, '#fffdf2', 0.6)
  })
}

/** Two balloons on one cord sail over a sea of clouds. */
export function cloudTandem(): Picture {
  const p = lying(222)
  sky(p, skyOf('#8fbfe0', '#b9dcea', '#e2eeec', '#f9ead6'), 720)
  wisp(p, 360, 90, 420, 0.6)
  wisp(p, 1200, 130, 460, 0.6)
  wisp(p, 780, 250, 340, 0.4)
  for (const [x, y, w, h, opacity] of [
    [200, 470, 560, 150, 0.5],
    [820, 500, 620, 130, 0.45],
    [1420, 470, 520, 160, 0.5],
  ])
    cloud(p, x, y, w, h, { opacity })
  // Thirteen points hang in a parabola: both ends at 414, the middle at (800, 479), 65 lower.
  const cord: Point[] = Array.from({ length: 13 }, (_, i) => {
    const u = i / 12
    return [lerp(328, 1272, u), 414 + 260 * u * (1 - u)]
  })
  p.line(smooth(cord), wood(0.5), 4)
  p.touches(t => {
    // The first and last points carry no ball, as the cord meets the baskets there.
    for (let i = 1; i < 12; i++) ball(t, cord[i][0], cord[i][1] + 9, 9, 9, [rose, honey, azure][i % 3], i)
  })
  airship(p, 300, 226, 118, rose)
  airship(p, 1300, 226, 118, azure)
  for (const [x, y] of [
    [700, 150],
    [740, 172],
    [676, 184],
  ])
    p.line(`M${x - 15} ${y - 6}q10 -4 15 5q5 -9 16 -4`, '#6f8aa0', 3.4, { opacity: 0.7 })
  const sea: Array<[number, number, number, number]> = [
    [120, 640, 620, 190],
    [640, 660, 640, 150],
    [1120, 650, 640, 180],
    [1560, 640, 460, 200],
    [380, 760, 720, 180],
    [940, 770, 760, 170],
    [1420, 770, 680, 190],
  ]
  for (const [x, y, w, h] of sea) cloud(p, x, y, w, h, { opacity: 0.95 })
  p.fill(blob(800, 790, 900, 60, p.random, 0.01), '#fffaf0', { opacity: 0.6, blur: 14 })
  paper(p, { shade: '#7fa3c4', foot: 0.12 })
  return p
}
