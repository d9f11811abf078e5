import { $ } from '../../core/dom'
import type { ArenaEngine } from '../../games/combat/arena-engine'
import { type PauseReason, resumeRun, runPaused } from '../../games/lifecycle'
import { engineFor, type GameEngine, type GameRun } from '../../games/run'
import { clearCut } from '../../multi/live/screen'
import { PetOnlineIdentity } from '../identity'
import { BoundLink } from './links'

/** The match of two that is played now. */
let playing: PairedLink | null = null

/** A match of two players: whoever pauses tells the server, and nobody plays on while the other one waits. */
export abstract class PairedLink extends BoundLink {
  /** Why this phone's player has paused the match; nothing while it goes on, or the other one holds it. */
  protected ownPause: Exclude<PauseReason, 'connection'> | null = null
  private controls = false

  /** Whether it is this match that is played in a run. */
  protected abstract isPlayedIn(run: GameRun): boolean
  /** The arena as the match needs it. */
  abstract arena(arena: ArenaEngine): ArenaEngine
  /** The player wants to go on: asks for it, or shows why not yet. True when the game goes on at once. */
  protected abstract askToGoOn(): boolean

  protected begin(): void {
    playing = this
  }

  protected end(): void {
    this.binding = null
    if (playing === this) playing = null
  }

  /** What the link does to the game is no wish of the player. */
  protected controlled(act: () => void): void {
    this.controls = true
    try {
      act()
    } finally {
      this.controls = false
    }
  }

  /** Both phones count down together. */
  protected goOn(): void {
    $('#g-pcard')?.remove()
    this.controlled(() => resumeRun())
  }

  /** The player has paused, maybe while the partner rests: then each waits for the other, and may say go on. */
  paused(run: GameRun, reason: PauseReason): void {
    if (!this.isValid || this.controls || reason === 'connection' || !this.isPlayedIn(run)) return
    this.ownPause = reason
    clearCut()
    this.tellPause()
  }

  /** A new line knows nothing of who waits, and without one nobody heard of it. */
  tellPause(): void {
    if (this.isValid && this.ownPause) this.transport.pause(this.ownPause)
  }

  askToResume(): boolean {
    return this.controls || this.askToGoOn()
  }

  /** The player goes on, and the partner does so, too. */
  resumed(): void {
    if (!this.isValid || !this.ownPause) return
    this.ownPause = null
    this.transport.resume()
  }
}

export function install(): void {
  engineFor.layer(inner => id => {
    const engine = inner(id)
    if (id !== 'arena' || playing?.binding?.mode !== 'arena' || !engine) return engine
    return playing.arena(engine as unknown as ArenaEngine) as unknown as GameEngine
  })
  runPaused.on((run, reason) => playing?.paused(run, reason))
  resumeRun.layer(inner => () => {
    if (playing && !playing.askToResume()) return false
    const goesOn = inner()
    if (goesOn) playing?.resumed()
    return goesOn
  })
  PetOnlineIdentity.on(({ type }) => type === 'hello' && playing?.tellPause())
}
