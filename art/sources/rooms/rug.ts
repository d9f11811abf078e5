/*
 * Paints a round rug in perspective as nested ellipses around one centre. `on` turns an angle and
 * a share of the radius into a point, and the rim, yarn, wreath and flower are all placed through
 * it. The flat rings go down first, then thousands of short strokes coloured by the same ring
 * table, then the ornaments.
 */
import { blob, honey, mix, Picture, type Ramp, ramp, stroke } from '../../kit'
import type { Style } from './style'

/** A round rug as it lies on the floor: plaited rings, a wreath, a scalloped rim. */
export const rug =
  ({ cloth, second, sheet, rug: [band, rings] }: Style) =>
  () => {
    const p = new Picture(1000, 520, 9)
    const [cx, cy, rx, ry] = [500, 252, 470, 228]
    const { random } = p
    const on = (angle: number, k: number) =>
      [cx + Math.cos(angle) * rx * k, cy + Math.sin(angle) * ry * k] as const
    // Makes a closed edge of `n` scallops. A quadratic curve reaches just halfway to its control
    // point, hence `deep * 2`: from 0.95 with 0.045 the control lies at 1.04 and the bulge at
    // about 0.99.
    const rim = (k: number, n: number, deep: number) => {
      let path = ''
      for (let i = 0; i <= n; i++) {
        const a = (i / n) * Math.PI * 2
        const [x, y] = on(a, k)
        if (!i) path = `M${x.toFixed(1)} ${y.toFixed(1)}`
        else {
          const [mx, my] = on(a - Math.PI / n, k + deep * 2)
          path += `Q${mx.toFixed(1)} ${my.toFixed(1)} ${x.toFixed(1)} ${y.toFixed(1)}`
        }
      }
      return `${path}Z`
    }
    p.fill(rim(0.95, 44, 0.045), '#4a3450', { opacity: 0.34, move: [5, 12], blur: 5 })
    // The darker copy, 6 lower, shows below the rug as its thickness.
    p.fill(rim(0.95, 44, 0.045), cloth(0.24), { move: [0, 6] })
    p.fill(rim(0.95, 44, 0.045), cloth(0.5))
    // Middle tones, so that a cream pet stands out from it as well as a dark one
    const [light, line] = [band, rings].map(colour => ramp(mix(colour, '#5a3f52', 0.42), colour))
    // Must stay sorted from the largest ring to the smallest: each fill covers the middle of the
    // one before, and the yarn looks up its ring by this order.
    const plaits: [number, Ramp, number][] = [
      [0.94, cloth, 0.46],
      [0.89, light, 0.76],
      [0.85, line, 0.8],
      [0.79, light, 0.7],
      [0.56, line, 0.76],
      [0.52, cloth, 0.5],
      [0.46, cloth, 0.62],
    ]
    for (const [k, colour, tone] of plaits)
      p.fill(blob(cx, cy, rx * k, ry * k, random, 0.002, 40), colour(tone))
    // the yarn runs around
    p.touches(
      t => {
        for (let i = 0; i < 6200; i++) {
          // The square root spreads the strokes evenly over the area; a plain random radius would
          // crowd them in the middle.
          const k = Math.sqrt(random()) * 0.93
          // The last ring still at least as large as `k` is the one visible there: 0.6 finds the
          // ring of 0.79.
          const [, colour, tone] = plaits.filter(([r]) => r >= k).at(-1) ?? plaits[0]
          // Rounding to 62nds gathers the strokes into rows, so 0.6 moves to 37/62.
          const row = Math.round(k * 62) / 62
          const a = random() * Math.PI * 2
          const [x, y] = on(a, row)
          // Direction of the ellipse at this angle, so strokes run along the ring.
          const slope = Math.atan2(Math.cos(a) * ry, -Math.sin(a) * rx)
          t.add(
            1,
            colour(tone + random.wobble(0.12) - Math.cos(a) * 0.04 - Math.sin(a) * 0.03),
            stroke(x, y, slope, 17, 3.4),
          )
        }
      },
      { opacity: 0.62 },
    )
    // a wreath between the rings
    p.touches(t => {
      const n = 18
      for (let i = 0; i < n; i++) {
        const a = (i / n) * Math.PI * 2
        for (let j = 0; j < 4; j++) {
          // Four leaves fill the space up to the next flower, at 0.14, 0.34, 0.54 and 0.74 of the
          // way.
          const b = a + ((j + 0.7) / 5) * ((Math.PI * 2) / n)
          const [x, y] = on(b, 0.67 + (j % 2 ? 0.028 : -0.028))
          t.add(
            1,
            second(0.42 + (j % 2) * 0.12),
            stroke(x, y, Math.atan2(Math.cos(b) * ry, -Math.sin(b) * rx) + (j % 2 ? 0.5 : -0.5), 26, 10),
          )
        }
        const [x, y] = on(a, 0.67)
        t.add(2, cloth(0.42), blob(x + 1, y + 2, 15, 8.6, random, 0.06, 9))
        t.add(3, cloth(0.72), blob(x, y, 13.5, 7.4, random, 0.06, 9))
        t.add(4, sheet(0.95), blob(x - 1, y - 1, 4.6, 2.8, random, 0.05, 7))
      }
    })
    // and a flower in the middle
    p.touches(
      t => {
        for (const [n, k, long, colour, tone] of [
          [12, 0.2, 0.17, second, 0.5],
          [12, 0.12, 0.2, sheet, 0.42],
          [8, 0.03, 0.14, cloth, 0.42],
        ] as const)
          for (let i = 0; i < n; i++) {
            // Shifts just the middle circle by half a petal, into the gaps of the outer one.
            const a = ((i + (n === 12 && k < 0.2 ? 0.5 : 0)) / n) * Math.PI * 2
            const [x, y] = on(a, k + long / 2)
            const [c, s] = [Math.cos(a) * rx, Math.sin(a) * ry]
            // Shortens petals with the perspective: a share of 0.17 is about 80 long sideways but
            // 39 upwards.
            const reach = Math.hypot(c, s) * long
            const turn = Math.atan2(s, c)
            const wide = 15 + 22 * Math.abs(Math.sin(a))
            t.add(1 - k, colour(tone), stroke(x, y, turn, reach * 1.25, wide * (n === 8 ? 0.8 : 1)))
          }
        t.add(2, honey(0.5), blob(cx, cy, 26, 14, random, 0.03, 10))
        t.add(3, honey(0.7), blob(cx - 2, cy - 2, 20, 10, random, 0.03, 10))
      },
      { opacity: 0.72 },
    )
    return p
  }
