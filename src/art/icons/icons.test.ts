import { afterEach, expect, test } from 'vitest'
import { paintedIcon } from '../sources'
import { GAMEICON } from './games'
import { IC, ic } from './interface'
import { ITEMICON } from './items'

let painted: (name: string, cls: string) => string = () => ''
paintedIcon.fill((name, cls) => painted(name, cls))
afterEach(() => {
  painted = () => ''
})

test('an icon is one picture with its class, and an unknown one is empty', () => {
  expect(ic('heart', 'icx')).toBe(`<svg viewBox="0 0 24 24" class="icx">${IC.heart}</svg>`)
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
