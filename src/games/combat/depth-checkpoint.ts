/*
 * Turns a running descent into a plain record for the save, checks such records, and books a run
 * that has ended. One table of tests, `FIELDS`, decides what is sound: `checkpoint` sends its own
 * result through it and throws on a misfit, and `install` hands the same check to the save code.
 * `complete` swaps the record for an entry in `tx.matches`, where `isBooked` looks it up. Nothing
 * here writes the save; that is left to the caller.
 */
import { SPECIES } from '../../art/species'
import { isUuid } from '../../core/ids'
import { hasExactly, isPlainMap, type PlainMap } from '../../core/numbers'
import type { Loot } from '../../economy/awards/eggs-depths'
import { isMode } from '../../state/difficulty'
import { addFields, ifLike } from '../../state/fields'
import type { GameState, ModeId } from '../../state/game-state'
import { acceptsDepthRun } from '../../state/save-code'
import { trimLedger } from '../../state/schema'
import type { DepthRoom, DepthRun } from './depth-run'
import { DGS, MATS } from './dungeons'

/** Who is on the way, and since when. */
export interface DepthToken {
  runId: string
  petId: string
  startedAt: number
  mode: ModeId
}

/** What a save knows of a run while it lasts: enough to bring its loot home when the game is cut off. */
interface DepthCheckpoint extends DepthToken {
  schema: 1
  dungeon: string
  tier: number
  elite: boolean
  rooms: DepthRoom[]
  at: number
  loot: Loot
  checkpointAt: number
  phase: 'room'
}

/**
 * Adds the field to the type only; `install` has to run for the save to know it too.
 */
declare module '../../state/game-state' {
  interface GameState {
    _localDepth04?: DepthCheckpoint
  }
}

const LATEST = 8_640_000_000_000_000
const HIGHEST = 2_147_483_646
const MOST_FINDS = 99

/**
 * Both ends count. `isSafeInteger` refuses strings, NaN and fractions first, so the casts after it
 * only meet numbers.
 */
const whole = (value: unknown, from: number, to: number) =>
  Number.isSafeInteger(value) && (value as number) >= from && (value as number) <= to

function isRoom(room: unknown): boolean {
  if (!isPlainMap(room)) return false
  if (room.t === 'event') return hasExactly(room, 't')
  const isFight = (room.t === 'kampf' || room.t === 'boss') && hasExactly(room, 't', 'sp', 'lv')
  // Only an own key counts, or `toString` would pass for a species by inheritance. Level 0 is
  // allowed.
  return isFight && Object.hasOwn(SPECIES, String(room.sp)) && whole(room.lv, 0, HIGHEST)
}

const isLoot = (loot: unknown): boolean =>
  isPlainMap(loot) &&
  hasExactly(loot, 'coins', 'kxp', 'mats') &&
  whole(loot.coins, 0, Number.MAX_SAFE_INTEGER) &&
  whole(loot.kxp, 0, Number.MAX_SAFE_INTEGER) &&
  Array.isArray(loot.mats) &&
  loot.mats.length <= MOST_FINDS &&
  loot.mats.every(id => typeof id === 'string' && Object.hasOwn(MATS, id))

/**
 * Typed by the keys of the checkpoint, so a new field without a test doesn't compile; the same
 * keys are the exact list a record must have. The second argument is the whole record, for a test
 * that compares fields. `isDescent` passes an empty one, so the four tests it uses must get by
 * with the value alone.
 */
const FIELDS: Readonly<Record<keyof DepthCheckpoint, (value: unknown, all: PlainMap) => boolean>> = {
  schema: value => value === 1,
  runId: isUuid,
  petId: value => typeof value === 'string' && /^[\w-]{1,128}$/.test(value),
  dungeon: value => DGS.some(({ id }) => id === value),
  tier: value => whole(value, 1, HIGHEST),
  elite: value => typeof value === 'boolean',
  mode: isMode,
  rooms: value => Array.isArray(value) && value.length === 5 && value.every(isRoom),
  // Five rooms have the indexes 0 to 4, yet 5 is allowed as well; 6 is refused.
  at: value => whole(value, 0, 5),
  loot: isLoot,
  startedAt: value => whole(value, 1, LATEST),
  // With a start of 5000, 4999 fails and 5000 passes. A missing start becomes NaN, and no time
  // passes against that.
  checkpointAt: (value, { startedAt }) => whole(value, Number(startedAt), LATEST),
  phase: value => value === 'room',
}

/** Whether what a way down pays by can have been. */
export const isDescent = (found: object): boolean =>
  (['dungeon', 'tier', 'elite', 'loot'] as const).every(name => FIELDS[name]((found as PlainMap)[name], {}))

/** Whether a checkpoint tells of a run that can have been. */
export function isCheckpoint(found: unknown): found is DepthCheckpoint {
  if (!isPlainMap(found) || !hasExactly(found, ...Object.keys(FIELDS))) return false
  return Object.entries(FIELDS).every(([name, isSound]) => isSound(found[name], found))
}

export function validate(found: unknown): DepthCheckpoint {
  if (!isCheckpoint(found)) throw new Error('LOCAL_DEPTH_INVALID')
  return found
}

/**
 * Rooms are rebuilt key by key because the check refuses extra keys, and `mats` is copied so that
 * later finds don't change the record. A clock that was set back can't put the checkpoint before
 * the start: time 10 with a start of 5000 gives 5000.
 */
export function checkpoint(run: DepthRun, token: DepthToken, time: number): DepthCheckpoint {
  const { d, tier, elite, rooms, at, loot } = run
  return validate({
    schema: 1,
    ...token,
    dungeon: d.id,
    tier,
    elite,
    rooms: rooms.map(room => (room.t === 'event' ? { t: 'event' } : { t: room.t, sp: room.sp, lv: room.lv })),
    at,
    loot: { ...loot, mats: [...loot.mats] },
    checkpointAt: Math.max(time, token.startedAt),
    phase: 'room',
  })
}

const entry = (runId: string) => `local-depth:${runId}`

/** Whether a run was booked already: nobody brings its loot home twice. */
export const isBooked = ({ tx }: GameState, runId: string): boolean => Object.hasOwn(tx.matches, entry(runId))

/** A run has ended, and all of it is booked. */
export function complete(state: GameState, runId: string, time: number): void {
  // Removing the record and booking the run happen with no save between them, so the caller's next
  // save carries both.
  delete state._localDepth04
  Object.assign(state.tx.matches, { [entry(runId)]: time })
  // Trimmed last, so that the new entry counts too: with 128 there already, the oldest makes room.
  trimLedger(state.tx.matches, 128)
}

export function install(): void {
  addFields({ _localDepth04: { repair: ifLike({} as DepthCheckpoint) } })
  acceptsDepthRun.fill(isCheckpoint)
}
