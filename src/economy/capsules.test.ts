/*
 * Checks the capsules against what the page promises: chances, guarantees, price, stars for
 * duplicates and the weekly offer. Small made-up states stand in for a save, and a seeded
 * generator makes the long run repeatable.
 */
import { expect, test } from 'vitest'
import { withRandom } from '../core/random'
import { mulberry32 } from '../core/seeded'
import type { GameState } from '../state/game-state'
import { drawCapsule, KOSTIDS, openCapsules, starOffer } from './capsules'

/**
 * Holds just the fields that the capsule functions touch, hence the cast; nine tokens pay for
 * exactly one pull of ten.
 */
const state = (more = {}) =>
  ({ marken: 9, stars: 0, kost: {}, pity: 0, pity10: 0, ...more }) as unknown as GameState

test('four hundred thousand capsules keep the promised chances', () => {
  const machine = state()
  const drawn = [0, 0, 0, 0]
  let [epicless, legendless] = [0, 0]
  withRandom(mulberry32(5), () => {
    for (let i = 0; i < 400_000; i++) {
      const rank = drawCapsule(machine)
      drawn[rank]++
      epicless = rank >= 2 ? 0 : epicless + 1
      legendless = rank === 3 ? 0 : legendless + 1
      // Nine capsules without an epic are allowed, the tenth must bring one; likewise 59 without a
      // legendary and then the sixtieth.
      if (epicless > 9 || legendless > 59) throw new Error(`bad luck for too long at ${i}`)
    }
  })
  // 400,000 draws divided by 4,000 give percent, from rank 0 to rank 3.
  expect(drawn.map(times => Math.round(times / 4000))).toEqual([58, 26, 13, 3])
})

test('ten capsules cost nine tokens; what is there already turns into stars', () => {
  const full = state({ kost: Object.fromEntries(KOSTIDS.map(id => [id, 1])) })
  const pulls = openCapsules(full, 10) as { rank: number; duplicate: boolean }[]
  expect(pulls).toHaveLength(10)
  expect(pulls.every(({ duplicate }) => duplicate)).toBe(true)
  expect([full.marken, full.stars]).toEqual([
    0,
    pulls.reduce((sum, { rank }) => sum + [1, 2, 5, 15][rank], 0),
  ])
  // The first state has spent all its tokens, and the second has eight where ten capsules cost
  // nine.
  expect([openCapsules(full, 1), openCapsules(state({ marken: 8 }), 10)]).toEqual([false, false])
  expect(starOffer(full, '2026-W48')).toEqual([])
})

test('everybody who lacks the same costumes finds the same six in the star shop', () => {
  const offer = starOffer(state(), '2026-W48')
  expect(new Set(offer).size).toBe(6)
  expect(starOffer(state(), '2026-W48')).toEqual(offer)
  expect(starOffer(state(), '2026-W49')).not.toEqual(offer)
  expect(starOffer(state({ kost: { [offer[0]]: 1 } }), '2026-W48')).not.toContain(offer[0])
})
