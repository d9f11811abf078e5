import { plain } from '../../core/dom'
import { springStep } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { t } from '../../core/texts'
import { drawGameBackdrop } from '../backdrops'
import { canvasUnit } from '../canvas'
import { drawHud, type GamePalette, gamePalette } from '../hud'
import type { Mood } from '../pet-pictures'
import type { GameRun } from '../run'
import { ownSide } from '../sides'
import { Sparks } from '../sparks'
import { drawPicture, drawSprite } from '../sprites'
import { mayCheer, petOf } from './match-drawing'
import { nextUp } from './pass'
import { COLOURS, drawCounter, drawGauge, drawScores, drawTarget } from './throwing-booth-props'
import { type Aim, type Booth, fly, LX, LY, launch, R, THROWS, throwsOf } from './throwing-booth-rules'
import { wholes } from './throwing-booth-score'

type Ctx = CanvasRenderingContext2D
type Spot = [x: number, y: number]

/** How the match looks and feels. No rule reads it, and it stays on this phone. */
interface Look {
  gpal: GamePalette
  sparks: Sparks
  /** How far the thrower is pressed down, and how the target swings, each with its speed. */
  squash: [number, number]
  sway: [number, number]
  /** Seconds in which what has happened is looked at, and seconds since the last landing. */
  rest: number
  since: number
  t: number
  /** Where this throw came nearest, and where those before did. */
  near: { at: Spot; md: number }
  marks: Spot[]
  trail: Spot[]
  /** Where the held arrow keys pull. */
  pull: Spot
  /** Nobody has thrown yet: a finger shows how. */
  hint: boolean
  /** How far the match was in the picture before: the turn, the throws so far, and whether somebody flew. */
  before: { turn: string; throws: number; flies: boolean }
}

export let look: Look

export function newLook(): void {
  look = {
    gpal: gamePalette(),
    sparks: new Sparks(),
    squash: [0, 0],
    sway: [0, 0],
    rest: 0,
    since: 1,
    t: 0,
    near: { at: [0, 0], md: 9 },
    marks: [],
    trail: [],
    pull: [0, 0],
    hint: true,
    before: { turn: '', throws: 0, flies: false },
  }
}

/** The seconds in which a throw is looked at, the next one is told, and the other side gets ready. */
const [LOOKED_AT, HANDED_OVER, GETS_READY] = [1.1, 1.1, 0.8]
const CROUCH = 0.5

/** What has happened since the picture before; `hit` is null while nobody has landed. */
export function newsOf(data: Booth): { turned: boolean; threw: boolean; hit: boolean | null } {
  const { player, phase, r } = data
  const { before } = look
  const [first, second] = ([0, 1] as const).map(side => throwsOf(data, side))
  const throws = [...first, ...second]
  look.before = { turn: `${player} ${phase} ${r.left}`, throws: throws.length, flies: r.ball !== null }
  const threw = look.before.flies && !before.flies
  if (threw) {
    look.hint = false
    look.squash[1] -= 5
    Object.assign(look, { trail: [], near: { at: [LX, LY], md: 9 } })
  }
  const distance = throws.length > before.throws ? throws[throws.length - 1] : null
  if (distance !== null) {
    landed(data, wholes(second.length ? second : first).at(-1)!, distance < R)
    look.rest = phase === 'pass' ? LOOKED_AT + HANDED_OVER : LOOKED_AT
  }
  const turned = look.before.turn !== before.turn
  if (turned && r.left === THROWS) {
    look.marks = []
    look.rest = player ? GETS_READY : 0
  }
  return { turned, threw, hit: distance === null ? null : distance < R }
}

/** Moves everything on that only looks alive; true in the moment in which the target is met. */
export function swingBooth(run: GameRun<Booth>, dt: number): boolean {
  const { r, player } = run.data
  const { ball, aim } = r
  look.t += dt
  look.since += dt
  look.rest = Math.max(0, look.rest - dt)
  look.sparks.tick(dt)
  look.sway = springStep(...look.sway, 0, dt, 60, 2.2, 0.5)
  const pulled = aim ? Math.hypot(aim.x - aim.x0, aim.y - aim.y0) : 0
  const crouches = player !== ownSide(run) && !aim && !ball && look.rest < CROUCH && r.left > 0
  const press = clamp(0.35 * pulled, 0, 0.18) + (crouches ? 0.12 : 0)
  look.squash = springStep(...look.squash, press * 300, dt, 300, 16, 0.4)
  if (!ball) return false
  const isMet = ball.md < R && look.near.md >= R
  if (ball.md < look.near.md) look.near = { at: [ball.x, ball.y], md: ball.md }
  if (isMet) {
    look.sway[1] += 2.6 * Math.sign(ball.vx || 1)
    look.sparks.burst(r.tx, r.ty, ['#FFD766', '#FFF6D8', '#FF9AA2'], 18, 0.9)
  }
  const [last] = look.trail
  if (!last || Math.hypot(last[0] - ball.x, last[1] - ball.y) > 0.035) look.trail.unshift([ball.x, ball.y])
  return isMet
}

/** A throw is over: dust flies, and a mark stays where it came nearest. */
function landed({ r }: Booth, whole: number, isHit: boolean): void {
  const { at } = look.near
  const [x] = look.trail[0] ?? [LX]
  look.since = 0
  look.marks.push(at)
  if (x > 0 && x < 1) look.sparks.burst(x, 0.9, ['#F4E6CB', '#DCC9A4'], 12, 0.45, 0.5)
  const [wx, wy] = [clamp(isHit ? r.tx : at[0], 0.08, 0.92), clamp(at[1] - 0.07, 0.1, 0.9)]
  look.sparks.say(wx, wy, String(whole), '#FFF6D8', 0.1)
}

/** Dots along a throw: dark ones first, so that they show on sky and grass. */
function drawDots(ctx: Ctx, spots: Spot[], W: number, H: number, size: (i: number) => number): void {
  for (const [colour, more] of [
    ['#2A263788', 1.5],
    ['#FFF8E6', 0],
  ] as const) {
    ctx.fillStyle = colour
    ctx.beginPath()
    spots.forEach(([x, y], i) => {
      const radius = Math.max(0.5, size(i)) + more * canvasUnit()
      ctx.moveTo(x * W + radius, y * H)
      ctx.arc(x * W, y * H, radius, 0, 2 * Math.PI)
    })
    ctx.fill()
  }
}

const STEPS = 32
const STEP = 0.045

/** Where the throw would go if the finger let go now. */
function preview(aim: Aim, { r }: Booth): Spot[] {
  const flyer = launch(aim)
  const way: Spot[] = []
  for (let i = 0; i < STEPS && flyer.y <= 1.02; i++) {
    fly(flyer, r, STEP)
    way.push([flyer.x, flyer.y])
  }
  return way
}

/** A finger that pulls as one has to. */
function hintAim(): Aim {
  const k = clamp((look.t % 2.6) / 1.5, 0, 1)
  const eased = k * k * (3 - 2 * k)
  return { x0: 0.3, y0: 0.86, x: 0.3 + 0.3 * eased, y: 0.86 - 0.5 * eased }
}

function drawAim(ctx: Ctx, data: Booth, aim: Aim, W: number, H: number, fingerSeen: boolean): void {
  const d = canvasUnit()
  drawDots(ctx, preview(aim, data), W, H, i => (5 - 0.11 * i) * d)
  if (!fingerSeen) return
  ctx.lineCap = 'round'
  ctx.lineWidth = 7 * d
  ctx.strokeStyle = '#FFF8E6AA'
  ctx.beginPath()
  ctx.moveTo(aim.x0 * W, aim.y0 * H)
  ctx.lineTo(aim.x * W, aim.y * H)
  ctx.stroke()
  drawDots(ctx, [[aim.x, aim.y]], W, H, () => 15 * d)
}

function moodOf(run: GameRun<Booth>): Mood {
  if (run.state === 'over') return mayCheer(run, run.data.player) ? 'excited' : 'cry'
  if (look.since < 1) return look.near.md < 2 * R ? 'excited' : 'cry'
  return 'happy'
}

/** On a narrow page the thrower would get lost. */
const SMALLEST = 78

/** The pet with its ball around a spot: in the air it turns, on its cushion it crouches and leans. */
function drawThrower(ctx: Ctx, run: GameRun<Booth>, W: number, H: number): void {
  const { player, r } = run.data
  const { ball, aim } = r
  const wide = Math.max(0.1 * W, SMALLEST * canvasUnit())
  const picture = petOf(run, player, ball ? 'surprised' : moodOf(run))
  const high = wide * 1.075
  ctx.save()
  if (ball) {
    ctx.translate(ball.x * W, ball.y * H)
    ctx.rotate(6 * ball.t)
  } else {
    // It climbs back behind the counter
    const down = (1 - clamp(look.since / 0.35, 0, 1)) ** 2
    const foot = LY * H + high / 2
    drawSprite(ctx, 'game-prop-cushion', LX * W - 0.6 * wide, foot - 0.22 * wide, 1.2 * wide, 0.62 * wide)
    ctx.translate(Math.round(LX * W), Math.round(foot + down * 1.6 * high))
    const [squash] = look.squash
    ctx.rotate(aim ? clamp(0.5 * (aim.x - aim.x0), -0.3, 0.3) : 0)
    ctx.scale(1 + 0.6 * squash, 1 - squash)
    ctx.translate(0, -high / 2)
  }
  if (picture) drawPicture(ctx, picture, -wide / 2, -high / 2, wide, high)
  else {
    ctx.fillStyle = look.gpal.sky
    ctx.beginPath()
    ctx.arc(0, 0, wide / 2, 0, 2 * Math.PI)
    ctx.fill()
  }
  const small = 0.42 * wide
  drawSprite(ctx, 'game-prop-ball', -small / 2 + 0.2 * wide, 0.06 * high, small, small)
  ctx.restore()
}

/** From every mark a thread leads to the target: the shorter, the better. */
function drawMarks(ctx: Ctx, { player, r }: Booth, W: number, H: number): void {
  const d = canvasUnit()
  ctx.save()
  ctx.lineWidth = 3 * d
  ctx.strokeStyle = ctx.fillStyle = COLOURS[player]
  ctx.setLineDash([2 * d, 6 * d])
  ctx.lineCap = 'round'
  for (const [x, y] of look.marks) {
    ctx.beginPath()
    ctx.moveTo(r.tx * W, r.ty * H)
    ctx.lineTo(x * W, y * H)
    ctx.stroke()
    ctx.beginPath()
    ctx.arc(x * W, y * H, 6 * d, 0, 2 * Math.PI)
    ctx.fill()
  }
  ctx.restore()
}

/** The next player comes forward. */
function drawHandOver(ctx: Ctx, run: GameRun<Booth>, W: number, H: number): void {
  const { gpal, t: time } = look
  const font = clamp(0.055 * Math.min(W, H), 18 * canvasUnit(), 30 * canvasUnit())
  const wide = Math.min(0.4 * W, 0.34 * H)
  const hop = Math.abs(Math.sin(time * 7)) * 0.12 * wide
  const rival = petOf(run, 1, 'excited')
  if (rival) drawPicture(ctx, rival, W / 2 - wide / 2, 0.44 * H - 1.1 * wide - hop, wide, 1.075 * wide)
  drawHud(ctx, plain(nextUp(run, 1)), W / 2, 0.46 * H, font, gpal)
  drawHud(ctx, t('wb_tap'), W / 2, 0.46 * H + 2.1 * font, 0.8 * font, gpal)
}

export function drawBooth(run: GameRun<Booth>, ctx: Ctx, { width: W, height: H }: HTMLCanvasElement): void {
  const { data } = run
  const { r, phase, player } = data
  drawGameBackdrop(ctx, W, H, 'wurfbude')
  if (phase === 'pass' && look.rest < HANDED_OVER) {
    drawHandOver(ctx, run, W, H)
    return
  }
  drawGauge(ctx, r.wind, look.gpal, look.t, W, H)
  drawTarget(ctx, r, look.sway[0], W, H)
  drawMarks(ctx, data, W, H)
  if (r.ball) drawDots(ctx, look.trail, W, H, i => (4.5 - 0.25 * i) * canvasUnit())
  drawThrower(ctx, run, W, H)
  drawCounter(ctx, W, H)
  if (r.aim) drawAim(ctx, data, r.aim, W, H, false)
  else if (look.hint && player === ownSide(run) && !r.ball) drawAim(ctx, data, hintAim(), W, H, true)
  drawScores(ctx, run, [petOf(run, 0, 'happy'), petOf(run, 1, 'happy')], look.gpal, W, H)
  look.sparks.draw(ctx, W, H)
}
