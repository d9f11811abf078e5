import { h } from '../core/dom'
import { inOneBeat, wantsLessMotion } from '../core/motion'
import { draw, rnd } from '../core/random'
import { toPixel } from './drift'
import './sheets.css'

type Brush = (ctx: CanvasRenderingContext2D, x: number, y: number, size: number) => void

/** Much that falls or shines in the air, painted once as a picture that goes on below, and moved as a whole. */
interface Sheet {
  /** What repeats, in pixels, and how many are in it. */
  tile: readonly [width: number, height: number]
  count: number
  size: readonly [from: number, to: number]
  brush: Brush
  /** Seconds for one tile, or for one twinkle. */
  pace: number
  /** How far it goes aside on that way. */
  aside?: number
  motion: 'falls' | 'sways' | 'rises' | 'twinkles'
}

const { PI, sin } = Math

const streak =
  (lean: number): Brush =>
  (ctx, x, y, long) => {
    ctx.translate(x, y)
    ctx.rotate(-Math.atan(lean))
    const paint = ctx.createLinearGradient(0, -long, 0, 0)
    paint.addColorStop(0, 'rgb(226 238 248 / 0)')
    paint.addColorStop(1, `rgb(226 238 248 / ${rnd(0.25, 0.55).toFixed(2)})`)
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

/** Streaks that fall aslant: a sheet that is turned costs as much as all the rest of the page. */
function falling(width: number, count: number, size: Sheet['size'], aside: number, pace: number): Sheet {
  const down = 400
  return { tile: [width, down], count, size, brush: streak(aside / down), aside, pace, motion: 'falls' }
}

const SHEETS = {
  rain: [falling(230, 46, [26, 46], 40, 0.625)],
  storm: [falling(210, 76, [36, 64], 64, 0.5)],
  snow: [
    { tile: [240, 360], count: 46, size: [1.4, 2.6], brush: flake, pace: 12, motion: 'sways' },
    { tile: [300, 460], count: 20, size: [2.8, 4.6], brush: flake, pace: 10, motion: 'sways' },
  ],
  /** What falls in December whatever the weather. */
  december: [{ tile: [300, 460], count: 14, size: [2, 3.4], brush: flake, pace: 14, motion: 'sways' }],
  sparkle: [
    { ...twinkles, size: [1.6, 3], pace: 3.1 },
    { ...twinkles, size: [1.4, 2.4], pace: 2.3 },
  ],
  hearts: [{ tile: [320, 520], count: 9, size: [5, 10], brush: heart, pace: 16, motion: 'rises' }],
  petals: [{ tile: [320, 480], count: 12, size: [3.6, 6.4], brush: petal, pace: 10, motion: 'sways' }],
} satisfies Record<string, readonly Sheet[]>

export type SheetName = keyof typeof SHEETS

function paintTile({ tile: [width, height], count, size, brush, aside = 0 }: Sheet): string {
  const canvas = h('canvas') as HTMLCanvasElement
  Object.assign(canvas, { width: FINE * width, height: FINE * height })
  const ctx = canvas.getContext('2d')
  ctx?.scale(FINE, FINE)
  for (let i = 0; ctx && i < count; i++) {
    const [x, y, large] = [rnd(8, width - 8), rnd(0, height), rnd(...size)]
    // What sticks out at one side comes in again at the other
    for (const down of [0, 1, -1])
      for (const across of aside ? [0, 1, -1] : [0]) {
        ctx.save()
        brush(ctx, x + down * aside + across * width, y + down * height, large)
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
  const { motion, aside = 0 } = sheet
  const [width, height] = sheet.tile
  const paper = `background:url(${picture}) 0 0/${width}px ${height}px`
  // Each row of tiles lies a little farther aside than the one above it
  const rows = aside ? Math.ceil(innerHeight / height) + 1 : 1
  const papers = Array.from({ length: rows }, (_, i) => {
    const place = aside ? `;top:${i * height}px;height:${height}px;background-position-x:${i * aside}px` : ''
    return `<i style="${paper}${place}"></i>`
  })
  const way = motion === 'twinkles' ? '' : `inset:${-height}px -12px 0 ${-Math.max(12, aside)}px`
  return `<div class="wxsheet ${motion}" style="${way}">${papers.join('')}</div>`
}

let hanging: { element: HTMLElement; sheet: Sheet; movedAt: number }[] = []

export const sheetsHang = () => hanging.length > 0

/** These hang in the air from now on, over what `layer` holds already. */
export function hangSheets(layer: HTMLElement, names: SheetName[]): void {
  const sheets: Sheet[] = names.flatMap(name => SHEETS[name])
  layer.insertAdjacentHTML('beforeend', sheets.map(hang).join(''))
  const elements = [...layer.children].slice(-sheets.length) as HTMLElement[]
  hanging = sheets.map((sheet, i) => ({ element: elements[i], sheet, movedAt: 0 }))
}

/** Milliseconds from one picture of falling rain past the next: a whole page of it costs a phone as much as the rest. */
const PAUSE = 24

function move({ style }: HTMLElement, { motion, pace, tile, aside = 0 }: Sheet, time: number): void {
  const share = (time / 1000 / pace) % 1
  if (motion === 'twinkles') {
    style.opacity = (0.575 - 0.425 * Math.cos(PI * (time / 1000 / pace))).toFixed(2)
    return
  }
  const x = motion === 'falls' ? aside * share : 12 * sin(2 * PI * share)
  const y = tile[1] * (motion === 'rises' ? 1 - share : share)
  style.transform = `translate(${toPixel(x)}px, ${toPixel(y)}px)`
}

/** Moves what hangs in the air to where it is at that time, in the pictures that the pet needs anyway. */
export function moveSheets(time: number): void {
  if (wantsLessMotion()) return
  for (const one of hanging) {
    // What moves slowly goes no farther in one beat than it is wide
    const rests = one.sheet.motion === 'falls' ? time - one.movedAt < PAUSE : inOneBeat(time, one.movedAt)
    if (rests) continue
    one.movedAt = time
    move(one.element, one.sheet, time)
  }
}
