import { PetArt } from '../../art/painted/pictures'
import { sfx } from '../../audio/sound'
import { h } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { tx } from '../../core/texts'
import { vib } from '../../shell/vibration'
import { gameCanvas } from '../canvas'
import { GAMEIMPL, type GameEngine, type GameRun } from '../run'
import { Sparks } from '../sparks'
import { arrowPad } from './arrow-pad'
import { boardOf, drawBombGarden, FADE, forgetGarden, THEMES } from './bomb-garden-drawing'
import { type BombState, bombengarten, CUSHION, WIDTH } from './bomb-garden-rules'
import { HeldDirections } from './held-directions'
import type { RoomAction } from './kernel'
import { SEAT_LIGHTS } from './room-drawing'
import {
  addStatus,
  beginRound,
  letGo,
  ownSeat,
  playOn,
  preparePlayers,
  settleRound,
  submit,
} from './room-games'
import './bomb-garden.css'

type Run = GameRun<BombState>

/** Where one sees a pet, which walks while the rules have it jump from cell to cell. */
export interface Walker {
  x: number
  y: number
  /** Strides so far. */
  phase: number
  moving: boolean
  facing: number
  /** Seconds since it was hit. */
  out: number
}

export interface GardenLook {
  sparks: Sparks
  walkers: Walker[]
  quake: number
  /** Time that the rules have not lived yet. */
  rest: number
  /** The player has led the own pet somewhere. */
  moved: boolean
  /** Seconds since the match is over. */
  over: number
}

const fresh = (): GardenLook => ({
  sparks: new Sparks(),
  walkers: [],
  quake: 0,
  rest: 0,
  moved: false,
  over: 0,
})

export let look = fresh()
let held = new HeldDirections(() => {})

/** Cells a second; a little quicker than the rules, so that nobody falls behind. */
const PACE = 7.6

const BOMB = { de: 'Bombe', en: 'Bomb' }
const LAY = { de: 'Bombe legen', en: 'Place bomb' }
const FLUFF = [
  ['#8FCB7A', '#E9F6DC', '#5E9A4E'],
  ['#F0B39E', '#FFE9DF', '#D98A78'],
  ['#9CC6E4', '#FFF0BF', '#6E8FC9'],
]
const FIRE = ['#FFD766', '#F2915E', '#FFF6D8']

function init(run: Run, root: HTMLElement): void {
  look = fresh()
  preparePlayers(run)
  beginRound(run, bombengarten)
  const { players, variant } = run.data
  look.walkers = players.map(({ x, y }, seat) => {
    const facing = x > WIDTH / 2 ? -1 : 1
    return { x, y, facing, phase: 0.3 * seat, moving: false, out: FADE }
  })
  for (const id of THEMES[variant].art) PetArt.load(id)
  showControls(root, action => submit(run, bombengarten, action))
  addEventListener('resize', standStill)
}

/** Arrows, the bomb and the line above; `send` hears what the player does. */
export function showControls(root: HTMLElement, send: (action: RoomAction) => boolean): void {
  held = new HeldDirections(dir => void send({ kind: 'move', dir }))
  const lay = () => void send({ kind: 'bomb' })
  const bomb = h(
    'button',
    { type: 'button', id: 'bomb-lay', 'aria-label': tx(LAY) },
    `<i aria-hidden="true">●</i><b>${tx(BOMB)}</b>`,
  )
  bomb.onpointerdown = event => {
    event.preventDefault()
    lay()
  }
  // Keys press it by a click without a finger
  bomb.onclick = ({ detail }) => {
    if (!detail) lay()
  }
  const controls = h('div', { id: 'bomb-controls' })
  controls.append(
    arrowPad(
      (token, dir) => held.down(token, dir),
      token => held.up(token),
    ),
    bomb,
  )
  root.append(controls)
  addStatus(root)
}

/** When the phone is turned, the arrows are no longer under the thumb. */
const standStill = () => held.reset()

const KEYS: Record<string, number> = {
  ArrowUp: 0,
  ArrowRight: 1,
  ArrowDown: 2,
  ArrowLeft: 3,
  KeyW: 0,
  KeyD: 1,
  KeyS: 2,
  KeyA: 3,
}

function key(code: string, down: boolean, run: Run): boolean {
  const dir = KEYS[code]
  if (dir !== undefined) {
    if (down) held.down(`k${code}`, dir)
    else held.up(`k${code}`)
    return true
  }
  if (code !== 'Space' && code !== 'Enter') return false
  if (down) submit(run, bombengarten, { kind: 'bomb' })
  return true
}

/** The middle of a cell, in shares of the canvas. */
function placeOf(x: number, y: number): [number, number] {
  const canvas = gameCanvas()
  if (!canvas) return [0.5, 0.5]
  const board = boardOf(canvas.width, canvas.height)
  return [
    (board.x + (x + 0.5) * board.cell) / canvas.width,
    (board.y + (y + 0.5) * board.cell) / canvas.height,
  ]
}

/** What has just burst: fluff flies, and who is near feels it. */
function burst(run: Run, board: readonly number[], flames: number): void {
  const { data } = run
  if (data.flames.length > flames) {
    sfx('pop')
    const own = data.players[ownSeat(run)]
    const near = Math.min(...data.flames.map(({ x, y }) => Math.abs(x - own.x) + Math.abs(y - own.y)))
    look.quake = Math.max(look.quake, 0.34 - 0.03 * near)
    const { x, y } = data.flames[flames]
    look.sparks.burst(...placeOf(x, y), FIRE, 10, 0.4)
  }
  board.forEach((kind, i) => {
    if (kind !== CUSHION || data.board[i] === CUSHION) return
    look.sparks.burst(...placeOf(i % WIDTH, Math.floor(i / WIDTH)), FLUFF[data.variant], 7, 0.28, 0.7)
  })
}

function fell(run: Run, seat: number): void {
  const { x, y } = look.walkers[seat]
  look.walkers[seat].out = 0
  look.sparks.burst(...placeOf(x, y), [SEAT_LIGHTS[seat], '#FFF6D8'], 16, 0.5)
  sfx('bad')
  if (seat === ownSeat(run)) vib(70)
}

/** Every wait ends with a whole step: shorter ones, on a screen with more pictures, would make the game faster. */
const STEP = 1 / 60

function liveEvenly(data: BombState, dt: number): void {
  for (look.rest += dt; look.rest >= STEP; look.rest -= STEP) bombengarten.tick(data, STEP)
}

function tick(run: Run, dt: number): void {
  held.tick(dt)
  const before = run.data
  const board = [...before.board]
  const { flames } = before
  const gifts = before.players.map(({ range, capacity }) => range + capacity)
  const alive = before.players.map(player => player.alive)
  playOn(run, dt, liveEvenly)
  burst(run, board, flames.filter(({ until }) => until > run.data.time).length)
  run.data.players.forEach((player, seat) => {
    if (alive[seat] && !player.alive) fell(run, seat)
    if (player.range + player.capacity <= gifts[seat]) return
    look.sparks.burst(...placeOf(player.x, player.y), ['#FFE27A', '#CFC2EE'], 9, 0.35)
    if (seat === ownSeat(run)) sfx('sparkle')
  })
  swing(run, dt)
  settleRound(run, bombengarten)
}

/** Brings the pets to where the rules have them. */
function swing(run: Run, dt: number): void {
  const own = ownSeat(run)
  run.data.players.forEach((player, seat) => {
    const walker = look.walkers[seat]
    const [dx, dy] = [player.x - walker.x, player.y - walker.y]
    const far = Math.abs(dx) + Math.abs(dy)
    const step = far > 2 ? far : PACE * dt
    walker.x += clamp(dx, -step, step)
    walker.y += clamp(dy, -step, step)
    walker.moving = far > 0.02 && player.alive
    if (walker.moving) walker.phase += 2.6 * dt
    if (walker.moving && seat === own) look.moved = true
    if (Math.abs(dx) > 0.02) walker.facing = Math.sign(dx)
    walker.out = Math.min(walker.out + dt, FADE)
  })
  look.quake = Math.max(0, look.quake - dt)
  look.sparks.tick(dt)
}

const engine: GameEngine<BombState> = {
  art: [...THEMES[0].art, 'game-bomb-atlas'],
  prepare: () => preparePlayers(),
  init,
  key,
  tick,
  epilogue(run, dt, passed) {
    look.over = passed
    swing(run, dt)
  },
  draw: (run, ctx, canvas) => drawBombGarden(run, look, ctx, canvas),
  release(run) {
    held.reset()
    letGo(run, bombengarten, { kind: 'move', dir: -1 })
  },
  dispose() {
    removeEventListener('resize', standStill)
    forgetGarden()
  },
}

export function install(): void {
  GAMEIMPL.bombengarten = engine
}
