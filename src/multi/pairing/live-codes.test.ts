/*
 * Checks that what writeLiveCode writes is read back by parseDetailed, and that altered codes are
 * refused with the right error. The time is passed in, so the results don't depend on the clock.
 */
import { expect, test } from 'vitest'
import { qrEncode } from '../../shell/qr'
import { envelopeHash } from '../live/session'
import { toBase64url } from './base64url'
import { parseDetailed, writeLiveCode } from './live-codes'

const NOW = 1_800_000_000_000
const SESSION = { sessionId: '0123456789ab'.repeat(2), nonce: 'f0'.repeat(16), expires: NOW + 600_000 }
/**
 * The alias has 14 characters, two more than a code carries; the first test expects it cut to 12.
 */
const RADIO = { bluetoothAlias: '0a1b2c3d4e5f77', bluetoothPsm: 200 }
const code = writeLiveCode(SESSION, RADIO)

/** A code whose check value is right, whatever it says. */
function forged(changes: object, check?: string): string {
  // The changes come last and replace the valid fields, so each case differs from a good code in
  // just what it names.
  const payload = {
    v: 4,
    s: SESSION.sessionId,
    n: SESSION.nonce,
    e: SESSION.expires,
    a: '',
    c: 'p6',
    ...changes,
  }
  // The check value is computed after the changes, so a refusal comes from the rule under test; a
  // given one stands in for a damaged code.
  const text = JSON.stringify({ ...payload, h: check ?? envelopeHash(payload) })
  return `PETLIVE1.${toBase64url(new TextEncoder().encode(text))}`
}

test('a guest learns from the code where the host is, and the longest one fits into a picture', () => {
  expect(parseDetailed(` ${code}\n`, NOW)).toEqual({
    ok: true,
    value: {
      v: 4,
      sid: SESSION.sessionId,
      nonce: SESSION.nonce,
      exp: SESSION.expires,
      bluetoothAlias: '0a1b2c3d4e5f',
      l2capPsm: 200,
      capability: 'p6',
    },
  })
  expect(code).toHaveLength(204)
  expect(qrEncode(code, 'M')).not.toBe(null)
})

test('a radio without a name or with an unknown channel is left out', () => {
  expect(parseDetailed(writeLiveCode(SESSION, { bluetoothPsm: 300 }), NOW)).toMatchObject({
    value: { bluetoothAlias: '', l2capPsm: 0 },
  })
})

// Also fixes the order of the checks: version 5 with an empty check value asks for an update
// rather than being called invalid.
test.each([
  ['no code', 'PETVISIT.AAAA', 'invalid_code'],
  ['damaged', `${code.slice(0, 40)}!${code.slice(41)}`, 'invalid_code'],
  ['null', 'PETLIVE1.bnVsbA', 'invalid_code'],
  ['a number', 'PETLIVE1.NQ', 'update_required'],
  ['of a newer game', forged({ v: 5 }, ''), 'update_required'],
  ['of another radio', forged({ c: 'p7' }), 'update_required'],
  ['changed on the way', forged({ s: 'f'.repeat(24) }, envelopeHash({})), 'invalid_code'],
  ['too old', forged({ e: NOW - 1 }), 'expired'],
  ['with a short name', forged({ a: '0a1b2c3d4e5' }), 'invalid_code'],
  ['with a name in capitals', forged({ a: '0A1B2C3D4E5F' }), 'invalid_code'],
  ['on channel 127', forged({ p: 127 }), 'invalid_code'],
  ['on half a channel', forged({ p: 200.5 }), 'invalid_code'],
])('a code that is %s is refused', (_what, text, error) => {
  expect(parseDetailed(text, NOW)).toEqual({ ok: false, error })
})
