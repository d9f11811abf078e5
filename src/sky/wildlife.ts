import { PetArt } from '../art/painted/pictures'
import { stopVisibleWorldCues, visibleWorldCue } from '../audio/sound'
import { isBusyAround, petMoved } from '../care/home/pet-motion'
import { $, $$, h } from '../core/dom'
import { BEAT, inOneBeat, wantsLessMotion } from '../core/motion'
import { clamp } from '../core/numbers'
import { screenLeft } from '../shell/screens'
import { backdropBox, GEO, type LayerPlace, layerPlace, type Point } from '../world/model/geometry'
import { curA } from '../world/model/world-state'
import { shownWorld } from '../world/scene/backdrops'
import { seesSky } from './scene-clock'
import { season } from './season'
import { hangStrip, hideStrip, type Strip, showStrip, type Turn } from './strips'
import { isNight } from './sun'
import { weatherKind } from './weather'
import './wildlife.css'

const { PI, floor, max, min, sin } = Math

type Phase = 'absent' | 'approach' | 'land' | 'perch' | 'activity' | 'depart' | 'cooldown'

/** What a bird does at the bath, one after another, and for how many seconds. */
const VISIT: readonly (readonly [Phase, number])[] = [
  ['absent', 2],
  ['approach', 2.6],
  ['land', 0.6],
  ['perch', 2],
  ['activity', 2.4],
  ['depart', 2.5],
  ['cooldown', 13],
]

/** The pictures of a bird's film by what it does; in the garden flying has a film of its own. */
interface Film {
  rest: number
  land: number
  bow: number
  drink: number
  after: number
}

const GARDEN: Film = { rest: 3, land: 2, bow: 4, drink: 5, after: 6 }
const OTHERS: Film = { rest: 0, land: 6, bow: 1, drink: 2, after: 0 }

const EIGHT = [0, 1, 2, 3, 4, 5, 6, 7]
const RIPPLE = 0.9
const QUIET: readonly string[] = ['rain', 'storm', 'snow']

/** The shown place and its time; nothing of it is saved. */
const scene = {
  /** The bath's group in the painted scene; a new painting has a new one. */
  group: null as Element | null,
  place: null as LayerPlace | null,
  strips: new Map<string, Strip>(),
  elapsed: 0,
  last: 0,
  phase: 0,
  phaseAt: 0,
  rippleAt: -100,
  mood: '',
  /** Their ways through the air; the browser leads them. */
  flight: null as Animation | null,
  flutter: null as Animation | null,
  flutterAt: 0,
  /** Where the bath stands: its middle, and its water level. */
  x: 0,
  y: 0,
}

function stripOf(name: string): Strip {
  const known = scene.strips.get(name)
  if (known) return known
  const strip = hangStrip(name)
  $('#wildlife')?.append(strip.window)
  scene.strips.set(name, strip)
  return strip
}

const hide = (name: string) => {
  const strip = scene.strips.get(name)
  if (strip && !strip.window.hidden) hideStrip(strip)
}

/** Lays a picture of that size around a point of the scene. */
function around(at: Point, size: number, turned = false): string {
  const { k, ox, oy, stage } = scene.place!
  const [x, y] = [(at.x - size / 2) * k + ox - stage.left, (at.y - size / 2) * k + oy - stage.top]
  return `translate(${x.toFixed(1)}px, ${y.toFixed(1)}px)${turned ? ' scaleX(-1)' : ''}`
}

/** Shows pictures of a film around a point of the scene. */
function show(name: string, turn: Turn, at: Point, size: number, opacity = 1, turned = false): void {
  if (!scene.place) return
  const strip = stripOf(name)
  const { window } = strip
  showStrip(strip, turn, Math.round(size * scene.place.k))
  if (window.hidden) window.hidden = false
  const [transform, clear] = [around(at, size, turned), opacity.toFixed(2)]
  if (strip.place === transform + clear) return
  strip.place = transform + clear
  Object.assign(window.style, { transform, opacity: clear })
}

/**
 * Leads a picture along a way of so many seconds, `step` milliseconds at a time. Something so small moves in the
 * pictures that are shown anyway.
 */
function lead(name: string, seconds: number, step: number, place: (share: number) => string): Animation {
  const steps = Math.round((1000 * seconds) / step)
  const transform = Array.from({ length: steps + 1 }, (_, i) => place(i / steps))
  const way = stripOf(name).window.animate(
    { transform, easing: 'steps(1)' },
    { duration: steps * step, fill: 'forwards' },
  )
  way.startTime = scene.last - (scene.last % step)
  return way
}

const isWinter = () => shownWorld() === 'dorf' || season() === 0

/** Everything goes as if it had never been there. */
export function clearWildlife(): void {
  if (!scene.group) return
  stopVisibleWorldCues()
  scene.group.replaceChildren()
  for (const strip of scene.strips.values()) hideStrip(strip)
  scene.flight?.cancel()
  scene.flutter?.cancel()
  $('#wildlife')?.replaceChildren()
  scene.strips.clear()
  Object.assign(scene, { group: null, last: 0, mood: '', flight: null, flutter: null })
}

/** A new place: the bath is put up at its left edge, and the first bird is still on its way. */
function begin(group: Element): void {
  clearWildlife()
  const place = layerPlace('bgart')
  if (!place) return
  const x = (place.stage.left + 10 - place.ox) / place.k + 23
  const y = min(GEO.y1 - 65, 490)
  Object.assign(scene, { group, place, x, y, elapsed: 0, phase: 0, phaseAt: 0, rippleAt: -100 })
  const bath = PetArt.svg('deco-vogeltraenke-base', x - 23, y - 48, 46, 55)
  group.innerHTML = `<g data-ambient-part="water">${bath}</g>`
}

const BIRD = 36

/** The middle of the bird's picture when it sits on the rim, a little above its feet. */
const perch = (): Point => ({ x: scene.x - 16, y: scene.y - 46.5 })

/** Its place on the way from the edge of the page, 0, to the rim, 1. */
function onTheWing(near: number): Point {
  const { k, oy, stage } = scene.place!
  const away = { x: scene.x + 57, y: (stage.top - 48 - oy) / k - 13.5 }
  const rim = perch()
  return {
    x: away.x + (rim.x - away.x) * near,
    y: away.y + (rim.y - away.y) * near - 38 * sin(near * PI),
  }
}

/** On its way down the bird looks where it flies. */
function fly(comes: boolean, seconds: number): void {
  scene.flight = lead('bird', seconds, BEAT / 2, share =>
    around(onTheWing(comes ? share : 1 - share), BIRD, comes),
  )
}

function beginPhase(phase: number): void {
  scene.flight?.cancel()
  Object.assign(scene, { phase, phaseAt: scene.elapsed, flight: null })
}

/** The visit goes on: the next phase begins when its time has come. */
function visit(quiet: boolean, still: boolean): void {
  const since = scene.elapsed - scene.phaseAt
  if (quiet) {
    beginPhase(0)
    scene.rippleAt = -100
  } else if (still) beginPhase(3)
  else if (since >= VISIT[scene.phase][1]) {
    beginPhase((scene.phase + 1) % VISIT.length)
    const [phase, lasts] = VISIT[scene.phase]
    if (phase === 'approach' || phase === 'depart') fly(phase === 'approach', lasts)
    if (phase === 'perch') visibleWorldCue('bird', shownWorld())
    if (phase !== 'activity') return
    scene.rippleAt = scene.elapsed + 0.75
    visibleWorldCue('sip', shownWorld())
  }
}

function drawBird(still: boolean): void {
  const [phase, lasts] = VISIT[scene.phase]
  if (phase === 'absent' || phase === 'cooldown') {
    hide('bird')
    return
  }
  const t = scene.elapsed - scene.phaseAt
  const kind = shownWorld() === 'bucht' ? 'coast' : isWinter() ? 'winter' : 'garden'
  const film = kind === 'garden' ? GARDEN : OTHERS
  const at = perch()
  let frames: readonly number[] = [film.rest]
  let picture = `ambient-${kind}-bird${kind === 'garden' ? '-poses' : ''}-atlas`
  if (phase === 'approach' || phase === 'depart') {
    frames = kind === 'garden' ? EIGHT : [3, 4, 5, 4]
    if (kind === 'garden') picture = 'ambient-garden-bird-flight-atlas'
  } else if (phase === 'land') {
    frames = [film.land]
    at.y -= 3 * sin(min(1, t / lasts) * PI)
  } else if (phase === 'perch' && !still) at.y -= 1.6 * max(0, sin(2 * PI * t))
  else if (phase === 'activity') frames = [t < 0.65 ? film.bow : t < 1.55 ? film.drink : film.after]
  show('bird', { film: picture, frames }, at, BIRD, 1, phase === 'approach')
}

function drawWater(still: boolean, night: boolean): void {
  const { elapsed, x, y, rippleAt } = scene
  const frames = still ? [0] : EIGHT
  const reflection = { film: 'water-reflection-atlas', frames, beats: 4 }
  show('reflection', reflection, { x, y: y - 38 }, 22, night ? 0.25 : 0.52)
  const age = elapsed - rippleAt
  if (!still && age >= 0 && age < RIPPLE) {
    const ripple = { film: 'water-ripple-atlas', frames: [min(7, floor((age / RIPPLE) * 8))] }
    show('ripple', ripple, { x: x - 3, y: y - 37 }, 32, 1 - age / RIPPLE)
  } else hide('ripple')
  const bay = shownWorld() === 'bucht' && curA() === 'hof' && PetArt.record('background-bucht')
  if (!bay) return
  const box = backdropBox(bay)
  const shore = { x: GEO.x0 + 0.53 * GEO.w, y: box.y + (850 / bay.height) * box.h }
  const wave = { film: 'water-wave-atlas', frames, beats: 3 }
  show('wave', wave, shore, min(200, GEO.w / 2), night ? 0.3 : 0.65)
}

const BUTTERFLY = 20
/** Seconds of its way that are known at a time. */
const FLUTTER = 10

function drawButterfly(isOut: boolean): void {
  const { elapsed, x, flutter } = scene
  if (!isOut) {
    hide('butterfly')
    flutter?.cancel()
    scene.flutter = null
    return
  }
  const middle = { x: x - 6, y: min(GEO.y1 - 85, 570) }
  show('butterfly', { film: 'ambient-butterfly-atlas', frames: EIGHT }, middle, BUTTERFLY, 0.9)
  if (flutter && elapsed < scene.flutterAt + FLUTTER) return
  scene.flutterAt = elapsed
  scene.flutter = lead('butterfly', FLUTTER, BEAT, share => {
    const t = elapsed + share * FLUTTER
    return around({ x: middle.x + 8 * sin(0.5 * t), y: middle.y + 8 * sin(0.8 * t) }, BUTTERFLY)
  })
  flutter?.cancel()
}

/** Moves the film of a picture within a drawing. */
function turnFilm(holder: Element, frame: number): void {
  const image = holder.querySelector('image')
  const wide = holder.querySelector('[data-art-bounds]')?.getAttribute('width')
  if (image && holder.getAttribute('data-frame') !== String(frame)) {
    holder.setAttribute('data-frame', String(frame))
    image.setAttribute('x', String(-frame * Number(wide)))
  }
}

const GROWN = ['young', 'almost', 'ready'].map(stage => `.plotplant[data-growth-stage=${stage}]`).join(',')

/** A ladybird on the first plant that is large enough, and the water of small fountains. */
function drawInside(quiet: boolean, still: boolean): void {
  const { elapsed } = scene
  const plant = !quiet && !isWinter() && curA() === 'garten' ? $(GROWN) : null
  let ladybird = $('.ladybird')
  if (ladybird && ladybird.parentElement !== plant) {
    ladybird.remove()
    ladybird = null
  }
  if (plant && !ladybird) {
    const picture = PetArt.svg('ambient-ladybird-atlas', 19, -5, 10, 10, { fit: 'none', frame: 0 })
    plant.insertAdjacentHTML('beforeend', `<g class="ladybird">${picture}</g>`)
  }
  if (ladybird) turnFilm(ladybird, still ? 0 : floor(5 * elapsed) % 6)
  for (const fountain of $$('[data-world-fountain]')) {
    if (isWinter()) fountain.replaceChildren()
    else if (!fountain.firstChild) {
      const [x, y, w, high] = (fountain.dataset.fountainBox ?? '').split(' ').map(Number)
      fountain.innerHTML = PetArt.svg('water-stream-atlas', x, y, w, high, { fit: 'none', frame: 0 })
    }
    turnFilm(fountain, still ? 0 : floor(8 * elapsed) % 8)
  }
}

/** One picture of everything that lives around the pet's place. */
export function wildlifeFrame(timestamp: number): void {
  if (!seesSky()) {
    clearWildlife()
    return
  }
  if (!scene.group?.isConnected) {
    const group = $('#bgart [data-world-ambient]')
    if (!group) return
    begin(group)
  }
  const dt = scene.last ? clamp((timestamp - scene.last) / 1000, 0, 0.25) : 0
  scene.last = timestamp
  scene.elapsed += dt
  const [still, night, kind] = [wantsLessMotion(), isNight(), weatherKind()]
  const quiet = night || QUIET.includes(kind)
  const mood = [kind, night, still].join('|')
  if (scene.mood && mood !== scene.mood) {
    stopVisibleWorldCues()
    beginPhase(0)
    scene.rippleAt = -100
  }
  scene.mood = mood
  visit(quiet, still)
  drawWater(still, night)
  drawBird(still)
  drawButterfly(!quiet && !still && !isWinter())
  drawInside(quiet, still)
}

/** What the browser doesn't lead: a bird at the bath, a ladybird, a fountain. */
const isWatched = () =>
  ['land', 'perch', 'activity'].includes(VISIT[scene.phase][0]) ||
  $('.ladybird, [data-world-fountain]') !== null

export function install(): void {
  isBusyAround.layer(inner => () => isWatched() || inner())
  $('#glowfx')?.after(h('div', { id: 'wildlife', 'aria-hidden': 'true' }))
  petMoved.on(timestamp => {
    if (!inOneBeat(timestamp, scene.last)) wildlifeFrame(timestamp)
  })
  document.addEventListener('visibilitychange', () => document.hidden && clearWildlife())
  addEventListener('pagehide', clearWildlife)
  screenLeft.on(clearWildlife)
}
