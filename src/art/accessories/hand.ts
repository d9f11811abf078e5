/*
 * Draws what the pet holds, as SVG markup to the right of the head. An x of 100 plus a little over
 * hR keeps the grip clear of the head's edge, and heights count from hY, so the thing moves with
 * the head while its own size stays the same. Pieces are painted in the order given, and turned
 * tilts several of the things about a point near the grip. Pitchfork and trident share one
 * function and differ only in their numbers.
 */
import { path } from '../drawing'
import { starPath } from '../star'
import { circle, ellipse, fill, group, pulse, rect, spark, stroke, turned } from './pen'
import type { AccessoryDrawing } from './types'

/** A pole with three prongs and a bar across them: how high the pole stands, how far the prongs reach up from there. */
function fork(
  hR: number,
  hY: number,
  degrees: number,
  [pole, prongs, bar]: string[],
  high: number,
  [side, middle, thick]: number[],
) {
  // The prongs rise from the pole's top at hY - high, ten units apart. For the pitchfork, with
  // high 34, the pole runs from hY - 34 to hY + 28 and the middle prong ends at hY - 51. The bar
  // comes last and covers the feet of the prongs.
  const x = 100 + 1.15 * hR
  return turned(
    degrees,
    x,
    hY + 20,
    rect(x - 2, hY - high, 4, 62, 2, pole),
    stroke(
      path`M${x - 10} ${hY - high}v${-side}M${x} ${hY - high}v${-middle}M${x + 10} ${hY - high}v${-side}`,
      prongs,
      thick,
    ),
    rect(x - 11, hY - high - 2, 22, 4, 2, bar),
  )
}

/** What is held: drawn beside the head, with its grip near the height of the chin. */
export const HAND_DRAWINGS: Readonly<Record<string, AccessoryDrawing>> = {
  mistgabel: ({ hR, hY }) => fork(hR, hY, 10, ['#A8814F', '#B8BCC4', '#9AA0A8'], 34, [13, 17, 3.2]),
  rankenstab: ({ hR, hY }) => {
    const x = 100 + 1.12 * hR
    return turned(
      8,
      x,
      hY + 20,
      rect(x - 2, hY - 40, 4, 66, 2, '#6B4E30'),
      fill(
        path`M${x} ${hY - 40}Q${x - 14} ${hY - 44} ${x - 3} ${hY - 56}Q${x + 6} ${hY - 50} ${x + 4} ${hY - 42}Z`,
        '#4F8542',
      ),
      circle(x + 2, hY - 50, 4, '#B6E88E'),
    )
  },
  dreizack: ({ hR, hY }) => fork(hR, hY, 9, ['#C9A45E', '#F5D96E', '#E0C286'], 36, [14, 19, 3.4]),
  laterne_h: ({ hR, hY }) => {
    const x = 100 + 1.05 * hR
    // The pane is written as a bare element because the pulse has to be its child: an SVG
    // animation acts on the element around it.
    return turned(
      6,
      x,
      hY + 16,
      stroke(
        path`M${x + 9} ${hY - 14}Q${x + 7} ${hY - 24} ${x} ${hY - 24}Q${x - 7} ${hY - 24} ${x - 9} ${hY - 14}`,
        '#4B3A2A',
        2.2,
      ),
      fill(
        path`M${x - 9} ${hY - 14}H${x + 9}L${x + 6.4} ${hY + 4}H${x - 6.4}Z`,
        '#4B3A2A',
        'stroke="#4B3A2A" stroke-width="2" stroke-linejoin="round"',
      ),
      `<path d="${path`M${x - 6.4} ${hY - 11}H${x + 6.4}L${x + 4.6} ${hY + 1.8}H${x - 4.6}Z`}" fill="#FFDFA0">${pulse('opacity', [0.75, 1, 0.75], 1.2)}</path>`,
    )
  },
  kescher: ({ hR, hY }) => {
    const x = 100 + 1.12 * hR
    return turned(
      -14,
      x,
      hY + 18,
      rect(x - 2, hY - 16, 4, 52, 2, '#C39A62'),
      ellipse(x, hY - 26, 17, 13, 'none', 'stroke="#9AA0A8" stroke-width="3.4"'),
      fill(
        path`M${x - 16} ${hY - 26}Q${x} ${hY - 4} ${x + 16} ${hY - 26}Q${x} ${hY - 17} ${x - 16} ${hY - 26}Z`,
        '#E8F2F8',
        'opacity="0.62"',
      ),
      stroke(
        path`M${x - 11} ${hY - 33}h22M${x - 14} ${hY - 26}h28M${x - 11} ${hY - 19}h22`,
        '#FFF',
        1,
        'opacity="0.55"',
      ),
    )
  },
  zauberstab: ({ hR, hY }) => {
    const x = 100 + 1.12 * hR
    // The pale grip repeats the x and width of the dark rod and covers its last 12 units, from hY
    // + 14 to hY + 26. The small star lies still on the pulsing one, so the middle stays bright.
    return turned(
      18,
      x,
      hY + 14,
      rect(x - 2.2, hY - 24, 4.4, 50, 2.2, '#3E3348'),
      rect(x - 2.2, hY + 14, 4.4, 12, 2.2, '#EFE6D8'),
      `<path d="${starPath(x, hY - 30, 11)}" fill="#FFE07A">${pulse('opacity', [1, 0.55, 1], 1.8)}</path>`,
      fill(starPath(x, hY - 30, 5.5), '#FFF8DC'),
      spark(x - 13, hY - 40, 2.2, '#FFF0B8', [0.2, 1, 0.2], 1.5),
      spark(x + 12, hY - 20, 1.8, '#FFF0B8', [1, 0.2, 1], 2.1),
    )
  },
  angel: ({ hR, hY }) => {
    const x = 100 + 1.1 * hR
    // The line has to begin where the rod ends, at x - 4 and hY - 32, and the float where the line
    // ends.
    return group(
      '',
      stroke(path`M${x} ${hY + 26}Q${x + 3} ${hY - 4} ${x - 4} ${hY - 32}`, '#B08A56', 4),
      stroke(path`M${x - 4} ${hY - 32}Q${x + 16} ${hY - 26} ${x + 16} ${hY - 2}`, '#DFE6EC', 1.3),
      fill(
        path`M${x + 16} ${hY - 2}Q${x + 18} ${hY + 3} ${x + 14} ${hY + 6}Q${x + 10} ${hY + 3} ${x + 12} ${hY - 2}Z`,
        '#E8734F',
      ),
      circle(x + 14, hY + 8, 3.4, '#F2F2F2', 'stroke="#C8CCD2" stroke-width="1"'),
      circle(x - 1, hY + 8, 4.4, 'none', 'stroke="#8A7048" stroke-width="2.2"'),
    )
  },
  ballon: ({ hR, hY }) => {
    const x = 100 + 1.05 * hR
    // The knot's tip at hY - 31 lies inside the balloon, whose lower edge is at hY - 29, so the
    // two stay joined.
    return group(
      '',
      stroke(path`M${x} ${hY + 20}Q${x + 7} ${hY} ${x + 4} ${hY - 20}`, '#C8C0B4', 1.3),
      ellipse(x + 4, hY - 48, 16, 19, '#E8556E'),
      fill(
        path`M${x - 6} ${hY - 56}Q${x - 1} ${hY - 66} ${x + 9} ${hY - 62}Q${x + 1} ${hY - 60} ${x - 3} ${hY - 53}Z`,
        '#FFF',
        'opacity="0.42"',
      ),
      fill(path`M${x + 1} ${hY - 25}H${x + 7}L${x + 4} ${hY - 31}Z`, '#C4404F'),
    )
  },
}
