/*
 * Chirps into a fake audio context that stays suspended until `touch` is called, and counts the
 * tones that begin. All waiting calls hang on the same promise, so one touch wakes them together.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { type GameState, setState } from '../state/game-state'
import { chirp } from './voice'

vi.mock('./shared-save', () => ({ readSave() {}, buddy: () => null }))

/** Whatever a sound is built of; only its beginnings are of interest. */
const begun = vi.fn()
const level = () => ({
  setValueAtTime() {},
  cancelScheduledValues() {},
  linearRampToValueAtTime() {},
  exponentialRampToValueAtTime() {},
})
class Part {
  gain = level()
  frequency = level()
  /**
   * Hands back its argument, as the real one does, so that calls can be chained.
   */
  connect = (next: unknown) => next
  start = begun
  stop() {}
}

/** A page that nobody has touched yet. */
let touch = () => {}
const touched = new Promise<void>(done => {
  touch = done
})
class Context {
  state = 'suspended'
  currentTime = 0
  createGain = () => new Part()
  async resume() {
    await touched
    this.state = 'running'
  }
}

vi.stubGlobal('AudioContext', Context)
vi.stubGlobal('OscillatorNode', Part)
vi.stubGlobal('GainNode', Part)
afterAll(() => vi.unstubAllGlobals())

test('after a quiet hour the first touch brings one chirp, not all that have waited', async () => {
  setState({ sound: { on: true, vol: 1 } } as GameState)
  for (let i = 0; i < 30; i++) chirp()
  expect(begun).not.toHaveBeenCalled()
  touch()
  // Three starts are the three notes of one chirp; if all 30 calls sounded, there would be 90.
  await vi.waitFor(() => expect(begun).toHaveBeenCalledTimes(3))
  // The context runs by now, so these notes start within the call itself.
  chirp()
  expect(begun).toHaveBeenCalledTimes(6)
})
