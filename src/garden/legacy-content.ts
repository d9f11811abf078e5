/*
 * Reads an untyped save and answers which content ids stay open. An id is kept for any one of
 * three reasons: an old mark, a possession, or enough rounds played for its tier.
 */
import { isFiniteNumber, isPlainMap, type PlainMap } from '../core/numbers'
import { contentIds, decorIds, outfitGroups, recipes } from './catalogue'

/** Rounds of games that used to open content, by its place in its group. */
const TIERS = [5, 15, 30, 60]

/**
 * Recipes share a tier in threes and decor in twos, so the order of the catalogue matters here:
 * the recipe at index 4 lands on tier 1, which is 15 rounds.
 */
function legacyTier(id: string): number {
  const recipe = Object.keys(recipes).indexOf(id)
  if (recipe >= 0) return TIERS[Math.floor(recipe / 3)]
  const decor = decorIds.indexOf(id)
  if (decor >= 0) return TIERS[Math.floor(decor / 2)]
  // Groups without the id answer -1, so the maximum is its place in the group that has it.
  return TIERS[Math.max(...Object.values(outfitGroups).map(group => group.indexOf(id)))]
}

/**
 * Missing or misshapen parts of the save are read as empty and count as not owned.
 */
function owned(state: PlainMap, id: string): boolean {
  const map = (value: unknown): PlainMap => (isPlainMap(value) ? value : {})
  const world = map(state.w)
  const pets = Array.isArray(state.pets) ? state.pets : []
  return (
    Boolean(map(state.owned)[id] || map(state.kost)[id]) ||
    Number(map(state.inv)[id]) > 0 ||
    Number(map(world.inv)[id]) > 0 ||
    pets.some(pet => isPlainMap(pet) && Array.isArray(pet.acc) && pet.acc.includes(id)) ||
    Object.values(map(world.place)).some(
      list => Array.isArray(list) && list.some(entry => isPlainMap(entry) && entry.t === id),
    )
  )
}

/** What a player had opened or owned before the garden decided it stays open. */
export function legacyContent(state: PlainMap): Record<string, true> {
  const unlocks = state.unlocks as PlainMap
  const old = isPlainMap(unlocks.content007) ? unlocks.content007 : {}
  const games = isPlainMap(state.stats) ? state.stats.games : 0
  const rounds = isFiniteNumber(games) ? Math.max(0, Math.floor(games)) : 0
  // Once content042 is 1, rounds no longer open anything; marks and possessions still do.
  const kept = contentIds.filter(
    id => old[id] === true || owned(state, id) || (unlocks.content042 !== 1 && rounds >= legacyTier(id)),
  )
  return Object.fromEntries(kept.map(id => [id, true]))
}
