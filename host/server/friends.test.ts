/*
 * Tests friendships, blocking, visible presence and the replacing of connections, through the same
 * requests and frames a phone would send. The helpers act and seen change a relation and render
 * one player's list as short strings, so both sides can be compared.
 */
import { expect, test } from 'vitest'
import { type TestPlayer, testWorld } from './test-world'

const act = (one: TestPlayer, action: string, other: TestPlayer) =>
  one.ask('POST', '/v1/online/friends', { publicId: other.publicId, action })

const seen = (one: TestPlayer) =>
  (one.ask('GET', '/v1/social/friends').data.relations as Record<string, unknown>[]).map(row =>
    [row.nickname, row.state, row.outgoing && 'asked', row.presence].filter(Boolean).join(' '),
  )

test('friends see when the other one is there', () => {
  const { join, befriend } = testWorld()
  const [mia, ben] = [join('Mia').connect(), join('Ben')]
  act(mia, 'request', ben)
  // Mia is connected, yet Ben reads offline: presence is shown only between accepted friends.
  expect([seen(mia), seen(ben)]).toEqual([['Ben pending asked offline'], ['Mia pending offline']])
  befriend(mia, ben)
  expect(seen(ben)).toEqual(['Mia accepted online'])
  ben.connect()
  expect(mia.events.at(-1)).toMatchObject({
    type: 'social',
    namespace: 'social',
    connectionEpoch: mia.epoch(),
  })
  // Ben's line stays open; hiding alone makes him offline to friends.
  ben.send({ type: 'social-presence', visible: false })
  expect(seen(mia)).toEqual(['Ben accepted offline'])
})

test('whoever is blocked sees nothing of it and gets nowhere', () => {
  const { join, befriend } = testWorld()
  const [mia, ben] = [join('Mia'), join('Ben')]
  befriend(mia, ben)
  act(mia, 'block', ben)
  // Blocking removes Ben's row altogether and leaves one only on Mia's side.
  expect([seen(mia), seen(ben)]).toEqual([['Ben blocked offline'], []])
  expect(act(ben, 'request', mia).status).toBe(404)
  act(mia, 'unblock', ben)
  expect(act(ben, 'request', mia).status).toBe(200)
})

test('who asks crosswise is friends; who accepts what nobody asked is not', () => {
  const { join } = testWorld()
  const [mia, ben, eva] = [join('Mia'), join('Ben'), join('Eva')]
  act(mia, 'request', ben)
  // Ben already holds Mia's request, so his own counts as accepting it.
  act(ben, 'request', mia)
  expect(seen(mia)).toEqual(['Ben accepted offline'])
  expect(act(mia, 'accept', eva).data).toEqual({ error: { code: 'NO_REQUEST' } })
})

test('a new connection takes the place of the one before', () => {
  const { join } = testWorld()
  const mia = join('Mia').connect()
  const before = mia.plug
  mia.connect()
  expect(mia.events.map(({ type, reason }) => reason ?? type)).toEqual(['hello', 'REPLACED', 'hello'])
  // The replaced plug no longer belongs to the open line, so closing it late must leave the new
  // connection alone.
  before?.close()
  expect(mia.ask('GET', '/v1/social/friends').status).toBe(200)
})
