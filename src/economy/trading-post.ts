/*
 * Shows a dialog in which tokens are traded for coins, a random decoration or a star. A click on a
 * row runs one trade: price check, payment and gift happen together in one atomic step, and after
 * it the dialog is opened anew so that balance and locks are up to date. The place of an offer in
 * TAUSCH is what ties its button to the trade.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { openShop } from '../care/home/actions'
import { $, $$ } from '../core/dom'
import { pick } from '../core/random'
import { type Pair, t, tx } from '../core/texts'
import { now } from '../core/time'
import { dlg } from '../shell/dialog'
import { confetti } from '../shell/particles'
import { restAtFirst } from '../shell/shy-answer'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { unit } from '../shell/unit'
import { earnCoins } from '../state/counters'
import { type GameState, S } from '../state/game-state'
import { atomic } from '../state/transactions'
import { DEKO, DORDER } from '../world/model/decorations'
import { ITEMS } from './items'

const TEXTS = {
  title: { de: 'Tauschstand', en: 'Trading post' },
  about: {
    de: 'Marken, die du nicht mehr brauchst, werden hier zu etwas anderem.',
    en: 'Tokens you no longer need turn into something else here.',
  },
  coins: { de: 'Münzen', en: 'Coins' },
  deco: { de: 'Deko-Überraschung', en: 'Decor surprise' },
  star: { de: 'Stern', en: 'Star' },
  few: { de: 'Dafür reichen die Marken nicht.', en: 'Not enough tokens for that.' },
  done: { de: 'Getauscht!', en: 'Traded!' },
  have: { de: 'Du hast', en: 'You have' },
  all: {
    de: 'Alle Kostüme? Dann sind Marken bares Geld.',
    en: 'Got every costume? Then tokens are money.',
  },
} satisfies Record<string, Pair>

const COINS = 120

interface Offer {
  price: number
  icon: string
  name(): string
  /** Gives it, and says what it was. */
  give(state: GameState): string
}

/** What tokens are traded for. */
const TAUSCH: readonly Offer[] = [
  {
    price: 3,
    icon: 'coin',
    name: () => `${COINS} ${tx(TEXTS.coins)}`,
    give(state) {
      earnCoins(state, COINS)
      return `+${COINS} ${unit('coin')}`
    },
  },
  {
    price: 8,
    icon: 'pot',
    name: () => tx(TEXTS.deco),
    give(state) {
      // The draw doesn't look at what is owned; a second one of a kind raises its number from 1 to
      // 2.
      const type = pick(DORDER)
      const stock = state.w!.inv
      stock[type] = (stock[type] ?? 0) + 1
      return tx(DEKO[type].n)
    },
  },
  {
    price: 15,
    icon: 'star',
    name: () => `1 ${tx(TEXTS.star)}`,
    give(state) {
      state.stars++
      return `+1 ${unit('star')}`
    },
  },
]

function row({ price, icon, name }: Offer, i: number): string {
  // This changes how the row looks, with an arrow or a lock. The row stays clickable either way,
  // so trade checks the price again.
  const enough = S.marken >= price
  return `<button type="button" class="rowbtn trade${enough ? '' : ' short'}" data-tsch="${i}">${ic(icon)}<span><b>${name()}</b><small>${price} ${unit('ticket')}</small></span>${enough ? '<i class="arr" aria-hidden="true">→</i>' : ic('lock')}</button>`
}

/**
 * Items without cap are passed over and don't hold the hint back.
 */
const hasEveryCostume = () =>
  Object.entries(ITEMS).every(([id, item]) => !item.cap || Object.hasOwn(S.kost, id))

export function openTradingPost(): void {
  dlg({
    title: `${ic('ticket')} ${tx(TEXTS.title)}`,
    html: `<p class="dlg-text">${tx(TEXTS.about)}${hasEveryCostume() ? `<br><b>${tx(TEXTS.all)}</b>` : ''}</p>
      <div class="trades">${TAUSCH.map(row).join('')}</div><p>${tx(TEXTS.have)} <b>${S.marken}</b> ${unit('ticket')}</p>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
  })
  for (const button of $$('#dlg [data-tsch]')) {
    // After a trade the same rows stand under the same finger
    restAtFirst(button)
    button.onclick = () => trade(Number(button.dataset.tsch))
  }
}

/** One trade: paid and received, or neither. */
function trade(index: number): void {
  const offer = TAUSCH[index]
  if (!offer) return
  // Filled in while the trade runs and read after it, since a drawn decoration is known only then.
  let got = ''
  const done = atomic(
    `ticket-trade:${index}:${now()}`,
    state => {
      // Checked on the state that will pay, before anything is taken; false calls the trade off.
      if (state.marken < offer.price) return false
      state.marken -= offer.price
      got = offer.give(state)
    },
    { action: 'ticket-trade', index },
  )
  if (!done.ok) {
    // Other failures are heard but get no text, as the tokens would have been enough.
    if (S.marken < offer.price) toast(tx(TEXTS.few), 'coin')
    sfx('bad')
    return
  }
  sfx('coin')
  confetti(24)
  toast(`${tx(TEXTS.done)} ${got}`, 'coin')
  topbar()
  // Builds the rows anew, since one that could be paid before may now be out of reach: 10 tokens
  // leave 2 after the decoration.
  openTradingPost()
}

export function install(): void {
  $('#chip-marken')!.onclick = () => {
    sfx('click')
    openTradingPost()
  }
  $('#chip-stars')!.onclick = () => openShop('eggs')
}
