/*
 * Draws the shop screen and turns taps on its tiles into use or purchase. The current tab decides
 * which items the grid shows; a tap on something owned uses it, a tap on anything else leads to
 * the kitchen, the seed bank, a refusal or a purchase dialog. The confirmed dialog pays through
 * paidShopPurchase, after which the grid and the top bar are drawn again. Installing scales the
 * prices first, then registers the screen and fills in the hook by which other code opens the
 * shop.
 */
import { PetArt, painting } from '../art/painted/pictures'
import { sfx } from '../audio/sound'
import { openShop } from '../care/home/actions'
import { familyIsFull } from '../care/roles'
import { Nutrition } from '../care/rules/nutrition'
import { $, $$, esc } from '../core/dom'
import { own } from '../core/numbers'
import { LANG, type Pair, t, tx } from '../core/texts'
import { contentIds, sourceOf } from '../garden/catalogue'
import { questEvent } from '../garden/deeds'
import { contentAccess, contentLabel } from '../garden/journal'
import { dlg } from '../shell/dialog'
import { breakable } from '../shell/long-words'
import { pictureTab, postcard } from '../shell/postcard'
import { bindQuantity, quantityRow, typedQuantity } from '../shell/quantity'
import { registerScreen, show, showTab, tabsHint } from '../shell/screens'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { lockSign, unit } from '../shell/unit'
import { vib } from '../shell/vibration'
import { month } from '../sky/season'
import { S } from '../state/game-state'
import { openKitchen, openSeedBank } from '../world/building-taps'
import { drawCapsules } from './capsule-page'
import { itemIcon } from './item-icon'
import { ITEMS, type ItemCategory, type ItemRow } from './items'
import { isOwned } from './ownership'
import {
  bought,
  isForSale,
  mostOf,
  paidShopPurchase,
  priceScale,
  type Refusal,
  refusedNow,
} from './purchases'
import { isCaveClosed, isHidden, TRIP_BG } from './retired-backgrounds'
import { use, wears } from './using'
import './shop.css'

/**
 * Apart from kapsel the keys are item categories, and isShown compares them with the category of
 * an item. Their order here is the order of the tabs on the screen.
 */
const TABS = {
  kapsel: { de: 'Kapseln', en: 'Capsules' },
  food: { de: 'Essen', en: 'Food' },
  care: { de: 'Pflege', en: 'Care' },
  seeds: { de: 'Samen', en: 'Seeds' },
  toys: { de: 'Spielzeug', en: 'Toys' },
  acc: { de: 'Outfits', en: 'Outfits' },
  deco: { de: 'Deko', en: 'Decor' },
  bg: { de: 'Welten', en: 'Worlds' },
  eggs: { de: 'Eier', en: 'Eggs' },
} satisfies Partial<Record<ItemCategory | 'kapsel', Pair>>

type Tab = keyof typeof TABS

const TEXTS = {
  sub: { de: 'Gönn deinem Knuddel was Schönes', en: 'Treat your cuddle buddy' },
  off: { de: 'Ausziehen', en: 'Take off' },
  on: { de: 'Anziehen', en: 'Wear' },
  use: { de: 'Benutzen', en: 'Use' },
  trip: { de: 'Ausflug', en: 'Trip' },
  goals: { de: 'Freischaltziele ansehen', en: 'View unlock challenges' },
  finds: { de: 'Deine Entdeckungen', en: 'Your discoveries' },
  cave: {
    de: 'Brüte ein seltenes freches Tier aus (Vulki/Nyx/Kraxx)',
    en: 'Hatch a rare wild pet (Vulki/Nyx/Kraxx)',
  },
  confirm: { de: 'Kauf bestätigen', en: 'Confirm purchase' },
  quantity: { de: 'Menge', en: 'Quantity' },
  unit: { de: 'Einzelpreis', en: 'Unit price' },
  total: { de: 'Gesamtpreis', en: 'Total price' },
  cancel: { de: 'Abbrechen', en: 'Cancel' },
  buy: { de: 'Jetzt kaufen', en: 'Buy now' },
  unsaved: {
    de: 'Der Kauf wurde nicht gespeichert. Du hast nichts bezahlt.',
    en: "The purchase wasn't saved. You haven't paid anything.",
  },
  impossible: { de: 'Diese Menge ist nicht möglich.', en: 'This quantity is not possible.' },
  full: {
    de: 'Deine Familie ist voll. Das Ei wartet, bis ein Platz frei wird.',
    en: 'Your family is full. The egg waits until there is a free slot.',
  },
  kitchen: { de: 'In der Küche zubereiten', en: 'Prepare in the kitchen' },
  bank: { de: 'Herkunft in der Samenbank', en: 'Source in the seed bank' },
} satisfies Record<string, Pair>

/**
 * Has to cover each Refusal, or it won't compile. A reason that isn't listed here comes from the
 * transaction itself, and pay then falls back to the text for an unsaved purchase.
 */
const WHY: Record<Refusal | 'quantity', Pair> = {
  quantity: TEXTS.impossible,
  locked: { de: 'Das ist noch nicht freigeschaltet.', en: "This isn't unlocked yet." },
  owned: { de: 'Das hast du schon.', en: 'You already have this.' },
  nest: { de: 'Dein Nest ist voll.', en: 'Your nest is full.' },
  coins: { de: 'Nicht genug Münzen!', en: 'Not enough coins!' },
  stars: { de: 'Nicht genug Sterne!', en: 'Not enough stars!' },
}

const boughtThis = (x: string) => tx({ de: `Gekauft: ${x}`, en: `Bought: ${x}` })

/**
 * Outlives the screen, so the shop opens again on the tab that was last looked at.
 */
let curTab: Tab = 'food'

/**
 * Gives markup, to be set as HTML. A part that costs zero is dropped, both kinds of money are
 * joined by a plus, and something without any price shows a check mark. With a pr of 10 and a
 * quantity of 3 it reads 30 and the coin sign.
 */
function price({ pr = 0, prStars = 0 }: ItemRow, quantity = 1): string {
  const parts = [
    pr && `${(pr * quantity).toLocaleString(LANG)} ${unit('coin')}`,
    prStars && `${prStars * quantity} ${unit('star')}`,
  ]
  return parts.filter(Boolean).join(' + ') || '✓'
}

/**
 * The order of the cases matters: things that are grown or cooked name their source even when
 * owned, then comes the price of what isn't owned, and only then the words for owned things by
 * kind. What is left at the end is taken as something to wear.
 */
function label(id: string, item: ItemRow): [mark: string, words: string] {
  const source = sourceOf(id)
  if (source) return ['', tx(TEXTS[source])]
  // Any refusal marks the tile as short, not just a lack of money; the price is shown either way.
  if (!isOwned(S, id)) return refusedNow(id) ? ['short', price(item)] : ['', price(item)]
  if (item.cat === 'toys') return ['owned', tx(TEXTS.use)]
  if (item.cat === 'deco') return ['owned', '✓']
  // Must stand before the general case for backgrounds, because the volcano offers a trip instead
  // of being selected as a home.
  if (id === TRIP_BG) return ['owned', tx(TEXTS.trip)]
  if (item.cat === 'bg') return S.bg === id ? ['equip', t('selected')] : ['owned', t('select')]
  return wears(id) ? ['equip', tx(TEXTS.off)] : ['owned', tx(TEXTS.on)]
}

/** What is still to be done before it is sold, as markup. */
function lockOf(id: string): string {
  // The cave has a condition of its own, hatching one of three pets, which is told only until it
  // is met or the trip is owned.
  if (id === TRIP_BG && !isOwned(S, id) && isCaveClosed(S)) return tx(TEXTS.cave)
  return contentAccess(S, id) ? '' : esc(contentLabel(S, id, LANG))
}

function tile([id, item]: [string, ItemRow]): string {
  const [mark, words] = label(id, item)
  const stock = own(S.inv, id) ?? 0
  const locked = lockOf(id)
  const source = sourceOf(id)
  // Lines that don't apply are left as false or empty text and filtered out below, so a tile
  // carries just the small lines it needs.
  const lines = [
    item.d && breakable(tx(item.d)),
    item.cat === 'food' && Nutrition.effectLabel(id).replaceAll(' · ', ' <br>'),
    locked && `${lockSign('icx')} ${breakable(locked).replaceAll(' · ', '<br>')}`,
  ]
  const small = lines.filter(Boolean).map(line => `<small>${line}</small>`)
  const world = item.cat === 'bg' && PetArt.record(`card-${id}`)?.id
  const about = `<b>${breakable(tx(item.name))}</b>${small.join('')}<span class="price${source ? ' elsewhere' : ''}">${words}</span>`
  // A locked tile gets aria-disabled and not disabled, so it can still be tapped and openPurchase
  // can say what is missing. The stock count is left out for things bought one at a time.
  return `<button type="button" class="tile postcard ${locked ? 'locked' : mark}" data-item="${id}"${locked && !source ? ' aria-disabled="true"' : ''}>${stock > 0 && mostOf(id) > 1 ? `<i>×${stock}</i>` : ''}${world ? postcard('', about, world) : postcard(itemIcon(id, 62), about)}</button>`
}

/**
 * Owned things stay visible outside their season and even without a price, since they must remain
 * usable; hidden ones are left out even then. The season limits only what is still to be bought.
 */
const isShown = ([id, { cat, season }]: [string, ItemRow]) => {
  if (cat !== curTab || isHidden(id)) return false
  if (isOwned(S, id)) return true
  if (sourceOf(id)) return true
  return isForSale(id) && (!season || season.includes(month()))
}

function grid(): void {
  const place = $('#shopgrid')
  if (!place) return
  place.className = curTab === 'kapsel' ? 'page-of-cards' : 'tiles'
  place.dataset.shelf = curTab
  place.style.setProperty('--view', painting(`shop-${curTab === 'kapsel' ? 'acc' : curTab}`))
  if (curTab === 'kapsel') {
    // The capsule page fills the place itself and receives grid, so that it can have the shelf
    // drawn again.
    drawCapsules(place, grid)
    $('#shop-goals')!.hidden = true
    return
  }
  place.innerHTML = Object.entries(ITEMS).filter(isShown).map(tile).join('')
  // The button for the goals appears only on tabs where at least one unlockable item belongs.
  $('#shop-goals')!.hidden = !contentIds.some(id => ITEMS[id].cat === curTab)
  // The new markup replaced the old buttons together with their handlers, so these are bound at
  // each drawing.
  for (const button of $$('#shopgrid [data-item]')) button.onclick = () => act(button.dataset.item!)
}

/**
 * An unknown id leaves the current tab as it is, and the screen is drawn again all the same.
 */
export function tab(id: string): void {
  if (Object.hasOwn(TABS, id)) curTab = id as Tab
  for (const button of $$('#scr-shop .tab')) {
    const on = button.dataset.tab === curTab
    button.classList.toggle('on', on)
    button.setAttribute('aria-pressed', String(on))
  }
  grid()
  showTab($('#scr-shop .tabs')!)
}

function screen(): void {
  const tabs = Object.entries(TABS).map(([id, name]) => pictureTab(id, tx(name)))
  $('#scr-shop')!.innerHTML =
    `<div class="page"><h1 class="h1">Shop<small>${tx(TEXTS.sub)}</small></h1><div class="tabs">${tabs.join('')}</div><button type="button" id="shop-goals" class="btn ghost">${tx(TEXTS.goals)}</button><div id="shopgrid" class="tiles"></div></div>`
  for (const button of $$('#scr-shop .tab')) {
    button.onclick = () => {
      sfx('click')
      tab(button.dataset.tab!)
    }
  }
  $('#shop-goals')!.onclick = showGoals
  // Only now, since tab looks up the buttons and the grid that the markup above has just created.
  tab(curTab)
  tabsHint($('#scr-shop')!)
}

/** How far the player is on the way to everything that playing opens. */
function showGoals(): void {
  const row = (id: string) =>
    `<li>${itemIcon(id, 48)}<span><b>${tx(ITEMS[id].name)}</b><small>${esc(contentLabel(S, id, LANG))}</small></span></li>`
  dlg({
    title: tx(TEXTS.finds),
    html: `<ul class="goals">${contentIds.map(row).join('')}</ul>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
  })
}

/** A tap on a thing: what one has is worn or used, everything else is for sale. */
export function act(id: string): void {
  if (!own(ITEMS, id)) return
  if (!isOwned(S, id)) openPurchase(id)
  else {
    use(id)
    grid()
  }
}

/**
 * Returns true when something was opened, be it the kitchen, the seed bank or the dialog, and
 * false when the thing can't be bought now.
 */
export function openPurchase(id: string): boolean {
  const source = sourceOf(id)
  if (source) {
    if (source === 'kitchen') openKitchen(id)
    else openSeedBank()
    return true
  }
  const item = own(ITEMS, id)
  if (!item || !isForSale(id)) return false
  // Asks for a single piece only. The chosen quantity is checked again inside the transaction, so
  // three pieces can still be refused although one was affordable.
  const why = refusedNow(id)
  if (why) {
    // For a locked thing the concrete condition is told if there is one; otherwise the general
    // sentence has to do.
    const text = (why === 'locked' && lockOf(id)) || tx(WHY[why])
    toast(text, why === 'locked' ? 'lock' : why === 'nest' ? 'egg' : 'coin')
    sfx('bad')
    return false
  }
  const most = mostOf(id)
  const field = quantityRow('shop-quantity', tx(TEXTS.quantity), most)
  const details = item.cat === 'food' ? Nutrition.effectLabel(id) : item.d ? tx(item.d) : ''
  // Belongs to this one dialog. It is set before paying, so a second tap on the button, while the
  // dialog is still there, doesn't buy again.
  let confirmed = false
  dlg({
    title: tx(TEXTS.confirm),
    html: `<div class="purchase">${itemIcon(id, 84)}<b>${tx(item.name)}</b><small>${details}</small>${most > 1 ? field : ''}
      <p><span>${tx(TEXTS.unit)}</span><b>${price(item)}</b></p><p><span>${tx(TEXTS.total)}</span><b id="shop-total">${price(item)}</b></p>${item.cat === 'eggs' && familyIsFull() ? `<strong>${tx(TEXTS.full)}</strong>` : ''}</div>`,
    dismiss: false,
    btns: [
      { label: tx(TEXTS.cancel), cls: 'ghost' },
      {
        label: tx(TEXTS.buy),
        cls: 'mint',
        answer: 'yes',
        cb: () => {
          if (confirmed) return
          confirmed = true
          // The field is in the dialog only when more than one piece can be bought; otherwise this
          // lookup finds nothing.
          pay(id, typedQuantity($<HTMLInputElement>('#shop-quantity'), most))
        },
      },
    ],
    setup: dialog =>
      bindQuantity(dialog, most, quantity => {
        // Only the total follows the quantity; the unit price above it stays.
        $('#shop-total')!.innerHTML = price(item, quantity)
      }),
  })
  return true
}

/**
 * Nothing is drawn again on failure, because coins and goods are unchanged then. On success the
 * grid needs its new stock and marks, and the top bar its new balance.
 */
function pay(id: string, quantity: number): void {
  const done = paidShopPurchase(id, quantity)
  if (!done.ok) {
    toast(tx(own<Pair>(WHY, done.reason) ?? TEXTS.unsaved), 'coin')
    return
  }
  sfx('buy')
  vib(15)
  toast(boughtThis(tx(ITEMS[id].name)), 'bag')
  grid()
  topbar()
}

export const published = { Shop: { act, tab, openPurchase } }

export function install(): void {
  // Before any tile is drawn, since price and refusal both read the scaled pr. Repeating it does
  // no harm.
  priceScale()
  registerScreen('shop', { open: screen })
  openShop.fill(id => {
    // Callers may name a tab; with any other value the shop opens on the tab used last.
    if (Object.hasOwn(TABS, id)) curTab = id as Tab
    show('shop')
  })
  // Counts pieces and not purchases: three apples bought at once add 3 to the deed.
  bought.on((_id, quantity) => questEvent('buy', quantity))
}
