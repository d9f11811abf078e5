/*
 * Checks the draft rules, the cleaning of app details and the finished letter by calling the three
 * functions directly with plain values, with `DRAFT` as the good draft that the cases alter.
 */
import { expect, test } from 'vitest'
import { buildReport, cleanMeta, type Report, validDraft } from './fault-report'

const DRAFT = {
  area: 'Garten',
  title: 'Biene steckt fest',
  steps: 'Gießen\nWarten',
  expected: 'Sie fliegt.',
  actual: 'Sie sitzt.',
  frequency: 'sometimes',
}

// Each row overwrites or adds fields of the good draft. In `steps` 6000 characters are just
// allowed and 6001 are not; the last two rows carry no `field`, because those checks come after
// the loop over the fields.
test.each([
  [{}, { ok: true }],
  [{ steps: 'a'.repeat(6000) }, { ok: true }],
  [{ extra: '' }, { ok: false, code: 'invalid' }],
  [{ actual: undefined }, { ok: false, code: 'empty', field: 'actual' }],
  [{ expected: '  ' }, { ok: false, code: 'empty', field: 'expected' }],
  [{ steps: 'a'.repeat(6001) }, { ok: false, code: 'long', field: 'steps' }],
  [{ steps: '\ud83d' }, { ok: false, code: 'invalid', field: 'steps' }],
  [{ area: 'a\u0007' }, { ok: false, code: 'invalid', field: 'area' }],
  [{ title: 'a\nb' }, { ok: false, code: 'invalid' }],
  [{ frequency: 'never' }, { ok: false, code: 'invalid' }],
])('a draft with %o', (change, answer) => {
  expect(validDraft({ ...DRAFT, ...change })).toEqual(answer)
})

test('only the app of this game says which version it is', () => {
  const meta = {
    productId: 'zibbo',
    app: 'Zibbo Velmo',
    versionName: '0.6.3',
    versionCode: 630,
    channel: 'a\nb',
  }
  expect(cleanMeta(meta)).toMatchObject({
    app: 'Zibbo Velmo',
    versionCode: '630',
    channel: 'nicht verifiziert',
  })
  // With a foreign `productId` even good values are dropped: the name falls back to the built-in
  // one, the other four to 'unverified'.
  expect(Object.values(cleanMeta({ ...meta, productId: 'other' }, 'en'))).toEqual([
    'Zibbo',
    ...Array(4).fill('unverified'),
  ])
})

test('the report is whole, and says when it is too long for a link', () => {
  const made = buildReport(DRAFT, null, { model: 'Phone', secret: 'x' }, 'de') as Report
  expect(made.subject).toBe('[Zibbo] Biene steckt fest')
  expect(made.body).toContain('Model: Phone\n\nBetroffener Bereich:\nGarten')
  expect(made.body).toMatch(/Häufigkeit:\nManchmal$/)
  expect(made.body).not.toContain('secret')
  expect(made.text.endsWith(made.body)).toBe(true)
  expect(decodeURIComponent(made.uri)).toContain(made.body)
  expect(made.mailtoFits).toBe(true)
  // 'ü' takes six characters in a link (%C3%BC), so 900 of them make 5400 and pass the limit of
  // 1800, while the text keeps them all.
  const long = buildReport({ ...DRAFT, steps: 'ü'.repeat(900) }, null, null) as Report
  expect([long.mailtoFits, long.text.includes('ü'.repeat(900))]).toEqual([false, true])
})
