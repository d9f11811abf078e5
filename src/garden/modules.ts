import type { Module } from '../core/module'
import * as goods from './activity-goods'
import * as decoSlots from './deco-slots'
import * as dishes from './dishes'
import * as expeditions from './expedition-dialog'
import * as journal from './journal'
import * as meadow from './meadow'
import * as memoryPages from './memory-pages'
import * as published from './published'
import * as worldGardens from './world-gardens'

/** What grows. */
export const modules: Module[] = [
  goods,
  dishes,
  journal,
  memoryPages,
  expeditions,
  meadow,
  decoSlots,
  worldGardens,
  published,
]
