/*
 * Throws confetti and bursts onto one shared canvas, and lets short texts rise as elements of
 * their own. `confetti` and `burst` only make particles; `add` puts them into the common list and
 * starts the loop if it rests. `fly` then moves and draws them picture by picture until the list
 * is empty. `frame` is the handle of the next picture and, when 0, the sign that nothing runs.
 */
import { $, h } from '../core/dom'
import { clamp } from '../core/numbers'
import { pick, ri, rnd } from '../core/random'
import './particles.css'

/**
 * 0 is a rectangle and 2 a triangle; 1 and 3 are both drawn as circles.
 */
type Shape = 0 | 1 | 2 | 3

/**
 * Places and sizes are in CSS pixels, speeds in pixels per step, and `life` counts steps: 60 of
 * them last one second.
 */
interface Particle {
  x: number
  y: number
  vx: number
  vy: number
  g: number
  rot: number
  vr: number
  s: number
  col: string
  life: number
  shape: Shape
}

const CONFETTI = ['#FF9AA2', '#FFD97D', '#A8E6CF', '#9AD0EC', '#C9A0E8', '#FFC7D1']

export const canvas = () => $<HTMLCanvasElement>('#fxcanvas')

function drawParticle(
  ctx: CanvasRenderingContext2D,
  { x, y, rot, s, col, life, shape }: Particle,
  ratio: number,
): void {
  const size = s * ratio
  ctx.save()
  ctx.translate(x * ratio, y * ratio)
  ctx.rotate(rot)
  // Fades over the last 30 steps: at 15 left it is half visible. Life can fall below zero just
  // before drawing, hence the lower limit.
  ctx.globalAlpha = clamp(life / 30, 0, 1)
  ctx.fillStyle = col
  ctx.beginPath()
  if (shape === 0) ctx.rect(-size / 2, -size / 2, size, size * 0.7)
  else if (shape === 2) {
    ctx.moveTo(0, -size / 2)
    ctx.lineTo(size / 2, size / 2)
    ctx.lineTo(-size / 2, size / 2)
  } else ctx.arc(0, 0, size / 2, 0, 6.3)
  ctx.fill()
  ctx.restore()
}

let parts: Particle[] = []
let frame = 0
let before = 0

/** Confetti was made for 60 pictures a second; on other screens it falls just as fast. */
const STEP = 1000 / 60

/** Moves and draws all particles. While nothing flies the canvas is away: an empty one costs each picture as much. */
function fly(time: number): void {
  const page = canvas()!
  const ctx = page.getContext('2d')!
  // At 120 pictures a second this is 0.5. A pause of a second would be 60 steps and is cut to 3,
  // so nothing leaps; the lower limit keeps particles ageing even if no time seems to have passed.
  const steps = clamp((time - before) / STEP, 0.2, 3)
  before = time
  ctx.clearRect(0, 0, page.width, page.height)
  // Spent particles go before the drawing, so the last picture is an empty, cleared canvas.
  parts = parts.filter(part => part.life > 0)
  for (const part of parts) {
    part.x += part.vx * steps
    part.y += part.vy * steps
    part.vy += part.g * steps
    part.rot += part.vr * steps
    part.life -= steps
    drawParticle(ctx, part, devicePixelRatio)
  }
  frame = parts.length ? requestAnimationFrame(fly) : 0
  page.hidden = !frame
}

function add(more: Particle[]): void {
  parts.push(...more)
  const page = canvas()
  // A running loop picks up the new particles by itself; a second one would move everything twice.
  if (frame || !page?.getContext('2d')) return
  page.hidden = false
  // Without this the first step would count from the last picture of an earlier flight.
  before = performance.now()
  frame = requestAnimationFrame(fly)
}

function resizeEffects(): void {
  const page = canvas()
  if (!page) return
  // Counts real pixels: 400 wide at a ratio of 2 makes 800, which is why drawing multiplies by the
  // ratio. Setting the size also empties the canvas.
  page.width = innerWidth * devicePixelRatio
  page.height = innerHeight * devicePixelRatio
}

export function confetti(n = 40, x = innerWidth / 2, y = innerHeight * 0.3): void {
  add(
    Array.from({ length: n }, () => ({
      x: x + rnd(-40, 40),
      y,
      vx: rnd(-3.5, 3.5),
      vy: rnd(-7, -2),
      g: 0.16,
      rot: rnd(0, 6.3),
      vr: rnd(-0.2, 0.2),
      s: rnd(4, 8),
      col: pick(CONFETTI),
      life: rnd(60, 110),
      shape: ri(0, 2) as Shape,
    })),
  )
}

export function burst(x: number, y: number, col = '#FFD97D', n = 12): void {
  add(
    Array.from({ length: n }, () => {
      const angle = rnd(0, 6.3)
      // Separate random speeds for the two axes scatter the sparks instead of forming a ring.
      const vx = Math.cos(angle) * rnd(1, 4)
      const vy = Math.sin(angle) * rnd(1, 4)
      return { x, y, vx, vy, g: 0.02, rot: 0, vr: 0, s: rnd(2, 5), col, life: rnd(24, 44), shape: 3 }
    }),
  )
}

export function stopEffects(): void {
  cancelAnimationFrame(frame)
  // Left at the old handle, `add` would believe that the loop still runs and not start it again.
  frame = 0
  parts = []
  const page = canvas()
  if (!page) return
  page.getContext('2d')?.clearRect(0, 0, page.width, page.height)
  page.hidden = true
}

/** A text that rises and fades; its markup must be safe. */
export function floaty(txt: string, x: number, y: number, screen: Element | null = $('#scr-home')): void {
  // The screen itself may have moved aside
  const { left = 0, top = 0 } = screen?.getBoundingClientRect() ?? {}
  // Turns window coordinates into those of the screen: x 200 on a screen that starts at 50 gives
  // 136px.
  const element = h('div', { cls: 'floaty', style: `left:${x - left - 14}px;top:${y - top - 20}px` }, txt)
  screen?.append(element)
  setTimeout(() => element.remove(), 1150)
}

export const published = {
  FX: {
    confetti,
    burst,
    floaty,
    resize: resizeEffects,
    stop: stopEffects,
    get canvas() {
      return canvas()
    },
  },
}

export function install(): void {
  resizeEffects()
  addEventListener('resize', resizeEffects)
}
