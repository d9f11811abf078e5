import { clamp, isFiniteNumber, isPlainMap, own, type PlainMap } from '../core/numbers'
import { MIN, now } from '../core/time'
import { addFields, like } from '../state/fields'
import { activePet, type GameState, S } from '../state/game-state'
import { markDirty, save } from '../state/save'
import { isWorld, type WorldId } from '../world/model/catalogue'
import { wstate } from '../world/model/world-state'

/** The plant that only this garden has: when it was picked last, and how often. */
interface SignaturePlant {
  at: number
  harvests: number
}

type Cause = 'starter' | 'playtime' | 'shop' | 'event' | 'login120' | 'progress'

interface WorldGardens {
  /** The one that is shown, whatever world the pet lives in. */
  active: WorldId
  owned: Record<string, number>
  /** How the player came by each. */
  unlocks: Record<string, string>
  signature: Record<string, SignaturePlant>
}

declare module '../state/game-state' {
  interface GameState {
    gardens?: WorldGardens
  }
}

/** How long a signature plant ripens after each harvest. */
const RIPENS = 20 * MIN

type Need = 'joy' | 'hp' | 'cle' | 'sat' | 'ene'

/** What the plant of each garden does for the pet. */
export const BOOSTS: Readonly<Record<WorldId, readonly [need: Need, amount: number]>> = {
  meadow: ['joy', 3],
  lichtung: ['hp', 2],
  bucht: ['cle', 3],
  dorf: ['sat', 3],
  insel: ['ene', 3],
}

const GAMES_FOR_FOREST = 25

/** What opens a garden by itself; the cove's is bought. */
const MILESTONES: readonly [WorldId, Cause, reached: () => unknown][] = [
  [
    'lichtung',
    'playtime',
    () => (S.stats.games ?? 0) >= GAMES_FOR_FOREST && own(wstate()?.owned ?? {}, 'lichtung'),
  ],
  ['dorf', 'event', () => Object.keys(S.events003!.claims).some(key => key.startsWith('second-bloom:'))],
  ['insel', 'login120', () => S.login120!.complete],
]

export const ownsGarden = (id: WorldId): boolean => Boolean(own(S.gardens!.owned, id))

export const activeGarden = (): WorldId => S.gardens!.active

function keep(): void {
  markDirty()
  save()
}

/** Gives a state the garden of a world; false when it has it already. */
export function giveGarden(state: GameState, id: string, cause: Cause): boolean {
  const gardens = state.gardens!
  if (!isWorld(id) || own(gardens.owned, id)) return false
  gardens.owned[id] = 1
  gardens.unlocks[id] = cause
  gardens.signature[id] ??= { at: now(), harvests: 0 }
  return true
}

/** Opens the garden of a world; false when it is open already. */
export function unlock(id: string, cause: Cause = 'progress'): boolean {
  const opened = giveGarden(S, id, cause)
  if (opened) keep()
  return opened
}

/** Opens every garden that the player has earned. */
export function refreshUnlocks(): void {
  for (const [id, cause, reached] of MILESTONES) if (reached()) unlock(id, cause)
}

/** The plant of a garden; the first look at a garden plants it. */
export function signature(id: WorldId): SignaturePlant {
  const plants = S.gardens!.signature
  plants[id] ??= { at: now(), harvests: 0 }
  return plants[id]
}

export const isRipe = (id: WorldId) => now() - signature(id).at >= RIPENS

/** Whole minutes until the plant is ripe. */
export const minutesLeft = (id: WorldId) => Math.max(0, Math.ceil((signature(id).at + RIPENS - now()) / MIN))

export function choose(id: WorldId): void {
  S.gardens!.active = id
  signature(id)
  keep()
}

/** Picks a ripe plant: the pet feels better at once, and the plant begins anew. */
export function pickSignature(id: WorldId): boolean {
  if (!isRipe(id)) return false
  const [need, amount] = BOOSTS[id]
  const pet = activePet()
  if (pet) pet[need] = clamp(pet[need] + amount, 0, 100)
  const plant = signature(id)
  plant.at = now()
  plant.harvests++
  keep()
  return true
}

const isPlant = (value: unknown): value is SignaturePlant =>
  isPlainMap(value) && isFiniteNumber(value.at) && isFiniteNumber(value.harvests)

function keepGardens(found: unknown): GameState['gardens'] {
  const gardens = like(found, {
    owned: {},
    unlocks: {},
    signature: {},
  } as PlainMap) as unknown as WorldGardens
  const { owned, unlocks, signature } = gardens
  if (!Object.hasOwn(owned, 'meadow')) {
    owned.meadow = 1
    unlocks.meadow = 'starter'
  }
  if (!isWorld(gardens.active) || !own(owned, gardens.active)) gardens.active = 'meadow'
  for (const [id, plant] of Object.entries(signature)) {
    if (!isPlant(plant)) delete signature[id]
    // A clock that was set back must not hold the plant up
    else plant.at = Math.min(plant.at, now())
  }
  return gardens
}

export const published = {
  GardenWorlds: {
    ensure: () => S.gardens,
    active: activeGarden,
    unlock,
    refreshUnlocks,
    signature,
    ready: isRipe,
  },
}

export function install(): void {
  addFields({ gardens: { upkeep: keepGardens, shared: 48 } })
}
