import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { tx } from '../../core/texts'
import { canvasUnit } from '../canvas'
import { drawHud, type GamePalette } from '../hud'
import { type Mood, petPicture, rivalPicture } from '../pet-pictures'
import type { GameRun } from '../run'
import { ownSide, type Side, sideName } from '../sides'
import { drawPrepared } from '../sprites'

type Ctx = CanvasRenderingContext2D

const COLOURS = ['#8FD6B4', '#FFCE54', '#FF9A88']

/** A number on a round badge. */
export function paintBadge(
  paper: Ctx,
  size: number,
  number: number,
  { fill, edge, ink, line }: { fill: string; edge: string; ink: string; line: number },
): boolean {
  paper.fillStyle = fill
  paper.strokeStyle = edge
  paper.lineWidth = line * size
  paper.beginPath()
  paper.arc(size / 2, size / 2, 0.45 * size, 0, 2 * Math.PI)
  paper.fill()
  paper.stroke()
  paper.fillStyle = ink
  paper.font = `bold ${Math.round(0.6 * size)}px Comfortaa, sans-serif`
  paper.textAlign = 'center'
  paper.textBaseline = 'middle'
  paper.fillText(String(number), size / 2, 0.54 * size)
  return true
}

/** A number that is read on any ground, by its rim; `high` and `line` are shares of its box. */
export function paintRimmed(
  paper: Ctx,
  size: number,
  number: number,
  { fill, edge, high, line }: { fill: string; edge: string; high: number; line: number },
): boolean {
  paper.font = `bold ${Math.round(high * size)}px Comfortaa, sans-serif`
  paper.textAlign = 'center'
  paper.textBaseline = 'middle'
  paper.lineJoin = 'round'
  paper.lineWidth = line * size
  paper.strokeStyle = edge
  paper.fillStyle = fill
  paper.strokeText(String(number), size / 2, 0.54 * size)
  paper.fillText(String(number), size / 2, 0.54 * size)
  return true
}

/** 3, 2, 1 over both lanes of a race, and what to do when it starts. */
export function drawCountdown(
  ctx: Ctx,
  W: number,
  H: number,
  left: number,
  text: string,
  palette: GamePalette,
): void {
  const number = clamp(Math.ceil(left), 1, 3)
  // Each number comes large, and settles
  const fresh = wantsLessMotion() ? 0 : Math.max(0, 1 - 5 * (number - left))
  const size = 0.36 * H
  ctx.save()
  ctx.translate(W / 2, H / 2)
  ctx.scale(1 + 0.7 * fresh ** 2, 1 + 0.7 * fresh ** 2)
  drawPrepared(ctx, `count ${number}`, -size / 2, -0.7 * size, size, size, (paper, wide) =>
    paintBadge(paper, wide, number, {
      fill: COLOURS[number - 1],
      edge: '#FFF8E7',
      ink: '#3B3147',
      line: 0.07,
    }),
  )
  ctx.restore()
  const font = clamp(0.065 * H, 13 * canvasUnit(), 24 * canvasUnit())
  drawHud(ctx, text, W / 2, 0.65 * H, font, palette)
}

/** Marks what belongs to who holds this phone. */
export const YOU = { de: 'DU', en: 'YOU' }

/** The own half calls for the finger, with a golden frame. */
export function drawCall(ctx: Ctx, W: number, H: number, side: Side, call: number): void {
  ctx.strokeStyle = '#FFCE54'
  ctx.globalAlpha = Math.min(1, 2 * call)
  ctx.lineWidth = 0.05 * H
  ctx.strokeRect(0.025 * H, side * H + 0.025 * H, W - 0.05 * H, 0.95 * H)
  ctx.globalAlpha = 1
}

const PLAYS_ON = {
  friend: { de: '{n} spielt noch …', en: '{n} is still playing …' },
  computer: { de: 'Die KI spielt noch …', en: 'The AI is still playing …' },
}

/** Who is out before the other reads for whom they wait. */
export function drawWaiting(
  ctx: Ctx,
  run: GameRun,
  x: number,
  top: number,
  font: number,
  gpal: GamePalette,
): void {
  const isAlone = run.matchMode === 'ai'
  const text = tx(PLAYS_ON[isAlone ? 'computer' : 'friend'])
  drawHud(
    ctx,
    text.replace('{n}', () => sideName(ownSide(run) ? 0 : 1)),
    x,
    top,
    font,
    gpal,
  )
}

/** The pet of a side, as who holds this phone sees it: the own one, or the rival. */
export const petOf = (run: GameRun, side: Side, mood: Mood) =>
  (side === ownSide(run) ? petPicture : rivalPicture)(mood)

/** After the end: a side has won, or shares the day with the other. */
export const mayCheer = (run: GameRun, side: Side): boolean =>
  run.win === null || run.win === (side === ownSide(run))

/** Stitches part two sides that stand beside each other. */
export function drawStitches(ctx: Ctx, W: number, H: number): void {
  const d = canvasUnit()
  ctx.save()
  ctx.strokeStyle = '#FFF8E6'
  ctx.lineWidth = 4 * d
  ctx.lineCap = 'round'
  ctx.setLineDash([12 * d, 14 * d])
  ctx.beginPath()
  ctx.moveTo(W / 2, 8 * d)
  ctx.lineTo(W / 2, H)
  ctx.stroke()
  ctx.restore()
}
