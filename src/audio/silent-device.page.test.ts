/*
 * Calls the sound functions on a page without an AudioContext and expects quiet refusals: nothing
 * throws, calls that report success give false, and no track counts as playing at the end.
 */
import { expect, test } from 'vitest'
import { type GameState, setState } from '../state/game-state'
import { setEntered } from '../state/playing'
import { visibleWorldCue } from './ambience'
import { gameClosed, gameOpened, gamePaused, gameStarted, gameWentOn } from './game-sounds'
import { lullaby } from './lullaby'
import { applyVol, ensure, homeMusic, play, resume, seq, sfx, stopMusic, voice } from './sound'

test('a device without sound plays on in silence', async () => {
  // Taken away before the first sound call, so ensure() finds no constructor to build a graph
  // with.
  window.AudioContext = undefined as unknown as typeof AudioContext
  setState({ onboarded: true, bg: 'meadow' } as GameState)
  setEntered(true)
  expect(ensure()).toBe(false)
  sfx('coin')
  voice('mopsi')
  lullaby()
  for (const step of [resume, applyVol, homeMusic, gameOpened, gamePaused, gameWentOn, gameClosed]) step()
  gameStarted('race')
  expect(await play('mg004_arena')).toBe(false)
  expect(visibleWorldCue('bird', 'meadow')).toBe(false)
  stopMusic()
  expect(seq.track).toBe(null)
})
