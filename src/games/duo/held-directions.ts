/** The latest direction that is still held wins; letting one go never lets go of another. */
export class HeldDirections {
  readonly held = new Map<string, number>()
  current = -1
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
    this.current = wanted
    this.send(wanted)
  }
}
