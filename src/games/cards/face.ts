import { petSVG } from '../../art/pet/pet'
import { SPECIES_IDS } from '../../art/species'
import { $, h } from '../../core/dom'
import { own } from '../../core/numbers'
import { addTexts, t, tx } from '../../core/texts'
import { motifId, motifSpecies } from './motifs'
import { type Card, COLS, type Colour } from './rules'

/** A colour as a sign in words, for whoever listens to a card. */
const SIGNS: Readonly<Record<Colour, string>> = { r: '●', g: '◆', b: '≋', y: '✦' }

const NAMES: Readonly<Record<Colour, { de: string; en: string }>> = {
  r: { de: 'Rot', en: 'Red' },
  g: { de: 'Grün', en: 'Green' },
  b: { de: 'Blau', en: 'Blue' },
  y: { de: 'Gelb', en: 'Yellow' },
}

const CARD = { de: 'Karte ', en: 'Card ' }
const WILD_LABELS: Readonly<Record<string, string>> = { '+4': 'uno_plus4', '🌈': 'uno_rainbow' }

export const colourName = (colour: Colour): string => tx(NAMES[colour])

export function cardLabel({ c, v }: Card): string {
  if (c === 'w') return t(own(WILD_LABELS, v) ?? 'uno_wild')
  return `${tx(CARD)}${SIGNS[c]} ${v}`
}

/** Every colour has a shape of its own; it is the plate under the value, and the small sign in the corners. */
const SHAPES: Readonly<Record<Colour, string>> = {
  r: '<circle cx="50" cy="50" r="45"/>',
  g: '<path d="M44 5.5Q50 0 56 5.5L94.5 44Q100 50 94.5 56L56 94.5Q50 100 44 94.5L5.5 56Q0 50 5.5 44Z"/>',
  b: '<path d="M4 22C13 8 24 8 34 16S53 26 64 16 87 8 96 22V78C87 92 76 92 66 84S47 74 36 84 13 92 4 78Z"/>',
  y: '<path d="M45 4Q50-2 55 4L69 29 96 45Q102 50 96 55L69 71 55 96Q50 102 45 96L31 71 4 55Q-2 50 4 45L31 29Z"/>',
}

const WAVES =
  '<path d="M6 27q11-13 22 0t22 0 22 0 22 0M6 52q11-13 22 0t22 0 22 0 22 0M6 77q11-13 22 0t22 0 22 0 22 0" fill="none" stroke="currentColor" stroke-width="13" stroke-linecap="round"/>'

/** What can't be relied on as a letter is drawn. */
const VALUES: Readonly<Record<string, string>> = {
  '⦸': '<circle cx="50" cy="50" r="35" fill="none" stroke="currentColor" stroke-width="14"/><path d="M26 74 74 26" stroke="currentColor" stroke-width="14"/>',
  '↺': '<path d="M22 58A30 30 0 1 0 34 26" fill="none" stroke="currentColor" stroke-width="14" stroke-linecap="round"/><path d="M44 4 12 26l34 18Z"/>',
  '★': '<path d="M50 6 63 36 96 39 71 61 79 94 50 76 21 94 29 61 4 39 37 36Z" stroke="currentColor" stroke-width="6" stroke-linejoin="round"/>',
  '🌈': [COLS.r, COLS.y, COLS.g, COLS.b]
    .map(
      (colour, i) =>
        `<path d="M${10 + i * 11} 76a${40 - i * 11} ${46 - i * 11} 0 0 1 ${80 - i * 22} 0" fill="none" stroke="${colour}" stroke-width="11"/>`,
    )
    .join(''),
}

const symbol = (id: string, viewBox: string, inside: string) =>
  `<symbol id="${id}" viewBox="${viewBox}">${inside}</symbol>`

/** The baby of a species, without anything that moves. */
function motif(species: string, i: number): string {
  const svg = petSVG({
    species,
    stage: 'baby',
    emotion: 'happy',
    originalCards: true,
    uid: `card005${i}`,
  })
  const viewBox = /viewBox="([^"]*)"/.exec(svg)?.[1] ?? '0 0 200 210'
  const inside = svg
    .replace(/^[^>]*>|<\/svg>\s*$/g, '')
    .replace(/<(animate\w*|style)\b[^>]*?(\/>|>.*?<\/\1>)/gs, '')
    .replace(/(animation|transition)[\w-]*:[^;"]*;?/g, '')
  return symbol(motifId(species), viewBox, inside)
}

const SHEET = 'card-pet-sprites-005'

/** Everything that cards are made of, once for the whole page; the cards only refer to it. */
export function ensureSprites(): void {
  if ($(`#${SHEET}`)) return
  const colours = Object.entries(COLS).map(
    ([colour, tone]) =>
      `<linearGradient id="card-${colour}" x2=".5" y2="1"><stop stop-color="color-mix(in srgb,${tone},#fff 20%)"/><stop offset=".5" stop-color="${tone}"/><stop offset="1" stop-color="color-mix(in srgb,${tone},#1b1030 26%)"/></linearGradient>` +
      symbol(`plate-${colour}`, '0 0 100 100', SHAPES[colour as Colour]) +
      symbol(`sign-${colour}`, '0 0 100 100', colour === 'b' ? WAVES : SHAPES[colour as Colour]),
  )
  const rainbow = [COLS.r, COLS.y, COLS.g, COLS.b].map(
    (tone, i) => `<stop offset="${i / 3}" stop-color="${tone}"/>`,
  )
  const values = Object.entries(VALUES).map(([value, inside]) =>
    symbol(`value-${value.codePointAt(0)}`, '0 0 100 100', inside),
  )
  const sheet = `<svg width="0" height="0"><defs>${colours.join('')}${values.join('')}
    <linearGradient id="card-w" x2="1" y2="1">${rainbow.join('')}</linearGradient>
    <linearGradient id="card-sheen" x2=".7" y2="1"><stop stop-color="#fff" stop-opacity=".3"/><stop offset=".45" stop-color="#fff" stop-opacity="0"/></linearGradient></defs>
    ${SPECIES_IDS.map(motif).join('')}</svg>`
  document.body.append(h('div', { id: SHEET, 'aria-hidden': 'true' }, sheet))
}

const use = (id: string, x: number, y: number, width: number, height = width) =>
  `<use href="#${id}" x="${x}" y="${y}" width="${width}" height="${height}"/>`

const wide = (v: string) => !own(VALUES, v) && v.length > 1

/** A value as large as its middle's place allows. */
function value(v: string, x: number, y: number, size: number): string {
  if (own(VALUES, v)) return use(`value-${v.codePointAt(0)}`, x - size * 0.42, y - size * 0.42, size * 0.84)
  const high = wide(v) ? size * 0.84 : size
  return `<text x="${x}" y="${y + high * 0.35}" font-size="${high}">${v}</text>`
}

/** Where the plate under the value lies; a star needs more room for it. */
const PLATE = { r: [24, 14, 60], g: [18, 8, 72], b: [20, 13, 68], y: [11, 1, 86], w: [24, 14, 60] } as const

/** The front of a card, as one drawing that is sharp in every size. */
function front(card: Card): string {
  const { c, v } = card
  const [x, y, size] = PLATE[c]
  const plate = use(c === 'w' ? 'plate-r' : `plate-${c}`, x, y, size)
  const sign = (x: number, y: number, size: number) => use(c === 'w' ? 'value-9733' : `sign-${c}`, x, y, size)
  const ink = c === 'w' ? '#5b3d78' : `color-mix(in srgb,${COLS[c]},#1b1030 22%)`
  return `<svg viewBox="0 0 100 146" aria-hidden="true"><rect width="100" height="146" rx="13" fill="#fff7e6"/>
    <rect x="4.5" y="4.5" width="91" height="137" rx="9.5" fill="url(#card-${c})"/>
    <g class="ghost">${sign(-18, 86, 62)}${sign(66, 62, 50)}</g>
    <rect x="4.5" y="4.5" width="91" height="137" rx="9.5" fill="url(#card-sheen)"/>
    <g class="plate">${plate}</g>${use(motifId(motifSpecies(card)), -4, 32, 108, 111)}
    <g class="value" style="color:${ink}">${value(v, 54, 43, wide(v) ? 40 : 46)}</g>
    <g class="corner">${value(v, 16, 19, 27)}${sign(8, 34, 17)}${sign(78, 122, 14)}</g>
    <g class="ribbon"><path d="M62 4.5h26v11l-3.5-2.5H62l3-4.2Z"/><text x="76" y="11.3">ZIBBO</text></g></svg>`
}

/** A card's face: a button in the hand, a picture on the table. */
export function cardHTML(card: Card, small = false, index?: number, passive = false): string {
  const tag = passive ? 'div role="img"' : 'button type="button"'
  const place = index === undefined ? '' : ` data-ci="${index}"`
  return `<${tag} class="playing-card${small ? ' small' : ''}" data-color="${card.c}" data-card-value="${card.v}"${place} aria-label="${cardLabel(card)}">${front(card)}</${passive ? 'div' : 'button'}>`
}

const PAW =
  '<path d="M50 73c-9 0-17 9-17 16 0 6 6 8 17 8s17-2 17-8c0-7-8-16-17-16Z"/><ellipse cx="29" cy="72" rx="6" ry="8" transform="rotate(-24 29 72)"/><ellipse cx="42" cy="61" rx="6.5" ry="9" transform="rotate(-8 42 61)"/><ellipse cx="58" cy="61" rx="6.5" ry="9" transform="rotate(8 58 61)"/><ellipse cx="71" cy="72" rx="6" ry="8" transform="rotate(24 71 72)"/>'

/** What all cards look like from behind. */
export const backHTML = (): string =>
  `<svg class="card-back" viewBox="0 0 100 146" aria-hidden="true"><rect width="100" height="146" rx="13" fill="#fff7e6"/>
    <rect x="4.5" y="4.5" width="91" height="137" rx="9.5" fill="#3b2a58"/><rect x="4.5" y="4.5" width="91" height="137" rx="9.5" fill="url(#card-sheen)" opacity=".6"/>
    <g fill="none" stroke="#e8cfa4" stroke-linejoin="round"><path d="M50 13 88 73 50 133 12 73Z" stroke-width="3"/><path d="M50 27 79 73 50 119 21 73Z" stroke-width="1.5" stroke-dasharray="4 3"/></g>
    <g fill="#e8cfa4" transform="translate(9 8) scale(.82)">${PAW}</g>
    <g fill="#8f74bb"><circle cx="15" cy="16" r="3"/><circle cx="85" cy="16" r="3"/><circle cx="15" cy="130" r="3"/><circle cx="85" cy="130" r="3"/></g></svg>`

const BACKS_SHOWN = 10
const OPPONENT = { de: 'Gegnerkarten: ', en: 'Opponent cards: ' }

/** Another player's hand, as all may see it. */
export function publicBacks(count: number): string {
  const shown = Math.max(0, Math.min(BACKS_SHOWN, count))
  const backs = Array.from(
    { length: shown },
    (_, i) => `<i style="--at:${i - (shown - 1) / 2}">${backHTML()}</i>`,
  )
  return `<span class="card-backs" role="img" aria-label="${tx(OPPONENT)}${count}">${backs.join('')}</span>`
}

/** A colour's sign alone, for hints and for choosing. */
export const signHTML = (colour: Colour): string =>
  `<svg class="card-sign" viewBox="0 0 100 100" style="color:${COLS[colour]}" aria-hidden="true"><use href="#sign-${colour}"/></svg>`

/** A value alone. */
export const valueHTML = (v: string): string =>
  `<svg class="card-sign" viewBox="0 0 100 100" aria-hidden="true"><g class="value">${value(v, 50, 50, v.length > 1 ? 84 : 108)}</g></svg>`

export function addFaceTexts(): void {
  addTexts({
    de: { uno_wild: 'Farbwahl', uno_plus4: '+4-Farbwahl', uno_rainbow: 'Regenbogen-Zufallskarte' },
    en: { uno_wild: 'Wild', uno_plus4: '+4 color choice', uno_rainbow: 'Rainbow random card' },
  })
}
