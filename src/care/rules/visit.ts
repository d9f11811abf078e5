import { SPECIES } from '../../art/species'
import { STAGEP } from '../../art/stages'
import { isFiniteNumber, isPlainMap, own } from '../../core/numbers'
import { shortened, tx } from '../../core/texts'
import { HOUR, MIN, now } from '../../core/time'
import { month } from '../../sky/season'
import { addFields, ifLike } from '../../state/fields'
import type { GameState } from '../../state/game-state'
import { FORMS, type Visit } from '../../state/records'
import { PET_NAME_LENGTH } from './pet'

declare module '../../state/game-state' {
  interface GameState {
    lastWildCheck?: number
  }
}

/** No visit takes so long, unless the clock was wrong when it began. */
const LONGEST_VISIT = HOUR
const STAY = 10 * MIN
const FEBRUARY = 1
const MOST_WORN = 6

/** States whose visitor left while they were stored; whoever clears the visit saves such a state once. */
export const VISIT_CLEAN_PENDING = new WeakSet<GameState>()

/** A known pet that comes from a friend or out of the wild, and some day leaves. */
export const visitStateShapeOk = (visit: unknown): visit is Visit =>
  isPlainMap(visit) &&
  own(SPECIES, visit.sp) !== undefined &&
  (visit.type === 'friend' || visit.type === 'wild') &&
  isFiniteNumber(visit.until) &&
  visit.until > 0

/** The visit, repaired in place; null when it is none, or is over. */
export function normalizeVisitState(visit: unknown, stamp?: number): Visit | null {
  const time = isFiniteNumber(stamp) ? stamp : now()
  if (!visitStateShapeOk(visit) || visit.until <= time) return null
  visit.until = Math.min(visit.until, time + LONGEST_VISIT)
  if (!own(STAGEP, visit.st)) visit.st = 'kid'
  visit.n = typeof visit.n === 'string' ? shortened(visit.n, PET_NAME_LENGTH) : ''
  const worn: unknown[] = Array.isArray(visit.a) ? visit.a : []
  visit.a = worn.filter(id => typeof id === 'string').slice(0, MOST_WORN)
  if (!FORMS.includes(visit.f!)) visit.f = null
  visit.g = Boolean(visit.g)
  return visit
}

/** Repairs the visit of a state, and remembers when one was dropped. */
export function normalizeVisitField(state: GameState, stamp?: number): Visit | null {
  const before = state.visit
  state.visit = normalizeVisitState(before, stamp)
  if (before && !state.visit) VISIT_CLEAN_PENDING.add(state)
  return state.visit
}

/** What is known of a guest before it comes; a wild one has neither name nor clothes. */
export type Guest = Pick<Visit, 'sp'> & Partial<Visit>

/** A guest comes for ten minutes, in the month of friends for twenty. Whoever was there makes room. */
export function receive(state: GameState, guest: Guest, friend: boolean): boolean {
  const species = own(SPECIES, guest?.sp)
  if (!species) return false
  const { sp, st = 'kid', n = tx(species.name), a = [], f = null, g = false } = guest
  const stay = month() === FEBRUARY ? 2 * STAY : STAY
  const until = now() + stay
  state.visit = normalizeVisitState({ type: friend ? 'friend' : 'wild', sp, st, n, a, f, g, until })
  const { seen } = state.album
  if (!seen.includes(sp)) state.stats.albumCount = seen.push(sp)
  return true
}

/** Who may come out of the wild: kinds the family doesn't have yet, but none of the very shy ones. */
export const wildVisitPool = ({ pets }: GameState) =>
  Object.entries(SPECIES)
    .filter(([id, { rar }]) => rar !== 'e' && !pets.some(({ species }) => species === id))
    .map(([id]) => id)

export function install(): void {
  addFields({
    visit: { repair: (_found, state) => normalizeVisitField(state), shared: 63 },
    // Older games asked by it whether a visitor was due
    lastWildCheck: { repair: ifLike(0), shared: 17 },
  })
}
