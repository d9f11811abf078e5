/*
 * Ties the name of each game picture to a drawing from the modules under games and to the plan
 * from build/plans that wraps it. Nearly all drawings are handed over as they are exported,
 * uncalled, so the block, climb and card pictures are not painted when this table loads; the plan
 * gets the function instead. The exceptions are toys.cushion and ways.board, which are called here
 * with their settings and whose result goes to the plan. The table draws nothing itself: a change
 * of shape belongs in the module, a change of name, plan or number belongs here.
 */
import { bare, type Family, film, frames, snug, whole } from '../build/plans'
import * as blocks from './games/blocks'
import { bombFrames } from './games/bombs'
import { cardFelt, cardTable } from './games/card-table'
import * as climb from './games/climb'
import { eggFrames } from './games/eggs'
import { forestStage, starChain } from './games/evenings'
import { fairground, yard } from './games/fairs'
import { harvest } from './games/fields'
import { ascent, steps } from './games/heights'
import { fireflyParts, lantern } from './games/lanterns'
import { attic, library } from './games/libraries'
import { musicBox } from './games/musicbox'
import { fruitRain } from './games/orchards'
import * as plots from './games/plots'
import * as race from './games/race'
import { patches, sewingTable } from './games/sewing'
import { cloudTandem } from './games/skies'
import * as stages from './games/stages'
import { steppingStones } from './games/stepping'
import { tableForTwo } from './games/tables'
import * as toys from './games/toys'
import { toyShelf } from './games/toyshelf'
import * as tracks from './games/tracks'
import * as waters from './games/waters'
import * as ways from './games/ways'
import { fireflies, rootPath } from './games/woods'

/**
 * The keys are plain strings that nothing ties to the function beside them, so two swapped block
 * drawings would still compile. The satisfies check holds the table to Family yet keeps the exact
 * keys in its type, where an annotation would replace them by Family's own. The plain bombengarten
 * scene and its woodland one share plots.woodland, so a change there alters both. For bombFrames
 * and platformFrames the source is an array whose order is the order of the frames: a frame put in
 * the middle shifts those behind it. The six block pictures take the same number, as they share
 * one canvas size.
 */
export default {
  'game-fruit-scene': whole(fruitRain),
  'game-bubble-scene': whole(waters.reef),
  'game-memory-scene': whole(library),
  'game-pairs2-scene': whole(attic),
  'game-simon-scene': whole(musicBox),
  'game-boop-scene': whole(stages.theatre),
  'game-lr-scene': whole(ways.fork),
  'game-pfotenaufstieg-scene': whole(steps),
  'game-pfotenaufstieg-ascent-043': whole(ascent),
  'game-cards-table': whole(cardTable),
  'game-cards-felt': whole(cardFelt),
  'game-c4-scene': whole(toyShelf),
  'game-starchain-scene': whole(starChain),
  'game-boop2-scene': whole(forestStage),
  'game-wurfbude-scene': whole(fairground),
  'game-turmbau-scene': whole(yard),
  'game-race-scene': whole(tracks.racetrack),
  'game-pfotenflitz-scene': whole(tracks.dash),
  'game-arena-scene': whole(tracks.arena),
  'game-cloudtandem-scene': whole(cloudTandem),
  'game-harvest2-scene': whole(harvest),
  'game-lr2-scene': whole(ways.riverFork),
  'game-petpong-scene': whole(plots.playroom),
  'game-pfotenschlange-scene': whole(plots.kitchenGarden),
  'game-bombengarten-scene': whole(plots.woodland),
  'game-bombengarten-woodland-scene': whole(plots.woodland),
  'game-bombengarten-beach-scene': whole(plots.beach),
  'game-bombengarten-moon-scene': whole(plots.moonGarden),
  'game-duel-scene': whole(tableForTwo),
  'game-pfotenlotse-scene': whole(rootPath),
  'game-kuschelordnung-scene': whole(sewingTable),
  'game-gluehwuermchentakt-scene': whole(fireflies),

  'game-prop-basket': snug(toys.basket, 224),
  'game-prop-sock': snug(toys.sock, 160),
  'game-prop-bubble': snug(toys.bubble, 224),
  'game-prop-ball': snug(toys.plushBall, 160),
  'game-prop-block': snug(toys.block, 192),
  'game-prop-cushion': snug(toys.cushion(), 160),
  'game-board-lr-left': bare(ways.board(-1, ways.coral), 320),
  'game-board-lr-right': bare(ways.board(1, ways.mint), 320),
  'game-board-lr2-left': bare(ways.board(-1, ways.mint), 320),
  'game-board-lr2-right': bare(ways.board(1, ways.violet), 320),
  'game-lantern': bare(lantern, 300),
  'game-firefly-film': film(fireflyParts, 144),
  'game-stone-film': film(steppingStones, 168),
  'game-patch-film': film(patches, 208),
  'game-bomb-atlas': frames(bombFrames, 4),
  'game-pong-ball-atlas': frames(eggFrames),
  'game-bomb044-forest-crate': snug(blocks.mossyStone, 128),
  'game-bomb044-forest-cushion': snug(blocks.leafCushion, 128),
  'game-bomb044-reef-stone': snug(blocks.reefStone, 128),
  'game-bomb044-reef-cushion': snug(blocks.shellCushion, 128),
  'game-bomb044-moon-stone': snug(blocks.moonStone, 128),
  'game-bomb044-moon-cushion': snug(blocks.moonCushion, 128),
  'game-platform-atlas': frames(climb.platformFrames, 4),
  'game-climb-spikes': snug(climb.thorns, 160),
  'game-climb-gust': snug(climb.gust, 176),
  'game-climb-enemy-patrol': snug(climb.patrol, 112),
  'game-climb-enemy-blocker': snug(climb.blocker, 112),
  'game-climb-enemy-thrower': snug(climb.thrower, 112),
  'game-climb-enemy-flyer': snug(climb.flyer, 128),
  'game-climb-projectile': snug(climb.nut, 64),
  'game-climb-pickup': snug(climb.glimmer, 64),
  'game-race-log-043': snug(race.log, 192),
  'game-race-stone-043': snug(race.boulder, 192),
  'game-race-hedge-043': snug(race.hedge, 192),
  'game-race-finish-043': snug(race.finish, 224),
  'snake-body-material': whole(toys.plush),
} satisfies Family
