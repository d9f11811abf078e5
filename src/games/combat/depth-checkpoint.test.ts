/*
 * Checks that a checkpoint made from a fresh run passes its own check, that spoiling one thing at
 * a time makes it fail, and that completing a run books it, removes its checkpoint and trims the
 * ledger. Both tests take their checkpoint from one helper.
 */
import { expect, test } from 'vitest'
import { family } from '../../care/rules/test-family'
import { mulberry32 } from '../../core/seeded'
import { S } from '../../state/game-state'
import { checkpoint, complete, isBooked, isCheckpoint } from './depth-checkpoint'
import { newRun } from './depth-run'
import { DGS } from './dungeons'

const token = {
  runId: '0a1b2c3d-0000-4000-8000-00000000000f',
  petId: 'a',
  startedAt: 5000,
  mode: 'easy' as const,
}

const sound = () => {
  const [pet] = family('easy', { species: 'mopsi' })
  // Time 10 lies before the token's start of 5000, so `checkpointAt` has to be raised to 5000.
  return checkpoint(newRun(pet, { dungeon: DGS[0], tier: 1 }, mulberry32(3)), token, 10)
}

test('a checkpoint tells of a run that can have been', () => {
  const good = sound()
  expect(good.checkpointAt).toBe(5000)
  expect(isCheckpoint(structuredClone(good))).toBe(true)
  const { rooms, loot } = good
  // Each case spoils one thing and leaves the rest sound, so a refusal points to that rule.
  // `toString` and `constructor` are inherited by plain objects and must still count as unknown.
  const bent: Record<string, object> = {
    'one key more': { foe: null },
    'four rooms': { rooms: rooms.slice(1) },
    'a sixth room': { at: 6 },
    'an unknown pet': { rooms: [{ t: 'kampf', sp: 'toString', lv: 3 }, ...rooms.slice(1)] },
    'an unknown find': { loot: { ...loot, mats: ['constructor'] } },
    'a hundred finds': { loot: { ...loot, mats: Array(100).fill('nuss') } },
    'half a coin': { loot: { ...loot, coins: 0.5 } },
    'a look before the start': { checkpointAt: 4999 },
    'a name that is none': { runId: 'x' },
  }
  for (const [what, change] of Object.entries(bent))
    expect(isCheckpoint({ ...good, ...change }), what).toBe(false)
})

test('a run is booked once, and the oldest of many is forgotten', () => {
  family('easy', {})
  S._localDepth04 = sound()
  // The ledger starts full: m0 has time 1, m127 has time 128. The run makes it 129, so m0 has to
  // go and m1 stays.
  S.tx = { recent: {}, matches: Object.fromEntries(Array.from({ length: 128 }, (_, i) => [`m${i}`, i + 1])) }
  expect(isBooked(S, token.runId)).toBe(false)
  complete(S, token.runId, 9000)
  expect([isBooked(S, token.runId), S._localDepth04, 'm0' in S.tx.matches, 'm1' in S.tx.matches]).toEqual([
    true,
    undefined,
    false,
    true,
  ])
})
