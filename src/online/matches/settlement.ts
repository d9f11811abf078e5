import { isCount, isPlainMap, own } from '../../core/numbers'
import { matchKey } from '../../economy/awards/matches'
import type { GameState } from '../../state/game-state'
import { load } from '../../state/load'
import { gameHeld, isHolding } from '../../state/phone/hold'
import { LocalSession } from '../../state/phone/save-session'
import { gameReleased } from '../../state/playing'
import { need, OnlineFailure } from '../identity'
import type { MatchSnapshot } from './links'
import type { Settling } from './manager'
import { PetHandsetMultiplayer, settleMatch } from './matches'
import { localAwards } from './proofs'

/** What both sides stand by, as far as the ledger names a match by it. */
interface Agreed {
  game?: unknown
  matchId?: string
  receipt?: string
  resultHash?: unknown
}

/** Without an answer the server is asked again after so many milliseconds. */
const AGAIN = 2000

/** The server has given no answer at all. */
const hasNoAnswer = (error: unknown) =>
  error instanceof OnlineFailure && (error.status === 0 || error.message === 'REQUEST_TIMEOUT')

const SEATS = { legacy: 2, room007: 4 }
type Family = keyof typeof SEATS

const isRanked = ({ execution, mode, state }: MatchSnapshot, family: Family) =>
  family === 'legacy' &&
  execution === 'ranked-arena-04-v1' &&
  mode === 'arena' &&
  state.relay?.family === 'ranked04'

/** The ledger's name for a match, when the server's result fits the one that was played here. */
function keyOf({ binding, result, original }: Settling): string {
  const { relayResult } = result
  const family = (isPlainMap(relayResult) ? relayResult.family : '') as Family
  const { matchId, mode, seat, state } = binding
  const agreed: Agreed = original
  const fits =
    Object.hasOwn(SEATS, family) &&
    (state.relay?.family === family || isRanked(binding, family)) &&
    agreed.game === mode &&
    isCount(seat) &&
    seat < SEATS[family] &&
    (family === 'legacy' || String(agreed.receipt).startsWith(`${matchId}:`))
  need(fits, 'MATCH_AWARD_BINDING')
  return matchKey({ family, seat, original: agreed })
}

/** Whether the reward for exactly this result is in the stored save. */
function isPaid({ tx }: GameState, key: string, { resultHash }: Agreed): boolean {
  const entry = own(tx.matches, key)
  return isPlainMap(entry) ? entry.hash === resultHash : Number.isFinite(entry) && Number(entry) > 0
}

interface Surroundings {
  session(): Pick<LocalSession, 'active' | 'current'> | null
  /** Whether this match is still played at this phone. */
  valid(binding: MatchSnapshot): boolean
  /** Fetches what the server has credited. */
  recover(): Promise<unknown>
  /** How often the game was held so far: the player looked at another app, or a write had to be tried again. */
  holds(): number
  /** Done as soon as nothing holds the game. */
  whenReleased(): Promise<void>
}

interface Settled {
  saved: true
  cloudConfirmed: false
  matchId: string
}

/** Shows the result of a match as soon as its reward is safe in the save, and not before. */
export class MatchAwards {
  private readonly around: Surroundings

  constructor(around: Surroundings) {
    this.around = around
  }

  /**
   * Whoever was away meanwhile, so that nothing could be fetched or stored, gets the result on return; whose line was
   * gone, as soon as it is back.
   */
  async settle(settling: Settling): Promise<Settled> {
    const { holds, whenReleased } = this.around
    for (;;) {
      await whenReleased()
      const before = holds()
      try {
        return await this.settleNow(settling)
      } catch (error) {
        if (hasNoAnswer(error)) await new Promise(done => setTimeout(done, AGAIN))
        else if (holds() === before) throw error
      }
    }
  }

  private async settleNow(settling: Settling): Promise<Settled> {
    const { binding, original, beforeApply, apply } = settling
    const { session, valid, recover } = this.around
    const save = session()
    const check = () => need(valid(binding) && save?.active && session() === save, 'MATCH_PROFILE_CHANGED')
    check()
    const key = keyOf(settling)
    await beforeApply?.()
    check()
    const stored = async () => {
      await recover()
      check()
      const state = load(save!.current().raw)
      return state && isPaid(state, key, original) ? state : null
    }
    // Who was fetching rewards already may have asked before this one was there
    const state = (await stored()) ?? (await stored())
    need(state, 'MATCH_AWARD_PENDING')
    const receipts = Object.values(state._localAwards04 ?? {})
    apply(receipts.find(({ matchId }) => matchId === binding.matchId) ?? null)
    return { saved: true, cloudConfirmed: false, matchId: binding.matchId }
  }
}

let holds = 0
let waiting: (() => void)[] = []

const PetMatchAwards = new MatchAwards({
  session: () => LocalSession.installed,
  valid: ({ matchId }) =>
    PetHandsetMultiplayer.current() && PetHandsetMultiplayer.binding?.matchId === matchId,
  recover: () => localAwards.recover(),
  holds: () => holds,
  whenReleased: () =>
    new Promise(done => {
      if (isHolding()) waiting.push(done)
      else done()
    }),
})

export const published = { PetMatchAwardsClass: MatchAwards, PetMatchAwards }

export function install(): void {
  settleMatch.fill(settling => PetMatchAwards.settle(settling))
  gameHeld.on(() => holds++)
  gameReleased.on(() => {
    const all = waiting
    waiting = []
    for (const done of all) done()
  })
}
