/*
 * Puts small families of pets under a faked clock and checks how they leave: under the shadow, by
 * old age or to a new home. A test sets up its pets with start, moves time with later and lets
 * simTick work, then reads the state, grim and the event names gathered in told. The variables
 * playing and held answer for the two slots that ask whether a game is open and whether the app is
 * held back. They and told live as long as the module, so they must be reset between uses.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { DAY, HOUR, MIN } from '../../core/time'
import { S, setState } from '../../state/game-state'
import { isHeld, release } from '../../state/playing'
import type { PetRecord } from '../../state/records'
import * as eggs from './eggs'
import { tell } from './events'
import { doDeath, grim, needsMedicine, petSellValue, sellPet } from './farewell'
import { gameIsOpen, simTick } from './simulation'
import { draws, family, NOON } from './test-family'

eggs.install()
const told: string[] = []
tell.on(({ what }) => told.push(what))
let playing = false
gameIsOpen.fill(() => playing)
let held = false
isHeld.fill(() => held)

beforeEach(() => {
  playing = false
})

/**
 * One tick. A draw of 0.999 misses any chance that needs a low number, such as the farewell's 0.3,
 * unless a test passes its own draws.
 */
const second = (random = draws(0.999)) => random.run(simTick)

function later(ms: number): void {
  vi.setSystemTime(Date.now() + ms)
  second()
}

/** A family over which no shadow of an earlier test hangs. */
function start(...pets: Partial<PetRecord>[]): PetRecord[] {
  // The shadow is module state in farewell.ts and outlives a test. A tick over a fresh family lets
  // it go, and what that tick tells is dropped before the real pets arrive.
  family('standard')
  second()
  told.length = 0
  return family('standard', ...pets)
}

const names = () => S.pets.map(pet => pet.name)
const DYING = { hp: 0, sat: 0 }

test('the shadow takes a neglected pet after a quarter of an hour', () => {
  start({ ...DYING, name: 'Ida', born: NOON - 3.5 * DAY })
  second()
  expect(told).toContain('shadow-came')
  // The limit is strict: at exactly 15 minutes Ida still lives, one second later she is gone.
  later(15 * MIN)
  expect(names()).toEqual(['Ida'])
  later(1000)
  expect([names(), S.activeIdx, S.gen, grim]).toEqual([[], 0, 2, null])
  expect(S.memorial).toEqual([{ name: 'Ida', species: 'mopsi', days: 3, diedAt: Date.now() }])
  expect(S.eggs).toMatchObject([{ type: 'normal', incubation: { active: false } }])
})

test('a pet is saved once it is well and above 18 health', () => {
  const [pet] = start(DYING)
  second()
  // Both conditions must hold: 17.9 is too little although the pet is well, and 19 doesn't help
  // while it is sick.
  Object.assign(pet, { hp: 17.9, sat: 80 })
  second()
  expect(grim).not.toBeNull()
  Object.assign(pet, { hp: 19, sick: true })
  second()
  expect(grim).not.toBeNull()
  pet.sick = false
  second()
  expect([grim, told.at(-1)]).toEqual([null, 'rescued'])
})

test('medicine is for pets that are ill, nauseous or under the shadow', () => {
  const [pet] = start(DYING)
  const nutrition = { nauseaLevel: 0 } as PetRecord['nutrition']
  // The shadow is matched by object identity, so these copies are judged by sickness and nausea
  // alone; the pet itself counts once the tick below has brought the shadow.
  expect([{}, { sick: true }, { nutrition }].map(wish => needsMedicine({ ...pet, ...wish }))).toEqual([
    false,
    true,
    false,
  ])
  expect(needsMedicine({ ...pet, nutrition: { ...nutrition!, nauseaLevel: 1 } })).toBe(true)
  second()
  expect(needsMedicine(pet)).toBe(true)
})

test('a long illness calls the shadow too, but not during work', () => {
  // Exactly 12 hours is not yet too long. One second later it is, and then the work time alone,
  // half-hour slots 0 to 47, keeps the shadow off.
  start({ sick: true, sickSince: NOON - 12 * HOUR })
  second()
  expect(grim).toBeNull()
  S.work = { on: true, von: 0, bis: 47 }
  later(1000)
  expect(grim).toBeNull()
  S.work.on = false
  second()
  expect(grim).not.toBeNull()
})

test('the shadow waits while a game is open, also over a long pause in it', () => {
  start(DYING)
  second()
  playing = true
  // The three hours are added to the shadow's start, so the next two steps bring it to 14 and then
  // 16 minutes.
  later(3 * HOUR)
  playing = false
  later(14 * MIN)
  expect(names()).toHaveLength(1)
  later(2 * MIN)
  expect(names()).toHaveLength(0)
})

test('the shadow stays over its pet when the family changes', () => {
  start({ name: 'Ida' }, { ...DYING, name: 'Ole' }, { name: 'Pia', sick: true })
  S.activeIdx = 1
  S.platz2 = true
  second()
  // Selling Ida moves Ole from place 1 to 0. A shadow that remembered a place would now hang over
  // Pia.
  sellPet(0)
  expect([names(), S.pets[S.activeIdx].name]).toEqual([['Ole', 'Pia'], 'Ole'])
  S.activeIdx = 1
  later(16 * MIN)
  expect([names(), S.pets[S.activeIdx].name]).toEqual([['Pia'], 'Pia'])
})

test('the shadow leaves with a pet that was given away', () => {
  start(DYING, { name: 'Ole' })
  // The sale leaves the shadow as it is; the next tick finds no pet with its id and ends it.
  second()
  sellPet(0)
  later(16 * MIN)
  expect([names(), grim]).toEqual([['Ole'], null])
})

test('the active pet stays the active one when another pet dies', () => {
  start({ name: 'Ida' }, { name: 'Ole' }, { name: 'Pia' })
  S.activeIdx = 1
  doDeath(0)
  expect([names(), S.activeIdx, S.pets.map(pet => pet.role)]).toEqual([
    ['Ole', 'Pia'],
    0,
    ['haupt', 'geparkt'],
  ])
  doDeath(1)
  expect([names(), S.activeIdx]).toEqual([['Ole'], 0])
  expect(S.eggs).toHaveLength(2)
  // Two comfort eggs fill the room there is, so the third death adds none.
  doDeath(0)
  expect(S.eggs).toHaveLength(2)
})

test('a pet finds a new home for half of its worth, unless it is the last or away', () => {
  start({ name: 'Ida', species: 'boo' }, { name: 'Ole' })
  S.exp = { petId: 'pet-0', dest: 'forest', start: 0, dur: 0 }
  expect([sellPet(0), told.at(-1)]).toEqual([null, 'away'])
  S.exp = null
  const value = petSellValue({ species: 'boo' })
  expect(value).toBeGreaterThan(0)
  expect([sellPet(0), S.coins, names(), S.memorial]).toEqual([value, value, ['Ole'], []])
  expect(sellPet(0)).toBeNull()
})

test('a very old pet of the hard mode may say farewell, once a day', () => {
  const [pet] = start({ stage: 'senior', born: NOON - 364 * DAY })
  S.mode = 'hard'
  // 0.29 lies just under the 0.3 that lets a pet go, while 0.3 itself keeps it. At 364 days no
  // draw is made at all, so oldRoll stays unset.
  const leaving = () => draws(0.999, { 'care.index_html.494910': 0.29 })
  second(leaving())
  expect([told.at(-1), pet.oldRoll]).toEqual(['old', undefined])
  vi.setSystemTime(NOON + DAY)
  second(draws(0.999, { 'care.index_html.494910': 0.3 }))
  // The roll of this day is used up, so even a lucky draw changes nothing until tomorrow.
  second(leaving())
  expect(told).not.toContain('last-cuddle')
  vi.setSystemTime(NOON + 2 * DAY)
  second(leaving())
  expect(told.filter(what => what === 'old')).toHaveLength(1)
  expect(told).toContain('last-cuddle')
  // Whether the pet may leave is checked again when the 6.5 seconds are over, and at 5 days it no
  // longer may.
  pet.born = Date.now() - 5 * DAY
  vi.advanceTimersByTime(6500)
  expect(names()).toHaveLength(1)

  Object.assign(pet, { born: Date.now() - 400 * DAY, stage: 'senior', oldRoll: null })
  second(leaving())
  // A transaction puts new objects in the place of all pets, and a younger one to the front
  const later = structuredClone(S)
  // The farewell under way must find its pet by id: the old object is no longer in the family, and
  // place 0 now belongs to Kim.
  later.pets.unshift({ ...later.pets[0], id: 'young', name: 'Kim', born: Date.now(), stage: 'baby' })
  setState(later)
  // On the phone nobody dies behind another app
  held = true
  vi.advanceTimersByTime(6500)
  expect(names()).toHaveLength(2)
  held = false
  release()
  expect(names()).toEqual(['Kim'])
})
