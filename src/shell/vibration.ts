import { S } from '../state/game-state'

/** A short buzz, when the player wants it and the device can. */
export function vib(pattern: number | number[]): void {
  if (!S?.sound?.haptics) return
  try {
    // Before the first touch the browser refuses, and complains
    if (navigator.userActivation?.hasBeenActive !== false) navigator.vibrate?.(pattern)
  } catch {
    // A device that refuses is a device that doesn't buzz.
  }
}
