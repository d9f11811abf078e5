import { PetArt, withoutSerials } from '../art/painted/pictures'
import { gardenCue } from '../audio/sound'
import { stepBack } from '../care/home/close-up'
import { $ } from '../core/dom'
import { event, slot } from '../core/seams'
import { tx } from '../core/texts'
import { dayInWords, now } from '../core/time'
import { homeDrawn } from '../shell/home-refresh'
import { keepFocus } from '../shell/keep-focus'
import { eachSecond } from '../shell/start'
import { toast } from '../shell/toasts'
import { scr } from '../shell/ui'
import { snowLies } from '../sky/snow-cover'
import { wxMods } from '../sky/weather'
import { S } from '../state/game-state'
import { markDirty } from '../state/save'
import { sceneToPage } from '../world/measures'
import type { Box } from '../world/model/geometry'
import { type GardenPlotPlace, gardenLayout } from '../world/model/layouts'
import { curA, curW } from '../world/model/world-state'
import { roam } from '../world/roaming'
import { petPlaced } from '../world/roaming-frame'
import { plot as plotSVG } from '../world/scene/painted-layers'
import { type GrowthStage, mutate, stage } from './actions'
import { gardened, nameOf } from './gardening'
import { GATES, openPlots } from './plot-gates'
import './meadow.css'

const SPOT = { de: 'Beetfeld', en: 'Planting spot' }
const RIPE = { de: ', reif', en: ', ripe' }
const EMPTY = { de: 'Leer', en: 'Empty' }

/** How far the plant at that place is. */
const stageAt = (i: number): GrowthStage => stage(S.plots?.[i], now())

/** An open plot was tapped, or the lock of the fifth; the dialogs answer. */
export const plotTapped = slot((_place: number | 'lock5') => {})

/** A tap on an open plot, by its number, or on a lock, by its word. */
export function tap(place: number | string): void {
  const gate = GATES.find((_, i) => place === `lock${i + 1}`)
  if (!gate) {
    if (S[GATES[Number(place)]?.flag]) plotTapped(Number(place))
  } else if (gate.flag === 'plot5') plotTapped('lock5')
  else toast(tx(gate.hint), gate.stage ? 'seed' : 'star')
}

/** The part of the bed's picture that hides the feet of the plants. */
const LIP = { top: 650, height: 160 }

const css = ({ x, y, w, h }: Box) =>
  `left:${x.toFixed(2)}px;top:${y.toFixed(2)}px;width:${w.toFixed(2)}px;height:${h.toFixed(2)}px`

/** From units of the scene to pixels within the stage. */
type View = { k: number; x: number; y: number }

const onStage = ({ k, x, y }: View, box: Box): Box => ({
  x: x + box.x * k,
  y: y + box.y * k,
  w: box.w * k,
  h: box.h * k,
})

/** Where a finger finds the plot, and where its plant is drawn within that. */
export function plotBoxes(place: GardenPlotPlace, view: View): { hit: Box; art: Box } {
  const hit = onStage(view, place.hit)
  const art = onStage(view, { x: place.x - 32, y: place.y - 46, w: 64, h: 84 })
  return { hit, art: { ...art, x: art.x - hit.x, y: art.y - hit.y } }
}

function plotButton(place: GardenPlotPlace, view: View, skin: string): string {
  const i = place.index
  const open = S[GATES[i].flag]
  const seed = (open && S.plots?.[i]?.seed) || ''
  const growth = open ? stageAt(i) : 'seed'
  const grows = seed ? nameOf(seed) + (growth === 'ready' ? tx(RIPE) : '') : tx(EMPTY)
  const label = open ? `${tx(SPOT)} ${i + 1} · ${grows}` : tx(GATES[i].hint)
  const { hit, art } = plotBoxes(place, view)
  return (
    `<button type="button" class="plot" data-plot="${open ? i : `lock${i + 1}`}" data-growth-stage="${growth}" data-garden-skin="${skin}" ` +
    `data-empty="${seed ? 0 : 1}"${open ? '' : ' data-locked="1"'} aria-label="${label}" style="${css(hit)}">` +
    `<span class="plot-art" style="${css(art)}">${plotSVG(open ? growth : 'locked', seed, skin)}</span></button>`
  )
}

/** The plots that are shown: all open ones, and the next that can be opened. */
function shownPlots(): number[] {
  const next = GATES.findIndex(({ flag }) => !S[flag])
  return GATES.flatMap(({ flag }, i) => (S[flag] || i === next ? [i] : []))
}

function view(): View | null {
  const matrix = scr === 'home' && S.onboarded && curA() === 'garten' ? sceneToPage() : null
  if (!matrix) return null
  const stage = $('#stage')!.getBoundingClientRect()
  return { k: matrix.a, x: matrix.e - stage.left, y: matrix.f - stage.top }
}

let ripe: number[] = []

/** A plant has just become ripe: one hears it. */
function listen(): void {
  const before = ripe
  ripe = (S.plots ?? []).flatMap((plot, i) => (plot && stageAt(i) === 'ready' ? [i] : []))
  for (const i of ripe) if (!before.includes(i)) gardenCue('ripe')
}

/** The bed was brought up to date; it is shown now, or it isn't. */
export const meadowDrawn = event<(layer: HTMLElement, view: View | null) => void>()

let drawn: string[] = []

/** Brings the plots up to date. A plot that is as before stays untouched, with its movement. */
export function render(): void {
  openPlots()
  listen()
  const layer = $('#garden')
  if (!layer) return
  const at = view()
  if (!at) {
    layer.replaceChildren()
    drawn = []
    meadowDrawn(layer, null)
    return
  }
  const { plots, bed, skin } = gardenLayout(curW())
  const shown = shownPlots()
  const parts = plots.map(place => (shown.includes(place.index) ? plotButton(place, at, skin.skin) : ''))
  const scale = bed.h / 1024
  const lip = { ...bed, y: bed.y + LIP.top * scale, h: LIP.height * scale }
  const { w, h } = onStage(at, lip)
  parts.push(
    `<svg class="bed-lip" style="${css(onStage(at, lip))}">${PetArt.svg('garden-bed-common044', 0, 0, w, h, { rect: [0, LIP.top, 1536, LIP.height], fit: 'none', snowy: snowLies() })}</svg>`,
  )
  if (layer.childElementCount < parts.length)
    layer.replaceChildren(...parts.map(() => document.createElement('div')))
  keepFocus(layer, () => {
    parts.forEach((part, i) => {
      const key = withoutSerials(part)
      if (drawn[i] === key) return
      drawn[i] = key
      layer.children[i].innerHTML = part
    })
  })
  backRow = Math.min(...plots.map(({ y }) => y))
  depth()
  meadowDrawn(layer, at)
}

/** Where the back row stands; the pet never walks through the bed, so all plots are on one side of it. */
let backRow = 0
let inFront = false

/** Puts the bed before a pet that stands behind it, and behind one that stands before it. */
export function depth(): void {
  const ahead = roam.ky < backRow
  if (ahead === inFront) return
  inFront = ahead
  const [layer, pet, next] = ['#garden', '#petwrap', '#visitorwrap'].map(id => $(id)!)
  if (ahead) pet.after(layer)
  else next.before(layer)
}

/** A shower counts this often; each time costs a look at the whole save. */
const SHOWER = 10
let seconds = 0

/** Rain helps what grows, up to a little each day; answers by how many milliseconds. */
export function rain(ms = 1200): number {
  const factor = wxMods().garden
  if (factor <= 1 || !S?.onboarded || !S.plots?.some(plot => plot)) return 0
  const { bonus } = mutate(S, { type: 'rain', day: dayInWords(), ms, factor }, now())
  if (bonus) markDirty()
  return bonus
}

export function install(): void {
  homeDrawn.on(render)
  gardened.on(render)
  petPlaced.on(depth)
  eachSecond.on(() => {
    seconds = (seconds + 1) % SHOWER
    if (!seconds) rain(1000 * SHOWER)
  })
}

export function ready(): void {
  $('#garden')!.addEventListener('click', event => {
    const plot = (event.target as Element).closest<HTMLElement>('.plot')
    if (!plot) return
    event.stopPropagation()
    // Who gardens looks at the whole bed
    stepBack()
    tap(plot.dataset.plot!)
  })
}
