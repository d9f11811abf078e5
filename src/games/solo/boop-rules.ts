import { SPECIES_IDS } from '../../art/species'
import { draw, pick, rnd } from '../../core/random'

export interface BoopSlot {
  st: 'empty' | 'up'
  /** When it drops again, in milliseconds of the round. */
  until: number
  sp: string
  sleep: boolean
  gold: boolean
}

export interface BoopParade {
  timeLeft: number
  spawn: number
  speed: number
  slots: BoopSlot[]
}

const ROUND = 45
const HOLES = 9

export const newParade = (speed: number): BoopParade => ({
  timeLeft: ROUND,
  spawn: 0.5,
  speed,
  slots: Array.from({ length: HOLES }, () => ({
    st: 'empty',
    until: 0,
    sp: '',
    sleep: false,
    gold: false,
  })),
})

/** The order of the draws makes the round. */
function rise(slot: BoopSlot, speed: number, clock: number): void {
  slot.st = 'up'
  slot.sleep = draw() < 0.3
  slot.gold = !slot.sleep && draw() < 0.1
  slot.sp = pick(SPECIES_IDS)
  slot.until = clock + rnd(750, 1150) / speed
}

/** Plays `dt` seconds, up to the time `clock`; false when the round is over. */
export function playParade(parade: BoopParade, dt: number, clock: number): boolean {
  const { slots, speed } = parade
  parade.timeLeft -= dt
  if (parade.timeLeft <= 0) return false
  parade.spawn -= dt
  if (parade.spawn <= 0) {
    parade.spawn = rnd(0.5, 0.85) / speed
    const empty = slots.filter(({ st }) => st === 'empty')
    if (empty.length) rise(pick(empty), speed, clock)
  }
  for (const slot of slots) if (slot.until < clock) slot.st = 'empty'
  return true
}

/** Milliseconds that the round has lasted. */
export const clockOf = ({ timeLeft }: BoopParade) => 1000 * (ROUND - timeLeft)

/** What a boop brings: who sleeps costs points. */
export const pointsOf = ({ sleep, gold }: BoopSlot) => (sleep ? -2 : gold ? 3 : 1)

/** Sends a pet down and answers what it brings; 0 when nobody was there. */
export function boopPoints({ slots }: BoopParade, index: number): number {
  const slot = slots[index]
  if (slot?.st !== 'up') return 0
  slot.st = 'empty'
  return pointsOf(slot)
}

export const scoreAfter = (score: number, points: number) => Math.max(0, score + points)
