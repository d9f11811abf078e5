/*
 * Gives the later parts of the game, such as fights, bots, rooms and cards, their global names. On
 * install it sets them all on window at once and adds the scene's sounds to AU; on late it hands
 * the menu's pages to More. Thin wrappers keep the argument order that callers use where the
 * functions behind them take less.
 */
import { DEBUG } from '../core/dom'
import { AI_IDS043, BOT_PROFILES, BotController, captureBotFacts } from '../games/bots'
import { markeDuel } from '../games/combat/arena-end'
import { grantKxp } from '../games/combat/battle-level'
import { combatPresentation } from '../games/combat/effects'
import { PetBattleArt } from '../games/combat/fight-layout'
import { KAMPFKERN } from '../games/combat/kampfkern'
import { ArenaRules011 } from '../games/combat/online-rules'
import { DEPTH_TOOLS, TIEFEN } from '../games/combat/tiefen'
import { raceArt } from '../games/duo/race-drawing'
import { drawGait, type Looks, type Pose, prepareGait } from '../games/gait-sprites'
import { ZibboRules007 } from '../games/rooms/room-rules'
import type { GameRun } from '../games/run'
import { CODEC } from '../multi/codec'
import { RoomEngine } from '../multi/room-engine'
import { parseVisit } from '../multi/visit-codes'
import { pages } from '../shell/pages/more'
import { answerQA } from '../sky/idle/asking'
import { pickPool } from '../sky/idle/lines'
import * as sceneSounds from '../sky/idle/sounds'
import { More } from './published'
import { PetOriginalCardsPresentation, ZibboCards005 } from './published-cards'
import * as games from './published-games'
import { ZibboRoom007 } from './published-room'
import { PetBombPresentation044, PetSnakePresentation, render007 } from './published-room-games'
import { AU } from './published-sound'
import * as sound from './published-sound-later'

const PetGameBots043 = {
  ids: AI_IDS043,
  Controller: BotController,
  capture: captureBotFacts,
  profiles: BOT_PROFILES,
}

/**
 * The run stays in both signatures because callers pass it, though neither function behind them
 * receives it. Call prepare with the roster first; draw then names a player by seat.
 */
const PetGameGait043 = {
  prepare: (_run: GameRun, roster: readonly Looks[]) => prepareGait(roster),
  draw: (
    ctx: CanvasRenderingContext2D,
    x: number,
    footY: number,
    height: number,
    seat: number,
    _run: GameRun,
    pose: Pose,
  ) => drawGait(ctx, x, footY, height, seat, pose),
}

export const published = { SCN: { answerQA, pickPool } }

/**
 * The two spreads stand last, so a name exported there would win over an equal one listed above.
 * Values are copied as they are now; what changes later has to sit behind a getter, as in Games.
 */
export function install(): void {
  Object.assign(AU, sceneSounds)
  Object.assign(window, {
    ArenaRules011,
    CODEC,
    KAMPFKERN,
    PetBattleArt,
    PetBombPresentation044,
    PetCombatPresentation044: combatPresentation,
    PetGameBots043,
    PetGameGait043,
    PetRaceArt043: raceArt,
    PetSnakePresentation,
    TIEFEN,
    ZibboRoom007,
    ZibboRoomEngine007: RoomEngine,
    PetOriginalCardsPresentation,
    ZibboCards005,
    ZibboRules007: { ...ZibboRules007, render007, renderCards: PetOriginalCardsPresentation.room },
    grantKxp,
    markeDuel,
    parseVisit,
    ...games,
    ...sound,
  })
  // PETDBG must already be on window at this point, or Object.assign throws and the install breaks
  // off.
  if (DEBUG) Object.assign((window as unknown as { PETDBG: object }).PETDBG, DEPTH_TOOLS)
}

/**
 * Takes the pages as they stand at this step; one added to pages later gets no entry in More. The
 * prefix makes pg_stats out of stats.
 */
export function late(): void {
  for (const [name, draw] of Object.entries(pages)) Object.assign(More, { [`pg_${name}`]: draw })
}
