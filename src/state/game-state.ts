import type { Language } from '../core/texts'
import type { InventoryEgg, MemorialEntry, PetRecord, Profiles, Visit } from './records'

export type ModeId = 'easy' | 'standard' | 'hard'
export type BadgeSource = 'achievement' | 'weekly' | 'festival' | 'album' | 'milestone'

/**
 * The game state of the active profile: plain data, nothing that JSON can't hold.
 * A room that keeps fields of its own here declares them beside its rules (`declare module`).
 */
export interface GameState {
  v: number
  created: number
  /** The revision; every committed write raises it. */
  extSeq: number
  /** Up to here the pets have lived, or were caught up with. */
  lastSeen: number
  onboarded: boolean
  gen: number

  lang: Language
  mode: ModeId
  modeLock?: { locked: boolean; value: ModeId | ''; at: number }
  modeLocked?: boolean
  modeLockedAt?: number
  sound: { on: boolean; vol: number; music: boolean; haptics: boolean; [level: string]: unknown }
  /** Work hours in half-hour slots, 0 to 47: care calls do not age in them. */
  work: { on: boolean; von: number; bis: number }
  lat?: number
  tzAdj?: number
  buddyQuiet?: boolean
  presentation007?: Record<string, unknown>

  coins: number
  stars: number
  marken: number
  inv: Record<string, number>
  owned: Record<string, number>
  kost: Record<string, number>
  anim: Record<string, number>
  mats: Record<string, number>
  ach: Record<string, 'ready' | 'done'>
  unlocks?: Record<string, unknown>

  pets: PetRecord[]
  activeIdx: number
  activeSwitchAt: number
  activeSwitchUntil: number
  platz2?: boolean
  platz3?: boolean
  platz4?: boolean
  eggs: InventoryEgg[]
  eggInventoryVersion: number
  eggSerial: number
  /** The egg in the nest, or the empty text. */
  activeEggId: string
  memorial: MemorialEntry[]
  album: { seen: string[]; hatched: string[] }
  stats: Record<string, number>
  hardDayStamp: string
  mealDone?: string

  /** The world the player lives in. */
  bg: string
  visit?: Visit | null
  moreBadges: Record<BadgeSource, boolean>

  tx: { recent: Record<string, number>; matches: Record<string, unknown> }
  profiles007?: Profiles
  playerNickname?: string
}

/** The state in memory; nothing (null) until start-up has set it, which only code that runs earlier must mind. */
export let S: GameState = null as unknown as GameState

export function setState(state: GameState | null): void {
  S = state as GameState
}

/** The active pet, or null. */
export const activePet = (): PetRecord | null => S?.pets?.[S.activeIdx] ?? null
