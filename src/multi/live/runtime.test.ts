/*
 * Plays matches between two simulated phones that share one clock and one line, from the offer to
 * the pay. Time passes only through `clock.run`, so a test decides exactly what has arrived when
 * it looks. Most tests let `begun` open a match, then spoil the line, put a phone to sleep or
 * forge messages in a player's name. They judge by what is left: the boards, the list of what each
 * player has seen, and what was paid.
 */
import { expect, test } from 'vitest'
import { landing } from '../../games/duo/connect-four-rules'
import { envelopeHash } from './session'
import { type TestPhone, twoPhones, type Weather } from './test-phones'
import type { LiveResult } from './types'

type Pair = ReturnType<typeof twoPhones>

/**
 * A message needs 200 ms, so tests wait 250 or 300 ms before they look at the other phone.
 */
const GOOD: Weather = { delay: 200 }
const BAD: Weather = { delay: 200, lost: 0.1, doubled: 0.2, late: 0.2 }

/** Two phones whose match has begun. */
function begun(weather = GOOD, seed?: number): Pair {
  const pair = twoPhones(weather, seed)
  const { clock, host, guest } = pair
  host.live.offers.offer('c4')
  // On a bad line the question may come late, so the guest is looked after every 100 ms, for at
  // most 30 simulated seconds. Clearing `asked` keeps one question from being accepted twice.
  for (let waits = 0; !guest.run() && waits < 300; waits++) {
    clock.run(100)
    guest.asked?.accept()
    guest.asked = null
  }
  return pair
}

/** How the match has ended for a player, and what that paid. */
const end = ({ seen }: TestPhone) => seen.filter(what => /^(won|lost|draw) \d/.test(what))

/** Both players drop chips as soon as it is their turn: the host in columns 0 and 1, the guest beside them. */
function playOut({ clock, host, guest }: Pair, step = 100): void {
  // Stops once both players have seen an end, not just one, because the result reaches the phones
  // at different times. The limit keeps a match that hangs from looping for ever.
  for (let moves = 0; moves < 4000 && !(end(host).length && end(guest).length); moves++) {
    for (const [phone, seat, columns] of [
      [host, 0, [0]],
      [guest, 1, [2, 4, 6]],
    ] as const) {
      // Each phone goes by its own board, which may lag behind the other. `turn` counts from 1 and
      // seats from 0, so turn 2 belongs to seat 1.
      if (phone.run()?.state !== 'play' || phone.board().turn - 1 !== seat || phone.board().over) continue
      // The host stacks column 0 and wins with its fourth chip. The guest has three by then,
      // spread over columns 2, 4 and 6, so it neither blocks nor wins first.
      const column = columns.find(one => landing(phone.board(), one) >= 0) ?? 5
      phone.drop(seat ? columns[moves % 3] : column)
    }
    clock.run(step)
  }
}

test('an offer becomes a match at the harder difficulty, and both see the same board', () => {
  const { clock, host, guest } = begun()
  clock.run(300)
  expect([host.run(), guest.run()].map(run => [run?.matchId, run?.runId, run?.liveMode])).toEqual(
    Array(2).fill([host.run()!.matchId, `live:s:${host.run()!.matchId}`, 'hard']),
  )
  // Each phone is asked about the other one: seat 0 is the host, Ada, and seat 1 the guest, Ben.
  expect(host.live.match.peerProfile).toMatchObject({ species: 'luni', name: 'Nox', k: 4, tl: [3, 3, 3] })
  expect([guest.live.match.playerLabel(0), host.live.match.playerLabel(1)]).toEqual(['Ada', 'Ben'])
  host.drop(3)
  clock.run(250)
  expect(guest.board()).toEqual(host.board())
})

test.each([1, 2, 3, 4, 5, 6])('a whole match on a bad line ends alike and pays each once (%d)', seed => {
  const pair = begun(BAD, seed)
  playOut(pair)
  const { host, guest, clock } = pair
  // Ten more seconds bring in whatever is late or doubled, so that a second payment would show up
  // below.
  clock.run(10_000)
  expect([host, guest].flatMap(end)).toEqual(['won 10', 'lost 1'])
  expect([host.paid.size, guest.paid.size]).toEqual([1, 1])
  expect(guest.board().g).toEqual(host.board().g)
})

test('the guest sees its own chip at once, and nothing flickers until the host has it', () => {
  const { clock, host, guest } = begun()
  host.drop(0)
  clock.run(300)
  expect(guest.drop(2)).toBe(true)
  // Looks every 10 ms for 600 ms, longer than the 400 ms there and back. If an older snapshot took
  // the chip away even briefly, the set would hold 0 beside 2.
  const seen = Array.from({ length: 60 }, () => {
    clock.run(10)
    return guest.board().g[5][2]
  })
  expect([new Set(seen), host.board().g[5][2]]).toEqual([new Set([2]), 2])
})

test('a touch that was lost on the way is sent again, and counts once', () => {
  const { clock, line, host, guest } = begun()
  host.drop(0)
  clock.run(300)
  // The line is bad only for the moment of the drop, so just this first sending is lost. After 300
  // ms the host still counts one move; the second can only come from a repeat.
  line.weather = { delay: 200, lost: 1 }
  guest.drop(2)
  line.weather = GOOD
  clock.run(300)
  expect(host.board().moves).toBe(1)
  clock.run(1500)
  expect([host.board().moves, host.board().g[5][2]]).toEqual([2, 2])
})

// Both sides are tried, since they catch up differently: the host carries out moves and publishes
// the board, the guest sends inputs and follows.
test.each(['host', 'guest'] as const)('the %s sleeps for ten seconds, and the match goes on', who => {
  const pair = begun()
  pair.host.drop(0)
  pair.clock.run(300)
  pair[who].asleep = true
  pair.clock.run(10_000)
  pair[who].asleep = false
  playOut(pair)
  expect([pair.host, pair.guest].flatMap(end)).toEqual(['won 10', 'lost 1'])
})

test('a line that breaks holds the game on both phones, and brings it back', () => {
  const pair = begun()
  const { clock, line, host, guest } = pair
  line.up = false
  clock.run(500)
  // The entries are evaluated in order, so the game was already held before the drop was tried and
  // refused.
  expect([host.run()?.state, host.seen.at(-1), host.drop(0)]).toEqual(['paused', 'cut', false])
  guest.live.results.abort('connection')
  line.up = true
  for (const { session } of [host, guest]) session.markConnected()
  // Only the host is told to go on. Its `wentOn` publishes a snapshot for 'resume', and that alone
  // brings the guest back into play.
  host.playOn(host.run()!)
  host.live.wentOn(host.run()!)
  clock.run(300)
  expect(guest.run()?.state).toBe('play')
  playOut(pair)
  expect([host, guest].flatMap(end)).toEqual(['won 10', 'lost 1'])
})

test('nobody moves for the other one, out of turn, or what can’t be moved', () => {
  const { clock, host, guest, forge } = begun()
  const { matchId } = host.run()!
  const before = structuredClone(host.board())
  // Forges an input of the guest that is valid except for what `action` or `more` bends. The
  // random id matters: a repeated one could be refused for that reason alone.
  const input = (action: unknown, more = {}) =>
    forge(guest, 'game-input', {
      game: 'c4',
      matchId,
      inputId: `x${Math.random()}`,
      baseRev: host.live.host.rev,
      action,
      ...more,
    })
  // The first entry is a proper move and is refused only because the host hasn't moved yet. It is
  // left out of the second round, when it is the guest's turn and it would count. 'toString' is a
  // name that every plain object inherits, so a careless lookup would find it.
  const refused = [
    ...[
      { kind: 'drop', col: 1 },
      { kind: 'drop', col: 7 },
      { kind: 'drop', col: '1' },
      { kind: 'toString' },
      {},
      null,
      7,
    ],
  ]
  for (const action of refused) input(action)
  clock.run(300)
  expect(host.board()).toEqual(before)
  host.drop(3)
  clock.run(300)
  for (const action of refused.slice(1)) input(action)
  const right = { kind: 'drop', col: 1 }
  // One field at a time is wrong now, in a move that would otherwise count.
  for (const more of [{ game: 'race' }, { matchId: 'm' }, { inputId: '' }, { inputId: 'x'.repeat(129) }])
    input(right, more)
  // A revision that the host hasn't reached, one too far back, and values that are no revision at
  // all.
  for (const baseRev of [host.live.host.rev + 9, host.live.host.rev - 65, -1, 0.5, null])
    input(right, { baseRev })
  clock.run(300)
  expect(host.board().moves).toBe(1)
  // The first message under an id counts: the guest's chip lies in column 1, and the board holds
  // two chips.
  input(right, { inputId: 'once' })
  input({ kind: 'drop', col: 2 }, { inputId: 'once' })
  clock.run(300)
  expect([host.board().moves, host.board().g[5][1]]).toEqual([2, 2])
})

test('a host that tells nonsense changes nothing that the guest sees', () => {
  const { clock, host, guest, forge } = begun()
  clock.run(300)
  // Detaches the host, so that no true snapshot mixes with the forged ones. The callback closes
  // nothing, and the host's run stays open.
  host.live.close(() => true)
  const { matchId } = guest.run()!
  const before = structuredClone(guest.board())
  // The high `rev` keeps the snapshot from being dropped merely as old, and turn 2 would show on
  // the guest's board if one got through.
  const snapshot = { game: 'c4', matchId, rev: 9999, score: 0, state: { ...before, turn: 2 } }
  for (const bent of [
    { state: { g: 1 } },
    { state: null },
    { rev: '9999' },
    { rev: 1 },
    { matchId: 'x' },
    { game: 'duel' },
  ])
    forge(host, 'game-snapshot', { ...snapshot, ...bent })
  const result = {
    protocol: 4,
    game: 'c4',
    matchId,
    mode: 'hard',
    winner: 0,
    coop: false,
    success: null,
    score: 0,
    scores: [0, 0],
    finishedAt: 1,
    stateHash: '',
  }
  // Each entry breaks a rule of `readResult`: no seat 2, chips aren't played together, the run is
  // 'hard', scores stay below 1e9 and come as a list of two, and the protocol must match.
  const bents = [
    { winner: 2 },
    { coop: true },
    { mode: 'easy' },
    { scores: [1e12, 0] },
    { scores: 'ab' },
    { protocol: 3 },
  ]
  for (const bent of bents) {
    const given = { ...result, ...bent }
    // The hash is made from the bent result and therefore fits, so the refusal must come from the
    // fields. The commit follows at once, because a proposal wrongly kept would be paid by it.
    forge(host, 'game-result', { ...given, resultHash: envelopeHash(given) })
    forge(host, 'game-result-commit', { matchId, resultHash: envelopeHash(given) })
  }
  // The other way round: sound fields under a hash that doesn't fit.
  forge(host, 'game-result', { ...result, resultHash: 'other' })
  clock.run(300)
  expect([guest.board(), guest.paid.size, guest.live.results.pendingGuestResult]).toEqual([before, 0, null])
})

test('without an answer a result is proposed eight times, and nobody is paid', () => {
  const { clock, line, host, guest } = begun()
  const sent: number[] = []
  const from = clock.time
  host.session.on(
    event => event.type === 'sent' && event.body.type === 'game-result' && sent.push(clock.time - from),
  )
  line.weather = { delay: 200, lost: 1 }
  host.live.results.complete(host.live.match.liveRun(), null, false)
  // The eighth proposal leaves at 7 × 700 = 4900 ms, and the match is given up with it. The rest
  // of the 20 seconds shows that no ninth follows.
  clock.run(20_000)
  expect(sent).toEqual([0, 1, 2, 3, 4, 5, 6, 7].map(i => 700 * i))
  expect([host.seen.at(-1), host.run()?.state, host.paid.size, guest.paid.size]).toEqual([
    'no-result',
    'paused',
    0,
    0,
  ])
})

test('in an arranged match the result waits for a partner who looks at another app', () => {
  const { clock, host, guest } = begun()
  const settled = new Map<unknown, string>()
  for (const { live } of [host, guest]) {
    // Keyed by the phone's runtime, so the size of the map tells how many phones have settled.
    const settle = ({ resultHash }: LiveResult) => void settled.set(live, resultHash)
    live.match.arranged = { game: 'c4', isValid: () => true, launching: false, settle, leave() {} }
  }
  guest.asleep = true
  host.live.results.complete(host.live.match.liveRun(), 0, false)
  clock.run(50_000)
  expect([settled.size, host.seen.at(-1)]).toEqual([0, 'result-wait'])
  guest.asleep = false
  // After the eighth proposal at 4900 ms one follows every 5000 ms: the last while the guest
  // sleeps at 49,900, the next at 54,900. Proposal, answer, commit and its answer take 4 × 200 ms,
  // so both have settled by 55,700, within the 56,000 that pass.
  clock.run(6000)
  expect([...settled.values()]).toEqual(Array(2).fill(host.live.results.knownResult?.resultHash))
})

test('a yes to a result that nobody has proposed is nothing', () => {
  const { host } = begun()
  // Nothing was proposed, so there is no row to compare with, and both calls end before anything
  // is sent or paid.
  expect([host.live.results.acknowledgeResult({}), host.live.results.acknowledgeCommit({})]).toEqual([
    false,
    false,
  ])
})

test('who leaves the match tells the partner', () => {
  // Half of all messages are lost, perhaps the farewell too. The guest repeats it when the host
  // speaks of the match again, at most every 500 ms.
  const { clock, host, guest } = begun({ delay: 200, lost: 0.5 }, 3)
  guest.close()
  clock.run(5000)
  expect([host.run()?.state, host.seen.at(-1)]).toEqual(['paused', 'peer-paused'])
  const other = begun()
  // Illness closes the partner's game as well, whereas an ordinary leave only pauses it.
  other.guest.live.leaveIll(other.guest.run()!)
  other.clock.run(300)
  expect([other.host.run(), other.host.seen.at(-1)]).toEqual([null, 'closed: ill'])
})

// Two rows stand on either side of a limit: `created` may lie 5000 ms ahead, but not 5001. An
// offer whose `expiresAt` is exactly now has already expired, and 2 ** 32 is the first number that
// no longer fits into 32 bits.
test.each<[what: string, change: (offer: Record<string, unknown>, time: number) => object, ok?: true]>([
  ['as it is', () => ({}), true],
  ['of a host whose clock is ahead', ({ expiresAt }, time) => ({ created: time + 5000, expiresAt }), true],
  ['from too far in the future', ({ expiresAt }, time) => ({ created: time + 5001, expiresAt })],
  ['that lives too long', ({ created }) => ({ expiresAt: (created as number) + 60_001 })],
  ['that has expired', (_offer, time) => ({ expiresAt: time })],
  ['of an unknown game', () => ({ game: 'toString' })],
  ['of another version', () => ({ protocol: 3 })],
  ['with a bent name', () => ({ playerNickname: ' Ada' })],
  ['with a bent seed', () => ({ seed: 2 ** 32 })],
  ['with markup for a match id', () => ({ matchId: '<b>' })],
])('an offer %s is judged before it is shown', (_what, change, ok) => {
  const { host, guest } = twoPhones(GOOD)
  const offer = { ...host.live.offers.makeMatch('c4') } as Record<string, unknown>
  const given = { ...offer, ...change(offer, host.now()) }
  expect([guest.live.offers.receiveOffer(given), guest.asked !== null]).toEqual([Boolean(ok), Boolean(ok)])
})

// By its own clock the guest would see an offer that has just run out, or one from a minute ahead,
// far beyond the 5000 ms otherwise allowed.
test.each([-60_000, 60_000])('where the server has arranged the match, clocks may differ by %d ms', skew => {
  const pair = twoPhones(GOOD)
  const { clock, host, guest } = pair
  for (const { live } of [host, guest])
    live.match.arranged = { game: 'c4', isValid: () => true, launching: false, settle() {}, leave() {} }
  guest.now = () => clock.time + skew
  host.live.offers.offer('c4')
  clock.run(1000)
  expect([host, guest].map(phone => phone.run()?.state)).toEqual(['play', 'play'])
  host.drop(3)
  clock.run(300)
  // The guest's chip lands on top, so the bottom of column 3 still holds the host's.
  expect([guest.drop(3), guest.board().g[5][3]]).toEqual([true, 1])
})

// At 100 ms the offer is still on its way; at 300 ms the guest has it, but no answer can have
// reached the host before 400. Nobody calls `accept` here, as an arranged match begins without
// asking.
test.each([100, 300])('an arranged match begins although its line breaks %d ms after the offer', after => {
  const { clock, line, host, guest } = twoPhones(GOOD)
  for (const { live } of [host, guest])
    live.match.arranged = { game: 'c4', isValid: () => true, launching: false, settle() {}, leave() {} }
  host.live.offers.offer('c4')
  clock.run(after)
  line.weather = { delay: 200, lost: 1 }
  for (const { session } of [host, guest]) session.relayLost()
  clock.run(3000)
  line.weather = GOOD
  for (const { session } of [host, guest]) session.markConnected()
  clock.run(3000)
  expect([host, guest].map(phone => phone.run()?.state)).toEqual(['play', 'play'])
})

test('offers are declined, withdrawn, refused while another is open, and expire', () => {
  const { clock, host, guest, forge } = twoPhones(GOOD)
  host.live.offers.offer('c4')
  clock.run(250)
  guest.asked!.decline()
  clock.run(250)
  expect([host.live.offers.hostOffer, host.seen]).toEqual([null, ['asks', 'declined']])

  const { matchId } = host.live.offers.offer('c4') || { matchId: '' }
  clock.run(250)
  // Forged, so that a second offer reaches the guest while the first is open; the guest must keep
  // the first.
  forge(host, 'match-offer', host.live.offers.makeMatch('c4') as never)
  clock.run(250)
  expect(guest.live.offers.guestOffer?.payload.matchId).toBe(matchId)
  host.live.offers.cancelHostOffer(matchId)
  clock.run(250)
  // Once withdrawn, an offer can't be accepted any more, even under its right id.
  expect([guest.live.offers.guestOffer, guest.live.offers.acceptGuestOffer(matchId)]).toEqual([null, false])

  host.live.offers.offer('c4')
  // Just over a minute without an answer: the offer must be gone on both phones, and both players
  // told.
  clock.run(60_100)
  expect([
    host.seen.at(-1),
    guest.seen.at(-1),
    host.live.offers.hostOffer,
    guest.live.offers.guestOffer,
  ]).toEqual([...['expired', 'expired', null, null]])
})
