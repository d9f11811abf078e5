import { S } from '../state/game-state'
import { firstWeather } from './weather'

let lies: boolean | null = null

/** Whether land and roofs are white. The first picture shows them as the weather that begins a moment later wants them. */
export function snowLies(): boolean {
  if (!S?.onboarded) return false
  lies ??= firstWeather() === 'snow'
  return lies
}

/** From the next picture of the place on, snow lies or is gone. */
export function coverLand(snowy: boolean): void {
  lies = snowy
}
