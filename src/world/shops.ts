/*
 * Shows the three shops for decorations, buildings and worlds, and carries out what is bought
 * there. `openShop` builds the common dialog and hands a tapped item's id to the shop's own
 * question. After a yes, `buy` gets a purchase key, the price and a function that enters the goods
 * into the state. Sound, toast and repainting follow only if it reports success. Decorations and
 * buildings then lead back to their shop, a new world leads the player there.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { $ } from '../core/dom'
import { own } from '../core/numbers'
import { LANG, t, tx } from '../core/texts'
import { now } from '../core/time'
import { contentIds } from '../garden/catalogue'
import { contentAccess, contentLabel } from '../garden/journal'
import { closeDlg, confirmDlg, dialogIsOpen, dlg } from '../shell/dialog'
import { breakable } from '../shell/long-words'
import { confetti } from '../shell/particles'
import { dialogPicture, postcard } from '../shell/postcard'
import { bindQuantity, quantityRow } from '../shell/quantity'
import { toast } from '../shell/toasts'
import { scr } from '../shell/ui'
import { lockSign } from '../shell/unit'
import { snowLies } from '../sky/snow-cover'
import { S } from '../state/game-state'
import { goToArea } from './areas'
import { inStock } from './decorating'
import { type BuildingId, GEB, GORDER, WELTEN, WORDER, type WorldId } from './model/catalogue'
import { DEKO, DORDER } from './model/decorations'
import { curA, curW, isBuilt, wstate } from './model/world-state'
import { buildingPicture, miniIcon } from './pictures'
import { amount, buy, canPay, priceTag } from './purchase'
import { paintWorld } from './scene/layer-painting'
import { travelTo } from './travel'
import './shops.css'

/**
 * The names are also parts of text keys and a class of the goods' list: `bauen` asks for the text
 * `w_bauen`.
 */
type Shop = 'deko' | 'bauen' | 'welten'

/** Their signs, and the marks that their goods carry. */
const SHOPS: Record<Shop, { icon: string; mark: string; open: () => void }> = {
  deko: { icon: 'hammer', mark: 'data-d', open: () => openDecorationShop() },
  bauen: { icon: 'construction', mark: 'data-g', open: () => openBuildingShop() },
  welten: { icon: 'map', mark: 'data-w', open: () => openWorldShop() },
}

/** One of the three shops, with a way to the others. Without a workshop nobody can put up decorations. */
function openShop(shop: Shop, goods: string, tap: (id: string) => void, hint = '', at = ''): void {
  // The way to the decorations is left out until the workshop stands; the other two are always
  // offered.
  const ways = (Object.keys(SHOPS) as Shop[]).filter(other => other !== 'deko' || isBuilt('werk'))
  const { icon, mark } = SHOPS[shop]
  const way = (name: Shop) =>
    `<button type="button" class="btn ${name === shop ? 'mint' : 'ghost'}" data-shop="${name}"${name === shop ? ' aria-current="true"' : ''}>${ic(SHOPS[name].icon)} ${t(`w_${name}`)}</button>`
  dlg({
    title: `${ic(icon)} ${t(`w_${shop}`)}`,
    html: `<div class="button-row w6ways">${ways.map(way).join('')}</div><div class="w6shop ${shop}">${goods}</div>${hint && `<p class="hint">${hint}</p>`}`,
    btns: [{ label: t('close'), cls: 'ghost' }],
    setup: dialog => {
      // The sign of the shop already open does nothing, so the dialog is not built anew and keeps
      // its place.
      for (const button of dialog.querySelectorAll<HTMLElement>('[data-shop]'))
        button.onclick = () => button.dataset.shop !== shop && SHOPS[button.dataset.shop as Shop].open()
      // Each shop has its own attribute for goods, so this never catches the signs above them.
      for (const button of dialog.querySelectorAll<HTMLElement>(`[${mark}]`))
        button.onclick = () => tap(button.getAttribute(mark)!)
      // If no item carries that id, the list simply stays at its top.
      dialog.querySelector(`[${mark}="${at}"]`)?.scrollIntoView({ block: 'center' })
    },
  })
}

/**
 * Gives the reason for the lock as text, or an empty string if the item is open. Callers use it
 * both as a yes or no and as the message to show.
 */
const locked = (type: string) => (contentAccess(S, type) ? '' : contentLabel(S, type, LANG))

function dekoRow(type: string): string {
  const lock = locked(type)
  const stock = inStock(type)
  // Items of the garden catalogue show their label; others show how many are in stock, and nothing
  // at zero.
  const line = contentIds.includes(type)
    ? contentLabel(S, type, LANG)
    : stock
      ? `×${stock} ${t('w_besitzt')}`
      : ''
  const { n, cost } = DEKO[type]
  // A locked tile looks switched off but can still be tapped, because `askHowMany` then tells the
  // reason.
  return `<button type="button" class="tile${lock && ' aus'}" data-d="${type}">${miniIcon(type)}<b>${breakable(tx(n))}</b>${line && `<small>${line}</small>`}${lock ? lockSign('icx') : priceTag(cost)}</button>`
}

/** The shop of decorations; what was just bought stands in view. */
export function openDecorationShop(at = ''): void {
  openShop('deko', DORDER.map(dekoRow).join(''), askHowMany, '', at)
}

const QUANTITY = { de: 'Menge', en: 'Quantity' }
const TOTAL = { de: 'Gesamtpreis', en: 'Total' }

/**
 * The quantity row and its binding must share this limit.
 */
const MOST_AT_ONCE = 99

function askHowMany(type: string): void {
  const lock = locked(type)
  if (lock) {
    toast(lock, 'lock')
    return
  }
  const { n, cost } = DEKO[type]
  // Made once when the question opens, so a repeated yes from the same dialog carries the same
  // key, while asking again later gives a new one.
  const purchase = `decoration:${type}:${now()}`
  let count = 1
  dlg({
    title: tx(n),
    html:
      `${miniIcon(type)}${quantityRow('w6-buy-qty', tx(QUANTITY), MOST_AT_ONCE)}` +
      `<p class="w6qty"><span>${tx(TOTAL)}</span><b id="w6-buy-total">${amount(cost)}</b></p>`,
    dismiss: false,
    btns: [
      { label: t('conf_no'), cls: 'ghost' },
      { label: t('conf_yes'), cls: 'mint', answer: 'yes', cb: () => buyDecoration(purchase, type, count) },
    ],
    setup: dialog =>
      bindQuantity(dialog, MOST_AT_ONCE, quantity => {
        // The yes button reads `count` when it is pressed, so it has to follow every change. The
        // total beside it is the single price times the same number.
        count = quantity
        $('#w6-buy-total')!.innerHTML = amount(cost * quantity)
      }),
  })
}

function buyDecoration(purchase: string, type: string, count: number): void {
  // Checked again, since the state may have changed while the question was open.
  const lock = locked(type)
  if (lock) {
    toast(lock, 'lock')
    return
  }
  const { n, cost } = DEKO[type]
  const bought = buy(purchase, cost * count, ({ w }) => {
    // A type never owned starts from 0: with 2 in stock, buying 3 leaves 5.
    w!.inv[type] = (own(w!.inv, type) ?? 0) + count
  })
  if (!bought) return
  sfx('buy')
  toast(`${tx(n)} ×${count} · ${t('w_gekauft')}`, 'coin')
  paintWorld(true)
  // The shop opens anew with the stock just changed, scrolled to this type.
  openDecorationShop(type)
}

function buildingRow(id: BuildingId): string {
  const { n, d, cost } = GEB[id]
  // What stands already keeps its row, with a tick instead of a price. A tap on it is ignored by
  // `askBuilding`.
  const stands = isBuilt(id)
  return `<button type="button" class="rowbtn${stands ? ' hab' : ''}" data-g="${id}"${stands ? ` aria-description="${t('w_besitzt')}"` : ''}>${buildingPicture(id)}<span>${tx(n)}<small>${tx(d)}</small></span>${stands ? ic('check') : priceTag(cost)}</button>`
}

/** The shop of buildings for the world where the player is. */
export function openBuildingShop(): void {
  // Buildings without a price are not for sale and do not appear.
  const offered = GORDER.filter(id => GEB[id].cost > 0)
  openShop('bauen', offered.map(buildingRow).join(''), id => askBuilding(id as BuildingId))
}

function askBuilding(id: BuildingId): void {
  const { n, cost } = GEB[id]
  // Both checks come before the question, so nobody is asked to confirm what cannot be bought.
  if (isBuilt(id) || !canPay(cost)) return
  const picture = dialogPicture(buildingPicture(id), `background-${curW()}`, snowLies())
  // The world is read again at the moment of the yes, and that is where the building goes.
  confirmDlg(tx(n), amount(cost), () => buildIt(id, curW()), false, picture)
}

/** So long the player sees what was built before the shop comes back. */
const ADMIRE = 2200

function buildIt(id: BuildingId, world: string): void {
  const { n, cost, area } = GEB[id]
  // The key has no time in it, unlike that of a decoration: a building is bought once in each
  // world.
  const bought = buy(`building:${world}:${id}`, cost, ({ w }) => {
    // A world with no record yet starts with house and kitchen. The next line answers false if the
    // building has come to stand meanwhile, so its level is not set back to 1.
    w!.built[world] ??= { haus: 1, kueche: 1 }
    if (w!.built[world][id]) return false
    w!.built[world][id] = 1
  })
  if (!bought) return
  sfx('fanfare')
  confetti(26)
  toast(`${tx(n)} · ${t('w_gebautok')}`, 'star')
  // The order matters: first to the area of the building, then paint, and only then is there an
  // element that can be marked as new.
  if (curA() !== area) goToArea(area)
  paintWorld(true)
  $(`#bauwsvg [data-geb="${id}"]`)?.classList.add('w6new')
  // After 2.2 seconds the shop returns, but only if the player is still on the home screen, with
  // no dialog open and not busy decorating.
  const back = setTimeout(() => {
    if (scr === 'home' && !dialogIsOpen() && !wstate()?.edit) openBuildingShop()
  }, ADMIRE)
  // The first touch anywhere cancels the return. It is caught on the way down, so an element that
  // stops the event cannot hide it, and the listener then removes itself.
  addEventListener('pointerdown', () => clearTimeout(back), { once: true, capture: true })
}

function worldCard(id: WorldId): string {
  const { name, desc, cost, icon } = WELTEN[id]
  const here = id === curW()
  // Three cases: the world where the player is, one that is owned and can be visited, and one that
  // shows its price.
  const state = here ? t('w_hier') : owns(id) ? t('w_wechseln') : ''
  const end = state ? `<span class="pill ${here ? 'lilac' : 'mint'}">${state}</span>` : priceTag(cost)
  const words = `<b>${icon} ${tx(name)}</b><small>${tx(desc)}</small>${end}`
  return `<button type="button" class="tile postcard${here ? ' hab' : ''}" data-w="${id}">${postcard('', words, `card-${id}`)}</button>`
}

/**
 * A free world belongs to everyone without an entry in the state.
 */
const owns = (id: WorldId) => WELTEN[id].cost === 0 || Boolean(own(S.owned, id))

/** The shop of worlds, and the way to those that the player has. */
export function openWorldShop(): void {
  // The current world is passed as the place to scroll to.
  openShop('welten', WORDER.map(worldCard).join(''), id => askWorld(id as WorldId), t('w_welt_hin'), curW())
}

function askWorld(id: WorldId): void {
  if (id === curW()) return
  if (owns(id)) {
    // An owned world needs no question: the shop closes before the journey starts.
    closeDlg()
    travelTo(id)
    return
  }
  const { name, cost } = WELTEN[id]
  if (!canPay(cost)) return
  confirmDlg(
    tx(name),
    amount(cost),
    () => {
      // The function looks at the entry once more and answers false if the world is owned by now,
      // in which case it writes nothing.
      const bought = buy(`world:${id}`, cost, state => {
        if (state.owned[id]) return false
        state.owned[id] = 1
      })
      if (!bought) return
      sfx('fanfare')
      confetti(34)
      travelTo(id)
    },
    false,
    dialogPicture('', `card-${id}`),
  )
}
