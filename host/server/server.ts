import type { PlainMap } from '../../src/core/numbers'
import { isPlainMap } from '../../src/core/numbers'
import { sha256 } from '../digest'
import { type Account, accounts, type Letter, type Session } from './accounts'
import { awards, type Proof } from './awards'
import { belongings } from './belongings'
import { type CloudCopy, cloud, type LegacySave } from './cloud'
import { type Conversation, conversations } from './conversations'
import { friends, type Relation } from './friends'
import { inbox } from './inbox'
import { type Invitation, invitations, tickInvitations } from './invitations'
import { Lines } from './lines'
import type { Match } from './match-views'
import { matches, tickMatches } from './matches'
import { matchmaking, type Ticket, tickTickets } from './matchmaking'
import { type Enquiry, isMaintained, type Maintenance, notices } from './notices'
import { offer } from './offer'
import { type Player, players } from './players'
import { Refusal, type Room, refuse } from './routes'

/** All that the server keeps. Plain maps, so that whoever runs it can store it as it is. */
export const newWorld = () => ({
  accounts: new Map<string, Account>(),
  sessions: new Map<string, Session>(),
  letters: [] as Letter[],
  players: new Map<string, Player>(),
  relations: new Map<string, Map<string, Relation>>(),
  conversations: new Map<string, Conversation>(),
  lastMessage: 0,
  tickets: new Map<string, Ticket>(),
  invitations: new Map<string, Invitation>(),
  matches: new Map<string, Match>(),
  /** Rewards that no phone has booked yet. */
  proofs: [] as Proof[],
  paid: [] as string[],
  copies: [] as CloudCopy[],
  legacySaves: new Map<string, LegacySave>(),
  maintenance: null as Maintenance | null,
  enquiries: new Map<string, Enquiry>(),
})

export type World = ReturnType<typeof newWorld>

export interface Answer {
  status: number
  data: PlainMap
}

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
export class GameServer {
  readonly world: World
  readonly now: () => number
  readonly ruleVersion: string
  readonly lines = new Lines(this)
  /** Nobody reaches it; only its public notice is still there. */
  isDown = false
  readonly #paces = new Map<string, number[]>()

  constructor({ world = newWorld(), now = () => Date.now(), ruleVersion = 'a'.repeat(64) } = {}) {
    this.world = world
    this.now = now
    this.ruleVersion = ruleVersion
  }

  ask(token: string, method: string, address: string, body: unknown = {}): Answer {
    const { pathname, searchParams: query } = new URL(address, 'http://server')
    const isPublic = !pathname.startsWith('/v1/')
    if (this.isDown && !isPublic) return { status: 0, data: {} }
    try {
      if (isMaintained(this) && !isPublic) refuse('MAINTENANCE', 503)
      for (const route of routes) {
        const found = route.method === method && route.path.exec(pathname)
        if (!found) continue
        const given = isPlainMap(body) ? body : refuse('REQUEST_INVALID')
        const answer = route.act({ server: this, token, query, ids: found.slice(1), body: given })
        // A copy, as over a wire: nobody outside holds what the server keeps
        return { status: 200, data: JSON.parse(JSON.stringify(answer)) }
      }
      return refuse('NOT_FOUND', 404)
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      return { status: error.status, data: { error: { code: error.message } } }
    }
  }

  signedIn(token: string): { account: Account; session: Session } {
    const session = this.world.sessions.get(sha256(token)) ?? refuse('AUTH_INVALID', 401)
    const account = this.world.accounts.get(session.accountId) ?? refuse('AUTH_INVALID', 401)
    return { account, session }
  }

  /** Signs devices out; answers whether there were any. */
  endSessions(which: (session: Session) => boolean): boolean {
    const ended = [...this.world.sessions].filter(([, session]) => which(session))
    for (const [key] of ended) this.world.sessions.delete(key)
    this.lines.end(ended.map(([, session]) => session.id))
    return ended.length > 0
  }

  /** Refuses whoever does something more often than that many times in so many milliseconds. */
  pace(what: string, most: number, within: number, code = 'RATE_LIMITED'): void {
    const now = this.now()
    const lately = (this.#paces.get(what) ?? []).filter(at => now - at < within)
    if (lately.length >= most) refuse(code, 429)
    this.#paces.set(what, [...lately, now])
  }

  /** Time has gone by. */
  tick(): void {
    if (isMaintained(this)) this.lines.breakAll()
    tickTickets(this)
    tickInvitations(this)
    tickMatches(this)
  }
}
