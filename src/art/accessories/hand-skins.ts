import type { AccessoryDrawing } from './types'

/** What is held in the hand, and the ornaments of the costumes. */
export const HAND_DRAWINGS: Readonly<Record<string, AccessoryDrawing>> = {
  ballon: ({ hR, hY }) => {
    const x = 100 + 1.05 * hR
    return (
      `<g><path d="M${x} ${hY + 20}L${x + 4} ${hY - 20}" stroke="#C8C0B4" stroke-width="1.3"/>` +
      `<ellipse cx="${x + 4}" cy="${hY - 48}" rx="16" ry="19" fill="#E8556E"/></g>`
    )
  },
}
