import { sfx } from '../../audio/sound'
import { $$, h } from '../../core/dom'
import { springStep } from '../../core/motion'
import { type Pair, tx } from '../../core/texts'
import { vib } from '../../shell/vibration'
import { GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { Sparks } from '../sparks'
import { ARROW } from './arrow-pad'
import type { RoomAction } from './kernel'
import { COURSE_ART } from './paw-dash-course'
import { drawDash, placeOfRunner, TUMBLE } from './paw-dash-drawing'
import { type FlitzState, type ObstacleKind, pfotenflitz, TRACKS } from './paw-dash-rules'
import { SEAT_LIGHTS } from './room-drawing'
import { addStatus, beginRound, ownSeat, playOn, preparePlayers, settleRound, submit } from './room-games'

type Run = GameRun<FlitzState>

/** What one sees of a runner beyond its place: no rule reads it. */
interface Gait {
  /** Where it ran into something, while it tumbles back from there. */
  from: number
  /** Seconds since then. */
  tumble: number
  /** How far it is pressed flat, with its speed. */
  squash: [number, number]
}

export interface DashLook {
  sparks: Sparks
  gaits: Gait[]
  /** Seconds that a jump still waits for the ground. */
  jump: number
  /** Whether the player wants to stay low. */
  low: boolean
  /** How far the camera lags behind a setback. */
  slip: number
  quake: number
  /** Seconds since somebody has won. */
  over: number
  /** What the player has done already, and the button that glows until then. */
  tried: Set<string>
  glows: string
  /** The tenth of a second in which the line above was written last. */
  written: number
}

/** A jump asked for this early, in seconds, comes when the pet lands. */
const EARLY = 0.2
const DUST = ['#E8DDB8', '#D3C496', '#F4ECD2']
const CONFETTI = ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC', '#CFC2EE']

const fresh = (): DashLook => ({
  sparks: new Sparks(),
  gaits: [],
  jump: 0,
  low: false,
  slip: 0,
  quake: 0,
  over: 0,
  written: -1,
  tried: new Set(),
  glows: '',
})

let look = fresh()

const act = (run: Run, action: RoomAction) => submit(run, pfotenflitz, action)

/** Jumps as soon as the pet stands; in a room the answer comes too late to wait for it. */
function tryJump(run: Run): void {
  const { y, penalty } = run.data.players[ownSeat(run)]
  if (y === 0 && penalty <= 0 && act(run, { kind: 'jump' })) look.jump = 0
}

function jump(run: Run): void {
  // A thumb that still holds the other button has the pet duck again when it lands
  if (run.data.players[ownSeat(run)].duck) act(run, { kind: 'duck', down: false })
  look.jump = EARLY
  tryJump(run)
  look.tried.add('high')
}

function duck(run: Run, down: boolean): void {
  look.low = down
  look.tried.add('low')
  act(run, { kind: 'duck', down })
}

/** A button that acts at once under the finger, and lets go with it wherever that is. */
function holdButton(words: Pair, cls: string, press: () => void, release?: () => void): HTMLElement {
  const button = h('button', { type: 'button', cls: `hold ${cls}` }, `${ARROW}<b>${tx(words)}</b>`)
  let finger = -1
  button.onpointerdown = event => {
    event.preventDefault()
    finger = event.pointerId
    button.setPointerCapture(finger)
    button.classList.add('on')
    press()
  }
  button.onpointerup = button.onpointercancel = ({ pointerId }) => {
    if (pointerId !== finger) return
    finger = -1
    button.classList.remove('on')
    release?.()
  }
  return button
}

const JUMP = { de: 'Springen', en: 'Jump' }
const DUCK = { de: 'Ducken', en: 'Duck' }

function init(run: Run, root: HTMLElement): void {
  look = fresh()
  preparePlayers(run)
  beginRound(run, pfotenflitz)
  look.gaits = run.data.players.map(() => ({ from: 0, tumble: TUMBLE, squash: [0, 0] }))
  const buttons = h('div', { cls: 'hold-buttons' })
  buttons.append(
    holdButton(
      DUCK,
      'low',
      () => duck(run, true),
      () => duck(run, false),
    ),
    holdButton(JUMP, 'high', () => jump(run)),
  )
  root.append(buttons)
  addStatus(root)
}

const KEYS: Record<string, 'jump' | 'duck'> = {
  ArrowUp: 'jump',
  KeyW: 'jump',
  Space: 'jump',
  ArrowDown: 'duck',
  KeyS: 'duck',
}

function key(code: string, down: boolean, run: Run): boolean {
  const way = KEYS[code]
  if (way === 'duck') duck(run, down)
  else if (way && down) jump(run)
  return Boolean(way)
}

/** Somebody ran into something: it flies back in a bow, and sees stars. */
function stumbled(run: Run, seat: number, from: number): void {
  const gait = look.gaits[seat]
  Object.assign(gait, { from, tumble: 0 })
  gait.squash[1] += 8
  const [x, y] = placeOfRunner(run, look, seat)
  look.sparks.burst(x, y, ['#FFE27A', '#FFF6D8', SEAT_LIGHTS[seat]], 14, 0.5)
  if (seat !== ownSeat(run)) return
  look.slip += from - run.data.players[seat].x
  look.quake = 0.3
  sfx('bad')
  vib(50)
}

function landed(run: Run, seat: number): void {
  look.gaits[seat].squash[1] += 5
  const [x, y] = placeOfRunner(run, look, seat)
  look.sparks.burst(x, y + 0.04, DUST, 6, 0.22, 0.6)
  if (seat !== ownSeat(run)) return
  sfx('land')
  if (look.low && look.jump <= 0) duck(run, true)
}

/** What helps against the obstacles that need one button alone. */
const HELPS: Partial<Record<ObstacleKind, string>> = { log: 'high', arch: 'low' }

/** The first time that something stands in the way, the button against it glows. */
function invite(run: Run): void {
  const { players, variant } = run.data
  const { x, hitObstacle } = players[ownSeat(run)]
  const next = TRACKS[variant].obstacles.find(([at], i) => at + 10 > x && i !== hitObstacle)
  const way = (next && next[0] - x < 230 && HELPS[next[1]]) || ''
  const glows = look.tried.has(way) ? '' : way
  if (glows === look.glows) return
  look.glows = glows
  for (const button of $$('.hold-buttons .hold'))
    button.classList.toggle('glows', !!glows && button.matches(`.${glows}`))
}

function tick(run: Run, dt: number): void {
  if (look.jump > 0) {
    look.jump -= dt
    tryJump(run)
  }
  const before = run.data.players.map(({ x, y, vy, hits, finished }) => ({ x, y, vy, hits, finished }))
  playOn(run, dt, pfotenflitz.tick)
  run.data.players.forEach((runner, seat) => {
    const old = before[seat]
    if (runner.hits > old.hits) stumbled(run, seat, old.x)
    else if (old.y > 0 && runner.y === 0) landed(run, seat)
    else if (old.y === 0 && runner.y > 0) look.gaits[seat].squash[1] -= 6
    if (runner.finished === null || old.finished !== null) return
    const [x, y] = placeOfRunner(run, look, seat)
    look.sparks.burst(x, y, CONFETTI, 26, 0.9)
    if (seat === ownSeat(run)) sfx('sparkle')
  })
  swing(dt)
  if (look.tried.size < 2 || look.glows) invite(run)
  settleRound(run, pfotenflitz)
}

function swing(dt: number): void {
  for (const gait of look.gaits) {
    gait.tumble = Math.min(TUMBLE, gait.tumble + dt)
    gait.squash = springStep(...gait.squash, 0, dt, 360, 17, 0.3)
  }
  look.slip *= Math.exp(-5 * dt)
  look.quake = Math.max(0, look.quake - dt)
  look.sparks.tick(dt)
}

const engine: GameEngine<FlitzState> = {
  art: COURSE_ART,
  prepare: () => preparePlayers(),
  init,
  key,
  tick,
  epilogue(_run, dt, passed) {
    look.over = passed
    swing(dt)
  },
  draw: (run, ctx, canvas) => drawDash(run, look, ctx, canvas),
  release(run) {
    look.jump = 0
    if (look.low) duck(run, false)
    if (run._bot043) pfotenflitz.input(run.data, 1, { kind: 'duck', down: false })
  },
}

export function install(): void {
  GAMEIMPL.pfotenflitz = engine
}
