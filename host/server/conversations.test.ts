/*
 * Tests the chat routes with two befriended players who are both connected. Each test starts from
 * chatting(), which opens one conversation and hands out helpers that write and read over a
 * player's current epoch. Rate limits and connections run through the same world, so the order of
 * writes, reads and reconnects decides what is visible.
 */
import { expect, test } from 'vitest'
import { type TestPlayer, testWorld } from './test-world'

function chatting() {
  const world = testWorld()
  const [mia, ben] = [world.join('Mia').connect(), world.join('Ben').connect()]
  world.befriend(mia, ben)
  const { conversationId } = mia.ask('POST', '/v1/social/conversations', { publicId: ben.publicId }).data
  const path = `/v1/social/conversations/${conversationId}/messages`
  // The text doubles as clientId unless one is given, so writing the same text twice counts as
  // sending one message again.
  const write = (one: TestPlayer, text: string, clientId = text) =>
    one.ask('POST', path, { clientId, text, connectionEpoch: one.epoch() })
  const read = (one: TestPlayer, query = '') =>
    one.ask('GET', `${path}?connectionEpoch=${one.epoch()}${query}`).data
  const texts = (one: TestPlayer, query = '') =>
    (read(one, query).messages as { body: string; own: boolean }[]).map(({ body, own }) =>
      own ? `> ${body}` : body,
    )
  return { ...world, mia, ben, path, write, read, texts }
}

test('a message arrives once, however often it is sent', () => {
  const { mia, ben, write, texts } = chatting()
  const first = write(mia, ' Hallo Ben! ', 'one')
  // Both texts are equal once trimmed, so the second attempt gets the first answer, id included.
  expect(write(mia, 'Hallo Ben!', 'one')).toEqual(first)
  expect(write(mia, 'Tschüss!', 'one').data).toEqual({ error: { code: 'MESSAGE_ID_REUSED' } })
  expect([texts(mia), texts(ben)]).toEqual([['> Hallo Ben!'], ['Hallo Ben!']])
})

test('pages lead back to the first message and forward to the newest', () => {
  const { mia, write, read, texts, pass } = chatting()
  for (let i = 1; i <= 120; i++) {
    write(mia, `${i}`)
    // Three seconds apart puts at most 20 messages into a minute, below the limit of 30.
    pass(3000)
  }
  expect(texts(mia)).toHaveLength(50)
  const { nextBefore } = read(mia)
  // The newest page holds 71 to 120, so nextBefore is 71 and the page before it holds 21 to 70.
  expect(texts(mia, `&before=${nextBefore}`)[0]).toBe('> 21')
  expect(texts(mia, '&after=21')[0]).toBe('> 22')
  expect(read(mia, '&before=20').nextBefore).toBe(null)
  expect(read(mia, '&after=999')).toEqual({ error: { code: 'CURSOR_INVALID' } })
})

test.each([
  [
    'too long',
    (mia: TestPlayer) => ({ text: 'x'.repeat(1001), connectionEpoch: mia.epoch() }),
    'MESSAGE_INVALID',
  ],
  ['blank', (mia: TestPlayer) => ({ text: ' \n ', connectionEpoch: mia.epoch() }), 'MESSAGE_INVALID'],
  ['an old connection', () => ({ text: 'Hi', connectionEpoch: 'old' }), 'CHAT_SESSION_ENDED'],
])('a message is refused: %s', (_why, body, code) => {
  const { mia, path } = chatting()
  expect(mia.ask('POST', path, { clientId: '1', ...body(mia) }).data).toEqual({ error: { code } })
})

test('strangers neither read nor write', () => {
  const { mia, ben, join, path, write } = chatting()
  const eva = join('Eva').connect()
  expect(eva.ask('GET', `${path}?connectionEpoch=${eva.epoch()}`).status).toBe(404)
  // Removing ends the friendship on both sides, so Ben is refused although Mia did it.
  mia.ask('POST', '/v1/online/friends', { publicId: ben.publicId, action: 'remove' })
  expect(write(ben, 'Hallo?').data).toEqual({ error: { code: 'FRIEND_UNAVAILABLE' } })
})

test('whoever comes back begins an empty chat, but misses nothing that had not arrived', () => {
  const { mia, ben, write, texts } = chatting()
  const inbox = () => (ben.ask('GET', '/v1/social/inbox').data.messages as unknown[]).length
  write(mia, 'Hallo!')
  expect([texts(ben), inbox()]).toEqual([['Hallo!'], 1])
  write(mia, 'Bist du da?')
  ben.connect()
  // Ben's old connection had fetched 'Hallo!', so the new one hides it; the second message was
  // never fetched and still waits.
  expect([inbox(), texts(ben)]).toEqual([1, ['Bist du da?']])
  mia.connect()
  expect(texts(mia)).toEqual([])
  ben.plug?.close()
  expect(write(mia, 'Schade').data).toEqual({ error: { code: 'FRIEND_OFFLINE' } })
})
