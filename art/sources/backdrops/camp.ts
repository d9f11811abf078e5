/*
 * Paints a glowing tent, a campfire and a rocket onto a picture that the caller owns. Each painter
 * takes a point on the ground and one size, from which nearly all its measures follow. Nothing is
 * returned or remembered; what is painted later covers what came before, so the calls run from
 * back to front and their order matters. The round shapes of the rocket's window also draw from
 * the picture's random numbers.
 */
import {
  at,
  azure,
  beam,
  blob,
  honey,
  linen,
  type Picture,
  type Point,
  type Ramp,
  rose,
  shadow,
  smooth,
  surface,
} from '../../kit'

/** A tent that glows from within; `s` is half its width. */
export function tent(p: Picture, x: number, y: number, s: number, cloth: Ramp = honey): void {
  shadow(p, x, y + 4, s * 1.3, s * 0.14, { colour: '#1e2348', opacity: 0.5 })
  p.glow(x, y - s * 0.3, s * 2.4, s * 1.6, '#ffcf7e', 0.36)
  // Both cloth panels start from this peak, so they meet without a gap.
  const [peak, back]: Point[] = [
    [x - s * 0.18, y - s * 1.12],
    [x + s * 0.5, y - s * 1.02],
  ]
  // The shaded side panel. Its lower corner at x + 0.5s is also the right corner of the front,
  // which is painted over it.
  const side = `M${at(...peak)}Q${at(x + s * 0.2, y - s * 1.02)} ${at(...back)}Q${at(x + s * 0.8, y - s * 0.4)} ${at(x + s * 1.14, y - s * 0.08)}L${at(x + s * 0.5, y)}Q${at(x + s * 0.1, y - s * 0.5)} ${at(...peak)}Z`
  surface(p, side, [x - s * 0.2, y - s * 1.12, s * 1.4, s * 1.12], cloth, {
    top: 0.4,
    bottom: 0.24,
    touch: [s * 0.3, s * 0.05],
    angle: 0.9,
    side: 0.5,
  })
  const front = `M${at(...peak)}Q${at(x - s * 0.5, y - s * 0.42)} ${at(x - s * 0.92, y)}H${x + s * 0.5}Q${at(x + s * 0.12, y - s * 0.5)} ${at(...peak)}Z`
  surface(p, front, [x - s, y - s * 1.12, s * 1.5, s * 1.12], cloth, {
    top: 0.7,
    bottom: 0.9,
    touch: [s * 0.3, s * 0.05],
    angle: 2.1,
    side: 0.3,
  })
  const mouth = `M${at(x - s * 0.18, y - s * 0.98)}Q${at(x - s * 0.34, y - s * 0.4)} ${at(x - s * 0.5, y)}H${x + s * 0.16}Q${at(x - s * 0.04, y - s * 0.5)} ${at(x - s * 0.18, y - s * 0.98)}Z`
  // The light is brightest at the ground: the gradient runs from dark at y - s to pale at y.
  p.fill(
    mouth,
    p.linear(
      [
        [0, '#a8633c'],
        [0.5, '#f3ae58'],
        [1, '#fff0b8'],
      ],
      [x, y - s],
      [x, y],
    ),
  )
  // The hem ends at 0.56s left of the middle, just outside the opening's 0.5s, and so frames it.
  p.line(
    `M${at(x - s * 0.18, y - s * 0.98)}Q${at(x - s * 0.34, y - s * 0.4)} ${at(x - s * 0.56, y)}`,
    linen(0.8),
    s * 0.05,
  )
  p.line(`M${at(...peak)}L${at(x - s * 0.18, y - s * 1.3)}`, '#6b5148', s * 0.05)
}

/** A small fire between stones. */
export function campfire(p: Picture, x: number, y: number, s: number): void {
  p.glow(x, y - s * 0.4, s * 5, s * 2.6, '#ffb45e', 0.5)
  beam(p, [x - s * 0.8, y], [x + s * 0.7, y - s * 0.24], s * 0.3, { tone: 0.3 })
  beam(p, [x - s * 0.7, y - s * 0.24], [x + s * 0.8, y], s * 0.3, { tone: 0.4 })
  // The largest flame must come first, as each smaller one lies inside it. With s = 20 the tips
  // stand 38, 26.6 and about 16 above the ground, while the base stays at the same height.
  for (const [k, colour] of [
    [1, '#e8743c'],
    [0.7, '#f9ab52'],
    [0.42, '#ffe08c'],
  ] as const)
    p.fill(
      `M${at(x - s * 0.56 * k, y - s * 0.18)}Q${at(x - s * 0.6 * k, y - s * 0.9 * k)} ${at(x + s * 0.08, y - s * 1.9 * k)}Q${at(x + s * 0.74 * k, y - s * 0.8 * k)} ${at(x + s * 0.56 * k, y - s * 0.18)}Z`,
      colour,
    )
}

/** A round little rocket on three fins, ready for the way home. */
export function rocket(p: Picture, x: number, y: number, h: number): void {
  const w = h * 0.17
  shadow(p, x + 8, y + 2, w * 2, h * 0.04, { colour: '#3d3570', opacity: 0.5 })
  // The sign of side mirrors the fin and its size narrows it: -1 and 1 give the outer pair, 0.16
  // the slim one seen from the front.
  const fin = (side: number) =>
    `M${at(x + side * w * 0.7, y - h * 0.42)}Q${at(x + side * w * 2, y - h * 0.3)} ${at(x + side * w * 1.9, y)}Q${at(x + side * w * 1.3, y - h * 0.12)} ${at(x + side * w * 0.6, y - h * 0.13)}Z`
  for (const side of [-1, 1])
    surface(p, fin(side), [x - w * 2, y - h * 0.42, w * 4, h * 0.42], rose, {
      top: side < 0 ? 0.56 : 0.34,
      bottom: 0.26,
      touch: [h * 0.1, 3],
      angle: 1.3,
    })
  // One edge of the hull from bottom to nose. With h = 100, w is 17 and the widest point lies
  // 17.68 from the middle, 40.6 above the ground. The last factor is 0, so both edges meet at the
  // tip.
  const line = (side: number) =>
    [0, 0.14, 0.34, 0.56, 0.78, 1].map(
      (v, i): Point => [x + side * w * [0.62, 0.92, 1.04, 0.94, 0.56, 0][i], y - h * (0.1 + v * 0.9)],
    )
  // Goes up the left edge and back down the right. slice(1) drops the second path's move command,
  // so that the L joins both into one outline.
  const hull = `${smooth(line(-1))}L${smooth(line(1).reverse()).slice(1)}Z`
  surface(p, hull, [x - w * 1.1, y - h, w * 2.2, h * 0.9], linen, {
    top: 0.86,
    bottom: 0.66,
    touch: [h * 0.12, 4],
    angle: 1.57,
    side: 0.9,
  })
  // Nose cap and lower band are drawn 4w wide, more than the hull, and the clip trims them to its
  // curve.
  p.group({ clip: hull }, () => {
    surface(
      p,
      `M${x - w * 2} ${y - h}h${w * 4}v${h * 0.2}q${-w * 2} ${h * 0.05} ${-w * 4} 0z`,
      [x - w, y - h, w * 2, h * 0.24],
      rose,
      {
        top: 0.6,
        bottom: 0.4,
        side: 0.8,
        touch: [18, 4],
      },
    )
    p.fill(`M${x - w * 2} ${y - h * 0.2}h${w * 4}v${h * 0.05}h${-w * 4}z`, rose(0.4))
  })
  const [pane, r] = [y - h * 0.58, w * 0.54]
  p.fill(blob(x, pane, r * 1.3, r * 1.3, p.random, 0, 14), azure(0.1))
  p.fill(blob(x, pane, r, r, p.random, 0, 14), '#ffe9b0')
  p.fill(blob(x - r * 0.3, pane - r * 0.3, r * 0.36, r * 0.28, p.random, 0, 10), '#fffdf2')
  // Comes last, because this fin stands in front of the hull.
  p.fill(fin(0.16), rose(0.2))
}
