import { $ } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { clamp, numberOr } from '../core/numbers'
import { now } from '../core/time'
import { sideways } from '../shell/layout'
import { scr } from '../shell/ui'

/** How far each layer of the scene goes along when the phone is tilted: what is far moves least. */
const LAYERS = [
  ['land', 1],
  ['garden', 1],
  ['glowfx', 1],
  ['wildlife', 1],
  ['skybody', 1],
  ['stars', 0.35],
  ['decor', 2.4],
  ['fgart', 1.8],
] as const

const ON_THE_LAND: readonly string[] = ['land', 'garden', 'glowfx', 'wildlife']

const GAP = 80
const EASE = 0.07
const STILL = 0.05

/** In pixels: where the scene is, and where the tilt wants it. */
const tilt = { x: 0, y: 0, toX: 0, toY: 0, moves: false, at: 0 }

/** The land has no spare rim: on the side that it leaves, it stretches a little. */
const stretched = (by: number, size: number) => 1 + (2 * Math.abs(by)) / Math.max(1, size)

function ease(): void {
  tilt.x += (tilt.toX - tilt.x) * EASE
  tilt.y += (tilt.toY - tilt.y) * EASE
  const { clientWidth = 1, clientHeight = 1 } = $('#stage') ?? {}
  const scale = `${stretched(tilt.x, clientWidth).toFixed(4)} ${stretched(tilt.y, clientHeight).toFixed(4)}`
  for (const [id, share] of LAYERS) {
    const layer = document.getElementById(id)
    if (!layer?.firstChild) continue
    layer.style.translate = `${(tilt.x * share).toFixed(2)}px ${(tilt.y * share).toFixed(2)}px`
    if (ON_THE_LAND.includes(id)) layer.style.scale = scale
  }
  tilt.moves = Math.max(Math.abs(tilt.toX - tilt.x), Math.abs(tilt.toY - tilt.y)) > STILL
  if (tilt.moves) requestAnimationFrame(ease)
}

/** Takes the angles of a tilted phone over, in degrees: sideways, and from front to back. */
export function leanScene(aside: unknown, front: unknown): void {
  const across = clamp(-0.3 * numberOr(aside, 0), -11, 11)
  const along = clamp(-0.14 * (numberOr(front, 45) - 45), -8, 8)
  const lying = sideways()
  ;[tilt.toX, tilt.toY] = lying ? [along, across] : [across, along]
  if (tilt.moves) return
  tilt.moves = true
  requestAnimationFrame(ease)
}

export function install(): void {
  addEventListener(
    'deviceorientation',
    ({ gamma, beta }) => {
      if (gamma === null || document.hidden || scr !== 'home' || wantsLessMotion()) return
      if (now() - tilt.at < GAP) return
      tilt.at = now()
      leanScene(gamma, beta)
    },
    { passive: true },
  )
}
