/*
 * Checks the companion card from the outside: what its switches show, what a fake phone is asked
 * and what the player reads after a tap. Each case builds the card through one helper, taps a knob
 * and compares the recorded calls and words.
 */
import { afterEach, expect, test } from 'vitest'
import type { Bridge } from '../../core/host'
import { setState } from '../../state/game-state'
import { defaultState } from '../../state/load'
import { bindCompanion, companionCard } from './companion-settings'

// Without the bridge the next test starts as a plain browser again.
afterEach(() => {
  document.body.replaceChildren()
  delete window.PetBridge
})

/** The card as a phone shows it, what the phone hears and what the player is told on a tap. */
function card(host?: Bridge) {
  const heard: string[] = []
  if (host) {
    // Set before the card is drawn and bound, since both ask whether there is a bridge.
    window.PetBridge = {
      // Stands before the spread, so a host with its own applyBuddyPrefs would replace the
      // recorder.
      applyBuddyPrefs: (overlay, lock) => heard.push(`overlay ${overlay}, lock ${lock}`),
      ...host,
    }
  }
  setState(defaultState())
  document.body.innerHTML = `${companionCard()}<div id="toasts"></div><div id="ovl"><div id="dlg"></div></div>`
  bindCompanion(document.body)
  const knob = (id: string) => document.querySelector<HTMLElement>(`#${id}`)!
  return {
    heard,
    // Toasts and the dialog's title land in one list, so a test sees whichever of the two
    // answered.
    told: () => [...document.querySelectorAll('.toast span, #dlg h2')].map(words => words.textContent),
    tap: (id: string) => knob(id).click(),
    shown: () => ['sw-overlay', 'sw-lock', 'sw-quiet'].map(id => knob(id).classList.contains('on')),
  }
}

const phone = (overlay: boolean, lock: boolean, running: boolean, allowed: boolean): Bridge => ({
  overlayEnabled: () => overlay,
  lockEnabled: () => lock,
  buddyRunning: () => running,
  canOverlay: () => allowed,
})

test('a browser only explains where the companion lives', () => {
  const { told, tap, shown } = card()
  tap('sw-lock')
  expect(told()).toEqual(['Gibt es nur in der installierten App.'])
  expect(shown()).toEqual([false, false, true])
})

// The fake's answers stay the same after a tap, so the second tap again starts from both on. In
// the resting case the wishes are set but nothing runs: both switches show off, and tapping one
// asks for that one alone.
test('each switch keeps the other one as it is', () => {
  const both = card(phone(true, true, true, true))
  expect(both.shown()).toEqual([true, true, true])
  both.tap('sw-overlay')
  both.tap('sw-lock')
  expect(both.heard).toEqual(['overlay false, lock true', 'overlay true, lock false'])
  const resting = card(phone(true, true, false, true))
  expect(resting.shown()).toEqual([false, false, true])
  resting.tap('sw-lock')
  expect(resting.heard[0]).toBe('overlay false, lock true')
})

// The broken phone still answers for the overlay, but fails before it says that the companion
// runs, so both switches show off.
test('without the permission the phone is not asked, and a failing phone breaks nothing', () => {
  const forbidden = card(phone(true, false, false, false))
  forbidden.tap('sw-lock')
  expect([forbidden.heard, forbidden.told()]).toEqual([[], ['Android-Berechtigung freischalten']])
  const broken = card({
    ...phone(true, true, true, true),
    lockEnabled() {
      throw new Error('gone')
    },
  })
  expect(broken.shown()).toEqual([false, false, true])
})
