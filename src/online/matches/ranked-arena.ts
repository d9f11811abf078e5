import { $ } from '../../core/dom'
import { hashText } from '../../core/hash'
import { uuid } from '../../core/ids'
import { isCount, isPlainMap, isSame, type PlainMap } from '../../core/numbers'
import { tx } from '../../core/texts'
import { CARD, showEnd } from '../../games/combat/arena-end'
import { type ArenaEngine, type ArenaRun, fightOf } from '../../games/combat/arena-engine'
import type { ArenaFight } from '../../games/combat/arena-fight'
import { KAMPFWELTEN } from '../../games/combat/kernel'
import type { FightSide } from '../../games/combat/turns'
import { closeGame, launchGame, startRun } from '../../games/games'
import { setScore } from '../../games/result'
import { cur, type GameRun, waitInPlay } from '../../games/run'
import { readFight } from '../../multi/live/arena-row'
import { readProfile } from '../../multi/live/profile'
import { liveScreen, showPartnerPause } from '../../multi/live/screen'
import type { LiveResult } from '../../multi/live/types'
import { setCross } from '../../state/difficulty'
import { OnlineFailure } from '../identity'
import { replayMove, Tape } from './arena-replay'
import type { MatchLink, MatchSnapshot, Presentation } from './links'
import { PairedLink } from './paired-link'

const RANKED = { de: 'Rangliste', en: 'Ranked' }
const FIXED = { de: 'Feste Kampfwerte', en: 'Fixed combat values' }
/** So many moves may wait until they have been shown. */
const MOST_WAITING = 32
const SIDES = ['A', 'B'] as const

type State = PlainMap & { revision: number; stage: string; winner: FightSide | null }

/**
 * What this phone does: it waits for whose turn it is, has asked the server for a move, or shows one. A fight that can't
 * be shown any further is `stuck`: its player can only leave.
 */
type Phase = 'waiting' | 'asking' | 'showing' | 'stuck'

/** A ranked fight: the server decides every move, and the arena plays it once more. */
export class RankedArenaLink extends PairedLink implements MatchLink {
  /** The newest state that was seen to its end. */
  private lastRevision = 0
  private queue: State[] = []
  private phase: Phase = 'waiting'
  /** The state to which the move leads that is being shown. */
  private completion: State | null = null
  private tape = new Tape([])
  /** The line failed, or the server refused something: how the fight stands will be told anew. */
  private isUnsure = false
  /** The line on which the server has heard that the fight is seen here. */
  private seenOn = ''

  get own(): FightSide {
    return SIDES[this.binding?.seat ?? 0]
  }

  private get run(): ArenaRun | null {
    return cur?.matchMode === 'ranked' ? (cur as unknown as ArenaRun) : null
  }

  /** The server has decided the fight and let go of it: what is left to be seen, this phone shows alone. */
  private get isAlone(): boolean {
    return this.pendingResult !== null
  }

  /** The server's state as a fight that the arena can show. Where it doesn't say what a pet looks like, the seats do. */
  private dress(state: PlainMap): ArenaFight {
    const { relay: _relay, lastEvent: _event, ...rest } = structuredClone(state)
    const { matchId, roster } = this.binding!
    const bg = KAMPFWELTEN[hashText(matchId) % KAMPFWELTEN.length]
    const [A, B] = SIDES.map((side, seat) => {
      const { appearance, klv = 1 } = roster[seat].pet
      const told = { form: null, ...appearance, klv, ...(rest[side] as PlainMap) }
      const { stage, name, acc, gold } = readProfile(told)
      return { ...told, stage, name, acc, gold, ai: false }
    })
    const fight = readFight({ ...rest, A, B, bg, busy: false, ligaOffen: true })
    if (!fight) throw new OnlineFailure('RANKED_EVENT')
    return fight
  }

  start(snapshot: MatchSnapshot): boolean {
    const { execution, mode, roster, seat, state, matchId, difficulty } = snapshot
    const isRanked = execution === 'ranked-arena-04-v1' && mode === 'arena'
    const isBound = isRanked && roster.length === 2 && (seat === 0 || seat === 1) && isCount(state.revision)
    if (!this.options.valid() || !isBound) throw new OnlineFailure('RANKED_BINDING')
    this.binding = structuredClone(snapshot)
    this.lastRevision = state.revision as number
    this.begin()
    this.launching = true
    try {
      // In place of any other game, and of whatever lies over the page
      closeGame()
      if (!launchGame('arena', 'ranked') || !cur) throw new OnlineFailure('RANKED_VIEW')
      Object.assign(cur, { matchId, runId: `ranked:${matchId}:${seat}` })
      setCross(difficulty)
      if (!startRun()) throw new OnlineFailure('RANKED_VIEW')
    } finally {
      this.launching = false
    }
    const chip = $('#g-extra')
    for (const name of ['title', 'aria-label']) chip?.setAttribute(name, tx(FIXED))
    this.control(snapshot)
    this.tellSeen()
    return true
  }

  private tellSeen(): void {
    const { epoch } = this.transport
    if (this.seenOn !== epoch && this.transport.viewReady()) this.seenOn = epoch
  }

  /** The arena, as it shows what the server has decided. */
  arena(arena: ArenaEngine): ArenaEngine {
    return {
      ...arena,
      random: site => this.tape.draw(site),
      playerOf: (_run, side) => (side === this.own ? 'own' : 'partner'),
      init: (run, root) => {
        run.data = this.dress(this.binding!.state)
        setScore(0, tx(RANKED))
        arena.render(run as unknown as ArenaRun, root)
      },
      act: (run, seat, action) =>
        seat === this.binding?.seat && 'move' in action && this.ask(run, action.move),
      renderMoves: (run, root) => {
        const fight = fightOf(run)
        // The move has been seen to its end, and the next one would begin
        if (this.completion && fight?.stage === 'fight' && !fight.busy) this.finishReplay(run)
        else arena.renderMoves(run, root)
      },
      finish: (run, root, winner) => {
        if (!showEnd(run, root, winner)) return false
        run.win = winner === this.own
        waitInPlay(run as unknown as GameRun, () => this.finishReplay(run), CARD)
        return true
      },
    }
  }

  /** Asks the server for a move; it is seen when the server has made it. */
  private ask(run: object, move: string): boolean {
    const fight = this.run && fightOf(this.run)
    if (!this.isValid || run !== cur || !fight || fight.busy) return false
    if (this.phase !== 'waiting' || this.binding!.paused) return false
    if (fight.stage !== 'fight' || fight.turn !== this.own) return false
    if (!this.transport.input({ revision: this.lastRevision, move, inputId: uuid() })) return false
    this.phase = 'asking'
    fight.busy = true
    this.draw()
    return true
  }

  private draw(): void {
    const { run } = this
    if (run) (run.impl as unknown as ArenaEngine).renderMoves(run, $('#gamedom')!)
  }

  control(snapshot: MatchSnapshot): boolean {
    if (!this.isValid || snapshot.matchId !== this.binding!.matchId) return false
    this.binding = structuredClone(snapshot)
    const { run } = this
    if (!run) return false
    if (this.phase === 'stuck') return true
    const { paused, pauseReason } = snapshot
    if (pauseReason === 'view') this.tellSeen()
    if (paused && pauseReason !== 'view') this.pauseLocal(pauseReason === 'connection')
    else if (!paused && run.state === 'paused' && !this.ownPause) this.goOn()
    try {
      this.take(snapshot.state as State)
    } catch (error) {
      this.phase = 'stuck'
      throw error
    }
    if (paused) return true
    // The server has heard of no move: it can be chosen again
    if (this.isUnsure && this.phase === 'asking') this.askAnew(run)
    this.isUnsure = false
    return true
  }

  /** A state that is news is shown when its turn comes. */
  private take(state: State): void {
    const isKnown = [this.completion, ...this.queue].some(known => known?.revision === state.revision)
    if (!isCount(state.revision) || state.revision <= this.lastRevision || isKnown) return
    if (this.queue.length >= MOST_WAITING) throw new OnlineFailure('RANKED_PRESENTATION_BACKLOG')
    this.queue.push(structuredClone(state))
    this.drain()
  }

  private askAnew(run: ArenaRun): void {
    const fight = fightOf(run)
    this.phase = 'waiting'
    if (fight) fight.busy = false
    this.draw()
  }

  /** Shows the next state: move by move, or at once when some were missed. */
  private drain(): void {
    const { run } = this
    const state = this.completion || !run ? null : this.queue.shift()
    if (!state || !run) return
    const { lastEvent, revision } = state
    if (!isPlainMap(lastEvent) || lastEvent.revision !== revision || !Array.isArray(lastEvent.randomTape))
      throw new OnlineFailure('RANKED_EVENT')
    const engine = run.impl as unknown as ArenaEngine
    const root = $('#gamedom')!
    if (revision !== this.lastRevision + 1) {
      this.adopt(run, state)
      engine.render(run, root)
      this.drain()
      this.maybeResult()
      return
    }
    // What could go wrong while the move is seen has been looked at before
    replayMove(state)
    this.tape = new Tape(lastEvent.randomTape)
    this.phase = 'showing'
    this.completion = state
    run.data = this.dress(lastEvent.before as PlainMap)
    waitInPlay(run as unknown as GameRun, () => engine.doMove(run, root, String(lastEvent.move)), 1)
  }

  private adopt(run: ArenaRun, state: State): void {
    run.data = this.dress(state)
    this.lastRevision = state.revision
    this.completion = null
    this.phase = 'waiting'
  }

  private finishReplay(run: ArenaRun): void {
    const state = this.completion
    if (!state || !this.binding) return
    try {
      this.adopt(run, state)
      if (state.stage === 'fight') this.draw()
      this.drain()
      this.maybeResult()
    } catch (error) {
      this.phase = 'stuck'
      this.options.failed(error)
    }
  }

  /** Says why the fight waits. Whoever has paused it knows, and has the usual card. */
  private pauseLocal(isCut: boolean): void {
    const run = this.run as GameRun | null
    if (!run || this.ownPause) return
    this.controlled(() => (isCut ? liveScreen.showCut(run, true) : showPartnerPause(run)))
  }

  connectionLost(): void {
    if (!this.binding || this.isAlone) return
    const wasSure = !this.isUnsure
    this.binding.paused = true
    this.isUnsure = true
    this.pauseLocal(true)
    // When the server has only refused something, it is asked, once, how the fight stands
    if (!wasSure || this.phase === 'stuck' || !this.transport.epoch) return
    if (this.ownPause) this.tellPause()
    else this.transport.resume()
  }

  protected isPlayedIn(run: GameRun): boolean {
    return run === (this.run as GameRun | null)
  }

  /** The server says when the fight goes on. */
  protected askToGoOn(): boolean {
    if (!this.run || this.isAlone) return true
    this.ownPause = null
    if (!this.transport.resume()) this.pauseLocal(true)
    return false
  }

  acceptResult(result: PlainMap): boolean {
    const { execution, relayResult } = result
    const proposal = isPlainMap(relayResult) ? relayResult.proposal : null
    const isOurs =
      execution === 'ranked-arena-04-v1' &&
      isPlainMap(proposal) &&
      proposal.matchId === this.binding?.matchId &&
      proposal.game === 'arena'
    if (!isOurs || (this.pendingResult && !isSame(proposal, this.pendingResult)))
      throw new OnlineFailure('RANKED_RESULT_BINDING')
    this.pendingResult ??= structuredClone(proposal)
    if (this.run?.state === 'paused' && !this.ownPause) this.goOn()
    if (!this.isReady) return false
    this.checkWinner()
    return true
  }

  /** All that the server has sent was seen; after the result nothing more comes. */
  private get isReady(): boolean {
    return Boolean(this.isAlone && this.run && !this.completion && !this.queue.length)
  }

  private checkWinner(): void {
    const { winner, stage } = this.run!.data as unknown as State
    if (stage !== 'over') return
    const seat = winner ? SIDES.indexOf(winner) : null
    if (this.pendingResult!.winner !== seat) throw new OnlineFailure('RANKED_RESULT_BINDING')
  }

  private maybeResult(): void {
    if (!this.isReady) return
    this.checkWinner()
    liveScreen.pulse('result-wait')
    queueMicrotask(() => {
      if (this.binding && !this.approved) this.options.onResult()
    })
  }

  approve(result: PlainMap, presentation: Presentation | null): boolean {
    if (this.approved) return false
    if (!this.isValid || !cur || !this.pendingResult || !isSame(result, this.pendingResult) || !presentation)
      throw new OnlineFailure('RANKED_AWARD_BINDING')
    this.approved = true
    const seat = this.binding!.seat as 0 | 1
    liveScreen.showEnd(cur, this.pendingResult as unknown as LiveResult, seat, presentation.coins)
    return true
  }

  stop(): void {
    this.end()
    this.queue = []
    this.completion = null
  }
}
