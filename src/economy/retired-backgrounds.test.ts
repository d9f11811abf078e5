/*
 * Runs retireBackgrounds on small hand-made saves and compares the coins, the numbers in the
 * notice and the home left afterwards. Each row of the table is then run a second time, which must
 * change nothing. A separate test covers a save that already carries the mark of an earlier
 * refund.
 */
import { expect, test } from 'vitest'
import type { GameState } from '../state/game-state'
import { retireBackgrounds } from './retired-backgrounds'

const state = (more: object) =>
  ({ onboarded: true, coins: 10, bg: 'meadow', owned: {}, ...more }) as GameState
/**
 * The mark comes first in redeemed and the notice second, so index 1 is read; a save that gets no
 * refund has no list and yields undefined.
 */
const noteOf = ({ redeemed }: GameState) => redeemed?.[1]?.split('notice:')[1]
const decoration = { t: 'topf' }

// Beach gives ceil(150 * 3 / 5) * 5 = 450 and cozy 1050, so 10 coins become 1510.
test.each([
  ['two homes, one of them lived in', { bg: 'cozy', owned: { beach: 1, cozy: 1 } }, 1510, '1500:1:0:0:0'],
  ['only the way to the volcano', { owned: { lava: 1 } }, 10, undefined],
  ['lived in the volcano', { bg: 'lava', owned: { lava: 1 } }, 10, '0:1:0:0:1'],
  [
    'a better play house',
    { w: { built: { meadow: { spiel: 1 }, winter: { spiel: 2 } }, place: {}, inv: {} } },
    1510,
    '1500:0:0:1:0',
  ],
  [
    'a worse play house',
    { w: { built: { meadow: { spiel: 3 }, winter: { spiel: 2 } }, place: {}, inv: {} } },
    4660,
    '4650:0:0:0:0',
  ],
  [
    'more levels than there are',
    { w: { built: { meadow: { spiel: 1e10 }, winter: { spiel: 1e10 } }, place: {}, inv: {} } },
    25_167,
    '25157:0:0:0:0',
  ],
  [
    'decorations',
    {
      w: {
        built: {},
        place: { 'space|hof': [decoration, decoration], 'space|innen': [decoration] },
        inv: {},
      },
    },
    10,
    '0:0:3:0:0',
  ],
])('%s', (_what, save, coins, note) => {
  const once = state(structuredClone(save))
  retireBackgrounds(once)
  expect([once.coins, noteOf(once), once.bg]).toEqual([coins, note, 'meadow'])
  const kept = structuredClone(once)
  retireBackgrounds(once)
  expect(once).toEqual(kept)
})

test('what comes back later is taken away without money', () => {
  // With the mark already there nothing is paid, and redeemed must not grow.
  const again = state({ owned: { space: 1 }, redeemed: ['migration063:legacy-bg'] })
  retireBackgrounds(again)
  expect([again.owned, again.coins, again.redeemed?.length]).toEqual([{}, 10, 1])
})
