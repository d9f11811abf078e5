import { sfx } from '../../audio/sound'
import { $, h } from '../../core/dom'
import { addTexts, type Pair, t, tx } from '../../core/texts'
import { now } from '../../core/time'
import type { GameActions } from '../actions'
import { modeSpec } from '../lifecycle'
import { endRun, setScore } from '../result'
import { cur, type GameEngine, type GameRun, waitInPlay } from '../run'
import { beginLook, hasWon, type Look, nextLook, ROUNDS, revealLook, takeGuess } from './look-rules'
import './look-core.css'

/** A game that shows the pet, the question and the two arrows. */
export interface LookGame extends GameEngine<Look, GameActions['lr2']> {
  render(run: GameRun<Look>, root: HTMLElement): void
  guess?(run: GameRun<Look>, direction: number, root: HTMLElement): void
  /** Hands the phone to the next player. */
  passScreen?(run: GameRun<Look>, root: HTMLElement, player: 0 | 1): void
}

type Run = GameRun<Look>

/** By these exact words the pose is told to a partner's phone. */
const LOOK_POSES004 = {
  idle: '',
  left: 'translateX(-18px) rotate(-6deg)',
  right: 'translateX(18px) rotate(6deg)',
} as const
const EYES = { idle: '', left: 'translate(-7 0)', right: 'translate(7 0)' } as const
type Pose = keyof typeof LOOK_POSES004

const THINKING = 420
const REVEALED = 700

const RIGHT = { de: 'Richtig!', en: 'Correct!' } satisfies Pair
const WRONG = { de: 'Daneben!', en: 'Missed!' } satisfies Pair

/** Turns the pet on the open page. */
export function pose(name: Pose): void {
  const pet = $('#lr-pet')
  if (!pet) return
  pet.style.transform = LOOK_POSES004[name]
  pet.dataset.reveal = name === 'idle' ? 'hidden' : name
  const eyes = pet.querySelector('[id$="-eyesg"]')
  if (EYES[name]) eyes?.setAttribute('transform', EYES[name])
  else eyes?.removeAttribute('transform')
}

/** Calls back after so much time of play. */
const lookWait = (run: GameRun, ms: number, then: () => void): void => {
  waitInPlay(run, then, ms)
}

const say = (words: string) => $('#lr-msg')?.replaceChildren(words)

/** Somebody has guessed: the pet thinks it over. */
export function showThinking(): void {
  say('…')
  sfx('pop')
  $('#lr-pet')?.classList.add('thinking')
}

/** The pet looks, and the round gets its paw. */
export function showAnswer(round: number, way: Pose, isRight: boolean): void {
  $('#lr-pet')?.classList.remove('thinking')
  $('#lr-pet')?.classList.add(isRight ? 'glad' : 'cheeky')
  pose(way)
  $(`.left-right .paws i:nth-child(${round})`)?.classList.add(isRight ? 'right' : 'wrong')
  sfx(isRight ? 'catch' : 'sad')
  say(tx(isRight ? RIGHT : WRONG))
}

/** Gives a game its rounds: how long the pet thinks, when it looks, and what it takes to win. */
export function installLookCore(engine: LookGame, forTwo: boolean): void {
  const { init, render } = engine

  engine.render = (run, root) => {
    render(run, root)
    const pet = $('#lr-pet')
    const { required } = run.data
    if (!pet) return
    pet.dataset.reveal = 'hidden'
    pet.dataset.required = String(required ?? '')
    if (required === undefined) return
    pet.after(h('span', { cls: 'pill lr-required' }, t('lr_required', { n: required })))
  }

  engine.init = (run, root) => {
    init(run, root)
    beginLook(run.data, modeSpec(), now())
    engine.render(run, root)
  }

  const next = (run: Run, root: HTMLElement) => {
    const { data } = run
    pose('idle')
    if (!nextLook(data, forTwo, now())) {
      endRun(hasWon(data))
      return
    }
    $('#g-rd')?.replaceChildren(`${t('g_round', { r: data.round })}/${ROUNDS}`)
    if (forTwo && engine.passScreen) engine.passScreen(run, root, data.turn!)
    else engine.render(run, root)
  }

  engine.guess = (run, direction, root) => {
    const { data } = run
    if (run !== cur || run.state !== 'play' || !takeGuess(data)) return
    showThinking()
    lookWait(run, THINKING, () => {
      const isRight = revealLook(data, direction)
      showAnswer(data.round, data.target ? 'right' : 'left', isRight)
      if (isRight) setScore(data.wins)
      lookWait(run, REVEALED, () => next(run, root))
    })
  }
}

export function install(): void {
  addTexts({
    de: { lr_required: 'Für Erfolg: {n} von 5 richtig' },
    en: { lr_required: 'To succeed: {n} of 5 correct' },
  })
}
