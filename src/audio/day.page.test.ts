/*
 * Runs need sounds, day changes and the lullaby against the real sound engine and checks what
 * reaches it. Notes are counted in the event list of the graph, music is read from the sequencer
 * and remarks from the bubble element. Timers are faked and `SUN._fake` sets the hour, so each
 * test decides what time it is before it calls `tick` or `remind`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { tell } from '../care/rules/events'
import { h } from '../core/dom'
import { MIN } from '../core/time'
import { say } from '../shell/speech-bubble'
import { setScr } from '../shell/ui'
import { SUN } from '../sky/sun'
import { activePet, type GameState, setState } from '../state/game-state'
import { setEntered } from '../state/playing'
import { engine, ensure } from './engine'
import { install, lullaby } from './lullaby'
import { remind } from './need-sounds'
import { seq } from './sequencer'
import { stopMusic } from './sound'
import { tick } from './time-of-day'

const bubble = h('div', { id: 'bubble' })
document.body.append(bubble)
install()
setEntered(true)

/**
 * Only the fields these tests need are filled in, hence the cast; what a test passes as `pet`
 * overrides the defaults, such as `sat: 80`.
 */
function play(pet: object, hour = 12): void {
  SUN._fake = hour
  const pets = [{ id: 'a', species: 'mopsi', sat: 80, ...pet }]
  const sound = { on: true, music: true }
  setState({ onboarded: true, lang: 'en', bg: 'meadow', pets, activeIdx: 0, sound } as unknown as GameState)
}

// `ensure` keeps the graph it once made, so its events must be emptied here or notes of an earlier
// test would be counted again.
beforeEach(() => {
  vi.useFakeTimers()
  setScr('home')
  ensure()
  engine.graph!.stop()
  engine.graph!.events.length = 0
})

afterEach(() => {
  vi.useRealTimers()
  stopMusic()
  setState(null)
})

/**
 * Moves on by ten minutes per row, because a sound made in one row would otherwise still hold back
 * the next through the three-minute pause.
 */
let later = Date.now()
const heard = () => engine.graph!.events.length

// 17 and 18 pin the limit of hunger from both sides. The ill pet is just as hungry as the others
// at 5, yet gives 2 notes and not 3, so illness comes first.
test.each([
  ['a hungry pet', { sat: 17 }, 12, 3],
  ['a fed one', { sat: 18 }, 12, 0],
  ['an ill one, also when it is hungry', { sat: 5, sick: true }, 12, 2],
  ['a sleeping one', { sat: 5, sleeping: true }, 12, 0],
  ['a hungry one at night', { sat: 5 }, 23.5, 0],
])('%s is heard, and not again for three minutes', (_, pet, hour, notes) => {
  later += 10 * MIN
  vi.setSystemTime(later)
  play(pet, hour)
  remind()
  expect(heard()).toBe(notes)
  vi.setSystemTime(later + 2.9 * MIN)
  remind()
  expect(heard()).toBe(notes)
})

test('when the day moves on, the music follows and the pet remarks on it', () => {
  play({ species: 'nyx' })
  tick()
  expect(seq.track).toBe(null)
  SUN._fake = 23.5
  tick()
  expect(seq.track).toBe('world007_meadow_night')
  expect(bubble.textContent).toMatch(/waking up|wache ich/)
})

test('whoever waits for an answer remarks on the day only afterwards', () => {
  play({ species: 'nyx' })
  tick()
  // The question stands for 24 seconds: after 23 it is still there, after 25 the remark has taken
  // its place.
  say('Do you like pears?', 'happy', 24_000)
  SUN._fake = 23.5
  tick()
  vi.advanceTimersByTime(23_000)
  expect(bubble.textContent).toBe('Do you like pears?')
  vi.advanceTimersByTime(2000)
  expect(bubble.textContent).toMatch(/waking up|wache ich/)
})

// The lullaby comes with a delay and looks at the pet again when it is due; waking within the 600
// ms leaves it silent.
test('a pet that has fallen asleep hears a lullaby, unless it woke at once', () => {
  play({ sleeping: true, sleepSince: 5 })
  tell({ what: 'asleep', pet: activePet()! })
  activePet()!.sleeping = false
  vi.advanceTimersByTime(600)
  expect(heard()).toBe(0)
  activePet()!.sleeping = true
  tell({ what: 'asleep', pet: activePet()! })
  vi.advanceTimersByTime(600)
  expect(heard()).toBe(10)
})

test('a lullaby sinks from near the voice of the pet', () => {
  play({})
  lullaby(640)
  // Every second event is taken, which leaves five of the ten, and its frequency is turned into a
  // note number. 640 Hz lies near 75.5, so the first note, 63, starts about an octave below the
  // voice.
  const midi = engine
    .graph!.events.filter((_, i) => i % 2 === 0)
    .map(({ f }) => 69 + 12 * Math.log2(f! / 440))
  expect(midi.map(Math.round)).toEqual([63, 61, 59, 56, 51])
})
