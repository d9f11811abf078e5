import { nestChanged } from '../care/hatching'
import { lookAnew } from '../care/home/close-up'
import { currentArea, moveDroppings, sceneMatrix } from '../care/home/droppings'
import { cancelPetGestures } from '../care/home/gestures'
import { paintScene } from '../care/home/home'
import { mixc } from '../core/colour'
import { $ } from '../core/dom'
import { own } from '../core/numbers'
import { LANG } from '../core/texts'
import { BGS } from '../economy/backgrounds'
import { ITEMS } from '../economy/items'
import { atRest, homeRefresh } from '../shell/home-refresh'
import { applyPalette } from '../shell/palette'
import { scr } from '../shell/ui'
import { applySky, skyPainted } from '../sky/sky'
import { snowLies } from '../sky/snow-cover'
import { S } from '../state/game-state'
import { placeInside } from './areas'
import { measureStage, sceneToPage } from './measures'
import { WELTEN, WORDER } from './model/catalogue'
import { GEO, layerPlace } from './model/geometry'
import { curA } from './model/world-state'
import { paintBg, shownWorld } from './scene/backdrops'
import { houseSignature, layerPainted, paintWorld } from './scene/layer-painting'
import { roomLayout } from './scene/room-layout'

const HOME_WORLD = { de: 'Heimatwelt mit eigenem Gelände', en: 'Home world with its own grounds' }

/** Every home world is a background too, with its own colours of the night, and stands among the goods. */
function einhaengen(): void {
  for (const id of WORDER) {
    const { sky, ground, name, cost } = WELTEN[id]
    ITEMS[id] ??= { cat: 'bg', pr: cost, heimat: 1, name, d: HOME_WORLD }
    BGS[id] ??= {
      sky: [sky[0], sky[2]],
      ground: [ground[0], ground[1]],
      night: [mixc(sky[0], '#101820', 0.55), mixc(sky[1], '#101820', 0.4)],
      props: '',
      heimat: 1,
    }
  }
}

let shown = ''

/** Outside the pet stands where its scene wants it, inside on the rug. */
function footLine(): string {
  const place = curA() === 'innen' ? layerPlace('bgart') : null
  if (!place) return GEO.bodenPc()
  const stage = $('#stage')!.getBoundingClientRect()
  const { living, sleep } = roomLayout().zones
  const foot = place.oy + ((living.y + living.h + sleep.y) / 2) * place.k
  return `${(((stage.bottom - foot) / stage.height) * 100).toFixed(2)}%`
}

const placePet = () => document.documentElement.style.setProperty('--bodenpc', atRest(footLine))

/** Until its pictures are loaded, the land lies there in its colours; else the page would be dark. */
function colourLand(): void {
  const { sky, ground } = own(BGS, S.bg) ?? BGS.meadow
  const [near, far] = snowLies() ? ['#dbe3ea', '#eef2f4'] : ground
  $('#bgart')!.style.background = `linear-gradient(${sky}, ${far} 44%, ${near})`
}

/** Paints the place again when something in it has changed. */
function paint(force: boolean): void {
  const inside = curA() === 'innen'
  const house = inside && houseSignature()
  const place = [!inside && snowLies(), S.bg, shownWorld(), curA(), GEO.vb(), house, LANG].join('|')
  const changed = place !== shown
  if (changed) {
    shown = place
    $('#scr-home')!.dataset.room044 = String(inside)
    placeInside()
    placePet()
    colourLand()
    paintBg(S.bg)
  }
  paintWorld(changed)
  applySky(force || changed)
}

/** Follows a turned phone or a changed window. */
function measure(): void {
  measureStage()
  document.body.classList.toggle('quer', GEO.quer)
  placePet()
}

const format = () => [GEO.quer, Math.round(GEO.w), Math.round(GEO.h)].join('|')

/** Takes over the shape of the page; false when it has not changed. */
export function neuFormat(): boolean {
  const before = format()
  const sideways = GEO.quer
  measure()
  if (format() === before) return false
  // No touch and no hatch goes on in the other format
  cancelPetGestures()
  lookAnew()
  if (S?.onboarded && sideways !== GEO.quer) nestChanged()
  if (S?.onboarded && scr === 'home') homeRefresh(true)
  return true
}

/** A turned phone sends several events; the last one counts. */
function watchFormat(): void {
  let timer = 0
  const settle = () => {
    clearTimeout(timer)
    timer = window.setTimeout(neuFormat, 140)
  }
  addEventListener('resize', settle)
  screen.orientation?.addEventListener('change', settle)
  new ResizeObserver(settle).observe($('#stage')!)
}

export function install(): void {
  einhaengen()
  paintScene.fill(paint)
  currentArea.fill(curA)
  sceneMatrix.fill(sceneToPage)
  skyPainted.on(applyPalette)
  layerPainted.on(moveDroppings)
}

export function ready(): void {
  measure()
  watchFormat()
}
