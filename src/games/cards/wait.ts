import { cur, type GameRun } from '../run'

declare module '../run' {
  interface GameRun {
    /** An action of a card match is being shown. */
    _cardAnimation004?: boolean
    matchId?: string
  }
}

/** Longest and shortest time between two looks, in milliseconds. */
const [SHORT, LONG] = [8, 35]

/**
 * Does something after `ms` milliseconds in which the match could be seen and wasn't paused; never, once the run is
 * gone, plays another match or is over with nothing left to show.
 */
export function waitActive(run: GameRun, ms: number, action: () => void): void {
  const { matchId, runId } = run
  let left = ms
  let before = performance.now()
  const look = () => {
    if (run !== cur || run.matchId !== matchId || run.runId !== runId) return
    if (run.state === 'over' && !run._cardAnimation004) return
    const time = performance.now()
    if (run.state !== 'paused' && !document.hidden) left -= time - before
    before = time
    if (left <= 0) action()
    else setTimeout(look, Math.max(SHORT, Math.min(LONG, left)))
  }
  look()
}
