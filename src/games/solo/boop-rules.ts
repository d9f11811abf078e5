import { SPECIES_IDS } from '../../art/species'
import { draw, pick, rnd } from '../../core/random'

export interface BoopSlot {
  st: 'empty' | 'up'
  /** When it drops again, by the clock. */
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
  ...{ timeLeft: ROUND, spawn: 0.5, speed },
  slots: Array.from({ length: HOLES }, () => ({
    ...{ st: 'empty', until: 0, sp: '', sleep: false, gold: false },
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

/** Plays `dt` seconds; answers who rose and who sank, by their holes, or null when the time is up. */
export function playParade(parade: BoopParade, dt: number, clock: number) {
  const { slots, speed } = parade
  parade.timeLeft -= dt
  if (parade.timeLeft <= 0) return null
  let risen: number | undefined
  parade.spawn -= dt
  if (parade.spawn <= 0) {
    parade.spawn = rnd(0.5, 0.85) / speed
    const empty = slots.flatMap(({ st }, i) => (st === 'empty' ? [i] : []))
    if (empty.length) {
      risen = pick(empty)
      rise(slots[risen], speed, clock)
    }
  }
  const sunk = slots.flatMap(({ st, until }, i) => (st === 'up' && until < clock ? [i] : []))
  for (const i of sunk) slots[i].st = 'empty'
  return { risen, sunk }
}

/** What a boop brings: who sleeps costs points. It sends the pet down; 0 when nobody was there. */
export function boopPoints({ slots }: BoopParade, index: number): number {
  const slot = slots[index]
  if (slot?.st !== 'up') return 0
  slot.st = 'empty'
  return slot.sleep ? -2 : slot.gold ? 3 : 1
}

export const scoreAfter = (score: number, points: number) => Math.max(0, score + points)
