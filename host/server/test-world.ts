import type { PlainMap } from '../../src/core/numbers'
import { openLink } from './accounts'
import type { LineEvent, Plug } from './lines'
import { type Answer, GameServer } from './server'

/** One player at a phone that is signed in, with what the server told it. */
export interface TestPlayer {
  publicId: string
  token: string
  events: LineEvent[]
  ask: (method: string, path: string, body?: PlainMap) => Answer
  /** Opens the live line, visible to friends. */
  connect: () => TestPlayer
  epoch: () => string
  send: (frame: PlainMap) => void
  plug: Plug | null
}

export const PASSWORD = 'a good long one'

/** Makes an account, opens the letter and the link in it. */
export function register(server: GameServer, email: string, password = PASSWORD): boolean {
  server.ask('', 'POST', '/v1/auth/register', { email, password })
  const letter = server.world.letters.find(one => one.to === email.toLowerCase())
  return openLink(server, letter?.link ?? '', password)
}

/** A server with a clock that stands still until somebody turns it. */
export function testWorld() {
  const clock = { now: Date.UTC(2026, 0, 5, 12) }
  const server = new GameServer({ now: () => clock.now })

  const signIn = (email: string, password = PASSWORD) =>
    server.ask('', 'POST', '/v1/auth/login', { email, password, deviceName: 'Zibbo Android' })

  const join = (nickname: string): TestPlayer => {
    const email = `${nickname.toLowerCase()}@example.org`
    register(server, email)
    const token = String(signIn(email).data.token)
    const events: LineEvent[] = []
    let seq = 0
    const player: TestPlayer = {
      publicId: '',
      token,
      events,
      plug: null,
      ask: (method, path, body) => server.ask(token, method, path, body),
      connect() {
        seq = 0
        player.plug = server.lines.connect(token, event => events.push(event))
        player.send({ type: 'social-presence', visible: true })
        return player
      },
      epoch: () => String(events.findLast(({ type }) => type === 'hello')?.epoch),
      send: frame => player.plug?.send(JSON.stringify({ ...frame, epoch: player.epoch(), seq: ++seq })),
    }
    const { data } = player.ask('POST', '/v1/players/bind', { profileBinding: nickname, nickname })
    const made = data.player as { id: string; public_id: string }
    player.ask('POST', '/v1/session/player', { playerId: made.id })
    player.publicId = made.public_id
    return player
  }

  const befriend = (one: TestPlayer, other: TestPlayer) => {
    one.ask('POST', '/v1/online/friends', { publicId: other.publicId, action: 'request' })
    other.ask('POST', '/v1/online/friends', { publicId: one.publicId, action: 'accept' })
  }

  /** Lets time pass, and the server notice it. */
  const pass = (ms: number) => {
    clock.now += ms
    server.tick()
  }

  return { server, signIn, join, befriend, pass }
}
