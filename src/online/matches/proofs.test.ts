/*
 * Runs the crediting of match rewards against a phone and a server that are built in the test,
 * with requests and writes that fail on demand. Before each test a save is stored, loaded and
 * bound to a session, and a LocalAwards is built over them. Most tests then push proofs into the
 * server's list, call recover() and read the result back from what the phone has stored. The
 * signed-in player, the armed fault and the world are shared variables that the callbacks read
 * when they are called, so a test can change them between or even during recoveries.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { testWorld } from '../../../host/server/test-world'
import type { PlainMap } from '../../core/numbers'
import { HOUR, now } from '../../core/time'
import { finishAward } from '../../economy/awards/recovery'
import { setState } from '../../state/game-state'
import { load } from '../../state/load'
import { install, LocalSession } from '../../state/phone/save-session'
import { testPhone } from '../../state/phone/test-phone'
import { commit, inStep } from '../../state/save'
import { saveStore } from '../../state/save-port'
import { installFields } from '../../state/test-fields'
import { fullSave } from '../../surfaces/test-save'
import { LocalAwards } from './proofs'
import { type AwardReceipt, trimReceipts } from './receipts'

installFields()
install()

const LINE = '5b0a6f0e-6a0b-4c3e-9d55-000000000001'
/**
 * Pads the number to a full id, so id(9) ends in 000000000009. Lines, rewards and matches must all
 * pass isUuid, or the proof is refused before anything is credited.
 */
const id = (n: number) => `00000000-0000-4000-8000-${String(n).padStart(12, '0')}`

let phone: ReturnType<typeof testPhone>
let world: ReturnType<typeof testWorld>
let player: ReturnType<typeof world.join>
let owner: string
let awards: LocalAwards
/** What goes wrong with the next request whose path holds the word. */
let trouble: { path: string; how: 'gone' | 'lost' } | null

beforeEach(() => {
  // The installed session outlives a test, so the previous one is closed before a new phone takes
  // its place.
  LocalSession.installed?.close()
  const state = {
    ...fullSave(),
    coins: 10,
    _localAwards04: {},
    _localSave04: { lineId: LINE, parents: [id(9)] },
  }
  phone = testPhone()
  // The save has to be on the phone before load() can read it, and the session is installed on top
  // of that.
  phone.record.initialize(JSON.stringify(state))
  inStep(load()!)
  new LocalSession().install({ failed: () => {} })
  world = testWorld()
  player = world.join('Mia')
  owner = [...world.server.world.players.values()][0].id
  trouble = null
  awards = new LocalAwards({
    store: { stateHash: saveStore.stateHash, write: (next, before) => commit(next, before, {}) },
    session: () => LocalSession.installed,
    player: () => owner,
    async request(method, path, body) {
      // A fault hits the first request whose path contains its word and is then used up, so the
      // next recovery gets through. LINE matches only the request for the list, because an
      // acknowledgement carries the line in its body.
      const fault = trouble && path.includes(trouble.path) ? trouble.how : null
      if (fault) trouble = null
      // With 'gone' the server is not asked at all. With 'lost' it is asked and does its work, and
      // only then does the phone see a failure.
      const answer = fault === 'gone' ? null : player.ask(method, path, body as PlainMap)
      if (!answer || fault || answer.status !== 200) throw new Error('REQUEST_TIMEOUT')
      return answer.data
    },
    finish: finishAward,
    prepare() {},
    adopt: () => inStep(load()!),
    clock: now,
  })
})

const petId = () => (phone.stored().pets as { id: string }[])[0].id

/**
 * Puts a proof straight into the server's list. Reward ids follow the length of the list (id(100),
 * then id(101)), while the match stays id(1), so two plain calls make two rewards for one match.
 * What is given in `more` is spread last and replaces any field.
 */
function issue(more: PlainMap = {}): void {
  const original = { matchId: 'm1', game: 'c4', winner: 0, scores: [9, 3], mode: 'standard', resultHash: 'h' }
  const { proofs } = world.server.world
  const proof = {
    schema: 1 as const,
    rewardId: id(proofs.length + 100),
    matchId: id(1),
    playerId: owner,
    lineId: LINE,
  }
  proofs.push({ ...proof, family: 'legacy', mode: 'c4', petId: petId(), seat: 0, original, ...more })
}

const games = () => (phone.stored().stats as { games: number }).games
const receipts = () => Object.values(phone.stored()._localAwards04 as Record<string, AwardReceipt>)

const goWrong = (path: string, how: 'gone' | 'lost') => {
  trouble = { path, how }
}

/**
 * Each fault is armed by a function, since the phone it may act on is made anew for each test. One
 * reward takes two writes: the credit with its receipt, then the receipt marked as acknowledged.
 * `after: 1` lets the first of them pass.
 */
const FAULTS: [string, () => void][] = [
  ['nothing goes wrong', () => {}],
  ['the server is gone', () => goWrong(LINE, 'gone')],
  ['the list is lost', () => goWrong(LINE, 'lost')],
  ['the acknowledgement never arrives', () => goWrong('/ack', 'gone')],
  ['the answer to the acknowledgement is lost', () => goWrong('/ack', 'lost')],
  ['the write is refused', () => phone.fail('write', 'storage_full', { times: 1 })],
  ['the write is done, but its answer lost', () => phone.fail('write', 'lost', { times: 1 })],
  ['the second write is refused', () => phone.fail('write', 'storage_full', { after: 1, times: 1 })],
]

test.each(FAULTS)('a reward comes once when %s', async (_what, happen) => {
  issue()
  const before = games()
  happen()
  // The first round may reject, for instance when the list can't be fetched or the write is
  // refused. The second makes up for what was missed, and the third shows that nothing is paid
  // again.
  await awards.recover().catch(() => 0)
  await awards.recover()
  await awards.recover()
  const [receipt] = receipts()
  expect([phone.stored().coins, games()]).toEqual([10 + receipt.coins, before + 1])
  expect(receipt).toMatchObject({ matchId: id(1), newBest: true, acknowledged: true })
  expect([receipt.coins > 0, receipts().length, world.server.world.proofs]).toEqual([true, 1, []])
})

test('a night counts for the pets, also when a reward comes before they are looked after', async () => {
  const evening = phone.stored().lastSeen
  // Only Date is faked, so promises and timers go on as usual. Nine hours later credit() must
  // still put the old lastSeen back, or the night would count as caught up with.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 9 * HOUR })
  issue()
  expect(await awards.recover()).toBe(1)
  expect(phone.stored().lastSeen).toBe(evening)
  vi.useRealTimers()
})

test('two rewards for one match pay once, and a reward for the save before this one comes too', async () => {
  issue()
  issue()
  // id(9) is the parent line in the stored save, so recover() asks for its list as well.
  issue({ lineId: id(9), matchId: id(2), original: { matchId: 'm2', game: 'c4', winner: 1, score: 1 } })
  const before = games()
  expect(await awards.recover()).toBe(2)
  expect([games(), world.server.world.proofs]).toEqual([before + 2, []])
  // The second reward finds its match already paid: it gets a receipt worth 0 coins and is
  // acknowledged, but isn't counted, hence 2 and not 3.
  expect(receipts().map(({ coins }) => coins > 0)).toEqual([true, false, true])
})

test('the pet that has played gets its reward, whoever is active; one that is gone keeps it waiting', async () => {
  const [, ben] = phone.stored().pets as { id: string; joy: number }[]
  issue({ petId: ben.id })
  // No pet has this id, so credit() answers null: there is no receipt and no acknowledgement, and
  // the proof stays on the server.
  issue({ petId: 'gone', original: { matchId: 'm3', game: 'c4' } })
  expect(await awards.recover()).toBe(1)
  const { pets, activeIdx } = phone.stored() as { pets: { joy: number }[]; activeIdx: number }
  // Joy that already stands at 100 can't show a rise, so that case is let through.
  expect([pets[1].joy > ben.joy || ben.joy === 100, activeIdx]).toEqual([true, 0])
  expect(world.server.world.proofs).toHaveLength(1)
})

// Each row replaces fields of a good proof. isProof() doesn't look at the seat or the scores, so
// those two rows have to be refused later, while the reward is worked out; the others fail in
// isProof() itself.
test.each<[string, PlainMap]>([
  ['of another player', { playerId: id(7) }],
  ['of a game that was not played', { mode: 'boop' }],
  ['without a name', { rewardId: '../account' }],
  ['of an unknown kind', { family: 'gift' }],
  ['that breaks the rules of the game', { seat: 5 }],
  ['with scores of another kind', { original: { matchId: 'm1', game: 'c4', scores: 'many' } }],
  ['of nothing', { original: null }],
])('a proof %s stays aside, and the next one is paid', async (_what, more) => {
  issue()
  issue({ matchId: id(2), original: { matchId: 'm2', game: 'c4', winner: 0 } })
  const [first, next] = world.server.world.proofs
  // Kept so that acknowledgements still reach the real server while the list is replaced.
  const { ask } = player
  // The server lists whatever it has
  player.ask = (method, path, body) =>
    path.endsWith(LINE)
      ? { status: 200, data: { awards: [{ ...first, ...more }, next] } }
      : ask(method, path, body)
  expect(await awards.recover()).toBe(1)
  expect(receipts()).toMatchObject([{ matchId: id(2), acknowledged: true }])
  expect(awards.lastError).toMatch(/_BINDING$/)
})

test('a reward that changes after it was credited is refused, and so is one for a player who has left', async () => {
  issue()
  trouble = { path: '/ack', how: 'gone' }
  await awards.recover()
  // The receipt holds the hash of the whole proof, so one changed field is enough for a mismatch
  // under the same reward id.
  world.server.world.proofs[0].seat = 1
  expect([await awards.recover(), awards.lastError, receipts().length]).toEqual([0, 'AWARD_BINDING', 1])
  // recover() reads the player before it first waits. When the answer arrives, look() finds
  // another one and rejects the whole round instead of setting one proof aside.
  const asked = awards.recover()
  owner = id(8)
  await expect(asked).rejects.toThrow('MATCH_PROFILE_CHANGED')
})

test('only rewards that the server has forgotten are forgotten', () => {
  const state = setState(load()!) ?? load()!
  const all = Array.from({ length: 140 }, (_, at) => [id(at), { at, acknowledged: at > 4 }])
  Object.assign(state, { _localAwards04: Object.fromEntries(all) })
  trimReceipts(state)
  const kept = Object.values(state._localAwards04!)
  // Of 140 receipts the five oldest are unacknowledged. All five stay, along with 128 of the 135
  // others, which makes 133.
  expect([kept.length, kept.filter(({ acknowledged }) => !acknowledged).length]).toEqual([133, 5])
})
