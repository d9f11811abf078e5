/**
 * Holds the geometry of five house interiors as plain data, ready to be read by whatever draws,
 * hit-tests or walks through a room. The plan helper joins what differs between worlds, such as
 * windows, doors and the side for furniture, with what they share, such as canvas and bed sizes.
 * The beds helper turns place numbers into pixel positions in filling order. Three units occur
 * side by side: shares of the canvas, canvas pixels and, in room044, CSS pixels. A value must be
 * converted before it is combined with one of another unit.
 */
type Place = [left: number, top: number, width: number, height: number]
type Stand = [x: number, y: number, width: number]
type Pixel = [x: number, y: number]

/** One house interior: places as shares of the canvas, beds and furniture in its pixels. */
export interface RoomPlan {
  /**
   * In shares, so the meadow's [0.08, 0.19, 0.27, 0.23] on 900 x 1200 is left 72, top 228, width
   * 243 and height 276 pixels.
   */
  window: Place
  /**
   * Set for `insel` alone; a reader has to cope with its absence.
   */
  window2?: Place
  door: Place
  sofa: Stand
  regal: Stand
  lamp: Stand
  pictures: Stand
  /**
   * The order carries meaning: index 0 is the first bed to be filled, so sorting this list would
   * change who sleeps where.
   */
  bedSlotsPx: Pixel[]
  bedSizePx: { one: number; multiple: number }
  canvas: Pixel
  floorFurnitureCentrePx: Pixel
}

export interface RoomLayouts {
  scope: string
  worlds: Record<string, RoomPlan>
  bedCapacity: number[]
  /**
   * Fits exactly between the inner bed columns when beds of width 178 are centred on their slots:
   * 315 + 89 = 404 and 585 - 89 = 496. Moving a column or widening the beds means changing this,
   * too.
   */
  centralFloorAislePx: [x0: number, y0: number, x1: number, y1: number]
  zOrder: string[]
  room044: {
    edgeCss: number
    bedGapCss: number
    aisleCss: number
    rowGapCss: number
    capacity: number
    layoutConsumer: string
    units: string
  }
}

/** The eight bed places, in the order in which a room fills up. */
const beds = (...order: number[]): Pixel[] =>
  order.map(at => [[115, 315, 585, 785][at % 4], at < 4 ? 1130 : 970])

/**
 * `furnitureX` has to face away from the first bed: worlds whose order starts at x 115 or 315 pass
 * 655, those that start at 585 pass 265.
 */
const plan = (
  places: Pick<RoomPlan, 'window' | 'window2' | 'door' | 'sofa' | 'regal' | 'lamp' | 'pictures'>,
  bedSlotsPx: Pixel[],
  furnitureX: number,
): RoomPlan => ({
  ...places,
  bedSlotsPx,
  bedSizePx: { one: 250, multiple: 178 },
  canvas: [900, 1200],
  floorFurnitureCentrePx: [furnitureX, 844],
})

export const roomLayouts: RoomLayouts = {
  scope:
    'Pre-production geometry shared by drawing, hit areas and walking paths, in coordinates of the 900 x 1200 canvas; scaled uniformly into the visible world canvas.',
  worlds: {
    meadow: plan(
      {
        window: [0.08, 0.19, 0.27, 0.23],
        door: [0.44, 0.29, 0.16, 0.32],
        sofa: [0.76, 0.69, 0.34],
        regal: [0.92, 0.64, 0.13],
        lamp: [0.96, 0.69, 0.08],
        pictures: [0.69, 0.21, 0.23],
      },
      beds(0, 1, 2, 3, 4, 5, 6, 7),
      655,
    ),
    lichtung: plan(
      {
        window: [0.64, 0.17, 0.27, 0.23],
        door: [0.25, 0.29, 0.17, 0.32],
        sofa: [0.77, 0.7, 0.36],
        regal: [0.08, 0.63, 0.12],
        lamp: [0.53, 0.67, 0.1],
        pictures: [0.07, 0.2, 0.16],
      },
      beds(0, 1, 2, 3, 4, 5, 6, 7),
      655,
    ),
    bucht: plan(
      {
        window: [0.38, 0.16, 0.34, 0.22],
        door: [0.06, 0.28, 0.17, 0.34],
        sofa: [0.42, 0.7, 0.34],
        regal: [0.91, 0.63, 0.13],
        lamp: [0.52, 0.65, 0.1],
        pictures: [0.77, 0.25, 0.18],
      },
      beds(2, 3, 0, 1, 6, 7, 4, 5),
      265,
    ),
    dorf: plan(
      {
        window: [0.07, 0.19, 0.28, 0.22],
        door: [0.62, 0.29, 0.16, 0.33],
        sofa: [0.28, 0.7, 0.34],
        regal: [0.92, 0.62, 0.12],
        lamp: [0.49, 0.65, 0.1],
        pictures: [0.42, 0.17, 0.23],
      },
      beds(2, 3, 0, 1, 6, 7, 4, 5),
      265,
    ),
    insel: plan(
      {
        window: [0.09, 0.15, 0.24, 0.21],
        window2: [0.43, 0.12, 0.22, 0.2],
        door: [0.78, 0.28, 0.16, 0.33],
        sofa: [0.65, 0.7, 0.34],
        regal: [0.39, 0.6, 0.12],
        lamp: [0.47, 0.69, 0.08],
        pictures: [0.65, 0.13, 0.13],
      },
      beds(1, 2, 3, 0, 5, 6, 7, 4),
      655,
    ),
  },
  bedCapacity: [1, 2, 4, 8],
  centralFloorAislePx: [404, 870, 496, 1150],
  zOrder: [
    'background',
    'wall objects',
    'rear furniture',
    'bed base',
    'pillow',
    'pet',
    'blanket',
    'bed front rail',
    'HUD',
  ],
  room044: {
    edgeCss: 8,
    bedGapCss: 10,
    aisleCss: 48,
    rowGapCss: 20,
    capacity: 8,
    layoutConsumer:
      'The room layout of the world scene is the one reader, with the same anchors for drawing, hits and routes.',
    units: 'Visible CSS pixels, converted once through the actual scale of the scene.',
  },
}
