/*
 * Puts a faked `PetBridge` on `window` and checks what `releaseIdentityV1` makes of its answer:
 * one good report passes, and each variation that breaks a rule must end in the same unverified
 * identity.
 */
import { expect, test, vi } from 'vitest'
import { releaseIdentityV1 } from './release'

const GOOD = {
  schema: 1,
  ok: true,
  packageName: 'studio.vortel.zibbo',
  applicationLabel: 'Zibbo',
  versionName: '0.6.3',
  versionCode: 63,
}

const identity = (answer: unknown) => {
  vi.stubGlobal('window', { PetBridge: { getReleaseIdentityV1: () => answer } })
  return releaseIdentityV1()
}

test('only a whole report of a known edition names a version', () => {
  expect(identity(JSON.stringify(GOOD))).toMatchObject({
    verified: true,
    line: 'live',
    display: 'Zibbo 0.6.3',
  })
  expect(identity(JSON.stringify({ ...GOOD, versionName: '1.2' })).verified).toBe(true)
  // Each change breaks one rule. `undefined` drops the key from the JSON, `toString` is a name
  // that plain objects inherit, and 31 zeros make a version of 33 characters, one too many.
  const wrong: object[] = [
    { extra: '' },
    { ok: false },
    { ok: undefined },
    { applicationLabel: 'zibbo' },
    { packageName: 'toString' },
    { versionName: '1.2.3.4' },
    { versionName: `1.${'0'.repeat(31)}` },
    { versionName: '1.2 ' },
    { versionCode: 0 },
    { versionCode: 1.5 },
    { versionCode: 2 ** 53 },
    { versionCode: '63' },
  ]
  // `GOOD` itself fails here because the answer must be text.
  const answers = [
    ...wrong.map(change => JSON.stringify({ ...GOOD, ...change })),
    '{',
    'null',
    '[]',
    GOOD,
    null,
  ]
  for (const answer of answers) {
    expect(identity(answer), String(answer)).toMatchObject({
      verified: false,
      line: 'unverified',
      versionCode: '',
    })
  }
  vi.stubGlobal('window', {})
  expect(releaseIdentityV1().verified).toBe(false)
})
