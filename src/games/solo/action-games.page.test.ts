/*
 * Starts three games in a framed page and checks their rules against the live run. The helper
 * enters with a save, taps its way to the game, and hands back the current run once its state is
 * 'play'. After that the tests mostly skip the clock: they write into the run's data and call the
 * engine's tick or hit themselves, so each case begins from known numbers.
 */
import { expect, test } from 'vitest'
import { testGame } from '../../surfaces/test-game'
import type { GameEngine, GameRun } from '../run'
import type { BubbleHopper, Pillar } from './bubble-hopper'
import type { ClimbRun } from './climb'

const game = testGame()

interface Boop {
  timeLeft: number
  spawn: number
  slots: { st: string; until: number; sleep: boolean; gold: boolean }[]
}
interface Page {
  AU: { graph004: { events: { key: string }[] } }
  Games: { cur: GameRun; pause(): void }
  __climbTilt004(gamma: number): number
  GAMEIMPL: {
    bubble: Required<GameEngine<BubbleHopper>>
    boop: Required<GameEngine<Boop>> & { hit(run: GameRun<Boop>, hole: number): void }
  }
}
/**
 * The cast goes through unknown because the game's globals are not part of the Window type.
 */
const page = () => game.frame.contentWindow as unknown as Page

async function play<Data extends object>(id: string, save: object = {}): Promise<GameRun<Data>> {
  await game.enter(save)
  await game.tap('#nav-games')
  await game.tap(`[data-game=${id}]`)
  await game.press('#g-start')
  await game.until('the round', () => page().Games.cur?.state === 'play')
  return page().Games.cur as GameRun<Data>
}

test('a tap lifts the bubble, the same however often; an opening counts, a column bursts it', async () => {
  const run = await play<BubbleHopper>('bubble')
  const { tick } = page().GAMEIMPL.bubble
  // Until the first tap, tick merely bobs the pet and returns before it scrolls, so no column can
  // exist yet.
  expect(run.data.pillars).toEqual([])
  await game.press('#gamecanvas')
  await game.until('the flight', () => run.data.started && run.data.pillars.length)
  run.state = 'paused'
  // Sets one situation up and plays a single tick of 0.01 s. A column has its opening at 0.5
  // unless told otherwise, and zero speed keeps the pet almost exactly at `y`.
  const at = (y: number, ...pillars: Partial<Pillar>[]) => {
    run.state = 'play'
    Object.assign(run.data, { y, vy: 0, pillars: pillars.map(p => ({ gy: 0.5, passed: false, ...p })) })
    tick(run, 0.01)
    return [run.score, run.state]
  }
  expect(at(0.6, { x: 0.3 })).toEqual([0, 'play'])
  const { speed } = run.data
  // 0.239 + 0.06 is just short of the pet's 0.3, so the column counts as passed, though it is
  // still near enough to burst the bubble.
  expect(at(0.5, { x: 0.239 })).toEqual([1, 'play'])
  expect(run.data.speed).toBeCloseTo(speed + 0.004)
  // With a gap of 0.3 the lower edge is at 0.65, less 0.02 of forgiveness: 0.6 gets through, 0.64
  // does not.
  expect(at(0.64, { x: 0.3 })).toEqual([1, 'over'])
  expect(run.win).toBe(true)
})

test('awake plushies are worth a boop, golden ones three; who wakes a sleeper pays for it', async () => {
  const run = await play<Boop>('boop', { pets: [{ id: 'a', species: 'mopsi', sleeping: true }] })
  const { hit, tick } = page().GAMEIMPL.boop
  const put = (hole: number, who: object) =>
    Object.assign(run.data.slots[hole], {
      st: 'up',
      until: Date.now() + 9000,
      sleep: false,
      gold: false,
      ...who,
    })
  // The spawn countdown is set far beyond the test, so no pet rises by chance into a hole under
  // test.
  run.data.spawn = 99
  for (const slot of run.data.slots) slot.st = 'empty'
  put(4, {})
  await game.press('[data-h="4"]')
  await game.until('the boop', () => run.score === 1)
  const [area, hole] = ['#gamearea', '[data-h="4"]'].map(part =>
    game.page().querySelector(part)!.getBoundingClientRect(),
  )
  const words = game.page().querySelector<HTMLElement>('#gamearea .floaty')!
  expect(words.offsetTop, 'its point rises from its hole').toBeGreaterThan(hole.top - area.top - 21)
  // Hole 4 is already empty, so a second boop must add nothing: 1 + 0 + 3 makes the 4 below, and
  // the sleeper then takes 2.
  hit(run, 4)
  put(0, { gold: true })
  hit(run, 0)
  expect(run.score).toBe(4)
  put(1, { sleep: true })
  hit(run, 1)
  expect(run.score).toBe(2)
  // Hole 2 is overdue and would drop by itself; hole 3 has time left, so just the pause can have
  // emptied it.
  put(2, { until: 0 })
  put(3, {})
  page().Games.pause()
  run.state = 'play'
  tick(run, 0.01)
  expect(run.data.slots.map(({ st }) => st)).not.toContain('up')
  run.data.timeLeft = 0.001
  tick(run, 0.01)
  expect([run.state, run.win]).toEqual(['over', true])
})

test('a landing on the climb is heard; how the phone was held steers nobody after a pause', async () => {
  const controls043 = { schema: 1, snakePad: true, climbInput: 'tilt' }
  const { data } = await play<ClimbRun>('pfotenaufstieg', { controls043 })
  const heard = () => page().AU.graph004.events.some(({ key }) => key.includes('pfotenaufstieg:action:land'))
  // Checked before the jump, so that an earlier landing cannot satisfy the wait below.
  expect(heard()).toBe(false)
  await game.press('[data-climb=jump]')
  await game.until('the landing', heard)
  page().__climbTilt004(0)
  expect(page().__climbTilt004(20)).toBeGreaterThan(0)
  page().Games.pause()
  expect(data.climb.input.tilt).toBe(0)
})
