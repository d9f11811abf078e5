import { SPECIES } from '../../art/species'
import { indexState } from '../../care/rules/pet-index'
import { AI_IDS043, type BotGame, captureAiFacts043 } from '../../games/bots'
import { GAMES, type GameId, isGame } from '../../games/catalogue'
import type { Kernel, RoomState } from '../../games/duo/kernel'
import { ZibboRules007 } from '../../games/duo/room-rules'
import { writeDown } from '../../garden/diary'
import { count } from '../../state/counters'
import type { GameState } from '../../state/game-state'
import { PetSingleSaveCodec } from '../../state/projection'
import { ZibboStore007 } from '../../state/save-port'
import { recordRound } from '../daily-budget'
import { countDeed, DEED_STEPS } from './events'
import {
  type Before,
  beforeEnd,
  earnDuelToken,
  type FightEnd,
  hasPrize,
  honourFight,
  payPrize,
  settleMatch,
} from './match-ends'
import { payRound, treatPet } from './matches'

/** How a match against the computer has ended, in few words: what the save that books it tells of it. */
export interface AiResult {
  game: string
  localRunId: string
  score: number
  win: boolean | null
  data: object
}

const isBotGame = (id: string): id is BotGame => (AI_IDS043 as readonly string[]).includes(id)

/** The points of the player at this phone, by the facts that a match has left. */
export function scoreFacts(id: string, facts: object): number {
  if (!isBotGame(id)) throw new Error('AI043_RESULT_GAME')
  return (ZibboRules007[id] as unknown as Kernel<RoomState>).score(facts as RoomState, 0)
}

/** The facts of the games for several say all: nobody can claim another result. */
function checkFacts({ game, score, win, data }: AiResult): void {
  if (!isBotGame(game)) return
  const { encode } = PetSingleSaveCodec
  const { winner } = data as RoomState
  const isTrue =
    encode(captureAiFacts043(game, data as never)) === encode(data) &&
    score === scoreFacts(game, data) &&
    win === (winner === null ? null : winner === 0)
  if (!isTrue) throw new Error('AI043_RESULT_BINDING')
}

interface ArenaFacts {
  A: FightEnd['winner']
  B: FightEnd['winner']
  ligaOffen: boolean
  teams: { own: { petIdx: number | null }[]; boss: boolean } | null
}

const fightEnd = (won: boolean, { A, B, ligaOffen, teams }: ArenaFacts): FightEnd => ({
  ...{ won, boss: Boolean(teams?.boss), open: ligaOffen, winner: won ? A : B },
  team: teams?.own.map(({ petIdx }) => petIdx),
})

type Step = (state: GameState) => void
/** A payout in its steps; `paid` hears of the coins. */
type Payout = (result: AiResult & { game: GameId }, time: number, paid: (coins: number) => void) => Step[]

const deedSteps = (deed: 'game' | `game:${string}`, id: GameId, time: number): Step[] =>
  Array.from(
    { length: DEED_STEPS },
    (_, step) => state => countDeed(state, deed, step, time, GAMES[id].petBound),
  )

const outcomeOf = (win: boolean | null) => (win === null ? 'draw' : win ? 'win' : 'loss')

/** Here no day's sum limits a prize. */
const NO_LIMIT = Number.POSITIVE_INFINITY

const payoutOfMatch: Payout = ({ game: id, score, win, data }, time, paid) => {
  let before: Before
  let coins = 0
  return [
    state => {
      before = beforeEnd(state)
      coins = payPrize(state, { id, outcome: outcomeOf(win), difficulty: state.mode }, time, NO_LIMIT).coins
      paid(coins)
      if (id === 'arena') honourFight(state, fightEnd(win === true, data as ArenaFacts), time)
    },
    ...deedSteps('game', id, time),
    state => settleMatch(state, { id, score, coins }, before, time),
  ]
}

const payoutOfRound: Payout = ({ game: id, score, win }, time, paid) => {
  let coins = 0
  return [
    state => {
      coins = payRound(state, { id, score, outcome: outcomeOf(win), difficulty: state.mode }, time).coins
      paid(coins)
      treatPet(state, state.pets[state.activeIdx], id)
    },
    state => count(state, 'games'),
    ...deedSteps('game', id, time),
    ...deedSteps(`game:${id}`, id, time),
    state => recordRound(state, id, coins, time),
    state => id === 'duel' && win && earnDuelToken(state, time),
  ]
}

/** Takes a step on a state that nobody looks at; a new level of a bond goes into the diary. */
function take(state: GameState, step: Step, time: number): void {
  const levels = state.pets.map(pet => pet.bondLvl)
  step(state)
  state.pets.forEach(({ name: n, bondLvl: l }, i) => {
    if (l > levels[i]) writeDown(state, 'lvl', { n, l }, time)
  })
  indexState(state, SPECIES)
}

/** What a match pays to a state, as the state looks after each step; the given one stays as it is. */
export function quote(given: GameState, result: AiResult, time: number) {
  const { game } = result
  if (!isGame(game) || GAMES[game].cat !== 'vs') throw new Error('AI_GAME')
  checkFacts(result)
  const state = ZibboStore007.clone(given)
  let coins = 0
  const payout = hasPrize(game) ? payoutOfMatch : payoutOfRound
  const paid = (sum: number) => {
    coins = sum
  }
  const snapshots = payout({ ...result, game }, time, paid).map(step => {
    take(state, step, time)
    const { tx: _ledgers, lastSeen: _seen, ...snapshot } = ZibboStore007.clone(state)
    return snapshot
  })
  return { snapshots, coins }
}
