import { ic } from '../art/icons/interface'
import { $ } from '../core/dom'
import { clamp } from '../core/numbers'
import { t } from '../core/texts'
import { named } from '../shell/unit'
import { canvasUnit } from './canvas'

const NAMES = [
  ...['bg', 'bg2', 'card', 'card2', 'ink', 'ink2', 'line', 'peach', 'coral', 'coralD', 'mint', 'mintD'],
  ...['lilac', 'lilacD', 'sky', 'butter', 'rose', 'roseD', 'gold', 'star', 'danger', 'ok'],
] as const
type ColourName = (typeof NAMES)[number]

export interface GamePalette extends Record<ColourName, string> {
  /** A colour of the palette, partly see-through. */
  rgba(name: ColourName, alpha: number): string
}

function channels(colour: string): number[] {
  const digits = /^#([\da-f]{6}|[\da-f]{3})/i.exec(colour)?.[1] ?? '000'
  const size = digits.length / 3
  return [0, 1, 2].map(i => Number.parseInt(digits.slice(i * size, (i + 1) * size).padEnd(2, digits[i]), 16))
}

/** The colours of the page as they are now. A game takes them once, when its round begins. */
export function gamePalette(): GamePalette {
  const style = getComputedStyle(document.documentElement)
  const colours = Object.fromEntries(
    NAMES.map(name => [name, style.getPropertyValue(`--${name}`).trim()]),
  ) as Record<ColourName, string>
  return { ...colours, rgba: (name, alpha) => `rgba(${channels(colours[name])},${alpha})` }
}

/** Words on a plate that nothing shines through; it stays on the canvas. Sizes are in pixels of the buffer. */
export function drawHud(
  ctx: CanvasRenderingContext2D,
  text: string,
  x: number,
  top: number,
  font: number,
  palette: GamePalette,
  align: 'left' | 'right' | 'center' = 'center',
): void {
  const d = canvasUnit()
  ctx.save()
  // Every new size costs a new set of letters
  ctx.font = `bold ${Math.round(font)}px Comfortaa, sans-serif`
  ctx.textAlign = 'left'
  ctx.textBaseline = 'alphabetic'
  const measured = ctx.measureText(text)
  const [ascent, descent] = [measured.actualBoundingBoxAscent, measured.actualBoundingBoxDescent]
  const [p, q] = [Math.max(5 * d, 0.35 * font), Math.max(3 * d, 0.18 * font)]
  const width = measured.width + 2 * p
  const height = ascent + descent + 2 * q
  const start = { left: x - p, right: x - measured.width - p, center: x - width / 2 }[align]
  const left = clamp(start, 2 * d, Math.max(2 * d, ctx.canvas.width - width - 2 * d))
  const upper = clamp(top, 2 * d, Math.max(2 * d, ctx.canvas.height - height - 2 * d))
  ctx.fillStyle = palette.bg2
  ctx.beginPath()
  ctx.roundRect(left, upper, width, height, height / 2)
  ctx.fill()
  ctx.fillStyle = palette.ink
  ctx.fillText(text, left + p, upper + q + ascent)
  ctx.restore()
}

const TIME_IS_SHORT = 10

/** The seconds left; the last ones beat like a heart. */
export function drawSeconds(
  ctx: CanvasRenderingContext2D,
  left: number,
  x: number,
  top: number,
  font: number,
  palette: GamePalette,
  align?: 'right',
): void {
  const beat = left < TIME_IS_SHORT ? 1 + 0.23 * Math.max(0, 1 - ((TIME_IS_SHORT - left) % 1) * 3) : 1
  drawHud(ctx, `${Math.max(0, Math.ceil(left))}s`, x, top, font * beat, palette, align)
}

/** The hearts left, beside the score. */
export const livesPill = (lives: number): string =>
  `${named(ic('hp'), t('g_lives'))}<b id="g-lives">${lives}</b>`

/** A heart was lost. */
export function showLives(lives: number): void {
  const hearts = $('#g-lives')
  hearts?.replaceChildren(String(Math.max(0, lives)))
  hearts?.parentElement?.animate([{ scale: '1' }, { scale: '1.35', rotate: '-6deg' }, { scale: '1' }], 320)
}
