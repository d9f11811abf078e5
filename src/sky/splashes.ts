import { rnd } from '../core/random'
import type { Point } from '../world/model/geometry'

/** One picture of the drops that meet the ground, `dt` seconds later. */
export type Splashes = (ctx: CanvasRenderingContext2D, dt: number) => void

const MOST = 10
const LASTS = 0.55
/** For so much of its time a splash is still a drop. */
const FALLS = 0.16

/** Drops come down on free ground: the end of their way, and the ring that it leaves. */
export function splashing(perSecond: number, groundPoint: () => Point | null): Splashes {
  const all: { x: number; y: number; age: number }[] = []
  let due = 0
  return (ctx, dt) => {
    due += perSecond * dt * rnd(0.4, 1.6)
    for (; due >= 1; due--) {
      const point = all.length < MOST && groundPoint()
      if (point) all.push({ ...point, age: rnd(-0.05, 0) })
    }
    ctx.lineCap = 'round'
    for (const [i, splash] of [...all.entries()].reverse()) {
      splash.age += dt / LASTS
      const { x, y, age } = splash
      if (age >= 1) {
        all.splice(i, 1)
        continue
      }
      ctx.beginPath()
      if (age < FALLS) {
        ctx.moveTo(x - 2.4, y - 24)
        ctx.lineTo(x, y)
        ctx.lineWidth = 2
      } else {
        ctx.ellipse(x, y, 1 + 9 * age, 1 + 3.2 * age, 0, 0, 2 * Math.PI)
        ctx.lineWidth = 1.6
      }
      ctx.strokeStyle = `rgb(228 242 250 / ${(0.8 * (1 - age)).toFixed(2)})`
      ctx.stroke()
    }
  }
}
