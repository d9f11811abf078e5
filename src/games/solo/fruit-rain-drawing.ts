/*
 * Paints one frame of the fruit rain from the run's state. Shadows, pet, falling things and basket
 * are laid down in that order, so a catch sinks in front of the pet but behind the basket. Time
 * and combo follow after the restore, so they stay still while the scene shakes.
 */
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { drawGameBackdrop } from '../backdrops'
import { canvasUnit } from '../canvas'
import { drawBasket, drawCarried, drawFalling, drawFallingShadow, inBasket } from '../falling'
import { drawHud, drawSeconds } from '../hud'
import { petPicture } from '../pet-pictures'
import type { GameRun } from '../run'
import { drawWayArrow } from '../way-arrows'
import type { FruitRain } from './fruit-rain'

type Ctx = CanvasRenderingContext2D

/** Its width, as a share of the canvas, and how far what falls reaches to each side. */
export const BASKET = 0.16
const ITEM = 0.045

function mood({ data: { look, combo }, state, win }: GameRun<FruitRain>) {
  if (state === 'over') return win ? 'excited' : 'cry'
  // Fright goes before joy, since the joy of a catch just before may still be above 0.
  if (look.fright > 0) return 'surprised'
  return look.joy > 0 || combo >= 3 ? 'excited' : 'happy'
}

function drawSigns(ctx: Ctx, { timeLeft, combo, gpal, look }: FruitRain, W: number, H: number): void {
  const font = clamp(0.05 * Math.min(W, H), 14 * canvasUnit(), 26 * canvasUnit())
  const top = 12 * canvasUnit()
  drawSeconds(ctx, timeLeft, W / 2, top, font, gpal)
  if (combo < 3) return
  // A good catch sets joy to 0.5, which gives 1.1 times the font against 0.95 at rest.
  const size = font * (0.95 + 0.3 * look.joy)
  drawHud(ctx, `Combo ×${combo}`, W / 2, top + 1.9 * font, size, { ...gpal, ink: gpal.gold })
}

export function drawFruitRain(run: GameRun<FruitRain>, ctx: Ctx, canvas: HTMLCanvasElement): void {
  const { data } = run
  const { width: W, height: H } = canvas
  const quake = wantsLessMotion() ? 0 : data.look.quake
  ctx.save()
  drawGameBackdrop(ctx, W, H, 'fruit')
  // The backdrop is already down and doesn't shake. A quake starts at 0.35 and runs to 0, so the
  // sideways swing stays within 0.7 % of the width and dies away.
  if (quake) ctx.translate(0.02 * W * quake * Math.sin(60 * quake), 0.012 * W * quake * Math.cos(47 * quake))
  ctx.fillStyle = '#4F7F4426'
  ctx.beginPath()
  ctx.ellipse(W / 2, 1.04 * H, 0.75 * W, 0.16 * H, 0, 0, 2 * Math.PI)
  ctx.fill()
  const width = BASKET * W
  const swinging = (paint: () => void) => inBasket(ctx, data.look, data.bx * W, H, width, paint)
  for (const item of data.items) drawFallingShadow(ctx, item, W, H, ITEM * W)
  swinging(() => drawCarried(ctx, petPicture(mood(run)), data.look, H, width))
  for (const item of data.items) drawFalling(ctx, item, W, H, ITEM * W)
  swinging(() => drawBasket(ctx, width))
  // The arrows show until a finger or key first moves the basket.
  if (!data.look.moved && run.state !== 'over') {
    const size = 0.4 * width
    drawWayArrow(ctx, 'left', data.bx * W - 0.85 * width, 0.89 * H, size, data.t)
    drawWayArrow(ctx, 'right', data.bx * W + 0.85 * width, 0.89 * H, size, data.t)
  }
  data.look.sparks.draw(ctx, W, H)
  ctx.restore()
  drawSigns(ctx, data, W, H)
}
