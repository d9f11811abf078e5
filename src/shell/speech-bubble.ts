/*
 * Puts the pet's words into the single `#bubble` element, either for a time or until they are
 * taken back. `talk` picks a line for `say`, which shows it through `bubble`, adds the voice and
 * notes in `moment.talkUntil` how long the pet speaks. `whenSilent` reads that time to hold other
 * remarks back. The timed and the lasting way share the element and one hide timer, so each has to
 * undo what the other left behind.
 */
import { LINES } from '../art/species-lines'
import { voice } from '../audio/sound'
import { $ } from '../core/dom'
import { own } from '../core/numbers'
import { pick } from '../core/random'
import { slot } from '../core/seams'
import { LANG } from '../core/texts'
import { now } from '../core/time'
import { activePet } from '../state/game-state'
import { homeRefresh } from './home-refresh'
import { type Emotion, moment, petStirred } from './moment'
import { playerText } from './player-text'

/**
 * At most one hiding is pending. A new text cancels it first, or the timer of an older text would
 * cut the new one short.
 */
let hideTimer = 0

/** Whether the pet keeps to what it says now, as an ill one does. */
export const keepsToItsWords = slot(() => false)

/** The pet says this; always plain text. */
export function bubble(text: string, ms = 2600): void {
  const element = $('#bubble')
  if (!element || keepsToItsWords()) return
  // From here the text belongs to its timer: a later `bubbleUnstick` finds no mark and leaves it
  // standing.
  delete element.dataset.sticky
  element.textContent = playerText(text)
  element.classList.add('on')
  clearTimeout(hideTimer)
  hideTimer = window.setTimeout(() => element.classList.remove('on'), ms)
}

export function bubbleSticky(text: string): void {
  const element = $('#bubble')
  if (!element) return
  // A hiding still pending from `bubble` would take `on` away, and with the mark already set no
  // later call would bring it back.
  clearTimeout(hideTimer)
  if (!element.dataset.sticky) {
    element.dataset.sticky = '1'
    element.classList.add('on')
  }
  const words = playerText(text)
  if (element.textContent !== words) element.textContent = words
}

export function bubbleUnstick(): void {
  const element = $('#bubble')
  if (!element?.dataset.sticky) return
  delete element.dataset.sticky
  element.classList.remove('on')
}

export function say(text: string, mood?: string, ms?: number): void {
  if (keepsToItsWords()) return
  const pet = activePet()
  if (!pet) {
    bubble(text, ms)
    return
  }
  // Reading time is 90 ms per character, but at least 2200: 20 characters would give 1800 and get
  // 2200, 40 get 3600.
  const duration = ms ?? Math.max(2200, 90 * text.length)
  bubble(text, duration)
  voice(pet.species, mood)
  moment.talkUntil = now() + duration
}

const LISTEN = 1000

/** What a pet says by itself waits until it has finished speaking, or was given the answer that it asked for. */
export function whenSilent(act: () => void): void {
  // Looks again every second instead of waiting once for the remaining time, because another `say`
  // may have moved `talkUntil` further on.
  if (now() < moment.talkUntil) setTimeout(whenSilent, LISTEN, act)
  else act()
}

export function talk(mood = 'happy'): void {
  const pet = activePet()
  // Without a pet, or with a species that has no lines, nothing is said.
  const lines = own(LINES, pet?.species)
  const line = lines && pick(lines[LANG])
  if (line) say(line, mood)
}

export function setTransient(emotion: Emotion, ms: number): void {
  moment.transient = emotion
  moment.transientUntil = now() + ms
  homeRefresh()
}

export function squish(amp = 1): void {
  moment.squishT = now()
  moment.squishAmp = amp
  petStirred()
}
