/*
 * Runs the tower game on top of its rules: touches and keys become a drop that goes through
 * playMove, and act carries a drop out on the state. A round ends in one of two ways, when tick
 * finds the time used up or when a miss leaves both towers dead. Sounds, confetti and the score
 * are not made by the drop itself but in move, from the news that newsOf finds for each side.
 */
import { sfx } from '../../audio/sound'
import { addTexts, t } from '../../core/texts'
import { confetti } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import type { GameActions } from '../actions'
import { gameCanvas } from '../canvas'
import { rush } from '../computer-player'
import { setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import { hands, ownSide, playMove, type Side, sideName } from '../sides'
import { endMatch, movedSide, prepareRival } from './match'
import { drawTowers, newLook, newsOf, placeOf, swingLook } from './towers-drawing'
import { bothEnded, dropBlock, higherTower, newTowers, swingBlocks, type TowerState } from './towers-rules'

type Run = GameRun<TowerState>

const floors = ({ data: { lanes } }: Run) => `${lanes[0].h} : ${lanes[1].h}`

function init(run: Run): void {
  run.data = newTowers()
  newLook()
  prepareRival(run)
  // The first touch must count even at time 0: 0 - (-0.12) is 0.12, which is not below the wait.
  lastTouch = -SETTLES
  setScore(0, floors(run))
}

/** Where something of a tower is on the page. */
function onPage(run: Run, side: Side): [number, number] {
  const box = gameCanvas()!.getBoundingClientRect()
  const [x, y] = placeOf(run.data, side)
  // Shares become pixels of the page: 0.5 across a canvas 400 wide that begins at 20 gives 220.
  return [box.left + x * box.width, box.top + y * box.height]
}

type Dropping = GameActions['turmbau']
const DROP: Dropping = { kind: 'drop' }

function act(run: Run, side: Side): boolean {
  const result = dropBlock(run.data, side)
  // Only a miss can make a tower dead, so no other drop needs this check. It comes after
  // dropBlock, which sets the mark that bothEnded reads.
  if (result === 'missed') checkEnd(run)
  // A miss is a move too; only a tower that was dead already gives false.
  return result !== null
}

/** What is seen and heard of a drop, whoever it was. */
function tell(run: Run, side: Side): void {
  const news = newsOf(run.data, side)
  if (!news) return
  sfx(news === 'fell' ? 'bad' : news === 'perfect' ? 'coin' : 'pop')
  if (news === 'fell' && side === ownSide(run)) vib(40)
  if (news === 'perfect') confetti(12, ...onPage(run, side))
  if (run.state === 'play') setScore(run.score, floors(run))
}

function checkEnd(run: Run): void {
  if (bothEnded(run.data)) engine.finish(run)
}

/** While a block falls, a thumb that trembles doesn't drop the next one. */
const SETTLES = 0.12
let lastTouch = 0

function pointer(kind: PointerKind, x: number, _y: number, run: Run): void {
  if (kind !== 'down') return
  // The half that was touched is only a proposal: movedSide names the side that moves, or null for
  // none.
  const side = movedSide(run, x < (gameCanvas()?.clientWidth ?? 0) / 2 ? 0 : 1, true)
  // The wait is in round time and shared by both sides: after a touch at 1.00 one at 1.05 is
  // ignored, one at 1.20 counts. While hands.acting is set there is no wait.
  if (side === null || (!hands.acting && Math.abs(run.data.t - lastTouch) < SETTLES)) return
  lastTouch = run.data.t
  playMove(run, side, DROP)
}

const KEYS = ['Space', 'Enter', 'ArrowDown', 'KeyS']

function key(code: string, down: boolean, run: Run): boolean {
  if (!KEYS.includes(code)) return false
  // Letting go of the key is answered with true as well, but drops nothing.
  if (down) playMove(run, ownSide(run), DROP)
  return true
}

function tick(run: Run, dt: number): void {
  // The factor from rush stretches the step for both the swing and the time left, so a faster
  // round also ends sooner.
  if (swingBlocks(run.data, dt * rush(run, run.data.lanes[0].dead))) engine.finish(run)
}

function move(run: Run, dt: number): void {
  for (const side of [0, 1] as const) tell(run, side)
  swingLook(run.data, dt)
}

const tally = ({ lanes: [a, b] }: TowerState) =>
  `${sideName(0)}: ${a.h} · ${sideName(1)}: ${b.h} ${t('tb_floors')}`

function finish(run: Run): boolean {
  const { lanes } = run.data
  const winner = higherTower(run.data)
  const [a, b] = [lanes[0].h, lanes[1].h]
  // When endMatch refuses, the round gets no sound and no confetti.
  if (!endMatch(run, { winner, scores: [a, b], draw: t('vs_draw') })) return false
  sfx(winner === null ? 'lose' : 'win')
  // It falls on the tower that has won
  if (winner === null) confetti(50)
  else confetti(50, ...onPage(run, winner))
  return true
}

const engine = {
  art: ['game-prop-block'],
  taps: true,
  prepare: () => prepareRival(),
  init,
  act,
  checkEnd,
  pointer,
  key,
  tick,
  move,
  finish,
  tally,
  // Outside of play nothing is dropped, and the answer is false.
  drop: (run: Run, side: Side) => run.state === 'play' && act(run, side),
  // This and foresee change just the state they are given. They leave out checkEnd and finish, so
  // trying a drop on a state never ends a round.
  coast: (data: TowerState, dt: number) => void swingBlocks(data, dt),
  foresee: (data: TowerState, side: Side) => void dropBlock(data, side),
  draw: drawTowers,
} satisfies GameEngine<TowerState, Dropping> & Record<string, unknown>

export function install(): void {
  GAMEIMPL.turmbau = engine
  addTexts({ de: { tb_floors: 'Etagen' }, en: { tb_floors: 'floors' } })
}
