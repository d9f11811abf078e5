import { ic } from '../../art/icons/interface'
import { sfx } from '../../audio/graph'
import { $, $$, h } from '../../core/dom'
import { own } from '../../core/numbers'
import { type Language, type Pair, setLanguage, t, tx } from '../../core/texts'
import { type BadgeSource, S } from '../../state/game-state'
import { markDirty, save } from '../../state/save'
import { keepFocus } from '../keep-focus'
import { syncBadges } from '../more-badges'
import { releaseFooterHtml } from '../release'
import { buildBars, registerScreen } from '../screens'
import { profilesRow } from './profile-picker'
import './more.css'

/** Draws a page into its element, below the way back. */
type DrawPage = (element: HTMLElement) => void

export const pages: Record<string, DrawPage> = {}
const icons: Record<string, () => string> = {}

/** Adds a page; its row in the menu appears with it, under an icon of its own if it changes. */
export function addPage(name: string, draw: DrawPage, icon?: () => string): void {
  pages[name] = draw
  if (icon) icons[name] = icon
}

interface Row {
  page: string
  icon: string
  /** A key of the text table, or the words. */
  name: string | Pair
  badge?: BadgeSource
}

const ROWS: readonly Row[] = [
  { page: 'diary', icon: 'book', name: { de: 'Tagebuch', en: 'Diary' } },
  { page: 'quests', icon: 'trophy', name: { de: 'Wochen-Aufgaben', en: 'Weekly quests' }, badge: 'weekly' },
  { page: 'feste', icon: 'party', name: { de: 'Feste', en: 'Festivals' }, badge: 'festival' },
  { page: 'album', icon: 'book', name: 'more_album', badge: 'album' },
  { page: 'milestones', icon: 'trophy', name: 'more_milestones', badge: 'milestone' },
  { page: 'memorial', icon: 'grave', name: 'more_memorial' },
  { page: 'ach', icon: 'trophy', name: 'more_ach', badge: 'achievement' },
  { page: 'stats', icon: 'chart', name: 'more_stats' },
  { page: 'help', icon: 'help', name: 'more_help' },
  { page: 'settings', icon: 'gear', name: 'more_settings' },
  { page: 'about', icon: 'lang', name: 'more_about' },
]

/** A row that opens something else than a page. */
interface Way {
  id: string
  icon: string
  name: Pair
  open(): void
}

const ways: Way[] = []

/** Adds a row at the top of the menu. */
export function addMenuRow(way: Way): void {
  ways.push(way)
}

const BACK = { de: 'Zurück', en: 'Back' }

const row = ({ page, icon, name, badge }: Row) =>
  `<button type="button" class="rowbtn" data-p="${page}"${badge ? ` data-badge-source="${badge}"` : ''}>${ic(icons[page]?.() ?? icon)}<span>${typeof name === 'string' ? t(name) : tx(name)}</span><i class="arr" aria-hidden="true">›</i></button>`

function wayRow({ id, icon, name, open }: Way): HTMLElement {
  const inside = `${ic(icon)}<span>${tx(name)}</span><i class="arr" aria-hidden="true">›</i>`
  const button = h('button', { type: 'button', id, cls: 'rowbtn' }, inside)
  button.onclick = () => {
    sfx('click')
    open()
  }
  return button
}

function drawMenu(root: HTMLElement): void {
  const rows = ROWS.filter(({ page }) => own(pages, page))
  root.innerHTML = `<h1 class="h1">${t('nav_more')}</h1>${rows.map(row).join('')}${releaseFooterHtml()}`
  root.querySelector('.h1')!.after(...ways.map(wayRow), profilesRow())
  for (const button of $$('#scr-more [data-p]')) {
    button.onclick = () => {
      sfx('click')
      openPage(button.dataset.p!)
    }
  }
}

/** The page that is shown; none for the menu. It stays when the player looks elsewhere. */
export let page: string | null = null
let shown: string | null = null

export function setPage(name: string | null): void {
  page = name
}

export function openPage(name: string | null): void {
  setPage(name)
  drawMore()
}

/** Draws the menu, or the page that is open in it. */
export function drawMore(): void {
  const element = $('#scr-more')
  if (!element) return
  const draw = own(pages, page) ?? drawMenu
  const fill = () => {
    element.innerHTML = `<div class="page ${draw === drawMenu ? 'more-menu' : 'more-page'}"></div>`
    draw(element.firstElementChild as HTMLElement)
  }
  keepFocus(element, fill, '#mback', `[data-p="${shown}"]`)
  if (shown !== page) element.scrollTop = 0
  shown = page
  syncBadges()
}

/** The way back to the menu, with which every page begins. */
export const backRow = () => `<button type="button" id="mback" class="back-row">‹ <b>${tx(BACK)}</b></button>`

export function bindBack(element: HTMLElement): void {
  element.querySelector<HTMLElement>('#mback')!.onclick = () => {
    sfx('click')
    openPage(null)
  }
}

export function setLang(language: Language): void {
  S.lang = language
  setLanguage(language)
  markDirty()
  save()
  sfx('pop')
  buildBars()
  drawMore()
}

export function install(): void {
  registerScreen('more', { open: drawMore, back: () => setPage(null) })
}
