import { PetArt } from '../../art/painted/pictures'
import { springStep, wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { drawGameBackdrop } from '../backdrops'
import { canvasUnit } from '../canvas'
import { drawHud, drawSeconds, type GamePalette, gamePalette } from '../hud'
import type { Mood } from '../pet-pictures'
import type { GameRun } from '../run'
import { ownSide, type Side, sideName } from '../sides'
import { Sparks } from '../sparks'
import { drawPicture } from '../sprites'
import { drawStitches, drawWaiting, mayCheer, petOf } from './match-drawing'
import { BH, cutOff, isPerfect, type TowerBlock, type TowerLane, type TowerState, W0 } from './towers-rules'

type Ctx = CanvasRenderingContext2D

/** A piece that was cut off, or a whole block that missed: it tumbles down beside the tower. */
interface Piece extends TowerBlock {
  y: number
  vx: number
  vy: number
  turn: number
  colour: number
}

/** How a tower looks and feels. No rule reads it, and it stays on this phone. */
interface Builder {
  /** Seconds since the last drop. */
  since: number
  /** How far the top leans, as a share of the width, and its speed. */
  lean: [number, number]
  /** How far the tower has sunk out of the picture. */
  sunk: number
  joy: number
  fright: number
  /** How far the tower was, in the picture before. */
  floors: number
  ended: boolean
}

const still = (): Builder => ({
  since: 9,
  lean: [0, 0],
  sunk: 0,
  joy: 0,
  fright: 0,
  floors: 0,
  ended: false,
})

let look: { gpal: GamePalette; sides: [Builder, Builder]; pieces: Piece[]; sparks: Sparks }

export function newLook(): void {
  look = { gpal: gamePalette(), sides: [still(), still()], pieces: [], sparks: new Sparks() }
}

const BASE = 0.92
/** Above this share of the height a tower sinks instead of growing. */
const HIGHEST = 0.78
const SIDES = [0, 1] as const
/** The colours of the floors by side, then the swinging block's. */
const COLOURS = ['#F08C7A', '#F9C4A0', '#86BFE6', '#B9A5E0', '#FFD774']
const SWINGING = 4
const colourOf = (side: Side, floor: number) => 2 * side + (floor % 2)

const sinks = ({ h }: TowerLane) => Math.max(0, (h + 2) * BH - HIGHEST)
const topOf = (lane: TowerLane, side: Side) => BASE - lane.blocks.length * BH + look.sides[side].sunk

/** The middle of the uppermost floor, in shares of the canvas. */
export function placeOf({ lanes }: TowerState, side: Side): [number, number] {
  const { x, w } = lanes[side].blocks[lanes[side].blocks.length - 1]
  return [x + w / 2, topOf(lanes[side], side)]
}

function tumble({ x, w }: TowerBlock, y: number, way: number, colour: number): void {
  if (wantsLessMotion()) return
  look.pieces.push({ x, w, y, vx: 0.07 * way, vy: -0.12, turn: 0, colour })
}

/** What has happened at a tower since the picture before, for the ears too. */
export function newsOf({ lanes }: TowerState, side: Side): 'fell' | 'perfect' | 'placed' | null {
  const { h, dead } = lanes[side]
  const before = look.sides[side]
  const [grew, fell] = [h > before.floors, dead && !before.ended]
  Object.assign(before, { floors: h, ended: dead })
  if (grew) landed(side, lanes[side])
  if (fell) fellOn(side, lanes[side])
  if (fell) return 'fell'
  return grew ? (isPerfect(lanes[side]) ? 'perfect' : 'placed') : null
}

/** A block has found its place: dust flies, what hangs over falls, and the tower sways. */
function landed(side: Side, lane: TowerLane): void {
  const mood = look.sides[side]
  const { x, w } = lane.blocks[lane.blocks.length - 1]
  const y = topOf(lane, side)
  mood.since = 0
  const off = cutOff(lane)
  if (off.w > 0) {
    const way = off.x < x ? -1 : 1
    tumble(off, y, way, colourOf(side, lane.h))
    mood.lean[1] += way * clamp(off.w * 5, 0, 0.35)
  }
  for (const edge of [x, x + w]) look.sparks.burst(edge, y + BH, ['#FFF3D6', '#EBD9B4'], 3, 0.22, 0.5)
  if (!isPerfect(lane)) return
  mood.joy = 0.9
  look.sparks.burst(x + w / 2, y, ['#FFE28A', '#FFFFFF', COLOURS[2 * side]], 12, 0.6)
}

/** A block has missed: the tower is done. */
function fellOn(side: Side, lane: TowerLane): void {
  const { x, w } = lane.blocks[lane.blocks.length - 1]
  const { cur } = lane
  tumble(cur, topOf(lane, side) - BH, cur.x + cur.w / 2 < x + w / 2 ? -1 : 1, SWINGING)
  look.sides[side].fright = 60
}

export function swingLook({ lanes }: TowerState, dt: number): void {
  if (!dt) return
  for (const side of SIDES) {
    const mood = look.sides[side]
    mood.since += dt
    mood.joy = Math.max(0, mood.joy - dt)
    mood.fright = Math.max(0, mood.fright - dt)
    mood.lean = springStep(...mood.lean, 0, dt, 170, 7, 0.3)
    mood.sunk += (sinks(lanes[side]) - mood.sunk) * Math.min(1, 9 * dt)
  }
  for (const piece of look.pieces) {
    piece.vy += 2.6 * dt
    piece.x += piece.vx * dt
    piece.y += piece.vy * dt
    piece.turn += 14 * piece.vx * dt * 3
  }
  look.pieces = look.pieces.filter(({ y }) => y < 1.2)
  look.sparks.tick(dt)
}

/** A whole block in each colour, painted once for the size of the canvas. */
let tiles: { key: string; list: HTMLCanvasElement[] } = { key: '', list: [] }

function paintTile(colour: string, width: number, height: number, isPainted: boolean): HTMLCanvasElement {
  const tile = Object.assign(document.createElement('canvas'), { width, height })
  const paper = tile.getContext('2d')!
  if (isPainted) PetArt.strip(paper, 'game-prop-block', 0, 0, width, height)
  else {
    paper.beginPath()
    paper.roundRect(0, 0, width, height, 0.3 * height)
    paper.fill()
  }
  paper.globalCompositeOperation = 'source-atop'
  paper.globalAlpha = isPainted ? 0.66 : 1
  paper.fillStyle = colour
  paper.fillRect(0, 0, width, height)
  paper.globalAlpha = 1
  paper.fillStyle = '#FFFFFF55'
  paper.fillRect(0, 0.06 * height, width, 0.14 * height)
  paper.fillStyle = '#3A2A4433'
  paper.fillRect(0, 0.84 * height, width, 0.16 * height)
  return tile
}

function tileOf(colour: number, W: number, H: number): HTMLCanvasElement {
  const wood = PetArt.image('game-prop-block')
  // Its size is known before it can be drawn
  const isPainted = Boolean(wood?.complete && wood.naturalWidth)
  const key = `${W} ${H} ${isPainted}`
  if (tiles.key !== key) {
    const [width, height] = [Math.ceil(W0 * W), Math.max(2, Math.round(BH * H - 2))]
    tiles = { key, list: COLOURS.map(one => paintTile(one, width, height, isPainted)) }
  }
  return tiles.list[colour]
}

/** Copies both ends of the whole block, so that a narrow one keeps its shape. */
function drawBlock(ctx: Ctx, colour: number, x: number, y: number, w: number, W: number, H: number): void {
  const tile = tileOf(colour, W, H)
  const wide = Math.max(2, Math.min(tile.width, Math.round(w * W)))
  const left = Math.ceil(wide / 2)
  const right = wide - left
  const [px, py] = [Math.round(x * W), Math.round(y * H)]
  ctx.drawImage(tile, 0, 0, left, tile.height, px, py, left, tile.height)
  ctx.drawImage(tile, tile.width - right, 0, right, tile.height, px + left, py, right, tile.height)
}

/** The swinging block hangs a little above its place, and falls into it. */
const HANGS = 0.4
const FALLS = 0.09

function drawTower(ctx: Ctx, run: GameRun<TowerState>, side: Side, W: number, H: number): void {
  const lane = run.data.lanes[side]
  const { since, lean, sunk } = look.sides[side]
  const count = lane.blocks.length
  // Only the upper floors sway, and the swinging block with them: who aims well is not misled
  const sway = (floor: number) => lean[0] * 0.1 * clamp((floor - count + 9) / 9, 0, 1) ** 2
  lane.blocks.forEach(({ x, w }, floor) => {
    const y = BASE - (floor + 1) * BH + sunk
    if (y > 1) return
    const isNew = floor === count - 1 && floor > 0
    const above = isNew && since < FALLS ? HANGS * BH * (1 - since / FALLS) ** 2 : 0
    drawBlock(ctx, colourOf(side, floor), x + sway(floor), y - above, w, W, H)
  })
  if (lane.dead || run.state !== 'play') return
  const { x, w } = lane.cur
  const y = BASE - (count + 1) * BH + sunk - HANGS * BH
  drawRope(ctx, (x + sway(count)) * W, y * H, w * W, H)
  drawBlock(ctx, SWINGING, x + sway(count), y, w, W, H)
}

function drawRope(ctx: Ctx, x: number, y: number, w: number, H: number): void {
  const hook = y - 0.07 * H
  ctx.strokeStyle = '#6B5567'
  ctx.lineWidth = Math.max(1.5, 0.006 * H)
  ctx.beginPath()
  ctx.moveTo(x + 0.12 * w, y + 2)
  ctx.lineTo(x + w / 2, hook)
  ctx.lineTo(x + 0.88 * w, y + 2)
  ctx.moveTo(x + w / 2, hook)
  ctx.lineTo(x + w / 2, 0)
  ctx.stroke()
}

function drawPieces(ctx: Ctx, W: number, H: number): void {
  for (const { x, y, w, turn, colour } of look.pieces) {
    ctx.save()
    ctx.translate((x + w / 2) * W, (y + BH / 2) * H)
    ctx.rotate(turn)
    drawBlock(ctx, colour, -w / 2, -BH / 2, w, W, H)
    ctx.restore()
  }
}

function moodOf(run: GameRun<TowerState>, side: Side): Mood {
  if (run.state === 'over') return mayCheer(run, side) ? 'excited' : 'cry'
  const { joy, fright } = look.sides[side]
  return fright > 0 ? 'cry' : joy > 0 ? 'excited' : 'happy'
}

/** Both builders stand beside their towers. */
function drawBuilder(ctx: Ctx, run: GameRun<TowerState>, side: Side, W: number, H: number): void {
  const picture = petOf(run, side, moodOf(run, side))
  if (!picture) return
  const high = Math.min(0.22 * H, 0.084 * W)
  const wide = (high * picture.width) / picture.height
  const { since, joy } = look.sides[side]
  const hop = wantsLessMotion() ? 0 : joy * Math.abs(Math.sin(9 * joy)) * 0.3
  const squash = 0.12 * Math.max(0, 1 - since / 0.16)
  const x = side ? 1 - 0.045 : 0.045
  ctx.fillStyle = '#3A2A4438'
  ctx.beginPath()
  ctx.ellipse(x * W, 0.975 * H, 0.38 * wide, 0.07 * wide, 0, 0, 2 * Math.PI)
  ctx.fill()
  ctx.save()
  ctx.translate(x * W, (0.985 - hop * 0.2) * H)
  ctx.scale(1 + squash, 1 - squash)
  drawPicture(ctx, picture, -wide / 2, -high, wide, high)
  ctx.restore()
}

function drawEnd(ctx: Ctx, side: Side, W: number, H: number): void {
  const [x, y, s] = [(0.25 + side / 2) * W, 0.62 * H, 0.07 * H]
  ctx.lineCap = 'round'
  for (const [wide, colour] of [
    [0.05, '#FFF8E7'],
    [0.03, '#E0584E'],
  ] as const) {
    ctx.lineWidth = wide * H
    ctx.strokeStyle = colour
    ctx.beginPath()
    ctx.moveTo(x - s, y - s)
    ctx.lineTo(x + s, y + s)
    ctx.moveTo(x + s, y - s)
    ctx.lineTo(x - s, y + s)
    ctx.stroke()
  }
}

/** Until the first floor lies, an arrow says "down", and glows while the block hangs right. */
function drawHint(ctx: Ctx, { lanes, t }: TowerState, side: Side, W: number, H: number): void {
  const { blocks, cur, h, dead } = lanes[side]
  if (h || dead) return
  const isRight = Math.abs(cur.x - blocks[0].x) < 0.04
  const s = (isRight ? 0.075 : 0.055) * H
  const x = (0.25 + side / 2) * W
  const y = (0.56 + (wantsLessMotion() ? 0 : 0.015 * Math.sin(8 * t))) * H
  ctx.lineCap = ctx.lineJoin = 'round'
  for (const [wide, colour] of [
    [0.055, '#2A2637'],
    [0.03, isRight ? '#FFD766' : '#FFF8E6'],
  ] as const) {
    ctx.lineWidth = wide * H
    ctx.strokeStyle = colour
    ctx.beginPath()
    ctx.moveTo(x - s, y - s / 2)
    ctx.lineTo(x, y + s / 2)
    ctx.lineTo(x + s, y - s / 2)
    ctx.stroke()
  }
}

function drawSigns(ctx: Ctx, { lanes, timeLeft }: TowerState, W: number, H: number): void {
  const { gpal, sides } = look
  const digits = Math.min(0.06 * W, 0.1 * H)
  const label = Math.min(0.03 * W, 0.05 * H)
  for (const side of SIDES) {
    const x = (0.25 + side / 2) * W
    const { since, sunk } = sides[side]
    // A tower that reaches the top needs the room of the name
    const room = clamp(1 - 12 * sunk, 0, 1)
    const grown = (0.75 + 0.25 * room) * (1 + 0.3 * Math.max(0, 1 - since / 0.2))
    ctx.globalAlpha = room
    if (room) drawHud(ctx, sideName(side), x, 0.04 * H + 1.2 * digits, label, gpal)
    ctx.globalAlpha = 1
    drawHud(ctx, String(lanes[side].h), x, 0.01 * H, digits * grown, gpal)
  }
  drawSeconds(ctx, timeLeft, W / 2, H, 0.8 * digits, gpal)
}

export function drawTowers(run: GameRun<TowerState>, ctx: Ctx, canvas: HTMLCanvasElement): void {
  const { width: W, height: H } = canvas
  drawGameBackdrop(ctx, W, H, 'turmbau')
  drawStitches(ctx, W, H)
  for (const side of SIDES) drawTower(ctx, run, side, W, H)
  drawPieces(ctx, W, H)
  for (const side of SIDES) {
    drawBuilder(ctx, run, side, W, H)
    if (run.data.lanes[side].dead) drawEnd(ctx, side, W, H)
  }
  if (run.state === 'play') drawHint(ctx, run.data, ownSide(run), W, H)
  look.sparks.draw(ctx, W, H)
  drawSigns(ctx, run.data, W, H)
  const side = ownSide(run)
  const { lanes } = run.data
  if (run.state === 'play' && lanes[side].dead && !lanes[side ? 0 : 1].dead) {
    const font = clamp(0.05 * H, 13 * canvasUnit(), 20 * canvasUnit())
    drawWaiting(ctx, run, (0.25 + side / 2) * W, 0.62 * H, font, look.gpal)
  }
}
