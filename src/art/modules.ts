import type { Module } from '../core/module'
import * as pictures from './painted/pictures'
import * as species from './species'

/** What can be drawn. */
export const modules: Module[] = [pictures, species]
