import type { AccessoryDrawing } from './types'

/** What is worn about the neck, on the body and on the back. */
export const BODY_DRAWINGS: Readonly<Record<string, AccessoryDrawing>> = {
  halstuch: ({ hR, hY }) =>
    `<path d="M${100 - 0.6 * hR} ${hY + 0.86 * hR}Q100 ${hY + 0.86 * hR + 14} ${100 + 0.6 * hR} ${hY + 0.86 * hR}" stroke="#E8556E" stroke-width="9" stroke-linecap="round" fill="none"/>`,
}
