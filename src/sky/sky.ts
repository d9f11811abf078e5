import { skylines } from '../art/painted/catalogue'
import { PetArt } from '../art/painted/pictures'
import { lightPet } from '../care/home/pet-clothes'
import { mixc } from '../core/colour'
import { $ } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { clamp, own } from '../core/numbers'
import { event } from '../core/seams'
import { BGS } from '../economy/backgrounds'
import { sideways } from '../shell/layout'
import { S } from '../state/game-state'
import { sceneToPage } from '../world/measures'
import { backdropBox, GEO } from '../world/model/geometry'
import { curA } from '../world/model/world-state'
import { paintedBoxes } from './free-ground'
import { SUN } from './sun'
import { lampsAt, tintOf } from './tint'
import { type WeatherKind, weatherKind } from './weather'
import './sky.css'

const DISC = 78
const DAYLIGHT = 0.28

const round = (value: number, digits = 2) => Number(value.toFixed(digits))

/** What is seen through the windows of a painted room. */
const WINDOW_SKY: Partial<Record<WeatherKind, string>> = {
  rain: '#6E7E96',
  storm: '#6E7E96',
  snow: '#C4D4E4',
  fog: '#C8CCD4',
  cloud: '#A8C0D4',
}

const sunSVG = () =>
  `<svg viewBox="0 0 ${DISC} ${DISC}"><g id="skydisc" class="skydisc"><defs><radialGradient id="sunglow"><stop offset="0.42" stop-color="#FFE9A8"/><stop offset="1" stop-color="#FFD97D" stop-opacity="0"/></radialGradient></defs><circle cx="39" cy="39" r="34" fill="url(#sunglow)" opacity="0.75"/><circle cx="39" cy="39" r="19" fill="#FFEFB8"/><circle cx="39" cy="39" r="15" fill="#FFF7DC"/></g></svg>`

function moonSVG(phase: number): string {
  const key = Math.round(phase * 100)
  const shift = Math.sin(Math.PI * phase) * 2.15 * 17 * (phase < 0.5 ? -1 : 1)
  const craters = [
    [34, 34, 3.4, 0.55],
    [44, 43, 2.6, 0.5],
    [40, 31, 1.8, 0.45],
  ].map(([cx, cy, r, opacity]) => `<circle cx="${cx}" cy="${cy}" r="${r}" opacity="${opacity}"/>`)
  return `<svg viewBox="0 0 ${DISC} ${DISC}"><g id="skydisc" class="skydisc"><defs><radialGradient id="moonglow${key}"><stop offset="0.45" stop-color="#FFF8E0"/><stop offset="1" stop-color="#FFF8E0" stop-opacity="0"/></radialGradient><mask id="moonmask${key}"><circle cx="39" cy="39" r="17" fill="#fff"/><circle cx="${round(39 + shift)}" cy="39" r="17.4" fill="#000"/></mask></defs><circle cx="39" cy="39" r="30" fill="url(#moonglow${key})" opacity="0.5"/><g mask="url(#moonmask${key})"><circle cx="39" cy="39" r="17" fill="#FFF6D8"/><g fill="#EFE2BC">${craters.join('')}</g></g></g></svg>`
}

/** The painted backdrop of the scene, as it lies on the screen. */
interface Backdrop {
  matrix: DOMMatrix
  /** Where the painted sky ends, column by column: scene x and y. */
  edge: [x: number, y: number][]
}

function backdrop(slot: SVGGElement | null): Backdrop | null {
  const name = slot?.dataset.skyArt ?? ''
  const line = own(skylines, name)
  const art = PetArt.record(name)
  const matrix = slot && sceneToPage()
  if (!line || !art || !matrix) return null
  const { x, y, w, h } = backdropBox(art)
  const top = y + Number(slot!.dataset.skyDrop || 0)
  const last = line.length - 1
  // Beyond its edges the painting goes on as in a mirror
  const edge = Array.from({ length: 3 * last + 1 }, (_, i): [number, number] => {
    const column = i - last
    const painted = last - Math.abs(last - Math.abs(column))
    return [x + (column / last) * w, top + line[painted] * h]
  })
  return { matrix, edge }
}

interface DiscPlace {
  x: number
  y: number
  size: number
}

/** A free piece of painted sky for the disc at that place of the screen; null when there is too little. */
function skyPlace({ matrix, edge }: Backdrop, px: number, arc: number): DiscPlace | null {
  const stage = $('#stage')!.getBoundingClientRect()
  const toScene = matrix.inverse()
  const { x } = new DOMPoint(px, 0).matrixTransform(toScene)
  const yOf = (screen: number) => (screen - matrix.f) / matrix.d
  const full = DISC / matrix.a
  const step = edge[1][0] - edge[0][0]
  const over = edge.filter(([at]) => at > x - full / 2 - step / 2 && at < x + full / 2 + step / 2)
  if (!over.length) return null
  const land = Math.min(...over.map(([, y]) => y))
  const bars = $('#stats')?.getBoundingClientRect()
  const bands: [top: number, bottom: number][] = []
  if (bars?.height && px > bars.left - DISC / 2 && px < bars.right + DISC / 2) {
    bands.push([yOf(bars.bottom + 4), land], [yOf(stage.top), yOf(bars.top - 4)])
  }
  bands.push([yOf(stage.top), land])
  for (const [from, to] of bands) {
    const [top, bottom] = [Math.max(0, from), Math.min(to, land)]
    const scale = Math.min(1, ((bottom - top) * 0.7) / full)
    if (scale < 0.3) continue
    const size = full * scale
    const [low, high] = [bottom - 0.6 * size, top + 0.45 * size]
    return { x, y: low - clamp(arc, 0, 1) * Math.max(0, low - high), size }
  }
  return null
}

/** What the disc must not stand behind. */
const OBSTACLES =
  '#stats > *, #corner > :not(.hidden), #areachips > *, #stage .w6art, .w6scene > [data-art] ~ [data-art]'

/** Moves the disc along its arc until nothing covers it; upright pages only. */
function findPlace(scene: Backdrop, px: number, arc: number): DiscPlace | null {
  const first = skyPlace(scene, px, arc)
  if (!first || sideways()) return first
  const stage = $('#stage')!.getBoundingClientRect()
  const taken = paintedBoxes(OBSTACLES)
  const { a, d, f } = scene.matrix
  const isFree = (at: number, place: DiscPlace) => {
    const half = (place.size * a * 19) / DISC
    const y = place.y * d + f
    if (at - half < stage.left || at + half > stage.right) return false
    return !taken.some(
      box => at + half > box.left && at - half < box.right && y + half > box.top && y - half < box.bottom,
    )
  }
  if (isFree(px, first)) return first
  for (let away = 6; away < stage.width; away += 6) {
    for (const at of [px + away, px - away]) {
      if (at < stage.left || at > stage.right) continue
      const place = skyPlace(scene, at, arc)
      if (place && isFree(at, place)) return place
    }
  }
  return first
}

/** The sky has taken on the colours of the hour. */
export const skyPainted = event()

/** What the sky was painted from. */
let painted = ''
let bodyKey = ''
let lastX = Number.NaN

/** Few layers that twinkle, not many stars: each moving thing costs a phone its share of every picture. */
function hangStars(): void {
  const star = (i: number) => {
    const r = round(0.45 + (((13 * i) % 10) / 9) * 0.8, 2)
    return `<circle cx="${(61 * i) % 100}%" cy="${round(((37 * i) % 56) / 0.56, 1)}%" r="${r}"/>`
  }
  const layers = [0, 1, 2].map(layer => {
    const own = Array.from({ length: 46 }, (_, i) => i).filter(i => i % 3 === layer)
    return `<svg fill="#fff">${own.map(star).join('')}</svg>`
  })
  $('#stars')!.innerHTML = layers.join('')
}

/** Milliseconds from one look of the stars to the next, and for one of them to become bright. */
const [TWINKLE, BRIGHTENS] = [420, 3400]
let twinkledAt = 0

/** Every change draws the whole sky anew, so all stars change together, and seldom. */
export function twinkle(time: number): void {
  const stars = $('#stars')
  if (time - twinkledAt < TWINKLE || !stars || stars.style.display || wantsLessMotion()) return
  twinkledAt = time
  for (const [i, layer] of [...stars.children].entries()) {
    const bright = Math.cos((Math.PI * (time + 1260 * i)) / BRIGHTENS)
    ;(layer as SVGElement).style.opacity = (0.675 + 0.325 * bright).toFixed(2)
  }
}

/** How much red, green and blue the night takes from what stands outside, from snow heaps and from a guest. */
const TAKEN_AT_NIGHT = {
  moonlit: [0.48, 0.36, 0.2],
  moonsnow: [0.43, 0.32, 0.15],
  moonpet: [0.17, 0.15, 0.09],
}

function moonlit(lamps: number): void {
  for (const [id, taken] of Object.entries(TAKEN_AT_NIGHT)) {
    const [r, g, b] = taken.map(share => round(1 - share * lamps))
    const values = `${r} 0 0 0 0 0 ${g} 0 0 0 0 0 ${b} 0 0 0 0 0 1 0`
    const matrix = $(`#${id} feColorMatrix`)
    if (matrix && matrix.getAttribute('values') !== values) matrix.setAttribute('values', values)
  }
}

/** Paints the sky again when a minute has passed or the place has changed. */
export function applySky(force = false): void {
  if (!$('#skytint')) return
  if (!$('#stars')!.firstChild) hangStars()
  const { k, _min } = SUN.upd(force)
  const signature = `${_min}|${S.bg}|${curA()}`
  if (!force && signature === painted) return
  painted = signature
  const { night, dark, indoor } = own(BGS, S.bg) ?? BGS.meadow
  const lamps = lampsAt(k)
  // Looks first, writes last: a look after a write waits until the whole page is dressed anew
  const tint = tintOf(SUN, night, Boolean(indoor))
  const band = skyBand()
  placeBody()
  // By day no picture pays for a tint or for lamps that are out
  document.documentElement.classList.toggle('sky-tinted', tint !== '')
  $('#skytint')!.style.background = tint
  const stars = $('#stars')!.style
  const shining = dark || indoor ? 0 : clamp((0.46 - k) * 2.6, 0, 1)
  stars.display = shining ? '' : 'none'
  stars.opacity = String(round(shining))
  stars.height = band ? `${Math.round(band.bottom)}px` : '56%'
  const root = document.documentElement.style
  // Only who is inside looks out of a window, and every change here dresses the whole page anew
  if (indoor) {
    const outside = WINDOW_SKY[weatherKind()] ?? '#8FC4E4'
    root.setProperty('--winsky', mixc(mixc(night[0], '#1A2436', 0.3), outside, clamp(1.1 * k, 0, 1)))
  }
  root.setProperty('--glow', lamps.toFixed(2))
  moonlit(lamps)
  lightPet(indoor ? 0 : lamps)
  document.documentElement.classList.toggle('lamps-on', lamps > 0)
  castShadow()
  skyPainted()
}

/** Puts the sun or the moon into the painted sky, or on a plain arc where none is painted. */
export function placeBody(): void {
  const fallback = $('#skybody')
  const slot = $<SVGGElement>('#bgart .w6skybody-slot')
  if (!fallback) return
  if (own(BGS, S.bg)?.indoor) {
    fallback.replaceChildren()
    slot?.replaceChildren()
    bodyKey = ''
    return
  }
  const isMoon = SUN.k < DAYLIGHT
  const along = isMoon ? SUN.moonAz() : SUN.az
  const arc = Math.sin(Math.PI * along)
  const [x, y] = [8 + 84 * along, 54 - 42 * arc]
  const key = isMoon ? `m${Math.round(24 * SUN.moon)}` : 's'
  const picture = () => (isMoon ? moonSVG(SUN.moon) : sunSVG())
  const opacity = clamp(0.25 + 1.4 * arc, 0, 1)
  const scene = backdrop(slot)
  if (!slot || !scene) {
    slot?.replaceChildren()
    if (key !== bodyKey || !fallback.firstChild) fallback.innerHTML = picture()
    bodyKey = key
    fallback.style.scale = ''
    const jump = !(Math.abs(x - lastX) <= 12)
    lastX = x
    fallback.style.transition = jump ? 'none' : ''
    Object.assign(fallback.style, { left: `${x}%`, top: `${y}%`, opacity: String(opacity) })
    return
  }
  const stage = $('#stage')!.getBoundingClientRect()
  const place = findPlace(scene, stage.left + (x / 100) * stage.width, arc)
  if (!place) {
    slot.replaceChildren()
    fallback.replaceChildren()
    return
  }
  if (key !== bodyKey || !slot.firstChild) slot.innerHTML = picture()
  bodyKey = key
  slot.style.opacity = String(round(opacity))
  const disc = slot.firstElementChild!
  disc.setAttribute('x', String(round(place.x - place.size / 2)))
  disc.setAttribute('y', String(round(place.y - place.size / 2)))
  disc.setAttribute('width', String(round(place.size)))
  disc.setAttribute('height', String(round(place.size)))
  shine(fallback, scene.matrix, place, stage, opacity)
}

/** The night that darkens the land would darken the moon too: over it, the same disc shines again. */
function shine(
  over: HTMLElement,
  { a, d, e, f }: DOMMatrix,
  { x, y, size }: DiscPlace,
  stage: DOMRect,
  opacity: number,
): void {
  if (!over.querySelector('use')) {
    over.innerHTML = `<svg viewBox="0 0 ${DISC} ${DISC}"><use href="#skydisc"/></svg>`
  }
  Object.assign(over.style, {
    transition: 'none',
    left: `${round(x * a + e - stage.left)}px`,
    top: `${round(y * d + f - stage.top)}px`,
    scale: String(round((size * a) / DISC)),
    opacity: String(round(opacity * clamp(1.3 * (1 - SUN.k), 0, 1))),
  })
}

/** The pet's shadow points away from the sun and is long when it stands low. */
function castShadow(): void {
  const shade = $('#shadowette')
  if (!shade) return
  const { k, az, alt } = SUN
  const low = k < 0.2 ? 0 : clamp(1 - Math.abs(alt), 0, 1)
  const shift = -(az - 0.5) * 2 * low * 26
  shade.style.setProperty('--shadow-sun-dx', `${shift.toFixed(1)}px`)
  shade.style.setProperty('--shadow-sun-sx', (1 + 0.55 * low).toFixed(2))
  shade.style.setProperty('--shadow-sun-sy', (1 - 0.3 * low).toFixed(2))
  shade.style.setProperty('--shadow-sun-opacity', (k < 0.2 ? 0.3 : 0.45 + 0.55 * k).toFixed(2))
}

/** The free sky over the highest point of the painted land, in pixels of the stage. */
export function skyBand(): { key: string; top: 0; bottom: number } | null {
  const slot = $<SVGGElement>('#bgart .w6skybody-slot')
  const scene = backdrop(slot)
  const stage = $('#stage')?.getBoundingClientRect()
  if (!scene || !stage) return null
  const shown = scene.edge.filter(([x]) => x >= GEO.x0 - 1 && x <= GEO.x1 + 1)
  const bottom = Math.max(
    0,
    Math.min(...shown.map(([, y]) => y)) * scene.matrix.d + scene.matrix.f - stage.top,
  )
  return { key: `${slot!.dataset.skyArt}|${Math.round(bottom)}`, top: 0, bottom }
}
