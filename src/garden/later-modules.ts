import type { Module } from '../core/module'
import * as festivalPage from './festival-page'
import * as photoStudio from './photo-studio'

/** What can wait until the first picture is there. */
export const modules: Module[] = [photoStudio, festivalPage]
