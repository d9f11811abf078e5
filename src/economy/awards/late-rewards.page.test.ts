/*
 * Plays rounds in the real page and ends them there, then pays the same result to a state copied
 * just before the end, by the path for rewards that come late. Both ways must leave the same
 * progress, so a rule changed on one path alone fails here. Each test enters the game once, and
 * its rounds follow each other on one save, so later rounds meet what earlier ones have booked.
 * The chances are seeded, which makes a failure repeatable.
 */
import { expect, test } from 'vitest'
import { mulberry32 } from '../../core/seeded'
import type { GameId } from '../../games/catalogue'
import type { GameRun } from '../../games/run'
import type { published as matches } from '../../online/matches/computer-results'
import type { GameState } from '../../state/game-state'
import { testGame } from '../../surfaces/test-game'
import type { published as awards } from './pack'

const game = testGame()

interface Games {
  cur: GameRun
  _nextMatchMode: string
  open(id: string): boolean
  start(): boolean
  end(win?: boolean | null): boolean
  close(): void
}
type Engines = Record<string, { end?(run: GameRun): void; finish?(run: GameRun): void }>
type Page = typeof awards & typeof matches & { S: GameState; Games: Games; GAMEIMPL: Engines }
const page = () => game.frame.contentWindow as unknown as Page

/** All of a state but when things happened, and what is noted while it is drawn or stored. */
const progressOf = (state: object): object =>
  JSON.parse(
    JSON.stringify(state, (key, value) =>
      ['lastSeen', 'extSeq', 'tx', 't', 'clock', 'weightState', 'tasks042'].includes(key) ? undefined : value,
    ),
  )

const pets = [
  {
    id: 'a',
    species: 'mopsi',
    name: 'Lotta',
    stage: 'adult',
    weight: 900,
    joy: 40,
    ene: 100,
    bond: 8,
    klv: 3,
  },
]

/** Opens and begins a game, and ends it as somebody might; answers the state before and what is known of the end. */
function play(id: GameId, random: () => number, mode = '') {
  const { Games, S } = page()
  // Energy goes back to 100, as at the start, so that no round depends on what earlier ones have
  // used up.
  S.pets[0].ene = 100
  Games._nextMatchMode = mode
  Games.open(id)
  Games.start()
  const run = Games.cur
  // From 0 to 49; a round without points is among them, for which `rawPrize` gives 0.
  run.score = Math.floor(random() * 50)
  // The run still goes on here. The copy is taken after opening and starting, so whatever these
  // two change is in both states that are compared.
  return {
    run,
    before: JSON.parse(JSON.stringify(S)) as GameState,
    win: [true, false, undefined][Math.floor(random() * 3)],
  }
}

test('what a round has paid, a proof that comes late pays as well', async () => {
  await game.enter({ pets, stats: { games: 3 }, mode: 'hard' })
  const { Games, PetAwardBookkeeping: pack } = page()
  const { games, species, items, ai } = pack.catalog
  // Games, items and names of computer players, in this order; whoever adds one has to raise its
  // number here.
  expect([games, items, ai.names].map(table => Object.keys(table).length)).toEqual([28, 179, 12])
  const random = mulberry32(7)
  const solo = Object.keys(games).filter(id => games[id].cat === 'solo') as GameId[]
  // Three times over, since a game played again on the same day is paid by its repeat share and
  // has a best score to beat.
  for (const id of [...solo, ...solo, ...solo]) {
    const { run, before, win } = play(id, random)
    // Captured before the live end, while the run is as it was played.
    const result = page().PetCaptureSoloResult(run, win)
    Games.end(win)
    const time = Date.now()
    // What the server makes of it: the round is paid, all the rest is still to come
    const { score, data } = result
    // Without a winner the points alone count and are paid in full, while a loss keeps 15 percent:
    // of 10 coins, 1 is left.
    const outcome = win === undefined ? 'score' : win ? 'win' : 'loss'
    const difficulty = before.mode
    // This pays `before` itself and answers only the coins, so what follows goes on from a paid
    // state.
    const coins = pack.awards.quoteSolo(before, { id, score, outcome, difficulty, data }, time)
    const [pet] = before.pets
    const { joy, weight, bond } = games[id].petEffects
    Object.assign(pet, { joy: Math.min(100, pet.joy + joy), weight: Math.max(600, pet.weight + weight) })
    const { levelUp, level } = pack.nutrition.applyBond(pet, bond, before)
    pack.derived.index(before, species)
    const diary = levelUp ? { name: pet.name, level } : null
    const proof = { phase: 'ending', game: id, mode: before.mode, petId: 'a', at: time, next: 0 } as const
    const late = page().PetFinishInterruptedSolo(before, { ...proof, coins, diary, result }, time)
    expect(progressOf(late), id).toEqual(progressOf(page().S))
    // `progressOf` leaves out `tx`, so the names under which matches are booked are compared on
    // their own.
    expect(Object.keys(late.tx.matches)).toEqual(Object.keys(page().S.tx.matches))
    Games.close()
  }
})

/** How matches against the computer may end, for the player at this phone. */
const MATCHES: Partial<Record<GameId, (won: boolean, data: never) => void>> = {
  duel: (won, data: object) => Object.assign(data, { s1: won ? 6 : 5, s2: won ? 5 : 6 }),
  petpong: (won, data: object) => Object.assign(data, { over: true, winner: won ? 0 : 1 }),
  c4: (won, data: object) =>
    Object.assign(data, { over: true, winCells: [[0, 0]], turn: won ? 1 : 2, moves: 9 }),
  turmbau: (won, { lanes: [own, other] }: { lanes: { h: number }[] }) =>
    Object.assign(won ? own : other, { h: 8 }),
}

test('so does a match against the computer, change by change', async () => {
  await game.enter({ pets, stats: { games: 3 }, mode: 'hard' })
  const { Games, GAMEIMPL, PetAwardBookkeeping: pack } = page()
  const random = mulberry32(9)
  const ids = Object.keys(MATCHES) as GameId[]
  for (const id of [...ids, ...ids, ...ids]) {
    const { run, before } = play(id, random, 'ai')
    const won = random() < 0.5
    // The end is written into the run first, because the result is captured from it.
    MATCHES[id]!(won, run.data as never)
    const result = page().PetCaptureAiResult(run, won)
    const { end, finish } = GAMEIMPL[id]
    // These two are ended by `Games`, the others by their own engine, through `end` or else
    // `finish`.
    if (id === 'duel' || id === 'petpong') {
      run.score = result.score
      Games.end(won)
    } else (end ?? finish)!(run)
    const time = Date.now()
    // Unlike `quoteSolo`, this works on a clone, so `before` can still serve as the start of the
    // late payment.
    const { snapshots } = pack.ai.quote(before, result, time)
    // The snapshots come without these two fields, so the start must lose them too before changes
    // are drawn from one to the next.
    const { tx: _t, lastSeen: _l, ...start } = before
    const remaining = pack.ai.steps(start, snapshots)
    const proof = {
      playMode: 'ai',
      phase: 'ending',
      mode: before.mode,
      petId: 'a',
      result,
      remaining,
    } as const
    const late = page().PetFinishInterruptedSolo(before, proof, time)
    expect(progressOf(late), id).toEqual(progressOf(page().S))
    Games.close()
  }
})
