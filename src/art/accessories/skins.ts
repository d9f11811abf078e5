/*
 * Draws the extras of each costume as SVG markup from three measures of the head: its radius, its
 * middle and its top. Positions are mostly shares of hR, while many shapes keep a fixed size, so
 * on another head they move more than they grow. Paired parts are drawn by a callback that gets
 * the side, -1 or 1, and multiplies its horizontal offsets by it. Parts are joined in painting
 * order, the last one on top.
 */
import { path } from '../drawing'
import { starPath } from '../star'
import { both, circle, dome, ellipse, fill, group, pulse, spark, stroke } from './pen'
import type { AccessoryDrawing } from './types'

/**
 * Both animations must last equally long, so that the ember has faded out just when it jumps back
 * to its start. With `to` smaller than `from` it rises.
 */
const ember = (x: number, from: number, to: number, r: number, colour: string, seconds: number) =>
  `<circle cx="${x}" cy="${from}" r="${r}" fill="${colour}">${pulse('cy', [from, to], seconds)}${pulse('opacity', [1, 0], seconds)}</circle>`

/** A glow over the whole figure that fades towards its rim. */
const glow = (hR: number, hY: number, rx: number, ry: number, colour: string, opacity: number) => {
  const layers = 10
  // Stacked layers let through the product of what each lets through, so the wanted opacity is
  // split by a root. For 0.34 each layer gets 1 - 0.66 ** 0.1, about 0.041, and ten of them
  // together give 0.34 again.
  const each = 1 - (1 - opacity) ** (1 / layers)
  const rings = Array.from({ length: layers }, (_, i) => {
    // Sizes run from the full radius down to 0.73 of it. The middle lies under all ten layers and
    // the rim under one, which makes the fade without a gradient.
    const size = hR * (1 - 0.03 * i)
    return ellipse(100, hY, rx * size, ry * size, colour, `opacity="${each.toFixed(3)}"`)
  })
  return group('class="nightglow"', ...rings)
}

/** A tongue of flame from its left foot: how far the tip stands to the side and how high. */
const flame = (x: number, y: number, wide: number, tip: number, high: number) =>
  path`M${x} ${y}Q${x - wide / 2} ${y - high / 2} ${x + tip} ${y - high}Q${x + wide + 2} ${y - high / 2} ${x + wide} ${y}Z`

/** What the costumes add to a pet besides their colours. */
export const SKIN_DRAWINGS: Readonly<Record<string, AccessoryDrawing>> = {
  // The wide orange flame comes before the narrow yellow one, which would otherwise be hidden.
  // Both start their left foot at x = 100.
  skin_glut: ({ hR, hY, topY }) =>
    group(
      '',
      fill(flame(100, topY - 2, 9, -2, 24), '#FF8A3E'),
      fill(flame(100, topY - 2, 5, -1, 16), '#FFD46E'),
      both(s => {
        const [x, y] = [100 + s * 0.66 * hR, topY + 6]
        // Offsets with `s` turn with the side and the heights do not, so the foot always runs 6
        // units towards the middle line.
        return fill(
          path`M${x} ${y}Q${x + s * 6} ${y - 8} ${x + s} ${y - 17}Q${x - s * 9} ${y - 8} ${x - s * 6} ${y}Z`,
          '#F5652E',
          'opacity="0.9"',
        )
      }),
      glow(hR, hY, 1.6, 1.5, '#FF8A3E', 0.34),
      ember(100 - hR - 11, hY + 6, hY - 16, 2.6, '#FFB05C', 2.4),
      ember(100 + hR + 9, hY + 12, hY - 10, 2.2, '#FFC87A', 3.1),
    ),
  skin_kaktus: ({ hR, hY, topY }) => {
    // Returns bare path data instead of an element, so `both` joins the two sides into one string
    // and a single stroke draws all six spines.
    const spines = (s: number) => {
      const x = (part: number) => 100 + s * part * hR
      // The outer spines start at 0.9 of the radius, because a circle is only about 0.917 as wide
      // at 0.4 of its radius above or below the middle.
      return path`M${x(0.9)} ${hY - 0.4 * hR}l${s * 7} -3M${x(0.95)} ${hY}h${s * 8}M${x(0.9)} ${hY + 0.4 * hR}l${s * 7} 3`
    }
    const bloom = 100 - 0.2 * hR
    return group(
      '',
      both(s => {
        const [x, y] = [100 + s * 0.5 * hR, topY + 4]
        return fill(
          path`M${x} ${y}Q${x + s * 5} ${y - 18} ${x - s * 2} ${y - 20}Q${x - s * 9} ${y - 18} ${x - s * 6} ${y}Z`,
          '#4E9450',
        )
      }),
      stroke(both(spines), '#DCEBBE', 1.5),
      ellipse(bloom, topY - 5, 7, 5, '#F2718E'),
      ellipse(bloom, topY - 8, 4.4, 3.4, '#FFA0B8'),
      circle(bloom, topY - 8, 1.8, '#FFE07A'),
    )
  },
  skin_geist: ({ hR, hY }) => {
    const [x, y] = [100 - 1.05 * hR, hY + 1.1 * hR]
    // This opacity applies to the group as a whole, on top of the shapes' own: the 0.7 of the
    // first shape comes out at 0.665.
    return group(
      'opacity="0.95"',
      fill(
        path`M${x} ${y}Q${x - 6} ${y - 24} ${x + 3} ${y - 28}Q${x + 12} ${y - 30} ${x + 13} ${y - 14}Q${x + 16} ${y - 32} ${x + 25} ${y - 28}Q${x + 35} ${y - 28} ${x + 36} ${y - 13}Q${x + 40} ${y - 30} ${x + 48} ${y - 26}Q${x + 58} ${y - 18} ${x + 51} ${y}Q${x + 25} ${y + 9} ${x} ${y}Z`,
        '#DCE6F5',
        'opacity="0.7"',
      ),
      glow(hR, hY, 1.5, 1.5, '#BFD4F0', 0.4),
      spark(90 - hR, hY - 0.5 * hR, 3.4, '#EAF2FF', [0.15, 0.8, 0.15], 3.2),
      spark(108 + hR, hY + 0.4 * hR, 2.8, '#EAF2FF', [0.7, 0.12, 0.7], 2.6),
    )
  },
  // The dome ends in a straight edge at topY + 13. The ellipse is centred on that height and
  // wider, so it has to follow to cover the edge.
  skin_vogel: ({ hR, hY, topY }) =>
    fill(dome(0.6 * hR, topY + 13, 20, 0, 2), '#C9A45E') +
    ellipse(100, topY + 13, 0.95 * hR, 8, '#B08A4E') +
    both(s => stroke(path`M${100 + s * 0.72 * hR} ${hY + 2}l${s * 11} -5`, '#8A6A38', 3)),
  skin_wald: ({ hR, hY, topY }) =>
    both(s => {
      const [x, y] = [100 + s * 0.5 * hR, topY + 4]
      // Each ellipse turns about its own middle, by -28 degrees on the left and 28 on the right,
      // so the outer ends hang lower.
      return ellipse(x, y, 7, 4, '#7FB05E', `transform="${path`rotate(${s * 28} ${x} ${y})`}"`)
    }) +
    spark(100 - 0.8 * hR, hY - 0.4 * hR, 3.4, '#CFF0A8', [1, 0.25, 1], 2.6) +
    spark(100 + 0.85 * hR, hY + 0.2 * hR, 2.8, '#CFF0A8', [0.25, 1, 0.25], 3.1),
  skin_welle: ({ hR, hY, topY }) =>
    fill(path`M100 ${topY + 3}Q86 ${topY - 8} 97 ${topY - 16}Q112 ${topY - 12} 109 ${topY + 3}Z`, '#2C8296') +
    both(s => {
      const [x, y] = [100 + s * 0.95 * hR, hY + 0.3 * hR]
      return stroke(path`M${x} ${y}Q${x - s * 7} ${y - 5} ${x} ${y - 10}`, '#9EE8E8', 3)
    }),
  skin_frost: ({ hR, hY, topY }) =>
    both(s => {
      // `out` counts away from the middle line on either side. For hR = 42 the right-hand corners
      // lie at 121, 127 and 113.
      const x = (out: number) => 100 + s * (0.5 * hR + out)
      return fill(path`M${x(0)} ${topY + 8}L${x(6)} ${topY - 11}L${x(-8)} ${topY}Z`, '#B6E2FA')
    }) +
    stroke(
      path`M${86 - hR} ${hY - 16}v9M${81.5 - hR} ${hY - 11.5}h9M${112 + hR} ${hY + 4}v8M${108 + hR} ${hY + 8}h8`,
      '#FFF',
      1.6,
      'opacity="0.85"',
    ),
  skin_stern: ({ hR, hY, topY }) =>
    both(s => fill(starPath(100 + s * 0.55 * hR, topY - 4, 6), '#FFF0B8')) +
    spark(88 - hR, hY - 8, 2.6, '#FFF0B8', [1, 0.3, 1], 2.2) +
    spark(112 + hR, hY + 2, 2.2, '#FFF0B8', [0.3, 1, 0.3], 2.8),
}
