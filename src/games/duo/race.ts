/*
 * Lets two runners race in lanes, jumping on a tap or a key, and hooks this into the shared game
 * engine. Input becomes a jump for one lane, tick cuts the passing time into fixed steps of the
 * rules, and a step that ends the race leads on to finish. The rules fire no sounds themselves:
 * move compares the runners with how they were in the picture before, so sound and vibration
 * follow from the data alone.
 */
import { sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { draw as dice } from '../../core/random'
import { addTexts, t } from '../../core/texts'
import { confetti } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { S } from '../../state/game-state'
import type { GameActions } from '../actions'
import { gameCanvas } from '../canvas'
import { rush, type Skill, skill } from '../computer-player'
import { setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import { decides, ownSide, playMove, type Side } from '../sides'
import { endMatch, movedSide } from './match'
import { drawRace, lookOf, newLook, prepareRunners } from './race-drawing'
import { FINISH_METERS, FIXED, jumpRunner, newRace, type RaceState, steerRival, stepRace } from './race-rules'
import { RACE_ART } from './race-track'

type Run = GameRun<RaceState>

type Jump = GameActions['race']
const JUMP: Jump = { kind: 'jump' }

/**
 * Upper limit, in seconds, for time not yet turned into steps. After a long stall the loops below
 * catch up on a quarter of a second at most, not on the whole pause.
 */
const STEPS_KEPT = 0.25

function init(run: Run): void {
  run.data = newRace(S.mode, Math.trunc(dice() * 1e9) >>> 0)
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

const act = ({ data }: Run, lane: Side): boolean => jumpRunner(data, lane)

function pointer(kind: PointerKind, _x: number, y: number, run: Run): void {
  if (kind !== 'down' || !run.data.go) return
  // The upper half of the canvas is lane 0, the lower half lane 1. Where movedSide gives no lane,
  // nobody jumps and look.call starts at 1, which move counts down to 0 within a second.
  const lane = movedSide(run, y < (gameCanvas()?.clientHeight ?? 0) / 2 ? 0 : 1)
  if (lane === null) lookOf(run).call = 1
  else playMove(run, lane, JUMP)
}

const KEYS = ['Space', 'ArrowUp', 'KeyW', 'Enter']

function key(code: string, down: boolean, run: Run): boolean {
  if (!KEYS.includes(code)) return false
  if (down) playMove(run, ownSide(run), JUMP)
  // The release of a jump key counts as handled too, though only the press jumps.
  return true
}

function step(run: Run): void {
  if (stepRace(run.data)) engine.finish(run)
}

function tick(run: Run, dt: number): void {
  const { data } = run
  const speed = rush(run, data.p[0].dead && !data.doneAt)
  data.acc = Math.min(STEPS_KEPT, data.acc + dt * speed)
  // State and decides are asked again before each step, because a step can end the run through
  // finish; the time left over then stays unused.
  while (data.acc >= FIXED && run.state === 'play' && decides(run)) {
    data.acc -= FIXED
    // In a rush it must look more often than by the clock
    if (speed > 1) engine.aiStep(run, skill())
    engine.step(run)
  }
  // The score never falls here: it is the furthest whole metre of either runner so far. Once the
  // run has ended this is skipped, so that it can't overwrite the capped score from finish.
  if (run.state === 'play') run.score = Math.max(run.score, ...data.p.map(({ dist }) => Math.floor(dist)))
}

/** On a second phone the runners run and fly on; whether they stumble is up to the first. */
function coast(data: RaceState, dt: number): void {
  // The same time limit as in tick, but the result of stepRace is dropped, so coasting never calls
  // finish.
  data.acc = Math.min(STEPS_KEPT, data.acc + dt)
  for (; data.acc >= FIXED; data.acc -= FIXED) stepRace(data, false)
}

function move(run: Run, dt: number): void {
  const look = lookOf(run)
  look.call = Math.max(0, look.call - dt)
  if (run.state === 'over') look.over += dt
  else showDistances(run)
  hear(run)
}

/** The start is for both; what happens to a runner shakes only who leads it. */
function hear(run: Run): void {
  const { go, p } = run.data
  const look = lookOf(run)
  if (go && !look.go) sfx('fanfare')
  look.go = go
  p.forEach(({ dead, vy, grounded }, lane) => {
    const before = look.runners[lane]
    const now = { dead, rises: vy < 0, grounded }
    look.runners[lane] = now
    // Only a change counts: a runner still rising since the last picture doesn't sound again. A
    // stumble goes before a jump, and a jump before a landing, so each runner makes one sound per
    // picture at most.
    const jumps = now.rises && !before.rises
    if (dead && !before.dead) sfx('bad')
    else if (jumps) sfx('jump')
    else if (grounded && !before.grounded) sfx('land', { lane })
    if (lane === ownSide(run) && (jumps || (dead && !before.dead))) vib(dead ? 50 : 8)
  })
}

function finish(run: Run): boolean {
  const reached = run.data.p.map(({ dist }) => Math.round(dist))
  // The winner is found from rounded, capped metres. Short of the finish, 87.4 and 87.6 become 87
  // and 88, so lane 1 wins; 87.6 and 88.4 both become 88, a draw. Two runners past the finish also
  // draw, while endMatch still gets the uncapped metres as scores.
  const [a, b] = reached.map(metres => Math.min(FINISH_METERS, metres))
  run.score = Math.max(a, b)
  const winner = a === b ? null : a > b ? 0 : 1
  const ended = endMatch(run, { winner, scores: [reached[0], reached[1]], draw: t('duel_draw', { a, b }) })
  if (!ended) return false
  setScore(run.score)
  sfx(run.win ? 'win' : 'lose')
  if (run.win) confetti(50)
  return true
}

const engine = {
  art: RACE_ART,
  prepare: () => prepareRunners(),
  taps: true,
  init,
  act,
  pointer,
  key,
  tick,
  move,
  finish,
  step,
  coast,
  foresee: jumpRunner,
  jump: act,
  aiStep: (run: Run, profile: Skill) => steerRival(run.data, profile),
  draw: drawRace,
} satisfies GameEngine<RaceState, Jump> & Record<string, unknown>

export function install(): void {
  GAMEIMPL.race = engine
  addTexts({
    de: { race_tap: 'Tippe in DEINER Bahn zum Springen!' },
    en: { race_tap: 'Tap in YOUR lane to jump!' },
  })
}
