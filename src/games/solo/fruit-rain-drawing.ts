import { starPath } from '../../art/star'
import { wantsLessMotion } from '../../core/motion'
import { clamp } from '../../core/numbers'
import { drawGameBackdrop } from '../backdrops'
import { drawGameHud004 } from '../hud'
import { petPicture } from '../pet-pictures'
import type { GameRun } from '../run'
import { drawSprite } from '../sprites'
import type { FruitRain, Item } from './fruit-rain'

type Ctx = CanvasRenderingContext2D

/** Its width, as a share of the canvas. */
export const BASKET = 0.16

const FRUIT = ['item-apple', 'item-melon', 'item-strawberry']
/** Drawn in their place until the pictures are there. */
const PLAIN = { fruit: ['#E4574F', '#6FBF73', '#EE5468'], sock: '#A9C29B', bomb: '#4A4458' }

const STAR = new Path2D(starPath(0, 0, 10))
const GLINT = new Path2D('M-3.4 -2.6C-3 -4.4 -1.9 -5.6 -0.6 -6.2')

/** How high the pet stands above its basket, in widths of the basket. */
const PET = 1.22
/** On a low, wide page it leaves room to see what falls. */
const MOST_HEIGHT = 0.36
const TIME_IS_SHORT = 10

function drawPlain(ctx: Ctx, { kind, sub }: Item, s: number): void {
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

const PICTURES = { sock: 'game-prop-sock', bomb: 'game-bomb-atlas' }

function drawItem(ctx: Ctx, item: Item, W: number, H: number): void {
  const { kind, sub, rot } = item
  const s = 0.045 * W
  ctx.save()
  ctx.translate(item.x * W, item.y * H)
  ctx.rotate(0.3 * Math.sin(rot))
  if (kind === 'gold') drawStar(ctx, s, rot)
  else {
    const picture = kind === 'fruit' ? FRUIT[sub] : PICTURES[kind]
    const frame = kind === 'bomb' ? 0 : undefined
    if (!drawSprite(ctx, picture, -s, -1.25 * s, 2 * s, 2.4 * s, frame)) drawPlain(ctx, item, s)
  }
  ctx.restore()
}

/** What falls throws a shadow that grows as it comes near. */
function drawShadow(ctx: Ctx, { x, y }: Item, W: number, H: number): void {
  const near = clamp((y - 0.35) / 0.5, 0, 1)
  if (!near) return
  ctx.fillStyle = `rgba(38,62,44,${0.3 * near})`
  ctx.beginPath()
  ctx.ellipse(x * W, 0.955 * H, 0.045 * W * near, 0.011 * W * near, 0, 0, 2 * Math.PI)
  ctx.fill()
}

function mood({ data: { look, combo }, state, win }: GameRun<FruitRain>) {
  if (state === 'over') return win ? 'excited' : 'cry'
  if (look.fright > 0) return 'surprised'
  return look.joy > 0 || combo >= 3 ? 'excited' : 'happy'
}

/** Pet and basket are one soft thing that gives way and swings back. */
function inBasket(
  { bx, look }: FruitRain,
  ctx: Ctx,
  W: number,
  H: number,
  paint: (width: number) => void,
): void {
  const width = BASKET * W
  const [squash, lean] = [look.squash[0], look.lean[0]]
  ctx.save()
  ctx.translate(bx * W, 0.9 * H + 0.28 * width)
  ctx.rotate(0.35 * lean)
  ctx.scale(1 + 0.7 * squash, 1 - squash)
  paint(width)
  ctx.restore()
}

function drawPet(ctx: Ctx, run: GameRun<FruitRain>, width: number, H: number): void {
  const pet = petPicture(mood(run))
  if (!pet) return
  const { squash, lean } = run.data.look
  const wide = Math.min(PET * width, MOST_HEIGHT * H)
  const high = wide * (pet.height / pet.width)
  const hop = Math.max(0, -squash[0]) * 0.9 * width
  ctx.rotate(0.25 * lean[0])
  ctx.drawImage(pet, -wide / 2, -0.34 * width - high * 0.86 - hop, wide, high)
}

function drawBasket(ctx: Ctx, width: number): void {
  if (drawSprite(ctx, 'game-prop-basket', -width / 2, -0.55 * width, width, 0.56 * width)) return
  ctx.fillStyle = '#C4934F'
  ctx.beginPath()
  ctx.moveTo(-width / 2, -0.5 * width)
  ctx.lineTo(width / 2, -0.5 * width)
  ctx.lineTo(0.36 * width, 0)
  ctx.lineTo(-0.36 * width, 0)
  ctx.fill()
}

function drawSigns(ctx: Ctx, { timeLeft, combo, gpal, look }: FruitRain, W: number, H: number): void {
  const font = clamp(0.05 * Math.min(W, H), 14 * devicePixelRatio, 26 * devicePixelRatio)
  // The last seconds beat like a heart
  const beat = timeLeft < TIME_IS_SHORT ? 1 + 0.22 * Math.max(0, 1 - ((TIME_IS_SHORT - timeLeft) % 1) * 3) : 1
  const top = 12 * devicePixelRatio
  drawGameHud004(ctx, `${Math.max(0, Math.ceil(timeLeft))}s`, W / 2, top, font * beat, gpal)
  if (combo < 3) return
  const size = font * (0.95 + 0.3 * look.joy)
  drawGameHud004(ctx, `Combo ×${combo}`, W / 2, top + 1.9 * font, size, { ...gpal, ink: gpal.gold })
}

export function drawFruitRain(run: GameRun<FruitRain>, ctx: Ctx, canvas: HTMLCanvasElement): void {
  const { data } = run
  const { width: W, height: H } = canvas
  const quake = wantsLessMotion() ? 0 : data.look.quake
  ctx.save()
  drawGameBackdrop(ctx, W, H, 'fruit')
  if (quake) ctx.translate(0.02 * W * quake * Math.sin(60 * quake), 0.012 * W * quake * Math.cos(47 * quake))
  ctx.fillStyle = '#4F7F4426'
  ctx.beginPath()
  ctx.ellipse(W / 2, 1.04 * H, 0.75 * W, 0.16 * H, 0, 0, 2 * Math.PI)
  ctx.fill()
  for (const item of data.items) drawShadow(ctx, item, W, H)
  inBasket(data, ctx, W, H, width => drawPet(ctx, run, width, H))
  for (const item of data.items) drawItem(ctx, item, W, H)
  inBasket(data, ctx, W, H, width => drawBasket(ctx, width))
  data.look.sparks.draw(ctx, W, H)
  ctx.restore()
  drawSigns(ctx, data, W, H)
}
