/*
 * Runs the bot against the real rules of its three games, with no canvas and no clock: time passes
 * only by ticks of a sixtieth of a second. In each loop step comes before tick, because the bot
 * acts on the state that the rules then move on. Fixed seeds make the matches repeatable, and some
 * tests set the board, a paddle or the random numbers by hand to force one situation.
 */
import { describe, expect, test } from 'vitest'
import { BOT_PROFILES, BotController, captureBotFacts } from './bots'
import { bombengarten } from './rooms/bomb-garden-rules'
import type { Kernel, RoomAction, RoomState } from './rooms/kernel'
import { pfotenflitz } from './rooms/paw-dash-rules'
import { petpong } from './rooms/pong-rules'

/**
 * The keys serve as ids for the bot too. The cast is needed because each kernel takes a state of
 * its own.
 */
const GAMES: Record<string, Kernel<never & RoomState>> = { petpong, pfotenflitz, bombengarten } as never

/** A match against somebody who only looks on. */
function play(id: string, seed: number, difficulty = 'standard') {
  const s = GAMES[id].create(2, seed, seed % 3, difficulty)
  const bot = new BotController(id, difficulty, seed)
  const log: [number, RoomAction][] = []
  while (!(s as RoomState).over) {
    // Logs only what the rules accepted, with the time before the tick.
    for (const action of bot.step(s)) log.push([(s as RoomState).time, action])
    GAMES[id].tick(s, 1 / 60)
  }
  return { s: s as RoomState, log }
}

test.each(Object.keys(GAMES))('%s: the same seed plays the same match, and an idle player loses', id => {
  const { s, log } = play(id, 7)
  expect(play(id, 7)).toEqual({ s, log })
  // Keeps the bot from passing by a win in which it hardly did anything.
  expect(log.length).toBeGreaterThan(5)
  expect(s.winner).toBe(1)
})

test('it plays seat 1 of the three games of skill, and a seed of 0 counts as 1', () => {
  expect(() => new BotController('pfotenschlange', 'easy', 1)).toThrow('AI043_OWNER')
  // A name that every object inherits must not pass for a game, nor, below, for a difficulty:
  // there it falls back to standard.
  expect(() => new BotController('constructor', 'easy', 1)).toThrow('AI043_OWNER')
  expect(() => new BotController('petpong', 'easy', 1, 0)).toThrow('AI043_OWNER')
  expect(new BotController('petpong', 'constructor', 0)).toMatchObject({
    seed: 1,
    profile: BOT_PROFILES.standard,
  })
  // A state of another game is left alone.
  expect(new BotController('petpong', 'easy', 1).step(bombengarten.create(2, 1))).toEqual([])
})

test.each(['easy', 'standard', 'hard'])('Pet Pong, %s: a steady player scores now and then', difficulty => {
  const { paddle, reaction } = BOT_PROFILES[difficulty]
  const s = petpong.create(2, 3)
  const bot = new BotController('petpong', difficulty, 3)
  // The limit ends a match in which nobody gets through; the score below then fails the test
  // instead of the loop running forever.
  while (!s.over && s.time < 900) {
    Object.assign(s.players[0], { y: s.ball.y - 0.08, target: s.ball.y - 0.08 })
    for (const action of bot.step(s)) {
      // Any other action counts as 9, far above what is allowed. One decision may move the paddle
      // by speed times reaction: 0.156 for easy, 0.14 for standard, 0.112 for hard.
      const way = action.kind === 'paddle' ? Math.abs(action.y - s.players[1].y) : 9
      expect(way).toBeLessThanOrEqual(paddle * reaction + 1e-9)
    }
    petpong.tick(s, 1 / 60)
  }
  expect(s.players[0].score).toBe(7)
})

describe('Plush Bomb Garden', () => {
  test('no bomb without a way out, and one cell a decision', () => {
    const s = bombengarten.create(2, 1)
    const bot = new BotController('bombengarten', 'hard', 1)
    // Closed in, with cushions on both sides
    s.board[8 * 13 + 11] = 1
    s.board[9 * 13 + 10] = 1
    // Five seconds of play. A reaction of 0.08 seconds means a decision on every fifth tick, so
    // the bot has many chances to err, and the step after the loop is a decision again.
    for (let i = 0; i < 300; i++) {
      expect(bot.step(s).some(({ kind }) => kind === 'bomb')).toBe(false)
      bombengarten.tick(s, 1 / 60)
    }
    // Opens a way round a corner: along row 9 to column 9, then to row 8, out of line with a bomb
    // laid at the start.
    s.board[9 * 13 + 10] = 0
    s.board[9 * 13 + 9] = 0
    s.board[8 * 13 + 9] = 0
    const before = s.players[1].x
    expect(bot.step(s).map(({ kind }) => kind)).toEqual(['bomb', 'move'])
    // Four ticks are 0.067 seconds, less than the reaction, so these steps decide nothing new;
    // they can only stop the pet once it has entered its cell.
    for (let i = 0; i < 4; i++) {
      bombengarten.tick(s, 1 / 60)
      bot.step(s)
    }
    expect(s.players[1].x).toBe(before - 1)
  })
})

test('Paw Dash: a planned miss lets the whole obstacle come', () => {
  const s = pfotenflitz.create(2, 1)
  const bot = new BotController('pfotenflitz', 'easy', 1)
  // 0 lies below every error rate, so each plan is a miss.
  bot.random = () => 0
  while (s.players[1].hits === 0) {
    expect(bot.step(s)).toEqual([])
    pfotenflitz.tick(s, 1 / 60)
  }
  // The very first obstacle was hit, not a later one.
  expect(s.players[1].hitObstacle).toBe(0)
})

test('the facts of an ended match hold what its reward needs and nothing else', () => {
  const s = pfotenflitz.create(2, 1, 2)
  // toEqual also fails on a surplus key, so a new field of the runner cannot slip into the facts.
  expect(captureBotFacts('pfotenflitz', s)).toEqual({
    variant: 2,
    time: 0,
    over: false,
    winner: null,
    players: [0, 1].map(() => ({ x: 0, hits: 0, finished: null })),
  })
  expect(captureBotFacts('petpong', petpong.create(2, 1))).toMatchObject({
    variant: 0,
    players: [{ score: 0 }, { score: 0 }],
  })
  // A game the bot does not play, no state at all, and a match of three.
  const refused = [
    ['pfotenschlange', s],
    ['pfotenflitz', null],
    ['pfotenflitz', pfotenflitz.create(3, 1)],
  ] as const
  for (const [id, state] of refused) expect(() => captureBotFacts(id, state)).toThrow('AI043_RESULT_GAME')
})
