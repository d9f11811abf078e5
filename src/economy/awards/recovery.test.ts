/*
 * Checks that a reward cut off partway and then finished by finishSolo, finishAward or finishDepth
 * leaves the same state as one that ran through. For the random cases, someone fills the shared S
 * from a seeded generator; a test then works out the whole reward, brings a clone to some point in
 * between, and has the rest finished from a proof. progressOf strips what legitimately differs
 * before the two are compared. The later tests use fixed states for old saves, a missing active
 * pet, retreats and proofs that must be refused.
 */
import { expect, test, vi } from 'vitest'
import { SPECIES } from '../../art/species'
import { indexState } from '../../care/rules/pet-index'
import { family, NOON } from '../../care/rules/test-family'
import { mulberry32 } from '../../core/seeded'
import { DAY } from '../../core/time'
import type { GameId } from '../../games/catalogue'
import { type GameRun, setCur } from '../../games/run'
import { questEvent } from '../../garden/deeds'
import { festivalReady } from '../../garden/festivals'
import { contentAccess, noteOpen } from '../../garden/journal'
import { questReady } from '../../garden/weekly-quests'
import { count } from '../../state/counters'
import { type GameState, type ModeId, S } from '../../state/game-state'
import { saveStore } from '../../state/save-port'
import { recordRound } from '../daily-budget'
import { install as learnFromPlay } from '../side-experience'
import { quote } from './computer-runs'
import { countDeed } from './events'
import { type Outcome, payRound, treatPet } from './matches'
import { type AwardStep, applyStep, steps } from './recorded-steps'
import {
  type DepthProof,
  finishAward,
  finishDepth,
  finishSolo,
  type MatchAward,
  type SoloEnding,
} from './recovery'

// These hooks are set once, when the module loads, and stay in place for the tests below. The two
// listeners write into S at the moment their event fires, so a quest or festival that becomes
// ready leaves a mark in the live state.
learnFromPlay()
questReady.on(() => void Object.assign(S.moreBadges, { weekly: true }))
festivalReady.on(() => void Object.assign(S.moreBadges, { festival: true }))

const { clone } = saveStore

/** All of a state but when it was stored, and which rewards it has seen. */
function progressOf(state: GameState): object {
  // Finishing writes both of these itself: close sets lastSeen to the time of finishing and adds a
  // ledger entry. The run that was never cut off has neither, so they would differ even when the
  // reward is right.
  const { lastSeen: _seen, tx: _ledgers, ...progress } = clone(state)
  // close calls noteOpen before it hands a state back. The reference state never went through
  // close, so it gets the same call here.
  noteOpen(undefined, progress)
  return progress
}

/**
 * The generator stays below 1, so the index stays inside the list: with three entries a draw of
 * 0.7 gives floor(2.1) = 2, the last one.
 */
const pick = <T>(random: () => number, ...list: T[]): T => list[Math.floor(random() * list.length)]

/** A family somewhere in its life: a new level, a star, a quest or a festival may be near. */
function someone(random: () => number): GameState {
  // The bound itself is never drawn: upTo(101) gives 0 to 100, and 1 + upTo(30) gives 1 to 30.
  const upTo = (most: number) => Math.floor(random() * most)
  const bond = upTo(60)
  // The level has to fit the bond points, or the first treat would start from a state that
  // contradicts itself. A bond of 0 gives level 1, 48 gives sqrt(4) + 1 = 3, and the highest draw,
  // 59, still gives 3.
  const pet = { joy: upTo(101), weight: 600 + upTo(900), bond, bondLvl: Math.floor(Math.sqrt(bond / 12) + 1) }
  family(pick<ModeId>(random, 'easy', 'standard', 'hard'), { ...pet, klv: 1 + upTo(30), kxp: upTo(3) })
  // The clock is moved before the rounds below are recorded, because they are booked under
  // Date.now().
  vi.setSystemTime(NOON + upTo(300) * DAY)
  Object.assign(S, { coins: upTo(999), stars: upTo(9), perfectStarCarry0032: upTo(2) })
  Object.assign(S.stats, { games: upTo(99), coinsEarned: upTo(999) })
  // Between 0 and 7 earlier rounds are already in the daily budget, so some states start with part
  // of the day used up.
  for (let round = upTo(8); round > 0; round--) recordRound(S, 'fruit', upTo(90), Date.now())
  for (let round = upTo(12); round > 0; round--) questEvent('game')
  indexState(S, SPECIES)
  // This is the shared S, not a copy. Later calls change it in place, so a test that needs an
  // earlier point must clone it first.
  return S
}

/**
 * The generators keep their position. Each test that loops over them goes on where the one before
 * stopped, so a test run alone sees other families than in a full run.
 */
const seeds = Array.from({ length: 60 }, (_, seed) => mulberry32(seed + 1))

const SOLO: GameId[] = ['fruit', 'memory', 'simon', 'pfotenlotse', 'pfotenschlange']

test('a round alone ends the same, wherever its reward was cut off', () => {
  for (const random of seeds) {
    const state = someone(random)
    const time = Date.now()
    const game = pick(random, ...SOLO)
    const outcome = pick<Outcome>(random, 'win', 'loss', 'score')
    const facts = { id: game, score: Math.floor(random() * 60), outcome, difficulty: state.mode }
    const { coins } = payRound(state, facts, time)
    treatPet(state, state.pets[0], game)
    indexState(state, SPECIES)
    // The copy is taken after paying, treating and indexing, which is where the steps of
    // finishSolo begin. The proof's coins are therefore not paid again; they only go into the
    // daily record.
    const cutOff = clone(state)
    // The game goes on
    setCur({ id: game } as GameRun)
    // From here to recordRound the order is that of the steps in finishSolo, without the diary
    // note, which this proof does not carry.
    count(state, 'games')
    questEvent('game')
    questEvent(`game:${game}`)
    recordRound(state, game, coins, time)
    const whole = progressOf(state)
    // The game was closed, after each of the steps in turn
    const petBound = game !== 'memory'
    // Each deed is counted in three separate steps, so the cut can also fall in the middle of a
    // deed.
    const ran = (deed: 'game' | `game:${string}`) =>
      [0, 1, 2].map(step => () => countDeed(cutOff, deed, step, time, petBound))
    // The empty first entry stands for the diary step. With eight entries, next runs from 1, where
    // all but the diary is missing, to 8, where only the daily record is left.
    const done = [() => {}, () => count(cutOff, 'games'), ...ran('game'), ...ran(`game:${game}`)]
    done.forEach((step, i) => {
      // The steps add up on cutOff from pass to pass. finishSolo works on a clone, so finishing
      // does not move cutOff ahead.
      step()
      const proof: SoloEnding = {
        phase: 'ending',
        game,
        mode: state.mode,
        petId: 'pet-0',
        at: time,
        next: i + 1,
        coins,
        result: { localRunId: `run:${game}:1` },
      }
      // Finishing happens a day later than the round. The deeds and the daily record must still be
      // booked under the proof's own time, while the ledger entry carries the later one.
      const finished = finishSolo(cutOff, proof, time + DAY)
      expect(progressOf(finished), `${game} after step ${i}`).toEqual(whole)
      expect(finished.tx.matches).toEqual({ [`run:${game}:1`]: time + DAY })
    })
  }
})

/**
 * The keys double as the list of computer games for two tests, so an entry added here is covered
 * by both.
 */
const FACTS: Partial<Record<GameId, object>> = {
  duel: {},
  c4: {},
  turmbau: {},
  arena: { A: { name: 'Lotta', hp: 9 }, B: { name: 'Boo', hp: 0 }, ligaOffen: false, teams: null },
}

test('a match against the computer ends the same, however many of its changes are stored', () => {
  for (const random of seeds) {
    const state = someone(random)
    const time = Date.now()
    const game = pick(random, ...(Object.keys(FACTS) as GameId[]))
    const win = pick(random, true, false)
    const score = 1 + Math.floor(random() * 30)
    const result = { game, localRunId: 'run:x', score, win, data: FACTS[game]! }
    const { snapshots } = quote(state, result, time)
    const { tx: _ledgers, lastSeen: _seen, ...before } = state
    const changes = steps(before, snapshots)
    const whole = progressOf(snapshots.at(-1) as GameState)
    // This clone must still be unpaid, so the test also relies on quote leaving the state it was
    // given unchanged.
    let cutOff = clone(state)
    changes.forEach((step, i) => {
      const proof = { playMode: 'ai', phase: 'ending', mode: state.mode, petId: null, result } as const
      // Stored and remaining changes must meet without gap or overlap: of three changes, at i = 1
      // cutOff holds the first and the proof brings the other two. An empty remainder is never
      // tried, since finishSolo refuses it.
      const finished = finishSolo(cutOff, { ...proof, remaining: changes.slice(i) }, time)
      expect(progressOf(finished), `${game} after change ${i}`).toEqual(whole)
      cutOff = applyStep(cutOff, step)
    })
  }
})

/**
 * The overrides replace whole fields, so a case that alters one value of original has to spread
 * the rest back in. The defaults fit together: the receipt begins with the matchId and a colon,
 * and seat 2 is the winner.
 */
const room = (more: Partial<MatchAward> = {}): MatchAward => ({
  family: 'room007',
  mode: 'petpong',
  seat: 2,
  petId: 'pet-0',
  matchId: 'm',
  difficulty: 'standard',
  original: { game: 'petpong', receipt: 'm:7', winner: 2, score: 20 },
  ...more,
})

test('a match of several phones is paid once, and goes on where it was cut off', () => {
  for (const random of seeds) {
    const state = someone(random)
    const time = Date.now()
    // finishAward pays on a clone, so state is still unpaid when it is copied for the second run.
    const whole = finishAward(state, room(), time)
    expect(Object.keys(whole.tx.matches)).toEqual(['room007:m:7:seat-2'])
    const cutOff = clone(state)
    const { coins } = payRound(
      cutOff,
      { id: 'petpong', score: 20, outcome: 'win', difficulty: 'standard' },
      time,
    )
    const [pet] = cutOff.pets
    // treatPet changes the pet in place, so the old level has to be read before it.
    const { bondLvl } = pet
    treatPet(cutOff, pet, 'petpong')
    indexState(cutOff, SPECIES)
    const diary = pet.bondLvl > bondLvl ? { name: pet.name, level: pet.bondLvl } : null
    // Phase 0 with progress means paid, but no later step done. Without progress, finishAward
    // would pay the round a second time.
    const finished = finishAward(cutOff, room({ progress: { phase: 0, at: time, coins, diary } }), time)
    expect(progressOf(finished)).toEqual(progressOf(whole))
  }
})

test('in a save from before the gardens all stays open that was', () => {
  family('standard', {})
  // The spread makes a new outer object, so the deletes below do not reach S.
  const old: Partial<GameState> = { ...S, stats: { ...S.stats, games: 60 } }
  delete old.tx
  delete old.unlocks
  const finished = finishAward(old as GameState, room(), NOON)
  expect(finished.tx.matches).toEqual({ 'room007:m:7:seat-2': NOON })
  expect(contentAccess(finished, 'c007_letter')).toBe(true)
})

const descent: DepthProof = {
  phase: 'room',
  runId: 'r',
  petId: 'pet-0',
  dungeon: 'scheune',
  tier: 3,
  elite: false,
  loot: { coins: 25, kxp: 9, mats: ['faden', 'nuss', 'perle', 'nuss', 'honig'] },
}

test('where a save names no active pet, the first one is rewarded', () => {
  // Two pets are needed: with only one, a reward for the wrong pet could not show.
  family('standard', {}, {})
  const { activeIdx: _first, ...unnamed } = S
  const after = (state: GameState) => {
    const matches = (Object.keys(FACTS) as GameId[]).map(game => {
      const result = { game, localRunId: 'run:x', score: 1, win: true, data: FACTS[game]! }
      return quote(state, result, NOON).snapshots.at(-1) as GameState
    })
    const ended = [finishAward(state, room(), NOON), finishDepth(state, descent, NOON).state]
    return [...matches, ...ended].map(({ pets }) => pets)
  }
  expect(after(unnamed as GameState)).toEqual(after(S))
})

test('a way down that was cut off is a retreat', () => {
  family('standard', { lossStreak: 2, klv: 50 })
  const { state, cause } = finishDepth(S, descent, NOON)
  expect(cause).toEqual({ action: 'depth-finish', runId: 'r', won: false, rare: null })
  // A retreat keeps about half: 13 of 25 coins, 5 of 9 kxp and the first 3 of 5 mats. It does not
  // count as a run.
  expect(state).toMatchObject({ coins: 13, mats: { faden: 1, nuss: 1, perle: 1 }, tiefen: { runs: 0 } })
  expect(state.pets[0]).toMatchObject({ kxp: 5, lossStreak: 0, narben: [{ id: 'n0' }] })
  // Its end was booked, but for the last step
  const finish = { won: true, rare: null, at: NOON, next: 1, diary: null }
  // In the ending phase the loot counts as booked, so the coins stay at 0. Starting at step 1
  // skips the diary note but still passes the victory to battleScar, which clears the streak of 2.
  const ended = finishDepth(S, { ...descent, phase: 'ending', finish }, NOON).state
  expect([ended.coins, ended.pets[0].lossStreak]).toEqual([0, 0])
})

test('a proof that does not hold changes nothing', () => {
  family('standard', {}, {})
  const before = clone(S)
  // The defaults form a valid proof, and each case spoils one thing, so the expected code can be
  // traced to that change.
  const solo = (more: object): SoloEnding => ({
    phase: 'ending',
    game: 'fruit',
    mode: 'standard',
    petId: null,
    at: NOON,
    next: 0,
    coins: 5,
    result: { localRunId: 'run:1' },
    ...more,
  })
  const recorded = (...remaining: AwardStep[]) => solo({ playMode: 'ai', remaining })
  const award = (more: object) => () => finishAward(S, room(more), NOON)
  const ended = (more: object) => () => finishSolo(S, solo(more), NOON)
  const deep = (more: object) => () => finishDepth(S, { ...descent, ...more }, NOON)
  const set = (path: (string | number)[], value: unknown): AwardStep => [{ op: 'set', path, value }]
  // Several cases lie just past a limit: seat 4 where 3 is the highest, phase 5 where 4 is, and a
  // round one millisecond after the time of finishing. The calls are wrapped in functions so that
  // expect can catch what they throw.
  const cases: [string, () => unknown, string][] = [
    ['an unknown game', award({ mode: '__proto__' }), 'MATCH_RECOVERY_BINDING'],
    ['a seat too many', award({ seat: 4 }), 'MATCH_RECOVERY_BINDING'],
    ['another receipt', award({ matchId: 'n' }), 'MATCH_RECOVERY_BINDING'],
    [
      'a score that is none',
      award({ original: { ...room().original, score: '9' } }),
      'MATCH_RECOVERY_BINDING',
    ],
    ['another pet', award({ petId: 'pet-1' }), 'MATCH_RECOVERY_PET'],
    [
      'coins that are none',
      award({ progress: { phase: 1, at: NOON, coins: null } }),
      'MATCH_RECOVERY_PROGRESS',
    ],
    ['a step too many', award({ progress: { phase: 5, at: NOON, coins: 1 } }), 'MATCH_RECOVERY_PROGRESS'],
    ['a round of words', ended({ coins: 'many' }), 'SOLO_RECOVERY_BINDING'],
    ['a round of tomorrow', ended({ at: NOON + 1 }), 'SOLO_RECOVERY_BINDING'],
    ['a match as a round', ended({ game: 'c4' }), 'SOLO_RECOVERY_BINDING'],
    ['a name that every map has', ended({ result: { localRunId: '__proto__' } }), 'SOLO_RECOVERY_BINDING'],
    ['no change at all', () => finishSolo(S, recorded(), NOON), 'AI_RECOVERY_BINDING'],
    ['a purse of words', () => finishSolo(S, recorded(set(['coins'], 'many')), NOON), 'SYNC_JOURNAL'],
    ['a pet of words', () => finishSolo(S, recorded(set(['pets', 0, 'joy'], null)), NOON), 'SYNC_JOURNAL'],
    ['loot of words', deep({ loot: { coins: '9', kxp: 1, mats: [] } }), 'DEPTH_RECOVERY_BINDING'],
    ['another explorer', deep({ petId: 'pet-1' }), 'DEPTH_RECOVERY_PET'],
    ['an end of which nothing is known', deep({ phase: 'ending' }), 'DEPTH_RECOVERY_PHASE'],
  ]
  for (const [what, finish, code] of cases) expect(finish, what).toThrow(code)
  // One check after all cases is enough, because a change left behind by any of them would still
  // be in S.
  expect(S).toEqual(before)
})
