/*
 * Carries out what the player does for the active pet. A tap comes in through act, which asks
 * refuseAction first and then runs the entry in ACTIONS. Actions that use up an item check the pet
 * and the stock before they take anything; then they change the pet, mark the state for saving,
 * and end with sound, message and a fresh home screen. If the item is missing, offerShop leads to
 * the shop and the pet stays as it was.
 */
import { ic } from '../../art/icons/interface'
import { sfx } from '../../audio/sound'
import { $, esc } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { pick, rnd } from '../../core/random'
import { event, slot } from '../../core/seams'
import { t, tx } from '../../core/texts'
import { DAY, now } from '../../core/time'
import { ITEMS } from '../../economy/items'
import { dlg } from '../../shell/dialog'
import { homeRefresh } from '../../shell/home-refresh'
import { burst, floaty } from '../../shell/particles'
import { show } from '../../shell/screens'
import { setTransient } from '../../shell/speech-bubble'
import { toast } from '../../shell/toasts'
import { vib } from '../../shell/vibration'
import { count } from '../../state/counters'
import { activePet, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { sleepPet, wakePet } from '../rules/energy'
import { needsMedicine } from '../rules/farewell'
import { Nutrition } from '../rules/nutrition'
import { addBond } from '../rules/purse'
import { stageFor } from '../rules/stages'
import { lather } from './foam'
import { strokeByButton } from './strokes'

export type ActionName = 'feed' | 'clean' | 'sleep' | 'wake' | 'heal' | 'games' | 'cuddle' | 'verjuengen'

const WATER = '#B8E4F5'
/**
 * The age a pet has after rejuvenation, set by moving its time of birth.
 */
const YOUNG_AGAIN = 5 * DAY

/**
 * An item never owned counts as 0, and the count doesn't fall below that. It doesn't tell whether
 * there was one, so callers check the stock first.
 */
const take = (item: string) => {
  S.inv[item] = Math.max(0, (S.inv[item] ?? 0) - 1)
}

/** Opens the shop on one of its tabs; the economy fills it. */
export const openShop = slot((_tab: string) => show('shop'))

/** Says what is missing, and leads to where it is sold. */
function offerShop(title: string, text: string, tab: string): void {
  dlg({
    title: t(title),
    text: t(text),
    btns: [
      { label: t('nav_shop'), cls: 'mint', cb: () => openShop(tab) },
      { label: t('close'), cls: 'ghost' },
    ],
  })
}

/** Little signs that rise from places all over the pet. */
export function floatOverPet(
  signs: string[],
  times: number,
  every: number,
  from: number,
  to: number,
  inset: number,
): void {
  // The signs follow one another: eight of them, 90 ms apart, end with one after 630 ms.
  for (let i = 0; i < times; i++) {
    setTimeout(() => {
      // Measured anew for each sign, as the pet may have moved or left the page since the first.
      const box = $('#petwrap')?.getBoundingClientRect()
      if (!box) return
      const x = rnd(box.left + inset, box.right - inset)
      // Up to 1, the lower limit is a share of the pet's height, above that it is pixels. From 10
      // to 0.7 on a pet 200 pixels high means 10 to 140 pixels below its top.
      floaty(pick(signs), x, box.top + rnd(from, to * (to <= 1 ? box.height : 1)))
    }, i * every)
  }
}

function putToBed(): void {
  sleepPet(activePet(), false)
}

function wakeUp(): void {
  wakePet(activePet(), false)
}

/** A dropping was cleared away, or the pet was washed. */
export const cleaned = event()

function tidied(): void {
  count(S, 'cleans')
  cleaned()
}

export function scoop(i: number, event?: MouseEvent): void {
  const pet = activePet()
  // An index that no longer fits, as after a second tap on the last dropping, changes nothing.
  if (!pet || !Number.isInteger(i) || i < 0 || i >= pet.poops.length) return
  pet.poops.splice(i, 1)
  pet.cle = clamp(pet.cle + 8, 0, 100)
  tidied()
  markDirty()
  sfx('clean')
  vib(10)
  // A click made by keyboard has no position and reports 0; the drops then burst from the middle
  // of the window.
  if (event) burst(event.clientX || innerWidth / 2, event.clientY || innerHeight / 2, WATER, 10)
  homeRefresh()
}

function sweep(pet: PetRecord): void {
  // Has to come before the list is emptied: three droppings give 24 points, capped at 100. However
  // many there were, tidied counts one cleaning.
  pet.cle = clamp(pet.cle + 8 * pet.poops.length, 0, 100)
  pet.poops = []
  tidied()
  markDirty()
  sfx('clean')
  homeRefresh()
  burst(innerWidth / 2, innerHeight / 2, WATER, 14)
}

/**
 * Droppings go first and cost nothing. Only a pet without any is washed, which uses up a bath or,
 * if there is none, a soap.
 */
export function clean(): void {
  const pet = activePet()
  if (!pet) return
  if (pet.sleeping) {
    toast(t('sleep_now', { n: pet.name }), 'moon')
    return
  }
  if (pet.poops.length) {
    sweep(pet)
    return
  }
  const bath = (S.inv.bath ?? 0) > 0
  if (!bath && !((S.inv.soap ?? 0) > 0)) {
    offerShop('act_clean', 'no_soap', 'care')
    return
  }
  take(bath ? 'bath' : 'soap')
  pet.cle = 100
  // Only the bath adds joy; soap just cleans.
  if (bath) pet.joy = clamp(pet.joy + 8, 0, 100)
  tidied()
  addBond(pet, 2)
  markDirty()
  sfx('clean')
  vib(12)
  setTransient('happy', 2000)
  toast(t('cleaned', { n: pet.name }), 'clean')
  floatOverPet([ic('clean', 'fxic'), ic('fxsparkle', 'fxic')], 8, 90, 10, 0.7, 10)
  homeRefresh()
  lather(pet.stage)
}

function rejuvenate(): void {
  const pet = activePet()
  if (!pet) return
  if (pet.stage !== 'senior') {
    toast(t('not_senior', { n: pet.name }), 'star')
    return
  }
  if (!((S.inv.verjuengung ?? 0) > 0)) {
    offerShop('act_verjuengen', 'no_verjuengung', 'care')
    return
  }
  take('verjuengung')
  // The birth is moved before stageFor gets the pet, so the stage is worked out with the new age.
  pet.born = now() - YOUNG_AGAIN
  pet.stage = stageFor(pet)
  pet.oldWarned = false
  pet.oldRoll = null
  markDirty()
  sfx('sparkle')
  vib([15, 30, 15, 30, 15])
  setTransient('happy', 2600)
  toast(t('verjuengt', { n: pet.name }), 'star')
  homeRefresh(true)
}

/** A healthy pet gets a vitamin, if there is one: then nothing makes it ill for a day. */
function protect(pet: PetRecord): void {
  take('vita')
  pet.vitaUntil = now() + DAY
  markDirty()
  sfx('sparkle')
  setTransient('happy', 1600)
  toast(`${esc(pet.name)}: ${tx(ITEMS.vita.d)}`, 'med')
  homeRefresh(true)
}

export function heal(): void {
  const pet = activePet()
  if (!pet) return
  const nutrition = Nutrition.ensure(pet)
  if (!needsMedicine(pet)) {
    // While the last vitamin still works, no second one is used up; the player only hears that the
    // pet isn't sick.
    if ((S.inv.vita ?? 0) > 0 && pet.vitaUntil <= now()) {
      protect(pet)
      return
    }
    toast(t('not_sick', { n: pet.name }), 'med')
    return
  }
  if (!((S.inv.med ?? 0) > 0)) {
    offerShop('act_heal', 'no_med', 'care')
    return
  }
  take('med')
  // Health rises by 35 but not past 100, so 80 becomes 100.
  Object.assign(pet, { sick: false, sickSince: 0, hp: clamp(pet.hp + 35, 0, 100) })
  nutrition.nauseaLevel = 0
  count(S, 'heals')
  addBond(pet, 3)
  markDirty()
  sfx('sparkle')
  vib([15, 30, 15])
  setTransient('happy', 2200)
  toast(t('healed', { n: pet.name }), 'med')
  homeRefresh(true)
}

/** Opens the feeding panel, which knows these actions itself. */
export const feed = slot(() => {})

/** What the player does for the active pet. */
const ACTIONS: Record<ActionName, () => void> = {
  feed,
  clean,
  sleep: putToBed,
  wake: wakeUp,
  heal,
  games: () => show('games'),
  cuddle: strokeByButton,
  verjuengen: rejuvenate,
}

/** Whether an action can't be done now; who refuses it has also said why. */
export const refuseAction = slot((_action: ActionName): boolean => false)

export function act(action: ActionName): void {
  if (!refuseAction(action)) ACTIONS[action]()
}
