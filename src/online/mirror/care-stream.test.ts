/*
 * Plays the server for a CareTransport: say() delivers an event, and frames holds what the line
 * has sent. begin() goes through the whole start, from the greeting to the active-start event,
 * because deeds wait until then. The tests then follow the order of events, the fate of single
 * deeds, and what ends the line as a whole. Time limits are reached by moving the timers on.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { CARE_RULE_VERSION } from '../rule-version'
import { activeCare, CareTransport } from './care-stream'
import { care, careLine } from './test-care'

let phone: ReturnType<typeof careLine>
let stream: CareTransport
const seen: number[] = []
const failed = vi.fn()

beforeEach(() => {
  // activeCare outlives a test, so a line left open is ended here. That may call `failed` once
  // more, which is why the mock is cleared afterwards.
  activeCare?.fail(new Error('the last test is over'))
  phone = careLine()
  seen.length = 0
  failed.mockClear()
  stream = new CareTransport(phone.identity, {
    onEvent: ({ revision }) => void seen.push(revision),
    onError: error => failed(error.message),
  })
})

async function begin(): Promise<void> {
  // Not awaited yet: open() is fulfilled by the care-opened event two lines further down.
  const opened = stream.open()
  await phone.greet()
  await phone.say('care-opened', { value: care(1) })
  expect(await opened).toMatchObject({ revision: 1 })
  // Has to come before active-start, which otherwise ends the line with CARE_UNEXPECTED_START.
  stream.ready()
  await phone.say('care-event', { value: care(2, { event: { action: 'active-start' } }) })
}

const deed = (requestId: string) => ({
  requestId,
  expectedRevision: 2,
  ruleVersion: CARE_RULE_VERSION,
  petId: 'a',
  input: { feed: 'apple' },
})

test('what happens is seen in its order, and waits while the player looks at what came of a deed', async () => {
  await begin()
  const done = stream.command(deed('d1'))
  // The same request id gives the same promise, and the frames below show one care-command.
  expect(stream.command(deed('d1'))).toBe(done)
  // A confirmation that fits no open deed is skipped, so revision 9 appears nowhere.
  await phone.say('care-confirmed', { requestId: 'unknown', value: care(9) })
  await phone.say('care-confirmed', { requestId: 'd1', value: care(3) })
  await phone.say('care-event', { value: care(4) })
  // Revision 3 went to whoever sent the deed, not to onEvent. Revision 4 has arrived but waits
  // until d1 has been presented.
  expect([(await done).revision, seen]).toEqual([3, [2]])
  stream.presented('d1')
  await vi.advanceTimersByTimeAsync(10)
  expect(seen).toEqual([2, 4])
  expect(phone.frames.map(({ type, seq }) => `${type} ${seq}`)).toEqual([
    ...['care-open 1', 'care-ready 2', 'care-command 3'],
  ])
  const hidden = stream.visibility(false)
  await vi.advanceTimersByTimeAsync(10)
  // The visibility frame was the fourth one out; the answer must repeat its number and its value.
  await phone.say('care-visible', { seq: 4, visible: false })
  await hidden
  const closed = stream.close()
  await phone.say('care-closed', { code: 'CLOSED' })
  await closed
  expect([stream.active, activeCare, failed.mock.calls]).toEqual([false, null, []])
})

test('a deed that was refused ends; one that nobody answers may have been done', async () => {
  await begin()
  // Four deeds fill the line, so a fifth is refused at once.
  const deeds = ['a', 'b', 'c', 'd'].map(id => stream.command(deed(id)))
  await expect(stream.command(deed('e'))).rejects.toThrow('CARE_PENDING')
  await phone.say('care-rejected', { requestId: 'a', code: 'PET_SLEEPING' })
  await expect(deeds[0]).rejects.toThrow('PET_SLEEPING')
  await phone.say('care-rejected', { requestId: 'b', code: 'CARE_STREAM_FAILED' })
  await expect(deeds[1]).rejects.toMatchObject({ transportUncertain: true })
  // This is the time limit for an answer. It ends the deeds that are left, but not the line.
  await vi.advanceTimersByTimeAsync(15_000)
  await expect(deeds[2]).rejects.toThrow('REQUEST_TIMEOUT')
})

// Each row has a name, what happens after the greeting, and the code expected. The steps are
// functions because `phone` is made anew before each test. In the row with older news, revision 4
// is offered as the current state for a replay of 5, which can't be.
test.each<[string, () => Promise<void>, string]>([
  [
    'a start that nobody asked for',
    () => phone.say('care-event', { value: care(2, { event: { action: 'active-start' } }) }),
    'CARE_UNEXPECTED_START',
  ],
  [
    'news without pets',
    () => phone.say('care-event', { value: { revision: 3 } }),
    'CARE_CONFIRMATION_REQUIRED',
  ],
  [
    'older news in place of newer',
    () => phone.say('care-event', { value: care(5, { replayed: true }), superseded: true, current: care(4) }),
    'CARE_REPLAY_REVISION',
  ],
  ['a broken line', () => phone.say('disconnected'), 'CONNECTION_LOST'],
  [
    'other rules',
    () => phone.say('care-opened', { value: { ...care(1), rule_version: 'x' } }),
    'UPDATE_REQUIRED',
  ],
  [
    'another profile',
    async () => {
      // Raises the epoch behind the line's back, as a change of profile would; the line is bound
      // to the old one.
      phone.profile.epoch++
      phone.identity.sync()
      await phone.say('care-event', { value: care(2) })
    },
    'PROFILE_CHANGED',
  ],
  ['silence', async () => void (await vi.advanceTimersByTimeAsync(15_000)), 'CARE_CONNECT_TIMEOUT'],
])('%s ends the line once, and tells why', async (_what, happen, code) => {
  const opened = stream.open()
  // open() returns a promise of its own, and its rejection would otherwise count as unhandled.
  opened.catch(() => {})
  await phone.greet()
  await happen()
  // One call to onError, even where several events would each end the line.
  expect([failed.mock.calls, stream.active, activeCare]).toEqual([[[code]], false, null])
})

test('a second line replaces the first', async () => {
  await begin()
  const other = new CareTransport(phone.identity)
  // open() takes the place of the other line before it first waits, so the result can be checked
  // right away.
  void other.open()
  expect([failed.mock.calls, activeCare]).toEqual([[['CARE_SESSION_REPLACED']], other])
})
