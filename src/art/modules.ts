import type { Module } from '../core/module'
import * as allPictures from './painted/all-pictures'
import * as pictures from './painted/pictures'
import * as published from './published'
import * as species from './species'

/** What can be drawn. */
export const modules: Module[] = [allPictures, pictures, species, published]
