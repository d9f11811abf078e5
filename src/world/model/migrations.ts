/*
 * Moves decorations of older saves into lists keyed `world|area` and clears the ground that the
 * garden bed or the yard buildings need. Each pass asks the placement search for a free spot, and
 * a known kind that gets none raises the stock count of its type instead. The settling pass and
 * the garden pass each leave a record in the world state, which keeps them from running again; the
 * yard pass has no such mark and only updates its notes. `install` connects the settling to
 * `settle`, which `wstate` calls while a state is unsettled, and the repair to the field `w`.
 */
import { isPlainMap, own, type PlainMap } from '../../core/numbers'
import { now } from '../../core/time'
import { addFields, ifLike, like } from '../../state/fields'
import { type GameState, S } from '../../state/game-state'
import { type AreaId, isWorld } from './catalogue'
import { DEKO, DORDER, LEGACY_OUTDOOR } from './decorations'
import { GEO } from './geometry'
import { gardenLayout } from './layouts'
import { dekoBounds, findDekoPlacement, footOf, rectsTouch, validDekoPlacement } from './placement'
import {
  builtIn,
  type DekoPlacement,
  isSettled,
  type OutdoorManifest,
  repairWorlds,
  settle,
  type WorldState,
  type YardMove,
} from './world-state'
import { type Mover, yardBase, yardLayout } from './yard-layout'

/**
 * These are only wishes: the search starts from them and takes the nearest free place. A slot with
 * another key starts from 200, 610.
 */
const SLOTS: Readonly<Record<string, { x: number; y: number }>> = {
  0: { x: 62, y: 606 },
  1: { x: 292, y: 612 },
  2: { x: 286, y: 468 },
}

/**
 * The count must be a number by now, since `+` would join '2' and 1 to '21'; `repairWorlds` turns
 * such texts into numbers.
 */
function store(w: WorldState, type: string): void {
  w.inv[type] = (w.inv[type] || 0) + 1
}

const touch = (w: WorldState) => {
  w.dirtyTick = (w.dirtyTick || 0) + 1
}

/**
 * Copies the two coordinates alone, so that a note in the records doesn't share the piece itself.
 */
const point = ({ x, y }: { x: number; y: number }) => ({ x, y })

/** Older placements keep their place where they may, find a new one, or go into storage. */
function movePlacements(state: GameState, w: WorldState, entries: object[]): void {
  // The new lists grow beside the old ones, which are still being read, and replace them at the
  // end. A source list whose pieces all went elsewhere therefore loses its key.
  const place: Record<string, DekoPlacement[]> = {}
  const listAt = (key: string) => {
    place[key] ??= []
    return place[key]
  }
  // Ids are unique over all worlds in this run, not just within one list. The first to wish for a
  // name keeps it, the second gets `-2`, the third `-3`.
  const taken = new Set<string>()
  const uniqueId = (wish: string) => {
    let id = wish
    for (let n = 2; taken.has(id); n++) id = `${wish}-${n}`
    taken.add(id)
    return id
  }
  // Pieces placed earlier block later ones, so the sorted order makes the outcome independent of
  // the order in which the keys were saved.
  for (const source of Object.keys(w.place).sort()) {
    // A key without an area counts as the yard, and an unknown world becomes the meadow:
    // `lava|hof` ends up in `meadow|hof`.
    const [home, from = 'hof'] = source.split('|')
    const world = isWorld(home) ? home : 'meadow'
    w.place[source].forEach((old, index) => {
      const kind = own(DEKO, old?.t)
      // A piece of an unknown kind stays as it is under its old key. It has no bounds, so it
      // doesn't block the others.
      if (!kind) {
        listAt(source).push(old)
        entries.push({ source, index, status: 'preserved-unknown' })
        return
      }
      const allowed = kind.allowedAreas.includes(from as AreaId)
      const area = allowed ? (from as AreaId) : kind.allowedAreas[0]
      const target = `${world}|${area}`
      const list = listAt(target)
      const id = uniqueId(like(old.id, '') || `m004-${world}-${area}-${index}`)
      // Canonical measures keep the result from depending on the screen on which the save happens
      // to be opened.
      const options = { state, world, rot: old.rot, mirror: old.mirror, canonical: true }
      // This check only supplies the reason for the record, as the search below tests the old
      // place first anyway. It is null when the area had to change, which is then noted as 'area'.
      const first = allowed ? validDekoPlacement(old.t, area, old.x, old.y, list, options) : null
      const spot = findDekoPlacement(old.t, area, old, list, options)
      const facts = { source, id, type: old.t, before: point(old) }
      if (!spot) {
        store(w, old.t)
        entries.push({ ...facts, target: 'inventory', status: 'stored' })
        return
      }
      const { x, y, rot, mirror } = spot
      // Spreading `old` first keeps additional fields such as `note`, while the name, place and
      // turn are overwritten with the settled values.
      list.push({ ...old, id, x, y, rot, mirror })
      // The search rounds to two decimals, so a shift of up to 0.01 doesn't count as a move. A
      // coordinate that isn't a number would compare as false here, but then `first` has already
      // failed.
      const moved = !first?.ok || Math.abs(x - old.x) > 0.01 || Math.abs(y - old.y) > 0.01
      const reason = first?.reason ?? 'area'
      entries.push({ ...facts, target, after: { x, y }, reason, moved, status: 'placed' })
    })
  }
  w.place = place
}

/** The decorations of the old three slots become pieces of the yard. */
function moveSlots(state: GameState, w: WorldState, slots: PlainMap, entries: object[]): Set<string> {
  const world = isWorld(state.bg) ? state.bg : 'meadow'
  const target = `${world}|hof`
  const seen = new Set<string>()
  for (const slot of Object.keys(slots).sort((a, b) => Number(a) - Number(b))) {
    const item = slots[slot]
    const source = `S.deco.${slot}`
    const type = own(LEGACY_OUTDOOR, item)
    if (!type) {
      entries.push({ source, id: item, status: 'preserved-unknown' })
      continue
    }
    // Marked even if the piece ends in storage below; otherwise the pass over the owned items
    // would count the same item a second time.
    seen.add(item as string)
    w.place[target] ??= []
    const list = w.place[target]
    const wish = own(SLOTS, slot)
    const spot = findDekoPlacement(type, 'hof', wish ?? { x: 200, y: 610 }, list, {
      state,
      world,
      canonical: true,
    })
    if (!spot) {
      store(w, type)
      entries.push({ source, target: 'inventory', id: item, type, status: 'stored' })
      continue
    }
    const { x, y, rot } = spot
    const id = `legacy004-${slot}-${type}`
    list.push({ id, t: type, x, y, rot, mirror: false, legacy: item as string })
    entries.push({ source, target, id, type, before: wish ?? null, after: { x, y }, status: 'placed' })
  }
  return seen
}

/** Brings decorations of every earlier kind into the worlds, once in the life of a save. */
export function settleDecorations(state: GameState = S): {
  changed: boolean
  manifest?: OutdoorManifest
  reason?: 'no-state'
} {
  if (!state) return { changed: false, reason: 'no-state' }
  // Repairing comes before the question whether the state is settled, so even a settled state
  // leaves here with usable lists and counts.
  const w = repairWorlds(state)
  if (isSettled(state)) return { changed: false, manifest: w.outdoorMigration004 }
  const entries: object[] = []
  const sourceSlots: PlainMap = isPlainMap(state.deco) ? { ...state.deco } : {}
  // Placed pieces go first and the slots second, so a slot decoration has to give way to what
  // already stands in the yard.
  movePlacements(state, w, entries)
  const seen = moveSlots(state, w, sourceSlots, entries)
  for (const [item, type] of Object.entries(LEGACY_OUTDOOR)) {
    // Only items that were bought but stood in no slot go to storage here. With a gnome and a lamp
    // owned and the lamp in slot 0, just the gnome is added.
    if (!state.owned?.[item] || seen.has(item)) continue
    store(w, type)
    entries.push({ source: `S.owned.${item}`, target: 'inventory', type, status: 'stored' })
  }
  const placed = Object.values(w.place)
    .flat()
    .filter(entry => own(DEKO, entry?.t)).length
  const inventory = DORDER.reduce((sum, type) => sum + (w.inv[type] || 0), 0)
  const manifest: OutdoorManifest = {
    version: 4,
    at: now(),
    sourceSlots,
    entries,
    after: { placed, inventory },
  }
  // From here on `isSettled` holds, and `wstate` no longer starts the migration for this state.
  w.outdoorMigration004 = manifest
  touch(w)
  return { changed: true, manifest }
}

interface Relocation {
  old: DekoPlacement
  /** Missing when it went into storage. */
  spot?: { x: number; y: number }
}

/** Moves the decorations of a list that stand in the way; the others count with their old places. */
function relocate(
  w: WorldState,
  key: string,
  area: 'hof' | 'garten',
  options: { state: GameState; world: string; canonical: boolean },
  inTheWay: (placement: DekoPlacement) => boolean,
): Relocation[] {
  const old = w.place[key]
  const handled: DekoPlacement[] = []
  const moves: Relocation[] = []
  old.forEach((placement, i) => {
    if (!own(DEKO, placement?.t) || !inTheWay(placement)) {
      handled.push(placement)
      return
    }
    const { id, t, rot, mirror } = placement
    // Pieces already handled count at their new places, later ones at their old places. For A, B,
    // C with B in the way, B is tested against the handled A and the old C.
    const others = [...handled, ...old.slice(i + 1)]
    const spot = findDekoPlacement(t, area, placement, others, { ...options, rot, mirror, ignoreId: id })
    if (spot) {
      // A copy is changed, so `old` in the record still shows where the piece stood before.
      handled.push({ ...placement, x: spot.x, y: spot.y, rot: spot.rot, mirror: spot.mirror })
      moves.push({ old: placement, spot: point(spot) })
    } else {
      store(w, t)
      moves.push({ old: placement })
    }
  })
  if (moves.length) w.place[key] = handled
  return moves
}

/** What the save remembers of a move. */
const entryOf = <Place extends string>({ old, spot }: Relocation, world: string, place: Place) => ({
  id: old.id,
  type: old.t,
  world,
  before: { ...old },
  ...(spot && { after: spot }),
  destination: spot ? place : ('inventory' as const),
})

/** Clears the ground of the one garden bed, once in the life of a save. */
export function clearGardenBed(state: GameState = S): { changed: boolean; entries?: object[] } {
  const w = state?.w
  // Before the first steps are done no mark is written, so a later call can still do the work.
  if (!w || state.onboarded !== true || w.gardenLayout044?.schema === 1) return { changed: false }
  if (!isPlainMap(w.place)) w.place = {}
  if (!isPlainMap(w.inv)) w.inv = {}
  const entries: object[] = []
  for (const key of Object.keys(w.place)) {
    if (!key.endsWith('|garten') || !Array.isArray(w.place[key])) continue
    const world = key.split('|')[0]
    const { bounds } = gardenLayout(world, true)
    // The distance of 4 is the one the placement check uses for the bed, so a newly found spot
    // can't be in the way again.
    const moves = relocate(w, key, 'garten', { state, world, canonical: true }, ({ t, x, y, rot }) => {
      const ground = dekoBounds(t, x, y, rot)?.ground
      return ground !== undefined && rectsTouch(ground, bounds, 4)
    })
    entries.push(...moves.map(move => entryOf(move, world, 'garden')))
  }
  // The mark is set even when nothing had to move; pieces are not looked through again on the next
  // call.
  w.gardenLayout044 = { schema: 1, entries }
  if (entries.length) touch(w)
  return { changed: entries.length > 0, entries }
}

/**
 * One entry is kept per piece and world. A further move updates the destination, but `before`
 * still holds the place from the first one; a piece that went into storage loses its `after`.
 */
function noteMove(w: WorldState, move: YardMove): void {
  w.yardLayout044 ??= { schema: 1, entries: [] }
  const known = w.yardLayout044.entries.find(({ id, world }) => id === move.id && world === move.world)
  if (!known) {
    w.yardLayout044.entries.push(move)
    return
  }
  known.destination = move.destination
  if (move.after) known.after = move.after
  else delete known.after
}

/** Moves what the well or the kitchen covers since they have their place on this screen. */
export function clearYard(
  state: GameState,
  world: string,
): { changed: boolean; entries?: YardMove[]; reason?: 'format-settling' } {
  const w = state?.w
  const key = `${world}|hof`
  if (!w || !Array.isArray(w.place[key])) return { changed: false, entries: [] }
  const { safe, spots } = yardLayout(world)
  // The places below depend on the present screen, so nothing is moved while the layout and `GEO`
  // disagree by more than 0.002.
  if (Math.abs(safe.k - GEO.k) > 0.002) return { changed: false, reason: 'format-settling' }
  const movers = (['brunnen', 'kueche'] as Mover[]).filter(id => builtIn(state, world, id))
  // A piece has to yield only if it touches the building's present spot and not its base place.
  // One that already touched the base place stays.
  const moves = relocate(w, key, 'hof', { state, world, canonical: false }, ({ t, x, y, rot }) => {
    const ground = dekoBounds(t, x, y, rot)?.ground
    return (
      ground !== undefined &&
      movers.some(
        id =>
          rectsTouch(ground, footOf(id, spots[id]), 5) &&
          !rectsTouch(ground, footOf(id, yardBase(id, world)), 5),
      )
    )
  })
  if (!moves.length) return { changed: false }
  const entries: YardMove[] = moves.map(move => entryOf(move, world, 'yard'))
  for (const entry of entries) noteMove(w, entry)
  touch(w)
  return { changed: true, entries }
}

/** Each piece of a place is found by its own name. */
function nameEach(pieces: unknown[]): void {
  // The first piece keeps its name and later ones get dashes: three pieces without a name become
  // `d`, `d-` and `d--`.
  const taken = new Set<unknown>()
  for (const piece of pieces) {
    if (!isPlainMap(piece)) continue
    let id = typeof piece.id === 'string' && piece.id ? piece.id : 'd'
    while (taken.has(id)) id += '-'
    piece.id = id
    taken.add(id)
  }
}

/** A new game has no worlds yet. */
function keepWorlds(found: unknown, state: GameState): WorldState | undefined {
  if (!isPlainMap(found)) return
  const w = repairWorlds(state)
  // Unsettled pieces are left alone here, because the migration gives them their names itself.
  if (isSettled(state)) {
    Object.values(w.place).forEach(nameEach)
    w.outdoorMigration004!.savedAt ??= now()
  }
  // Runs after the naming, since its records refer to pieces by id.
  clearGardenBed(state)
  return state.w
}

/**
 * Until this has run, `settle` only repairs the worlds and migrates nothing.
 */
export function install(): void {
  settle.fill(state => void settleDecorations(state))
  addFields({
    w: { upkeep: keepWorlds, shared: 69 },
    bg: { fresh: () => 'meadow', repair: found => like(found, '') || 'meadow', shared: 31 },
    deco: { repair: ifLike({}), shared: 82 },
    wellWishDay: { repair: ifLike(''), shared: 75 },
  })
}
