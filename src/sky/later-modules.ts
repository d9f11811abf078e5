import type { Module } from '../core/module'
import * as calendarEvents from './calendar-events'
import * as catalogue from './idle/catalogue'
import * as encounters from './idle/encounters'
import * as outings from './idle/outings'
import * as landChange from './land-change'
import * as published from './published-later'
import * as rituals from './rituals'
import * as seasons from './seasons'
import * as sway from './sway'
import * as tilt from './tilt'
import * as weatherLayers from './weather-layers'
import * as wildlife from './wildlife'

/** What comes to the pet's mind when it has been home for a while, and what the sky and the year bring. */
export const modules: Module[] = [
  catalogue,
  encounters,
  outings,
  wildlife,
  sway,
  weatherLayers,
  landChange,
  seasons,
  calendarEvents,
  rituals,
  tilt,
  published,
]
