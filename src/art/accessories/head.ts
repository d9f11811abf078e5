/*
 * Draws what sits on the head and the face, as strings of SVG markup. Hats hang on topY, a little
 * below the top of the head, while glasses, masks and the like are placed from hY, the head's
 * middle. Widths given as parts of hR fit any head; plain numbers stay as they are, as in crown.
 * Pieces are painted in the order they are joined, so a part that hides an edge comes later. In
 * mirrored shapes s is -1 for the left side and 1 for the right.
 */
import { d1, path } from '../drawing'
import { starPath } from '../star'
import { arc, band, bend, both, circle, dome, ellipse, fill, group, rect, stroke, turned } from './pen'
import type { AccessoryDrawing } from './types'

/**
 * The wreath divides its arc by 6, one less than the number of colours here: a longer or shorter
 * list needs that divisor changed too.
 */
const FLOWERS = ['#F2718E', '#FFD97D', '#C9A8F0', '#FFF6E6', '#8FD4A0', '#FF9E7A', '#F2718E']

/** What is worn on the head and the face. */
export const HEAD_DRAWINGS: Readonly<Record<string, AccessoryDrawing>> = {
  bow: ({ hR, topY }) => {
    const [x, y] = [100 - 0.55 * hR, topY + 10]
    const loop = (s: number) =>
      fill(
        path`M${x} ${y}L${x + s * 15} ${y - 8}Q${x + s * 20} ${y} ${x + s * 15} ${y + 8}Z`,
        '#F591A8',
        'stroke="#F591A8" stroke-width="3" stroke-linejoin="round"',
      )
    return turned(-14, x, y, loop(-1), loop(1), circle(x, y, 5, '#E8768E'))
  },
  beanie: ({ hR, topY }) =>
    fill(dome(0.72 * hR, topY + 16, 26, -10), '#8FD4C0') +
    fill(band(0.74 * hR, topY + 13, 12, 7, 10), '#6FBBA4') +
    circle(100, topY - 12, 7, '#FFF6EC'),
  flower: ({ hR, topY }) => {
    const [x, y] = [100 + 0.55 * hR, topY + 12]
    // Petal i stands 8 units from the centre at i * 60 degrees and is turned by the same angle
    // about its own middle, so its long axis points outwards. For i = 1 that is x + 4 and y + 6.9.
    const petal = (i: number) => {
      const angle = (i * Math.PI) / 3
      const [px, py] = [x + 8 * Math.cos(angle), y + 8 * Math.sin(angle)]
      return ellipse(px, py, 5.5, 4, '#FFF', `transform="${path`rotate(${i * 60} ${px} ${py})`}"`)
    }
    return group('', [0, 1, 2, 3, 4, 5].map(petal).join(''), circle(x, y, 4.5, '#FFD97D'))
  },
  crown: ({ topY: y }) =>
    fill(
      path`M80 ${y + 12}L83 ${y - 4}L91 ${y + 5}L100 ${y - 8}L109 ${y + 5}L117 ${y - 4}L120 ${y + 12}` +
        `${bend(120, y + 12, 80, y + 12, 8)}Z`,
      '#FFD97D',
      'stroke="#F0B850" stroke-width="1.6" stroke-linejoin="round"',
    ) + circle(100, y + 3, 3, '#FF8A9A'),
  pirate: ({ hR, topY: y }) => {
    const x = 100 + 0.62 * hR
    // The loose end comes before the band, which is painted over its root; the dots come last to
    // lie on the band.
    return (
      fill(
        path`M${x} ${y + 16}Q${x + 9} ${y + 15} ${x + 12} ${y + 24}Q${x + 2} ${y + 27} ${x - 2} ${y + 22}Z`,
        '#E85C5C',
      ) +
      fill(band(0.7 * hR, y + 14, -14, 6, 8), '#E85C5C') +
      circle(86, y + 11, 2.2, '#FFF') +
      circle(100, y + 7, 2.2, '#FFF') +
      circle(114, y + 11, 2.2, '#FFF')
    )
  },
  halo: ({ topY }) => {
    // The same ring is drawn twice: a thin white line along the middle of the broad yellow one
    // makes it shine.
    const ring = (paint: string) => ellipse(100, topY - 14, 24, 7, 'none', paint)
    return ring('stroke="#FFD97D" stroke-width="5"') + ring('stroke="#FFF" stroke-width="1.4" opacity="0.7"')
  },
  devil: ({ hR, topY }) =>
    both(s => {
      const [x, y] = [100 + s * 0.5 * hR, topY + 16]
      return fill(
        path`M${x} ${y}Q${x + s * 11} ${y - 7} ${x + s * 9} ${y - 19}Q${x + s * 4} ${y - 9} ${x - s * 3} ${y - 4}Z`,
        '#E85C6C',
      )
    }),
  santahat: ({ hR, topY: y }) => {
    // The cone bends over to tip, where the bobble sits. In the brim, l1 7 leads from the arc's
    // end at y + 16 to 101 + 0.7 * hR and y + 23, exactly where bend goes on; a change to one
    // needs the other. The brim of zipfel is joined the same way.
    const [left, tip] = [100 - 0.66 * hR, 100 + 0.68 * hR]
    return (
      fill(
        path`M${left} ${y + 16}Q${left + 0.14 * hR} ${y - 18} ${100 + 0.24 * hR} ${y - 10}Q${tip - 2} ${y - 10} ${tip} ${y + 10}L${tip - 6} ${y + 14}Q${tip - 8} ${y + 4} ${tip - 20} ${y - 1}Q${tip - 24} ${y + 12} ${tip - 48} ${y + 19}Z`,
        '#E85C5C',
      ) +
      fill(
        `${arc(100 - 0.7 * hR, y + 14, 100 + 0.7 * hR, y + 16, -8)}l1 7${bend(101 + 0.7 * hR, y + 23, 101 - 0.74 * hR, y + 21, -8)}Z`,
        '#FFF',
        'stroke="#F1E9E2" stroke-width="1" stroke-linejoin="round"',
      ) +
      circle(tip, y + 12, 8, '#FFF')
    )
  },
  strohhut: ({ hR, topY: y }) =>
    ellipse(100, y + 12, 1.05 * hR, 9, '#E0BE6E') +
    ellipse(100, y + 10.5, 1.05 * hR, 9, '#F0D68E') +
    fill(dome(0.5 * hR, y + 10, 20, 0, 2), '#E8C87A') +
    fill(band(0.5 * hR, y + 7, 7, 4, 7), '#C4703E'),
  imkerhut: ({ hR, topY: y }) => {
    const veil = (half: number, at: number) =>
      stroke(path`M${100 - half * hR} ${at}H${100 + half * hR}`, '#B8C2CE', 1)
    const [left, right] = [100 - 0.9 * hR, 100 + 0.9 * hR]
    return (
      ellipse(100, y + 12, 0.95 * hR, 8, '#E4E8EE') +
      fill(dome(0.5 * hR, y + 11, 18, 0, 2), '#F2F5F8') +
      fill(
        `${path`M${left} ${y + 13}Q${left} ${y + 39} 100 ${y + 39}Q${right} ${y + 39} ${right} ${y + 13}`}${bend(right, y + 13, left, y + 13, 8)}Z`,
        '#DCE4EC',
        'opacity="0.5"',
      ) +
      veil(0.75, y + 21) +
      veil(0.8, y + 28)
    )
  },
  pilzhut: ({ hR, topY: y }) =>
    fill(dome(0.95 * hR, y + 13, 26, 9), '#D9452F') +
    circle(100 - 0.4 * hR, y + 2, 5.5, '#FFF6E8') +
    circle(100 + 0.3 * hR, y - 6, 4.4, '#FFF6E8') +
    circle(100 + 0.55 * hR, y + 6, 3.6, '#FFF6E8'),
  geweih: ({ hR, topY: y }) =>
    both(s => {
      // Mirrors part and more together, so more counts outwards on both sides. The twigs are
      // relative strokes that do not pass through here and therefore carry s themselves; without
      // it they would point to the right on both sides.
      const x = (part: number, more = 0) => 100 + s * (part * hR + more)
      return stroke(
        path`M${x(0.45)} ${y + 8}Q${x(0.45, 9)} ${y - 6} ${x(0.45, 3)} ${y - 18}M${x(0.53)} ${y - 8}l${s * 10} -7M${x(0.5)} ${y - 1}l${s * 11} -3`,
        '#A8814F',
        4,
      )
    }),
  muschelkrone: ({ hR, topY: y }) => {
    const [left, right] = [100 - 0.4 * hR, 100 + 0.4 * hR]
    return (
      fill(
        path`M100 ${y + 8}Q${left} ${y + 8} ${left} ${y - 3}Q${left + 2} ${y - 12} 100 ${y - 12}Q${right - 2} ${y - 12} ${right} ${y - 3}Q${right} ${y + 8} 100 ${y + 8}Z`,
        '#F6E4D2',
      ) +
      stroke(path`M100 ${y - 12}v14M92 ${y - 10}L97 ${y + 2}M108 ${y - 10}L103 ${y + 2}`, '#E0C0A4', 1.6) +
      circle(100, y - 6, 2.6, '#F2A8CE')
    )
  },
  // The star is drawn around 0,0 and put in place by the group. SVG applies the transform from
  // right to left: first the turn about the star's own middle, then the move. The other way round,
  // the turn would swing it about the origin of the picture.
  seestern: ({ hR, topY }) =>
    group(
      `transform="${path`translate(${100 + 0.42 * hR} ${topY + 2}) rotate(18)`}"`,
      fill(
        'M0-13L4-3.5L14-3.5L6.5 3L9.5 13L0 6.5L-9.5 13L-6.5 3L-14-3.5L-4-3.5Z',
        '#F5943E',
        'stroke="#F5943E" stroke-width="2.4" stroke-linejoin="round"',
      ),
      circle(0, 0, 2.4, '#E07A32'),
    ),
  zipfel: ({ hR, topY: y }) => {
    const tip = 100 + 0.54 * hR
    return (
      fill(
        path`M${100 - 0.6 * hR} ${y + 13}Q${100 - 0.42 * hR} ${y - 14} ${100 + 0.02 * hR} ${y - 15}Q${100 + 0.4 * hR} ${y - 14} ${tip} ${y}Q${tip + 1} ${y + 8} ${tip - 4} ${y + 15}Q100 ${y + 4} ${96 - 0.56 * hR} ${y + 13}Z`,
        '#D9452F',
      ) +
      circle(100 + 0.62 * hR, y - 8, 7, '#FFF6E8') +
      fill(
        `${arc(100 - 0.64 * hR, y + 11, 100 + 0.64 * hR, y + 9, -7)}l1 6${bend(101 + 0.64 * hR, y + 15, 101 - 0.66 * hR, y + 17, -7)}Z`,
        '#FFF6E8',
      )
    )
  },
  eiskrone: ({ topY: y }) =>
    fill(
      path`M80 ${y + 12}L85 ${y - 6}L93 ${y + 4}L100 ${y - 13}L107 ${y + 4}L115 ${y - 6}L120 ${y + 12}Z`,
      '#B6E2FA',
      'stroke="#7FC7F0" stroke-width="1.6" stroke-linejoin="round"',
    ) + circle(100, y - 9, 3, '#FFF'),
  sternreif: ({ hR, topY: y }) =>
    stroke(arc(100 - 0.62 * hR, y + 10, 100 + 0.62 * hR, y + 10, -10), '#F5D96E', 4.5) +
    fill(starPath(100, y - 8, 9), '#FFF0B8') +
    both(s => circle(100 + s * 0.5 * hR, y + 5, 2.6, '#F5D96E')),
  ritterhelm: ({ hR, topY: y }) => {
    const [left, right] = [100 - 0.72 * hR, 100 + 0.72 * hR]
    return (
      fill(path`M100 ${y - 12}Q94 ${y - 22} 103 ${y - 26}Q114 ${y - 22} 107 ${y - 12}Z`, '#E85C5C') +
      fill(
        `${path`M${left} ${y + 18}Q${left} ${y - 12} 100 ${y - 12}Q${right} ${y - 12} ${right} ${y + 18}L${right - 6} ${y + 21}`}${bend(right - 6, y + 21, left + 6, y + 21, -9)}Z`,
        '#9AA6B4',
      ) +
      stroke(arc(left, y + 16, right, y + 16, 8), '#78848E', 3)
    )
  },
  schattenkap: ({ hR, topY: y }) => {
    const x = (part: number) => 100 + part * hR
    return (
      fill(
        path`M${x(-0.95)} ${y + 22}Q${x(-0.86)} ${y - 12} 100 ${y - 12}Q${x(0.86)} ${y - 12} ${x(0.95)} ${y + 22}Q${x(0.78)} ${y + 12} ${x(0.55)} ${y + 10}Q100 ${y + 2} ${x(-0.55)} ${y + 10}Q${x(-0.78)} ${y + 12} ${x(-0.95)} ${y + 22}Z`,
        '#3A3348',
      ) + circle(100, y - 10, 3.4, '#B08AE0')
    )
  },
  regenband: ({ hR, hY }) => {
    // The feet of the bows share one height: with hR 50 and hY 80 that is 118. Each inner bow is
    // 0.1 * hR narrower to a side and rises 6 less than its neighbour. The rise is negated because
    // a positive sag hangs down.
    const y = hY + 0.4 * hR + 18
    const bow = (part: number, rise: number, colour: string) =>
      stroke(arc(100 - part * hR, y, 100 + part * hR, y, -rise), colour, 4)
    return group(
      'opacity="0.9"',
      bow(1.15, 44, '#F2718E'),
      bow(1.05, 38, '#F5B531'),
      bow(0.95, 32, '#7FD68A'),
    )
  },
  kochmuetze: ({ hR, topY: y }) =>
    fill(
      path`M84 ${y + 12}V${y + 1}C72 ${y + 1} 64 ${y - 6} 68 ${y - 11}C66 ${y - 20} 76 ${y - 26} 83 ${y - 22}C86 ${y - 34} 94 ${y - 36} 100 ${y - 35}C107 ${y - 36} 114 ${y - 33} 117 ${y - 22}C125 ${y - 26} 134 ${y - 20} 132 ${y - 11}C136 ${y - 6} 128 ${y + 1} 116 ${y + 1}V${y + 12}Z`,
      '#FBFAF6',
      'stroke="#CFC7B8" stroke-width="1.8" stroke-linejoin="round"',
    ) +
    fill(band(0.62 * hR, y + 2, 9, 12, 8), '#EFEDE6') +
    stroke(
      path`M86 ${y - 14}Q93 ${y - 15} 99 ${y - 20}M104 ${y - 20}Q108 ${y - 15} 115 ${y - 14}`,
      '#E4E0D6',
      2,
    ),
  zylinder: ({ hR, topY: y }) => {
    const [left, right] = [100 - 0.6 * hR, 100 + 0.6 * hR]
    // Painted from the bottom up: two brims, the lower one showing as a dark edge 2 units deep,
    // then the tube, the ribbon and the lid. The lid repeats the tube's half width 0.6 * hR and
    // its upper height y - 25, so these have to change together.
    return (
      ellipse(100, y + 11, 1.02 * hR, 9, '#2A2630') +
      ellipse(100, y + 9, 1.02 * hR, 9, '#3A3542') +
      fill(
        `${path`M${left} ${y + 9}V${y - 25}`}${bend(left, y - 25, right, y - 25, -7)}${path`V${y + 9}`}${bend(right, y + 9, left, y + 9, 8)}Z`,
        '#2A2630',
      ) +
      fill(band(0.6 * hR, y - 9, 8, 8, 8), '#8A3E4E') +
      ellipse(100, y - 25, 0.6 * hR, 6, '#4A4454') +
      stroke(path`M${100 - 0.5 * hR} ${y - 22}q5 5 12 6`, '#5E586A', 2.4)
    )
  },
  bandana: ({ hR, topY: y }) => {
    const x = 100 + 0.86 * hR
    // Both loose ends come first, so the band lies over the place where they begin.
    return (
      fill(
        path`M${x} ${y + 13}Q${x + 12} ${y + 14} ${x + 17} ${y + 26}Q${x + 6} ${y + 27} ${x - 1} ${y + 20}Z`,
        '#B03A34',
      ) +
      fill(
        path`M${x} ${y + 15}Q${x + 9} ${y + 22} ${x + 8} ${y + 33}Q${x - 2} ${y + 29} ${x - 3} ${y + 20}Z`,
        '#C8453E',
      ) +
      fill(band(0.9 * hR, y + 16, -16, 0, 9), '#C8453E') +
      circle(100 - 0.42 * hR, y + 12, 2.4, '#E8635A') +
      circle(100 + 0.12 * hR, y + 10, 2.4, '#E8635A') +
      circle(100 + 0.56 * hR, y + 13, 2.2, '#E8635A')
    )
  },
  blumenkranz: ({ hR, topY }) => {
    const spots = FLOWERS.map((colour, i) => {
      // The flowers follow an arc from left to right: i = 0 gives 1.06 * π, just below the
      // horizontal, i = 3 gives 0.5 * π, the top, and i = 6 gives -0.06 * π. With hR 50 the middle
      // flower is at x 100 and topY - 8. The sine is subtracted because y grows downwards.
      const angle = Math.PI * (1.06 - (1.12 * i) / 6)
      return { colour, x: 100 + 0.92 * hR * Math.cos(angle), y: topY + 13 - 0.42 * hR * Math.sin(angle) }
    })
    const petal = (colour: string, x: number, y: number, k: number) =>
      ellipse(x + 3.6 * Math.cos(k * 0.4 * Math.PI), y + 3.6 * Math.sin(k * 0.4 * Math.PI), 3.2, 2.4, colour)
    // The leaves all come before the first blossom, so that no leaf covers a neighbour's petals.
    return group(
      '',
      spots.map(({ x, y }) => circle(x, y, 6, '#5E9A4E')).join(''),
      spots
        .map(({ colour, x, y }) =>
          group('', [0, 1, 2, 3, 4].map(k => petal(colour, x, y, k)).join(''), circle(x, y, 2, '#FFDE7A')),
        )
        .join(''),
    )
  },
  glasses: ({ hR, hY }) => {
    // With hR 50 the lenses stand at 80 and 120 and the bridge runs from 93.5 to 106.5. It ends at
    // the lenses' radius of 13.5, so a new radius has to change there too. Both lenses take their
    // paint from the group; the bridge switches the fill off.
    const [eye, y] = [0.4 * hR, hY - 0.08 * hR]
    const lens = (s: number) => `<circle cx="${d1(100 + s * eye)}" cy="${d1(y)}" r="13.5"/>`
    return `<g stroke="#7A5C48" stroke-width="2.6" fill="#FFF" fill-opacity="0.24">${both(lens)}<path d="${path`M${100 - eye + 13.5} ${y}H${100 + eye - 13.5}`}" fill="none"/></g>`
  },
  taucherbrille: ({ hR, hY }) => {
    const y = hY - 0.08 * hR
    // One outline for two uses: half transparent glass and, over it, a solid frame.
    const mask = band(0.62 * hR, y - 9, -7, 15, 7)
    return (
      fill(mask, '#2C8296', 'opacity="0.5"') +
      stroke(mask, '#1E5E70', 3, 'stroke-linejoin="round"') +
      stroke(path`M100 ${y - 11}v18`, '#1E5E70', 2.6)
    )
  },
  festmaske: ({ hR, hY }) => {
    const y = hY - 0.1 * hR
    const [left, right] = [100 - 0.6 * hR, 100 + 0.6 * hR]
    return (
      fill(
        `${arc(left, y - 8, right, y - 8, -9)}${path`Q${right + 1} ${y + 8} ${right - 10} ${y + 9}Q${100 + 0.2 * hR} ${y + 12} 100 ${y + 5}Q${100 - 0.2 * hR} ${y + 12} ${left + 10} ${y + 9}Q${left - 1} ${y + 8} ${left} ${y - 8}`}Z`,
        '#B06BD8',
      ) +
      both(s => circle(100 + s * 0.3 * hR, y, 6, '#241C31')) +
      fill(starPath(100, y - 12, 6), '#F5D96E')
    )
  },
  monokel: ({ hR, hY }) => {
    // The cord starts 11 across and 7 down from the centre, a distance of 13. That lies on the
    // ring, whose radius of 12.5 and stroke of 3 reach from 11 to 14.
    const [x, y] = [100 + 0.4 * hR, hY - 0.08 * hR]
    return group(
      '',
      circle(x, y, 12.5, '#FFF', 'fill-opacity="0.26" stroke="#D8B45E" stroke-width="3"'),
      stroke(path`M${x + 11} ${y + 7}Q${x + 17} ${y + 18} ${x + 12} ${y + 29}`, '#D8B45E', 2),
      stroke(path`M${x - 7} ${y - 7}L${x} ${y}`, '#FFF', 3, 'opacity="0.5"'),
    )
  },
  sonnenbrille: ({ hR, hY }) => {
    const [eye, y] = [0.42 * hR, hY - 0.08 * hR]
    // The glints stay outside both, which would mirror them: here they slant the same way on the
    // two lenses.
    return (
      group(
        'fill="#2E2A32"',
        rect(100 - eye - 13, y - 7, 2 * eye + 26, 3, 1.5, '#2E2A32'),
        both(s => {
          // Counts from the middle of the lens: positive away from the nose, negative towards it.
          // The bar above reaches the same 13 units beyond both middles.
          const x = (more: number) => 100 + s * (eye + more)
          return fill(
            path`M${x(12)} ${y - 5}Q${x(13)} ${y + 10} ${x(0)} ${y + 10}Q${x(-12)} ${y + 9} ${x(-13)} ${y - 3}Q${x(-13)} ${y - 6} ${x(-10)} ${y - 6}Z`,
            '#2E2A32',
          )
        }),
      ) +
      stroke(
        path`M${100 - eye - 8} ${y - 2}l7 7M${100 + eye + 2} ${y - 2}l7 7`,
        '#FFF',
        2.6,
        'opacity="0.42"',
      )
    )
  },
  pflaster: ({ hR, hY }) => {
    const [x, y] = [100 - 0.46 * hR, hY - 0.3 * hR]
    // Two columns times two rows make four holes. They are spread into turned, so they tilt with
    // the plaster about its centre.
    const holes = [-3, 2].flatMap(dx => [-1.6, 1.6].map(dy => circle(x + dx, y + dy, 0.9, '#D8AE80')))
    return turned(
      -22,
      x,
      y,
      rect(x - 11, y - 5, 22, 10, 4.4, '#F5D9B8'),
      rect(x - 5, y - 4, 10, 8, 2, '#E8C49A'),
      ...holes,
    )
  },
  schnauzer: ({ hR, hY }) => {
    const y = hY + 0.34 * hR
    return group(
      '',
      both(s => {
        // Plain units without hR: the moustache reaches 27 to each side on any head, and only its
        // height follows the head. The strands use relative steps and carry s themselves.
        const x = (dx: number) => 100 + s * dx
        return fill(
          path`M100 ${y}Q${x(6)} ${y - 6} ${x(14)} ${y - 4}Q${x(20)} ${y - 3} ${x(27)} ${y + 4}Q${x(20)} ${y + 7} ${x(11)} ${y + 4}Q${x(4)} ${y + 5} 100 ${y}Z`,
          '#6B4A34',
        )
      }),
      both(s =>
        stroke(path`M${100 + s * 16} ${y + 1}q${-s * 6} -2 ${-s * 12} 1`, '#54382A', 1.2, 'opacity="0.7"'),
      ),
    )
  },
}
