import { ic } from '../art/icons/interface'
import { $, $$ } from '../core/dom'
import { t } from '../core/texts'
import { burst } from '../shell/particles'
import type { MemoryCard } from './memory-rules'
import { plushPicture } from './plush-pictures'
import { memoryLabel } from './rewards'
import './memory-cards.css'

export const movesText = (moves: number): string => `${moves} ${t(moves === 1 ? 'g_move1' : 'g_moves')}`

/** A grid of cards, face down, that are dealt one after another. */
export function cardGrid(cards: readonly MemoryCard[], columns: number): string {
  const buttons = cards.map(
    (card, i) =>
      `<button type="button" data-c="${i}" aria-label="${memoryLabel(i, card)}" style="--deal:${i * 35}ms"><span><i>${ic('paw')}</i><b></b></span></button>`,
  )
  return `<div class="memory-cards" data-fg="frei" style="grid-template-columns:repeat(${columns},1fr)">${buttons.join('')}</div>`
}

export function onCard(turn: (i: number) => void): void {
  for (const button of $$('#gamedom [data-c]')) button.onclick = () => turn(Number(button.dataset.c))
}

const LIFT = [{ scale: '1' }, { scale: '1.12' }, { scale: '1' }]

/** Only while a card turns it has two sides and an edge: less to put together for every picture. */
function lift(button: HTMLElement): void {
  button.classList.add('turns')
  button.animate(LIFT, { duration: 300, endDelay: 200 }).onfinish = () => button.classList.remove('turns')
}

/** The cards as they lie now; those that have changed turn over. */
export function showCards(cards: readonly MemoryCard[], root: HTMLElement): void {
  cards.forEach((card, i) => {
    const button = root.querySelector<HTMLElement>(`[data-c="${i}"]`)
    if (!button) return
    const isUp = card.open || card.done
    const face = button.querySelector('b')!
    // The own finger may be quicker than the other phone, which knows what is on the card
    if (isUp && card.sp && !face.firstChild) {
      face.innerHTML = `<img src="${plushPicture(card.sp, 'card')}" alt="" draggable="false">`
    }
    if (button.classList.toggle('faceup', isUp) !== isUp || button.dataset.up !== String(isUp)) {
      if (button.dataset.up || isUp) lift(button)
      button.dataset.up = String(isUp)
    }
    button.classList.toggle('done', card.done)
    const label = memoryLabel(i, card)
    if (button.ariaLabel !== label) button.ariaLabel = label
  })
}

/** Two friends have found each other. */
export function cheerPair(cards: readonly number[]): void {
  for (const i of cards) {
    const { left, top, width, height } =
      $(`#gamedom [data-c="${i}"]`)?.getBoundingClientRect() ?? new DOMRect()
    burst(left + width / 2, top + height / 2, '#FFD97D', 8)
  }
}
