/*
 * Runs MatchAwards against a hand-made save and checks when a result is shown, when it is refused
 * and when settling tries again. The helper builds one fitting match, lets each case bend a part
 * of it and returns what reached apply(). Ledger rows stand under the names that matchKey() gives:
 * 'live:m:1' for two phones, 'room007:M:7:seat-1' for a room.
 */
import { expect, test, vi } from 'vitest'
import type { PlainMap } from '../../core/numbers'
import { defaultState } from '../../state/load'
import { installFields } from '../../state/test-fields'
import { OnlineFailure } from '../identity'
import type { MatchSnapshot } from './links'
import { MatchAwards } from './settlement'

installFields()

/**
 * Found by its matchId, which equals the binding's 'M'; the 'm' in original serves only the ledger
 * key.
 */
const PAID = { coins: 8, matchId: 'M', hash: 'a', playerId: 'p', lineId: 'l', at: 1, acknowledged: true }
/**
 * Has the form of a UUID, because the repair of receipts drops entries under other ids.
 */
const REWARD = '00000000-0000-4000-8000-000000000001'

/** Settles a match with a save in whose ledger these rows stand. */
async function settle(
  ledger: PlainMap,
  bend: { binding?: PlainMap; family?: string; original?: PlainMap } = {},
  around: Partial<ConstructorParameters<typeof MatchAwards>[0]> = {},
) {
  const family = bend.family ?? 'legacy'
  const isRoom = family === 'room007'
  const binding = {
    matchId: 'M',
    execution: 'handset-relay-v1',
    mode: isRoom ? 'petpong' : 'c4',
    seat: 1,
    state: { relay: { family } },
    ...bend.binding,
  } as unknown as MatchSnapshot
  const original = {
    game: binding.mode,
    matchId: 'm',
    receipt: 'M:7',
    resultHash: 'h',
    ...bend.original,
  }
  const state = { ...defaultState(), tx: { recent: {}, matches: ledger }, _localAwards04: { [REWARD]: PAID } }
  const save = { active: true, current: () => ({ raw: JSON.stringify(state) }) as never }
  const shown: unknown[] = []
  const awards = new MatchAwards({
    session: () => save,
    valid: () => true,
    recover: async () => 0,
    holds: () => 0,
    whenReleased: async () => {},
    ...around,
  })
  const apply = (receipt: unknown) => shown.push(receipt)
  await awards.settle({ binding, result: { relayResult: { family } }, original, apply })
  return shown
}

// A row with a hash counts when the hash equals resultHash, a plain number when it is above zero.
// The ranked fight has 'legacy' in its result but 'ranked04' in its binding, a pair that is let
// through for the arena alone.
test.each<[string, PlainMap, Parameters<typeof settle>[1]]>([
  ['a match of two phones', { 'live:m:1': { at: 1, hash: 'h' } }, {}],
  ['a game in a room', { 'room007:M:7:seat-1': 5 }, { family: 'room007' }],
  [
    'a ranked fight',
    { 'live:m:1': { at: 1, hash: 'h' } },
    { binding: { execution: 'ranked-arena-04-v1', mode: 'arena', state: { relay: { family: 'ranked04' } } } },
  ],
])('%s shows what the save has got for it', async (_what, ledger, bend) => {
  expect(await settle(ledger, bend)).toMatchObject([{ coins: 8 }])
})

// PENDING comes after two fetches without a matching row: 'x' is not 'h', and 0 is not above zero.
// BINDING comes before any fetch: 'N:7' does not begin with 'M:', and seat 2 is not below 2.
test.each<[string, PlainMap, Parameters<typeof settle>[1], string]>([
  ['no reward yet', {}, {}, 'MATCH_AWARD_PENDING'],
  ['the reward for another result', { 'live:m:1': { at: 1, hash: 'x' } }, {}, 'MATCH_AWARD_PENDING'],
  ['a room never paid', { 'room007:M:7:seat-1': 0 }, { family: 'room007' }, 'MATCH_AWARD_PENDING'],
  ["another match's receipt", {}, { family: 'room007', original: { receipt: 'N:7' } }, 'MATCH_AWARD_BINDING'],
  ['a third seat for two', {}, { binding: { seat: 2 } }, 'MATCH_AWARD_BINDING'],
  ['another game', {}, { original: { game: 'race' } }, 'MATCH_AWARD_BINDING'],
  [
    'another way to play',
    {},
    { binding: { state: { relay: { family: 'room007' } } } },
    'MATCH_AWARD_BINDING',
  ],
])('%s shows no result', async (_what, ledger, bend, code) => {
  await expect(settle(ledger, bend)).rejects.toThrow(code)
})

test('whoever was away when the reward was fetched gets the result on return', async () => {
  let holds = 0
  const paid = { 'live:m:1': { at: 1, hash: 'h' } }
  // The first call raises holds from 0 to 1 and throws, so settle() sees that the game was held
  // and tries again.
  const recover = async () => {
    if (holds) return 0
    holds++
    throw new Error('LOCAL_WRITE_REQUIRED')
  }
  expect(await settle(paid, {}, { recover, holds: () => holds })).toHaveLength(1)
  // Here holds stays 0, and a plain Error is no OnlineFailure whatever its message, so it is
  // thrown on at once.
  const fails = async () => {
    throw new Error('REQUEST_TIMEOUT')
  }
  await expect(settle(paid, {}, { recover: fails })).rejects.toThrow('REQUEST_TIMEOUT')
})

test('whose line breaks while the reward is fetched gets the result when it is back', async () => {
  vi.useFakeTimers()
  const recover = vi.fn(async () => 0)
  recover.mockRejectedValueOnce(new OnlineFailure('CONNECTION_FAILED', 0))
  recover.mockRejectedValueOnce(new OnlineFailure('REQUEST_TIMEOUT'))
  const shown = settle({ 'live:m:1': { at: 1, hash: 'h' } }, {}, { recover })
  // Both failures count as no answer, one by status 0 and one by its message. With 2000 ms after
  // each, the third try comes at 4000, within these 5000.
  await vi.advanceTimersByTimeAsync(5000)
  vi.useRealTimers()
  expect(await shown).toMatchObject([{ coins: 8 }])
})
