/*
 * Measures accessory icons in a real page, since getBBox needs a browser that lays out the
 * drawing.
 */
import { expect, test } from 'vitest'
import { ACCREG } from '../art/accessories/catalogue'
import { itemIcon } from './item-icon'
import { ITEMS } from './items'

test('no hat is cut off in its picture, nor what a hand holds', () => {
  // Costumes go on below their picture
  const worn = Object.keys(ITEMS).filter(id => ITEMS[id].cat === 'acc' && ACCREG[id] !== 'voll')
  // Guards against an empty list, with which the test would pass without checking anything.
  expect(worn.length).toBeGreaterThan(50)
  const cut = worn.filter(id => {
    document.body.innerHTML = itemIcon(id, 100)
    const picture = document.querySelector('svg')!
    // The shape of its wearer
    picture.querySelector('[opacity=".18"]')!.remove()
    // The box and the view share the units of the viewBox, so they compare directly.
    const { x, y, width, height } = picture.getBBox()
    const view = picture.viewBox.baseVal
    return x < view.x || y < view.y || x + width > view.x + view.width || y + height > view.y + view.height
  })
  expect(cut).toEqual([])
})
