import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { $, $$, h } from '../core/dom'
import { event } from '../core/seams'
import { t, tx } from '../core/texts'
import { keepPlace } from './clearances'
import { topbar } from './top-bar'
import { SCREENS, type ScreenName, scr, setScr } from './ui'
import './screens.css'

/** A screen: `open` draws it whenever it is shown, `leave` runs before another one takes its place. */
export interface Screen {
  open(): void
  leave?(): void
  /** The back key leaves it; what it remembers is forgotten. */
  back?(): void
}

const screens: Partial<Record<ScreenName, Screen>> = {}

export function registerScreen(name: ScreenName, screen: Screen): void {
  screens[name] = screen
}

const NAV: [ScreenName, string][] = [
  ['home', 'home'],
  ['games', 'gamepad'],
  ['shop', 'bag'],
  ['family', 'paw'],
  ['friends', 'social-friends'],
  ['more', 'dots'],
]

export function buildNav(): void {
  $('#nav')?.replaceChildren(
    ...NAV.map(([name, icon]) => {
      const button = h(
        'button',
        { type: 'button', id: `nav-${name}`, 'data-scr': name },
        `${ic(icon)}<span>${t(`nav_${name}`)}</span>`,
      )
      button.onclick = () => {
        sfx('click')
        show(name)
      }
      return button
    }),
  )
  markScreen()
}

function markScreen(): void {
  for (const button of $$('#nav button')) {
    const on = button.dataset.scr === scr
    button.classList.toggle('on', on)
    if (on) button.setAttribute('aria-current', 'page')
    else button.removeAttribute('aria-current')
  }
}

const WAITS = { de: 'hier wartet etwas', en: 'something is waiting here' }

export function navDot(name: ScreenName, on: boolean): void {
  const button = $(`#nav-${name}`)
  const dot = button?.querySelector('.dot')
  if (on && !dot) button?.append(h('span', { cls: 'dot', role: 'img', 'aria-label': tx(WAITS) }))
  if (!on) dot?.remove()
}

/** Another screen is about to be shown; a game closes itself here. */
export const screenLeft = event<(next: ScreenName) => void>()

/** A screen was shown, or shown again. */
export const screenShown = event<(name: ScreenName) => void>()

export function show(name: ScreenName): void {
  const goesAlong = scr !== name && $(`#scr-${scr}`)?.contains(document.activeElement)
  if (scr !== name) screens[scr]?.leave?.()
  screenLeft(name)
  keepPlace($(`#scr-${scr}`), $(`#scr-${name}`))
  setScr(name)
  document.body.dataset.screen = name
  for (const screen of SCREENS) $(`#scr-${screen}`)?.classList.toggle('on', screen === name)
  markScreen()
  screens[name]?.open()
  // A button that has gone with its screen can't keep the focus
  if (goesAlong) $(`#scr-${name}`)?.focus({ preventScroll: true })
  screenShown(name)
}

/** Back to the pet, by the back key. */
export function backHome(): void {
  screens[scr]?.back?.()
  show('home')
}

/** Scrolls a tab bar so that its chosen tab stands in the middle, when it was partly hidden. */
export function showTab(bar: HTMLElement): void {
  const tab = bar.querySelector('.tab.on')?.getBoundingClientRect()
  const seen = bar.getBoundingClientRect()
  if (!tab || (tab.left >= seen.left && tab.right <= seen.right)) return
  bar.scrollLeft += tab.left - seen.left - (seen.width - tab.width) / 2
}

/** Fades the edges of tab bars behind which more tabs wait. */
export function tabsHint(root: ParentNode = document): void {
  for (const bar of root.querySelectorAll<HTMLElement>('.tabs')) {
    const overflows = bar.scrollWidth > bar.clientWidth + 2
    bar.classList.toggle('more-l', overflows && bar.scrollLeft > 2)
    bar.classList.toggle('more-r', overflows && bar.scrollWidth - bar.clientWidth - bar.scrollLeft > 2)
    if (bar.dataset.hint051) continue
    bar.dataset.hint051 = '1'
    bar.addEventListener('scroll', () => bar.parentElement && tabsHint(bar.parentElement), { passive: true })
    if (overflows) bar.querySelector('.tab.on')?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  }
}

/** Where the chips of the top bar lead. */
const CHIPS: Record<string, ScreenName> = {
  '#chip-coins': 'shop',
  '#petidentity007': 'family',
}

/** Builds the bars. It runs again after onboarding, an import or a change of language. */
export function buildBars(): void {
  buildNav()
  topbar()
  for (const [chip, name] of Object.entries(CHIPS)) $(chip)!.onclick = () => show(name)
}

export function install(): void {
  addEventListener('resize', () => tabsHint())
}
