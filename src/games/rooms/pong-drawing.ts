/*
 * Paints one picture of the match for two seats, reading the state and the look without changing
 * them. The rules give places as shares of the field; drawPong works out the field in canvas
 * pixels once, as a Court, and passes it to the painters. They run from back to front: mat, goals,
 * trail, pets, bats, egg, names, countdown and sparks. All of that shakes together after a blow,
 * while the caption below is drawn once the shake is undone.
 */
import { starPath } from '../../art/star'
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { paintRimmed } from '../duo/match-drawing'
import type { GameRun } from '../run'
import { drawPrepared, drawSprite } from '../sprites'
import type { PongLook } from './pong'
import type { PongState } from './pong-rules'
import {
  drawLabel,
  drawPlace,
  drawPlayer,
  SEAT_COLOURS,
  SEAT_LIGHTS,
  SEAT_SHADES,
  shownState,
  unitOf,
} from './room-drawing'
import { ownSeat, writeStatus } from './room-games'

type Ctx = CanvasRenderingContext2D

/** The field, in shares of the canvas. */
export const COURT = { x: 0.08, y: 0.12, w: 0.84, h: 0.7 }

/**
 * Turns shares of the field into shares of the canvas: the middle of the field, 0.5 and 0.5, lands
 * at 0.5 and 0.47.
 */
export const placeOnCanvas = (x: number, y: number): [number, number] => [
  COURT.x + x * COURT.w,
  COURT.y + y * COURT.h,
]

/** Where the paddles meet the egg, and half their height. */
const [FACE, REACH] = [0.085, 0.12]

/**
 * ball.motif is an index into this list and also picks the picture in the egg atlas, so the order
 * of both has to agree. The first colour paints the plain egg and the trail, the second the band
 * across the egg.
 */
const MOTIFS: readonly (Pair & { colours: readonly [string, string] })[] = [
  { de: 'Kuschel-Ei', en: 'Cuddle egg', colours: ['#E9A79A', '#FFF1E6'] },
  { de: 'Glitzer-Ei', en: 'Glitter egg', colours: ['#B9A3E3', '#F7DFA0'] },
  { de: 'Wellen-Ei', en: 'Wave egg', colours: ['#8FBFE0', '#FFFFFF'] },
  { de: 'Wald-Ei', en: 'Forest egg', colours: ['#8FBFA0', '#5E9A4E'] },
  { de: 'Sternen-Ei', en: 'Star egg', colours: ['#E3BC62', '#6FA3CC'] },
]

const POINTS = { de: 'Punkte', en: 'Score' }
const SERVE = { de: 'Aufschlag', en: 'Serve' }
const SERVE_IN = { de: 'Aufschlag in', en: 'Serve in' }

/**
 * Measured in pixels of the canvas, unlike COURT, which holds shares.
 */
interface Court {
  x: number
  y: number
  w: number
  h: number
  /** The egg's radius, and pixels of the buffer for one of the page. */
  r: number
  u: number
}

/** A felt mat with a soft rim, its halves in the colours of the two seats. */
function paintCourt(ctx: Ctx, { x, y, w, h, u }: Court): void {
  const rim = 9 * u
  ctx.fillStyle = '#0F2A2040'
  ctx.beginPath()
  // The shadow lies 5 page pixels lower than the wood, which then covers all but its lower edge.
  ctx.roundRect(x - rim, y - rim + 5 * u, w + 2 * rim, h + 2 * rim, 26 * u)
  ctx.fill()
  const wood = ctx.createLinearGradient(0, y - rim, 0, y + h + rim)
  wood.addColorStop(0, '#E9C48E')
  wood.addColorStop(1, '#C4935F')
  ctx.fillStyle = wood
  ctx.beginPath()
  ctx.roundRect(x - rim, y - rim, w + 2 * rim, h + 2 * rim, 24 * u)
  ctx.fill()
  ctx.save()
  ctx.beginPath()
  ctx.roundRect(x, y, w, h, 16 * u)
  // From here to the restore, felt, light, lines and stars are cut off at the round corners.
  ctx.clip()
  const felt = ctx.createLinearGradient(x, 0, x + w, 0)
  // Each seat's colour fades out within 16 percent of its own side and leaves the middle green.
  felt.addColorStop(0, SEAT_COLOURS[0])
  felt.addColorStop(0.16, '#3F8F80')
  felt.addColorStop(0.84, '#3F8F80')
  felt.addColorStop(1, SEAT_COLOURS[1])
  ctx.fillStyle = felt
  ctx.fillRect(x, y, w, h)
  // Light from above, shade along the rim
  const light = ctx.createRadialGradient(
    x + w / 2,
    y + 0.35 * h,
    0,
    x + w / 2,
    y + h / 2,
    0.75 * Math.max(w, h),
  )
  light.addColorStop(0, '#FFFFFF2E')
  light.addColorStop(0.6, '#FFFFFF00')
  light.addColorStop(1, '#0D2A2A38')
  ctx.fillStyle = light
  ctx.fillRect(x, y, w, h)
  ctx.strokeStyle = '#FFF6DC55'
  ctx.lineWidth = 3 * u
  ctx.beginPath()
  ctx.arc(x + w / 2, y + h / 2, 0.17 * w, 0, 2 * Math.PI)
  ctx.stroke()
  ctx.setLineDash([10 * u, 9 * u])
  ctx.lineCap = 'round'
  ctx.beginPath()
  ctx.moveTo(x + w / 2, y)
  ctx.lineTo(x + w / 2, y + h)
  ctx.stroke()
  ctx.setLineDash([7 * u, 6 * u])
  ctx.lineWidth = 1.8 * u
  ctx.strokeStyle = '#FFF6DC8C'
  ctx.beginPath()
  ctx.roundRect(x + 7 * u, y + 7 * u, w - 14 * u, h - 14 * u, 11 * u)
  ctx.stroke()
  // The dashes would otherwise carry over to later strokes inside this save.
  ctx.setLineDash([])
  ctx.fillStyle = '#FFE9A88C'
  for (const sx of [0, 1]) {
    for (const sy of [0, 1]) {
      const [cx, cy] = [x + (sx ? w - 26 * u : 26 * u), y + (sy ? h - 26 * u : 26 * u)]
      ctx.fill(new Path2D(starPath(cx, cy, 7 * u)))
    }
  }
  ctx.restore()
}

/** The goals of both, large and soft on the felt. */
function drawGoals(ctx: Ctx, { players }: PongState, { joy, scorer }: PongLook, court: Court): void {
  // Bound to both sides of the field, so that the numbers fit on high and on wide canvases.
  const size = Math.min(0.3 * court.w, 0.5 * court.h)
  players.forEach(({ score }, seat) => {
    // Only the scorer's number swells, and only while joy is above 1.2: a joy of 1.7 gives 1 + 0.3
    // * 0.5 = 1.15.
    const pop = seat === scorer ? 1 + 0.3 * Math.max(0, joy - 1.2) : 1
    ctx.save()
    ctx.translate(Math.round(court.x + (seat ? 0.755 : 0.245) * court.w), Math.round(court.y + 0.5 * court.h))
    // The number is painted around the origin, so it grows from its middle and stays in place.
    ctx.scale(pop, pop)
    // Seat and score are both in the name, since colour and digits depend on them.
    drawPrepared(ctx, `goals ${seat} ${score}`, -size / 2, -size / 2, size, size, (paper, width) => {
      paper.font = `bold ${Math.round(0.8 * width)}px Comfortaa, sans-serif`
      paper.textAlign = 'center'
      paper.textBaseline = 'middle'
      paper.globalAlpha = 0.34
      paper.fillStyle = SEAT_LIGHTS[seat]
      paper.fillText(String(score), width / 2, 0.54 * width)
      return true
    })
    ctx.restore()
  })
}

/** A stuffed bat: its front stands where the egg bounces off. */
function drawPaddle(ctx: Ctx, seat: number, y: number, recoil: number, own: boolean, court: Court): void {
  const { u } = court
  // At least 13 page pixels thick, however narrow the field. drawPets repeats this thickness to
  // find the back of the bat, so the two have to change together.
  const [w, h] = [Math.max(0.02 * court.w, 13 * u), 2 * REACH * court.h]
  const face = court.x + (seat ? 1 - FACE : FACE) * court.w
  // Recoil pushes the bat away from the middle of the field, to the left for seat 0 and to the
  // right for seat 1.
  const back = recoil * 16 * u
  const [pw, ph] = [w + 4 * u, h + 4 * u]
  ctx.save()
  ctx.translate(Math.round(face + (seat ? back : -back)), Math.round(court.y + y * court.h))
  // One painting serves both sides: its front is on the right, and seat 1 sees it mirrored. The
  // origin lies at the front, so a squeezed bat shrinks towards its face.
  ctx.scale(seat ? -1 : 1, 1)
  ctx.scale(1 - 0.5 * recoil, 1 + 0.12 * recoil)
  // The paper is 4 page pixels larger than the bat, which leaves room for the outline.
  drawPrepared(ctx, `paddle ${seat} ${own}`, -pw + 2 * u, -ph / 2, pw, ph, (paper, width, height) => {
    const soft = paper.createLinearGradient(0, 0, width, 0)
    soft.addColorStop(0, SEAT_SHADES[seat])
    soft.addColorStop(0.45, SEAT_COLOURS[seat])
    soft.addColorStop(1, SEAT_LIGHTS[seat])
    paper.fillStyle = soft
    paper.strokeStyle = own ? '#FFE08A' : '#2A263766'
    paper.lineWidth = 2 * u
    paper.beginPath()
    paper.roundRect(1.5 * u, 1.5 * u, width - 3 * u, height - 3 * u, (width - 3 * u) / 2)
    paper.fill()
    paper.stroke()
    paper.strokeStyle = '#FFFFFF99'
    paper.lineWidth = 1.4 * u
    paper.lineCap = 'round'
    paper.setLineDash([4 * u, 5 * u])
    paper.beginPath()
    paper.moveTo(0.62 * width, 10 * u)
    paper.lineTo(0.62 * width, height - 10 * u)
    paper.stroke()
    return true
  })
  ctx.restore()
}

/** Until the player has moved the bat, arrows beside it show which ways it goes. */
function drawWays(ctx: Ctx, { players, time, over }: PongState, own: number, court: Court): void {
  const { y, target } = players[own]
  // A target of exactly 0.5 is taken as a bat that has not been moved yet.
  if (target !== 0.5 || over) return
  const { u } = court
  const swing = wantsLessMotion() ? 0 : 4 * u * Math.abs(Math.sin(3 * time))
  ctx.fillStyle = '#FFE08A'
  ctx.strokeStyle = '#2A4A44'
  ctx.lineWidth = 2.5 * u
  ctx.lineJoin = 'round'
  // The arrows stand 24 page pixels from the face towards the middle of the field, where the bat
  // does not cover them.
  const x = court.x + (own ? 1 - FACE : FACE) * court.w + (own ? -24 : 24) * u
  for (const way of [-1, 1]) {
    const foot = court.y + y * court.h + way * (6 * u + swing)
    ctx.beginPath()
    ctx.moveTo(x - 11 * u, foot)
    ctx.lineTo(x, foot + way * 14 * u)
    ctx.lineTo(x + 11 * u, foot)
    ctx.closePath()
    ctx.stroke()
    ctx.fill()
  }
}

/** The egg is drawn larger than the rules have it; its edge still meets rims and bats exactly. */
function eggPlace({ x, y, r }: PongState['ball'], court: Court): [number, number] {
  // Shrinks the way around the middle so that the larger egg touches at the same moment as the one
  // in the rules. With r 0.02 and a drawn radius of 0.03 of the width, contact at x 0.105 is drawn
  // at 0.115, and the egg's edge lies at 0.085, which is FACE.
  const across = (0.5 - FACE - court.r / court.w) / (0.5 - FACE - r)
  const upright = (0.5 - court.r / court.h) / (0.5 - r)
  return [court.x + (0.5 + (x - 0.5) * across) * court.w, court.y + (0.5 + (y - 0.5) * upright) * court.h]
}

function drawTrail(ctx: Ctx, { trail }: PongLook, ball: PongState['ball'], court: Court): void {
  if (wantsLessMotion()) return
  ctx.fillStyle = MOTIFS[ball.motif].colours[0]
  trail.forEach((at, i) => {
    const part = (i + 1) / (trail.length + 1)
    // The entry brings its own place, the ball supplies the radius, and the trail thus bends to
    // the same scale as the egg.
    const [x, y] = eggPlace({ ...ball, ...at }, court)
    // Later entries are larger and stronger: with three of them, part is 0.25, 0.5 and 0.75.
    ctx.globalAlpha = 0.34 * part
    ctx.beginPath()
    ctx.arc(x, y, court.r * (0.3 + 0.6 * part), 0, 2 * Math.PI)
    ctx.fill()
  })
  ctx.globalAlpha = 1
}

/** The egg around the middle of the paper. */
export function drawEgg(ctx: Ctx, motif: number, r: number): void {
  // Without the picture, a plain egg with a band is painted instead. Either way it is centred on
  // the origin, so callers translate first.
  if (drawSprite(ctx, 'game-pong-ball-atlas', -r, -1.12 * r, 2 * r, 2.24 * r, motif)) return
  const [colour, mark] = MOTIFS[motif].colours
  ctx.fillStyle = colour
  ctx.beginPath()
  ctx.ellipse(0, 0, 0.92 * r, 1.1 * r, 0, 0, 2 * Math.PI)
  ctx.fill()
  ctx.fillStyle = mark
  ctx.fillRect(-0.8 * r, -0.2 * r, 1.6 * r, 0.4 * r)
}

function drawBall(ctx: Ctx, { ball, serve, time, over }: PongState, look: PongLook, court: Court): void {
  const [x, y] = eggPlace(ball, court)
  const still = wantsLessMotion()
  const waits = serve > 0 && !over
  // Before the serve it gathers itself, leaning to where it will fly
  const gather = waits ? clamp(1 - serve / 0.7, 0, 1) : 0
  // The egg touches the ground at each whole second, and the hops die away as it gathers: at 0.35
  // seconds before the serve, gather is 0.5 and halves them.
  const hop = waits && !still ? Math.abs(Math.sin(Math.PI * serve)) * 0.5 * court.r * (1 - gather) : 0
  ctx.fillStyle = '#0D2A2A4D'
  ctx.beginPath()
  // The shadow leaves out the hop, which is what makes the egg seem to rise.
  ctx.ellipse(x + 0.15 * court.r, y + 1.05 * court.r, 0.85 * court.r, 0.34 * court.r, 0, 0, 2 * Math.PI)
  ctx.fill()
  ctx.save()
  ctx.translate(x, y - hop)
  const flat = look.squash[0] + 0.16 * gather
  // Where look.flat is set, or before a serve, the egg is pressed from above and widens; otherwise
  // it is pressed from the side and grows taller.
  const wide = look.flat || waits ? 1 + 0.7 * flat : 1 - flat
  const high = look.flat || waits ? 1 - flat : 1 + 0.7 * flat
  ctx.scale(wide, high)
  // Turning comes after scaling, so the squash stays level with the field while the egg leans
  // inside it. The sign of vx decides the side.
  if (!still) ctx.rotate(Math.sin(2 * time) * 0.15 + (waits ? 0.3 * gather : 0.25) * Math.sign(ball.vx))
  drawEgg(ctx, ball.motif, court.r)
  ctx.restore()
}

/** The seconds before the serve count themselves down above the egg. */
function drawCountdown(ctx: Ctx, { serve, time, over }: PongState, court: Court): void {
  // Until a match of several phones begins, its room counts
  if (serve <= 0 || !time || over) return
  const count = Math.ceil(serve)
  const size = Math.min(0.26 * court.w, 0.3 * court.h)
  // Falls from 1 to 0 in the first quarter of each second, so a new number starts at 1.45 times
  // its size and settles quickly.
  const young = 1 - (count - serve) * 4
  const grown = 1 + 0.45 * Math.max(0, young)
  ctx.save()
  // Fades from 1 to 0.45 until the next number takes over.
  ctx.globalAlpha = 1 - 0.55 * (count - serve)
  ctx.translate(court.x + court.w / 2, court.y + court.h / 2 - court.r - 0.5 * size)
  ctx.scale(grown, grown)
  drawPrepared(ctx, `serve ${count}`, -size / 2, -size / 2, size, size, (paper, width) =>
    paintRimmed(paper, width, count, { fill: '#FFE9A8', edge: '#2A4A44', high: 0.7, line: 0.1 }),
  )
  ctx.restore()
}

function drawPets(
  ctx: Ctx,
  { players, winner, over }: PongState,
  look: PongLook,
  court: Court,
  W: number,
): void {
  const behind = Math.max(0.02 * court.w, 13 * court.u)
  // It stands behind its bat; where that is narrow, it holds the bat before itself
  const edge = court.x + FACE * court.w - behind
  const maxWidth = Math.min(0.2 * court.w, 0.28 * court.h, edge + 0.75 * behind)
  const size = 1.16 * maxWidth
  // The pet's middle lies half its width behind the bat, but at least 2 page pixels stay free at
  // the edge of the canvas.
  const x = Math.max(edge - 0.5 * maxWidth, 0.5 * maxWidth + 2 * court.u)
  players.forEach(({ y }, seat) => {
    // After the match joy no longer counts, only who has won.
    const happy = over ? winner === seat : look.joy > 0 && look.scorer === seat
    const sad = over && winner !== seat
    const hop = happy && !wantsLessMotion() ? Math.abs(Math.sin(7 * look.joy + 9 * look.strides[seat])) : 0
    // Mirroring with W - x works because COURT leaves the same share free on the left and on the
    // right.
    drawPlayer(ctx, seat ? W - x : x, court.y + y * court.h + 0.5 * size, size, seat, {
      moving: true,
      phase: look.strides[seat],
      facing: seat ? -1 : 1,
      maxWidth,
      mood: happy ? 'cheer' : sad ? 'sad' : undefined,
      above: 0.16 * size * hop,
      squash: 0.5 * look.recoil[seat][0],
    })
  })
}

/** Under the field: which egg is played, or when it is served. */
function drawCaption(ctx: Ctx, { ball, serve, over }: PongState, court: Court, W: number, H: number): void {
  const { u } = court
  const waits = serve > 0 && !over
  const text = waits ? `${tx(SERVE_IN)} ${Math.ceil(serve)}` : tx(MOTIFS[ball.motif])
  const bottom = court.y + court.h + 9 * u
  const [w, h] = [190 * u, 30 * u]
  // Centred in the strip below the rim, yet no more than 16 page pixels under it: with the rim at
  // 700 of 800 and u 1, 716 wins over 735.
  const y = Math.min((bottom + H) / 2 - h / 2, bottom + 16 * u)
  drawPrepared(ctx, `caption ${ball.motif} ${text}`, (W - w) / 2, y, w, h, (paper, width, height) => {
    paper.font = `bold ${13 * u}px Comfortaa, sans-serif`
    // Needs the font set just before, or the plate would be measured for other letters.
    const long = paper.measureText(text).width
    // The plate is 46 page pixels wider than the text: 32 on the left for the egg and 14 on the
    // right.
    const left = (width - long - 46 * u) / 2
    paper.fillStyle = '#2A2637D9'
    paper.beginPath()
    paper.roundRect(left, 1, long + 46 * u, height - 2, height / 2)
    paper.fill()
    paper.fillStyle = '#FFF6E8'
    paper.textBaseline = 'middle'
    paper.fillText(text, left + 32 * u, height / 2 + u)
    paper.translate(left + 18 * u, height / 2)
    drawEgg(paper, ball.motif, 8.5 * u)
    return true
  })
}

export function drawPong(run: GameRun<PongState>, look: PongLook, ctx: Ctx, canvas: HTMLCanvasElement): void {
  const { width: W, height: H } = canvas
  const s = shownState(run)
  const u = unitOf(run)
  const [w, h] = [COURT.w * W, COURT.h * H]
  // About 1.8 percent of the longer side, held between 12 and 18 page pixels so that the egg stays
  // visible on small screens.
  const r = clamp(0.018 * Math.max(w, h), 12 * u, 18 * u)
  const court: Court = { x: COURT.x * W, y: COURT.y * H, w, h, r, u }
  const own = ownSeat(run)
  ctx.save()
  if (look.quake && !wantsLessMotion()) {
    ctx.translate(
      18 * u * look.quake * Math.sin(70 * look.quake),
      10 * u * look.quake * Math.cos(51 * look.quake),
    )
  }
  drawPlace(ctx, 'court', 'petpong', canvas, paper => paintCourt(paper, court))
  drawGoals(ctx, s, look, court)
  drawTrail(ctx, look, s.ball, court)
  drawPets(ctx, s, look, court, W)
  // Bats follow the pets, so that a pet on a narrow canvas seems to hold its bat before itself.
  for (const seat of [0, 1]) {
    drawPaddle(ctx, seat, s.players[seat].y, look.recoil[seat][0], seat === own, court)
  }
  drawWays(ctx, s, own, court)
  if (!s.over) drawBall(ctx, s, look, court)
  s.players.forEach(({ y }, seat) => {
    const x = court.x + (seat ? 0.85 : 0.15) * w
    // The name rides above its bat but stops 3 percent below the top of the field: a bat at 0.5
    // puts it at 0.35, one at 0.12 at 0.03.
    const above = court.y + Math.max(0.03, y - REACH - 0.03) * h
    drawLabel(ctx, run, seat, x, above - 8 * u, court.x, court.x + w)
  })
  // On a narrow phone the names reach to the middle
  drawCountdown(ctx, s, court)
  look.sparks.draw(ctx, W, H)
  ctx.restore()
  drawCaption(ctx, s, court, W, H)
  const goals = s.players.map(({ score }, seat) => `${seat + 1}: ${score}`).join('  |  ')
  const waits = s.serve > 0 ? ` · ${tx(SERVE)} ${Math.ceil(s.serve)}s` : ''
  writeStatus(run, `${tx(POINTS)} · ${goals}${waits}`)
}
