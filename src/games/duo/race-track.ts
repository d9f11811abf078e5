import { PetArt } from '../../art/painted/pictures'
import { clamp } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { canvasUnit } from '../canvas'
import { drawHud, type GamePalette } from '../hud'
import type { GameRun } from '../run'
import type { Side } from '../sides'
import { drawSolid, drawSprite } from '../sprites'
import type { RaceState } from './race-rules'
import { coursePlace, METERS, type RaceObstacle, RUNNER_X } from './race-rules'

type Ctx = CanvasRenderingContext2D

/** A stretch of the course: its name, its ground with the edge of the grass, what stands along it, and its light. */
interface Stretch {
  name: Pair
  ground: string
  edge: string
  beside: readonly [art: string, high: number]
  light: string
}

const STRETCHES: readonly Stretch[] = [
  {
    name: { de: 'Blumenwiese', en: 'Flower meadow' },
    ground: '#CDB27C',
    edge: '#7DAF5B',
    beside: ['deco-blume', 0.24],
    light: '#FFFFFF00',
  },
  {
    name: { de: 'Apfelhain', en: 'Apple grove' },
    ground: '#C9A56F',
    edge: '#8DB056',
    beside: ['deco-baum', 0.52],
    light: '#FFC98A48',
  },
  {
    name: { de: 'Waldweg', en: 'Woodland path' },
    ground: '#A98B63',
    edge: '#5F8F4E',
    beside: ['deco-laterne', 0.42],
    light: '#2F6B4F55',
  },
  {
    name: { de: 'Sonnenlichtung', en: 'Sunny clearing' },
    ground: '#DCBE7E',
    edge: '#A5B956',
    beside: ['deco-ballon', 0.5],
    light: '#FFE07A46',
  },
  {
    name: { de: 'Zielgarten', en: 'Finish garden' },
    ground: '#D3AE86',
    edge: '#78B06A',
    beside: ['deco-fahne', 0.28],
    light: '#F7A3BE40',
  },
]

export const GROUND = 0.82

/** Heights of the rules in heights of a lane. */
export const RISE = 1.6

const OBSTACLE_ART = { hedge: 'game-race-hedge-043', stone: 'game-race-stone-043', log: 'game-race-log-043' }

/** The pictures that a race needs. */
export const RACE_ART = [
  ...Object.values(OBSTACLE_ART),
  ...STRETCHES.map(({ beside: [art] }) => art),
  'game-race-finish-043',
]

/** The painted land, cut and sized once; it is a little wider than the lane and moves behind it. */
const WIDER = 1 / 0.88

function paintLand(light: string, paper: Ctx, width: number, height: number): boolean {
  const image = PetArt.image('game-race-scene')
  if (!image?.complete || !image.naturalWidth) {
    PetArt.load('game-race-scene')
    return false
  }
  const scale = width / image.naturalWidth
  const high = height / scale
  const top = clamp(0.69 * image.naturalHeight - 0.8 * high, 0, image.naturalHeight - high)
  paper.drawImage(image, 0, top, image.naturalWidth, high, 0, 0, width, height)
  // What is far lies in a haze, so that what one must jump over stands out
  for (const air of ['#F4FAEE66', light]) {
    paper.fillStyle = air
    paper.fillRect(0, 0, width, height)
  }
  return true
}

/** A seamless piece of the way: its ground, its grass, and marks that show how fast it passes. */
const PIECE = 0.22

function paintGround({ ground, edge }: Stretch, paper: Ctx, W: number, H: number): boolean {
  paper.fillStyle = ground
  paper.fillRect(0, 0, W, H)
  paper.fillStyle = '#FFF6DC33'
  for (const [x, y, w] of [
    [0.1, 0.36, 0.2],
    [0.55, 0.62, 0.28],
    [0.3, 0.84, 0.14],
  ]) {
    paper.beginPath()
    paper.roundRect(x * W, y * H, w * W, 0.07 * H, 0.04 * H)
    paper.fill()
  }
  paper.fillStyle = '#5B442B2E'
  for (const [x, y, r] of [
    [0.42, 0.42, 0.05],
    [0.9, 0.4, 0.035],
    [0.08, 0.68, 0.045],
    [0.72, 0.86, 0.04],
  ]) {
    paper.beginPath()
    paper.ellipse(x * W, y * H, r * H * 2, r * H, 0, 0, 2 * Math.PI)
    paper.fill()
  }
  paper.fillStyle = edge
  paper.fillRect(0, 0, W, 0.16 * H)
  paper.beginPath()
  for (let i = 0; i < 12; i++) {
    const x = (i / 12) * W
    paper.moveTo(x, 0.14 * H)
    paper.lineTo(x + W / 24, (0.26 + 0.06 * (i % 3)) * H)
    paper.lineTo(x + W / 12, 0.14 * H)
  }
  paper.fill()
  return true
}

/** One lane: its corner is (0, 0), its size W by H. */
export interface Lane {
  ctx: Ctx
  W: number
  H: number
  side: Side
  run: GameRun<RaceState>
  gpal: GamePalette
  /** The player wants less motion. */
  calm: boolean
}

/** The metres in which the light changes. */
const DAWN = 12

const stretchAt = (dist: number) => clamp(Math.floor(dist / 100), 0, 4)

export function drawLand({ ctx, W, H, side, run, calm }: Lane): void {
  const { dist } = run.data.p[side]
  const index = stretchAt(dist)
  const stretch = STRETCHES[index]
  const spare = (WIDER - 1) * W
  const pan = 0.5 + 0.35 * Math.sin((calm ? 100 * index : dist) * 0.018)
  // On whole pixels a picture is copied, between them it would be reckoned anew
  const [left, wide, ground] = [Math.round(-pan * spare), Math.ceil(WIDER * W) + 1, Math.round(GROUND * H)]
  // Each stretch has the land in its own light, ready to be copied; over its first metres the one before fades
  const land = (of: number) =>
    drawSolid(ctx, `race-land ${of}`, left, 0, wide, ground, (paper, w) =>
      paintLand(STRETCHES[of].light, paper, w, H),
    )
  const risen = index ? clamp((dist - 100 * index) / DAWN, 0, 1) : 1
  if (!land(risen < 1 ? index - 1 : index)) {
    ctx.fillStyle = '#BFE0C0'
    ctx.fillRect(0, 0, W, H)
  }
  if (risen < 1) {
    ctx.globalAlpha = risen
    land(index)
    ctx.globalAlpha = 1
  }
  if (!calm) drawBeside(ctx, W, H, dist)
  const piece = Math.ceil(PIECE * W)
  const passed = calm ? 0 : ((dist / METERS) * W) % piece
  for (let x = -passed; x < W; x += piece) {
    drawSolid(ctx, `race-way ${index}`, Math.round(x), ground, piece, Math.ceil(H) - ground, (paper, w, h) =>
      paintGround(stretch, paper, w, h),
    )
  }
}

/** The faster they run, the more wind they meet. */
export function drawWind({ ctx, W, H, side, run, calm }: Lane): void {
  const { dist, dead } = run.data.p[side]
  if (calm || dead || !run.data.go) return
  ctx.fillStyle = '#FFFFFF'
  ctx.globalAlpha = clamp(run.data.t / 40, 0.15, 0.6)
  for (let i = 0; i < 5; i++) {
    const x = 1.2 - ((1.5 * (dist / METERS) + 0.37 * i) % 1.4)
    ctx.fillRect(x * W, (0.2 + 0.13 * ((i * 2) % 5)) * H, (0.05 + 0.02 * (i % 3)) * W, Math.max(1, 0.01 * H))
  }
  ctx.globalAlpha = 1
}

/** What stands behind the way passes at half the speed. */
function drawBeside(ctx: Ctx, W: number, H: number, dist: number): void {
  const apart = 0.36
  const place = (dist / METERS) * 0.5
  for (let i = Math.floor(place / apart); i * apart - place < 1.1; i++) {
    const x = (i * apart - place) * W
    // What stands there belongs to the stretch in which one comes by
    const [art, high] = STRETCHES[stretchAt(((i * apart - 0.3) / 0.5) * METERS)].beside
    const size = high * H * (0.8 + 0.1 * (i % 3))
    drawSprite(ctx, art, x, (GROUND + 0.015) * H - size, 1.7 * size, size)
  }
}

function drawObstacle({ ctx, W, H }: Lane, { id, h, clear }: RaceObstacle, x: number): void {
  const high = H * clear * RISE
  const wide = Math.max(1.55 * high, 0.036 * W)
  const left = x * W - 2 * canvasUnit()
  const top = GROUND * H - high
  const art = h === 2 ? OBSTACLE_ART.hedge : id % 2 ? OBSTACLE_ART.stone : OBSTACLE_ART.log
  ctx.fillStyle = '#2B3A2440'
  ctx.beginPath()
  ctx.ellipse(left + wide / 2, GROUND * H + 0.012 * H, 0.54 * wide, 0.022 * H, 0, 0, 2 * Math.PI)
  ctx.fill()
  if (drawSprite(ctx, art, left, top, wide, high * 1.06)) return
  ctx.fillStyle = h === 2 ? '#6E9F5B' : '#9A7350'
  ctx.beginPath()
  ctx.roundRect(left, top, wide, high, 0.3 * high)
  ctx.fill()
}

export function drawCourse(lane: Lane): void {
  const { ctx, W, H, side, run } = lane
  const place = coursePlace(run.data.p[side])
  const finish = run.data.finish / METERS + RUNNER_X - place
  if (finish > -0.15 && finish < 1.1) {
    drawSprite(ctx, 'game-race-finish-043', finish * W, (GROUND - 0.56) * H, 0.11 * W, 0.57 * H)
  }
  for (const obstacle of run.data.obs) {
    const x = obstacle.x - place
    if (x > 1.1) break
    if (x > -0.1 && obstacle.x * METERS <= 510) drawObstacle(lane, obstacle, x)
  }
}

/** For so many metres a new stretch is announced, behind the runners. */
const ANNOUNCED = 45

export function drawStretchName({ ctx, W, H, side, run, gpal }: Lane): void {
  const { dist } = run.data.p[side]
  const index = stretchAt(dist)
  const seen = clamp((ANNOUNCED - (dist - 100 * index)) / 8, 0, 1)
  if (!seen) return
  ctx.globalAlpha = seen
  const font = clamp(0.085 * H, 10 * canvasUnit(), 15 * canvasUnit())
  drawHud(ctx, `${index + 1}/5 · ${tx(STRETCHES[index].name)}`, 0.73 * W, 0.62 * H, font, gpal)
  ctx.globalAlpha = 1
}
