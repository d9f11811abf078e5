/*
 * Plays trips on a fake clock with fixed draws, so that coins, finds and stars come out the same
 * on every run. The tests work on the shared state S, which is built anew before each of them, and
 * move the clock on between setOff and comeHome. The last one goes through endTrip and the store
 * instead.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { withRandom } from '../core/random'
import { MIN } from '../core/time'
import { weather } from '../sky/weather'
import { S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { setEntered } from '../state/playing'
import { saveStore } from '../state/save-port'
import { migrationState } from '../state/schema'
import { testDevice } from '../state/test-device'
import { installFields } from '../state/test-fields'
import { comeHome, endTrip, setOff } from './expeditions'

installFields()

beforeEach(() => {
  vi.useFakeTimers()
  weather.kind = 'sun'
  // These values sit on the edges: energy 30 is just enough to leave, bond level 4 is one short
  // for the mountains, and joy 95 has no room for a full 10. The name holds a replacement pattern
  // of JavaScript.
  const pet = { id: 'a', species: 'mopsi', name: 'Lo$&tta', ene: 30, joy: 95, bondLvl: 4 }
  setState(load(JSON.stringify({ ...defaultState(), pets: [pet] })))
})

const go = (dest = 'forest') => setOff(S, S.pets[0], dest)

test('a rested pet sets off where it may, one at a time', () => {
  expect([go('mount'), go('nowhere'), go('forest'), go('forest')]).toEqual(['locked', 'away', null, 'away'])
  expect(S.pets[0].ene).toBe(20)
  S.exp = null
  expect(go()).toBe('tired')
})

test('a whole trip brings more than one cut short, and each ends once', () => {
  go()
  vi.advanceTimersByTime(5 * MIN)
  const early = withRandom(
    () => 0.01,
    () => comeHome(S),
  )!
  // A draw of 0.01 takes the low end of 14 coins, halved to 7, and lies below the even chance of a
  // find.
  expect(early).toMatchObject({ recalled: true, coins: 7, items: ['apple'], star: false })
  expect(comeHome(S)).toBeNull()
  S.pets[0].ene = 90
  go()
  vi.advanceTimersByTime(15 * MIN)
  const whole = withRandom(
    () => 0.01,
    () => comeHome(S),
  )!
  expect(whole).toMatchObject({ recalled: false, coins: 14, star: true })
  expect(whole.story).toContain('Lo$&tta')
  expect([S.inv.apple, S.stars, S.pets[0].joy]).toEqual([2, 1, 100])
})

test('who fell ill on the way brings nothing', () => {
  go()
  // The illness begins at minute 10 of 15, so it falls within the trip.
  Object.assign(S.pets[0], { sick: true, sickSince: Date.now() + 10 * MIN })
  vi.advanceTimersByTime(15 * MIN)
  const { coins } = S
  expect([comeHome(S), S.exp, S.coins]).toEqual([null, null, coins])
})

test('under a rainbow there is a second find', () => {
  weather.kind = 'rainbow'
  S.stars = 3
  go('space')
  // After the full time the first find is certain; 0.4 lies below the 0.5 that the second one
  // needs.
  vi.advanceTimersByTime(90 * MIN)
  expect(
    withRandom(
      () => 0.4,
      () => comeHome(S),
    )!.items,
  ).toHaveLength(2)
})

test('who is gone brings nothing home, and a wrong clock keeps nobody away', () => {
  go()
  const away = structuredClone(S)
  S.pets = []
  expect([comeHome(S), S.exp]).toEqual([null, null])
  // A start some 31 years ahead would keep the pet away that long, so loading sets it to the
  // present.
  away.exp!.start += 1e12
  expect(load(JSON.stringify(away))!.exp!.start).toBe(Date.now())
  expect(migrationState(away).exp!.start).toBe(Date.now())
})

test('a homecoming is told once it is stored, and only then', () => {
  testDevice()
  setEntered(true)
  S.onboarded = true
  go()
  vi.advanceTimersByTime(15 * MIN)
  const { coins } = S
  // One write fails: trip and coins must stay untouched until the next call pays.
  vi.spyOn(saveStore, 'write').mockReturnValueOnce(false)
  expect([endTrip(false), S.exp?.petId, S.coins]).toEqual([null, 'a', coins])
  expect(endTrip(false)).toMatchObject({ petId: 'a', coins: S.coins - coins })
  expect([endTrip(false), S.exp]).toEqual([null, null])
})
