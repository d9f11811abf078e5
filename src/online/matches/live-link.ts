/*
 * Lets two phones play a live match over the game server, by binding the local live session to a
 * match snapshot. Starting checks the snapshot, keeps a copy, arranges the match and gives the
 * session a way to send; seat 0 then makes the offer. Later snapshots only steer pauses and the
 * return of the line. At the end the result agreed by both phones is held as pending until the
 * server confirms the very same one, and only then is it shown or booked.
 */
import { isCount, isSame, type PlainMap } from '../../core/numbers'
import { tx } from '../../core/texts'
import { now } from '../../core/time'
import type { ArenaEngine } from '../../games/combat/arena-engine'
import { HIGHEST_LEVEL, legacyStats } from '../../games/combat/kernel'
import { setScore } from '../../games/result'
import type { GameRun } from '../../games/run'
import { liveRuntime } from '../../multi/live/live'
import { type ArrangedMatch, isLinked } from '../../multi/live/match'
import { readProfile } from '../../multi/live/profile'
import { clearCut, showPartnerPause } from '../../multi/live/screen'
import type { LiveResult } from '../../multi/live/types'
import { OnlineFailure } from '../identity'
import type { FrozenPet, MatchLink, MatchSnapshot, Presentation } from './links'
import { PairedLink } from './paired-link'

const { match, results, offers } = liveRuntime

/** A session lives longer than any offer. */
const LIVES = 600_000

/**
 * Takes the place of the score in a fight where both pets have the same level.
 */
const EQUAL = (level: number) => tx({ de: `Gleiches Level: ${level}`, en: `Shared level: ${level}` })

/**
 * Brings a frozen pet into the form that readProfile takes, with the talents as a list in the
 * order attack, defence, speed. A pet without talents passes none.
 */
const frozenProfile = ({ species, appearance, klv: k, tal, bondLvl }: FrozenPet) =>
  readProfile({ ...appearance, species, k, tl: tal && [tal.atk, tal.def, tal.spd], bondLvl })

/** A match of two phones that meet over the game server: it carries their messages, and pays for the result. */
export class LiveLink extends PairedLink implements MatchLink {
  /** The partner has paused. */
  private remotePaused = false
  /**
   * Set while the server pauses the match over a lost connection; status then reports no line,
   * even if the transport has one.
   */
  private connectionPaused = false
  /** The game waits since the line was lost. */
  private wasCut = false

  start(snapshot: MatchSnapshot): boolean {
    // Starting the same match again counts as a later snapshot, so the session isn't bound twice.
    // Another match is refused while this one is bound.
    if (this.binding) {
      if (this.binding.matchId !== snapshot.matchId) throw new OnlineFailure('LEGACY_ALREADY_BOUND')
      return this.control(snapshot)
    }
    const { execution, state, roster, seat, mode, variant } = snapshot
    const { family, sid, nonce, equalLevel } = state.relay ?? {}
    // All of this is checked before anything is kept, so a refused snapshot leaves the link
    // unbound.
    const isBound =
      this.options.valid() &&
      execution === 'handset-relay-v1' &&
      family === 'legacy' &&
      roster.length === 2 &&
      (seat === 0 || seat === 1) &&
      isLinked(mode) &&
      typeof sid === 'string' &&
      typeof nonce === 'string'
    if (!isBound) throw new OnlineFailure('LEGACY_BINDING')
    const isEqual = mode === 'arena' && variant === 1
    // The shared level comes from the server and must be a whole number from 1 to HIGHEST_LEVEL;
    // it is needed only for the arena with variant 1.
    if (isEqual && (!isCount(equalLevel) || equalLevel < 1 || equalLevel > HIGHEST_LEVEL))
      throw new OnlineFailure('ARENA_EQUAL_LEVEL_BINDING')
    // The binding has to be there before the match is arranged, since arranged looks up the own
    // pet in it. The copy keeps later changes to the snapshot out.
    this.binding = structuredClone(snapshot)
    this.begin()
    match.arranged = this.arranged(mode)
    const role = seat === 0 ? 'host' : 'guest'
    match.session.bindRelay(
      { role, sessionId: sid, nonce, expires: now() + LIVES },
      { wireSend: text => this.send(text), status: () => this.status() },
    )
    // Only the host offers the game; an offer from both seats would make two for one match.
    if (seat === 0 && !offers.offer(mode)) throw new OnlineFailure('LEGACY_OFFER_FAILED')
    // The first snapshot may already be paused, so it is applied like any later one.
    this.control(snapshot)
    return true
  }

  private arranged(game: ArrangedMatch['game']): ArrangedMatch {
    const pet = this.ownPet()
    // Inside the accessors below, this would be the arranged match itself, so the link is kept
    // under a name of its own. Reading or setting launching there thus reaches the one flag of the
    // link.
    const link = this
    return {
      game,
      isValid: () => this.isValid,
      ...(pet && { profile: () => frozenProfile(pet) }),
      get launching() {
        return link.launching
      },
      set launching(value) {
        link.launching = value
      },
      settle: result => this.settle(result),
      leave: () => this.options.openPanel(),
    }
  }

  /** The own pet as it was when the match was asked for, when it came from this phone's save. */
  private ownPet(): FrozenPet | null {
    const { roster, seat } = this.binding!
    // A roster pet without _local04 didn't come with this phone's save, so null is given and the
    // pet of the running game is used instead.
    return roster[seat].pet._local04 ? roster[seat].pet : null
  }

  private send(text: string): boolean {
    if (!this.isValid) return false
    // With two seats, 1 minus the own seat is the partner: 0 sends to 1, and 1 to 0. The session
    // hands over text, while the relay takes the parsed body.
    return this.transport.relay([{ to: 1 - this.binding!.seat, body: JSON.parse(text) }])
  }

  private status(): PlainMap | null {
    if (!this.isValid || !this.transport.epoch || this.connectionPaused) return null
    return { state: 'connected', connected: true, transport: 'internet', codeReady: false }
  }

  receive({ type, matchId, fromSeat, connectionEpoch, body }: PlainMap): boolean {
    const { binding, transport } = this
    const isOurs = type === 'relay' && matchId === binding?.matchId && fromSeat === 1 - (binding?.seat ?? 0)
    // A message must belong to this match, come from the other seat and carry the epoch of the
    // present connection. What was sent over an earlier connection is dropped.
    if (!this.isValid || !isOurs || !transport.epoch || connectionEpoch !== transport.epoch) return false
    return match.session.receive(body, { orderedRelay: true })
  }

  control(snapshot: MatchSnapshot): boolean {
    if (!this.isValid || snapshot.matchId !== this.binding!.matchId) return false
    const { paused = false, pauseReason } = snapshot
    // Has to be set before the session polls below, because status reads it.
    this.connectionPaused = paused && pauseReason === 'connection'
    if (this.connectionPaused) {
      this.connectionLost()
      return true
    }
    match.session.pollStatus()
    // Before the game has opened there is nothing to pause or go on with, so the snapshot counts
    // as handled.
    const run = match.liveRun()
    if (!run) return true
    if (paused && !this.ownPause) {
      this.remotePaused = true
      this.controlled(() => showPartnerPause(run))
    } else if (!paused && (this.remotePaused || this.wasCut)) {
      this.remotePaused = false
      this.wasCut = false
      clearCut()
      // When the partner or the line comes back, a pause made at this phone still holds.
      if (!this.ownPause) this.goOn()
    }
    return true
  }

  connectionLost(): void {
    if (!this.binding) return
    // Remembered until a snapshot without a pause arrives while a game is running; that one clears
    // the notice and lets the game go on.
    this.wasCut = true
    match.session.relayLost()
    this.controlled(() => results.abort('connection'))
  }

  protected isPlayedIn(run: GameRun): boolean {
    return run === match.liveRun()
  }

  /** While the partner is away nobody plays on, and whoever tries reads why. */
  protected askToGoOn(): boolean {
    if (!match.session.connected()) {
      // It goes on as soon as there is a line again
      this.resumed()
      this.connectionLost()
      return false
    }
    if (!this.remotePaused || this.ownPause) return true
    const run = match.liveRun()
    if (run) this.controlled(() => showPartnerPause(run))
    return false
  }

  /** Both phones have agreed; now the server has its say. */
  private settle(result: LiveResult): void {
    // Kept before the owner is told, so that it finds the pending result when it looks.
    this.pendingResult = structuredClone({ ...result })
    this.options.onResult()
  }

  /** The server says that both have agreed. Who was away then hasn't heard the partner say so. */
  acceptResult(): boolean {
    // A result that was settled here stays as it is; otherwise the one known so far is taken. With
    // neither, the answer is false and the end still has to be seen.
    this.pendingResult ??= structuredClone(results.knownResult) as PlainMap | null
    return this.pendingResult !== null
  }

  /**
   * The server's result must equal the pending one in full, or it throws. The first approval shows
   * the coins, or just books the result when there is no presentation. A second one returns false
   * and pays nothing again.
   */
  approve(result: PlainMap, presentation: Presentation | null): boolean {
    if (!this.isValid || !this.pendingResult || !isSame(result, this.pendingResult))
      throw new OnlineFailure('LEGACY_RESULT_BINDING')
    if (this.approved) return false
    const agreed = this.pendingResult as unknown as LiveResult
    if (presentation) results.showResult(agreed, presentation.coins)
    else results.bookResult(agreed)
    this.approved = true
    return true
  }

  stop(): void {
    if (!this.binding) return
    this.end()
    results.stop()
    match.arranged = null
    match.session.releaseRelay()
  }

  /** The arena takes the pet as it was, and where it was asked for one level for both. */
  arena(arena: ArenaEngine): ArenaEngine {
    const { variant, state } = this.binding!
    const pet = this.ownPet()
    // Level 0 stands for no shared level. Spreading it further down adds no members, so the
    // arena's usual values and render stay.
    const level = variant === 1 ? Number(state.relay?.equalLevel) : 0
    return {
      ...arena,
      champion() {
        const own = arena.champion()
        if (!pet) return own
        const { species, klv, tal, bondLvl } = pet
        // Only a pet with a level brings its own values along; a missing bond level then counts as
        // 1, and missing talents are taken from the present pet.
        return {
          ...own,
          pet: { ...own.pet, species, ...(klv && { klv, tal: tal ?? own.pet.tal, bondLvl: bondLvl ?? 1 }) },
        }
      },
      ...(level && {
        // Both pets are put on the shared level before their values are worked out: at level 5, a
        // pet of level 9 and one of level 3 both fight as level 5.
        values: (mine, theirs) => legacyStats({ ...mine, klv: level }, { ...theirs, klv: level }, false),
        render(run, root) {
          // The usual drawing comes first, so that the shared level is what stands in the score
          // afterwards.
          arena.render(run, root)
          setScore(run.score, EQUAL(level))
        },
      }),
    }
  }
}
