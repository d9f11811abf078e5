import { type Family, layered, prop } from '../build/plans'
import { bench } from './decorations/bench'
import * as plants from './decorations/plants'
import * as things from './decorations/things'
import * as ways from './decorations/ways'

const { gardenCrown } = plants
const content = Object.entries(things.contentDecorations).map(([name, draw]) => [
  `deco-c007_${name}`,
  prop(draw, 48, 48),
])

export default {
  'deco-topf': prop(plants.pot, 26, 30),
  'deco-blume': prop(plants.flowerBed, 30, 32),
  'deco-zaun': prop(ways.fencePiece, 54, 28),
  'deco-stein': prop(ways.boulder, 40, 26),
  'deco-busch': prop(plants.shrub, 42, 36),
  'deco-fahne': prop(ways.bunting, 64, 32),
  'deco-bank': prop(bench, 58, 36),
  'deco-baum': layered(plants.gardenTree, {
    trunk: plants.gardenTrunk,
    'crown-winter': gardenCrown('winter'),
    'crown-spring': gardenCrown('spring'),
    'crown-summer': gardenCrown('summer'),
    'crown-autumn': gardenCrown('autumn'),
  }),
  'deco-laterne': prop(things.lantern, 24, 58),
  'deco-teich': prop(ways.pond, 88, 46),
  'deco-statue': prop(things.pawStatue, 44, 74),
  'deco-bogen': prop(plants.roseArch, 80, 88),
  'deco-weg_gerade': prop(ways.straightPath, 58, 18),
  'deco-weg_bogen': prop(ways.bentPath, 54, 26),
  'deco-trittsteine': prop(ways.steppingStones, 52, 22),
  'deco-hecke': prop(plants.lowHedge, 58, 30),
  'deco-heckenecke': prop(plants.hedgeCorner, 50, 34),
  'deco-zauntor': prop(ways.gate, 64, 52),
  'deco-rankgitter': prop(plants.trellis, 48, 72),
  'deco-kraeuterkasten': prop(plants.herbBox, 48, 30),
  'deco-hochbeet': prop(plants.raisedBed, 66, 40),
  'deco-kompost': prop(things.compost, 46, 46),
  'deco-regenfass': prop(things.rainBarrel, 42, 56),
  'deco-giesskanne': prop(things.wateringCan, 38, 28),
  'deco-schubkarre': prop(things.wheelbarrow, 68, 40),
  'deco-vogeltraenke-base': prop(things.birdBath, 42, 52),
  'deco-brunnen_klein': prop(things.fountain, 64, 58),
  'deco-vogelhaus': prop(things.birdHouse, 38, 72),
  'deco-insektenhotel': prop(things.insectHotel, 46, 68),
  'deco-picknickdecke': prop(things.picnicBlanket, 76, 40),
  'deco-picknicktisch': prop(things.picnicTable, 78, 48),
  'deco-gartenschaukel': prop(things.swing, 88, 82),
  'deco-haengematte': prop(things.hammock, 92, 68),
  'deco-windspiel': prop(things.windChime, 36, 70),
  'deco-sonnenuhr': prop(things.sundial, 46, 48),
  'deco-pfotenschild': prop(things.pawSign, 52, 56),
  'deco-bodendeko_saison': prop(plants.seasonWreath, 52, 24),
  'deco-gartenrahmen': prop(things.gardenFrame, 42, 58),
  'deco-ballon': prop(things.balloon, 34, 70),
  'deco-gnom': prop(things.gnome, 38, 54),
  'deco-motion-swing-frame': prop(things.swingFrame, 88, 82),
  'deco-motion-swing-seat': prop(things.swingSeatPart, 62, 67),
  'deco-motion-hammock-posts': prop(things.hammockFrame, 92, 68),
  'deco-motion-hammock-cloth': prop(things.hammockClothPart, 77, 35),
  'deco-motion-windchime-top': prop(things.windChimeTop, 36, 21),
  'deco-motion-windchime-hanging': prop(things.windChimeHanging, 27, 55),
  ...Object.fromEntries(content),
} satisfies Family
