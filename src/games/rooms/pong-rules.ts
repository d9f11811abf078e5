import { clamp, isFiniteNumber } from '../../core/numbers'
import { copyOf, finish, type Kernel, playing, type RoomState, readAction, rng } from './kernel'

export interface PongState extends RoomState {
  game: 'petpong'
  /** Seat 0 plays on the left. Heights count in fields from the top. */
  players: { y: number; target: number; score: number }[]
  ball: { x: number; y: number; vx: number; vy: number; r: number; motif: number }
  /** Seconds until the ball is served. */
  serve: number
}

export const SERVE_PAUSE = 3
export const GOALS = 7
/** Half the height of a paddle. */
const REACH = 0.12
const PADDLE_SPEED = 1.7
const LINES = [0.085, 0.915]
/** No ball moves through a paddle in a step this short. */
const LONGEST_STEP = 0.004

function create(n: number, seed: number): PongState {
  if (n !== 2) throw new Error('pong_requires_two')
  const motif = Math.floor(rng(seed)() * 5)
  const player = () => ({ y: 0.5, target: 0.5, score: 0 })
  return {
    game: 'petpong',
    players: [player(), player()],
    ball: { x: 0.5, y: 0.5, vx: 0.42, vy: 0.21, r: 0.018, motif },
    serve: SERVE_PAUSE,
    time: 0,
    over: false,
    winner: null,
  }
}

function input(s: PongState, seat: number, action: unknown): boolean {
  const player = playing(s, seat)
  const y = readAction(action, 'paddle', 'y')?.y
  if (!player || !isFiniteNumber(y) || y < 0 || y > 1) return false
  player.target = clamp(y, REACH, 1 - REACH)
  return true
}

/** Off a wall, the ball keeps its way and turns back into the field. */
function bounceOffWalls(ball: PongState['ball']): void {
  if (ball.y < ball.r) {
    ball.y = 2 * ball.r - ball.y
    ball.vy = Math.abs(ball.vy)
  }
  if (ball.y > 1 - ball.r) {
    ball.y = 2 * (1 - ball.r) - ball.y
    ball.vy = -Math.abs(ball.vy)
  }
}

function bounceOffPaddle({ ball, players }: PongState, oldX: number): void {
  const seat = ball.vx < 0 ? 0 : 1
  const face = seat === 0 ? LINES[0] + ball.r : LINES[1] - ball.r
  const crossed = seat === 0 ? oldX >= face && ball.x <= face : oldX <= face && ball.x >= face
  const above = ball.y - players[seat].y
  if (!crossed || Math.abs(above) > REACH + ball.r) return
  const speed = Math.min(0.95, 1.055 * Math.sqrt(ball.vx * ball.vx + ball.vy * ball.vy))
  let off = clamp(above / 0.14, -1, 1)
  // A ball that is met dead centre would fly level for ever
  if (Math.abs(off) < 0.22) off = off < 0 ? -0.22 : 0.22
  ball.x = face
  ball.vy = off * speed * 0.72
  ball.vx = Math.sqrt(speed * speed - ball.vy * ball.vy) * (seat === 0 ? 1 : -1)
}

function countGoal(s: PongState): void {
  const { ball, players } = s
  if (ball.x >= -0.04 && ball.x <= 1.04) return
  const scorer = ball.x < 0 ? 1 : 0
  players[scorer].score++
  if (players[scorer].score >= GOALS) {
    finish(s, scorer)
    return
  }
  const odd = (players[0].score + players[1].score) % 2 === 1
  Object.assign(ball, { x: 0.5, y: 0.5, vx: scorer === 0 ? -0.42 : 0.42, vy: odd ? 0.21 : -0.21 })
  s.serve = SERVE_PAUSE
}

function step(s: PongState, h: number): void {
  s.time += h
  for (const player of s.players) {
    player.y += clamp(player.target - player.y, -PADDLE_SPEED * h, PADDLE_SPEED * h)
  }
  if (s.serve > 0) {
    s.serve = Math.max(0, s.serve - h)
    return
  }
  const oldX = s.ball.x
  s.ball.x += s.ball.vx * h
  s.ball.y += s.ball.vy * h
  bounceOffWalls(s.ball)
  bounceOffPaddle(s, oldX)
  countGoal(s)
}

function tick(s: PongState, dt: number): void {
  const time = clamp(dt, 0, 0.1)
  const steps = Math.max(1, Math.ceil(time / LONGEST_STEP))
  for (let i = 0; i < steps && !s.over; i++) step(s, time / steps)
}

/** Two paws, one egg: the first with seven goals wins. */
export const petpong: Kernel<PongState> = {
  create,
  input,
  tick,
  project: copyOf,
  score: (s, seat) => s.players[seat].score * 4,
}
