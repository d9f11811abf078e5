import { slot } from '../core/seams'
import { isNight } from '../sky/sun'
import { type WeatherKind, weatherKind } from '../sky/weather'
import { activePet } from '../state/game-state'
import { isWorld } from '../world/model/catalogue'
import { curA, curW, shownGardenWorld } from '../world/model/world-state'

/** The open game, as far as the sound must know it. */
export interface OpenRun {
  id: string
  state: 'intro' | 'play' | 'paused' | 'over'
}

/** The game that is open now; the games fill it. */
export const openRun = slot((): OpenRun | null => null)

/** Whether the player is down in the depths; they fill it. */
export const inTheDepths = slot(() => false)

/** Whether the player takes leave of a pet: until the last word it is quiet; the care fills it. */
export const isFarewell = slot(() => false)

export interface SoundEnvironment {
  world: string
  phase: 'day' | 'night'
  weather: WeatherKind
  /** Whether the garden is shown. */
  garden: boolean
}

/** What the ear should find outside: the given world or the shown one, the hour and the weather. */
export const environment = (world?: string, given?: Partial<SoundEnvironment>): SoundEnvironment => ({
  world: world || curW(),
  phase: isNight() || activePet()?.sleeping ? 'night' : 'day',
  weather: weatherKind(),
  garden: curA() === 'garten',
  ...given,
})

/** The world whose music belongs on the screen: in the garden it may be another than outside. */
export function worldOnScreen(): string {
  const world = shownGardenWorld(curW())
  return isWorld(world) ? world : 'meadow'
}

export const gameRuns = () => {
  const run = openRun()
  return run !== null && run.state !== 'over'
}
