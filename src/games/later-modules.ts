import type { Module } from '../core/module'
import * as catalogue from './catalogue'
import * as games from './games'
import * as hall from './hall'
import * as lifecycle from './lifecycle'
import * as result from './result'
import * as run from './run'
import * as fruitRain from './solo/fruit-rain'

/** The hall and its games. */
export const modules: Module[] = [catalogue, run, lifecycle, games, result, hall, fruitRain]
