import type { Module } from '../core/module'
import * as firstTouch from './first-touch'
import * as homeMusic from './home-music'
import * as lullaby from './lullaby'
import * as needSounds from './need-sounds'
import * as pausing from './pausing'
import * as published from './published'
import * as recordings from './recordings'
import * as timeOfDay from './time-of-day'

/** What can be heard. */
export const modules: Module[] = [
  firstTouch,
  pausing,
  recordings,
  homeMusic,
  lullaby,
  needSounds,
  timeOfDay,
  published,
]
