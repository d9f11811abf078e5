/*
 * Checks the rules of arena fights by building fights in memory: levels of duellists, changes of
 * fighters in teams, allowed moves, the turn row against a boss, the time limit and the league
 * counts. Small builders supply pets and opponents, and the tests then set hit points, statuses or
 * counters directly on the fight before ending a turn. The random sources passed in are a constant
 * or a seeded generator, so outcomes repeat.
 */
import { expect, test } from 'vitest'
import { family } from '../../care/rules/test-family'
import { mulberry32 } from '../../core/seeded'
import type { PetRecord } from '../../state/records'
import { type ArenaFight, newDuel, newTeamFight, type Opponent, stranger } from './arena-fight'
import { type BossFight, bossPreview, endBossTurn, newBossFight } from './boss'
import { endTurn, healthQuote, mayUse } from './exchange'
import { countFight, freshLeagues, takeDuelToken } from './league'
import { applyStatus } from './statuses'

const TAL = { atk: 3, def: 3, spd: 3 }
/**
 * With two pets standing, the boss's choice is index floor(0.5 * 2) = 1, so it goes for the
 * second.
 */
const random = () => 0.5

const champion = (species: string, klv: number, more: Partial<PetRecord> = {}) => ({
  pet: family('standard', { species, klv, tal: TAL, bondLvl: 1, ...more })[0],
  petIdx: 0,
})

const visitor = (klv: number): Opponent => ({ ...stranger('mopsi', 'kid'), k: klv, tl: [0, 6, 6] })

// In the fair league the higher level is cut to three above the lower: 20 against 5 becomes 8, and
// 90 against 20 becomes 23. The open league leaves the 20 alone.
test.each<[what: string, foe: Opponent, open: boolean, levels: number[]]>([
  ['a visitor in the fair league', visitor(5), false, [8, 5]],
  ['a visitor in the open league', visitor(5), true, [20, 5]],
  ['a stronger visitor', visitor(90), false, [20, 23]],
  ['a stranger', stranger('boo', 'teen'), false, [20, 20]],
])('%s is met at levels that suit', (_what, foe, open, levels) => {
  const { A, B } = newDuel(champion('glibbi', 20), foe, open, random)
  expect([A.klv, B.klv]).toEqual(levels)
})

test('a fight is a snapshot: the pet at home feels nothing of it', () => {
  const own = champion('glibbi', 20, { bondLvl: 50 })
  const fight = newDuel(own, visitor(20), false, random)
  expect(fight).toMatchObject({
    turn: 'A',
    bg: 'lichtung',
    A: { atk: 36, petIdx: 0, ai: false },
    B: { ai: true },
  })
  // The copy is needed because comparing the pet with itself would pass even if the fight wrote to
  // it.
  const before = structuredClone(own.pet)
  Object.assign(fight.A, { hp: 0, atk: 1 })
  expect(own.pet).toEqual(before)
})

test('the bench comes in for whoever falls, and the side loses with its last fighter', () => {
  const own = [champion('glibbi', 5), champion('boo', 9)] as const
  const fight = newTeamFight(own, [stranger('mopsi', 'kid'), stranger('nyx', 'kid')], false, random)
  expect([fight.B.klv, fight.teamB?.[1].klv]).toEqual([5, 9])
  fight.B.hp = 0
  expect(endTurn(fight, random)).toMatchObject({
    winner: null,
    transition: { events: [{ kind: 'swap', side: 'B' }] },
  })
  expect([fight.B.species, fight.activeB]).toEqual(['nyx', 1])
  // One of two fighters has fallen and the other is fresh, so about half the side's health is
  // left.
  expect(healthQuote(fight, 'B')).toBeCloseTo(0.5, 1)
  Object.assign(fight, { turn: 'A' })
  fight.B.hp = 0
  expect(endTurn(fight, random)).toMatchObject({ winner: 'A', transition: null })
})

test('no fighter does what it can’t, whoever asks', () => {
  const { A } = newDuel(champion('luni', 5), visitor(5), false, random)
  // A move that still rests is refused although the pet knows it. `toString` is asked because a
  // plain key lookup would find it on every object.
  A.cd.luni3 = 2
  const asked = ['luni1', 'luni3', 'sammeln', 'boop', 'mopsi1', 'toString', '']
  expect(asked.filter(id => mayUse(A, id))).toEqual(['luni1', 'sammeln'])
})

/**
 * The default generator is made anew for each call, so two calls without an argument start with
 * the same boss.
 */
const bossFight = (random = mulberry32(3)): BossFight =>
  newBossFight(champion('glibbi', 12), champion('boo', 30), false, random)

test('a boss is a level above the stronger pet, and nearly as tough as both', () => {
  const fight = bossFight()
  const [first, second] = fight.teamA
  expect(fight.B).toMatchObject({ klv: 31, max: Math.round((first.max + second.max) * 0.9) })
  expect([first.klv, second.klv]).toEqual([12, 30])
  expect(newBossFight(champion('glibbi', 12), null, false, random).teamA[1]).toMatchObject({
    klv: 12,
    petIdx: -1,
  })
})

/** Who acts in the next turns, as the fight really goes. */
const acting = (fight: BossFight, turns: number) =>
  Array.from({ length: turns }, () => {
    // The boss has to be recognised by `turn`, since during its turn `fight.A` holds the pet it
    // attacks.
    endBossTurn(fight, random)
    return fight.turn === 'B' ? 'boss' : fight.A.species
  })

test('two pets and the boss take turns; whoever is held is passed over once, as the preview says', () => {
  // The row moves on before it picks, and it starts at place 0, so the second pet comes first
  // here.
  expect(acting(bossFight(), 4)).toEqual(['boo', 'boss', 'glibbi', 'boo'])
  const fight = bossFight()
  fight.teamA[1].charm = true
  applyStatus(fight.B, 'stun')
  // Asked before the turns are played, because playing them uses up the holds that the preview
  // counts.
  expect(bossPreview(fight, 4)).toEqual(['A', 'A', 'B', 'A'])
  expect(acting(fight, 4)).toEqual(['glibbi', 'boo', 'boss', 'glibbi'])
})

test('poison and shield run out in a boss fight too, and poison can end it', () => {
  const fight = bossFight()
  for (const id of ['gift', 'schild'] as const) applyStatus(fight.B, id)
  // Nine turns are three rounds, so the boss's place comes up three times and poison bites three
  // times, each bite rounded by itself.
  acting(fight, 9)
  expect(fight.B.status).toEqual([])
  expect(fight.B.hp).toBe(fight.B.max - 3 * Math.round(fight.B.max * 0.08))
  applyStatus(fight.B, 'gift')
  fight.B.hp = 1
  // Boo acts first, which makes the boss next in the row; the poison then takes its last point
  // before it can act.
  acting(fight, 1)
  expect(endBossTurn(fight, random)).toMatchObject({ winner: 'A', events: [{ kind: 'poison' }] })
})

test('the boss attacks whoever still stands, and wins when nobody does', () => {
  const fight = bossFight()
  fight.teamA[0].hp = 0
  expect(acting(fight, 3)).toEqual(['boo', 'boss', 'boo'])
  fight.teamA[1].hp = 0
  expect(endBossTurn(fight, random).winner).toBe('B')
})

test('time is up after fifty actions with a team, and equal health is enough against a boss', () => {
  // With 49 actions done, the turn that ends now is the fiftieth.
  const last = (fight: ArenaFight) => Object.assign(fight, { actions: 49 })
  expect(endBossTurn(last(bossFight()) as BossFight, random)).toMatchObject({ winner: 'A', timeUp: true })
})

test('leagues count apart, and a week has three duel tokens', () => {
  const record = freshLeagues()
  countFight(record, 'offen', true)
  expect(record).toEqual({ ged: { w: 0, l: 0 }, offen: { w: 1, l: 0 } })
  // The same record goes through all five calls, so the fourth in one week is refused and a new
  // week counts afresh.
  const taken = { wk: '', n: 0 }
  const weeks = ['2026-W1', '2026-W1', '2026-W1', '2026-W1', '2026-W2']
  expect(weeks.map(week => takeDuelToken(taken, week))).toEqual([true, true, true, false, true])
})
