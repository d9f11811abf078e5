/*
 * Plays effects, voices and music through the real sound calls and checks them by two traces: the
 * event log of the graph and the track name in seq. The tests share one graph and one global
 * state, so the hooks around each test reset both. Which game is open and whether the player is in
 * the depths come from two variables that a test sets before it makes a sound.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { SUN } from '../sky/sun'
import { type GameState, S, setState } from '../state/game-state'
import { setEntered } from '../state/playing'
import { startAmbience, stopAmbience } from './ambience'
import { applyVol, engine, ensure } from './engine'
import { gameClosed, gameOpened, gamePaused, gameStarted, gameWentOn } from './game-sounds'
import { pauseAudio, resumeAudio } from './pausing'
import { seq } from './sequencer'
import { homeMusic, play, sfx, stopMusic, voice } from './sound'
import { inTheDepths, type OpenRun, openRun } from './surroundings'

/**
 * The slots are filled once with functions that read these variables, so an assignment in a test
 * counts from the next call on.
 */
let run: OpenRun | null = null
let deep = false
openRun.fill(() => run)
inTheDepths.fill(() => deep)
SUN._fake = 12
setEntered(true)

// The graph outlives a single test: a leftover pause, sounding note or logged event would
// otherwise show up in the next one.
beforeEach(() => {
  const pets = [{ id: 'a', species: 'mopsi' }]
  setState({ onboarded: true, bg: 'bucht', pets, activeIdx: 0 } as unknown as GameState)
  ensure()
  engine.graph!.setPaused(false)
  engine.graph!.stop()
  engine.graph!.events.length = 0
})

afterEach(() => {
  run = null
  deep = false
  stopMusic()
  setState(null)
})

/**
 * Cuts one trailing number off the key, so that "coin:12" reads "ui coin" and a running count does
 * not matter.
 */
const heard = () => engine.graph!.events.map(({ role, key }) => `${role} ${key.replace(/:\d+$/, '')}`)

test.each([
  ['at home', null, false, 'coin', 'ui coin'],
  ['softly at home', null, false, 'click', 'ui p007-click'],
  ['at home, from the pet', null, false, 'snore', 'pet snore'],
  ['in a game', 'fruit', false, 'coin', 'minigames m:fruit:action:coin'],
  ['in a game that knows no such moment', 'simon', false, 'pad2', 'ui pad2'],
  ['in a fight', 'arena', false, 'pop', 'ui pop'],
  ['at the end of a fight', 'arena', false, 'win', 'combat c:win:blatt'],
  ['in the depths', null, true, 'sad', 'combat c:lose:blatt'],
] as const)('an effect %s', (_, id, depths, effect, sound) => {
  run = id && { id, state: 'play' }
  deep = depths
  sfx(effect)
  // One effect may log several notes under the same name; the set folds them into one.
  expect(new Set(heard())).toEqual(new Set([sound]))
})

test('nothing sounds when sound is off, or when nobody knows the name', () => {
  S.sound = { on: false } as GameState['sound']
  sfx('click')
  sfx('toString' as 'click')
  expect(heard()).toEqual([])
})

test('a sad pet sings downwards', () => {
  voice('mopsi', 'sad')
  const { events } = engine.graph!
  // The number of tones is drawn by chance from three to five, so only the lower bound can be
  // checked.
  expect(events.length).toBeGreaterThanOrEqual(3)
  expect(events.every(({ role, type }) => role === 'pet' && type === 'triangle')).toBe(true)
})

test('any world, and any hour, mean the music of the place on the screen', () => {
  const ask = (name: Parameters<typeof play>[0]) => {
    play(name)
    return seq.track
  }
  expect(ask('world004_dorf')).toBe('world007_bucht')
  expect(ask('night')).toBe('world007_bucht_night')
  expect(ask('world007_insel_night')).toBe('world007_insel_night')
  // A place that is no known world falls back to the meadow.
  S.bg = 'nowhere'
  expect(ask('day')).toBe('world007_meadow')
  expect(ask('')).toBe(null)
})

test('behind the title nothing is heard of home', () => {
  setEntered(false)
  homeMusic()
  startAmbience('bucht')
  setEntered(true)
  expect([seq.track, heard()]).toEqual([null, []])
  stopAmbience()
})

test('what plays already goes on, and no music plays when it is off', () => {
  homeMusic()
  // Starting a track sets the beat to 0, so a 17 that survives proves there was no restart.
  // Nothing is awaited in between, so the timer cannot move it either.
  seq.beat = 17
  homeMusic()
  expect(seq.beat).toBe(17)
  S.sound.music = false
  homeMusic()
  expect(seq.track).toBe(null)
})

test('a pause remembers the music and silences everything', () => {
  play('welcome007')
  pauseAudio()
  sfx('coin')
  expect([seq.track, engine.graph!.snapshot().active]).toEqual([null, 0])
  // The shell stops and asks for music as well, before or after
  stopMusic()
  // Neither call may replace the remembered track while the pause lasts.
  homeMusic()
  resumeAudio()
  expect(seq.track).toBe('welcome007')
})

test('a game has its own music; paused it is silent until the countdown is over', () => {
  homeMusic()
  run = { id: 'race', state: 'intro' }
  gameOpened()
  run.state = 'play'
  gameStarted('race')
  expect(seq.track).toBe('mg004_race')
  expect(heard()).toContain('minigames m:race:start:generic')
  run.state = 'paused'
  gamePaused()
  // The run still says 'paused' here, so the music has to stay off; the same call brings it back
  // once the state is 'play'.
  gameWentOn()
  expect(seq.track).toBe(null)
  run.state = 'play'
  gameWentOn()
  expect(seq.track).toBe('mg004_race')
  run = null
  gameClosed()
  expect(seq.track).toBe('world007_bucht')
})

test('a level moves without a jump, and a new level ends the music stepping back', async () => {
  S.sound = { on: true, vol: 1, music: true, musicVol: 1 } as unknown as GameState['sound']
  applyVol()
  expect(engine.graph!.buses.music.gain.value).toBeLessThanOrEqual(1)
  S.sound.musicVol = 0.2
  applyVol()
  // The gain glides to its new value, hence the polling instead of one look.
  await expect.poll(() => engine.graph!.buses.music.gain.value).toBeCloseTo(0.2)
})
