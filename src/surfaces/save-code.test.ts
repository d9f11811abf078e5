/*
 * Checks how a save travels as a code: exported from one profile, pasted into another, previewed,
 * refused or damaged on the way. Before each test one profile is played and exported, then a
 * second one takes its place, so the code always comes from somebody else than the state it meets.
 * The tests share the state in memory and one pretended device, and they look at both, because an
 * import has to change the two together or not at all.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import * as incoming from '../care/rules/incoming'
import { newPet } from '../care/rules/pet'
import type { PlainMap } from '../core/numbers'
import { mulberry32 } from '../core/seeded'
import { type GameState, S, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { setEntered } from '../state/playing'
import { dirty, save, setWiping, wiping } from '../state/save'
import { exportCode, importCode, prepareImport } from '../state/save-code'
import { SAVE_KEY } from '../state/save-port'
import { testDevice } from '../state/test-device'
import { installFields } from '../state/test-fields'

const device = testDevice()

beforeAll(() => {
  installFields()
  incoming.install()
  setEntered(true)
})

/** A played and stored profile with one pet. */
function play(mode: GameState['mode'], coins: number, name: string): void {
  // Empties the device and the memory first, so that nothing of the profile played before gets
  // into the new one.
  device.cells.clear()
  setState(null)
  const state = defaultState()
  setState(state)
  const pet = newPet('mopsi')
  const id = `p007_${name}`
  Object.assign(state, {
    pets: [pet],
    onboarded: true,
    mode,
    coins,
    playerNickname: name,
    extSeq: 4,
    modeLock: { locked: true, value: mode, at: 77 },
    profiles007: {
      schema: 1,
      activeId: id,
      epoch: 1,
      slots: [{ id, nickname: name, save: null }, null, null],
    },
  })
  // The heart lies outside ASCII, so the name only survives if the code carries its text as UTF-8.
  pet.name = `${name}s Mopsi ♥`
  // Puts the state on the device directly, so that save() already finds this profile there.
  device.cells.set(SAVE_KEY, JSON.stringify(state))
  save()
}

/**
 * Wraps any value the way an export does, even one that no export would produce. The prefix has
 * seven characters, which is why other tests cut or count from 7.
 */
const codeOf = (state: unknown) => `ZIBBO1.${Buffer.from(JSON.stringify(state)).toString('base64')}`

let code = ''

// The two profiles differ in coins, difficulty and nickname, so each expectation can tell which
// side a value came from: 500, hard and Ben belong to the code, 3, easy and Mia to the device.
beforeEach(() => {
  play('hard', 500, 'Ben')
  code = exportCode()
  play('easy', 3, 'Mia')
})

test('a code brings the progress to another device, whose profile and locked difficulty stay', () => {
  // Read before the import, because the number must go on from the device's own count and rise by
  // exactly one.
  const revision = S.extSeq
  expect(code).not.toContain('Ben')
  // Spaces and line breaks around a pasted code do no harm.
  expect(importCode(` \n${code}\n`)).toBe(true)
  expect(S).toMatchObject({ coins: 500, mode: 'easy', playerNickname: 'Mia', extSeq: revision + 1 })
  expect(S.modeLock).toEqual({ locked: true, value: 'easy', at: 77 })
  expect(S.pets[0].name).toBe('Bens Mopsi ♥')
  expect(JSON.parse(device.cells.get(SAVE_KEY)!)).toMatchObject({ coins: 500, playerNickname: 'Mia' })
  // The page can still store after an import.
  expect(save()).toBe(true)
})

test('a preview keeps the difficulty of the code and changes nothing', () => {
  // S alone would prove little: if it were changed in place, it would still equal itself. The text
  // beside it holds what it looked like before.
  const before = [S, JSON.stringify(S), dirty, wiping, device.cells.get(SAVE_KEY)]
  const prepared = prepareImport(code, { preserveMode: false, resetLastSeen: false })
  expect(prepared).toMatchObject({ state: { mode: 'hard' } })
  expect([S, JSON.stringify(S), dirty, wiping, device.cells.get(SAVE_KEY)]).toEqual(before)
})

test('what is no save of this game is refused as a whole', () => {
  const good = JSON.parse(Buffer.from(code.slice(7), 'base64').toString()) as PlainMap
  const [pet] = good.pets as PlainMap[]
  // Each entry spoils one thing. The words constructor and toString are found on every plain
  // object through its prototype, so a careless lookup would take them for a known species or
  // stage. The 1 for onboarded is truthy, but not true.
  const refused: Record<string, unknown> = {
    nothing: null,
    'a prefix in small letters': code.toLowerCase(),
    'half a code': code.slice(0, code.length / 2),
    'a code that is too long': code + ' '.repeat(10) + 'A'.repeat(2_800_000),
    'broken letters': `ZIBBO1.${Buffer.from([0x7b, 0xff, 0x7d]).toString('base64')}`,
    'a list': codeOf([good]),
    'a save without its first steps': codeOf({ ...good, onboarded: 1 }),
    'an unknown species': codeOf({ ...good, pets: [{ ...pet, species: 'constructor' }] }),
    'an unknown stage': codeOf({ ...good, pets: [{ ...pet, stage: 'toString' }] }),
    'a depth run that nobody knows': codeOf({ ...good, _localDepth04: { floor: 3 } }),
  }
  const before = JSON.stringify(S)
  for (const [what, text] of Object.entries(refused)) expect(importCode(text), what).toBe(false)
  expect(JSON.stringify(S)).toBe(before)
  // The profile and nickname in a code don't stand in the way of an import, but they are not taken
  // over either.
  expect(importCode(codeOf({ ...good, profiles007: { activeId: 'x' }, playerNickname: 'Eve' }))).toBe(true)
  expect(S.playerNickname).toBe('Mia')
})

test('a pet calls only for what there is, whether its save was stored or pasted', () => {
  const evil = '<img src=x onerror=alert(1)>'
  for (const [call, kept] of [
    ['hungry', 'hungry'],
    [evil, null],
    ['toString', null],
    [undefined, null],
  ]) {
    // A call of undefined vanishes in the text, so the last case is a pet that has no such field
    // at all.
    const bent = JSON.stringify({ ...S, pets: [{ ...S.pets[0], call }] })
    expect(load(bent)?.pets[0].call).toBe(kept)
    expect(importCode(codeOf(JSON.parse(bent)))).toBe(true)
    expect(S.pets[0].call).toBe(kept)
  }
})

test('nothing comes in while the page is about to load anew, or when the device is full', () => {
  // This flag and the full device outlive the test, so both are put back for the tests that
  // follow.
  setWiping(true)
  expect(importCode(code)).toBe(false)
  setWiping(false)
  const before = S
  device.full = true
  expect(importCode(code)).toBe(false)
  device.full = false
  // Compares identity: not even an equal copy may have taken the place of the state.
  expect(S).toBe(before)
})

test('a code with a few wrong letters never throws and never half arrives', () => {
  // A fixed seed gives the same 400 damaged codes in each run, so a failure can be repeated.
  const random = mulberry32(8)
  const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/='
  for (let i = 0; i < 400; i++) {
    const signs = [...code]
    for (let n = 0; n < 1 + (i % 3); n++) {
      // Replaces one to three signs, depending on the round, and leaves the seven of the prefix
      // alone. The new letter can equal the old one, so some codes may rightly be accepted.
      signs[7 + Math.floor(random() * (signs.length - 7))] = letters[Math.floor(random() * letters.length)]
    }
    const before = S
    const stored = device.cells.get(SAVE_KEY)
    // Both outcomes are allowed, but nothing in between: an accepted code leaves a state that can
    // be stored, a refused one leaves the same object in memory and the same text on the device.
    if (importCode(signs.join(''))) expect(save()).toBe(true)
    else expect([S === before, device.cells.get(SAVE_KEY)]).toEqual([true, stored])
  }
})
