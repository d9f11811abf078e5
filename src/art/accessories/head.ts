import type { AccessoryDrawing } from './types'

/** What is worn on the head and the face. */
export const HEAD_DRAWINGS: Readonly<Record<string, AccessoryDrawing>> = {
  pflaster: ({ hR, hY }) =>
    `<rect x="${100 - 0.46 * hR - 8}" y="${hY - 0.3 * hR - 3.5}" width="16" height="7" rx="3.5" fill="#F0C8A0"/>`,
}
