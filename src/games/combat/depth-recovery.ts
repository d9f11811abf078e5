import { isIll } from '../../care/rules/illness'
import { harvest, type Loot } from '../../economy/awards/eggs-depths'
import { finishDepth } from '../../economy/awards/recovery'
import { toast } from '../../shell/toasts'
import type { GameState } from '../../state/game-state'
import { saveStore } from '../../state/save-port'
import { checkpoint, complete, isBooked, isCheckpoint, validate } from './depth-checkpoint'
import { lootText } from './depth-pieces'

export interface Recovery {
  /** A copy that has no run under way any more. */
  state: GameState
  /** Half the loot has come home. */
  recovered: boolean
  brought?: Loot
  /** It was booked before. */
  alreadyCompleted?: true
  /** Nobody is there to bring it home. */
  petUnavailable?: true
}

/**
 * Ends a way down that was cut off because the page was closed or the phone went out: a retreat, once. What can't be
 * read brings nothing, and is in nobody's way. Null when nobody was down there.
 */
export function recover(given: GameState, finish = finishDepth): Recovery | null {
  const found: unknown = given._localDepth04
  if (found === undefined) return null
  const state = saveStore.clone(given)
  if (!isCheckpoint(found)) {
    delete state._localDepth04
    return { state, recovered: false }
  }
  const { runId, petId, checkpointAt } = found
  if (isBooked(state, runId)) {
    delete state._localDepth04
    return { state, recovered: false, alreadyCompleted: true }
  }
  const time = Math.max(checkpointAt, state.lastSeen ?? 0)
  const place = state.pets.findIndex(pet => pet?.id === petId)
  if (place < 0 || isIll(state.pets[place])) {
    complete(state, runId, time)
    return { state, recovered: false, petUnavailable: true }
  }
  const { activeIdx } = state
  const finished = finish({ ...state, activeIdx: place }, found, time).state
  finished.activeIdx = activeIdx
  complete(finished, runId, time)
  return { state: finished, recovered: true, brought: harvest(found, false) }
}

/** Tells the player what has come home meanwhile. */
export function tellRecovery({ brought }: Pick<Recovery, 'brought'>): void {
  if (brought?.coins) toast(lootText(brought), 'lantern')
}

export const published = { PetLocalDepth04: { validate, checkpoint, complete, recover } }
