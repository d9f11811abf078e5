/*
 * Puts one string full of markup signs into an attribute and into text, and expects it back
 * unchanged from both.
 */
import { expect, test } from 'vitest'
import { esc, h } from './dom'

test('a hostile value stays text on the page', () => {
  const bad = `"><img src=x onerror=alert(1)>'&`
  const element = h('p', { cls: 'name' }, `<b title="${esc(bad)}">${esc(bad)}</b>`)
  expect(element.querySelector('img')).toBeNull()
  expect(element.textContent).toBe(bad)
  expect(element.firstElementChild?.getAttribute('title')).toBe(bad)
})
