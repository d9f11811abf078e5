/*
 * Puts buttons that lead into the guide beside what they explain: the family and games screens, a
 * game's start, the garden, the help page and the More menu. `install` listens for these being
 * drawn, while the published `decorate` goes over screens, garden and game that are there already.
 * Both ways can meet the same element, so the functions behind them look for an earlier button
 * before they add one.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { familyDrawn } from '../care/family'
import { $, esc, h } from '../core/dom'
import { LANG, type Pair, tx } from '../core/texts'
import { gameOpened } from '../games/games'
import { hallDrawn } from '../games/hall'
import { cur, type GameRun } from '../games/run'
import { meadowDrawn } from '../garden/meadow'
import { wayRow } from '../shell/pages/card-places'
import { addMenuRow } from '../shell/pages/more'
import { gameHelp } from './game-guides'
import { open, SUBTITLE, TITLE } from './guide'
import { readable } from './guide-entry'
import { GARDEN } from './guide-texts/places'
import { freeSpot } from './help-spot'
import { helpDrawn } from './more-pages'
import './help-buttons.css'

const HOW = { de: 'Wie geht das?', en: 'How does this work?' }
const RULES = { de: 'Spielregeln', en: 'Game rules' }

/** A way into the guide, to what stands beside it. */
function helpButton(label: Pair, target: string, cls = 'btn ghost guide004-context'): HTMLElement {
  const button = h('button', { type: 'button', cls }, `${ic('help', 'icx')}<span>${esc(tx(label))}</span>`)
  button.onclick = () => {
    sfx('click')
    open(target)
  }
  return button
}

/** A screen gets its button right below its heading. */
function explainScreen(page: Element, target: 'family' | 'games'): void {
  // The mark set on the button below is what is found here when the same page comes by again.
  if (page.querySelector(`[data-guide-${target}]`)) return
  const button = helpButton(HOW, target)
  button.setAttribute(`data-guide-${target}`, '1')
  const heading = page.querySelector('.h1')
  if (heading) heading.after(button)
  else page.prepend(button)
}

function explainGame({ id }: GameRun): void {
  // Does nothing without a start button, for a game without help, or when the rules button is
  // there already.
  const start = $('#g-start')
  if (!start || !gameHelp[id] || $('[data-guide-game-intro]')) return
  const row = h('div', { cls: 'guide004-intro-controls' })
  const rules = helpButton(RULES, `game-${id}`, 'btn ghost')
  rules.dataset.guideGameIntro = id
  // Must be asked before the start button is moved: taking an element out of the page costs it the
  // focus.
  const hadFocus = document.activeElement === start
  // The row first takes the start button's place, then takes the button in. The other way round,
  // the place would be lost.
  start.replaceWith(row)
  row.append(start, rules)
  if (hadFocus) start.focus({ preventScroll: true })
}

const gardenButton = () => $('#garden > .guide004-garden')

function putGardenButton(): void {
  const [button, layer] = [gardenButton(), $('#garden')]
  // Stays undefined or null while the button or the garden is missing or no spot is found; the
  // button then keeps its position.
  const spot = button && layer && freeSpot(button, layer)
  if (!spot) return
  button.style.left = `${spot.left}px`
  button.style.top = `${spot.top}px`
}

function explainGarden(layer: HTMLElement): void {
  // A button in another language is replaced. Without a button the comparison is with undefined,
  // so one is made as well.
  if (gardenButton()?.lang !== LANG) {
    gardenButton()?.remove()
    const name = `${tx(HOW)} – ${readable(GARDEN)[0]}`
    const button = h(
      'button',
      { type: 'button', cls: 'guide004-garden', lang: LANG, 'aria-label': name },
      '?',
    )
    button.dataset.guideGarden = '1'
    button.onclick = event => {
      // Keeps the tap from also reaching the garden layer around the button.
      event.stopPropagation()
      sfx('click')
      open('garden')
    }
    layer.append(button)
    // The call below places the button at once; this one measures again before the next painting,
    // after the rest of the running code has changed the page.
    requestAnimationFrame(putGardenButton)
  }
  putGardenButton()
}

/** Puts a button wherever one is missing on what is shown already. */
function decorate(): void {
  for (const target of ['family', 'games'] as const) {
    const page = $(`#scr-${target} > .page`)
    if (page) explainScreen(page, target)
  }
  const garden = $('#garden')
  // An empty layer has not been drawn yet; `meadowDrawn` brings the button later.
  if (garden?.firstChild) explainGarden(garden)
  if (cur) explainGame(cur)
}

export const published = { ZibboGuide004: { decorate } }

const menuRow = wayRow({
  id: 'guide004-open',
  place: 'guide',
  icon: 'book',
  name: TITLE,
  hint: SUBTITLE,
  open: () => open('start'),
})

export function install(): void {
  addMenuRow('guide', {
    html: menuRow.html,
    bind(root) {
      // The row's own binding is kept; the class and mark are only added to it.
      menuRow.bind?.(root)
      const row = root.querySelector<HTMLElement>('#guide004-open')!
      row.classList.add('guide004-open-row')
      row.dataset.guideMain = '1'
    },
  })
  helpDrawn.on(page => {
    const button = helpButton(TITLE, 'start')
    button.dataset.guideHelp = '1'
    page.append(button)
  })
  familyDrawn.on(page => explainScreen(page, 'family'))
  // The event hands over an element within the screen, so its parent is the page that gets the
  // button.
  hallDrawn.on(above => explainScreen(above.parentElement!, 'games'))
  gameOpened.on(explainGame)
  meadowDrawn.on((layer, view) => {
    if (view) explainGarden(layer)
  })
  // The garden button has fixed pixel positions and must be placed anew; waiting for a frame joins
  // it with the new layout.
  addEventListener('resize', () => requestAnimationFrame(putGardenButton))
}
