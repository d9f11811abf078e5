/*
 * Lets the player feed the active pet from a panel of the foods in stock. A tap on a tile runs the
 * meal: the nutrition rules plan it, and only an accepted plan takes a piece from the stock,
 * changes the pet and may pay the mealtime bonus. The panel is then built anew, with a record of
 * the tap carried over so that scroll and focus return to their place. Separately, opening and
 * closing of dialogs moves the view, so that the pet can be seen beside the panel.
 */
import { ic } from '../../art/icons/interface'
import { SPECIES } from '../../art/species'
import { sfx, voice } from '../../audio/sound'
import { $, $$, esc } from '../../core/dom'
import { own } from '../../core/numbers'
import { event } from '../../core/seams'
import { LANG, t, tx } from '../../core/texts'
import { now, todayStr } from '../../core/time'
import { itemIcon } from '../../economy/item-icon'
import { ITEMS } from '../../economy/items'
import { dialogClosed, dialogIsOpen, dialogOpened, dlg } from '../../shell/dialog'
import { homeDrawn, homeRefresh } from '../../shell/home-refresh'
import { sideways } from '../../shell/layout'
import { breakable } from '../../shell/long-words'
import { moment } from '../../shell/moment'
import { restAtFirst } from '../../shell/shy-answer'
import { setTransient } from '../../shell/speech-bubble'
import { toast } from '../../shell/toasts'
import { vib } from '../../shell/vibration'
import { count } from '../../state/counters'
import { md, worldOn } from '../../state/difficulty'
import { activePet, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { markDirty } from '../../state/save'
import { mealNow } from '../rules/daytime'
import { type MealResult, Nutrition } from '../rules/nutrition'
import { addBond, addCoins } from '../rules/purse'
import { feed, floatOverPet, openShop } from './actions'
import { barsEnd, comeNear, SPACE, stepBack } from './close-up'
import { poseHomePet } from './pose'
import { serve } from './snack'
import './feeding.css'

/** So long the food is on its way to the slowest mouth. */
const FLIGHT = 500

/**
 * A food missing from the stock counts as 0, so used-up and never-owned foods both drop out.
 */
const foodsAtHand = () => Nutrition.foods().filter(id => (S.inv[id] ?? 0) > 0)

/**
 * The food's id travels in data-f, which the tap handler reads back and which finds the same tile
 * again once the panel is rebuilt.
 */
function tile(pet: PetRecord, id: string): string {
  const reaction = Nutrition.preference(pet, id)
  const effect = Nutrition.effectLabel(id)
  return `<button type="button" class="tile" data-f="${esc(id)}" data-reaction="${reaction}" data-effect="${esc(effect)}"><i>×${S.inv[id]}</i>${itemIcon(id, 52)}<b>${breakable(esc(tx(ITEMS[id].name)))}</b><small class="reaction">${Nutrition.reactionLabel(pet, id)}</small><small>${effect.replaceAll(' · ', '<br>')}</small></button>`
}

/**
 * What one tap leaves behind for the next build of the panel: which food, its position among the
 * tiles, and how far the dialog was scrolled.
 */
interface Focus {
  food: string
  index: number
  scroll: number
  /** How high the food's place is: it stays so, or pet and food would miss each other. */
  high: number
}

/** The panel stays open after a meal and shows itself again with what is left. */
export function openFeedPanel(pet: PetRecord | null, focus?: Focus): boolean {
  // A tap feeds whichever pet is active, not the one passed in here, so a panel for any other pet
  // is refused with false.
  if (!pet || pet !== activePet()) return false
  Nutrition.ensure(pet)
  const foods = foodsAtHand()
  const status = t('feed_panel_status', { s: Math.round(pet.sat), w: Math.round(pet.weight) })
  const shop = { label: t('nav_shop'), cls: 'mint' as const, cb: () => openShop('food') }
  const close = { label: t('close'), cls: 'ghost' as const }
  dlg({
    title: t('feed_title', { n: pet.name }),
    html: `<p class="feed-status" data-feed-status>${status}</p>${foods.length ? `<div class="tiles" style="min-height:${focus?.high ?? 0}px">${foods.map(id => tile(pet, id)).join('')}</div>` : ''}`,
    text: foods.length ? undefined : t('no_food'),
    btns: foods.length ? [close] : [shop, close],
    setup: dialog => {
      const tiles = $$('#dlg .tile')
      // Belongs to this build of the panel: a quick second tap does nothing until the rebuilt
      // panel brings its own flag, so one panel never feeds twice.
      let taken = false
      tiles.forEach((button, index) => {
        button.onclick = () => {
          if (taken) return
          taken = true
          // Measured before the meal, while the old tiles still stand, and capped at the visible
          // height of the dialog.
          const high = Math.min(button.parentElement!.offsetHeight, dialog.clientHeight)
          const next = { food: button.dataset.f!, index, scroll: dialog.scrollTop, high }
          doFeed(next.food)
          // After the last food of all the panel is lower, and pet and scene move: that flies to the mouth first
          const wait = foodsAtHand().length ? 0 : FLIGHT
          // During the wait the dialog may have been closed or replaced by another; only if the
          // status line is still there is the panel built again.
          setTimeout(() => {
            if (dialogIsOpen() && $('#dlg [data-feed-status]')) openFeedPanel(activePet(), next)
          }, wait)
        }
      })
      if (!focus) return
      dialog.scrollTop = focus.scroll
      const same = tiles.find(button => button.dataset.f === focus.food)
      // The food just eaten up has no tile any more, so focus goes to the one now in its position,
      // or to the last. If index 2 of three tiles is gone, min(2, 1) picks tile 1. With no tiles
      // left the index is -1, which finds nothing, and the dialog's first button takes the focus.
      const target = same ?? tiles[Math.min(focus.index, tiles.length - 1)] ?? dialog.querySelector('button')
      target?.focus({ preventScroll: true })
      // Another food has come up under a finger that goes on tapping
      if (target && !same) restAtFirst(target)
    },
  })
  return true
}

/**
 * The pet, window size and panel height the view was last set for; empty while no close-up for
 * feeding is in force, so stepping back happens once per closing.
 */
let seenFor = ''

/** One sees the pet close by, above or beside the open panel. */
function makeRoom(): void {
  const panel = $('#ovl.on #dlg:has([data-feed-status])')
  $('#scr-home')!.classList.toggle('feeding', panel !== null)
  if (!panel) {
    if (seenFor) stepBack()
    seenFor = ''
    return
  }
  // As long as it stays as high, the scene stays where it is
  const place = [activePet()?.id, innerWidth, innerHeight, panel.offsetHeight].join()
  if (place === seenFor) return
  seenFor = place
  comeNear(pet => {
    const part = { left: 0, right: innerWidth, top: barsEnd(), bottom: innerHeight }
    const { offsetWidth: wide, offsetHeight: high } = panel
    // Upright, the panel takes its height from the bottom: in a window 800 high with a panel of
    // 300, the pet gets what lies between the bars and 500.
    if (!sideways()) return { ...part, bottom: innerHeight - high }
    // The panel goes to the side where it would not cover the pet. With a window 800 wide and a
    // panel of 320, a pet reaching past 480 less SPACE sends the panel left, and the free part
    // then begins at 320.
    const side = pet.right > innerWidth - wide - SPACE ? 'left' : 'right'
    panel.parentElement!.dataset.side = side
    if (side === 'left') return { ...part, left: wide }
    return { ...part, left: $('#nav')!.getBoundingClientRect().right, right: innerWidth - wide }
  })
}

function openFeeding(): void {
  const pet = activePet()
  if (pet?.sleeping) toast(t('sleep_now', { n: pet.name }), 'moon')
  else openFeedPanel(pet)
}

/** Feeding at breakfast, lunch or dinner pays once each. */
function mealBonus(pet: PetRecord): void {
  const meal = worldOn() ? mealNow() : null
  // Day and meal together make the key, so the same meal pays again tomorrow. Only the latest paid
  // key is kept, which is enough as long as meals follow one another in time.
  const slot = `${todayStr()}-${meal}`
  if (!meal || S.mealDone === slot) return
  S.mealDone = slot
  // The pay factor scales only the second part: at 1 this gives 18 coins, at 0.5 it gives 15.
  const coins = 12 + Math.round(6 * md().pay)
  addCoins(coins)
  addBond(pet, 3)
  count(S, 'meals')
  setTimeout(() => toast(t('meal_bonus', { c: coins }), 'food'), 900)
}

function reactionText(pet: PetRecord, id: string, { sick, triggered, preference }: MealResult): string {
  const name = esc(pet.name)
  const food = esc(tx(ITEMS[id].name))
  const english = LANG === 'en'
  // The gravest result is told first: sickness hides nausea, and either hides whether the pet
  // liked the food.
  if (sick)
    return (
      name + (english ? ' is sick after several bad meals.' : ' ist nach mehreren falschen Mahlzeiten krank.')
    )
  if (triggered) {
    return (
      name +
      (english
        ? ' feels nauseous. Medicine helps; give feeding a rest.'
        : ' ist übel. Medizin hilft; erst einmal Pause mit dem Füttern.')
    )
  }
  if (preference === 'favorite') return t('ate_fav', { n: pet.name })
  if (preference === 'dislike')
    return english ? `${name} did not like ${food}.` : `${name} mochte ${food} nicht.`
  return t('ate', { n: pet.name, f: tx(ITEMS[id].name) })
}

function afterTaste(petId: string, { sick, triggered, preference }: MealResult, speed: number): void {
  const pet = activePet()
  // This runs on a timer after the meal; by then another pet may be active or this one asleep, and
  // neither should show the aftertaste.
  if (pet?.id !== petId || pet.sleeping) return
  const mood = sick ? 'sick' : triggered ? 'sad' : preference === 'favorite' ? 'excited' : 'happy'
  setTransient(mood, 1500 * speed)
  voice(pet.species, triggered ? 'sad' : 'happy')
}

/** Weekly quests and others listen here. */
export const mealEaten = event<(pet: PetRecord, food: string) => void>()

export function doFeed(id: string): void {
  const pet = activePet()
  const item = own(ITEMS, id)
  if (!pet || !item || !((S.inv[id] ?? 0) > 0)) return
  const species = SPECIES[pet.species]
  // Planning comes before any change, so a refused meal costs no food and gives neither bond nor
  // bonus. The same plan is handed to applyMeal below.
  const plan = Nutrition.planMeal(pet, id, item, { beforeSat: pet.sat, speciesFavorite: species?.fav === id })
  if (!plan.accepted) {
    toast(t('too_full', { n: pet.name }), 'food')
    return
  }
  S.inv[id]--
  const meal = Nutrition.applyMeal(pet, id, item, { plan })
  count(S, 'feeds')
  addBond(pet, plan.bondDelta)
  mealBonus(pet)
  markDirty()
  sfx('eat')
  vib(10)
  // A factor on durations: below 1 the pet is through sooner. At 0.8 eating lasts 1360 ms and the
  // aftertaste follows at 1400, just after the chewing face has run out.
  const speed = species?.anim.reactSpeed ?? 1
  serve(id, 1700 * speed)
  // Whom this meal makes ill stops what it does first: it still chews
  homeRefresh()
  setTransient('eat', 1700 * speed)
  moment.talkUntil = now() + 1600 * speed
  setTimeout(afterTaste, 1750 * speed, pet.id, meal, speed)
  toast(reactionText(pet, id, meal), 'food')
  if (meal.preference === 'favorite') floatOverPet([ic('heart', 'fxic')], 5, 140 * speed, 20, 60, 30)
  poseHomePet('atk')
  // Told last, so listeners find the stock, the pet and the bonus already settled.
  mealEaten(pet, id)
}

export const published = { Zibbo003: { openFeedPanel } }

export function install(): void {
  feed.fill(openFeeding)
  // Both events report dialogs of other kinds too; makeRoom itself looks whether the feed panel is
  // the one showing.
  dialogOpened.on(makeRoom)
  dialogClosed.on(makeRoom)
  // The phone was turned meanwhile
  homeDrawn.on(force => void (force && setTimeout(makeRoom)))
}
