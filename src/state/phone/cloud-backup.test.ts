/*
 * Runs OptionalServices against a simulated server and phone: a test signs in, switches the cloud
 * on, changes the save, lets time pass and compares the service's status with the preferences and
 * the server's copies. The services keep their revision and any pending upload in the phone's
 * preferences, so a lost answer or a fresh start can be checked there. The last cases call
 * backupSnapshot directly.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { answered, testPhones } from '../../online/test-phones'
import { S, setState } from '../game-state'
import { defaultState, load } from '../load'
import { save } from '../save'
import { saveStore } from '../save-port'
import { installFields } from '../test-fields'
import { backupSnapshot } from './backup-snapshot'
import { OptionalServices } from './cloud-backup'
import { testPhone } from './test-phone'

installFields()

let world: ReturnType<typeof testPhones>
let phone: ReturnType<typeof testPhone>

/** A phone with a save, whose player is signed in. */
async function signedIn(name = 'mia') {
  const { identity, channel, native, signIn } = world.phone(name)
  await signIn()
  const services = new OptionalServices(identity, channel)
  // Reads the preferences anew at each call, because change() edits a clone and an object fetched
  // earlier would keep the old revision.
  return { services, identity, native, cloud: () => services.preferences().cloud }
}

/**
 * Another coin gives the snapshot a new hash; with an equal one, backup() would send nothing.
 */
const play = () => {
  S.coins++
  save()
}
const copies = () => world.server.world.copies

// The order counts: the save is stored first, then gets its line, without which setCloud() ends in
// LOCAL_SAVE_REQUIRED.
beforeEach(() => {
  world = testPhones()
  phone = testPhone()
  vi.stubGlobal('navigator', { onLine: true })
  phone.record.initialize(JSON.stringify({ ...defaultState(), extSeq: 5, onboarded: true }))
  // The phone gives the save its line
  saveStore.readRecord()
  setState(load())
})

test('who switches the cloud on has a copy there at once, and a new one only of something new', async () => {
  const { services, cloud } = await signedIn()
  await answered(services.setCloud(true))
  expect([services.status, cloud().revision, copies().length]).toEqual(['saved', 1, 1])
  // The hash equals lastHash, so this attempt lists the copies but posts none.
  await answered(services.backup())
  expect(copies()).toHaveLength(1)
  play()
  services.locallySaved()
  expect(services.status).toBe('pending')
  // The first pause is 120 seconds, so 130 leave room for exactly one planned attempt.
  await vi.advanceTimersByTimeAsync(130_000)
  expect([services.status, copies().length]).toEqual(['saved', 2])
  const [newest] = await answered(services.listBackups())
  const backup = await answered(services.readBackup(newest))
  expect(JSON.parse(backup.raw).coins).toBe(S.coins)
  expect(backup.raw).not.toContain('installationId')
})

test('after a start the next copy is said to be due, not switched off', async () => {
  const { services, identity } = await signedIn()
  await answered(services.setCloud(true))
  // A new instance starts as 'off', while revision 1 comes from the stored preferences.
  const begun = new OptionalServices(identity)
  begun.followLine()
  expect([begun.status, begun.preferences().cloud.revision]).toEqual(['pending', 1])
})

test('an upload whose answer got lost counts, and is not sent again', async () => {
  const { services, identity, cloud } = await signedIn()
  await answered(services.setCloud(true))
  play()
  const { request } = identity
  // The request reaches the server before the error is thrown, so the copy exists although the
  // phone never hears of it.
  identity.request = async (...asked) => {
    const answer = await request.apply(identity, asked)
    if (asked[0] === 'POST') throw new Error('REQUEST_TIMEOUT')
    return answer
  }
  await expect(answered(services.backup())).rejects.toThrow('REQUEST_TIMEOUT')
  expect([services.status, cloud().revision, copies().length]).toEqual(['failed', 1, 2])
  identity.request = request
  // The list now shows revision 2 with the pending requestId and hash. That confirms the upload,
  // and the equal hash then spares a second POST.
  await answered(services.backup())
  expect([services.status, cloud().pending, cloud().revision]).toEqual(['saved', undefined, copies().length])
})

test('a copy from another phone on the same line is never written over', async () => {
  const { services, cloud } = await signedIn()
  await answered(services.setCloud(true))
  // Revision 2 is newer than the phone's 1 and matches no pending upload, so the attempt stops
  // before it posts.
  copies().push({ ...copies()[0], revision: 2, requestId: 'another', hash: 'f'.repeat(64) })
  play()
  await expect(answered(services.backup())).rejects.toThrow('CLOUD_CONFLICT')
  expect([services.status, cloud().revision, copies().length]).toEqual(['conflict', 1, 2])
})

test('without a line to the server the next try comes ever later, and play goes on', async () => {
  const { services, identity } = await signedIn()
  await answered(services.setCloud(true))
  const tries: number[] = []
  const start = Date.now()
  identity.request = async () => {
    tries.push(Math.round((Date.now() - start) / 60_000))
    throw new Error('CONNECTION_FAILED')
  }
  play()
  await vi.advanceTimersByTimeAsync(100 * 60_000)
  // The pauses are 2, 4, 8 and 16 minutes, then 32 cut to 30: 2, 2+4=6, 6+8=14, 14+16=30, 60, 90.
  // The next would be at 120, past the 100 minutes played here.
  expect(tries).toEqual([2, 6, 14, 30, 60, 90])
  expect(services.status).toBe('failed')
})

test("a phone that can answer nothing for a while doesn't end the copies", async () => {
  const { services, native } = await signedIn()
  await answered(services.setCloud(true))
  play()
  const { servicesRead } = native
  // An empty answer can't be parsed, so the choice is unknown. Unknown doesn't count as switched
  // off, and the timer is set again after each failure.
  native.servicesRead = () => ''
  phone.fail('read')
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  expect(copies()).toHaveLength(1)
  native.servicesRead = servicesRead
  await vi.advanceTimersByTimeAsync(20 * 60_000)
  expect(copies()).toHaveLength(1)
  phone.sound()
  // No pause is longer than 30 minutes, so 31 are enough to reach the next try, however many have
  // failed.
  await vi.advanceTimersByTimeAsync(31 * 60_000)
  expect([services.status, copies().length]).toEqual(['saved', 2])
})

test('the cloud takes only a yes or a no', async () => {
  const { services } = await signedIn()
  // As a truthy text, 'no' would switch the cloud on if only its truth were tested.
  await expect(services.setCloud('no' as never)).rejects.toThrow('SERVICE_PREFERENCES')
  expect(services.preferences().cloud.enabled).toBe(false)
})

test('when the line is back a copy follows at once, also when the services are taken up again', async () => {
  const { services } = await signedIn()
  await answered(services.setCloud(true))
  play()
  services.networkIsBack()
  // Planning again restarts the timer but keeps the short pause of 2 seconds, since only an
  // attempt clears the due mark. Otherwise 5 seconds would be too few.
  services.schedule()
  await vi.advanceTimersByTimeAsync(5000)
  expect([services.status, copies().length]).toEqual(['saved', 2])
})

// Each case is stopped by a different check: the list of admitted fields, the search through
// nested values, and the size, where 2,100,000 bytes exceed the limit of 2,097,152.
test.each([
  ['a field nobody knows', { secretPlan: 1 }, 'CLOUD_SCHEMA'],
  ['a password anywhere', { qa: { deep: [{ password: 'x' }] } }, 'CLOUD_PRIVATE_FIELD'],
  ['too much', { diary: 'x'.repeat(2_100_000) }, 'CLOUD_SIZE'],
])('%s leaves the phone in no copy', (_what, more, code) => {
  expect(() => backupSnapshot({ ...S, ...more })).toThrow(code)
})
