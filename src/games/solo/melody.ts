/*
 * Plays a growing tune on four pads and checks tone by tone that the player repeats it. The phase
 * in run.data steers a round: nextRound adds a tone, play sounds the tune and then opens the
 * input, press compares what comes in, and wrong either replays the tune or ends the run. Taps and
 * number keys both arrive in press, which ignores them outside the input phase. The score is the
 * length of the last tune that was repeated in full.
 */
import { sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { ri } from '../../core/random'
import { type Pair, t, tx } from '../../core/texts'
import { vib } from '../../shell/vibration'
import { S } from '../../state/game-state'
import { gapOf } from '../duo/star-chain-rules'
import { endRun, setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, waitInPlay } from '../run'
import { babyFace, glowPad, onPad, tonePads } from '../tone-pads'
import './melody.css'

export interface Melody {
  /** The tune so far: pads 0 to 3. */
  seq: number[]
  /** How much of it the player has repeated. */
  inp: number
  phase: 'show' | 'input' | 'wait' | 'over'
  /** Wrong tones that are still forgiven. */
  allowMistake: number
}

type Run = GameRun<Melody>

const YOUR_TURN = { de: 'Du bist dran!', en: 'Your turn!' } satisfies Pair
const ONCE_MORE = { de: 'Ups! Noch ein Versuch…', en: 'Oops! One more try…' } satisfies Pair

/** Milliseconds between two tones of a short tune. */
const GAPS: Record<string, number> = { hard: 420, easy: 680 }

const say = (words: string) => $('#si-msg')?.replaceChildren(words)
const showRound = (round: number) => $('#g-rd')?.replaceChildren(t('g_round', { r: round }))

const face = (emotion: string) => babyFace($('#si-face'), emotion)

function init(run: Run, root: HTMLElement): void {
  // The one forgiven tone on easy is for the whole run, not for each round: nothing fills it up
  // again.
  run.data = { seq: [], inp: 0, phase: 'show', allowMistake: S.mode === 'easy' ? 1 : 0 }
  setScore(0, `<span id="g-rd">${t('g_round', { r: 1 })}</span>`)
  root.innerHTML = `<div class="melody"><div id="si-face"></div>${tonePads()}
    <span class="pill" id="si-msg" role="status">…</span></div>`
  face('happy')
  onPad(i => press(run, i, root))
  waitInPlay(run, () => nextRound(run, root), 700)
}

function glow(root: HTMLElement, i: number, ms = 300): void {
  glowPad(root, i, ms)
  $('#si-face')?.animate([{ translate: '0 0' }, { translate: '0 -7px' }, { translate: '0 0' }], 240)
}

/** Plays the tune, then it is the player's turn. */
function play(run: Run, root: HTMLElement, start: number, gap: number, glowFor: number): void {
  const { data } = run
  // A replay starts over, so after a forgiven tone the whole tune has to be repeated. With three
  // tones, a start of 500 and a gap of 550, they sound after 500, 1050 and 1600 ms, and the input
  // opens at 2150, one gap after the last.
  data.inp = 0
  data.phase = 'show'
  data.seq.forEach((tone, k) => {
    waitInPlay(run, () => glow(root, tone, glowFor), start + k * gap)
  })
  waitInPlay(
    run,
    () => {
      data.phase = 'input'
      say(tx(YOUR_TURN))
    },
    start + data.seq.length * gap,
  )
}

function nextRound(run: Run, root: HTMLElement): void {
  const { data } = run
  data.seq.push(ri(0, 3))
  showRound(data.seq.length)
  say('…')
  const gap = gapOf(data.seq.length, GAPS[S.mode])
  // The light goes out before the next tone, so that the same pad twice in a row is seen as two: a
  // gap of 500 ms gives 300 lit and 200 dark.
  play(run, root, 600, gap, 0.6 * gap)
}

function press(run: Run, i: number, root: HTMLElement): void {
  const { data } = run
  if (run.state !== 'play' || data.phase !== 'input') return
  glow(root, i, 200)
  if (data.seq[data.inp] !== i) {
    wrong(run, root)
    return
  }
  data.inp++
  if (data.inp < data.seq.length) return
  // Closes the input at once; a quick extra tap in the next 900 ms would otherwise be compared
  // with a tune that is already finished.
  data.phase = 'wait'
  setScore(data.seq.length)
  face('excited')
  sfx('catch')
  waitInPlay(
    run,
    () => {
      face('happy')
      nextRound(run, root)
    },
    900,
  )
}

function wrong(run: Run, root: HTMLElement): void {
  const { data } = run
  sfx('bad')
  if (data.allowMistake > 0) {
    data.allowMistake--
    say(tx(ONCE_MORE))
    play(run, root, 500, 550, 320)
    return
  }
  data.phase = 'over'
  say('…')
  face('cry')
  // This one it would have been
  root.querySelector(`[data-p="${data.seq[data.inp]}"]`)?.classList.add('meant')
  vib(60)
  waitInPlay(run, () => endRun(run.score > 0), 650)
}

const KEYS = ['Digit1', 'Digit2', 'Digit3', 'Digit4']

function key(code: string, down: boolean, run: Run): boolean {
  const i = KEYS.indexOf(code)
  if (i < 0) return false
  // Letting go of a key is claimed as well but plays nothing, or one keystroke would count as two
  // tones.
  if (down) press(run, i, $('#gamedom')!)
  return true
}

/** One wrong tone ends every round; whoever has repeated a tune is cheered all the same. */
function epilogue({ win }: Run, _dt: number, passed: number): void {
  if (passed || !win) return
  face('excited')
  $('#gamedom .pads')?.classList.add('cheers')
}

const engine: GameEngine<Melody> & Record<string, unknown> = {
  init,
  glow,
  nextRound,
  press,
  key,
  epilogue,
  terminal: ({ phase, seq, inp, allowMistake }) => ({ phase, length: seq.length, inp, allowMistake }),
}

export function install(): void {
  GAMEIMPL.simon = engine
}
