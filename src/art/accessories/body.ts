/*
 * Draws what is worn at the neck, on the body and on the back, as strings of SVG markup. A drawing
 * gets the head's radius hR and height hY, derives its own heights from them and arranges its
 * shapes around the middle line x = 100. Later shapes cover earlier ones, so their order is part
 * of the picture. Lengths multiplied by hR grow with the head; plain numbers keep their size.
 * Nothing is kept between calls.
 */
import { d1, path } from '../drawing'
import { starPath } from '../star'
import { arc, band, bend, both, circle, ellipse, fill, group, rect, stroke } from './pen'
import type { AccessoryDrawing } from './types'

/** A scarf that hangs from one side of the neck to the other and comes to a point in the middle. */
const scarf = (half: number, y: number, sag: number, point: number) =>
  `${arc(100 - half, y, 100 + half, y, sag)}${path`Q${100 + 0.6 * half} ${point} 100 ${point}Q${100 - 0.6 * half} ${point} ${100 - half} ${y}`}Z`

/** Clothes from the neck down: half their width above and below, how long, and how much the hem sags. */
function robe(half: number, low: number, y: number, long: number, sag: number, neck = 11): string {
  // The outline runs down the left side, along the hem, up the right side and back along the neck;
  // each piece starts where the last one ended. With half 40, low 43, y 100 and long 44, the
  // shoulders are at 60 and 140 and the hem runs from 57 to 143 at height 144.
  const [left, right, hem] = [100 - half, 100 + half, y + long]
  return `${path`M${left} ${y}Q${100 - low - 4} ${y + long / 2} ${100 - low} ${hem}`}${bend(100 - low, hem, 100 + low, hem, sag)}${path`Q${100 + low + 4} ${y + long / 2} ${right} ${y}`}${bend(right, y, left, y, neck)}Z`
}

/**
 * Pearl i sits at t = i / 8 along the string: x moves evenly, while the sine lets the string hang.
 * With hR 50, pearl 0 is at x 69 and y - 4 with radius 2.9, pearl 4 at x 100 and y + 9 with radius
 * 3.6.
 */
const pearl = (hR: number, y: number, i: number) => {
  const t = i / 8
  const [cx, cy] = [100 - 0.62 * hR + 1.24 * hR * t, y - 4 + 13 * Math.sin(Math.PI * t)]
  return `<circle cx="${d1(cx)}" cy="${d1(cy)}" r="${d1(3.6 - 1.4 * Math.abs(t - 0.5))}" fill="#F6EEDC"/><circle cx="${d1(cx - 0.9)}" cy="${d1(cy - 1)}" r="1.1" fill="#FFF"/>`
}

/** What is worn about the neck, on the body and on the back. */
export const BODY_DRAWINGS: Readonly<Record<string, AccessoryDrawing>> = {
  chain: ({ hR, hY }) => {
    const y = hY + 0.88 * hR
    return (
      stroke(arc(100 - 0.55 * hR, y - 6, 100 + 0.55 * hR, y - 6, 16), '#F0B850', 3.4) +
      circle(100, y + 7, 6, '#FFD97D', 'stroke="#F0B850" stroke-width="2"')
    )
  },
  halstuch: ({ hR, hY }) => {
    const y = hY + 0.86 * hR
    return (
      fill(scarf(0.5 * hR, y - 6, 13, y + 9), '#D9452F') +
      fill(
        path`M100 ${y + 7}L93 ${y + 20}H107Z`,
        '#C13A28',
        'stroke="#C13A28" stroke-width="2" stroke-linejoin="round"',
      )
    )
  },
  moosschal: ({ hR, hY }) => {
    const y = hY + 0.85 * hR
    return (
      fill(scarf(0.5 * hR, y - 5, 12, y + 9), '#5E8A47') +
      circle(100 - 0.26 * hR, y + 2, 4.4, '#7FB05E') +
      circle(100, y + 5, 5, '#6FA84C') +
      circle(100 + 0.26 * hR, y + 2, 4.4, '#7FB05E')
    )
  },
  winterschal: ({ hR, hY }) => {
    const [y, x] = [hY + 0.86 * hR, 100 + 0.28 * hR]
    return (
      fill(
        path`M${x - 2} ${y + 2}L${x + 7} ${y + 26}H${x - 3}Z`,
        '#4E6E9E',
        'stroke="#4E6E9E" stroke-width="3" stroke-linejoin="round"',
      ) +
      fill(band(0.52 * hR, y - 6, 12, 8, 10), '#4E6E9E') +
      stroke(arc(100 - 0.5 * hR, y - 2, 100 + 0.5 * hR, y - 2, 11), '#7FA8D8', 2.4, 'opacity="0.85"')
    )
  },
  fellkragen: ({ hR, hY }) => {
    const y = hY + 0.82 * hR
    return (
      fill(scarf(0.62 * hR, y - 4, 14, y + 12), '#E4DCC8', 'stroke="#C4BAA2" stroke-width="1.3"') +
      circle(100 - 0.4 * hR, y + 3, 5, '#F2ECD8') +
      circle(100, y + 7, 5.5, '#F2ECD8') +
      circle(100 + 0.4 * hR, y + 3, 5, '#F2ECD8')
    )
  },
  wolkenkr: ({ hR, hY }) => {
    const y = hY + 0.84 * hR
    return group(
      '',
      circle(100 - 0.42 * hR, y, 9, '#FDFDFB'),
      circle(100, y + 3, 10.5, '#FDFDFB'),
      circle(100 + 0.42 * hR, y, 9, '#FDFDFB'),
      both(s => circle(100 + s * 0.2 * hR, y + 7, 8, '#EAF0F6')),
    )
  },
  // The indices 0 to 8 belong to the divisor 8 in pearl; a longer list would run past the right
  // end of the string.
  perlenkette: ({ hR, hY }) =>
    group('', ...[0, 1, 2, 3, 4, 5, 6, 7, 8].map(i => pearl(hR, hY + 0.86 * hR, i))),
  gloeckchen: ({ hR, hY }) => {
    const y = hY + 0.86 * hR
    // The lighter half disc has the same radius as the bell under it, 7.5, so it covers exactly
    // the upper half: from 92.5 to 107.5 at the bell's own middle height.
    return (
      stroke(arc(100 - 0.55 * hR, y - 6, 100 + 0.55 * hR, y - 6, 14), '#B8433E', 5) +
      circle(100, y + 9, 7.5, '#F5C242') +
      fill(path`M92.5 ${y + 9}A7.5 7.5 0 0 1 107.5 ${y + 9}Z`, '#FFDD8A') +
      circle(100, y + 12, 2, '#8A6218') +
      stroke(path`M96 ${y + 6}H104`, '#D9A828', 1.6)
    )
  },
  // Only the height follows the head here. The trousers keep their width, up to 64 and 136 at the
  // lower edge, and the buttons sit at 89 and 111 on a bib from 87 to 113.
  latzhose: ({ hR, hY }) => {
    const y = hY + 1.15 * hR
    return (
      fill(
        `${arc(66, y, 134, y, 12)}${path`L136 ${y + 22}`}${bend(136, y + 22, 64, y + 22, 12)}Z`,
        '#4E6E9E',
      ) +
      fill(`${path`M87 ${y - 8}H113V${y + 5}`}${bend(113, y + 5, 87, y + 5, 5)}Z`, '#4E6E9E') +
      both(s => circle(100 + s * 11, y - 2, 2.6, '#E8C06A'))
    )
  },
  schwimmring: ({ hR, hY }) => {
    const [y, rx] = [hY + 1.05 * hR, 1.25 * hR]
    return (
      ellipse(100, y, rx, 15, '#F2718E') +
      both(s => {
        // A stripe follows the ring's own outline inwards to 0.63 * hR from the middle. There the
        // ellipse is 15 * sqrt(1 - (0.63 / 1.25)^2), about 13, high at any hR, so these numbers
        // belong together. The left arc turns clockwise and the right one counter-clockwise; a
        // wrong sweep flag would bow the stripe inwards.
        const [edge, inner, sweep] = [100 + s * rx, 100 + s * 0.63 * hR, s < 0 ? 1 : 0]
        return fill(
          path`M${edge} ${y}A${rx} 15 0 0 ${sweep} ${inner} ${y - 13}V${y + 13}A${rx} 15 0 0 ${sweep} ${edge} ${y}Z`,
          '#FFF6E8',
        )
      }) +
      stroke(arc(100 - 0.95 * hR, y - 4, 100 + 0.95 * hR, y - 4, -11), '#FFF', 2.6, 'opacity="0.6"') +
      stroke(arc(100 - 0.95 * hR, y + 6, 100 + 0.95 * hR, y + 6, 11), '#8A2E4E', 3, 'opacity="0.16"')
    )
  },
  weste: ({ hR, hY }) => {
    const y = hY + 0.9 * hR
    // Counts from the outer edge towards the middle, so a negative value goes outwards. With hR
    // 50, x(1, 18) is 121 and x(-1, 18) is 79: the inner edges of the open vest. The cords start
    // at 17, one unit onto the cloth.
    const x = (s: number, inward: number) => 100 + s * (0.78 * hR - inward)
    return group(
      '',
      both(s =>
        fill(
          path`M${x(s, 0)} ${y}Q${x(s, -6)} ${y + 20} ${x(s, -2)} ${y + 40}Q${x(s, 8)} ${y + 46} ${x(s, 18)} ${y + 45}V${y - 2}Z`,
          '#3E6E8A',
        ),
      ),
      both(s => fill(path`M${x(s, 0)} ${y}Q${x(s, 6)} ${y + 10} ${x(s, 18)} ${y + 12}V${y + 4}Z`, '#5A8AA6')),
      // The cords that hold the buttons where the vest stands open
      stroke(path`M${x(-1, 17)} ${y + 22}H${x(1, 17)}M${x(-1, 17)} ${y + 32}H${x(1, 17)}`, '#5A8AA6', 1.8),
      circle(91, y + 22, 2.4, '#E8C06A'),
      circle(91, y + 32, 2.4, '#E8C06A'),
    )
  },
  kimono: ({ hR, hY }) => {
    const y = hY + 0.9 * hR
    // One half of the front, left for s = -1 and right for s = 1. The halves meet on x = 100 from
    // y + 30 down; the belt, from y + 26 to y + 35, is painted later and covers the point where
    // they begin to touch.
    const front = (s: number, colour: string) => {
      const x = (part: number, inward = 0) => 100 + s * (part * hR - inward)
      return fill(
        path`M${x(0.86)} ${y}Q${x(0.4)} ${y + 20} 100 ${y + 30}V${y + 46}Q${x(0.4)} ${y + 49} ${x(0.8)} ${y + 44}Q${x(0.84, -3)} ${y + 20} ${x(0.8, 3)} ${y}Z`,
        colour,
      )
    }
    return group(
      '',
      fill(robe(0.86 * hR, 0.86 * hR + 3, y, 44, 9), '#E8E2F0'),
      front(-1, '#C86B84'),
      front(1, '#D8798F'),
      rect(100 - 0.8 * hR, y + 26, 1.6 * hR, 9, 2, '#6B4E7A'),
      rect(94, y + 24, 12, 13, 2, '#8A68A0'),
      circle(100 - 0.5 * hR, y + 14, 2, '#FFF', 'opacity="0.7"'),
      circle(100 + 0.5 * hR, y + 18, 1.7, '#FFF', 'opacity="0.7"'),
    )
  },
  taucheranzug: ({ hR, hY }) => {
    const y = hY + 0.86 * hR
    const hose = 100 - 0.98 * hR
    return group(
      '',
      fill(robe(0.84 * hR, 0.84 * hR + 3, y, 46, 9), '#26404E'),
      fill(band(0.5 * hR, y + 8, 8, 34, 6), '#2F5566'),
      fill(band(0.84 * hR, y + 22, 10, 6, 10), '#F5A63E'),
      circle(100 + 0.52 * hR, y + 14, 4.4, '#C8D8E0'),
      stroke(path`M${hose} ${y + 6}Q${hose - 9} ${y + 22} ${hose - 3} ${y + 36}`, '#1B2E38', 4),
    )
  },
  ritterbrust: ({ hR, hY }) => {
    const [y, half] = [hY + 0.86 * hR, 0.82 * hR]
    // The lighter half repeats the left side of the robe, with the same control point at left - 4
    // and y + 20, half of the length 40. If the robe's numbers change alone, the two edges no
    // longer match.
    const left = 100 - half
    return group(
      '',
      fill(robe(half, half, y, 40, 12), '#A8AEB8'),
      fill(
        path`M${left} ${y}Q${left - 4} ${y + 20} ${left} ${y + 40}Q${100 - 0.5 * half} ${y + 46} 100 ${y + 46}V${y + 5}Q${100 - 0.5 * half} ${y + 5} ${left} ${y}Z`,
        '#C2C8D2',
      ),
      stroke(path`M100 ${y + 6}V${y + 46}`, '#8A909A', 2.4),
      stroke(arc(100 - 0.62 * hR, y + 14, 100 + 0.62 * hR, y + 14, 9), '#8A909A', 2.2),
      fill(path`M100 ${y + 12}L92 ${y + 18}L100 ${y + 32}L108 ${y + 18}Z`, '#D8B45E'),
      both(s => circle(100 + s * 0.66 * hR, y + 6, 4, '#8A909A')),
    )
  },
  blattumhang: ({ hR, hY }) => {
    const y = hY + 0.8 * hR
    return (
      fill(robe(0.9 * hR, 0.9 * hR + 4, y, 44, 8, 10), '#3D6B36', 'opacity="0.92"') +
      stroke(
        path`M100 ${y + 6}v34M${100 - 0.5 * hR} ${y + 8}v28M${100 + 0.5 * hR} ${y + 8}v28`,
        '#2E5C2E',
        1.6,
        'opacity="0.7"',
      )
    )
  },
  federfl: ({ hR, hY }) => {
    const y = hY + 0.72 * hR
    return group(
      '',
      both(s => {
        // Counts outwards from the side of the body, so one outline serves both wings: with hR 50,
        // x(37) is 179.5 on the right and 20.5 on the left. The lower edge comes back in three
        // curves that form the feathers.
        const x = (out: number) => 100 + s * (0.85 * hR + out)
        return fill(
          path`M${x(0)} ${y}Q${x(26)} ${y - 16} ${x(37)} ${y + 14}Q${x(30)} ${y + 13} ${x(27)} ${y + 20}Q${x(20)} ${y + 15} ${x(15)} ${y + 21}Q${x(9)} ${y + 14} ${x(0)} ${y + 11}Z`,
          '#F2EDE2',
          'stroke="#CFC7B8" stroke-width="1.4" stroke-linejoin="round"',
        )
      }),
      both(s => {
        const x = (out: number) => 100 + s * (0.9 * hR + out)
        return stroke(path`M${x(0)} ${y + 4}Q${x(16)} ${y} ${x(27)} ${y + 14}`, '#D8D0C2', 1.6)
      }),
    )
  },
  kometen: ({ hR, hY }) => {
    const [x, y] = [100 - 0.85 * hR, hY + 0.9 * hR]
    // The group's opacity multiplies those inside: the outer tail ends up at 0.7 * 0.85, about
    // 0.6.
    return group(
      'opacity="0.85"',
      fill(
        path`M${x} ${y}Q${x - 28} ${y + 6} ${x - 42} ${y + 30}Q${x - 16} ${y + 24} ${x + 4} ${y + 12}Z`,
        '#F5D96E',
        'opacity="0.7"',
      ),
      fill(
        path`M${x} ${y}Q${x - 20} ${y + 5} ${x - 31} ${y + 21}Q${x - 12} ${y + 17} ${x + 3} ${y + 8}Z`,
        '#FFF0B8',
        'opacity="0.85"',
      ),
      circle(x - 38, y + 26, 3, '#FFF6C8'),
    )
  },
  rucksack: ({ hR, hY }) => {
    const y = hY + 0.74 * hR
    // Draws two rectangles that mirror each other. Since rect takes the left edge, from has to be
    // -(to + wide): for the first pair -(0.48 + 0.5) = -0.98. A new width therefore needs a new
    // from as well.
    const pair = (
      from: number,
      to: number,
      at: number,
      wide: number,
      high: number,
      r: number,
      colour: string,
    ) =>
      rect(100 + from * hR, at, wide * hR, high, r, colour) +
      rect(100 + to * hR, at, wide * hR, high, r, colour)
    return group(
      '',
      pair(-0.98, 0.48, y - 4, 0.5, 34, 7, '#8A6A48'),
      pair(-1.28, 0.84, y, 0.44, 36, 9, '#B0834E'),
      pair(-1.24, 0.88, y + 9, 0.36, 7, 3, '#7A5836'),
    )
  },
  kaeferfl: ({ hR, hY }) => {
    const y = hY + 0.6 * hR
    const x = (s: number, out: number) => 100 + s * (0.8 * hR + out)
    return group(
      '',
      both(s =>
        fill(
          path`M${x(s, 0)} ${y}Q${x(s, 32)} ${y - 12} ${x(s, 40)} ${y + 12}Q${x(s, 40)} ${y + 30} ${x(s, 22)} ${y + 34}Q${x(s, 4)} ${y + 32} ${x(s, -2)} ${y + 14}Z`,
          '#E8554E',
          'opacity="0.92"',
        ),
      ),
      both(s => circle(x(s, 22), y + 12, 5, '#2E2226') + circle(x(s, 8), y + 24, 3.6, '#2E2226')),
      both(s => stroke(path`M${x(s, 30)} ${y + 4}Q${x(s, 37)} ${y + 8} ${x(s, 38)} ${y + 18}`, '#B33E38', 2)),
    )
  },
  sternumhang: ({ hR, hY }) => {
    const [y, half] = [hY + 0.78 * hR, 0.92 * hR]
    // Spreads the stars evenly from 0.7 * hR left of the middle to as far right. The remainder
    // scatters their heights without chance: i = 0 to 4 gives 0, 13, 4, 17 and 8, so the picture
    // is the same at every call.
    const star = (i: number) =>
      fill(
        starPath(100 - 0.7 * hR + 0.35 * hR * i, y + 16 + ((13 * i) % 22), 4.4),
        '#FFE9A8',
        'opacity="0.9"',
      )
    return (
      fill(robe(half, half + 5, y, 47, 9), '#2F2B58') +
      fill(
        `${arc(100 - half, y, 100 + half, y, 11)}${path`L${97 + half} ${y + 8}`}${bend(97 + half, y + 8, 103 - half, y + 8, 11)}Z`,
        '#464080',
      ) +
      [0, 1, 2, 3, 4].map(star).join('')
    )
  },
  panzer: ({ hR, hY }) => {
    const y = hY + 0.66 * hR
    // Middle of the upper shell, shared by its two ellipses and the seams. The seams bridge the
    // gap between the ellipses: sideways from 0.5 to 0.94 * hR, upright 0.64 - 0.34 = 0.3 * hR
    // long. A changed radius needs changed seams.
    const m = y + 13
    const x = (part: number) => 100 + part * hR
    return group(
      '',
      ellipse(100, y + 16, 1.02 * hR, 0.72 * hR, '#7B5E32'),
      ellipse(100, m, 0.94 * hR, 0.64 * hR, '#9C7A42'),
      ellipse(100, m, 0.5 * hR, 0.34 * hR, 'none', 'stroke="#6A5028" stroke-width="2"'),
      stroke(
        path`M${x(-0.94)} ${m}H${x(-0.5)}M${x(0.5)} ${m}H${x(0.94)}M100 ${m - 0.64 * hR}v${0.3 * hR}M100 ${m + 0.34 * hR}v${0.3 * hR}`,
        '#6A5028',
        2,
      ),
      stroke(arc(x(-0.7), y - 2, x(0.7), y - 2, 12), '#6A5028', 2, 'opacity="0.6"'),
    )
  },
}
