/*
 * Pins down how layers wrap an operation, also for a caller that took it before any layer existed.
 */
import { expect, test } from 'vitest'
import { op } from './op'

test('the last layer runs first, and an import taken earlier still calls it', () => {
  const heard: string[] = []
  const greet = op((name: string) => `hello ${name}`)
  const takenEarlier = greet
  greet.layer(inner => name => {
    heard.push('first')
    return `${inner(name)}!`
  })
  greet.layer(inner => name => {
    heard.push('second')
    return inner(name.toUpperCase())
  })
  // The later layer hands MOPSI inward; the earlier one adds the mark on the way out.
  expect(takenEarlier('Mopsi')).toBe('hello MOPSI!')
  expect(heard).toEqual(['second', 'first'])
})

test('a layer that ignores the inner operation replaces it', () => {
  const feed = op(() => 'old')
  feed.layer(() => () => 'new')
  expect(feed()).toBe('new')
})
