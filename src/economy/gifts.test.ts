/*
 * Checks gift codes from packing to unpacking, how codes are read from links, and the present for
 * a long absence. Each test starts from a fresh default state, and the fields that modules add are
 * installed before the first one is made.
 */
import { beforeEach, expect, test } from 'vitest'
import { DAY } from '../core/time'
import { codeOf } from '../multi/links'
import { S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { installFields } from '../state/test-fields'
import { giftCode, packGift, readGift, unpackGift, waitingGift } from './gifts'
import { comeBack } from './welcome-back'

installFields()
beforeEach(() => setState(defaultState()))

test('a gift leaves one pantry and enters another, once', () => {
  Object.assign(S.inv, { apple: 1, soap: 2 })
  // The calls run in order on the same pantry: the first takes the only apple, so the second finds
  // none. The crown is refused because it is not among the things that can be packed.
  expect([packGift(S, ['apple', 'soap']), packGift(S, ['apple']), packGift(S, ['crown'])]).toEqual([
    true,
    false,
    false,
  ])
  // Spaces around the code are trimmed, and the name of 16 signs is cut to 14.
  const gift = readGift(` ${giftCode(['apple', 'soap'], 'Lotta-Lieselotte', 5)} \n`)!
  expect(gift).toMatchObject({ sender: 'Lotta-Lieselot', items: ['apple', 'soap'] })
  const friend = defaultState()
  expect([unpackGift(friend, gift), unpackGift(friend, gift)]).toEqual([true, false])
  expect(friend.inv).toMatchObject({ apple: 1, soap: 1 })
})

test('the code of a packed gift outlives a reload, and no other text takes its place', () => {
  S.inv.apple = 1
  const code = giftCode(['apple'], 'Mia', 1)
  expect(packGift(S, ['apple'], code)).toBe(true)
  // Goes through JSON and load as a real reload does.
  setState(load(JSON.stringify(S)))
  expect(waitingGift()).toBe(code)
  S.unlocks!.packedGift = '<b>'
  expect(waitingGift()).toBe('')
})

test('no code but a real one is a gift', () => {
  const good = giftCode(['apple'], 'Mia', 1)
  const other = giftCode(['apple'], 'Mia', 2)
  expect(readGift(good)!.mark).not.toBe(readGift(other)!.mark)
  for (const bad of [
    good.replace('PETGIFT', 'petgift'),
    `${good}=`,
    good.slice(0, -2),
    giftCode(['crown'], 'Mia'),
    giftCode([], 'Mia'),
    giftCode(['apple', 'apple', 'apple', 'apple'], 'Mia'),
  ])
    expect(readGift(bad), bad).toBeNull()
  // A name whose last sign would be cut in half
  expect(readGift(giftCode(['apple'], 'Lieselotte Li🦄'))!.sender).toBe('Lieselotte Li')
})

// Percent signs are decoded where they can be; a broken sequence comes back as it was.
test.each([
  ['zibbo://import/PETGIFT.ab%3D', 'PETGIFT.ab='],
  ['zibbo://import?c=PETGIFT.ab%3D&x=1', 'PETGIFT.ab='],
  ['ZIBBO://IMPORT//PETDUEL.x', 'PETDUEL.x'],
  ['zibbo://live/PETDUEL.x', 'live/PETDUEL.x'],
  ['https://x.y/?c=%E0%A4%A', '%E0%A4%A'],
])('the code in %s', (url, code) => {
  expect(codeOf(url)).toBe(code)
})

// 14 days bring 168 coins, 12 a day, but 45 days bring 360, only 8 a day: the sum does not grow in
// step with the time.
test.each([
  [13.96, null],
  [14, { days: 14, coins: 168, tokens: 2 }],
  [45, { days: 45, coins: 360, tokens: 4 }],
])('after %d days the pet has put something aside', (days, gift) => {
  const time = 2e12
  expect(comeBack(S, time)).toBeNull()
  expect(comeBack(S, time + days * DAY)).toEqual(gift)
  expect(S.coins).toBe(gift?.coins ?? 0)
})
