/*
 * Lists the pictures of the interface under their names and says how each is to be cut: as a
 * stretchable frame, as a whole, as a part, or as a film of several pictures. Frames differ in
 * their seed, and some in colours, strength or rim. The machine and its crank belong together: 350
 * for a cut 480 wide and 234 for one 320 wide both come to about 0.73, so a change to one number
 * needs the same change to the other.
 */
import { type Family, film, glimpse, nineSlice, whole } from '../build/plans'
import { tabs } from './icons/vignettes'
import { capsuleMachine, capsules, crank } from './interface/capsules'
import { board, glaze, RIM } from './interface/frames'
import { glade } from './interface/glade'
import { clearing, journal, pavilion } from './interface/headers'
import { emblem, familyTree, portraitFrame, shelf } from './interface/keepsakes'
import { depths, filling, journeys, ring, track } from './interface/materials'
import { orchard } from './interface/orchard'

/**
 * The same RIM goes to all four sides, so corners are square. The look is typed by the parameters
 * of glaze, and a new option there can be used here at once.
 */
const frame = (...look: Parameters<typeof glaze>) => nineSlice(glaze(...look), RIM, RIM, RIM, RIM)

export default {
  'ui-panel-dark': frame({ seed: 2 }),
  'ui-nav': frame({ seed: 3, strength: 0.8 }),
  'ui-button-primary': frame({ seed: 4, light: '#d9ffe8', dark: '#0c3a33', strength: 0.7 }),
  'ui-button-secondary': frame({ seed: 5, strength: 0.35 }),
  'ui-button-danger': frame({ seed: 6, light: '#ffe3d6', dark: '#4a1420' }),
  'ui-tile': frame({ seed: 7, strength: 0.5, rim: 12 }),
  'ui-dialog': frame({ seed: 8, strength: 0.6, rim: 15 }),
  'ui-tooltip': frame({ seed: 9, strength: 0.8 }),
  'ui-panel-light': frame({ seed: 10, light: '#fffbe8', strength: 0.8 }),
  'ui-games-pavilion-043': whole(pavilion),
  'ui-friends-clearing-043': whole(clearing),
  'ui-task-journal-042': whole(journal),
  'ui-title-emblem': whole(emblem),
  'ui-portrait-frame': whole(portraitFrame),
  'ui-family-tree': whole(familyTree),
  'ui-shop-shelf': whole(shelf),
  'ui-progress-track': whole(track),
  'ui-progress-fill': whole(filling),
  'ui-selection-ring': whole(ring),
  'ui-capsule-machine': glimpse(capsuleMachine, [60, 0, 480, 760], 350),
  'ui-capsule-crank': glimpse(crank, [0, 0, 320, 320], 234),
  'ui-capsules': film(capsules, 224),
  'ui-tabs': film(tabs, 112),
  'ui-expedition-map': whole(journeys),
  'ui-depths-scene': whole(depths),
  'ui-board': whole(board),
  'ui-glade-day': whole(glade('day')),
  'ui-glade-night': whole(glade('night')),
  'game-fangduell-scene': whole(orchard),
} satisfies Family
