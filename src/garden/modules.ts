import type { Module } from '../core/module'
import * as journal from './journal'
import * as model from './model'

/** What grows. */
export const modules: Module[] = [model, journal]
