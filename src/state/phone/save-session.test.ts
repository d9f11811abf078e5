/*
 * Exercises LocalSession on a test phone: single writes, batches, refused writes with their retry,
 * and the end of a session. Each test starts with a stored record of revision 5 and 10 coins, the
 * same state in S, and a new session that reports failures to one shared mock. The tests change S,
 * save, and compare memory with the store, which may differ only while something still waits to be
 * written.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { S, setState } from '../game-state'
import { defaultState, load } from '../load'
import { adoptFresh, inStep, save, setDirty, setWiping, withOwnDeeds } from '../save'
import { newest, saveStore } from '../save-port'
import { installFields } from '../test-fields'
import { atomic } from '../transactions'
import { install, LocalSession } from './save-session'
import { testPhone } from './test-phone'

installFields()
install()

let phone: ReturnType<typeof testPhone>
let session: LocalSession
const failed = vi.fn()
const reasons = () => failed.mock.calls.map(([error]) => error.message)

beforeEach(() => {
  // install throws while another session is installed, so the one left by the test before has to
  // go first.
  LocalSession.installed?.close()
  setWiping(false)
  failed.mockClear()
  phone = testPhone()
  phone.record.initialize(JSON.stringify({ ...defaultState(), extSeq: 5, onboarded: true, coins: 10 }))
  setState(load())
  session = new LocalSession().install({ failed, memoryState: () => S })
})

const earn = (coins = 1) => {
  S.coins += coins
  return save()
}

test('changes of one moment are stored together, right after it', async () => {
  const commit = vi.fn(() => save())
  // The first call queues a microtask and the other two find it queued. Nothing is stored until
  // the await, then one commit writes 10 + 3 = 13 coins as revision 6.
  for (let i = 0; i < 3; i++) {
    S.coins++
    session.changed(commit, failed)
  }
  expect(phone.stored()).toMatchObject({ extSeq: 5, coins: 10 })
  await null
  expect([commit.mock.calls.length, phone.stored(), phone.told]).toMatchObject([
    1,
    { extSeq: 6, coins: 13 },
    ['pet-local-saved04'],
  ])
})

test('what another page writes is seen at once, though this page has just heard its own text', () => {
  expect([earn(), saveStore.readRecord()]).toMatchObject([true, { revision: 6 }])
  phone.elsewhere({ coins: 50 })
  expect(saveStore.readRecord()).toMatchObject({ revision: 7 })
  // The gift has to build on the other page's 50 coins, giving 51. Starting from this page's own
  // text with 11 would give 12.
  expect(atomic('gift', state => void state.coins++)).toMatchObject({ ok: true, state: { coins: 51 } })
})

test('a batch is one write with its last revision, and what reads inside of it sees its steps', () => {
  const result = session.atomic(() => {
    earn()
    // Inside the batch readRecord answers with the virtual record, here revision 6, while the
    // phone still holds 10 coins. The gift makes it revision 7 with 12 coins, and only that is
    // written.
    expect(saveStore.readRecord()).toMatchObject({ revision: 6 })
    expect(phone.stored().coins).toBe(10)
    atomic('gift', state => void state.coins++)
    return 'done'
  })
  expect([result, phone.stored(), phone.told.length]).toMatchObject(['done', { extSeq: 7, coins: 12 }, 1])
})

test.each<[string, () => unknown, string[]]>([
  ['that says no', () => false, []],
  [
    'that breaks',
    () => {
      throw new Error('broken')
    },
    ['broken'],
  ],
  ['overtaken by another page', () => phone.elsewhere({ coins: 50 }), ['LOCAL_WRITE_CONFLICT']],
])('a batch %s leaves nothing behind', (_how, end, told) => {
  const live = S
  const run = () =>
    session.atomic(() => {
      earn()
      return end()
    })
  if (told[0] === 'broken') expect(run).toThrow('broken')
  else expect(run()).toBe(false)
  expect(reasons()).toEqual(told)
  // The state is refilled in place, so references to S stay valid. It takes what is stored at that
  // moment: 10 coins in the first two cases, 50 after the other page's write.
  expect([S === live, S.coins]).toEqual([true, phone.stored().coins])
  expect(earn()).toBe(true)
})

test('a refused batch waits with all it did until it can be stored', () => {
  phone.fail('write', 'storage_full')
  expect(session.atomic(() => earn(5))).toBe(false)
  expect([S.coins, phone.stored().coins, reasons()]).toEqual([15, 10, ['storage_full']])
  // A write beside a waiting batch is refused. The retry later stores the text that the batch
  // collected, so the phone ends at 15 and not at 16.
  expect([earn(), session.retryPending()]).toEqual([false, false])
  phone.sound()
  expect([session.retryPending(), session.retryPending(), phone.stored().coins]).toEqual([true, null, 15])
})

test('a waiting batch gives way to what another page has stored', () => {
  phone.fail('write')
  session.atomic(() => earn(5))
  phone.sound()
  phone.elsewhere({ coins: 77 })
  // The revision has moved on from where the batch began, so its 5 coins are dropped and memory
  // takes the 77.
  expect([session.retryPending(), S.coins, reasons().at(-1)]).toEqual([false, 77, 'LOCAL_WRITE_CONFLICT'])
})

test('what a batch has earned is not earned again when another page stores something next', () => {
  session.atomic(() => earn(5))
  phone.elsewhere({ coins: 20 })
  adoptFresh.fill(() => inStep(withOwnDeeds(load()!, newest)))
  S.coins++
  setDirty(true)
  save()
  // Only the coin earned after the batch counts as new: 20 + 1 = 21. Counting the batch's 5 again
  // would give 26.
  expect(S.coins).toBe(21)
})

test('a batch that was stored without an answer is done', () => {
  phone.fail('write', 'lost')
  phone.fail('read', 'throw', { after: 5 })
  session.atomic(() => earn(5))
  phone.sound()
  // Either true or null will do, depending on when the session learns that its write arrived; only
  // false would mean that it was given up or still fails.
  expect([session.retryPending(), phone.stored().coins, S.coins]).not.toContain(false)
  expect([phone.stored().coins, S.coins]).toEqual([15, 15])
})

test('the start of a round never waits: it has not begun', () => {
  phone.fail('write')
  const cause = { action: 'solo-start', game: 'fruit', runId: 'r', startGames: 0, playMode: 'ai' } as const
  // solo-start is listed with retry off, so the refused write is taken back at once: 10 - 3 = 7
  // returns to 10, and nothing is left pending.
  expect([session.withCause(cause, () => earn(-3)), session.pendingAtomic, S.coins]).toEqual([
    false,
    null,
    10,
  ])
})

test('a session belongs to one profile, and a closed one never writes again', () => {
  expect(() => new LocalSession().install()).toThrow('LOCAL_WRITER_IN_USE')
  session.atomic(() => {
    // Closing inside a batch keeps the session installed until the batch ends. The save that
    // follows therefore still meets the closed session and is refused, instead of going straight
    // to the store's own writer.
    session.close()
    return earn()
  })
  expect([reasons(), LocalSession.installed, phone.stored().coins]).toEqual([['PROFILE_CHANGED'], null, 10])
  expect(() => session.withCause({ action: 'photo-event' }, () => earn())).toThrow('PROFILE_CHANGED')
})
