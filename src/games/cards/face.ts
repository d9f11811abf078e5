import { own } from '../../core/numbers'
import { addTexts, t, tx } from '../../core/texts'
import { cardPicture, signShape, valueShape } from './painting'
import { type Card, COLS, type Colour } from './rules'
import './playing-card.css'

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

function cardLabel({ c, v }: Card): string {
  if (c === 'w') return t(own(WILD_LABELS, v) ?? 'uno_wild')
  return `${tx(CARD)}${SIGNS[c]} ${v}, ${colourName(c)}`
}

const image = (card: Card | null) => `<img src="${cardPicture(card)}" alt="" draggable="false">`

/** A card's face: a button in the hand, a picture on the table. */
export function cardHTML(card: Card, small = false, index?: number, passive = false): string {
  const tag = passive ? 'div role="img"' : 'button type="button"'
  const place = index === undefined ? '' : ` data-ci="${index}"`
  return `<${tag} class="playing-card${small ? ' small' : ''}" data-color="${card.c}" data-card-value="${card.v}"${place} aria-label="${cardLabel(card)}">${image(card)}</${passive ? 'div' : 'button'}>`
}

/** What all cards look like from behind. */
export const backHTML = (): string => image(null)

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

const sign = (shape: string, colour: string) =>
  `<svg class="card-sign" viewBox="0 0 100 100" style="color:${colour}" aria-hidden="true">${shape}</svg>`

/** A colour's sign alone, for hints and for choosing. */
export const signHTML = (colour: Colour): string => sign(signShape(colour), COLS[colour])

/** A value alone. */
export const valueHTML = (value: string): string => sign(valueShape(value), '#3b2a58')

export function addFaceTexts(): void {
  addTexts({
    de: { uno_wild: 'Farbwahl', uno_plus4: '+4-Farbwahl', uno_rainbow: 'Regenbogen-Zufallskarte' },
    en: { uno_wild: 'Wild', uno_plus4: '+4 color choice', uno_rainbow: 'Rainbow random card' },
  })
}
