/*
 * Plays online arena matches through `createMatch` and `applyCommand` and checks the states and
 * events that come back. A command names the revision it was made for; an accepted one yields a
 * new state, which the next command has to build on, while a refused one hands back the old state
 * with a code. Chance comes in as a function, so fixed values steer a blow and seeded generators
 * make a whole match repeatable.
 */
import { expect, test } from 'vitest'
import { mulberry32 } from '../../core/seeded'
import { movesFor } from './moves'
import { ArenaRules011 as arena, type OnlineArenaMatch } from './online-rules'
import type { FightSide } from './turns'

/**
 * `more` is spread last, so a test can also take a value away, as with `tal: undefined`.
 */
const pet = (species: string, klv = 5, more = {}) => ({
  species,
  klv,
  bondLvl: 1,
  tal: { atk: 3, def: 3, spd: 3 },
  ...more,
})

/**
 * Builds a new match at each call, which is why tests may change its fields directly.
 */
const match = (a = pet('mopsi'), b = pet('zahni', 12)) => arena.createMatch(a, b)
const steady = (value: number) => () => value

/** Plays one command that must be accepted. */
function play(state: OnlineArenaMatch, move: string, random: () => number) {
  // Acts for whichever side is on turn, so loops needn't keep track of the sides.
  const result = arena.applyCommand(state, state.turn, { revision: state.revision, move }, random)
  if (!result.ok) throw new Error(result.code)
  return result
}

// The cap is the lower level plus three: 5 + 3 = 8, so zahni fights at 8 instead of 12. With bond
// level 50, A's attack goes from 16 to 19 (16 × 1.2 = 19.2), while B's stays at 23 despite the
// same bond.
test('the stronger pet is lowered to three levels above the other, and only side A is helped by its bond', () => {
  expect(match()).toMatchObject({
    A: { atk: 16, def: 20, spd: 15, hp: 56, max: 56, klv: 5 },
    B: { atk: 23, def: 17, spd: 19, hp: 61, klv: 8 },
  })
  const loved = { bondLvl: 50 }
  expect(match(pet('mopsi', 5, loved), pet('zahni', 12, loved))).toMatchObject({
    A: { atk: 19, def: 24, spd: 18, hp: 56 },
    B: { atk: 23, def: 17, spd: 19 },
  })
  const open = arena.createMatch(pet('mopsi', 40), pet('zahni', 2), { levelCap: null })
  expect([open.A.klv, open.B.klv]).toEqual([40, 2])
})

test('one command gives one event, and leaves the match it was given alone', () => {
  const before = match()
  const text = JSON.stringify(before)
  let drawn = 0
  const { state, event } = play(before, 'mopsi2', () => {
    drawn++
    return 0.5
  })
  expect(event).toEqual({
    actor: 'A',
    move: 'mopsi2',
    action: { kind: 'hit', total: 5, crit: false, blocked: false },
    status: null,
    transition: { next: 'B', poison: 0, events: [] },
    winner: null,
    revision: 1,
  })
  expect(state).toMatchObject({
    actions: 1,
    revision: 1,
    ctb: { a: 0, b: 80 },
    queue: ['A', 'B', 'A', 'B', 'A'],
    B: { hp: 56 },
  })
  // The number of draws is part of the rules: one more or less would shift all later numbers of a
  // seeded generator.
  expect(drawn).toBe(3)
  expect(JSON.stringify(before)).toBe(text)
})

// Some rows break two rules at once and so fix the order of the checks: the version comes before
// the command's form, and the form before the revision. The turn "ctb" is a key of the match but
// no side, so being equal to `state.turn` isn't enough. "boop" exists as a move, yet doesn't
// belong to mopsi.
test.each<[code: string, change: object, actor: unknown, command: unknown, random?: unknown]>([
  ['RULE_VERSION', { ruleVersion: 'old' }, 'A', null],
  ['COMMAND_INVALID', {}, 'A', null],
  ['COMMAND_INVALID', {}, 'A', { revision: 7, move: 'mopsi2', inputId: 1 }],
  ['REVISION', {}, 'A', { revision: '0', move: 'mopsi2' }],
  ['MATCH_ENDED', { winner: 'B' }, 'A', { revision: 0, move: 'mopsi2' }],
  ['NOT_YOUR_TURN', {}, 'B', { revision: 0, move: 'zahni1' }],
  ['NOT_YOUR_TURN', { turn: 'ctb' }, 'ctb', { revision: 0, move: 'zahni1' }],
  ['MOVE_INVALID', {}, 'A', { revision: 0, move: 'boop' }],
  ['MOVE_INVALID', {}, 'A', { revision: 0, move: 'zahni1' }],
  ['MOVE_INVALID', {}, 'A', { revision: 0 }],
  ['COOLDOWN', { A: { ...match().A, cd: { mopsi1: 1 } } }, 'A', { revision: 0, move: 'mopsi1' }],
  ['RNG_REQUIRED', {}, 'A', { revision: 0, move: 'mopsi2' }, 0.5],
])('%s refuses a command, %j', (code, change, actor, command, random = steady(0.5)) => {
  const state = { ...match(), ...change } as OnlineArenaMatch
  const result = arena.applyCommand(state, actor as FightSide, command as never, random as never)
  expect(result).toEqual({ ok: false, code, state })
  // The very same object comes back, not just an equal one.
  expect(result.state).toBe(state)
})

test('a generator is believed only from 0 to below 1, and asked only when it is needed', () => {
  for (const value of [1, -0.1, Number.NaN]) {
    expect(() => play(match(), 'mopsi1', steady(value))).toThrow('INVALID_RNG')
    // Gathering draws nothing, so even a broken generator does no harm here.
    expect(play(match(), 'sammeln', steady(value)).event.action).toEqual({ kind: 'gather', amount: 3 })
  }
})

test('a charmed pet loses its turn, and a poisoned one may fall at its own', () => {
  // 0.3 lies below both the 0.9 to hit and the 0.4 to charm, so the blow lands and costs B its
  // turn.
  const charmed = play(match(), 'mopsi3', steady(0.3))
  expect(charmed.event.transition).toEqual({ next: 'A', poison: 0, events: [{ kind: 'charm', side: 'B' }] })
  expect(charmed.state.queue).toHaveLength(5)

  // The blow leaves B at most 4 of its 12 hit points, and the poison takes those when B's turn
  // begins. A wins although B is next, and `actions` stays at 0.
  const state = match(pet('zahni'), pet('mopsi'))
  state.B.hp = 12
  state.B.status = [{ id: 'gift', dur: 3 }]
  state.queue = ['B']
  const { event, state: after } = play(state, 'zahni1', steady(0.5))
  expect(event).toMatchObject({ winner: 'A', transition: { next: 'B', poison: 4 } })
  expect(after).toMatchObject({ stage: 'over', actions: 0, B: { hp: 0 } })
})

test('a move with cooldown 3 rests for three own turns', () => {
  let state = match(pet('grummel'), pet('grummel'))
  // With this many hit points nobody falls before the fourth look at the cooldown.
  state.A.max = state.A.hp = state.B.max = state.B.hp = 900
  const ready: boolean[] = []
  state = play(state, 'grummel1', steady(0.5)).state
  while (ready.length < 4) {
    if (state.turn === 'A') ready.push(!state.A.cd.grummel1)
    state = play(state, 'sammeln', steady(0.5)).state
  }
  expect(ready).toEqual([false, false, false, true])
})

test('after thirty actions the fitter pet wins, and equal ones leave it to one draw', () => {
  const winner = (hurt: number, random: () => number) => {
    const state = match(pet('mopsi'), pet('mopsi'))
    state.B.hp -= hurt
    state.actions = 29
    return play(state, 'sammeln', random).event.winner
  }
  // A generator that gives 2 would be refused if asked, so the first case proves that unequal
  // health needs no draw. Between equals, 0.4 gives the win to A and 0.5 to B.
  expect([winner(20, steady(2)), winner(0, steady(0.4)), winner(0, steady(0.5))]).toEqual(['A', 'A', 'B'])
})

test.each<[code: string, change: object]>([
  ['INVALID_SPECIES', { species: 'toString' }],
  ['INVALID_LEVEL', { klv: 0 }],
  ['INVALID_BOND_LEVEL', { bondLvl: '5' }],
  ['INVALID_TALENT', { tal: undefined }],
  ['INVALID_TALENT', { tal: { atk: 7, def: 0, spd: 0 } }],
])('%s refuses a pet, %j', (code, change) => {
  expect(() => arena.createMatch(pet('mopsi'), pet('mopsi', 5, change))).toThrow(code)
})

// Without a level a pet starts at 1; the first 14 levels cost 92, so 100 points reach level 15
// with 8 left. At the highest level leftover experience is dropped, whereas `grantKxp` keeps it.
// The bond level follows from the bond and not from what was stored: 300 is 12 × 5² and gives 6,
// 28,812 is 12 × 49² and gives 50. Numbers that are too high are lowered, but a wrong type, a
// fraction or a negative talent throws.
test.each<[given: object, result: object | string]>([
  [{ kxp: 100 }, { klv: 15, kxp: 8, tal: { atk: 3, def: 3, spd: 3 }, bond: 0, bondLvl: 1 }],
  [{ klv: 0 }, { klv: 1 }],
  [
    { klv: 20_000, kxp: 5 },
    { klv: 10_000, kxp: 0 },
  ],
  [{ bond: 300, bondLvl: 1 }, { bondLvl: 6 }],
  [
    { bond: 1e9, tal: { atk: 9 } },
    { bond: 28_812, bondLvl: 50, tal: { atk: 6, def: 3, spd: 3 } },
  ],
  [{ bond: '5' }, 'INVALID_BOND'],
  [{ kxp: 2.5 }, 'INVALID_KXP'],
  [{ tal: { spd: -1 } }, 'INVALID_TALENT'],
])('a stored pet %j is put in order', (given, result) => {
  const normalize = () => arena.normalizeLegacyPet({ species: 'mopsi', ...given })
  if (typeof result === 'string') expect(normalize).toThrow(result)
  else expect(normalize()).toMatchObject(result)
})

test('the same seed and the same choices give the same match, to its end', () => {
  const random = mulberry32(7)
  // Choices have a generator of their own, so picking a move doesn't use up numbers meant for the
  // rules.
  const choose = mulberry32(8)
  let state = match(pet('kraxx'), pet('flauschi'))
  while (state.stage === 'fight') {
    const { species, cd } = state[state.turn]
    // Gathering is always on the list, so there is a choice even while all three moves rest.
    const ready = [...movesFor(species).filter(id => !cd[id]), 'sammeln']
    state = play(state, ready[Math.floor(choose() * ready.length)], random).state
  }
  // Other numbers mean other rules: servers and phones then need a new version
  expect(state).toMatchObject({
    revision: 22,
    winner: 'A',
    ctb: { a: 5, b: 0 },
    queue: ['A', 'B'],
    A: { hp: 13, fokus: 2, cd: { kraxx1: 2, kraxx3: 4 } },
    B: {
      hp: 0,
      fokus: 1,
      status: [
        { id: 'schild', dur: 1 },
        { id: 'gift', dur: 2 },
      ],
    },
  })
})
