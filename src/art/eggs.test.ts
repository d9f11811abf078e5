/*
 * Pins down how eggs crack and how their pictures are put together. The crack tests turn path
 * markup back into lists of points, then compare levels of damage for the same seed and measure
 * how far each point lies from the middle. The picture tests look at the whole markup: a single
 * svg element, ids that carry the given prefix, and escaping of that prefix.
 */
import { describe, expect, test } from 'vitest'
import { eggCrackPaths, eggSVG, shellCracks, softCracks } from './eggs'

/**
 * Small, very large, negative and fractional seeds all have to keep the same rules.
 */
const SEEDS = [1, 7, 1_766_000_000_123, -5, 0.9]
/**
 * Gives one list per path, each holding its points as "x y" strings, so this works only while
 * cracks are made of M and L commands.
 */
const lines = (markup: string) => [...markup.matchAll(/<path d="M([^"]+)"/g)].map(([, d]) => d.split('L'))
const cracks = (seed: number, level: number) => lines(eggCrackPaths(seed, 50, 52, 27, 39, level, '#000'))

describe('cracks of an egg', () => {
  test.each(SEEDS)('only grow with the level (seed %d)', seed => {
    const [first, second, third] = [1, 2, 3].map(level => cracks(seed, level))
    expect([first, second, third].map(level => level.length)).toEqual([2, 2, 8])
    expect([first, second, third].map(([trunk]) => trunk.length)).toEqual([4, 5, 6])
    // A crack may gain points at its end but never move the old ones, or the egg would seem to
    // crack anew at each level.
    expect(third[0].slice(0, 5)).toEqual(second[0])
    expect(second[0].slice(0, 4)).toEqual(first[0])
    expect(first[1]).toEqual(third[1])
    expect(second[1]).toEqual(third[1])
  })

  test.each(SEEDS)('stay inside the shell (seed %d)', seed => {
    const reach = (point: string) => {
      const [x, y] = point.split(' ').map(Number)
      // Distance in shares of the shell's radii: 0 is the middle and 1 the rim, so the point 77 52
      // gives 1.
      return Math.hypot((x - 50) / 27, (y - 52) / 39)
    }
    const [trunk, one, other, ...spokes] = cracks(seed, 3)
    for (const point of [trunk, one, other].flat()) expect(reach(point)).toBeLessThan(0.825)
    for (const point of spokes.flat()) expect(reach(point)).toBeLessThan(0.905)
  })

  test('repeat for the same egg, differ between eggs, and a missing seed counts as 1', () => {
    expect(eggSVG('normal', 2, 'a', 7)).toBe(eggSVG('normal', 2, 'a', 7))
    expect(eggSVG('normal', 2, 'a', 7)).not.toBe(eggSVG('normal', 2, 'a', 8))
    expect(eggSVG('normal', 2, 'a', null)).toBe(eggSVG('normal', 2, 'a', 1))
    // Zero is a seed of its own; only a missing one becomes 1.
    expect(eggSVG('normal', 2, 'a', 0)).not.toBe(eggSVG('normal', 2, 'a', 1))
  })

  test('are a light seam below a dark line, or one soft line on the small surfaces', () => {
    const both = shellCracks(3, 'mythic', 2)
    expect(both).toMatch(/^<g data-egg-cracks="2"><g [^>]*translate\(\.7 \.9\)/)
    // Level 2 has two lines, and each is drawn once in either colour.
    expect(both.match(/#F2EAFF/g)).toHaveLength(2)
    expect(both.match(/#24164F/g)).toHaveLength(2)
    expect(softCracks(3, 'mythic', 2)).toBe(eggCrackPaths(3, 50, 52, 27, 39, 2, '#6F56B3'))
    expect(shellCracks(3, 'normal', 0) + softCracks(3, 'normal', 0)).toBe('')
  })
})

describe('the egg picture', () => {
  test.each(['normal', 'glitter', 'rainbow', 'legendary', 'mythic', 'constructor', ''])(
    '%s is one picture',
    type => {
      const egg = eggSVG(type, 3, 'e7', 5)
      expect(egg).toMatch(/^<svg viewBox="0 0 100 110">.*<\/svg>$/s)
      expect(egg.match(/<svg/g)).toHaveLength(1)
      expect([...egg.matchAll(/ id="([^"]*)"/g)].map(([, id]) => id)).toEqual(['e7-eg', 'e7-eggrig'])
    },
  )

  test('keeps a strange name from leaving its attribute', () => {
    expect(eggSVG('normal', 0, '"><script>')).not.toContain('<script>')
  })
})
