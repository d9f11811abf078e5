/*
 * Keeps a duel as plain data and moves it on one command at a time. createMatch checks two pets
 * and builds the state at revision 0; applyCommand hands a command to refusal and, if nothing
 * speaks against it, lets the steps of an exchange work on a copy, so the caller's state stays as
 * it was. Bad pets and bad draws throw an error, while a command that may not be played comes back
 * as a code. normalizeLegacyPet is the lenient way in for a stored pet: it fills gaps and clamps
 * numbers at which createMatch would throw.
 */
import { clamp, isFiniteNumber, own } from '../../core/numbers'
import type { RandomSource } from '../../core/random'
import { dmgFormel, effStat } from './damage'
import {
  type Action,
  advanceTurn,
  completeTurn,
  type Exchange,
  endTurn,
  fitterSide,
  GATHER,
  healthQuote,
  MAX_ACTIONS,
  MAX_ACTIONS_TEAM,
  mayUse,
  prepareMove,
  primaryMove,
  quotaWinner,
  secondaryMove,
  type Transition,
} from './exchange'
import * as kernel from './kernel'
import { chooseMove, MOVE_T, MOVES, movesFor } from './moves'
import * as statuses from './statuses'
import { CTB_CAP, CTB_TH, ctbEffPair, ctbQueue, type FightSide, nextActor, other } from './turns'

/**
 * The rules of a match between two players' pets. A game server runs the same file, so it stays free of page, clock
 * and chance: it draws only from the generator it is handed, and each change of a rule or of the order of draws
 * needs a new version.
 */
const ONLINE_VERSION = 'arena-online-011-original-1v1-v2'
/**
 * No match is stamped with it here; a state that carries it gets RULE_VERSION from applyCommand.
 */
const LEGACY_VERSION = 'arena-offline-011-extract-v1'

/** From here on a bond gives the highest bond level. */
const HIGHEST_BOND = 12 * 49 * 49

/**
 * It must survive JSON, as applyCommand copies it that way: a Map, a function or undefined in a
 * new field would be lost, and NaN would become null.
 */
export interface OnlineArenaMatch extends Exchange {
  ruleVersion: string
  /** Counts the accepted commands; each names the one it follows. */
  revision: number
  stage: 'fight' | 'over'
  levelCap: typeof kernel.duellDeckel | null
  winner: FightSide | null
}

/**
 * Listed in the order in which refusal asks: where several fit, the first is the answer.
 */
type Refusal =
  | 'RULE_VERSION'
  | 'COMMAND_INVALID'
  | 'REVISION'
  | 'MATCH_ENDED'
  | 'NOT_YOUR_TURN'
  | 'MOVE_INVALID'
  | 'COOLDOWN'
  | 'RNG_REQUIRED'

interface MatchEvent {
  actor: FightSide
  move: string
  action: Action
  status: statuses.ElementStatus | null
  transition: Transition | null
  winner: FightSide | null
  revision: number
}

type Result =
  | { ok: true; state: OnlineArenaMatch; event: MatchEvent }
  | { ok: false; code: Refusal; state: OnlineArenaMatch }

/**
 * talents unpacks its readings in this order, so a swap here would give one talent the value of
 * another.
 */
const TALENTS = ['atk', 'def', 'spd'] as const

/** The value when it is a whole number between the two, else an error with the code. */
function within(value: unknown, low: number, high: number, code: string): number {
  // Strings are not converted: '5' fails just like 5.5, NaN or a missing value. The bounds
  // themselves pass.
  if (!Number.isSafeInteger(value) || (value as number) < low || (value as number) > high)
    throw new Error(code)
  return value as number
}

type Given = Record<string, unknown> | null | undefined

/**
 * `read` decides what a gap means: without any `tal` it gets undefined three times, which
 * checkedPet answers with INVALID_TALENT and normalizeLegacyPet with 3.
 */
const talents = (given: Given, read: (value: unknown) => number): kernel.Talents => {
  const tal = given?.tal as Given
  const [atk, def, spd] = TALENTS.map(talent => read(tal?.[talent]))
  return { atk, def, spd }
}

function checkSpecies(given: Given): string {
  if (!own(kernel.ELMAP, given?.species)) throw new Error('INVALID_SPECIES')
  return given?.species as string
}

const checkedPet = (given: Given) => ({
  species: checkSpecies(given),
  klv: within(given?.klv, 1, kernel.HIGHEST_LEVEL, 'INVALID_LEVEL'),
  bondLvl: within(given?.bondLvl, 1, 50, 'INVALID_BOND_LEVEL'),
  tal: talents(given, value => within(value, 0, 6, 'INVALID_TALENT')),
})

const fighter = (species: string, values: kernel.DuelValues): kernel.ArenaFighter =>
  kernel.atStart({ species, ...values })

function createMatch(
  petA: unknown,
  petB: unknown,
  { levelCap = kernel.duellDeckel, firstSide = 'A' }: { levelCap?: unknown; firstSide?: unknown } = {},
): OnlineArenaMatch {
  const a = checkedPet(petA as Given)
  const b = checkedPet(petB as Given)
  // Left out, it is the default; null tells legacyStats to go without a cap; any other value is
  // refused, so a caller can't bring a cap of its own.
  if (levelCap !== null && levelCap !== kernel.duellDeckel) throw new Error('INVALID_LEVEL_CAP')
  if (firstSide !== 'A') throw new Error('INVALID_FIRST_SIDE')
  const [mine, theirs] = kernel.legacyStats(a, b, levelCap !== null)
  return {
    ruleVersion: ONLINE_VERSION,
    revision: 0,
    stage: 'fight',
    turn: 'A',
    firstOnTie: 'A',
    busy: false,
    actions: 0,
    A: fighter(a.species, mine),
    B: fighter(b.species, theirs),
    levelCap,
    winner: null,
  }
}

/**
 * Nothing is drawn here: the generator is only looked at, so a refused command leaves its sequence
 * where it was. The version is asked first, since the fields read after it belong to this
 * version's state.
 */
function refusal(
  state: OnlineArenaMatch,
  actor: FightSide,
  command: Given,
  generator: unknown,
): Refusal | null {
  if (state?.ruleVersion !== ONLINE_VERSION) return 'RULE_VERSION'
  // Surplus keys are refused here; a missing revision or move falls through to REVISION or
  // MOVE_INVALID.
  if (!command || Object.keys(command).some(key => key !== 'revision' && key !== 'move'))
    return 'COMMAND_INVALID'
  // Keeps a repeated command from being played twice: sent again with revision 4, it meets a state
  // at 5. The whole-number test also stops two missing revisions from counting as equal.
  if (!Number.isSafeInteger(command.revision) || command.revision !== state.revision) return 'REVISION'
  if (state.stage !== 'fight' || state.winner !== null || state.A.hp <= 0 || state.B.hp <= 0)
    return 'MATCH_ENDED'
  // Past this line actor is surely A or B, which the lookups by state[actor] rely on.
  if ((actor !== 'A' && actor !== 'B') || actor !== state.turn) return 'NOT_YOUR_TURN'
  const { move } = command
  if (typeof move !== 'string') return 'MOVE_INVALID'
  if (move !== GATHER && !movesFor(state[actor].species).includes(move)) return 'MOVE_INVALID'
  if (!mayUse(state[actor], move)) return 'COOLDOWN'
  return typeof generator === 'function' ? null : 'RNG_REQUIRED'
}

/** A generator whose every number is looked at. */
const checked =
  (generator: (site?: string) => unknown): RandomSource =>
  site => {
    // 0 is allowed and 1 is not, as with Math.random. A bad number throws in the middle of a move,
    // but by then applyCommand works on its copy.
    const value = generator(site)
    if (!isFiniteNumber(value) || value < 0 || value >= 1) throw new Error('INVALID_RNG')
    return value
  }

/** Plays one command on a copy of the match. Commands come from players: each is judged before anything happens. */
function applyCommand(
  before: OnlineArenaMatch,
  actor: FightSide,
  command: { revision: number; move: string },
  generator: RandomSource,
): Result {
  const code = refusal(before, actor, command as unknown as Given, generator)
  if (code) return { ok: false, code, state: before }
  const { move } = command
  const random = checked(generator)
  const state: OnlineArenaMatch = JSON.parse(JSON.stringify(before))
  // Both are parts of the copy, so the moves change `state` through them. They go by actor, not by
  // state.turn, and stay right when the turn passes.
  const [me, foe] = [state[actor], state[other(actor)]]
  prepareMove(me, move)
  const action = primaryMove(me, foe, move, random)
  // Anything but a hit skips this step together with its draws, and endTurn goes on with the next
  // number of the same sequence.
  const status = action.kind === 'hit' ? secondaryMove(me, foe, move, random) : null
  const { transition, winner } = endTurn(state, random)
  state.winner = winner
  if (winner) state.stage = 'over'
  // The command that ends the match counts too. One that names 4 yields an event with 5, and 5 is
  // what the next must name.
  state.revision++
  const event = { actor, move, action, status, transition, winner, revision: state.revision }
  return { ok: true, state, event }
}

/** A stored pet's fighting values, as the online profile takes them: whole, within bounds, with no level unspent. */
function normalizeLegacyPet(input: unknown) {
  const given = input as Given
  const species = checkSpecies(given)
  // Only null and undefined take the fallback; a fraction, a negative number or a string throws.
  // What passes is clamped afterwards: a level of 0 becomes 1, a talent of 9 becomes 6.
  const whole = (value: unknown, fallback: number, code: string) =>
    within(value ?? fallback, 0, Number.MAX_SAFE_INTEGER, `INVALID_${code}`)
  const level = clamp(whole(given?.klv, 1, 'LEVEL'), 1, kernel.HIGHEST_LEVEL)
  const { klv, kxp } = kernel.climb(level, whole(given?.kxp, 0, 'KXP'))
  const tal = talents(given, value => clamp(whole(value, 3, 'TALENT'), 0, 6))
  const loved = given?.bond ?? 0
  if (!isFiniteNumber(loved) || loved < 0) throw new Error('INVALID_BOND')
  const bond = Math.min(loved, HIGHEST_BOND)
  const stored = clamp(whole(given?.bondLvl, 1, 'BOND_LEVEL'), 1, 50)
  // The bond can lift the stored level but not lower it. A bond of 300 gives 300 / 12 = 25, root
  // 5, level 6: a stored 4 becomes 6, a stored 9 stays.
  const bondLvl = Math.max(stored, Math.min(50, Math.floor(Math.sqrt(bond / 12)) + 1))
  return { species, klv, kxp: klv === kernel.HIGHEST_LEVEL ? 0 : kxp, tal, bond, bondLvl }
}

/**
 * The freeze is shallow: it fixes which values these names hold, while tables such as MOVES are
 * shared, not copied.
 */
export const ArenaRules011 = Object.freeze({
  LEGACY_VERSION,
  ONLINE_VERSION,
  MAX_ACTIONS,
  MAX_ACTIONS_TEAM,
  MOVE_T,
  STATUS_T: statuses.STATUS_T,
  ELEMENT_STATUS: statuses.ELEMENT_STATUS,
  MOVES,
  movesFor,
  effStat,
  statusMark: statuses.statusMark,
  applyStatus: statuses.applyStatus,
  hasStatus: statuses.hasStatus,
  tickStatus: statuses.tickStatus,
  shieldFac: statuses.shieldFac,
  statusVonMove: statuses.statusVonMove,
  ELMAP: kernel.ELMAP,
  ELSTARK: kernel.ELSTARK,
  PROFIL: kernel.PROFIL,
  KLASSE: kernel.KLASSE,
  petEl: kernel.petEl,
  elMul: kernel.elMul,
  kstats: kernel.kstats,
  kxpFor: kernel.kxpFor,
  bondBonus: kernel.bondBonus,
  CTB_TH,
  CTB_CAP,
  ctbEffPair,
  ctbQueue,
  dmgFormel,
  chooseMove,
  prepareMove,
  primaryMove,
  secondaryMove,
  nextActor,
  advanceTurn,
  completeTurn,
  healthQuote,
  // With 'draw', a match in which fitterSide names nobody ends as 'draw' and `random` stays
  // unused; otherwise quotaWinner gets the generator.
  quotaWinner: (match: Exchange, random: RandomSource, tie?: 'draw') =>
    tie === 'draw' ? (fitterSide(match) ?? tie) : quotaWinner(match, random),
  legacyStats: kernel.legacyStats,
  normalizeLegacyPet,
  createMatch,
  applyCommand,
})
