import { DAY, todayStr } from '../core/time'
import { type GameState, S } from '../state/game-state'

const LONGEST = 30

/** A calendar day as a number, or nothing for a text that is none. */
function dayNumber(date: string): number | null {
  const day = Date.parse(`${date}T00:00Z`) / DAY
  return /^\d{4}-\d\d-\d\d$/.test(date) && Number.isInteger(day) ? day : null
}

/**
 * Whether the device's date lies before the last claim of the calendar. More than a month back the player is
 * believed: the date was wrong when the claim was made.
 */
export function clockBehind(state: GameState = S): boolean {
  const [claimed, today] = [dayNumber(state.login120?.lastClaim ?? ''), dayNumber(todayStr())]
  if (claimed === null || today === null) return false
  return claimed > today && claimed - today <= LONGEST
}
