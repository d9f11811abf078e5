import { battleScar } from '../../care/rules/needs'
import { isCount, isFiniteNumber, isPlainMap, own } from '../../core/numbers'
import { GAMES, type GameId, isGame } from '../../games/catalogue'
import { isDescent } from '../../games/combat/depth-checkpoint'
import { noteOpen } from '../../garden/journal'
import { count } from '../../state/counters'
import { isMode } from '../../state/difficulty'
import { like } from '../../state/fields'
import type { GameState, ModeId } from '../../state/game-state'
import { saveStore } from '../../state/save-port'
import { trimLedger } from '../../state/schema'
import { recordRound } from '../daily-budget'
import { type BondNote, rewardUnseen, writeNote } from './bonds'
import { bookDescent, type Descent } from './eggs-depths'
import { countDeed, type RewardStep, roundSteps } from './events'
import { active, type MatchResult, matchKey, matchOutcome, payMatch, payRound, treatPet } from './matches'
import { type AwardStep, applyStep } from './recorded-steps'
import type { SoloResult } from './solo-results'

// Rewards that were cut off, or come from the server, are finished on a copy of the state. Whoever asks stores it, all
// at once: as long as that fails, nothing has happened, and the same proof brings the same again.

/** A match that the server has confirmed. */
export interface MatchAward {
  /** `legacy`: a match on two phones; `room007`: one of the games for several. */
  family: 'legacy' | 'room007'
  mode: string
  seat: number
  petId: string | null
  matchId: string
  difficulty?: string
  original: Partial<MatchResult> & { matchId?: string; resultHash?: string; receipt?: string }
  /** How far the reward had come. */
  progress?: { phase: number; at: number; coins: number; diary?: BondNote | null; complete?: boolean }
}

interface SoloRun {
  phase: 'ending'
  mode: ModeId
  petId: string | null
  result: Pick<SoloResult, 'localRunId'>
}

/** A round alone, whose coins are paid; `next` is the first step that is missing. */
export interface SoloEnding extends SoloRun {
  playMode?: undefined
  game: string
  at: number
  next: number
  coins: number
  diary?: BondNote | null
}

/** A round against the computer or another player's code, with what is still to be changed. */
interface RecordedEnding extends SoloRun {
  playMode: 'ai' | 'code'
  remaining: AwardStep[]
}

type SoloProof = SoloEnding | RecordedEnding

/** A way down that was cut off on the way, or whose end is booked but for its last steps. */
export interface DepthProof extends Descent {
  phase: 'room' | 'fight' | 'ending'
  runId: string
  petId: string
  finish?: { won: boolean; rare: 'l' | 'm' | null; at: number; next: number; diary?: BondNote | null }
}

type Clock = Pick<DateConstructor, 'now'>

function need(holds: unknown, code: string): asserts holds {
  if (!holds) throw new Error(code)
}

const within = (value: unknown, to: number): value is number => isCount(value) && value <= to
const isText = (value: unknown): value is string => typeof value === 'string' && value !== ''
/** The name of an inherited member would be no entry of a map. */
const isKey = (value: unknown): value is string => isText(value) && !(value in {})
const isScore = (value: unknown) => value === undefined || isFiniteNumber(value)

const mayBe = (state: GameState, petId: string | null) => petId === null || active(state)?.id === petId
const isNow = (time: number, { lastSeen }: GameState) => Number.isSafeInteger(time) && time >= (lastSeen ?? 0)

function goOn(state: GameState, steps: RewardStep[], from: number): void {
  for (const step of steps.slice(from)) step(state)
}

/** Closes a state whose reward is complete. */
function close(state: GameState, time: number, key?: string, entry: unknown = time): GameState {
  noteOpen(undefined, state)
  state.lastSeen = time
  if (key === undefined) return state
  state.tx = like(state.tx, { recent: {}, matches: {} })
  state.tx.matches[key] = entry
  trimLedger(state.tx.matches, 128)
  return state
}

const MATCH = 'MATCH_RECOVERY_BINDING'

function finishMatch(state: GameState, award: MatchAward, time: number): GameState {
  const { original, seat } = award
  const { score, scores, matchId, resultHash } = original
  need(isText(matchId) && isScore(score) && (scores === undefined || Array.isArray(scores)), MATCH)
  need(isScore(scores?.[seat]), MATCH)
  const result = original as MatchResult
  payMatch(state, result, seat, time)
  const entry = { at: time, outcome: matchOutcome(result, seat), hash: resultHash }
  return close(state, time, matchKey(award), entry)
}

const ROOM_GAMES = ['petpong', 'cards', 'bombengarten', 'pfotenflitz']

/** Pays a game for several to the pet that has played; answers what the steps behind it need. */
function payRoom(state: GameState, award: MatchAward, time: number): Required<MatchAward>['progress'] {
  const { original, seat } = award
  const id = award.mode as GameId
  const { winner, score = 0 } = original
  const pet = active(state)
  need(pet || !GAMES[id].petBound, 'MATCH_RECOVERY_PET')
  const outcome = winner === null ? 'draw' : winner === seat ? 'win' : 'loss'
  let coins = 0
  const [diary] = rewardUnseen(state, () => {
    coins = payRound(state, { id, score, outcome, difficulty: award.difficulty as ModeId }, time).coins
    treatPet(state, pet, id)
  })
  return { phase: 0, at: time, coins, diary }
}

function finishRoom(state: GameState, award: MatchAward, time: number, clock: Clock): GameState {
  const { mode, difficulty, matchId, original, progress } = award
  const { receipt, score } = original
  need(ROOM_GAMES.includes(mode) && isMode(difficulty) && isScore(score), MATCH)
  need(isText(receipt) && receipt.startsWith(`${matchId}:`), MATCH)
  if (progress) {
    const { complete, phase, at, coins } = progress
    need(complete !== true && within(phase, 4) && at <= time && within(coins, 40), 'MATCH_RECOVERY_PROGRESS')
  }
  const { phase, coins, diary } = progress ?? payRoom(state, award, time)
  const steps = [
    () => {
      count(state, 'games')
      if (diary) writeNote(state, diary, time)
    },
    ...roundSteps('game', mode as GameId, clock.now()),
    () => recordRound(state, mode, coins, time),
  ]
  goOn(state, steps, phase)
  return close(state, time, matchKey(award))
}

/** Pays a match that the server has confirmed, or the rest of it, to the active pet. */
export function finishAward(
  state: GameState,
  award: MatchAward,
  time: number,
  clock: Clock = Date,
): GameState {
  need(isNow(time, state) && isPlainMap(award) && isPlainMap(award.original), MATCH)
  const { family, mode, seat, petId, original } = award
  const isRoom = family === 'room007'
  need((isRoom || family === 'legacy') && isGame(mode) && original.game === mode, MATCH)
  need(within(seat, isRoom ? 3 : 1), MATCH)
  need(mayBe(state, petId), 'MATCH_RECOVERY_PET')
  const next = saveStore.clone(state)
  return isRoom ? finishRoom(next, award, time, clock) : finishMatch(next, award, time)
}

const SOLO = 'SOLO_RECOVERY_BINDING'
const RECORDED = 'AI_RECOVERY_BINDING'

function finishRecorded(state: GameState, proof: RecordedEnding, time: number): GameState {
  const { phase, remaining, mode, petId, result } = proof
  need(phase === 'ending' && Array.isArray(remaining) && within(remaining.length - 1, 31), RECORDED)
  need(
    isNow(time, state) && state.mode === mode && mayBe(state, petId) && isKey(result?.localRunId),
    RECORDED,
  )
  return close(remaining.reduce(applyStep, state), time, result.localRunId)
}

/** Finishes what a round has paid, from the step at which it was cut off. */
export function finishSolo(state: GameState, proof: SoloProof, time: number): GameState {
  need(isPlainMap(proof), SOLO)
  if (proof.playMode) return finishRecorded(saveStore.clone(state), proof, time)
  const { phase, result, next: from, at, game, mode, petId, coins, diary } = proof
  need(phase === 'ending' && isKey(result?.localRunId) && within(from, 8) && isCount(coins), SOLO)
  need(Number.isSafeInteger(at) && at <= time && isNow(time, state), SOLO)
  need(own(GAMES, game)?.cat === 'solo' && state.mode === mode && mayBe(state, petId), SOLO)
  const next = saveStore.clone(state)
  const id = game as GameId
  const steps = [
    () => diary && writeNote(next, diary, time),
    () => count(next, 'games'),
    ...roundSteps('game', id, at),
    ...roundSteps(`game:${id}`, id, at),
    () => recordRound(next, game, coins, at),
  ]
  goOn(next, steps, from)
  return close(next, time, result.localRunId)
}

const DEPTH = 'DEPTH_RECOVERY_BINDING'

/** Ends a way down that was cut off as a retreat: nobody makes up a victory. One that had ended gets its last steps. */
export function finishDepth(state: GameState, proof: DepthProof, time: number) {
  need(isPlainMap(proof) && ['room', 'fight', 'ending'].includes(proof.phase) && isNow(time, state), DEPTH)
  need(active(state)?.id === proof.petId, 'DEPTH_RECOVERY_PET')
  const next = saveStore.clone(state)
  let { finish } = proof
  if (proof.phase !== 'ending') {
    need(isDescent(proof), DEPTH)
    bookDescent(next, proof, false, null, time)
    finish = { won: false, rare: null, at: time, next: 0 }
  }
  need(finish && within(finish.next, 2) && Number.isSafeInteger(finish.at), 'DEPTH_RECOVERY_PHASE')
  const { won, rare, at, diary } = finish
  const steps = [
    () => diary && writeNote(next, diary, time),
    () => battleScar(active(next), won, time),
    () => won && countDeed(next, 'kampf', 1, at),
  ]
  goOn(next, steps, finish.next)
  return { state: close(next, time), cause: { action: 'depth-finish', runId: proof.runId, won, rare } }
}
