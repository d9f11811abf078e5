/*
 * Turns a method, an address and a body into a status and data, without any transport. The rooms'
 * tables are merged and compiled once into patterns, and a request runs down that list to the
 * first match. Frames and lost lines reach the match code through two hooks, while waiting
 * tickets, invitations and matches move on in `tick`.
 */
import { isPlainMap, type PlainMap } from '../../src/core/numbers'
import { accounts } from './accounts'
import { awards } from './awards'
import { belongings } from './belongings'
import { cloud } from './cloud'
import { conversations } from './conversations'
import { friends } from './friends'
import { Ground } from './ground'
import { inbox } from './inbox'
import { invitations, tickInvitations } from './invitations'
import { isMaintained } from './look-up'
import { matches, matchFrame, tickMatches } from './matches'
import { matchmaking, tickTickets } from './matchmaking'
import { notices } from './notices'
import { offer } from './offer'
import { players } from './players'
import { Refusal, refuse } from './refusal'
import type { Room } from './routes'

export interface Answer {
  status: number
  data: PlainMap
}

/**
 * Where two rooms name the same method and path, the later spread wins.
 */
const rooms: Room = {
  ...accounts,
  ...players,
  ...friends,
  ...conversations,
  ...inbox,
  ...offer,
  ...matchmaking,
  ...invitations,
  ...matches,
  ...awards,
  ...cloud,
  ...belongings,
  ...notices,
}
const routes = Object.entries(rooms).map(([route, act]) => {
  const [method, path] = route.split(' ')
  return { method, path: new RegExp(`^${path.replaceAll('*', '([^/]+)')}$`), act }
})

/**
 * The game server's stand-in. It has no transport and no timers: whoever runs it hands requests in, opens lines and
 * calls `tick` as time goes by. It never ships.
 */
export class GameServer extends Ground {
  constructor(given: ConstructorParameters<typeof Ground>[0] = {}) {
    super(given)
    this.lines.heard = (line, frame) => matchFrame(this, line, frame)
    this.lines.left = () => tickMatches(this)
  }

  ask(token: string, method: string, address: string, body: unknown = {}): Answer {
    // The base only lets a bare path parse; its host is never used.
    const { pathname, searchParams: query } = new URL(address, 'http://server')
    const isPublic = !pathname.startsWith('/v1/')
    if (this.isDown && !isPublic) return { status: 0, data: {} }
    try {
      // Thrown inside the `try`, so that it comes back as an ordinary 503 answer.
      if (isMaintained(this) && !isPublic) refuse('MAINTENANCE', 503)
      for (const route of routes) {
        const found = route.method === method && route.path.exec(pathname)
        if (!found) continue
        // Checked only after a route matched, so an unknown path gives 404 whatever its body.
        const given = isPlainMap(body) ? body : refuse('REQUEST_INVALID')
        const answer = route.act({ server: this, token, query, ids: found.slice(1), body: given })
        // A copy, as over a wire: nobody outside holds what the server keeps
        return { status: 200, data: JSON.parse(JSON.stringify(answer)) }
      }
      return refuse('NOT_FOUND', 404)
    } catch (error) {
      // Only refusals become answers; any other error is a bug and goes up to the caller.
      if (!(error instanceof Refusal)) throw error
      return { status: error.status, data: { error: { code: error.message } } }
    }
  }

  /** Time has gone by. */
  tick(): void {
    if (isMaintained(this)) this.lines.breakAll()
    tickTickets(this)
    tickInvitations(this)
    tickMatches(this)
  }
}
