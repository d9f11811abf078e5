import { paintedHeads } from './heads'
import { itemPictures } from './item-pictures'
import { type RoomLayouts, roomLayouts } from './rooms'

export type Rect = [x: number, y: number, w: number, h: number]
export type Bounds = [x0: number, y0: number, x1: number, y1: number]

export interface ArtCell {
  index: number
  motifId: string
  /** The frame in its own drawing, and what is painted there. */
  sourceBox: Bounds
  sourcePaintedBounds: Bounds
  readyRect: Rect
  /** Relative to the frame, like the foot point. */
  paintedBounds: Bounds
  readyAnchor: [x: number, y: number]
}

/** One painted picture: its packaged file, and which pixels of it belong to the picture. */
export interface ArtAsset {
  id: string
  family: string
  /** Size of the whole file, also for a cell of a sheet. */
  width: number
  height: number
  file: string
  /** The file for style sheets. */
  cssFile?: string
  /** The same picture on a snowy day. */
  snowFile?: string
  sourceHash: string
  paintRect?: Rect
  /** The cell of a sheet that several pictures share. */
  sourceRect?: Rect
  paintedBounds?: Bounds
  readyAnchor?: [x: number, y: number]
  atlas?: { columns: number; rows: number; cells: ArtCell[] }
  /** Other images of the same size and place. */
  layers: Array<{ id: string; file: string }>
  /** Where a painted accessory sits on the pet picture. */
  fitRecipe?: { originalBox: Rect; aspect: string }
  nineSlice?: { sourceInsets: [left: number, top: number, right: number, bottom: number] }
  plantAnchors?: Array<[x: number, y: number]>
}

/** What `npm run art` keeps of one source drawing. */
export interface Delivered {
  /** Digest of the drawing: as long as it stays, nothing is rendered again. */
  source: string
  rows: ArtAsset[]
  /** Where the land begins, in 33 columns, as a share of the height. */
  skyline?: number[]
}

interface ArtCatalogue {
  schema: number
  assets: Readonly<Record<string, ArtAsset>>
  /** Image data by file name, used in place of the file; grows when pictures are exported. */
  embedded: Record<string, string>
  /** Painted heads by species, species + `-gold`, or costume. */
  pets: Readonly<Record<string, { headbg?: string }>>
  layouts: RoomLayouts
  aliases: Record<string, string>
}

type Family = Readonly<Record<string, Delivered>>

const assets: Record<string, ArtAsset> = {}

/** The painted sky edge of each backdrop, measured when it was rendered. */
export const skylines: Record<string, readonly number[]> = {}

export const PetArtData: ArtCatalogue = {
  schema: 1,
  assets,
  embedded: {},
  pets: paintedHeads,
  layouts: roomLayouts,
  aliases: {},
}

/** Puts families of pictures into the catalogue: the game all there are, a small page those that it shows. */
export function addPictures(families: readonly Family[]): void {
  for (const { rows, skyline } of families.flatMap(family => Object.values(family))) {
    for (const row of rows) assets[row.id] = row
    if (skyline) skylines[rows[0].id] = skyline
  }
  // A name without a picture would show an empty icon in place of the drawn one
  for (const [item, picture] of Object.entries(itemPictures))
    if (Object.hasOwn(assets, picture)) PetArtData.aliases[item] = picture
}
