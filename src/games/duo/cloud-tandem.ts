/*
 * Connects the rules of the cloud run to input, sound and the score line. Taps and keys become one
 * and the same move, whose side alone decides between jump and duck. tick advances the rules and
 * ends the run, while move asks the drawing what has changed since the last picture and makes it
 * heard. init makes the state before the look, because the look starts from it.
 */
import { sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { draw as dice } from '../../core/random'
import { addTexts } from '../../core/texts'
import { vib } from '../../shell/vibration'
import type { GameActions } from '../actions'
import { gameCanvas } from '../canvas'
import { setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import { ownSide, playMove, type Side } from '../sides'
import { drawTandem, newLook, prepareTandem, swingTandem } from './cloud-tandem-drawing'
import { newTandem, stepTandem, type TandemState, tandemDuck, tandemJump } from './cloud-tandem-rules'
import { endTogether, movedSide } from './match'

type Run = GameRun<TandemState>

const distance = ({ data }: Run) => `${Math.round(data.p.dist)} m`

function init(run: Run): void {
  // The seed fixes the whole course, so it is kept a whole, unsigned 32-bit number.
  run.data = newTandem(Math.trunc(dice() * 1e9) >>> 0)
  newLook(run.data)
  setScore(0, distance(run))
}

const SOUNDS = { go: 'fanfare', crash: 'bad', jump: 'jump', duck: 'pop' } as const

/** The pilot above lets the runner jump, the one below lets it duck. */
type Steering = GameActions['cloudtandem']
const STEER: Steering = { kind: 'role-action' }

/**
 * False when the rules refuse, as for a jump in the air or anything during the countdown.
 */
const steer = (data: TandemState, side: Side): boolean => (side ? tandemDuck : tandemJump)(data)

function pointer(kind: PointerKind, _x: number, y: number, run: Run): void {
  if (kind !== 'down') return
  // Above the middle asks for side 0, below it for side 1; movedSide has the last word, and null
  // means no move.
  const side = movedSide(run, y < (gameCanvas()?.clientHeight ?? 0) / 2 ? 0 : 1)
  if (side !== null) playMove(run, side, STEER)
}

const KEYS: Readonly<Record<string, Side>> = {
  ArrowUp: 0,
  KeyW: 0,
  Space: 0,
  ArrowDown: 1,
  KeyS: 1,
}

function key(code: string, down: boolean, run: Run): boolean {
  const side = KEYS[code]
  // Compared with undefined because side 0 is falsy, and a plain check would lose the jump keys.
  if (side === undefined) return false
  // In a live match each of these keys steers the player's own side, so the down arrow jumps for
  // side 0. The release is also answered with true but plays nothing.
  if (down) playMove(run, run.matchMode === 'live' ? ownSide(run) : side, STEER)
  return true
}

function tick(run: Run, dt: number): void {
  if (stepTandem(run.data, dt)) engine.finish(run)
}

function move(run: Run, dt: number): void {
  const { data, state } = run
  for (const news of swingTandem(data, dt)) {
    sfx(SOUNDS[news])
    if (news !== 'go') vib(news === 'crash' ? 50 : 8)
  }
  const extra = $('#g-extra')
  const shown = distance(run)
  // Written only when the rounded metres change, and no longer once the run is over.
  if (state !== 'over' && extra && extra.textContent !== shown) extra.textContent = shown
}

const engine = {
  art: ['game-prop-cushion'],
  taps: true,
  prepare: prepareTandem,
  init,
  pointer,
  key,
  tick,
  move,
  act: ({ data }: Run, side: Side) => steer(data, side),
  // Unjudged, so here nobody stumbles and no obstacles are added; the answer is dropped, so this
  // never ends the run.
  coast: (data: TandemState, dt: number) => void stepTandem(data, dt, false),
  foresee: steer,
  // The distance stands still from the stumble on, so the 0.8 s before the end add nothing to the
  // score.
  finish: (run: Run) => endTogether(run, Math.round(run.data.p.dist)),
  draw: drawTandem,
} satisfies GameEngine<TandemState, Steering> & Record<string, unknown>

export function install(): void {
  GAMEIMPL.cloudtandem = engine
  addTexts({
    de: {
      ct_host_jump: 'Host: Springen',
      ct_guest_duck: 'Gast: Ducken',
      ct_tap_live: 'Host: Springen · Gast: Ducken',
    },
    en: {
      ct_host_jump: 'Host: jump',
      ct_guest_duck: 'Guest: duck',
      ct_tap_live: 'Host: jump · Guest: duck',
    },
  })
}
