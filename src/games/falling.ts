import { starPath } from '../art/star'
import { springStep } from '../core/motion'
import { clamp } from '../core/numbers'
import type { Falling } from './rewards'
import { drawPicture, drawSprite } from './sprites'

type Ctx = CanvasRenderingContext2D

/** Something that falls into baskets. Places are shares of the canvas, speeds are shares in a second. */
export interface FallingItem {
  x: number
  y: number
  vy: number
  kind: Falling
  /** Which fruit. */
  sub: number
  rot: number
}

const FRUIT = ['item-apple', 'item-melon', 'item-strawberry']
const PICTURES = { sock: 'game-prop-sock', bomb: 'game-bomb-atlas' }
/** The pictures that a game of baskets needs. */
export const FALLING_ART = [...FRUIT, ...Object.values(PICTURES), 'game-prop-basket']

/** What has been caught since the picture before: it is gone, and had not reached the ground. */
export function caughtSince<Item extends FallingItem>(before: readonly Item[], now: readonly Item[]): Item[] {
  return before.filter(({ x, y }) => y > 0.8 && y < 1 && !now.some(item => item.x === x))
}

/** Drawn in their place until the pictures are there. */
const PLAIN = { fruit: ['#E4574F', '#6FBF73', '#EE5468'], sock: '#A9C29B', bomb: '#4A4458' }

/** What flies off when a fruit lands in a basket, by fruit, and when a bomb does. */
export const JUICE = [
  ['#E4574F', '#FFD9C9'],
  ['#F2705F', '#8FCB7A'],
  ['#EE5468', '#FFE3DE'],
]
export const SOOT = ['#4A4458', '#F2A65E', '#FFD97D']

const STAR = new Path2D(starPath(0, 0, 10))
const GLINT = new Path2D('M-3.4 -2.6C-3 -4.4 -1.9 -5.6 -0.6 -6.2')

function drawPlain(ctx: Ctx, { kind, sub }: FallingItem, s: number): void {
  ctx.fillStyle = kind === 'fruit' ? PLAIN.fruit[sub] : kind === 'sock' ? PLAIN.sock : PLAIN.bomb
  ctx.beginPath()
  if (kind === 'sock') ctx.roundRect(-0.6 * s, -1.1 * s, 1.2 * s, 2.1 * s, 0.5 * s)
  else ctx.arc(0, 0, 0.95 * s, 0, 2 * Math.PI)
  ctx.fill()
}

/** A golden star in its own light. */
function drawStar(ctx: Ctx, s: number, rot: number): void {
  ctx.scale(s / 9, s / 9)
  ctx.fillStyle = '#FFE9A04D'
  ctx.beginPath()
  ctx.arc(0, 0, 14 + Math.sin(rot * 3), 0, 2 * Math.PI)
  ctx.fill()
  ctx.lineJoin = ctx.lineCap = 'round'
  ctx.lineWidth = 3
  ctx.strokeStyle = ctx.fillStyle = '#F2B63C'
  ctx.stroke(STAR)
  ctx.fillStyle = '#FFD766'
  ctx.fill(STAR)
  ctx.lineWidth = 1.6
  ctx.strokeStyle = '#FFF6D8'
  ctx.stroke(GLINT)
}

/** A bomb is round like a fruit, so it glows like the fuse that burns on it. */
function drawDanger(ctx: Ctx, s: number, rot: number): void {
  const beat = 1 + 0.1 * Math.sin(rot * 5)
  ctx.fillStyle = '#FF5A3C66'
  for (const r of [1.2, 1.6]) {
    ctx.beginPath()
    ctx.arc(0, 0, r * s * beat, 0, 2 * Math.PI)
    ctx.fill()
  }
}

/** Draws it with about `s` pixels to each side. */
export function drawFalling(ctx: Ctx, item: FallingItem, W: number, H: number, s: number): void {
  const { kind, sub, rot } = item
  ctx.save()
  ctx.translate(item.x * W, item.y * H)
  ctx.rotate(0.3 * Math.sin(rot))
  if (kind === 'gold') drawStar(ctx, s, rot)
  else {
    if (kind === 'bomb') drawDanger(ctx, s, rot)
    const picture = kind === 'fruit' ? FRUIT[sub] : PICTURES[kind]
    const frame = kind === 'bomb' ? 0 : undefined
    if (!drawSprite(ctx, picture, -s, -1.25 * s, 2 * s, 2.4 * s, frame)) drawPlain(ctx, item, s)
  }
  ctx.restore()
}

/** What falls throws a shadow that grows as it comes near. */
export function drawFallingShadow(ctx: Ctx, { x, y }: FallingItem, W: number, H: number, s: number): void {
  const near = clamp((y - 0.35) / 0.5, 0, 1)
  if (!near) return
  ctx.fillStyle = `rgba(38,62,44,${0.3 * near})`
  ctx.beginPath()
  ctx.ellipse(x * W, 0.955 * H, s * near, 0.25 * s * near, 0, 0, 2 * Math.PI)
  ctx.fill()
}

/** How a basket and the pet in it swing. No rule reads it. */
export interface Carrier {
  /** Where the basket was in the picture before. */
  before: number
  /** How far they are pressed down, and how far they lean, each with its speed. */
  squash: [number, number]
  lean: [number, number]
  /** Seconds that a fright and a joy still last. */
  fright: number
  joy: number
}

export const newCarrier = (x: number): Carrier => ({
  before: x,
  squash: [0, 0],
  lean: [0, 0],
  fright: 0,
  joy: 0,
})

/** Basket and pet swing on after every catch and every turn. */
export function swingCarrier(carrier: Carrier, x: number, dt: number): void {
  if (!dt) return
  const speed = clamp((x - carrier.before) / dt, -3, 3)
  carrier.before = x
  carrier.squash = springStep(...carrier.squash, 0, dt, 380, 15, 0.3)
  carrier.lean = springStep(...carrier.lean, speed * 26, dt, 190, 17, 0.4)
  for (const name of ['fright', 'joy'] as const) carrier[name] = Math.max(0, carrier[name] - dt)
}

/** Pet and basket are one soft thing that gives way and swings back; `width` is the basket's, in pixels. */
export function inBasket(
  ctx: Ctx,
  { squash, lean }: Carrier,
  x: number,
  H: number,
  width: number,
  paint: () => void,
): void {
  ctx.save()
  ctx.translate(Math.round(x), Math.round(0.9 * H + 0.28 * width))
  ctx.rotate(0.35 * lean[0])
  ctx.scale(1 + 0.7 * squash[0], 1 - squash[0])
  paint()
  ctx.restore()
}

/** How high the pet stands above its basket, in widths of the basket. */
const PET = 1.22
/** On a low, wide page it leaves room to see what falls. */
const MOST_HEIGHT = 0.36

export function drawCarried(
  ctx: Ctx,
  pet: HTMLCanvasElement | null,
  { squash, lean }: Carrier,
  H: number,
  width: number,
): void {
  if (!pet) return
  const wide = Math.min(PET * width, MOST_HEIGHT * H)
  const high = wide * (pet.height / pet.width)
  const hop = Math.max(0, -squash[0]) * 0.9 * width
  ctx.rotate(0.25 * lean[0])
  drawPicture(ctx, pet, -wide / 2, -0.34 * width - high * 0.86 - hop, wide, high)
}

export function drawBasket(ctx: Ctx, width: number): void {
  if (drawSprite(ctx, 'game-prop-basket', -width / 2, -0.55 * width, width, 0.56 * width)) return
  ctx.fillStyle = '#C4934F'
  ctx.beginPath()
  ctx.moveTo(-width / 2, -0.5 * width)
  ctx.lineTo(width / 2, -0.5 * width)
  ctx.lineTo(0.36 * width, 0)
  ctx.lineTo(-0.36 * width, 0)
  ctx.fill()
}
