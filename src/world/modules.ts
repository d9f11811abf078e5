import type { Module } from '../core/module'
import * as areas from './areas'
import * as measures from './measures'
import * as migrations from './model/migrations'
import * as start from './start'

/** The places around the home. */
export const modules: Module[] = [migrations, measures, areas, start]
