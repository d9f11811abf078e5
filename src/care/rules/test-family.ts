import { afterEach, beforeEach, vi } from 'vitest'
import { withRandom } from '../../core/random'
import { DAY } from '../../core/time'
import { type ModeId, S, setState } from '../../state/game-state'
import { defaultState } from '../../state/load'
import { setEntered } from '../../state/playing'
import type { PetRecord } from '../../state/records'
import { installFields } from '../../state/test-fields'
import { newPet } from './pet'

installFields()

// Time moves only when a test moves it
beforeEach(() => {
  vi.useFakeTimers()
  setEntered(true)
})
afterEach(() => void vi.useRealTimers())

/** An afternoon in May: no pet's night, no meal time, and no hour in which owls or early birds tire. */
export const NOON = new Date(2026, 4, 12, 15).getTime()

/** Starts a family of grown pets without needs, with a store in memory. The first pet is the active one. */
export function family(mode: ModeId, ...pets: Partial<PetRecord>[]): PetRecord[] {
  const store = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => store.get(key) ?? null,
    setItem: (key: string, value: string) => store.set(key, value),
  })
  vi.setSystemTime(NOON)
  setState(Object.assign(defaultState(), { onboarded: true, mode }))
  S.pets = pets.map((wish, i) => {
    const pet = withRandom(
      () => 0,
      () => newPet('mopsi'),
    )
    const grown = { born: NOON - 10 * DAY, stage: 'adult', form: 'normal', weight: 1000 }
    return Object.assign(pet, grown, { id: `pet-${i}`, role: i ? 'geparkt' : 'haupt' }, wish)
  })
  return S.pets
}

export interface Draws {
  /** The sites of all draws so far. */
  sites: (string | undefined)[]
  run<T>(body: () => T): T
}

/** Answers the draws of each site with a given number, every other draw with `other`. */
export function draws(other: number, bySite: Record<string, number> = {}): Draws {
  const sites: Draws['sites'] = []
  const source = (site?: string) => {
    sites.push(site)
    return bySite[site ?? ''] ?? other
  }
  return { sites, run: body => withRandom(source, body) }
}
