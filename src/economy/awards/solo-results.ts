import { own } from '../../core/numbers'
import type { GameRun } from '../../games/run'
import type { BoopParade } from '../../games/solo/boop-rules'
import type { BubbleHopper } from '../../games/solo/bubble-hopper'
import type { ClimbRun } from '../../games/solo/climb'
import type { FireflyBeat } from '../../games/solo/firefly-beat'
import type { FruitRain } from '../../games/solo/fruit-rain'
import type { Look } from '../../games/solo/look-rules'
import type { Melody } from '../../games/solo/melody'
import type { PairFinder } from '../../games/solo/pair-finder'
import type { Patches } from '../../games/solo/patches-rules'
import type { Route } from '../../games/solo/route'
import type { SnakeState } from '../../games/solo/snake-rules'

/** What of a round its reward depends on, besides the score. */
export interface RoundFacts {
  perfect?: boolean
  collectsRemaining?: number
  errors?: number
  hits?: number
  total?: number
  landings?: number
  goldCount?: number
}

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
export interface CodeContext {
  kind: 'duel' | 'relay'
  opponent?: { s: number } | null
}

interface Ending {
  counts?(data: never): RoundFacts
  terminal(data: never): SoloResult['terminal']
}

const ENDINGS: Readonly<Record<string, Ending>> = {
  fruit: { terminal: ({ timeLeft, lives, t }: FruitRain) => ({ timeLeft, lives, elapsed: t }) },
  bubble: {
    terminal: ({ y, gap, pillars }: BubbleHopper) => ({
      y,
      gap,
      columns: pillars.map(({ x, gy }) => ({ x, gy })),
    }),
  },
  memory: {
    counts: ({ perfect }: PairFinder) => ({ perfect }),
    terminal: ({ pairs, cards, found, moves, maxMoves, open, lock }: PairFinder) => ({
      pairs,
      count: cards.length,
      done: cards.filter(card => card.done).length,
      found,
      moves,
      maxMoves,
      open: open.length,
      locked: lock,
    }),
  },
  simon: {
    terminal: ({ phase, seq, inp, allowMistake }: Melody) => ({
      phase,
      length: seq.length,
      inp,
      allowMistake,
    }),
  },
  boop: { terminal: ({ timeLeft }: BoopParade) => ({ timeLeft }) },
  lr: { terminal: ({ round, wins, required }: Look) => ({ round, wins, required }) },
  pfotenlotse: {
    counts: ({ collects }: Route) => ({ collectsRemaining: collects.size }),
    terminal: ({ size, pos, goal, steps, budget, collects }: Route) => ({
      size,
      pos,
      goal,
      steps,
      budget,
      remaining: collects.size,
    }),
  },
  kuschelordnung: {
    counts: ({ errors }: Patches) => ({ errors }),
    terminal: ({ pieces, ending006 }: Patches) => ({
      count: pieces.length,
      placed: pieces.filter(piece => piece.placed).length,
      ending: Boolean(ending006),
    }),
  },
  gluehwuermchentakt: {
    counts: ({ hits, total }: FireflyBeat) => ({ hits, total }),
    terminal: ({ attempts, ending006 }: FireflyBeat) => ({ attempts, ending: Boolean(ending006) }),
  },
  pfotenaufstieg: {
    counts: ({ climb }: ClimbRun) => ({ landings: climb.landings }),
    terminal: ({ climb: { failed, player, camera, maxY, pick, landings } }: ClimbRun) => ({
      failed,
      hearts: player.hearts,
      y: player.y,
      camera,
      maxY,
      pick,
      landings,
    }),
  },
  pfotenschlange: {
    counts: ({ goldCount }: SnakeState) => ({ goldCount }),
    terminal: ({ over, score, body, winner }: SnakeState) => ({
      over,
      score,
      bodyLength: body.length,
      winner,
    }),
  },
}

const onlyKnown = (facts: object) =>
  Object.fromEntries(Object.entries(facts).filter(([, value]) => value !== undefined))

export const roundFacts = ({ id, data }: GameRun): RoundFacts =>
  onlyKnown(own(ENDINGS, id)?.counts?.(data as never) ?? {})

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
  const ending = own(ENDINGS, run.id)
  if (!ending) throw new Error('SOLO_TERMINAL_UNSUPPORTED')
  const outcome = judgeCode(run.score, win, code)
  return {
    localRunId: run.runId ?? '',
    score: run.score,
    win: outcome ?? null,
    winDefined: outcome !== undefined,
    practice: run.id === 'gluehwuermchentakt' && (run.data as FireflyBeat).practice,
    data: roundFacts(run),
    terminal: onlyKnown(ending.terminal(run.data as never)),
  }
}
