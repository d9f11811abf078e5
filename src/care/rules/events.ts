/*
 * Gives the rules one channel to report what happened without knowing who listens. A rule calls
 * tell with an event, listeners join through tell.on, and `what` decides which other fields an
 * event carries.
 */
import { event } from '../../core/seams'
import type { MemorialEntry, PetRecord, Stage } from '../../state/records'

/** What the rules of life tell the world: the home screen answers with sounds, notices and pictures. */
export type LifeEvent =
  | { what: 'balance' }
  | { what: 'tokens'; count: number }
  | { what: 'bond-level'; pet: PetRecord; level: number; reward: number }
  | { what: 'battle-level'; pet: PetRecord }
  | { what: 'achievements' }
  | { what: 'sick'; pet: PetRecord }
  | { what: 'dropping'; pet: PetRecord }
  | { what: 'call-began'; pet: PetRecord }
  | { what: 'call-changed'; pet: PetRecord }
  | { what: 'care-mistake'; pet: PetRecord }
  | { what: 'shadow-came'; pet: PetRecord }
  | { what: 'shadow-waits' }
  | { what: 'shadow-left' }
  | { what: 'rescued'; pet: PetRecord }
  | { what: 'recovered'; pet: PetRecord }
  | { what: 'old'; pet: PetRecord }
  | { what: 'last-cuddle'; pet: PetRecord }
  | { what: 'died'; pet: PetRecord; entry: MemorialEntry }
  | { what: 'stage'; pet: PetRecord; stage: Stage }
  | { what: 'asleep'; pet: PetRecord }
  | { what: 'awake'; pet: PetRecord; natural: boolean; grumpy: boolean }
  | { what: 'too-tired-to-wake'; pet: PetRecord }
  | { what: 'family-full' }
  | { what: 'away' }
  | { what: 'nest-changes'; why: 'select' | 'pause' | 'commit' }

/**
 * The moment of telling differs: 'nest-changes' goes out before the change and even if that fails,
 * while 'awake' follows the reset of the sleep fields, so `natural` and `grumpy` have to travel
 * with it.
 */
export const tell = event<(event: LifeEvent) => void>()
