/*
 * Checks the markup of item icons as text: the view and width for each kind, the fallbacks, and
 * that accessories draw something of their own.
 */
import { expect, test } from 'vitest'
import { ITEMICON } from '../art/icons/items'
import { itemIcon } from './item-icon'
import { ITEMS } from './items'

test('an item is drawn by its kind, as wide as asked', () => {
  expect(itemIcon('apple')).toBe(`<svg viewBox="0 0 28 28" style="width:44px">${ITEMICON.apple}</svg>`)
  expect(itemIcon('apple', 0)).toBe(itemIcon('apple', 44))
  expect(itemIcon('egg_g', 46)).toMatch(
    /^<svg viewBox="0 0 100 110" style="width:46px"><defs>.*id="sic-egg_g-eggrig"/,
  )
  // The egg drawing brings its own svg tags, which must be stripped before it goes into the icon.
  expect(itemIcon('egg_g').match(/<svg/g)).toHaveLength(1)
  expect(itemIcon('beach')).toContain('id="bgibeach"')
})

test('an unknown item has no picture, one without a drawing shows the apple', () => {
  // Every object inherits 'constructor', so this id shows that only the table's own keys count.
  for (const id of ['nothing', 'constructor', '']) expect(itemIcon(id)).toBe('')
  ITEMS.test_food = { ...ITEMS.apple }
  expect(itemIcon('test_food')).toBe(itemIcon('apple'))
  delete ITEMS.test_food
})

test('every accessory shows more than the shape of its wearer', () => {
  const worn = Object.keys(ITEMS).filter(id => ITEMS[id].cat === 'acc')
  expect(worn.length).toBeGreaterThan(60)
  for (const id of worn)
    expect(itemIcon(id).replace(/<g opacity=".18".*?<\/g>/, ''), id).toMatch(/<(path|circle|ellipse|rect|g)/)
})
