/*
 * Checks what a match learns of the pet, and which states of pet or profile make a mode fail with
 * a code. phone() fills the shared game state and the save, then leaves a new Progress in a
 * variable of this file, so it has to run before ask().
 */
import { expect, test } from 'vitest'
import { family } from '../care/rules/test-family'
import { S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { SAVE_KEY } from '../state/save-port'
import type { HostClient } from './host-client'
import { Identity } from './identity'
import { importState, Progress } from './match-options'

let progress: Progress

function phone(...pets: Partial<PetRecord>[]): Identity {
  family('standard', ...pets)
  const slots = [{ id: 'p007_1', nickname: 'Mia', save: null }, null, null]
  S.profiles007 = { schema: 1, activeId: 'p007_1', epoch: 1, slots }
  S.playerNickname = 'Mia'
  localStorage.setItem(SAVE_KEY, JSON.stringify(S))
  // sync() needs just these two: disconnect() while it invalidates, and status() for the record.
  const native = { status: () => '{"enabled":true,"signedIn":true}', disconnect() {} }
  const identity = new Identity(
    () => native as unknown as HostClient,
    () => ({ id: 'p007_1', epoch: 1 }),
  )
  // Sets the context without start(), so no polling timer is left running.
  identity.sync()
  progress = new Progress(identity)
  return identity
}

const ask = (mode: string, selection?: 'versus') => progress.options(mode, false, 2, 0, null, null, selection)

test('a match takes the pet as it is now, and of it only what the game needs', () => {
  phone({ name: 'Lotta', klv: 4, tal: { atk: 3, def: 2, spd: 1 } })
  expect(ask('cards').local).toMatchObject({
    petId: 'pet-0',
    pet: { species: 'mopsi', appearance: { name: 'Lotta' } },
  })
  // The level goes along only where it matters: the arena gets it, cards don't.
  expect(ask('cards').local.pet).not.toHaveProperty('klv')
  expect(ask('arena').local.pet).toMatchObject({ klv: 4, tal: { atk: 3 } })
  expect(progress.options('arena', true, 2, 2).variant).toBe(0)
})

// The first pet is both asleep and sick, which pins down that sleep is reported before illness.
test.each([
  ['PET_SLEEPING', { sleeping: true, sick: true }],
  ['PET_NEEDS_REST', { ene: 15 }],
  ['PET_ILL', { sick: true }],
])('%s: it stays at home, unless any game will do', (code, pet) => {
  phone(pet)
  expect(() => ask('arena')).toThrow(code)
  expect(ask('arena', 'versus').selection).toBe('versus')
})

test('a pet on a trip stays away from games that need it; one that is back plays', () => {
  phone({})
  const trip = { petId: S.pets[0].id, dest: 'forest', dur: 60_000 }
  S.exp = { ...trip, start: Date.now() }
  expect(() => ask('arena')).toThrow('PET_AWAY')
  expect(ask('duel').mode).toBe('duel')
  // Exactly the trip's 60,000 ms have passed, and that already counts as back, although S.exp is
  // still set.
  S.exp = { ...trip, start: Date.now() - 60_000 }
  expect(ask('arena').mode).toBe('arena')
})

test('who has no pet can play what needs none', () => {
  phone()
  expect(ask('cards').local).toMatchObject({ petId: '__petless__', pet: { appearance: { stage: 'baby' } } })
  expect(() => ask('arena')).toThrow('PET_REQUIRED')
})

test("another profile's save is none of this match's business", () => {
  // The id is the same and only the epoch differs, 2 against 1 in the game state; that alone must
  // be enough to refuse.
  phone({}).context = { id: 'p007_1', epoch: 2 }
  expect(() => ask('cards')).toThrow('PROFILE_CHANGED')
})

test('a pet from an early save comes in with what it lacks', () => {
  expect(importState({ species: 'mopsi' })).toMatchObject({
    klv: 1,
    bondLvl: 1,
    tal: { atk: 3, def: 3, spd: 3 },
    appearance: { name: 'mopsi', stage: 'adult', acc: [], gold: false, form: null },
  })
  // Missing fields get defaults, but a list is no pet at all and is refused.
  expect(() => importState([])).toThrow('PET_REQUIRED')
})

test('the old save on the server is never asked for', async () => {
  phone({})
  // The native object has no request(), so a call that got as far as the app would fail with
  // another message.
  await expect(progress.bound('GET', '/v1/online/save/open')).rejects.toThrow('LEGACY_SAVE_DISABLED')
})
