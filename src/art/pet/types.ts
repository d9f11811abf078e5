import type { WeightState } from '../../state/records'
import type { Mark, Palette, Species } from '../species'
import type { StageShape } from '../stages'

/** What a picture of a pet is asked with; everything may be missing or come from outside. */
export interface PetSVGOptions {
  species?: string
  stage?: string
  emotion?: string
  /** `shiny` sparkles, `grumpy` frowns. */
  form?: string | null
  gold?: boolean
  /** Worn accessories in the order in which they were put on. */
  acc?: readonly string[]
  /** One entry for each scar. */
  narben?: readonly unknown[]
  /** Begins every id of the picture; each picture on a page needs its own. */
  uid?: string
  dirty?: boolean
  weightState?: string
  /** The plain form that the playing cards show. */
  originalCards?: boolean
}

/**
 * One pet, worked out for drawing: what every drawer of a part gets.
 * Coordinates are those of the whole picture: 200 wide, 215 high, y down, x = 100 the middle line.
 */
export interface Figure {
  options: PetSVGOptions
  /** The picture's uid, safe inside markup: `id="${u}-earL"`, `fill="url(#${u}-bg)"`. */
  u: string
  /** The species as asked for: what only one species has goes by this, also when no such row exists. */
  id: string
  species: Species
  /** The stage as asked for. */
  stage: string
  shape: StageShape
  /** The colours worn now: the species' own, changed by gold and costumes. */
  pal: Palette
  /** The file of the painted coat; '' for who has none. */
  coat: string
  emotion: string
  has: (mark: Mark) => boolean
  ghost: boolean
  cards: boolean
  weightState: WeightState
  /** How much wider than usual the body is. */
  weightScale: number
  /** Head: radius and height of its centre. */
  hR: number
  hY: number
  /** Body: width, height above its widest line, and that line. */
  bW: number
  bH: number
  bY: number
  /** Scale of the eyes. */
  eS: number
}

export interface Point {
  x: number
  y: number
}
