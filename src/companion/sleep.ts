import { chronoOf } from '../care/rules/daytime'
import { S } from '../state/game-state'
import { buddy } from './shared-save'

const hour = () => new Date().getHours()

/** The player's night, by the clock: never the sun, which sets early in winter. */
export const quietHours = (): boolean => S?.buddyQuiet !== false && (hour() >= 22 || hour() < 8)

/** Whether the pet sleeps: at home, or here because it is late; owls stay up until midnight. */
export function buddySleep(): boolean {
  const pet = buddy()
  if (!pet) return false
  if (pet.sleeping) return true
  return quietHours() && !(chronoOf(pet) === 'night' && hour() >= 22)
}
