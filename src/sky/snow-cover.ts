import { S } from '../state/game-state'
import { isOver } from './weather'

let lies: boolean | null = null

/** Whether land and roofs are white. Until this visit's weather begins, that of the last one tells. */
export function snowLies(): boolean {
  if (lies !== null) return lies
  const { k, until = 0 } = S?.wx ?? {}
  return k === 'snow' && !isOver(until)
}

/** From the next picture of the place on, snow lies or is gone. */
export function coverLand(snowy: boolean): void {
  lies = snowy
}
