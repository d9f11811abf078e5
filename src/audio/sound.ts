// The calls by which the rest of the game is heard.
export { stopVisibleWorldCues, visibleWorldCue } from './ambience'
export { combatCue, faint, swoosh2, thud } from './combat-cues'
export { gameEnd, sfx } from './effects'
export { applyVol, ensure, resume } from './engine'
export {
  depthsClosed,
  depthsOpened,
  gameClosed,
  gameOpened,
  gamePaused,
  gameStarted,
  gameWentOn,
} from './game-sounds'
export { gardenCue } from './garden-cues'
export { homeMusic } from './home-music'
export { lullaby } from './lullaby'
export { play, stopMusic } from './music'
export { seq } from './sequencer'
export { inTheDepths, isFarewell, openRun } from './surroundings'
export { box, playNotes, voice } from './voices'
