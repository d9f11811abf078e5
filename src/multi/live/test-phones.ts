/*
 * Lets two match runtimes play four in a row against each other inside one test, with no real time
 * and no network. Each made-up phone answers what its runtime asks of a device, and notes what the
 * player would have been told and paid. Both share one clock: what one session sends is queued on
 * it and handed to the other when it falls due. So nothing arrives until the test runs the clock.
 */
import { isCount, type PlainMap } from '../../core/numbers'
import { mulberry32 } from '../../core/seeded'
import { dropChip, emptyBoard, type FourInARow } from '../../games/duo/connect-four-rules'
import type { GameEngine, GameRun } from '../../games/run'
import type { ModeId } from '../../state/game-state'
import type { LivePhone } from './phone'
import { readProfile } from './profile'
import { LiveRuntime } from './runtime'
import { LiveSession } from './session'
import type { LinkedGame, LiveGame, LiveRole } from './types'

/** Time that runs only when a test wants it to. */
class TestClock {
  time = 1_700_000_000_000
  private due: { at: number; action: () => void }[] = []

  later(action: () => void, ms: number): () => void {
    const entry = { at: this.time + Math.max(0, ms), action }
    this.due.push(entry)
    return () => {
      this.due = this.due.filter(other => other !== entry)
    }
  }

  run(ms: number): void {
    const end = this.time + ms
    for (;;) {
      // Looked up anew each time, because an action may add or stop others: a timer that renews
      // itself every 140 ms fires at 140 and 280 within `run(300)`. Entries due at the same moment
      // keep the order in which they were added.
      const next = this.due.filter(({ at }) => at <= end).sort((a, b) => a.at - b.at)[0]
      if (!next) break
      this.due = this.due.filter(entry => entry !== next)
      this.time = Math.max(this.time, next.at)
      next.action()
    }
    this.time = end
  }
}

/** How bad the line between the phones is. */
export interface Weather {
  delay: number
  /** Chances that a message is lost, comes twice, or comes later than the next. */
  lost?: number
  doubled?: number
  late?: number
}

/** Four in a row as far as its rules go: what a game must be for two phones to play it. */
const ROW: LiveGame = {
  read: ({ kind, col }) => (kind === 'drop' && isCount(col) && col < 7 ? { kind, col } : null),
  may: (data, seat) => (data as FourInARow).turn - 1 === seat && !(data as FourInARow).over,
  fit: state => (Array.isArray(state.g) && (state.turn === 1 || state.turn === 2) ? state : null),
}

export interface TestPhone extends LivePhone {
  live: LiveRuntime
  session: LiveSession
  /** What the player was asked and told, and what was paid. */
  seen: string[]
  asked: { accept(): void; decline(): void } | null
  paid: Map<string, number>
  board(): FourInARow
  drop(col: number): boolean
  /** The phone sleeps: its timers stand still, and its messages wait. */
  asleep: boolean
}

function makePhone(
  clock: TestClock,
  role: LiveRole,
  mode: ModeId,
  send: (text: string) => boolean,
): TestPhone {
  let run: GameRun | null = null
  const seen: string[] = []
  const paid = new Map<string, number>()
  const tell = (what: string) => void seen.push(what)
  const engine: GameEngine<FourInARow> = {
    init(round) {
      round.data = emptyBoard()
    },
    act(round, _side, action) {
      if (action.kind !== 'drop' || !('col' in action) || !dropChip(round.data, action.col)) return false
      const { over, turn, winCells } = round.data
      // `turn` is taken as still being the winner's: with winning cells and turn 2, seat 1 has
      // won. A board that is over without them is a draw.
      if (over)
        phone.live.results.complete(
          phone.live.match.liveRun(),
          winCells ? ((turn - 1) as 0 | 1) : null,
          false,
        )
      return true
    },
    // Changes the picture only and never completes the match, even with a winning chip: that is
    // left to `act`.
    foresee(data, _side, action) {
      if ('col' in action) dropChip(data, action.col)
    },
  }
  const session = new LiveSession({
    now: () => clock.time,
    randomHex: bytes => 'ab'.repeat(bytes),
    nearby: { send: () => false, status: () => null, poll: () => null, close: () => {} },
  })
  const phone: TestPhone = {
    session,
    seen,
    paid,
    asked: null,
    asleep: false,
    live: null as unknown as LiveRuntime,
    now: () => clock.time,
    later(action, ms) {
      // A timer due while the phone sleeps tries again every 50 ms: due at 100, with the phone
      // awake from 170, it acts at 200.
      const wake = () => (phone.asleep ? void clock.later(wake, 50) : action())
      return clock.later(wake, ms)
    },
    isHidden: () => phone.asleep,
    isReady: () => true,
    mode: () => mode,
    nickname: () => (role === 'host' ? 'Ada' : 'Ben'),
    profile: () => readProfile({ species: 'luni', name: 'Nox', k: 4 }),
    refusesIll: () => false,
    run: () => run,
    open(id) {
      run = { id, score: 0, state: 'intro', data: {} }
      return run
    },
    start: () =>
      phone.live.start(() => {
        // Only a run fresh from `open` can begin; a second start finds 'play' and is refused.
        if (run?.state !== 'intro') return false
        run.state = 'play'
        run.impl = engine as GameEngine
        engine.init(run as GameRun<FourInARow>, null as unknown as HTMLElement)
        return true
      }),
    close: peerIll =>
      void phone.live.close(() => {
        tell(peerIll ? 'closed: ill' : 'closed')
        run = null
        return true
      }),
    pause(reason) {
      if (run) Object.assign(run, { state: 'paused', _pauseReason003: reason })
    },
    playOn: round => void Object.assign(round, { state: 'play', _pauseReason003: null }),
    playAt: difficulty => tell(`plays ${difficulty}`),
    setScore: () => {},
    askHost: () => tell('asks'),
    askGuest: (_offer, accept, decline) => {
      phone.asked = { accept, decline }
    },
    showAccepted: () => tell('accepted'),
    closeOffer: () => {},
    notice: tell,
    pulse: what => what && tell(what),
    showCut(round) {
      tell('cut')
      Object.assign(round, { state: 'paused', _pauseReason003: 'connection' })
      return true
    },
    clearCut: () => {},
    // Pays a seat once per match: 10 to the winner, 1 to the loser, and 1 to either seat in a
    // draw, as the winner is then null. A null answer tells that this seat was paid before.
    book(result, seat) {
      const key = `${result.matchId}:${seat}`
      if (paid.has(key)) return null
      paid.set(key, result.winner === seat ? 10 : 1)
      return paid.get(key)!
    },
    showResult(round, { winner }, seat, coins) {
      round.state = 'over'
      tell(`${winner === null ? 'draw' : winner === seat ? 'won' : 'lost'} ${coins}`)
    },
    board: () => run!.data as FourInARow,
    drop: col => Boolean(run && phone.live.act(run, { kind: 'drop', col }, () => false)),
  }
  const games = { c4: ROW } as unknown as Record<LinkedGame, LiveGame>
  // Comes after the phone because the runtime needs it; until here `phone.live` is null, so
  // nothing may call it while the phone is being built.
  phone.live = new LiveRuntime(session, phone, games)
  session.bindRelay(
    { role, sessionId: 's', nonce: 'n', expires: clock.time + 600_000 },
    { wireSend: send, status: () => ({ state: 'connected', connected: true }) },
  )
  return phone
}

/** Two phones and the line between them; the same seed gives the same weather. */
export function twoPhones(weather: Weather, seed = 1, modes: [ModeId, ModeId] = ['standard', 'hard']) {
  const clock = new TestClock()
  const random = mulberry32(seed)
  // Read anew for each message, so a test can cut the line or change the weather in the middle of
  // a match.
  const line = { up: true, weather }
  // Takes a function, since the host's line is made before `guest` exists; it is called only when
  // a message arrives.
  const wire = (to: () => TestPhone) => (text: string) => {
    if (!line.up) return false
    const { delay, lost = 0, doubled = 0, late = 0 } = line.weather
    const arrive = () => {
      if (to().asleep) clock.later(arrive, 50)
      else to().session.receive(text, { orderedRelay: true })
    }
    // The sender isn't told of a loss, whereas a line that is down answers false.
    if (random() < lost) return true
    // With a delay of 40, a late message needs 100 ms, so one sent 50 ms after it can arrive
    // first, at 90. Its own double, if there is one, comes at 45.
    clock.later(arrive, random() < late ? 2.5 * delay : delay)
    if (random() < doubled) clock.later(arrive, delay + 5)
    return true
  }
  const host = makePhone(
    clock,
    'host',
    modes[0],
    wire(() => guest),
  )
  const guest: TestPhone = makePhone(
    clock,
    'guest',
    modes[1],
    wire(() => host),
  )
  /** Sends what no game of ours would. */
  const forge = (from: TestPhone, type: string, payload: PlainMap) => void from.session.send(type, payload)
  return { clock, line, host, guest, forge }
}
