import { ic } from '../../art/icons/interface'
import { $ } from '../../core/dom'
import { pick, rnd } from '../../core/random'
import { now } from '../../core/time'
import { moment } from '../../shell/moment'
import { floaty } from '../../shell/particles'
import { petPoint, type SceneData } from './scenes'

/** A share of a box, or the two between which it is drawn by lot. */
export type Share = number | readonly [from: number, to: number]

const share = (at: Share) => (typeof at === 'number' ? at : rnd(...at))

/** An icon by its name, or a plain character. */
const drawn = (name: string) => (name.length > 1 ? ic(name, 'fxic') : name)

/** A little sign rises from a place on the pet; of several names one is drawn by lot. */
export function sign(names: readonly string[], x: Share, y: Share): void {
  const at = petPoint(share(x), share(y))
  floaty(drawn(pick(names)), at.x, at.y)
}

/** Does something again and again until the scene ends. */
export function every(data: SceneData, ms: number, step: () => void): void {
  data.timers.push(window.setInterval(() => document.hidden || step(), ms))
}

/** Once, unless the scene ends before. */
export function after(data: SceneData, ms: number, step: () => void): void {
  data.timers.push(window.setTimeout(step, ms))
}

/** The pet looks at a place of the scene, and for a while on. */
export function lookAt(fx: number, fy: number, ms = 0): void {
  const box = $('#stage')?.getBoundingClientRect()
  if (box) moment.lastTouch = { x: box.left + fx * box.width, y: box.top + fy * box.height, t: now() + ms }
}
