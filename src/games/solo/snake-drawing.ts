/*
 * Paints one frame of the snake game onto a canvas. drawSnake works out where the board lies, lays
 * down the prepared garden, moves the origin to the corner of the field, and then has coin, body,
 * fruit, head and pickup drawn over each other. These helpers take positions in cells and multiply
 * them by the cell's size in buffer pixels. The body is drawn between its last and its present
 * cells, so it glides although the rules move it in whole steps. With less motion wanted, shaking,
 * swaying and similar effects are left out.
 */
import { PetArt } from '../../art/painted/pictures'
import { starPath } from '../../art/star'
import { wantsLessMotion } from '../../core/motion'
import { clamp, lerp } from '../../core/numbers'
import { tx } from '../../core/texts'
import { drawPlace, unitOf } from '../rooms/room-drawing'
import { writeStatus } from '../rooms/room-games'
import type { GameRun } from '../run'
import { drawPicture, drawPrepared, drawSprite } from '../sprites'
import type { SnakeLook } from './snake'
import { type Cell, GOLD, type SnakeState } from './snake-rules'

type Ctx = CanvasRenderingContext2D

/**
 * Cells along each side of the field.
 */
const SIDE = 20
const SKIN = { edge: '#2C6044', light: '#D6F2AE', paw: '#2F6B45', shade: '#16382847' }
const WORDS = {
  fruit: { de: 'Früchte', en: 'Fruit' },
  gold: { de: 'Goldtaler', en: 'Gold coins' },
  taler: { de: 'Taler', en: 'gold' },
}

/**
 * x and y are the upper left corner of the field itself, without the wooden rim.
 */
interface Board {
  x: number
  y: number
  cell: number
}

/** Where the garden lies: above the controls, or left of them on a wide page. Everything is in pixels of the buffer. */
export function boardOf(W: number, H: number, pad: boolean): Board {
  // Pixels of the buffer for one pixel of the page, at most 2.
  const u = Math.min(globalThis.devicePixelRatio || 1, 2)
  const wide = W > 1.2 * H
  const top = (wide ? 10 : 36) * u
  // A narrow page keeps more room below when it shows the pad.
  const controls = (wide ? 10 : pad ? 232 : 96) * u
  const field = wide ? Math.max(80 * u, W - 242 * u) : W
  // The lower bound keeps the board from vanishing or turning negative on a tiny canvas. For 400
  // by 800 with u = 1 and the pad, the width allows 372 and the height 520, so the side is 372,
  // the corner lies at 14 and 116, and a cell measures 18.6.
  const side = Math.max(40 * u, Math.min(field - 28 * u, H - top - controls - 12 * u))
  return { x: (field - side) / 2, y: top + Math.max(0, H - top - controls - side) / 2, cell: side / SIDE }
}

function paintBoard(ctx: Ctx, { x: left, y: top, cell }: Board, rim: number): void {
  const side = SIDE * cell
  const width = side + 2 * rim
  // The origin is the outer corner of the rim for now, and moves to the field's corner once the
  // wood is done. That shift and the clip below stay set on the context, so whoever calls this
  // must not go on drawing outside the field.
  ctx.translate(left - rim, top - rim)
  ctx.fillStyle = '#1B2F1F59'
  ctx.beginPath()
  ctx.roundRect(1, 0.35 * rim, width - 2, width - 0.4 * rim, rim)
  ctx.fill()
  const wood = ctx.createLinearGradient(0, 0, 0, width)
  wood.addColorStop(0, '#D9A86C')
  wood.addColorStop(1, '#A97444')
  ctx.fillStyle = wood
  ctx.beginPath()
  ctx.roundRect(0.2 * rim, 0.2 * rim, width - 0.4 * rim, width - 0.4 * rim, 0.9 * rim)
  ctx.fill()
  ctx.strokeStyle = '#F4D9A866'
  ctx.lineWidth = 0.12 * rim
  ctx.stroke()
  ctx.translate(rim, rim)
  ctx.beginPath()
  ctx.roundRect(0, 0, side, side, 0.35 * cell)
  ctx.clip()
  for (let i = 0; i < SIDE * SIDE; i++) {
    const [x, y] = [i % SIDE, Math.floor(i / SIDE)]
    ctx.fillStyle = (x + y) % 2 ? '#569259' : '#629E63'
    // Rounding down the start and up the size lets neighbours touch or overlap, so no seams show.
    // With cells of 18.6, square 1 covers 18 to 37, and square 2 begins at 37.
    ctx.fillRect(Math.floor(x * cell), Math.floor(y * cell), Math.ceil(cell), Math.ceil(cell))
  }
  const light = ctx.createLinearGradient(0, 0, side, side)
  light.addColorStop(0, '#FFFBD62E')
  light.addColorStop(0.5, '#FFFBD600')
  light.addColorStop(1, '#1F4A2B40')
  ctx.fillStyle = light
  ctx.fillRect(0, 0, side, side)
}

/** Between two steps every part of the snake is on its way. */
export function pointsOf({ body, acc, rate, score, over }: SnakeState, { before }: SnakeLook): Cell[] {
  // The share of the current step that has passed. A rate of 6 and a score of 20 give 8 steps per
  // unit of time, so an acc of 0.05 is 0.4 of the way. When the game is over, the snake rests on
  // its final cells.
  const part = over ? 1 : clamp(acc * Math.min(13, rate + 0.1 * score), 0, 1)
  return body.map(([x, y], i) => {
    // A part that has just grown has no earlier cell and starts from the last one of the old body;
    // with no old body at all it stays in place.
    const [fromX, fromY] = before[i] ?? before.at(-1) ?? [x, y]
    return [lerp(fromX, x, part), lerp(fromY, y, part)]
  })
}

/** The way through the points, which turns in the middles of cells. */
export const pathOf = (points: Cell[], body: Cell[]): Cell[] =>
  points.flatMap(([x, y], i): Cell[] => {
    // Two neighbours that differ in both directions are on either side of a bend, and a straight
    // line would cut the corner. With the head going from (5,5) to (5,4) and the next part from
    // (4,5) to (5,5), halfway they are at (5,4.5) and (4.5,5); the bend between them is (5,5), the
    // cell the second part is heading for.
    const last = points[i - 1]
    const slanted = last && Math.abs(last[0] - x) > 1e-6 && Math.abs(last[1] - y) > 1e-6
    return slanted ? [body[i], [x, y]] : [[x, y]]
  })

function bodyLine(ctx: Ctx, points: Cell[], body: Cell[], board: Board): void {
  // The path stays on the context for the caller to stroke. The first lineTo of an empty path only
  // sets its start.
  ctx.beginPath()
  for (const [x, y] of pathOf(points, body)) ctx.lineTo((x + 0.5) * board.cell, (y + 0.5) * board.cell)
}

function paw(ctx: Ctx, r: number): void {
  // All measures are shares of r. The toes lie towards positive x, so the paw points right, and
  // the colour is whatever the caller has set.
  const pad = (x: number, y: number, rx: number, ry: number) => {
    ctx.beginPath()
    ctx.ellipse(x * r, y * r, rx * r, ry * r, 0, 0, 2 * Math.PI)
    ctx.fill()
  }
  pad(-0.12, 0, 0.5, 0.58)
  for (const [x, y] of [
    [0.35, -0.72],
    [0.78, -0.26],
    [0.78, 0.26],
    [0.35, 0.72],
  ])
    pad(x, y, 0.26, 0.22)
}

/** One cushion of the body, with the paw that gives the snake its name; it looks to the right. */
function drawSegment(ctx: Ctx, cell: number, tail: boolean): void {
  const size = cell
  drawPrepared(ctx, `snake ${tail}`, -size / 2, -size / 2, size, size, (paper, width) => {
    const material = PetArt.image('snake-body-material')
    // While the material is still loading, false says that there is no finished picture yet.
    if (!material?.complete) return false
    paper.translate(width / 2, width / 2)
    paper.lineWidth = 0.06 * width
    paper.strokeStyle = SKIN.edge
    paper.fillStyle = SKIN.light
    paper.beginPath()
    // The tail is wide on the right, where it meets the next part, and tapers to the left.
    if (tail) {
      paper.moveTo(0.46 * width, -0.34 * width)
      paper.quadraticCurveTo(-0.1 * width, -0.34 * width, -0.44 * width, -0.06 * width)
      paper.quadraticCurveTo(-0.5 * width, 0, -0.44 * width, 0.06 * width)
      paper.quadraticCurveTo(-0.1 * width, 0.34 * width, 0.46 * width, 0.34 * width)
      paper.closePath()
    } else paper.roundRect(-0.45 * width, -0.4 * width, 0.9 * width, 0.8 * width, 0.28 * width)
    paper.fill()
    // The clip keeps the material inside the outline, and restore lifts it again, so that the edge
    // isn't cut in half.
    paper.save()
    paper.clip()
    paper.globalAlpha = 0.4
    paper.drawImage(material, 40, 40, 80, 80, -width / 2, -width / 2, width, width)
    paper.restore()
    // The outline is still the current path, since save and restore don't touch it.
    paper.stroke()
    paper.globalAlpha = 0.75
    paper.fillStyle = SKIN.paw
    if (!tail) paw(paper, 0.2 * width)
    return true
  })
}

function drawBody(ctx: Ctx, s: SnakeState, look: SnakeLook, points: Cell[], board: Board): void {
  const { cell } = board
  ctx.lineCap = ctx.lineJoin = 'round'
  bodyLine(ctx, points, s.body, board)
  ctx.save()
  ctx.translate(0.08 * cell, 0.2 * cell)
  ctx.strokeStyle = SKIN.shade
  ctx.lineWidth = 0.86 * cell
  ctx.stroke()
  ctx.restore()
  // The lines share one path and get narrower, so each leaves a border of the one below: 0.72
  // against 0.6 of a cell shows 0.06 of the edge on either side.
  ctx.strokeStyle = SKIN.edge
  ctx.lineWidth = 0.72 * cell
  ctx.stroke()
  ctx.strokeStyle = SKIN.light
  ctx.lineWidth = 0.6 * cell
  ctx.stroke()
  // From the tail forwards, so that each part overlaps the one behind it. The first point is left
  // to drawHead.
  for (let i = points.length - 1; i > 0; i--) {
    const [x, y] = points[i]
    const [aheadX, aheadY] = points[i - 1]
    const gulp = look.gulps.includes(i) ? 1.24 : 1
    ctx.save()
    ctx.translate((x + 0.5) * cell, (y + 0.5) * cell)
    // The cushion is drawn looking right, so it is turned towards the part ahead of it; a part
    // straight above gives a quarter turn to the left.
    ctx.rotate(Math.atan2(aheadY - y, aheadX - x))
    ctx.scale(gulp, gulp)
    drawSegment(ctx, cell, i === points.length - 1)
    ctx.restore()
  }
}

function drawHead(ctx: Ctx, s: SnakeState, look: SnakeLook, [x, y]: Cell, cell: number): void {
  const still = wantsLessMotion()
  const crashed = s.over && s.winner === null
  // The eyes are shut for the last 0.16 seconds of every 4.5.
  const blinks = !still && s.time % 4.5 > 4.34
  const { open, blink, hurt } = look.head
  // A face that isn't there falls back to the open one; if that is missing too, a plain disc is
  // drawn below.
  const picture = (crashed ? hurt : blinks ? blink : open) ?? open
  const squash = look.squash[0]
  const size = 1.52 * cell
  ctx.save()
  ctx.translate((x + 0.5) * cell, (y + 0.5) * cell)
  // The head is seen from the front and doesn't turn with the way; it only tilts by about three
  // degrees for two of the directions.
  ctx.rotate(s.dir === 1 ? 0.055 : s.dir === 3 ? -0.055 : 0)
  // Wider and flatter at once: a squash of 0.1 gives 1.08 by 0.94.
  ctx.scale(1 + 0.8 * squash, 1 - 0.6 * squash)
  if (picture) drawPicture(ctx, picture, -size / 2, -size / 2, size, size)
  else {
    ctx.fillStyle = SKIN.edge
    ctx.beginPath()
    ctx.arc(0, 0, 0.52 * cell, 0, 2 * Math.PI)
    ctx.fill()
  }
  ctx.restore()
  if (!crashed || still) return
  // It sees stars
  ctx.fillStyle = '#FFE27A'
  for (let i = 0; i < 3; i++) {
    // Three stars a third of a circle apart, on a flat ellipse above the head.
    const angle = 5 * look.ripe + (i * 2 * Math.PI) / 3
    const star = starPath(
      (x + 0.5 + 0.75 * Math.cos(angle)) * cell,
      (y - 0.25 + 0.22 * Math.sin(angle)) * cell,
      0.2 * cell,
    )
    ctx.fill(new Path2D(star))
  }
}

function drawFruit(ctx: Ctx, { food, foodKind }: SnakeState, ripe: number, cell: number): void {
  if (!food) return
  const [x, y] = [(food[0] + 0.5) * cell, (food[1] + 0.5) * cell]
  ctx.fillStyle = '#1F3F2747'
  ctx.beginPath()
  ctx.ellipse(x, y + 0.44 * cell, 0.36 * cell, 0.12 * cell, 0, 0, 2 * Math.PI)
  ctx.fill()
  // It pops out of the ground, then sways a little
  const young = clamp(ripe * 5, 0, 1)
  const grown = wantsLessMotion() ? 1 : young + 0.3 * Math.sin(Math.PI * young) + 0.05 * Math.sin(4 * ripe)
  const size = 1.16 * cell
  ctx.save()
  // The origin is the foot of the fruit, so it grows upwards from the ground.
  ctx.translate(x, y + 0.45 * cell)
  // The width goes against the height: a height of 0.8 goes with a width of 1.2. The bounds keep
  // the width between 0.5 and 1.5.
  ctx.scale(2 - Math.max(0.5, Math.min(1.5, grown)), grown)
  if (!drawSprite(ctx, `item-${foodKind ?? 'strawberry'}`, -size / 2, -size, size, size)) {
    ctx.fillStyle = '#E4574F'
    ctx.beginPath()
    ctx.arc(0, -0.45 * cell, 0.4 * cell, 0, 2 * Math.PI)
    ctx.fill()
  }
  ctx.restore()
}

function drawCoin(ctx: Ctx, { bonus, time }: SnakeState, cell: number): void {
  if (!bonus) return
  // The share of its time the coin has left. The ring starts at the top and shortens with it, and
  // turns red below 0.3.
  const left = clamp((bonus.until - time) / GOLD.duration, 0, 1)
  const r = 0.46 * cell
  ctx.save()
  ctx.translate((bonus.cell[0] + 0.5) * cell, (bonus.cell[1] + 0.5) * cell)
  ctx.fillStyle = '#FFE88A4D'
  ctx.beginPath()
  ctx.arc(0, 0, (0.86 + 0.08 * Math.sin(5 * time)) * cell, 0, 2 * Math.PI)
  ctx.fill()
  ctx.lineWidth = 0.13 * cell
  ctx.lineCap = 'round'
  ctx.strokeStyle = left < 0.3 ? '#F2705F' : '#FFF3B8'
  ctx.beginPath()
  ctx.arc(0, 0, 0.7 * cell, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * left)
  ctx.stroke()
  // It turns about itself
  if (!wantsLessMotion()) ctx.scale(0.25 + 0.75 * Math.abs(Math.cos(2.4 * time)), 1)
  drawPrepared(ctx, 'taler', -r, -r, 2 * r, 2 * r, (paper, width) => {
    const shine = paper.createLinearGradient(0, 0, width, width)
    shine.addColorStop(0, '#FFF0A8')
    shine.addColorStop(0.5, '#FFCF4D')
    shine.addColorStop(1, '#D9912B')
    paper.translate(width / 2, width / 2)
    paper.fillStyle = shine
    paper.strokeStyle = '#B87420'
    paper.lineWidth = 0.07 * width
    paper.beginPath()
    paper.arc(0, 0, 0.45 * width, 0, 2 * Math.PI)
    paper.fill()
    paper.stroke()
    paper.fillStyle = '#B87420'
    // A quarter turn back lets the paw, which points right, point up.
    paper.rotate(-Math.PI / 2)
    paw(paper, 0.22 * width)
    return true
  })
  ctx.restore()
}

/**
 * Seconds for which a pickup is shown.
 */
const EFFECT = 0.65

/** A ring and a word around what was just picked up. */
function drawPickup(ctx: Ctx, { lastPickup, time, over }: SnakeState, cell: number, u: number): void {
  if (!lastPickup || over || wantsLessMotion()) return
  // Runs from 0 to 1 while ring and word grow, rise and fade; outside that range nothing is drawn.
  const part = (time - lastPickup.at) / EFFECT
  if (part < 0 || part >= 1) return
  const gold = lastPickup.kind === 'gold'
  const [x, y] = lastPickup.cell.map(at => (at + 0.5) * cell)
  ctx.globalAlpha = 1 - part
  ctx.strokeStyle = gold ? '#FFD766' : '#E8FFD9'
  ctx.lineWidth = 0.12 * cell
  ctx.beginPath()
  ctx.arc(x, y, lerp(0.42, 0.97, part) * cell, 0, 2 * Math.PI)
  ctx.stroke()
  const text = gold ? `+1 ${tx(WORDS.taler)}` : '+1'
  const [w, h] = [96 * u, 26 * u]
  const rise = lerp(0.55, 1.55, part) * cell
  // The word is part of the key, so each wording gets a picture of its own.
  drawPrepared(ctx, `picked ${text}`, x - w / 2, y - rise - h, w, h, (paper, width, height) => {
    paper.font = `bold ${17 * u}px Comfortaa, sans-serif`
    paper.textAlign = 'center'
    paper.textBaseline = 'middle'
    paper.lineJoin = 'round'
    paper.lineWidth = 4 * u
    paper.strokeStyle = '#2A2637'
    paper.fillStyle = gold ? '#FFD766' : '#F1FFE6'
    paper.strokeText(text, width / 2, height / 2)
    paper.fillText(text, width / 2, height / 2)
    return true
  })
  // Whatever is drawn next would otherwise stay faded.
  ctx.globalAlpha = 1
}

export function drawSnake(
  run: GameRun<SnakeState>,
  look: SnakeLook,
  ctx: Ctx,
  canvas: HTMLCanvasElement,
): void {
  const { width: W, height: H } = canvas
  const s = run.data
  const u = unitOf(run)
  const board = boardOf(W, H, look.pad)
  const { cell } = board
  // No wider than the margin beside the field, or the rim would leave the canvas.
  const rim = Math.min(12 * u, board.x)
  ctx.save()
  if (look.quake && !wantsLessMotion()) {
    // The swing shrinks along with quake, so the shaking dies away as that falls to 0.
    ctx.translate(
      20 * u * look.quake * Math.sin(70 * look.quake),
      12 * u * look.quake * Math.cos(53 * look.quake),
    )
  }
  drawPlace(ctx, `garden ${look.pad}`, 'pfotenschlange', canvas, paper => {
    paper.fillStyle = '#16301F38'
    paper.fillRect(0, 0, W, H)
    paintBoard(paper, board, rim)
  })
  ctx.translate(board.x, board.y)
  const points = pointsOf(s, look)
  // The order is the layering: the snake passes over the coin, and the head covers the fruit it
  // reaches.
  drawCoin(ctx, s, cell)
  drawBody(ctx, s, look, points, board)
  drawFruit(ctx, s, look.ripe, cell)
  drawHead(ctx, s, look, points[0], cell)
  drawPickup(ctx, s, cell, u)
  // Undoes the quake and the shift to the field, because the sparks are given the size of the
  // whole canvas.
  ctx.restore()
  look.sparks.draw(ctx, W, H)
  // Rounded up, so 0.2 seconds left still reads 1 s.
  const left = s.bonus ? ` · ${Math.ceil(s.bonus.until - s.time)} s` : ''
  writeStatus(run, `${tx(WORDS.fruit)}: ${s.score} · ${tx(WORDS.gold)}: ${s.goldCount}${left}`)
}
