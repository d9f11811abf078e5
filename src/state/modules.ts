import type { Module } from '../core/module'
import * as saveCode from './save-code'
import * as savePort from './save-port'

/** What stores the game. */
export const modules: Module[] = [savePort, saveCode]
