/*
 * Builds the markup of a game's page as strings: the bar on top, the area with backdrop, canvas
 * and element root, and the start card that lies in it. What differs between games comes from
 * their entry in GAMES; scores, texts and the pet's name are read at the moment of the call, so
 * markup made earlier doesn't follow later changes. The ids in it are what other code and the page
 * tests take hold of.
 */
import { ic } from '../art/icons/interface'
import { paintedIcon } from '../art/sources'
import { t, tx } from '../core/texts'
import { bestOf } from '../economy/awards/matches'
import { named } from '../shell/unit'
import { gmodeName } from '../state/difficulty'
import { activePet, S } from '../state/game-state'
import { gameBackdropMarkup } from './backdrops'
import { GAMES, type GameId } from './catalogue'
import { gameOrientation } from './orientation'
import { gameChanceText } from './rewards'

const PAUSE = { de: 'Spiel pausieren', en: 'Pause game' }

/** The small picture of a game. */
export const gameIcon = (id: GameId, cls = ''): string =>
  paintedIcon(`game-${id}`, `game-icon ${cls}`) ||
  `<svg class="game-icon ${cls}" viewBox="0 0 24 24" aria-hidden="true">${GAMES[id].icon}</svg>`

export const bestScore = (id: GameId): number => bestOf(S, id)

/**
 * An empty icon adds no picture, as for the pills that hold words alone.
 */
const pill = (icon: string, words: string, cls = '') =>
  `<span class="pill ${cls}">${icon && ic(icon, 'icx')} ${words}</span>`

export const bestPill = (id: GameId): string => pill('trophy', `${t('g_best')}: ${bestScore(id)}`)

/** The bar above the game, and the area with the place, the canvas and the root for elements. */
export function gamePage(id: GameId): string {
  // Canvas and element root are both put into the page for every game; the one that a game doesn't
  // use is hidden, so looking up either id still finds an element.
  const { cat, canvas, dom } = GAMES[id]
  return `<header id="gametop">
      <button type="button" class="chip" id="g-quit" aria-label="${t('g_quit')}">${ic('close')}</button>
      <span class="chip" id="g-score">${named(ic('trophy'), t('g_score'))}<b>0</b></span>
      <span class="chip hidden" id="g-extra"></span>
      <span class="pill" id="g-mode">${t(`games_${cat}`)}</span>
      <button type="button" class="chip" id="g-pause" aria-label="${tx(PAUSE)}">Ⅱ</button>
    </header>
    <main id="gamearea">${gameBackdropMarkup(id)}
      <canvas id="gamecanvas" role="img" aria-label="${t(GAMES[id].n)}"${canvas ? '' : ' class="hidden"'}></canvas>
      <div id="gamedom"${dom ? '' : ' class="hidden"'}></div>
      ${startCard(id)}
    </main>`
}

/** What one should know before the game begins. */
function startCard(id: GameId): string {
  const { n, d, cat, canvas, petBound, energyCost, orientation } = GAMES[id]
  // A game bound to the pet names the energy it costs; any other shows the 75 % with a coin, and
  // further down also gets the note for games without a pet.
  const cost = petBound
    ? `${ic('energy', 'icx')} ${t('game_pet_cost', { n: energyCost })}`
    : `${ic('coin', 'icx')} 75 %`
  const hint = canvas ? `${ic('target', 'icx')} ${t('game_touch')}` : `${ic('paw', 'icx')} ${t('game_tap')}`
  // No line ends between a number and its sign
  const shares = gameChanceText(gmodeName()).replaceAll(' %', '\u00a0%')
  // Just these two games show the shares; for the others the empty string leaves no pill behind.
  const chances = id === 'fruit' || id === 'harvest2' ? pill('', shares) : ''
  return `<section class="gcard" id="g-card">
    <div class="about"><small>${t(`games_${cat}`)}</small>${gameIcon(id)}<h2>${t(n)}</h2>
      <p class="desc">${t(d, { n: activePet()?.name ?? '?' })}</p>
      <span class="pill orientation-pill" data-orientation="${orientation}">${gameOrientation.label(orientation)}</span></div>
    <div class="terms">${chances}${petBound ? '' : pill('', t('g_petless_note'))}
      <p>${hint} · ${cost}</p>${bestPill(id)}
      <button type="button" class="btn mint" id="g-start">${t('g_start')}</button></div>
  </section>`
}
