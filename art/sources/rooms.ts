/*
 * Builds the table that maps the name of each interior picture to its plan. `house` makes the set
 * for one world by handing that world's style to the drawing functions, and the default export
 * runs it for each key of `styles` and adds two pictures shared by all worlds. The names are put
 * together from text, so renaming a key in `parts` or `blankets` renames the picture.
 */
import { bare, type Family, snug, whole } from '../build/plans'
import { bed, blanket, blankets, pillow } from './rooms/beds'
import {
  basket,
  curtain,
  doorFrame,
  doorLeaf,
  floorLamp,
  mat,
  memory,
  pouf,
  shelf,
  sofa,
  table,
  windowFrame,
} from './rooms/furniture'
import { rug } from './rooms/rug'
import { type RoomWorld, styles } from './rooms/style'
import { sunbeam } from './rooms/sunbeam'
import { drawings, hooks } from './rooms/wall-things'
import { room } from './rooms/walls'

/** Width to height of each world's windows. */
const WINDOWS: Readonly<Record<RoomWorld, number>> = {
  meadow: 0.88,
  lichtung: 0.88,
  bucht: 1.16,
  dorf: 0.95,
  insel: 0.85,
}

/** Where the leaf shows in each door frame: left, top, width and height as shares. */
const OPENINGS: Readonly<Record<RoomWorld, [number, number, number, number]>> = {
  meadow: [0.175758, 0.133929, 0.648485, 0.767857],
  lichtung: [0.176829, 0.129464, 0.640244, 0.772321],
  bucht: [0.173913, 0.133929, 0.652174, 0.767857],
  dorf: [0.193939, 0.133929, 0.612121, 0.763393],
  insel: [0.189349, 0.138393, 0.621302, 0.763393],
}

function house(world: RoomWorld): Family {
  const style = styles[world]
  // The square roots keep the ratio while holding the area near 360 * 360, so wide and tall
  // windows look equally large. For bucht, 1.16 gives 388 by 334.
  const [w, h] = [Math.round(360 * Math.sqrt(WINDOWS[world])), Math.round(360 / Math.sqrt(WINDOWS[world]))]
  const parts: Family = {
    standardbett: snug(bed(style), 400),
    pillow: snug(pillow(style), 160),
    ...Object.fromEntries(
      Object.keys(blankets).map(name => [`blanket-${name}`, snug(blanket(style, name), 260)]),
    ),
    window: snug(windowFrame(style, w, h), 340),
    vorhang: snug(curtain(style, w, h), 340),
    'door-frame': snug(doorFrame(style, OPENINGS[world]), 420),
    'door-leaf': snug(doorLeaf(style), 320),
    laufmatte: snug(mat(style), 200),
    sofa: snug(sofa(style), 460),
    pouf: snug(pouf(style), 160),
    tisch: snug(table(style), 200),
    regal: snug(shelf(style), 220),
    erinnerung: snug(memory(style), 260),
    spielzeugkorb: snug(basket(style), 200),
    stehlampe: snug(floorLamp(style), 260),
    garderobe: snug(hooks(style, world === 'dorf'), 200),
    teppich: bare(rug(style), 760),
  }
  // The prefix keeps worlds apart when the sets are merged, where a repeated name would silently
  // replace the earlier plan: `blanket-cozy` becomes `interior-dorf-blanket-cozy`.
  return {
    [`interior-background-${world}`]: whole(room(world)),
    ...Object.fromEntries(Object.entries(parts).map(([part, plan]) => [`interior-${world}-${part}`, plan])),
  }
}

export default Object.assign(
  { 'interior-sunbeam': bare(sunbeam, 520), 'interior-zeichnungen': snug(drawings, 250) },
  ...(Object.keys(styles) as RoomWorld[]).map(house),
) as Family
