import { ic } from '../art/icons/interface'
import { t, tx } from '../core/texts'

const TOKENS = { de: 'Kapsel-Marken', en: 'Capsule tokens' }

/** What things cost and earn. */
export const UNITS = {
  coin: () => t('unit_coin'),
  star: () => t('unit_star'),
  ticket: () => tx(TOKENS),
}

/** The sign behind an amount; who can't see it hears its name. */
export const unit = (sign: keyof typeof UNITS): string =>
  ic(sign, 'icx')
    .replace(' aria-hidden="true"', '')
    .replace('<svg', `<svg role="img" aria-label="${UNITS[sign]()}"`)
