// The sound's own tables, and the tools that measure it.

import { scheduleEnvironment } from '../audio/ambience'
import * as combat from '../audio/combat-cues'
import { applyVol } from '../audio/engine'
import { foley } from '../audio/foley'
import { gameNotes } from '../audio/game-cues'
import { gardenNotes } from '../audio/garden-cues'
import { instrument } from '../audio/instruments'
import { BUS_NAMES } from '../audio/levels'
import { createGraph } from '../audio/mixer'
import { renderPreview } from '../audio/preview'
import * as checks from '../audio/recording-checks'
import * as recordings from '../audio/recordings'
import { composedScores } from '../audio/scores'
import { scheduleEvent } from '../audio/sequencer'
import { environment, worldOnScreen } from '../audio/surroundings'
import { GAME_SCORES, gameTrack, WORLD_PROFILES } from '../audio/tracks'
import { insectNotes, visibleWorldNotes, worldNotes } from '../audio/world-notes'
import { DEBUG } from '../core/dom'

/**
 * Builds the track of each game on each call and turns it into text. Two games with the same track
 * then give equal strings, which a set can compare, while two separately built objects would never
 * count as equal.
 */
const motifs = () =>
  Object.fromEntries(Object.keys(GAME_SCORES).map(id => [id, JSON.stringify(gameTrack(id))]))

export const ZibboAudio004 = {
  version: 2,
  worldProfiles: WORLD_PROFILES,
  gameScores: GAME_SCORES,
  // Builds the tracks only when somebody reads the field. The result is a fresh object each time,
  // so changing it doesn't change the game's scores.
  get gameMotifs() {
    return motifs()
  },
  busNames: [...BUS_NAMES],
  // Counts at the moment of the call. With ten games of which two share a track, games would be 10
  // and uniqueMotifs 9, so a difference between the two shows a repeated track. The last two
  // fields are fixed statements and measure nothing.
  audit: () => ({
    worlds: Object.keys(WORLD_PROFILES).length,
    games: Object.keys(GAME_SCORES).length,
    uniqueMotifs: new Set(Object.values(motifs())).size,
    buses: BUS_NAMES.length,
    procedural: true,
    externalAssets: 0,
  }),
  apply: applyVol,
  environment,
  engine: {
    createGraph,
    scheduleEvent,
    scheduleEnvironment,
    gardenNotes,
    combatNotes: combat.combatNotes,
    gameNotes,
    worldNotes,
    instrument,
    foley,
    insectNotes,
    visibleWorldNotes,
  },
  renderPreview,
}

export const ZibboMusic004Data = {
  version: 1,
  codec: 'ogg/vorbis',
  offline: true,
  tracks: recordings.recordings,
}

/**
 * Spreading false adds no key, so seekForProbe exists only while DEBUG is truthy.
 */
export const ZibboMusic004 = {
  version: 3,
  worldBindings: {},
  loopStatus: checks.loopStatus,
  play: recordings.playRecording,
  stop: recordings.stopRecording,
  // A function, because a plain field would keep the value that the player had when this module
  // was loaded.
  ready: () => recordings.player.ready,
  release: recordings.release,
  audit: checks.audit,
  snapshot: checks.snapshot,
  decodeForProbe: recordings.decode,
  renderProbe: checks.renderProbe,
  ...(DEBUG && { seekForProbe: recordings.seek }),
}

export const ZibboMusic007 = {
  version: 1,
  origin: 'Composed for Zibbo, and played by the game itself',
  // Asks composedScores again on each read, and only then.
  get scores() {
    return composedScores()
  },
  world: worldOnScreen,
}
