import { sfx } from '../audio/sound'
import { LANG, t, tx } from '../core/texts'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { unit } from '../shell/unit'
import { type GameState, S } from '../state/game-state'
import { atomic } from '../state/transactions'

const FAILED = {
  de: 'Das hat nicht geklappt. Du hast nichts bezahlt.',
  en: "That didn't work. You paid nothing.",
}
const MISSING = { de: 'noch {n}', en: '{n} to go' }

export const amount = (coins: number) => `${coins.toLocaleString(LANG)} ${unit('coin')}`

/** What something costs and, while the coins don't reach, how many are missing. */
export function priceTag(price: number): string {
  const missing = price - S.coins
  const rest = missing > 0 ? `<small>${tx(MISSING).replace('{n}', missing.toLocaleString(LANG))}</small>` : ''
  return `<span class="price${rest && ' short'}"><b>${amount(price)}</b>${rest}</span>`
}

export function canPay(price: number): boolean {
  if (S.coins >= price) return true
  toast(t('w_zuwenig'), 'coin')
  sfx('bad')
  return false
}

/**
 * Pays for something and hands it over, both or neither. The id names this one purchase: asked twice, it is paid
 * once. `receive` changes the state given to it and answers false when the thing can't be had any more.
 */
export function buy(id: string, price: number, receive: (state: GameState) => unknown): boolean {
  if (!canPay(price)) return false
  const bought = atomic(id, state => {
    if (state.coins < price || receive(state) === false) return false
    state.coins -= price
  })
  if (!bought.ok) toast(tx(FAILED), 'coin')
  topbar()
  return bought.ok
}
