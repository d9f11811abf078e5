import { wantsLessMotion } from '../core/motion'

const TURNS = { up: 0, right: Math.PI / 2, left: -Math.PI / 2 }

/**
 * An arrow that shows where something goes, for those who can't read yet. It beats with `t`, in seconds; `size` is its
 * width in pixels of the buffer.
 */
export function drawWayArrow(
  ctx: CanvasRenderingContext2D,
  way: keyof typeof TURNS,
  x: number,
  y: number,
  size: number,
  t: number,
): void {
  const swing = wantsLessMotion() ? 0 : 0.3 * size * Math.abs(Math.sin(4 * t))
  ctx.save()
  ctx.translate(x, y)
  ctx.rotate(TURNS[way])
  ctx.beginPath()
  ctx.moveTo(-size / 2, -swing)
  ctx.lineTo(0, -0.62 * size - swing)
  ctx.lineTo(size / 2, -swing)
  ctx.closePath()
  ctx.lineJoin = 'round'
  ctx.lineWidth = 0.26 * size
  ctx.strokeStyle = '#3B2F4A'
  ctx.stroke()
  ctx.lineWidth = 0.08 * size
  ctx.strokeStyle = ctx.fillStyle = '#FFE08A'
  ctx.fill()
  ctx.stroke()
  ctx.restore()
}
