import { event } from '../../core/seams'
import { type Pair, tx } from '../../core/texts'
import { autoCheckAllowed, autoCheckChosen } from '../../info/consent'
import { toast } from '../../shell/toasts'
import { isPlaying } from '../../state/playing'
import { PetOnlineTransport } from '../channel'
import { maintenanceEnds, serviceFailed } from '../errors'
import { PetOnlineIdentity } from '../identity'
import { isSocial, resumeServices, wentOnline } from '../services'
import { hm, until } from './clock'
import { parseStatus, type StatusRecord } from './document'

export type StatusView =
  'online' | 'announced' | 'maintenance' | 'ended' | 'down' | 'offline' | 'unknown' | 'manual'

/** How a reading ended, as the phone app tells it. */
interface Reading {
  state?: string
  ok?: boolean
  status?: number
  body?: unknown
  /** The server's own clock. */
  serverDate?: number
}

/** The phone app fetches the public document; nothing of the game goes along. */
interface StatusHost {
  fetch(): unknown
  poll(): unknown
}

declare global {
  interface Window {
    PetServerStatusNative?: Partial<StatusHost>
  }
}

const FRESH = 180_000
const ENDED_SHOWS = 600_000
const ERROR_HOLDS = 120_000
const DAY = 86_400_000
const ASK_EVERY = 250
const ANSWER_WITHIN = 15_000
const MOST_REFUSED = 15
const REFUSED_AGAIN = 1_000
const TICK = 15_000
const CADENCE = { calm: 120_000, near: 60_000, trouble: 30_000 }
const NEAR = 35 * 60_000

const DOWN_HINT: Pair = {
  de: 'Der Onlinedienst hat gerade eine Störung. Lokal spielst du weiter.',
  en: 'The online service has a disruption right now. You keep playing locally.',
}

const FAILED: Reading = { ok: false, status: 0, body: '' }

const attempt = <T>(ask: () => T, otherwise: T): T => {
  try {
    return ask()
  } catch {
    return otherwise
  }
}

/** Everything that the light shows has to be drawn anew. */
export const statusChanged = event()

/** The light that tells whether friends and matches can be reached. The game never waits for it. */
export class ServerStatus {
  doc: StatusRecord | null = null
  /** When the document came, by a clock that never jumps, and how old it was then. */
  docMono = 0
  lag = 0
  serverClock = false
  http = 0
  /** When the last reading ended; 0 before the first. */
  checkedMono = 0
  serviceErrorMono = 0
  view: StatusView = 'unknown'
  maintSince = 0
  downHinted = false
  polling = false
  started = false
  refused = 0
  #timer: ReturnType<typeof setTimeout> | undefined

  get host(): StatusHost | null {
    const host = window.PetServerStatusNative
    return typeof host?.fetch === 'function' && typeof host.poll === 'function' ? (host as StatusHost) : null
  }

  get #isOffline(): boolean {
    return navigator.onLine === false
  }

  get age(): number {
    return this.doc ? this.lag + performance.now() - this.docMono : Number.POSITIVE_INFINITY
  }

  /** The time on the server, as far as it can be told. */
  get serverNow(): number {
    return this.doc ? this.doc.generatedAt + this.age : Date.now()
  }

  /** Whether the light may look by itself: the player has agreed, or is online with others. */
  autoAllowed(): boolean {
    return attempt(() => {
      if (autoCheckAllowed()) return true
      const { enabled, signedIn } = PetOnlineIdentity.identity
      if (!enabled || !signedIn) return false
      return attempt(() => isSocial() === true, false) || PetOnlineTransport.matchId !== ''
    }, false)
  }

  #look(): StatusView {
    if (this.#isOffline) return 'offline'
    const { doc } = this
    if (!doc) {
      if (!this.checkedMono && !this.autoAllowed()) return 'manual'
      return this.http >= 500 ? 'down' : 'unknown'
    }
    if (this.age > FRESH) return this.autoAllowed() ? 'unknown' : 'manual'
    if (doc.state === 'maintenance' || doc.state === 'down') return doc.state
    const now = this.serverNow
    if (doc.window && doc.window.startsAt > now) return 'announced'
    if (this.serviceErrorMono && performance.now() - this.serviceErrorMono < ERROR_HOLDS) return 'down'
    const since = doc.last ? now - doc.last.endedAt : -1
    return since >= 0 && since < ENDED_SHOWS ? 'ended' : 'online'
  }

  refresh(): void {
    const before = this.view
    this.view = this.#look()
    if (this.view === 'maintenance' && before !== 'maintenance') this.maintSince = this.serverNow
    const isBack = this.view === 'online' || this.view === 'ended'
    if (isBack && (before === 'maintenance' || before === 'down')) this.#reconnect()
    if (this.view !== 'down') this.downHinted = false
    else if (this.doc && !this.downHinted) {
      this.downHinted = true
      toast(tx(DOWN_HINT), 'help')
    }
    statusChanged()
    if (this.view !== before)
      dispatchEvent(new CustomEvent('pet-server-status06', { detail: { state: this.view } }))
  }

  /** The server is back, and so is whatever the player has switched on. */
  #reconnect(): void {
    if (!document.hidden && isPlaying()) resumeServices().catch(() => {})
  }

  /** Takes a finished reading. */
  accept(reading: Reading | null): void {
    const { ok, status, body, serverDate } = reading ?? {}
    this.checkedMono = performance.now()
    this.http = Number(status) || 0
    if (ok === true && this.http === 200) {
      this.doc = parseStatus(body)
      this.docMono = this.checkedMono
      if (this.doc) this.#measureLag(this.doc.generatedAt, Number(serverDate))
    } else if (!reading || ok === false || this.http === 404 || this.http >= 500) this.doc = null
    this.refresh()
  }

  #measureLag(generatedAt: number, serverDate: number): void {
    this.serverClock = serverDate > 0 && Math.abs(serverDate - generatedAt) < DAY
    const late = (this.serverClock ? serverDate : Date.now()) - generatedAt
    this.lag = Math.abs(late) < DAY ? Math.min(Math.max(late, 0), 2 * FRESH) : 0
  }

  /** The pause before the next look, drawn anew each time. */
  cadence(): number {
    const { doc, view } = this
    const inTrouble = view === 'maintenance' || view === 'down' || view === 'unknown'
    const now = this.serverNow
    const isNear = doc?.window && doc.window.startsAt - now <= NEAR && doc.window.endsAt > now
    const base = CADENCE[inTrouble ? 'trouble' : isNear ? 'near' : 'calm']
    return Math.round(base * (0.8 + 0.4 * Math.random()))
  }

  #later(ms: number, manual = false): void {
    clearTimeout(this.#timer)
    this.#timer = setTimeout(() => {
      this.#timer = undefined
      this.poll(manual)
    }, ms)
  }

  schedule(): void {
    clearTimeout(this.#timer)
    this.#timer = undefined
    if (!document.hidden && this.host && this.autoAllowed()) this.#later(this.cadence())
  }

  /** Looks once. `manual`: the player has asked for it, and needs no permission. */
  poll(manual = false): void {
    const { host } = this
    if (!host || this.polling || document.hidden) return
    if (!manual && !this.autoAllowed()) {
      this.refresh()
      return
    }
    if (this.#isOffline) {
      this.schedule()
      return
    }
    if (!attempt(() => Boolean(host.fetch()), false)) {
      // The app may not trust the page yet
      if (!this.checkedMono && ++this.refused <= MOST_REFUSED) this.#later(REFUSED_AGAIN, manual)
      else this.schedule()
      return
    }
    this.refused = 0
    this.polling = true
    this.#collect(host, performance.now())
  }

  #collect(host: StatusHost, since: number): void {
    setTimeout(() => {
      const reading = attempt(() => JSON.parse(String(host.poll())) as Reading | null, null)
      const isLost = !reading || reading.state === 'unavailable' || performance.now() - since > ANSWER_WITHIN
      if (reading?.state !== 'done' && !isLost) {
        this.#collect(host, since)
        return
      }
      this.polling = false
      this.accept(reading?.state === 'done' ? reading : FAILED)
      this.schedule()
    }, ASK_EVERY)
  }

  /** Something online has failed: the server may be in trouble before it says so itself. */
  serviceError(code: unknown): void {
    const isTrouble = /^(MAINTENANCE$|CONNECTION|SOCKET|NETWORK)/.test(String(code ?? ''))
    if (!isTrouble || this.doc?.state !== 'open' || this.#isOffline) return
    this.serviceErrorMono = performance.now()
    this.refresh()
  }

  /** When the repairs are expected to end. */
  ends(): number | null {
    const { doc } = this
    if (!doc?.window || this.age > FRESH) return null
    const { endsAt } = doc.window
    return doc.state === 'maintenance' || this.serverNow < endsAt ? endsAt : null
  }

  start(): void {
    if (this.started) return
    this.started = true
    document.addEventListener('visibilitychange', () => {
      if (!document.hidden) this.#lookAgain()
      else this.schedule()
    })
    addEventListener('online', () => this.#lookAgain())
    addEventListener('offline', () => this.refresh())
    autoCheckChosen.on(() => this.#lookAgain())
    setInterval(() => {
      if (document.hidden) return
      this.refresh()
      if (!this.#timer && !this.polling && this.autoAllowed()) this.poll()
    }, TICK)
    this.#lookAgain()
  }

  #lookAgain(): void {
    this.refresh()
    this.poll()
  }
}

export const status = new ServerStatus()

const untilPair = (): Pair | null => {
  const end = status.ends()
  return end === null ? null : until(end)
}

export const published = {
  PetServerStatus06: {
    parse: parseStatus,
    start: () => status.start(),
    serviceError: (code: unknown) => status.serviceError(code),
    maintenanceUntil: () => {
      const end = status.ends()
      return end === null ? null : hm(end)
    },
    relabel: () => status.started && status.refresh(),
    state: () => ({
      view: status.view,
      http: status.http,
      checked: status.checkedMono > 0,
      auto: status.autoAllowed(),
      serverClock: status.serverClock,
      doc: status.doc && {
        state: status.doc.state,
        reason: status.doc.reason,
        window: status.doc.window !== null,
        last: status.doc.last !== null,
      },
      cadence: status.cadence(),
    }),
    inject(reading: Reading | null): StatusView {
      status.accept(reading)
      return status.view
    },
    untilText: () => tx(untilPair()),
    untilPair() {
      const both = untilPair()
      return both && [both.de, both.en]
    },
  },
}

export function install(): void {
  serviceFailed.fill(code => status.serviceError(code))
  maintenanceEnds.fill(untilPair)
  // From now on the light may look by itself
  wentOnline.on(() => {
    if (status.started && !status.checkedMono) status.poll()
  })
}

/** After everything else: the light only looks on. */
export function late(): void {
  setTimeout(() => status.start(), 0)
}
