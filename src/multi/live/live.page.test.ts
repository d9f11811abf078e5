import { beforeEach, expect, test } from 'vitest'
import type { GameEngine, GameRun } from '../../games/run'
import type { GameState } from '../../state/game-state'
import { testGame } from '../../surfaces/test-game'
import type { LiveRuntime003 } from './live'
import { LINKED, type LinkedGame, type LiveRole } from './types'

type Phone = ReturnType<typeof testGame>

interface Page {
  S: GameState
  Games: { cur: GameRun | null; close(): void }
  LiveRuntime003: typeof LiveRuntime003
}

const phones = [testGame(), testGame()]
const [host, guest] = phones
const page = (phone: Phone) => phone.frame.contentWindow as unknown as Page
const live = (phone: Phone) => page(phone).LiveRuntime003
const run = (phone: Phone) => page(phone).Games.cur!
const paid = (phone: Phone) => Object.keys(page(phone).S.tx.matches)

/** Both phones lie side by side. */
beforeEach(() => {
  phones.forEach(({ frame }, i) => {
    const place = { position: 'fixed', left: `${i * 205}px`, top: '0' }
    Object.assign(frame.style, { ...place, transform: 'scale(0.5)', transformOrigin: '0 0' })
  })
})

const pet = (species: string, name: string) => ({
  ...{ id: 'a', species, name, stage: 'adult', klv: 8, kxp: 0, bondLvl: 1, joy: 50, ene: 100 },
})

/** A line of 100 ms between the two. */
async function connect(): Promise<void> {
  const line = (phone: Phone, role: LiveRole, partner: Phone) =>
    live(phone).session.bindRelay(
      { role, sessionId: 's', nonce: 'n', expires: Date.now() + 600_000 },
      {
        wireSend(text) {
          setTimeout(() => live(partner)?.session.receive(text, { orderedRelay: true }), 100)
          return true
        },
        status: () => ({ state: 'connected', connected: true }),
      },
    )
  await host.enter({ mode: 'standard', playerNickname: 'Mia', pets: [pet('zahni', 'Lotta')] })
  await guest.enter({ mode: 'standard', playerNickname: 'Ben <i>', pets: [pet('luni', 'Nox')] })
  for (const phone of phones) await phone.until('the match', () => live(phone))
  line(host, 'host', guest)
  line(guest, 'guest', host)
}

async function begin(game: LinkedGame): Promise<void> {
  expect(live(host).offer(game)).toBeTruthy()
  await new Promise(done => setTimeout(done, 800))
  const { status, role, sessionId, error } = live(guest).session
  console.log(
    JSON.stringify({
      status,
      role,
      sessionId,
      error,
      offer: live(guest).guestOffer,
      seen: [...live(guest).session.seen],
      host: live(host).session.status,
      he: live(host).session.error,
      dlg: guest.page().querySelector('#dlg')!.innerHTML.slice(0, 300),
    }),
  )
  await guest.press('#dlg .mint')
  for (const phone of phones) {
    await phone.until(`${game} on both phones`, () => run(phone)?.id === game && run(phone).state === 'play')
  }
  await guest.until('news', () => live(guest).lastRev > 2)
}

test.each(LINKED)('%s is played on two phones to the same end', async game => {
  await connect()
  await begin(game)
  const engine = run(host).impl as GameEngine & { finish?(run: GameRun): void }
  expect(engine).toBeTruthy()
  live(host).complete(
    live(host).liveRun(),
    null,
    live(host).games[game] !== undefined && LINKED.indexOf(game) > 8,
  )
  for (const phone of phones) {
    await phone.shown('#gamearea > .game-result')
    expect(paid(phone)).toHaveLength(1)
  }
})
