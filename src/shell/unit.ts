import { ic } from '../art/icons/interface'
import { t, tx } from '../core/texts'

const TOKENS = { de: 'Kapsel-Marken', en: 'Capsule tokens' }

/** What things cost and earn. */
export const UNITS = {
  coin: () => t('unit_coin'),
  star: () => t('unit_star'),
  ticket: () => tx(TOKENS),
}

/** A picture that says something of its own: who can't see it hears its name. */
export const named = (picture: string, name: string): string =>
  picture.replace(' aria-hidden="true"', '').replace('<svg', `<svg role="img" aria-label="${name}"`)

const LOCKED = { de: 'gesperrt', en: 'locked' }

/** The sign on what isn't open yet. */
export const lockSign = (cls = ''): string => named(ic('lock', cls), tx(LOCKED))

/** The sign behind an amount. */
export const unit = (sign: keyof typeof UNITS): string => named(ic(sign, 'icx'), UNITS[sign]())
