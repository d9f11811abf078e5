import { cur, type GameRun } from './run'

/** Between two looks, in milliseconds. */
const LOOKS = [8, 35] as const

const held = new WeakMap<HTMLElement, () => void>()

/**
 * Keeps a finished board readable, and the last tap off the buttons that appear under it: the card comes, and can be
 * used, after `ms` milliseconds in which the page is seen. False when there is nothing to hold.
 */
export function gameResultHold006(card: HTMLElement | null, run: GameRun | null, ms = 1000): boolean {
  if (!card || !run || run !== cur || held.has(card)) return false
  const { visibility, animationPlayState } = card.style
  Object.assign(card.style, { visibility: 'hidden', animationPlayState: 'paused' })
  card.inert = true
  card.ariaHidden = 'true'
  let left = ms
  let before = performance.now()
  let timer = window.setTimeout(look, 16)
  const stop = () => {
    clearTimeout(timer)
    document.removeEventListener('visibilitychange', measureAnew)
  }
  held.set(card, stop)
  function measureAnew() {
    before = performance.now()
    if (run !== cur) stop()
  }
  function look() {
    const time = performance.now()
    if (!document.hidden) left -= time - before
    before = time
    if (run !== cur || !card!.isConnected) stop()
    else if (left > 0) timer = window.setTimeout(look, Math.max(LOOKS[0], Math.min(LOOKS[1], left)))
    else {
      stop()
      Object.assign(card!.style, { visibility, animationPlayState })
      card!.inert = false
      card!.ariaHidden = null
      card!.focus({ preventScroll: true })
    }
  }
  document.addEventListener('visibilitychange', measureAnew)
  return true
}
