import { ic } from '../../art/icons/interface'
import { sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { own } from '../../core/numbers'
import { type Language, type Pair, setLanguage, t, tx } from '../../core/texts'
import { type BadgeSource, S } from '../../state/game-state'
import { markDirty, save } from '../../state/save'
import { keepFocus } from '../keep-focus'
import { syncBadges } from '../more-badges'
import { releaseFooterHtml } from '../release'
import { buildBars, registerScreen } from '../screens'
import { cardPlaces, type PageCard, rowPicture } from './card-places'
import './more.css'

/** Draws a page into its element, below the way back. */
type DrawPage = (element: HTMLElement) => void

export const pages: Record<string, DrawPage> = {}

/** Where a row of the menu stands, from top to bottom. */
const PLACES = [
  'notes',
  'profiles',
  'update',
  'tasks',
  'diary',
  'quests',
  'feste',
  'album',
  'milestones',
  'memorial',
  'ach',
  'stats',
  'guide',
  'help',
  'settings',
  'about',
] as const

type MenuPlace = (typeof PLACES)[number]

const menu = cardPlaces(PLACES)

/** Adds a row to the menu. */
export const addMenuRow = menu.add

interface Row {
  icon: string
  /** A key of the text table, or the words. */
  name: string | Pair
  badge?: BadgeSource
}

/** The pages that have a row. */
const ROWS: Partial<Record<MenuPlace, Row>> = {
  diary: { icon: 'book', name: { de: 'Tagebuch', en: 'Diary' } },
  quests: { icon: 'trophy', name: { de: 'Wochen-Aufgaben', en: 'Weekly quests' }, badge: 'weekly' },
  feste: { icon: 'party', name: { de: 'Feste', en: 'Festivals' }, badge: 'festival' },
  album: { icon: 'book', name: 'more_album', badge: 'album' },
  milestones: { icon: 'trophy', name: 'more_milestones', badge: 'milestone' },
  memorial: { icon: 'grave', name: 'more_memorial' },
  ach: { icon: 'trophy', name: 'more_ach', badge: 'achievement' },
  stats: { icon: 'chart', name: 'more_stats' },
  help: { icon: 'help', name: 'more_help' },
  settings: { icon: 'gear', name: 'more_settings' },
  about: { icon: 'lang', name: 'more_about' },
}

const pageRow = (page: string, { icon, name, badge }: Row, ownIcon?: () => string): PageCard => ({
  html: () =>
    `<button type="button" class="rowbtn" data-p="${page}"${badge ? ` data-badge-source="${badge}"` : ''}>${rowPicture(page, icon)}${ownIcon ? ic(ownIcon(), 'row-sign') : ''}<span>${typeof name === 'string' ? t(name) : tx(name)}</span><i class="arr" aria-hidden="true">›</i></button>`,
  bind(root) {
    root.querySelector<HTMLElement>(`[data-p="${page}"]`)!.onclick = () => {
      sfx('click')
      openPage(page)
    }
  },
})

/** Adds a page; its row in the menu appears with it, under an icon of its own if it changes. */
export function addPage(name: string, draw: DrawPage, icon?: () => string): void {
  pages[name] = draw
  const row = own<Row>(ROWS, name)
  if (row) addMenuRow(name as MenuPlace, pageRow(name, row, icon))
}

const BACK = { de: 'Zurück', en: 'Back' }

function drawMenu(root: HTMLElement): void {
  root.innerHTML = `<h1 class="h1">${t('nav_more')}</h1>${menu.html()}${releaseFooterHtml()}`
  menu.bind(root)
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
