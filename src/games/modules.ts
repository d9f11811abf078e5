import type { Module } from '../core/module'
import * as depthCheckpoint from './combat/depth-checkpoint'
import * as dungeons from './combat/dungeons'
import * as league from './combat/league'
import * as fightTexts from './combat/texts'
import * as saved from './saved'

/** What the home screen, the hall and a save must know of the games; the games themselves come later. */
export const modules: Module[] = [saved, league, dungeons, depthCheckpoint, fightTexts]
