/*
 * Runs deeds from pages outside the game against a fake phone and compares what is stored
 * afterwards. `testPhone` keeps the one record, `page` loads the modules afresh for each simulated
 * page, and `allowed` is the phone's answer on whether the pet may act. Tests change the record or
 * `allowed` between two deeds to play the game, another page or the phone. All results are read
 * back from the store, since each page has its own memory.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { PlainMap } from '../core/numbers'
import { mulberry32 } from '../core/seeded'
import { HOUR } from '../core/time'
import { testPhone } from '../state/phone/test-phone'
import { installFields } from '../state/test-fields'
import { fullSave } from '../surfaces/test-save'

/** What the phone holds for the pet: whether it may come out, and for whom. */
const allowed = { active: true, profileId: '', epoch: 0 }

let phone: ReturnType<typeof testPhone>

beforeAll(installFields)
beforeEach(() => {
  phone = testPhone()
  Object.assign(allowed, { active: true, profileId: 'a', epoch: 1 })
  // `context` turns `allowed` into text at each call, so a test that changes the object changes
  // the answer for pages already loaded.
  Object.assign(window, { PetCompanionNative: { context: () => JSON.stringify(allowed) } })
  vi.stubGlobal('addEventListener', vi.fn())
  vi.stubGlobal('StorageEvent', Event)
  vi.stubGlobal('location', { reload: vi.fn(), search: '', pathname: '/lock.html' })
  phone.record.initialize(JSON.stringify(played()))
})
afterEach(() => vi.unstubAllGlobals())

const profile = (id: string, epoch: number) => ({
  playerNickname: id.toUpperCase(),
  profiles007: {
    schema: 1,
    activeId: id,
    epoch,
    slots: [{ id, nickname: id.toUpperCase(), save: null }, null, null],
  },
})

function played(): PlainMap {
  const state: PlainMap & { pets?: object[] } = {
    ...fullSave(),
    ...profile('a', 1),
    exp: null,
    activeIdx: 0,
    inv: { apple: 40, cake: 40 },
  }
  // The pet at `activeIdx` 0 is the one that deeds reach; at 20 it is hungry enough to accept
  // food.
  Object.assign(state.pets![0], {
    sat: 20,
    bond: 10,
    bondLvl: 50,
    sick: false,
  })
  return state
}

/** A page of its own: nothing of its memory is shared with the others. */
async function page() {
  // Without this reset a second call would get the same modules again, and with them the same `S`,
  // `writer` and `left`.
  vi.resetModules()
  const [save, deeds, feeding, session, observer, journal, schema, family] = await Promise.all([
    import('./shared-save'),
    import('./deeds'),
    import('./feeding'),
    import('../state/phone/save-session'),
    import('../garden/observer'),
    import('../economy/task-journal'),
    import('../state/schema'),
    import('../care/rules/family'),
  ])
  for (const module of [schema, family, journal, session, feeding]) module.install()
  observer.watchWrites()
  save.install()
  // Deeds need the state in memory: with `S` still null, `writeSave` would take the record for
  // another profile's and leave the page.
  save.readSave()
  return { ...save, ...deeds }
}

const pet = () => (phone.stored().pets as PlainMap[])[0]
const id = () => String(pet().id)
const reloaded = () => vi.mocked(location.reload).mock.calls.length

test('a deed changes its own fields, and leaves all others as the game has stored them', async () => {
  const lock = await page()
  const before = phone.stored()
  expect(lock.giveFood(id(), 'apple')).toMatchObject({ accepted: true })
  const after = phone.stored()
  const changed = Object.keys({ ...before, ...after }).filter(
    key => JSON.stringify(before[key]) !== JSON.stringify(after[key]),
  )
  // The list is exact. `lastSeen` is missing from it because a deed leaves the pet's time away
  // untouched, while `extSeq` goes up with each stored deed.
  expect(changed.sort()).toEqual(['extSeq', 'inv', 'pets', 'stats', 'unlocks'])
  expect(after.inv).toEqual({ apple: 39, cake: 40 })
  expect((after.pets as unknown[]).slice(1)).toEqual((before.pets as unknown[]).slice(1))
  expect(after.unlocks).toMatchObject({ tasks042: { care: { feed: true } } })
})

test('a tap on the lock screen costs the pet nothing of its night', async () => {
  const asleep = { ...pet(), ene: 15, sat: 90, sleeping: true, sleepReason: 'manual' }
  phone.elsewhere({ lastSeen: Date.now() - 10 * HOUR, pets: [asleep] })
  const lock = await page()
  expect(lock.giveBoop(id())).toBe(true)
  const [{ setState }, { load }, { offlineSim }] = await Promise.all([
    import('../state/game-state'),
    import('../state/load'),
    import('../care/rules/catch-up'),
  ])
  // Had the boop moved `lastSeen` to now, the gap would be close to zero, and the pet would still
  // lie there with its 15 energy.
  const morning = load()!
  setState(morning)
  expect(offlineSim()?.gap).toBeGreaterThanOrEqual(10 * HOUR)
  expect(morning.pets[0]).toMatchObject({ ene: 100, sleeping: false })
})

test('what the pet refuses leaves no trace in the store', async () => {
  phone.elsewhere({ pets: [{ ...pet(), sat: 99 }] })
  const lock = await page()
  const before = JSON.stringify(phone.stored())
  // Three ways to refuse: the pet is full at 99, there is no pizza in the inventory, and the id
  // isn't that of the leading pet.
  expect(lock.giveFood(id(), 'apple')).toBe('full')
  expect(lock.giveFood(id(), 'pizza')).toBe(false)
  expect(lock.giveBoop('another pet')).toBe(false)
  expect(JSON.stringify(phone.stored())).toBe(before)
})

test('while the phone holds the pet back, nothing is written', async () => {
  const lock = await page()
  // Each round starts from the permitted values and spoils just one of them, so every condition of
  // the gate has to hold the pet back alone.
  for (const held of [{ active: false }, { profileId: 'b' }, { epoch: 2 }]) {
    Object.assign(allowed, { active: true, profileId: 'a', epoch: 1 }, held)
    expect([lock.isReady(), lock.giveBoop(id())]).toEqual([false, false])
  }
  // The same page can write again once the answer fits its binding; being held back doesn't end
  // its session.
  Object.assign(allowed, { profileId: 'a', epoch: 1 })
  expect(lock.giveBoop(id())).toBe(true)
})

test('a failed write loses nothing and says so', async () => {
  const lock = await page()
  const failed = vi.fn()
  lock.saveFailed.on(failed)
  const before = phone.stored()
  phone.fail('write', 'conflict', { times: 1 })
  // The entries are evaluated from left to right, so the calls and the store are read after the
  // deed has failed.
  expect([lock.giveBoop(id()), failed.mock.calls.length, phone.stored()]).toEqual([false, 1, before])
  // The phone has stored it, and only its answer was lost
  phone.fail('write', 'lost', { times: 1 })
  // One more in `extSeq`, not two: the deed whose answer was lost counts as stored and isn't
  // stored a second time.
  expect([lock.giveBoop(id()), phone.stored().extSeq]).toEqual([true, Number(before.extSeq) + 1])
})

test('with another profile in the record the page begins anew, once, and writes nothing more', async () => {
  const lock = await page()
  const petId = id()
  // The record is replaced from outside under its current revision and profile, while the page
  // still holds the state of profile a.
  const { revision, profileId, epoch } = phone.record.read() as never
  const next = { ...phone.stored(), ...profile('b', 2), extSeq: revision + 1 }
  phone.record.manage(revision, profileId, epoch, JSON.stringify(next))
  Object.assign(allowed, { profileId: 'b', epoch: 2 })
  expect([lock.giveBoop(petId), lock.giveBoop(petId)]).toEqual([false, false])
  lock.readSave()
  // `readSave` finds the other profile, empties the page's state and leads to one reload; the
  // record must still be exactly `next`.
  expect([reloaded(), lock.buddy(), phone.stored()]).toEqual([1, null, next])
})

test('of thousands of deeds on three pages nothing is lost and nothing doubled', {
  timeout: 60_000,
}, async () => {
  const [lock, overlay] = [await page(), await page()]
  // The third page is the running game, loaded by hand: after this reset its `S` and its unsaved
  // changes are separate from those of `lock` and `overlay`.
  vi.resetModules()
  const store = await import('../state/save')
  const { load } = await import('../state/load')
  const memory = await import('../state/game-state')
  ;(await import('../state/test-fields')).installFields()
  const { saveStore: ZibboStore007 } = await import('../state/save-port')
  // As the running game takes over what another page has stored
  const adopt = () => {
    const raw = ZibboStore007.read()
    // Read before `inStep` and put back after it, so that purchases not yet stored stay marked for
    // the next save.
    const unsaved = store.dirty
    store.inStep(store.withOwnDeeds(load(raw)!, raw))
    if (unsaved) store.markDirty()
  }
  store.adoptFresh.fill(adopt)
  store.inStep(load()!)

  // A fixed seed gives the same order of deeds in each run, so a failure can be repeated.
  const random = mulberry32(33)
  const some = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]
  const petId = id()
  // What the store must hold in the end, counted beside it; a deed enters here only if its page
  // reported it as done.
  const sum = { apple: 40, cake: 40, coins: Number(phone.stored().coins), feeds: 0, boops: 0, bond: 10 }
  const feeds = Number((phone.stored().stats as PlainMap).feeds)
  const deeds = {
    feed(outside: typeof lock) {
      const food = some(['apple', 'cake'] as const)
      const meal = outside.giveFood(petId, food)
      if (!meal || meal === 'full') return
      sum[food]--
      sum.feeds++
      sum.bond += meal.bondDelta
    },
    boop(outside: typeof lock) {
      if (!outside.giveBoop(petId)) return
      sum.boops++
      sum.bond += 0.3
    },
    answer(outside: typeof lock) {
      if (outside.giveAnswer(petId, 'hug', 'always')) sum.bond += 2
    },
    buy() {
      // Taken anew in each call, because `adopt` can put another state in place of the one seen
      // before.
      const { S } = memory
      const food = some(['apple', 'cake'] as const)
      S.coins -= 3
      S.inv[food] += 2
      sum.coins -= 3
      sum[food] += 2
      store.markDirty()
    },
    hunger() {
      // Makes the pet hungry again; without this it would soon be full and refuse nearly all
      // further meals.
      memory.S.pets[0].sat = 20
      store.markDirty()
    },
    save: () => store.save(),
  }
  for (let i = 0; i < 3000; i++)
    deeds[some(Object.keys(deeds) as (keyof typeof deeds)[])](some([lock, overlay]))
  store.markDirty()
  // A save can come back false, so it is repeated until the game's last changes are in the record
  // that the checks read.
  while (!store.save());
  const end = phone.stored() as PlainMap & { stats: PlainMap; inv: object }
  // Guards the test itself: if most meals had been refused, the sums below would match without
  // proving much.
  expect(sum.feeds).toBeGreaterThan(100)
  expect(end.inv).toEqual({ apple: sum.apple, cake: sum.cake })
  expect([end.coins, end.stats.feeds, end.stats.boops]).toEqual([sum.coins, feeds + sum.feeds, sum.boops])
  // Many steps of 0.3 add up with rounding errors, so the bond is compared to six places and not
  // exactly.
  expect(pet().bond).toBeCloseTo(sum.bond, 6)
})
