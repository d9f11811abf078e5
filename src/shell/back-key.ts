import { $ } from '../core/dom'
import { bridge } from '../core/host'
import { dialogIsOpen, dismissDlg } from './dialog'
import { backHome } from './screens'
import { scr } from './ui'

/** Whoever can lie over the game, what lies outermost first. The system's back key closes the first that is open. */
const PLACES = [
  'contact form',
  'update',
  'server status',
  'title',
  'save failure',
  'house walk',
  'dialog',
  'depths',
  'building',
  'care buttons',
  'house',
  'profiles',
  'room panel',
  'online panel',
  'guide',
  'privacy notice',
  'game',
  'first steps',
  'screen',
] as const

interface Place {
  isOpen(): boolean
  close(): void
}

const places: Partial<Record<(typeof PLACES)[number], Place>> = {
  dialog: { isOpen: dialogIsOpen, close: dismissDlg },
  // What has begun is finished
  'first steps': { isOpen: () => $('#boarding')?.classList.contains('hidden') === false, close: () => {} },
  screen: { isOpen: () => scr !== 'home', close: backHome },
}

/** Says how the back key closes a place. */
export function closeOnBack(name: (typeof PLACES)[number], place: Place): void {
  places[name] = place
}

/** Places of the home itself: nothing is hidden by them. */
const PART_OF_HOME: readonly string[] = ['building', 'care buttons', 'house', 'screen']

/** What lies over the game now, what lies outermost first. */
export const coveredBy = () => PLACES.find(name => !PART_OF_HOME.includes(name) && places[name]?.isOpen())

/** The system's back key. With nothing left to close the app goes to the background. */
export function handleBack(): boolean {
  // A match may have begun while the player was at home
  const covered = places.game?.isOpen() ? PART_OF_HOME : []
  const open = PLACES.find(name => !covered.includes(name) && places[name]?.isOpen())
  if (open) places[open]!.close()
  else bridge()?.goHome?.()
  return Boolean(open)
}
