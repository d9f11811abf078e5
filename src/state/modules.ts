import type { Module } from '../core/module'
import * as profiles from './profiles'
import * as saveCode from './save-code'
import * as savePort from './save-port'
import * as schema from './schema'

/** What stores the game. */
export const modules: Module[] = [savePort, schema, profiles, saveCode]
