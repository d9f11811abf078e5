import type { Module } from '../core/module'
import * as about from './about'
import * as guide from './guide'
import * as helpButtons from './help-buttons'
import * as notesView from './notes-view'

/** What tells about the game. */
export const modules: Module[] = [about, notesView, guide, helpButtons]
