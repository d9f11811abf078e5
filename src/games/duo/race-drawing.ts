/*
 * Paints the race as two lanes, one above the other, on one canvas. drawRace halves the height and
 * hands each side to drawLane as a Lane, which paints from back to front: land, course, wind,
 * dust, runner, signs. Positions come from the state of the rules, while what only the picture
 * needs lies in run.look. newLook has to run before the first drawRace, because it sets both that
 * look and the shared palette.
 */
import { Nutrition } from '../../care/rules/nutrition'
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { t, tx } from '../../core/texts'
import { activePet } from '../../state/game-state'
import { canvasUnit } from '../canvas'
import { drawGait, prepareGait } from '../gait-sprites'
import { drawHud, type GamePalette, gamePalette } from '../hud'
import { petPicture } from '../pet-pictures'
import type { GameRun } from '../run'
import { ownSide, type Side, sideName } from '../sides'
import { livePets, type MatchPet } from './match'
import { drawCall, drawCountdown, drawWaiting, YOU } from './match-drawing'
import { type RaceEffect, type RaceState, RUNNER_X } from './race-rules'
import { drawCourse, drawLand, drawStretchName, drawWind, GROUND, type Lane, RISE } from './race-track'

type Ctx = CanvasRenderingContext2D
type Run = GameRun<RaceState>

/** Half of what parts the lanes. */
const BAND = 0.022

/**
 * Shares of the lane's height and of the canvas width.
 */
const [PET_HIGH, PET_WIDE] = [0.43, 0.13]
const RIVAL = { species: 'flauschi', name: 'Flauschi' }

const MINT = '#8FD6B4'
const GOLD = '#FFCE54'
const DUST: Readonly<Record<RaceEffect['kind'], string>> = {
  jump: '#F6E9C8',
  land: '#F6E9C8',
  hit: '#F08A78',
}

/**
 * The index in the roster is the side that drawGait is later asked for. A live match without known
 * pets yet falls back to the own pet and the rival, so there is something to prepare; the rival
 * takes the pet's stage.
 */
function rosterOf(run?: Run): readonly MatchPet[] {
  const live = run?.matchMode === 'live' && livePets()
  if (live) return live
  const pet = activePet()
  const own = pet ? { ...pet, weightState: Nutrition.weightState(pet) } : RIVAL
  return [own, { ...RIVAL, stage: pet?.stage ?? 'adult' }]
}

/** Draws both pets running: while the start card is read, and again when a friend's pet is known. */
export const prepareRunners = (run?: Run) => prepareGait(rosterOf(run))

/** The colours of the page when the race began; they stay on this phone. */
let gpal: GamePalette

interface RaceLook {
  /** Seconds that the own lane still calls for a finger that touched the other. */
  call: number
  /** Seconds since the end. */
  over: number
  /** What was heard last: the signal, and how the runners were. */
  go: boolean
  runners: { dead: boolean; rises: boolean; grounded: boolean }[]
}
export const lookOf = (run: Run) => run.look as RaceLook

/**
 * Both runners begin as the same object, so writing into one entry would change the other too.
 */
export function newLook(run: Run): void {
  gpal = gamePalette()
  const standing = { dead: false, rises: false, grounded: true }
  run.look = { call: 0, over: 0, go: false, runners: [standing, standing] } satisfies RaceLook
  prepareRunners(run)
}

/**
 * New effects are pushed at the end, so the last match is the freshest; once its time is up there
 * is none.
 */
const effect = ({ data }: Run, lane: Side, kind: RaceEffect['kind']) =>
  data.fx.findLast(fx => fx.lane === lane && fx.kind === kind)

/** How the runner is pressed or stretched: it pushes off, flies long, and gives way as it lands. */
function bend({ run, side, calm }: Lane): number {
  // A positive result flattens, a negative one stretches. The crouch grows to about 0.18 as the
  // count reaches 0. Taking off at vy -0.94 stretches by 0.11, and at the top nothing is left. A
  // landing starts at 0.3 and is gone after 0.16 s, half the life of its effect.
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

function drawRunner(lane: Lane): void {
  const { ctx, W, H, side, run, calm } = lane
  const { data, state, win } = run
  const one = data.p[side]
  const foot = (GROUND + 0.035) * H
  const high = PET_HIGH * H
  // A full jump rises 0.94² / 3.6 = 0.245, so this nearly reaches 1 at the top, where the shadow
  // is smallest and palest.
  const up = clamp(-one.y / 0.25, 0, 1)
  const x = RUNNER_X * W - 0.03 * W
  ctx.fillStyle = `rgba(43,58,36,${0.34 - 0.18 * up})`
  ctx.beginPath()
  ctx.ellipse(x, foot, high * (0.34 - 0.14 * up), 0.026 * H * (1 - 0.4 * up), 0, 0, 2 * Math.PI)
  ctx.fill()
  const hit = effect(run, side, 'hit')
  // The run's win is told from the own side, so the other lane cheers only when it is exactly
  // false; while it is unset nobody does.
  const won = state === 'over' && (side === ownSide(run) ? win === true : win === false)
  const cheer = won && !calm ? Math.abs(Math.sin(lookOf(run).over * 7)) : 0
  ctx.save()
  // The pose gets the same 2.25 as its phase, so the bounce keeps step with the legs.
  const bob = data.go && !one.dead && !one.y ? Math.abs(Math.sin(data.t * 2.25 * 2 * Math.PI)) : 0
  const above = one.y * RISE - 0.16 * cheer - (calm ? 0 : 0.018 * bob)
  // The origin moves to the feet, so that turning and squashing pivot on the ground.
  ctx.translate(Math.round(x), Math.round(foot + above * H))
  // It stumbles, is thrown back, and sits down
  if (hit && !calm) {
    // k goes from 0 to 1 in the half second of the hit, and the sine brings the runner back to
    // where it was thrown from.
    const k = 1 - hit.t / 0.5
    ctx.translate(-0.035 * W * Math.sin(k * Math.PI), -0.22 * H * Math.sin(k * Math.PI))
    ctx.rotate(-0.9 * Math.sin(k * Math.PI))
  } else if (one.y < 0) ctx.rotate(clamp(one.vy, -1, 1) * 0.16)
  const squash = bend(lane)
  // What is lost in height is partly given back in width: a squash of 0.18 makes it 0.82 high and
  // 1.13 wide.
  ctx.scale(1 + 0.7 * squash, 1 - squash)
  // Who has won forgets the log and gets up
  const isDown = one.dead && !won
  if (isDown) ctx.globalAlpha = 0.58
  // It ducks only for the first 0.12 s, while more than 0.2 of the 0.32 s remain.
  const landing = effect(run, side, 'land')
  const pose = {
    air: one.y < 0 || cheer > 0.2,
    duck: Boolean(landing && landing.t > 0.2),
    moving: data.go && !one.dead && state !== 'over',
    phase: data.t * 2.25,
    mood: isDown ? ('sad' as const) : won ? ('cheer' as const) : undefined,
    maxWidth: PET_WIDE * W,
  }
  // Without a gait sprite a still picture stands on the same feet, and if that is missing too,
  // only the shadow shows.
  if (!drawGait(ctx, 0, 0, high, side, pose)) {
    const picture = petPicture(isDown ? 'cry' : 'happy')
    if (picture) ctx.drawImage(picture, -high * 0.465, -high, high * 0.93, high)
  }
  ctx.restore()
  // Drawn after the restore, so the stars are neither faded nor tilted with the runner.
  if (isDown) drawDizzy(ctx, x, foot - 0.95 * high, high, calm ? 0 : data.t + lookOf(run).over)
}

/** Small stars circle over a head that has met a log. */
function drawDizzy(ctx: Ctx, x: number, y: number, high: number, time: number): void {
  ctx.fillStyle = GOLD
  for (const i of [0, 1, 2]) {
    // Three stars a third of a turn apart go round in about 1.4 s, on a path flat enough to look
    // like a ring.
    const angle = 4.5 * time + (i * 2 * Math.PI) / 3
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
    // These lives repeat SEEN in the rules. With other numbers there, k would no longer run from 0
    // to 1 and the dust would start or vanish at the wrong strength.
    const life = kind === 'hit' ? 0.5 : kind === 'land' ? 0.32 : 0.28
    const k = 1 - left / life
    ctx.fillStyle = DUST[kind]
    ctx.globalAlpha = 0.9 * (1 - k)
    for (let i = 0; i < 5; i++) {
      // From -1 to 1 across the five puffs: they spread and drift back, and the middle one rises
      // highest.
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

const COMPUTER = { de: 'KI', en: 'AI' }

function nameOf(run: Run, side: Side): string {
  if (side === ownSide(run)) return tx(YOU)
  if (run.matchMode === 'ai') return `${tx(COMPUTER)} · ${RIVAL.name}`
  // An empty name counts as none.
  return livePets()?.[side].name || sideName(side)
}

function drawSigns({ ctx, W, H, side, run, gpal }: Lane): void {
  const { dist } = run.data.p[side]
  const font = clamp(0.1 * H, 11 * canvasUnit(), 18 * canvasUnit())
  const mine = side === ownSide(run)
  const top = 0.05 * H
  drawHud(ctx, nameOf(run, side), 0.015 * W, top, font, gpal, 'left')
  // The runner goes on for a moment after the finish, so the metres stop at 500.
  drawHud(ctx, `${Math.min(500, Math.floor(dist))} / 500 m`, 0.985 * W, top, font, gpal, 'right')
  const bar = Math.max(4 * canvasUnit(), 0.035 * H)
  // Lifted by BAND, or the stripe between the lanes would cover the upper bar.
  const line = H - bar - BAND * H
  ctx.fillStyle = '#2A263788'
  ctx.fillRect(0, line, W, bar)
  ctx.fillStyle = mine ? GOLD : MINT
  ctx.fillRect(0, line, W * Math.min(1, dist / 500), bar)
}

function drawLane(lane: Lane): void {
  const { ctx, W, H, side, run, calm } = lane
  const hit = effect(run, side, 'hit')
  ctx.save()
  ctx.translate(0, side * H)
  ctx.beginPath()
  ctx.rect(0, 0, W, H)
  ctx.clip()
  // The shake comes after the clip, so the lane's frame stays still; it fades as the hit runs out.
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

export function drawRace(run: Run, ctx: Ctx, canvas: HTMLCanvasElement): boolean {
  const { data } = run
  if (!data.p) return false
  const { width: W, height } = canvas
  // A whole number, so the lower lane begins on a full pixel.
  const H = Math.round(height / 2)
  const calm = wantsLessMotion()
  for (const side of [0, 1] as const) drawLane({ ctx, W, H, side, run, gpal, calm })
  ctx.fillStyle = '#FFF3D8'
  // Painted after both lanes, half of it over each.
  ctx.fillRect(0, (1 - BAND) * H, W, 2 * BAND * H)
  // Before the signal the own lane pulses between 0 and 0.5, or stays at 0.5 when calm; afterwards
  // only a wrong touch lights it.
  const call = data.go ? lookOf(run).call : calm ? 0.5 : 0.25 + 0.25 * Math.sin(6 * data.count)
  if (call > 0) drawCall(ctx, W, H, ownSide(run), call)
  const side = ownSide(run)
  if (!data.go) drawCountdown(ctx, W, height, data.count, t('race_tap'), gpal)
  else if (data.p[side].dead && !data.doneAt && run.state === 'play') {
    // Only for an own runner that is down while the race is still undecided.
    drawWaiting(ctx, run, W / 2, (side + 0.3) * H, clamp(0.1 * H, 13 * canvasUnit(), 20 * canvasUnit()), gpal)
  }
  return true
}

/** The race as outsiders know it. */
export const raceArt = Object.freeze({ draw: drawRace, prepare: prepareRunners })
