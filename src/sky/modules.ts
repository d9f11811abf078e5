import type { Module } from '../core/module'
import * as scenes from './idle/scenes'
import * as published from './published'
import * as snowCover from './snow-cover'

/** What goes on under the open sky. */
export const modules: Module[] = [scenes, snowCover, published]
