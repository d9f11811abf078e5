/*
 * Gathers functions and values from the game modules into one plain object, under the names by
 * which outside callers reach them. Most entries are direct references, so a call lands in the
 * module that owns the work and no state is kept here. The exceptions are the accessors of
 * `Games`, which read or set what other modules hold at that moment, and the gait wrappers, which
 * adapt argument lists. `published` joins these groups with single functions and, in debug mode,
 * the tools.
 */
import { DEBUG } from '../core/dom'
import { fisherYates } from '../core/random'
import { outcomeCoins } from '../economy/awards/matches'
import * as backdrops from './backdrops'
import { AI_IDS043, BOT_PROFILES, BotController, captureBotFacts } from './bots'
import * as canvas from './canvas'
import { GAMES, type GameId, gameArt } from './catalogue'
import { computerPlayer } from './computer-player'
import { gameControls } from './controls'
import { raceArt } from './duo/race-drawing'
import * as fitting from './fit-grid'
import { drawGait, type Looks, type Pose, prepareGait } from './gait-sprites'
import * as frame from './games'
import * as hall from './hall'
import { drawHud, gamePalette } from './hud'
import * as lifecycle from './lifecycle'
import { liveAdapter } from './live-adapter'
import { gameOrientation } from './orientation'
import { ensurePetImg, petPicture } from './pet-pictures'
import * as result from './result'
import { holdResult } from './result-hold'
import * as rewards from './rewards'
import * as run from './run'
import { gameSettlement } from './settlement'
import * as svg from './svg-image'

// The games, as the phone app, the companion's pages and the console know them.

const Games = {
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
  // A getter, because the open run changes: a plain property would keep the value from when this
  // module loaded.
  get cur() {
    return run.cur
  },
  get ctx() {
    return canvas.ctx
  },
  get curTab() {
    return hall.curTab
  },
  // Asks anew at each reading, since a redraw replaces the canvases; null until the excited
  // picture is ready.
  get petImg() {
    return petPicture()
  },
  get _nextMatchMode() {
    return run.nextMatchMode
  },
  // An imported binding can't be assigned from here, so the write goes through the setter of its
  // module.
  set _nextMatchMode(mode) {
    run.setNextMatchMode(mode)
  },
}

const PetGameBots043 = {
  ids: AI_IDS043,
  Controller: BotController,
  capture: captureBotFacts,
  profiles: BOT_PROFILES,
}

/**
 * Callers hand over a run that the gait functions don't take; it is dropped, and the other
 * arguments keep their order.
 */
const PetGameGait043 = {
  prepare: (_run: run.GameRun, roster: readonly Looks[]) => prepareGait(roster),
  draw: (
    ctx: CanvasRenderingContext2D,
    x: number,
    footY: number,
    height: number,
    seat: number,
    _run: run.GameRun,
    pose: Pose,
  ) => drawGait(ctx, x, footY, height, seat, pose),
}

/** Tools for trying things out, on a page opened with `debug=1`. */
const TOOLS = {
  /** Pays a round as if it had been played. */
  gEnd(id: GameId, win?: boolean | null) {
    run.setCur({ id, score: 1, state: 'play', data: {} })
    result.endRun(win)
    frame.closeGame()
  },
}

/**
 * `GAME_ART` is built once, at loading, with one entry for each id in `GAMES`. Spreading a false
 * `DEBUG` adds nothing, so `PETDBG` is then absent rather than undefined.
 */
export const published = {
  GAMEIMPL: run.GAMEIMPL,
  GAME_ART: Object.fromEntries(Object.keys(GAMES).map(id => [id, gameArt(id)])),
  GAME_CHANCE_TABLE: rewards.GAME_CHANCE_TABLE,
  GameAI003: computerPlayer,
  GameOrientation003: gameOrientation,
  GameSettlement003: gameSettlement,
  Games,
  LiveAdapter003: liveAdapter,
  PetControls043: gameControls,
  PetGameBots043,
  PetGameGait043,
  PetRaceArt043: raceArt,
  applyGamePetEffects: rewards.applyGamePetEffects,
  cleanStandaloneSvg: svg.cleanStandaloneSvg,
  drawGameBackdrop: backdrops.drawGameBackdrop,
  drawGameHud004: drawHud,
  fisherYates,
  gameAdditionalAwardCoins004: rewards.giveExtraCoins,
  gameArt,
  gameAwardCoins004: rewards.giveGameCoins,
  gameBackdropMarkup: backdrops.gameBackdropMarkup,
  gameChanceKind: rewards.gameChanceKind,
  gameChanceText: rewards.gameChanceText,
  gameCoinReward: rewards.gameCoinReward,
  gameMemoryLabel006: rewards.memoryLabel,
  gameOutcomeCoins: outcomeCoins,
  gameOutcomeTitle004: rewards.outcomeTitle,
  gamePalette,
  gameResultHold006: holdResult,
  gameWait006: run.waitInPlay,
  launchGame: frame.launchGame,
  svgBlobUrl: svg.svgBlobUrl,
  svgDataSrc: svg.svgDataSrc,
  ...(DEBUG && { PETDBG: TOOLS }),
}
