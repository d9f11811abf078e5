/*
 * Lets the player decorate the world while the `edit` flag of the world state is set and the home
 * screen is shown. Whoever switches the mode changes that flag and asks for a repaint; the tray
 * then follows by itself, since it listens to painting and to screen changes. Presses in the tray
 * and pieces brought by a finger end in the same placing code, which reports a refusal or settles
 * the new state and marks the piece. Listeners are registered in install(), while ready() needs
 * `#bauwelt` to exist.
 */
import { ic } from '../art/icons/interface'
import { gardenCue, sfx } from '../audio/sound'
import { $, $$, esc, h } from '../core/dom'
import { t, tx } from '../core/texts'
import { closeOnBack } from '../shell/back-key'
import { screenShown } from '../shell/screens'
import { toast } from '../shell/toasts'
import { scr } from '../shell/ui'
import { chipsDrawn, goToArea } from './areas'
import { bindCarrying, takeOut } from './carrying'
import { canUndo, coveredPieces, fetchPiece, inStock, pieceOf, placeNew } from './decorating'
import { openDecorationMenu, refused, settled, undoDeko } from './deko-menu'
import { DEKO, DORDER } from './model/decorations'
import type { Point } from './model/geometry'
import { curA, decorationRoom, isBuilt, placedPieces, wstate } from './model/world-state'
import { miniIcon } from './pictures'
import { shownWorld } from './scene/backdrops'
import { layerPainted, paintWorld } from './scene/layer-painting'
import { openDecorationShop, openWorldShop } from './shops'
import './build-mode.css'

/**
 * Leaving the home screen only hides the mode: the flag stays set, so the tray is back on return.
 * Without a world state this is false.
 */
const building = () => scr === 'home' && wstate()?.edit === true

/** Switches build mode on or off. It needs the workshop of the world. */
export function editAn(on: boolean): void {
  // Only switching on asks for the workshop; switching off goes through in every case.
  if (on && !isBuilt('werk')) {
    toast(t('w_werk_noetig'), 'coin')
    return
  }
  // Set before painting, because the tray and the chip read the flag through building() when they
  // are drawn.
  wstate()!.edit = on
  paintWorld(true)
  if (!on) return
  toast(t('w_tipp_bau'), 'star')
  sfx('click')
}

const FETCH = { de: 'Hierher holen', en: 'Bring here' }

/**
 * `does` goes into the tag as it stands, so the caller has to escape what it puts there, as
 * fillTray does with the ids of pieces.
 */
const tile = (type: string, does: string, corner: string) =>
  `<button type="button" class="tile" ${does}>${miniIcon(type)}<small>${tx(DEKO[type].n)}</small><i>${corner}</i></button>`

/** What waits in the storage; before it what stands under the tray, so that it can be had again. */
function fillTray(tray: HTMLElement): void {
  // Count and undo button are set on each call, before the early return below: moving a piece can
  // change what can be undone while the goods stay the same.
  tray.querySelector('.count')!.textContent = `${placedPieces().length}/${decorationRoom()}`
  tray.querySelector<HTMLButtonElement>('#w6undo')!.disabled = !canUndo()
  const covered = coveredPieces()
  const stock = DORDER.filter(type => inStock(type) > 0)
  // A fingerprint of what the tiles show. Going from 3 flower pots to 2 changes it and redraws
  // them; with equal goods the buttons stay in place, and a finger or the focus on one of them is
  // not cut off.
  const goods = JSON.stringify([
    shownWorld(),
    covered.map(({ id }) => id),
    stock.map(type => [type, inStock(type)]),
  ])
  if (tray.dataset.goods === goods) return
  tray.dataset.goods = goods
  const tiles = [
    ...covered.map(({ t: type, id }) => tile(type, `data-fetch="${esc(id)}" title="${tx(FETCH)}"`, '↑')),
    ...stock.map(type => tile(type, `data-t="${type}"`, `×${inStock(type)}`)),
  ]
  tray.querySelector('.pieces')!.innerHTML = tiles.join('') || `<p>${t('w_leer')}</p>`
}

function buildTray(): HTMLElement {
  const button = (id: string, cls: string, label: string) =>
    `<button type="button" id="${id}" class="btn ${cls}">${label}</button>`
  const tray = h(
    'section',
    { id: 'w6tray', 'aria-label': t('w_deko') },
    `<header><b>${t('w_deko')}</b><span class="count"></span><button type="button" id="w6undo" class="btn ghost" aria-label="${t('w_undo')}">↶</button>${button('w6shop', '', t('w_kaufen'))}${button('w6done', 'mint', t('w_fertig'))}</header><div class="pieces"></div>`,
  )
  // One handler on the tray serves tiles that fillTray replaces later. The last branch takes every
  // button not named before it, so a new button needs its own case or it ends build mode.
  tray.onclick = event => {
    const pressed = (event.target as Element).closest('button')
    if (!pressed) return
    const { t: type, fetch } = pressed.dataset
    if (type) setzeNeu(type)
    else if (fetch) fetchHere(fetch)
    else if (pressed.id === 'w6undo') undoDeko()
    else if (pressed.id === 'w6shop') openDecorationShop()
    else editAn(false)
  }
  // Only tiles from the storage carry `data-t` and can be dragged out; covered pieces are fetched
  // by a press alone.
  tray.onpointerdown = event => {
    const { t: type } = (event.target as Element).closest('button')?.dataset ?? {}
    if (type) takeOut(event, type)
  }
  $('#app')!.append(tray)
  return tray
}

/** Shows the tray and keeps it up to date, or takes it away. */
function syncTray(): void {
  // Works from the current state alone, so it may run any number of times: a tray that exists is
  // refilled, not built twice.
  const on = building()
  document.body.classList.toggle('building', on)
  if (on) fillTray($('#w6tray') ?? buildTray())
  else $('#w6tray')?.remove()
}

/** Lets the eye find what has just come. */
function pointOut(id: string): void {
  // Walks through all groups, so the mark also leaves the piece that had it before. It finds only
  // groups already in the picture and therefore runs after settled().
  for (const group of $$<SVGGElement>('#bauwsvg .w6deko'))
    group.classList.toggle('w6new', group.dataset.deko === id)
}

/** Puts up one piece from the storage, where the player has brought it or where there is room. */
function setzeNeu(type: string, at?: Point): void {
  const placed = placeNew(type, at)
  // 'none' ends without a word; the other two refusals tell the player why.
  if (placed === 'none') return
  if (placed === 'full') toast(t('w_voll'), 'coin')
  else if (placed === 'no-room') noRoom()
  else {
    sfx('plop')
    settled()
    pointOut(placed.id)
  }
}

function noRoom(): void {
  gardenCue('invalid')
  toast(t('w_keinsicher'), 'help')
}

function fetchHere(id: string): void {
  if (!fetchPiece(id)) {
    noRoom()
    return
  }
  settled()
  pointOut(id)
}

/** The workshop's button; while there is none it leads to the worlds. */
function buildChip(row: HTMLElement): void {
  // Read once when the chip is drawn, so icon and click agree until the next drawing.
  const workshop = isBuilt('werk')
  const label = t('w_baumodus')
  const chip = h(
    'button',
    { type: 'button', id: 'w6editbtn', cls: 'w6chip', title: label, 'aria-label': label },
    ic(workshop ? 'hammer' : 'map'),
  )
  chip.classList.toggle('on', building())
  chip.onclick = () => {
    if (!workshop) return openWorldShop()
    // Nothing can be put up inside
    if (curA() === 'innen') goToArea('hof')
    editAn(!building())
  }
  row.append(chip)
}

export function install(): void {
  chipsDrawn.on(buildChip)
  layerPainted.on(syncTray)
  screenShown.on(syncTray)
  closeOnBack('building', { isOpen: building, close: () => editAn(false) })
}

export function ready(): void {
  bindCarrying({ tapped: openDecorationMenu, placed: settled, refused, brought: setzeNeu })
  // A pointer's click has a `detail` of 1 or more and is left to the `tapped` callback above;
  // otherwise one tap would ask for the menu twice.
  $('#bauwelt')!.addEventListener('click', event => {
    const group = (event.target as Element).closest<SVGGElement>('.w6drag')
    const piece = group && pieceOf(group.dataset.deko!)
    // A finger was answered when it was lifted; this comes from a key
    if (piece && !event.detail) openDecorationMenu(piece)
  })
}
