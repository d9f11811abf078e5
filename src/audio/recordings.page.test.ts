/*
 * Plays the stored recordings in a real page and follows the player through starting, stopping,
 * muting, failing and looping. The tests share one engine and one player, so each is followed by a
 * release that empties the decoded buffers and the kept positions. The last group renders offline
 * and compares the loop's seam with the inside of the same recording.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { type GameState, S, setState } from '../state/game-state'
import { applyVol, engine, ensure } from './engine'
import { play, stopMusic } from './music'
import { renderProbe } from './recording-checks'
import { install, passes, player, position, recordings, release, seek } from './recordings'
import { seq } from './sequencer'

setState({ sound: {} } as GameState)
// Has to come before the clock is replaced below, which needs a context to exist.
ensure()
// Without this, nothing would restart muted music when the levels change.
install()
// Nobody touches a test page
vi.spyOn(engine.ctx!, 'currentTime', 'get').mockImplementation(() => performance.now() / 1000)

afterEach(async () => {
  // One test changes `musicVol`, and the next must not inherit it.
  S.sound = {} as GameState['sound']
  await release()
})

test('a fight brings its own music, and the next one goes on where it stopped', async () => {
  const first = play('mg004_arena')
  // Asking again for the same recording while it loads returns the same promise and starts no
  // second pass.
  expect(play('mg004_arena')).toBe(first)
  expect(await first).toBe(true)
  expect([seq.track, player.status, passes.size]).toEqual(['mg004_arena', 'playing', 1])
  await seek(40)
  stopMusic()
  expect([seq.track, player.status]).toEqual([null, 'idle'])
  await play('mg004_arena')
  expect(position()).toBeGreaterThanOrEqual(40)
  // Not awaited: the recording has to be idle as soon as the call returns.
  play('game')
  expect([seq.track, player.status]).toEqual(['game', 'idle'])
})

test('whoever asks again at once gets what was asked for last', async () => {
  const arena = play('mg004_arena')
  const deep = play('deep004')
  // The second request raises the token, so the first finds its ticket out of date and answers
  // false.
  expect(await Promise.all([arena, deep])).toEqual([false, true])
  expect(player.wanted!.id).toBe('combat_warm')
})

test('silenced music waits until it may be heard', async () => {
  S.sound.musicVol = 0
  expect(await play('deep004')).toBe(false)
  expect(player.status).toBe('muted')
  S.sound.musicVol = 0.5
  applyVol()
  // Read after `applyVol`, because catching up puts a new promise there.
  expect(await player.ready).toBe(true)
})

test('a damaged file ends in silence, and the next request tries again', async () => {
  const { bytes } = recordings.combat_warm
  // Changes the shared record so that the size check fails. This works because no decoded buffer
  // is left from earlier tests; a kept one would skip the check.
  recordings.combat_warm.bytes = 5
  expect(await play('deep004')).toBe(false)
  expect([player.status, player.error]).toEqual(['error', 'music_data_size:combat_warm'])
  recordings.combat_warm.bytes = bytes
  expect(await play('deep004')).toBe(true)
})

test.each(Object.keys(recordings))('%s begins again without a seam', async id => {
  const inside = await renderProbe(id, 3, { offset: 20 })
  const seam = await renderProbe(id, 3, { loopBoundary: true })
  // Measured against the recording itself, since loud or bright music has large steps of its own.
  expect(seam.maxSampleDelta).toBeLessThan(2 * inside.maxSampleDelta)
  expect(seam.rms / inside.rms).toBeGreaterThan(0.5)
})
