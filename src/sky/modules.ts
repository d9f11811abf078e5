import type { Module } from '../core/module'
import * as calendar from './calendar'
import * as memory from './idle/memory'
import * as scenes from './idle/scenes'
import * as weather from './weather'

/** What goes on under the open sky. */
export const modules: Module[] = [weather, calendar, memory, scenes]
