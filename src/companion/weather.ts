import { isPlainMap } from '../core/numbers'
import { now } from '../core/time'
import { S } from '../state/game-state'

/** The weather that the game has noted, while it lasts. */
export function buddyWeather(): string {
  const noted: unknown = S?.wx
  return isPlainMap(noted) && Number(noted.until) > now() ? String(noted.k) : 'sun'
}
