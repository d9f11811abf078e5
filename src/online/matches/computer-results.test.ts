/*
 * Feeds finished runs to captureAiResult and checks what is reported of them: who has won, the
 * points, and the few facts that are kept. The run helper supplies a finished match against the
 * computer with a score of 7, and each case changes only what it is about.
 */
import { expect, test } from 'vitest'
import { mulberry32 } from '../../core/seeded'
import { newData } from '../../games/cards/rules'
import { newTeamFight, randomOpponent } from '../../games/combat/arena-fight'
import { petpong } from '../../games/rooms/pong-rules'
import type { GameRun } from '../../games/run'
import { captureAiResult } from './computer-results'

const random = mulberry32(5)
const run = (id: GameRun['id'], data: object, more: Partial<GameRun> = {}): GameRun => ({
  id,
  data,
  score: 7,
  state: 'over',
  matchMode: 'ai',
  runId: 'run:1',
  ...more,
})

test('who has won is declared, or follows from the points', () => {
  // At 5:5 without a declared winner, win is null. The exact comparison also shows that target
  // isn't passed on.
  const duel = run('duel', { round: 11, phase: 'cool', s1: 5, s2: 5, target: -1 })
  expect(captureAiResult(duel)).toEqual({
    game: 'duel',
    localRunId: 'run:1',
    score: 7,
    win: null,
    data: { round: 11, phase: 'cool', s1: 5, s2: 5 },
  })
  // A declared result goes before the points, so the same 5:5 counts as lost.
  expect(captureAiResult(duel, false).win).toBe(false)
})

test('a game by common rules says itself how it has ended', () => {
  const pong = petpong.create(2, 1)
  expect(() => captureAiResult(run('petpong', pong))).toThrow('AI043_RESULT_NOT_TERMINAL')
  // Winner 0 is the player, so win is true although false was declared. The score of 20 comes from
  // the rules of the game and not from the 7 of the run.
  Object.assign(pong, { over: true, winner: 0 })
  pong.players[0].score = 5
  expect(captureAiResult(run('petpong', pong), false)).toMatchObject({ win: true, score: 20 })
})

test('nobody learns the cards, and of a fight only who stood and fell', () => {
  const { data } = captureAiResult(run('cards', newData(random)), true)
  // Two hands of seven cards become two numbers; with toEqual, a hand that slipped through would
  // fail here.
  expect(data).toEqual({ handSizes: [7, 7], cur: 0, over: false, actionLock: false, turnRunning: false })
  const own = {
    petIdx: 1,
    pet: { ...randomOpponent(random), klv: 3, tal: { atk: 1, def: 1, spd: 1 }, bondLvl: 1 },
  }
  const fight = newTeamFight([own, own], [randomOpponent(random), randomOpponent(random)], true, random)
  const { A, teamB } = fight
  const fighter = { name: A.name, hp: A.hp, max: A.max, petIdx: 1 }
  // Only the own pets have a petIdx; for the others it comes out as null.
  expect(captureAiResult(run('arena', fight), true).data).toMatchObject({
    A: fighter,
    ligaOffen: true,
    teams: {
      own: [fighter, fighter],
      other: teamB!.map(({ name }) => ({ name, petIdx: null })),
      boss: false,
    },
  })
})

test('only matches against the computer, and only games that it plays', () => {
  // "c4" is a known game, so it can only be the live match mode that is refused here.
  expect(() => captureAiResult(run('c4', {}, { matchMode: 'live' }))).toThrow('AI_RESULT_OWNER')
  expect(() => captureAiResult(run('fruit', {}))).toThrow('AI_RESULT_GAME')
})
