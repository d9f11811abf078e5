/*
 * Plays the games in LINKED one after another on two phones, a host and a guest, joined by a line
 * that delays, loses and repeats messages. For each game the host's state is set shortly before
 * its end and reaches the guest over that line; then the guest makes its move, and the result card
 * on both phones must carry the expected word. FINALES holds what differs from game to game, while
 * `begin` and `play` are the path that all of them share. The connection and the saved state last
 * for the whole test, so the order matters: both phones are turned on before they are connected,
 * and a game is closed before the next one begins.
 */
import { expect, test } from 'vitest'
import type { CardsState } from '../../games/cards/rules'
import type { ArenaFight } from '../../games/combat/arena-fight'
import { MAX_ACTIONS } from '../../games/combat/exchange'
import type { BoopDuel } from '../../games/duo/boop-duel-rules'
import type { CatchState } from '../../games/duo/catch-rules'
import type { TandemState } from '../../games/duo/cloud-tandem-rules'
import type { FourInARow } from '../../games/duo/connect-four-rules'
import type { HarvestState } from '../../games/duo/harvest-rules'
import type { PairsDuel } from '../../games/duo/pairs'
import type { RaceState } from '../../games/duo/race-rules'
import type { StarChain } from '../../games/duo/star-chain-rules'
import type { Booth } from '../../games/duo/throwing-booth-rules'
import type { TowerState } from '../../games/duo/towers-rules'
import type { GameRun } from '../../games/run'
import type { BoopParade } from '../../games/solo/boop-rules'
import type { Look } from '../../games/solo/look-rules'
import type { GameState } from '../../state/game-state'
import { type Phone, testPhones } from '../../surfaces/test-game'
import type { launch } from '../hall'
import type { WholeMatch } from './live'
import type { liveSession } from './session'
import { isTogether, LINKED, type LinkedGame, type LiveRole } from './types'

/**
 * The cast in `page` is not checked, so a global that is renamed in the program shows here only
 * when the test runs.
 */
interface Page {
  S: GameState
  Games: { cur: GameRun | null; close(): void }
  LiveRuntime003: WholeMatch
  Multi003: { launch: typeof launch }
  LiveSession003: typeof liveSession
}

const phones = testPhones(2)
const [host, guest] = phones
const page = (phone: Phone) => phone.frame.contentWindow as unknown as Page
const run = (phone: Phone) => page(phone).Games.cur
/**
 * `never` fits every parameter type, so the state can go to any finale without a cast. It throws
 * while no game is open: call it only after `begin`.
 */
const data = (phone: Phone) => run(phone)!.data as never

/**
 * Milliseconds that a message takes. Of what each phone sends, one in ten is lost, and one in ten comes twice: what it
 * sends again gets through.
 */
const DELAY = 200

/** What the host has not heard yet, while its line is held; else nothing holds it. */
let held: (() => void)[] | null = null

async function turnOn(phone: Phone, name: string, species: string): Promise<void> {
  const pets = [{ id: 'a', species, name, stage: 'adult', klv: 8, bondLvl: 1, joy: 50, ene: 100, hp: 100 }]
  await phone.enterPhone(name, { mode: 'easy', pets })
  await phone.until('the match', () => page(phone).LiveRuntime003)
  // Of two frames only one has the focus; on a phone the other player's game would pause
  phone.frame.contentWindow!.addEventListener('blur', event => event.stopImmediatePropagation(), true)
}

function connect(phone: Phone, role: LiveRole, partner: Phone): void {
  // Each direction has its own count, and it runs on through all games, so the losses fall on
  // different moments of different matches.
  let sent = 0
  const arrive = (text: string) => {
    const hear = () => page(partner)?.LiveSession003?.receive(text, { orderedRelay: true })
    // Decided when a message arrives, not when it is sent: what the guest sent shortly before the
    // line was held is kept back too. The way from host to guest stays open.
    if (held && partner === host) held.push(hear)
    else hear()
  }
  // The session lasts 600 seconds, longer than the 300 that the test may take, so it can't run out
  // in between.
  page(phone).LiveSession003.bindRelay(
    { role, sessionId: 's', nonce: 'n', expires: Date.now() + 600_000 },
    {
      wireSend(text) {
        sent++
        // The 7th, 17th, 27th message and so on is dropped, yet `wireSend` returns true: the
        // sender isn't told and has to find out by itself.
        if (sent % 10 !== 7) setTimeout(arrive, DELAY, text)
        // The 3rd, 13th and so on comes again after 260 ms instead of 200, so a message sent up to
        // 60 ms later can arrive before the copy.
        if (sent % 10 === 3) setTimeout(arrive, DELAY + 60, text)
        return true
      },
      status: () => ({ state: 'connected', connected: true }),
    },
  )
}

/** The last moments of a match, which the guest decides with a finger. */
interface Finale<Data> {
  /** How the host's game stands then. */
  stands(data: Data): void
  /** What the guest's phone shows before its finger can count. */
  ready(data: Data): boolean
  touch(data: Data): Promise<unknown>
  /** The finger was answered; left out where only the host can know the answer. */
  answered?(data: Data): boolean
  /** On the host's phone the last moment comes by itself. */
  ends?(data: Data): void
}
/**
 * Gives back what it gets. The type argument has each entry checked against its own game's state;
 * the cast then lets all of them stand in one record.
 */
const finale = <Data>(how: Finale<Data>) => how as Finale<never>

const press = (selector: string) => guest.press(`#gamedom ${selector}`)
/**
 * Up is negative, as on a canvas: flick(60, 90) goes through [30, -45] to [60, -90].
 */
const flick = (right: number, up: number) =>
  guest.drag('#gamecanvas', [
    [right / 2, -up / 2],
    [right, -up],
  ])

/** The guest sees the partner's own pet. */
const seesPartner = () =>
  guest
    .page()
    .querySelector<HTMLCanvasElement>('[data-side="2"] canvas')!
    .getContext('2d')!
    .getImageData(80, 100, 1, 1).data[3] > 0

/**
 * As a Record over LinkedGame it must have an entry for each linked game, or the types don't fit.
 */
const FINALES: Record<LinkedGame, Finale<never>> = {
  duel: finale<BoopDuel>({
    stands: state => Object.assign(state, { round: 10, s1: 3, s2: 6, phase: 'go', target: 0 }),
    ready: ({ round, phase }) => round === 10 && phase === 'go' && seesPartner(),
    touch: ({ target }) => press(`[data-du="2-${target}"]`),
  }),
  arena: finale<ArenaFight>({
    stands: fight => {
      // The last action of all, hit or miss
      Object.assign(fight, { turn: 'B', busy: false, actions: MAX_ACTIONS - 1 })
      fight.A.hp = 1
    },
    ready: ({ turn, busy }) => turn === 'B' && !busy,
    // Whoever plays here stands in front, in the colour of the own side
    touch: () => press('[data-turn="A"]:has(.side-A #ar-B) [data-move]:enabled'),
  }),
  c4: finale<FourInARow>({
    stands: state => {
      Object.assign(state, { turn: 2, moves: 5 })
      // The guest holds columns 0 to 2, so a chip in column 3 makes four in a row. The five chips
      // agree with `moves: 5`.
      state.g[5] = [2, 2, 2, 0, 0, 1, 1]
    },
    // The chip waits above its column, and looks for none
    ready: ({ turn }) =>
      turn === 2 && getComputedStyle(guest.page().querySelector('.next4 i')!).animationName === 'c4-wait',
    touch: () => press('#c4-board [data-col="3"]'),
    answered: ({ g }) => g[5][3] === 2,
  }),
  race: finale<RaceState>({
    stands: state => {
      Object.assign(state, { count: 0.01, obs: state.obs.slice(-1) })
      Object.assign(state.p[0], { dead: true })
    },
    ready: ({ go }) => go,
    touch: () => guest.press('#gamecanvas'),
    answered: ({ p }) => p[1].y < 0,
    ends: ({ p }) => Object.assign(p[1], { dist: 499.9 }),
  }),
  cards: finale<CardsState>({
    stands: state => {
      const { c, v } = state.top
      // The guest's one card has the same `c` and `v` as the top card, so it fits and leaves the
      // hand empty.
      state.hands[1] = [{ c, v }]
      Object.assign(state, { cur: 1, turnPhase: 'normal', pendingDraw: 0, turnRunning: true })
    },
    ready: ({ cur, hands }) => cur === 1 && hands[1].length === 1,
    // The table shows a little later how the game stands
    touch: () => press('.card-own-hand .fits:only-child'),
    answered: ({ hands }) => !hands[1].length,
  }),
  fangduell: finale<CatchState>({
    // With the items gone, none is left that could change the 1 to 5 while the finger moves.
    stands: state => Object.assign(state, { score: [1, 5], items: [], spawn: 99 }),
    ready: ({ score }) => score[1] === 5,
    touch: () =>
      guest.drag('#gamecanvas', [
        [60, 0],
        [80, 0],
      ]),
    answered: ({ bx }) => bx[1] > 0.85,
    ends: state => Object.assign(state, { timeLeft: 0.01 }),
  }),
  pairs2: finale<PairsDuel>({
    stands: state => {
      const { cards } = state.r!
      const [last] = cards
      // Every card that differs in `sp` from the first one counts as done; what stays hidden is
      // the first card's own pair.
      for (const card of cards) card.done = card.sp !== last.sp
      Object.assign(state, { player: 1, res: [{ score: 0, moves: 30, time: 60 }] })
      Object.assign(state.r!, { found: 5, moves: 10 })
    },
    ready: ({ player, r }) => player === 1 && r!.found === 5,
    async touch({ r }) {
      // Collects the positions of the cards still hidden, before the first press changes anything.
      const hidden = r!.cards.flatMap(({ done }, i) => (done ? [] : [i]))
      for (const i of hidden) await press(`[data-c="${i}"]`)
    },
    // Either sign will do: the lock may already be over when the test looks, and then `found` has
    // gone from 5 to 6.
    answered: ({ r }) => r!.lock || r!.found === 6,
  }),
  wurfbude: finale<Booth>({
    stands: state => {
      // The host's turn is over with a sum of 9 and the guest has one throw left, so this flick is
      // the last of the match.
      Object.assign(state, { player: 1, res: [{ sum: 9, dists: [3, 3, 3] }, null] })
      state.r.left = 1
    },
    ready: ({ player, r }) => player === 1 && r.left === 1,
    touch: () => flick(60, 90),
    answered: ({ r }) => r.ball !== null,
  }),
  turmbau: finale<TowerState>({
    // Nothing needs to be prepared: the test doesn't touch the host's lane, so one floor puts the
    // guest ahead when time runs out.
    stands: () => {},
    ready: ({ t }) => t > 0.5,
    touch: () => guest.press('#gamecanvas'),
    answered: ({ lanes }) => lanes[1].h === 1,
    ends: state => Object.assign(state, { timeLeft: 0.01 }),
  }),
  starchain: finale<StarChain>({
    stands: state => Object.assign(state, { seq: [1, 2], turn: 1, phase: 'input', inp: 0, lit: -1 }),
    ready: ({ phase, turn }) => phase === 'input' && turn === 1,
    // The sequence asks for 1 first; pressing 3 is a mistake and ends the game.
    touch: () => press('[data-p="3"]'),
    answered: ({ phase }) => phase === 'over',
  }),
  cloudtandem: finale<TandemState>({
    stands: state => Object.assign(state, { count: 0.01, obs: [{ x: 99, kind: 'duck' }] }),
    ready: ({ go }) => go,
    touch: () => guest.press('#gamecanvas'),
    answered: ({ p }) => p.duckT > 0,
    // Puts an obstacle to jump over right before the pair, where nobody jumps. With `dist` 68 it
    // stands at 68 / 34 + 0.35 = 2.35.
    ends: state => Object.assign(state, { obs: [{ x: state.p.dist / 34 + 0.35, kind: 'jump' }] }),
  }),
  harvest2: finale<HarvestState>({
    stands: state => Object.assign(state, { items: [], spawn: 99 }),
    // An empty field could be there by chance; the high `spawn` shows that the host's prepared
    // state has arrived.
    ready: ({ spawn }) => spawn > 90,
    touch: () =>
      guest.drag('#gamecanvas', [
        [60, 0],
        [80, 0],
      ]),
    answered: ({ bx }) => bx[1] > 0.8,
    ends: state => Object.assign(state, { timeLeft: 0.01 }),
  }),
  boop2: finale<BoopParade>({
    stands: state => {
      state.spawn = 99
      // The far `until` keeps the slot up until the finger comes, and `gold` helps `ready` to tell
      // it from one that came up by itself.
      Object.assign(state.slots[8], { st: 'up', until: 1e6, sp: 'mopsi', sleep: false, gold: true })
    },
    ready: ({ slots }) => slots[8].st === 'up' && slots[8].gold,
    touch: () => press('[data-h="8"]'),
    answered: ({ slots }) => slots[8].st === 'empty',
    ends: state => Object.assign(state, { timeLeft: 0.01 }),
  }),
  lr2: finale<Look>({
    stands: state => Object.assign(state, { round: 5, turn: 1, wins: 2 }),
    ready: ({ round, turn }) => round === 5 && turn === 1,
    touch: () => press('[data-d="1"]'),
    answered: ({ busy }) => busy,
  }),
}

async function begin(game: LinkedGame): Promise<void> {
  // Only the host can invite
  expect([guest, host].map(phone => page(phone).Multi003.launch(game, 'live'))).toEqual([false, true])
  await guest.press('#dlg .mint')
  for (const phone of phones) {
    // Both must be in play before `stands` changes the host's state.
    await phone.until(`${game} on both phones`, () => run(phone)?.id === game && run(phone)!.state === 'play')
  }
}

async function play(game: LinkedGame): Promise<void> {
  const { stands, ready, touch, answered, ends } = FINALES[game]
  await begin(game)
  stands(data(host))
  run(host)!.score = 2
  await guest.until(`${game} as it stands`, () => ready(data(guest)))
  await guest.dialogGone()
  // Without `answered`, as in duel and arena, the line isn't held, and the result cards alone tell
  // whether the touch counted.
  if (!answered) await touch(data(guest))
  else {
    // The guest sees it before the host has heard of it
    held = []
    // The watch begins before the touch, so that a short-lived answer isn't missed. With the line
    // held, the host can't have caused it.
    const answer = guest.until(`${game}: an answer at once`, () => answered(data(guest)))
    await Promise.all([answer, touch(data(guest))])
    // Handed over in the order of arrival. Nothing is awaited before `held` is cleared, so no
    // message can slip in between and be forgotten.
    for (const hear of held) hear()
    held = null
    // The touch may already have ended the match. Otherwise it must have reached the host before
    // `ends` runs, or the match would finish without it.
    await host.until(`${game}: the guest's touch`, () => run(host)?.state === 'over' || answered(data(host)))
  }
  ends?.(data(host))
  // In the order of `phones`, host first: unless the game is played together, the guest has to
  // win.
  const words = isTogether(game) ? ['Gemeinsam', 'Gemeinsam'] : ['verloren', 'gewinnst']
  for (const [i, phone] of phones.entries()) {
    const card = await phone.shown('#gamearea > .game-result')
    expect([game, card.textContent]).toEqual([game, expect.stringContaining(words[i])])
    page(phone).Games.close()
  }
}

test('all games for two are played over a bad line to the same end, and pay each once', async () => {
  // A try that failed may have left the line held
  held = null
  await turnOn(host, 'Mia', 'zahni')
  await turnOn(guest, 'Ben', 'luni')
  connect(host, 'host', guest)
  connect(guest, 'guest', host)
  for (const [i, game] of LINKED.entries()) {
    await play(game)
    // After the third game (i = 2) each phone must hold three matches; one that is missing or
    // stands under two keys fails here.
    for (const phone of phones) expect(Object.keys(page(phone).S.tx.matches)).toHaveLength(i + 1)
  }
}, 300_000)
