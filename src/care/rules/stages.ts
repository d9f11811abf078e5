import { STAGEP } from '../../art/stages'
import { DAY, HOUR, now } from '../../core/time'
import { count } from '../../state/counters'
import { S } from '../../state/game-state'
import type { Form, PetRecord, Stage } from '../../state/records'

export const STAGES: [Stage, number][] = [
  ['senior', 330 * DAY],
  ['mature', 240 * DAY],
  ['adult', 5 * DAY],
  ['teen', 5 * HOUR],
  ['kid', HOUR],
]

/** The stage of life that belongs to the pet's age. */
export function stageFor(pet: Pick<PetRecord, 'born'>): Stage {
  const age = now() - pet.born
  return STAGES.find(([, from]) => age >= from)?.[0] ?? 'baby'
}

const formFor = (mistakes: number): Form => (mistakes <= 1 ? 'shiny' : mistakes <= 5 ? 'normal' : 'grumpy')

const LIFE = Object.keys(STAGEP)

/**
 * Moves the pet on to the stage of its age; true when it has changed. How it was cared for shows from then on. A clock
 * that was set back makes no pet younger.
 */
export function growUp(pet: PetRecord): boolean {
  const stage = stageFor(pet)
  if (LIFE.indexOf(stage) <= LIFE.indexOf(pet.stage)) return false
  pet.stage = stage
  if (stage === 'adult' || stage === 'mature' || stage === 'senior') pet.form ??= formFor(pet.mistakes)
  if (stage === 'adult' && !pet.wasAdult) {
    pet.wasAdult = true
    count(S, 'adults')
    if (pet.form === 'shiny') count(S, 'shinies')
  }
  return true
}
