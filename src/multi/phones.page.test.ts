/*
 * Plays whole evenings of the room on three phones, each a page in a frame of its own, with Mia as
 * the host. The helpers press the real buttons and wait for what appears; the tests reach into the
 * host's rule state only to bring a game close to its end. They build on each other: `turnOn`,
 * `openRoom`, `comeIn`, then `begin` and `end` for each game. The tests share the same phones, so
 * the order of steps matters.
 */
import { expect, test } from 'vitest'
import type { RoomCardsState } from '../games/cards/room'
import type { BombState } from '../games/rooms/bomb-garden-rules'
import type { FlitzState } from '../games/rooms/paw-dash-rules'
import type { PongState } from '../games/rooms/pong-rules'
import type { GameRun } from '../games/run'
import type { GameState } from '../state/game-state'
import { type Phone, testPhones } from '../surfaces/test-game'
import type { ZibboRoom007 } from './published'

interface Page {
  S: GameState
  Games: { cur: GameRun | null; tab(tab: string): void }
  UI: { show(screen: string): void }
  PetBridge: object
  ZibboRoom007: ZibboRoom007
}

const phones = testPhones(3)
const [mia, ben, lea] = phones
/**
 * Ben's name carries a tag on purpose: the list is expected to show `2. Ben <i>` as text, and a
 * name read as HTML would lose its end.
 */
const names = new Map([
  [mia, 'Mia'],
  [ben, 'Ben <i>'],
  [lea, 'Lea'],
])

const page = (phone: Phone) => phone.frame.contentWindow as unknown as Page
const room = (phone: Phone) => page(phone).ZibboRoom007
const seen = (phone: Phone, selector: string) => phone.page().querySelector(selector)?.textContent ?? ''
const paid = (phone: Phone) => Object.keys(page(phone).S.tx.matches).length
/**
 * Matches the beginning of `data-act`, so a name may be given without what follows it.
 */
const act = (name: string) => `#room007-panel [data-act^="${name}"]`

/** The game on a phone of its own, with the hall open. */
async function turnOn(phone: Phone): Promise<void> {
  await phone.enterPhone(names.get(phone)!)
  await openHall(phone)
}

async function openHall(phone: Phone): Promise<void> {
  await phone.until('the room', () => room(phone))
  page(phone).UI.show('games')
  page(phone).Games.tab('vs')
}

async function openRoom(): Promise<void> {
  room(mia).open('petpong')
  await mia.press(act('create'))
  await mia.shown(act('invite'))
}

/**
 * Carries the host's invitation over by way of the text field, in place of a camera. The guest is
 * in only after Mia has let them in, so the last wait needs both presses.
 */
async function comeIn(phone: Phone): Promise<void> {
  room(phone).open('cards')
  const field = await phone.shown<HTMLInputElement>('#room007-invitation')
  field.value = JSON.stringify(room(mia).invitation)
  await phone.press(act('join'))
  await mia.press(act('let-in'))
  await phone.shown(act('ready'))
}

async function begin(game: string, ...players: Phone[]): Promise<void> {
  // Pressed only for a change of game; the guests then wait until the choice has reached them
  // before they say they are ready.
  if (room(mia).game !== game) await mia.press(act(`game ${game}`))
  for (const phone of players) {
    await phone.until('the game', () => room(phone).game === game)
    await phone.press(act('ready'))
  }
  // Waits for the button to be enabled, as readiness from the other phones takes a moment to
  // arrive.
  await mia.press(`${act('start')}:not(:disabled)`)
  for (const phone of players) {
    await phone.until('play', () => room(phone).state === 'playing' && page(phone).Games.cur?.id === game)
  }
}

/** Everybody sees the end, is paid for it once, and is back in the room. */
async function end(matches: number, ...players: Phone[]): Promise<void> {
  // `matches` is the total of payments on a phone since the test began, not those of this game: it
  // goes 1, 2, 3 over three games, and a double payment would break the count.
  for (const phone of players) {
    await phone.press('#gamearea .game-result .btn')
    expect(paid(phone)).toBe(matches)
  }
  await mia.press(act('rematch'))
  for (const phone of players) await phone.shown(act('ready'))
}

function hide(phone: Phone, hidden: boolean): void {
  // An own property covers the document's built-in `hidden`; it has to be configurable, or the
  // second call, which brings the phone back, would throw.
  Object.defineProperty(phone.page(), 'hidden', { value: hidden, configurable: true })
  phone.page().dispatchEvent(new Event('visibilitychange'))
}

test('two phones meet, play every game of the room, and both are paid once', async () => {
  await turnOn(mia)
  await turnOn(ben)
  await openRoom()
  await comeIn(ben)
  await mia.until('Ben', () => seen(mia, '#room007-panel li:last-child b') === '2. Ben <i>')

  await begin('petpong', mia, ben)
  hide(ben, true)
  await mia.shown('#g-pcard [data-room-resume]:disabled')
  hide(ben, false)
  await mia.press('#g-pcard [data-room-resume]:not(:disabled)')
  await ben.until('going on', () => page(ben).Games.cur?.state === 'play' && room(ben).state === 'playing')
  const pong = room(mia).ruleState as PongState
  // Leaves the ball at the right edge and moving outward, so that the next point, Mia's, ends the
  // game.
  pong.players[0].score = 6
  Object.assign(pong, { serve: 0 })
  Object.assign(pong.ball, { x: 0.98, vx: 0.9 })
  await end(1, mia, ben)

  await begin('cards', mia, ben)
  const cards = room(mia).ruleState as RoomCardsState
  // Each hand becomes a single copy of the card on top: it fits, and playing it empties the hand,
  // whoever's turn it is.
  cards.hands = cards.hands.map(() => [{ ...cards.top }])
  const { turnId, turnPhase: phase } = cards
  const player = [mia, ben][cards.cur]
  expect(room(player).input({ kind: 'play', index: 0, turnId, phase })).toBe(true)
  await end(2, mia, ben)

  await begin('pfotenflitz', mia, ben)
  const dash = room(mia).ruleState as FlitzState
  for (const runner of dash.players) runner.x = 2995
  await end(3, mia, ben)
})

test('of three phones one begins anew and comes back, one leaves, and the host is gone', async () => {
  for (const phone of phones) await turnOn(phone)
  await openRoom()
  await comeIn(ben)
  await comeIn(lea)
  await begin('bombengarten', ...phones)
  const energy = page(lea).S.pets[0]!.ene

  const marker = { id: 'p1', epoch: 1, destination: 'play' }
  // Frames of the same origin share this page's session storage, so the marker is there when Lea's
  // phone loads again.
  sessionStorage.setItem('zibbo_profile_transition007', JSON.stringify(marker))
  await lea.open('/phone.html?phone=Lea')
  await mia.until('who is missing', () => seen(mia, '#g-pcard .missing').endsWith('Lea'))
  await lea.press(act('reconnect'))
  await lea.shown('#g-pcard')
  // Coming back to a running game may not cost the pet a full point of energy.
  expect(page(lea).S.pets[0]!.ene).toBeGreaterThan(energy - 1)
  await mia.press('#g-pcard [data-room-resume]:not(:disabled)')
  await lea.until('going on', () => room(lea).state === 'playing' && page(lea).Games.cur?.state === 'play')
  const garden = room(mia).ruleState as BombState
  // Puts out Mia and Ben, who came first and second, so that Lea alone is left and the round ends.
  for (const seat of [0, 1]) garden.players[seat].alive = false
  await end(1, ...phones)

  await begin('bombengarten', ...phones)
  await ben.press('#g-pause')
  await ben.press('#g-pcard .ghost')
  await ben.press(act('leave'))
  await ben.press('#dlg .btn:last-child')
  await ben.until('the hall', () => !page(ben).Games.cur && room(ben).state === 'idle')
  for (const phone of [mia, lea]) await phone.shown(act('ready'))
  await lea.until('Ben gone', () => room(lea).players.length === 2)
  // Ben left in the middle of the second game, and it paid nobody: the counts still stand at one
  // from the first.
  expect(phones.map(paid)).toEqual([1, 1, 1])

  await begin('bombengarten', mia, lea)
  // Loading the host's page anew ends the room for good here: Lea is told who is gone and can only
  // leave.
  await mia.open('/phone.html?phone=Mia')
  await lea.until('who is gone', () => seen(lea, '#g-pcard').includes('Mia'))
  await lea.press('#g-pcard [data-act=leave]')
  await lea.until('the way home', () => !page(lea).Games.cur && room(lea).state === 'idle')
})
