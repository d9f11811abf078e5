import { LANG, tx } from '../../core/texts'
import { colourName, signHTML, valueHTML } from './face'
import { type Card, type Colour, isCounter, isWild, owesCards, type Table } from './rules'

/** What lies open on the table, and whose turn it is. */
export type Open = Pick<Table, 'top' | 'wish' | 'cur' | 'turnId' | 'turnPhase' | 'pendingDraw'>

const CARDS = { de: 'Karten', en: 'cards' }
const CARD = { de: 'Karte', en: 'card' }
const COUNTER = {
  de: ['Mit ', ' kontern oder ', ' Karten ziehen.'],
  en: ['Counter with ', ' or draw ', ' cards.'],
}
const MATCH = {
  de: 'Farbe, Zahl oder Symbol passend ablegen · +2 und +4 nie mischen.',
  en: 'Match colour, number or symbol · never mix +2 and +4.',
}
export const cardsText = (count: number) => `${count} ${tx(count === 1 ? CARD : CARDS)}`

/** What may be done in this turn. */
export function ruleHint(open: Open): string {
  if (!owesCards(open)) return tx(MATCH)
  const [before, between, after] = COUNTER[LANG]
  return `${before}${open.top.v}${between}${open.pendingDraw}${after}`
}

const MIXED = { de: '+2 und +4 passen nie aufeinander.', en: '+2 and +4 never go on each other.' }
const NEEDED = { de: ['Hier passt nur ', ' oder '], en: ['Only ', ' or '] }
const SAME_SIGN = { de: 'dasselbe Symbol', en: 'the same symbol' }
const FITS = { de: '.', en: ' fits here.' }

/** Not every phone has the signs of skip and reverse among its letters. */
const valueText = (value: string) => (['⦸', '↺'].includes(value) ? tx(SAME_SIGN) : value)

/** Why a card can't be played now. */
export function whyNot(open: Open, card: Card): string {
  if (owesCards(open)) return ruleHint(open)
  if (isCounter(card) && isCounter(open.top)) return tx(MIXED)
  const colour = isWild(open.top) ? open.wish : (open.top.c as Colour)
  const [only, or] = NEEDED[LANG]
  return (
    only +
    (colour ? colourName(colour) : '') +
    (isWild(open.top) ? '' : or + valueText(open.top.v)) +
    tx(FITS)
  )
}

/** What fits on the top card, as signs: its colour or its value. */
export function fitting(open: Open): string {
  const { top, wish } = open
  if (owesCards(open)) return valueHTML(top.v)
  if (isWild(top)) return wish ? `${signHTML(wish)}<b>${colourName(wish)}</b>` : ''
  return signHTML(top.c as Colour) + valueHTML(top.v)
}
