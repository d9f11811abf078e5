import '@fontsource/comfortaa/700.css'
import { shellCracks, softCracks } from '../art/eggs'
import { addPictures, type Delivered } from '../art/painted/catalogue'
import * as pictures from '../art/painted/pictures'
import * as family from '../care/rules/family'
import { type Module, publish, startStep } from '../core/module'
import * as taskJournal from '../economy/task-journal'
import { watchWrites } from '../garden/observer'
import * as saveSession from '../state/phone/save-session'
import * as schema from '../state/schema'
import type { BuddyOptions } from './box'
import { BuddyEngine } from './engine'
import * as feeding from './feeding'
import * as foodMenu from './food-menu'
import { BUDDY_MOTION } from './reduced-motion'
import * as sharedSave from './shared-save'
import * as speech from './speech'
import './pet.css'

/** The painted pictures of the pet, its food and what lies around it. */
const PAINTED = import.meta.glob<Record<string, Delivered>>(
  '../art/painted/delivered/{coats,icons,garden,outside}.json',
  { eager: true, import: 'default' },
)

/**
 * The floor plan of a page on which the pet lives outside the game. Of the saved fields only those have their owners
 * here that the pet is drawn from; a deed leaves all others as they are stored.
 */
const modules: Module[] = [
  ...[
    { install: () => addPictures(Object.values(PAINTED)) },
    { install: () => shellCracks.fill(softCracks) },
    pictures,
    schema,
    family,
    taskJournal,
    { install: watchWrites },
    saveSession,
  ],
  ...[feeding, foodMenu, speech, sharedSave],
]

/** Sets up what a pet needs outside the game. */
export function prepare(): void {
  startStep(modules, 'install')
  publish(modules)
}

/** Lets the pet out. */
export function letOut(options: BuddyOptions): void {
  publish([{ published: { BuddyEngine, BUDDY_MOTION, ENGINE: BuddyEngine(options) } }])
}
