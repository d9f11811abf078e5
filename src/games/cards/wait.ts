import { afterPlay, cur, type GameRun } from '../run'

declare module '../run' {
  interface GameRun {
    /** An action of a card match is being shown. */
    _cardAnimation004?: boolean
    matchId?: string
  }
}

/**
 * Does something after `ms` milliseconds of play; never, once the run is gone, plays another match or is over with
 * nothing left to show.
 */
export function waitActive(run: GameRun, ms: number, action: () => void): void {
  const { matchId, runId } = run
  const isWanted = () =>
    run === cur &&
    run.matchId === matchId &&
    run.runId === runId &&
    (run.state !== 'over' || run._cardAnimation004 === true)
  afterPlay(ms, isWanted, action)
}
