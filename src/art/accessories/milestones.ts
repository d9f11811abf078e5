/*
 * Builds the markup of outfits that a pet wears on its head, neck, body or hand. The drawings are
 * plain strings put together once when the module loads, each around its own origin and paired
 * with the region it belongs to. Drawing one takes three steps: its id finds the row, the row's
 * region finds a placement in WORN, and the finished string is wrapped in a group that moves and
 * scales it to the wearer. Shapes are therefore given in the units of a 42-unit head, and later
 * shapes in a string paint over earlier ones.
 */
import { d2, own } from '../../core/numbers'
import { starPath } from '../star'
import type { Slot } from './catalogue'
import { circle, ellipse, fill, group, rect, stroke } from './pen'

/**
 * Mirrors finished markup across x = 0, so the half must be drawn about the outfit's own origin: a
 * star at x = -21 gets its twin at 21. The `both` in pen.ts is a different tool, which calls a
 * function once per side for drawings about x = 100.
 */
const both = (half: string) => `${half}<g transform="scale(-1 1)">${half}</g>`
const star = (x: number, y: number, r: number, colour = '#FFE9A8') => fill(starPath(x, y, r), colour)
/**
 * Goes before the shape it surrounds, since markup that comes later is painted on top.
 */
const glow = (x: number, y: number, r: number, colour: string) => circle(x, y, r, colour, 'opacity=".28"')

/** A seashell about (x, y), opening upward, with its ribs. */
const shell = (x: number, y: number, size: number, colour: string, rib: string) =>
  group(
    `transform="translate(${x} ${y})scale(${size})"`,
    fill(
      'M0 8C-3 8-4 6.6-4 5.6-9 3.4-11-1-10-4.4-8.6-8.6-4-10 0-10S8.6-8.6 10-4.4C11-1 9 3.4 4 5.6 4 6.6 3 8 0 8Z',
      colour,
    ),
    stroke('M0 5V-7M-2.4 4.6-6-5M2.4 4.6 6-5', rib, 1.3),
  )

/** A letter with a paw for its seal, and an edge that shows on pale ground. */
const letter = (x: number, y: number, w: number, h: number) =>
  rect(x - w / 2 - 1, y - h / 2 - 1, w + 2, h + 2, 3.2, '#B98F5E') +
  rect(x - w / 2, y - h / 2, w, h, 2.4, '#FFF6E4') +
  stroke(
    `M${x - w / 2 + 2} ${y - h / 2 + 2}L${x} ${y + 1.4}L${x + w / 2 - 2} ${y - h / 2 + 2}`,
    '#D9BF98',
    1.5,
  ) +
  ellipse(x, y + h * 0.16, w * 0.13, w * 0.1, '#E0705C') +
  [-1, 0, 1]
    .map(i => circle(x + i * w * 0.11, y + h * 0.16 - w * (i ? 0.1 : 0.15), d2(w * 0.045), '#E0705C'))
    .join('')

/** Clothes that close in front, from the neck to the hips. */
const vest = (colour: string, shade: string, light: string) =>
  both(
    fill('M0 4Q-12 1-20-5L-31 1Q-36 14-33 33Q-16 42 0 42Z', colour) +
      fill('M-31 1Q-36 14-33 33L-27 36Q-30 16-25-1Z', shade) +
      fill('M-20-5Q-14 6 0 12V4Q-12 1-15-5Z', light),
  )

/**
 * Brim and crown of c007_tidehat share this colour, so the two shapes read as one piece.
 */
const STRAW = '#F2DDA6'

/**
 * Outfits that are earned by playing. Drawn about the point where they sit on their wearer, for a head of 42 units.
 */
const DRAWINGS: Readonly<Record<string, [region: Slot, drawing: string]>> = {
  c007_postcap: [
    'kopf',
    fill('M-27 3Q-30-22 0-25Q30-22 27 3Q0-6-27 3Z', '#4F8B68') +
      fill('M-20-13Q-14-23 0-24Q-12-18-15-4L-24-1Q-24-8-20-13Z', '#74AD86', 'opacity=".8"') +
      fill('M-28 2Q0-8 28 2Q27 10 19 10Q0 3-19 10Q-27 10-28 2Z', '#33624A') +
      fill('M-26-2Q0-12 26-2L27 3Q0-6-27 3Z', '#E8C06A') +
      letter(0, -13, 15, 10.5),
  ],
  c007_tidehat: [
    'kopf',
    ellipse(0, 2, 41, 9.5, '#D8BC80') +
      ellipse(0, 0.6, 41, 8.8, STRAW) +
      fill('M-22 0Q-24-23 0-25Q24-23 22 0Q0 7-22 0Z', STRAW) +
      fill('M-22.6-7Q0 1 22.6-7L22 0Q0 7-22 0Z', '#4EA8B8') +
      stroke('M-19-2.6q4.6-3 9 .9t9.6.8 9.4-.6 9-2.2', '#D8F2F2', 1.7) +
      stroke('M-15-17Q-9-22 0-22.4', '#FFF6DC', 2.4) +
      shell(15, -4, 0.62, '#F7A9A0', '#DC8478'),
  ],
  c007_mooncap: [
    'kopf',
    fill('M-25 2Q-25-28 6-32Q37-33 43-7Q34-16 23-13Q27-5 25 2Z', '#6A68B8') +
      fill('M6-32Q37-33 43-7Q34-16 23-13Q20-24 6-32Z', '#5553A0') +
      star(-7, -15, 4.2) +
      star(9, -20, 3) +
      circle(3, -8, 1.5, '#FFE9A8') +
      fill('M-28 1Q0-10 28 1Q30 8 25 9Q0 0-25 9Q-30 8-28 1Z', '#F4ECFA') +
      glow(43, -4, 9, '#FFE9A8') +
      star(43, -4, 7.4),
  ],
  c007_leafscarf: [
    'hals',
    fill('M-29-7Q0 12 29-7Q31 0 27 4Q0 19-27 4Q-31 0-29-7Z', '#7BB069') +
      stroke('M-25-1Q0 14 25-1', '#A9D290', 1.8) +
      both(fill('M-1 9Q-15 11-15 27Q0 25-1 9Z', '#5F9654') + stroke('M-2 12-12 24', '#A9D290', 1.4)) +
      circle(0, 9.6, 4.6, '#E0705C') +
      circle(-1.2, 8.4, 1.4, '#F4A698'),
  ],
  c007_shelltie: [
    'hals',
    fill('M-29-7Q0 10 29-7Q30-1 26 3L0 25L-26 3Q-30-1-29-7Z', '#F2A08E') +
      fill('M-26 3L0 25L26 3Q0 17-26 3Z', '#DD8070') +
      [-17, -8.5, 8.5, 17].map(x => circle(x, 3 - Math.abs(x) * 0.2, 1.5, '#FFEDE4')).join('') +
      shell(0, 10, 0.95, '#FFF1DC', '#DDB98C'),
  ],
  c007_starcollar: [
    'hals',
    both(fill('M0 4Q-16 3-29-7Q-34 2-28 7Q-24 13-17 11Q-13 18-7 15Q-4 20 0 18Z', '#5553A0')) +
      stroke('M-28-4Q0 12 28-4', '#9C98E0', 2) +
      both(star(-21, 5, 3.4) + star(-9.5, 11, 3)) +
      glow(0, 13, 9, '#FFE9A8') +
      star(0, 13, 6.4),
  ],
  c007_postvest: [
    'koerper',
    vest('#4F8B68', '#3B7054', '#E8C06A') +
      stroke('M0 13V41', '#33624A', 1.6) +
      [18, 27, 36].map(y => circle(-4, y, 2, '#F2D68A')).join('') +
      letter(18, 26, 13, 9.4),
  ],
  c007_tidevest: [
    'koerper',
    vest('#F6F0E2', '#DDD2BC', '#4EA8B8') +
      both([13, 21, 29].map(y => stroke(`M0 ${y + 3}Q-16 ${y + 2}-32 ${y - 5}`, '#6EBCC6', 2.8)).join('')) +
      fill('M0 10L-5 18L0 30L5 18Z', '#F2A08E') +
      circle(0, 10.6, 3.4, '#DD8070'),
  ],
  c007_moonvest: [
    'koerper',
    vest('#6A68B8', '#5553A0', '#CFC8F4') +
      fill('M-9 27q-1-5 4-5.4Q-3 16 3 18q6-1 6.4 4.6 5 .6 3.6 5.4-1 3-5 3H-6q-3 0-3-4Z', '#F4ECFA') +
      both(star(-21, 14, 3.2)) +
      star(-20, 30, 2.4) +
      stroke('M-33 34Q0 50 33 34', '#CFC8F4', 3.2),
  ],
  c007_letter: ['hand', group('transform="rotate(-9)"', letter(0, 0, 30, 21))],
  c007_shellfan: [
    'hand',
    fill('M0 15Q-24 5-21-10Q-12-21 0-21T21-10Q24 5 0 15Z', '#F7B8A8') +
      fill('M-21-10Q-12-21 0-21T21-10L17-7Q9-16 0-16T-17-7Z', '#FFEDE4') +
      stroke('M0 13-15-9M0 13-7-14M0 13V-15M0 13 7-14M0 13 15-9', '#DD8070', 1.6) +
      stroke('M0 13V23', '#B98A5C', 4) +
      circle(0, 13, 3.2, '#FFF1DC'),
  ],
  c007_starlantern: [
    'hand',
    glow(0, 4, 22, '#FFE9A8') +
      stroke('M-7-11Q0-24 7-11', '#5553A0', 2.2) +
      rect(-10, -11, 20, 4.6, 2, '#5553A0') +
      rect(-9, -7, 18, 22, 4, '#FFF3C8') +
      star(0, 4, 7, '#F5B94A') +
      stroke('M-9-6V14M9-6V14', '#7A76C8', 2.2) +
      rect(-11, 14, 22, 4.6, 2, '#5553A0'),
  ],
}

/** How far down a head or a body each is worn, and what the round body of a ghost does to it. */
const WORN: Partial<Record<Slot, (hR: number, ghost: boolean) => [y: number, wide: number, high: number]>> = {
  // The offset counts from the middle of the head and y grows downward, so a negative value sits
  // higher. For hR = 42 it is 7 - 39.48 = -32.48, close to the top of the head.
  kopf: hR => [7 - 0.94 * hR, 1, 1],
  // A ghost wears it higher and flatter at full width: for hR = 42 the offset is 24.36 instead of
  // 36.12, and the height shrinks to 0.65.
  hals: (hR, ghost) => [(ghost ? 0.58 : 0.86) * hR, 1, ghost ? 0.65 : 1],
  // On a ghost the clothes are stretched to 1.45 of their width and pressed to 0.42 of their
  // height, and they start at 0.66 of the head radius instead of 0.96.
  koerper: (hR, ghost) => (ghost ? [0.66 * hR, 1.45, 0.42] : [0.96 * hR, 1, 1]),
  // The drop stays at 18 units for every head size; only the sideways distance, added in
  // milestoneAccessory, grows with the head.
  hand: () => [18, 1, 1],
}

/**
 * Derived from DRAWINGS, so an outfit's region is stated in one place and a new row appears here
 * by itself.
 */
export const MILESTONE_REGIONS: Readonly<Record<string, Slot>> = Object.fromEntries(
  Object.entries(DRAWINGS).map(([id, [region]]) => [id, region]),
)

/** One of these outfits on its wearer; '' for every other id. */
export function milestoneAccessory(id: string, hR: number, hY: number, ghost = false): string {
  const row = own(DRAWINGS, id)
  // WORN is partial, so a region without an entry there leaves `place` undefined and ends in the
  // empty string below.
  const place = row && WORN[row[0]]
  // Written as a negated comparison so that NaN is turned away along with zero and negative radii;
  // `hR <= 0` would let NaN through into the transform.
  if (!place || !(hR > 0)) return ''
  const [y, wide, high] = place(hR, ghost)
  // Things in the hand stand to the right of the head, at 146.2 for hR = 42; everything else is
  // centred on the middle line.
  const x = row[0] === 'hand' ? 100 + 1.1 * hR : 100
  // The drawings assume a head of 42 units, so hR = 21 halves them.
  const size = hR / 42
  return `<g data-outfit="${id}" transform="translate(${d2(x)} ${d2(hY + y)})scale(${d2(size * wide)} ${d2(size * high)})">${row[1]}</g>`
}
