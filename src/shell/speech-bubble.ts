import { LINES } from '../art/species-lines'
import { AU } from '../audio/graph'
import { $ } from '../core/dom'
import { own } from '../core/numbers'
import { pick } from '../core/random'
import { type Op, op } from '../core/seams'
import { LANG } from '../core/texts'
import { now } from '../core/time'
import { activePet } from '../state/game-state'
import { UI } from './ui'

export type Emotion =
  | 'neutral'
  | 'happy'
  | 'sad'
  | 'cry'
  | 'sleepy'
  | 'sleeping'
  | 'sick'
  | 'laugh'
  | 'excited'
  | 'eat'
  | 'angry'
  | 'surprised'

declare module './ui' {
  interface Interface {
    transient: Emotion | null
    transientUntil: number
    talkUntil: number
    _squishT: number
    _squishAmp: number
    /** The pet says this; always plain text. */
    bubble: Op<(text: string, ms?: number) => void>
    bubbleSticky: Op<(text: string) => void>
    bubbleUnstick: Op<() => void>
    say: Op<(text: string, mood?: string, ms?: number) => void>
    talk: Op<(mood?: string) => void>
    setTransient: Op<(emotion: Emotion, ms: number) => void>
    squish: Op<(amp?: number) => void>
    homeRefresh: Op<(force?: boolean) => void>
  }
}

let hideTimer = 0

const bubble = op((text: string, ms = 2600) => {
  const element = $('#bubble')
  if (!element) return
  delete element.dataset.sticky
  element.textContent = text
  element.classList.add('on')
  clearTimeout(hideTimer)
  hideTimer = window.setTimeout(() => element.classList.remove('on'), ms)
})

const bubbleSticky = op((text: string) => {
  const element = $('#bubble')
  if (!element) return
  clearTimeout(hideTimer)
  if (!element.dataset.sticky) {
    element.dataset.sticky = '1'
    element.classList.add('on')
  }
  if (element.textContent !== text) element.textContent = text
})

const bubbleUnstick = op(() => {
  const element = $('#bubble')
  if (!element?.dataset.sticky) return
  delete element.dataset.sticky
  element.classList.remove('on')
})

const say = op((text: string, mood?: string, ms?: number) => {
  const pet = activePet()
  if (!pet) return bubble(text, ms)
  const duration = ms ?? Math.max(2200, 90 * text.length)
  bubble(text, duration)
  AU.voice(pet.species, mood)
  UI.talkUntil = now() + duration
})

const talk = op((mood = 'happy') => {
  const pet = activePet()
  const lines = own(LINES, pet?.species)
  const line = lines && pick(lines[LANG])
  if (line) say(line, mood)
})

const setTransient = op((emotion: Emotion, ms: number) => {
  UI.transient = emotion
  UI.transientUntil = now() + ms
  UI.homeRefresh()
})

const squish = op((amp = 1) => {
  UI._squishT = now()
  UI._squishAmp = amp
})

export function install(): void {
  Object.assign(UI, {
    transient: null,
    transientUntil: 0,
    talkUntil: 0,
    _squishT: 0,
    _squishAmp: 0,
    homeRefresh: op(() => {}),
    bubble,
    bubbleSticky,
    bubbleUnstick,
    say,
    talk,
    setTransient,
    squish,
  })
}
