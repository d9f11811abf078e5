import { RARITY } from '../art/rarity'
import type { Rarity } from '../art/species'
import { t } from '../core/texts'

/** How rare a species is, in its colour. */
export const rarityPill = (rar: Rarity) =>
  `<span class="pill" style="background:${RARITY[rar].col};color:${rar === 'm' ? '#fff' : '#33293a'}">${t(`rarity_${rar}`)}</span>`
