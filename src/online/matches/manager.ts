import { byteLength, isPlainMap, isSame, type PlainMap } from '../../core/numbers'
import type { Transport } from '../channel'
import { type Identity, need, type OnlineEvent, OnlineFailure } from '../identity'
import {
  isPlayedHere,
  type LinkOptions,
  type MatchLink,
  type MatchSnapshot,
  type Presentation,
} from './links'

/** Messages that come before the game of a match is open. */
const [MOST_EARLY, MOST_BYTES] = [64, 1_048_576]

const [DECIDES_WITHIN, LOOK] = [4000, 50]

/** Whose match it is: a profile of this phone, and its player. */
interface Owner {
  profileId: string
  epoch: number
  playerId: string
}

/** What the settlement needs to find the reward of a match. */
export interface Settling {
  binding: MatchSnapshot
  result: PlainMap
  /** The result that both sides stand by. */
  original: PlainMap
  /** What is still to be seen of the game. */
  beforeApply?(): Promise<unknown> | undefined
  /** Shows the result, and what it has brought. */
  apply(presentation: Presentation | null): unknown
}

export interface Surroundings {
  identity: Identity
  transport: Transport
  /** Refuses a match that the save of this phone doesn't fit, or that the pet can't play. */
  check(snapshot: MatchSnapshot): Promise<void>
  link(snapshot: MatchSnapshot, options: LinkOptions): MatchLink
  settle(settling: Settling): Promise<unknown>
  /** The game shows its last move still. */
  whenShown(): Promise<unknown> | undefined
  /** Leads back to where matches are found, with the same game at hand. */
  openPanel(game?: string): Promise<unknown>
  closePanel(): Promise<unknown>
  /** Closes the game that a link has opened. */
  closeGame(link: MatchLink | null): void
  /** The match has ended without a result, and why; or it can't be played. */
  tellAbort(reason: string): void
  /** The match is over, and its reward comes by itself. */
  tellEnd(): void
  tellProblem(code: string, back: () => unknown): void
}

/** A step that is under way, and that whoever comes meanwhile joins. */
interface Opening {
  promise: Promise<true>
  owner: Owner
  matchId: string
  early: OnlineEvent[]
  bytes: number
}

/** Lets the games of this phone play what the server has arranged, and brings home what it pays. */
export class MatchManager {
  active = false
  link: MatchLink | null = null
  binding: MatchSnapshot | null = null
  profile: Owner | null = null
  /** The server's result of the bound match. */
  result: OnlineEvent | null = null
  generation = 0
  /** The match that was left while nobody could be told of it. */
  private gone = ''
  private opening: Opening | null = null
  private finishing: Promise<unknown> | null = null
  private returning: Promise<unknown> | null = null
  private readonly around: Surroundings

  constructor(around: Surroundings) {
    this.around = around
    const { transport, identity } = around
    transport.on(event => this.hear(event))
    identity.on(({ type }) => {
      if (type === 'invalidated') this.close()
      else if (type === 'identity' && !this.isSignedIn) this.signedOut()
    })
  }

  private owner(): Owner | null {
    const { context, identity } = this.around.identity
    if (!context || !identity.playerId || identity.playMode === 'guest') return null
    return { profileId: context.id, epoch: context.epoch, playerId: identity.playerId }
  }

  private isOwner(owner: Owner | null): boolean {
    return owner !== null && isSame(owner, this.owner())
  }

  private get isSignedIn(): boolean {
    return this.around.identity.identity.signedIn
  }

  current(): boolean {
    return this.active && this.isSignedIn && this.isOwner(this.profile)
  }

  /** Whether a game may open although a match is bound: its own, and only now. */
  allowsLaunch(id: string): boolean {
    return this.current() && Boolean(this.link?.launching) && this.binding?.mode === id
  }

  private hear(event: OnlineEvent): void {
    const { generation } = this
    if (event.type === 'relay') this.relay(event)
    else if (event.type === 'result') this.finish(event).catch(error => this.problem(error, generation))
    else if (event.type === 'error' || (event.type === 'state' && event.state === 'disconnected'))
      this.link?.connectionLost()
    if (event.code === 'AUTH_INVALID') this.signedOut()
    if (event.code === 'SESSION_REPLACED') this.replaced(event.code)
  }

  /** The match has ended with the sign-in: the panel says so, and asks for a new one. A result stays to be looked at. */
  private signedOut(): void {
    if (this.active && !this.result) this.leave()
  }

  /** Another phone of this player has taken the line, and keeps it until the player wants it back here. */
  private replaced(code: string): void {
    if (!this.active || this.result) return
    this.gone = this.binding!.matchId
    this.close()
    this.problem(new OnlineFailure(code))
  }

  /** A match that has begun is played here; a later snapshot goes to its game. */
  async snapshot(event: PlainMap): Promise<boolean> {
    const snapshot = event as MatchSnapshot
    if (!isPlayedHere(snapshot.execution)) return false
    if (this.active) {
      if (!this.current() || snapshot.matchId !== this.binding?.matchId)
        throw new OnlineFailure('MATCH_PROFILE_CHANGED')
      this.binding = structuredClone(snapshot)
      this.link?.control(snapshot)
      return true
    }
    if (snapshot.matchId === this.gone) {
      await this.around.transport.leave()
      this.gone = ''
      await this.around.openPanel(snapshot.mode)
      return false
    }
    if (snapshot.status !== 'active') return false
    if (this.opening) return this.opening.promise
    const owner = this.owner()
    if (!owner || !this.isSignedIn) throw new OnlineFailure('PLAYER_REQUIRED')
    const generation = ++this.generation
    const opening: Opening = { promise: null!, owner, matchId: snapshot.matchId, early: [], bytes: 0 }
    this.opening = opening
    opening.promise = this.prepare(snapshot, owner, generation, opening.early).finally(() => {
      if (this.opening === opening) this.opening = null
    })
    return opening.promise
  }

  private async prepare(
    snapshot: MatchSnapshot,
    owner: Owner,
    generation: number,
    early: readonly OnlineEvent[],
  ): Promise<true> {
    const { transport } = this.around
    const stillValid = () => {
      // It may have ended as soon as it began
      const isOn = transport.matchId === snapshot.matchId
      if (generation !== this.generation || !this.isOwner(owner) || !isOn)
        throw new OnlineFailure('MATCH_PROFILE_CHANGED')
    }
    try {
      await this.around.check(snapshot)
      stillValid()
      await this.around.closePanel()
      stillValid()
      this.profile = owner
      this.binding = structuredClone(snapshot)
      this.result = null
      this.active = true
      this.link = this.around.link(snapshot, this.optionsFor(generation))
      this.link.start(snapshot)
      this.opening = null
      for (const event of early) {
        if (!this.current()) throw new OnlineFailure('MATCH_PROFILE_CHANGED')
        this.link?.receive?.(event)
      }
      return true
    } catch (error) {
      if (generation === this.generation) {
        if (transport.matchId === snapshot.matchId) await transport.leave().catch(() => {})
        if (generation === this.generation) this.close()
      }
      throw error
    }
  }

  private optionsFor(generation: number): LinkOptions {
    return {
      valid: () => this.current(),
      onResult: () => {
        if (this.result) this.finish(this.result).catch(error => this.problem(error, generation))
      },
      openPanel: () => this.leave(),
      failed: error => this.problem(error, generation),
    }
  }

  /** A message of another phone; what comes before the game is open waits for it. */
  relay(event: OnlineEvent): boolean {
    if (this.current()) return this.link?.receive?.(event) ?? false
    const { opening } = this
    if (!opening || opening.matchId !== event.matchId || !this.isOwner(opening.owner)) return false
    const bytes = byteLength(JSON.stringify(event))
    if (opening.early.length >= MOST_EARLY || opening.bytes + bytes > MOST_BYTES) {
      this.close()
      this.around.transport.leave().catch(() => {})
      this.problem(new OnlineFailure('RELAY_START_OVERFLOW'))
      return false
    }
    opening.early.push(structuredClone(event))
    opening.bytes += bytes
    return true
  }

  /** The server has the result. It is paid when this phone has come to the same one. */
  async finish(event: OnlineEvent): Promise<unknown> {
    if (!this.current() || event.matchId !== this.binding?.matchId || !isPlainMap(event.result)) return
    this.result = event
    if (this.finishing) return this.finishing
    const { result } = event
    if (result.aborted) return this.endAborted(String(result.reason))
    // The line was gone at the end, and the server's record doesn't say what all have agreed on
    if (!isPlainMap(result.relayResult)) return this.openPanel().then(this.around.tellEnd)
    if (this.link?.acceptResult?.(result) === false) return
    const { link, binding } = this
    const relayResult = result.relayResult as PlainMap
    if (!link?.pendingResult || !binding) return
    const { family, results, proposal } = relayResult
    const original = family === 'room007' ? (results as unknown[])?.[binding.seat] : proposal
    if (!isPlainMap(original) || !isSame(original, link.pendingResult))
      throw new OnlineFailure('MATCH_RESULT_BINDING')
    const { settle, whenShown: beforeApply } = this.around
    const finishing: Promise<unknown> = settle({
      ...structuredClone({ binding, result, original }),
      beforeApply,
      apply: presentation => link.approve(original, presentation),
    }).finally(() => {
      if (this.finishing === finishing) this.finishing = null
    })
    this.finishing = finishing
    return finishing
  }

  private async endAborted(reason: string): Promise<void> {
    const isReturning = this.returning !== null
    const { mode } = this.binding!
    this.close()
    // Who leaves knows why
    if (isReturning) return
    await this.around.openPanel(mode)
    this.around.tellAbort(reason)
  }

  /** Leaves the match, and leads back to where matches are found. */
  openPanel(): Promise<unknown> {
    if (this.returning) return this.returning
    if (!this.active) return Promise.resolve()
    const { matchId, mode } = this.binding!
    const owner = { ...this.profile! }
    const isBound = () => this.active && this.binding?.matchId === matchId
    const leave = async () => {
      await this.decided()
      const isOwed = this.finishing !== null
      if (isBound() && !this.result) await this.leaveMatch(matchId)
      if (isBound()) this.close()
      if (!this.isOwner(owner)) return
      await this.around.openPanel(mode)
      if (isOwed) this.around.tellEnd()
    }
    this.returning = leave().finally(() => {
      this.returning = null
    })
    return this.returning
  }

  /**
   * Whoever goes right after the end would take everybody's reward along: the server has a moment to say its result, and
   * to pay for it. Nobody is held while the line is gone.
   */
  private async decided(): Promise<void> {
    const until = Date.now() + DECIDES_WITHIN
    const isOpen = () => this.finishing || (!this.result && this.link?.pendingResult)
    while (this.active && isOpen() && Date.now() < until) await new Promise(done => setTimeout(done, LOOK))
  }

  /** Nobody is held by a match because the line is gone: the server hears of it later. */
  private async leaveMatch(matchId: string): Promise<void> {
    const { transport } = this.around
    try {
      // A line that has ended for good knows of no match any more
      need(transport.matchId === matchId, 'MATCH_LEAVE_SEND')
      await transport.leave()
    } catch {
      this.gone = matchId
      transport.finishMatch()
    }
  }

  /** The same, for whoever can't wait for it. */
  leave(): void {
    const { generation } = this
    this.openPanel().catch(error => this.problem(error, generation))
  }

  /** Something went wrong: the player reads it, and nothing that is saved has changed. */
  problem(error: unknown, generation = this.generation): void {
    const code = error instanceof Error ? error.message : String(error)
    if (generation !== this.generation || code === 'PROFILE_CHANGED' || code === 'MATCH_PROFILE_CHANGED')
      return
    this.link?.connectionLost()
    this.around.tellProblem(code, () => (this.active ? this.openPanel() : this.around.openPanel()))
  }

  close(): void {
    this.generation++
    this.opening = null
    if (!this.active) return
    const { link } = this
    this.active = false
    this.link = null
    link?.stop()
    this.around.closeGame(link)
    this.binding = null
    this.profile = null
    this.result = null
    this.finishing = null
  }
}
