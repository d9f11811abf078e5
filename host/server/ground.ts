import { sha256 } from '../digest'
import { Lines } from './lines'
import { type Account, type Kept, newWorld, type Session, type World } from './records'
import { refuse } from './refusal'

/** What all rooms of the server stand on: what is kept, the time, the open lines, and who is signed in. */
export class Ground implements Kept {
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
}
