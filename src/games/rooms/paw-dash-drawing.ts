/*
 * Paints one picture of the race from the state and the look, and changes neither, apart from the
 * note of when the status text was last written. drawDash works out a single View and hands it on,
 * so that scenery, course and runners share one scale and one camera. Scenery, course, runners and
 * sparks shake together, while names and the progress bar are drawn after the shake has been
 * undone. placeOfRunner goes through the same viewOf and flight, so that sparks start where the
 * pet is seen.
 */
import { wantsLessMotion } from '../../core/motion'
import { clamp, lerp } from '../../core/numbers'
import { tx } from '../../core/texts'
import { gameCanvas } from '../canvas'
import { widestGait } from '../gait-sprites'
import type { GameRun } from '../run'
import { drawPrepared } from '../sprites'
import type { DashLook } from './paw-dash'
import { drawCourse, drawScenery, type View } from './paw-dash-course'
import { type FlitzState, type Runner, TRACKS } from './paw-dash-rules'
import { drawLabel, drawPlayer, SEAT_COLOURS, shownState, unitOf } from './room-drawing'
import { ownSeat, writeStatus } from './room-games'

type Ctx = CanvasRenderingContext2D
type Run = GameRun<FlitzState>

/** A pet's height in metres, and how many metres are in sight. */
const SIZE = 70
const [WIDE, NARROW] = [650, 430]
/** Seconds that a runner flies back after a blow. */
export const TUMBLE = 0.45

/**
 * Lengths of the course are metres, and scale turns them into canvas pixels: 1300 pixels across
 * 650 metres give 2 pixels a metre.
 */
function viewOf(run: Run, s: FlitzState, slip: number, W: number, H: number): View {
  const u = unitOf(run)
  const span = W > H ? WIDE : NARROW
  const scale = W / span
  // The camera may look this many metres beyond start and finish, enough for half of the widest
  // pet plus ten page pixels, which the division by scale turns into metres.
  const margin = Math.max(52, (SIZE * 1.075 * widestGait() * 1.15) / 2 + (10 * u) / scale)
  const { length } = TRACKS[s.variant]
  // The own runner stands at 30 percent of the width, 195 metres from the left edge of a 650 metre
  // view. Near both ends the clamp below holds the camera and the runner moves across the picture
  // instead. While slip is above zero the camera is still ahead of a pet that was thrown back.
  const follow = s.players[ownSeat(run)].x + slip - 0.3 * span
  return {
    W,
    H,
    u,
    scale,
    ground: Math.round(0.66 * H),
    camera: clamp(follow, -margin, length - span + margin),
  }
}

/** Where a runner is seen: after a blow it flies back in a bow. */
function flight({ x, y }: Runner, seat: number, { gaits }: DashLook) {
  // The rules put the runner back at once; only the picture travels, from the place of the blow to
  // x. Halfway through, eased is 0.75, the bow is at its top of 34 metres, and one full turn ends
  // upright.
  const { from, tumble } = gaits[seat]
  const part = tumble / TUMBLE
  if (part >= 1) return { x, above: y, spin: 0 }
  const eased = 1 - (1 - part) ** 2
  return { x: lerp(from, x, eased), above: 34 * Math.sin(Math.PI * part), spin: -2 * Math.PI * eased }
}

/** The middle of a runner, in shares of the canvas. */
export function placeOfRunner(run: Run, look: DashLook, seat: number): [number, number] {
  const canvas = gameCanvas()
  if (!canvas) return [0.5, 0.5]
  const { width: W, height: H } = canvas
  const { scale, camera, ground } = viewOf(run, run.data, look.slip, W, H)
  const { x, above } = flight(run.data.players[seat], seat, look)
  // Aims 28 metres above the feet and returns shares of the canvas, not pixels.
  return [((x - camera) * scale) / W, (ground - (above + 0.4 * SIZE) * scale) / H]
}

/** Who is further behind runs further up, so that nobody hides another. */
function laneOf(run: Run, seat: number): number {
  // The own seat has lane 0 and the others fill 1, 2, 3 without a gap: for own seat 2, the seats
  // 0, 1 and 3 get lanes 1, 2 and 3.
  const own = ownSeat(run)
  return seat === own ? 0 : 1 + seat - (seat > own ? 1 : 0)
}

function drawRunner(ctx: Ctx, run: Run, s: FlitzState, look: DashLook, seat: number, view: View): void {
  const runner = s.players[seat]
  const { scale, ground, camera, u, W, H } = view
  const { x, above, spin } = flight(runner, seat, look)
  const lane = laneOf(run, seat)
  // At the finish everybody gets a place of their own
  const there = clamp((x - TRACKS[s.variant].length) / 90 + 1, 0, 1)
  // Each lane stands 8 metres further back, growing to 42 over the last 90 metres. This shifts the
  // picture only; the rules compare the bare x.
  const at = (x - (8 + 34 * there) * lane - camera) * scale
  const foot = ground + (11 - 9 * lane) * scale
  // A pet well outside the picture is replaced by a signpost at that edge, with its true distance
  // to the own runner. Returning here comes before globalAlpha is touched, so nothing has to be
  // put back.
  if (at < -35 * u || at > W + 35 * u) {
    const own = s.players[ownSeat(run)].x
    const text = `${seat + 1} ${at < 0 ? '←' : '→'} ${Math.round(Math.abs(runner.x - own))}m`
    const y = 0.12 * H + (36 + 23 * seat) * u
    drawSignpost(ctx, text, seat, at < 0, y, view)
    return
  }
  const done = runner.finished !== null
  // The pet turns pale only once its flight is over and it is waiting out the rest of the penalty.
  const stands = runner.penalty > 0 && look.gaits[seat].tumble >= TUMBLE
  // During the race whoever has finished cheers; afterwards only the winner does, or everybody
  // when winner is null.
  const wins = s.over ? s.winner === seat || s.winner === null : done
  const still = wantsLessMotion()
  // The time of the race stops at its end, so look.over keeps the hopping alive; adding the seat
  // keeps pets out of step.
  const hop = wins && !still ? 14 * Math.abs(Math.sin(6 * (s.time + look.over) + seat)) : 0
  const low = runner.duck && runner.y === 0
  ctx.globalAlpha = stands ? 0.62 : 1
  drawPlayer(ctx, at, foot, (SIZE - 4 * lane) * scale, seat, {
    moving: !stands && !done,
    phase: runner.x / 38 + 0.19 * seat,
    air: runner.y > 1 || spin !== 0,
    duck: low,
    mood: wins ? 'cheer' : stands || s.over ? 'sad' : undefined,
    above: (above + hop) * scale,
    spin: still ? 0 : spin,
    lean: still || stands || done ? 0 : 0.07 - (runner.y > 0 ? 0.0007 * runner.vy : 0),
    squash: look.gaits[seat].squash[0] + (low ? 0.14 : 0),
  })
  ctx.globalAlpha = 1
}

function drawSignpost(ctx: Ctx, text: string, seat: number, left: boolean, y: number, { W, u }: View): void {
  ctx.font = `bold ${14 * u}px Comfortaa, sans-serif`
  ctx.textAlign = left ? 'left' : 'right'
  ctx.textBaseline = 'middle'
  ctx.lineJoin = 'round'
  ctx.lineWidth = 4 * u
  ctx.strokeStyle = '#2A2637'
  ctx.fillStyle = SEAT_COLOURS[seat]
  const x = left ? 10 * u : W - 10 * u
  // The outline goes first, so that the fill covers its inner half and the letters keep their
  // weight.
  ctx.strokeText(text, x, y)
  ctx.fillText(text, x, y)
}

/** Everybody's way from the start to the finish. */
function drawProgress(ctx: Ctx, run: Run, s: FlitzState, y: number, { W, u }: View): void {
  const [from, to] = [16 * u, W - 16 * u]
  const high = 14 * u
  drawPrepared(ctx, 'way', from - 8 * u, y - high / 2, to - from + 16 * u, high, (paper, width, height) => {
    paper.fillStyle = '#2A2637C9'
    paper.beginPath()
    paper.roundRect(0, 0, width, height, height / 2)
    paper.fill()
    paper.strokeStyle = '#FFF6E855'
    paper.lineWidth = 2 * u
    paper.setLineDash([5 * u, 5 * u])
    paper.beginPath()
    paper.moveTo(8 * u, height / 2)
    paper.lineTo(width - 8 * u, height / 2)
    paper.stroke()
    return true
  })
  const own = ownSeat(run)
  // Sorting puts the own seat last, so that its larger dot lies on top when several overlap.
  const order = s.players.map((_, seat) => seat).sort((a, b) => Number(a === own) - Number(b === own))
  for (const seat of order) {
    const x = lerp(from, to, s.players[seat].x / TRACKS[s.variant].length)
    ctx.fillStyle = SEAT_COLOURS[seat]
    ctx.strokeStyle = seat === own ? '#FFE08A' : '#FFF6E8'
    ctx.lineWidth = 2 * u
    ctx.beginPath()
    ctx.arc(x, y, (seat === own ? 7 : 5.5) * u, 0, 2 * Math.PI)
    ctx.fill()
    ctx.stroke()
  }
}

/** Above everybody's way; on a lying phone between the buttons, where nobody runs. */
function drawNames(ctx: Ctx, run: Run, count: number, way: number, { W, H, u }: View): void {
  const rows = Math.ceil(count / 2)
  const wide = W > 1.2 * H
  // Two names share a row. On a high canvas the rows are stacked upwards: with four players they
  // start 40.5 and 18.5 page pixels above the bar.
  const top = wide ? way + 22 * u : way - (22 * rows - 3.5) * u
  const [left, right] = wide ? [0.38, 0.62] : [0.25, 0.75]
  for (let seat = 0; seat < count; seat++) {
    const y = top + 22 * u * Math.floor(seat / 2)
    drawLabel(ctx, run, seat, (seat % 2 ? right : left) * W, y, 8 * u, W - 8 * u)
  }
}

export function drawDash(
  run: Run,
  look: DashLook,
  ctx: Ctx,
  { width: W, height: H }: HTMLCanvasElement,
): void {
  const s = shownState(run, [90, 120])
  const view = viewOf(run, s, look.slip, W, H)
  const { u } = view
  const own = ownSeat(run)
  ctx.save()
  if (look.quake && !wantsLessMotion()) {
    ctx.translate(
      16 * u * look.quake * Math.sin(70 * look.quake),
      12 * u * look.quake * Math.cos(53 * look.quake),
    )
  }
  drawScenery(ctx, s.variant, view)
  drawCourse(ctx, s.variant, s.time, s.players[own].x, view)
  // Higher seats have the farther lanes, so they are painted first and the own runner last, in
  // front.
  for (let seat = s.players.length - 1; seat >= 0; seat--) {
    if (seat !== own) drawRunner(ctx, run, s, look, seat, view)
  }
  drawRunner(ctx, run, s, look, own, view)
  look.sparks.draw(ctx, W, H)
  ctx.restore()
  const way = Math.min(0.82 * H, H - 78 * u)
  drawNames(ctx, run, s.players.length, way, view)
  drawProgress(ctx, run, s, way, view)
  // The metres run too fast to be read in every picture
  const tenth = Math.floor(10 * s.time)
  // After the end the time stands still, so the tenth no longer changes; the text is then written
  // with every picture.
  if (tenth === look.written && !s.over) return
  look.written = tenth
  const metres = Math.round(s.players[own].x)
  writeStatus(run, `${tx(TRACKS[s.variant].name)} · ${metres}m · ${Math.floor(s.time)}s`)
}
