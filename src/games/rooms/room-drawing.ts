import { PetArt } from '../../art/painted/pictures'
import { wantsLessMotion } from '../../core/motion'
import { clamp, isFiniteNumber, lerp } from '../../core/numbers'
import { tx } from '../../core/texts'
import { drawGameBackdrop } from '../backdrops'
import { canvasScale } from '../canvas'
import { GAMES } from '../catalogue'
import { drawGait, type Pose } from '../gait-sprites'
import type { GameRun } from '../run'
import { drawPrepared, drawSolid } from '../sprites'
import type { RoomState } from './kernel'
import { ownSeat, roomOf, roster } from './room-games'

type Ctx = CanvasRenderingContext2D

/** The colour of each seat, its light and its shade. */
export const SEAT_COLOURS = ['#5DAD8C', '#DE9475', '#9D8DC5', '#70AECB'] as const
export const SEAT_LIGHTS = ['#9BDCC0', '#FFC9AE', '#CFC2EE', '#AEDDF2'] as const
export const SEAT_SHADES = ['#3B7F63', '#A9634A', '#6F609A', '#457F9B'] as const

const YOU = { de: 'DU', en: 'YOU' }
const LONGEST_NAME = 9

/**
 * The place of a game together with what stands in it and never changes: one picture, copied every time. `name` tells
 * one furnishing from another.
 */
export function drawPlace(
  ctx: Ctx,
  name: string,
  scene: string,
  { width: W, height: H }: HTMLCanvasElement,
  furnish: (paper: Ctx) => void,
): void {
  const ready = drawSolid(ctx, `place ${name}`, 0, 0, W, H, paper => {
    if (!PetArt.cover(paper, `game-${scene}-scene`, 0, 0, W, H)) return false
    furnish(paper)
    return true
  })
  if (ready) return
  drawGameBackdrop(ctx, W, H, scene)
  ctx.save()
  furnish(ctx)
  ctx.restore()
}

/** Pixels of the buffer for one of the page. */
export const unitOf = (run: GameRun): number => canvasScale(GAMES[run.id])

function labelText({ _bot043 }: GameRun, seat: number, name: string, own: boolean): string {
  // The computer's name is the game's own and short enough
  if (_bot043 && seat === 1) return `2 ${name}`
  const short = [...name].slice(0, LONGEST_NAME).join('')
  return `${seat + 1} ${short}${own ? ` · ${tx(YOU)}` : ''}`
}

const labels = new Map<string, { text: string; width: number }>()

/** What stands on a name plate, and how wide it is: to find out costs more than to draw it. */
function labelOf(ctx: Ctx, run: GameRun, seat: number, own: boolean, font: string) {
  const name = roster[seat]?.name ?? 'Pet'
  const key = `${run.id} ${run._bot043 ? 'ai' : ''} ${seat} ${own ? tx(YOU) : ''} ${font} ${name}`
  let label = labels.get(key)
  if (!label) {
    if (labels.size > 60) labels.clear()
    const text = labelText(run, seat, name, own)
    ctx.font = font
    label = { text, width: ctx.measureText(text).width }
    labels.set(key, label)
  }
  return label
}

/** The name plate of a seat around (x, y), kept between `left` and `right`. */
export function drawLabel(
  ctx: Ctx,
  run: GameRun,
  seat: number,
  x: number,
  y: number,
  left: number,
  right: number,
): void {
  const u = unitOf(run)
  const own = seat === ownSeat(run)
  const font = `bold ${11 * u}px Comfortaa, sans-serif`
  const { text, width } = labelOf(ctx, run, seat, own, font)
  // On whole pixels its picture is copied and its words stay sharp
  const w = Math.ceil(width + 16 * u)
  const h = Math.round(21 * u)
  const from = Math.round(clamp(x - w / 2, left, Math.max(left, right - w)))
  const top = Math.round(y - h / 2)
  drawPrepared(ctx, `label ${seat} ${own} ${text}`, from, top, w, h, (paper, width, height) => {
    paper.fillStyle = '#2A2637E6'
    paper.strokeStyle = own ? '#FFD766' : SEAT_COLOURS[seat]
    paper.lineWidth = 1.6 * u
    paper.beginPath()
    paper.roundRect(u, u, width - 2 * u, height - 2 * u, 9 * u)
    paper.fill()
    paper.stroke()
    paper.font = font
    paper.textAlign = 'center'
    paper.textBaseline = 'middle'
    paper.fillStyle = '#FFF6E8'
    paper.fillText(text, width / 2, height / 2 + 0.5 * u)
    return true
  })
}

/** A soft figure in the colour of its seat, until the pet is drawn. */
function drawStandIn(ctx: Ctx, x: number, footY: number, size: number, seat: number): void {
  const at = (dx: number, dy: number, rx: number, ry: number, colour: string) => {
    ctx.fillStyle = colour
    ctx.beginPath()
    ctx.ellipse(x + dx * size, footY - dy * size, rx * size, ry * size, 0, 0, 2 * Math.PI)
    ctx.fill()
  }
  const colour = SEAT_COLOURS[seat]
  for (const side of [-1, 1]) at(0.2 * side, 0.86, 0.1, 0.16, colour)
  at(0, 0.45, 0.36, 0.45, colour)
  at(0, 0.3, 0.22, 0.24, SEAT_LIGHTS[seat])
  for (const side of [-1, 1]) at(0.13 * side, 0.58, 0.045, 0.06, '#2B2436')
}

export interface Figure extends Pose {
  /** How much lower and wider than usual, or higher when below 0. */
  squash?: number
  /** How far it leans over its feet, in radians, and how far it has turned about its middle. */
  lean?: number
  spin?: number
  /** How high above the ground it is. */
  above?: number
}

/** The pet of a seat on the ground at (x, footY), with its shadow and the ring of its seat. */
export function drawPlayer(
  ctx: Ctx,
  x: number,
  footY: number,
  size: number,
  seat: number,
  pose: Figure,
): void {
  const { squash = 0, lean = 0, spin = 0, above = 0, phase = 0 } = pose
  const far = clamp(1 - above / (2.2 * size), 0.45, 1)
  ctx.lineWidth = Math.max(1.5, 0.045 * size)
  ctx.strokeStyle = SEAT_COLOURS[seat]
  ctx.fillStyle = '#1B2A2247'
  ctx.beginPath()
  ctx.ellipse(x, footY, 0.4 * size * far, 0.1 * size * far, 0, 0, 2 * Math.PI)
  ctx.fill()
  ctx.stroke()
  const runs = pose.moving && !pose.air && !pose.duck && !wantsLessMotion()
  const bob = runs ? Math.abs(Math.sin(phase * 2 * Math.PI)) * 0.035 * size : 0
  ctx.save()
  ctx.translate(Math.round(x), Math.round(footY - above - bob))
  ctx.rotate(lean)
  if (spin) {
    ctx.translate(0, -0.5 * size)
    ctx.rotate(spin)
    ctx.translate(0, 0.5 * size)
  }
  if (pose.duck) ctx.scale(1.15, 0.66)
  ctx.scale(1 + 0.7 * squash, 1 - squash)
  if (!drawGait(ctx, 0, 0, 1.075 * size, seat, pose)) drawStandIn(ctx, 0, 0, size, seat)
  ctx.restore()
}

interface Point {
  x?: number
  y?: number
}
interface Moving extends RoomState {
  players: Point[]
  ball?: Point
  serve?: number
}

/** Between two views of a room: what was drawn last, and when the next one came. */
let between: { view: RoomState; from: Moving; at: number; shown: Moving } | null = null
/** Milliseconds from one view to the next. */
const VIEW_EVERY = 50

function glide<P extends Point>(from: Point | undefined, to: P, part: number, limits: readonly number[]): P {
  const moved = { ...to }
  ;(['x', 'y'] as const).forEach((axis, i) => {
    const [start, end] = [from?.[axis], to[axis]]
    if (isFiniteNumber(start) && isFiniteNumber(end) && Math.abs(end - start) < limits[i]) {
      moved[axis] = lerp(start, end, part) as P[typeof axis]
    }
  })
  return moved
}

/** The state to draw. What a room sends twenty times a second glides from one place to the next. */
export function shownState<State extends RoomState & { players: object[] }>(
  run: GameRun<State>,
  limits = [2, 2],
): State {
  const view = run.data as State & Moving
  if (!roomOf(run)) return view
  const time = performance.now()
  if (between?.view !== view) {
    const from = between?.view.game === view.game ? between.shown : view
    between = { view, from, at: time, shown: view }
  }
  const part = clamp((time - between.at) / VIEW_EVERY, 0, 1)
  const { from } = between
  const shown = {
    ...view,
    players: view.players.map((player, i) => glide(from.players[i], player, part, limits)),
    ...(view.ball && !view.serve && { ball: glide(from.ball, view.ball, part, [0.25, 0.25]) }),
  }
  between.shown = shown
  return shown as State
}
