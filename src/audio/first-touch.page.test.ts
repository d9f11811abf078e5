/*
 * Checks which music a first touch starts, by sending a real pointer event through the installed
 * listener and reading the track from the sequencer.
 */
import { afterEach, expect, test } from 'vitest'
import { SUN } from '../sky/sun'
import { type GameState, setState } from '../state/game-state'
import { setEntered } from '../state/playing'
import { install } from './first-touch'
import { play, stopMusic } from './music'
import { seq } from './sequencer'
import { type OpenRun, openRun } from './surroundings'

let run: OpenRun | null = null
// Filled with a function that reads `run` when asked, so a test can open a game by assigning the
// variable.
openRun.fill(() => run)
install()
// Always at noon
SUN._fake = 12
setEntered(true)

afterEach(() => {
  run = null
  stopMusic()
  setState(null)
})

// The columns are onboarded, the track already playing, the open run and the track expected after
// the touch.
test.each([
  ['at home', true, '', null, 'world007_meadow'],
  ['before the first pet', false, '', null, null],
  ['while music plays', true, 'game', null, 'game'],
  ['inside a game', true, '', { id: 'fruit', state: 'play' } as const, null],
] as const)('a touch %s', (_, onboarded, track, game, plays) => {
  setState({ onboarded, bg: 'meadow' } as GameState)
  play(track)
  run = game
  document.body.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  expect(seq.track).toBe(plays)
})
