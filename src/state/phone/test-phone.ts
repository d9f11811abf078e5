/*
 * Sets up a simulated phone page whose save record lives in a map, with a fault layer between the
 * two. The page reaches the record through the window's `PetSaveBridge007`, which is the wrapped
 * one, while `record`, `stored` and `elsewhere` go to the unwrapped one.
 */
import { vi } from 'vitest'
import { type Fault, faults } from '../../../host/faults'
import { type Store, saveRecord } from '../../../host/save-record'
import type { PlainMap } from '../../core/numbers'
import { setEntered } from '../playing'
import { testDevice } from '../test-device'

/** A phone for tests: its app stores the record, and every call of it can fail. */
export function testPhone() {
  const device = testDevice()
  const cells = new Map<string, string>()
  const store: Store = {
    getItem: key => cells.get(key) ?? null,
    setItem: (key, text) => void cells.set(key, text),
  }
  const record = saveRecord(store, 'installation')
  const trouble = faults()
  const host = trouble.wrap(record, reason => ({ ok: false, reason }))
  const told: string[] = []
  vi.stubGlobal('dispatchEvent', (event: Event) => told.push(event.type))
  vi.stubGlobal('window', { name: '', PetSaveBridge007: host, PetOnlineNative: {} })
  setEntered(true)
  return {
    ...trouble,
    fail: (call: keyof typeof record, fault?: Fault, when?: Parameters<typeof trouble.fail>[2]) =>
      trouble.fail(call, fault, when),
    device,
    record,
    /** The events that the page has heard. */
    told,
    stored: (): PlainMap => {
      // An empty record's raw null turns into the text 'null' and so parses to null, just as a
      // failed read does.
      const answer = record.read()
      return JSON.parse(answer.ok ? String(answer.raw) : 'null')
    },
    /** Another page of the phone changes the record. */
    elsewhere(change: PlainMap): void {
      const found = record.read() as unknown as {
        revision: number
        profileId: string
        epoch: number
        raw: string
      }
      // extSeq comes last, so `change` can't override it: a record found at revision 4 is written
      // with 5.
      const state = { ...JSON.parse(found.raw), ...change, extSeq: found.revision + 1 }
      record.write(found.revision, found.profileId, found.epoch, JSON.stringify(state))
    },
  }
}
