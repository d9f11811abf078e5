/*
 * Builds the markup skeleton that other shell code looks up by id, such as #ovl and #dlg for the
 * dialog or #nav for the badges. Screens start as empty sections, counters at 0 and both bars
 * hidden; filling and showing them is left to others. It has to run before dialog's install, which
 * hangs its click guard on #ovl and skips that silently when the element is absent.
 */
import '@fontsource/comfortaa/400.css'
import '@fontsource/comfortaa/700.css'
import './style.css'
import './blocks.css'
import { SCREENS, scr } from './ui'

const CHIPS = `
  <button id="chip-coins" class="chip"><span id="ic-coin-slot"></span><b id="coinsval">0</b><i class="plus">+</i></button>
  <button id="chip-stars" class="chip"><span id="ic-star-slot"></span><b id="starsval">0</b></button>
  <button id="chip-marken" class="chip"><span id="ic-marken-slot"></span><b id="markenval">0</b></button>
  <div id="namechip" class="chip">
    <button id="petidentity007"><b id="petnamev">-</b><span id="petlvlv"></span></button>
  </div>`

/** The page: one root with its bars, the seven screens and the layers above them. */
function buildFrame(): void {
  const app = document.createElement('div')
  app.id = 'app'
  // For 'more' this gives the id scr-more, and the class "screen on" if scr is 'more' at this
  // moment.
  app.innerHTML = `
    <header id="topbar" class="hidden">${CHIPS}</header>
    <main id="screens">${SCREENS.map(name => `<section id="scr-${name}" class="screen${name === scr ? ' on' : ''}" tabindex="-1"></section>`).join('')}</main>
    <nav id="nav" class="hidden"></nav>
    <div id="game" tabindex="-1"></div>
    <div id="ovl"><div id="dlg"></div></div>
    <div id="toasts" role="status"></div>
    <p id="aloud" class="unseen" role="status"></p>
    <div id="boarding" class="hidden"></div>
    <div id="evoflash"></div>
    <canvas id="fxcanvas" aria-hidden="true" hidden></canvas>`
  // Attached last, so the page receives the finished tree in one step, ahead of whatever the body
  // already holds.
  document.body.prepend(app)
}

export const install = buildFrame
