import { slot } from '../core/seams'

/** Whether a profile has been entered; before that, nothing may be written in its name. */
export let entered = false

export function setEntered(value: boolean): void {
  entered = value
}

/** Whether the game stands still until it can be stored again; the phone's play mode fills it. */
export const isHeld = slot(() => false)

/** Whether life goes on: somebody has entered a profile, and nothing holds the game. */
export const isPlaying = (): boolean => entered && !isHeld()
