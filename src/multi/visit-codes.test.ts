import { expect, test } from 'vitest'
import { enc, VISIT_SPEC } from './codec'
import { parseVisit } from './visit-codes'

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

test.each(['', 'PETVISIT.', 'PETVISIT.???', codeOf().slice(9), `${codeOf()}AA`])(
  '“%s” is no visit code',
  text => {
    expect(parseVisit(text)).toBe(null)
  },
)
