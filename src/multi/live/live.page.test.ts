/*
 * Runs two whole games in two frames and joins their sessions by a simulated line. For each linked
 * game the host offers, the guest accepts, the host ends the match, and both saves are searched
 * for the payment. The games share the frames and one connection, so each must be closed on both
 * phones before the next is offered.
 */
import { beforeEach, expect, test } from 'vitest'
import type { GameRun } from '../../games/run'
import type { GameState } from '../../state/game-state'
import { testGame } from '../../surfaces/test-game'
import type { LiveRuntime003 } from './live'
import { COOP, LINKED, type LinkedGame, type LiveRole } from './types'

type Phone = ReturnType<typeof testGame>

interface Page {
  HTMLElement: typeof HTMLElement
  S: GameState
  Games: { cur: GameRun | null; close(): void }
  LiveRuntime003: typeof LiveRuntime003
}

/**
 * The order matters: the host comes first, so the index of a phone is also its seat.
 */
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
  // Binds one phone's sending to the other's receiving, so it must be called once for each
  // direction.
  const line = (phone: Phone, role: LiveRole, partner: Phone) =>
    live(phone).session.bindRelay(
      { role, sessionId: 's', nonce: 'n', expires: Date.now() + 600_000 },
      {
        // Answers true at once, long before the text arrives. Each text waits equally long, so
        // they arrive in the order in which they were sent, as orderedRelay says. The partner's
        // runtime may be gone by then, hence the optional call.
        wireSend(text) {
          setTimeout(() => live(partner)?.session.receive(text, { orderedRelay: true }), 100)
          return true
        },
        status: () => ({ state: 'connected', connected: true }),
      },
    )
  // Both must have entered before the line is bound, because the sessions belong to the pages that
  // this opens.
  await host.enter({ mode: 'standard', pets: [pet('zahni', 'Lotta')] })
  await guest.enter({ mode: 'standard', pets: [pet('luni', 'Nox')] })
  for (const phone of phones) {
    await phone.until('the match', () => live(phone))
    // Of two frames only one has the focus, and a game pauses without it
    page(phone).HTMLElement.prototype.focus = () => {}
  }
  page(host).S.playerNickname = 'Mia'
  page(guest).S.playerNickname = 'Ben <i>'
  line(host, 'host', guest)
  line(guest, 'guest', host)
}

async function begin(game: LinkedGame): Promise<void> {
  expect(live(host).offer(game)).toBeTruthy()
  await guest.tap('#dlg .mint')
  for (const phone of phones) {
    await phone.until(`${game} on both phones`, () => run(phone)?.id === game && run(phone).state === 'play')
  }
  // The guest has shown the host's third snapshot or a later one, so the game really runs over the
  // line and hasn't merely opened.
  await guest.until('news', () => live(guest).lastRev > 2)
}

test('all games are played on two phones, and both are paid for the same end', async () => {
  await connect()
  for (const game of LINKED) {
    await begin(game)
    const { matchId } = run(host)
    live(host).complete(
      live(host).liveRun(),
      null,
      COOP.some(id => id === game),
    )
    // The host's save must name the match with :0 at its end, the guest's with :1. Tapping the
    // button in the result also proves that the end has reached that phone.
    for (const [seat, phone] of phones.entries()) {
      await phone.tap('#gamearea > .game-result #g-bk')
      // Both frames have the same save
      expect(paid(phone)).toContain(`live:${matchId}:${seat}`)
    }
  }
})
