import { expect, test } from 'vitest'
import type { GameState } from '../../state/game-state'
import { normalizeVisitField, VISIT_CLEAN_PENDING } from './visit'

const guest = (more = {}) => ({ type: 'friend', sp: 'boo', st: 'teen', n: 'Boo', until: 2000, ...more })
const kept = { ...guest(), a: [], f: null, g: false }

test.each<[string, unknown, unknown]>([
  ['a plain visit', guest(), kept],
  [
    'a bent one',
    guest({ st: 'toString', n: 'x'.repeat(20), a: [1, ...'abcdefg'], f: 'Shiny', g: 1 }),
    { ...kept, st: 'kid', n: 'x'.repeat(14), a: [...'abcdef'], g: true },
  ],
  ['one from a wrong date', guest({ until: 9e12 }), { ...kept, until: 3_601_000 }],
  ['nobody', undefined, null],
  ['one that is over', guest({ until: 1000 }), null],
  ['an unknown species', guest({ sp: 'constructor' }), null],
  ['an unknown kind', guest({ type: 'foe' }), null],
  ['one that never ends', guest({ until: '9e9' }), null],
])('%s is kept whole or sent home', (_what, visit, expected) => {
  const state = { visit } as GameState
  expect(normalizeVisitField(state, 1000)).toEqual(expected)
  expect(state.visit).toEqual(expected)
  expect(VISIT_CLEAN_PENDING.has(state)).toBe(Boolean(visit) && expected === null)
})
