/*
 * Checks in a browser that the reset button answers a person's long press and ignores scripted or
 * orphaned ones. Each test gets a fresh button and an empty `calls` log, with `hint` and
 * `firstWarning` replaced by recorders. Real input goes through the DevTools protocol, whose
 * events are trusted, unlike those dispatched by script.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import { wait } from '../../surfaces/test-game'
import { ResetSpielstand } from './reset'

const { hint, firstWarning } = ResetSpielstand
let button: HTMLElement
let calls: string[]

beforeEach(() => {
  document.body.innerHTML = '<button style="width: 200px; height: 60px"><i></i></button>'
  button = document.querySelector('button')!
  calls = []
  // Replacing the properties is enough, as `bind` looks both up on the object when they are
  // called.
  Object.assign(ResetSpielstand, {
    hint: () => calls.push('hint'),
    firstWarning: () => calls.push('warning'),
  })
  ResetSpielstand.bind(button, button.querySelector('i'))
})

afterEach(() => {
  Object.assign(ResetSpielstand, { hint, firstWarning })
})

/** Where the window sees the button. */
function place(): { x: number; y: number } {
  let { x, y } = button.getBoundingClientRect()
  // A rectangle is relative to its own frame, so the offset of each enclosing frame is added.
  for (let view: Window = window; view.frameElement; view = view.parent) {
    const outer = view.frameElement.getBoundingClientRect()
    x += outer.x
    y += outer.y
  }
  return { x: x + 40, y: y + 20 }
}

/** A real mouse: only presses of a person count. */
const mouse = (type: 'mousePressed' | 'mouseReleased') =>
  cdp().send('Input.dispatchMouseEvent', { type, ...place(), button: 'left', clickCount: 1 })

test('only a long press of a person leads to the first warning', async () => {
  button.dispatchEvent(new PointerEvent('pointerdown', { pointerId: 1 }))
  await wait(ResetSpielstand.holdMs + 100)
  button.dispatchEvent(new PointerEvent('pointerup', { pointerId: 1 }))
  expect(calls).toEqual([])

  await mouse('mousePressed')
  await wait(300)
  await mouse('mouseReleased')
  await vi.waitFor(() => expect(calls).toEqual(['hint']))

  await mouse('mousePressed')
  await wait(ResetSpielstand.holdMs + 100)
  // The hold is complete, but the warning waits for the release.
  expect(calls).toEqual(['hint'])
  await mouse('mouseReleased')
  await vi.waitFor(() => expect(calls).toEqual(['hint', 'warning']))

  await mouse('mousePressed')
  await wait(ResetSpielstand.holdMs / 2)
  button.dispatchEvent(new PointerEvent('pointercancel', { pointerId: 1 }))
  await wait(ResetSpielstand.holdMs)
  expect(calls).toEqual(['hint', 'warning'])
  await mouse('mouseReleased')
})

test('a press whose button has gone meanwhile leads nowhere', async () => {
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [place()] })
  await wait(ResetSpielstand.holdMs + 100)
  // With the finger still down, the release finds a disconnected button and must not open the
  // warning.
  button.remove()
  await cdp().send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await wait(100)
  expect(calls).toEqual([])
})
