import type { Module } from '../core/module'
import * as catalogue from './idle/catalogue'
import * as encounters from './idle/encounters'
import * as outings from './idle/outings'

/** What comes to the pet's mind when it has been home for a while. */
export const modules: Module[] = [catalogue, encounters, outings]
