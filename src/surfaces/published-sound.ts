// What others call by name of the sound.

import * as ambience from '../audio/ambience'
import * as combat from '../audio/combat-cues'
import * as effects from '../audio/effects'
import { applyVol, engine, ensure, resume } from '../audio/engine'
import { minigameCue } from '../audio/game-cues'
import { gameMusic } from '../audio/game-sounds'
import { gardenCue } from '../audio/garden-cues'
import { homeMusic } from '../audio/home-music'
import { lullaby } from '../audio/lullaby'
import { play, stopMusic } from '../audio/music'
import { grumbleTummy } from '../audio/need-sounds'
import { env } from '../audio/notes'
import { allTracks } from '../audio/scores'
import { _sched, seq } from '../audio/sequencer'
import * as timeOfDay from '../audio/time-of-day'
import * as voices from '../audio/voices'

/**
 * The functions are taken over once, when this module is loaded. What hangs on the engine goes
 * through getters instead, so a context or graph that the engine gets later shows up here without
 * a new assignment. The getters have no setters: others can read these fields but not replace
 * them.
 */
export const AU = {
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
  get TRACKS() {
    return allTracks()
  },
  get ctx() {
    return engine.ctx
  },
  get graph004() {
    return engine.graph
  },
  // As long as the engine has no graph this gives undefined and doesn't throw. The same holds for
  // buses and limiter below, so callers must expect undefined.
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

export const TOD = {
  tick: timeOfDay.tick,
  onPhase: timeOfDay.onPhase,
  ritual: timeOfDay.dayLooked,
  // Calls lastPhase on each read; copied as a plain field, the phase would stay the one from
  // loading time.
  get last() {
    return timeOfDay.lastPhase()
  },
}
