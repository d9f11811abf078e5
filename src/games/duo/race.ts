import { sfx } from '../../audio/graph'
import { $ } from '../../core/dom'
import { draw as dice } from '../../core/random'
import { addTexts, t } from '../../core/texts'
import { confetti } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { S } from '../../state/game-state'
import { gameCanvas } from '../canvas'
import { rush, type Skill, skill } from '../computer-player'
import { setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import type { Side } from '../sides'
import { endMatch, movedSide, ownSide } from './pack'
import { drawRace, newLook, prepareRunners } from './race-drawing'
import {
  FINISH_METERS,
  FIXED,
  jumpRunner,
  newRace,
  type RaceEar,
  type RaceState,
  steerRival,
  stepRace,
} from './race-rules'
import { RACE_ART } from './race-track'

export interface Race extends RaceState {
  /** How it looks; no rule reads it. */
  look: {
    /** Seconds that the own lane still calls for a finger that touched the other. */
    call: number
    /** Seconds since the end. */
    over: number
  }
}
type Run = GameRun<Race>

const STEPS_KEPT = 0.25

function init(run: Run): void {
  run.data = {
    ...newRace(S.mode, Math.trunc(dice() * 1e9) >>> 0),
    look: { call: 0, over: 0 },
  }
  newLook(run)
  setScore(0)
  $('#g-extra')?.classList.remove('hidden')
  showDistances(run)
}

function showDistances({ data }: Run): void {
  const shown = data.p.map(({ dist }) => `${Math.round(dist)} m`).join(' · ')
  const extra = $('#g-extra')
  if (extra && extra.textContent !== shown) extra.textContent = shown
}

const hear =
  (run: Run): RaceEar =>
  (cue, lane, byComputer) => {
    if (cue === 'go') sfx('fanfare')
    else if (cue === 'jump') {
      sfx('jump')
      if (!byComputer) vib(8)
    } else if (cue === 'land') sfx('land')
    else {
      sfx('bad')
      if (lane === ownSide(run)) vib(50)
    }
  }

const jump = (run: Run, lane: Side, source: 'human' | 'ai') =>
  jumpRunner(run.data, lane, hear(run), source === 'ai')

function pointer(kind: PointerKind, _x: number, y: number, run: Run): void {
  if (kind !== 'down' || !run.data.go) return
  const lane = movedSide(run, y < (gameCanvas()?.clientHeight ?? 0) / 2 ? 0 : 1)
  if (lane === null) run.data.look.call = 1
  else jump(run, lane, 'human')
}

const KEYS = ['Space', 'ArrowUp', 'KeyW', 'Enter']

function key(code: string, down: boolean, run: Run): boolean {
  if (!KEYS.includes(code)) return false
  if (down) jump(run, ownSide(run), 'human')
  return true
}

function step(run: Run): void {
  if (stepRace(run.data, hear(run))) engine.finish(run)
}

function tick(run: Run, dt: number): void {
  const { data } = run
  data.look.call = Math.max(0, data.look.call - dt)
  const speed = rush(run, data.p[0].dead && !data.doneAt)
  data.acc = Math.min(STEPS_KEPT, data.acc + dt * speed)
  while (data.acc >= FIXED && run.state === 'play') {
    data.acc -= FIXED
    // In a rush it must look more often than by the clock
    if (speed > 1) engine.aiStep(run, skill())
    engine.step(run)
  }
  if (run.state !== 'play') return
  run.score = Math.max(run.score, ...data.p.map(({ dist }) => Math.floor(dist)))
  showDistances(run)
}

function finish(run: Run): boolean {
  const reached = run.data.p.map(({ dist }) => Math.round(dist))
  const [a, b] = reached.map(metres => Math.min(FINISH_METERS, metres))
  run.score = Math.max(a, b)
  const winner = a === b ? null : a > b ? 0 : 1
  const ended = endMatch(run, { winner, scores: [reached[0], reached[1]], draw: t('duel_draw', { a, b }) })
  if (!ended) return false
  setScore(run.score)
  if (run.matchMode === 'live') return true
  sfx(run.win ? 'win' : 'lose')
  if (run.win) confetti(50)
  return true
}

const engine = {
  art: RACE_ART,
  prepare: () => prepareRunners(),
  init,
  jump,
  taps: true,
  pointer,
  key,
  tick,
  finish,
  aiStep: (run: Run, profile: Skill) => steerRival(run.data, profile, hear(run)),
  step,
  epilogue({ data }: Run, _dt: number, passed: number) {
    data.look.over = passed
  },
  draw: drawRace,
} satisfies GameEngine<Race> & Record<string, unknown>

export function install(): void {
  GAMEIMPL.race = engine
  addTexts({
    de: { race_tap: 'Tippe in DEINER Bahn zum Springen!' },
    en: { race_tap: 'Tap in YOUR lane to jump!' },
  })
}
