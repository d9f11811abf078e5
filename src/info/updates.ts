/*
 * Switches updates on where the app can update itself, and publishes one frozen object for driving
 * them. Until `install` has run, or where it returns early, that object says only `enabled:
 * false`.
 */
import { autoCheckChosen } from './consent'
import { openUpdates, install as prepareDialog } from './update-dialog'
import { install as addRows } from './update-row'
import { updatesItself } from './update-state'
import { check, checkAlone, checkAnew, checkOnStart, notes, refresh, update } from './updater'

const FIRST_CHECK = 600

let updater: Readonly<{ enabled: boolean }> = Object.freeze({ enabled: false })

/** Whether this edition of the app updates itself. */
export const updatesAreOn = (): boolean => updater.enabled

/**
 * A getter, because `install` replaces the object: a plain property would keep the disabled one.
 */
export const published = {
  get VelmoUpdater004() {
    return updater
  },
}

export function install(): void {
  if (!updatesItself()) return
  // Hands out a copy, so callers can't change the state the updater works with.
  const state = () => ({ ...update })
  updater = Object.freeze({ enabled: true, open: openUpdates, notes, check, checkOnStart, refresh, state })
  prepareDialog()
  addRows()
  autoCheckChosen.on(choice => {
    if (choice === 'yes') checkAnew()
  })
  // Consent is looked up when the timer fires, not now.
  setTimeout(checkAlone, FIRST_CHECK)
}
