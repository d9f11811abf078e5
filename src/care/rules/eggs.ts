import { rollSpecies, rollSpeciesByRarity } from '../../art/rarity'
import { SPECIES } from '../../art/species'
import { clamp, isFiniteNumber, isPlainMap, own } from '../../core/numbers'
import { draw } from '../../core/random'
import { DAY, now } from '../../core/time'
import { EGG_TIME, eggTime } from '../../economy/egg-types'
import { petCapacity } from '../../state/contract'
import { count } from '../../state/counters'
import { addFields, like } from '../../state/fields'
import { type GameState, S } from '../../state/game-state'
import type { EggIncubation, InventoryEgg, PetRecord } from '../../state/records'
import { markDirty, save } from '../../state/save'
import { atomic } from '../../state/transactions'
import { tell } from './events'
import { newPet } from './pet'
import { PetIndex } from './pet-index'

export const MOST_EGGS = 2
/** The last part of every incubation, in which the shell cracks in four beats. */
const EGG_CRACK_FRAC = 0.15
const GOLD_CHANCE = 0.02
const ID = /^[\w-]{1,96}$/

export const eggInventoryNumber = (value: unknown) => (isFiniteNumber(value) && value >= 0 ? value : 0)

const isMythic = (egg: InventoryEgg) => egg.forceRar === 'm' || own(SPECIES, egg.forceSp)?.rar === 'm'
const hasClock = (egg: InventoryEgg) =>
  isPlainMap(egg.incubation) && (egg.incubation as EggIncubation).v === 1

/**
 * Counts an egg's time up to `stamp`. A clock that was set back takes nothing away and gives nothing twice, unless it
 * had been wrong by days: the egg must not wait for a date that never was.
 */
export function eggInventoryTick(egg: InventoryEgg, stamp = now()): void {
  if (!hasClock(egg)) return
  const clock = egg.incubation
  clock.elapsed = eggInventoryNumber(clock.elapsed)
  if (!isFiniteNumber(clock.at) || clock.at < 0 || clock.at > stamp + DAY) clock.at = stamp
  if (clock.active) {
    const next = Math.max(clock.at, stamp)
    clock.elapsed += next - clock.at
    clock.at = next
  }
  egg.warmed = eggInventoryNumber(egg.warmed)
  egg._floor = Math.max(eggInventoryNumber(egg._floor), clock.elapsed + egg.warmed)
}

function nextId(serial: number, taken: Set<string>): [string, number] {
  let next = serial
  let id = ''
  do {
    next++
    id = `egg-${next.toString(36)}`
  } while (taken.has(id))
  taken.add(id)
  return [id, next]
}

/** Repairs the eggs of a state: sound ids, running clocks, and at most one egg in the nest, which comes first. */
export function eggInventoryEnsure<T extends Pick<GameState, 'eggs'>>(holder: T, stamp = now()): T {
  const state = holder as unknown as GameState
  if (!state || !Array.isArray(state.eggs)) return holder
  const legacy = state.eggInventoryVersion !== 1
  const eggs = state.eggs.filter(isPlainMap) as unknown as InventoryEgg[]
  const taken = new Set(eggs.map(egg => egg.id).filter(id => typeof id === 'string'))
  const seen = new Set<string>()
  const most = Number.MAX_SAFE_INTEGER - state.eggs.length - 1
  let serial =
    Number.isSafeInteger(state.eggSerial) && state.eggSerial >= 0 && state.eggSerial < most
      ? state.eggSerial
      : 0
  const wanted = !legacy && typeof state.activeEggId === 'string' ? state.activeEggId : ''
  let nested: InventoryEgg | undefined
  for (const egg of eggs) {
    if (typeof egg.id !== 'string' || !ID.test(egg.id) || seen.has(egg.id)) {
      const [id, used] = nextId(serial, taken)
      egg.id = id
      serial = used
    }
    seen.add(egg.id)
    if (isMythic(egg)) egg.type = 'mythic'
    if (!own(EGG_TIME, egg.type)) egg.type = 'normal'
    egg.warmed = eggInventoryNumber(egg.warmed)
    if (hasClock(egg)) eggInventoryTick(egg, stamp)
    else {
      const lay = legacy && isFiniteNumber(egg.placedAt) ? Math.max(0, stamp - egg.placedAt) : 0
      egg._floor = Math.max(eggInventoryNumber(egg._floor), egg.warmed + lay)
      egg.incubation = { v: 1, active: false, elapsed: Math.max(0, egg._floor - egg.warmed), at: stamp }
    }
    if (wanted && egg.id === wanted && egg.incubation.active) nested ??= egg
    egg.incubation.active = false
  }
  if (nested) {
    nested.incubation.active = true
    // In place: who adds an egg already holds this list while the egg is being made
    state.eggs.splice(state.eggs.indexOf(nested), 1)
    state.eggs.unshift(nested)
  }
  state.activeEggId = nested?.id ?? ''
  state.eggSerial = serial
  state.eggInventoryVersion = 1
  return holder
}

type EggWish = Partial<Pick<InventoryEgg, 'type' | 'placedAt' | 'warmed' | 'bias' | 'forceSp' | 'forceRar'>>

/** A new egg, not yet in the inventory. It waits until the player puts it into the nest. */
export function makeInventoryEgg(wish: EggWish, state: GameState = S, time = now()): InventoryEgg {
  eggInventoryEnsure(state, time)
  const taken = new Set(state.eggs.map(egg => egg?.id))
  const [id, serial] = nextId(state.eggSerial, taken)
  state.eggSerial = serial
  const warmed = eggInventoryNumber(wish.warmed)
  const egg: InventoryEgg = {
    type: 'normal',
    bias: null,
    ...wish,
    id,
    placedAt: isFiniteNumber(wish.placedAt) ? wish.placedAt : time,
    warmed,
    _floor: warmed,
    incubation: { v: 1, active: false, elapsed: 0, at: time },
  }
  if (isMythic(egg)) egg.type = 'mythic'
  return egg
}

/** The egg in the nest, or null. */
export function activeEgg(state: GameState = S): InventoryEgg | null {
  const egg = state && eggInventoryEnsure(state).eggs?.[0]
  return egg?.incubation?.active && egg.id === state.activeEggId ? egg : null
}

export function eggElapsed(egg?: InventoryEgg | null): number {
  if (!egg) return 0
  if (!hasClock(egg)) return Math.max(0, now() - eggInventoryNumber(egg.placedAt))
  eggInventoryTick(egg)
  return egg.incubation.elapsed
}

export const eggReady = (egg?: InventoryEgg | null) => Boolean(egg) && eggElapsed(egg) >= eggTime(egg!.type)
export const eggRemain = (egg: InventoryEgg) =>
  clamp(eggTime(egg.type) - eggElapsed(egg), 0, eggTime(egg.type))
export const eggProgress = (egg: InventoryEgg) => clamp(eggElapsed(egg) / eggTime(egg.type), 0, 1)
export const anyEggReady = () => Boolean(S && eggInventoryEnsure(S).eggs.some(eggReady))

const CRACKING = 1 - EGG_CRACK_FRAC

/** 0 while the egg rests, then 1 to 4: it shivers, and cracks three times. */
export function eggStage(egg: InventoryEgg): number {
  const progress = eggProgress(egg)
  return progress < CRACKING
    ? 0
    : 1 + Math.min(3, Math.floor(((progress - CRACKING) / EGG_CRACK_FRAC) * 4 + 1e-9))
}

export const eggCrack = (egg: InventoryEgg) => Math.max(0, eggStage(egg) - 1)
export const eggHeat = (egg: InventoryEgg) => clamp((eggProgress(egg) - CRACKING) / EGG_CRACK_FRAC, 0, 1)

/** What must not change between the start of a hatch and its end. */
export const eggInventoryIdentity = (egg: InventoryEgg) =>
  JSON.stringify(
    [egg.id, egg.type, egg.placedAt, egg.forceSp, egg.forceRar, egg.bias].map(value => value ?? null),
  )

function select(state: GameState, id: string): boolean {
  eggInventoryEnsure(state)
  const chosen = state.eggs.find(egg => egg?.id === id)
  if (!chosen) return false
  const time = now()
  for (const egg of state.eggs) {
    if (!isPlainMap(egg) || !hasClock(egg)) continue
    eggInventoryTick(egg, time)
    egg.incubation.active = false
  }
  state.eggs = [chosen, ...state.eggs.filter(egg => egg !== chosen)]
  chosen.incubation.active = true
  chosen.incubation.at = Math.max(eggInventoryNumber(chosen.incubation.at), time)
  state.activeEggId = id
  return true
}

function pause(state: GameState): boolean {
  const egg = activeEgg(state)
  if (!egg) return false
  eggInventoryTick(egg)
  egg.incubation.active = false
  state.activeEggId = ''
  return true
}

function changeNest(
  kind: string,
  id: string,
  change: (state: GameState) => boolean,
  saveNow: boolean,
): boolean {
  if (saveNow) return atomic(`${kind}:${id}:${S.extSeq}:${now()}`, change).ok
  const done = change(S)
  markDirty()
  return done
}

/** Puts an egg into the nest; the one that lay there keeps its time. */
export function selectInventoryEgg(id: string, saveNow = true): boolean {
  tell({ what: 'nest-changes', why: 'select' })
  return changeNest('egg-select', id, state => select(state, id), saveNow)
}

/** Takes the egg out of the nest. */
export function pauseInventoryEgg(saveNow = true): boolean {
  tell({ what: 'nest-changes', why: 'pause' })
  return changeNest('egg-pause', S.activeEggId, pause, saveNow)
}

function speciesOf(egg: InventoryEgg): string {
  if (egg.forceSp && own(SPECIES, egg.forceSp)) return egg.forceSp
  return (egg.forceRar && rollSpeciesByRarity(egg.forceRar)) || rollSpecies(egg.type, egg.bias)
}

/** Turns the egg in the nest into a pet, on a copy of the state. The active pet stays the active one. */
function hatch(state: GameState, id: string, identity: string): string | false {
  const egg = activeEgg(state)
  if (!egg || egg.id !== id || eggInventoryIdentity(egg) !== identity || !eggReady(egg)) return false
  if (state.pets.length >= petCapacity(state)) return false
  const hadPet = state.pets.length > 0
  const pet = newPet(speciesOf(egg))
  while (state.pets.some(other => other.id === pet.id)) pet.id += `-${id}`
  pet.gold = draw('care.index_html.507984') < GOLD_CHANCE
  pet._offerActive = hadPet
  state.eggs.shift()
  state.activeEggId = ''
  state.pets.push(pet)
  state.activeIdx = hadPet ? Math.min(state.activeIdx, state.pets.length - 2) : 0
  state.pets.forEach((other, i) => {
    other.role = i === state.activeIdx ? 'haupt' : 'geparkt'
  })
  for (const list of [state.album.seen, state.album.hatched])
    if (!list.includes(pet.species)) list.push(pet.species)
  count(state, 'hatches')
  state.stats.albumCount = state.album.seen.length
  return pet.id
}

/** Hatches the ready egg in the nest; an egg hatches once, whatever happens in between. */
export function hatchInventoryEgg(i = 0, expected?: InventoryEgg): PetRecord | undefined {
  const egg = activeEgg()
  if (i !== 0 || !egg || !eggReady(egg)) return
  if (expected && eggInventoryIdentity(expected) !== eggInventoryIdentity(egg)) return
  if (S.pets.length >= petCapacity(S)) {
    tell({ what: 'family-full' })
    return
  }
  const { id } = egg
  const identity = eggInventoryIdentity(egg)
  tell({ what: 'nest-changes', why: 'commit' })
  const hatched = atomic(`egg-hatch:${id}`, state => hatch(state, id, identity))
  if (!hatched.ok) return
  const petId = hatched.result
  PetIndex.sync()
  save()
  return S.pets.find(pet => pet.id === petId)
}

export function install(): void {
  addFields({
    eggs: {
      fresh: () => [],
      repair: found => like(found, [] as InventoryEgg[]).filter(isPlainMap) as never,
      upkeep: (_eggs, state) => eggInventoryEnsure(state).eggs,
      shared: 27,
    },
    // The repair of the eggs sees to these as well: what it finds tells it how old the save is
    eggInventoryVersion: { shared: 7 },
    eggSerial: { shared: 8 },
    activeEggId: { shared: 28 },
  })
}
