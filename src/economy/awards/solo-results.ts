import { own } from '../../core/numbers'
import { GAMEIMPL, type GameRun, type RoundFacts } from '../../games/run'

/** How a round that one plays alone has ended: plain data, for whoever books it or looks into it later. */
export interface SoloResult {
  localRunId: string
  score: number
  win: boolean | null
  /** Whether there was anything to win or lose. */
  winDefined: boolean
  /** Only for practice: it pays nothing. */
  practice: boolean
  data: RoundFacts
  /** The last picture, in numbers. */
  terminal: Record<string, unknown>
}

/** A round that answers another player's code, with what that player has reached. */
interface CodeContext {
  kind: 'duel' | 'relay'
  opponent?: { s: number } | null
}

const onlyKnown = (facts: object) =>
  Object.fromEntries(Object.entries(facts).filter(([, value]) => value !== undefined))

export const roundFacts = ({ id, data }: GameRun): RoundFacts =>
  onlyKnown(own(GAMEIMPL, id)?.facts?.(data) ?? {})

/** The points that two phones have to reach together. */
export const RELAY_GOAL = 40

/** How a round ends: against another player's score it is not the game that decides. */
export function judgeCode(score: number, win: boolean | null | undefined, code?: CodeContext | null) {
  if (!code?.opponent) return win
  const other = code.opponent.s
  if (code.kind === 'relay') return score + other >= RELAY_GOAL
  return score === other ? null : score > other
}

/** Notes how a round has ended, before it is paid; `win` is what the end was called with. */
export function captureSoloResult(run: GameRun, win?: boolean | null, code?: CodeContext | null): SoloResult {
  const terminal = own(GAMEIMPL, run.id)?.terminal?.(run.data)
  if (!terminal) throw new Error('SOLO_TERMINAL_UNSUPPORTED')
  const outcome = judgeCode(run.score, win, code)
  return {
    localRunId: run.runId ?? '',
    score: run.score,
    win: outcome ?? null,
    winDefined: outcome !== undefined,
    practice: run.id === 'gluehwuermchentakt' && (run.data as { practice: boolean }).practice,
    data: roundFacts(run),
    terminal: onlyKnown(terminal),
  }
}
