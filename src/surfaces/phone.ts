/*
 * Holds back the start of the phone's first modules until it is asked for, unlike the later lists,
 * which start on import.
 */
import { type Module, publish, startStep } from '../core/module'
import * as adoption from '../state/phone/adoption'
import * as hold from '../state/phone/hold'
import * as playMode from '../state/phone/play-mode'
import * as readyActions from '../state/phone/ready-actions'
import * as saveCauses from '../state/phone/save-causes'
import * as saveFailure from '../state/phone/save-failure'
import * as saveSession from '../state/phone/save-session'

/** The floor plan of what only the phone needs, before play begins. */
const modules: Module[] = [saveSession, hold, readyActions, saveFailure, saveCauses, adoption, playMode]

/**
 * To be called once, after the steps in index.ts and before begin(). The import is set off early
 * and may arrive at any time, so top-level code here could not keep to that order.
 */
export function start(): void {
  startStep(modules, 'install')
  startStep(modules, 'ready')
  startStep(modules, 'late')
  publish(modules)
}
