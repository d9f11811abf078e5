// The sound's own tables, and the tools that measure it.

import { DEBUG } from '../core/dom'
import { scheduleEnvironment } from './ambience'
import * as combat from './combat-cues'
import { applyVol } from './engine'
import { foley } from './foley'
import { gameNotes } from './game-cues'
import { gardenNotes } from './garden-cues'
import { instrument } from './instruments'
import { BUS_NAMES } from './levels'
import { createGraph } from './mixer'
import { renderPreview } from './preview'
import * as checks from './recording-checks'
import * as recordings from './recordings'
import { composedScores } from './scores'
import { scheduleEvent } from './sequencer'
import { environment, worldOnScreen } from './surroundings'
import { GAME_SCORES, gameTrack, WORLD_PROFILES } from './tracks'
import { insectNotes, visibleWorldNotes, worldNotes } from './world-notes'

/**
 * Each motif becomes JSON text, so that two of them can be compared by content; as objects, equal
 * motifs would still count as different.
 */
const motifs = () =>
  Object.fromEntries(Object.keys(GAME_SCORES).map(id => [id, JSON.stringify(gameTrack(id))]))

/**
 * The profiles and scores are the tables themselves, so a caller who changes them changes what the
 * other modules read; `busNames` is a copy.
 */
const ZibboAudio004 = {
  version: 2,
  worldProfiles: WORLD_PROFILES,
  gameScores: GAME_SCORES,
  // A getter, so that the motifs are written out when somebody reads them and not while the module
  // loads. Each read builds them anew.
  get gameMotifs() {
    return motifs()
  },
  busNames: [...BUS_NAMES],
  // `uniqueMotifs` equals `games` as long as no two games share a motif. `procedural` and
  // `externalAssets` are fixed statements, not measured.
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

/**
 * These are the records about the recordings, such as size and duration; the sound itself is
 * fetched when it is decoded.
 */
const ZibboMusic004Data = {
  version: 1,
  codec: 'ogg/vorbis',
  offline: true,
  tracks: recordings.recordings,
}

/**
 * `seekForProbe` exists in debug mode alone: spreading a false value adds no key.
 */
const ZibboMusic004 = {
  version: 3,
  worldBindings: {},
  loopStatus: checks.loopStatus,
  play: recordings.playRecording,
  stop: recordings.stopRecording,
  // Has to be a function, since every new request puts another promise into `player.ready`; a copy
  // taken here would stay the first one, which says false.
  ready: () => recordings.player.ready,
  release: recordings.release,
  audit: checks.audit,
  snapshot: checks.snapshot,
  decodeForProbe: recordings.decode,
  renderProbe: checks.renderProbe,
  ...(DEBUG && { seekForProbe: recordings.seek }),
}

const ZibboMusic007 = {
  version: 1,
  origin: 'Composed for Zibbo, and played by the game itself',
  // The first read composes the scores, later reads get the same object.
  get scores() {
    return composedScores()
  },
  world: worldOnScreen,
}

export const published = { ZibboAudio004, ZibboMusic004, ZibboMusic004Data, ZibboMusic007 }
