import { PetArt } from '../../art/painted/pictures'
import { Nutrition } from '../../care/rules/nutrition'
import { springStep, wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { t, tx } from '../../core/texts'
import { activePet } from '../../state/game-state'
import { drawGameBackdrop } from '../backdrops'
import { canvasUnit } from '../canvas'
import { drawGait, prepareGait } from '../gait-sprites'
import { drawHud, type GamePalette, gamePalette } from '../hud'
import { petPicture } from '../pet-pictures'
import type { GameRun } from '../run'
import { ownSide, type Side } from '../sides'
import { Sparks } from '../sparks'
import { drawPrepared, drawSolid, drawSprite } from '../sprites'
import { FRONT, type TandemObstacle, type TandemState, tandemPlace } from './cloud-tandem-rules'
import { drawCall, drawCountdown, YOU } from './match-drawing'

type Ctx = CanvasRenderingContext2D

/** How the run looks and feels. No rule reads it, and it stays on this phone. */
let look: {
  gpal: GamePalette
  sparks: Sparks
  /** How far the runner is pressed down, and how fast. */
  squash: [number, number]
  /** How the run was a picture ago. */
  before: { go: boolean; flies: boolean; rises: boolean; duckT: number; dead: boolean }
  /** Seconds since it stumbled. */
  fallen: number
  /** Seconds that a zone still answers to its pilot. */
  answers: [number, number]
}

const stateOf = ({ go, p: { y, vy, duckT, dead } }: TandemState) => ({
  go,
  flies: y < -0.01,
  rises: vy < 0,
  duckT,
  dead,
})

export function newLook(data: TandemState): void {
  look = {
    gpal: gamePalette(),
    sparks: new Sparks(),
    squash: [0, 0],
    before: stateOf(data),
    fallen: 0,
    answers: [0, 0],
  }
  prepareTandem()
}

/** Draws the pet running, while the start card is read. */
export function prepareTandem(): void {
  const pet = activePet()
  prepareGait(pet ? [{ ...pet, weightState: Nutrition.weightState(pet) }] : [])
}

/** Whether the player wants less motion; asked once for each picture. */
let calm = false

const GROUND = 0.82
const RISE = 1.6
const SIZE = 0.36
const PUFF = ['#FFFFFF', '#E6F1FA']

/** Its pilot has let the runner jump (0) or duck (1). */
function answered(side: Side): void {
  look.answers[side] = 0.25
  look.squash[1] += side ? 5 : -5
  if (side === 0) for (const zone of [0, 0.5]) puff(zone, 5)
}

const puff = (zone: number, count: number) =>
  look.sparks.burst(FRONT - 0.02, zone + GROUND / 2, PUFF, count, 0.16, 0.3)

/** What can be heard of the run. */
type TandemNews = 'go' | 'crash' | 'jump' | 'duck'

/** Moves everything on that only looks alive; answers what has happened since the picture before. */
export function swingTandem(data: TandemState, dt: number): TandemNews[] {
  const { p } = data
  const { before } = look
  const now = stateOf(data)
  look.before = now
  const news: TandemNews[] = []
  if (now.go && !before.go) news.push('go')
  if (now.dead && !before.dead) news.push('crash')
  if (now.rises && !before.rises) news.push('jump')
  if (now.duckT > before.duckT) news.push('duck')
  if (news.includes('jump')) answered(0)
  if (news.includes('duck')) answered(1)
  if (before.flies && !now.flies && !now.dead) {
    look.squash[1] += 6
    for (const zone of [0, 0.5]) puff(zone, 7)
  }
  if (p.dead) {
    if (!look.fallen)
      for (const zone of [0, 0.5]) look.sparks.burst(FRONT, zone + 0.36, ['#FFD774', '#F4A9B8'], 12, 0.4)
    look.fallen += dt
  }
  look.squash = springStep(...look.squash, 0, dt, 380, 16, 0.35)
  look.answers = [Math.max(0, look.answers[0] - dt), Math.max(0, look.answers[1] - dt)]
  look.sparks.tick(dt)
  return news
}

/** How fast the balloons pass by. */
const FAR = 0.07

/** The sky of a zone glides by, in turns as it is and mirrored, so that it never ends. */
function drawSky(ctx: Ctx, side: Side, place: number, W: number, H: number): void {
  const shift = calm ? 0 : Math.round(FAR * place * W)
  for (let i = Math.floor(shift / W); i * W < shift + W; i++) {
    const mirrored = i % 2 !== 0
    const isThere = drawSolid(ctx, `tandem-sky ${side} ${mirrored}`, i * W - shift, 0, W, H, paper => {
      if (mirrored) paper.setTransform(-1, 0, 0, 1, W, 0)
      if (!PetArt.cover(paper, 'game-cloudtandem-scene', 0, 0, W, H)) return false
      const wash = paper.createLinearGradient(0, 0, 0, H)
      wash.addColorStop(0, side ? '#8FBFE866' : '#F6B7C466')
      wash.addColorStop(1, '#FFFFFF22')
      paper.fillStyle = wash
      paper.fillRect(0, 0, W, H)
      return true
    })
    if (!isThere) return
  }
}

/** A piece of the way that fits its neighbours: a soft edge of cloud. */
const PIECE = 0.25

function paintWay(paper: Ctx, W: number, H: number): boolean {
  const [edge, round] = [0.3 * H, W / 4]
  for (const [colour, down] of [
    ['#C9DDF0', 0],
    ['#FFFFFF', 0.1 * H],
    ['#EAF3FB', 0.5 * H],
  ] as const) {
    paper.fillStyle = colour
    paper.beginPath()
    for (let i = -1; i < 5; i++) {
      const wide = round * (0.66 + 0.08 * (((i + 4) % 4) % 2))
      paper.ellipse((i + 0.5) * round, edge + down, wide, edge, 0, 0, 2 * Math.PI)
    }
    paper.rect(0, edge + down, W, H)
    paper.fill()
  }
  return true
}

function paintHanging(paper: Ctx, W: number, H: number): boolean {
  const body = 0.42 * H
  paper.strokeStyle = '#5B8DB5'
  paper.lineWidth = 0.1 * W
  paper.beginPath()
  for (const x of [0.3, 0.7]) {
    paper.moveTo(x * W, 0)
    paper.lineTo(x * W, H - body + 0.1 * W)
  }
  paper.stroke()
  const light = paper.createLinearGradient(0, 0, W, 0)
  light.addColorStop(0, '#A9D6F4')
  light.addColorStop(1, '#6BA9D8')
  paper.fillStyle = light
  paper.strokeStyle = '#3F7CAB'
  paper.beginPath()
  paper.roundRect(0.06 * W, H - body, 0.88 * W, body - 0.06 * W, 0.34 * W)
  paper.fill()
  paper.stroke()
  // An arrow says what to do
  paper.strokeStyle = '#FFFFFF'
  paper.lineWidth = 0.13 * W
  paper.lineCap = paper.lineJoin = 'round'
  paper.beginPath()
  paper.moveTo(0.28 * W, H - 0.52 * body)
  paper.lineTo(0.5 * W, H - 0.32 * body)
  paper.lineTo(0.72 * W, H - 0.52 * body)
  paper.stroke()
  return true
}

/** Height of a cushion, and how far down a lantern hangs: to the neck of a runner that stands. */
const CUSHION = 0.13
const [HANGS_FROM, HANGS_TO] = [0.12, 0.64]

function drawObstacle(ctx: Ctx, { kind }: TandemObstacle, x: number, W: number, H: number): void {
  const wide = 0.036 * W
  const left = x * W - wide / 2
  if (kind === 'duck') {
    drawPrepared(ctx, 'tandem-lantern', left, HANGS_FROM * H, wide, (HANGS_TO - HANGS_FROM) * H, paintHanging)
    return
  }
  const high = CUSHION * H
  const size = Math.max(wide, high * 1.15)
  if (
    drawSprite(
      ctx,
      'game-prop-cushion',
      x * W - size / 2,
      (GROUND + 0.02) * H - high * 1.1,
      size,
      high * 1.15,
    )
  )
    return
  ctx.fillStyle = look.gpal.rose
  ctx.beginPath()
  ctx.roundRect(left, GROUND * H - high, wide, high, 0.3 * wide)
  ctx.fill()
}

/** Small clouds at the height of the runner's ears pass by, the nearer the faster. */
function drawDrift(ctx: Ctx, place: number, W: number, H: number): void {
  if (calm) return
  ctx.fillStyle = '#FFFFFF'
  for (const [far, apart, y, size] of [
    [0.12, 0.5, 0.3, 0.05],
    [0.3, 0.7, 0.55, 0.075],
  ]) {
    const passed = place * far
    ctx.globalAlpha = 0.35 + far
    ctx.beginPath()
    for (let i = Math.floor(passed / apart); i * apart - passed < 1.2; i++) {
      const x = (i * apart - passed) * W
      const [cy, s] = [(y + 0.05 * (i % 3)) * H, size * H * (1 + 0.3 * (i % 2))]
      for (const [dx, dy, r] of [
        [-1.3, 0.2, 0.8],
        [0, -0.25, 1.1],
        [1.3, 0.15, 0.85],
      ]) {
        ctx.moveTo(x + dx * s + r * s, cy + dy * s)
        ctx.ellipse(x + dx * s, cy + dy * s, 1.2 * r * s, r * s, 0, 0, 2 * Math.PI)
      }
    }
    ctx.fill()
  }
  ctx.globalAlpha = 1
}

function drawRunner(ctx: Ctx, { data, state }: GameRun<TandemState>, W: number, H: number): void {
  const { p, t: time, go } = data
  const foot = (GROUND + 0.04) * H
  const high = SIZE * H
  const x = FRONT * W - 0.3 * high
  const up = clamp(-p.y / 0.13, 0, 1)
  ctx.fillStyle = `rgba(70,100,140,${0.3 - 0.16 * up})`
  ctx.beginPath()
  ctx.ellipse(x, foot, high * (0.42 - 0.14 * up), 0.022 * H, 0, 0, 2 * Math.PI)
  ctx.fill()
  const ducks = p.duckT > 0
  const rocks = calm ? 0 : 0.05 * Math.sin(time * 9)
  const tips = p.dead ? -1.25 * Math.min(1, look.fallen * 4) : 0
  const squash = look.squash[0]
  ctx.save()
  ctx.translate(x, foot + p.y * RISE * H)
  ctx.rotate(tips + (p.dead || !go ? 0 : rocks) + clamp(data.p.vy, -1, 1) * 0.14)
  ctx.scale(1 + 0.6 * squash + (ducks ? 0.2 : 0), (ducks ? 0.56 : 1) - squash)
  if (p.dead) ctx.globalAlpha = 0.55
  const pose = {
    air: p.y < -0.01,
    duck: ducks,
    moving: go && !p.dead && state !== 'over',
    phase: time * (2.3 + 0.05 * time),
    mood: p.dead ? ('sad' as const) : undefined,
  }
  if (!drawGait(ctx, 0, 0, high, 0, pose)) {
    const picture = petPicture(p.dead ? 'cry' : 'happy')
    ctx.fillStyle = look.gpal.rose
    if (picture) ctx.drawImage(picture, -0.47 * high, -high, 0.94 * high, high)
    else {
      ctx.beginPath()
      ctx.arc(0, -high / 2, high / 2, 0, 2 * Math.PI)
      ctx.fill()
    }
  }
  ctx.restore()
}

function drawZone(ctx: Ctx, run: GameRun<TandemState>, side: Side, W: number, H: number): void {
  const { data } = run
  const place = tandemPlace(data)
  ctx.save()
  ctx.translate(0, side * H)
  ctx.beginPath()
  ctx.rect(0, 0, W, H)
  ctx.clip()
  drawSky(ctx, side, place, W, H)
  drawDrift(ctx, place, W, H)
  const piece = Math.ceil(PIECE * W)
  const top = Math.round((GROUND - 0.03) * H)
  const passed = calm ? 0 : (place * W) % piece
  for (let x = -passed; x < W; x += piece) {
    drawPrepared(ctx, 'tandem-way', Math.round(x), top, piece, H - top, paintWay)
  }
  for (const obstacle of data.obs) {
    const x = obstacle.x - place
    if (x > 1.1) break
    if (x > -0.1) drawObstacle(ctx, obstacle, x, W, H)
  }
  drawRunner(ctx, run, W, H)
  const font = clamp(0.095 * H, 11 * canvasUnit(), 18 * canvasUnit()) * (1 + look.answers[side])
  const task = t(side ? 'ct_guest_duck' : 'ct_host_jump')
  const label = side === ownSide(run) ? `${tx(YOU)} · ${task}` : task
  drawHud(ctx, label, 0.015 * W, 0.05 * H, font, look.gpal, 'left')
  ctx.restore()
}

export function drawTandem(run: GameRun<TandemState>, ctx: Ctx, canvas: HTMLCanvasElement): void {
  const { width: W, height } = canvas
  const H = height / 2
  const { data } = run
  calm = wantsLessMotion()
  if (!PetArt.image('game-cloudtandem-scene')?.complete) drawGameBackdrop(ctx, W, height, 'cloudtandem')
  for (const side of [0, 1] as const) drawZone(ctx, run, side, W, H)
  ctx.fillStyle = '#FFF8E7'
  ctx.fillRect(0, 0.98 * H, W, 0.04 * H)
  look.sparks.draw(ctx, W, height)
  if (data.go) return
  drawCall(ctx, W, H, ownSide(run), calm ? 0.5 : 0.25 + 0.25 * Math.sin(6 * data.count))
  drawCountdown(ctx, W, height, data.count, t('ct_tap_live'), look.gpal)
}
