import { isFiniteNumber, isPlainMap, numberOr, own, type PlainMap } from '../../core/numbers'
import { slot } from '../../core/seams'
import { like } from '../../state/fields'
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
    wellWishDay?: string
  }
}

export type DoorState = (typeof DOOR_STATES)[number]

const record = (parent: PlainMap, key: string, fallback: PlainMap = {}) => {
  if (!isPlainMap(parent[key])) parent[key] = fallback
}

/** The worlds of a state, begun where there are none; one thing of a wrong kind must not end every later picture. */
export function repairWorlds(state: GameState): WorldState {
  const whole = state as unknown as PlainMap
  record(whole, 'w')
  const w = whole.w as PlainMap
  record(w, 'owned', { meadow: 1 })
  for (const key of ['built', 'place', 'inv', 'lager']) record(w, key)
  // Text would swallow what is bought: '3' and one more are '31'
  const stock = w.inv as PlainMap
  for (const [key, count] of Object.entries(stock))
    if (!isFiniteNumber(count)) stock[key] = numberOr(Number(count), 0)
  for (const [key, list] of Object.entries(w.place as PlainMap))
    if (!Array.isArray(list)) (w.place as PlainMap)[key] = []
  const built = w.built as PlainMap
  for (const [key, houses] of Object.entries(built)) if (!isPlainMap(houses)) delete built[key]
  if (w.area !== 'garten' && w.area !== 'innen') w.area = 'hof'
  w.edit = w.edit === true
  // The shop notes a bought world beside the other purchases; who asks the worlds must find it too
  for (const id of WORDER) if (own(like(whole.owned, {}), id)) (w.owned as PlainMap)[id] = 1
  return w as unknown as WorldState
}

export function isSettled({ w }: GameState): boolean {
  const version: unknown = w?.outdoorMigration004?.version
  return isFiniteNumber(version) && version >= 4
}

/** Begins the worlds of a state, with all that older saves kept elsewhere; the migrations fill it. */
export const settle = slot((state: GameState) => void repairWorlds(state))

export function wstate(): WorldState | null {
  if (!S) return null
  if (!isSettled(S)) settle(S)
  return S.w!
}

/** A first visit: the house and the kitchen stand there already. */
export function beginWorld(world: string): void {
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

export function isBuilt(id: string, world = curW()): boolean {
  wstate()
  return builtIn(S, world, id)
}

/** The level of a building where the pet lives; 0 while it is not built. */
export function buildingLevel(id: BuildingId): number {
  const level: unknown = wstate()?.built[curW()]?.[id]
  return typeof level === 'number' ? level : Number(Boolean(level))
}

export function placedPieces(): DekoPlacement[] {
  const { place } = wstate()!
  place[pkey()] ??= []
  return place[pkey()]
}

/** How many decorations one area holds. */
export const decorationRoom = () => 12 + 10 * buildingLevel('lager')

/** The world whose garden is shown: players may visit the garden of another world they own. */
export function shownGardenWorld(world: string): string {
  const asked = own(WELTDETAIL, world) ? world : curW()
  const gardens = S?.gardens as { active?: unknown; owned?: PlainMap } | undefined
  const active = S?.w?.area === 'garten' ? gardens?.active : null
  return isWorld(active) && gardens?.owned?.[active] ? active : asked
}

let door: DoorState = 'closed'

/** How the front door looks; whoever walks through it sets it. */
export function doorState(next?: string): DoorState {
  if (next !== undefined) door = DOOR_STATES.find(state => state === next) ?? 'closed'
  return door
}

export const housePets = () => (S?.pets ?? []).slice(0, BED_CAPACITY)
