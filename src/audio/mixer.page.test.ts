/*
 * Runs the mixer on an offline audio context and checks both what its methods return and the
 * samples it renders. Each test builds its own studio, schedules notes while the clock still
 * stands at 0, and only then listens.
 */
import { expect, test } from 'vitest'
import { EFFECT_IDS, effectNotes } from './effects'
import { audioState } from './levels'
import { createGraph } from './mixer'

const RATE = 48_000

/**
 * An offline context renders only once, so each studio is good for a single listen.
 */
function studio(seconds = 1) {
  const ctx = new OfflineAudioContext(2, seconds * RATE, RATE)
  const graph = createGraph(ctx, audioState())
  const listen = async () => {
    const sound = await ctx.startRendering()
    return [sound.getChannelData(0), sound.getChannelData(1)]
  }
  return { ctx, graph, listen }
}

/**
 * Reduces each side instead of spreading its samples into Math.max, which could exceed the limit
 * on arguments.
 */
const loudest = (sides: Float32Array[]) =>
  Math.max(...sides.map(side => side.reduce((m, x) => Math.max(m, Math.abs(x)), 0)))

test('a bus takes so many notes at once, and later ones again', () => {
  const { graph } = studio()
  const ring = (t: number) => graph.note('ui', `n${t}`, { t, d: 0.2 })
  // The ui bus holds ten voices, so the eleventh is refused. Each lasts 0.005 + 0.2 + 0.04 = 0.245
  // seconds, which leaves room again at 0.5.
  expect(Array.from({ length: 11 }, () => ring(0))).toEqual([...Array(10).fill(true), false])
  expect(ring(0.5)).toBe(true)
  expect(graph.note('nowhere', 'a', { t: 0.5 })).toBe(true)
  expect(graph.events.at(-1)!.role).toBe('ui')
})

test('the same cue twice in a moment is heard once', () => {
  const { graph } = studio()
  const cue = (key: string, at: number) => graph.cue('ui', key, [{}, { at: 0.1 }], at)
  // Cues on ui must start 0.025 apart. The refused one at 0.02 leaves no mark, so 0.03 is measured
  // from 0 and passes; another key counts by itself.
  expect([cue('a', 0), cue('a', 0.02), cue('b', 0.02), cue('a', 0.03)]).toEqual([2, false, 2, 2])
})

test('a pause ends also what is still to come', async () => {
  const { graph, listen } = studio()
  graph.note('music', 'now', {})
  graph.note('music', 'later', { t: 0.4 })
  graph.setPaused(true)
  expect([graph.note('music', 'a', {}), graph.cue('music', 'a', [{}]), graph.snapshot().active]).toEqual([
    false,
    false,
    0,
  ])
  graph.setPaused(false)
  // Listening after the pause has ended shows that the notes were really stopped, not just muted
  // by the master.
  expect(loudest(await listen())).toBe(0)
})

test('the same noise comes from the same name', async () => {
  const render = async (key: string) => {
    const { graph, listen } = studio(0.2)
    graph.note('ui', key, { noise: true })
    return (await listen())[0].slice(0, 2000)
  }
  const first = await render('rain')
  expect(first).toEqual(await render('rain'))
  expect(first).not.toEqual(await render('hail'))
})

test('mono brings the left side to both ears', async () => {
  const hear = async (mono: boolean) => {
    const { graph, listen } = studio()
    graph.levels({ ...audioState(), mono })
    // Panned fully left, the note leaves the right side silent until the master mixes down to one
    // channel.
    graph.note('ui', 'left', { pan: -1, t: 0.5 })
    return (await listen()).map(side => loudest([side]) > 0.01)
  }
  expect(await hear(false)).toEqual([true, false])
  expect(await hear(true)).toEqual([true, true])
})

test('all effects at once overload no loudspeaker, and leave nothing behind', async () => {
  const { graph, listen } = studio(3)
  for (const id of [...EFFECT_IDS, ...EFFECT_IDS, ...EFFECT_IDS]) graph.cue('ui', id, effectNotes(id), 0.5)
  for (const id of EFFECT_IDS) graph.cue('pet', id, effectNotes(id), 0.5)
  expect(loudest(await listen())).toBeLessThan(1)
  // Voices leave the set in their ended events, which may arrive after the rendering has resolved,
  // hence the polling.
  await expect.poll(() => graph.snapshot().active).toBe(0)
})
