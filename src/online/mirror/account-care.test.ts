/*
 * Tries AccountCare against canned answers that are looked up by method and path, while `asked`
 * logs what was sent. Before each test the table goes back to one answer, pets at revision 3, and
 * a test adds or swaps entries as its server moves on. The last test hands over the real bound
 * method of PetOnlineProgress instead, to see it refuse.
 */
import { beforeEach, expect, test } from 'vitest'
import type { PlainMap } from '../../core/numbers'
import { installFields } from '../../state/test-fields'
import { OnlineFailure } from '../identity'
import { PetOnlineProgress } from '../match-options'
import { AccountCare } from './account-care'
import { uuidFromLocal } from './local-id'
import { care, careLine } from './test-care'

installFields()

let answers: Record<string, (body: PlainMap) => unknown>
let asked: [string, PlainMap][]
let account: AccountCare

beforeEach(() => {
  const { identity } = careLine()
  asked = []
  account = new AccountCare({
    identity,
    async bound(method, path, body = {}) {
      asked.push([path, body as PlainMap])
      return answers[`${method} ${path}`](body as PlainMap) as PlainMap
    },
    read: async () => {},
  })
  answers = { 'GET /v1/online/care': () => care(3) }
})

test('an id for what only this phone knows is always the same, and no other', async () => {
  // Five inputs give three ids: 'a' repeats, and the number 7 shares its id with the text '7'.
  const ids = await Promise.all(['a', 'a', 'b', 7, '7'].map(uuidFromLocal))
  expect(new Set(ids).size).toBe(3)
  for (const id of ids) expect(id).toMatch(/^[\da-f]{8}-[\da-f]{4}-8[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/)
})

test('a deed for pets on the server is for the pets as they are now', async () => {
  answers['POST /v1/online/care/actions'] = () => {
    // With no stream open, careValue takes nothing from the answer to the deed; it reaches
    // revision 4 because care() reads the pets again.
    answers['GET /v1/online/care'] = () => care(4)
    return care(4)
  }
  await account.care({ feed: 'apple' }, 'a')
  expect([account.careValue?.revision, account.carePending.command]).toEqual([4, null])
  // Revision 3 is refused before a request goes out, since 4 is known by now.
  await expect(account.care({ feed: 'apple' }, 'a', 3)).rejects.toThrow('CARE_REVISION')
  answers['GET /v1/online/care'] = () => ({ ...care(4), rule_version: 'x' })
  await expect(account.readCare()).rejects.toThrow('UPDATE_REQUIRED')
})

test('progress goes into the account once, and only as it was shown', async () => {
  // Without a preview there is no stored request to send.
  await expect(account.commitOriginal()).rejects.toThrow('ORIGINAL_IMPORT_CONFLICT')
  const review = { counts: {}, decisions: [], compatible: true, previewHash: 'h' }
  answers['POST /v1/online/original-state/preview'] = () => review
  answers['POST /v1/online/original-state/import'] = () => ({ revision: 9 })
  globalThis.dispatchEvent = () => true
  await account.previewOriginal({ pets: [{ id: 'a' }], coins: 3 })
  expect(await account.commitOriginal()).toEqual({ revision: 9 })
  const sent = asked.find(([path]) => path.endsWith('import'))![1]
  // The 3 is the revision that previewOriginal read itself, as careValue was still null.
  expect(sent).toMatchObject({ previewHash: 'h', expectedRevision: 3, state: { coins: 3 } })
  expect(sent.petBindings).toEqual([{ sourceId: 'a', localId: await uuidFromLocal('a') }])
  await expect(account.commitOriginal()).rejects.toThrow('ORIGINAL_IMPORT_CONFLICT')
})

test('while the save lives on this phone nothing of it is asked', async () => {
  const { identity } = careLine()
  // Passed on as a plain function, the method would lose its `this`.
  const bound = PetOnlineProgress.bound.bind(PetOnlineProgress)
  const local = new AccountCare({ identity, bound, read: async () => {} })
  await expect(local.care({}, 'a')).rejects.toThrow(new OnlineFailure('LEGACY_SAVE_DISABLED'))
})
