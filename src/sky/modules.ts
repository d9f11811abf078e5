import type { Module } from '../core/module'
import * as scenes from './idle/scenes'

/** What goes on under the open sky. */
export const modules: Module[] = [scenes]
