import { expect, test } from 'vitest'
import type { phone } from '../../../host/phone'
import type { GameRun } from '../../games/run'
import type { WholeMatch } from '../../multi/live/live'
import type { GameState } from '../../state/game-state'
import { type Phone, testPhones, wait } from '../../surfaces/test-game'
import type { PetOnlineTransport } from '../channel'
import type { published } from '../panel/panel'
import { PANEL, press, signUp } from '../panel/test-account'
import type { PetHandsetMultiplayer } from './matches'

interface Page {
  HTMLElement: typeof HTMLElement
  S: GameState
  Games: { cur: GameRun | null }
  UI: { dlg(options: { title: string }): void }
  phone: typeof phone
  LiveRuntime003: WholeMatch
  PetHandsetMultiplayer: typeof PetHandsetMultiplayer
  PetOnlineTransport: typeof PetOnlineTransport
  PetOnlineUI: (typeof published)['PetOnlineUI']
  PetOpenMultiplayer(game?: string): void
}

const phones = testPhones(2)
const [mia, ben] = phones

const page = (one: Phone) => one.frame.contentWindow as unknown as Page

async function begin(one: Phone, nickname: string): Promise<void> {
  const pets = [{ id: 'a', species: 'zahni', name: 'Lotta', stage: 'adult', klv: 8, bondLvl: 1, ene: 100 }]
  await one.enterPhone(nickname, { pets })
  // Of two frames only one has the focus, and a game pauses without it
  page(one).HTMLElement.prototype.focus = () => {}
  await signUp(one, nickname)
}

/** Both look for an opponent in the same game, and find each other. */
async function meet(game: string): Promise<void> {
  for (const one of phones) {
    page(one).PetOpenMultiplayer(game)
    await one.until(
      'the game',
      () => one.page().querySelector<HTMLSelectElement>('[data-online-mode]')?.value === game,
    )
    await press(one, 'Öffentlichen Gegner suchen')
  }
  for (const one of phones) {
    await one.until(
      `${game} begins`,
      () => page(one).Games.cur?.id === game && page(one).Games.cur?.state === 'play',
    )
  }
}

test('two players meet on the Internet, play, and are paid once', async () => {
  await begin(mia, 'Mia')
  await begin(ben, 'Ben')
  // What has come up below the panel doesn't lie over the match
  for (const one of phones) page(one).UI.dlg({ title: 'Hallo' })
  await meet('c4')
  for (const one of phones) expect(one.page().querySelector('#ovl.on')).toBe(null)
  const before = phones.map(one => page(one).S.coins)
  const host = phones.find(one => page(one).LiveRuntime003.session.role === 'host')!
  const live = page(host).LiveRuntime003
  live.complete(live.liveRun(), 0, false)
  for (const [i, one] of phones.entries()) {
    await one.shown('#gamearea > .game-result #g-bk')
    const { S } = page(one)
    const [receipt] = await one.until('the receipt', () => {
      const all = Object.values(S._localAwards04 ?? {})
      return all[0]?.acknowledged && all
    })
    expect(S.coins - before[i]).toBe(receipt.coins)
    expect(Object.keys(S.tx.matches)).toHaveLength(1)
  }
})

test('who looks at another app holds the match, and both play on together', async () => {
  await begin(mia, 'Mia')
  await begin(ben, 'Ben')
  await meet('fangduell')
  const states = () => phones.map(one => page(one).Games.cur?.state)
  for (const [one, other] of [phones, phones.toReversed()]) {
    page(one).phone.pause()
    await other.shown('#g-pcard #g-resume:disabled')
    page(one).phone.resume()
    await one.shown('#g-pcard #g-resume:enabled')
    await other.until('word of the partner', () =>
      other.page().querySelector('#g-pcard')?.textContent?.includes('Dein Partner hat pausiert.'),
    )
    // Longer than any countdown
    await wait(2000)
    expect(states()).toEqual(['paused', 'paused'])
    await one.tap('#g-resume')
    for (const both of phones) await both.shown('#g-countdown003')
    await one.until('play on both phones', () => states().every(state => state === 'play'))
  }
  // Who leaves during a pause is waited for as well
  await mia.tap('#g-pause')
  await ben.shown('#g-pcard #g-resume:disabled')
  page(ben).phone.pause()
  await mia.tap('#g-resume')
  await mia.shown('#g-pcard #g-resume:disabled')
  page(ben).phone.resume()
  // Even before the line is back
  await ben.tap('#g-resume:enabled')
  await ben.until('play on both phones', () => states().every(state => state === 'play'))
  // Whoever wants to go on while the partner rests reads why that can't be
  await mia.tap('#g-pause')
  await ben.shown('#g-pcard #g-resume:disabled')
  page(ben).PetOnlineTransport.receive({ type: 'error', code: 'RATE_LIMITED' })
  await ben.shown('#g-pcard #g-resume:enabled')
  await ben.tap('#g-resume')
  await ben.shown('#g-pcard #g-resume:disabled')
  // Whoever thinks of leaving meanwhile has paused as well, and can go on
  await ben.tap('#g-quit')
  await ben.tap('#dlg .btn')
  await mia.tap('#g-resume')
  await mia.shown('#g-pcard #g-resume:disabled')
  await ben.shown('#g-pcard #g-resume:enabled')
  await ben.tap('#g-resume')
  await ben.until('play on both phones', () => states().every(state => state === 'play'))
  // Nor does the game go on below the question when the line comes back
  page(ben).phone.network(false)
  await ben.shown('#g-pcard #g-resume:disabled')
  await ben.tap('#g-quit')
  page(ben).phone.network(true)
  await mia.until('word of the partner', () =>
    mia.page().querySelector('#g-pcard')?.textContent?.includes('Dein Partner hat pausiert.'),
  )
  await wait(2000)
  expect(states()).toEqual(['paused', 'paused'])
  await ben.tap('#dlg .btn')
  await ben.shown('#g-pcard #g-resume:enabled')
  await ben.tap('#g-resume')
  await ben.until('play on both phones', () => states().every(state => state === 'play'))
  // Whoever wants to go on without a line does so as soon as it is back
  await ben.tap('#g-quit')
  page(ben).phone.network(false)
  await mia.shown('#g-pcard #g-resume:disabled')
  await ben.tap('#dlg .btn')
  await ben.tap('#g-resume:enabled')
  await ben.shown('#g-pcard #g-resume:disabled')
  page(ben).phone.network(true)
  await ben.until('play on both phones', () => states().every(state => state === 'play'))
  // Away in the very moment of the end, the host never hears the partner's yes
  const host = phones.find(one => page(one).LiveRuntime003.session.role === 'host')!
  const live = page(host).LiveRuntime003
  live.session.on(event => {
    if (event.type === 'sent' && event.body.type === 'game-result-commit') page(host).phone.pause()
  })
  live.complete(live.liveRun(), 0, false)
  const guest = host === mia ? ben : mia
  await guest.shown('#gamearea > .game-result')
  page(host).phone.resume()
  await host.shown('#gamearea > .game-result')
})

/** The app is closed in the middle, begun anew, and its player looks for the match. */
async function comeBack(one: Phone): Promise<void> {
  const play = { id: 'p1', epoch: 1, destination: 'play' }
  sessionStorage.setItem('zibbo_profile_transition007', JSON.stringify(play))
  const { pathname, search } = one.frame.contentWindow!.location
  await one.open(pathname + search)
  await one.until('the way online', () => page(one).PetOnlineUI)
  page(one).HTMLElement.prototype.focus = () => {}
  page(one).PetOpenMultiplayer()
}

test('nobody is held in a match: the app was closed, or the line is gone', async () => {
  await begin(mia, 'Mia')
  await begin(ben, 'Ben')
  // It begins, though its host looks at another app in the first moment
  for (const one of phones) {
    const { phone, PetOnlineTransport } = page(one)
    const off = PetOnlineTransport.on(({ type, status, seat }) => {
      if (type !== 'snapshot' || status !== 'active') return
      off()
      if (seat) return
      setTimeout(phone.pause)
      setTimeout(phone.resume, 500)
    })
  }
  // A room's host still knows how the game stands
  await meet('petpong')
  const guest = phones.find(one => page(one).PetHandsetMultiplayer.binding?.seat === 1)!
  const host = guest === mia ? ben : mia
  const goesOn = () => {
    host.page().querySelector<HTMLElement>('#g-pcard [data-room-resume]:enabled')?.click()
    return phones.every(one => page(one).Games.cur?.state === 'play')
  }
  for (const [one, other] of [phones, phones.toReversed()]) {
    await one.until('the ball in play', goesOn)
    const missing = () => other.page().querySelector('#g-pcard .missing')?.textContent
    // From play, and once more while all wait
    for (let i = 0; i < 2; i++) {
      page(one).phone.pause()
      await other.until('word of who is away', missing)
      page(one).phone.resume()
      await other.until('everybody back', () => missing() === '')
    }
  }
  // Whoever comes back first still waits for the other
  const missing = () => host.page().querySelector('#g-pcard .missing')?.textContent
  page(guest).phone.pause()
  await host.until('word of who is away', missing)
  page(host).phone.pause()
  page(host).phone.resume()
  await host.until('the line', () => page(host).PetOnlineTransport.state === 'active')
  expect(missing()).toContain('Gerade nicht da: ')
  page(guest).phone.resume()
  await host.until('everybody back', () => missing() === '')
  await comeBack(guest)
  await guest.until('the game once more', () => page(guest).Games.cur?.id === 'petpong')
  // Without a line nobody can be asked to end it
  page(guest).phone.network(false)
  await guest.tap('#g-pcard [data-act=open]')
  await guest.tap('#room007-panel [data-act=abort]')
  await guest.tap('#dlg .btn:last-child')
  await guest.until('the way out', () => !page(guest).Games.cur && guest.page().querySelector(PANEL))
  page(guest).phone.network(true)
  for (const one of phones) await one.shown('[data-online-mode]')
  // Two phones alone can't go on
  await meet('c4')
  await comeBack(ben)
  await ben.until('word of the end', () => ben.page().querySelector('#dlg')?.textContent?.includes('vorbei'))
  await mia.until('word of the end', () =>
    mia.page().querySelector(PANEL)?.textContent?.includes('Ein Mitspieler hat die Partie beendet.'),
  )
  await ben.tap('#dlg .btn')
  // Without a line the server hears of it later
  await meet('c4')
  page(mia).phone.network(false)
  await mia.tap('#g-quit')
  await mia.tap('#dlg .btn:last-child')
  await mia.until('the way out', () => !page(mia).Games.cur && mia.page().querySelector(PANEL))
  page(mia).phone.network(true)
  page(mia).PetOpenMultiplayer()
  await ben.until('word of the end', () =>
    ben.page().querySelector(PANEL)?.textContent?.includes('Ein Mitspieler hat die Partie beendet.'),
  )
  expect(phones.map(one => Object.keys(page(one).S.tx.matches))).toEqual([[], []])
})
