import type { PlainMap } from '../core/numbers'

/** Where a finger is now: only its newest place counts. */
const FLOWING = ['paddle', 'move', 'duck']
const APART = 50
const AGAIN_AFTER = 50
const MOST_REFUSED = 20

interface Way {
  send: (action: PlainMap) => boolean
  /** The line has refused for too long. */
  stuck: () => void
}

/** At most one input in 50 ms; of what flows, the newest waits its turn. */
export class InputPace {
  readonly #way: Way
  #last = Number.NEGATIVE_INFINITY
  #waiting: PlainMap | null = null
  #timer: ReturnType<typeof setTimeout> | undefined
  #refused = 0

  constructor(way: Way) {
    this.#way = way
  }

  drop(): void {
    clearTimeout(this.#timer)
    this.#timer = undefined
    this.#waiting = null
    this.#refused = 0
  }

  add(action: PlainMap): boolean {
    const flows = FLOWING.includes(String(action.kind))
    const since = performance.now() - this.#last
    if (since >= APART) {
      // What waited is older
      if (flows) this.#waiting = null
      return this.#send(action, flows)
    }
    if (flows) this.#wait(action, Math.ceil(APART + 1 - since))
    return flows
  }

  #wait(action: PlainMap, ms: number): void {
    this.#waiting = action
    this.#timer ??= setTimeout(() => {
      this.#timer = undefined
      const newest = this.#waiting
      this.#waiting = null
      if (newest) this.#send(newest, true)
    }, ms)
  }

  #send(action: PlainMap, flows: boolean): boolean {
    if (this.#way.send(action)) {
      this.#last = performance.now()
      this.#refused = 0
      return true
    }
    if (!flows) return false
    if (++this.#refused > MOST_REFUSED) {
      this.#way.stuck()
      return false
    }
    this.#wait(action, AGAIN_AFTER)
    return false
  }
}
