import type { Module } from '../core/module'
import * as areas from './areas'
import * as bubbleAnchor from './bubble-anchor'
import * as measures from './measures'
import * as migrations from './model/migrations'
import * as roaming from './roaming'
import * as roamingFrame from './roaming-frame'
import * as start from './start'

/** The places around the home. */
export const modules: Module[] = [migrations, measures, areas, start, roaming, roamingFrame, bubbleAnchor]
