import type { MealResult } from '../care/rules/nutrition'
import { draw } from '../core/random'
import { now } from '../core/time'
import { density, farRight, inWindow, surface } from './box'
import { isIll } from './health'
import { buddy } from './shared-save'

export type Meal = 'favorite' | 'neutral' | 'dislike' | 'refuse' | 'nausea' | 'sick'

/** All that it can do. */
export type Mode =
  | ('idle' | 'walk' | 'sit' | 'fly')
  | ('dance' | 'spin' | 'nap' | 'balloon' | 'rain' | 'snow')
  | ('sleep' | 'illness')
  | `food-${Meal}`

interface ModeData {
  /** Where it flies. */
  tx?: number
  ty?: number
  /** When it began to spin. */
  t0?: number
  meal?: MealResult
}

/** What the pet does now, and how. */
export const doing = {
  mode: 'idle' as Mode,
  /** When the mode has run out. */
  until: 0,
  /** How fast it walks, in pixels of a sixtieth second, and where to. */
  vx: 0,
  face: 1 as 1 | -1,
  data: {} as ModeData,
}

/** Sleep and illness last until something else begins. */
export const HELD = 9e9

const FLY_SPECIES = ['boo', 'kraxx', 'nyx', 'luni']

export const flies = () => FLY_SPECIES.includes(buddy()?.species ?? '')

/** What an ill pet does in place of what it was meant to do. */
function whenIll(mode: Mode): Mode {
  if (mode === 'food-favorite' || mode === 'food-dislike' || mode === 'food-refuse') return 'food-neutral'
  return mode.startsWith('food-') ? mode : 'illness'
}

/** Somewhere in the upper part of the screen, to fly there. */
export const somewhere = (high: number): Pick<ModeData, 'tx' | 'ty'> => ({
  tx: draw() * farRight(),
  ty: draw() * surface.metrics.h * high,
})

export function setMode(wish: Mode, duration = 0, data: ModeData = {}): void {
  const mode = isIll() && wish !== 'sleep' ? whenIll(wish) : wish
  const held = mode === 'illness' && wish !== mode
  Object.assign(doing, { mode, until: now() + (held ? HELD : duration || 3000), data: held ? {} : data })
  if (mode === 'walk') {
    const pace = (inWindow() ? density() : 1.6) * (buddy()?.stage === 'senior' ? 0.55 : 1)
    doing.face = draw() < 0.5 ? -1 : 1
    doing.vx = doing.face * (0.5 + 0.7 * draw()) * pace
  }
  if (mode === 'fly') Object.assign(doing.data, somewhere(0.55))
}
