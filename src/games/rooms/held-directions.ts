/** Who was sent off waits after the first step, and walks on when the thumb still holds after this long, in seconds. */
const [STEP, TAP] = [0.09, 0.2]

/**
 * The latest direction that is still held wins; letting one go never lets go of another. A tap is one step, so that
 * nobody runs into the fire by a thumb that lifts late.
 */
export class HeldDirections {
  readonly held = new Map<string, number>()
  current = -1
  /** Seconds since a resting pet was sent off; from `TAP` on it walks freely. */
  since = TAP
  readonly send: (dir: number) => void

  /** `send` hears every new direction, -1 when none is held any more. */
  constructor(send: (dir: number) => void) {
    this.send = send
  }

  down(token: string, dir: number): void {
    if (!Number.isInteger(dir) || dir < 0 || dir > 3) return
    this.held.delete(token)
    this.held.set(token, dir)
    this.sync()
  }

  up(token: string): void {
    this.held.delete(token)
    this.sync()
  }

  reset(): void {
    this.held.clear()
    this.current = -1
    this.send(-1)
  }

  sync(): void {
    const wanted = [...this.held.values()].at(-1) ?? -1
    if (wanted === this.current) return
    this.since = this.current < 0 ? 0 : TAP
    this.current = wanted
    this.send(wanted)
  }

  tick(dt: number): void {
    if (this.since >= TAP || this.current < 0) return
    const before = this.since
    this.since += dt
    if (this.since >= TAP) this.send(this.current)
    else if (before < STEP && this.since >= STEP) this.send(-1)
  }
}
