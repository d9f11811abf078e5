import { isUnderFinger, restAtFirst } from '../shell/shy-answer'
import { afterPlay, cur, type GameRun } from './run'

const held = new WeakSet<HTMLElement>()

/** Who hears the card is told how it went and what it has brought, before the buttons. */
function nameCard(card: HTMLElement): void {
  const words = [...card.querySelectorAll('h2, .final, p, .pill')].map(part => part.textContent.trim())
  card.role = 'group'
  card.ariaLabel = words
    .filter(Boolean)
    .join('. ')
    .replace(/([.!?…])\. /g, '$1 ')
}

/**
 * Keeps a finished board readable, and the last tap off the buttons that appear under it: the card comes, and can be
 * used, after `ms` milliseconds in which the page is seen. False when there is nothing to hold.
 */
export function holdResult(card: HTMLElement | null, run: GameRun | null, ms = 1000): boolean {
  if (!card || !run || run !== cur || held.has(card)) return false
  const { visibility, animationPlayState } = card.style
  Object.assign(card.style, { visibility: 'hidden', animationPlayState: 'paused' })
  card.inert = true
  card.ariaHidden = 'true'
  held.add(card)
  const show = () => {
    Object.assign(card.style, { visibility, animationPlayState })
    card.inert = false
    card.ariaHidden = null
    nameCard(card)
    // Whoever still taps doesn't leave a card that nobody has read
    for (const button of card.querySelectorAll('button')) if (isUnderFinger(button)) restAtFirst(button)
    card.focus({ preventScroll: true })
  }
  afterPlay(ms, () => run === cur && card.isConnected, show)
  return true
}
