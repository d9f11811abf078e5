import type { Module } from '../core/module'
import * as channel from './channel'
import * as identity from './identity'
import * as matchOptions from './match-options'

/** The order counts: who comes first hears the phone app's events first. */
export const modules: Module[] = [identity, channel, matchOptions]
