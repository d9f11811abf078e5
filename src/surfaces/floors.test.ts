/*
 * Keeps the layers of the source tree in order: it reads the source files, gives each a floor by
 * its path and reports imports that lead to a higher floor. Imports within one floor are allowed.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, normalize } from 'node:path/posix'
import { expect, test } from 'vitest'

/** The floor of a file: of all beginnings that fit its path, the longest counts. Stairs lead down only. */
const FLOORS: Record<string, number> = {
  'core/': 0,
  'state/': 1,
  'art/': 2,
  'care/rules/': 3,
  'economy/achievements': 3,
  'economy/backgrounds': 3,
  'economy/egg-types': 3,
  'economy/item': 3,
  'economy/ownership': 3,
  'games/combat/kernel': 3,
  'garden/actions': 3,
  'garden/activity-goods': 3,
  'garden/catalogue': 3,
  'garden/deeds': 3,
  'garden/diary': 3,
  'garden/dishes': 3,
  'garden/journal': 3,
  'garden/legacy-content': 3,
  'garden/model': 3,
  'garden/observer': 3,
  'garden/owned-gardens': 3,
  'garden/tallies': 3,
  'garden/weekly-quests': 3,
  'sky/calendar': 3,
  'sky/calendar-': 5,
  'sky/season': 3,
  'sky/seasons': 5,
  'sky/sun': 3,
  'sky/weather': 3,
  'sky/weather-': 5,
  'world/model/': 3,
  'audio/': 4,
  'shell/': 4,
  'care/': 5,
  'economy/': 5,
  'games/': 5,
  'garden/': 5,
  'info/': 5,
  'sky/': 5,
  'world/': 5,
  'companion/': 6,
  'multi/': 6,
  'multi/codec': 3,
  'multi/visit-codes': 3,
  'online/': 6,
  'state/phone/': 6,
  'surfaces/': 7,
}

const SRC = 'src'
/**
 * `sky/calendar-x.ts` fits `sky/`, `sky/calendar` and `sky/calendar-`; the last is the longest, so
 * it stands on 5. A path that fits nothing gives undefined.
 */
const floorOf = (path: string) =>
  FLOORS[
    Object.keys(FLOORS)
      .filter(start => path.startsWith(start))
      .sort((a, b) => b.length - a.length)[0]
  ]

/**
 * Backslashes are turned so that the beginnings fit on Windows too. Tests, their helpers and the
 * gallery may import from anywhere.
 */
const files = readdirSync(SRC, { recursive: true, encoding: 'utf8' })
  .map(path => path.replaceAll('\\', '/'))
  .filter(path => path.endsWith('.ts') && !/\.test\.ts$|(^|\/)(test-|gallery)/.test(path))

test('no file takes anything from a floor above its own', () => {
  // Has to be checked on its own: a comparison with undefined is false, so a file without a floor
  // would pass below unnoticed.
  expect(files.filter(path => floorOf(path) === undefined)).toEqual([])
  // A line starting with `}` is the end of an import over several lines. Only relative targets
  // count, not packages. From `world/scene/a.ts`, `../../core/dom` becomes `core/dom`, on floor 0.
  const upward = files.flatMap(path =>
    [...readFileSync(join(SRC, path), 'utf8').matchAll(/^(?:import|export|}) .*?'(\.[^']+)'/gm)]
      .map(([, target]) => normalize(join(dirname(path), target)))
      .filter(target => floorOf(target) > floorOf(path))
      .map(target => `${path} takes from ${target}`),
  )
  expect(upward).toEqual([])
})
