/*
 * Checks how stored sound settings are repaired and then turned into bus levels. The helper puts a
 * raw value into the game state and reads it back through the repair.
 */
import { expect, test } from 'vitest'
import { type GameState, S, setState } from '../state/game-state'
import { audioState, busLevels } from './levels'

const withSound = (sound: unknown) => {
  setState({ sound } as GameState)
  return audioState()
}

test('an older save gets the newer settings, and keeps what it has', () => {
  const sound = withSound({ on: false, vol: 0.3, music: true, haptics: false })
  expect(sound).toEqual({
    on: false,
    vol: 0.3,
    music: true,
    haptics: false,
    musicVol: 0.72,
    ambienceVol: 0.68,
    fxVol: 0.82,
    mono: false,
    quiet: false,
  })
  // The very same object, not an equal one: whoever writes to the returned record changes the
  // state itself.
  expect(S.sound).toBe(sound)
})

// Null becomes 0 because Number(null) is 0, while an empty object gives NaN and so gets the
// default.
test.each([
  ['0.5', 0.5],
  [3, 1],
  [-1, 0],
  [null, 0],
  [{}, 0.6],
  [Number.NaN, 0.6],
])('a volume of %j becomes %d', (vol, repaired) => {
  expect(withSound({ vol }).vol).toBe(repaired)
})

test('the quiet mode softens effects and surroundings, but not the music', () => {
  const sound = { ...withSound('nonsense'), fxVol: 1, ambienceVol: 1, quiet: true }
  expect(busLevels(sound)).toEqual({
    music: 0.72,
    ambience: 0.62,
    world: 0.78,
    garden: 0.86,
    combat: 0.58,
    minigames: 0.72,
    ui: 0.7,
    pet: 0.72,
  })
})
