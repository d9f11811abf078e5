import { quietly, slot } from '../core/seams'
import { S } from '../state/game-state'
import { isPlaying } from '../state/playing'
import { coveredBy } from './back-key'
import { eachSecond } from './start'

/** In the middle of a word nobody wants to be asked something else. */
const isWriting = () => {
  const field = document.activeElement as HTMLInputElement | null
  const isWords = field?.matches('textarea, input:not([type=checkbox], [type=radio], [type=range])')
  return Boolean(isWords && field!.value)
}

/** An egg that is just opening would close again below a dialog. */
export const eggOpens = slot(() => false)

/** Whether something may come up by itself: the player is here and not busy, and nothing lies over the game. */
export const isQuiet = (): boolean =>
  !document.hidden &&
  isPlaying() &&
  S?.onboarded === true &&
  coveredBy() === undefined &&
  !document.querySelector('dialog[open]') &&
  !eggOpens() &&
  !isWriting()

/** So many quiet seconds must have passed: the day's gift comes up in the second one. */
const CALM = 2

const waiting = new Set<() => void>()
let quiet = 0

/**
 * Does something in the next quiet moment; what waits comes one after the other, each in a moment of its own, and the
 * same only once.
 */
export function whenQuiet(act: () => void): void {
  waiting.add(act)
}

export function install(): void {
  eachSecond.on(() => {
    quiet = isQuiet() ? quiet + 1 : 0
    const [next] = quiet < CALM ? [] : waiting
    if (!next) return
    waiting.delete(next)
    quietly(next)
    // When it had nothing to say after all, the next one need not wait as long again
    if (!isQuiet()) quiet = 0
  })
}
