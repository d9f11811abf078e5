import { sfx } from '../../audio/sound'
import { $, h } from '../../core/dom'
import { springStep } from '../../core/motion'
import { t, tx } from '../../core/texts'
import { vib } from '../../shell/vibration'
import { ctx, gameCanvas } from '../canvas'
import { gameControls } from '../controls'
import { arrowPad } from '../rooms/arrow-pad'
import { addStatus, beginRound, ownPlayer, playOn, settleRound, submit } from '../rooms/room-games'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import { Sparks } from '../sparks'
import { boardOf, drawSnake } from './snake-drawing'
import { snakeHead } from './snake-head'
import { type Cell, pfotenschlange, type SnakeState } from './snake-rules'
import './snake.css'

type Run = GameRun<SnakeState>

/** How the round looks and feels. No rule reads it. */
export interface SnakeLook {
  sparks: Sparks
  /** The body before the latest step. */
  before: Cell[]
  head: ReturnType<typeof snakeHead>
  /** Where a wipe began, until it has steered. */
  wipe: { x: number; y: number } | null
  /** A second turn that came before the snake had taken the first. */
  next: number | null
  /** How far the head is pressed flat, with its speed. */
  squash: [number, number]
  /** What was swallowed travels down the body, in cells from the head. */
  gulps: number[]
  /** Seconds since the fruit grew, and that a quake still lasts. */
  ripe: number
  quake: number
  pad: boolean
}

const fresh = (): SnakeLook => ({
  sparks: new Sparks(),
  before: [],
  head: {},
  wipe: null,
  next: null,
  squash: [0, 0],
  gulps: [],
  ripe: 0,
  quake: 0,
  pad: gameControls.read().snakePad,
})

export let look = fresh()

export function ownHead(): SnakeLook['head'] {
  const own = ownPlayer()
  return own ? snakeHead(own) : {}
}

const HINT = { de: 'Wischen oder Pfeil zum Starten', en: 'Swipe or press an arrow to start' }
const ARROWS = { de: 'Pfeile', en: 'Arrows' }
const JUICE = {
  apple: ['#E4574F', '#FFD9C9'],
  strawberry: ['#EE5468', '#FFE3DE'],
  melon: ['#F2705F', '#8FCB7A'],
  gold: ['#FFD766', '#FFF6D8', '#F2B63C'],
}
/** A wipe counts from this many pixels, when it is this much longer one way than the other. */
const [FAR, CLEARLY] = [18, 1.15]

function steer(run: Run, dir: number): boolean {
  const { pending } = run.data
  if (submit(run, pfotenschlange, { kind: 'move', dir })) {
    look.next = null
    $('#snake-hint')?.remove()
    return true
  }
  // Two quick turns around a corner: the second waits for its step
  if (run.state === 'play' && pending !== null && dir !== pending && dir !== (pending + 2) % 4)
    look.next = dir
  return false
}

/** True when the wipe has steered the snake. */
export function wipe(kind: PointerKind, x: number, y: number, run: Run): boolean {
  if (kind === 'down') look.wipe = { x, y }
  if (kind === 'up') look.wipe = null
  if (kind !== 'move' || !look.wipe) return false
  const [dx, dy] = [x - look.wipe.x, y - look.wipe.y]
  const major = Math.max(Math.abs(dx), Math.abs(dy))
  const minor = Math.min(Math.abs(dx), Math.abs(dy))
  if (major < FAR || major < CLEARLY * minor) return false
  look.wipe = null
  return steer(run, Math.abs(dx) > Math.abs(dy) ? (dx > 0 ? 1 : 3) : dy > 0 ? 2 : 0)
}

const KEYS = ['ArrowUp', 'ArrowRight', 'ArrowDown', 'ArrowLeft']

function key(code: string, down: boolean, run: Run): boolean {
  const dir = KEYS.indexOf(code)
  if (dir < 0) return false
  if (down) steer(run, dir)
  return true
}

/** The arrows can be put away; the garden then has more room. */
export function showControls(run: Run, root: HTMLElement): void {
  root.querySelector('#snake-controls')?.remove()
  const controls = h('div', { id: 'snake-controls' })
  const toggle = h(
    'button',
    { type: 'button', cls: 'chip', id: 'snake-toggle', 'aria-expanded': String(look.pad) },
    tx(ARROWS),
  )
  toggle.onclick = () => {
    if (!gameControls.set('snakePad', !look.pad)) return
    look.pad = !look.pad
    showControls(run, root)
    const canvas = gameCanvas()
    if (run.state === 'paused' && ctx && canvas) drawSnake(run, look, ctx, canvas)
    $('#snake-toggle')?.focus({ preventScroll: true })
  }
  if (look.pad)
    controls.append(
      arrowPad(
        (_token, dir) => void steer(run, dir),
        () => {},
      ),
    )
  controls.append(toggle)
  root.append(controls)
}

function init(run: Run, root: HTMLElement): void {
  look = fresh()
  look.head = ownHead()
  beginRound(run, pfotenschlange, 1)
  look.before = run.data.body
  showControls(run, root)
  root.append(h('div', { id: 'snake-hint' }, tx(HINT)))
  addStatus(root)
  $('#g-mode')?.replaceChildren(t('g_pfotenschlange'))
}

/** The middle of a cell, in shares of the canvas. */
function placeOf([x, y]: Cell): [number, number] {
  const canvas = gameCanvas()
  if (!canvas) return [0.5, 0.5]
  const board = boardOf(canvas.width, canvas.height, look.pad)
  return [
    (board.x + (x + 0.5) * board.cell) / canvas.width,
    (board.y + (y + 0.5) * board.cell) / canvas.height,
  ]
}

function pickedUp({ lastPickup }: SnakeState): void {
  if (!lastPickup) return
  const { kind, cell } = lastPickup
  const [x, y] = placeOf(cell)
  look.sparks.burst(x, y, JUICE[kind], kind === 'gold' ? 16 : 9, 0.4)
  look.squash[1] += 6
  if (kind === 'gold') {
    sfx('coin')
    vib(15)
    return
  }
  look.gulps.push(0)
  look.ripe = 0
  sfx('catch')
}

function crashed(run: Run): void {
  const [x, y] = placeOf(run.data.body[0])
  look.sparks.burst(x, y, ['#FFE27A', '#FFF6D8', '#9AD0EC'], 18, 0.6)
  look.quake = 0.35
  look.squash[1] += 11
  sfx('bad')
  vib(60)
}

function tick(run: Run, dt: number): void {
  const { pickupSerial } = run.data
  playOn(run, dt, (s, step) =>
    pfotenschlange.tick(s, step, before => {
      look.before = before
      // Whatever was swallowed stays where it lies while the snake moves on
      look.gulps = look.gulps.map(at => at + 1).filter(at => at <= before.length)
    }),
  )
  const { next } = look
  if (next !== null && run.data.pending === null) {
    look.next = null
    steer(run, next)
  }
  if (run.data.pickupSerial !== pickupSerial) pickedUp(run.data)
  if (run.data.over && run.data.winner === null) crashed(run)
  swing(dt)
  settleRound(run, pfotenschlange)
}

function swing(dt: number): void {
  look.squash = springStep(...look.squash, 0, dt, 420, 15, 0.35)
  look.quake = Math.max(0, look.quake - dt)
  look.ripe += dt
  look.sparks.tick(dt)
}

const engine: GameEngine<SnakeState> = {
  art: ['item-apple', 'item-strawberry', 'item-melon', 'snake-body-material'],
  prepare: () => void ownHead(),
  init,
  pointer: (...touch) => void wipe(...touch),
  key,
  tick,
  epilogue: (_run, dt) => swing(dt),
  draw: (run, ctx, canvas) => drawSnake(run, look, ctx, canvas),
  release() {
    look.wipe = null
  },
  facts: ({ goldCount }) => ({ goldCount }),
  terminal: ({ over, score, body, winner }) => ({ over, score, bodyLength: body.length, winner }),
}

export function install(): void {
  GAMEIMPL.pfotenschlange = engine
}
