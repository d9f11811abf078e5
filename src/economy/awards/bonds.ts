import { SPECIES } from '../../art/species'
import { indexState } from '../../care/rules/pet-index'
import { writeDown } from '../../garden/diary'
import type { GameState } from '../../state/game-state'

/** A bond has reached a new level; the diary tells of it. */
export interface BondNote {
  name: string
  level: number
}

/** Lets rules reward a state that nobody looks at, and answers whose bond has grown to a new level. */
export function rewardUnseen(state: GameState, rules: () => void): BondNote[] {
  const levels = state.pets.map(pet => pet.bondLvl)
  rules()
  indexState(state, SPECIES)
  return state.pets.flatMap(({ name, bondLvl: level }, i) => (level > levels[i] ? [{ name, level }] : []))
}

export const writeNote = (state: GameState, { name, level }: BondNote, time: number): void =>
  writeDown(state, 'lvl', { n: name, l: level }, time)
