/*
 * Lets the pet ask the player something and react to the answer. Starting the scene picks a
 * question, keeps it with its row of buttons in the scene's data and speaks it. A tap goes to
 * `answerQA`, which checks it against the running scene, remembers the answer and has the pet
 * reply a moment later. The scene's end takes away the buttons and the question, answered or not.
 */
import { ic } from '../../art/icons/interface'
import { sfx } from '../../audio/sound'
import { careFitSoon, headZone } from '../../care/home/head-zone'
import { addBond } from '../../care/rules/purse'
import { $, h } from '../../core/dom'
import { rnd } from '../../core/random'
import { tx } from '../../core/texts'
import { sayAloud } from '../../shell/aloud'
import { moment } from '../../shell/moment'
import { confetti, floaty } from '../../shell/particles'
import { playerText } from '../../shell/player-text'
import { setTransient, say as speak } from '../../shell/speech-bubble'
import { vib } from '../../shell/vibration'
import { activePet, S } from '../../state/game-state'
import { conclude } from '../../state/save'
import { rememberAnswer } from './memory'
import { type Option, type Question, qaPickFor } from './questions'
import { cancel, type Scene, type SceneData, stage, start } from './scenes'

/**
 * Each heart looks the pet up when its own turn comes, up to 600 ms later: by then the pet may
 * have moved or left the page.
 */
function hearts(): void {
  for (let i = 0; i < 6; i++) {
    setTimeout(() => {
      const box = $('#petwrap')?.getBoundingClientRect()
      if (box) floaty(ic('heart', 'fxic'), rnd(box.left + 20, box.right - 20), box.top + rnd(10, 60))
    }, 120 * i)
  }
}

function singNow(): void {
  setTimeout(() => {
    cancel()
    start('sing')
  }, 1800)
}

const EFFECTS: Record<NonNullable<Option['fx']>, () => void> = {
  hearts,
  confetti: () => confetti(40),
  sing: singNow,
}

/** The pet answers what it was told. */
function reply({ re, mood, fx }: Option): void {
  speak(tx(re), mood)
  sayAloud(playerText(tx(re)))
  addBond(activePet(), 2)
  if (fx) EFFECTS[fx]()
  if (mood === 'happy') setTransient('excited', 2000)
}

/**
 * Runs as soon as an answer is taken and again when the scene ends; with `box` deleted, the second
 * pass finds nothing to remove.
 */
function clearAnswers(data: SceneData): void {
  data.box?.remove()
  delete data.box
  headZone()
}

/** The player has chosen an answer; a question has one. */
export function answerQA(question: Question, option: Option): boolean {
  const data = stage.active?.data
  // Refuses a button of another question, an option that isn't among this question's, and a second
  // tap.
  if (data?.q !== question || !question.opts.includes(option) || data.answered) return false
  data.answered = true
  rememberAnswer(question.id, option.k)
  clearAnswers(data)
  stage.active!.dur = 1
  const cause = { action: 'question-answer', question: question.id, answer: option.k } as const
  const asker = activePet()?.id
  // Before the reply comes, another pet may have become the active one, and `reply` gives the bond
  // to whichever is active then.
  const isHere = () => activePet()?.id === asker
  setTimeout(() => conclude(cause, () => reply(option), isHere), 250)
  return true
}

function answers(question: Question): HTMLElement {
  const box = h('div', { id: 'qachips' })
  for (const option of question.opts) {
    const chip = h('button', { type: 'button', cls: 'qachip' })
    chip.textContent = tx(option.t)
    chip.onclick = () => {
      sfx('pop')
      vib(10)
      answerQA(question, option)
    }
    box.append(chip)
  }
  return box
}

/** The pet wants to know something, and waits for an answer for a while. */
export const askYou: Scene = {
  dur: 26_000,
  start(_pet, _species, data) {
    const question = qaPickFor(S, new Date().getHours())
    if (!question) {
      cancel()
      return
    }
    data.q = question
    data.box = answers(question)
    $('#stage')?.append(data.box)
    speak(tx(question.q), 'happy', 24_000)
    sayAloud(playerText(tx(question.q)))
    headZone()
    careFitSoon()
  },
  end(data) {
    clearAnswers(data)
    const words = $('#bubble')
    // The bubble may hold other words by now; those stay.
    if (!data.q || words?.textContent !== playerText(tx(data.q.q))) return
    words.classList.remove('on')
    moment.talkUntil = 0
  },
}
