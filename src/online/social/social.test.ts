/*
 * Tests the clients for friends, chat and inbox without any page, against the server and the road
 * of test-phones. two joins Mia and Ben, makes them friends and lets the news settle; each test
 * then disturbs the road, the server or a request and looks at what the clients hold. Time is
 * moved on by hand through vi, so waiting costs nothing.
 */
import { expect, test, vi } from 'vitest'
import { OnlineFailure } from '../identity'
import { isSocial } from '../services'
import { answered, testPhones } from '../test-phones'
import { Chat } from './chat-client'
import { Friends, type SocialEventType } from './friends-client'
import { Inbox } from './inbox-client'

/**
 * Stands in for the question whether friends are in use at all. It is shared by all tests, which
 * is why two sets it back to true.
 */
let isVisible = true
isSocial.fill(() => isVisible)

/**
 * Turns a rejection into its message. A promise that succeeds yields its value instead, so
 * comparing with a code fails as it should.
 */
const failure = (asked: Promise<unknown>) => answered(asked).catch((error: Error) => error.message)

async function two() {
  const world = testPhones()
  isVisible = true
  const join = async (name: string) => {
    const one = world.phone(name)
    const friends = new Friends(one.identity)
    const chat = new Chat(friends)
    const inbox = new Inbox(friends)
    const heard: SocialEventType[] = []
    // Listening starts before signing in, so heard also holds the events of joining; tests that
    // care about the order empty it first.
    friends.on(({ type }) => heard.push(type))
    const { public_id: publicId } = await one.signIn()
    one.channel.socialOnly = true
    const connect = async () => {
      await answered(one.channel.openChannel())
      one.channel.enqueue({ type: 'social-presence', visible: true })
    }
    await connect()
    return { ...one, friends, chat, inbox, heard, publicId, connect }
  }
  const [mia, ben] = [await join('Mia'), await join('Ben')]
  await answered(mia.friends.action(ben.publicId, 'request'))
  await answered(ben.friends.action(mia.publicId, 'accept'))
  // One second is enough for news to travel from one phone to the other when nothing is in the
  // way.
  const settle = () => vi.advanceTimersByTimeAsync(1000)
  await settle()
  return { ...world, mia, ben, settle }
}

test('a message reaches the inbox, then the chat, and is seen once', async () => {
  const { mia, ben, settle } = await two()
  await answered(mia.chat.open(ben.publicId))
  await answered(mia.chat.send('Hallo 🐾'))
  await settle()
  // The message counts in the total and under its sender before Ben has opened any chat.
  expect([ben.inbox.total(), ben.inbox.unread(mia.publicId), ben.inbox.newest()?.nickname]).toEqual([
    1,
    1,
    'Mia',
  ])
  const [message] = await answered(ben.chat.open(mia.publicId))
  expect(message).toMatchObject({ body: 'Hallo 🐾', own: false })
  // The inbox is told which messages were seen, and in which conversation; the total then falls
  // from 1 to 0.
  ben.inbox.read(ben.chat.conversation!, [message.id])
  expect(ben.inbox.total()).toBe(0)
})

test('two who write at the same time read each other', async () => {
  const { mia, ben } = await two()
  await answered(mia.chat.open(ben.publicId))
  await answered(ben.chat.open(mia.publicId))
  await answered(mia.chat.send('Hallo'))
  await answered(ben.chat.send('Hi'))
  for (const { chat } of [mia, ben])
    expect((await answered(chat.read())).map(({ body }) => body)).toEqual(['Hallo', 'Hi'])
})

test('a message whose answer got lost is one message, however often it is sent', async () => {
  const { road, mia, ben } = await two()
  await answered(mia.chat.open(ben.publicId))
  // The message gets through, but its answer doesn't: for Mia it failed, for the server it exists.
  road.meet({ answers: 'cut', path: 'messages' })
  expect(await failure(mia.chat.send('Bist du da?', 'one'))).toBe('CONNECTION_FAILED')
  expect([...mia.chat.pending.values()]).toMatchObject([{ text: 'Bist du da?', status: 'failed' }])
  // An ID belongs to one text. Using 'one' again for other words is refused instead of replacing
  // the first message.
  expect(await failure(mia.chat.send('Etwas anderes', 'one'))).toBe('MESSAGE_ID_REUSED')
  road.meet({ answers: '' })
  await answered(mia.chat.send('Bist du da?', 'one'))
  // The repeated message has moved from pending to messages and stands there once.
  expect([mia.chat.messages.length, mia.chat.pending.size]).toEqual([1, 0])
  expect(await answered(ben.chat.open(mia.publicId))).toHaveLength(1)
})

test('news that could not be fetched is asked for again', async () => {
  const { road, mia, ben, settle } = await two()
  await answered(mia.chat.open(ben.publicId))
  road.meet({ answers: 'cut', path: 'inbox' })
  await answered(mia.chat.send('Hallo'))
  await settle()
  road.meet({ answers: '' })
  // The fetch failed, and nothing was made up in its place; a later attempt within the next five
  // seconds brings the message.
  expect(ben.inbox.total()).toBe(0)
  await vi.advanceTimersByTimeAsync(5000)
  expect(ben.inbox.total()).toBe(1)
})

test('what was read finds its way back to the first message', async () => {
  const { server, mia, ben } = await two()
  // Emptied before the loop, which sends 120 messages without a pause.
  server.pace = () => {}
  await answered(mia.chat.open(ben.publicId))
  for (let i = 1; i <= 120; i++) await answered(mia.chat.send(String(i)))
  const bodies = () => ben.chat.messages.map(({ body }) => body)
  // A server may leave out what isn't there
  const { request } = ben.friends
  // Leaves nextBefore out where it has no value, so the client has to understand a missing field
  // as the end of the chat.
  ben.friends.request = async (...question) => {
    const { nextBefore, ...page } = await request.apply(ben.friends, question)
    return nextBefore ? { ...page, nextBefore } : page
  }
  await answered(ben.chat.open(mia.publicId))
  // A page holds 50 messages, and the newest comes first: 71 to 120.
  expect([bodies()[0], bodies().length]).toEqual(['71', 50])
  await answered(ben.chat.read(true))
  await answered(ben.chat.read(true))
  // Two older pages reach back to message 1. All 120 would be too many to keep: 100 remain,
  // counted from the oldest, and before is null because nothing older exists.
  expect([bodies()[0], bodies().length, ben.chat.before]).toEqual(['1', 100, null])
  await answered(mia.chat.read(true))
  expect(mia.chat.messages[0].body).toBe('1')
})

// Mia knows '0' from sending it, and then 60 messages arrive. The newest page is 11 to 60, so 1 to
// 10 are missing in between.
test('between a first word and the newest page nothing is left out', async () => {
  const { server, mia, ben } = await two()
  server.pace = () => {}
  await answered(mia.chat.open(ben.publicId))
  await answered(ben.chat.open(mia.publicId))
  await answered(mia.chat.send('0'))
  for (let i = 1; i <= 60; i++) await answered(ben.chat.send(String(i)))
  const read = async (older = false) => (await answered(mia.chat.read(older))).map(({ body }) => Number(body))
  const upTo60 = (from: number) => Array.from({ length: 61 - from }, (_, i) => from + i)
  // '0' is left out here, since showing it next to 11 would hide the gap. Reading older messages
  // closes it, and all 61 are there.
  expect(await read()).toEqual(upTo60(11))
  expect(await read(true)).toEqual(upTo60(0))
})

// The number says how many requests fail before the real one is let through: after one failure the
// second request succeeds, with nine the client has to give up by itself.
test.each([
  ['the newest page', 1, 'Hallo'],
  // Whoever asks without a place in the chat and hears that it is wrong would ask for ever
  ['a failure', 9, 'CURSOR_INVALID'],
])('a place in the chat that the server has forgotten leads to %s', async (_what, times, outcome) => {
  const { mia, ben } = await two()
  await answered(mia.chat.open(ben.publicId))
  await answered(mia.chat.send('Hallo'))
  // Gives the chat a place to continue from, which the next request then finds forgotten.
  await answered(mia.chat.read())
  const { request } = mia.friends
  let asked = 0
  mia.friends.request = (...question) =>
    ++asked > times
      ? request.apply(mia.friends, question)
      : Promise.reject(new OnlineFailure('CURSOR_INVALID', 409))
  const found = await answered(mia.chat.read()).then(
    ([{ body }]) => body,
    (error: Error) => error.message,
  )
  // Two requests in both cases: one with the old place, one without it, and no third.
  expect([found, asked]).toEqual([outcome, 2])
})

test('blanks are no message, and neither is a novel', async () => {
  const { mia, ben } = await two()
  await answered(mia.chat.open(ben.publicId))
  for (const text of [' \n ', 'x'.repeat(1001)])
    expect(await failure(mia.chat.send(text))).toBe('MESSAGE_INVALID')
  // A paw takes two units in a JavaScript string, so this text has a length of 2000. It passes
  // because the limit of 1000 counts characters.
  await answered(mia.chat.send('🐾'.repeat(1000)))
  expect([mia.chat.pending.size, mia.chat.messages.length]).toEqual([0, 1])
})

test('a line that breaks empties the chat, and friends are gone until it is back', async () => {
  const { road, mia, ben, settle } = await two()
  await answered(mia.chat.open(ben.publicId))
  // Empties the array itself, because the listener keeps pushing into this very one.
  mia.heard.length = 0
  road.meet({ gone: true })
  await settle()
  // The chat is reset before friends are reported offline. The rows stay, but with presence
  // 'offline'.
  expect([mia.heard, mia.chat.conversation]).toEqual([['chat-reset', 'offline'], null])
  expect(mia.friends.rows).toMatchObject([{ nickname: 'Ben', presence: 'offline' }])
  road.meet({ gone: false })
  await vi.advanceTimersByTimeAsync(8000)
  expect(mia.heard).toContain('connected')
})

test("another player's answer is never shown, and signing out forgets everybody", async () => {
  const { road, mia } = await two()
  road.meet({ late: 500 })
  // Not awaited yet: the profile has to change while the answer is still on its way.
  const asked = failure(mia.friends.refresh())
  mia.switchProfile()
  expect(await asked).toBe('PROFILE_CHANGED')
  expect([mia.friends.rows, mia.friends.key()]).toEqual([[], ''])
})

test('an answer that makes no sense changes nothing', async () => {
  const { road, mia, ben } = await two()
  const before = mia.friends.rows
  road.meet({ answers: 'nonsense' })
  expect(await failure(mia.friends.refresh())).toBe('SOCIAL_RESPONSE')
  // toBe compares the array itself, so the rows weren't even replaced by equal ones.
  expect(mia.friends.rows).toBe(before)
  // Unlike friends.refresh, the inbox doesn't reject on such an answer; a rejection would end the
  // test here.
  await answered(mia.inbox.refresh())
  road.meet({ answers: '' })
  // action wants the ID exactly as the server gave it, while the form on the page also takes small
  // letters.
  expect(await failure(mia.friends.action(ben.publicId.toLowerCase(), 'remove'))).toBe('PLAYER_ID_INVALID')
})

test('whoever is not online for friends hears nothing and asks nothing', async () => {
  const { mia } = await two()
  // From here on isSocial answers false, so a greeting from the server causes no event and start
  // yields an empty list.
  isVisible = false
  mia.friends.clear()
  mia.heard.length = 0
  mia.friends.receive({ type: 'hello', epoch: 'new' })
  expect([mia.heard, await answered(mia.friends.start())]).toEqual([[], []])
})
