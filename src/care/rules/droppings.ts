/*
 * Makes the record of a new dropping and mends the records of stored ones. Both ways use the same
 * helpers, so a stored record without a condition, style, seed or food gets what the pet as it is
 * now would give a new one. Places are fractions of the ground, from 0 to 1, not scene units. The
 * pet itself is left as it was, so the caller has to store the result.
 */
import { hashUnits } from '../../core/hash'
import { clamp, isFiniteNumber, isPlainMap, numberOr, own } from '../../core/numbers'
import { draw } from '../../core/random'
import { now } from '../../core/time'
import type { PetRecord, PoopRecord } from '../../state/records'

export const MOST_POOPS = 3

/** The ground on which droppings fall, in units of the world scene. */
export const POOP_GROUND = { left: 24.41, right: 375.59, top: 428, bottom: 645.78 }

/**
 * Turns scene units into fractions of the ground: (180, 630) becomes about (0.44, 0.93).
 */
const onGround = (x: number, y: number) => ({
  x: (x - POOP_GROUND.left) / (POOP_GROUND.right - POOP_GROUND.left),
  y: (y - POOP_GROUND.top) / (POOP_GROUND.bottom - POOP_GROUND.top),
})

/** Where a dropping of an older save lies, which had no place of its own. */
const POOP_SLOTS = [onGround(180, 630), onGround(210, 625), onGround(155, 637)]

/** The species' own mark on its droppings. */
export const POOP_SPECIES_STYLE: Record<string, string> = {
  mopsi: 'pebble-paws',
  flauschi: 'fluffy-tuft',
  grummel: 'forest-crag',
  zahni: 'dragon-horn',
  glibbi: 'lotl-drop',
  wuschel: 'wool-curl',
  boo: 'ghost-wisp',
  kraxx: 'raven-feather',
  funki: 'spark-burst',
  luni: 'moon-crescent',
  vulki: 'ember-cone',
  prisma: 'prism-crystal',
  nyx: 'night-star',
  quarzi: 'quartz-cluster',
  schlupfi: 'shell-coil',
  donni: 'storm-cloud',
  traumi: 'dream-swirl',
}

export const poopStyleId = (pet: PetRecord) => own(POOP_SPECIES_STYLE, pet.species) ?? 'safe-generic'

const SIZE: Record<string, number> = { 'fiber-leaf': 0.78, 'sugar-swirl': 1.08, 'sick-soft': 0.72 }
const sizeOf = (condition: string) => own(SIZE, condition) ?? 0.96

export function poopFood(pet: PetRecord): string {
  const old = pet as unknown as { poopFood?: string; lastFood?: string }
  // An empty name counts as missing, so the search goes on to the older fields.
  return String(pet.nutrition?.lastFood || old.poopFood || old.lastFood || '')
}

const HEALTHY = /salad|carrot|apple|gemuese|vegetable|berry/
const SWEET = /cake|candy|cookie|sweet/

/** What a dropping tells about the pet's health and diet. */
export function poopCondition(pet: PetRecord): string {
  const food = poopFood(pet).toLowerCase()
  const diet = numberOr(pet.diet, 0)
  if (pet.sick) return 'sick-soft'
  // The order decides: an apple gives 'fiber-leaf' even at diet 0, and sweet food counts only
  // below diet 3.
  if (diet >= 3 || HEALTHY.test(food)) return 'fiber-leaf'
  if (diet <= 0 || SWEET.test(food)) return 'sugar-swirl'
  return 'classic-stack'
}

export const poopSeed = (pet: PetRecord) => hashUnits(pet.id || pet.species || 'pet')

const CANDIDATES = 18

/** Of eighteen places the one farthest from the other droppings, and rather not under the pet. */
function freePlace(lying: readonly PoopRecord[]): { x: number; y: number } {
  let best = { x: 0.5, y: 0.8 }
  let bestScore = Number.NEGATIVE_INFINITY
  for (let i = 0; i < CANDIDATES; i++) {
    const x = 0.1 + 0.8 * draw()
    const y = 0.34 + 0.55 * draw()
    const distances = lying.map(other => Math.hypot(x - numberOr(other.x, 0.5), y - numberOr(other.y, 0.8)))
    // With nothing lying around the distance counts as 1. The middle strip, x from 0.34 to 0.66,
    // costs 0.35: a place there at distance 0.68 scores 0.33 and loses to one at the side at 0.34.
    const score = Math.min(1, ...distances) - (Math.abs(x - 0.5) < 0.16 ? 0.35 : 0)
    // Among equal scores the first place drawn stays.
    if (score > bestScore) {
      best = { x, y }
      bestScore = score
    }
  }
  return best
}

export function makePoop(pet: PetRecord): PoopRecord {
  const conditionId = poopCondition(pet)
  // The place takes its 36 draws before the rotation takes its own; swapping them changes what a
  // fixed row of numbers yields.
  const place = freePlace(pet.poops)
  return {
    variant: conditionId,
    conditionId,
    styleId: poopStyleId(pet),
    styleSeed: poopSeed(pet),
    ...place,
    size: sizeOf(conditionId),
    rotation: Math.round((draw('care.index_html.474937') * 24 - 12) * 10) / 10,
    ts: now(),
    food: poopFood(pet),
    sick: pet.sick,
  }
}

const textOr = (value: unknown, other: string) => (typeof value === 'string' && value ? value : other)

/** A sound copy of the dropping at position `i`; an old or broken record gets what it lacks. */
export function normalizePoop(pet: PetRecord, value: unknown, i: number): PoopRecord {
  const poop = isPlainMap(value) ? value : {}
  // From the third position on, droppings without a place share the last slot.
  const slot = POOP_SLOTS[Math.min(i, POOP_SLOTS.length - 1)]
  const conditionId = textOr(poop.conditionId, textOr(poop.variant, poopCondition(pet)))
  // A finite number out of range is pulled to the nearest limit, so size 5 becomes 1.65; anything
  // else gives way to the fallback.
  const within = (given: unknown, other: number, low: number, high: number) =>
    isFiniteNumber(given) ? clamp(given, low, high) : other
  return {
    variant: conditionId,
    conditionId,
    styleId: textOr(poop.styleId, poopStyleId(pet)),
    styleSeed: numberOr(poop.styleSeed, poopSeed(pet)),
    x: within(poop.x, slot.x, 0, 1),
    y: within(poop.y, slot.y, 0, 1),
    size: within(poop.size, sizeOf(conditionId), 0.45, 1.65),
    rotation: within(poop.rotation, 0, -45, 45),
    ts: numberOr(poop.ts, now()),
    food: textOr(poop.food, poopFood(pet)),
    sick: Boolean(poop.sick),
  }
}
