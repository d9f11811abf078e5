import { mulberry32 } from '../core/seeded'
import type { RoomCardsView } from '../games/cards/room'
import { type CardsState, canPlay, needsWish } from '../games/cards/rules'
import { RoomEngine } from './room-engine'
import type { RoomEvent } from './room-phone'
import type { RoomGame } from './room-protocol'
import { canShow } from './room-views'

/** What can happen to a text on its way: shares of 1, and milliseconds. */
export interface Weather {
  lost: number
  doubled: number
  delay: [from: number, to: number]
}

export const CALM: Weather = { lost: 0, doubled: 0, delay: [10, 10] }
/** Delays differ so much that texts overtake each other. */
export const STORM: Weather = { lost: 0.12, doubled: 0.1, delay: [10, 250] }

/** What a phone that means harm might say, with what it puts on the envelope. */
const LIES: [type: string, payload: object, more?: object][] = [
  ['input', { action: { kind: 'draw', turnId: 1, phase: 'normal' }, seat: 0 }],
  ['input', { action: { kind: 'draw', turnId: 1, phase: 'normal' } }, { playerId: 'seat-1' }],
  ['result', { receipt: 'room:1', game: 'cards', winner: 2, score: 2000 }],
  ['snapshot', { view: { game: 'cards' }, state: 'playing', countdown: 0 }],
  ['lobby', { players: [], game: 'cards', variant: 0 }],
  ['hello', { profile: { name: '<b>Mia</b>', species: '__proto__', stage: 'kid' } }],
  ['result-ack', { receipt: 'room:2' }],
]

interface Phone {
  id: string
  engine: RoomEngine
  events: RoomEvent[]
  /** Cut off from the host. */
  away: boolean
}

/** Some phones in one room, joined by a line that can be as bad as a test wants. */
export class TestRoom {
  time = 0
  weather = CALM
  phones: Phone[] = []
  onTheWay: { at: number; from: string; to: string; text: string }[] = []
  random: () => number
  /** What a phone was told of a match and would not have shown. */
  unshown: unknown[] = []

  constructor(
    seats: number,
    game: RoomGame,
    seed = 1,
    options: ConstructorParameters<typeof RoomEngine>[1] = {},
  ) {
    this.random = mulberry32(seed)
    for (let seat = 0; seat < seats; seat++) this.addPhone(seat ? `seat-${seat}` : 'host', options)
    const [host, ...guests] = this.phones
    host.engine.hosted({ roomId: 'room' })
    host.engine.choose(game, seed % 3)
    for (const { id } of guests) this.connect(id)
    this.pass(0.1)
  }

  addPhone(id: string, options: ConstructorParameters<typeof RoomEngine>[1] = {}): Phone {
    const events: RoomEvent[] = []
    const engine = new RoomEngine(
      { send: (to, text) => this.carry(id, to, text), event: type => events.push(type) },
      {
        clock: () => this.time * 1000,
        token: () => this.token(),
        shows: (view, before) => canShow(view, before) || !this.unshown.push(view),
        ...options,
      },
    )
    const phone = { id, engine, events, away: false }
    this.phones.push(phone)
    return phone
  }

  token = () => Array.from({ length: 32 }, () => Math.floor(this.random() * 16).toString(16)).join('')

  phone = (id: string) => this.phones.find(phone => phone.id === id)!

  get host() {
    return this.phones[0].engine
  }

  carry(from: string, to: string, text: string): boolean {
    if ([from, to].some(id => this.phone(id)?.away)) return false
    const { lost, doubled, delay } = this.weather
    for (let copies = this.random() < doubled ? 2 : 1; copies > 0; copies--) {
      if (this.random() < lost) continue
      const at = this.time + (delay[0] + this.random() * (delay[1] - delay[0])) / 1000
      this.onTheWay.push({ at, from, to, text })
    }
    return true
  }

  connect(id: string): void {
    const phone = this.phone(id)
    phone.away = false
    if (phone.engine.state === 'idle') phone.engine.joining({ roomId: 'room' })
    this.host.connected(id)
    phone.engine.connected('host', { playerId: id })
  }

  disconnect(id: string): void {
    const phone = this.phone(id)
    phone.away = true
    this.onTheWay = this.onTheWay.filter(({ from, to }) => from !== id && to !== id)
    this.host.disconnected(id)
    phone.engine.disconnected('host')
  }

  /** Lets time pass; `during` runs sixty times a second. */
  pass(seconds: number, during = () => {}): void {
    for (const until = this.time + seconds; this.time < until; ) {
      this.time += 1 / 60
      const due = this.onTheWay.filter(({ at }) => at <= this.time).sort((a, b) => a.at - b.at)
      this.onTheWay = this.onTheWay.filter(({ at }) => at > this.time)
      for (const { from, to, text } of due) this.phone(to)?.engine.receive(from, text)
      for (const { engine } of this.phones) engine.tick(1 / 60)
      during()
    }
  }

  /** Everybody gets ready, as often as it takes, and the host starts. */
  start(): void {
    for (let tries = 0; tries < 50 && this.host.state === 'lobby'; tries++) {
      for (const { engine } of this.phones) engine.ready(true)
      this.pass(0.3)
      this.host.start()
    }
  }

  /** The phone tells another what isn't true. */
  lie(liar: Phone): void {
    const [type, payload, more] = LIES[Math.floor(this.random() * LIES.length)]
    const text = JSON.stringify({ ...liar.engine.envelope(type, payload as never), ...more })
    this.carry(liar.id, this.random() < 0.5 ? 'host' : 'seat-1', text)
  }

  /** One of the guests drops out, looks away, or holds the match. */
  disturb(): void {
    const { id, engine } = this.phones[1 + Math.floor(this.random() * (this.phones.length - 1))]
    const trouble = [() => this.disconnect(id), () => engine.presence(true), () => engine.pause()]
    trouble[Math.floor(this.random() * trouble.length)]()
  }

  /** All are back and look; as soon as the host knows it, the match goes on. */
  gather(): void {
    for (const { id, away, engine } of this.phones.slice(1)) {
      if (away) this.connect(id)
      engine.presence(false)
    }
    this.host.resume()
  }

  /** What a player might do now, seeing only what the phone shows. */
  act(engine: RoomEngine): void {
    const view = engine.view as { game: string } | null
    if (!view || engine.state !== 'playing' || this.random() > 0.15) return
    if (view.game === 'cards') this.playCard(engine, view as RoomCardsView)
    else engine.input(this.anyAction(view.game))
  }

  anyAction(game: string): object {
    if (game === 'petpong') return { kind: 'paddle', y: this.random() }
    if (game === 'pfotenflitz') return { kind: 'jump' }
    return this.random() < 0.2 ? { kind: 'bomb' } : { kind: 'move', dir: Math.floor(this.random() * 4) }
  }

  playCard(engine: RoomEngine, view: RoomCardsView): void {
    const { turnId, turnPhase: phase, hand } = view
    if (view.cur !== engine.ownIndex() || !view.turnRunning) return
    const index = hand.findIndex(card => canPlay(view as unknown as CardsState, card))
    if (index < 0) engine.input({ kind: 'draw', turnId, phase })
    else engine.input({ kind: 'play', index, turnId, phase, ...(needsWish(hand[index]) && { wish: 'r' }) })
  }
}
