/*
 * Tests the draw, the week's boundary, counting, payment and the diary against the real game state
 * under a faked clock. The listeners are attached once for the whole run, so their records are
 * emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { installFields } from '../state/test-fields'
import { questEvent } from './deeds'
import { diary, diaryTxt } from './diary'
import {
  claimQuest,
  drawQuests,
  ensureWeek,
  type Quest,
  questReady,
  weekBegan,
  weekKey,
} from './weekly-quests'

installFields()
const ready = vi.fn()
const finished: Quest[][] = []
questReady.on(ready)
weekBegan.on(quests => finished.push(quests))

beforeEach(() => {
  vi.useFakeTimers()
  vi.setSystemTime(new Date(2026, 0, 1, 12))
  // onboarded must be true, since deeds are not counted before that.
  setState(load(JSON.stringify({ ...defaultState(), onboarded: true })))
  ready.mockClear()
  finished.length = 0
})

// Reordering QUEST_DEFS or changing the arithmetic of the draw breaks these lists.
test.each([
  ['2026-W1', 'feed10 harvest3 boop25'],
  ['2026-W2', 'harvest3 game6 feed10'],
  ['2026-W27', 'harvest3 exp2 feed10'],
])('everybody has the same quests in %s', (key, ids) => {
  expect(
    drawQuests(key)
      .map(({ id }) => id)
      .join(' '),
  ).toBe(ids)
})

test('a week ends with its Friday', () => {
  const at = (...date: [number, number, number, number?, number?, number?, number?]) =>
    weekKey(new Date(...date).getTime())
  // 1 January 2026 is a Thursday, getDay 4. Saturday's midnight gives (2 + 4 + 1) / 7 = 1, still
  // week 1; a millisecond more rounds up to 2.
  expect([at(2026, 0, 1), at(2026, 0, 3), at(2026, 0, 3, 0, 0, 0, 1)]).toEqual([
    '2026-W1',
    '2026-W1',
    '2026-W2',
  ])
  expect([at(2026, 11, 31, 12), at(2027, 0, 1, 12)]).toEqual(['2026-W53', '2027-W1'])
})

test('deeds fill the quests, and each is paid once', () => {
  for (let i = 0; i < 12; i++) questEvent('feed')
  questEvent('harvest')
  // Twelve meals stop at the goal of 10, and the two surplus ones do not fire questReady again.
  expect(ensureWeek().map(({ prog }) => prog)).toEqual([10, 1, 0])
  expect(ready).toHaveBeenCalledOnce()
  expect([claimQuest(0)?.id, claimQuest(0), claimQuest(1), claimQuest(7)]).toEqual([
    'feed10',
    undefined,
    undefined,
    undefined,
  ])
})

test('what was finished is not lost with its week', () => {
  for (let i = 0; i < 10; i++) questEvent('feed')
  vi.setSystemTime(new Date(2026, 0, 5))
  questEvent('feed')
  expect(finished.at(-1)?.map(({ id }) => id)).toEqual(['feed10'])
  // The late meal first begins week 2, then counts for its own feed10.
  expect(S.week).toMatchObject({ key: '2026-W2', q: [{ prog: 0 }, { prog: 0 }, { id: 'feed10', prog: 1 }] })
})

test('the diary keeps the newest sixty, and names as text', () => {
  for (let i = 0; i < 61; i++) diary('visit', { n: `<b>${i}` })
  expect([S.diary.length, diaryTxt(S.diary[0])]).toEqual([
    60,
    '&lt;b&gt;60 war zu Besuch, ihr habt zusammen getanzt!',
  ])
  expect(diaryTxt({ t: 0, k: 'toString', v: {} })).toBe('')
})
