/*
 * Runs several engines against each other and checks that the guests end up where the host is. The
 * first group plays whole matches in a TestRoom through lost texts, broken lines and lies; the
 * second steps such a room for a few seconds to pin down single rules of lobby, pause and result.
 * The third does without a TestRoom: it feeds one guest handwritten envelopes, with a clock moved
 * by hand, and calls the checks of profiles and rosters directly.
 */
import { describe, expect, test } from 'vitest'
import { RoomEngine } from './room-engine'
import type { RoomGame } from './room-protocol'
import { readRoster, safeProfile, token } from './room-protocol'
import { CALM, STORM, TestRoom } from './test-room'

/**
 * Passes safeProfile as it stands, so a test that changes one field shows what that field alone
 * does.
 */
const PROFILE = { name: 'Mia', species: 'mopsi', stage: 'kid', mode: 'standard' }

describe('matches over a bad line', () => {
  // Game and number of seats. Cards is played by two and by four, the fewest and the most a room
  // takes; Pet Pong starts with two only.
  const matches: [RoomGame, number][] = [
    ['petpong', 2],
    ['cards', 2],
    ['cards', 4],
    ['bombengarten', 3],
    ['pfotenflitz', 4],
  ]

  /** Plays until the match is over and everybody could hear of it. */
  function playToTheEnd(room: TestRoom, during = () => {}): void {
    // The hour is a limit for a match that hangs: the host then has no result, and the check that
    // follows fails instead of the loop running on.
    for (let minute = 0; minute < 60 && room.host.state !== 'result'; minute++) {
      room.pass(60, () => {
        for (const { engine } of room.phones) room.act(engine)
        during()
      })
    }
    // An unconfirmed result is sent thirty times more, a second apart, so 35 seconds cover all of
    // these attempts.
    room.pass(35)
  }

  function expectSameResult(room: TestRoom, honest = room.phones): void {
    expect(room.unshown).toEqual([])
    // Receipt, game and winner are the same for everybody. The whole result is made for one seat,
    // so it is compared with what the host makes for the seat of that very phone.
    const { receipt, game, winner } = room.host.result!
    for (const { engine, events } of honest) {
      expect(engine.state).toBe('result')
      expect(engine.result).toMatchObject({ receipt, game, winner })
      expect(engine.result).toEqual(room.host.resultFor(engine.ownIndex()))
      // A text that comes twice or is sent again must not tell the page a second time that the
      // match began or ended.
      expect(events.filter(event => event === 'result')).toHaveLength(1)
      expect(events.filter(event => event === 'start')).toHaveLength(1)
    }
  }

  test.each(matches)(
    '%s for %i: texts come late, twice, in disorder or never; all end alike',
    (game, seats) => {
      for (const seed of [1, 2, 3]) {
        const room = new TestRoom(seats, game, seed)
        room.weather = STORM
        room.start()
        playToTheEnd(room)
        expectSameResult(room)
      }
    },
  )

  test('a seat that lies moves nobody else, and the others end alike', () => {
    const room = new TestRoom(3, 'cards', 5)
    room.weather = STORM
    room.start()
    const liar = room.phones[2]
    // A lie comes in about one of five calls, after all three phones have made their moves.
    playToTheEnd(room, () => room.random() < 0.2 && room.lie(liar))
    // The liar's own phone is left out, as nothing is promised for what it shows.
    expectSameResult(room, room.phones.slice(0, 2))
    // None of the lies may have changed a name in the host's roster.
    expect(room.host.players.map(({ profile }) => profile?.name)).toEqual(['Pet', 'Pet', 'Pet'])
  })

  test.each(matches)(
    '%s for %i: phones drop out, look away and come back while one lies; all others see the same until the end',
    (game, seats) => {
      for (const seed of [1, 2, 3, 4]) {
        const room = new TestRoom(seats, game, seed)
        // With two seats nobody lies, or there would be just one honest phone left to compare.
        const liar = seats > 2 ? room.phones[seats - 1] : null
        const honest = room.phones.filter(phone => phone !== liar)
        const play = () => {
          for (const { engine } of room.phones) room.act(engine)
          if (liar && room.random() < 0.1) room.lie(liar)
        }
        room.start()
        // At most twelve rounds of trouble, fewer when the match is over before that.
        for (let trouble = 0; trouble < 12 && room.host.state !== 'result'; trouble++) {
          room.weather = STORM
          room.disturb()
          room.pass(3, play)
          room.gather()
          room.pass(3, play)
          // The comparison below needs a calm line first. In a storm the last text may still be
          // late or lost, and a phone that lags behind would be no mistake.
          room.weather = CALM
          room.gather()
          room.pass(5, play)
          for (const { engine, events } of honest) {
            // The page learns of a held match from events, so the last of these three must be a
            // pause exactly when the host is paused. A resume that was never told would show here
            // even though the state is right.
            const last = events.findLast(event => ['start', 'pause', 'resume'].includes(event))
            expect([engine.state, last === 'pause']).toEqual([room.host.state, room.host.state === 'paused'])
          }
        }
        room.weather = STORM
        // Seeds 1 and 3 play on to a result, seeds 2 and 4 are cut short and have to end in the
        // lobby.
        if (seed % 2) {
          // The play callback comes on top of the moves playToTheEnd makes itself, so the phones
          // act twice in each step. A match can be paused on the way, so the phones are gathered
          // whenever that happens.
          playToTheEnd(room, () => {
            play()
            if (room.host.state === 'paused') room.gather()
          })
          expectSameResult(room, honest)
          continue
        }
        // The two don't stand in for each other: rematch works from a result only, abort from a
        // running or paused match only.
        if (room.host.state === 'result') room.host.rematch()
        else room.host.abort()
        // The storm still blows, so the end of the match may need several attempts to reach
        // everyone.
        room.pass(20)
        for (const { engine } of honest) expect(engine).toMatchObject({ state: 'lobby', view: null })
      }
    },
  )

  test('who leaves and comes back plays on with the others', () => {
    const room = new TestRoom(3, 'pfotenflitz', 2)
    room.weather = STORM
    room.start()
    room.pass(6)
    room.disconnect('seat-2')
    room.pass(2)
    // The phone that fell out counts too: it holds the match on its own side as soon as it loses
    // the host.
    expect(room.phones.map(({ engine }) => engine.state)).toEqual(['paused', 'paused', 'paused'])
    // The host can't go on while a player of the roster is not connected.
    expect(room.host.resume()).toBe(false)
    room.connect('seat-2')
    room.pass(1)
    expect(room.host.resume()).toBe(true)
    playToTheEnd(room)
    expectSameResult(room)
  })

  test.each([
    ['pause', 'paused'],
    ['abort', 'lobby'],
  ] as const)('who never heard of the %s hears of it when playing on', (what, state) => {
    const room = new TestRoom(2, 'cards')
    const guest = room.phones[1].engine
    room.start()
    room.pass(4)
    // With everything lost, the guest can't hear what the host does next and believes that it is
    // still playing.
    room.weather = { ...CALM, lost: 1 }
    room.host[what]()
    room.pass(1)
    room.weather = CALM
    expect(guest.state).toBe('playing')
    // The draw reaches a host that isn't playing. Instead of passing it to the game, hear reminds
    // the guest of how things stand, and that brings it to the right state.
    guest.input({ kind: 'draw' })
    room.pass(0.1)
    expect(guest.state).toBe(state)
  })

  test('when one never comes back, the match ends for all, for the lost one as soon as it returns', () => {
    const room = new TestRoom(4, 'bombengarten', 3)
    room.start()
    room.pass(5)
    room.disconnect('seat-1')
    room.pass(1)
    room.weather = { ...CALM, lost: 0.5 }
    // For a guest, true means that the request was sent, not that the match has ended. Half of the
    // texts get lost now, so the next line asks again until the lobby is there.
    expect(room.phones[3].engine.abort()).toBe(true)
    room.pass(5, () => room.phones[3].engine.state === 'lobby' || room.phones[3].engine.abort())
    // Seat 2 may have missed the abort. Its pause finds no running match on the host, so it is
    // answered with a reminder, and it asks until one gets through.
    room.pass(2, () => {
      const waiting = room.phones[2].engine
      if (waiting.state !== 'lobby') waiting.pause()
    })
    room.weather = CALM
    room.connect('seat-1')
    room.pass(1)
    for (const { engine, events } of room.phones) {
      expect(engine).toMatchObject({ state: 'lobby', view: null, result: null })
      // Neither the repeated requests nor the late return of seat 1 may tell a page of the abort
      // twice.
      expect(events.filter(event => event === 'abort')).toHaveLength(1)
    }
    // A new match with all four shows that nobody was left behind in the old one.
    room.start()
    room.pass(0.1)
    expect(room.phones.map(({ engine }) => engine.state)).toEqual(Array(4).fill('countdown'))
  })
})

describe('the room', () => {
  test('a match needs everybody ready, here and visible, and takes the hardest difficulty', () => {
    const room = new TestRoom(3, 'cards')
    // Nobody has said yet that they are ready.
    expect(room.host.start()).toBe(false)
    for (const { engine } of room.phones) engine.ready(true)
    room.pass(0.1)
    // True means hidden. All three are ready now, and the one page out of sight is enough to stop
    // the start.
    room.phones[1].engine.presence(true)
    room.pass(0.1)
    expect(room.host.start()).toBe(false)
    // Hiding didn't take back the guest's ready, so being seen again is all that was lacking.
    room.phones[1].engine.presence(false)
    room.pass(0.1)
    // One player on hard decides for all, and the one on easy doesn't bring it down.
    room.host.players[1].profile!.mode = 'hard'
    room.host.players[2].profile!.mode = 'easy'
    expect(room.host.start()).toBe(true)
    room.pass(0.1)
    expect(room.phones.map(({ engine }) => engine.mode)).toEqual(['hard', 'hard', 'hard'])
    expect(room.phones.map(({ engine }) => engine.ownIndex())).toEqual([0, 1, 2])
  })

  test('two play Pet Pong, five play nothing, and nobody new comes into a running match', () => {
    const room = new TestRoom(3, 'petpong')
    for (const { engine } of room.phones) engine.ready(true)
    room.pass(0.1)
    // All are ready, but Pet Pong wants exactly two.
    expect(room.host.start()).toBe(false)
    // The limit for joining is that of the room, not of the chosen game: a fourth phone gets in
    // though Pet Pong can't start with it, a fifth doesn't.
    expect([room.host.connected('seat-3'), room.host.connected('seat-4')]).toEqual([true, false])
    const running = new TestRoom(2, 'petpong')
    running.start()
    expect(running.host.connected('seat-2')).toBe(false)
  })

  test('who joins after the end has no part in the result', () => {
    const room = new TestRoom(2, 'petpong')
    room.start()
    room.pass(4)
    // Set by hand, so the match ends without being played out.
    room.host.ruleState!.over = true
    room.pass(1)
    // A room that shows a result takes newcomers. The match counted its seats at the start, so
    // seat 2 has no result and sees the lobby at once.
    room.addPhone('seat-2')
    room.connect('seat-2')
    room.pass(3)
    expect(room.phones.map(({ engine }) => engine.state)).toEqual(['result', 'result', 'lobby'])
    expect(room.host.rematch()).toBe(true)
    room.pass(0.1)
    expect(room.phones.map(({ engine }) => engine.state)).toEqual(['lobby', 'lobby', 'lobby'])
  })

  test('who comes back to a match that began without it plays the next one', () => {
    const room = new TestRoom(3, 'cards')
    // Leaving in the lobby takes the phone off the roster, so the match begins with two.
    room.disconnect('seat-2')
    room.start()
    // It is a newcomer now, and a running match takes none. The host notes it as late and tries
    // again to seat it when it sends something, which works after the abort.
    room.connect('seat-2')
    room.pass(5)
    expect(room.host.players).toHaveLength(2)
    room.host.abort()
    room.pass(5)
    room.start()
    room.pass(0.1)
    expect(room.phones.map(({ engine }) => engine.state)).toEqual(Array(3).fill('countdown'))
  })

  test('a guest that lost the host in the lobby is back there with it', () => {
    const room = new TestRoom(2, 'cards')
    room.disconnect('seat-1')
    // The guest is held although no match runs, because losing the host pauses it in the lobby as
    // well.
    expect(room.phones[1].engine.state).toBe('paused')
    room.connect('seat-1')
    room.start()
    room.pass(0.1)
    expect(room.phones[1].engine.state).toBe('countdown')
  })

  test.each([
    ['whose line broke after the end', true],
    ['who heard nothing of the end', false],
  ])('a guest %s comes into the lobby of the next match', (_, knows) => {
    const room = new TestRoom(3, 'cards')
    room.start()
    room.pass(4)
    const late = room.phone('seat-2')
    // This phone hears neither the result nor the rematch, so the host has to keep its result for
    // later.
    if (!knows) late.away = true
    room.host.ruleState!.over = true
    room.pass(0.5)
    // Half a second has passed in which the phone could hear and confirm the result. What it
    // misses is that the host went on.
    if (knows) room.disconnect('seat-2')
    room.host.rematch()
    room.pass(0.5)
    if (knows) room.connect('seat-2')
    late.away = false
    room.pass(4)
    expect(late.engine).toMatchObject({ state: 'lobby', view: null })
    room.start()
    room.pass(0.1)
    expect(late.engine.state).toBe('countdown')
  })

  test('who missed the end hears of it once, even when the next match is already being prepared', () => {
    const room = new TestRoom(4, 'bombengarten')
    room.start()
    room.pass(4)
    room.phone('seat-1').away = true
    room.host.ruleState!.over = true
    // A single tick ends the match. The line of seat 2 breaks right after it, before the room has
    // passed any time.
    room.host.tick(0.1)
    room.disconnect('seat-2')
    room.host.rematch()
    // The kept result belongs to the match before, so it must arrive unharmed though another game
    // is chosen by now.
    room.host.choose('cards')
    room.pass(2)
    room.phone('seat-1').away = false
    room.connect('seat-2')
    room.pass(4)
    for (const { engine, events } of room.phones.slice(1)) {
      const ends = events.filter(event => event === 'result' || event === 'abort')
      // Result first, then the way back to the lobby, each once. An abort alone would rob the
      // player of the outcome.
      expect([...ends, engine.state]).toEqual(['result', 'abort', 'lobby'])
    }
  })

  test('once all know the result nobody says anything; who missed that the host went on hears it again', () => {
    const room = new TestRoom(2, 'cards')
    // Seq numbers the texts of an engine, so an unchanged number means that it has sent nothing.
    const said = () => room.phones.map(({ engine }) => engine.seq)
    room.start()
    room.pass(4)
    room.host.ruleState!.over = true
    room.pass(0.5)
    const before = said()
    // A server that carries these texts knows of no match any more
    room.pass(60)
    expect(said()).toEqual(before)
    // This guest has confirmed the result, so the host keeps none for it. It still has to learn
    // that the room is back in the lobby.
    room.phones[1].away = true
    room.host.rematch()
    room.pass(0.5)
    room.phones[1].away = false
    room.pass(4)
    expect(room.phones.map(({ engine }) => engine.state)).toEqual(['lobby', 'lobby'])
  })

  test('a guest whose first words got lost says again who it is', () => {
    const room = new TestRoom(2, 'cards')
    room.disconnect('seat-1')
    room.connect('seat-1')
    // Takes the guest's hello off the line. Having left the lobby it is new to the host and has no
    // profile, and without one no match can start.
    room.onTheWay = room.onTheWay.filter(({ to }) => to !== 'host')
    room.pass(5)
    room.start()
    expect(room.host.state).toBe('countdown')
  })

  test('the countdown takes three seconds, a stalled tick a tenth of one, and a pause lets go of all keys', () => {
    const room = new TestRoom(2, 'pfotenflitz')
    room.start()
    const { host } = room
    // Keys count while playing, not during the countdown.
    expect(host.input({ kind: 'duck', down: true })).toBe(false)
    while (host.state === 'countdown') host.tick(0.1)
    const before = host.ruleState!.time
    host.tick(5)
    host.tick(Number.NaN)
    // Five seconds at once and a tick that is no number move the game by about 0.1 together. The
    // tolerance is 0.05, so 0.2 would fail.
    expect(host.ruleState!.time - before).toBeCloseTo(0.1, 1)
    expect(host.input({ kind: 'duck', down: true })).toBe(true)
    expect(host.pause()).toBe(true)
    // Pausing releases the key for every seat; the host would otherwise still be ducking when the
    // match goes on.
    expect(host.ruleState).toMatchObject({ players: [{ duck: false }, { duck: false }] })
    // Going on is up to the host, so a guest's call does nothing.
    expect(room.phones[1].engine.resume()).toBe(false)
  })

  test('a result that nobody confirms is sent thirty times more, a second apart', () => {
    const room = new TestRoom(2, 'petpong')
    room.start()
    room.pass(4)
    let sent = 0
    room.weather = { ...CALM, lost: 1 }
    // Counts results in place of sending them, so no confirmation can come back.
    room.host.io.send = (_to, text) => {
      if (text.includes('"type":"result"')) sent++
    }
    room.host.ruleState!.over = true
    room.pass(60)
    // The first one and thirty repeats. Sixty seconds leave room for more, so a sender that didn't
    // stop would be caught.
    expect(sent).toBe(31)
  })
})

describe('what is heard', () => {
  /** A guest in a match, and a way to speak to it as its host. */
  function guest() {
    const sent: string[] = []
    // Moved by wait alone, so the limit on texts per second doesn't depend on how fast the test
    // runs.
    let time = 0
    const wait = (ms: number) => {
      time += ms
    }
    const engine = new RoomEngine(
      { send: (_to, text) => sent.push(JSON.parse(text).type) },
      { clock: () => time },
    )
    // The order matters: joining clears the engine and sets the room, then connected gives the
    // guest its own id.
    engine.joining({ roomId: 'room' })
    engine.connected('host', { playerId: 'seat-1' })
    const players = ['host', 'seat-1'].map(id => ({
      id,
      profile: safeProfile(PROFILE),
      ready: true,
      connected: true,
      hidden: false,
    }))
    let seq = 0
    // The last argument can replace any field of the envelope. The number goes up even when a text
    // is refused, so the next one is never taken for an old one.
    const say = (type: string, payload: object, more: object = {}) => {
      seq++
      const envelope = { protocol: 7, capability: 'zibbo-room007-v1', roomId: 'room', matchId: 'm', epoch: 1 }
      return engine.receive(
        'host',
        JSON.stringify({ ...envelope, playerId: 'host', seq, type, payload, ...more }),
      )
    }
    const start = { players, game: 'petpong', variant: 0, mode: 'easy', state: 'playing', countdown: 0 }
    // Uses up number 1 and puts the guest into match m.
    say('start', { ...start, view: { game: 'petpong' } })
    return { engine, sent, say, wait }
  }

  test('envelopes of any other form are not heard', () => {
    const { say, engine } = guest()
    const snapshot = { view: { game: 'petpong' }, state: 'playing', countdown: 9 }
    // Each entry spoils one thing in a good envelope. JSON leaves out a field that is undefined,
    // so that entry stands for a missing capability.
    const wrong = [
      { protocol: '7' },
      { epoch: 2 },
      { roomId: 'other' },
      { playerId: 'seat-2' },
      { extra: 1 },
      { capability: undefined },
      { type: 'x'.repeat(33) },
      { matchId: 'x'.repeat(129) },
      { payload: [] },
      { seq: 0 },
      { seq: 1.5 },
    ]
    for (const more of wrong) expect(say('snapshot', snapshot, more), JSON.stringify(more)).toBe(false)
    expect(say('snapshot', { ...snapshot, fill: 'x'.repeat(16000) })).toBe(false)
    expect(say('snapshot', snapshot)).toBe(true)
    // The text said 9, but a countdown is cut to the three seconds it can last.
    expect(engine.countdown).toBe(3)
    expect(engine.send('host', 'input', { fill: 'x'.repeat(16000) })).toBe(false)
    expect(engine.receive('seat-2', '{}')).toBe(false)
    // Broken JSON gives false and must not throw.
    expect(engine.receive('host', '{')).toBe(false)
  })

  test("what the page can't show is not taken over, and the match stays as it was", () => {
    const { engine, say } = guest()
    const seen: unknown[] = []
    engine.options.shows = (view, before) => {
      seen.push(before)
      return view.fine === true
    }
    const { players } = engine
    const start = { players, game: 'cards', variant: 0, mode: 'easy', state: 'playing' }
    // Match n is a new one for this guest, which is still in m.
    const told = (type: string, fine: boolean) =>
      say(type, { ...start, view: { game: 'cards', fine } }, { matchId: 'n' })
    expect([told('start', false), engine.game]).toEqual([false, 'petpong'])
    expect([told('start', true), told('snapshot', true), told('snapshot', false)]).toEqual([
      true,
      true,
      false,
    ])
    const view = { game: 'cards', fine: true }
    // A start has no earlier view to compare with, hence null for the refused one and the accepted
    // one. Both snapshots are compared with the accepted view, and the refused one leaves it in
    // place.
    expect([engine.view, seen]).toEqual([view, [null, null, view, view]])
  })

  test('every number counts once and only forwards', () => {
    const { say } = guest()
    // The second 9 is a repeat and 7 comes after 9, so neither is heard. A gap, as from 5 to 9,
    // does no harm.
    const heard = [5, 9, 9, 7, 10].filter(seq => say('pause', {}, { seq }))
    expect(heard).toEqual([5, 9, 10])
  })

  test('the hundred and first text of a second is dropped', () => {
    const { say, wait } = guest()
    // The start in guest was the first text, so these 99 make it a hundred.
    for (let i = 2; i <= 100; i++) expect(say('pause', {})).toBe(true)
    expect(say('pause', {})).toBe(false)
    wait(1000)
    expect(say('pause', {})).toBe(true)
  })

  test('results are checked, confirmed each time and told once', () => {
    const { engine, say, sent } = guest()
    const result = { receipt: 'room:m', game: 'petpong', winner: null, score: 28 }
    const told: unknown[] = []
    engine.io.event = type => told.push(type)
    // Each change spoils a good result: a score too high, a winner outside seats 0 and 1, the
    // receipt of another match, a game that isn't being played.
    for (const more of [{ score: 2001 }, { winner: 2 }, { receipt: 'room:n' }, { game: 'cards' }]) {
      expect(say('result', { ...result, ...more })).toBe(false)
    }
    for (let i = 0; i < 3; i++) expect(say('result', result)).toBe(true)
    // A confirmation can get lost, so each copy is confirmed again, while the page hears of the
    // result once.
    expect(sent.filter(type => type === 'result-ack')).toHaveLength(3)
    expect(told).toEqual(['result'])
    expect(engine.result).toEqual(result)
  })

  // A wrong name, species or stage refuses the whole profile, which is null here. Clothes, gold
  // and mode fall back instead, and unknown fields are dropped. The species 'constructor' is a
  // name that plain objects inherit, so a careless lookup would find it.
  test.each([
    ['a name with marks', { name: ' Mia' }, null],
    ['a long name', { name: 'x'.repeat(15) }, null],
    ['no name', { name: '' }, null],
    ['an unknown species', { species: 'constructor' }, null],
    ['an unknown stage', { stage: 'elder' }, null],
    [
      'odd clothes, gold and mode',
      { acc: ['hat', '<b>', 7], gold: 'true', mode: 'x' },
      { acc: ['hat'], gold: false, mode: 'standard' },
    ],
    ['a form', { form: 'shiny', extra: 1 }, { form: 'shiny' }],
  ])('profiles: %s', (_name, more, expected) => {
    const profile = safeProfile({ ...PROFILE, ...more })
    if (expected) expect(profile).toEqual({ ...PROFILE, acc: [], gold: false, ...expected })
    else expect(profile).toBeNull()
  })

  test('rosters hold each phone once, this one among them, and nothing that was not checked', () => {
    const entry = {
      id: 'a',
      profile: { ...PROFILE, evil: '<img>' },
      ready: true,
      connected: true,
      hidden: false,
    }
    // A null profile is allowed, as a phone has none before its hello. The extra field of the
    // first entry must be gone.
    expect(readRoster([entry, { ...entry, id: 'b', profile: null }], 'b')?.[0].profile).toEqual(
      safeProfile(PROFILE),
    )
    // In order: this phone is not listed, an id comes twice, an entry is null, an id is too long,
    // ready is no boolean, a profile is neither null nor valid, and five phones are too many.
    const refused = [
      [[entry], 'b'],
      [[entry, entry], 'a'],
      [[entry, null], 'a'],
      [[entry, { ...entry, id: 'x'.repeat(81) }], 'a'],
      [[{ ...entry, ready: 1 }], 'a'],
      [[{ ...entry, profile: {} }], 'a'],
      [Array.from({ length: 5 }, (_, id) => ({ ...entry, id: `${id}` })), '1'],
    ] as const
    for (const [list, own] of refused) expect(readRoster(list, own)).toBeNull()
  })

  test('ids are long and never the same', () => {
    // Thirty-two hex digits, which is 128 bits.
    expect(token()).toMatch(/^[0-9a-f]{32}$/)
    expect(token()).not.toBe(token())
  })
})
