/*
 * Checks the icon lookup, the drawing tables behind it and the shrinking of outlines. The filler
 * given to `paintedIcon` calls whatever `painted` holds at that moment, so a test can swap the
 * variable, and the hook puts the empty painter back.
 */
import { afterEach, expect, test } from 'vitest'
import { paintedIcon } from '../sources'
import { GAMEICON } from './games'
import { IC, ic } from './interface'
import { ITEMICON } from './items'
import { smaller } from './shapes'

let painted: (name: string, cls: string) => string = () => ''
paintedIcon.fill((name, cls) => painted(name, cls))
afterEach(() => {
  painted = () => ''
})

test('an icon is one picture with its class, and an unknown one is empty', () => {
  expect(ic('heart', 'icx')).toBe(`<svg viewBox="0 0 24 24" class="icx">${IC.heart}</svg>`)
  // A plain object inherits `constructor`, so a bare lookup would find a function there; only own
  // names may count.
  for (const name of ['nothing', 'constructor', '']) expect(ic(name)).toBe('<svg viewBox="0 0 24 24"></svg>')
  expect(ic('heart', '"><img>')).not.toContain('<img>')
})

test('a painted icon comes before the drawing', () => {
  painted = (name, cls) => (name === 'coin' ? `<svg class="pet-art-icon ${cls}"></svg>` : '')
  expect(ic('coin', 'icx')).toBe('<svg class="pet-art-icon icx"></svg>')
  expect(ic('star')).toContain(IC.star)
})

test('every drawing is small, whole markup', () => {
  for (const [name, body] of [IC, ITEMICON, GAMEICON].flatMap(Object.entries<string>)) {
    expect(body, name).not.toMatch(/NaN|undefined|<svg/)
    expect(body.length, name).toBeLessThan(2600)
    const open: string[] = []
    // The lazy middle leaves a final slash to the third group, so a self-closed element is not
    // pushed; a closing tag must match the last one opened.
    for (const [, end, tag, alone] of body.matchAll(/<(\/?)(\w+)[^>]*?(\/?)>/g)) {
      if (end) expect(open.pop(), name).toBe(tag)
      else if (!alone) open.push(tag)
    }
    expect(open, name).toEqual([])
  }
})

test('only the coin brings an id, so that icons can stand side by side', () => {
  const withIds = Object.entries({ ...IC, ...ITEMICON, ...GAMEICON }).filter(([, body]) => / id=/.test(body))
  expect(withIds.map(([name]) => name)).toEqual(['coin'])
})

test.each([
  ['M10 10L14-2', 'M10 10L12 4'],
  ['M0 0h8v.5H6V4Z', 'M5 5h4v0.25H8V7Z'],
  [
    'M2 2c1-1 3-1 4 0A4 2 30 0 1 8 8a4 2 30 1 0-2-2',
    'M6 6c0.5 -0.5 1.5 -0.5 2 0A2 1 30 0 1 9 9a2 1 30 1 0 -1 -1',
  ],
])('%s shrinks towards a point', (outline, half) => {
  // Halved towards (10, 10), an absolute 14 becomes 14 × 0.5 + 10 × 0.5 = 12, a relative 8 becomes
  // 4, and arc flags stay.
  expect(smaller(outline, 0.5, 10, 10)).toBe(half)
})
