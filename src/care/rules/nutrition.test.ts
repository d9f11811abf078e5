/*
 * Checks the food rules: which foods a pet likes, its weight, the risk of nausea and what a meal
 * changes. PetNutritionCore is tested with food lists given by the test, Nutrition with the game's
 * own table. Chance and time are passed in or fixed through draws, so the tests can also prove how
 * many numbers a meal takes and in which order. The language is a global setting and goes back to
 * German after each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { hashText } from '../../core/hash'
import { setLanguage } from '../../core/texts'
import { MIN } from '../../core/time'
import { ITEMS } from '../../economy/items'
import type { PetRecord } from '../../state/records'
import { PetNutritionCore as core, Nutrition } from './nutrition'
import { draws, family, NOON } from './test-family'

beforeEach(() => {})
afterEach(() => {
  setLanguage('de')
})

/**
 * Unsorted, with a duplicate and an empty name on purpose: the rules must reduce it to the four
 * foods of IN_ORDER before they count places.
 */
const FOODS = ['carrot', 'apple', 'candy', 'cake', 'apple', '']
const IN_ORDER = ['apple', 'cake', 'candy', 'carrot']

test.each(['a', 'b', 'c', 'pet-7', 'p17663'])('pet %s likes one food and dislikes another, for life', id => {
  const [pet] = family('standard', { id })
  const hash = hashText(id)
  // A hash of 5 gives place 1, cake, as the favourite and 38 % 4 = 2, candy, as the disliked food.
  const other = (7 * hash + 3) % 4
  const { profile } = core.ensure(pet, FOODS)
  expect(profile.favorite).toEqual([IN_ORDER[hash % 4]])
  expect(profile.dislike).toEqual([IN_ORDER[other === hash % 4 ? (other + 1) % 4 : other]])
  // The profile exists by now, so another list of foods doesn't change the favourite.
  expect(core.ensure(pet, ['apple', 'pizza', 'sushi']).profile).toMatchObject({
    favorite: [IN_ORDER[hash % 4]],
    seed: hash,
  })
})

test('few foods leave room for fewer opinions', () => {
  const profile = (foods: string[], legacy?: object) =>
    core.ensure(family('standard', {})[0], foods, [legacy]).profile
  // With a single food both picks fall on the apple; the favourite wins and nothing is left to
  // dislike.
  expect(profile(['apple'])).toMatchObject({ favorite: ['apple'], dislike: [] })
  expect(profile(['apple', 'cake']).dislike).toHaveLength(1)
  // An older profile with other key names. The apple stands in both lists and stays a favourite;
  // then all three foods would carry an opinion, so each list is cut to its first.
  const old = { likes: ['apple', 'cake'], hates: ['candy', 'apple'], note: 'kept' }
  expect(profile(['apple', 'cake', 'candy'], old)).toMatchObject({
    favorite: ['apple'],
    dislike: ['candy'],
    note: 'kept',
  })
})

test('every species has its own weight', () => {
  const grams = (species: string, stage = 'adult') => core.targetWeight({ species, stage } as PetRecord)
  // The differences are steps of 18 g from the species name, from 964 to 1054 here; mopsi is fixed
  // at the plain 1000.
  expect(['mopsi', 'nyx', 'boo', 'kraxx', 'traumi', 'zahni'].map(id => grams(id))).toEqual([
    1000, 1000, 1018, 982, 964, 1054,
  ])
  expect(grams('flauschi', 'baby')).toBe(874)
})

test.each([
  [619, 'emaciated'],
  [620, 'thin'],
  [839, 'thin'],
  [840, 'normal'],
  [1180, 'normal'],
  [1181, 'chubby'],
  [1520, 'chubby'],
  [1521, 'obese'],
])('a grown pet of %i g is %s', (weight, state) => {
  expect(core.weightState(family('standard', { weight })[0])).toBe(state)
})

/** A pet that likes apples and hates candy. */
const taster = (pet: Partial<PetRecord> = {}) => {
  // With both lists given, nothing is picked from the pet's id; ensure fills in the other fields.
  const nutrition = { profile: { favorite: ['apple'], dislike: ['candy'] } }
  return family('standard', { nutrition: nutrition as never, ...pet })[0]
}

test('the risk of nausea adds up and has a ceiling', () => {
  const pet = taster()
  expect(['apple', 'cake', 'candy'].map(id => Nutrition.nauseaRisk(pet, id))).toEqual([0.025, 0.06, 0.16])
  Object.assign(pet, { sat: 90, weight: 1600 })
  // 0.16 for the dislike, 0.12 for the full stomach, 0.35 and 0.24 as the caps of the two counters
  // and 0.08 for obesity make 0.95, which is cut to 0.85.
  Object.assign(pet.nutrition!, { overfeedCount: 20, nauseaLevel: 3 })
  expect(Nutrition.nauseaRisk(pet, 'candy')).toBe(0.85)
})

test('a meal draws the next dropping, then the nausea', () => {
  const pet = taster({ sat: 50, joy: 10, diet: 0 })
  // 0.5 sets the dropping to 8 + 9 = 17 minutes; 0.9 lies above the risk of 0.025, so no nausea.
  // Drawn the other way round, the dropping would come after 24 minutes.
  const numbers = [0.5, 0.9]
  const random = () => numbers.shift()!
  const times = [NOON, NOON + 5]
  const meal = Nutrition.applyMeal(pet, 'apple', ITEMS.apple, { random, clock: () => times.shift()! })
  expect(meal).toMatchObject({ preference: 'favorite', bondDelta: 6, triggered: false })
  expect(pet).toMatchObject({ sat: 64, joy: 32, weight: 1008, diet: 1, poopAt: NOON + 17 * MIN })
  expect(pet.nutrition).toMatchObject({ lastFood: 'apple', lastFoodAt: NOON + 5, lastReaction: 'favorite' })
  expect([numbers, times]).toEqual([[], []])
})

test('a full pet takes nothing but a magic candy, for its energy', () => {
  const pet = taster({ sat: 98, ene: 50 })
  const { sites, run } = draws(0.9)
  expect(run(() => Nutrition.applyMeal(pet, 'apple', ITEMS.apple)).accepted).toBe(false)
  // A refused meal returns before any draw, weight or dropping.
  expect([sites, pet.weight, pet.poopAt]).toEqual([[], 1000, 0])
  expect(run(() => Nutrition.applyMeal(pet, 'magic', ITEMS.magic)).accepted).toBe(true)
  expect(sites).toEqual(['care.nutrition', 'care.nutrition'])
  expect(pet).toMatchObject({ sat: 98, ene: 70 })
  pet.ene = 100
  expect(Nutrition.planMeal(pet, 'magic', ITEMS.magic).accepted).toBe(false)
})

test('the third nausea makes a pet ill', () => {
  const pet = taster({ sat: 20 })
  // A draw of 0 always brings nausea. The satiety before the meal is passed as 90, so each one
  // counts as overfeeding although the pet stands at 20.
  const eat = () => draws(0).run(() => Nutrition.consume(pet, 'candy', { beforeSat: 90 }))
  expect([eat(), eat(), eat()].map(({ sick }) => sick)).toEqual([false, false, true])
  expect(pet.nutrition).toMatchObject({ nauseaLevel: 3, overfeedCount: 3, lastReaction: 'sick' })
  // A pet that is already ill keeps the time its illness began, though its nausea still rises.
  pet.sickSince = 1
  eat()
  expect([pet.sickSince, pet.nutrition!.nauseaLevel]).toEqual([1, 4])
  for (let i = 0; i < 130; i++) eat()
  expect(pet.nutrition!.history).toHaveLength(120)
})

test('the labels tell how a food suits a pet', () => {
  setLanguage('en')
  const pet = taster()
  const own = Nutrition.reactionLabel(pet, 'apple')
  expect(own).toMatch(/^Your favorite/)
  expect(Nutrition.reactionLabel(pet, 'candy')).toMatch(/^Not my taste/)
  expect(Nutrition.effectLabel('magic')).toBe('+35 satiety · +25 joy · +20 energy')
})
