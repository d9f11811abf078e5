import { $$, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { draw, rnd } from '../core/random'
import './sheets.css'

type Brush = (ctx: CanvasRenderingContext2D, x: number, y: number, size: number) => void

/** Much that falls or shines in the air, painted once as a picture that goes on below, and moved as a whole. */
interface Sheet {
  /** What repeats, in pixels, and how many are in it. */
  tile: readonly [width: number, height: number]
  count: number
  size: readonly [from: number, to: number]
  brush: Brush
  /** Seconds for one tile. */
  pace: number
  motion: 'falls' | 'rushes' | 'sways' | 'rises' | 'twinkles'
}

const { PI, sin } = Math

const streak: Brush = (ctx, x, y, long) => {
  const paint = ctx.createLinearGradient(0, -long, 0, 0)
  paint.addColorStop(0, 'rgb(226 238 248 / 0)')
  paint.addColorStop(1, `rgb(226 238 248 / ${rnd(0.25, 0.55).toFixed(2)})`)
  ctx.translate(x, y)
  ctx.fillStyle = paint
  ctx.beginPath()
  ctx.ellipse(0, -long / 2, 1, long / 2, 0, 0, 2 * PI)
  ctx.fill()
}

const flake: Brush = (ctx, x, y, r) => {
  const paint = ctx.createRadialGradient(x, y, 0, x, y, r)
  paint.addColorStop(0.4, 'rgb(255 255 252 / .92)')
  paint.addColorStop(1, 'rgb(255 255 252 / 0)')
  ctx.fillStyle = paint
  ctx.fillRect(x - r, y - r, 2 * r, 2 * r)
}

const spark: Brush = (ctx, x, y, r) => {
  const paint = ctx.createRadialGradient(x, y, 0, x, y, 2.4 * r)
  paint.addColorStop(0, '#fffdf0')
  paint.addColorStop(0.35, 'rgb(255 246 216 / .8)')
  paint.addColorStop(1, 'rgb(255 240 190 / 0)')
  ctx.fillStyle = paint
  ctx.fillRect(x - 3 * r, y - 3 * r, 6 * r, 6 * r)
}

const petal: Brush = (ctx, x, y, size) => {
  ctx.translate(x, y)
  ctx.rotate(rnd(0, 2 * PI))
  ctx.scale(1, rnd(0.4, 0.7))
  const paint = ctx.createLinearGradient(-size, 0, size, 0)
  paint.addColorStop(0, 'rgb(244 168 184 / .9)')
  paint.addColorStop(1, 'rgb(255 232 232 / .9)')
  ctx.fillStyle = paint
  ctx.beginPath()
  ctx.ellipse(0, 0, size, size, 0, 0, 2 * PI)
  ctx.fill()
}

const heart: Brush = (ctx, x, y, z) => {
  ctx.translate(x, y)
  ctx.rotate(rnd(-0.25, 0.25))
  ctx.fillStyle = `rgb(${draw() < 0.5 ? '240 142 160' : '247 170 172'} / .65)`
  ctx.beginPath()
  ctx.moveTo(0, 0.6 * z)
  ctx.bezierCurveTo(-z, -0.2 * z, -0.4 * z, -z, 0, -0.3 * z)
  ctx.bezierCurveTo(0.4 * z, -z, z, -0.2 * z, 0, 0.6 * z)
  ctx.fill()
}

const twinkles = { tile: [412, 500], count: 8, brush: spark, motion: 'twinkles' } as const

const SHEETS = {
  rain: [{ tile: [230, 400], count: 46, size: [26, 46], brush: streak, pace: 0.62, motion: 'falls' }],
  storm: [{ tile: [210, 400], count: 76, size: [36, 64], brush: streak, pace: 0.45, motion: 'rushes' }],
  snow: [
    { tile: [240, 360], count: 46, size: [1.4, 2.6], brush: flake, pace: 9, motion: 'sways' },
    { tile: [300, 460], count: 20, size: [2.8, 4.6], brush: flake, pace: 7, motion: 'sways' },
  ],
  /** What falls in December whatever the weather. */
  december: [{ tile: [300, 460], count: 14, size: [2, 3.4], brush: flake, pace: 9, motion: 'sways' }],
  sparkle: [
    { ...twinkles, size: [1.6, 3], pace: 3.1 },
    { ...twinkles, size: [1.4, 2.4], pace: 2.3 },
  ],
  hearts: [{ tile: [320, 520], count: 9, size: [5, 10], brush: heart, pace: 16, motion: 'rises' }],
  petals: [{ tile: [320, 480], count: 12, size: [3.6, 6.4], brush: petal, pace: 10, motion: 'sways' }],
} satisfies Record<string, readonly Sheet[]>

export type SheetName = keyof typeof SHEETS

function paintTile({ tile: [width, height], count, size, brush }: Sheet): string {
  const canvas = h('canvas') as HTMLCanvasElement
  Object.assign(canvas, { width: FINE * width, height: FINE * height })
  const ctx = canvas.getContext('2d')
  ctx?.scale(FINE, FINE)
  for (let i = 0; ctx && i < count; i++) {
    const [x, y, large] = [rnd(8, width - 8), rnd(0, height), rnd(...size)]
    // What sticks out above comes in again below
    for (const again of [0, height, -height]) {
      ctx.save()
      brush(ctx, x, y + again, large)
      ctx.restore()
    }
  }
  return canvas.toDataURL()
}

/** Pixels of the picture to one of the page: all of it is soft. */
const FINE = 1.5

const tiles = new Map<Sheet, string>()

function hang(sheet: Sheet): string {
  const picture = tiles.get(sheet) ?? paintTile(sheet)
  tiles.set(sheet, picture)
  const { pace, motion } = sheet
  const [width, height] = sheet.tile
  // What rises goes the same way backwards
  const way = motion === 'sways' ? pace : -pace
  const drifts = motion === 'sways' || motion === 'rises' ? `data-pace="${way}" data-down="${height}" ` : ''
  return `<div ${drifts}class="wxsheet ${motion}" style="--down:${height}px;--pace:${pace}s;background:url(${picture}) 0 0/${width}px ${height}px"></div>`
}

export const sheetsOf = (name: SheetName): string => SHEETS[name].map(hang).join('')

/**
 * Milliseconds between two pictures of what drifts slowly. It covers the whole page, so that each of them costs a phone
 * as much as all the rest. Only what falls fast needs them all; the browser moves that by itself.
 */
const SLOW = 32

let movedAt = 0

/** Moves what sways down or rises to where it is at that time. */
export function moveSheets(time: number): void {
  if (time - movedAt < SLOW || wantsLessMotion()) return
  movedAt = time
  for (const { dataset, style } of $$('#wx > .wxsheet[data-pace]')) {
    const share = (time / 1000 / Number(dataset.pace)) % 1
    const [x, y] = [12 * sin(2 * PI * share), (share < 0 ? 1 + share : share) * Number(dataset.down)]
    style.transform = `translate(${x.toFixed(1)}px, ${y.toFixed(1)}px)`
  }
}
