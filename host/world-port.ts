import type { LineEvent } from './server/lines'
import type { Road, Trouble } from './server/road'
import type { Answer } from './server/server'

export type ToWorld =
  | { kind: 'here'; lock: string }
  | { kind: 'ask'; n: number; key: string; method: string; path: string; body: unknown }
  | { kind: 'open'; n: number; key: string }
  | { kind: 'send'; n: number; frame: string }
  | { kind: 'close'; n: number }
  | { kind: 'trouble'; trouble: Partial<Trouble> }
  | { kind: 'end-sessions' }
  | { kind: 'open-letters'; password: string }
  | { kind: 'announce'; inMinutes?: number; minutes?: number }

export type FromWorld =
  { kind: 'answer'; n: number; answer: Answer } | { kind: 'event'; n: number; event: LineEvent }

const NO_ANSWER: Answer = { status: 0, data: {} }
const BROKEN: LineEvent = { type: 'disconnected', code: 1006, reason: '' }

/** This window's way into the world that all windows share, and what can be done to that world from the console. */
export function enterWorld() {
  const { port } = new SharedWorker(new URL('./world.ts', import.meta.url), { type: 'module', name: 'world' })
  const answers = new Map<number, (answer: Answer) => void>()
  const lines = new Map<number, (event: LineEvent) => void>()
  let last = 0
  let hasNetwork = true
  const tell = (message: ToWorld) => port.postMessage(message)

  port.onmessage = ({ data }: MessageEvent<FromWorld>) => {
    if (data.kind === 'event') lines.get(data.n)?.(data.event)
    else answers.get(data.n)?.(data.answer)
    if (data.kind === 'answer') answers.delete(data.n)
  }

  // However this window ends, the lock comes free, and the world knows that the phone is gone
  const lock = crypto.randomUUID()
  navigator.locks.request(lock, () => {
    tell({ kind: 'here', lock })
    return new Promise(() => {})
  })

  const road: Road = {
    ask(key, method, path, body, answered) {
      if (!hasNetwork) {
        setTimeout(() => answered(NO_ANSWER))
        return
      }
      const n = ++last
      answers.set(n, answered)
      tell({ kind: 'ask', n, key, method, path, body })
    },
    open(key, told) {
      if (!hasNetwork) {
        setTimeout(() => told(BROKEN))
        return { send() {}, close() {} }
      }
      const n = ++last
      lines.set(n, told)
      tell({ kind: 'open', n, key })
      return {
        send: frame => tell({ kind: 'send', n, frame }),
        close() {
          lines.delete(n)
          tell({ kind: 'close', n })
        },
      }
    },
  }

  /** This phone alone has no network, until it has it again. What was on its way is lost. */
  const network = (on: boolean) => {
    hasNetwork = on
    if (on) {
      dispatchEvent(new Event('online'))
      return
    }
    for (const answered of answers.values()) answered(NO_ANSWER)
    answers.clear()
    for (const [n, told] of lines) {
      tell({ kind: 'close', n })
      told(BROKEN)
    }
    lines.clear()
  }

  return {
    road,
    network,
    /** `server({ late: 2000 })`, `{ gone: true }`, `{ answers: 'cut', path: 'messages' }`; `{}` changes nothing. */
    server: (trouble: Partial<Trouble>) => tell({ kind: 'trouble', trouble }),
    endSessions: () => tell({ kind: 'end-sessions' }),
    /** Repairs begin in so many minutes and last that long. */
    announce: (inMinutes = 0, minutes = 10) => tell({ kind: 'announce', inMinutes, minutes }),
    openLetters: (password: string) => tell({ kind: 'open-letters', password }),
  }
}
