/*
 * Lets the pet put one question at a time to the player and react to the option that is tapped.
 * `askQuestion` shows the words with a row of buttons, and `qaBox` holds that row for as long as
 * the question is open. A tap, a call of `closeQA` or the end of `PATIENCE` takes the row away,
 * but only a tap goes on to `giveAnswer` and `reply`.
 */
import { esc, h } from '../core/dom'
import { own } from '../core/numbers'
import { pick } from '../core/random'
import { tx } from '../core/texts'
import { type Option, type Question, qaPickFor } from '../sky/idle/questions'
import { S } from '../state/game-state'
import { vibrate } from './box'
import { hang, hideWords, petHost } from './bubble'
import { giveAnswer } from './deeds'
import { isIll } from './health'
import { setMode } from './modes'
import { buddy, isReady } from './shared-save'
import { HEART, SPARKLE, STAR } from './signs'
import { letManyRise, say } from './speech'
import { takeAway, touchButton } from './touch-button'
import { chirp } from './voice'

const PATIENCE = 20_000

/** The answers to choose from, while the pet waits for one. */
let qaBox: HTMLElement | null = null

export const isAsking = () => qaBox !== null

/** Takes the answers away, and the question with them. */
export function closeQA(): void {
  if (!qaBox) return
  hideWords()
  takeAway(qaBox)
  qaBox = null
}

const EFFECTS: Readonly<Record<NonNullable<Option['fx']>, () => void>> = {
  hearts: () => letManyRise(5, 130, () => HEART),
  confetti: () => letManyRise(7, 90, () => pick([SPARKLE, STAR, HEART])),
  sing: () => setMode('dance', 4200),
}

function reply({ re, mood, fx }: Option): void {
  say(tx(re))
  chirp(mood)
  if (fx) own(EFFECTS, fx)?.()
  if (mood === 'happy') setMode('dance', 2600)
}

function answer(petId: string, question: Question, option: Option): void {
  vibrate(10)
  // Closing comes first because it also hides the words; the reply speaks 220 ms later and so
  // isn't wiped with the question.
  closeQA()
  giveAnswer(petId, question.id, option.k)
  setTimeout(reply, 220, option)
}

function answers(petId: string, question: Question): HTMLElement {
  const row = h('div', { id: 'qarow' })
  for (const option of question.opts)
    row.append(touchButton(esc(tx(option.t)), () => answer(petId, question, option)))
  return row
}

/** Asks the player something; false when this is no moment for it. */
export function askQuestion(): boolean {
  const pet = buddy()
  if (qaBox || !pet || isIll() || !isReady()) return false
  const question = qaPickFor(S, new Date().getHours())
  if (!question) return false
  say(tx(question.q), PATIENCE)
  chirp()
  const row = answers(pet.id, question)
  qaBox = row
  petHost().append(row)
  hang()
  setTimeout(() => {
    // The row itself marks the question: once it was answered or closed, `qaBox` holds null or a
    // newer row, and this late timer must not close that one.
    if (qaBox !== row) return
    closeQA()
    say(tx({ de: 'Schon okay! :)', en: 'All good! :)' }), 1600)
  }, PATIENCE)
  return true
}
