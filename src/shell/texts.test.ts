/*
 * Checks the real German and English texts against each other, and how `t` fills, escapes and
 * falls back.
 */
import { expect, test } from 'vitest'
import { esc, plain } from '../core/dom'
import { L, setLanguage, t } from '../core/texts'
import { install } from './texts'

install()

/**
 * Sorted, because the languages may put the same placeholders in a different order.
 */
const placeholders = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort()

test('both languages hold the same texts with the same placeholders', () => {
  // Comparing the key lists as arrays also demands the same order.
  expect(Object.keys(L.en)).toEqual(Object.keys(L.de))
  for (const [key, text] of Object.entries(L.de)) {
    expect(text, key).not.toBe('')
    expect(placeholders(L.en[key]), key).toEqual(placeholders(text))
  }
})

test('a value is escaped once, and reads as it was typed where only plain text is shown', () => {
  setLanguage('de')
  const markup = t('ate', { n: 'A&B', f: 'Apfel' })
  expect(markup).toBe('Mmmh! A&amp;B mampft Apfel.')
  expect(plain(markup)).toBe('Mmmh! A&B mampft Apfel.')
  // Typed text that looks like an entity must survive the way there and back unchanged.
  expect(plain(esc('&amp;'))).toBe('&amp;')
})

test('a missing text falls back to German, then to its key; a missing value stays visible', () => {
  L.de.only_german = 'Nur hier'
  setLanguage('en')
  expect([t('only_german'), t('no_such_text'), t('days')]).toEqual(['Nur hier', 'no_such_text', '{d} days'])
  expect(t('care_<img src=x>')).toBe('care_&lt;img src=x&gt;')
})
