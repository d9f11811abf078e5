import type { Module } from '../core/module'
import * as goods from './activity-goods'
import * as diary from './diary'
import * as expeditions from './expedition-dialog'
import * as festivals from './festivals'
import * as journal from './journal'
import * as memoryPages from './memory-pages'
import * as model from './model'
import * as weeklyQuests from './weekly-quests'

/** What grows. */
export const modules: Module[] = [
  goods,
  model,
  journal,
  diary,
  weeklyQuests,
  festivals,
  memoryPages,
  expeditions,
]
