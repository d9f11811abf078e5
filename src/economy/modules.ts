import type { Module } from '../core/module'
import * as calendarDialog from './calendar-dialog'
import * as milestoneGoods from './milestone-goods'
import * as published from './published'
import * as taskDialog from './task-dialog'
import * as tradingPost from './trading-post'

/** What can be had, and who has it. */
export const modules: Module[] = [milestoneGoods, tradingPost, calendarDialog, taskDialog, published]
