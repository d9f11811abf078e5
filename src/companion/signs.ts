/*
 * Supplies the drawings of the pet's surroundings as strings of SVG markup, built once when the
 * module loads, except for the battery, which is drawn anew for each charge. `picture` wraps
 * coloured drawings and `line` wraps plain strokes, while `sign` puts shared icons into one box of
 * 24 units. `BED` and `BLANKET` come without a wrapper, so their user has to place them inside an
 * `svg` element of its own.
 */
import { NEEDS, REWARDS } from '../art/icons/rewards'
import { EFFECTS } from '../art/icons/weather'

/**
 * Only a `viewBox` is given and no width or height, so the size comes from the place where the
 * picture is put. Both arguments go in as markup, unescaped.
 */
const picture = (box: string, inside: string) => `<svg viewBox="${box}" aria-hidden="true">${inside}</svg>`

/** The bed behind the sleeping pet, and what lies over it: 180 × 90 units. */
export const BED =
  '<defs><linearGradient id="bud-wood" x2="0" y2="1"><stop stop-color="#d8ab84"/><stop offset="1" stop-color="#96705f"/></linearGradient><linearGradient id="bud-sheet" x2="0" y2="1"><stop stop-color="#f9cfcb"/><stop offset="1" stop-color="#dd9fae"/></linearGradient></defs><ellipse cx="92" cy="84" rx="88" ry="6.5" fill="#1c2350" opacity=".45"/><path d="M13 80h10v8H15ZM157 80h10l-2 8h-8Z" fill="#7d5b55"/><path d="M6 80V34Q6 16 18 16T30 34V80ZM160 80V48Q160 38 167 38T174 48V80Z" fill="url(#bud-wood)"/><path d="M9 36Q9 19 18 19M163 50Q163 41 167 41" fill="none" stroke="#f3d3a8" stroke-width="2" stroke-linecap="round"/><rect x="20" y="53" width="146" height="26" rx="9" fill="url(#bud-sheet)"/><path d="M22 62Q20 46 34 46H62Q76 46 75 60T60 72H34Q23 72 22 62Z" fill="#fff4e4"/><path d="M26 66Q44 74 70 66" fill="none" stroke="#e3c9cf" stroke-width="2" stroke-linecap="round"/><rect x="8" y="71" width="164" height="13" rx="6" fill="url(#bud-wood)"/><path d="M14 73.5H166" stroke="#f3d3a8" stroke-width="1.6" stroke-linecap="round"/>'
/**
 * Shares the coordinates of `BED` and covers it from about x 70 to 168, which leaves the pillow at
 * the left end free. Gradient ids are looked up in the whole page, so each gradient in these
 * drawings has its own name with `bud-` in front.
 */
export const BLANKET =
  '<linearGradient id="bud-wool" x2=".3" y2="1"><stop stop-color="#b1a4e6"/><stop offset="1" stop-color="#665aa6"/></linearGradient><path d="M76 78Q70 58 80 43Q100 36 122 44T164 52Q168 66 163 79Q120 85 76 78Z" fill="url(#bud-wool)"/><path d="M100 45Q112 58 108 76M126 50Q134 62 131 78" fill="none" stroke="#594d98" stroke-width="3" stroke-linecap="round" opacity=".3"/><path d="M76 78Q70 58 80 43L89 41Q80 58 86 80Z" fill="#e9e0fa"/><path d="M93 76Q126 80 158 75" fill="none" stroke="#d5c9f5" stroke-width="1.4" stroke-dasharray="4 3.5" stroke-linecap="round"/><path d="M145 54a8 8 0 1 0 8 11a9 9 0 0 1-8-11Z" fill="#ffe08f"/>'

/** Streaks of rain that take turns. */
const STREAKS = [40, 62, 84]
  .map(
    x =>
      `<path class="streak" d="M${x} 61l-3 9" stroke="#b9d2f0" stroke-width="3.5" stroke-linecap="round"/>`,
  )
  .join('')

/**
 * The streaks begin at y 61, below the cloud's lower edge at 54, and end at 70, inside the box of
 * 76. The markup itself doesn't move them; their class is the handle for that.
 */
export const CLOUD = picture(
  '0 0 120 76',
  `<linearGradient id="bud-fog" x2=".4" y2="1"><stop stop-color="#c4c8e0"/><stop offset="1" stop-color="#6d7199"/></linearGradient><path d="M22 54Q7 53 8 39Q10 27 23 27Q26 11 43 13Q52 1 67 6Q79 9 81 21Q93 17 100 26Q113 28 112 41Q111 54 97 54Z" fill="url(#bud-fog)"/><path d="M15 38Q17 32 25 33M33 24Q36 18 43 19M52 14Q57 9 64 11" fill="none" stroke="#eceef8" stroke-width="3.5" stroke-linecap="round" opacity=".7"/>${STREAKS}`,
)

/**
 * The string ends at y 132, exactly on the lower edge of the box, so no gap remains between it and
 * what stands right under the picture.
 */
export const BALLOON = picture(
  '0 0 80 132',
  '<radialGradient id="bud-skin" cx=".36" cy=".28" r=".8"><stop stop-color="#ffd3dc"/><stop offset=".5" stop-color="#f78fa8"/><stop offset="1" stop-color="#c9567e"/></radialGradient><path d="M40 92Q45 104 38 112T42 132" fill="none" stroke="#f6dfe4" stroke-width="2" stroke-linecap="round"/><path d="M40 4C62 4 73 20 73 40C73 62 55 82 40 86C25 82 7 62 7 40C7 20 18 4 40 4Z" fill="url(#bud-skin)"/><path d="M34 92Q40 83 46 92Q40 95 34 92Z" fill="#c9567e"/><path d="M20 34Q22 19 33 14" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".65"/>',
)

/**
 * Walls and roof are each drawn twice, first dark and then as a lighter, slightly smaller copy,
 * which leaves a dark rim as shading. For the walls the right edge moves from 22.2 to 22.2 × 0.93
 * + 0.42 = 21.07, while the left one stays at about 5.8, so the rim shows on the right and below.
 */
export const HOUSE = picture(
  '0 0 28 28',
  '<rect x="18.6" y="4.4" width="3.4" height="6" rx="1" fill="#D2705A"/><path d="M5.8 12.4 14 5.6l8.2 6.8v9.8a2.2 2.2 0 0 1-2.2 2.2H8a2.2 2.2 0 0 1-2.2-2.2Z" fill="#F0CFA4" stroke="#F0CFA4" stroke-width="0.8" stroke-linejoin="round"/><path d="M5.8 12.4 14 5.6l8.2 6.8v9.8a2.2 2.2 0 0 1-2.2 2.2H8a2.2 2.2 0 0 1-2.2-2.2Z" fill="#FFE9C9" stroke="#FFE9C9" stroke-width="0.8" stroke-linejoin="round" transform="translate(0.42 0.91)scale(0.93)"/><path d="M14 2.9c.6 0 1.1.2 1.6.6l9.8 8.4c1.3 1.3 0 3-1.6 2.1L14 7.1 4.2 14c-1.6.9-2.9-.8-1.6-2.1l9.8-8.4c.5-.4 1-.6 1.6-.6Z" fill="#D2705A" stroke="#D2705A" stroke-width="0.8" stroke-linejoin="round"/><path d="M14 2.9c.6 0 1.1.2 1.6.6l9.8 8.4c1.3 1.3 0 3-1.6 2.1L14 7.1 4.2 14c-1.6.9-2.9-.8-1.6-2.1l9.8-8.4c.5-.4 1-.6 1.6-.6Z" fill="#F0866B" stroke="#F0866B" stroke-width="0.8" stroke-linejoin="round" transform="translate(0.4 0.22)scale(0.96)"/><path d="M10.8 24.8v-5.5a3.2 3.2 0 0 1 6.4 0v5.5Z" fill="#9A6A4C"/><circle cx="15.6" cy="20.8" r="0.7" fill="#FFD97D"/><circle cx="14" cy="12.4" r="2" fill="#9AD0EC"/><path d="M8.2 8.8l4.6-4" fill="none" stroke="#FFF" stroke-width="1.3" stroke-linecap="round" stroke-linejoin="round" opacity="0.55"/>',
)

/**
 * The path has no stroke of its own and relies on the style for the class `line`. Without that,
 * `CROSS` would be invisible, since its two straight lines enclose nothing to fill.
 */
const line = (path: string) =>
  `<svg viewBox="0 0 24 24" class="line" aria-hidden="true"><path d="${path}"/></svg>`

export const CROSS = line('M5 5 19 19M19 5 5 19')
/**
 * The shackle rises from the body at x 8 but stops at 15.6, 5.2, well above the body's upper edge
 * at 11, so the lock is drawn open.
 */
export const PADLOCK = line(
  'M6 11h12a2 2 0 0 1 2 2v6a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2v-6a2 2 0 0 1 2-2ZM8 11V7a4 4 0 0 1 7.6-1.8M12 15v2',
)

/** A battery of 20 × 10 units, filled to a share of its charge. */
export const battery = (share: number) =>
  `<svg viewBox="0 0 20 10" aria-hidden="true"><rect x=".7" y=".7" width="16" height="8.6" rx="2.6" fill="none" stroke="currentColor" stroke-width="1.4"/><rect x="2.6" y="2.6" width="${12.2 * share}" height="4.8" rx="1.2" fill="currentColor"/><rect x="18" y="3" width="1.6" height="4" rx=".8" fill="currentColor"/></svg>`

/**
 * The icons must be drawn for 24 × 24 units, as anything outside that box may be cut off. One
 * common box also keeps the signs equal in scale when they are mixed.
 */
const sign = (drawing: string) => picture('0 0 24 24', drawing)

/** What rises from the pet. */
export const HEART = sign(NEEDS.heart)
export const STAR = sign(REWARDS.star)
export const SPARKLE = sign(EFFECTS.fxsparkle)
export const NOTE = sign(EFFECTS.fxnote)
export const FLAKE = sign(EFFECTS.fxsnow)
