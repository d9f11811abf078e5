/*
 * Describes the furniture a house begins with and the plan it is placed by: zones, door, bed
 * layouts and skins. Each piece names its zone and floor size, and the plan collects the picture
 * names of the starter pieces from that table.
 */
import { BED_CAPACITY, BED_SKINS, DOOR_STATES } from './catalogue'

interface InteriorPiece {
  /** Its name in the picture of the room. */
  item: string
  /** What a tap on it does. */
  action?: string
  allowedAreas: readonly ['innen']
  /**
   * `piece` puts a single zone in here; more than one has to come through its last argument.
   */
  zones: readonly string[]
  /**
   * Pieces on the wall have 0 by 0, as they take no floor.
   */
  footprint: { w: number; h: number }
  starter?: 1
  wall?: 1
  /** Lies where the door must stay clear. */
  protected?: 1
  /**
   * Set for the bed alone, together with `adaptive`. Its 109 by 74 are also the size of the first
   * bed layout, the one for a single pet.
   */
  perPet?: 1
  adaptive?: 1
}

/**
 * Marks every piece as a starter unless `more` says otherwise, since `more` is spread last and
 * wins. `item` may differ from the key in the table: `tisch` is called `table` in the picture.
 */
const piece = (
  item: string,
  zone: string,
  [w, h]: [number, number],
  more: Partial<InteriorPiece> = {},
): InteriorPiece => ({
  item,
  allowedAreas: ['innen'],
  zones: [zone],
  footprint: { w, h },
  starter: 1,
  ...more,
})

/** The furniture every house begins with. */
export const INNENDEKO: Readonly<Record<string, InteriorPiece>> = {
  sofa: piece('sofa', 'living', [128, 77], { action: 'sofa' }),
  pouf: piece('pouf', 'living', [38, 28]),
  tisch: piece('table', 'living', [34, 30]),
  regal: piece('shelf', 'wall', [0, 0], { wall: 1 }),
  erinnerung: piece('memory', 'wall', [0, 0], { action: 'memory', wall: 1 }),
  spielzeugkorb: piece('toyBasket', 'play', [54, 34], { action: 'basket' }),
  stehlampe: piece('lamp', 'living', [28, 20]),
  vorhang: piece('curtain', 'window', [0, 0], { action: 'window', wall: 1 }),
  laufmatte: piece('doorMat', 'doorClear', [60, 102], { protected: 1 }),
  standardbett: piece('bed', 'sleep', [109, 74], { perPet: 1, adaptive: 1 }),
}

/** What belongs into a house, and where. The picture itself is measured on the screen. */
export const INNENPLAN = {
  version: 2,
  zones: ['wall', 'window', 'sleep', 'play', 'living', 'doorClear', 'foregroundLow'],
  door: { states: DOOR_STATES, outsideBuilding: 'haus', insideX: 200, clearHalf: 36 },
  bedCapacity: BED_CAPACITY,
  bedLayouts: [
    { maxPets: 1, w: 109, h: 74, columns: 1 },
    { maxPets: 2, w: 109, h: 68, columns: 1 },
    { maxPets: 4, w: 53, h: 68, columns: 2 },
    { maxPets: 8, w: 53, h: 38, columns: 2, landscapeH: 33, compactH: 32 },
  ],
  bedSkins: BED_SKINS,
  skinUnlocks: {
    standard: 'starter',
    cozy: 'shop',
    festival: 'festival',
    bond: 'bond',
    senior: 'stage',
    login: 'login',
  },
  actions: ['sofa', 'basket', 'window', 'memory'],
  starterItems: Object.values(INNENDEKO).map(({ item }) => item),
  allowedAreas: {
    floor: ['sleep', 'play', 'living', 'foregroundLow'],
    wall: ['wall', 'window'],
    protected: ['doorClear'],
  },
} as const
