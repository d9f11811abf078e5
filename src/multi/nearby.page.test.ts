/*
 * Plays the rooms of neighbouring phones in a real page, through its buttons and the bridge that
 * the phone app would provide. The first test links the page to a second phone, an engine driven
 * by a timer, over a broadcast channel, and goes from invitation to match, lost line, return and
 * leaving. The second puts a hand-made bridge in its place, which first fails and then reports odd
 * news. Both set `ben`, which is ended after each test.
 */
import { afterEach, expect, test } from 'vitest'
import { nearbyRooms } from '../../host/nearby'
import { testGame } from '../surfaces/test-game'
import type { RoomEngine } from './room-engine'

const game = testGame()

interface Page {
  PetBridge: object
  Games: { open(id: string): boolean }
  ZibboRoom007: RoomEngine & { invitation: object; _launching: boolean }
  ZibboRoomEngine007: typeof RoomEngine
}
/**
 * Asks the frame each time instead of keeping its window, so callers get the one shown now.
 */
const page = () => game.frame.contentWindow as unknown as Page

type News = { type: string; peerId: string; playerId: string; resumeToken: string; data: string }

/** Ben's phone, which lies beside this one. */
function secondPhone() {
  // Channels of the same name hear each other, so this service and the one given to the page below
  // form the link between the phones.
  const service = nearbyRooms(new BroadcastChannel('phones'))
  const profile = { name: 'Ben', species: 'mopsi', stage: 'adult', mode: 'standard' }
  const phone = { service, engine: null as RoomEngine | null, resumeToken: '' }
  // Does for Ben what `poll` does for the page: messages go to the engine, and a connection brings
  // a seat and the token for returning to it. Other news is passed over.
  const timer = setInterval(() => {
    for (const { type, peerId, playerId, resumeToken, data } of JSON.parse(service.roomPoll007()) as News[]) {
      if (type === 'message') phone.engine!.receive(peerId, data)
      if (type !== 'connected') continue
      phone.resumeToken = resumeToken
      phone.engine!.connected(peerId, { playerId })
    }
  }, 16)
  return {
    ...phone,
    // Must be a getter behind the spread: the spread copies the null from before `join`, while
    // this reads the engine that `join` sets later.
    get engine() {
      return phone.engine!
    },
    /** Comes in as a page that has just begun. */
    join(invitation: string) {
      // A new engine each time, as after a reload, built from the page's own class. Only the token
      // survives: empty on the first visit, so Ben has to knock, and filled on the second, so he
      // asks for his old seat.
      const { ZibboRoomEngine007: Engine } = page()
      phone.engine = new Engine({ send: service.roomSend007 }, { profile: () => profile })
      phone.engine.joining(JSON.parse(invitation))
      expect(service.roomJoin007(invitation, phone.resumeToken)).toBe(true)
    },
    leave: service.roomClose007,
    end() {
      service.roomClose007()
      clearInterval(timer)
    },
  }
}

let ben: ReturnType<typeof secondPhone>
// Stops Ben's timer even if a test fails halfway, so he doesn't go on polling into the next one.
afterEach(() => ben.end())

test('phones beside each other meet, play, lose each other and go on', async () => {
  await game.enter({})
  await game.until('the room', () => page().ZibboRoom007)
  ben = secondPhone()
  // Has to come before the hall is opened, as its tiles lead to the room only if the bridge offers
  // `roomHost007`.
  page().PetBridge = nearbyRooms(new BroadcastChannel('phones'))
  const { ZibboRoom007: room } = page()

  await game.press('#nav-games')
  await game.press('[data-tab=vs]')
  await game.tap('[data-game=pfotenflitz]')
  await game.press('#room007-panel [data-act=create]')
  await game.shown('#room007-panel [data-act=invite]')
  const invitation = JSON.stringify(room.invitation)
  ben.join(invitation)
  await game.press('#room007-panel [data-act^=let-in]')
  // The seat exists before its profile has arrived, so waiting for two players alone would be too
  // early for the name below.
  await game.until('both', () => ben.engine.players.length === 2 && ben.engine.players[1].profile)
  expect([room.players[1].profile?.name, ben.engine.game]).toEqual(['Ben', 'pfotenflitz'])

  await game.press('#room007-panel [data-act="place 2"]')
  await game.until('the track', () => ben.engine.variant === 2)
  ben.engine.ready(true)
  await game.press('#room007-panel [data-act=ready]')
  // The selector matches only once the host's `canStart` has seen both phones ready.
  await game.press('#room007-panel [data-act=start]:not(:disabled)')
  await game.until('the race', () => ben.engine.state === 'playing')

  ben.leave()
  await game.until('the pause', () => room.state === 'paused' && room.pauseReason === 'connection')
  expect(room.canResume()).toBe(false)
  ben.join(invitation)
  // The same match id shows that Ben came back into the running match and not into a new one.
  await game.until('Ben again', () => room.canResume() && ben.engine.matchId === room.matchId)
  await game.press('#g-pcard [data-room-resume]:not(:disabled)')
  await game.until('the race again', () => ben.engine.state === 'playing')

  ben.engine.abort()
  await game.press('#room007-panel [data-act=leave]')
  // A match that was broken off must not count as a played game.
  expect([room.state, game.stored().stats.games]).toEqual(['idle', 0])

  page().Games.open('petpong')
  await game.shown('#room007-panel [data-act=create]')
  // The same call now has to lead to the game's own start button instead of the room.
  page().ZibboRoom007._launching = true
  page().Games.open('petpong')
  await game.shown('#g-start')
})

test('texts of strangers stay texts, and no room opens without the phone', async () => {
  await game.enter({})
  await game.until('the room', () => page().ZibboRoom007)
  ben = secondPhone()
  let news: unknown[] = []
  // `hosted` comes first because knocks count only for a host. Of the rest just the first knock
  // may show: 81 characters exceed the 80 that `isId` allows, `__proto__` is no row of the table,
  // and null is no map.
  const later = [
    { type: 'hosted' },
    { type: 'pending', peerId: '"><img src=x onerror=alert(1)>' },
    { type: 'pending', peerId: 'x'.repeat(81) },
    { type: '__proto__' },
    null,
  ]
  const roomId = 'r'.repeat(22)
  const place = { host: '192.168.0.2', port: 40_007, fingerprint: '0'.repeat(64), token: 't'.repeat(43) }
  const invitation = { protocol: 7, roomId, ...place, expiresAt: Date.now() + 60_000 }
  // The additional note must not turn up in the room's invitation, which the last line compares
  // with the plain one.
  const sent = { ...invitation, note: '"><img src=x>' }
  let opens = false
  page().PetBridge = {
    roomHost007() {
      if (opens) news = later
      return opens ? '{"state":"creating"}' : 'null'
    },
    roomStatus007: () => JSON.stringify({ roomId, invitation: sent, peers: 3 }),
    // Emptying the list tells each piece of news once, as the real service is asked for what is
    // new since the last call.
    roomPoll007: () => JSON.stringify(news.splice(0)),
  }
  await game.press('#nav-games')
  await game.press('[data-tab=vs]')
  await game.tap('[data-game=petpong]')
  await game.press('#room007-panel [data-act=create]')
  // The first attempt gets no room from the bridge, so the panel must show an error and still
  // allow a second try.
  await game.shown('#room007-panel .error p')
  opens = true
  await game.press('#room007-panel [data-act=create]')
  await game.until('the stranger', () => game.page().querySelectorAll('[data-act^=let-in]').length === 1)
  // The knock with markup in its id is on the page by now, so an image here would mean that the id
  // was read as HTML.
  expect(game.page().querySelector('#room007-panel img[src=x]')).toBeNull()
  expect(page().ZibboRoom007.invitation).toEqual(invitation)
})
