import { expect, test } from 'vitest'
import { STAGEP } from '../../art/stages'
import type { PetRecord, Stage } from '../../state/records'
import { carry, gait, walk } from './gait'

const DT = 1 / 60
const pet = (stage: Stage) => ({ species: 'mopsi', stage }) as PetRecord

/** Walks for two seconds at an even speed; answers how fast the standing foot slides, beside the pet's speed. */
function slide(stage: Stage, speed: number): number {
  const { bodyH, feet } = STAGEP[stage]
  const leg = 0.26 * bodyH + 4 * feet
  let worst = 0
  let before: number | null = null
  for (let i = 0; i < 120; i++) {
    carry(pet(stage), { vx: speed, vy: 0, push: 0 }, DT)
    const left = Math.cos(gait.phase) > 0
    // Only while the whole weight is on it: at both ends of a step it rolls
    const stands = Math.abs(Math.cos(gait.phase)) > 0.85
    const foot = speed * i * DT + gait.ahead - leg * Math.sin((gait.legs[left ? 0 : 1] * Math.PI) / 180)
    if (stands && before !== null && i > 60) worst = Math.max(worst, Math.abs(foot - before) / DT)
    before = stands ? foot : null
  }
  return worst / speed
}

test.each<[Stage, number]>([
  ['adult', 60],
  ['adult', 110],
  ['teen', 120],
  ['kid', 130],
  ['baby', 150],
])('the foot on which a %s stands stays on its place at %i units a second', (stage, speed) => {
  expect(slide(stage, speed)).toBeLessThan(0.2)
})

test('at rest nothing of the walk is left, and a turn ends on the other side', () => {
  for (let i = 0; i < 30; i++) carry(pet('adult'), { vx: 90, vy: 10, push: 0 }, DT)
  expect(gait.pace).toBeGreaterThan(0.9)
  walk.dir = -1
  for (let i = 0; i < 60; i++) carry(pet('adult'), { vx: 0, vy: 0, push: 0 }, DT)
  expect(gait.pace).toBe(0)
  expect(Math.abs(gait.lean)).toBe(0)
  expect(gait.facing).toBeCloseTo(-1, 6)
  walk.dir = 1
})
