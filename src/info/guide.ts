/*
 * Shows the game's guide as a modal dialog that is built on the first opening and then stays in
 * the page. Each opening empties the search field, redraws the texts in the language of the
 * moment, and then goes to the wanted chapter, or to the top and the search field. Typing and the
 * published `search` both run through `filter`, which also writes the number of hits. Pictures are
 * drawn only when their places come near the visible part of the list. What had the focus is
 * remembered on opening and gets it back on closing.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { $, h } from '../core/dom'
import { type Pair, tx } from '../core/texts'
import { closeOnBack } from '../shell/back-key'
import { failureShows } from '../state/playing'
import { gameHelp } from './game-guides'
import { chapters } from './guide-chapters'
import { drawPicture, gameGroups, guideList } from './guide-list'
import { firstGame, readGuide, searchGuide } from './guide-search'
import './guide.css'

export const TITLE = { de: 'Spielanleitung', en: 'Game guide' }
export const SUBTITLE = {
  de: 'Alles Wichtige direkt im Spiel',
  en: 'Everything important, right inside the game',
}

const TEXTS = {
  search: { de: 'Thema, Spiel oder Steuerung suchen …', en: 'Search a topic, game or control …' },
  close: { de: 'Schließen', en: 'Close' },
  empty: { de: 'Dazu wurde kein Kapitel gefunden.', en: 'No matching chapter was found.' },
  one: { de: '1 Kapitel gefunden', en: '1 chapter found' },
  many: { de: 'Kapitel gefunden', en: 'chapters found' },
} satisfies Record<string, Pair>

/**
 * Milliseconds. The scroll in `open` waits on a timer without delay, so it runs before the focus
 * moves.
 */
const FOCUS_AFTER = 50

/** What had the focus before the guide was opened. */
let returnFocus: HTMLElement | null = null

/**
 * Null until the first opening; `isOpen` then answers false instead of failing.
 */
const guide = () => $('#guide004')
const isOpen = () => guide()?.classList.contains('on') ?? false
/**
 * This and `query` may be used only once `build` has run, which is why `search` asks for the guide
 * first.
 */
const list = () => $('#guide004-list')!
const query = () => $<HTMLInputElement>('#guide004-query')!

/** Draws what comes into sight. */
let onSight: IntersectionObserver | null = null

function build(): HTMLElement {
  const root = h(
    'div',
    {
      id: 'guide004',
      role: 'dialog',
      'aria-modal': 'true',
      'aria-labelledby': 'guide004-heading',
      tabindex: -1,
    },
    `<div class="top"><button type="button" id="guide004-close" class="chip">${ic('close')}</button>
      <div><h1 id="guide004-heading"></h1><p id="guide004-subtitle"></p></div></div>
    <div class="search"><label for="guide004-query"></label>
      <input type="search" id="guide004-query" autocomplete="off" enterkeyhint="search"></div>
    <p id="guide004-status" role="status" aria-live="polite"></p>
    <div id="guide004-list" tabindex="-1"></div>`,
  )
  document.body.append(root)
  $('#guide004-close')!.onclick = () => {
    sfx('click')
    close()
  }
  // Goes to the top first, so that the list stands at its start when no game fits the words; a
  // game that fits is then scrolled to.
  query().oninput = () => {
    filter()
    list().scrollTo({ top: 0, behavior: 'instant' })
    firstGame(query().value)?.scrollIntoView({ block: 'start', behavior: 'instant' })
  }
  // The key stops here, so listeners further out in the page don't act on the same Escape.
  root.addEventListener('keydown', event => {
    if (event.key !== 'Escape') return
    event.preventDefault()
    event.stopPropagation()
    close()
  })
  const draw = (entries: IntersectionObserverEntry[]) => {
    for (const { isIntersecting, target } of entries) {
      if (!isIntersecting) continue
      // Each place is drawn once: it leaves the observer before its picture is made.
      onSight!.unobserve(target)
      drawPicture(target as HTMLElement)
    }
  }
  // A place counts as in sight up to 200 pixels beyond the list's edge, so a picture 150 pixels
  // below is drawn before it is scrolled to.
  onSight = new IntersectionObserver(draw, { root: list(), rootMargin: '200px' })
  return root
}

function filter(): string[] {
  const found = searchGuide(query().value)
  const { one, many, empty } = TEXTS
  // One hit has its own words, three give the number and `many`, none gives `empty`. The status
  // line is a live region, so the result is also read aloud.
  const words = found.length === 1 ? tx(one) : found.length ? `${found.length} ${tx(many)}` : tx(empty)
  $('#guide004-status')!.textContent = words
  return found
}

function render(): void {
  $('#guide004-heading')!.textContent = tx(TITLE)
  $('#guide004-subtitle')!.textContent = tx(SUBTITLE)
  $('#guide004-close')!.setAttribute('aria-label', tx(TEXTS.close))
  $('#guide004 label')!.textContent = tx(TEXTS.search)
  query().placeholder = tx(TEXTS.search)
  list().innerHTML = guideList()
  // The new markup has replaced the places observed before, so the observer lets go of them and
  // starts over with the new ones.
  onSight!.disconnect()
  for (const place of list().querySelectorAll('[data-picture]')) onSight!.observe(place)
  readGuide(list())
  filter()
}

/** Opens the guide at a chapter, or at a game by `game-` and its id. */
export function open(target = ''): true {
  const root = guide() ?? build()
  // Only when closed: a jump to another chapter from within the guide would otherwise remember an
  // element of the guide itself.
  if (!isOpen()) returnFocus = document.activeElement as HTMLElement | null
  query().value = ''
  render()
  root.classList.add('on')
  document.body.classList.add('guide004-open')
  // A target `start` looks for `#guide004-start`. An empty or unknown target finds nothing and
  // leads to the top of the list.
  const found = target ? $<HTMLDetailsElement>(`#guide004-${CSS.escape(target)}`) : null
  if (found) {
    // A chapter inside a closed `details` would stay hidden, so the one around it is opened too.
    for (const around of [found, found.parentElement?.closest('details')]) if (around) around.open = true
    // The answer is there at once, however long the way to it
    setTimeout(() => found.scrollIntoView({ block: 'start', behavior: 'instant' }))
  } else list().scrollTop = 0
  // The focus must not scroll, or it would undo the position that was just reached.
  setTimeout(
    () => (found?.querySelector<HTMLElement>('summary') ?? query()).focus({ preventScroll: true }),
    FOCUS_AFTER,
  )
  return true
}

/** True when it was open. */
export function close(): boolean {
  if (!isOpen()) return false
  guide()!.classList.remove('on')
  document.body.classList.remove('guide004-open')
  // Kept in a local, as the field is cleared at once but the timer runs later. An element that has
  // left the page meanwhile is passed over.
  const before = returnFocus
  returnFocus = null
  if (before?.isConnected) setTimeout(() => before.focus({ preventScroll: true }))
  return true
}

/** Puts a text into the search field; answers the ids of the chapters that it leaves. */
function search(text = ''): string[] {
  if (!guide()) return []
  query().value = text
  return filter()
}

export const published = {
  ZibboGuide004: {
    version: 3,
    open,
    close,
    search,
    chapters: () => chapters().map(({ id }) => id),
    gameCount: () => gameGroups().flatMap(({ games }) => games).length,
    // Counts a game only with exactly four parts in both languages; four German and three English
    // ones leave it out.
    explainedGames: () =>
      Object.entries(gameHelp).flatMap(([id, { de, en }]) =>
        de.length === 4 && en.length === 4 ? [id] : [],
      ),
    // A getter, as a plain property would keep the null from when the module was loaded.
    get _returnFocus() {
      return returnFocus
    },
  },
}

export function install(): void {
  closeOnBack('guide', { isOpen, close })
  failureShows.on(() => void close())
}
