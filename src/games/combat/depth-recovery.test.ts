/*
 * Checks what becomes of a run that was interrupted: its checkpoint is put into S by hand, then
 * recover settles it. Each case calls cutOff first and looks at the returned state, since recover
 * works on a copy.
 */
import { expect, test } from 'vitest'
import { family, NOON } from '../../care/rules/test-family'
import { mulberry32 } from '../../core/seeded'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { checkpoint } from './depth-checkpoint'
import { recover } from './depth-recovery'
import { newRun } from './depth-run'
import { DGS } from './dungeons'

const runId = '0a1b2c3d-0000-4000-8000-00000000000f'

/** The second pet of two is down in the barn, with loot, when the phone goes out. */
function cutOff(more: Partial<PetRecord> = {}) {
  const [, pet] = family('easy', {}, more)
  const run = newRun(pet, { dungeon: DGS[0], tier: 1 }, mulberry32(3))
  // An odd amount and three finds show how halves are rounded: 45 coins become 23, and of the
  // three finds the first two come home.
  run.loot = { coins: 45, kxp: 1, mats: ['faden', 'nuss', 'perle'] }
  S._localDepth04 = checkpoint(run, { runId, petId: 'pet-1', startedAt: 5000, mode: 'easy' }, NOON)
}

test('half the loot comes home, once, and the player keeps the pet that was chosen', () => {
  cutOff()
  const first = recover(S)!
  expect(first).toMatchObject({
    recovered: true,
    state: { coins: 23, mats: { faden: 1, nuss: 1 }, activeIdx: 0 },
  })
  expect(first.state.pets.map(pet => pet.lossStreak)).toEqual([0, 1])
  // The settled state holds no run any more, hence null, and S itself still has its 0 coins.
  expect([recover(first.state), S.coins]).toEqual([null, 0])
  // An older copy of the run comes back
  const again = recover({ ...first.state, _localDepth04: S._localDepth04 })!
  expect(again).toMatchObject({ recovered: false, alreadyCompleted: true, state: { coins: 23 } })
  expect(again.state).not.toHaveProperty('_localDepth04')
})

test.each<[string, () => void, number]>([
  ['an ill pet brings nothing home', () => cutOff({ sick: true }), 1],
  [
    'neither does one that is gone',
    () => {
      cutOff()
      S.pets.pop()
    },
    1,
  ],
  [
    'what nobody can read is in nobody’s way',
    () => {
      cutOff()
      Object.assign(S._localDepth04!, { rooms: null })
    },
    0,
  ],
])('%s', (_, happen, booked) => {
  happen()
  const { state, recovered } = recover(S)!
  // An ill or absent pet still has its run booked, so the count is 1. An unreadable checkpoint is
  // dropped before its run id is even read, so nothing is booked.
  expect([recovered, state.coins, Object.keys(state.tx.matches).length]).toEqual([false, 0, booked])
  expect(state).not.toHaveProperty('_localDepth04')
})
