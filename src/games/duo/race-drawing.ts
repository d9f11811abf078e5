import { PetArt } from '../../art/painted/pictures'
import { Nutrition } from '../../care/rules/nutrition'
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { type Pair, t, tx } from '../../core/texts'
import { activePet } from '../../state/game-state'
import { drawGait, prepareGait } from '../gait-sprites'
import { drawGameHud004 } from '../hud'
import { petPicture } from '../pet-pictures'
import type { GameRun } from '../run'
import type { Side } from '../sides'
import { drawPrepared, drawSprite } from '../sprites'
import { livePets, type MatchPet, ownSide } from './pack'
import { drawCountdown } from './pack-countdown'
import type { Race } from './race'
import { coursePlace, METERS, type RaceEffect, type RaceObstacle, RUNNER_X } from './race-rules'

type Ctx = CanvasRenderingContext2D
type Run = GameRun<Race>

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

const GROUND = 0.82
/** Half of what parts the lanes. */
const BAND = 0.022
/** Heights of the rules in heights of a lane. */
const RISE = 1.6
const [PET_HIGH, PET_WIDE] = [0.43, 0.13]
const RIVAL = { species: 'flauschi', name: 'Flauschi' }
const OBSTACLE_ART = { hedge: 'game-race-hedge-043', stone: 'game-race-stone-043', log: 'game-race-log-043' }
/** The pictures that a race needs. */
export const RACE_ART = [
  ...Object.values(OBSTACLE_ART),
  ...STRETCHES.map(({ beside: [art] }) => art),
  'game-race-finish-043',
]
const MINT = '#8FD6B4'
const GOLD = '#FFCE54'
const DUST = { jump: '#F6E9C8', land: '#F6E9C8', hit: '#F08A78' }

function rosterOf(run: Run): readonly MatchPet[] {
  const live = run.matchMode === 'live' && livePets()
  if (live) return live
  const pet = activePet()
  const own = pet ? { ...pet, weightState: Nutrition.weightState(pet) } : RIVAL
  return [own, { ...RIVAL, stage: pet?.stage ?? 'adult' }]
}

/** Draws both pets running, before the start. */
export const prepareRunners = (run: Run) => prepareGait(rosterOf(run))

/** The painted land, cut and sized once; it is a little wider than the lane and moves behind it. */
const WIDER = 1 / 0.88

function paintLand(paper: Ctx, width: number, height: number): boolean {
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
  paper.fillStyle = '#F4FAEE66'
  paper.fillRect(0, 0, width, height)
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
interface Lane {
  ctx: Ctx
  W: number
  H: number
  side: Side
  run: Run
}

/** Whether the player wants less motion; asked once for each picture. */
let calm = false

const stretchAt = (dist: number) => clamp(Math.floor(dist / 100), 0, 4)

function drawLand({ ctx, W, H, side, run }: Lane): void {
  const { dist } = run.data.p[side]
  const index = stretchAt(dist)
  const stretch = STRETCHES[index]
  ctx.fillStyle = '#BFE0C0'
  ctx.fillRect(0, 0, W, H)
  const spare = (WIDER - 1) * W
  const pan = 0.5 + 0.35 * Math.sin((calm ? 100 * index : dist) * 0.018)
  drawPrepared(ctx, 'race-land', -pan * spare, 0, WIDER * W, H, paintLand)
  drawLight(ctx, W, H, dist)
  if (!calm) drawBeside(ctx, W, H, dist)
  const piece = Math.ceil(PIECE * W)
  const ground = GROUND * H
  const passed = calm ? 0 : ((dist / METERS) * W) % piece
  for (let x = -passed; x < W; x += piece) {
    drawPrepared(ctx, `race-way ${index}`, Math.round(x), ground, piece, H - ground, (paper, w, h) =>
      paintGround(stretch, paper, w, h),
    )
  }
}

/** Over the first metres of a stretch the light of the one before fades. */
const DAWN = 12

function drawLight(ctx: Ctx, W: number, H: number, dist: number): void {
  const index = stretchAt(dist)
  const risen = clamp((dist - 100 * index) / DAWN, 0, 1)
  for (const [stretch, strength] of [
    [STRETCHES[index - 1], 1 - risen],
    [STRETCHES[index], risen],
  ] as const) {
    if (!stretch || !strength) continue
    ctx.globalAlpha = strength
    ctx.fillStyle = stretch.light
    ctx.fillRect(0, 0, W, GROUND * H)
  }
  ctx.globalAlpha = 1
}

/** The faster they run, the more wind they meet. */
function drawWind({ ctx, W, H, side, run }: Lane): void {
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
  const left = x * W - 2 * devicePixelRatio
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

function drawCourse(lane: Lane): void {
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

const effect = ({ data }: Run, lane: Side, kind: RaceEffect['kind']) =>
  data.fx.findLast(fx => fx.lane === lane && fx.kind === kind)

/** How the runner is pressed or stretched: it pushes off, flies long, and gives way as it lands. */
function bend(run: Run, side: Side): number {
  const { y, vy } = run.data.p[side]
  const landing = effect(run, side, 'land')
  // Before the signal it can hardly wait, and crouches for the start
  if (!run.data.go) {
    const { count } = run.data
    return calm ? 0 : count < 0.45 ? 0.4 * (0.45 - count) : 0.03 * Math.max(0, Math.sin(8 * count + 2 * side))
  }
  if (y < 0) return -0.12 * clamp(Math.abs(vy), 0, 1)
  return landing ? 0.3 * Math.max(0, (landing.t - 0.16) / 0.16) : 0
}

function drawRunner({ ctx, W, H, side, run }: Lane): void {
  const { data, state, win } = run
  const one = data.p[side]
  const foot = (GROUND + 0.035) * H
  const high = PET_HIGH * H
  const up = clamp(-one.y / 0.25, 0, 1)
  const x = RUNNER_X * W - 0.03 * W
  ctx.fillStyle = `rgba(43,58,36,${0.34 - 0.18 * up})`
  ctx.beginPath()
  ctx.ellipse(x, foot, high * (0.34 - 0.14 * up), 0.026 * H * (1 - 0.4 * up), 0, 0, 2 * Math.PI)
  ctx.fill()
  const hit = effect(run, side, 'hit')
  const won = state === 'over' && (side === 0 ? win === true : win === false)
  const cheer = won && !calm ? Math.abs(Math.sin(data.look.over * 7)) : 0
  ctx.save()
  const bob = data.go && !one.dead && !one.y ? Math.abs(Math.sin(data.t * 2.25 * 2 * Math.PI)) : 0
  ctx.translate(x, foot + (one.y * RISE - 0.16 * cheer - (calm ? 0 : 0.018 * bob)) * H)
  // It stumbles, is thrown back, and sits down
  if (hit && !calm) {
    const k = 1 - hit.t / 0.5
    ctx.translate(-0.035 * W * Math.sin(k * Math.PI), -0.22 * H * Math.sin(k * Math.PI))
    ctx.rotate(-0.9 * Math.sin(k * Math.PI))
  } else if (one.y < 0) ctx.rotate(clamp(one.vy, -1, 1) * 0.16)
  const squash = bend(run, side)
  ctx.scale(1 + 0.7 * squash, 1 - squash)
  if (one.dead) ctx.globalAlpha = 0.58
  const landing = effect(run, side, 'land')
  const pose = {
    air: one.y < 0 || cheer > 0.2,
    duck: Boolean(landing && landing.t > 0.2),
    moving: data.go && !one.dead && state !== 'over',
    phase: data.t * 2.25,
    mood: one.dead ? ('sad' as const) : won ? ('cheer' as const) : undefined,
    maxWidth: PET_WIDE * W,
  }
  if (!drawGait(ctx, 0, 0, high, side, pose)) {
    const picture = petPicture(one.dead ? 'cry' : 'happy')
    if (picture) ctx.drawImage(picture, -high * 0.465, -high, high * 0.93, high)
  }
  ctx.restore()
  if (one.dead) drawDizzy(ctx, x, foot - 0.95 * high, high, data.t + data.look.over)
}

/** Small stars circle over a head that has met a log. */
function drawDizzy(ctx: Ctx, x: number, y: number, high: number, time: number): void {
  ctx.fillStyle = GOLD
  for (const i of [0, 1, 2]) {
    const angle = (calm ? 0 : 4.5 * time) + (i * 2 * Math.PI) / 3
    ctx.beginPath()
    ctx.arc(
      x + 0.34 * high * Math.cos(angle),
      y + 0.09 * high * Math.sin(angle),
      0.045 * high,
      0,
      2 * Math.PI,
    )
    ctx.fill()
  }
}

/** Dust where it pushed off and came down, and bits of bark where it didn't. */
function drawDust({ ctx, W, H, side, run }: Lane): void {
  for (const { lane, kind, t: left } of run.data.fx) {
    if (lane !== side) continue
    const life = kind === 'hit' ? 0.5 : kind === 'land' ? 0.32 : 0.28
    const k = 1 - left / life
    ctx.fillStyle = DUST[kind]
    ctx.globalAlpha = 0.9 * (1 - k)
    for (let i = 0; i < 5; i++) {
      const way = (i - 2) / 2
      const size = (0.014 + 0.008 * (i % 2)) * H * (1 + 1.4 * k)
      const x = (RUNNER_X - 0.03) * W + way * (0.08 + 0.16 * k) * H - 0.12 * k * H
      ctx.beginPath()
      ctx.arc(x, GROUND * H - (0.02 + 0.11 * k * (1.2 - Math.abs(way) / 2)) * H, size, 0, 2 * Math.PI)
      ctx.fill()
    }
    ctx.globalAlpha = 1
  }
}

const YOU = { de: 'DU', en: 'YOU' }
const COMPUTER = { de: 'KI', en: 'AI' }

function nameOf(run: Run, side: Side): string {
  if (side === ownSide(run)) return tx(YOU)
  if (run.matchMode === 'ai') return `${tx(COMPUTER)} · ${RIVAL.name}`
  return livePets()?.[side].name || t('p2')
}

function drawSigns({ ctx, W, H, side, run }: Lane): void {
  const { dist } = run.data.p[side]
  const { gpal } = run.data
  const font = clamp(0.1 * H, 11 * devicePixelRatio, 18 * devicePixelRatio)
  const mine = side === ownSide(run)
  const top = 0.05 * H
  drawGameHud004(ctx, nameOf(run, side), 0.015 * W, top, font, gpal, 'left')
  drawGameHud004(ctx, `${Math.min(500, Math.floor(dist))} / 500 m`, 0.985 * W, top, font, gpal, 'right')
  const bar = Math.max(4 * devicePixelRatio, 0.035 * H)
  const line = H - bar - BAND * H
  ctx.fillStyle = '#2A263788'
  ctx.fillRect(0, line, W, bar)
  ctx.fillStyle = mine ? GOLD : MINT
  ctx.fillRect(0, line, W * Math.min(1, dist / 500), bar)
}

/** For so many metres a new stretch is announced, behind the runners. */
const ANNOUNCED = 45

function drawStretchName({ ctx, W, H, side, run }: Lane): void {
  const { dist } = run.data.p[side]
  const index = stretchAt(dist)
  const seen = clamp((ANNOUNCED - (dist - 100 * index)) / 8, 0, 1)
  if (!seen) return
  ctx.globalAlpha = seen
  const font = clamp(0.085 * H, 10 * devicePixelRatio, 15 * devicePixelRatio)
  drawGameHud004(
    ctx,
    `${index + 1}/5 · ${tx(STRETCHES[index].name)}`,
    0.73 * W,
    0.62 * H,
    font,
    run.data.gpal,
  )
  ctx.globalAlpha = 1
}

function drawLane(lane: Lane): void {
  const { ctx, W, H, side, run } = lane
  const hit = effect(run, side, 'hit')
  ctx.save()
  ctx.translate(0, side * H)
  ctx.beginPath()
  ctx.rect(0, 0, W, H)
  ctx.clip()
  if (hit && !calm) ctx.translate(0.012 * W * hit.t * Math.sin(70 * hit.t), 0)
  drawLand(lane)
  drawStretchName(lane)
  drawCourse(lane)
  drawWind(lane)
  drawDust(lane)
  drawRunner(lane)
  drawSigns(lane)
  ctx.restore()
}

/** A finger on the other lane is shown its own. */
function drawCall(ctx: Ctx, W: number, H: number, side: Side, call: number): void {
  ctx.strokeStyle = GOLD
  ctx.globalAlpha = Math.min(1, 2 * call)
  ctx.lineWidth = 0.05 * H
  ctx.strokeRect(0.025 * H, side * H + 0.025 * H, W - 0.05 * H, 0.95 * H)
  ctx.globalAlpha = 1
}

export function drawRace(run: Run, ctx: Ctx, canvas: HTMLCanvasElement): boolean {
  const { data } = run
  if (!data.p) return false
  calm = wantsLessMotion()
  const { width: W, height } = canvas
  const H = height / 2
  for (const side of [0, 1] as const) drawLane({ ctx, W, H, side, run })
  ctx.fillStyle = '#FFF3D8'
  ctx.fillRect(0, (1 - BAND) * H, W, 2 * BAND * H)
  if (data.look.call > 0) drawCall(ctx, W, H, ownSide(run), data.look.call)
  if (!data.go) drawCountdown(ctx, W, height, data.count, t('race_tap'), data.gpal)
  return true
}

/** The race as outsiders know it. */
export const PetRaceArt043 = Object.freeze({ draw: drawRace, prepare: prepareRunners })
