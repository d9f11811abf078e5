import type { Module } from '../core/module'
import * as scenes from './idle/scenes'
import * as published from './published'

/** What goes on under the open sky. */
export const modules: Module[] = [scenes, published]
