/*
 * Checks that the table holds exactly the species, their golden names and the costumes, and paints
 * each head by reading it.
 */
import { expect, test } from 'vitest'
import { SKINPAL } from '../accessories/catalogue'
import { SPECIES_IDS } from '../species'
import { paintedHeads } from './heads'

test('every species, golden or not, and every costume has a small painted head that fits into an attribute', () => {
  const names = [...SPECIES_IDS.flatMap(id => [id, `${id}-gold`]), ...Object.keys(SKINPAL)]
  expect(Object.keys(paintedHeads).sort()).toEqual(names.sort())
  for (const name of names) {
    const url = paintedHeads[name].headbg!
    // A raw `#` would start the URL's fragment and cut the picture off.
    expect(url, name).toMatch(/^data:image\/svg\+xml,[^"<>#&]+$/)
    expect(decodeURIComponent(url), name).not.toMatch(/NaN|undefined|null/)
    expect(url.length, name).toBeLessThan(8000)
  }
})
