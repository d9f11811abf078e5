import { currentArea, sceneMatrix } from '../care/home/droppings'
import { paintScene } from '../care/home/home'
import { mixc } from '../core/colour'
import { $ } from '../core/dom'
import { BGS } from '../economy/backgrounds'
import { PetLayoutLandscape } from '../shell/layout'
import { applyPalette } from '../shell/palette'
import { UI } from '../shell/ui'
import { SKY } from '../sky/sky'
import { S } from '../state/game-state'
import { innenSetzen } from './areas'
import { WELTEN, WORDER } from './model/catalogue'
import { GEO, isSideways } from './model/geometry'
import { curA, tuerZustand } from './model/world-state'
import { bildWelt, paintBg } from './scene/backdrops'
import { houseSignature, male } from './scene/layer-painting'

/** Every home world is a background too, with its own colours of the night. */
function addBackgrounds(): void {
  for (const id of WORDER) {
    const { sky, ground } = WELTEN[id]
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

/** Paints the place again when something in it has changed. */
function paint(force: boolean): void {
  const inside = curA() === 'innen'
  const place = [S.bg, bildWelt(), curA(), GEO.vb(), inside && `${houseSignature()}|${tuerZustand()}`].join(
    '|',
  )
  const changed = place !== shown
  if (changed) {
    shown = place
    $('#scr-home')!.dataset.room044 = String(inside)
    innenSetzen()
    paintBg(S.bg)
  }
  male(changed)
  SKY.apply(force || changed)
}

/** Follows a turned phone or a changed window. */
function measure(): void {
  GEO.mess()
  document.body.classList.toggle('quer', GEO.quer)
  document.documentElement.style.setProperty('--bodenpc', GEO.bodenPc())
}

function watchFormat(): void {
  let timer = 0
  const settle = () => {
    clearTimeout(timer)
    timer = window.setTimeout(() => {
      const before = `${GEO.quer}|${GEO.vb()}`
      measure()
      if (before !== `${GEO.quer}|${GEO.vb()}` && S?.onboarded && UI.scr === 'home') UI.homeRefresh(true)
    }, 140)
  }
  addEventListener('resize', settle)
  screen.orientation?.addEventListener('change', settle)
  new ResizeObserver(settle).observe($('#stage')!)
}

export function install(): void {
  addBackgrounds()
  isSideways.layer(() => PetLayoutLandscape)
  paintScene.layer(() => paint)
  currentArea.layer(() => curA)
  sceneMatrix.layer(() => () => $<SVGSVGElement>('#bgart > .w6scene')?.getScreenCTM() ?? null)
  SKY.apply.layer(inner => force => {
    inner(force)
    applyPalette()
  })
}

export function ready(): void {
  measure()
  watchFormat()
}
