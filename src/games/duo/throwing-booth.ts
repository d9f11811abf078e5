import { sfx } from '../../audio/graph'
import { $ } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { draw as dice } from '../../core/random'
import { addTexts, t } from '../../core/texts'
import { confetti } from '../../shell/particles'
import { vib } from '../../shell/vibration'
import { gameCanvas, pt } from '../canvas'
import { ensureRivalImg } from '../pet-pictures'
import { setScore } from '../result'
import { GAMEIMPL, type GameEngine, type GameRun, type PointerKind } from '../run'
import { hands, mayMove } from '../sides'
import { endMatch } from './pack'
import { drawBooth, HANDED_OVER, landed, look, newLook, swingBooth } from './throwing-booth-drawing'
import {
  type Booth,
  boothWinner,
  G,
  LX,
  LY,
  newBooth,
  newTurn,
  playTurn,
  R,
  release,
  SCALE,
} from './throwing-booth-rules'
import './throwing-booth.css'

type Run = GameRun<Booth>

/** The seconds in which a throw is looked at, and the other side gets ready. */
const LOOKED_AT = 1.1
const GETS_READY = 0.8

const player = (side: number) => t(side ? 'p2' : 'p1')
const words = ({ player: side, r }: Booth) => `${player(side)} · ${t('wb_left', { n: r.left })}`

function init(run: Run): void {
  run.data = newBooth(Math.floor(dice() * 1e9) >>> 0)
  newLook()
  setScore(0, '<b id="wb-sc"></b>')
  showTurn(run)
}

const showTurn = ({ data }: Run) => $('#wb-sc')?.replaceChildren(words(data))

function startRound(run: Run): void {
  Object.assign(run.data, { phase: 'play', r: newTurn(run.data.seed) })
  look.rest = run.data.player ? GETS_READY : 0
  look.marks = []
  showTurn(run)
}

function startSecond(run: Run): void {
  run.data.player = 1
  startRound(run)
}

/** The other side doesn't hurry: what has happened wants to be seen. */
const mustWait = ({ matchMode }: Run) => matchMode === 'ai' && hands.acting && look.rest > 0

function pointer(kind: PointerKind, x: number, y: number, run: Run): void {
  const { data } = run
  const { phase, r } = data
  if (run.state !== 'play' || mustWait(run)) return
  if (phase === 'pass') {
    if (kind === 'down') startSecond(run)
    return
  }
  if (r.ball || r.left <= 0 || !mayMove(run, data.player)) return
  const { clientWidth: W, clientHeight: H } = gameCanvas() ?? { clientWidth: 1, clientHeight: 1 }
  const at = { x: x / W, y: y / H }
  if (kind === 'up') letGo(run)
  // Who was too early and still holds on begins where the finger is now
  else if (kind === 'down' || (!r.aim && pt.down)) r.aim = { x0: at.x, y0: at.y, ...at }
  else if (r.aim) Object.assign(r.aim, at)
}

function letGo({ data }: Run): void {
  if (!release(data.r)) return
  look.hint = false
  look.squash[1] -= 5
  sfx('whoosh')
  vib(8)
}

/** The arrow keys pull the throw into shape, and the space bar lets go. */
const PULLS: Record<string, [number, number]> = {
  ...{ ArrowLeft: [-1, 0], ArrowRight: [1, 0], ArrowUp: [0, -1], ArrowDown: [0, 1] },
  ...{ KeyA: [-1, 0], KeyD: [1, 0], KeyW: [0, -1], KeyS: [0, 1] },
}
const PULL_SPEED = 0.3
const FIRST_PULL = [0.35, -0.5] as const

function key(code: string, down: boolean, run: Run): boolean {
  const { data } = run
  const pull = PULLS[code]
  if (!pull && code !== 'Space' && code !== 'Enter') return false
  const { r, phase } = data
  if (!down) look.pull = [0, 0]
  else if (phase === 'pass') pointer('down', 0, 0, run)
  else if (r.ball || !mayMove(run, data.player)) return true
  else if (pull) {
    r.aim ??= { x0: LX, y0: LY, x: LX + FIRST_PULL[0], y: LY + FIRST_PULL[1] }
    look.pull = pull
  } else letGo(run)
  return true
}

function tick(run: Run, dt: number): void {
  const { data } = run
  const { r } = data
  const [px, py] = look.pull
  if (r.aim && (px || py)) {
    r.aim.x += px * PULL_SPEED * dt
    r.aim.y = clamp(r.aim.y + py * PULL_SPEED * dt, -0.2, 1)
  }
  const distance = playTurn(r, dt)
  swingBooth(data, dt)
  if (distance === null) return
  const isHit = distance < R
  look.rest = LOOKED_AT
  landed(data, distance, isHit)
  sfx(isHit ? 'coin' : 'pop')
  if (isHit) {
    const box = gameCanvas()?.getBoundingClientRect()
    if (box) confetti(24, box.left + r.tx * box.width, box.top + r.ty * box.height)
  }
  showTurn(run)
  if (r.left <= 0) engine.roundDone(run)
}

function roundDone(run: Run): void {
  const { data } = run
  const { sum, dists } = data.r
  data.res[data.player] = { sum, dists: [...dists] }
  if (data.player) engine.finish(run)
  else if (run.matchMode === 'live') startSecond(run)
  else {
    data.phase = 'pass'
    look.rest = LOOKED_AT + HANDED_OVER
  }
}

const far = (sum = 0) => Math.round(100 * sum)

function finish(run: Run): boolean {
  if (run.state === 'over') return false
  const winner = boothWinner(run.data)
  const [a, b] = run.data.res.map(result => result?.sum)
  if (run.matchMode !== 'live') {
    sfx(winner === null ? 'lose' : 'win')
    confetti(50)
  }
  const line = `${player(0)}: ${far(a)} · ${player(1)}: ${far(b)} ${t('wb_units')}`
  return endMatch(run, { winner, scores: [far(a), far(b)], draw: t('vs_draw'), line, seen: 2200 })
}

const engine = {
  art: ['game-prop-ball', 'game-prop-cushion'],
  prepare: () => void ensureRivalImg(),
  ...{ init, pointer, key, tick, startRound, roundDone, finish, LX, LY, G, SCALE, R },
  epilogue: ({ data }: Run, dt: number) => swingBooth(data, dt),
  draw: drawBooth,
  release({ data }: Run) {
    look.pull = [0, 0]
    data.r.aim = null
  },
} satisfies GameEngine<Booth> & Record<string, unknown>

export function install(): void {
  addTexts({
    de: { wb_left: '{n} Würfe', wb_wind: 'Wind', wb_tap: 'Tippen zum Start', wb_units: 'Abstand' },
    en: { wb_left: '{n} tosses', wb_wind: 'Wind', wb_tap: 'Tap to start', wb_units: 'dist' },
  })
  GAMEIMPL.wurfbude = engine
}
