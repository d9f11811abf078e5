/*
 * Fills the home screen's element with fresh markup: a stage holding one empty div per layer id,
 * then the stats, corner buttons, chips, dock and two hidden boxes. Without that element nothing
 * is built, and whatever it held before is replaced.
 */
import { $ } from '../../core/dom'
import './home.css'

const LAYERS = [
  'land',
  'skyfx',
  'glowfx',
  'bauwelt',
  'decor',
  'garden',
  'visitorwrap',
  'poops',
  'shadowette',
  'petwrap',
  'bubble',
  'homefx',
  'fgart',
]

/** The home screen's place on the page: the scene with its layers from back to front, and what lies around it. */
export function buildHome(): void {
  const screen = $('#scr-home')
  if (!screen) return
  screen.innerHTML = `
    <div id="stage">${LAYERS.map(id => `<div id="${id}"></div>`).join('')}</div>
    <div id="stats"></div>
    <div id="corner">
      <button type="button" id="photobtn" class="round hidden"></button>
      <button type="button" id="expbtn" class="round hidden"></button>
      <button type="button" id="nestbtn" class="round hidden"><span id="ic-nest-slot"></span></button>
    </div>
    <div id="areachips"></div>
    <div id="dock"></div>
    <div id="carecall" class="hidden"></div>
    <div id="grimbox" class="hidden"></div>`
  // These two lookups rely on 'land' and 'skyfx' being in LAYERS, so they must run after the
  // markup is set.
  $('#land')!.innerHTML = '<div id="bgart"></div><div id="skytint"></div>'
  $('#skyfx')!.innerHTML = '<div id="stars" class="stars"></div><div id="skybody" class="skybody"></div>'
}
