/*
 * Turns the order in which seats have finished into markup: a medal for one place, a banner for
 * the latest finisher, and a list for the result card. In `placed`, the index is the place minus
 * one and the value is the seat. The texts become HTML, so names pass through `esc` on their way.
 */
import { esc, h } from '../../core/dom'
import { tx } from '../../core/texts'
import type { RoomCardsView } from './room'
import './places.css'

const PLACE = { de: 'Platz ', en: 'Place ' }
const PLACES = { de: 'Platzierung', en: 'Placement' }
const YOU = { de: 'Du', en: 'You' }
const WON = { de: ' · Sieg', en: ' · win' }

/** Whoever has no name has the number of the seat. */
export const nameOf = (names: readonly string[], seat: number) => names[seat] || String(seat + 1)

/**
 * Only the styling hook stops at 4; the label and the visible number keep the real place.
 */
export const medal = (place: number): string =>
  `<span class="card-medal" data-place="${Math.min(4, place)}" role="img" aria-label="${tx(PLACE)}${place}">${place}</span>`

/** Who has just reached a place, while the others go on. */
export function banner(placed: readonly number[], seat: number, names: readonly string[]): string {
  const place = placed.length
  if (!place) return ''
  const last = placed[place - 1]
  const name = nameOf(names, last)
  const mine = {
    de: `Du bist fertig – Platz ${place}! Du schaust jetzt zu.`,
    en: `You are done – place ${place}! You are watching now.`,
  }
  const others = {
    de: `${name} ist fertig – Platz ${place}! Es geht um Platz ${place + 1} weiter.`,
    en: `${name} is done – place ${place}! Play continues for place ${place + 1}.`,
  }
  return `${medal(place)} ${esc(tx(last === seat ? mine : others))}`
}

/** Adds to a result card who has reached which place, where three or four have played. */
export function resultPlaces(
  card: Element,
  view: Pick<RoomCardsView, 'placed'>,
  seat: number,
  names: readonly string[],
): boolean {
  const { placed } = view
  // A match for two gets no list, and a card that already has one is left alone, so a second call
  // adds nothing.
  if (!placed || placed.length < 3 || card.querySelector('.card-places')) return false
  const own = placed.indexOf(seat)
  const title = card.querySelector('h2')
  // The winner at index 0 and a seat not found (-1) keep their title. With `placed` [2, 0, 1],
  // seat 0 has index 1 and reads place 2.
  if (own > 0 && title) title.textContent = `${tx(PLACE)}${own + 1}!`
  const rows = placed.map(
    (of, i) =>
      `<li>${medal(i + 1)} ${of === seat ? tx(YOU) : esc(nameOf(names, of))}${i ? '' : tx(WON)}</li>`,
  )
  const list = h('ol', { cls: 'card-places', 'aria-label': tx(PLACES) }, rows.join(''))
  const buttons = card.querySelector('.button-row')
  if (buttons) buttons.before(list)
  else card.append(list)
  return true
}
