import { rewarded } from '../care/rules/purse'
import { $$ } from '../core/dom'
import { randomHex } from '../core/ids'
import { isFiniteNumber, numberOr } from '../core/numbers'
import { slot } from '../core/seams'
import { now } from '../core/time'
import { type Before, beforeEnd, bookMatchEnd } from '../economy/awards/match-ends'
import { captureSoloResult } from '../economy/awards/solo-results'
import { recordRound } from '../economy/daily-budget'
import { unit } from '../shell/unit'
import { activePet, S } from '../state/game-state'
import { conclude, save } from '../state/save'
import type { GameId } from './catalogue'
import { contextOf } from './code-offer'
import { cur, GAMEIMPL, type GameRun } from './run'

declare module './run' {
  interface GameRun {
    /** The run is booked; it never is again. */
    _settled003?: boolean
    /** An engine's own ending is at work, or done. */
    _settleScheduled003?: boolean
  }
}

/** How a round against the computer has ended, for whoever counts it; the online rooms know. */
export const computerResult = slot((_run: GameRun): object => ({}))

function resultOf(run: GameRun, win: boolean | null | undefined): object {
  try {
    return run.matchMode === 'ai'
      ? computerResult(run)
      : captureSoloResult(run, win, contextOf(run.codeOffer))
  } catch {
    // What can't be told costs nobody a prize
    return {}
  }
}

/** Whether a round is the player's own business, and no match with others. */
export const isOwnRound = ({ matchMode }: GameRun): boolean => matchMode === 'solo' || matchMode === 'ai'

/**
 * What a round pays is stored all together, and says of which round it is. Matches with others are told by their own
 * proofs.
 */
export function payInOneStep<T>(run: GameRun, win: boolean | null | undefined, pay: () => T): T | false {
  if (!isOwnRound(run)) return pay()
  const { id, runId = '' } = run
  let paid: T | false = false
  const step = () => {
    paid = pay()
    return paid
  }
  const cause = { action: 'solo-award', game: id, runId, result: resultOf(run, win) } as const
  conclude(cause, step, () => run === cur)
  return paid
}

/** Notes that a run has been paid, whoever has ended it; false when it was before. */
function enterInLedger(run: GameRun, runId = nameOf(run)): boolean {
  if (run._settled003) return false
  run._settled003 = true
  if (Object.hasOwn(S.tx.matches, runId)) return false
  S.tx.matches[runId] = now()
  return true
}

/** Books a run that ended through the frame, and its coins in the day's sum. */
export function bookRun(run: GameRun): void {
  if (!enterInLedger(run)) return
  recordRound(S, run.id, numberOr(run._gameCoins004, 0) + numberOr(run._extraGameCoins004, 0), now())
}

function nameOf({ runId, id }: GameRun): string {
  if (runId) return runId
  return `run:${id}:${now()}:${randomHex(4)}`
}

interface SettlementSnapshot extends Before {
  runId: string
}

const snapshot = (run: GameRun): SettlementSnapshot => ({ ...beforeEnd(S), runId: nameOf(run) })

/** The data of the games that end by themselves, as far as their score is found there. */
interface Ended {
  A?: { hp?: number }
  moves?: number
  p?: { dist?: number }[] | Record<string, { dist?: number }>
  hands?: unknown[][]
  res?: { score?: number; sum?: number }[]
  lanes?: { blocks?: unknown[]; h?: number }[]
}

const atLeast1 = (value: unknown) => Math.max(1, Math.round(numberOr(value, 1)))
const most = (values: unknown[]) => Math.max(0, ...values.map(value => numberOr(value, 0)))
const distance = ({ p }: Ended) => atLeast1(most(Object.values(p ?? []).map(runner => runner.dist)))

const SCORES: Partial<Record<GameId, (data: Ended) => number>> = {
  arena: ({ A }) => atLeast1(A?.hp),
  c4: ({ moves }) => moves || 1,
  race: distance,
  cloudtandem: distance,
  cards: ({ hands = [[]] }) => Math.max(1, 30 - Math.min(...hands.map(hand => hand.length))),
  pairs2: ({ res = [] }) => atLeast1(most(res.map(({ score }) => score))),
  wurfbude: ({ res = [] }) =>
    Math.max(1, 30 - Math.round(Math.min(9, ...res.map(({ sum }) => numberOr(sum, 9))) * 10)),
  turmbau: ({ lanes = [] }) => atLeast1(most(lanes.map(({ blocks, h }) => h ?? blocks?.length))),
}

const score = (run: GameRun, id: GameId): number =>
  isFiniteNumber(run.score) && run.score !== 0 ? run.score : (SCORES[id]?.(run.data as Ended) ?? 1)

function showBooked(coins: number): void {
  const pill = $$('#gamearea > .gcard').at(-1)?.querySelector('.pill')
  if (pill && /\+\d/.test(pill.textContent)) pill.innerHTML = `+${coins} ${unit('coin')}`
}

/** Books a run that its engine has finished; false when it was booked before. */
function finalize(run: GameRun, id: GameId, before: SettlementSnapshot) {
  if (!enterInLedger(run, before.runId)) return false
  const points = score(run, id)
  const ended = { id, score: points, coins: run._gameCoins004 }
  const coins = rewarded([activePet()], () => bookMatchEnd(S, ended, before, now()))
  showBooked(coins)
  save()
  return { score: points, coins, runId: before.runId }
}

/**
 * Makes an engine's own ending pay once. The ending gets the run first, gives the prize, counts the round and shows
 * its card; the rest is done here.
 */
export function settled<Rest extends unknown[], R>(
  id: GameId,
  ending: (run: GameRun, ...rest: Rest) => R,
): (run: GameRun, ...rest: Rest) => R | false {
  return (run, ...rest) => {
    if (!run || run !== cur || run._settleScheduled003) return false
    run._settleScheduled003 = true
    const before = snapshot(run)
    return payInOneStep(run, run.win, () => {
      const result = ending(run, ...rest)
      if (S.stats.games === before.games + 1) finalize(run, id, before)
      else run._settleScheduled003 = false
      return result
    })
  }
}

const wrapped = new WeakSet<object>()

/** The same for an ending that stands in the engine already. */
function wrap(id: GameId, name: string): void {
  const engine = GAMEIMPL[id] as Record<string, unknown> | undefined
  const ending = engine?.[name]
  if (!engine || typeof ending !== 'function' || wrapped.has(ending)) return
  const paying = settled(id, (...given: unknown[]) => ending.apply(engine, given))
  wrapped.add(paying)
  engine[name] = paying
}

export const gameSettlement = { snapshot, score, finalize, wrap }
