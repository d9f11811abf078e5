/*
 * Puts the phone's later modules through their start, at top level and so at the moment of import.
 * index.ts imports it only on the phone and only after later.ts has run to its end, so what those
 * modules set up is already there. The menu is drawn again if the player is looking at it.
 */
import { type Module, publish, startStep } from '../core/module'
import * as updateGate from '../info/update-gate'
import * as updates from '../info/updates'
import * as careStream from '../online/mirror/care-stream'
import * as mirror from '../online/mirror/published'
import * as serverGames from '../online/mirror/server-games'
import { drawMore } from '../shell/pages/more'
import { scr } from '../shell/ui'
import * as backupSnapshot from '../state/phone/backup-snapshot'
import * as cloudBackup from '../state/phone/cloud-backup'
import * as cloudChooser from '../state/phone/cloud-chooser'
import * as codeRounds from '../state/phone/code-rounds'
import * as legacySnapshot from '../state/phone/legacy-snapshot'
import * as routes from '../state/phone/play-mode-routes'
import * as presence from '../state/phone/presence'
import * as recoveryCopies from '../state/phone/recovery-copies'
import * as restore from '../state/phone/restore'
import * as restoreAtStart from '../state/phone/restore-at-start'
import * as servicesCard from '../state/phone/services-card'

/** What only the phone needs, as soon as the games and all else that comes later are there. */
const modules: Module[] = [
  routes,
  backupSnapshot,
  legacySnapshot,
  restore,
  recoveryCopies,
  restoreAtStart,
  cloudBackup,
  cloudChooser,
  presence,
  codeRounds,
  servicesCard,
  careStream,
  serverGames,
  mirror,
  updates,
  updateGate,
]

// Same order as for the earlier lists: the whole list is installed before the first ready, and
// published after late. Nobody waits for this import, so play is already going on meanwhile.
startStep(modules, 'install')
startStep(modules, 'ready')
startStep(modules, 'late')
publish(modules)
// Whoever was quicker than all this sees what has come
if (scr === 'more') drawMore()
