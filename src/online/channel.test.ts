/*
 * Runs the channel against a pretend phone, road and server from testPhones, on a clock that only
 * the tests move. connected() gives an open line for friends; each test then bends one part, such
 * as native.send, the road or the server's rules, and reads the result from events, state or
 * matchId. Many tests look only at the last event, so the time they let pass matters: a retry that
 * falls within it would add events of its own.
 */
import { expect, test, vi } from 'vitest'
import { answered, testPhones } from './test-phones'

/**
 * Setting socialOnly by hand lets the greeting pass with any well-formed rule version; connect()
 * turns it off again. In the returned object the phone's fields win over those of the world where
 * names meet.
 */
async function connected() {
  const world = testPhones()
  const mia = world.phone('mia')
  await mia.signIn()
  mia.channel.socialOnly = true
  await answered(mia.channel.openChannel())
  return { ...world, ...mia }
}

// With no match bound the social pauses hold: three first tries, four of 15 seconds while the
// counter goes from 3 to 6, then 60. The eighth try falls at about 128.5 seconds and the ninth at
// about 188.5, so 150 seconds see exactly eight.
test('the line comes back by itself, first soon, then ever more calmly', async () => {
  const { road, channel, events } = await connected()
  const tries: number[] = []
  channel.on(({ type, state }) => {
    if (type === 'state' && state === 'connecting') tries.push(Date.now())
  })
  const start = Date.now()
  road.meet({ gone: true })
  await vi.advanceTimersByTimeAsync(150_000)
  // Rounds to half seconds, which swallows the short time a try takes to fail; the first pause
  // counts from the break itself.
  const pauses = tries.map((at, i) => Math.round((at - (tries[i - 1] ?? start)) / 500) / 2)
  expect(pauses).toEqual([1, 2.5, 5, 15, 15, 15, 15, 60].map(seconds => expect.closeTo(seconds, 0)))
  road.meet({ gone: false })
  await vi.advanceTimersByTimeAsync(61_000)
  expect(events.at(-1)).toEqual({ type: 'channel-ready' })
  // A failure empties the epoch, so a full one proves that a new greeting came.
  expect([channel.state, channel.epoch.length]).toEqual(['connected', 36])
})

test('frames carry the name of the line and their number', async () => {
  const { channel, native } = await connected()
  const sent: string[] = []
  // push returns the new length, so this both keeps the frame and reports it as taken; seq rises
  // only for frames that were taken.
  native.send = (_id, _epoch, frame) => sent.push(frame) > 0
  channel.enqueue({ type: 'social-presence', visible: true })
  channel.enqueue({ type: 'social-presence', visible: false })
  expect(sent.map(text => JSON.parse(text))).toEqual([
    { type: 'social-presence', visible: true, epoch: channel.epoch, seq: 1 },
    { type: 'social-presence', visible: false, epoch: channel.epoch, seq: 2 },
  ])
})

test('a phone that is busy gets the same frame again; after a while the line is given up', async () => {
  const { channel, native, events } = await connected()
  native.send = vi.fn(() => false)
  channel.enqueue({ type: 'social-presence', visible: true })
  // With the first frame refused by the phone, these pile up behind it until the outbox takes no
  // more.
  for (let i = 0; i < 64; i++) channel.enqueue({ type: 'more' })
  expect(channel.enqueue({ type: 'too much' })).toBe(false)
  // Long enough for the outbox to give up, but short of the retry one second after that, whose
  // "connecting" would then be the last event.
  await vi.advanceTimersByTimeAsync(1_600)
  expect(events.at(-1)).toEqual({ type: 'error', code: 'SOCKET_BACKPRESSURE' })
})

test('whoever opens the line hears when the phone refuses', async () => {
  const { channel, native } = await connected()
  // While there is an epoch, openChannel() resolves at once and never asks the phone.
  channel.close()
  native.connect = () => false
  await expect(channel.openChannel()).rejects.toThrow('SOCKET_UNAVAILABLE')
})

// The last reason has no entry in CLOSED and so falls back to AUTH_INVALID.
test.each([
  ['REPLACED', 'SESSION_REPLACED'],
  ['SLOW_CLIENT', 'SERVER_LIMIT'],
  ['SESSION_ENDED', 'AUTH_INVALID'],
])('closed by the server: %s', async (reason, code) => {
  const { channel, events } = await connected()
  channel.receive({ type: 'disconnected', code: 1008, reason })
  expect(events.at(-1)).toEqual({ type: 'error', code })
  // Twice the longest pause: a retry still pending would have left idle by now.
  await vi.advanceTimersByTimeAsync(120_000)
  expect(channel.state).toBe('idle')
})

test('a server with other rules is good for friends, but not for matches', async () => {
  const { phone, server } = testPhones()
  Object.assign(server, { ruleVersion: 'b'.repeat(64) })
  const { channel, signIn } = phone('mia')
  await signIn()
  channel.socialOnly = true
  await answered(channel.openChannel())
  // The greeting left the server's rules behind, and connect() compares them before it changes
  // anything, so the line stays as it was.
  expect(() => channel.connect('m')).toThrow('UPDATE_REQUIRED')
  channel.close(false)
  channel.socialOnly = false
  // The greeting is refused with UPDATE_REQUIRED, but close() answers the waiter first, with its
  // own code.
  await expect(answered(channel.openChannel())).rejects.toThrow('SAVE_CHANNEL_CLOSED')
})

// The seed counts by its mere presence, even as null; an empty list of hands counts because it is
// truthy.
test.each([
  ['the seed', { seed: null }],
  ['other hands', { hands: [] }],
  ['the deck', { deck: [1] }],
])('a match that shows %s ends at once', async (_what, state) => {
  const { channel, events } = await connected()
  const { RULE_VERSION: ruleVersion } = await import('./rule-version')
  channel.connect('m')
  const event = { type: 'snapshot', matchId: 'm', connectionEpoch: channel.epoch, ruleVersion, seat: 0 }
  channel.receive({ ...event, state: { ok: 1 }, status: 'active' })
  expect(channel.state).toBe('active')
  // A snapshot from an earlier line is dropped before anybody looks at its state, so it can't end
  // the match.
  channel.receive({ ...event, connectionEpoch: 'old', state })
  expect(channel.state).toBe('active')
  channel.receive({ ...event, state })
  expect(events.at(-1)).toEqual({ type: 'error', code: 'INVALID_SERVER_STATE' })
})

test('of what flows only the newest is sent, and nothing else may hurry', async () => {
  const { channel, native } = await connected()
  const { RULE_VERSION: ruleVersion } = await import('./rule-version')
  channel.connect('m')
  const event = { type: 'snapshot', matchId: 'm', connectionEpoch: channel.epoch, ruleVersion, seat: 0 }
  // input() refuses everything until a snapshot has made the state active.
  channel.receive({ ...event, state: { ok: 1 }, status: 'active' })
  const sent: unknown[] = []
  native.send = (_id, _epoch, frame) => sent.push(JSON.parse(frame).action) > 0
  const move = (x: number) => channel.input({ kind: 'move', x })
  // Move 1 goes out at once, 2 waits and is replaced by 3, yet all three report true; the tap is
  // refused in the meantime.
  expect([move(1), move(2), move(3), channel.input({ kind: 'tap' })]).toEqual([true, true, true, false])
  await vi.advanceTimersByTimeAsync(60)
  expect(sent).toEqual([
    { kind: 'move', x: 1 },
    { kind: 'move', x: 3 },
  ])
})

test('leaving a match that nobody ends fails, and the match stays bound', async () => {
  const { channel, native } = await connected()
  // Swallows the leave frame, so no result comes and only the five-second timer can answer.
  native.send = () => true
  channel.connect('m')
  await expect(answered(channel.leave())).rejects.toThrow('MATCH_LEAVE_TIMEOUT')
  expect(channel.matchId).toBe('m')
})

test('nobody is held in a match that the server has forgotten', async () => {
  const { channel, events } = await connected()
  channel.connect('m')
  await vi.advanceTimersByTimeAsync(1000)
  expect(events.slice(-2)).toMatchObject([
    { type: 'result', matchId: 'm', result: { aborted: true, reason: 'server_restart' } },
    { type: 'match-ended' },
  ])
  expect(channel.matchId).toBe('')
  // With no match bound any more, this late error is swallowed and adds no event.
  channel.receive({ type: 'error', code: 'MATCH_ENDED' })
  expect(events.at(-1)).toEqual({ type: 'match-ended' })
})

test('after a match friends stay within reach, though the server gets other rules', async () => {
  const { channel, road, server } = await connected()
  channel.connect('m')
  // Time for the match to be found missing and finished, which turns socialOnly back on; without
  // that the new rules would end the line.
  await vi.advanceTimersByTimeAsync(1000)
  Object.assign(server, { ruleVersion: 'b'.repeat(64) })
  road.meet({ gone: true })
  road.meet({ gone: false })
  await vi.advanceTimersByTimeAsync(2000)
  expect(channel.state).toBe('connected')
})

test('how a match ended is asked until there is an answer', async () => {
  const { channel, events, identity } = await connected()
  // Fails only the next request, and without a 404 status, so the match isn't taken for forgotten.
  // The second question comes six seconds later and reaches the server.
  vi.spyOn(identity, 'request').mockRejectedValueOnce(new Error('CONNECTION_FAILED'))
  channel.connect('m')
  await vi.advanceTimersByTimeAsync(1000)
  expect(events.at(-1)).toEqual({ type: 'error', code: 'RESULT_UNAVAILABLE' })
  await vi.advanceTimersByTimeAsync(7000)
  expect(events.at(-1)).toEqual({ type: 'match-ended' })
})
