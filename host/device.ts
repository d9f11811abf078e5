import { faults } from './faults'
import { newId, type Store, saveRecord } from './save-record'

/** The phone that this page runs on; all of its pages share one store. */
export const phoneName = new URLSearchParams(location.search).get('phone') ?? ''

/** Every phone has a store of its own. */
export const store: Store = {
  getItem: key => localStorage.getItem(phoneName + key),
  setItem: (key, text) => localStorage.setItem(phoneName + key, text),
}

const INSTALLATION = 'host.installation'
const installation = store.getItem(INSTALLATION) ?? newId()
store.setItem(INSTALLATION, installation)

export const trouble = faults()

export const saved = saveRecord(store, installation)

/** The record answers in JSON, but for the digest, which is a text. */
export function saveBridge() {
  const { stateHash, ...record } = saved
  const inJson = Object.entries(record).map(([call, answer]) => [
    call,
    (...given: never[]) => JSON.stringify((answer as (...args: never[]) => unknown)(...given)),
  ])
  const bridge = { ...Object.fromEntries(inJson), stateHash }
  return trouble.wrap(bridge, reason => JSON.stringify({ ok: false, reason }))
}
