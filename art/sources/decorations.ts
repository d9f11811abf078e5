/*
 * Gives each garden decoration its name in the family and ties that name to the code that paints
 * it. Apart from the tree, an entry pairs a draw function with a width and a height and sends them
 * through `outdoors`. The draw functions are handed over uncalled. The tree goes through `layered`
 * instead, as a whole picture plus a trunk and four crowns by season.
 */
import { alsoInSnow, type Draw, type Family, layered, prop } from '../build/plans'
import { bench } from './decorations/bench'
import * as plants from './decorations/plants'
import * as things from './decorations/things'
import * as ways from './decorations/ways'

/**
 * Unlike its neighbours in `plants`, this one has to be called first: it takes a season and
 * returns the draw function.
 */
const { gardenCrown } = plants
/**
 * `prop` has to come first, since `alsoInSnow` works on what it returns. The sizes are far smaller
 * than the pictures: the bench is painted on 390 by 256 and entered as 58 by 36.
 */
const outdoors = (draw: Draw, width: number, height: number) => alsoInSnow(prop(draw, width, height))
/**
 * Key and draw function come from one table, so a new entry there turns up here by itself, with 48
 * by 48 as its fixed size.
 */
const content = Object.entries(things.contentDecorations).map(([name, draw]) => [
  `deco-c007_${name}`,
  outdoors(draw, 48, 48),
])

/**
 * The generated entries are spread in last, so one with the same key as an entry written out here
 * would replace it.
 */
export default {
  'deco-topf': outdoors(plants.pot, 26, 30),
  'deco-blume': outdoors(plants.flowerBed, 30, 32),
  'deco-zaun': outdoors(ways.fencePiece, 54, 28),
  'deco-stein': outdoors(ways.boulder, 40, 26),
  'deco-busch': outdoors(plants.shrub, 42, 36),
  'deco-fahne': outdoors(ways.bunting, 64, 32),
  'deco-bank': outdoors(bench, 58, 36),
  'deco-baum': layered(plants.gardenTree, {
    trunk: plants.gardenTrunk,
    'crown-winter': gardenCrown('winter'),
    'crown-spring': gardenCrown('spring'),
    'crown-summer': gardenCrown('summer'),
    'crown-autumn': gardenCrown('autumn'),
  }),
  'deco-laterne': outdoors(things.lantern, 24, 58),
  'deco-teich': outdoors(ways.pond, 88, 46),
  'deco-statue': outdoors(things.pawStatue, 44, 74),
  'deco-bogen': outdoors(plants.roseArch, 80, 88),
  'deco-weg_gerade': outdoors(ways.straightPath, 58, 18),
  'deco-weg_bogen': outdoors(ways.bentPath, 54, 26),
  'deco-trittsteine': outdoors(ways.steppingStones, 52, 22),
  'deco-hecke': outdoors(plants.lowHedge, 58, 30),
  'deco-heckenecke': outdoors(plants.hedgeCorner, 50, 34),
  'deco-zauntor': outdoors(ways.gate, 64, 52),
  'deco-rankgitter': outdoors(plants.trellis, 48, 72),
  'deco-kraeuterkasten': outdoors(plants.herbBox, 48, 30),
  'deco-hochbeet': outdoors(plants.raisedBed, 66, 40),
  'deco-kompost': outdoors(things.compost, 46, 46),
  'deco-regenfass': outdoors(things.rainBarrel, 42, 56),
  'deco-giesskanne': outdoors(things.wateringCan, 38, 28),
  'deco-schubkarre': outdoors(things.wheelbarrow, 68, 40),
  'deco-vogeltraenke-base': outdoors(things.birdBath, 42, 52),
  'deco-brunnen_klein': outdoors(things.fountain, 64, 58),
  'deco-vogelhaus': outdoors(things.birdHouse, 38, 72),
  'deco-insektenhotel': outdoors(things.insectHotel, 46, 68),
  'deco-picknickdecke': outdoors(things.picnicBlanket, 76, 40),
  'deco-picknicktisch': outdoors(things.picnicTable, 78, 48),
  'deco-gartenschaukel': outdoors(things.swing, 88, 82),
  'deco-haengematte': outdoors(things.hammock, 92, 68),
  'deco-windspiel': outdoors(things.windChime, 36, 70),
  'deco-sonnenuhr': outdoors(things.sundial, 46, 48),
  'deco-pfotenschild': outdoors(things.pawSign, 52, 56),
  'deco-bodendeko_saison': outdoors(plants.seasonWreath, 52, 24),
  'deco-gartenrahmen': outdoors(things.gardenFrame, 42, 58),
  'deco-ballon': outdoors(things.balloon, 34, 70),
  'deco-gnom': outdoors(things.gnome, 38, 54),
  'deco-motion-swing-frame': outdoors(things.swingFrame, 88, 82),
  'deco-motion-swing-seat': outdoors(things.swingSeatPart, 62, 67),
  'deco-motion-hammock-posts': outdoors(things.hammockFrame, 92, 68),
  'deco-motion-hammock-cloth': outdoors(things.hammockClothPart, 77, 35),
  'deco-motion-windchime-top': outdoors(things.windChimeTop, 36, 21),
  'deco-motion-windchime-hanging': outdoors(things.windChimeHanging, 27, 55),
  ...Object.fromEntries(content),
} satisfies Family
