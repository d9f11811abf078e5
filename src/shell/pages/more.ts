import { ic } from '../../art/icons/interface'
import { AU } from '../../audio/graph'
import { $, $$ } from '../../core/dom'
import { type Op, op } from '../../core/seams'
import { type Language, type Pair, setLanguage, t, tx } from '../../core/texts'
import { type BadgeSource, S } from '../../state/game-state'
import { markDirty, save } from '../../state/save'
import { handleBack } from '../back-key'
import { dialogIsOpen } from '../dialog'
import { MoreBadges } from '../more-badges'
import { releaseFooterHtml } from '../release'
import { registerScreen } from '../screens'
import { UI } from '../ui'
import { profilesRow } from './profile-picker'
import './more.css'

/** Draws a page into its element, beginning with the way back. */
type DrawPage = Op<(element: HTMLElement) => void>

/** The menu and its pages; a room adds a page by giving it a drawer. */
export interface MoreScreen {
  /** The page that is shown; none for the menu. It stays when the player looks elsewhere. */
  page: string | null
  screen: Op<() => void>
  back(): string
  bindBack(element: HTMLElement): void
  setLang(language: Language): void
  [drawer: `pg_${string}`]: DrawPage | undefined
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
  { page: 'album', icon: 'book', name: 'more_album', badge: 'album' },
  { page: 'milestones', icon: 'trophy', name: 'more_milestones', badge: 'milestone' },
  { page: 'memorial', icon: 'grave', name: 'more_memorial' },
  { page: 'ach', icon: 'trophy', name: 'more_ach', badge: 'achievement' },
  { page: 'stats', icon: 'chart', name: 'more_stats' },
  { page: 'help', icon: 'help', name: 'more_help' },
  { page: 'settings', icon: 'gear', name: 'more_settings' },
  { page: 'about', icon: 'lang', name: 'more_about' },
]

const BACK = { de: 'Zurück', en: 'Back' }

const row = ({ page, icon, name, badge }: Row) =>
  `<button type="button" class="rowbtn" data-p="${page}"${badge ? ` data-badge-source="${badge}"` : ''}>${ic(icon)}<span>${typeof name === 'string' ? t(name) : tx(name)}</span><i class="arr" aria-hidden="true">›</i></button>`

function drawMenu(root: HTMLElement): void {
  const rows = ROWS.filter(({ page }) => More[`pg_${page}`])
  root.innerHTML = `<h1 class="h1">${t('nav_more')}</h1>${rows.map(row).join('')}${releaseFooterHtml()}`
  root.querySelector('.h1')!.after(profilesRow())
  for (const button of $$('#scr-more [data-p]')) {
    button.onclick = () => {
      AU.sfx('click')
      More.page = button.dataset.p!
      More.screen()
    }
  }
}

let shown: string | null = null

/** Who walks by keyboard goes on where the change happened: at the same control, the way back, or the row just left. */
function keepFocus(root: HTMLElement, before: Element): void {
  const same = shown === More.page && before.id ? root.querySelector<HTMLElement>(`#${before.id}`) : null
  const row = root.querySelector<HTMLElement>(`[data-p="${shown}"]`)
  const next = same ?? root.querySelector<HTMLElement>('#mback') ?? row
  next?.focus({ preventScroll: true })
}

export const More: MoreScreen = {
  page: null,

  screen: op(() => {
    const element = $('#scr-more')
    if (!element) return
    const draw = More.page && More[`pg_${More.page}`]
    const focused = element.contains(document.activeElement) && document.activeElement
    element.innerHTML = `<div class="page ${draw ? 'more-page' : 'more-menu'}"></div>`
    const root = element.firstElementChild as HTMLElement
    if (draw) draw(root)
    else drawMenu(root)
    if (focused) keepFocus(root, focused)
    if (shown !== More.page) element.scrollTop = 0
    shown = More.page
    MoreBadges.sync()
  }),

  back: () => `<button type="button" id="mback" class="back-row">‹ <b>${tx(BACK)}</b></button>`,

  bindBack(element) {
    element.querySelector<HTMLElement>('#mback')!.onclick = () => {
      AU.sfx('click')
      More.page = null
      More.screen()
    }
  },

  setLang(language) {
    S.lang = language
    setLanguage(language)
    markDirty()
    save()
    AU.sfx('pop')
    UI.buildNav()
    UI.topbar()
    More.screen()
  },
}

export function install(): void {
  registerScreen('more', { open: () => More.screen() })
  handleBack.layer(inner => () => {
    if (UI.scr === 'more' && !dialogIsOpen()) More.page = null
    return inner()
  })
}
