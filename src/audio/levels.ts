import { clamp, isPlainMap, type PlainMap } from '../core/numbers'
import { S } from '../state/game-state'

/** Every sound belongs to one of these. World and garden lie inside the ambience, all others directly in the mix. */
export const BUS_NAMES = ['music', 'ambience', 'world', 'garden', 'combat', 'minigames', 'ui', 'pet'] as const
export type BusName = (typeof BUS_NAMES)[number]

export interface SoundSettings {
  on: boolean
  vol: number
  music: boolean
  musicVol: number
  ambienceVol: number
  fxVol: number
  mono: boolean
  /** The quiet sound mode: softer effects and surroundings, the music stays. */
  quiet: boolean
}

const VOLUMES = { vol: 0.6, musicVol: 0.72, ambienceVol: 0.68, fxVol: 0.82 }

function volume(value: unknown, otherwise: number): number {
  const given = typeof value === 'symbol' ? Number.NaN : Number(value)
  return Number.isFinite(given) ? clamp(given, 0, 1) : otherwise
}

/** The player's sound settings, repaired in place; a fresh record before there is a state. */
export function audioState(): SoundSettings {
  const state = S as unknown as PlainMap | null
  if (state && !isPlainMap(state.sound)) state.sound = {}
  const sound = (state?.sound ?? {}) as PlainMap
  for (const name of ['on', 'music']) if (typeof sound[name] !== 'boolean') sound[name] = true
  for (const [name, otherwise] of Object.entries(VOLUMES)) sound[name] = volume(sound[name], otherwise)
  for (const name of ['mono', 'quiet']) sound[name] = Boolean(sound[name])
  return sound as unknown as SoundSettings
}

/** Whether any music could be heard now. */
export function musicIsOn(): boolean {
  const { on, music, musicVol } = audioState()
  return on && music && musicVol > 0
}

/** How loud each bus is. */
export function busLevels(settings: SoundSettings): Record<BusName, number> {
  const { music, musicVol, ambienceVol, fxVol, quiet } = settings
  const softer = (factor: number) => (quiet ? factor : 1)
  return {
    music: music ? musicVol : 0,
    ambience: ambienceVol * softer(0.62),
    world: 0.78,
    garden: 0.86,
    combat: fxVol * softer(0.58),
    minigames: fxVol * softer(0.72),
    ui: fxVol * softer(0.7),
    pet: fxVol * softer(0.72),
  }
}
