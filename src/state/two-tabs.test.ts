/*
 * Plays several tabs of one browser inside a single test process and checks that no tab's coins
 * get lost when they store at the same time. All tabs write into one shared map, but each reads
 * its own copy, which catches up with the others only when deliver is called. Between a write and
 * its delivery a tab therefore works on outdated storage, and that is the gap the tests aim at.
 */
import { expect, test, vi } from 'vitest'
import { mulberry32 } from '../core/seeded'
import { SAVE_KEY } from './save-port'
import { testDevice } from './test-device'

/** One browser. Each tab reads its own copy of the storage, and hears of the others' writes a little later. */
function browser() {
  const { cells } = testDevice()
  const tabs: { seen: string | null; hear(event: object): void }[] = []
  let news: (() => void)[] = []
  return {
    stored: () => JSON.parse(cells.get(SAVE_KEY)!),
    put: (state: object) => void cells.set(SAVE_KEY, JSON.stringify(state)),
    deliver() {
      // The queue is emptied before anyone is told, so a write made by a listener waits for the
      // next delivery.
      const due = news
      news = []
      for (const tell of due) tell()
    },
    async tab() {
      const own = { seen: cells.get(SAVE_KEY) ?? null, hear(_event: object) {} }
      tabs.push(own)
      // Fresh modules give each tab its own S, dirty flag and origin, as separate pages have.
      vi.resetModules()
      const storage = {
        getItem: () => own.seen,
        setItem(key: string, newValue: string) {
          const oldValue = cells.get(key) ?? null
          own.seen = newValue
          cells.set(key, newValue)
          // As in a browser, the writing tab gets no storage event itself.
          for (const other of tabs.filter(tab => tab !== own))
            news.push(() => {
              other.seen = cells.get(key)!
              other.hear({ key, oldValue, newValue })
            })
        },
      }
      vi.stubGlobal('addEventListener', (_type: string, hear: typeof own.hear) => {
        own.hear = hear
      })
      const [store, memory, { load }, fields, { atomic }, twoTabs, { setEntered }, { saveStore }] =
        await Promise.all([
          import('./save'),
          import('./game-state'),
          import('./load'),
          import('./test-fields'),
          import('./transactions'),
          import('./two-tabs'),
          import('./playing'),
          import('./save-port'),
        ])
      fields.installFields()
      twoTabs.install()
      setEntered(true)
      // There is one global localStorage for all tabs, so the tab's own is put in place before
      // each piece of work. That holds only while the work is synchronous.
      const act = <T>(work: () => T): T => {
        vi.stubGlobal('localStorage', storage)
        return work()
      }
      // save calls this when the stored revision is ahead of memory; unsaved coins are merged into
      // the newer state.
      store.adoptFresh.fill(() => {
        const raw = saveStore.read()
        store.goOnFrom(store.withOwnDeeds(load(raw)!, raw))
      })
      act(() => store.inStep(load()!))
      return {
        earn: (coins: number) =>
          act(() => {
            memory.S.coins += coins
            store.markDirty()
          }),
        save: () => act(store.save),
        takePresent: () =>
          act(() =>
            atomic('login-day:1', state => {
              state.coins += 50
            }),
          ),
      }
    },
  }
}

test('what two tabs store in the same moment stays, and a present that both have taken counts once', async () => {
  const { put, stored, tab, deliver } = browser()
  put({ v: 4, onboarded: true, extSeq: 5, coins: 0 })
  const tabs = [await tab(), await tab()]
  /** Whoever finds that the other was quicker stores at the next opportunity. */
  const settle = () => {
    for (const { save } of tabs) {
      // save answers undefined when it only took over a newer state, and false when nothing was
      // stored; only true ends the loop.
      while (!save());
      deliver()
    }
  }
  const random = mulberry32(5)
  let coins = 0
  for (let i = 0; i < 100; i++) {
    for (const one of random() < 0.5 ? tabs : [...tabs].reverse()) {
      const earned = Math.floor(random() * 9)
      one.earn(earned)
      coins += earned
      if (random() < 0.7) one.save()
      if (random() < 0.3) deliver()
    }
    deliver()
  }
  settle()
  expect(stored().coins).toBe(coins)
  // Nothing is delivered between the two, so the second tab cannot know that the present is taken.
  for (const { takePresent } of tabs) expect(takePresent().ok).toBe(true)
  deliver()
  settle()
  expect(stored().coins).toBe(coins + 50)
})

/** Two tabs that know of all that is stored. */
async function twoTabs() {
  const { put, stored, tab, deliver } = browser()
  put({ v: 4, onboarded: true, extSeq: 5, coins: 0 })
  const [one, other] = [await tab(), await tab()]
  // This raises revision 5 to 6. The other tab then finds 6 ahead of its 5 and takes it over, so
  // both start level.
  one.save()
  deliver()
  // It finds that, and only takes it over
  other.save()
  return { one, other, deliver, coins: () => stored().coins }
}

test('what is stored in two steps stays, though another tab stores something in the same moment', async () => {
  const { one, other, deliver, coins } = await twoTabs()
  for (const earned of [5, 3]) {
    one.earn(earned)
    one.save()
  }
  // This tab still counts from 6 and makes revision 7, while the first has already reached 8.
  other.earn(1)
  other.save()
  deliver()
  while (!one.save());
  expect(coins()).toBe(9)
})

test('whoever finds a present taken in another tab goes on from there', async () => {
  const { one, other, deliver, coins } = await twoTabs()
  one.takePresent()
  deliver()
  other.earn(1)
  expect(other.takePresent().ok).toBe(false)
  one.earn(7)
  one.save()
  deliver()
  other.earn(2)
  while (!other.save());
  // 50 for the one present, and 1 + 7 + 2 earned.
  expect(coins()).toBe(60)
})
