/*
 * Plays the rules without a page or canvas: a seeded course is built, the state is set by hand
 * where a case needs it, and fixed steps are run until the result can be read. Since the dice are
 * seeded, the expected platforms and enemies stay the same from run to run.
 */
import { expect, test } from 'vitest'
import { seeded } from '../../core/seeded'
import { CLIMB_GENERATOR004, CLIMB_ROLES004 } from './climb-course'
import { type Climb, jump, newClimb, step, tempoFor } from './climb-rules'

const begin = (mode: keyof typeof CLIMB_GENERATOR004 = 'standard', seed = 7) =>
  newClimb(360, CLIMB_GENERATOR004[mode], seeded(seed), () => {})
const steps = (climb: Climb, count: number) => {
  for (let i = 0; i < count; i++) step(climb)
}

test('a course is the same for everybody, and every platform can be reached', () => {
  const [one, same, other] = [begin(), begin(), begin('standard', 8)]
  expect(one.platforms).toEqual(same.platforms)
  expect(one.platforms).not.toEqual(other.platforms)
  // Ids equal indexes here, and platforms 7 to 14 show the roles once in their order.
  expect(one.platforms.slice(7, 15).map(({ type }) => type)).toEqual(CLIMB_ROLES004)
  // A jump rises 162 and lasts long enough to steer aside
  for (const [i, { y, baseX, w, amp }] of one.platforms.entries()) {
    // 66 is the widest gap of the standard mode.
    if (i) expect(y - one.platforms[i - 1].y).toBeLessThanOrEqual(66)
    expect(baseX - amp).toBeGreaterThanOrEqual(0)
    expect(baseX + w + amp).toBeLessThanOrEqual(360)
  }
})

test.each([
  ['easy', 10, 'blocker'],
  ['standard', 16, 'thrower'],
  ['hard', 14, 'thrower'],
] as const)('%s: the first enemy stands on platform %i', (mode, id, kind) => {
  // An enemy needs an id above 8 that divides by `enemyEvery`. In standard 8 is too early, so 16
  // comes first, and 16 / 8 = 2 picks the thrower.
  expect(begin(mode).enemies[0]).toMatchObject({ id, kind })
})

test('one jumps from the ground, and a moment after it was lost', () => {
  const climb = begin()
  const { player } = climb
  // The second call fails because the first one also used up the time for a late jump.
  expect([jump(climb), jump(climb)]).toEqual([true, false])
  steps(climb, 200)
  expect(player.grounded).toBe(true)
  const ground = climb.platforms.find(({ id }) => id === player.groundedId)!
  player.x = ground.x + ground.w + 1
  step(climb)
  expect(player.grounded).toBe(false)
  // Three steps take 0.05 of the 0.1 seconds allowed.
  steps(climb, 3)
  expect(jump(climb)).toBe(true)
})

test('a hit costs a heart, and protects from the next one for a while', () => {
  const climb = begin()
  const { player } = climb
  const bump = () => climb.shots.push({ x: player.x + 14, y: player.y + 17, vx: 0, vy: 0, t: 1 })
  bump()
  step(climb)
  bump()
  step(climb)
  expect(player.hearts).toBe(2)
  for (let i = 0; i < 2; i++) {
    player.invuln = 0
    bump()
    step(climb)
  }
  expect([player.hearts, climb.won]).toEqual([0, false])
})

test('who falls on a head wins, and bounces off it', () => {
  const climb = begin('easy')
  const enemy = climb.enemies[0]
  // One step takes the feet from 24 to 18.75 above the enemy's point, past the head at 22.
  Object.assign(climb.player, { x: enemy.x - 14, y: enemy.y + 24, vy: -300, grounded: false, coyote: 0 })
  step(climb)
  expect(climb.enemies.includes(enemy)).toBe(false)
  expect([climb.player.hearts, climb.player.vy]).toEqual([3, 360])
})

test('a fall ends the climb; after eight landings it was a good one', () => {
  for (const landings of [0, 8]) {
    const climb = begin()
    Object.assign(climb, { landings, platforms: climb.platforms.slice(-1) })
    steps(climb, 120)
    expect(climb.won).toBe(landings === 8)
  }
})

test('it gets quicker on the way up', () => {
  expect([0, 1800, 3600, 9000].map(tempoFor)).toEqual([1, 1.25, 1.5, 1.5])
})
