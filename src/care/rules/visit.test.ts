/*
 * Checks how a stored visit is repaired or dropped, how receive() lets a guest in, and which
 * species may come from the wild. The repair cases pass the time 1000 as a stamp; receive() reads
 * the clock, which is therefore faked.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { MIN } from '../../core/time'
import type { GameState } from '../../state/game-state'
import { normalizeVisitField, receive, VISIT_CLEAN_PENDING, wildVisitPool } from './visit'

const guest = (more = {}) => ({ type: 'friend', sp: 'boo', st: 'teen', n: 'Boo', until: 2000, ...more })
const kept = { ...guest(), a: [], f: null, g: false }

afterEach(() => void vi.useRealTimers())

// The bent visit loses the number in its clothes and keeps the first six strings. Names such as
// toString exist on plain objects by inheritance, so they prove that only own keys count. A far
// end is cut to 1000 + 3,600,000, and an end equal to the stamp is already over.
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
  // An empty field isn't marked, as nothing was dropped.
  expect(VISIT_CLEAN_PENDING.has(state)).toBe(Boolean(visit) && expected === null)
})

test('a guest stays its time, in February twice as long, and is known from then on', () => {
  const state = { visit: null, album: { seen: [] as string[] }, stats: {} } as unknown as GameState
  expect(receive(state, { sp: 'constructor' }, true)).toBe(false)
  for (const [day, minutes] of [
    ['2026-05-15', 10],
    ['2027-02-03', 20],
  ] as const) {
    vi.useFakeTimers({ now: new Date(day) })
    expect(receive(state, { sp: 'kraxx', n: 'Rex' }, true)).toBe(true)
    expect(state.visit).toMatchObject({
      type: 'friend',
      st: 'kid',
      n: 'Rex',
      until: Date.now() + minutes * MIN,
    })
  }
  // The second guest replaces the first, but its species enters the album once.
  expect([state.album.seen, state.stats.albumCount]).toEqual([['kraxx'], 1])
})

test('out of the wild come only kinds that the family lacks', () => {
  const state = { pets: [] as { species: string }[] } as GameState
  const [first, ...others] = wildVisitPool(state)
  // With all other candidates in the family, just the first may remain.
  state.pets = others.map(species => ({ species })) as GameState['pets']
  expect(wildVisitPool(state)).toEqual([first])
})
