import { draw, rnd } from '../core/random'
import type { Point } from '../world/model/geometry'

/** Something of which there is much in the air; every call draws one picture of it, `dt` seconds later. */
export type Swarm = (ctx: CanvasRenderingContext2D, width: number, height: number, dt: number) => void

const { PI, sin } = Math

export const many = <T>(count: number, make: () => T): T[] => Array.from({ length: count }, make)

interface Drop {
  /** In pixels. */
  x: number
  y: number
  speed: number
  slant: number
  near: boolean
  /** Where it meets the ground; without one it falls through the whole picture. */
  land: Point | null
}

const MOST_SPLASHES = 10
const SPLASH_TIME = 0.55

/** How near and far drops are drawn: the colour, how long and how wide. So long that one picture joins the next. */
const LOOKS = {
  near: ['rgb(222 236 248 / .8)', 22, 2.2],
  far: ['rgb(186 206 228 / .66)', 15, 1.6],
} as const

function drawDrops(ctx: CanvasRenderingContext2D, drops: Drop[], near: boolean): void {
  const [colour, long, wide] = LOOKS[near ? 'near' : 'far']
  ctx.beginPath()
  for (const drop of drops) {
    if (drop.near !== near) continue
    ctx.moveTo(drop.x, drop.y)
    ctx.lineTo(drop.x + 3 - 5 * drop.slant, drop.y - long)
  }
  ctx.strokeStyle = colour
  ctx.lineWidth = wide
  ctx.stroke()
}

/** Rain that meets the free ground and splashes there. */
export function rain(count: number, groundPoint: () => Point | null): Swarm {
  const splashes: { x: number; y: number; life: number }[] = []
  const fall = (drop: Drop, width: number) => {
    drop.land = groundPoint()
    drop.x = drop.land?.x ?? rnd(0, width)
  }
  let drops: Drop[] | null = null
  return (ctx, width, height, dt) => {
    drops ??= many(count, () => {
      const drop: Drop = {
        ...{ x: 0, y: 0, speed: rnd(0.6, 1.08), slant: rnd(-0.3, 0.3), near: draw() < 0.5, land: null },
      }
      fall(drop, width)
      drop.y = rnd(-0.05 * height, drop.land?.y ?? height)
      return drop
    })
    for (const drop of drops) {
      drop.y += drop.speed * height * dt
      const end = drop.land?.y ?? height
      if (drop.y < end) continue
      if (drop.land && splashes.length < MOST_SPLASHES) splashes.push({ ...drop.land, life: 1 })
      drop.y = -0.05 * height + Math.min(drop.y - end, 0.05 * height)
      fall(drop, width)
    }
    ctx.lineCap = 'round'
    drawDrops(ctx, drops, false)
    drawDrops(ctx, drops, true)
    ctx.lineWidth = 1.6
    for (const [i, splash] of [...splashes.entries()].reverse()) {
      splash.life -= dt / SPLASH_TIME
      if (splash.life <= 0) {
        splashes.splice(i, 1)
        continue
      }
      const t = 1 - splash.life
      ctx.strokeStyle = `rgb(228 242 250 / ${(0.75 * splash.life).toFixed(2)})`
      ctx.beginPath()
      ctx.ellipse(splash.x, splash.y, 1 + 8 * t, 1 + 3 * t, 0, 0, 2 * PI)
      ctx.stroke()
    }
  }
}

/** Flakes that sway as they fall; `pace` is how many times a second an average one crosses the picture. */
export function flakes(count: number, [small, large]: [number, number], pace: number): Swarm {
  const all = many(count, () => ({
    ...{ x: draw(), y: draw(), speed: pace * rnd(0.7, 1.3), phase: rnd(0, 2 * PI), r: rnd(small, large) },
  }))
  return (ctx, width, height, dt) => {
    // All in one stroke of the brush: each further one costs as much again
    ctx.beginPath()
    for (const one of all) {
      one.y += one.speed * dt
      one.phase += 1.2 * dt
      if (one.y > 1.02) Object.assign(one, { x: draw(), y: -0.03 })
      const [x, y] = [(one.x + 0.012 * sin(one.phase)) * width, one.y * height]
      ctx.moveTo(x + one.r, y)
      ctx.arc(x, y, one.r, 0, 2 * PI)
    }
    ctx.fillStyle = 'rgb(252 252 250 / .9)'
    ctx.fill()
  }
}
