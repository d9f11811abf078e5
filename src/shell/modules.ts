import type { Module } from '../core/module'
import * as accessibility from './accessibility'
import * as dialog from './dialog'
import * as frame from './frame'
import * as layout from './layout'
import * as more from './pages/more'
import * as picker from './pages/profile-picker'
import * as settings from './pages/settings'
import * as title from './pages/title'
import * as particles from './particles'
import * as published from './published'
import * as quiet from './quiet'
import * as release from './release'
import * as screenArt from './screen-art'
import * as screens from './screens'
import * as shyAnswer from './shy-answer'
import * as start from './start'
import * as texts from './texts'
import * as topBar from './top-bar'

/** The page, its screens and what lies over them. */
export const modules: Module[] = [
  layout,
  frame,
  texts,
  screens,
  topBar,
  dialog,
  shyAnswer,
  particles,
  start,
  quiet,
  release,
  picker,
  title,
  more,
  settings,
  screenArt,
  accessibility,
  published,
]
