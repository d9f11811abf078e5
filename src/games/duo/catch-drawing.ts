/*
 * Paints one picture of the catching match, from the backdrop up to the points. Places, points and
 * time come from run.data, while everything that is mere show comes from the shared look. newLook
 * has to run before the first picture, because look holds nothing until then, and again for a
 * fresh start.
 */
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { tx } from '../../core/texts'
import { drawGameBackdrop } from '../backdrops'
import { canvasUnit } from '../canvas'
import {
  type Carrier,
  drawBasket,
  drawCarried,
  drawFalling,
  drawFallingShadow,
  inBasket,
  newCarrier,
} from '../falling'
import { drawHud, drawSeconds, type GamePalette, gamePalette } from '../hud'
import type { Mood } from '../pet-pictures'
import type { GameRun } from '../run'
import { ownSide, type Side } from '../sides'
import { Sparks } from '../sparks'
import { BASKET, type CatchItem, type CatchState } from './catch-rules'
import { drawStitches, mayCheer, petOf, YOU } from './match-drawing'

type Ctx = CanvasRenderingContext2D

/** How the match looks and feels. No rule reads it, and it stays on this phone. */
interface Look {
  gpal: GamePalette
  sparks: Sparks
  /** Where the baskets are drawn, and how they swing. */
  shown: [number, number]
  /**
   * Their fright and joy also choose the faces of the pets, and joy swells the points.
   */
  carriers: [Carrier, Carrier]
  /** The held arrow key: -1, 0 or 1. */
  steer: number
  /** Seconds that a quake and the hint to the own basket still last. */
  quake: number
  /**
   * It starts at 4, and 0 hides the arrows.
   */
  hint: number
  /** What fell, and how it stood, in the picture before. */
  items: readonly CatchItem[]
  score: string
}

/**
 * Importers see the new object after each newLook, but a reference they kept from before would go
 * stale.
 */
export let look: Look

/**
 * The baskets start at 0.25 and 0.75, just where newCatch puts them, so they don't jump in the
 * first picture.
 */
export function newLook(): void {
  look = {
    gpal: gamePalette(),
    sparks: new Sparks(),
    steer: 0,
    quake: 0,
    hint: 4,
    items: [],
    score: '',
    shown: [0.25, 0.75],
    carriers: [newCarrier(0.25), newCarrier(0.75)],
  }
}

/**
 * The size of a falling thing as a share of the canvas width.
 */
const ITEM = 0.027
const SIDES = [0, 1] as const

/**
 * The end of the match outranks everything, and fright outranks joy. A lead must be more than 2 to
 * excite: 6 to 3 does, 5 to 3 doesn't.
 */
function mood(run: GameRun<CatchState>, side: Side): Mood {
  const { score } = run.data
  if (run.state === 'over') return mayCheer(run, side) ? 'excited' : 'cry'
  const { fright, joy } = look.carriers[side]
  if (fright > 0) return 'surprised'
  return joy > 0 || score[side] > score[1 - side] + 2 ? 'excited' : 'happy'
}

/** Two arrows beside the own basket, until it has been moved. */
function drawHint(ctx: Ctx, x: number, H: number, width: number): void {
  if (!look.hint) return
  // The arrows sway between 0.68 and 0.88 basket widths from the middle, driven by the seconds
  // that are left.
  const away = width * (0.78 + 0.1 * Math.sin(look.hint * 7))
  const s = 0.16 * width
  ctx.save()
  // Full strength until the last second, then they fade out: 0.5 seconds left give half.
  ctx.globalAlpha = clamp(look.hint, 0, 1)
  ctx.lineCap = ctx.lineJoin = 'round'
  // The same path is drawn twice, wide and dark first, then narrow and light, which leaves a dark
  // rim around the light line.
  for (const [wide, colour] of [
    [0.16, '#2A2637'],
    [0.09, '#FFF8E6'],
  ] as const) {
    ctx.lineWidth = wide * width
    ctx.strokeStyle = colour
    ctx.beginPath()
    // Mirrors one arrow to both sides; the tips point away from the basket.
    for (const way of [-1, 1]) {
      const tip = x + way * away
      ctx.moveTo(tip - way * s, 0.9 * H - s)
      ctx.lineTo(tip, 0.9 * H)
      ctx.lineTo(tip - way * s, 0.9 * H + s)
    }
    ctx.stroke()
  }
  ctx.restore()
}

function drawSigns(ctx: Ctx, run: GameRun<CatchState>, W: number, H: number): void {
  const { score, timeLeft } = run.data
  const { gpal, carriers } = look
  const d = canvasUnit()
  // About 7.5 percent of the height, but from 18 to 40 canvas units: with a unit of 1, a height of
  // 400 gives 30 and one of 800 stays at 40.
  const font = clamp(0.075 * H, 18 * d, 40 * d)
  for (const side of SIDES) {
    const size = font * (1 + 0.5 * carriers[side].joy)
    const owner = side === ownSide(run) ? `${tx(YOU)} ` : ''
    // Side 0 stands at a quarter of the width, side 1 at three quarters.
    drawHud(ctx, owner + score[side], W * (0.25 + side / 2), 8 * d, size, gpal)
  }
  drawSeconds(ctx, timeLeft, W / 2, H - 8 * d - 1.3 * font, 0.8 * font, gpal)
}

export function drawCatch(
  run: GameRun<CatchState>,
  ctx: Ctx,
  { width: W, height: H }: HTMLCanvasElement,
): void {
  const { items } = run.data
  const { shown, carriers, sparks } = look
  const width = BASKET * W
  const swinging = (side: Side, paint: () => void) =>
    inBasket(ctx, carriers[side], shown[side] * W, H, width, paint)
  ctx.save()
  drawGameBackdrop(ctx, W, H, 'fangduell')
  drawStitches(ctx, W, H)
  // It comes after the backdrop and the stitches, so these stand still while the rest shakes. The
  // swing shrinks with the seconds left.
  if (look.quake && !wantsLessMotion()) ctx.translate(0.012 * W * look.quake * Math.sin(60 * look.quake), 0)
  for (const item of items) drawFallingShadow(ctx, item, W, H, ITEM * W)
  for (const side of SIDES) {
    const picture = petOf(run, side, mood(run, side))
    swinging(side, () => drawCarried(ctx, picture, carriers[side], H, width))
  }
  for (const item of items) drawFalling(ctx, item, W, H, ITEM * W)
  // The baskets come after the falling things, and the pets before them, so a thing passes in
  // front of the pet and sinks behind the rim of the basket.
  for (const side of SIDES) swinging(side, () => drawBasket(ctx, width))
  drawHint(ctx, shown[ownSide(run)] * W, H, width)
  sparks.draw(ctx, W, H)
  // Undoes the shaking before the points are drawn, so they stay readable.
  ctx.restore()
  drawSigns(ctx, run, W, H)
}
