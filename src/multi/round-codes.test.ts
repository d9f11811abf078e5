/*
 * Writes rounds as codes and reads them back, for both duel and relay. Codes that must be refused
 * are put together with enc directly, so that it is the reader which has to turn them down.
 */
import { expect, test } from 'vitest'
import type { RoundKind } from '../games/code-offer'
import { enc } from './codec'
import { ROUNDS, readRound, writeRound } from './round-codes'

/**
 * The seed is the highest that fits 32 bits; one more is refused below.
 */
const MIA = { seed: 4294967295, s: 23, n: '🐶Möpschen🎈🎈', m: 'hard' as const }

/** A code as a stranger could write it, past all rules of ours. */
const forged = (kind: RoundKind, changes: object) => {
  const { prefix, spec } = ROUNDS[kind]
  const values: Record<string, unknown> = { ...MIA, ...changes }
  // The values follow the order of the spec, which leaves out what this kind doesn't carry.
  return prefix + enc(spec.map(({ k, t }) => ({ t, v: values[k] })))
}

test('a round comes to a friend as it was played, with blanks around its code or without', () => {
  // A relay comes back without m, so the expected round must lack it too.
  const { m, ...relay } = MIA
  expect(readRound('duel', ` ${writeRound('duel', MIA)}\n`)).toEqual({ ...relay, m })
  expect(readRound('relay', writeRound('relay', MIA))).toEqual(relay)
  expect(readRound('relay', writeRound('duel', MIA))).toBe(null)
})

test.each([{ s: 1_000_001 }, { seed: 4_294_967_296 }, { n: '' }, { n: 'fifteen letters' }])(
  'no code of a round that can not be: %o',
  changes => {
    expect([
      readRound('duel', forged('duel', changes)),
      readRound('relay', forged('relay', changes)),
    ]).toEqual([null, null])
  },
)

test.each(['normal', 'constructor', ''])('a duel is played easy, standard or hard, not “%s”', m => {
  expect(readRound('duel', forged('duel', { m }))).toBe(null)
})
