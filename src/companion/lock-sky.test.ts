/*
 * Checks that the sky keeps the page's proportions with 760 as its longer side, and that its width
 * sets the number of stars.
 */
import { expect, test } from 'vitest'
import { nightSky } from './lock-sky'

// In the first row 40 × 342 / 400 is 34.2, so 34 stars.
test.each([
  [360, 800, '342 760', 34],
  [393, 851, '350.98 760', 35],
  [800, 360, '760 342', 76],
])('a page of %i × %i has a sky of %s with %i stars', (width, height, box, stars) => {
  const sky = nightSky(width, height)
  expect(sky).toContain(`viewBox="0 0 ${box}"`)
  expect(sky.match(/<animate /g)).toHaveLength(stars)
})
