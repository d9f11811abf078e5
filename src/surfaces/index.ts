import * as art from '../art/modules'
import * as audio from '../audio/modules'
import * as care from '../care/modules'
import type { Module } from '../core/module'
import * as economy from '../economy/modules'
import * as games from '../games/modules'
import * as garden from '../garden/modules'
import * as shell from '../shell/modules'
import { begin, boot } from '../shell/start'
import * as sky from '../sky/modules'
import * as state from '../state/modules'
import * as world from '../world/modules'
import * as debugTools from './debug-tools'
import * as published from './published'

/** The floor plan: the rooms in the order in which they are set up. */
const rooms = [art, shell, state, economy, care, garden, games, sky, world, audio]
const modules: Module[] = [...rooms.flatMap(room => room.modules), published, debugTools]

for (const module of modules) module.install?.()
boot()
for (const module of modules) module.ready?.()
for (const module of modules) module.late?.()
begin()
// The first picture comes first; a second later everything else can be called as if it had always been there
requestAnimationFrame(() => setTimeout(() => import('./later')))
