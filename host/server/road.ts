import type { PlainMap } from '../../src/core/numbers'
import type { LineEvent, Plug } from './lines'
import { Refusal } from './refusal'
import type { Answer, GameServer } from './server'

/** What can go wrong between phone and server. */
export interface Trouble {
  /** Every answer and every event takes that many milliseconds. */
  late: number
  /** The server is gone: nobody answers, and all lines break. */
  gone: boolean
  /**
   * What becomes of answers: the line is `cut` when all is done, or it stays `silent` for good, or `nonsense` comes.
   */
  answers: '' | 'cut' | 'silent' | 'nonsense'
  /** Only for paths with this in them. */
  path: string
}

/** How an app reaches the server; in another window it goes through a port. */
export interface Road {
  ask(key: string, method: string, path: string, body: unknown, answered: (answer: Answer) => void): void
  open(key: string, tell: (event: LineEvent) => void): Plug
}

const NO_ANSWER: Answer = { status: 0, data: {} }

/** The same answer with everything of another kind. */
const bent = (data: PlainMap): PlainMap =>
  Object.fromEntries(
    Object.entries(data).map(([key, value]) => [
      key,
      Array.isArray(value)
        ? { 0: value }
        : typeof value === 'string'
          ? 7
          : typeof value === 'object'
            ? []
            : '<b>',
    ]),
  )

/**
 * The road from the apps to the server, with its faults. The tokens lie here, by phone and profile, as in the phone's
 * protected memory: no page ever holds one.
 */
export class OpenRoad implements Road {
  trouble: Trouble = { late: 0, gone: false, answers: '', path: '' }
  readonly #server: GameServer
  readonly #tokens: Map<string, string>

  constructor(server: GameServer, tokens = new Map<string, string>()) {
    this.#server = server
    this.#tokens = tokens
  }

  /** From now on it goes like this. Whoever is connected notices when the server is gone. */
  meet(trouble: Partial<Trouble>): void {
    this.trouble = { ...this.trouble, ...trouble }
    this.#server.isDown = this.trouble.gone
    if (this.trouble.gone) this.#server.lines.breakAll()
  }

  ask(key: string, method: string, path: string, body: unknown, answered: (answer: Answer) => void): void {
    const { answers, path: only } = this.trouble
    const { status, data } = this.#server.ask(this.#tokens.get(key) ?? '', method, path, body)
    const { token, ...rest } = data
    if (typeof token === 'string') this.#tokens.set(key, token)
    const fault = path.includes(only) ? answers : ''
    if (fault === 'silent') return
    const told = { '': { status, data: rest }, cut: NO_ANSWER, nonsense: { status, data: bent(rest) } }
    this.#later(() => answered(told[fault]))
  }

  open(key: string, tell: (event: LineEvent) => void): Plug {
    const told = (event: LineEvent) => this.#later(() => tell(event))
    try {
      return this.#server.lines.connect(this.#tokens.get(key) ?? '', told)
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      const { message, status } = error
      if (status === 503) told({ type: 'error', code: message })
      else told({ type: 'disconnected', code: 1008, reason: message })
    }
    return { send() {}, close() {} }
  }

  #later(act: () => void): void {
    if (this.trouble.late) setTimeout(act, this.trouble.late)
    else act()
  }
}
