// The calls by which the rest of the game is heard.
export { sfx } from './effects'
export { applyVol, ensure, resume } from './engine'
export { homeMusic } from './home-music'
export { play, stopMusic } from './music'
export { seq } from './sequencer'
export { voice } from './voices'
