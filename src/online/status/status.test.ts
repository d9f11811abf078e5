/*
 * Checks how a status document is parsed and which view, poll and cadence ServerStatus makes of
 * it. Small builders make a valid document relative to one fixed moment, and tests override single
 * fields. Before each test the clock, the browser globals and the ServerStatus are made anew, so
 * nothing carries over.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { parseStatus } from './document'
import { ServerStatus } from './server-status'

const NOW = Date.UTC(2026, 0, 5, 12)
/**
 * Minutes may be negative: at(-60) is 2026-01-05T11:00:00Z. The zero milliseconds are cut off
 * because a date with a fraction is refused.
 */
const at = (minutes: number) => new Date(NOW + minutes * 60_000).toISOString().replace('.000', '')

const window_ = (from: number, to: number) => ({
  id: 'a'.repeat(32),
  announcedAt: at(-60),
  startsAt: at(from),
  endsAt: at(to),
  purpose: 'update',
})
/**
 * Began 90 minutes before NOW, so the argument must lie above -90 for the end to follow the start.
 */
const ended = (minutes: number) => ({
  startedAt: at(-90),
  endedAt: at(minutes),
  reason: 'planned',
  overrun: false,
})

/**
 * Spread last, so a given field replaces the default, and an unknown one makes a document with one
 * key too many.
 */
const document_ = (more: object = {}) => ({
  schema: 1,
  productId: 'zibbo',
  generatedAt: at(0),
  state: 'open',
  reason: null,
  window: null,
  lastMaintenance: null,
  ...more,
})

const reading = (more: object = {}) => ({
  ok: true,
  status: 200,
  body: JSON.stringify(document_(more)),
  serverDate: NOW,
})

let status: ServerStatus

beforeEach(() => {
  vi.useFakeTimers({ now: NOW - 1 })
  vi.advanceTimersByTime(1)
  // A fresh object each time, so the native bridge one test puts here is gone in the next.
  vi.stubGlobal('window', {})
  vi.stubGlobal('navigator', { onLine: true })
  vi.stubGlobal('document', { hidden: false, querySelector: () => null, addEventListener() {} })
  vi.stubGlobal('addEventListener', () => {})
  vi.stubGlobal('dispatchEvent', () => {})
  status = new ServerStatus()
  status.autoAllowed = () => true
})

test.each([
  ['one key more', { more: 1 }],
  ['another product', { productId: 'other' }],
  ['a fraction of a second', { generatedAt: '2026-01-05T12:00:00.5Z' }],
  ['a list for a time', { generatedAt: [at(0)] }],
  ['a thirteenth month', { generatedAt: '2026-13-05T12:00:00Z' }],
  ['repairs that end as they begin', { window: window_(5, 5) }],
  ['repairs without a reason', { lastMaintenance: { ...ended(-5), reason: null } }],
])('a document is refused for %s', (_why, more) => {
  expect(parseStatus(JSON.stringify(document_(more)))).toBe(null)
})

test('a document may be 2048 characters long, and no longer', () => {
  const text = JSON.stringify(document_())
  // JSON allows trailing spaces, so the padding changes nothing but the length.
  expect(parseStatus(text.padEnd(2048))).toMatchObject({ state: 'open', generatedAt: NOW })
  expect(parseStatus(text.padEnd(2049))).toBe(null)
})

// The state outweighs the window: maintenance shows even though its window ended 40 minutes ago.
// An end 9 minutes ago still shows, one 10 minutes ago no longer.
test.each([
  ['online', {}],
  ['announced', { window: window_(20, 40) }],
  ['online', { window: window_(-5, 40) }],
  ['maintenance', { state: 'maintenance', window: window_(-50, -40) }],
  ['down', { state: 'down' }],
  ['ended', { lastMaintenance: ended(-9) }],
  ['online', { lastMaintenance: ended(-10) }],
])('the light shows %s', (view, more) => {
  status.accept(reading(more))
  expect(status.view).toBe(view)
})

test('without an answer the light is grey; a server in trouble is red', () => {
  for (const [http, view] of [
    [404, 'unknown'],
    [503, 'down'],
    [0, 'unknown'],
  ] as const) {
    status.accept({ ok: false, status: http, body: '' })
    expect(status.view).toBe(view)
  }
})

test('old news are no news', () => {
  status.accept(reading())
  vi.advanceTimersByTime(181_000)
  status.refresh()
  expect(status.view).toBe('unknown')
  status.autoAllowed = () => false
  status.refresh()
  expect(status.view).toBe('manual')
})

test('a failure online turns the light red for two minutes', () => {
  status.accept(reading())
  status.serviceError('AUTH_INVALID')
  expect(status.view).toBe('online')
  status.serviceError('SOCKET_TIMEOUT')
  expect(status.view).toBe('down')
  // The document is 121 seconds old by now, still young enough to count, so the light returns to
  // it without a new answer.
  vi.advanceTimersByTime(121_000)
  status.refresh()
  expect(status.view).toBe('online')
})

test('an app that does not trust the page yet is asked again, every second', () => {
  let calls = 0
  // This state belongs to the fetch; the state of the server is inside the body.
  const answer = { ...reading(), state: 'done' }
  // Refuses calls 1 to 3 and takes the fourth. Asked at 0, 1, 2 and 3 seconds, that fits into 3.3
  // seconds.
  window.PetServerStatusNative = { fetch: () => ++calls > 3, poll: () => JSON.stringify(answer) }
  status.poll()
  vi.advanceTimersByTime(3_300)
  expect([calls, status.view]).toEqual([4, 'online'])
})

test('nobody is asked while nobody has agreed, but for the player', () => {
  const fetch = vi.fn(() => true)
  window.PetServerStatusNative = { fetch, poll: () => '{"state":"running"}' }
  status.autoAllowed = () => false
  status.poll()
  expect([fetch.mock.calls.length, status.view]).toEqual([0, 'manual'])
  status.poll(true)
  vi.advanceTimersByTime(15_500)
  expect([fetch.mock.calls.length, status.view]).toEqual([1, 'unknown'])
})

test('the phone looks more often when repairs are near', () => {
  const range = (more: object) => {
    status.accept(reading(more))
    return status.cadence()
  }
  // Bounds in milliseconds, a fifth either way around 120, 60 and 30 seconds.
  for (const [more, low, high] of [
    [{}, 96_000, 144_000],
    [{ window: window_(20, 40) }, 48_000, 72_000],
    [{ state: 'maintenance' }, 24_000, 36_000],
  ] as const) {
    expect(range(more)).toBeGreaterThanOrEqual(low)
    expect(range(more)).toBeLessThanOrEqual(high)
  }
})
