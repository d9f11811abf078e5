import type { Module } from '../core/module'
import * as awards from './awards/pack'
import * as giftDialog from './gift-dialog'
import * as oneTimeNotices from './one-time-notices'
import * as published from './published-later'
import * as shop from './shop'
import * as sideExperience from './side-experience'
import * as toyPlay from './toy-play'

/** What can wait until the first picture is there. */
export const modules: Module[] = [
  awards,
  giftDialog,
  oneTimeNotices,
  shop,
  sideExperience,
  toyPlay,
  published,
]
