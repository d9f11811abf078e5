import { petSVG } from '../../art/pet/pet'
import { own } from '../../core/numbers'
import { svgDataSrc } from '../svg-image'
import { motifId, motifSpecies } from './motifs'
import { baseDeck, type Card, COLS, type Colour, cardKey } from './rules'

const CREAM = '#fff7e6'
const VIOLET = '#5b3d78'

/** Words and values stand out on a plate in the dark of their colour. */
const INK: Readonly<Record<Card['c'], string>> = {
  r: '#8c2a45',
  g: '#175c49',
  b: '#234d7e',
  y: '#79540f',
  w: VIOLET,
}

/** Every colour has a shape of its own, so that nobody needs to see the colour. Shapes and signs fill 100 × 100. */
const SHAPES: Readonly<Record<Colour, string>> = {
  r: '<circle cx="50" cy="50" r="45"/>',
  g: '<path d="M44 5.5Q50 0 56 5.5L94.5 44Q100 50 94.5 56L56 94.5Q50 100 44 94.5L5.5 56Q0 50 5.5 44Z"/>',
  b: '<path d="M4 22C13 8 24 8 34 16S53 26 64 16 87 8 96 22V78C87 92 76 92 66 84S47 74 36 84 13 92 4 78Z"/>',
  y: '<path d="M45 4Q50-2 55 4L69 29 96 45Q102 50 96 55L69 71 55 96Q50 102 45 96L31 71 4 55Q-2 50 4 45L31 29Z"/>',
}

const line = (d: string, width = 15, colour = 'currentColor') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`

const WAVES = line(
  'M6 27q11-13 22 0t22 0 22 0 22 0M6 52q11-13 22 0t22 0 22 0 22 0M6 77q11-13 22 0t22 0 22 0 22 0',
  13,
)
const STAR =
  '<path d="M50 6 63 36 96 39 71 61 79 94 50 76 21 94 29 61 4 39 37 36Z" stroke="currentColor" stroke-width="6" stroke-linejoin="round"/>'

const TWO = 'M27 32C29 8 74 8 73 35 72 54 40 66 27 87H76'
const FOUR = 'M58 13 21 65H81M64 40V88'

/** Values are drawn: pictures know no fonts, and not every phone has all signs. */
const VALUES: Readonly<Record<string, string>> = {
  1: line('M36 27 54 14V87'),
  2: line(TWO),
  3: line('M28 15H70L48 43C82 42 82 87 49 87 37 87 29 82 24 73'),
  4: line(FOUR),
  5: line('M71 14H35L31 46C50 36 77 43 77 64 77 93 36 95 24 76'),
  6: line('M60 13C42 26 27 42 27 63A23.5 23.5 0 1 0 74 63 23.5 23.5 0 0 0 28 58'),
  7: line('M24 15H76L43 87'),
  8: line('M50 47A17 17 0 1 1 50.1 47M50 47A20.5 20.5 0 1 0 50.1 47'),
  9: line('M40 87C58 74 73 58 73 37A23.5 23.5 0 1 0 26 37 23.5 23.5 0 0 0 72 42'),
  '+2': `${line('M2 51H34M18 35V67', 12)}<g transform="translate(34 8) scale(.84)">${line(TWO, 16)}</g>`,
  '+4': `${line('M0 51H30M15 35V67', 12)}<g transform="translate(28 8) scale(.84)">${line(FOUR, 16)}</g>`,
  '⦸': `<circle cx="50" cy="50" r="35" fill="none" stroke="currentColor" stroke-width="14"/>${line('M26 74 74 26', 14)}`,
  '↺': `${line('M22 58A30 30 0 1 0 34 26', 14)}<path d="M44 4 12 26l34 18Z"/>`,
  '★': STAR,
  '🌈': [COLS.r, COLS.y, COLS.g, COLS.b]
    .map((colour, i) =>
      line(`M${10 + i * 11} 76a${40 - i * 11} ${46 - i * 11} 0 0 1 ${80 - i * 22} 0`, 11, colour),
    )
    .join(''),
}

/** A value, as a drawing of 100 × 100. */
export const valueShape = (value: string): string => own(VALUES, value) ?? ''

/** A card's colour, as a drawing of 100 × 100. */
export const signShape = (colour: Card['c']): string =>
  colour === 'w' ? STAR : colour === 'b' ? WAVES : SHAPES[colour]

const at = (x: number, y: number, size: number, shape: string, more = '') =>
  `<g transform="translate(${x} ${y}) scale(${size / 100})"${more}>${shape}</g>`

const SHEEN =
  '<linearGradient id="sheen" x2=".7" y2="1"><stop stop-color="#fff" stop-opacity=".34"/><stop offset=".45" stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="#1b1030" stop-opacity=".3"/></linearGradient>'
const RAINBOW = `<linearGradient id="rainbow" x2="1" y2="1">${[COLS.r, COLS.y, COLS.g, COLS.b].map((tone, i) => `<stop offset="${i / 3}" stop-color="${tone}"/>`).join('')}</linearGradient>`

const field = (fill: string) => `<rect x="4.5" y="4.5" width="91" height="137" rx="9.5" fill="${fill}"/>`

const card = (tone: string, inside: string) =>
  `<svg viewBox="0 0 100 146" width="200" height="292"><defs>${SHEEN}${RAINBOW}</defs><rect width="100" height="146" rx="13" fill="${CREAM}"/>${field(tone)}${inside}</svg>`

/** The game's name on a small ribbon. */
const RIBBON = `<path d="M61 4.5h28v11l-3.5-2.5H61l3-4.2Z" fill="${CREAM}"/><g transform="translate(68 6.6)">${line('M0 0h3L0 4.4h3M5 0v4.4M7 0v4.4h1.7a1.1 1.1 0 0 0 0-2.2H7h1.5a1.1 1.1 0 0 0 0-2.2ZM11.4 0v4.4h1.7a1.1 1.1 0 0 0 0-2.2h-1.7 1.5a1.1 1.1 0 0 0 0-2.2Z', 0.9, VIOLET)}<circle cx="17.4" cy="2.2" r="2.1" fill="none" stroke="${VIOLET}" stroke-width=".9"/></g>`

/** Where the plate under the value lies; some shapes need more room for it. */
const PLATE = { r: [24, 14, 60], g: [18, 8, 72], b: [20, 13, 68], y: [11, 1, 86], w: [24, 14, 60] } as const

/** How much of the drawing a card shows, where wide wings or high antlers need more than the usual 215 units. */
const ROOM: Readonly<Record<string, number>> = { quarzi: 260, schlupfi: 278, traumi: 264 }

/** The baby that sits on a card, without anything that moves. */
function motif(shown: Card): string {
  const species = motifSpecies(shown)
  const room = own(ROOM, species) ?? 215
  const look = { species, stage: 'baby', emotion: 'happy', originalCards: true, uid: motifId(species) }
  return petSVG(look)
    .replace('<svg ', '<svg x="-4" y="32" width="108" height="111" ')
    .replace(/viewBox="[^"]*"/, `viewBox="${100 - room / 2} ${215 - room} ${room} ${room}"`)
    .replace(/<(animate\w*|style)\b[^>]*?(\/>|>.*?<\/\1>)/gs, '')
    .replace(/(animation|transition)[\w-]*:[^;"]*;?/g, '')
}

function front(shown: Card): string {
  const { c, v } = shown
  const [x, y, size] = PLATE[c]
  const sign = signShape(c)
  const big = v.length > 1 && v !== '⦸' ? 42 : 40
  return card(
    c === 'w' ? 'url(#rainbow)' : COLS[c],
    `<g fill="#fff" color="#fff" opacity=".13">${at(-18, 86, 62, sign)}${at(66, 62, 50, sign)}</g>${field('url(#sheen)')}
    ${at(x, y, size, SHAPES[c === 'w' ? 'r' : c], ` fill="${CREAM}"`)}${motif(shown)}
    ${at(54 - big / 2, 44 - big / 2, big, valueShape(v), ` color="${INK[c]}" fill="${INK[c]}"`)}
    <g fill="${CREAM}" color="${CREAM}">${at(5.5, 8, 24, valueShape(v))}${at(8, 35, 18, sign)}${at(78, 122, 14, sign)}</g>${RIBBON}`,
  )
}

const PAW =
  '<path d="M50 73c-9 0-17 9-17 16 0 6 6 8 17 8s17-2 17-8c0-7-8-16-17-16Z"/><ellipse cx="29" cy="72" rx="6" ry="8" transform="rotate(-24 29 72)"/><ellipse cx="42" cy="61" rx="6.5" ry="9" transform="rotate(-8 42 61)"/><ellipse cx="58" cy="61" rx="6.5" ry="9" transform="rotate(8 58 61)"/><ellipse cx="71" cy="72" rx="6" ry="8" transform="rotate(24 71 72)"/>'

const back = () =>
  card(
    '#3b2a58',
    `${field('url(#sheen)')}<g fill="none" stroke="#e8cfa4" stroke-linejoin="round"><path d="M50 13 88 73 50 133 12 73Z" stroke-width="3"/><path d="M50 27 79 73 50 119 21 73Z" stroke-width="1.5" stroke-dasharray="4 3"/></g>
    <g fill="#e8cfa4" transform="translate(9 8) scale(.82)">${PAW}</g>
    <g fill="#8f74bb"><circle cx="15" cy="16" r="3"/><circle cx="85" cy="16" r="3"/><circle cx="15" cy="130" r="3"/><circle cx="85" cy="130" r="3"/></g>`,
  )

/** Kept as long as the page lives, with the images that were read from them. */
const pictures = new Map<string, HTMLImageElement>()

/** The address of a card's front, or of the back of all; every card is drawn once. */
export function cardPicture(shown: Card | null): string {
  const key = cardKey(shown)
  let picture = pictures.get(key)
  if (!picture) {
    picture = new Image()
    picture.src = svgDataSrc(shown ? front(shown) : back())
    pictures.set(key, picture)
  }
  return picture.src
}

/** Draws the whole deck, a card whenever there is time. */
export function prepareDeck(deck = [null, ...baseDeck()]): void {
  const next = deck.findIndex(shown => !pictures.has(cardKey(shown)))
  if (next < 0) return
  cardPicture(deck[next])
  const rest = () => prepareDeck(deck.slice(next + 1))
  if ('requestIdleCallback' in globalThis) requestIdleCallback(rest)
  else setTimeout(rest, 30)
}
