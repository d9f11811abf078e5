import { afterEach, expect, test, vi } from 'vitest'
import { gameIsOpen } from '../care/rules/simulation'
import { type GameState, setState } from '../state/game-state'
import { install } from './first-touch'
import { homeMusic, resume, seq } from './graph'

const resumed = vi.fn()
const music = vi.fn()
resume.fill(resumed)
homeMusic.fill(music)
let playing = false
gameIsOpen.fill(() => playing)
install()

afterEach(() => {
  playing = false
  seq.track = null
  setState(null)
  vi.clearAllMocks()
})

test.each([
  ['at home', true, null, false, 1],
  ['before the first pet', false, null, false, 0],
  ['while music plays', true, 'meadow', false, 0],
  ['inside a game', true, null, true, 0],
])('a touch %s', (_, onboarded, track, inGame, starts) => {
  setState({ onboarded } as GameState)
  seq.track = track
  playing = inGame
  document.body.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  expect(resumed).toHaveBeenCalledTimes(1)
  expect(music).toHaveBeenCalledTimes(starts)
})
