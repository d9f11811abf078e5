// What others call by name of the sound.

import * as ambience from './ambience'
import * as combat from './combat-cues'
import * as effects from './effects'
import { applyVol, engine, ensure, resume } from './engine'
import { minigameCue } from './game-cues'
import { gameMusic } from './game-sounds'
import { gardenCue } from './garden-cues'
import { homeMusic } from './home-music'
import { lullaby } from './lullaby'
import { play, stopMusic } from './music'
import { grumbleTummy } from './need-sounds'
import { env } from './notes'
import { allTracks } from './scores'
import { _sched, seq } from './sequencer'
import * as timeOfDay from './time-of-day'
import * as voices from './voices'

/**
 * Functions are handed over as they stand, while whatever is made or replaced later stands behind
 * a getter. A plain property would keep the value from the moment this module loaded.
 */
const AU = {
  ensure,
  resume,
  applyVol,
  sfx: effects.sfx,
  gameEnd: effects.gameEnd,
  voice: voices.voice,
  tone: voices.tone,
  noise: voices.noise,
  box: voices.box,
  pluck: voices.pluck,
  bassn: voices.bassn,
  pad: voices.pad,
  weltKlangfarbe: voices.worldTone,
  env,
  swoosh2: combat.swoosh2,
  thud: combat.thud,
  faint: combat.faint,
  combatCue: combat.combatCue,
  gardenCue,
  minigameCue,
  lullaby,
  grumbleTummy,
  seq,
  _sched,
  play,
  stopMusic,
  homeMusic,
  gameMusic004: gameMusic,
  startWorldAmbience004: ambience.startAmbience,
  stopWorldAmbience004: ambience.stopAmbience,
  visibleWorldCue: ambience.visibleWorldCue,
  stopVisibleWorldCues: ambience.stopVisibleWorldCues,
  // Reading this for the first time writes out all tracks, which is why it is not done at load.
  // Later reads return the same table.
  get TRACKS() {
    return allTracks()
  },
  // Can be empty until `ensure` has made the context, so callers have to check it.
  get ctx() {
    return engine.ctx
  },
  get graph004() {
    return engine.graph
  },
  // Undefined as long as there is no graph, instead of throwing; `buses` and `limiter` below do
  // the same.
  get master() {
    return engine.graph?.master
  },
  get buses() {
    return engine.graph?.buses
  },
  get limiter() {
    return engine.graph?.limiter
  },
  get fx() {
    return engine.fx
  },
  get mus() {
    return engine.mus
  },
}

const TOD = {
  tick: timeOfDay.tick,
  onPhase: timeOfDay.onPhase,
  ritual: timeOfDay.dayLooked,
  // Asks anew at each read, so the phase is not frozen at load.
  get last() {
    return timeOfDay.lastPhase()
  },
}

export const published = { AU, TOD }
