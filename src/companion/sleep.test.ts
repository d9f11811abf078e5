/*
 * Sets the clock to each hour of one day and collects those in which the pet sleeps, so that each
 * expectation covers a whole day.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setState } from '../state/game-state'
import { buddySleep } from './sleep'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  setState(null)
})

/** The hours of a day in which a pet sleeps outside the game. */
function hoursAsleep(species: string, more: object = {}): number[] {
  setState({ pets: [{ species }], activeIdx: 0, ...more } as never)
  return [...Array(24).keys()].filter(hour => {
    // At minute 59 an hour has to hold to its end: at 21:59 the pet is still awake, at 7:59 still
    // asleep.
    vi.setSystemTime(new Date(2026, 2, 3, hour, 59))
    return buddySleep()
  })
}

test('pets sleep by the clock, owls from midnight on, and only at home when the player wants no quiet hours', () => {
  expect(hoursAsleep('mopsi')).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 22, 23])
  expect(hoursAsleep('boo')).toEqual([0, 1, 2, 3, 4, 5, 6, 7])
  expect(hoursAsleep('mopsi', { buddyQuiet: false })).toEqual([])
  // A pet asleep at home counts before the clock is asked, hence all 24 hours.
  expect(hoursAsleep('boo', { buddyQuiet: false, pets: [{ species: 'boo', sleeping: true }] })).toHaveLength(
    24,
  )
})
