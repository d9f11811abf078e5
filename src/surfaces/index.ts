import * as art from '../art/modules'
import * as audio from '../audio/modules'
import * as care from '../care/modules'
import { onPhone } from '../core/host'
import { type Module, publish, startStep } from '../core/module'
import * as economy from '../economy/modules'
import * as games from '../games/modules'
import * as garden from '../garden/modules'
import * as shell from '../shell/modules'
import { begin, boot } from '../shell/start'
import * as sky from '../sky/modules'
import * as state from '../state/modules'
import * as world from '../world/modules'
import * as debugTools from './debug-tools'
import { owners } from './saved-fields'

// What stores the game on the phone has to be there before play begins; a browser never fetches it
const phone = onPhone() && import('./phone')

/** The floor plan: the rooms in the order in which they are set up. */
const rooms = [art, shell, economy, care, garden, games, sky, world, audio]
const modules: Module[] = [...state.modules, ...owners, ...rooms.flatMap(room => room.modules), debugTools]

startStep(modules, 'install')
boot()
startStep(modules, 'ready')
startStep(modules, 'late')
publish(modules)

/** This file must not wait for it itself: what the phone adds needs the bundle that this file is in. */
async function play(): Promise<void> {
  if (phone) (await phone).start()
  begin()
  // The first picture comes first; a second later everything else can be called as if it had always been there
  requestAnimationFrame(() =>
    setTimeout(async () => {
      await import('./later')
      if (phone) import('./phone-later')
    }),
  )
}

play()
