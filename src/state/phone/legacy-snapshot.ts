import { isIll } from '../../care/rules/illness'
import { isCount, isPlainMap, type PlainMap } from '../../core/numbers'
import { finishAward, finishDepth, finishSolo } from '../../economy/awards/recovery'
import type { GameState } from '../game-state'
import { saveStore } from '../save-port'

type Finish = (state: GameState, proof: never, time: number) => GameState

/** How a result that was still open is booked; tests bring their own. */
interface Finishers {
  award: Finish
  solo: Finish
  depth: Finish
}

const FINISHERS: Finishers = {
  award: finishAward as Finish,
  solo: finishSolo as Finish,
  depth: (state, proof, time) => finishDepth(state, proof, time).state,
}

const MOST_AWARDS = 15

const fail = (code: string): never => {
  throw new Error(code)
}

/**
 * The server's earlier copy of a save, confirmed while results were still open: books exactly those, and nothing else.
 * The copy itself stays as it is.
 */
export function recoverLegacy(copy: GameState, recovery: unknown, finish = FINISHERS): GameState {
  let state = saveStore.clone(copy)
  if (!isPlainMap(recovery) || !Array.isArray(recovery.awards)) return fail('LEGACY_RESTORE_REVIEW')
  const { awards, solo, depth } = recovery
  if (awards.length > MOST_AWARDS) fail('LEGACY_RESTORE_REVIEW')

  const indexOf = (petId: unknown): number => {
    const index = petId === null ? state.activeIdx : state.pets.findIndex(pet => pet.id === petId)
    return index < 0 ? fail('LEGACY_RESTORE_PET') : index
  }
  /** The result goes to the pet that earned it; who is active stays so. */
  const book = (how: Finish, proof: PlainMap, at: unknown) => {
    const { activeIdx } = state
    const time = Math.max(isCount(at) ? at : 0, state.lastSeen || 0)
    state = how({ ...state, activeIdx: indexOf(proof.petId) }, proof as never, time)
    state.activeIdx = activeIdx
  }

  if (isPlainMap(solo)) book(finish.solo, solo, solo.at)
  if (isPlainMap(depth)) {
    const pet = state.pets.find(({ id }) => id === depth.petId)
    const ending = depth.phase === 'ending'
    if (ending || (pet && !isIll(pet)))
      book(finish.depth, depth, isPlainMap(depth.finish) ? depth.finish.at : undefined)
  }
  const seen = new Set<unknown>()
  for (const award of awards) {
    if (!isPlainMap(award) || seen.has(award.matchId) || !isCount(award.endedAt))
      return fail('LEGACY_RESTORE_REVIEW')
    seen.add(award.matchId)
    book(finish.award, award, award.endedAt)
  }
  return state
}

export const published = { PetRecoverLegacy04: recoverLegacy }
