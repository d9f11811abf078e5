/*
 * Offers the games under one set of names, of which Games is the centre: the hall, the course of a
 * run, its result and its canvas. Functions are handed on directly, while values that change
 * during play are read through getters. published-later.ts spreads all exports of this module onto
 * window, so a new export here becomes a global name there.
 */
import * as backdrops from '../games/backdrops'
import * as canvas from '../games/canvas'
import { GAMES, gameArt } from '../games/catalogue'
import * as fitting from '../games/fit-grid'
import * as frame from '../games/games'
import * as hall from '../games/hall'
import * as lifecycle from '../games/lifecycle'
import { ensurePetImg, petPicture } from '../games/pet-pictures'
import * as result from '../games/result'
import * as run from '../games/run'

// The games, as the phone app, the companion's pages and the console know them.

export const Games = {
  defs: GAMES,
  screen: hall.drawHall,
  tab: hall.chooseTab,
  grid: hall.drawGrid,
  open: frame.openGame,
  start: frame.startRun,
  close: frame.closeGame,
  replay006: frame.playAgain,
  loop: lifecycle.loop,
  pause: lifecycle.pauseRun,
  resume: lifecycle.resumeRun,
  pauseCard: lifecycle.pauseCard,
  setScore: result.setScore,
  end: result.endRun,
  presentResult: result.presentResult,
  ensurePetImg,
  canvasScale: canvas.canvasScale,
  fitCanvas: canvas.fitCanvas,
  ptXY: canvas.ptXY,
  pt: canvas.pt,
  gridWache: fitting.gridWache,
  fitGrid: fitting.fitGrid,
  // A getter, because the run changes: a plain property would keep the value from the moment this
  // object was built. The same holds for the getters below.
  get cur() {
    return run.cur
  },
  get ctx() {
    return canvas.ctx
  },
  get curTab() {
    return hall.curTab
  },
  // Calls petPicture anew on each access, so keep the result if it is needed several times in a
  // row.
  get petImg() {
    return petPicture()
  },
  get _nextMatchMode() {
    return run.nextMatchMode
  },
  // An imported variable cannot be assigned from outside its module, so writing has to go through
  // the function that run provides.
  set _nextMatchMode(mode) {
    run.setNextMatchMode(mode)
  },
}

/**
 * Built once on loading, one entry for each id in GAMES at that moment. An id added afterwards has
 * no entry here and has to be asked for through gameArt.
 */
export const GAME_ART = Object.fromEntries(Object.keys(GAMES).map(id => [id, gameArt(id)]))

export const { drawGameBackdrop, gameBackdropMarkup } = backdrops
export { fisherYates } from '../core/random'
export { outcomeCoins as gameOutcomeCoins } from '../economy/awards/matches'
export { computerPlayer as GameAI003 } from '../games/computer-player'
export { gameControls as PetControls043 } from '../games/controls'
export { launchGame } from '../games/games'
export { drawHud as drawGameHud004, gamePalette } from '../games/hud'
export { liveAdapter as LiveAdapter003 } from '../games/live-adapter'
export { gameOrientation as GameOrientation003 } from '../games/orientation'
export { holdResult as gameResultHold006 } from '../games/result-hold'
export {
  applyGamePetEffects,
  GAME_CHANCE_TABLE,
  gameChanceKind,
  gameChanceText,
  gameCoinReward,
  giveExtraCoins as gameAdditionalAwardCoins004,
  giveGameCoins as gameAwardCoins004,
  memoryLabel as gameMemoryLabel006,
  outcomeTitle as gameOutcomeTitle004,
} from '../games/rewards'
export { GAMEIMPL, waitInPlay as gameWait006 } from '../games/run'
export { gameSettlement as GameSettlement003 } from '../games/settlement'
export { cleanStandaloneSvg, svgBlobUrl, svgDataSrc } from '../games/svg-image'
export { gameArt }
