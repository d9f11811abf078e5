import { $ } from '../core/dom'
import { clamp } from '../core/numbers'
import { box, density, groundY } from './box'

const { abs, max, min, round, sqrt } = Math

/** A damped spring on its way to `to`. */
function spring(stiff: number, damp: number) {
  const own = {
    at: 0,
    v: 0,
    step(to: number, dt: number): number {
      own.v += (stiff * (to - own.at) - damp * own.v) * dt
      own.at += own.v * dt
      return own.at
    },
  }
  return own
}

const squash = spring(230, 13)
const lean = spring(70, 5)

const last = { x: 0, y: 0, up: -1, peak: 0, pose: '' }

/** A finger has touched the pet: it gives way a little. */
export function poke(strength = 1.6): void {
  squash.v += strength
}

/** Nothing of it swings any more. */
export const isStill = () => abs(squash.v) + abs(lean.v) < 0.05 && last.pose === ''

function shade(up: number): void {
  const ground = $('#shade')
  if (!ground || up === last.up || (up && abs(up - last.up) < 3)) return
  last.up = up
  Object.assign(ground.style, {
    transform: `translateY(${up}px) scale(${1 - min(0.45, up / 500)})`,
    opacity: String(1 - min(0.75, up / 260)),
  })
}

/** The pet has weight: long while it hangs or falls, swinging after the finger, flat when it lands. */
export function feelWeight(carried: boolean, lift: number, dt: number): void {
  const ratio = density()
  const up = round((groundY() - box.y) / ratio - 0.7 * lift)
  const [vx, vy] = dt ? [(box.x - last.x) / dt / ratio, (box.y - last.y) / dt / ratio] : [0, 0]
  last.peak = max(last.peak, up)
  if (!carried && last.peak > 1 && up <= 0.06 * last.peak) {
    squash.v += min(4.5, 0.4 * sqrt(last.peak))
    last.peak = 0
  }
  const flat = clamp(squash.step(carried ? -0.07 : -min(0.12, abs(vy) / 7000), dt), -0.14, 0.16)
  const swing = lean.step(carried ? clamp(vx / 30, -22, 22) : 0, dt)
  const still = abs(flat) + abs(swing) < 0.004
  const pose = still
    ? ''
    : `translateY(-90px) rotate(${swing.toFixed(1)}deg) translateY(90px) scale(${(1 + 0.6 * flat).toFixed(3)}, ${(1 - flat).toFixed(3)})`
  if (pose !== last.pose) $('#buddy')!.style.transform = pose
  shade(max(0, up))
  Object.assign(last, { x: box.x, y: box.y, pose })
}
