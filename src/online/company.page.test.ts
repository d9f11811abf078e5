/*
 * Measures the drawing with getBBox, which needs a real layout, so this runs in a browser page.
 */
import { expect, test } from 'vitest'
import { newPet } from '../care/rules/pet'
import { type GameState, setState } from '../state/game-state'
import { company } from './company'

test('the pet that keeps the player company is seen whole, also where its place was hidden at first', () => {
  const pet = { ...newPet('schlupfi'), stage: 'adult' as const }
  setState({ pets: [pet], activeIdx: 0 } as unknown as GameState)
  // Drawn while hidden and shown afterwards: what the picture refers to within itself must still
  // work once it becomes visible.
  document.body.innerHTML = `<div hidden>${company('happy')}</div>`
  document.querySelector('div')!.hidden = false
  const drawing = document.querySelector('svg')!
  const { x, y, width } = drawing.getBBox()
  const frame = drawing.viewBox.baseVal
  expect([x > frame.x, y > frame.y, x + width < frame.x + frame.width]).toEqual([true, true, true])
})
