/*
 * Shows the pantry as a menu by the pet, three foods to a page, and feeds what is tapped.
 * `openMenu` builds it from the stock of that moment, and `closeMenu` takes it away and gives the
 * room back. An open menu is never updated: a meal closes it, and turning the page closes it and
 * opens a new one. The page number outlives the menu, so the next one begins where the last one
 * was.
 */
import { $, esc, h } from '../core/dom'
import { clamp, numberOr, own } from '../core/numbers'
import { pair, tx } from '../core/texts'
import { itemIcon } from '../economy/item-icon'
import { ITEMS } from '../economy/items'
import { S } from '../state/game-state'
import {
  box,
  growForMenu,
  inWindow,
  measuresChanged,
  menuIsOpen,
  place,
  shrinkAfterMenu,
  surface,
} from './box'
import { feed, foodsInOrder } from './feeding'
import { closeQA } from './questions'
import { profileLeft } from './shared-save'
import { CROSS, HOUSE } from './signs'
import { takeAway, touchButton } from './touch-button'

const PAGE = 3
/**
 * Milliseconds until the menu closes by itself. Turning a page starts the time anew, since it
 * opens a new menu.
 */
const PATIENCE = 9000

const MORE = { label: pair('Weiteres Futter', 'More food'), text: pair('Mehr Futter', 'More food') }
const EMPTY = pair('Vorrat leer!', 'Pantry empty!')
const OPEN_APP = pair('App öffnen', 'Open app')
const CLOSE = pair('Schließen', 'Close')
const AVAILABLE = pair('vorhanden', 'available')

let page = 0
let closing = 0

const inStock = (id: string) => numberOr(own(S?.inv ?? {}, id), 0)

/**
 * Also runs when no menu is open, through the listeners in `install`. Stopping the timer keeps an
 * old one from closing a later menu.
 */
export function closeMenu(): void {
  clearTimeout(closing)
  takeAway($('#bmenu'))
  document.body.classList.remove('buddy-menu-open044')
  shrinkAfterMenu()
}

const named = (label: string) => ({ title: label, 'aria-label': label })

function foodButton(id: string): HTMLElement {
  const name = tx(own(ITEMS, id)?.name) || id
  const count = inStock(id)
  const button: HTMLElement = touchButton(
    `${itemIcon(id, 28)}<span>${esc(name)}</span><small>×${count}</small>`,
    () => {
      // A button that is no longer in the menu must not feed: a second tap after the first has
      // closed it would cost another piece.
      if (!menuIsOpen() || !button.closest('#bmenu')) return
      feed(id)
      closeMenu()
    },
    { ...named(`${name}, ${count} ${tx(AVAILABLE)}`), 'data-food': id },
  )
  return button
}

function pageButton(pages: number): HTMLElement {
  const turn = () => {
    page = (page + 1) % pages
    // Closing comes first, because `openMenu` does nothing while a menu is open.
    closeMenu()
    openMenu()
  }
  const marks = { ...named(tx(MORE.label)), 'data-food-page044': String(page) }
  return touchButton(`<span>${tx(MORE.text)} ${page + 1}/${pages}</span>`, turn, marks)
}

function content(): HTMLElement[] {
  const foods = foodsInOrder().filter(id => inStock(id) > 0)
  const pages = Math.ceil(foods.length / PAGE)
  // The stock may have shrunk since the last menu. With 7 foods, page 2 is the last; once one runs
  // out, 6 foods fill two pages and 2 becomes 1. An empty pantry gives page 0.
  page = clamp(page, 0, Math.max(0, pages - 1))
  const shown = foods.slice(PAGE * page, PAGE * (page + 1)).map(foodButton)
  if (!shown.length) shown.push(h('p', {}, tx(EMPTY)))
  if (pages > 1) shown.push(pageButton(pages))
  const openApp = () => {
    closeMenu()
    surface.bridge.openApp()
  }
  return [
    ...shown,
    touchButton(`${HOUSE}<span>${tx(OPEN_APP)}</span>`, openApp, { 'data-buddy-action': 'open-app' }),
    touchButton(`${CROSS}<span>${tx(CLOSE)}</span>`, closeMenu, { 'data-buddy-action': 'close-menu' }),
  ]
}

/** On the lock screen the menu lies beside the pet, between the clock and the buttons. */
function placeMenu(menu: HTMLElement): void {
  if (inWindow()) return
  const pet = ($('#bud-rig') ?? $('#buddy')!).getBoundingClientRect()
  // In this function `h` is the menu's height and hides the imported `h`.
  const { offsetWidth: w, offsetHeight: h } = menu
  const [W, H] = [innerWidth, innerHeight]
  const top = Math.max(8, ($('#clock')?.getBoundingClientRect().bottom ?? 0) + 4)
  const low = Math.min(H - 8, ($('#lockbar')?.getBoundingClientRect().top ?? H) - 4)
  let x = (W - w) / 2
  let y = Math.max(8, Math.min((H - h) / 2, low - h))
  const beside = Math.max(8, Math.min(pet.top + (pet.height - h) / 2, low - h))
  // An ill pet goes on saying how it feels
  const words = $('#bub[data-health006]')?.getBoundingClientRect().top ?? pet.top
  const above = Math.min(words, pet.top)
  // Tries above the pet, left, right, below, and at last moves the pet down; if nothing fits, the
  // middle stays. With `top` 100, `above` 320 and a menu 200 high, 220 is at least 208, so y is
  // 108.
  if (pet.width && above - top >= h + 8) y = Math.max(top, above - h - 12)
  else if (pet.width && pet.left >= w + 24) [x, y] = [pet.left - w - 12, beside]
  else if (pet.width && W - pet.right >= w + 24) [x, y] = [pet.right + 12, beside]
  else if (low - pet.bottom >= h + 8) y = pet.bottom + 8
  else if (pet.width && low - top >= h + pet.height + 8) {
    // Moves the pet just far enough for a gap of 8: with `top` 100, a menu 200 high and the pet at
    // 250, by 58.
    box.y += Math.max(0, top + h + 8 - pet.top)
    place()
    y = top
  }
  // If the menu is larger than the page, the margin of 8 at the left and top wins.
  menu.style.left = `${Math.max(8, Math.min(x, W - w - 8))}px`
  menu.style.top = `${Math.max(8, Math.min(y, H - h - 8))}px`
  menu.style.translate = 'none'
}

export function openMenu(): void {
  if (menuIsOpen()) return
  closeQA()
  growForMenu()
  document.body.classList.add('buddy-menu-open044')
  const menu = h('div', { id: 'bmenu' })
  menu.append(...content())
  document.body.append(menu)
  // Only now that it is in the document does the menu have a size to measure.
  placeMenu(menu)
  closing = window.setTimeout(closeMenu, PATIENCE)
}

export function install(): void {
  measuresChanged.on(closeMenu)
  profileLeft.on(closeMenu)
  profileLeft.on(closeQA)
}
