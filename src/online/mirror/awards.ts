/*
 * Pays rewards into the open save and waits until the write has gone to the server. settle pays
 * one match that has just ended; recover works through rewards left open, one per round, and asks
 * again after each. Since the profile may change during an await, both check afterwards that the
 * same save is still open. For guests the open rewards come from a stored proof instead of a
 * request.
 */
import { isIll } from '../../care/rules/illness'
import { isPlainMap, type PlainMap } from '../../core/numbers'
import type {
  DepthProof,
  finishAward,
  finishDepth,
  finishSolo,
  MatchAward,
} from '../../economy/awards/recovery'
import type { GameState } from '../../state/game-state'
import { need } from '../identity'
import type { MirrorStore, SingleSaveSync } from './journal'
import { syncProjection } from './journal'
import type { GuestCheckpoint } from './resume'

type Save = Pick<SingleSaveSync, 'active' | 'binding' | 'current' | 'digest' | 'flush' | 'withCause'>

interface Surroundings {
  store: Pick<MirrorStore, 'write'>
  /** The save that is open now. */
  session(): Save | null
  /** Whether it still belongs to who is online. */
  validProfile(binding: Save['binding']): boolean
  request(method: string, path: string): Promise<PlainMap>
  guestProof(): (GuestCheckpoint & { followUp?: PlainMap }) | null
  finish: typeof finishAward
  finishSolo: typeof finishSolo
  finishDepth: typeof finishDepth
  clock(): number
}

/** A reward that was cut off, with what it is called and how it is finished. */
interface Open {
  /**
   * Tells rewards apart within one run of recover; solo and depth runs have a prefix, so their ids
   * can't be taken for a match.
   */
  key: string
  stale: string
  unsaved: string
  finish(state: GameState, time: number): { state: GameState; cause: PlainMap }
}

interface Settling {
  matchId: string
  isPaid(state: PlainMap): boolean
  beforeApply?(): unknown
  apply(): unknown
}

const MOST_AWARDS = 16

/** Rewards of a save that the server has a copy of: it counts a match as paid when it has seen the write. */
export class MirroredAwards {
  /**
   * The payment under way, or null; it is shared by callers that come meanwhile.
   */
  private running: Promise<{ saved: true; cloudConfirmed: true; matchId: string }> | null = null
  private readonly around: Surroundings

  constructor(around: Surroundings) {
    this.around = around
  }

  private checkFor(save: Save): () => void {
    const { session, validProfile } = this.around
    return () =>
      need(session() === save && save.active && validProfile(save.binding), 'MATCH_PROFILE_CHANGED')
  }

  /** Pays a match on this phone, and is done when the server knows. */
  settle(save: Save, settling: Settling) {
    // A call during a payment gets the promise of that payment, whichever match it names; matchId
    // in the answer tells which one was paid. It is released after a failure too.
    this.running ??= this.pay(save, settling).finally(() => {
      this.running = null
    })
    return this.running
  }

  private async pay(save: Save, { matchId, isPaid, beforeApply, apply }: Settling) {
    const check = this.checkFor(save)
    await save.flush()
    check()
    await beforeApply?.()
    check()
    // A match that is already paid isn't applied again, so settling it twice comes down to sending
    // what still waits.
    if (!isPaid(save.current().state)) {
      // The result of apply is thrown away and the state is looked at right after, so apply has to
      // write before it returns.
      save.withCause({ action: 'match-award', matchId }, () => void apply())
      need(isPaid(save.current().state), 'MATCH_LOCAL_SAVE')
    }
    await save.flush()
    check()
    return { saved: true, cloudConfirmed: true, matchId } as const
  }

  /** Finishes what is still open, one after another; answers how many there were. */
  async recover(save: Save): Promise<number> {
    const check = this.checkFor(save)
    // Keys paid in this run. If 'm' is paid and then offered again, the run ends with
    // MATCH_RECOVERY_STALE instead of going round forever.
    const done = new Set<string>()
    for (;;) {
      check()
      // The last payment must be with the server before it is asked what is open, or it would
      // offer the same reward again.
      await save.flush()
      check()
      const isGuest = save.binding.playerId === null
      const answer = isGuest
        ? this.guestAnswer(save)
        : await this.around.request('GET', '/v1/online/save/awards')
      check()
      const { playerId, awards } = answer
      // An answer for another player would pay that player's rewards into this save.
      const isOurs =
        playerId === save.binding.playerId && Array.isArray(awards) && awards.length <= MOST_AWARDS
      need(isOurs, 'MATCH_RECOVERY_BINDING')
      const next = this.nextOf(answer)
      if (!next) return done.size
      need(!done.has(next.key), next.stale)
      done.add(next.key)
      this.write(save, next)
    }
  }

  private guestAnswer(save: Save): PlainMap {
    const proof = this.around.guestProof()
    // The proof counts for exactly the state it was made from; after a later change to the shared
    // state the hashes differ.
    const isBound = proof?.stateHash === save.digest(syncProjection(save.current().state))
    need(proof && isBound, 'SOLO_RECOVERY_BINDING')
    const { event, solo, depth }: PlainMap = proof.followUp ?? {}
    // `isOne` says whether the phase must be in the list or must not. A solo run is open in
    // 'ending' alone, a depth run in each phase but 'complete' and 'discarded'.
    const isOpen = (run: unknown, phases: string[], isOne: boolean) =>
      event === 'handset-context' && isPlainMap(run) && phases.includes(String(run.phase)) === isOne
    return {
      playerId: null,
      awards: [],
      ...(isOpen(solo, ['ending'], true) && { solo }),
      ...(isOpen(depth, ['complete', 'discarded'], false) && { depth }),
    }
  }

  private nextOf({ solo, depth, awards }: PlainMap): Open | null {
    const { finish, finishSolo: endSolo, finishDepth: endDepth } = this.around
    // A solo run goes first, then a depth run, then the first match of the list. What is left
    // turns up in the next round.
    if (isPlainMap(solo)) {
      const { game, runId, result } = solo
      return {
        key: `solo:${runId}`,
        stale: 'SOLO_RECOVERY_STALE',
        unsaved: 'SOLO_LOCAL_SAVE',
        finish: (state, time) => ({
          state: endSolo(state, solo as never, time),
          cause: { action: 'solo-award', game, runId, result },
        }),
      }
    }
    if (isPlainMap(depth)) {
      const { runId, phase, petId } = depth
      return {
        key: `depth:${runId}`,
        stale: 'DEPTH_RECOVERY_STALE',
        unsaved: 'DEPTH_LOCAL_SAVE',
        finish(state, time) {
          const pet = state.pets.find(({ id }) => id === petId)
          // A run that hasn't reached its ending is lost if its pet is gone or ill. The state
          // stays as it is, but the discard is still written with its cause.
          const isLost = phase !== 'ending' && (!pet || isIll(pet))
          if (isLost) return { state, cause: { action: 'depth-discard', runId } }
          return endDepth(state, depth as unknown as DepthProof, time)
        },
      }
    }
    const [award] = awards as MatchAward[]
    if (!award) return null
    const { matchId } = award
    return {
      key: matchId,
      stale: 'MATCH_RECOVERY_STALE',
      unsaved: 'MATCH_LOCAL_SAVE',
      finish: (state, time) => ({
        state: finish(state, award, time),
        cause: { action: 'match-award', matchId },
      }),
    }
  }

  private write(save: Save, { finish, unsaved }: Open): void {
    const { record, state } = save.current()
    const stored = state as unknown as GameState
    // Time doesn't run backwards for the save: with the clock at 100 and lastSeen at 120, the
    // reward is finished at 120.
    const { state: next, cause } = finish(stored, Math.max(this.around.clock(), stored.lastSeen ?? 0))
    // Numbered one above the record that the new state was built on.
    next.extSeq = record.revision + 1
    need(this.around.store.write(next as never, record, cause), unsaved)
  }
}
