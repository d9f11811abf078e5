/*
 * Swaps catalogue entries, lets `ready` write its frame styles into the page and reads the
 * computed result back from the browser.
 */
import { afterEach, expect, test } from 'vitest'
import { install } from '../art/painted/all-pictures'
import { type ArtAsset, PetArtData } from '../art/painted/catalogue'
import { ready } from './screen-art'

install()
const assets = PetArtData.assets as Record<string, ArtAsset>

/**
 * A shallow copy is enough, since the test replaces or deletes whole entries and changes none in
 * place.
 */
const painted = { ...assets }

afterEach(() => {
  Object.assign(assets, painted)
})

test('a painted frame lies on its part of the interface and takes no room; a missing one changes nothing', () => {
  const file = 'frame.webp'
  assets['ui-dialog'] = {
    id: 'ui-dialog',
    family: 'ui',
    width: 60,
    height: 60,
    file,
    cssFile: file,
    sourceHash: '',
    layers: [],
    nineSlice: { sourceInsets: [10, 11, 12, 13] },
  }
  delete assets['ui-tooltip']
  document.body.innerHTML = '<div id="dlg"></div><div class="toast"></div>'
  ready()
  const look = (selector: string) => getComputedStyle(document.querySelector(selector)!)
  // The insets are stored as left, top, right, bottom, but CSS starts at the top: 10, 11, 12, 13
  // becomes 11 12 13 10.
  expect(look('#dlg').borderImageSlice).toBe('11 12 13 10 fill')
  expect(look('#dlg').borderImageWidth).toBe('8px')
  expect(look('#dlg').borderTopWidth).toBe('0px')
  expect(look('.toast').borderImageSource).toBe('none')
})
