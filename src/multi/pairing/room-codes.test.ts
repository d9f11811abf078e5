/*
 * Checks which invitations are taken, which are refused and with what word, and which square of
 * the camera's picture is searched. A single sound invitation serves as the base, and the cases
 * change parts of it, so that a refusal points to the change. The clock stands still because an
 * expiry is judged against the present.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { cropOf } from './crop'
import { readRoom, scannedRoom, shortRoom } from './room-codes'

const NOW = 1_800_000_000_000
beforeAll(() => void vi.setSystemTime(NOW))
afterAll(() => void vi.useRealTimers())

const ROOM = {
  protocol: 7,
  roomId: `${'A_-b'.repeat(5)}cd`,
  host: '192.168.178.20',
  port: 1024,
  fingerprint: '09af'.repeat(16),
  token: 'x'.repeat(43),
  expiresAt: NOW + 60_000,
}
const text = (changes: object = {}) => JSON.stringify({ ...ROOM, ...changes })
/**
 * 1024 is 28 · 36 + 16, so the port reads `sg` in base 36. A case below swaps it for `1ekg`, which
 * is 65536 and one too high.
 */
const short = shortRoom(text())!

test('an invitation reads the same in its long and its short form, without what others have added', () => {
  expect(readRoom(text({ more: '<b>' }))).toEqual(ROOM)
  expect(readRoom(short)).toEqual(ROOM)
  expect(short).toContain('|sg|')
  expect(short.length).toBeLessThanOrEqual(144)
})

test.each(['10.0.0.1', '127.0.0.1', '172.31.255.1', '169.254.10.20'])('%s is nearby', host => {
  expect(readRoom(text({ host }))).not.toBe(null)
})

test.each([
  { host: '172.32.0.1' },
  { host: '100.64.0.1' },
  { host: '192.169.0.1' },
  { host: '10.0.0.256' },
  { host: '10.0.0.1.evil.example' },
  { port: 1023 },
  { port: 65_536 },
  { fingerprint: 'AF'.repeat(32) },
  { token: 'short' },
  { roomId: '<img src=x onerror=1>--' },
  { expiresAt: 0 },
  { expiresAt: 1e300 },
  { more: 'x'.repeat(2048) },
])('nobody is led to %o', changes => {
  expect(readRoom(text(changes))).toBe(null)
})

test.each([
  [text(), undefined],
  [text({ expiresAt: NOW }), 'expired'],
  ['P8|anything', 'update_required'],
  [text({ protocol: 6 }), 'update_required'],
  ['5', 'update_required'],
  [short.replace('|sg|', '|1ekg|'), 'invalid'],
  ['P7|half', 'invalid'],
  ['null', 'invalid'],
  ['PETVISIT.AAAA', 'invalid'],
])('the camera finds %s', (found, error) => {
  const outcome = scannedRoom(found)
  expect(outcome.ok ? undefined : outcome.error).toBe(error)
})

test('the camera searches a square in the middle, as large as it needs', () => {
  // The side is 80 % of the height: 0.8 · 720 = 576. The whole picture is fitted into the view by
  // 360 / 1280, so the square is shown 576 · 0.28125 = 162 wide.
  expect(cropOf(1280, 720, 360, 300)).toEqual({
    source: { x: 352, y: 72, side: 576 },
    shown: { x: 99, y: 69, side: 162 },
    canvas: 576,
  })
  expect(cropOf(3840, 2160, 360, 300)).toMatchObject({ source: { side: 1728 }, canvas: 1024 })
  expect(cropOf(0, 720, 360, 300)).toBe(null)
})
