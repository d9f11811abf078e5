/*
 * Checks that a visit code survives the way from pet to text and back, and that the reader answers
 * null to whatever it can't accept. The refused codes are packed here with the shared spec,
 * because visitCode clamps and filters a pet's values before it writes them.
 */
import { expect, test } from 'vitest'
import { family } from '../care/rules/test-family'
import { enc, VISIT_SPEC } from './codec'
import { parseVisit, visitCode, writeVisit } from './visit-codes'

const LOTTA = {
  s: 'mopsi',
  st: 'kid',
  n: 'Lotta',
  a: ['glasses'],
  f: null,
  g: false,
  m: 'hard',
  k: 5,
  tl: [1, 2, 6],
}

const codeOf = (changes: object = {}) => {
  const values: Record<string, unknown> = { ...LOTTA, ...changes }
  return `PETVISIT.${enc(VISIT_SPEC.map(({ k, t }) => ({ t, v: values[k] })))}`
}

test('a visit code tells of a pet, with or without blanks around it', () => {
  expect(parseVisit(` ${codeOf()}\n`)).toEqual(LOTTA)
})

test.each([
  { s: 'dragon' },
  { st: 'egg' },
  { n: '' },
  { n: 'a name that is too long' },
  { a: ['apple'] },
  { f: 'gold' },
  { m: 'brutal' },
  { k: 0 },
  { k: 10001 },
  { tl: [1, 2] },
  { tl: [1, 2, 7] },
])('a pet that can not be is refused: %o', changes => {
  expect(parseVisit(codeOf(changes))).toBe(null)
})

// Slicing off nine characters removes exactly “PETVISIT.”, so sound data without its prefix is
// refused, and so is a sound code with two more signs behind it.
test.each(['', 'PETVISIT.', 'PETVISIT.???', codeOf().slice(9), `${codeOf()}AA`])(
  '“%s” is no visit code',
  text => {
    expect(parseVisit(text)).toBe(null)
  },
)

test.each([
  ['seven emoji', '🐶'.repeat(14), '🐶'.repeat(7)],
  ['a sign that would be cut in half', 'Lotta the pug 🐶', 'Lotta the pug '],
  ['half a sign from a broken save', '\ud800Lotta', 'Lotta'],
  ['markup', '<b>Lotta</b>', '<b>Lotta</b>'],
  ['nothing at all', '', '?'],
])('a pet goes on a visit with %s in its name', (_what, name, arrives) => {
  // The level 12.5 is cut to 12, and of the three things worn just the glasses count as clothing.
  const [pet] = family('hard', { name, klv: 12.5, acc: ['glasses', 'gone', 'apple'], gold: true })
  const code = visitCode(pet)
  expect(parseVisit(code)).toMatchObject({ n: arrives, k: 12, a: ['glasses'], g: true, m: 'hard' })
  expect(writeVisit(parseVisit(code)!)).toBe(code)
})
