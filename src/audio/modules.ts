import type { Module } from '../core/module'
import * as firstTouch from './first-touch'

/** What can be heard. */
export const modules: Module[] = [firstTouch]
