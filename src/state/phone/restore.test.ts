/*
 * Takes previewRestore through one case, an earlier server save that comes with an unpaid match
 * award, against a test phone. The dialog is mocked, so the test answers it by calling the
 * button's callback, and then reads the outcome from the stored record and from the state in
 * memory.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { MatchAward } from '../../economy/awards/recovery'
import { contentAccess } from '../../garden/journal'
import { dlg } from '../../shell/dialog'
import { fullSave } from '../../surfaces/test-save'
import { S, setState } from '../game-state'
import { defaultState, load } from '../load'
import { reloadPage } from '../save'
import { saveStore } from '../save-port'
import { installFields } from '../test-fields'
import { previewRestore } from './restore'
import { testPhone } from './test-phone'

vi.mock('../../shell/dialog', async original => ({ ...(await original<object>()), dlg: vi.fn() }))

installFields()
reloadPage.fill(() => {})

let phone: ReturnType<typeof testPhone>

beforeEach(() => {
  phone = testPhone()
  vi.stubGlobal('document', { querySelectorAll: () => [], querySelector: () => null })
  phone.record.initialize(JSON.stringify({ ...defaultState(), extSeq: 5, onboarded: true }))
  saveStore.readRecord()
  setState(load())
})

/**
 * The last button of the latest dialog is the one that restores; the first only cancels. Its
 * callback does the whole restore before it returns, so the store can be checked right after.
 */
const sayYes = () => vi.mocked(dlg).mock.lastCall![0].btns!.at(-1)!.cb!()

test('the server has an older save with a match that was still open: it is paid, and what was open stays so', () => {
  // Without tx and unlocks in the backup, the match entry checked below can't have come from the
  // backup itself.
  const { tx: _ledgers, unlocks: _gardens, ...played } = fullSave() as Record<string, unknown>
  const old = { ...played, onboarded: true, stats: { games: 60 }, coins: 100 }
  const matchId = 'one'
  const award: MatchAward & { endedAt: number } = {
    family: 'legacy',
    mode: 'c4',
    seat: 0,
    petId: null,
    matchId,
    original: { game: 'c4', winner: 0, matchId, resultHash: 'f' },
    endedAt: Date.now(),
  }
  previewRestore({ raw: JSON.stringify(old), recovery: { awards: [award] } }, () => true, true)
  sayYes()
  expect(phone.stored().tx).toMatchObject({ matches: { 'live:one:0': { outcome: 'win' } } })
  expect(S.coins).toBeGreaterThan(100)
  expect(contentAccess(S, 'c007_letter')).toBe(true)
})
