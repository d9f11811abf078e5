import { PetArt } from '../art/painted/pictures'
import { sfx } from '../audio/graph'
import { anim } from '../care/home/pet-motion'
import { mixc } from '../core/colour'
import { $, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { own } from '../core/numbers'
import { ri } from '../core/random'
import { quietly } from '../core/seams'
import { now } from '../core/time'
import { BGS } from '../economy/backgrounds'
import { homeDrawn } from '../shell/home-refresh'
import { screenShown } from '../shell/screens'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { scr } from '../shell/ui'
import { S } from '../state/game-state'
import { flakes, rain, type Swarm } from './falling'
import { landing, paintGround, watchGround } from './ground-weather'
import { tickSec } from './idle/scenes'
import { bolt, calmStorm } from './lightning'
import { isIndoors, sceneKey, seesSky } from './scene-clock'
import { season } from './season'
import { seasonMist, seasonSwarms } from './seasons'
import { clearStar, shootStar } from './shooting-star'
import { skyBand, skyPainted } from './sky'
import { SUN } from './sun'
import {
  restoreWeather,
  rollWeather,
  type WeatherKind,
  weather,
  weatherBegan,
  weatherKind,
  weatherName,
} from './weather'
import './weather-layers.css'

/** How many clouds drift by, their colour, and the seconds that the first one takes. */
const CLOUDS: Partial<Record<WeatherKind, [count: number, colour: string, drift: number]>> = {
  cloud: [2, '#ffffff', 34],
  rain: [3, '#c6c8dc', 30],
  storm: [3, '#8e88a8', 22],
  snow: [3, '#e4e6f2', 44],
  wind: [2, '#f2f2f8', 13],
}

const veil = '<div class="wxveil"></div>'

const image = (name: string, cls: string, style = '') =>
  `<img class="${cls}" src="${PetArt.url(name)}" alt="" style="${style}">`

const fog = () =>
  veil +
  [0, 1, 2]
    .map(i => image('weather-mist', 'wxfog', `top:${22 + 20 * i}%;animation-duration:${52 + 20 * i}s`))
    .join('')

function leaves(): string {
  const frost = season() === 0 ? 4 : 0
  const sheet = `background-image:url(${PetArt.url('weather-leaves-atlas')})`
  return Array.from({ length: 9 }, (_, i) => {
    const place = `top:${8 + ((11 * i) % 76)}%;width:${14 + 5 * (i % 3)}px`
    const pace = `animation-duration:${5.5 + 1.7 * (i % 4)}s;animation-delay:${0.7 * i}s`
    return `<div class="wxleaf" style="--i:${i};${place};${pace}"><i style="${sheet};background-position-x:${((frost + (i % 4)) / 7) * 100}%"></i></div>`
  }).join('')
}

/** What hangs in the air by itself. */
const AIR: Partial<Record<WeatherKind, () => string>> = {
  rain: () => veil,
  storm: () => veil,
  snow: () => veil,
  fog,
  wind: leaves,
  heat: () => `${veil}<div class="wxheat"></div>`,
  rainbow: () => image('weather-rainbow', 'wxbow'),
}

/** What falls in great numbers. */
const FALLS: Partial<Record<WeatherKind, () => Swarm[]>> = {
  rain: () => [rain(42, landing)],
  storm: () => [rain(70, landing)],
  snow: () => [flakes(46, [1.6, 3.2], 0.23)],
}

/** Milliseconds from one picture of the weather to the next; a walking pet needs twice as many. */
const PICTURE = 24

let begun = false
let swarms: Swarm[] = []
const drawn = { scene: '', state: null as typeof S | null, at: 0 }

function drawClouds(): void {
  const [count, colour, drift] = CLOUDS[weatherKind()] ?? [0, '', 0]
  $('#wxclouds')!.innerHTML = Array.from({ length: count }, (_, i) => {
    const place = `top:${3 + 7 * i}%;left:${-30 + 38 * i}%;animation-duration:${drift + 12 * i}s`
    return `<div class="wxcloud" style="--cloud:${colour};${place}"><i style="--shape:url(${PetArt.url(`weather-cloud-${i + 1}`)})"></i></div>`
  }).join('')
  fitClouds()
}

/** Keeps the clouds within the free sky; where there is none, they don't show. */
export function fitClouds(): void {
  const clouds = [...($('#wxclouds')?.children ?? [])] as HTMLElement[]
  const band = clouds.length ? skyBand() : null
  const stage = $('#stage')
  if (!band || !stage) return
  const { clientWidth: w, clientHeight: h } = stage
  const width = Math.min(0.6 * w, 0.62 * Math.min(w, h), (band.bottom * 0.85) / 0.34)
  const room = Math.max(0, band.bottom - 0.34 * width)
  clouds.forEach((cloud, i) => {
    cloud.hidden = band.bottom < 28
    cloud.style.width = `${Math.round(width)}px`
    cloud.style.top = `${Math.round((room * i) / Math.max(1, clouds.length - 1))}px`
  })
}

/** Pixels of the canvas to one of the page: what falls is soft, and a phone pays for every pixel in every picture. */
const FINE = 0.5

let air: CanvasRenderingContext2D | null = null

/** The canvas of the air, over the whole stage; without anything that falls there is none. */
function hangCanvas(): void {
  air = null
  if (!swarms.length) return
  const layer = $('#wx')!
  const canvas = h('canvas', { id: 'wx-rain' }) as HTMLCanvasElement
  canvas.width = Math.max(1, FINE * layer.clientWidth)
  canvas.height = Math.max(1, FINE * layer.clientHeight)
  layer.append(canvas)
  air = canvas.getContext('2d')
  air?.scale(FINE, FINE)
  if (wantsLessMotion()) drawAir(0)
}

/** One picture of all that falls. */
function drawAir(dt: number): void {
  if (!air) return
  const [width, height] = [air.canvas.width / FINE, air.canvas.height / FINE]
  air.clearRect(0, 0, width, height)
  for (const swarm of swarms) swarm(air, width, height, dt)
}

/** Builds the weather of the shown place anew. */
export function renderWeather(): void {
  if (!begun) return
  calmStorm()
  clearStar()
  Object.assign(drawn, { scene: sceneKey(), state: S, at: 0 })
  const kind = isIndoors() ? null : weatherKind()
  const layer = $('#wx')!
  layer.className = kind ? `wx-${kind}${weather.isNew ? ' wx-new' : ''}` : ''
  layer.innerHTML = kind ? (AIR[kind]?.() ?? '') + seasonMist() : ''
  paintGround(kind)
  if (!kind) {
    $('#wxclouds')!.replaceChildren()
    swarms = []
    return
  }
  drawClouds()
  swarms = [...(FALLS[kind]?.() ?? []), ...seasonSwarms(kind)]
  hangCanvas()
}

/** Another place, another player or another shape of the page: its weather begins anew. */
function followScene(): void {
  if (begun && (sceneKey() !== drawn.scene || S !== drawn.state)) renderWeather()
}

/** One picture of the weather. */
export function weatherFrame(): void {
  if (!begun || !seesSky()) return
  const time = performance.now()
  if (time - drawn.at < PICTURE) return
  const dt = drawn.at ? Math.min(0.12, (time - drawn.at) / 1000) : 0.016
  drawn.at = time
  if (now() > weather.until) rollWeather()
  if (swarms.length && !wantsLessMotion()) drawAir(dt)
  watchGround()
  if (weather.kind === 'storm' && now() > weather.thAt) {
    weather.thAt = now() + 1000 * ri(9, 22)
    bolt()
  }
  if (weather.kind === 'starsky') shootStar()
}

type News = [sounds: Parameters<typeof sfx>[0][], icon?: string]

/** What the player hears and reads of a new weather. */
const NEWS: Partial<Record<WeatherKind, News>> = {
  rainbow: [['sparkle'], 'fxrainbow'],
  snow: [['snowchime'], 'snowflake'],
  storm: [['thunder', 'windgust'], 'storm'],
  rain: [['rainstart']],
  wind: [['windgust']],
}

function announce(kind: WeatherKind): void {
  const [sounds, icon] = NEWS[kind] ?? [[]]
  if (icon) toast(weatherName(), icon)
  for (const sound of sounds) sfx(sound)
}

/** Hangs the layers into the scene, and goes on with the weather of the last visit. */
export function beginWeather(): void {
  const stage = $('#stage')
  if (begun || !stage) return
  begun = true
  const layer = (id: string) => h('div', { id, 'aria-hidden': 'true' })
  $('#glowfx')?.after(layer('wxclouds'))
  $('#decor')?.before(layer('wxground'))
  $('#poops')?.before(layer('wx'))
  stage.append(layer('wx-flash'))
  restoreWeather()
}

/** The light that falls on clouds and on what lies on the ground. */
function shade(): void {
  const [top] = (own(BGS, S.bg) ?? BGS.meadow).night
  $('#stage')?.style.setProperty('--air', mixc('#ffffff', top, 0.82 * (1 - SUN.k)))
  fitClouds()
}

export function install(): void {
  tickSec.layer(inner => () => {
    beginWeather()
    inner()
  })
  anim.layer(inner => timestamp => {
    inner(timestamp)
    quietly(weatherFrame)
  })
  weatherBegan.on((kind, announced) => {
    renderWeather()
    topbar()
    if (announced && scr === 'home' && S.onboarded) announce(kind)
  })
  homeDrawn.on(followScene)
  screenShown.on(followScene)
  skyPainted.on(shade)
  const calm = () => {
    calmStorm()
    clearStar()
  }
  document.addEventListener('visibilitychange', () => document.hidden && calm())
  addEventListener('pagehide', calm)
}
