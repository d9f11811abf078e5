import { uuid } from '../src/core/ids'
import { faults } from './faults'
import { type Store, saveRecord } from './save-record'

/** The phone that this page runs on; all of its pages share one store. */
export const phoneName = new URLSearchParams(location.search).get('phone') ?? ''

/** Every phone has a store of its own. */
export const store: Store = {
  getItem: key => localStorage.getItem(phoneName + key),
  setItem: (key, text) => localStorage.setItem(phoneName + key, text),
}

const INSTALLATION = 'host.installation'
const installation = store.getItem(INSTALLATION) ?? uuid()
store.setItem(INSTALLATION, installation)

export const trouble = faults()

export const saved = saveRecord(store, installation)

/** The last answers in JSON: a save is long, and asked for again and again. */
const spoken = new WeakMap<object, string>()

function inJson(answer: object): string {
  const text = spoken.get(answer) ?? JSON.stringify(answer)
  spoken.set(answer, text)
  return text
}

/** The record answers in JSON, but for the digest, which is a text. */
export function saveBridge() {
  const { stateHash, ...record } = saved
  const speaking = Object.entries(record).map(([call, answer]) => [
    call,
    (...given: never[]) => inJson((answer as (...args: never[]) => object)(...given)),
  ])
  const bridge = { ...Object.fromEntries(speaking), stateHash }
  return trouble.wrap(bridge, reason => JSON.stringify({ ok: false, reason }))
}
