import { PET_NAME_LENGTH } from '../care/rules/pet'
import type { GameId } from '../games/catalogue'
import type { FriendRound, RoundKind } from '../games/code-offer'
import { isMode } from '../state/difficulty'
import { dec, enc, type Spec } from './codec'

const ROUND = [
  { k: 'seed', t: 'u' },
  { k: 's', t: 'u' },
  { k: 'n', t: 's' },
] as const satisfies Spec

/** How the code of each kind begins, what it tells, and the game that is played. */
export const ROUNDS: Record<RoundKind, { prefix: string; spec: Spec; game: GameId }> = {
  duel: { prefix: 'PETDUEL.', spec: [...ROUND, { k: 'm', t: 's' }], game: 'fruit' },
  relay: { prefix: 'PETKOOP.', spec: ROUND, game: 'memory' },
}

const LAST_SEED = 2 ** 32 - 1
const BEST_SCORE = 1_000_000

export const writeRound = (kind: RoundKind, round: FriendRound): string =>
  ROUNDS[kind].prefix + enc(ROUNDS[kind].spec.map(({ k, t }) => ({ t, v: round[k as keyof FriendRound] })))

/** Reads the code of a round; nothing when it is none, or tells of one that can't be. */
export function readRound(kind: RoundKind, text: string): FriendRound | null {
  const { prefix, spec } = ROUNDS[kind]
  const code = text.trim()
  if (!code.startsWith(prefix)) return null
  try {
    const round = dec(code.slice(prefix.length), spec) as unknown as FriendRound
    const { seed, s, n, m } = round
    const isSound =
      seed <= LAST_SEED &&
      s <= BEST_SCORE &&
      n.length >= 1 &&
      n.length <= PET_NAME_LENGTH &&
      (kind === 'relay' || isMode(m))
    return isSound ? round : null
  } catch {
    return null
  }
}
