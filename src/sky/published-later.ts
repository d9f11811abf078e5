import { DEBUG } from '../core/dom'
import { S } from '../state/game-state'
import { checkDaily } from './calendar-events'
import { paintGround, watchGround } from './ground-weather'
import { answerQA } from './idle/asking'
import { pickPool } from './idle/lines'
import * as sceneSounds from './idle/sounds'
import { bolt, calmStorm } from './lightning'
import { ritual } from './rituals'
import { isIndoors, sceneKey, seesSky } from './scene-clock'
import { calendar, isSummer, month, season } from './season'
import { ambientKind, decorateSeason } from './seasons'
import { shootStar } from './shooting-star'
import { leanScene } from './tilt'
import * as model from './weather'
import * as layers from './weather-layers'
import { clearWildlife, wildlifeFrame } from './wildlife'

const { weather } = model

/** The weather, as others call it by name. */
const WX = {
  init: layers.beginWeather,
  restore: model.restoreWeather,
  roll: model.rollWeather,
  set: model.setWeather,
  sync: model.noteWeather,
  announce: layers.announceWeather,
  name: model.weatherName,
  icon: model.weatherIcon,
  mods: model.wxMods,
  render: layers.renderWeather,
  paintGround,
  fitClouds: layers.fitClouds,
  frame: layers.weatherFrame,
  bolt,
  shootStar,
  cancelEffects: calmStorm,
  sceneKey,
  visible: seesSky,
  indoor: isIndoors,
  get kind() {
    return weather.kind
  },
  get until() {
    return weather.until
  },
}

const PetWorldAmbient = { frame: wildlifeFrame, dispose: clearWildlife }

/** What lies on the ground; the weather that callers hand over is always the game's own. */
const PetGroundWeather043 = {
  paint: (_weather: unknown, kind: model.WeatherKind) => paintGround(seesSky() ? kind : null),
  frame: () => {
    watchGround()
    return ['rain', 'storm'].includes(weather.kind)
  },
  suspend: () => {
    paintGround(null)
  },
}

const EVT = {
  month,
  isDec: () => month() === 11,
  isOct: () => month() === 9,
  isSummer,
  summer: isSummer,
  ambientKind,
  checkDaily,
}

/** Tools for trying things out, on a page opened with `debug=1`. */
const TOOLS = {
  /** That weather, at once and without a word. */
  weather(kind: model.WeatherKind) {
    layers.beginWeather()
    model.setWeather(kind, true)
    weather.isNew = false
    layers.renderWeather()
    return kind
  },
  bolt() {
    layers.beginWeather()
    bolt()
  },
  /** Another month; nothing brings the real one back. */
  month(month?: number) {
    calendar.month = month ?? null
    layers.renderWeather()
  },
  /** April, and an egg to find. */
  easter() {
    calendar.month = 3
    delete S.evtSeen.eggday
    checkDaily()
  },
  wxKinds: () => Object.keys(model.WXK),
  wxMods: model.wxMods,
  season,
}

export const published = {
  AU: { ...sceneSounds },
  EVT,
  PetGroundWeather043,
  PetWorldAmbient,
  SCN: { answerQA, pickPool },
  TOD: { ritual },
  WX,
  __seasonDeco006: decorateSeason,
  __tilt: leanScene,
  wxMods: model.wxMods,
  wxKind: model.weatherKind,
  ...(DEBUG && { PETDBG: TOOLS }),
}
