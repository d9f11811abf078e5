import type { Module } from '../core/module'
import * as published from './published'
import * as saveCode from './save-code'
import * as savePort from './save-port'
import * as twoTabs from './two-tabs'

/** What stores the game. */
export const modules: Module[] = [savePort, saveCode, twoTabs, published]
