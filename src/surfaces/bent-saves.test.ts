import { beforeAll, expect, test } from 'vitest'
import { petSVG } from '../art/pet/pet'
import { offlineSim } from '../care/rules/catch-up'
import * as eggs from '../care/rules/eggs'
import * as pets from '../care/rules/pet'
import * as petIndex from '../care/rules/pet-index'
import { simTick } from '../care/rules/simulation'
import type { PlainMap } from '../core/numbers'
import { withRandom } from '../core/random'
import { mulberry32 } from '../core/seeded'
import * as garden from '../garden/model'
import * as moreBadges from '../shell/more-badges'
import { type GameState, setState } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { ZibboProfiles007 } from '../state/profiles'
import { ZibboStore007 } from '../state/save-port'
import * as schema from '../state/schema'
import { testDevice } from '../state/test-device'
import * as worlds from '../world/model/migrations'
import { wstate } from '../world/model/world-state'
import { szene } from '../world/scene/scene'

const SAVES = 3000
const EVIL = '"><img src=x onerror=alert(1)>'

/** What may stand anywhere in a save that was pasted, damaged or made up. */
const BENT: unknown[] = [
  null,
  true,
  '',
  EVIL,
  -1,
  0.5,
  1e300,
  '12',
  [],
  {},
  [null],
  [[[]]],
  { id: EVIL },
  'constructor',
  '__proto__',
  { toString: 1, valueOf: 1 },
]

beforeAll(() => {
  testDevice()
  for (const module of [pets, moreBadges, petIndex, schema, garden, worlds, eggs]) module.install()
  ZibboProfiles007.ready = true
})

function goodSave(): PlainMap {
  setState(defaultState())
  const state = defaultState()
  state.pets = ['mopsi', 'boo', 'nyx'].map(species => pets.newPet(species))
  Object.assign(state, { onboarded: true, extSeq: 3, coins: 50 })
  setState(state)
  wstate()
  return JSON.parse(JSON.stringify(state))
}

/** Replaces, removes or adds a few values, each at a random place. */
function bend(save: PlainMap, random: () => number): void {
  const any = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)]
  for (let n = 1 + Math.floor(random() * 6); n > 0; n--) {
    let place: PlainMap = save
    while (random() < 0.7) {
      const inner = Object.values(place).filter(value => typeof value === 'object' && value !== null)
      if (!inner.length) break
      place = any(inner) as PlainMap
    }
    const key = any([...Object.keys(place), 'unknown'])
    if (random() < 0.15) delete place[key]
    else place[key] = structuredClone(any(BENT))
  }
}

test(`of ${SAVES} bent saves each is mended or refused`, () => {
  const random = mulberry32(7)
  const good = JSON.stringify(goodSave())
  let mended = 0
  withRandom(random, () => {
    for (let i = 0; i < SAVES; i++) {
      const save = JSON.parse(good)
      bend(save, random)
      const text = JSON.stringify(save)
      try {
        const state = load(text)
        if (!state) continue
        mended++
        setState(state)
        offlineSim()
        simTick()
        for (const pet of state.pets) expect(petSVG({ ...pet, uid: pet.id })).not.toContain('<img')
        for (const area of ['hof', 'garten', 'innen'] as const) {
          wstate()!.area = area
          expect(szene(state.bg, area)).not.toContain('<img')
        }
        const stored = ZibboStore007.write({ ...state, extSeq: 9 } as GameState, {
          revision: 0,
          profileId: '',
          epoch: 0,
        })
        if (!stored) expect(ZibboStore007.lastError).toMatch(/^\w+$/)
        localStorage.removeItem('zibbo_save')
      } catch (error) {
        const where = error instanceof Error ? error.stack?.split('\n').slice(0, 6).join('\n') : error
        throw new Error(`save ${i}: ${where}\n${text}`, { cause: error })
      }
    }
  })
  expect(mended).toBeGreaterThan(SAVES / 2)
})
