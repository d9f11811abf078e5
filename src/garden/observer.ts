/*
 * Keeps the garden's ledger by comparing the state last stored with the one about to replace it.
 * The layer that watchWrites puts around commit finds the earlier state, lets the count functions
 * learn from the difference and keeps the result only if the write succeeds. For that it holds a
 * copy of the facts last written. Callers with two states at hand use observe instead, and
 * confirmed coop wins come in by their own function, with a proof in place of a comparison.
 */
import { helped, rested, sleepsTired, swept } from '../care/rules/care-given'
import { isUuid } from '../core/ids'
import { isPlainMap, numberOr, own, type PlainMap } from '../core/numbers'
import { event } from '../core/seams'
import { DAY, now } from '../core/time'
import type { PetRecord } from '../state/records'
import { commit, type Replaced, takenBack } from '../state/save'
import { type SaveStamp, saveStore } from '../state/save-port'
import { baseFoods, coopModes, destinations, dungeons, foods, recipes } from './catalogue'
import {
  type GardenJournal,
  gardenOf,
  isEventId,
  isLegacy,
  isPetId,
  isTime,
  isWhole,
  MOST_SLEEPERS,
  migrate,
  newestEvents,
  stamp,
  validate,
} from './model'
import { count, raise, type Tally } from './tallies'

/** Notes a one-time event; false when it has been counted before. */
function remember(ledger: GardenJournal, id: string, time: number): boolean {
  if (!isEventId(id)) throw new Error('GARDEN044_EVENT')
  if (Object.hasOwn(ledger.journal, id)) return false
  ledger.journal[id] = time
  // Trimmed after each new event, so the journal stays within the size ledgerIsSound allows.
  ledger.journal = newestEvents(ledger.journal)
  return true
}

type Play = PlainMap & { stats?: Tally; inv?: Tally }

const family = ({ pets }: Play) =>
  (Array.isArray(pets) ? pets.filter(isPlainMap) : []) as unknown as PetRecord[]

/**
 * A missing stat becomes NaN, and comparing with NaN is false, so it never counts as a rise.
 */
const rose = (next: Play, before: Play, stat: string) =>
  Number(next.stats?.[stat]) > Number(before.stats?.[stat])

const isMeal = (food: string) =>
  baseFoods.includes(food) || Object.hasOwn(foods, food) || Object.hasOwn(recipes, food)

function countMeal(ledger: GardenJournal, food: string, time: number): void {
  raise(ledger.care, 'feed')
  if (baseFoods.includes(food)) raise(ledger.feedFoods, food)
  const day = Math.floor(time / DAY)
  // Takes the first two different days and then stops; later days are not recorded.
  if (ledger.feedDays.length < 2 && !ledger.feedDays.includes(day)) ledger.feedDays.push(day)
}

function countCare(ledger: GardenJournal, next: Play, before: Play, cause: PlainMap, time: number): void {
  const pets = family(next)
  for (const pet of pets) {
    const old = family(before).find(({ id }) => id === pet.id)
    // A pet that was not there before has nothing to be compared with and is skipped.
    if (!old) continue
    // The feeds count belongs to the whole family, so the pet's own values must show who was fed.
    if (rose(next, before, 'feeds') && helped(old.sat, pet.sat)) {
      const food = String(pet.nutrition?.lastFood || cause.item || '')
      // Food must also have left the inventory, which ties the rise to something eaten.
      const eaten = (before.inv?.[food] ?? 0) > (next.inv?.[food] ?? 0)
      if (isMeal(food) && eaten) countMeal(ledger, food, time)
    }
    if (rose(next, before, 'cleans') && (helped(old.cle, pet.cle) || swept(old, pet)))
      raise(ledger.care, 'clean')
    const room = Object.keys(ledger.sleepNeeds).length < MOST_SLEEPERS
    // The order of these three steps matters. The need is noted first, then read when judging the
    // rest, and dropped once the pet is awake. Kept in the ledger, it outlasts the saves made
    // while the pet sleeps and grows less tired.
    if ((sleepsTired(pet) || sleepsTired(old)) && isPetId(pet.id) && room) ledger.sleepNeeds[pet.id] = true
    if (rested(old, pet, Boolean(own(ledger.sleepNeeds, pet.id)), time)) raise(ledger.care, 'rest')
    if (!pet.sleeping) delete ledger.sleepNeeds[pet.id]
  }
  // Clears the needs of pets that have left, which makes room under the limit of 16.
  for (const id of Object.keys(ledger.sleepNeeds))
    if (!pets.some(pet => pet.id === id)) delete ledger.sleepNeeds[id]
}

function countTrip(ledger: GardenJournal, next: Play, before: Play, cause: PlainMap, time: number): void {
  // Taken from the earlier state, because a finished trip is no longer in the next one. The cause
  // must say outright that it was not recalled; a missing value does not count.
  const trip = before.exp
  if (!isPlainMap(trip) || next.exp || cause.action !== 'expedition-finish' || cause.recalled !== false)
    return
  const { dest, start, dur, petId } = trip
  const known = destinations.some(place => place === dest)
  if (!known || !isTime(start) || !isTime(dur) || time < start + dur) return
  // Pet, start and destination together name the trip, so it counts once.
  if (remember(ledger, `exp:${petId}:${start}:${dest}`, time)) raise(ledger.expeditions, dest as string)
}

function countDepth(ledger: GardenJournal, next: Play, before: Play, time: number): void {
  const run = before._localDepth04
  // Without a record of runs this gives NaN, and the comparison below fails.
  const wins = ({ tiefen }: Play) => (isPlainMap(tiefen) ? Number(tiefen.runs) : Number.NaN)
  const known = isPlainMap(run) && dungeons.some(place => place === run.dungeon) && isWhole(run.tier)
  if (!known || !(wins(next) > wins(before))) return
  if (!remember(ledger, `depth:${run.runId}`, time)) return
  const dungeon = run.dungeon as string
  raise(ledger.depths, dungeon)
  // Best 3 and a new tier 2 stays at 3.
  ledger.depthBest[dungeon] = Math.max(count(ledger.depthBest, dungeon), run.tier as number)
}

/** Learns from the difference between the stored state and the one about to be stored. */
function learn(ledger: GardenJournal, next: Play, before: Play, cause: PlainMap, time: number): void {
  // Comes first, so an unusable time throws before anything is counted.
  stamp(ledger, time)
  countCare(ledger, next, before, cause, time)
  countTrip(ledger, next, before, cause, time)
  countDepth(ledger, next, before, time)
}

/** The same for states of unknown condition. */
export function observe(next: object, before: object, cause: object = {}, given?: number): void {
  const [now, then] = [next as Play, before as Play]
  if (!now?.onboarded || !then?.onboarded) return
  // Whether the save is an older one is judged by the earlier state.
  migrate(now, { legacy: isLegacy(then) })
  const time = given ?? now.lastSeen
  // An unusable time skips the counting, but the state is still validated below.
  if (isTime(time)) learn(gardenOf(now), now, then, cause as PlainMap, time)
  validate(now)
}

/** Counts a win together that the server has confirmed, once for each match and player. */
export function applyConfirmedCoop(state: object, proof: PlainMap, time: number): boolean {
  const ledger = gardenOf(state)
  const { schema, family, mode, matchId, playerId, rewardId, lineId } = proof
  const original: PlainMap = isPlainMap(proof.original) ? proof.original : {}
  // An outcome of null passes as a win in cloudtandem alone; other modes need true.
  const won = original.success === true || (mode === 'cloudtandem' && original.success === null)
  const fits = schema === 1 && family === 'legacy' && typeof mode === 'string' && coopModes.includes(mode)
  if (!fits || original.game !== mode || original.coop !== true || !won) return false
  // A proof that does not fit is turned down with false, whereas one that fits but has malformed
  // ids throws.
  if (![rewardId, matchId, playerId, lineId].every(isUuid)) throw new Error('GARDEN044_COOP_PROOF')
  stamp(ledger, time)
  if (!remember(ledger, `coop:${matchId}:${playerId}`, time)) return false
  raise(ledger.coop, mode)
  return true
}

/** A copy of what the garden compares; the rest of a save may be large. */
function factsOf(state: Play): Play {
  // Copies one level deep. Play goes on changing the same objects after a save, and without copies
  // the earlier state would change along with them.
  const copy = <T>(value: T): T => (isPlainMap(value) ? { ...value } : value)
  const { onboarded, stats, inv, exp, tiefen, _localDepth04, unlocks } = state
  const pets = family(state).map(pet => ({ ...pet, poops: Array.isArray(pet.poops) ? [...pet.poops] : [] }))
  return {
    onboarded,
    pets,
    stats: copy(stats),
    inv: copy(inv),
    exp: copy(exp),
    tiefen: copy(tiefen),
    _localDepth04: copy(_localDepth04),
    unlocks: copy(unlocks),
  }
}

/**
 * What this page stored last, with the stamp it was stored under; null when there is nothing to
 * rely on.
 */
let written: { at: SaveStamp; facts: Play } | null = null

/** The stored state that a write will replace, read only when another page has written it. */
function replacedBy(next: object, replaced: Replaced): Play | null {
  const { revision, profileId, epoch, raw } = replaced
  const at = written?.at
  // Revision, profile and epoch must all match before the copy is used. Otherwise the stored text
  // is parsed, provided it belongs to the same profile; with null there is nothing to compare.
  if (written && at?.revision === revision && at.profileId === profileId && at.epoch === epoch)
    return written.facts
  return raw !== null && saveStore.sameProfile(replaced, next) ? JSON.parse(raw) : null
}

/** A state is about to be stored in place of another one; whoever notes what has happened does it now. */
export const beforeWrite = event<(next: object, before: object, cause: PlainMap) => void>()

/** Counts what a write brings, and only when it was stored. */
export function watchWrites(): void {
  takenBack.on(() => {
    // After a write is taken back the copy no longer matches what is stored, so the next write has
    // to read it again.
    written = null
  })
  commit.layer(inner => (state, replaced, cause) => {
    const next = state as Play
    const unlocks: PlainMap = isPlainMap(next.unlocks) ? next.unlocks : {}
    const { garden044 } = unlocks
    const forget = () => {
      if (garden044) unlocks.garden044 = garden044
    }
    try {
      const before = replacedBy(next, replaced)
      if (before) beforeWrite(next, before, cause)
      if (garden044 && next.onboarded && before?.onboarded) {
        // Counting happens on a clone, put in place only after learn has finished. An error
        // halfway leaves the earlier ledger as it was.
        const ledger = structuredClone(garden044) as GardenJournal
        // Uses the later of the clock and lastSeen.
        learn(ledger, next, before, cause, Math.max(now(), numberOr(next.lastSeen, 0)))
        unlocks.garden044 = ledger
      }
    } catch {
      // A fault in the counting never costs the player a save
    }
    // Stands outside the try, so an error from the write itself is not swallowed.
    const stored = inner(state, replaced, cause)
    // The comparison state moves on only with a stored write. After a refused one the old ledger
    // returns, and the next attempt counts the same difference again.
    if (stored) written = { at: saveStore.stamp(next), facts: factsOf(next) }
    else forget()
    return stored
  })
}
