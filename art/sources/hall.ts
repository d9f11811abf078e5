/*
 * Cuts a view out of each game's large scene for its tile in the hall. Every entry names a
 * drawing, the upper left corner of the cut and its width; the height follows from the width. The
 * helper wraps the drawing so that a soft light is painted on top of the finished scene, and then
 * hands wrapper and cut to glimpse. Nothing is painted while the table is being built by this
 * helper itself: the scene is drawn when the wrapper is called.
 */
import { type Draw, type Family, glimpse } from '../build/plans'
import { cardEvening } from './games/card-table'
import { twoHills } from './games/company'
import { forestStage, starChain } from './games/evenings'
import { fairground, yard } from './games/fairs'
import { harvest } from './games/fields'
import { steps } from './games/heights'
import { attic, library } from './games/libraries'
import { musicBox } from './games/musicbox'
import { fruitRain } from './games/orchards'
import * as plots from './games/plots'
import { quilt } from './games/sewing'
import { cloudTandem } from './games/skies'
import * as stages from './games/stages'
import { tableForTwo } from './games/tables'
import { toyShelf } from './games/toyshelf'
import * as tracks from './games/tracks'
import * as waters from './games/waters'
import * as ways from './games/ways'
import { fireflies, rootPath } from './games/woods'
import { depths } from './interface/materials'
import { orchard } from './interface/orchard'

/** Three wide and two high, from a corner; a soft light in the middle sets off the icon that lies there. */
const from = (draw: Draw, x: number, y: number, width: number) => {
  // A width of 1152 gives 768, and 1024 gives 683 after rounding. Nothing here checks that the cut
  // stays inside the scene, so a new corner has to be chosen with this height in mind.
  const height = Math.round((width * 2) / 3)
  const lit = () => {
    // The light goes onto the very picture that the drawing returns, so the drawing must make a
    // new one on each call. The orchard and the depths are also used as whole scenes for the
    // interface, and a shared picture would carry the light there.
    const p = draw()
    // Placed in the coordinates of the full scene, not of the cut: for the corner (0, 110) and a
    // width of 1152 its middle is (576, 479).
    p.glow(x + width / 2, y + height * 0.48, width * 0.36, height * 0.52, '#fffbe8', 0.9)
    return p
  }
  return glimpse(lit, [x, y, width, height])
}

/** The places of the games, as the hall shows them on its tiles: what tells them stands at the sides. */
export default {
  'hall-fruit': from(fruitRain, 0, 110, 1152),
  'hall-bubble': from(waters.reef, 0, 840, 1024),
  'hall-memory': from(library, 0, 200, 1152),
  'hall-simon': from(musicBox, 0, 60, 1152),
  'hall-boop': from(stages.theatre, 0, 790, 1024),
  'hall-lr': from(ways.fork, 0, 672, 1152),
  'hall-duel': from(tableForTwo, 0, 330, 1152),
  'hall-arena': from(tracks.arena, 0, 0, 1536),
  'hall-c4': from(toyShelf, 0, 640, 1152),
  'hall-race': from(tracks.racetrack, 360, 60, 1200),
  'hall-cards': from(cardEvening, 0, 20, 1152),
  'hall-cloudtandem': from(cloudTandem, 230, 0, 1140),
  'hall-harvest2': from(harvest, 0, 250, 1152),
  'hall-lr2': from(ways.riverFork, 0, 460, 1152),
  'hall-starchain': from(starChain, 0, 120, 1152),
  'hall-boop2': from(forestStage, 0, 760, 1024),
  'hall-fangduell': from(orchard, 150, 50, 1140),
  'hall-pairs2': from(attic, 0, 600, 1152),
  'hall-wurfbude': from(fairground, 0, 560, 1152),
  'hall-turmbau': from(yard, 230, 0, 1140),
  'hall-pfotenaufstieg': from(steps, 0, 300, 1024),
  'hall-pfotenschlange': from(plots.kitchenGarden, 0, 670, 1152),
  'hall-petpong': from(plots.playroom, 0, 670, 1152),
  'hall-pfotenflitz': from(tracks.dash, 0, 400, 1152),
  'hall-bombengarten': from(plots.beach, 0, 670, 1152),
  'hall-pfotenlotse': from(rootPath, 0, 20, 1152),
  'hall-kuschelordnung': from(quilt, 0, 0, 720),
  'hall-gluehwuermchentakt': from(fireflies, 0, 672, 1152),
  'hall-tiefen': from(depths, 0, 440, 960),
  'hall-internet': from(twoHills, 0, 0, 900),
} satisfies Family
