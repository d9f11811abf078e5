/*
 * Draws the fixed parts of a throwing booth: the target, the counter, the wind gauge and the score
 * signs. Positions in the data are fractions of the page and become pixels through W and H, while
 * line widths and margins follow canvasUnit. Target and counter go through drawPrepared with a
 * painter of their own; gauge and signs are drawn directly and share signSize, so that they fit
 * together on a low page.
 */
import { clamp } from '../../core/numbers'
import { t } from '../../core/texts'
import { canvasUnit } from '../canvas'
import { drawHud, type GamePalette } from '../hud'
import type { GameRun } from '../run'
import { drawPicture, drawPrepared, drawSprite } from '../sprites'
import { mayCheer } from './match-drawing'
import { type Booth, R, THROWS, type Turn, throwsOf } from './throwing-booth-rules'
import { totals, wholes } from './throwing-booth-score'

type Ctx = CanvasRenderingContext2D

/** Whose throw it was. */
export const COLOURS = ['#E86F83', '#4F9BD6'] as const

/**
 * From large to small, because each disc is painted over the one before.
 */
const RINGS: [size: number, colour: string][] = [
  [1.7, '#E87E92'],
  [1.15, '#FFF6EC'],
  [0.62, '#E87E92'],
  [0.26, '#F0C262'],
]

/** Painted once: rings of cloth on a wooden board, lit from the upper left. */
function paintTarget(paper: Ctx, size: number): boolean {
  const c = size / 2
  // The 1.95 must match the one in drawTarget, which makes one unit R * W wide on the page. A
  // picture 390 wide has a centre of 195 and a unit of 100, so the outer disc of 192 just fits.
  const unit = c / 1.95
  const disc = (radius: number, fill: string | CanvasGradient) => {
    paper.fillStyle = fill
    paper.beginPath()
    paper.arc(c, c, radius * unit, 0, 2 * Math.PI)
    paper.fill()
  }
  disc(1.92, '#8A6238')
  disc(1.84, '#C99A5E')
  for (const [radius, colour] of RINGS) disc(radius, colour)
  const light = paper.createRadialGradient(c - 0.7 * unit, c - 0.8 * unit, 0, c, c, 1.9 * unit)
  light.addColorStop(0, '#FFFAF088')
  light.addColorStop(0.5, '#FFFAF000')
  light.addColorStop(1, '#5A3A4A55')
  disc(1.84, light)
  return true
}

/** It hangs on two ropes, and swings when it was hit. */
export function drawTarget(ctx: Ctx, { tx, ty }: Turn, sway: number, W: number, H: number): void {
  const half = 1.95 * R * W
  ctx.save()
  // The turn is made around the top edge of the page, before moving down to the target, so that it
  // swings like a pendulum.
  ctx.translate(Math.round(tx * W), 0)
  ctx.rotate(0.35 * sway)
  ctx.translate(0, Math.round(ty * H))
  ctx.lineWidth = 3 * canvasUnit()
  ctx.strokeStyle = '#9A7448'
  ctx.beginPath()
  for (const side of [-1, 1]) {
    ctx.moveTo(0.62 * side * half, -0.7 * half)
    // The ropes end 20 pixels above the page, which keeps their ends out of sight.
    ctx.lineTo(0.5 * side * half, -ty * H - 20)
  }
  ctx.stroke()
  // A further tilt around the target's own centre; the ropes are already drawn and don't take part
  // in it.
  ctx.rotate(0.8 * sway)
  drawPrepared(ctx, 'booth-target', -half, -half, 2 * half, 2 * half, paintTarget)
  ctx.restore()
}

/** The front of the booth: a plank, and a striped cloth below it. */
export function drawCounter(ctx: Ctx, W: number, H: number): void {
  const high = 0.1 * H
  drawPrepared(ctx, 'booth-counter', 0, H - high, W, high + 1, (paper, width, height) => {
    const plank = 0.34 * height
    // At least eight stripes, and always an even number, so the two edges differ in colour. A
    // cloth 800 wide and 80 high gets 2 * round(6.25) = 12. Each stripe is painted a pixel wider
    // to hide the seams.
    const stripe = width / Math.max(8, 2 * Math.round(width / height / 1.6))
    for (let i = 0; i * stripe < width; i++) {
      paper.fillStyle = i % 2 ? '#FBEFDD' : '#E59A95'
      paper.fillRect(i * stripe, 0, stripe + 1, height)
    }
    const shade = paper.createLinearGradient(0, plank, 0, height)
    shade.addColorStop(0, '#5A3A4A66')
    shade.addColorStop(0.35, '#5A3A4A00')
    paper.fillStyle = shade
    paper.fillRect(0, plank, width, height - plank)
    const wood = paper.createLinearGradient(0, 0, 0, plank)
    wood.addColorStop(0, '#E7C08A')
    wood.addColorStop(0.25, '#CFA067')
    wood.addColorStop(1, '#A77A48')
    paper.fillStyle = wood
    paper.fillRect(0, 0, width, plank)
    return true
  })
}

/** On a low page the target hangs on the right: what there is to read stands in a column on the left. */
const isLow = (W: number, H: number) => W > H

/** A sign is so high, and one place on it so wide. */
function signSize(W: number): [height: number, cell: number] {
  const d = canvasUnit()
  // With a canvas unit of 1, a page 400 wide gives a cell of 28.8; 300 would give 21.6 and is
  // raised to 23.
  const cell = clamp(0.072 * W, 23 * d, 34 * d)
  return [1.35 * cell, cell]
}

/** A ribbon that blows the way the wind does; the stronger, the longer. */
export function drawGauge(
  ctx: Ctx,
  wind: number,
  gpal: GamePalette,
  time: number,
  W: number,
  H: number,
): void {
  const d = canvasUnit()
  const long = 0.7 * (isLow(W, H) ? 0.3 : 1) * W
  // The panel has room for a wind of 0.3 either way. On a page 400 wide and 800 high, long is 280:
  // a wind of 0.1 reaches 28 pixels from the middle, and the panel's limit is 84.
  const [most, w] = [0.3 * long, wind * long]
  const [height] = signSize(W)
  // On a low page the gauge stands below both score signs, hence twice their height.
  const [x, y] = isLow(W, H) ? [most + 20 * d, 2 * height + 49 * d] : [W / 2, Math.max(0.07 * H, 60 * d)]
  ctx.save()
  ctx.fillStyle = gpal.bg2
  ctx.beginPath()
  ctx.roundRect(x - most - 14 * d, y - 11 * d, 2 * most + 28 * d, 22 * d, 11 * d)
  ctx.fill()
  ctx.lineWidth = 5 * d
  ctx.lineCap = ctx.lineJoin = 'round'
  ctx.strokeStyle = '#9AD0EC'
  ctx.beginPath()
  for (let i = 0; i <= 12; i++) {
    // A negative w runs the ribbon from right to left, so the last point is the tip either way,
    // and the waves travel towards it.
    ctx.lineTo(x - w + (i / 6) * w, y + 1.6 * d * Math.sin(i * 0.9 - time * 6))
  }
  // Within 3 pixels of calm there is no arrowhead, as it would be larger than the ribbon.
  if (Math.abs(w) > 3) {
    const [tip, back] = [x + w + Math.sign(w) * 4 * d, Math.sign(w) * 8 * d]
    ctx.moveTo(tip - back, y - 6 * d)
    ctx.lineTo(tip, y)
    ctx.lineTo(tip - back, y + 6 * d)
  }
  ctx.stroke()
  ctx.restore()
  drawHud(ctx, t('wb_wind'), x, y - 31 * d, 12 * d, gpal)
}

/** Who throws, what is left to throw, how far off each throw was, and all three together. */
export function drawScores(
  ctx: Ctx,
  run: GameRun<Booth>,
  faces: (HTMLCanvasElement | null)[],
  gpal: GamePalette,
  W: number,
  H: number,
): void {
  const { data, state, win } = run
  const d = canvasUnit()
  const [height, cell] = signSize(W)
  const sums = totals(data)
  ctx.save()
  ctx.textAlign = 'center'
  ctx.textBaseline = 'middle'
  for (const side of [0, 1] as const) {
    const face = faces[side]
    // A sum makes the sign 1.35 cells wider, exactly the width of its coloured field. The
    // right-hand sign grows to the left, since its left edge is worked out from the width.
    const width = (sums[side] ? 5.7 : 4.35) * cell
    const isBelow = side > 0 && isLow(W, H)
    const left = side && !isBelow ? W - width - 6 * d : 6 * d
    const top = isBelow ? 10 * d + height : 6 * d
    // During play the gold frame marks whose turn it is; afterwards it marks who may cheer, and
    // nobody if win is null.
    const isOn = state === 'over' ? win !== null && mayCheer(run, side) : data.player === side
    const throws = throwsOf(data, side)
    const shown = wholes(throws)
    ctx.fillStyle = gpal.bg2
    ctx.beginPath()
    ctx.roundRect(left, top, width, height, height / 2)
    ctx.fill()
    if (isOn) {
      ctx.lineWidth = 3 * d
      ctx.strokeStyle = gpal.gold
      ctx.stroke()
    }
    const y = top + height / 2
    if (face) drawPicture(ctx, face, left + 0.12 * cell, y - 0.62 * cell, 1.15 * cell, 1.24 * cell)
    for (let i = 0; i < THROWS; i++) {
      const x = left + (1.75 + 0.92 * i) * cell
      // Compared with undefined because a distance of 0 is a throw too. A ball stands for each
      // throw still to come.
      if (throws[i] === undefined) {
        drawSprite(ctx, 'game-prop-ball', x - 0.33 * cell, y - 0.33 * cell, 0.66 * cell, 0.66 * cell)
        continue
      }
      ctx.font = `bold ${Math.round(0.55 * cell)}px Comfortaa, sans-serif`
      // The colour goes by the exact distance, not by the whole number shown.
      ctx.fillStyle = throws[i] < R ? gpal.gold : gpal.ink
      ctx.fillText(String(shown[i]), x, y + d)
    }
    if (!sums[side]) continue
    const wide = 1.35 * cell
    ctx.fillStyle = COLOURS[side]
    ctx.beginPath()
    ctx.roundRect(left + width - wide - 0.15 * cell, y - 0.5 * cell, wide, cell, cell / 2)
    ctx.fill()
    ctx.fillStyle = '#FFF'
    // The last argument squeezes a long sum so that it stays inside its field.
    ctx.fillText(sums[side], left + width - wide / 2 - 0.15 * cell, y + d, wide - 0.3 * cell)
  }
  ctx.restore()
}
