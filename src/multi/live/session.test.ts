/*
 * Drives LiveSession with a mocked radio or relay and a fixed clock, and checks what it answers,
 * which events it emits and what goes over the line. phone() builds the session with its recorder,
 * and letter() writes messages of the host with a matching check value. The tests of receiving
 * therefore use a guest, because a session refuses messages of its own role. told() empties the
 * record, so each expectation sees just the events since the last call.
 */
import { expect, test, vi } from 'vitest'
import { envelopeHash, LiveSession } from './session'
import type { LiveSessionEvent } from './types'

const NONCE = 'n'

/** A phone in a session; what it sends lands in `sent`, as text. */
function phone(role: 'host' | 'guest' | '' = 'host') {
  // push() gives the new length, so the comparison yields exactly true, the one answer that send()
  // takes as success.
  const sent: string[] = []
  const nearby = {
    send: vi.fn((text: string): unknown => sent.push(text) > 0),
    status: vi.fn((): unknown => undefined),
    poll: vi.fn((): unknown => undefined),
    close: vi.fn(),
  }
  const session = new LiveSession({ now: () => 5, randomHex: bytes => 'ab'.repeat(bytes), nearby })
  const events: LiveSessionEvent[] = []
  // Without a role, id and nonce stay empty too, as in a session that has no match.
  Object.assign(session, { role, sessionId: role && 's', nonce: role && NONCE })
  // Comes before the listener is added, so the events of connecting aren't in the record.
  if (role) session.markConnected(role)
  session.on(event => events.push(event))
  const told = () => events.splice(0).map(({ type }) => type)
  return { session, sent, nearby, events, told }
}

/** A message of the host with this number, as it comes over the line. */
function letter(seq: number, type = 'game-input', more: object = {}, nonce = NONCE): string {
  // `more` is mixed in before the check value is computed, so a changed member is refused for
  // itself and not for a wrong mac.
  const body = { v: 1, sid: 's', seq, role: 'host', type, payload: { seq }, at: 1, ...more }
  return JSON.stringify({ ...body, mac: envelopeHash({ nonce, body }) })
}

test('the check value counts UTF-16 units', () => {
  // Fixed values, because both phones must compute the same. What is hashed is the JSON text, so
  // 'abc' goes in with its quotes.
  expect([1, 'abc', 'ä', {}].map(envelopeHash)).toEqual(['340ca71c', 'b6413aeb', 'ea5d25e3', '5465b825'])
})

test('messages carry rising numbers, and a refused one gives its number back', () => {
  const { session, sent, nearby, told } = phone()
  session.send('a')
  // The text 'true' is not true, so 'b' counts as not sent. This answer also bypasses the
  // recorder, which is why `sent` holds only 'a' and 'd'.
  nearby.send.mockReturnValueOnce('true')
  expect([session.send('b'), session.status, session.error]).toEqual([false, 'disconnected', 'send_failed'])
  expect(told()).toEqual(['sent', 'status', 'transport-error'])
  // While disconnected, send() stops at once: no event and no number used.
  expect([session.send('c'), told()]).toEqual([false, []])
  session.markConnected()
  session.send('d')
  expect(sent.map(text => JSON.parse(text)).map(({ seq, type }) => [seq, type])).toEqual([
    [1, 'a'],
    [2, 'd'],
  ])
  // The order matters, since the check value is taken over the JSON text.
  expect(Object.keys(JSON.parse(sent[0]))).toEqual('v sid seq role type payload at mac'.split(' '))
})

// Each row breaks one rule. With the members reversed, content and mac are unchanged, yet the text
// that is hashed differs.
test.each<[what: string, raw: unknown]>([
  ['no number', letter(0)],
  ['half a number', letter(1.5)],
  ['too large a number', letter(2 ** 53)],
  ['a long kind', letter(1, 'x'.repeat(65))],
  ['another session', letter(1, 'a', { sid: 't' })],
  ['the own role', letter(1, 'a', { role: 'guest' })],
  ['another nonce', letter(1, 'a', {}, 'm')],
  [
    'another order of members',
    JSON.stringify(Object.fromEntries(Object.entries(JSON.parse(letter(1))).reverse())),
  ],
  [
    'thousands of brackets',
    letter(1).replace('"payload":{"seq":1}', `"payload":${'['.repeat(5000)}${']'.repeat(5000)}`),
  ],
  ['no envelope', '[1'],
  ['nothing', 'null'],
])('a message with %s is refused without a word', (_what, raw) => {
  const { session, told } = phone('guest')
  expect([session.receive(raw), told()]).toEqual([false, []])
  // Number 1 is still free after the refusal, and 64 characters are the longest kind allowed.
  expect(session.receive(letter(1, 'x'.repeat(64)))).toBe(true)
})

/** The numbers that reach the match, of messages that come in this order. */
function arrivals(orderedRelay: boolean, ...letters: string[]): unknown {
  // The answers and the deliveries are kept apart: true may also mean that a message is only
  // waiting.
  const { session, events } = phone('guest')
  const answers = letters.map(text => session.receive(text, { orderedRelay }))
  return [answers, events.flatMap(event => (event.type === 'message' ? event.body.seq : []))]
}

test('on the radio a message waits for those before it, and a snapshot for none', () => {
  // 3 waits, and so does its repetition in the same place; 2 then releases it, and the second 2 is
  // behind its turn.
  expect(arrivals(false, letter(1), letter(3), letter(3), letter(2), letter(2))).toEqual([
    [true, true, true, true, false],
    [1, 2, 3],
  ])
  // With 1 expected, 1 + 64 = 65 is the last number that is kept.
  expect(arrivals(false, letter(65), letter(66))).toEqual([[true, false], []])
  // Snapshot 3 skips the gap and makes 4 the next number, so the waiting 4 follows at once and 2
  // is too old.
  expect(arrivals(false, letter(4), letter(3, 'game-snapshot'), letter(2))).toEqual([
    [true, true, false],
    [3, 4],
  ])
})

test('over a relay nobody waits for what was lost', () => {
  // 4 is taken directly and 5 is expected next, so the late 2 and the repeated 4 are both refused.
  expect(arrivals(true, letter(1), letter(4), letter(2), letter(4))).toEqual([
    [true, true, false, false],
    [1, 4],
  ])
})

test('an old message is refused long after it was forgotten', () => {
  const { session } = phone('guest')
  // The 513th entry passes the limit of 512 and cuts the set to the latest 256, 258 to 513.
  // Message 1 is still refused, because 514 is expected.
  for (let seq = 1; seq <= 513; seq++) session.receive(letter(seq))
  expect([session.seen.size, session.receive(letter(1))]).toEqual([256, false])
})

test('the phone app tells how its radio is', () => {
  const { session, told, nearby } = phone()
  // Passes one record through poll() and returns the state after it with the new events.
  const apply = (record: object) => {
    nearby.status.mockReturnValueOnce(record)
    session.poll()
    return [session.status, session.error, ...told()]
  }
  session.reset(false)
  told()
  expect(apply({ state: 'bluetooth-discovering', error: 'x' })).toEqual([
    'bluetooth-discovering',
    '',
    'status',
  ])
  expect(apply({ state: 'connected', connected: true })).toEqual(['connected', '', 'connected', 'status'])
  expect(apply({ state: 'connected', connected: true })).toEqual(['connected', ''])
  // A new transport changes the signature, so listeners hear of it although the line was connected
  // already.
  expect(apply({ state: 'connected', connected: true, transport: 'bluetooth' })).toEqual([
    'connected',
    '',
    'status',
  ])
  expect(apply({ state: 'error', error: 'peer_lost' })).toEqual([
    'error',
    'peer_lost',
    'status',
    'transport-error',
  ])
  // A plain end without role or session is idle and leaves the earlier error standing.
  expect(apply({ state: 'disconnected' })[1]).toBe('peer_lost')
  // This reset asks the radio to close, so the 'closed' that follows is no fault. The earlier
  // reset(false) didn't call close(), hence one call.
  session.reset()
  told()
  expect([...apply({ state: 'closed' }), nearby.close.mock.calls.length]).toEqual([
    'disconnected',
    '',
    'status',
    1,
  ])
})

test('what the radio has brought is read, and unreadable news end the session once', () => {
  const { session, nearby, told } = phone('guest')
  // A list may mix texts and objects already parsed; receive() takes both.
  nearby.poll.mockReturnValueOnce([letter(1), JSON.parse(letter(2))])
  session.poll()
  expect(told()).toEqual(['message', 'message'])
  // Both polls fail and report the status, but the same transport error is told only once per
  // session.
  nearby.poll.mockImplementation(() => JSON.parse('{'))
  session.poll()
  session.poll()
  expect([session.status, session.error, ...told()]).toEqual([
    ...['error', 'native_poll_invalid', 'status', 'transport-error', 'status'],
  ])
})

test('a match over the internet takes the line over and gives it back', () => {
  const { session, nearby, told } = phone('')
  const relay = {
    wireSend: vi.fn(() => true),
    status: vi.fn((): { connected: true } | null => ({ connected: true })),
  }
  // The first status comes from the reset inside bindRelay(), the other two events from
  // connecting.
  session.bindRelay({ role: 'guest', sessionId: 's', nonce: NONCE, expires: 9 }, relay)
  expect(told()).toEqual(['status', 'connected', 'status'])
  session.send('a')
  expect([relay.wireSend.mock.calls.length, nearby.send.mock.calls.length]).toEqual([1, 0])
  told()
  // A cut relay changes the status without an event; the next poll finds it connected again.
  relay.status.mockReturnValueOnce(null)
  session.poll()
  expect([session.status, told()]).toEqual(['disconnected', []])
  session.poll()
  expect([session.status, nearby.poll.mock.calls.length]).toEqual(['connected', 0])
  // Giving the line back clears the identity but doesn't close the radio.
  session.releaseRelay()
  expect([session.role, session.sessionId, nearby.close.mock.calls.length]).toEqual(['', '', 0])
})
