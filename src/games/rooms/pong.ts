import { sfx } from '../../audio/sound'
import { springStep } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { vib } from '../../shell/vibration'
import { gameCanvas, pt } from '../canvas'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import { Sparks } from '../sparks'
import { COURT, drawPong, placeOnCanvas } from './pong-drawing'
import { type PongState, petpong } from './pong-rules'
import { SEAT_LIGHTS } from './room-drawing'
import {
  addStatus,
  beginRound,
  ownSeat,
  playOn,
  preparePlayers,
  roomOf,
  settleRound,
  submit,
} from './room-games'

type Run = GameRun<PongState>
type Spring = [number, number]

/** How the match looks and feels. No rule reads it. */
export interface PongLook {
  sparks: Sparks
  /** Where the paddle shall go next, until the rules know. */
  wanted: number | null
  /** Seconds since they were told last. */
  told: number
  /** The held arrow key: -1, 0 or 1. */
  steer: number
  /** How far each paddle is pushed back, and how far the egg is pressed flat, each with its speed. */
  recoil: [Spring, Spring]
  squash: Spring
  /** The way of the blow that pressed the egg: 0 level, 1 upright. */
  flat: 0 | 1
  /** Strides of both pets, and their heights in the picture before. */
  strides: [number, number]
  heights: [number, number]
  /** Where the egg was, the latest place last. */
  trail: { x: number; y: number }[]
  /** Who scored last, and the seconds that joy and quake still last. */
  scorer: number
  joy: number
  quake: number
}

const fresh = (): PongLook => ({
  wanted: null,
  told: 1,
  steer: 0,
  flat: 0,
  scorer: -1,
  joy: 0,
  quake: 0,
  squash: [0, 0],
  strides: [0, 0.4],
  heights: [0.5, 0.5],
  trail: [],
  recoil: [
    [0, 0],
    [0, 0],
  ],
  sparks: new Sparks(),
})

let look = fresh()

const TRAIL = 9
/** A room hears a moving finger this often at most, in seconds. */
const TELL_EVERY = 1 / 30
const KEY_SPEED = 1.7
const CONFETTI = ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC', '#CFC2EE']

function init(run: Run, root: HTMLElement): void {
  look = fresh()
  preparePlayers(run)
  beginRound(run, petpong)
  addStatus(root)
}

function pointer(kind: PointerKind, _x: number, y: number): void {
  // A mouse that only passes over the field leads nothing
  if (kind === 'up' || (kind === 'move' && !pt.down)) return
  const share = y / (gameCanvas()?.clientHeight || 1)
  look.wanted = clamp((share - COURT.y) / COURT.h, 0, 1)
}

const ARROWS: Record<string, number> = { ArrowUp: -1, KeyW: -1, ArrowDown: 1, KeyS: 1 }

function key(code: string, down: boolean): boolean {
  const way = ARROWS[code]
  if (!way) return false
  if (down) look.steer = way
  else if (look.steer === way) look.steer = 0
  return true
}

/** Tells the rules where the paddle shall go. */
function steer(run: Run, dt: number): void {
  if (look.steer) {
    const { target } = run.data.players[ownSeat(run)]
    look.wanted = clamp((look.wanted ?? target) + look.steer * KEY_SPEED * dt, 0.12, 0.88)
  }
  look.told += dt
  if (look.wanted === null || (roomOf(run) && look.told < TELL_EVERY)) return
  submit(run, petpong, { kind: 'paddle', y: look.wanted })
  look.wanted = null
  look.told = 0
}

/** Something has met the egg: it gives way, sounds, and bits fly. */
function strike(run: Run, seat: number): void {
  const { ball } = run.data
  look.flat = 0
  look.squash[1] += 9
  look.recoil[seat][1] += 7
  const [x, y] = placeOnCanvas(ball.x, ball.y)
  look.sparks.burst(x, y, [SEAT_LIGHTS[seat], '#FFF6D8'], 7, 0.45)
  sfx('plop')
  if (seat === ownSeat(run)) vib(10)
}

function scored(run: Run, seat: number, y: number): void {
  Object.assign(look, { scorer: seat, joy: 1.6, quake: 0.35, trail: [] })
  const [x, height] = placeOnCanvas(seat === 0 ? 1 : 0, y)
  look.sparks.burst(x, height, CONFETTI, 22, 0.9)
  look.sparks.say(x + (seat === 0 ? -0.16 : 0.16), height, '+1', '#FFD766', 0.11)
  sfx('catch')
  if (seat !== ownSeat(run)) vib(40)
}

function tick(run: Run, dt: number): void {
  steer(run, dt)
  const { ball, players, serve } = run.data
  const [vx, vy, y] = [ball.vx, ball.vy, ball.y]
  const goals = players.map(({ score }) => score)
  playOn(run, dt, petpong.tick)
  const after = run.data
  const scorer = after.players.findIndex(({ score }, seat) => score > goals[seat])
  if (scorer >= 0) scored(run, scorer, y)
  else if (serve <= 0 && after.ball.vx * vx < 0) strike(run, vx < 0 ? 0 : 1)
  else if (serve <= 0 && after.ball.vy * vy < 0) {
    look.flat = 1
    look.squash[1] += 6
    sfx('land')
  }
  if (after.serve <= 0) {
    look.trail.push({ x: after.ball.x, y: after.ball.y })
    if (look.trail.length > TRAIL) look.trail.shift()
  }
  swing(run, dt)
  settleRound(run, petpong)
}

/** Paddles, pets and egg swing on. */
function swing({ data }: Run, dt: number): void {
  if (!dt) return
  look.squash = springStep(...look.squash, 0, dt, 420, 16, 0.34)
  data.players.forEach(({ y }, seat) => {
    look.recoil[seat] = springStep(...look.recoil[seat], 0, dt, 320, 18, 0.5)
    // Whoever hurries takes quicker steps
    look.strides[seat] += dt * (1.1 + 4 * Math.min(1, Math.abs(y - look.heights[seat]) / dt))
    look.heights[seat] = y
  })
  look.joy = Math.max(0, look.joy - dt)
  look.quake = Math.max(0, look.quake - dt)
  look.sparks.tick(dt)
}

function epilogue(run: Run, dt: number, passed: number): void {
  const { winner } = run.data
  if (passed === 0 && winner !== null) {
    const [x, y] = placeOnCanvas(winner === 0 ? 0.12 : 0.88, run.data.players[winner].y)
    look.sparks.burst(x, y, CONFETTI, 30, 1.1)
  }
  look.joy = 1
  look.trail = []
  swing(run, dt)
}

const engine: GameEngine<PongState> = {
  art: ['game-pong-ball-atlas'],
  prepare: () => preparePlayers(),
  init,
  pointer,
  key,
  tick,
  epilogue,
  draw: (run, ctx, canvas) => drawPong(run, look, ctx, canvas),
  release() {
    look.steer = 0
  },
}

export function install(): void {
  GAMEIMPL.petpong = engine
}
