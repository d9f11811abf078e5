/*
 * Puts Identity through profile switches, broken networks and sessions that end on the server.
 * Most tests sign a player in, cause one trouble through the road or the server, and then compare
 * the failure code and the identity that is left.
 */
import { expect, test } from 'vitest'
import { answered, testPhones } from './test-phones'

/**
 * Gives the code as plain text, or 'none' on success. It takes hold of the promise at once, so a
 * rejection can happen while the test does other things.
 */
const failure = (asked: Promise<unknown>) =>
  answered(asked).then(
    () => 'none',
    (error: Error) => error.message,
  )

test('a player signs in, and nothing secret stays with the game', async () => {
  const { phone } = testPhones()
  const mia = phone('mia')
  const player = await mia.signIn()
  expect(mia.identity.identity).toMatchObject({
    signedIn: true,
    playerId: player.id,
    publicId: player.public_id,
  })
  const seen = JSON.stringify([mia.identity.identity, ...mia.kept])
  expect(seen).not.toMatch(/example\.org|good long|token/)
})

test('what was asked for another profile never arrives', async () => {
  const { road, phone } = testPhones()
  const mia = phone('mia')
  await mia.signIn()
  // The answer is held back, so the request still waits when the profile changes and invalidate()
  // fails it.
  road.meet({ late: 500 })
  const asked = failure(mia.identity.request('GET', '/v1/players'))
  mia.switchProfile()
  expect(await asked).toBe('PROFILE_CHANGED')
  expect(mia.identity.identity).toMatchObject({ enabled: false, signedIn: false })
})

test.each([
  ['gone', { gone: true }, 'CONNECTION_FAILED'],
  ['cut off', { answers: 'cut' }, 'CONNECTION_FAILED'],
  ['silent', { answers: 'silent' }, 'REQUEST_TIMEOUT'],
] as const)('a server that is %s', async (_what, trouble, code) => {
  const { road, phone } = testPhones()
  const mia = phone('mia')
  await mia.signIn()
  road.meet(trouble)
  expect(await failure(mia.identity.request('GET', '/v1/players'))).toBe(code)
})

test('a sign-in that ended elsewhere still names the player', async () => {
  const { server, phone } = testPhones()
  const mia = phone('mia')
  await mia.signIn()
  // The player id must outlast the session, because hasLostSignIn tells a lost sign-in from none
  // by it.
  server.endSessions(() => true)
  expect(await failure(mia.identity.request('GET', '/v1/players'))).toBe('AUTH_INVALID')
  expect(mia.identity.identity).toMatchObject({ signedIn: false, playerId: expect.any(String) })
})

test('signing out reaches only the profile that did it', async () => {
  const { road, phone } = testPhones()
  const mia = phone('mia')
  await mia.signIn()
  road.meet({ late: 500 })
  const leaving = failure(mia.identity.logout())
  mia.switchProfile()
  // The new profile is switched on before the failed logout resumes, since its finally block runs
  // only as a microtask. Without isCurrent() there, that block would switch the new profile off.
  mia.identity.sync()
  mia.identity.enable(true)
  expect(await leaving).toBe('PROFILE_CHANGED')
  expect(mia.identity.identity.enabled).toBe(true)
})

test('signing out without a network switches off at once, and can be done once more', async () => {
  const { road, server, phone } = testPhones()
  const mia = phone('mia')
  await mia.signIn()
  road.meet({ gone: true })
  expect(await failure(mia.identity.logout())).toBe('CONNECTION_FAILED')
  expect(mia.identity.isIn).toBe(false)
  road.meet({ gone: false })
  // The record still says signed in but disabled, so logout() switches online on first; request()
  // would otherwise refuse with ONLINE_DISABLED.
  expect(await failure(mia.identity.logout())).toBe('none')
  expect(mia.identity.identity.enabled).toBe(false)
  expect(server.world.sessions.size).toBe(0)
})

test('whose account is gone is not told that the sign-in has expired', async () => {
  const { server, phone } = testPhones()
  const { identity, signIn } = phone('mia')
  await signIn()
  server.endSessions(() => true)
  // From here the identity setter strips this player id from every record, even when enable()
  // fetches it anew. Only a login lifts that.
  identity.forget()
  identity.enable(false)
  identity.enable(true)
  expect(await failure(identity.request('GET', '/v1/players'))).toBe('AUTH_INVALID')
  expect(identity.hasLostSignIn).toBe(false)
  await signIn()
  expect(identity.player).toBeTruthy()
})

test('a batch that is too big is dropped, and so is what belongs to an earlier epoch', () => {
  const { phone } = testPhones()
  const { identity, native } = phone('mia')
  const heard: unknown[] = []
  identity.start()
  identity.on(({ type }) => heard.push(type))
  const event = { type: 'news', profileId: 'p-mia', profileEpoch: 1 }
  // 41 events are one over the limit, and none of them is heard. In a batch of fair size only the
  // stale event is skipped. An object with index keys is no array and counts as nothing.
  for (const [events, types] of [
    [Array(41).fill(event), []],
    [[{ ...event, profileEpoch: 0 }, event], ['news']],
    [{ 0: event }, []],
  ] as const) {
    heard.length = 0
    native.poll = () => JSON.stringify(events)
    identity.poll()
    expect(heard).toEqual(types)
  }
})
