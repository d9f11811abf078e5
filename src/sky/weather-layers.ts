import { PetArt } from '../art/painted/pictures'
import { sfx } from '../audio/sound'
import { isBusyAround, petMoved } from '../care/home/pet-motion'
import { mixc } from '../core/colour'
import { $, $$, h } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { own } from '../core/numbers'
import { ri } from '../core/random'
import { now } from '../core/time'
import { BGS } from '../economy/backgrounds'
import { atRest, homeDrawn } from '../shell/home-refresh'
import { screenShown } from '../shell/screens'
import { eachSecond } from '../shell/start'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { scr } from '../shell/ui'
import { S } from '../state/game-state'
import type { Box } from '../world/model/geometry'
import { airy } from './airy'
import { driftOn, driftOnly, driftsQuickly } from './drift'
import { groundBox, landing, paintGround, watchGround } from './ground-weather'
import { bolt, calmStorm } from './lightning'
import { isIndoors, sceneKey, seesSky } from './scene-clock'
import { month, season } from './season'
import { seasonMist, seasonSheets } from './seasons'
import { hangSheets, moveSheets, type SheetName, sheetsHang } from './sheets'
import { clearStar, shootStar } from './shooting-star'
import { skyBand, skyPainted, twinkle } from './sky'
import { type Splashes, splashing } from './splashes'
import { SUN } from './sun'
import {
  isOver,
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

const px = (value: number) => `${value.toFixed(1)}px`

const veil = '<div class="wxveil"></div>'

const fog = () =>
  veil + [0, 1, 2].map(i => airy('weather-mist', 'wxfog', `top:${22 + 20 * i}%`, 52 + 20 * i)).join('')

/** Nine leaves in three whirls: what turns together costs a phone as much as one. */
function leaves(): string {
  const frost = season() === 0 ? 4 : 0
  const sheet = `background-image:url(${PetArt.url('weather-leaves-atlas')})`
  const leaf = (i: number) => {
    const [away, angle] = [34 + ((29 * i) % 46), 2.1 * i + 0.4]
    const place = `left:${px(away * Math.cos(angle))};top:${px(away * Math.sin(angle))};width:${18 + 6 * (i % 3)}px`
    return `<i class="wxleaf" style="${sheet};${place};background-position-x:${((frost + (i % 4)) / 7) * 100}%"></i>`
  }
  return [0, 1, 2]
    .map(
      i =>
        `<div class="wxwhirl" style="--i:${i};top:${24 + 22 * ((2 * i) % 3)}%;animation-duration:${6 + 1.7 * i}s;animation-delay:${2.1 * i}s">${[0, 1, 2].map(k => leaf(3 * i + k)).join('')}</div>`,
    )
    .join('')
}

/** What hangs in the air by itself. */
const AIR: Partial<Record<WeatherKind, () => string>> = {
  rain: () => veil,
  storm: () => veil,
  snow: () => veil,
  fog,
  wind: leaves,
  heat: () => veil + airy('weather-mist', 'wxheat'),
  rainbow: () => `<img class="wxbow" src="${PetArt.url('weather-rainbow')}" alt="">`,
}

/** What falls in great numbers. */
const FALLS: Partial<Record<WeatherKind, SheetName>> = { rain: 'rain', storm: 'storm', snow: 'snow' }

/** How many drops a second are seen to land. */
const LANDING: Partial<Record<WeatherKind, number>> = { rain: 13, storm: 18 }

/** Milliseconds from one look at the sky to the next; the browser moves what is fast. */
const PICTURE = 60

let begun = false
const drawn = { scene: '', at: 0 }

/** So much of the sky must be left below the bars, or the clouds go behind them. */
const MOST_COVERED = 0.45

function drawClouds(): void {
  const [count, colour, drift] = CLOUDS[weatherKind()] ?? [0, '', 0]
  $('#wxclouds')!.innerHTML = Array.from({ length: count }, (_, i) => {
    const place = `top:${3 + 7 * i}%;left:${-30 + 38 * i}%`
    return airy(`weather-cloud-${i + 1}`, 'wxcloud', `--colour:${colour};${place}`, drift + 12 * i)
  }).join('')
  fitClouds()
}

/** Keeps the clouds within the free sky, below the bars if there is enough of it; where there is none, they don't show. */
export function fitClouds(): void {
  const clouds = [...($('#wxclouds')?.children ?? [])] as HTMLElement[]
  const band = clouds.length ? skyBand() : null
  const stage = $('#stage')
  if (!band || !stage) return
  const { clientWidth: w, clientHeight: h } = stage
  const bars = ($('#stats')?.getBoundingClientRect().bottom ?? 0) - stage.getBoundingClientRect().top
  const top = band.bottom - bars > MOST_COVERED * band.bottom ? bars : 0
  const high = band.bottom - top
  const width = Math.min(0.6 * w, 0.62 * Math.min(w, h), (high * 0.85) / 0.34)
  const room = Math.max(0, high - 0.34 * width)
  clouds.forEach((cloud, i) => {
    cloud.hidden = band.bottom < 28
    cloud.style.width = `${Math.round(width)}px`
    cloud.style.top = `${Math.round(top + (room * i) / Math.max(1, clouds.length - 1))}px`
  })
}

/** Pixels of the canvas to one of the page: a phone pays for each of them in every picture. */
const FINE = 0.75

/** The canvas over the free ground, and the drops that land there; in dry weather there is none. */
let shower: { ctx: CanvasRenderingContext2D; ground: Box; splashes: Splashes } | null = null

function hangShower(kind: WeatherKind): void {
  shower = null
  const perSecond = LANDING[kind]
  const ground = groundBox()
  if (!perSecond || !ground || wantsLessMotion()) return
  const { x, y, w, h: high } = ground
  const place = `left:${px(x)};top:${px(y)};width:${px(w)};height:${px(high)}`
  const canvas = h('canvas', { id: 'wx-rain', style: place }) as HTMLCanvasElement
  canvas.width = Math.max(1, FINE * w)
  canvas.height = Math.max(1, FINE * high)
  $('#wx')!.append(canvas)
  const ctx = canvas.getContext('2d')
  if (!ctx) return
  ctx.setTransform(FINE, 0, 0, FINE, -FINE * x, -FINE * y)
  shower = { ctx, ground, splashes: splashing(perSecond, landing) }
}

function drawShower(dt: number): void {
  if (!shower) return
  const { ctx, ground, splashes } = shower
  ctx.clearRect(ground.x, ground.y, ground.w, ground.h)
  if (!wantsLessMotion()) splashes(ctx, dt)
}

/** What drifts past: clouds and fog a little to and fro, the mist of a season over the whole place. */
function letDrift(): void {
  const width = $('#wx')!.clientWidth
  const list = [...$$('#stage > :is(#wxclouds, #wx) > .wxairy[data-pace]')]
  driftOnly(
    list.map((element, i) => {
      const [own, pace] = [element.offsetWidth, Number(element.dataset.pace)]
      const way = element.classList.contains('wxmist')
        ? { from: -own, to: width, returns: false }
        : { from: -0.12 * own, to: 0.1 * own, returns: true }
      return { element, pace, phase: 0.37 * i, ...way }
    }),
  )
}

/** The shown place, and the month, which has snow, petals or mist of its own. */
const sceneNow = () => `${sceneKey()}|${month()}`

/** Builds the weather of the shown place anew. */
export function renderWeather(): void {
  if (!begun) return
  calmStorm()
  clearStar()
  Object.assign(drawn, { scene: sceneNow(), at: 0 })
  const kind = isIndoors() ? null : weatherKind()
  const layer = $('#wx')!
  layer.className = kind ? `wx-${kind}${weather.isNew ? ' wx-new' : ''}` : ''
  $('#stage')!.dataset.weather = kind ?? ''
  layer.innerHTML = kind ? (AIR[kind]?.() ?? '') + seasonMist() : ''
  paintGround(kind)
  if (!kind) {
    $('#wxclouds')!.replaceChildren()
    shower = null
    driftOnly([])
    return
  }
  drawClouds()
  hangSheets(
    layer,
    [FALLS[kind], ...seasonSheets(kind)].filter(name => name !== undefined),
  )
  hangShower(kind)
  letDrift()
}

/** Another place, player or month, or another shape of the page: the weather is there already. */
function followScene(): void {
  if (!begun || sceneNow() === drawn.scene) return
  weather.isNew = false
  renderWeather()
}

/** One picture of the weather. */
export function weatherFrame(time = performance.now()): void {
  if (!begun || !seesSky()) return
  moveSheets(time)
  twinkle(time)
  if (time - drawn.at < PICTURE) return
  const dt = drawn.at ? Math.min(0.12, (time - drawn.at) / 1000) : 0.016
  drawn.at = time
  if (isOver(weather.until)) rollWeather()
  drawShower(dt)
  driftOn(time)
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

export function announceWeather(kind: WeatherKind): void {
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
  // The sky was painted before there was weather
  shade()
  restoreWeather()
}

/** The light that falls on clouds and on what lies on the ground. */
function shade(): void {
  const [top] = (own(BGS, S.bg) ?? BGS.meadow).night
  $('#stage')?.style.setProperty('--air', mixc('#ffffff', top, 0.82 * (1 - SUN.k)))
  fitClouds()
}

export function install(): void {
  eachSecond.on(beginWeather)
  petMoved.on(weatherFrame)
  isBusyAround.layer(inner => () => sheetsHang() || driftsQuickly() || inner())
  weatherBegan.on((kind, announced) => {
    atRest(renderWeather)
    topbar()
    if (announced && scr === 'home' && S.onboarded) announceWeather(kind)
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
