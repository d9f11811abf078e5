import { type Family, whole } from '../build/plans'
import { clearing, journal, pavilion } from './interface/headers'
import { emblem, familyTree, portraitFrame, shelf } from './interface/keepsakes'
import { depths, filling, journeys, ring, track } from './interface/materials'
import { orchard } from './interface/orchard'

export default {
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
  'ui-expedition-map': whole(journeys),
  'ui-depths-scene': whole(depths),
  'game-fangduell-scene': whole(orchard),
} satisfies Family
