import { $, h } from '../core/dom'
import { clamp } from '../core/numbers'
import { pick, ri, rnd } from '../core/random'
import { UI } from './ui'
import './particles.css'

type Shape = 0 | 1 | 2 | 3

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

const canvas = () => $<HTMLCanvasElement>('#fxcanvas')

function drawParticle(
  ctx: CanvasRenderingContext2D,
  { x, y, rot, s, col, life, shape }: Particle,
  ratio: number,
): void {
  const size = s * ratio
  ctx.save()
  ctx.translate(x * ratio, y * ratio)
  ctx.rotate(rot)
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

/** Confetti, sparks and rising texts above everything; no frame runs while nothing flies. */
export const FX = {
  parts: [] as Particle[],
  raf: 0,
  get canvas() {
    return canvas()
  },
  resize(): void {
    const page = canvas()
    if (!page) return
    page.width = innerWidth * devicePixelRatio
    page.height = innerHeight * devicePixelRatio
  },
  confetti(n = 40, x = innerWidth / 2, y = innerHeight * 0.3): void {
    for (let i = 0; i < n; i++) {
      FX.parts.push({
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
      })
    }
    FX.run()
  },
  burst(x: number, y: number, col = '#FFD97D', n = 12): void {
    for (let i = 0; i < n; i++) {
      const angle = rnd(0, 6.3)
      const vx = Math.cos(angle) * rnd(1, 4)
      const vy = Math.sin(angle) * rnd(1, 4)
      FX.parts.push({ x, y, vx, vy, g: 0.02, rot: 0, vr: 0, s: rnd(2, 5), col, life: rnd(24, 44), shape: 3 })
    }
    FX.run()
  },
  run(): void {
    const page = canvas()
    const ctx = page?.getContext('2d')
    if (FX.raf || !page || !ctx) return
    const frame = () => {
      ctx.clearRect(0, 0, page.width, page.height)
      FX.parts = FX.parts.filter(part => part.life > 0)
      for (const part of FX.parts) {
        part.x += part.vx
        part.y += part.vy
        part.vy += part.g
        part.rot += part.vr
        part.life--
        drawParticle(ctx, part, devicePixelRatio)
      }
      FX.raf = FX.parts.length ? requestAnimationFrame(frame) : 0
    }
    FX.raf = requestAnimationFrame(frame)
  },
  stop(): void {
    cancelAnimationFrame(FX.raf)
    FX.raf = 0
    FX.parts = []
    const page = canvas()
    page?.getContext('2d')?.clearRect(0, 0, page.width, page.height)
  },
  /** A text that rises and fades; its markup must be safe. */
  floaty(txt: string, x: number, y: number, scr: Element | null = $('#scr-home')): void {
    const element = h('div', { cls: 'floaty', style: `left:${x - 14}px;top:${y - 20}px` }, txt)
    scr?.append(element)
    setTimeout(() => element.remove(), 1150)
  },
}

export function install(): void {
  UI.init.layer(inner => () => {
    inner()
    FX.resize()
  })
  addEventListener('resize', () => FX.resize())
}
