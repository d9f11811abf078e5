import { byteLength, type PlainMap } from '../core/numbers'
import type { ProfileContext } from './identity'

interface Row {
  /** The frame as text: what its sender changes later doesn't reach it. */
  text: string
  matchId: unknown
  size: number
  context: ProfileContext
  epoch: string
  until: number
}

const MOST_FRAMES = 64
const MOST_BYTES = 1_048_576
const WAITS = 1500
const AGAIN_AFTER = 25

interface Line {
  /** Whose line it is now; null while there is none. */
  context: () => ProfileContext | null
  epoch: () => string
  /** Hands a frame to the phone app; false when it is busy. */
  send: (frame: string) => boolean
  /** The app has been busy for too long. */
  stuck: () => void
}

/** Frames that wait for the phone app, in their order. What was written for an earlier line is never sent. */
export class Outbox {
  readonly #line: Line
  #rows: Row[] = []
  #bytes = 0
  #timer: ReturnType<typeof setTimeout> | undefined
  #draining = false

  constructor(line: Line) {
    this.#line = line
  }

  clear(): void {
    clearTimeout(this.#timer)
    this.#rows = []
    this.#bytes = 0
  }

  dropMatch(matchId: string): void {
    this.#rows = this.#rows.filter(row => row.matchId !== matchId)
    this.#bytes = this.#rows.reduce((sum, { size }) => sum + size, 0)
  }

  add(frame: PlainMap): boolean {
    const [context, epoch] = [this.#line.context(), this.#line.epoch()]
    const text = JSON.stringify(frame)
    const size = byteLength(text)
    if (!context || !epoch || this.#rows.length >= MOST_FRAMES || this.#bytes + size > MOST_BYTES)
      return false
    const until = performance.now() + WAITS
    this.#rows.push({ text, matchId: frame.matchId, size, context, epoch, until })
    this.#bytes += size
    this.#drain()
    return true
  }

  #isFor({ context, epoch }: Row): boolean {
    const now = this.#line.context()
    return now?.id === context.id && now.epoch === context.epoch && this.#line.epoch() === epoch
  }

  #drain(): void {
    if (this.#draining) return
    clearTimeout(this.#timer)
    this.#draining = true
    try {
      while (this.#rows.length) {
        const [row] = this.#rows
        if (!this.#isFor(row)) {
          this.clear()
          return
        }
        if (!this.#line.send(row.text)) {
          if (performance.now() > row.until) this.#line.stuck()
          else this.#timer = setTimeout(() => this.#drain(), AGAIN_AFTER)
          return
        }
        if (this.#rows[0] !== row) return
        this.#rows.shift()
        this.#bytes -= row.size
      }
    } finally {
      this.#draining = false
    }
  }
}
