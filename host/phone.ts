import { nearbyRooms } from './nearby'
import { newId, type Store, saveRecord } from './save-record'

/**
 * A stand-in for the phone app, to try the game as it runs there. Faults come by request, in the address
 * (`phone.html?fail=write&late=2000`) or in the console: `phone.fail('write', 'storage_full')`, `phone.late(2000)`,
 * `phone.sound()`. Two windows are two phones that can meet when one has a name: `phone.html?phone=ben`.
 */

type Method = keyof ReturnType<typeof saveRecord>
type Fault = 'throw' | 'garbage' | (string & {})

const asked = new URLSearchParams(location.search)
const name = asked.get('phone') ?? ''

/** Every phone has a store of its own. */
const store: Store = {
  getItem: key => localStorage.getItem(name + key),
  setItem: (key, text) => localStorage.setItem(name + key, text),
}

const INSTALLATION = 'host.installation'
const installation = store.getItem(INSTALLATION) ?? newId()
store.setItem(INSTALLATION, installation)

const record = saveRecord(store, installation)
const faults = new Map<string, Fault>()
let delay = 0

/** Holds the page as a slow phone does: its calls answer at once or not at all. */
function wait(ms: number): void {
  const until = performance.now() + ms
  while (performance.now() < until);
}

function answering(method: Method) {
  return (...args: unknown[]): unknown => {
    wait(delay)
    const fault = faults.get(method)
    if (fault === 'throw') throw new Error('the phone failed')
    if (fault === 'garbage') return '{"half'
    if (fault) return JSON.stringify({ ok: false, reason: fault })
    const answer = (record[method] as (...given: unknown[]) => unknown)(...args)
    return method === 'stateHash' ? answer : JSON.stringify(answer)
  }
}

const companion = { overlay: false, lock: false, permission: false }

export const phone = {
  /** Lets a call fail from now on: `throw`, `garbage`, or the word it refuses with. */
  fail(method: Method, fault: Fault = 'refused') {
    faults.set(method, fault)
  },
  /** Lets every call take that many milliseconds. */
  late(ms: number) {
    delay = ms
  },
  sound() {
    faults.clear()
    delay = 0
  },
}

const methods = Object.keys(record) as Method[]

Object.assign(window, {
  phone,
  PetSaveBridge007: Object.fromEntries(methods.map(method => [method, answering(method)])),
  PetBridge: {
    goHome: () => {
      document.title = 'Zibbo (in the background)'
    },
    overlayEnabled: () => companion.overlay,
    lockEnabled: () => companion.lock,
    buddyRunning: () => companion.overlay || companion.lock,
    canOverlay: () => companion.permission,
    applyBuddyPrefs: (overlay: boolean, lock: boolean) => Object.assign(companion, { overlay, lock }),
    requestOverlay: () => {
      companion.permission = true
    },
    openAppDetails: () => {},
    ...nearbyRooms(new BroadcastChannel('phones')),
  },
})

// Who touches one phone doesn't leave the game on the other, as with two windows of a browser
addEventListener('blur', event => event.stopImmediatePropagation())

const method = methods.find(one => one === asked.get('fail'))
if (method) phone.fail(method, asked.get('with') ?? undefined)
phone.late(Number(asked.get('late')) || 0)
