/*
 * Checks cloud copies, account export and deletion, the announcement of repairs, and the contact
 * form, all through requests to a test server. Time moves only when a test calls pass, so the
 * states before, during and after repairs can be looked at in turn.
 */
import { expect, test } from 'vitest'
import { sha256 } from '../digest'
import { announce } from './notices'
import { PASSWORD, type TestPlayer, testWorld } from './test-world'

const LINE = '00000000-0000-0000-0000-000000000001'

/**
 * The request id defaults to the text, so sending the same text twice counts as one request
 * repeated. raw.length equals the byte count only for plain ASCII, which these tests use.
 */
const backUp = (one: TestPlayer, raw: string, expectedRevision: number, requestId = raw) =>
  one.ask('POST', '/v1/local04/cloud', {
    lineId: LINE,
    requestId,
    deviceId: 'phone',
    expectedRevision,
    raw,
    hash: sha256(raw),
    bytes: raw.length,
  }).data

test('a copy is kept once, and never over a newer one that this phone has not seen', () => {
  const { join } = testWorld()
  const mia = join('Mia')
  // The second call still expects revision 0 although revision 1 exists by then; it gets the first
  // answer because the request id is known.
  expect(backUp(mia, 'one', 0)).toEqual(backUp(mia, 'one', 0))
  // A new request that expects 0 while the newest is 1 is a conflict; the next line expects 1 and
  // becomes revision 2.
  expect(backUp(mia, 'two', 0)).toEqual({ error: { code: 'CLOUD_CONFLICT' } })
  expect(backUp(mia, 'two', 1)).toMatchObject({ revision: 2, hash: sha256('two') })
  expect(mia.ask('GET', '/v1/local04/cloud').data.snapshots).toHaveLength(2)
  expect(mia.ask('GET', `/v1/local04/cloud/${LINE}/1`).data).toMatchObject({ raw: 'one', bytes: 3 })
  expect(join('Ben').ask('GET', `/v1/local04/cloud/${LINE}/1`).status).toBe(404)
})

test('an account can be taken along and given up', () => {
  const { server, join, befriend } = testWorld()
  const [mia, ben] = [join('Mia'), join('Ben')]
  befriend(mia, ben)
  backUp(mia, 'one', 0)
  expect(mia.ask('POST', '/v1/account/export', { password: 'wrong' }).status).toBe(403)
  const { cloud } = mia.ask('POST', '/v1/account/export', { password: PASSWORD }).data
  const [{ downloadPath }] = cloud as { downloadPath: string }[]
  // The exported path has to work as it stands, for this account and not for Ben's.
  expect(mia.ask('GET', downloadPath).data).toEqual({ hash: sha256('one'), raw: 'one' })
  expect(ben.ask('GET', downloadPath).status).toBe(404)
  mia.ask('POST', '/v1/account/deletion-request', { password: PASSWORD })
  // The deletion ended Mia's session, so her old token is refused.
  expect(mia.ask('GET', '/v1/account').status).toBe(401)
  expect(ben.ask('GET', '/v1/social/friends').data).toEqual({ relations: [] })
  expect(JSON.stringify([...server.world.accounts.values()])).not.toContain('mia')
})

test('everybody can read when repairs come, and is turned away meanwhile', () => {
  const { server, join, pass } = testWorld()
  const mia = join('Mia').connect()
  const state = () => server.ask('', 'GET', '/status').data
  expect(state()).toMatchObject({ state: 'open', window: null, lastMaintenance: null })
  announce(server, { inMinutes: 5, minutes: 10 })
  expect(state()).toMatchObject({ state: 'announced', window: { startsAt: '2026-01-05T12:05:00Z' } })
  // Five minutes bring the clock to the announced start, and connected phones are cut off. Ten
  // more reach the end of the window, which then counts as the last one and not as overrun.
  pass(5 * 60_000)
  expect(state()).toMatchObject({ state: 'maintenance' })
  expect(mia.events.at(-1)?.type).toBe('disconnected')
  expect(mia.ask('GET', '/v1/account').data).toEqual({ error: { code: 'MAINTENANCE' } })
  pass(10 * 60_000)
  expect(state()).toMatchObject({ state: 'open', window: null, lastMaintenance: { overrun: false } })
})

test('a letter to the makers arrives once, and machines write in vain', () => {
  const { server } = testWorld()
  const enquiry = { name: '', email: 'a@b.de', subject: 'Hallo', message: 'Schön!', website: '' }
  const send = (requestId: string, more = {}) =>
    server.ask('', 'POST', '/contact', { requestId, enquiry: { ...enquiry, ...more } }).data
  // The same id sent four times is accepted each time but leaves one enquiry.
  for (const id of ['1', '1', '1', '1']) expect(send(id)).toEqual({ code: 'ACCEPTED' })
  // A filled website field gets the usual answer, so the sender notices nothing, but the enquiry
  // is not stored.
  expect(send('2', { website: 'buy' })).toEqual({ code: 'ACCEPTED' })
  expect([...server.world.enquiries.keys()]).toEqual(['1'])
  expect(send('3', { email: 'nobody' })).toEqual({ error: { code: 'INVALID_FIELDS' } })
  send('4')
  expect(send('5')).toEqual({ error: { code: 'RATE_LIMIT' } })
})
