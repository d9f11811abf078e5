/*
 * Paints the buildings and decorations of the shown place into one SVG and keeps it up to date.
 * paintWorld first makes sure the world has its data, then compares a signature of what can be
 * seen with that of the last painting, and redraws only on a difference or by force. The drawing
 * is put together from strings, one per part, in the order in which parts cover each other. After
 * a redraw the taps are bound and layerPainted tells the listeners, so both work on the new
 * elements.
 */
import { $, esc } from '../../core/dom'
import { d2, own } from '../../core/numbers'
import { event, slot } from '../../core/seams'
import { LANG, type Pair, tx } from '../../core/texts'
import { season } from '../../sky/season'
import { snowLies } from '../../sky/snow-cover'
import { SUN } from '../../sky/sun'
import { weatherKind } from '../../sky/weather'
import { S } from '../../state/game-state'
import { markDirty } from '../../state/save'
import { type BuildingId, CORE, GEB, GORDER, isWorld, WELTDETAIL } from '../model/catalogue'
import { DEKO } from '../model/decorations'
import { type Box, GEO } from '../model/geometry'
import { clearYard } from '../model/migrations'
import { dekoBounds, dekoScale } from '../model/placement'
import { spotFor } from '../model/stands'
import {
  beginWorld,
  curA,
  curW,
  type DekoPlacement,
  doorState,
  housePets,
  isBuilt,
  pkey,
  placedPieces,
  wstate,
} from '../model/world-state'
import { yardHit } from '../model/yard-layout'
import { shownWorld } from './backdrops'
import { asImages } from './direct-images'
import { WELTBAU } from './drawers'
import { bedsInside, houseLight } from './house'
import { lampsOfLand, lanternLight, lightColours, windowLights } from './lights'
import { buildingBox } from './painted-layers'
import { redraw } from './redraw'
import './layer-painting.css'

/** Answers a tap on a building. */
export const tapBuilding = slot((_id: BuildingId) => {})

/** After the layer was painted anew: whoever marks or binds its parts does so again. */
export const layerPainted = event<(layer: HTMLElement) => void>()

/** Patch and storage stand close together: each answers only where it is seen. */
function gardenHit(id: BuildingId): Box {
  // Measured from the building's foot at the origin. The fallback of 140 by 112 gives a box from
  // -70 to 70 across and from -112 down to 6 below the foot.
  const { width, height } = buildingBox(id) ?? { width: 140, height: 112 }
  return { x: -width / 2, y: -height, w: width, h: height + 6 }
}

/** Keys and screen readers find what a finger can tap. */
const button = (name: Pair) => `role="button" tabindex="0" aria-label="${tx(name)}"`

export function pressByKey(event: KeyboardEvent): void {
  if (event.key !== 'Enter' && event.key !== ' ') return
  // Keeps Space from scrolling the page. The click is sent as an event because SVG elements have
  // no click() method, and it bubbles so that handlers further up hear it too.
  event.preventDefault()
  event.target!.dispatchEvent(new MouseEvent('click', { bubbles: true }))
}

function buildingGroup(id: BuildingId): string {
  const { x, y, s } = spotFor(id)
  const { rx, ry } = GEB[id].ground
  const house = id === 'haus'
  const door = house ? doorState() : 'closed'
  const hit = curA() === 'hof' ? yardHit(id, curW(), { x, y, s }) : gardenHit(id)
  // The hit rectangle comes last in its group, so it lies over art and lights, and
  // pointer-events="all" lets it answer although it is transparent.
  return (
    `<g class="w6geb${house ? ` w6haus w6door-${door}` : ''}" ${button(GEB[id].n)} data-geb="${id}" data-ground-rx="${rx}" data-ground-ry="${ry}"${house ? ` data-house-enter="true" data-door-state="${door}"` : ''} transform="translate(${d2(x)} ${d2(y)}) scale(${d2(s)})">` +
    `<g class="w6art">${WELTBAU.ZEICHNE[id]()}</g>${windowLights(id)}<rect class="w6hit" x="${d2(hit.x)}" y="${d2(hit.y)}" width="${d2(hit.w)}" height="${d2(hit.h)}" fill="transparent" pointer-events="all"/></g><g data-ground-for="${id}"></g>`
  )
}

/** A frame around a piece that can be moved, and a target as large as a finger. */
function handle(w: number, h: number, scale: number): string {
  // Divided by both scales, so the target still measures 48 once they are applied: with GEO.k 1
  // and scale 0.8 it is at least 60 units. It grows around the middle of the piece, not from its
  // foot.
  const least = 48 / (GEO.k * scale)
  const [tw, th] = [Math.max(w + 12, least), Math.max(h + 12, least)]
  return (
    `<rect class="w6deko-preview" x="${-w / 2 - 6}" y="${-h - 6}" width="${w + 12}" height="${h + 12}" rx="6"/>` +
    `<rect class="w6hit" x="${d2(-tw / 2)}" y="${d2(-h / 2 - th / 2)}" width="${d2(tw)}" height="${d2(th)}" fill="transparent" pointer-events="all"/>`
  )
}

function decoGroup(placement: DekoPlacement, material: string, building: boolean): string {
  const bounds = dekoBounds(placement.t, placement.x, placement.y, placement.rot)
  if (!bounds) return ''
  const { t, id, mirror } = placement
  const { n, w, h, high, leuchtet } = DEKO[t]
  // The rightmost step applies first: the piece is mirrored, then turned around its middle, half
  // its height above the foot. The lantern light is added outside this group and is not turned
  // with it.
  const turn = `rotate(${bounds.rotation} 0 ${-h / 2}) scale(${mirror ? -1 : 1} 1)`
  const art = own(WELTBAU.ZDEKO, t)?.() ?? ''
  return `<g class="w6deko${building ? ' w6drag' : ''}" ${building ? button(n) : ''} data-deko="${esc(id)}" data-deko-type="${t}" data-deko-material="${material}" data-deko-high="${high ? 1 : 0}" data-deko-valid="1" transform="${dekoTransform(placement)}"><g class="w6dekoform" transform="${turn}"><g class="w6piece">${art}</g>${building ? handle(w, h, bounds.scale) : ''}</g>${leuchtet ? lanternLight(h) : ''}</g>`
}

/** Where a piece stands, and how large it is there. */
const dekoTransform = ({ x, y }: { x: number; y: number }) =>
  `translate(${d2(x)} ${d2(y)}) scale(${d2(dekoScale(y))})`

/** The lines along which pieces stand while the player builds. */
function grid(): string {
  const low = Math.min(752, GEO.y1 - 14)
  const lines: string[] = []
  for (let x = 40; x <= 360; x += 40) lines.push(`M${x} ${CORE.HOR + 20}V${d2(low)}`)
  for (let y = CORE.HOR + 40; y < low; y += 36) lines.push(`M8 ${y}H392`)
  return `<path class="w6grid" d="${lines.join('')}"/>`
}

/** All buildings and decorations of the shown place; what stands further back comes first. */
function parts(): string[] {
  const area = curA()
  const { material } = own(WELTDETAIL, shownWorld()) ?? WELTDETAIL.meadow
  // SVG paints in document order, so a larger y covers a smaller one. filter has already made a
  // new array, so sorting leaves GORDER as it is.
  const buildings = GORDER.filter(id => GEB[id].area === area && isBuilt(id)).sort(
    (a, b) => spotFor(a).y - spotFor(b).y,
  )
  // Copied before sorting, so the stored order of the pieces stays. Decorations are listed after
  // the buildings and therefore cover them, whatever their y.
  const placed = [...placedPieces()].filter(entry => entry).sort((a, b) => a.y - b.y)
  const building = wstate()!.edit
  return [
    lightColours,
    lampsOfLand(),
    ...(building ? [grid()] : []),
    ...buildings.map(buildingGroup),
    ...placed.map(one => decoGroup(one, material, building)),
  ]
}

/** The place as one drawing. */
export const svgWelt = () =>
  `<svg id="bauwsvg" viewBox="${GEO.vb()}" preserveAspectRatio="xMidYMid slice">${parts().join('')}</svg>`

/** Changes with whatever can be seen of the family from inside the house. */
export function houseSignature(): string {
  const pets = housePets()
  const { k, phase } = SUN.upd()
  // Only the name of the light state goes in, not k itself, so a slow change of daylight counts
  // here only when it crosses the limit in houseLight or changes the phase.
  const light = houseLight(pets, S.activeIdx, k).state
  return [JSON.stringify(bedsInside(pets)), light, phase, weatherKind()].join('|')
}

/**
 * Signature of the last painting. Empty means nothing is painted, and no real signature equals it,
 * as each contains separators.
 */
let painted = ''

function openLayer(layer: HTMLElement): SVGSVGElement {
  layer.innerHTML = '<svg id="bauwsvg" preserveAspectRatio="xMidYMid slice"></svg>'
  // Set as a property, so opening the layer again replaces the handler instead of adding a second
  // one.
  layer.onkeydown = pressByKey
  return layer.querySelector('svg')!
}

/** Paints buildings and decorations again when something about them changed. */
export function paintWorld(force = false): void {
  const layer = $('#bauwelt')
  const w = wstate()
  if (!layer || !w) return
  const home = curW()
  const known = isWorld(shownWorld())
  $('#decor')!.style.display = known && w.area !== 'innen' ? 'none' : ''
  // Forgetting the signature matters: without it, coming back to the same unchanged place would
  // look already painted and the layer would stay empty.
  if (!known) {
    layer.replaceChildren()
    $('#areachips')?.replaceChildren()
    painted = ''
    return
  }
  // This and the clearing of the yard run before the signature is built, so what they change is
  // already counted in it.
  if (!own(w.built, home) || !w.place[pkey()]) beginWorld(home)
  if (w.area === 'hof' && clearYard(S, home).changed) markDirty()
  // Of the pieces only their number is included. Moving or turning one leaves that the same, so it
  // shows only when dirtyTick changes or the caller forces a painting.
  const signature = [
    home,
    shownWorld(),
    w.area,
    w.edit,
    JSON.stringify(w.built[home]),
    placedPieces().length,
    w.dirtyTick ?? 0,
    GEO.vb(),
    LANG,
    snowLies(),
    season(),
  ].join('|')
  if (!force && signature === painted) return
  painted = signature
  const drawing = layer.querySelector<SVGSVGElement>('#bauwsvg') ?? openLayer(layer)
  drawing.setAttribute('viewBox', GEO.vb())
  redraw(drawing, parts().map(asImages))
  for (const group of drawing.querySelectorAll<SVGGElement>('.w6geb')) {
    // Assigning onclick replaces an earlier handler, so groups kept from the last painting do not
    // answer twice. Enter and Space arrive here as well, through the click from pressByKey.
    group.onclick = event => {
      event.stopPropagation()
      tapBuilding(group.dataset.geb as BuildingId)
    }
  }
  // Comes last, when the parts and their handlers are in place. The early returns above do not
  // reach it.
  layerPainted(layer)
}
