/*
 * Checks which answers of the app readUpdate accepts, corrects or refuses. Each row adds to a
 * sound base and names just the fields that matter, as toMatchObject ignores the others.
 */
import { expect, test } from 'vitest'
import { readUpdate } from './update-state'

const own = { schema: 1, enabled: true, currentVersionName: '0.6.3', currentVersionCode: 630 }
const newer = { availableVersionName: '0.7.0', availableVersionCode: 700 }
const broken = { state: 'error', errorCode: 'bridge_contract', availableVersionCode: 0 }

// 'toString' is inherited by every plain object, so it catches a lookup that is not limited to own
// keys. 120_061 is one character over the limit, and the last row shows that an older version is
// harmless without an offer.
test.each<[string, object, object]>([
  ['an offer', { ...own, ...newer, state: 'available' }, { state: 'available', availableVersionCode: 700 }],
  ['an offer of the same version', { ...own, ...newer, state: 'ready', availableVersionCode: 630 }, broken],
  ['an offer with a fault', { ...own, ...newer, state: 'available', errorCode: 'x' }, broken],
  ['a state that nobody knows', { ...own, state: 'toString' }, broken],
  ['notes without an end', { ...own, state: 'idle', releaseNotesEn: 'x'.repeat(120_061) }, broken],
  ['too much progress', { ...own, ...newer, state: 'downloading', progress: 150 }, { progress: 100 }],
  ['half a percent', { ...own, ...newer, state: 'downloading', progress: 12.5 }, { progress: 0 }],
  [
    'an old version beside no news',
    { ...own, state: 'current', availableVersionCode: 1 },
    { state: 'current' },
  ],
])('the app reports %s', (_what, given, read) => {
  expect(readUpdate(given)).toMatchObject(read)
})
