import { PetArt, painting } from '../art/painted/pictures'
import { $, $$, h } from '../core/dom'
import { own } from '../core/numbers'
import { page } from './pages/more'
import { closePortrait } from './portrait-frame'
import { SCREENS, type ScreenName } from './ui'
import './screen-art.css'

/** The painting behind the heading of a screen. */
const HEADERS: Partial<Record<ScreenName, string>> = {
  games: 'ui-games-pavilion-043',
  friends: 'ui-friends-clearing-043',
  shop: 'game-fangduell-scene',
  more: 'ui-task-journal-042',
}

/** Painted frames around the parts of the interface. */
const FRAMES: Readonly<Record<string, string>> = {
  'ui-panel-dark': '.chip',
  'ui-nav': '#nav',
  'ui-button-primary': '.btn:not(.ghost, .danger, .lilac, .small)',
  'ui-button-secondary': '.btn.ghost',
  'ui-button-danger': '.btn.danger',
  'ui-tile': '.tile',
  'ui-dialog': '#dlg',
  'ui-tooltip': '.toast',
  'ui-panel-light': '.friend-card, #bp-inventory',
}

/** Paintings that the style sheet places, by the name of its variable. */
const PICTURES = [
  'ui-progress-track',
  'ui-progress-fill',
  'ui-shop-shelf',
  'ui-selection-ring',
  'ui-family-tree',
  'ui-portrait-frame',
  'ui-expedition-map',
  'ui-title-emblem',
  'background-meadow',
  'ui-glade-day',
  'ui-glade-night',
  'ui-board',
  'ui-tabs',
]

/** Drawn 8 pixels wide inside the element, which keeps its size. */
function frame(id: string, elements: string): string {
  const asset = PetArt.record(id)
  if (!asset?.cssFile || !asset.nineSlice) return ''
  const [left, top, right, bottom] = asset.nineSlice.sourceInsets
  return `${elements} { border-image: url("${asset.cssFile}") ${top} ${right} ${bottom} ${left} fill / 8px / 0 stretch; }`
}

/** Every painting that the catalogue holds marks the page, so that the style sheet can place it. */
function hangPaintings(): void {
  const root = document.documentElement
  for (const id of PICTURES.filter(PetArt.record)) {
    root.style.setProperty(`--${id}`, painting(id))
    root.classList.add(`has-${id}`)
  }
  const frames = Object.entries(FRAMES).map(([id, elements]) => frame(id, elements))
  document.head.append(h('style', { id: 'selected-art-materials' }, frames.join('\n')))
}

/** Puts the painting behind the heading of a screen; a heading that already has it stays as it is. */
function refresh(name: string): void {
  const art = own<string>(HEADERS, name)
  const heading = $(`#scr-${name} > .page > .h1`)
  if (!art || !heading || !PetArt.record(art) || heading.dataset.artHeader043 === art) return
  if (name === 'more' && page) return
  if (name === 'friends' && !['Freunde', 'Friends'].includes(heading.textContent.trim())) return
  const caption = h('span', { cls: 'art-screen-caption043' })
  caption.append(...heading.childNodes)
  heading.append(caption)
  heading.classList.add('art-screen-header043')
  heading.dataset.artHeader043 = art
  heading.style.backgroundImage = painting(art)
}

function framePortraits(): void {
  for (const rig of $$<SVGGElement>('#scr-family [id^="fam"][id$="-rig"]')) {
    const drawing = rig.ownerSVGElement!
    drawing.parentElement!.classList.add('framed-portrait')
    closePortrait(drawing)
  }
}

export const screenArt = { refresh }

/** Whoever draws the screen anew gets its paintings back before it is seen. */
function whenDrawn(name: ScreenName, hang: () => void): void {
  const screen = $(`#scr-${name}`)
  if (screen) new MutationObserver(hang).observe(screen, { childList: true })
}

export function ready(): void {
  hangPaintings()
  for (const name of SCREENS.filter(screen => HEADERS[screen])) whenDrawn(name, () => refresh(name))
  if (PetArt.record('ui-portrait-frame')) whenDrawn('family', framePortraits)
}
