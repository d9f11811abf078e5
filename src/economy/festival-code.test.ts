/*
 * Follows one save through two weeks of partner codes and checks the answers and the tokens it
 * earns.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { weekKey } from '../garden/weekly-quests'
import { defaultState } from '../state/load'
import { installFields } from '../state/test-fields'
import { festCode, link } from './festival-code'

afterEach(() => vi.useRealTimers())

const code = (inside: string) => `PETFEST.${btoa(inside)}`

test('partners link once a week, with the code of that week', () => {
  installFields()
  const state = defaultState()
  const festEnter = (text: string) => link(state, text)
  const good = festCode()
  // Spoiled in turn: empty, without the prefix of eight characters, not Base64, broken JSON, no
  // object, and a week of the wrong type.
  const bad = ['', good.slice(8), 'PETFEST.%%', code('{'), code('null'), code('[1]'), code('{"wk":1}')]
  expect(bad.map(festEnter)).toEqual(bad.map(() => 'bad'))
  expect([festEnter(good), festEnter(festCode())]).toEqual(['ok', 'dupe'])
  // Eight days later it is another week on any weekday.
  vi.useFakeTimers({ now: Date.now() + 8 * 864e5 })
  expect(weekKey()).not.toBe(JSON.parse(atob(good.slice(8))).wk)
  expect([festEnter(good), festEnter(festCode())]).toEqual(['bad', 'ok'])
  // Two links went through, at two tokens each.
  expect(state.marken).toBe(4)
})
