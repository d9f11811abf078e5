/*
 * Checks the hatch light by its markup: how many moving parts each rarity gets, and whether a
 * scaled and shifted light has the right numbers and ids.
 */
import { expect, test } from 'vitest'
import { eggReveal } from './hatch-light'

/**
 * Without a match the result is null and not an empty list, hence the 0. The patterns need the g
 * flag, or groups would be counted instead of matches.
 */
const count = (markup: string, part: RegExp) => markup.match(part)?.length ?? 0

test.each([
  // rarity, glow, motes, sparkles, beams, rings
  ['c', 'rx="64" ry="28"', 0, 0, 0, 0],
  ['u', 'rx="78" ry="34"', 0, 0, 0, 0],
  ['r', 'rx="92" ry="40"', 3, 0, 0, 0],
  ['e', 'rx="108" ry="48"', 5, 4, 0, 0],
  ['l', 'rx="126" ry="56"', 6, 5, 1, 1],
  ['m', 'rx="146" ry="66"', 8, 6, 2, 2],
  ['toString', 'rx="64" ry="28"', 0, 0, 0, 0],
])('a pet of rarity %s hatches in its own light', (rarity, glow, motes, sparkles, beams, rings) => {
  const light = eggReveal(rarity)
  expect(light).toContain(glow)
  expect(count(light, /attributeName="cy"/g)).toBe(motes)
  expect(count(light, /<g transform="rotate/g)).toBe(sparkles)
  expect(count(light, /<polygon/g)).toBe(beams)
  expect(count(light, /attributeName="r"/g)).toBe(rings)
  expect(light).not.toMatch(/NaN|undefined/)
})

// At scale 0.6 the glow is 146 × 0.6 = 87.6 wide, and the rings grow from 0.32 to 1.15 times that,
// 28 to 100.7.
test('the light fits the card of a new pet', () => {
  const light = eggReveal('m', 'hatch', 120, 125, 0.6)
  expect(light).toContain('<ellipse cx="120" cy="125" rx="87.6" ry="39.6"')
  expect(light).toContain('values="28;100.7" dur="2.8s" begin="-1.4s"')
  expect(light).toContain('stroke-width="1.56"')
  for (const [, id] of light.matchAll(/url\(#(\w+)\)/g)) expect(light).toContain(`id="${id}"`)
})
