/*
 * Puts the modules that come after the first picture through their start, and does so merely by
 * being imported, since the work stands at top level. index.ts imports it in a timeout after the
 * first animation frame, when play has already begun, and fetches phone-later.ts only once this
 * import has finished. A screen that the player has opened in the meantime is drawn once more at
 * the end.
 */
import * as sound from '../audio/published-later'
import * as illnessGuard from '../care/illness-guard'
import { type Module, publish, startStep } from '../core/module'
import * as economy from '../economy/later-modules'
import * as games from '../games/later-modules'
import * as garden from '../garden/later-modules'
import * as info from '../info/modules'
import * as morePages from '../info/more-pages'
import * as menuPages from '../info/published'
import * as codes from '../multi/code-modules'
import * as live from '../multi/live/live'
import * as liveWiring from '../multi/live/wiring'
import * as nearby from '../multi/nearby'
import * as nearbyEntry from '../multi/nearby-entry'
import * as rooms from '../multi/published'
import * as roomMatch from '../multi/room-match'
import * as roomPanel from '../multi/room-panel'
import * as visitors from '../multi/visitors'
import * as onlineEntry from '../online/entry'
import * as computerResults from '../online/matches/computer-results'
import * as online from '../online/modules'
import { show } from '../shell/screens'
import { scr } from '../shell/ui'
import * as sky from '../sky/later-modules'

/** The second floor plan: what neither the title nor the home screen needs. */
const modules: Module[] = [
  morePages,
  ...codes.modules,
  ...games.modules,
  ...economy.modules,
  ...sky.modules,
  ...garden.modules,
  ...info.modules,
  live,
  liveWiring,
  nearby,
  roomPanel,
  roomMatch,
  nearbyEntry,
  onlineEntry,
  ...online.modules,
  visitors,
  computerResults,
  illnessGuard,
  sound,
  rooms,
  menuPages,
]

// The steps go over the whole list one after the other, not module by module, as index.ts does
// with the first list. A module added to the list takes part in all three.
startStep(modules, 'install')
startStep(modules, 'ready')
startStep(modules, 'late')
publish(modules)
// Whoever was quicker than all this sees what has come
if (scr !== 'home' && scr !== 'brutplatz') show(scr)
