/** The head an accessory is drawn for, in units of the pet picture; `topY` is the top of the head. */
export interface Head {
  hR: number
  hY: number
  topY: number
}

/** Draws one accessory about the middle line x = 100, without ids or gradients of its own. */
export type AccessoryDrawing = (head: Head) => string
