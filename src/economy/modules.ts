import type { Module } from '../core/module'
import * as calendarDialog from './calendar-dialog'
import * as capsules from './capsules'
import * as dailyBudget from './daily-budget'
import * as gifts from './gifts'
import * as loginCalendar from './login-calendar'
import * as milestoneGoods from './milestone-goods'
import * as ownership from './ownership'
import * as retiredBackgrounds from './retired-backgrounds'
import * as taskDialog from './task-dialog'
import * as taskJournal from './task-journal'
import * as tradingPost from './trading-post'
import * as welcomeBack from './welcome-back'

/** What can be had, and who has it. */
export const modules: Module[] = [
  ownership,
  milestoneGoods,
  retiredBackgrounds,
  gifts,
  capsules,
  tradingPost,
  welcomeBack,
  dailyBudget,
  loginCalendar,
  taskJournal,
  calendarDialog,
  taskDialog,
]
