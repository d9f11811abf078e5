/*
 * Checks how events, slots and layered operations behave once others have attached to them. Slots
 * and operations are also called through a reference taken earlier, because a filling or a layer
 * must reach those who already hold the function.
 */
import { expect, test, vi } from 'vitest'
import { event, op, slot } from './seams'

test('every listener hears of an event, also after one that failed', () => {
  // The failing listener is reported through console.error where no global reportError exists; the
  // spy counts that one call and keeps it quiet.
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const heard: string[] = []
  const mealEaten = event<(food: string) => void>()
  mealEaten.on(() => {
    throw new Error('no appetite')
  })
  mealEaten.on(food => heard.push(food))
  mealEaten('apple')
  expect(heard).toEqual(['apple'])
  expect(report).toHaveBeenCalledOnce()
})

test('a slot answers its default until it is filled, and is filled once', () => {
  const ground = slot((_world: string) => 'grass')
  const takenEarlier = ground
  expect(ground('meadow')).toBe('grass')
  ground.fill(world => `${world} sand`)
  expect(takenEarlier('beach')).toBe('beach sand')
  expect(() => ground.fill(() => 'stone')).toThrow('filled already')
})

test('the last layer runs first, and may answer without the operation', () => {
  const heard: string[] = []
  const greet = op((name: string) => `hello ${name}`)
  const takenEarlier = greet
  greet.layer(inner => name => {
    heard.push('first')
    return `${inner(name)}!`
  })
  greet.layer(inner => name => {
    heard.push('second')
    return name ? inner(name.toUpperCase()) : 'nobody'
  })
  expect(takenEarlier('Mopsi')).toBe('hello MOPSI!')
  // Checked before the empty name, whose call adds another 'second'.
  expect(heard).toEqual(['second', 'first'])
  expect(greet('')).toBe('nobody')
})
