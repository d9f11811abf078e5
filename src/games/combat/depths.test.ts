/*
 * Pins down the rules of the depths with exact numbers: dungeons and weekly rules, the rooms of a
 * run, crossroads, rewards, what is brought home, and the turns of a fight. Chance is handed in as
 * a function, so a fixed draw leads to one known outcome. The fight tests share a run whose
 * fighters are changed in place. A turn goes from beginTurn through playStep, which gives null
 * when no step is left, to resolveTurn.
 */
import { expect, test } from 'vitest'
import { family } from '../../care/rules/test-family'
import { mulberry32 } from '../../core/seeded'
import { countRun, harvest } from '../../economy/awards/eggs-depths'
import type { PetRecord } from '../../state/records'
import { beginTurn, playStep, resolveTurn, startFight, strike } from './depth-battle'
import { type DepthRun, findEgg, newRun, passCrossroads, rewardRoom } from './depth-run'
import { stepWords } from './depth-words'
import { DGS, dgDominant, eliteDungeon, eliteMods, isLocked, nextDepth } from './dungeons'
import { ELMOVES } from './moves'
import { applyStatus, hasStatus } from './statuses'

/**
 * The first two rows of the table: the barn has no `need`, while the cave opens at 12.
 */
const [barn, cave] = DGS
const progress = (best: Record<string, number> = {}) => ({ runs: 0, best, wk: '', wkDone: false, lmFound: 0 })
/**
 * Replaces the random source: every draw gives this number, so a test picks its branch by the
 * value.
 */
const steady = (value: number) => () => value

const pet = (more: Partial<PetRecord> = {}) =>
  family('standard', { species: 'glibbi', klv: 10, tal: { atk: 3, def: 3, spd: 3 }, bondLvl: 1, ...more })[0]

/**
 * A seeded source, so that the rooms are the same in each test run.
 */
const run = (more: Partial<PetRecord> = {}) => newRun(pet(more), { dungeon: barn, tier: 1 }, mulberry32(5))

const boss = { t: 'boss', sp: 'grummel', lv: 10 } as const

test('dungeons show their element, and open with the battle level', () => {
  expect(DGS.map(dgDominant)).toEqual(['blatt', 'schatten', 'welle', 'glut'])
  // The limit itself is enough: 11 is below 12 and stays locked, 12 is not.
  expect([isLocked(barn, 1), isLocked(cave, 11), isLocked(cave, 12)]).toEqual([false, true, false])
  // Without a record the next depth is 0 + 1; for the weekly boss it is raised to 2.
  expect([nextDepth(barn, progress()), nextDepth(barn, progress(), true)]).toEqual([1, 2])
  expect(nextDepth(barn, progress({ scheune: 4 }))).toBe(5)
  expect([eliteDungeon(progress()).id, eliteDungeon(progress({ glutkam: 1 })).id]).toEqual([
    'scheune',
    'glutkam',
  ])
})

test('each week has two rules of its own, the same for all', () => {
  expect(eliteMods('2026-W48')).toEqual(eliteMods('2026-W48'))
  // The seed is made of the digits alone, so W1 gives 20261 and W48 gives 202648.
  const weeks = Array.from({ length: 52 }, (_, i) => eliteMods(`2026-W${i + 1}`))
  // The first rule is taken out of the list before the second is drawn, so a pair can't hold one
  // twice.
  expect(weeks.every(([a, b]) => a !== b)).toBe(true)
  expect(new Set(weeks.flat()).size).toBe(5)
})

test('a run leads through three fights, a crossroads and a boss', () => {
  const levels = (descent: object, chance = 0) =>
    newRun(pet(), { dungeon: barn, tier: 1, ...descent }, steady(chance)).rooms.map(room =>
      room.t === 'event' ? '?' : room.lv,
    )
  // The barn's level at depth 1 is 6. The lowest draw puts ordinary rooms at 4, a draw near 1 at
  // 8, and the boss stands at 10 either way.
  expect([levels({}), levels({}, 0.999)]).toEqual([
    [4, 4, '?', 4, 10],
    [8, 8, '?', 8, 10],
  ])
  // Depth 2 lifts the barn's level to 16. With two rules the rooms lie 4 and the boss 10 above it;
  // without rules the lowest draw gave 2 below and 4 above.
  expect(levels({ tier: 2, mods: ['wut', 'zaeh'] })).toEqual([20, 20, '?', 20, 26])
  // A rival with `k` 50 is held down to 13, one with `k` 5 comes in as it is.
  expect([levels({ rival: { s: 'boo', k: 50 } })[0], levels({ rival: { s: 'boo', k: 5 } })[0]]).toEqual([
    13, 5,
  ])
})

test('at the crossroads wait a chest, a rest or a trap that nobody falls to', () => {
  const meet = (chance: number, hp = 5) => {
    const descent = run()
    // Rooms count from 0, so 2 is the crossroads. A maximum of 100 makes points and percent the
    // same.
    Object.assign(descent, { at: 2 })
    Object.assign(descent.me, { hp, max: 100 })
    return {
      met: passCrossroads(descent, steady(chance)),
      hp: descent.me.hp,
      at: descent.at,
      loot: descent.loot,
    }
  }
  expect(meet(0)).toMatchObject({
    met: { what: 'chest', coins: 30, find: 'faden' },
    at: 3,
    loot: { coins: 30, mats: ['faden'] },
  })
  // 90 + 40 would be 130; health stops at the maximum, though the full 40 points are reported.
  expect(meet(0.4, 90)).toMatchObject({ met: { what: 'rest', points: 40 }, hp: 100 })
  // 5 - 15 would be below zero; the trap leaves 1.
  expect(meet(0.9)).toMatchObject({ met: { what: 'trap', points: 15 }, hp: 1 })
})

test('deeper rooms hold more, up to depth 20, and each is paid once', () => {
  const paid = (tier: number, at: number) => {
    const descent = Object.assign(run(), { tier, at })
    // The second call for the same room must answer false and add nothing to the loot.
    expect([1, 2].map(() => rewardRoom(descent, 1.25, steady(0)))).toEqual([true, false])
    return descent.loot
  }
  expect(paid(1, 4)).toEqual({ coins: 88, kxp: 161, mats: ['faden'] })
  // Depth 25 pays like depth 20: 1 + 19 × 0.5 gives the factor 10.5. A boss's 70 coins then become
  // 918.75, rounded to 919.
  expect(paid(25, 4)).toMatchObject({ coins: Math.round(70 * 10.5 * 1.25), kxp: 560 })
  expect(paid(1, 1)).toMatchObject({ coins: 28, kxp: 52 })
})

test('a retreat brings half of the loot home, a victory all and more', () => {
  const descent = run()
  descent.loot = { coins: 45, kxp: 9, mats: ['faden', 'nuss', 'perle'] }
  // Halves are rounded up: 22.5 coins become 23, 4.5 points 5, and of three finds the first two
  // stay.
  expect(harvest(descent, false)).toEqual({
    coins: 23,
    kxp: 5,
    mats: ['faden', 'nuss'],
    tokens: 0,
    egg: null,
  })
  expect([0, 0.001, 0.5].map(luck => findEgg(steady(luck)))).toEqual(['m', 'l', null])
  const won = progress({ scheune: 3 })
  const way = { dungeon: 'scheune', tier: 1, elite: false }
  countRun(won, way, '2026-W1')
  // A win at depth 1 must not lower the record of 3.
  expect(won).toMatchObject({ runs: 1, best: { scheune: 3 }, wkDone: false })
  countRun(won, { ...way, elite: true, tier: 9 }, '2026-W1')
  // The weekly boss marks its week but leaves the dungeon's record alone, even at depth 9.
  expect(won).toMatchObject({ runs: 2, best: { scheune: 3 }, wk: '2026-W1', wkDone: true })
})

/** A fight in which both sides could stand for long. */
function fight(more: Partial<DepthRun> = {}, room: Parameters<typeof startFight>[1] = boss) {
  const descent = Object.assign(run(), more)
  const foe = startFight(descent, room, steady(0.5))
  // Comes after startFight, because the foe exists only from then on.
  for (const fighter of [descent.me, foe]) Object.assign(fighter, { hp: 900, max: 900 })
  return { descent, me: descent.me, foe }
}

test('what the pet can’t do now is refused, and changes nothing', () => {
  const { descent, me } = fight()
  me.cd.strudel = 1
  const before = structuredClone(descent)
  // One move still rests, the others aren't the pet's to use. `toString` is there because a
  // careless lookup would find it on any plain object.
  for (const id of ['strudel', 'dorn', 'toString', '']) expect(beginTurn(descent, id, steady(0.5))).toBeNull()
  expect(descent).toEqual(before)
  expect(beginTurn(descent, 'welle', steady(0.5))).not.toBeNull()
  // The turn begun above isn't resolved yet, so a second one is refused.
  expect(beginTurn(descent, 'welle', steady(0.5))).toBeNull()
})

test('a gathered pet lets the foe act alone, behind its cover, and the order waits', () => {
  const { descent, me, foe } = fight({ queue: ['A', 'A', 'B'] })
  me.hp = 500
  const turn = beginTurn(descent, 'sammeln', steady(0.5))
  // 54 is 6% of 900. The pet's two places drop out of this turn's order, but the queue keeps all
  // three.
  expect(turn).toMatchObject({ gathered: 54, own: null, order: ['B'] })
  expect(playStep(descent, turn!, steady(0.5))).toMatchObject({ side: 'B', action: { blocked: true } })
  expect([playStep(descent, turn!, steady(0.5)), descent.queue?.length]).toEqual([null, 3])
  expect([resolveTurn(descent), me.fokus, foe.hp]).toEqual(['on', 1, 900])
})

test('two places in the order may be the same one’s, and the foe’s move rests all the same', () => {
  const { descent, foe } = fight({ queue: ['A', 'A'] })
  foe.next = ELMOVES.blatt[1]
  const turn = beginTurn(descent, 'welle', steady(0.5))!
  const sides = [1, 2].map(() => playStep(descent, turn, steady(0.5))?.side)
  // The foe never got to act, yet its chosen move rests for 3 turns, and resolving the turn counts
  // that down to 2.
  expect([sides, foe.cd.wurzel]).toEqual([['A', 'A'], 3])
  resolveTurn(descent)
  expect(foe.cd.wurzel).toBe(2)
})

test('a stun costs the action that was still to come', () => {
  const { descent, foe } = fight({ queue: ['A', 'B'] })
  const turn = beginTurn(descent, 'strudel', steady(0.5))!
  expect(playStep(descent, turn, steady(0.5))?.action).toMatchObject({ status: { id: 'stun' } })
  // The stunned foe's place is still played, with no action, and that uses up the stun.
  expect(playStep(descent, turn, steady(0.5))).toMatchObject({ side: 'B', action: null })
  expect(hasStatus(foe, 'stun')).toBe(false)
})

test('a boss gets angry once at half its health, and its weakness comes out', () => {
  const { descent, foe } = fight({ queue: ['A', 'A'] })
  expect(descent.weak).toBe('glut')
  // One point above half of 900, so that a single blow crosses the line. The resting move is there
  // to show that anger clears it.
  Object.assign(foe, { hp: 451, cd: { wurzel: 2 } })
  descent.me.el = 'glut'
  const before = foe.atk
  const turn = beginTurn(descent, 'welle', steady(0.5))!
  expect(playStep(descent, turn, steady(0.5))).toMatchObject({ weakness: true, rage: true })
  expect([foe.cd, foe.atk]).toEqual([{}, Math.round(before * 1.25)])
  expect(playStep(descent, turn, steady(0.5))).toMatchObject({ weakness: false, rage: false })
})

test('a boss that poison makes angry says so, even if the next blow misses', () => {
  const { descent, me, foe } = fight({ queue: ['A', 'A'] })
  applyStatus(foe, 'gift')
  // Still above half. As the blow misses, only the poison can push the foe below 450.
  Object.assign(foe, { hp: 500, spd: me.spd + 100 })
  const turn = beginTurn(descent, 'welle', steady(0.17))!
  const step = playStep(descent, turn, steady(0.17))!
  expect(step).toMatchObject({ action: { kind: 'miss' }, rage: true })
  expect(stepWords(descent, step).join()).toContain('wird wütend')
})

test('thorns prick whoever strikes, and when both fall the fight is lost', () => {
  const { descent, me, foe } = fight({ mods: ['dornen'] })
  Object.assign(me, { hp: 1, el: 'welle' })
  foe.hp = 1
  const hit = strike(me, foe, ELMOVES.welle[0], descent.mods, steady(0.5))
  expect(hit).toMatchObject({ kind: 'hit', recoil: expect.any(Number) })
  // Both are at 1: the blow fells the foe and the recoil the pet, and the pet's fall decides.
  expect(resolveTurn(descent)).toBe('lost')
})

test('full focus can’t be dodged; a faster foe dodges at times', () => {
  const { me, foe } = fight()
  foe.spd = me.spd + 100
  expect(strike(me, foe, ELMOVES.welle[0], [], steady(0.17)).kind).toBe('miss')
  me.fokus = 3
  // The same draw that missed above now hits, since only the focus has changed; the blow uses it
  // up.
  expect(strike(me, foe, ELMOVES.welle[0], [], steady(0.17))).toMatchObject({ kind: 'hit', crit: true })
  expect(me.fokus).toBe(0)
})

test('the pet carries its state from room to room, and a fight ends after eighteen turns', () => {
  const { descent, me } = fight()
  applyStatus(me, 'atkdown')
  me.cd.strudel = 2
  const weakened = me.atk
  startFight(descent, { t: 'kampf', sp: 'mopsi', lv: 4 }, steady(0.5))
  expect(me).toMatchObject({ atk: weakened, cd: { strudel: 2 }, status: [{ id: 'atkdown' }] })
  // Resolving alone counts the turns: 17 go on, the eighteenth ends in defeat with both still
  // standing.
  const ends = Array.from({ length: 18 }, () => resolveTurn(descent))
  expect(ends).toEqual([...Array(17).fill('on'), 'lost'])
  expect(beginTurn(descent, 'sammeln', steady(0.5))).toBeNull()
})
