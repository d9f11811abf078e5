/*
 * Draws the hall, where a game is picked from tabs by category, and sends the choice on to be
 * opened. The chosen tab is shared state: the tab marks and the grid are both drawn from it, so it
 * has to be set before either. Each drawing builds its markup anew, hooks up the new buttons and
 * then fires an event through which others add tiles. When a game closes, the hall is drawn again,
 * which also brings its best scores up to date.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { $, $$ } from '../core/dom'
import { event, op } from '../core/seams'
import { t } from '../core/texts'
import { dialogIsOpen } from '../shell/dialog'
import { pictureTab, postcard } from '../shell/postcard'
import { registerScreen, showTab, tabsHint } from '../shell/screens'
import { named } from '../shell/unit'
import { S } from '../state/game-state'
import { type Category, GAME_IDS, GAMES, type GameId } from './catalogue'
import { bestScore, gameIcon } from './game-page'
import { gameClosed, launchGame, openGame, whenIdle } from './games'
import { GAMEIMPL } from './run'
import './hall.css'

const TABS: Category[] = ['solo', 'vs', 'koop']

const DIFFICULTY = { easy: 'mode_easy', standard: 'mode_std', hard: 'mode_hard' }

/**
 * Outlives each redraw, so whoever comes back from a game finds the same tab.
 */
export let curTab: Category = 'solo'

/** A tile was pressed. Where players meet, one can choose against whom to play. */
export const chooseGame = op((id: GameId): boolean =>
  GAMES[id].cat === 'vs' ? launchGame(id, 'ai') : openGame(id),
)

/** The hall is drawn; further tiles go above the tabs. */
export const hallDrawn = event<(above: HTMLElement) => void>()
/** The games of a tab are drawn; further tiles go behind them. */
export const tabDrawn = event<(tiles: HTMLElement, tab: Category) => void>()

/** A game's icon in the place where it is played. */
export const gamePostcard = (id: GameId, words: string): string => postcard(gameIcon(id), words, `hall-${id}`)

const tile = (id: GameId) =>
  `<button type="button" class="tile postcard" data-game="${id}">${gamePostcard(
    id,
    `<b>${t(GAMES[id].n)}</b><small>${named(ic('trophy', 'icx'), t('g_best'))} ${bestScore(id)}</small>`,
  )}</button>`

export function drawGrid(): void {
  const tiles = $('#gamesgrid')
  if (!tiles) return
  // A game without an entry in GAMEIMPL gets no tile, even if the catalogue lists it.
  tiles.innerHTML = GAME_IDS.filter(id => GAMES[id].cat === curTab && GAMEIMPL[id])
    .map(tile)
    .join('')
  // Runs before tabDrawn, so tiles that its listeners add must bring their own click handlers.
  for (const button of tiles.querySelectorAll<HTMLElement>('[data-game]')) {
    button.onclick = () => {
      sfx('pop')
      chooseGame(button.dataset.game as GameId)
    }
  }
  tabDrawn(tiles, curTab)
}

function markTab(): void {
  for (const tab of $$('#gamestabs .tab')) {
    tab.classList.toggle('on', tab.dataset.tab === curTab)
    tab.setAttribute('aria-pressed', String(tab.dataset.tab === curTab))
  }
}

/**
 * Needs a drawn hall, as the tab bar is taken for granted at the end.
 */
export function chooseTab(tab: Category): void {
  curTab = tab
  markTab()
  drawGrid()
  showTab($('#gamestabs')!)
}

export function drawHall(): void {
  const root = $('#scr-games')
  if (!root) return
  const tabs = TABS.map(tab => pictureTab(tab, t(`games_${tab}`)))
  root.innerHTML = `<div class="page"><h1 class="h1">${t('games_title')}<small>${t('games_sub')} · ${t(DIFFICULTY[S.mode])}</small></h1>
    <div class="tiles" id="gamestop"></div><div class="tabs" id="gamestabs">${tabs.join('')}</div>
    <div class="tiles" id="gamesgrid"></div></div>`
  for (const tab of $$('#gamestabs .tab')) {
    tab.onclick = () => {
      sfx('click')
      chooseTab(tab.dataset.tab as Category)
    }
  }
  hallDrawn($('#gamestop')!)
  markTab()
  drawGrid()
  tabsHint(root)
}

export function install(): void {
  registerScreen('games', { open: drawHall })
  // Redrawing replaces the button that was pressed, so the focus is set on its successor, found by
  // the game's id. If that game belongs to another tab than the current one, nothing matches and
  // the focus stays as it is.
  gameClosed.on(({ id }) =>
    whenIdle(() => {
      drawHall()
      // Who came by keys goes on where the game was chosen
      if (!dialogIsOpen()) $(`#gamesgrid [data-game=${id}]`)?.focus({ preventScroll: true })
    }),
  )
}
