import type { Module } from '../core/module'
import * as dialogs from './dialogs'
import * as festivalPage from './festival-page'
import * as meadowEffects from './meadow-effects'
import * as photoStudio from './photo-studio'
import * as published from './published-later'

/** What can wait until the first picture is there. */
export const modules: Module[] = [dialogs, meadowEffects, photoStudio, festivalPage, published]
