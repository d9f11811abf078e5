/*
 * Paints one fern as many small dabs handed to the caller's Touches. A leaf's place in the fan
 * settles its angle, length, sag and depth, and a curve function turns these into points. Pairs of
 * leaflets follow that curve, then eight rib dabs cover its middle.
 */
import { clamp, dab, foliage, lerp, type Point, type Ramp, type Touches, worlds } from '../../kit'

interface Fern {
  ramp?: Ramp
  depth?: number
  leaves?: number
  /** How far the outer leaves lean, in radians. */
  spread?: number
  tone?: number
}

/** A fern: a shuttlecock of arching leaves, each feathered finer towards its tip. `h` is the length of a leaf. */
export function fern(t: Touches, x: number, y: number, h: number, options: Fern = {}): void {
  const ramp = foliage(options.ramp ?? worlds.lichtung.leaf)
  const { depth = 0, leaves = 11, spread = 1.25, tone = 0.5 } = options
  const { random } = t
  for (let i = 0; i < leaves; i++) {
    const u = lerp(-1, 1, i / (leaves - 1))
    // Odd leaves form a back row: shorter, darker and 2 lower in depth. With 11 leaves the upright
    // middle one, i = 5, belongs to it.
    const back = i % 2 === 1
    const angle = -Math.PI / 2 + u * spread + random.wobble(0.1)
    const length = h * random.between(0.82, 1.08) * (back ? 0.84 : 1)
    const sag = length * lerp(0.12, 0.5, Math.abs(u))
    const on = (k: number): Point => [
      x + Math.cos(angle) * length * k,
      y + Math.sin(angle) * length * k + sag * k ** 2.4,
    ]
    const own = tone - u * 0.1 - (back ? 0.18 : 0)
    const layer = depth + (back ? 0 : 2) + (1 - Math.abs(u)) * 1.5
    const pairs = Math.round(14 + length / 8)
    for (let k = 1; k <= pairs; k++) {
      const v = k / pairs
      const [px, py] = on(v)
      const [qx, qy] = on(v - 0.03)
      const heading = Math.atan2(py - qy, px - qx)
      // Leaflets swell over the first fifth of the leaf and shrink to 1.5 at its tip; a length of
      // 100 gives about 18.5 at v = 0.2.
      const size = length * 0.2 * Math.min(1, v * 5) * (1 - v) ** 0.72 + 1.5
      for (const side of [-1, 1]) {
        const turn = heading + side * lerp(1.3, 0.8, v)
        const lit = clamp(
          own - Math.sin(turn) * 0.12 - Math.cos(turn) * 0.07 + v * 0.1 + random.wobble(0.05),
          0,
          1,
        )
        // Brighter dabs rise by at most 0.32, which stays below the rib at layer + 0.5.
        t.add(
          layer + Math.round(lit * 8) * 0.04,
          ramp(lit),
          dab(px, py, turn, size, Math.max(1.4, size * 0.22)),
        )
      }
    }
    for (let k = 0; k < 8; k++) {
      const [[ax, ay], [bx, by]] = [on(k / 8), on((k + 1) / 8)]
      t.add(
        layer + 0.5,
        ramp(own + 0.2),
        dab(ax, ay, Math.atan2(by - ay, bx - ax), Math.hypot(bx - ax, by - ay) * 1.2, lerp(2.4, 1, k / 8)),
      )
    }
  }
}
