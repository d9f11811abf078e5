import { afterEach, expect, test } from 'vitest'
import { setState } from '../../state/game-state'
import { defaultState } from '../../state/load'
import type { DialogOptions } from '../dialog'
import type { Bridge } from '../host'
import { UI } from '../ui'
import { bindCompanion, companionCard } from './companion-settings'

afterEach(() => {
  document.body.replaceChildren()
  delete window.PetBridge
})

/** The card as a phone shows it, and what happens on a tap. */
function card(host?: Bridge) {
  const heard: string[] = []
  Object.assign(UI, {
    toast: (text: string) => heard.push(text),
    dlg: ({ title }: DialogOptions) => heard.push(title ?? ''),
  })
  if (host) {
    window.PetBridge = {
      applyBuddyPrefs: (overlay, lock) => heard.push(`overlay ${overlay}, lock ${lock}`),
      ...host,
    }
  }
  setState(defaultState())
  document.body.innerHTML = companionCard()
  bindCompanion(document.body)
  const knob = (id: string) => document.querySelector<HTMLElement>(`#${id}`)!
  return {
    heard,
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
  const { heard, tap, shown } = card()
  tap('sw-lock')
  expect(heard).toEqual(['Gibt es nur in der installierten App.'])
  expect(shown()).toEqual([false, false, true])
})

test('each switch keeps the other one as it is', () => {
  const both = card(phone(true, true, true, true))
  expect(both.shown()).toEqual([true, true, true])
  both.tap('sw-overlay')
  both.tap('sw-lock')
  expect(both.heard.filter(text => text.startsWith('overlay'))).toEqual([
    'overlay false, lock true',
    'overlay true, lock false',
  ])
  const resting = card(phone(true, true, false, true))
  expect(resting.shown()).toEqual([false, false, true])
  resting.tap('sw-lock')
  expect(resting.heard[0]).toBe('overlay false, lock true')
})

test('without the permission the phone is not asked, and a failing phone breaks nothing', () => {
  const forbidden = card(phone(true, false, false, false))
  forbidden.tap('sw-lock')
  expect(forbidden.heard).toEqual(['Android-Berechtigung freischalten'])
  const broken = card({
    ...phone(true, true, true, true),
    lockEnabled() {
      throw new Error('gone')
    },
  })
  expect(broken.shown()).toEqual([false, false, true])
})
