import type { Module } from '../core/module'
import * as fightTexts from './combat/texts'

/** What the home screen, the hall and a save must know of the games; the games themselves come later. */
export const modules: Module[] = [fightTexts]
