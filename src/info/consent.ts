import { isPlainMap } from '../core/numbers'
import { event } from '../core/seams'

const KEY = 'zibbo.autoCheck063'

type Choice = 'yes' | 'no'

/** The player has answered whether the app may look for updates and maintenance by itself. */
export const autoCheckChosen = event<(choice: Choice) => void>()

/** The answer belongs to the device and not to a profile; nothing until there is one. */
export function choice(): Choice | undefined {
  try {
    const found: unknown = JSON.parse(localStorage.getItem(KEY) ?? 'null')
    if (!isPlainMap(found) || found.schema !== 1) return
    if (found.choice === 'yes' || found.choice === 'no') return found.choice
  } catch {
    // What can't be read is no answer
  }
}

export const autoCheckAllowed = (): boolean => choice() === 'yes'

export function setChoice(yes: boolean): Choice {
  const chosen = yes ? 'yes' : 'no'
  try {
    localStorage.setItem(KEY, JSON.stringify({ schema: 1, choice: chosen, at: new Date().toISOString() }))
  } catch {
    // A device that stores nothing asks again next time
  }
  autoCheckChosen(chosen)
  return chosen
}
