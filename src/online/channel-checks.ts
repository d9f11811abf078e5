import { isShallow } from '../core/checks'
import { isCount, isPlainMap, type PlainMap } from '../core/numbers'
import type { OnlineEvent } from './identity'
import { isRuleVersion, RULE_VERSION } from './rule-version'

/** What the server offers online. */
export interface OnlineConfig extends PlainMap {
  protocol: 1
  ruleVersion: string
  modes: string[]
  quickPlay: { versus: string[]; coop: string[] }
}

/** How a match ended. */
export interface MatchResult extends PlainMap {
  aborted: boolean
  rated: boolean
  reason: string
  winner: number | null
}

const isSeat = (value: unknown): value is number => isCount(value) && value <= 3

/** Rules fit when they are ours; for friends and chat alone any will do. */
const rulesFit = (version: unknown, socialOnly: boolean): boolean =>
  socialOnly ? isRuleVersion(version) : version === RULE_VERSION

const texts = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter(one => typeof one === 'string') : []

/** The server's offer, or null when this game can't take part. */
export function readConfig(answer: PlainMap, socialOnly: boolean): OnlineConfig | null {
  const { protocol, ruleVersion, modes, quickPlay } = answer
  if (protocol !== 1 || !isRuleVersion(ruleVersion) || !rulesFit(ruleVersion, socialOnly)) return null
  const quick = isPlainMap(quickPlay) ? quickPlay : {}
  return {
    ...answer,
    protocol,
    ruleVersion,
    modes: texts(modes),
    quickPlay: { versus: texts(quick.versus), coop: texts(quick.coop) },
  }
}

export const isGreeting = (event: OnlineEvent, socialOnly: boolean): boolean =>
  event.protocol === 1 && typeof event.epoch === 'string' && rulesFit(event.ruleVersion, socialOnly)

export const isRelay = ({ fromSeat, body }: OnlineEvent): boolean =>
  isSeat(fromSeat) && isPlainMap(body) && isShallow(body)

export const isSnapshot = ({ ruleVersion, seat, state }: OnlineEvent): boolean =>
  ruleVersion === RULE_VERSION && isSeat(seat) && Boolean(state)

/** What no phone may ever see: other hands, the deck, the seed of what is to come. */
export const tellsSecrets = (state: unknown): boolean =>
  isPlainMap(state) && (Object.hasOwn(state, 'seed') || Boolean(state.hands) || Boolean(state.deck))

/** The result in the server's record of a match, or null when it doesn't prove that the match is over. */
export function readEnd(answer: PlainMap, matchId: string): MatchResult | null {
  const { match } = answer
  if (!isPlainMap(match) || match.id !== matchId || match.rule_version !== RULE_VERSION) return null
  const { status, result } = match
  if (status !== 'ended' && status !== 'aborted') return null
  if (!isPlainMap(result) || result.ruleVersion !== RULE_VERSION) return null
  const { aborted, rated, reason, winner } = result
  const sound =
    aborted === (status === 'aborted') &&
    typeof rated === 'boolean' &&
    typeof reason === 'string' &&
    reason.length <= 64 &&
    (winner === null || isSeat(winner))
  return sound ? (result as MatchResult) : null
}
