/*
 * Checks that rain falls equally far in a twelfth of a second at each frame rate, on a fake canvas
 * of 1 × 1 where pixels equal shares of the page.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { type GameState, setState } from '../state/game-state'
import { drawWeather } from './rain'

const heights: number[] = []
const pane = { width: 1, height: 1, getContext: () => glass }
const glass = {
  canvas: pane,
  clearRect() {},
  beginPath: () => heights.splice(0),
  moveTo: (_x: number, y: number) => heights.push(y),
  lineTo() {},
  stroke() {},
}
vi.stubGlobal('document', { createElement: () => pane, body: { prepend() {} } })
vi.stubGlobal('innerWidth', 1)
vi.stubGlobal('innerHeight', 1)
afterAll(() => vi.unstubAllGlobals())

test.each([60, 120, 144])('rain falls equally fast in %i pictures a second', hertz => {
  setState({ wx: { k: 'rain', until: Number.POSITIVE_INFINITY } } as GameState)
  drawWeather(0)
  const before = [...heights]
  for (let i = 0; i < hertz / 12; i++) drawWeather(1 / hertz)
  // At 60 Hz that is 5 pictures of 0.018, so 0.09 for the fastest drop; one that starts again
  // above counts negative and drops out of the maximum.
  expect(Math.max(...heights.map((y, i) => y - before[i]))).toBeCloseTo(0.09, 1)
})
