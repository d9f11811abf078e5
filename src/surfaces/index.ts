import * as species from '../art/species'
import * as eggs from '../care/rules/eggs'
import * as pets from '../care/rules/pet'
import * as petIndex from '../care/rules/pet-index'
import * as accessibility from '../shell/accessibility'
import * as backKey from '../shell/back-key'
import * as clearances from '../shell/clearances'
import * as dialog from '../shell/dialog'
import * as frame from '../shell/frame'
import * as layout from '../shell/layout'
import * as picker from '../shell/pages/profile-picker'
import * as title from '../shell/pages/title'
import * as particles from '../shell/particles'
import * as screens from '../shell/screens'
import * as bubble from '../shell/speech-bubble'
import * as start from '../shell/start'
import * as toasts from '../shell/toasts'
import * as topBar from '../shell/top-bar'
import * as profiles from '../state/profiles'
import * as savePort from '../state/save-port'
import * as schema from '../state/schema'

interface Module {
  /** What the module does to others: layers, rows, screens. */
  install?(): void
  /** What waits for the state and the finished page. */
  ready?(): void
  /** What comes after all of those. */
  late?(): void
}

/** The floor plan. Layers go on in this order, so the last one here runs first. */
const modules: Module[] = [
  layout,
  frame,
  savePort,

  // Repairs of a loaded state, in the order in which they run
  pets,
  petIndex,
  schema,
  eggs,
  profiles,

  // The shell
  species,
  screens,
  clearances,
  topBar,
  dialog,
  toasts,
  bubble,
  particles,
  backKey,
  start,
  picker,
  title,
  accessibility,
]

for (const module of modules) module.install?.()
start.boot()
for (const module of modules) module.ready?.()
for (const module of modules) module.late?.()
start.begin()
