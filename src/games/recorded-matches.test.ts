/*
 * Replays recorded room matches through the kernel of their id, inputs before the step in each
 * tick, and compares what every seat is shown at the end.
 */
import { expect, test } from 'vitest'
import recorded from './recorded-matches.jsonl?raw'
import type { Kernel, RoomState } from './rooms/kernel'
import { ZibboRules007 as rules } from './rooms/room-rules'

interface Recorded {
  id: 'petpong'
  made: Parameters<Kernel<RoomState>['create']>
  dt: number
  ticks: number
  actions: [tick: number, seat: number, action: unknown][]
  end: unknown[]
}

const matches = recorded
  .trim()
  .split('\n')
  .map((line): Recorded => JSON.parse(line))

test.each(matches)('a recorded match of $id ends as it did', ({ id, made, dt, ticks, actions, end }) => {
  const kernel = rules[id]
  const s = kernel.create(...made)
  for (let tick = 0, next = 0; tick < ticks; tick++) {
    for (; actions[next]?.[0] === tick; next++) {
      // Every recorded action must be accepted; a refusal fails at once.
      expect(kernel.input(s, actions[next][1], actions[next][2])).toBe(true)
    }
    kernel.tick(s, dt)
  }
  expect(s.over).toBe(true)
  // `end` holds one view per seat, its index being the seat.
  expect(end.map((_view, seat) => kernel.project(s, seat))).toEqual(end)
})
