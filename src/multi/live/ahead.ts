/**
 * How far a guest's picture runs ahead of what the host has told last, so that an input arrives when the host's game
 * stands as the guest has seen it. All times are milliseconds; the clocks of the two phones need not agree.
 */
export class Ahead {
  /** The shortest time that a message has seemed to take, by two clocks that differ. */
  private quickest = Infinity
  /** From an input to the answer that it was heard. */
  trip = 0

  /** An input was answered after so long. */
  answered(ms: number): void {
    // The host may have waited before it answered: the quick answers are the true ones
    const share = !this.trip ? 1 : ms < this.trip ? 0.5 : 0.05
    this.trip += (Math.min(ms, MOST) - this.trip) * share
  }

  /** What the host told at `at`, by its clock, arrives now: so much older is it than what should be seen. */
  of(at: number, now: number): number {
    const took = now - at
    // A clock may drift, and the line get slower for good
    this.quickest = Math.min(this.quickest + DRIFT, took)
    return Math.min(MOST, took - this.quickest + this.trip)
  }
}

/** Farther ahead than this the picture would be a guess. */
const MOST = 600
/** For each message. */
const DRIFT = 0.5
