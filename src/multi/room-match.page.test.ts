/*
 * Plays matches between two phones inside one page: the page's own room is one phone, and a second
 * engine built from the page's class is the other. Each engine's send calls the other's receive
 * directly, so no network takes part. The first and last tests share a setup with the page as
 * host; the middle one turns the roles round and makes it the guest. Input goes through the page's
 * real controls, and the checks compare room state, the running game and the stored bookings.
 */
import { expect, test } from 'vitest'
import type { PongState } from '../games/rooms/pong-rules'
import type { GameRun } from '../games/run'
import { testGame, wait } from '../surfaces/test-game'
import type { beginRelay } from './room'
import type { RoomEngine } from './room-engine'

const game = testGame()

interface Page {
  Games: { cur: GameRun<PongState> | null; end(win: boolean): boolean }
  ZibboRoom007: RoomEngine & { beginRelay: typeof beginRelay }
  ZibboRoomEngine007: typeof RoomEngine
}
const page = () => game.frame.contentWindow as unknown as Page
/**
 * A missing element gives an empty string, so waiting for no words also covers a countdown that
 * has been removed.
 */
const words = (selector: string) => game.page()!.querySelector(selector)?.textContent ?? ''

/** This phone is the host; the other one is played by the test. */
async function meet(): Promise<RoomEngine> {
  await game.enter({})
  await game.until('the room', () => page().ZibboRoom007)
  const { ZibboRoom007: room, ZibboRoomEngine007: Engine } = page()
  const profile = { name: 'Ben <b>', species: 'mopsi', stage: 'adult', mode: 'hard' }
  const guest = new Engine({ send: (_to, text) => room.receive('guest', text) }, { profile: () => profile })
  // The guest had to exist first, as this closes the loop between both engines.
  room.io.send = (_to, text) => guest.receive('host', text)
  room.hosted({ roomId: 'r1' })
  guest.joining({ roomId: 'r1' })
  room.connected('guest')
  guest.connected('host', { playerId: 'guest' })
  expect([guest.ready(true), room.ready(true)]).toEqual([true, true])
  room.beginRelay()
  expect(room.start()).toBe(true)
  return guest
}

test('two phones count down, play, pause and see the same end, which pays once', async () => {
  const guest = await meet()
  const { ZibboRoom007: room, Games } = page()
  expect(Games.cur).toMatchObject({ id: 'petpong', matchMode: 'room007', state: 'play' })
  await game.until('the countdown', () => /[123]/.test(words('#room007-countdown')))
  await game.until('play', () => room.state === 'playing' && !words('#room007-countdown'))

  await game.drag('#gamecanvas', [
    [0, 30],
    [0, 400],
  ])
  // The guest hears a moment later that play has begun
  await game.until('the guest', () => guest.input({ kind: 'paddle', y: 0 }))
  const targets = () => Games.cur!.data.players.map(({ target }) => target)
  // Joining both targets into one string makes them match in the same poll: 0.88 from the drag on
  // the host, 0.12 from the guest's y of 0.
  await game.until('both paws', () => `${targets()}` === '0.88,0.12')

  await game.press('#g-pause')
  await game.until('the pause', () => room.state === 'paused' && Games.cur!.state === 'paused')
  await game.press('#g-pcard .ghost')
  // The name holds markup on purpose: reading it back as text shows that the roster escaped it.
  // Seat 1 is listed as 2.
  await game.until('Ben', () => words('#room007-panel li:last-child b') === '2. Ben <b>')
  await game.press('#room007-panel [data-room-resume]')
  await game.until('going on', () => room.state === 'playing' && Games.cur!.state === 'play')

  expect(Games.end(true)).toBe(false)
  // This is the live state the host steps, so the changes below count from its next tick.
  const { players, ball } = room.ruleState as PongState
  players[0].score = 6
  Object.assign(room.ruleState!, { serve: 0 })
  Object.assign(ball, { x: 0.98, vx: 0.9 })
  await game.until('the end', () => Games.cur?.state === 'over')
  expect(Games.cur).toMatchObject({ win: true, score: 28 })
  // The winner is a seat number, 0 for the host on both phones, while the score belongs to the
  // receiving seat: 28 there, 0 here.
  expect(guest.result).toMatchObject({ winner: 0, score: 0 })
  const booked = Object.keys(game.stored().tx.matches)
  // The key ends in the player's id, and a single key means a single payment.
  expect(booked).toEqual([`room007:r1:${room.matchId}:host`])
  await game.press('.game-result .btn')
  await game.press('#room007-panel [data-act=leave]')
  await game.until('the way back', () => !Games.cur && room.state === 'idle')
})

test('a prize waits for the last moves at a table of cards, but not longer than the others do', async () => {
  await game.enter({})
  await game.until('the room', () => page().ZibboRoom007)
  const { ZibboRoom007: room, ZibboRoomEngine007: Engine, Games } = page()
  const profile = { name: 'Ben', species: 'mopsi', stage: 'adult', mode: 'standard' }
  const host = new Engine({ send: (_to, text) => room.receive('host', text) }, { profile: () => profile })
  room.io.send = (_to, text) => host.receive('guest', text)
  host.hosted({ roomId: 'r1' })
  host.choose('cards')
  room.joining({ roomId: 'r1' })
  host.connected('guest')
  room.connected('host', { playerId: 'guest' })
  expect([room.ready(true), host.ready(true), host.start()]).toEqual([true, true, true])
  // Nothing else ticks this bare engine, so the test moves its time on by hand.
  while (host.state === 'countdown') host.tick(0.1)
  // A line that breaks now holds the table in the middle of a move
  Object.assign(Games.cur!, { _originalAnimating: true })
  host.ruleState!.over = true
  host.tick(0.1)
  await wait(100)
  expect([room.state, Games.cur?.state, game.stored().stats.games]).toEqual(['result', 'play', 0])
  // The host's next lobby makes the guest drop the old match, and that abort shows the waiting
  // outcome at once, which books the prize.
  host.rematch()
  expect([room.state, Games.cur?.state]).toEqual(['lobby', 'over'])
  expect(Object.keys(game.stored().tx.matches)).toEqual([`room007:r1:${room.matchId}:guest`])
  // Its player still sees how it went
  await game.shown('#gamearea .game-result')
  // The result stays for about four seconds before the game closes and the panel opens.
  await game.until('the room', () => !Games.cur && words('#room007-panel'))
})

test('who leaves ends the match for all, without a prize', async () => {
  const guest = await meet()
  await game.press('#g-quit')
  await game.press('#dlg .btn.danger')
  await game.until('the end', () => !page().Games.cur)
  expect(guest.state).toBe('lobby')
  expect(game.stored().stats.games).toBe(0)
})
