import { isFiniteNumber, isPlainMap, own, type PlainMap } from '../core/numbers'

/** Whatever is larger counts milliseconds since 1970: there the later one holds, and nothing is added up. */
const TIME = 1e11

/** Hunger and tiredness creep by less than this between two saves; who went on last has lived through it already. */
const CREEP = 0.25

const hasId = (value: unknown): value is PlainMap & { id: string } =>
  isPlainMap(value) && typeof value.id === 'string'

const byId = (list: readonly unknown[]) =>
  Object.fromEntries(list.filter(hasId).map(value => [value.id, value])) as PlainMap

/** Whether both have noted the same since, such as the day of a present, or a time in a ledger. */
function haveMet(base: unknown, mine: unknown, theirs: unknown): boolean {
  if (typeof mine === 'string') return mine === theirs && mine !== base
  if (isFiniteNumber(mine)) return base === undefined && mine > TIME && Number(theirs) > TIME
  if (!isPlainMap(mine) || !isPlainMap(theirs)) return false
  const before = isPlainMap(base) ? base : {}
  return Object.keys(mine).some(key => haveMet(own(before, key), mine[key], own(theirs, key)))
}

/** `once`: the same has happened to both, so what both have gained or lost by it counts a single time. */
function mergeNumbers(base: unknown, mine: number, theirs: number, once: boolean): number {
  if (!isFiniteNumber(base) || Math.max(mine, theirs) > TIME) return Math.max(mine, theirs)
  const [ours, others] = [mine - base, theirs - base]
  if (Math.abs(ours) < CREEP) return theirs
  if (once && ours * others > 0) return Math.abs(ours) > Math.abs(others) ? mine : theirs
  return theirs + ours
}

function mergeMaps(base: PlainMap, mine: PlainMap, theirs: PlainMap, once: boolean): PlainMap {
  const merged = { ...theirs }
  for (const key of new Set([...Object.keys(base), ...Object.keys(mine)])) {
    const value = merge(own(base, key), own(mine, key), own(theirs, key), once)
    if (value === undefined) delete merged[key]
    else merged[key] = value
  }
  return merged
}

const text = (value: unknown) => JSON.stringify(value)

/** Whether the places of a list mean something of their own, as those of beds do, and neither writer has moved them. */
function keepsPlaces(base: unknown[], ...lists: unknown[][]): boolean {
  if (lists.some(({ length }) => length !== base.length)) return false
  return (
    base.every(isFiniteNumber) || lists.every(list => list.some((value, i) => text(value) === text(base[i])))
  )
}

/** What `mine` has added and taken away happens to `theirs`, too: what came first there comes first here. */
function mergeEntries(base: unknown[], mine: unknown[], theirs: unknown[]): unknown[] {
  const [before, own] = [new Set(base.map(text)), new Set(mine.map(text))]
  const kept = theirs.filter(value => own.has(text(value)) || !before.has(text(value)))
  const has = new Set(kept.map(text))
  const oldest = mine.findIndex(value => before.has(text(value)))
  const isNew = (value: unknown) => !before.has(text(value)) && !has.has(text(value))
  const split = oldest < 0 ? mine.length : oldest
  return [...mine.slice(0, split).filter(isNew), ...kept, ...mine.slice(split).filter(isNew)]
}

/**
 * Lists of things with ids are merged thing by thing, in the order of the others' list. What has left it there, such as
 * a hatched egg, has left it here, too, however it has changed since.
 */
function mergeLists(base: unknown, mine: unknown[], theirs: unknown[], once: boolean): unknown {
  const before = Array.isArray(base) ? base : []
  if ([...before, ...mine, ...theirs].every(hasId)) {
    const [were, are] = [byId(before), byId(theirs)]
    const merged = mergeMaps(were, byId(mine), are, once)
    for (const id of Object.keys(were)) if (!Object.hasOwn(are, id)) delete merged[id]
    return Object.values(merged)
  }
  if (keepsPlaces(before, mine, theirs))
    return before.map((value, i) => merge(value, mine[i], theirs[i], once))
  return mergeEntries(before, mine, theirs)
}

/**
 * Two writers went on from the same state, each on its own: what both did stands in the answer. Where both changed the
 * same word, `mine` holds.
 */
export function merge(
  base: unknown,
  mine: unknown,
  theirs: unknown,
  once = haveMet(base, mine, theirs),
): unknown {
  const [before, ours] = [JSON.stringify(base), JSON.stringify(mine)]
  if (ours === before) return theirs
  if (JSON.stringify(theirs) === before) return mine
  if (isFiniteNumber(mine) && isFiniteNumber(theirs)) return mergeNumbers(base, mine, theirs, once)
  if (Array.isArray(mine) && Array.isArray(theirs)) return mergeLists(base, mine, theirs, once)
  if (isPlainMap(mine) && isPlainMap(theirs))
    return mergeMaps(isPlainMap(base) ? base : {}, mine, theirs, once)
  return mine
}
