import { ic } from '../art/icons/interface'
import { AU } from '../audio/graph'
import { $, $$, h } from '../core/dom'
import { type Op, op } from '../core/seams'
import { t } from '../core/texts'
import { SCREENS, type ScreenName, UI } from './ui'
import './screens.css'

declare module './ui' {
  interface Interface {
    init: Op<() => void>
    buildNav: Op<() => void>
    navDot: (name: ScreenName, on: boolean) => void
    show: Op<(name: ScreenName) => void>
    tabInView061: (bar: HTMLElement) => void
  }
}

/** A screen: `open` draws it whenever it is shown, `leave` runs before another one takes its place. */
export interface Screen {
  open(): void
  leave?(): void
}

const screens: Partial<Record<ScreenName, Screen>> = {}

export function registerScreen(name: ScreenName, screen: Screen): void {
  screens[name] = screen
}

export const screenIsThere = (name: ScreenName) => Boolean(screens[name])

const NAV: [ScreenName, string][] = [
  ['home', 'home'],
  ['games', 'gamepad'],
  ['shop', 'bag'],
  ['family', 'paw'],
  ['friends', 'social-friends'],
  ['more', 'dots'],
]

const buildNav = op(() => {
  $('#nav')?.replaceChildren(
    ...NAV.map(([name, icon]) => {
      const button = h(
        'button',
        { type: 'button', id: `nav-${name}`, 'data-scr': name },
        `${ic(icon)}<span>${t(`nav_${name}`)}</span>`,
      )
      button.classList.toggle('on', name === UI.scr)
      button.onclick = () => {
        AU.sfx('click')
        UI.show(name)
      }
      return button
    }),
  )
})

function navDot(name: ScreenName, on: boolean): void {
  const button = $(`#nav-${name}`)
  const dot = button?.querySelector('.dot')
  if (on && !dot) button?.append(h('span', { cls: 'dot' }))
  if (!on) dot?.remove()
}

/** Runs before every change of the screen; a game closes itself here. */
export const beforeShow = op((_next: ScreenName) => {})

const show = op((name: ScreenName) => {
  if (UI.scr !== name) screens[UI.scr]?.leave?.()
  beforeShow(name)
  UI.scr = name
  for (const screen of SCREENS) $(`#scr-${screen}`)?.classList.toggle('on', screen === name)
  for (const button of $$('#nav button')) button.classList.toggle('on', button.dataset.scr === name)
  screens[name]?.open()
})

/** Scrolls a tab bar so that its chosen tab stands in the middle, when it was partly hidden. */
function tabInView061(bar: HTMLElement): void {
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
  '#chip-stars': 'shop',
  '#petidentity007': 'family',
}

/** Builds the bars. It runs again after onboarding, an import or a change of language. */
const init = op(() => {
  buildNav()
  UI.topbar()
  for (const [chip, name] of Object.entries(CHIPS)) $(chip)!.onclick = () => UI.show(name)
})

export function install(): void {
  Object.assign(UI, { init, buildNav, navDot, show, tabInView061 })
  addEventListener('resize', () => tabsHint())
}
