/*
 * Bundles the functions of the depths from several modules into one object, with a second one for
 * trying things out. It keeps no state of its own: the getters read the shared depths object.
 */
import { now } from '../../core/time'
import { layEgg } from '../../economy/awards/eggs-depths'
import { S } from '../../state/game-state'
import { markDirty } from '../../state/save'
import { depthFight, playTurn } from './depth-fight'
import { refreshFight } from './depth-fight-view'
import { depths, layer, showLayer, wait } from './depth-layer'
import {
  closeDepths,
  drawLobby,
  drawRoom,
  finishRun,
  meetCrossroads,
  openDepths,
  startRun,
  winRoom,
} from './depths'

/** The depths, as the phone app and the console know them. */
export const TIEFEN = {
  open: openDepths,
  close: closeDepths,
  lobby: drawLobby,
  newRun: startRun,
  roomcard: drawRoom,
  event: meetCrossroads,
  fight: depthFight,
  turn: playTurn,
  updateUI: refreshFight,
  winRoom,
  finish: finishRun,
  wait,
  ensure: showLayer,
  get el() {
    return layer()
  },
  // A getter, since a plain property would keep the run as it stood when the module loaded.
  get run() {
    return depths.run
  },
  get fast() {
    return depths.fast
  },
  get rival() {
    return depths.rival
  },
}

/** For trying things out. */
export const DEPTH_TOOLS = {
  depths() {
    openDepths()
    depths.fast = true
  },
  // Anything but 'm', even no argument, lays an 'l' egg, and it goes into the live game state.
  rareEgg(rarity?: string) {
    layEgg(S, rarity === 'm' ? 'm' : 'l', now())
    markDirty()
  },
}
