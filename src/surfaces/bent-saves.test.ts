/*
 * Sends thousands of randomly damaged saves through loading, catching up, a tick, drawing and
 * storing, without a page. A save that `load` refuses is skipped; one that it accepts must get
 * through all later steps without an exception. `setState` has to come before the simulation,
 * which takes no argument and works on the current state. One seeded generator runs through the
 * whole loop, so a failing save comes up again at the same number.
 */
import { beforeAll, expect, test } from 'vitest'
import { petSVG } from '../art/pet/pet'
import { offlineSim } from '../care/rules/catch-up'
import { simTick } from '../care/rules/simulation'
import { withRandom } from '../core/random'
import { mulberry32 } from '../core/seeded'
import { type GameState, setState } from '../state/game-state'
import { load } from '../state/load'
import { setEntered } from '../state/playing'
import { saveStore } from '../state/save-port'
import { testDevice } from '../state/test-device'
import { installFields } from '../state/test-fields'
import { wstate } from '../world/model/world-state'
import { szene } from '../world/scene/scene'
import { bend } from './test-bend'
import { fullSave } from './test-save'

const SAVES = 3000
beforeAll(() => {
  testDevice()
  installFields()
  setEntered(true)
})

test(`of ${SAVES} bent saves each is mended or refused`, { timeout: 60_000 }, () => {
  const random = mulberry32(7)
  const good = JSON.stringify(fullSave())
  let mended = 0
  withRandom(random, () => {
    for (let i = 0; i < SAVES; i++) {
      // `bend` changes its argument in place, so each round parses a fresh copy.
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
        const stored = saveStore.write({ ...state, extSeq: 9 } as GameState, {
          revision: 0,
          profileId: '',
          epoch: 0,
        })
        // Storing may fail, but then with a reason that is a single word.
        if (!stored) expect(saveStore.lastError).toMatch(/^\w+$/)
        // The next round writes with revision 0 again and must find nothing stored.
        localStorage.removeItem('zibbo_save')
      } catch (error) {
        // The message carries the damaged text itself, so that the failure can be repeated with
        // this one save.
        const where = error instanceof Error ? error.stack?.split('\n').slice(0, 6).join('\n') : error
        throw new Error(`save ${i}: ${where}\n${text}`, { cause: error })
      }
    }
  })
  // Without this, a `load` that refuses everything would pass; more than 1500 have to be accepted.
  expect(mended).toBeGreaterThan(SAVES / 2)
})
