import { captureBotFacts, isBotGame } from '../../games/bots'
import { GAMES, type GameId, isGame } from '../../games/catalogue'
import type { Kernel, RoomState } from '../../games/rooms/kernel'
import { ZibboRules007 } from '../../games/rooms/room-rules'
import { count } from '../../state/counters'
import type { GameState } from '../../state/game-state'
import { PetSingleSaveCodec } from '../../state/projection'
import { saveStore } from '../../state/save-port'
import { recordRound } from '../daily-budget'
import { rewardUnseen, writeNote } from './bonds'
import { type RewardStep, roundSteps } from './events'
import {
  type Before,
  beforeEnd,
  bookMatchEnd,
  earnDuelToken,
  type FightEnd,
  hasPrize,
  honourFight,
  type Match,
  payPrize,
} from './match-ends'
import { active, type Outcome, payRound, treatPet } from './matches'

/** How a match against the computer has ended, in few words: what the save that books it tells of it. */
export interface AiResult {
  game: string
  localRunId: string
  score: number
  win: boolean | null
  data: object
}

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
    encode(captureBotFacts(game, data as never)) === encode(data) &&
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
  won,
  boss: Boolean(teams?.boss),
  open: ligaOffen,
  winner: won ? A : B,
  team: teams?.own.map(({ petIdx }) => petIdx),
})

/** A payout in its steps, which note in `paid` what the prize was. */
type Payout = (result: AiResult & { game: GameId }, time: number, paid: { coins: number }) => RewardStep[]

const outcomeOf = (win: boolean | null): Outcome => (win === null ? 'draw' : win ? 'win' : 'loss')

/** Here no day's sum limits a prize. */
const NO_LIMIT = Number.POSITIVE_INFINITY

const payoutOfMatch: Payout = ({ game: id, score, win, data }, time, paid) => {
  let before: Before
  return [
    state => {
      before = beforeEnd(state)
      const fight = id === 'arena' ? fightEnd(win === true, data as ArenaFacts) : null
      const match: Match = {
        id,
        outcome: outcomeOf(win),
        difficulty: state.mode,
        team: Boolean(fight?.team),
      }
      if (fight) honourFight(state, fight, time)
      paid.coins = payPrize(state, match, time, NO_LIMIT).coins
    },
    ...roundSteps('game', id, time),
    state => bookMatchEnd(state, { id, score, coins: paid.coins }, before, time),
  ]
}

const payoutOfRound: Payout = ({ game: id, score, win }, time, paid) => [
  state => {
    const round = { id, score, outcome: outcomeOf(win), difficulty: state.mode }
    paid.coins = payRound(state, round, time).coins
    treatPet(state, active(state), id)
  },
  state => count(state, 'games'),
  ...roundSteps('game', id, time),
  ...roundSteps(`game:${id}`, id, time),
  state => recordRound(state, id, paid.coins, time),
  state => id === 'duel' && win && earnDuelToken(state, time),
]

/** What a match pays to a state, as the state looks after each step; the given one stays as it is. */
export function quote(given: GameState, result: AiResult, time: number) {
  const { game } = result
  if (!isGame(game) || GAMES[game].cat !== 'vs') throw new Error('AI_GAME')
  checkFacts(result)
  const state = saveStore.clone(given)
  const paid = { coins: 0 }
  const payout = hasPrize(game) ? payoutOfMatch : payoutOfRound
  const snapshots = payout({ ...result, game }, time, paid).map(step => {
    for (const note of rewardUnseen(state, () => step(state))) writeNote(state, note, time)
    const { tx: _ledgers, lastSeen: _seen, ...snapshot } = saveStore.clone(state)
    return snapshot
  })
  return { snapshots, coins: paid.coins }
}
