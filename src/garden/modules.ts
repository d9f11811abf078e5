import type { Module } from '../core/module'
import * as goods from './activity-goods'
import * as decoSlots from './deco-slots'
import * as diary from './diary'
import * as dishes from './dishes'
import * as expeditions from './expedition-dialog'
import * as festivals from './festivals'
import * as journal from './journal'
import * as meadow from './meadow'
import * as memoryPages from './memory-pages'
import * as model from './model'
import * as ownedGardens from './owned-gardens'
import * as weeklyQuests from './weekly-quests'
import * as worldGardens from './world-gardens'

/** What grows. */
export const modules: Module[] = [
  goods,
  dishes,
  model,
  ownedGardens,
  journal,
  diary,
  weeklyQuests,
  festivals,
  memoryPages,
  expeditions,
  meadow,
  decoSlots,
  worldGardens,
]
