/*
 * Turns a finished run against the computer into the result that is reported for it. Room games
 * are judged by their own rules and final state; for the others the winner is declared by the
 * caller or worked out from the run, and a table picks the facts of each game. Those facts leave
 * out what isn't needed or shouldn't be known, such as the cards in a hand.
 */
import { own } from '../../core/numbers'
import type { AiResult } from '../../economy/awards/computer-runs'
import { type BotGame, captureBotFacts, isBotGame } from '../../games/bots'
import type { CardsState } from '../../games/cards/rules'
import type { ArenaFight, ArenaPet } from '../../games/combat/arena-fight'
import type { BoopDuel } from '../../games/duo/boop-duel-rules'
import type { CatchState } from '../../games/duo/catch-rules'
import type { FourInARow } from '../../games/duo/connect-four-rules'
import type { PairsDuel } from '../../games/duo/pairs'
import type { RaceState } from '../../games/duo/race-rules'
import type { Booth } from '../../games/duo/throwing-booth-rules'
import type { TowerState } from '../../games/duo/towers-rules'
import type { Kernel, RoomState } from '../../games/rooms/kernel'
import { ZibboRules007 } from '../../games/rooms/room-rules'
import type { GameRun } from '../../games/run'
import { computerResult, gameSettlement } from '../../games/settlement'

/**
 * A fighter without a petIdx gets null, so the member is there for both sides.
 */
const fighter = ({
  name,
  hp,
  max,
  petIdx = null,
}: Omit<ArenaPet, 'petIdx'> & { petIdx?: number | null }) => ({
  name,
  hp,
  max,
  petIdx,
})

/**
 * Each entry takes the state of its own game. The parameter is never because no single type fits
 * them all, so the caller has to look up the entry by the id of the same run whose data it passes.
 */
const FACTS: Readonly<Record<string, (data: never) => object>> = {
  duel: ({ round, phase, s1, s2 }: BoopDuel) => ({ round, phase, s1, s2 }),
  fangduell: ({ score, timeLeft, t }: CatchState) => ({ score: [...score], timeLeft, t }),
  // Rows and winning cells are copied, so a later change to the board doesn't reach the result.
  // Without winning cells the value is null.
  c4: ({ g, turn, moves, over, winCells = null as never }: FourInARow) => ({
    g: g.map(row => [...row]),
    turn,
    moves,
    over,
    winCells: structuredClone(winCells),
  }),
  race: ({ p, finish, go, t, doneAt }: RaceState) => ({
    p: p.map(({ dist, dead }) => ({ dist, dead })),
    finish,
    go,
    t,
    doneAt,
  }),
  // Nobody learns the cards, only how many there are
  cards: ({ hands, cur, over, actionLock, turnRunning }: CardsState) => ({
    handSizes: hands.map(hand => hand.length),
    cur,
    over,
    actionLock,
    turnRunning,
  }),
  pairs2: ({ player, res, r }: PairsDuel) => ({
    player,
    res: res.map(({ moves, time, score }) => ({ moves, time, score })),
    r: r && { found: r.found, pairs: r.pairs, moves: r.moves },
  }),
  // Of a ball only its presence is told: any ball object becomes true.
  wurfbude: ({ player, res, r }: Booth) => ({
    player,
    res: structuredClone(res),
    r: { left: r.left, ball: r.ball && true },
  }),
  turmbau: ({ lanes, timeLeft, t }: TowerState) => ({
    lanes: lanes.map(({ h, dead, blocks }) => ({ h, dead, blockCount: blocks.length })),
    timeLeft,
    t,
  }),
  // A fight without teamA has null for its teams. The boss is recognised by the member bossTandem
  // being there at all, whatever its value.
  arena: ({ A, B, actions, ligaOffen, stage, turn, teamA, teamB, ...fight }: ArenaFight) => ({
    A: fighter(A),
    B: fighter(B),
    actions,
    ligaOffen,
    stage,
    turn,
    teams: teamA
      ? { own: teamA.map(fighter), other: teamB?.map(fighter) ?? null, boss: 'bossTandem' in fight }
      : null,
  }),
}

/** The room games know themselves who has won, whatever the end was called with. */
function captureBotGame({ id, runId = '', data }: GameRun, game: BotGame): AiResult {
  const state = data as RoomState
  if (!state?.over) throw new Error('AI043_RESULT_NOT_TERMINAL')
  const rules = ZibboRules007[game] as unknown as Kernel<RoomState>
  // Seat 0 is the player: winner 0 gives true, winner 1 gives false, and null stays null for a
  // game that nobody has won.
  const win = state.winner === null ? null : state.winner === 0
  return {
    game: id,
    localRunId: runId,
    score: rules.score(state, 0),
    win,
    data: captureBotFacts(id, state as never),
  }
}

/**
 * Only the duel is judged by its points: 5:3 is won, 3:5 lost and 5:5 null. Elsewhere the run's
 * own win counts; null stays null, and a win that was never set comes out as false.
 */
function judge({ id, data, win }: GameRun): boolean | null {
  if (id !== 'duel') return win === null ? null : win === true
  const { s1, s2 } = data as BoopDuel
  return s1 === s2 ? null : s1 > s2
}

/**
 * Refuses runs that aren't against the computer before it looks at the game. For room games the
 * declared winner is ignored. For the others undefined means that nothing was declared, while null
 * is a declaration of its own and is kept.
 */
export function captureAiResult(run: GameRun, declared?: boolean | null): AiResult {
  if (run.matchMode !== 'ai') throw new Error('AI_RESULT_OWNER')
  if (isBotGame(run.id)) return captureBotGame(run, run.id)
  const facts = own(FACTS, run.id)
  if (!facts) throw new Error('AI_RESULT_GAME')
  return {
    game: run.id,
    localRunId: run.runId ?? '',
    score: gameSettlement.score(run, run.id),
    win: declared === undefined ? judge(run) : declared,
    data: facts(run.data as never),
  }
}

/**
 * Hands captureAiResult to computerResult; loading the module alone doesn't do so.
 */
export function install(): void {
  computerResult.fill(captureAiResult)
}

export const published = { PetCaptureAiResult: captureAiResult }
