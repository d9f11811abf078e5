import { S } from '../state/game-state'

/** A short buzz, when the player wants it and the device can. */
export function vib(pattern: number | number[]): void {
  if (!S?.sound?.haptics) return
  try {
    navigator.vibrate?.(pattern)
  } catch {
    // A device that refuses is a device that doesn't buzz.
  }
}
