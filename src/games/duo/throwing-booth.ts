/*
 * Plugs the throwing booth into the games as an engine: it turns fingers and keys into drags, runs
 * the flights and closes the rounds. Input shapes `r.aim`, and letting go hands the finished drag
 * to `playMove`; `act` is the way by which a drag enters the turn. `tick` then carries the ball
 * on, and after a side's third throw `roundDone` stores the result and leads to the second side or
 * to the end. What is only seen, such as the held arrows, is kept in `look` and not in the booth's
 * data.
 */
import { sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { draw as dice } from '../../core/random'
import { addTexts, t } from '../../core/texts'
import { confetti } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import type { GameActions } from '../actions'
import { gameCanvas, pt } from '../canvas'
import { setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import { mayMove, playMove, type Side, sideName } from '../sides'
import { endMatch, prepareRival } from './match'
import { drawBooth, look, newLook, newsOf, swingBooth } from './throwing-booth-drawing'
import {
  type Booth,
  boothWinner,
  fly,
  G,
  LX,
  LY,
  newBooth,
  newTurn,
  playTurn,
  R,
  release,
  SCALE,
  type Turn,
} from './throwing-booth-rules'
import { totals } from './throwing-booth-score'
import './throwing-booth.css'

type Run = GameRun<Booth>

const words = ({ player: side, r }: Booth) => `${sideName(side)} · ${t('wb_left', { n: r.left })}`

function init(run: Run): void {
  // Both turns are built from this one seed, which gives the two sides the same target and wind.
  // `>>> 0` makes it an unsigned 32-bit whole number.
  run.data = newBooth(Math.floor(dice() * 1e9) >>> 0)
  newLook()
  prepareRival(run)
  setScore(0, '<b id="wb-sc"></b>')
  showTurn(run)
}

const showTurn = ({ data }: Run) => $('#wb-sc')?.replaceChildren(words(data))

function startRound({ data }: Run): void {
  Object.assign(data, { phase: 'play', r: newTurn(data.seed) })
}

function startSecond(run: Run): void {
  run.data.player = 1
  startRound(run)
}

/** A drag across the canvas, in shares of it. */
type Throw = GameActions['wurfbude']

/**
 * Refuses while a pet is in the air or no throw is left, and also answers false for a mere tap,
 * which `release` turns down without using up a throw.
 */
function throwPet({ r }: Booth, { x0, y0, x, y }: Throw): boolean {
  if (r.ball || r.left <= 0) return false
  r.aim = { x0, y0, x, y }
  return release(r)
}

const act = ({ data }: Run, side: Side, drag: Throw): boolean =>
  data.phase === 'play' && data.player === side && throwPet(data, drag)

function pointer(kind: PointerKind, x: number, y: number, run: Run): void {
  const { data } = run
  const { phase, r } = data
  if (run.state !== 'play') return
  if (phase === 'pass') {
    if (kind === 'down') startSecond(run)
    return
  }
  // Without this a finger could begin a new aim during a flight or in the other side's turn.
  if (r.ball || r.left <= 0 || !mayMove(run, data.player)) return
  const { clientWidth: W, clientHeight: H } = gameCanvas() ?? { clientWidth: 1, clientHeight: 1 }
  const at = { x: x / W, y: y / H }
  if (kind === 'up') letGo(run)
  // Who was too early and still holds on begins where the finger is now
  else if (kind === 'down' || (!r.aim && pt.down)) r.aim = { x0: at.x, y0: at.y, ...at }
  else if (r.aim) Object.assign(r.aim, at)
}

/** Only the way of a drag counts: one that has left the canvas is moved back as a whole. */
function inside(from: number, to: number): [number, number] {
  // Moves both ends by the same amount, so the length and direction of the throw stay: 0.9 to 1.2
  // becomes 0.7 to 1. Only a drag longer than the whole canvas is cut by the clamp.
  const shift = Math.max(0, -Math.min(from, to)) || Math.min(0, 1 - Math.max(from, to))
  return [clamp(from + shift, 0, 1), clamp(to + shift, 0, 1)]
}

function letGo(run: Run): void {
  const { aim } = run.data.r
  // The aim is cleared first, so it is gone even if the move is refused.
  run.data.r.aim = null
  if (!aim) return
  const [[x0, x], [y0, y]] = [inside(aim.x0, aim.x), inside(aim.y0, aim.y)]
  playMove(run, run.data.player, { kind: 'throw', x0, y0, x, y })
}

/** The arrow keys pull the throw into shape, and the space bar lets go. */
const PULLS: Record<string, [number, number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
  KeyA: [-1, 0],
  KeyD: [1, 0],
  KeyW: [0, -1],
  KeyS: [0, 1],
}
/**
 * Shares of the canvas in a second.
 */
const PULL_SPEED = 0.3
const FIRST_PULL = [0.35, -0.5] as const

/**
 * Answers true for the keys the game uses, even when they have no effect just now, and false for
 * the others.
 */
function key(code: string, down: boolean, run: Run): boolean {
  const { data } = run
  const pull = PULLS[code]
  if (!pull && code !== 'Space' && code !== 'Enter') return false
  const { r, phase } = data
  if (!down) look.pull = [0, 0]
  else if (phase === 'pass') pointer('down', 0, 0, run)
  else if (r.ball || !mayMove(run, data.player)) return true
  else if (pull) {
    // The first arrow starts from a ready-made throw, up and to the right, with speeds 0.35 * 1.8
    // = 0.63 and -0.5 * 1.8 = -0.9. Later arrows change the aim that is there.
    r.aim ??= { x0: LX, y0: LY, x: LX + FIRST_PULL[0], y: LY + FIRST_PULL[1] }
    look.pull = pull
  } else letGo(run)
  return true
}

function tick(run: Run, dt: number): void {
  const { r } = run.data
  // `playTurn` answers a number only in the step that ends a throw, so the round is closed once
  // and not again in each step that follows with `left` at 0.
  if (playTurn(r, dt) !== null && r.left <= 0) engine.roundDone(run)
}

/** The held arrows pull the aim on. */
function pull({ aim }: Turn, dt: number): void {
  const [px, py] = look.pull
  if (!aim) return
  aim.x += px * PULL_SPEED * dt
  aim.y = clamp(aim.y + py * PULL_SPEED * dt, -0.2, 1)
}

function move(run: Run, dt: number): void {
  const { data } = run
  pull(data.r, dt)
  const news = newsOf(data)
  if (swingBooth(run, dt)) cheer(data)
  if (news.turned) showTurn(run)
  if (news.threw) {
    sfx('whoosh')
    vib(8)
  }
  // Compared with false itself, so that having no news of a landing stays silent.
  if (news.hit === false) sfx('pop')
}

/** The target is hit: that is felt at once, not when the pet comes down. */
function cheer({ r }: Booth): void {
  sfx('coin')
  vib(20)
  const box = gameCanvas()?.getBoundingClientRect()
  // The target is a share of the canvas, while the confetti wants a place in the window.
  if (box) confetti(24, box.left + r.tx * box.width, box.top + r.ty * box.height)
}

function roundDone(run: Run): void {
  const { data } = run
  const { sum, dists } = data.r
  // Must be stored before `finish`, which finds the winner from `res`.
  data.res[data.player] = { sum, dists: [...dists] }
  // Side 1 throws last, so its round ends the match. After side 0 a live match goes straight on;
  // otherwise the `pass` phase waits for a tap or key.
  if (data.player) engine.finish(run)
  else if (run.matchMode === 'live') startSecond(run)
  else data.phase = 'pass'
}

/**
 * Empty until both sides have a result. Hard spaces hold the second side's part together, so a
 * line breaks before it and not within it.
 */
function tally(data: Booth): string {
  const [a, b] = totals(data)
  return (
    a && b && `${sideName(0)}: ${a} · ${`${sideName(1)}: ${b} ${t('wb_units')}`.replaceAll(' ', '\u00a0')}`
  )
}

/**
 * A side without a result counts as 0; a sum of 0.294 becomes 29.
 */
const far = (sum = 0) => Math.round(100 * sum)

function finish(run: Run): boolean {
  if (run.state === 'over') return false
  const winner = boothWinner(run.data)
  const [a, b] = run.data.res.map(result => result?.sum)
  if (!endMatch(run, { winner, scores: [far(a), far(b)], draw: t('vs_draw'), seen: 2200 })) return false
  sfx(winner === null ? 'lose' : 'win')
  confetti(50)
  return true
}

const engine = {
  art: ['game-prop-ball', 'game-prop-cushion'],
  prepare: () => prepareRival(),
  init,
  act,
  pointer,
  key,
  tick,
  move,
  startRound,
  startSecond,
  roundDone,
  finish,
  tally,
  LX,
  LY,
  G,
  SCALE,
  R,
  /** The other side doesn't hurry: what has happened wants to be seen. */
  rests: () => look.rest <= 0,
  // Only moves the ball: unlike `tick` it ends no throw and counts no distance.
  coast: ({ r }: Booth, dt: number) => {
    if (r.ball) fly(r.ball, r, dt)
  },
  foresee: (data: Booth, _side: Side, drag: Throw) => void throwPet(data, drag),
  draw: drawBooth,
  // Drops a half-made aim without throwing, where `letGo` would play it.
  release({ data }: Run) {
    look.pull = [0, 0]
    data.r.aim = null
  },
} satisfies GameEngine<Booth, Throw> & Record<string, unknown>

export function install(): void {
  addTexts({
    de: { wb_left: '{n} Würfe', wb_wind: 'Wind', wb_tap: 'Tippen zum Start', wb_units: 'Abstand' },
    en: { wb_left: '{n} tosses', wb_wind: 'Wind', wb_tap: 'Tap to start', wb_units: 'dist' },
  })
  GAMEIMPL.wurfbude = engine
}
