/*
 * Feeds the pet one piece of food and plays out its answer. `feed` stops at once while the save
 * isn't ready; otherwise `serve` reads the save, turns the meal down if the pet is away or asleep,
 * and leaves the decision to `giveFood`. Its result leads to a refusal, a full reaction or a line
 * that the food is gone. `install` puts the catalogue's foods into the shared `ITEMS`, which both
 * the menu's order and the food check here rely on.
 */
import type { MealResult } from '../care/rules/nutrition'
import { isPlainMap, own } from '../core/numbers'
import { pick } from '../core/random'
import { type Pair, pair, tx } from '../core/texts'
import { ITEMS } from '../economy/items'
import * as goods from '../garden/activity-goods'
import { foods } from '../garden/catalogue'
import * as dishes from '../garden/dishes'
import { S } from '../state/game-state'
import { vibrate } from './box'
import { giveFood } from './deeds'
import { drawAnew, type Emotion, renderPet } from './drawing'
import { isIll } from './health'
import { type Meal, setMode } from './modes'
import { buddy, isReady, readSave } from './shared-save'
import { HEART, SPARKLE } from './signs'
import { letManyRise, say } from './speech'
import { chirp, type Voice } from './voice'

/** Everything there is to eat, in the order of the menu. */
export const foodsInOrder = (): string[] => Object.keys(ITEMS).filter(id => ITEMS[id].cat === 'food')

const AWAY = pair('Ich bin gerade auf Ausflug!', 'I am out on a trip!')
const ASLEEP = pair('*schnarch* … später…', '*snore* … later…')
const GONE = pair('Das Futter ist nicht mehr im Vorrat.', 'That food is no longer in the pantry.')
const FULL = pair('Puh… ich bin wirklich satt!', 'Oof… I am really full!')
const ENERGY = pair('Ahhh… neue Energie!', 'Ahhh… fresh energy!')
const TASTY: readonly Pair[] = [
  pair('Mmmmh! Danke!!', 'Mmmmh! Thank you!!'),
  pair('*mampf mampf* Köstlich!', '*munch munch* Delicious!'),
  pair('Nom nom nom…', 'Nom nom nom…'),
]

interface Reaction {
  emotion: Emotion
  mood: Voice
  ms: number
  /** An ill pet says how it feels. */
  line?: Pair
}

/**
 * Neutral is missing because its line is chosen at each meal, and a refusal because it has its own
 * function below.
 */
const REACTIONS: Readonly<Record<Exclude<Meal, 'refuse' | 'neutral'>, Reaction>> = {
  sick: { emotion: 'sick', mood: 'sad', ms: 3600 },
  nausea: { emotion: 'sick', mood: 'sad', ms: 3000 },
  favorite: {
    emotion: 'excited',
    mood: 'happy',
    ms: 2400,
    line: pair('JAAA! Mein Lieblingsfutter!', 'YESSS! My favorite food!'),
  },
  dislike: {
    emotion: 'angry',
    mood: 'sad',
    ms: 2400,
    line: pair('Bäh… das mag ich wirklich nicht.', 'Yuck… I really do not like that.'),
  },
}

/**
 * The order is a ranking: sickness beats triggered nausea, and both beat preference. A favorite
 * food that triggers nausea counts as `nausea`, never as `favorite`.
 */
function tasteOf({ sick, triggered, preference }: MealResult): Exclude<Meal, 'refuse'> {
  if (sick) return 'sick'
  return triggered ? 'nausea' : preference
}

function showMealReaction(meal: MealResult): void {
  const taste = tasteOf(meal)
  const { emotion, mood, ms, line }: Reaction =
    taste === 'neutral'
      ? { emotion: 'eat', mood: 'happy', ms: 2400, line: meal.energyOnly ? ENERGY : pick(TASTY) }
      : REACTIONS[taste]
  // For an ill pet `setMode` may turn this wish into `food-neutral`; the line and the sound below
  // still follow the taste.
  setMode(`food-${taste}`, ms, { meal })
  drawAnew()
  renderPet(emotion)
  say(tx(line), meal.sick ? 3300 : 2600)
  chirp(mood)
  if (isIll() || meal.triggered) letManyRise(1, 140, () => '!')
  else letManyRise(taste === 'favorite' ? 5 : 3, 140, () => pick([HEART, SPARKLE]))
  // Comes before the shortest reaction (2400 ms) has run out.
  setTimeout(drawAnew, 1800)
}

function showMealRefusal(): void {
  setMode('food-refuse', 2100)
  drawAnew()
  renderPet('angry')
  say(tx(FULL), 2300)
  chirp('sad')
}

/** Only the pet that has gone on the trip can't eat here. */
const isAway = () => {
  // A trip without a `petId` keeps whichever pet is out from eating; with one, only that pet.
  const trip: unknown = S?.exp
  return isPlainMap(trip) && (trip.petId === undefined || trip.petId === buddy()?.id)
}

/** Gives the pet one of a food out of the stock that it shares with the game. False while the phone holds it back. */
export function feed(id: string): false | undefined {
  // This is the only case that gives false. A refused meal or an empty pantry ends in undefined
  // too, so the result doesn't tell whether the pet ate.
  if (!isReady()) return false
  serve(id)
  return undefined
}

function serve(id: string): void {
  const item = own(ITEMS, id)
  if (item?.cat !== 'food') return
  // Has to come before the checks below, which look at the pet and the trip.
  readSave()
  const shown = buddy()
  if (isAway()) {
    say(tx(AWAY), 2600)
    return
  }
  if (shown?.sleeping) {
    say(tx(ASLEEP), 2400)
    return
  }
  // Three outcomes: 'full', a meal to react to, or nothing when no food could be given.
  const meal = giveFood(shown?.id ?? '', id)
  if (meal === 'full') showMealRefusal()
  else if (meal) {
    vibrate(12)
    showMealReaction(meal)
  } else say(tx(GONE), 2200)
}

export function install(): void {
  goods.install()
  dishes.install()
  Object.assign(ITEMS, foods)
}
