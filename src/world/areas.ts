import { sfx } from '../audio/sound'
import { $, $$, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { own } from '../core/numbers'
import { event } from '../core/seams'
import { tx } from '../core/texts'
import { BGS } from '../economy/backgrounds'
import { homeRefresh } from '../shell/home-refresh'
import { keepFocus } from '../shell/keep-focus'
import { scr } from '../shell/ui'
import { S } from '../state/game-state'
import { markDirty } from '../state/save'
import { AREAS, type AreaId } from './model/catalogue'
import { curA, wstate } from './model/world-state'
import { layerPainted } from './scene/layer-painting'
import './areas.css'

const FADE = 380
/** All that is seen of a place, but for those who live there: they come along. */
const COPIED =
  '#bgart, #skytint, #skyfx, #glowfx, #wxclouds, #bauwelt, #wxground, #decor, #garden, #wx, #seasondeco, #poops, #baufront, #fgart'
const COPY = '-v063'

/** More buttons of the row: the gardens of other worlds, building mode. */
export const chipsDrawn = event<(row: HTMLElement) => void>()

/** One button for each part of the place. */
function drawChips(row: HTMLElement): void {
  const shown = curA()
  row.replaceChildren(
    ...AREAS.map(({ id, n, i }) => {
      const chip = h('button', { type: 'button', cls: 'w6chip', 'data-a': id, 'aria-label': tx(n) }, i)
      chip.classList.toggle('on', id === shown)
      chip.setAttribute('aria-pressed', String(id === shown))
      chip.onclick = () => goToArea(id)
      return chip
    }),
  )
  chipsDrawn(row)
}

function malChips(): void {
  const row = $('#areachips')
  if (row) keepFocus(row, () => drawChips(row))
}

/** A copy must not answer to the names of the original, and refers to its own parts. */
export function renameIds(copy: HTMLElement): void {
  const ids = new Set<string>()
  for (const element of copy.querySelectorAll('[id]')) {
    ids.add(element.id)
    element.id += COPY
  }
  for (const element of copy.querySelectorAll('*'))
    for (const attribute of element.attributes)
      if (attribute.value.length < 4096 && attribute.value.includes('#'))
        attribute.value = attribute.value.replace(/#([\w-]+)/g, (whole, id) =>
          ids.has(id) ? whole + COPY : whole,
        )
}

/** Copies the old picture, so that it can fade away over the new one. */
function oldPicture(): HTMLElement | null {
  $('#areaveil063')?.remove()
  const stage = $('#stage')
  if (!stage || wantsLessMotion() || document.hidden || scr !== 'home') return null
  // The weather counts that the old place had
  const veil = h('div', {
    id: 'areaveil063',
    'aria-hidden': 'true',
    'data-weather': stage.dataset.weather ?? '',
  })
  for (const layer of $$(COPIED)) {
    const { display, opacity, background, mixBlendMode, filter } = getComputedStyle(layer)
    if (display === 'none') continue
    const copy = layer.cloneNode(true) as HTMLElement
    copy.removeAttribute('id')
    // What fades or flies there would come back, and stand still
    for (const passing of copy.querySelectorAll('.old-land, .passing')) passing.remove()
    copy.querySelector('.w6scene')?.classList.replace('w6scene', 'w6scene-v063')
    Object.assign(copy.style, { opacity, background, mixBlendMode, filter })
    veil.append(copy)
  }
  renameIds(veil)
  return veil
}

/** So long the old picture waits for the new one. */
const PATIENCE = 500

/** Once the new land is loaded; else the player would look through both pictures into the dark. */
function landIsThere(): Promise<unknown> {
  const pictures = $$<SVGImageElement>(':is(#bgart, #bauwelt, #baufront) image').map(({ href }) => {
    const picture = new Image()
    picture.src = href.baseVal
    return picture.decode()
  })
  return Promise.race([Promise.allSettled(pictures), new Promise(resolve => setTimeout(resolve, PATIENCE))])
}

/** Changes the place; the old picture fades over the new one. */
export async function changePlace(change: () => void): Promise<void> {
  const veil = oldPicture()
  change()
  homeRefresh(true)
  markDirty()
  if (!veil) return
  $('#poops')?.before(veil)
  await landIsThere()
  veil.classList.add('fading')
  const timing = { duration: FADE, easing: 'ease-out' }
  for (const layer of $$('#areaveil063 ~ *')) layer.animate({ opacity: 0, offset: 0 }, timing)
  await veil.animate({ opacity: 0 }, { ...timing, fill: 'forwards' }).finished
  veil.remove()
}

const outdoors: Record<string, 0 | 1> = {}

/** Tells sky and weather whether the scene is under a roof. */
export function placeInside(): void {
  const row = own(BGS, S.bg)
  if (!row) return
  outdoors[S.bg] ??= row.indoor ?? 0
  if (curA() === 'innen') row.indoor = 1
  else if (outdoors[S.bg]) row.indoor = 1
  else delete row.indoor
}

/** Shows another part of the place: yard, garden or house. */
export function goToArea(area: AreaId): void {
  const w = wstate()
  if (!w || w.area === area) return
  changePlace(() => {
    w.area = area
    w.edit = false
    sfx('whoosh')
    placeInside()
  })
}

export function install(): void {
  layerPainted.on(malChips)
}

/** The yard leaves room for the buttons: they must be there before it is laid out. */
export function ready(): void {
  malChips()
}
