/*
 * Plays profile changes through as a chain of page loads on one simulated device. Each openPage
 * imports the modules anew, so module state is lost as in a real reload, while the device's cells
 * last for the whole test. The reload itself is only counted: after a change that succeeds, a test
 * has to call openPage to see the page that follows. beforeEach gives every test an empty count
 * and a new device.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { GameState } from './game-state'
import { testDevice } from './test-device'

const KEY = 'zibbo_save'
let device: ReturnType<typeof testDevice>
let reloads: number

const stored = () => JSON.parse(device.cells.get(KEY) ?? 'null') as GameState

/** A page that has just been opened: every module begins anew, the device keeps what it has. */
async function openPage() {
  // Without the reset the imports would return the modules of the page before, where a successful
  // change leaves `busy` set and refuses the next one.
  vi.resetModules()
  const [game, loading, profiles, saving, transactions, schema, ownership, garden] = await Promise.all([
    import('./game-state'),
    import('./load'),
    import('./profiles'),
    import('./save'),
    import('./transactions'),
    import('./schema'),
    import('../economy/ownership'),
    import('../garden/model'),
  ])
  for (const owner of [schema, ownership, garden]) owner.install()
  saving.reloadPage.fill(() => void reloads++)
  const { profileStore } = profiles
  game.setState(loading.load() ?? loading.defaultState())
  // deferBoot answers true when the start must stop, so its negation says whether a profile was
  // entered.
  const entered = !profileStore.deferBoot()
  return { game, entered, Profiles: profileStore, save: saving.save, atomic: transactions.atomic }
}

beforeEach(() => {
  device = testDevice()
  reloads = 0
})

test('each player has a save of their own, and finds it again', async () => {
  const first = await openPage()
  expect(first.entered).toBe(false)
  expect(first.Profiles.create(0, ' Mia ')).toBe(true)
  const mia = await openPage()
  expect(mia.entered).toBe(true)
  Object.assign(mia.game.S, { onboarded: true, coins: 12 })
  expect(mia.save()).toBe(true)
  mia.Profiles.openPicker()
  // Mia holds slot 0, so this fails; a failure frees the page for another change, and the next
  // call succeeds without a reload.
  expect(mia.Profiles.create(0, 'Ben')).toBe(false)
  expect(mia.Profiles.create(2, 'Ben')).toBe(true)
  const ben = await openPage()
  expect(ben.game.S).toMatchObject({ playerNickname: 'Ben', coins: 0, onboarded: false })
  const later = await openPage()
  // The page before has used up the marker, so a page opened without a new change stays outside
  // every profile.
  expect(later.entered).toBe(false)
  expect(later.Profiles.select(stored().profiles007!.slots[0]!.id)).toBe(true)
  expect((await openPage()).game.S).toMatchObject({ playerNickname: 'Mia', coins: 12 })
  // One reload each for creating Mia, creating Ben and selecting Mia; the refused create adds
  // none.
  expect(reloads).toBe(3)
})

test('a change that cannot be stored changes nothing', async () => {
  const page = await openPage()
  page.Profiles.create(0, 'Mia')
  const before = device.cells.get(KEY)
  const next = await openPage()
  device.full = true
  expect(next.Profiles.create(1, 'Ben')).toBe(false)
  expect(next.Profiles.create(1, '\u200b')).toBe(false)
  // The one reload belongs to creating Mia: a refused change returns before it gets that far.
  expect([device.cells.get(KEY), reloads]).toEqual([before, 1])
})

test('a page of another profile never writes over the new one', async () => {
  const page = await openPage()
  page.Profiles.create(0, 'Mia')
  const mia = await openPage()
  Object.assign(mia.game.S, { onboarded: true })
  mia.save()
  const state = stored()
  // Raising the epoch by hand does what a profile change in another tab would do, so the open page
  // now holds an outdated one.
  state.profiles007!.epoch++
  const record = JSON.stringify(state)
  device.cells.set(KEY, record)
  expect(mia.atomic('late', next => void next.coins++)).toMatchObject({ reason: 'profile_changed' })
  expect(mia.save()).toBeUndefined()
  // One reload comes from creating Mia and one from the outdated page, although two of its calls
  // were refused.
  expect([device.cells.get(KEY), reloads]).toEqual([record, 2])
})

test('who plays in one tab leaves the game as soon as a profile is entered in another', async () => {
  // Keeps the listener that gets registered, so that the test can deliver the news of another tab
  // by hand.
  let hear = (_news: { key: string }) => {}
  vi.stubGlobal('addEventListener', (_type: string, heard: typeof hear) => {
    hear = heard
  })
  const page = await openPage()
  page.Profiles.create(0, 'Mia')
  const { save, game } = await openPage()
  const { install } = await import('./two-tabs')
  install()
  Object.assign(game.S, { onboarded: true })
  save()
  hear({ key: KEY })
  // An ordinary save leaves the epoch as it was, so hearing of it causes no reload.
  expect(reloads).toBe(1)
  const other = await openPage()
  other.Profiles.select(stored().profiles007!.activeId)
  hear({ key: KEY })
  // Selecting even the active profile raises the epoch: one reload is the other tab's own, one is
  // this tab leaving.
  expect(reloads).toBe(3)
  // The way out takes a while, and the other tab goes on storing
  hear({ key: KEY })
  expect(reloads).toBe(3)
})

test('a bent save in one slot keeps no other player from saving', async () => {
  const bent = { v: 4, onboarded: true, stats: { games: { toString: 1 } }, unlocks: { garden044: 5 } }
  const slots = [{ id: 'a', nickname: 'Mia', save: null }, { id: 'b', nickname: 'Ben', save: bent }, null]
  const profiles007 = { schema: 1, epoch: 1, activeId: 'a', slots }
  device.cells.set(
    KEY,
    JSON.stringify({ v: 4, extSeq: 3, onboarded: true, playerNickname: 'Mia', profiles007 }),
  )
  // Going from a to b and back loads Ben's bent save, stores it at the top level and parks it
  // again.
  for (const [id, name] of ['a Mia', 'b Ben', 'a Mia'].map(player => player.split(' '))) {
    const page = await openPage()
    expect(page.Profiles.select(id)).toBe(true)
    const entered = await openPage()
    expect([entered.game.S.playerNickname, entered.save()]).toEqual([name, true])
  }
})

test('a profile whose save cannot be loaded is not entered, and not overwritten', async () => {
  const slots = [
    { id: 'a', nickname: 'Mia', save: null },
    { id: 'b', nickname: 'Ben', save: { coins: 9 } },
    null,
  ]
  const state = { v: 4, extSeq: 3, onboarded: true, playerNickname: 'Mia' }
  const text = JSON.stringify({ ...state, profiles007: { schema: 1, epoch: 1, activeId: 'a', slots } })
  device.cells.set(KEY, text)
  const page = await openPage()
  expect([page.Profiles.select('b'), device.cells.get(KEY), reloads]).toEqual([false, text, 0])
  // Removing leads to the picker, which skips the load check, so a save that can't be entered can
  // still be deleted.
  expect(page.Profiles.remove('b')).toBe(true)
})
