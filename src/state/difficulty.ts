import { HOUR } from '../core/time'
import { type ModeId, S } from './game-state'

export interface Difficulty {
  /** How fast the needs fall. */
  decay: number
  /** Minutes a care call may wait before it counts as a care mistake. */
  callMin: number
  /** Whether a pet can die. */
  death: boolean
  /** Combat speed. */
  speed: number
  /** Game payouts. */
  pay: number
  /** The longest absence that is simulated. */
  offCap: number
  /** Hours a sickness may last before the shadow cloud comes. */
  sickH: number
  sickRisk: number
  /** How far daylight and weather act on play. */
  world: 'off' | 'soft' | 'full'
}

export const MODE: Record<ModeId, Difficulty> = {
  easy: {
    decay: 0.6,
    callMin: 60,
    death: false,
    speed: 0.85,
    pay: 1,
    offCap: 4 * HOUR,
    sickH: 1e9,
    sickRisk: 0.5,
    world: 'off',
  },
  standard: {
    decay: 1,
    callMin: 20,
    death: true,
    speed: 1,
    pay: 1.25,
    offCap: 8 * HOUR,
    sickH: 12,
    sickRisk: 1,
    world: 'soft',
  },
  hard: {
    decay: 1.9,
    callMin: 10,
    death: true,
    speed: 1.22,
    pay: 1.35,
    offCap: 48 * HOUR,
    sickH: 5,
    sickRisk: 2.1,
    world: 'full',
  },
}

export const MODE_RANK: Record<ModeId, number> = { easy: 0, standard: 1, hard: 2 }

export const isMode = (value: unknown): value is ModeId =>
  typeof value === 'string' && Object.hasOwn(MODE, value)

const ownMode = (): ModeId => (isMode(S?.mode) ? S.mode : 'standard')

/** The player's own difficulty. */
export const md = (): Difficulty => MODE[ownMode()]

let crossMode: ModeId | null = null

/** A game shared with another device runs at the higher of both difficulties. */
export function setCross(other: unknown) {
  const mine = ownMode()
  const use = isMode(other) && MODE_RANK[other] > MODE_RANK[mine] ? other : mine
  crossMode = use === mine ? null : use
  return { use, raised: crossMode !== null, mine, other }
}

export function clearCross(): void {
  crossMode = null
}

export const gmodeName = (): ModeId => crossMode ?? ownMode()

/** The difficulty in force for a game, shared or not. */
export const gmode = (): Difficulty => MODE[gmodeName()]

export const worldFx = () => md().world
export const worldOn = () => worldFx() !== 'off'
export const worldFull = () => worldFx() === 'full'
