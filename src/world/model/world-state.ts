import { isPlainMap, own, type PlainMap } from '../../core/numbers'
import { op } from '../../core/seams'
import { type GameState, S } from '../../state/game-state'
import {
  type AreaId,
  BED_CAPACITY,
  type BuildingId,
  DOOR_STATES,
  isWorld,
  WELTDETAIL,
  WORDER,
} from './catalogue'

/** One placed decoration; it stands on the middle of its ground. */
export interface DekoPlacement {
  id: string
  /** Its kind, a key of `DEKO`. */
  t: string
  x: number
  y: number
  /** Any multiple of 90; readers bring it to 0, 90, 180 or 270. */
  rot: number
  mirror: boolean
  /** The shop item it came from. */
  legacy?: string
}

/** What the player built and placed, and where the pet is seen now. */
export interface WorldState {
  owned: Record<string, number>
  /** By world: what stands there, with the level of the storage. */
  built: Record<string, Partial<Record<BuildingId, number>>>
  /** By `world|area`. */
  place: Record<string, DekoPlacement[]>
  inv: Record<string, number>
  lager: Record<string, never>
  area: AreaId
  edit: boolean
  /** Rises with every change, so that the scene is painted again. */
  dirtyTick?: number
  wunsch?: string
  outdoorMigration004?: OutdoorManifest
  gardenLayout044?: { schema: 1; entries: object[] }
  yardLayout044?: { schema: 1; entries: YardMove[] }
}

export interface OutdoorManifest {
  version: 4
  at: number
  sourceSlots: PlainMap
  entries: object[]
  after: { placed: number; inventory: number }
  savedAt?: number
}

export interface YardMove {
  id: string
  type: string
  world: string
  before: DekoPlacement
  after?: { x: number; y: number }
  destination: 'yard' | 'inventory'
}

declare module '../../state/game-state' {
  interface GameState {
    w?: WorldState
    /** The decorations of old, by slot. */
    deco?: Record<string, string>
  }
}

export type DoorState = (typeof DOOR_STATES)[number]

/** Brings the worlds of an older save into shape; the migrations fill it. */
export const bringUp = op((_state: GameState) => {})

const record = (parent: PlainMap, key: string, fallback: PlainMap = {}) => {
  if (!isPlainMap(parent[key])) parent[key] = fallback
}

/** A pasted save may hold anything here; one wrong kind must not end every later picture. */
function repairWorlds(state: GameState): WorldState {
  const whole = state as unknown as PlainMap
  record(whole, 'w')
  const w = whole.w as PlainMap
  record(w, 'owned', { meadow: 1 })
  // The shop notes a bought world beside the other purchases; who asks the worlds must find it too
  const bought = isPlainMap(whole.owned) ? whole.owned : {}
  for (const id of WORDER) if (own(bought, id)) (w.owned as PlainMap)[id] = 1
  for (const key of ['built', 'place', 'inv', 'lager']) record(w, key)
  for (const [key, list] of Object.entries(w.place as PlainMap))
    if (!Array.isArray(list)) (w.place as PlainMap)[key] = []
  const built = w.built as PlainMap
  for (const [key, houses] of Object.entries(built)) if (!isPlainMap(houses)) delete built[key]
  if (w.area !== 'garten' && w.area !== 'innen') w.area = 'hof'
  w.edit = w.edit === true
  return w as unknown as WorldState
}

export function wstate(): WorldState | null {
  if (!S) return null
  const w = repairWorlds(S)
  bringUp(S)
  return w
}

/** A first visit: the house and the kitchen stand there already. */
export function saatWelt(world: string): void {
  const w = wstate()
  if (!w) return
  w.built[world] ??= { haus: 1, kueche: 1 }
  for (const area of ['hof', 'garten', 'innen']) w.place[`${world}|${area}`] ??= []
}

export const curW = (): string => S?.bg || 'meadow'
export const curA = (): AreaId => wstate()?.area ?? 'hof'
export const pkey = () => `${curW()}|${curA()}`

export const builtIn = (state: GameState | null | undefined, world: string, id: string): boolean =>
  id === 'shop' || Boolean(own(own(state?.w?.built ?? {}, world) ?? {}, id))

export function gebaut(id: string, world = curW()): boolean {
  wstate()
  return builtIn(S, world, id)
}

/** The level of a building where the pet lives; 0 while it is not built. */
export function stufe(id: BuildingId): number {
  const level: unknown = wstate()?.built[curW()]?.[id]
  return typeof level === 'number' ? level : Number(Boolean(level))
}

export function platziert(): DekoPlacement[] {
  const { place } = wstate()!
  place[pkey()] ??= []
  return place[pkey()]
}

/** How many decorations one area holds. */
export const dekoPlatz = () => 12 + 10 * stufe('lager')

/** The world whose garden is shown: players may visit the garden of another world they own. */
export function aktiveGartenWelt(world: string): string {
  const asked = own(WELTDETAIL, world) ? world : curW()
  const gardens = S?.gardens as { active?: unknown; owned?: PlainMap } | undefined
  const active = S?.w?.area === 'garten' ? gardens?.active : null
  return isWorld(active) && gardens?.owned?.[active] ? active : asked
}

let door: DoorState = 'closed'

/** How the front door looks; whoever walks through it sets it. */
export function tuerZustand(next?: string): DoorState {
  if (next !== undefined) door = DOOR_STATES.find(state => state === next) ?? 'closed'
  return door
}

export const housePets = () => (S?.pets ?? []).slice(0, BED_CAPACITY)
