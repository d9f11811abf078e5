import { event, quietly, slot } from '../core/seams'

/** Whether a profile has been entered; before that, nothing may be written in its name. */
export let entered = false

export function setEntered(value: boolean): void {
  entered = value
}

/** Whether the game stands still until it can be stored again; `phone/hold.ts` fills it. */
export const isHeld = slot(() => false)

/** Whether life goes on: somebody has entered a profile, and nothing holds the game. */
export const isPlaying = (): boolean => entered && !isHeld()

/** Nothing holds the game any more. */
export const gameReleased = event()

/** The player is about to read why the game stands still: what lies over the game's dialog makes way. */
export const failureShows = event()

const interrupted: (() => void)[] = []

/** Goes on with what the hold has interrupted, in its order: at once, or when nothing holds the game any more. */
export function onceReleased(act: () => void): void {
  if (isHeld()) interrupted.push(act)
  else act()
}

/** The phone holds the game no longer. */
export function release(): void {
  gameReleased()
  for (const act of interrupted.splice(0)) quietly(() => onceReleased(act))
}

/** What waits until the game is free again; a later one of the same kind takes the place of the first. */
export type ReadyKind = 'return-gift' | 'calendar' | 'wild-return' | 'evolution-notice' | 'match-problem'

/** Does something as soon as nothing holds the game: in a browser at once; `phone/ready-actions.ts` fills it. */
export const whenFree = slot((_kind: ReadyKind, act: () => void): void => act())
