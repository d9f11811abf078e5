/*
 * Works out where everything in the room of a house goes, in scene units, for a number of beds on
 * the present screen. roomLayout settles the world and the bed count and hands them to layOut with
 * a newly measured box. There the beds are sized first, since the floor line depends on how much
 * room they take. The door then splits the wall into two strips, the furniture shares those, and
 * windows, picture and hanging things follow. Nothing is drawn here; the result is plain data that
 * the painting of the room reads.
 */
import { PetArt } from '../../art/painted/pictures'
import type { RoomPlan } from '../../art/painted/rooms'
import { clamp, own } from '../../core/numbers'
import { S } from '../../state/game-state'
import { BED_CAPACITY } from '../model/catalogue'
import type { Box, Point } from '../model/geometry'
import { ratio, world } from './painted-layers'
import { type RoomBox, roomBox } from './room-box'
import { type Shell, shellOf } from './room-shell'
import { type Hanging, hang, placePicture, placeWindows } from './room-walls'
import type { WallBands } from './wall-bands'

/** A piece of furniture: the middle of its foot line, its picture's size, and the floor it takes. */
export interface Furniture extends Box {
  /**
   * Counted from its upper left corner, unlike the piece itself. The shelf has none, as its foot
   * stays above the floor line.
   */
  footprint?: Box
}

/**
 * Here x and y are the middle of the bed, not of its foot line as with Furniture. The footprint is
 * the same area counted from its upper left corner.
 */
export interface BedAnchor extends Box {
  slot: number
  id: string
  footprint: Box
}

export const ZONES = ['doorClear', 'living', 'play', 'sleep', 'window', 'wall', 'foregroundLow'] as const
export type Zone = (typeof ZONES)[number]

/** Where everything in the house stands. Pictures, touch and walking all go by it. */
export interface RoomLayout {
  wide: boolean
  box: RoomBox
  floor: number
  bottom: number
  /**
   * The first of the windows, so there has to be at least one box. Nothing is drawn for a box of
   * width 0.
   */
  window: Box
  windows: Box[]
  door: Box & { opening: Box }
  zones: Record<Zone, Box>
  /**
   * The positions are not all of one kind: erinnerung is drawn from its upper left corner, beds
   * from their middle, the other pieces from the middle of their foot line.
   */
  anchors: Record<'doorInside' | 'entryInside', Point> &
    Record<'sofa' | 'pouf' | 'tisch' | 'regal' | 'erinnerung' | 'spielzeugkorb' | 'lampe', Furniture> & {
      beds: BedAnchor[]
    }
  navigation: { pixelScale: number }
  wall: WallBands
  hanging: Hanging
  idle: Point[]
}

/** The opening in the picture of each door frame, as shares of it. */
const DOOR_OPENINGS: Readonly<Record<string, [number, number, number, number]>> = {
  meadow: [0.175758, 0.133929, 0.648485, 0.767857],
  lichtung: [0.176829, 0.129464, 0.640244, 0.772321],
  bucht: [0.173913, 0.133929, 0.652174, 0.767857],
  dorf: [0.193939, 0.133929, 0.612121, 0.763393],
  insel: [0.189349, 0.138393, 0.621302, 0.763393],
}

/** Places left and right of the aisle, numbered from left to right. */
function bedColumns(columns: number, aisle: number, width: number, gap: number, middle: number): number[] {
  // An odd number puts the extra place on the left: of 3 columns, 0 and 1 go left of the aisle and
  // 2 goes right. Counting starts at the aisle, so the result is sorted afterwards to run from
  // left to right.
  const left = Math.ceil(columns / 2)
  return Array.from({ length: columns }, (_, i) => {
    const side = i < left ? -1 : 1
    const fromAisle = i < left ? i : i - left
    return middle + side * (aisle / 2 + width / 2 + fromAisle * (width + gap))
  }).sort((a, b) => a - b)
}

/**
 * All in screen pixels. Values of the same name in PetArt.layouts.room044 take precedence, and
 * bedGrid divides by pixelScale to get scene units.
 */
const MEASURES = { edgeCss: 8, bedGapCss: 10, aisleCss: 48, rowGapCss: 20 }

/** The beds stand in rows at the lower edge, half of them on each side of an aisle. */
function bedGrid(of: string, { w, pixelScale }: RoomBox, count: number) {
  const { edgeCss, bedGapCss, aisleCss, rowGapCss } = { ...MEASURES, ...PetArt.layouts.room044 }
  const px = (pixels: number) => pixels / pixelScale
  const [edge, gap, aisle, rowGap] = [edgeCss, bedGapCss, aisleCss, rowGapCss].map(px)
  // At least one column even without beds, so that the divisions below hold; rows and band are
  // then 0.
  const columns = Math.max(1, Math.min(count, w * pixelScale >= 620 ? 8 : 4))
  const rows = Math.ceil(count / columns)
  const perSide = Math.ceil(columns / 2)
  const wanted = count === 1 ? 96 : count <= 2 ? 80 : count <= 4 ? 70 : 60
  const sideWidth = (w - 2 * edge - aisle) / 2
  // The wanted width gives way when a side is too narrow. With the measures above, 6 beds in 400
  // pixels make 4 columns, 2 on each side; a side has (400 - 16 - 48) / 2 = 168, which would allow
  // 79 a bed, so the wanted 60 stands.
  const bedW = Math.min(px(wanted), (sideWidth - (perSide - 1) * gap) / perSide)
  const bedH = bedW / ratio(`interior-${of}-standardbett`)
  const band = rows ? rows * bedH + (rows - 1) * rowGap : 0
  return { edge, gap, aisle, rowGap, columns, bedW, bedH, band }
}

type BedGrid = ReturnType<typeof bedGrid>

function placeBeds(grid: BedGrid, { x: left, y: top, w, h }: RoomBox, count: number): BedAnchor[] {
  const { edge, gap, aisle, rowGap, columns, bedW, bedH } = grid
  const centres = bedColumns(columns, aisle, bedW, gap, left + w / 2)
  return Array.from({ length: count }, (_, slot) => {
    const x = centres[slot % columns]
    // Rows are filled from the lower edge upwards, so a row that is not full is the uppermost. Of
    // 6 beds in 4 columns, slots 4 and 5 stand above slots 0 and 1.
    const y = top + h - edge - bedH / 2 - Math.floor(slot / columns) * (bedH + rowGap)
    const footprint = { x: x - bedW / 2, y: y - bedH / 2, w: bedW, h: bedH }
    return { slot, id: `bed-slot-${slot + 1}`, x, y, w: bedW, h: bedH, footprint }
  })
}

function placeDoor({ of, plan, box, floor, px, aspect, wallAbove, within }: Shell) {
  const frame = aspect('door-frame')
  // The height is limited first, by 132 pixels and by the wall, and then turned into a width of at
  // most 82 pixels. The height is derived from that width again, so the frame keeps its
  // proportions.
  const w = Math.min(px(82), Math.max(0, Math.min(px(132), wallAbove(box.wide ? 22 : 48))) * frame)
  const h = w / frame
  const middle = within(box.x + (plan.door[0] + plan.door[2] / 2) * box.w, w)
  const door = { x: middle - w / 2, y: floor - h, w, h }
  const [qx, qy, qw, qh] = own(DOOR_OPENINGS, of) ?? DOOR_OPENINGS.meadow
  const opening = { x: door.x + w * qx, y: door.y + h * qy, w: w * qw, h: h * qh }
  // Reaches 36 pixels below the floor line, just as far as the point entryInside, so the way in
  // stays free as well.
  const clear = { x: door.x - px(6), y: door.y, w: w + px(12), h: h + px(36) }
  return { middle, clear, door: { ...door, opening } }
}

interface Strip {
  x: number
  w: number
}

/** The living corner and the shelf share what the door leaves free on both sides. */
function corners({ plan, from, to, px }: Shell, clear: Box) {
  const strip = (x: number, end: number): Strip => ({ x, w: Math.max(0, end - x) })
  const left = strip(from, clear.x - px(6))
  const right = strip(clear.x + clear.w + px(6), to)
  const [preferred, other] = plan.sofa[0] > 0.5 ? [right, left] : [left, right]
  // The side that the plan prefers is kept from 84 pixels on; below that the wider one wins. With
  // 60 pixels on a preferred left and 200 on the right, the living corner goes right and the shelf
  // and basket get the left.
  const living = preferred.w >= px(84) ? preferred : left.w > right.w ? left : right
  const rest = living === preferred ? other : preferred
  // A strip under 34 pixels is of no use to the shelf and basket, so they move in with the living
  // corner.
  return { living, utility: rest.w >= px(34) ? rest : living, livingOnRight: living === right }
}

function placeFurniture({ box, floor, px, aspect, wallAbove }: Shell, places: ReturnType<typeof corners>) {
  const { living, utility, livingOnRight } = places
  const stand = (part: string, x: number, y: number, w: number): Furniture => ({
    x,
    y,
    w,
    h: w / aspect(part),
  })
  const withFoot = (piece: Furniture): Furniture => {
    const deep = Math.min(0.25 * piece.h, px(10))
    const footprint = { x: piece.x - 0.44 * piece.w, y: piece.y - deep, w: 0.88 * piece.w, h: deep }
    return { ...piece, footprint }
  }
  const sofaW = Math.min(
    px(118),
    Math.max(px(58), living.w - px(22)),
    Math.max(px(28), wallAbove(box.wide ? 50 : 45)) * aspect('sofa'),
  )
  const wish = living.x + living.w / 2 + (livingOnRight ? -px(8) : px(8))
  // The left limit is applied last: a sofa wider than its strip starts at the strip's left end and
  // sticks out on the right.
  const sofaX = Math.max(living.x + sofaW / 2, Math.min(wish, living.x + living.w - sofaW / 2))
  const lampX = livingOnRight ? living.x + living.w - px(7) : living.x + px(7)
  const shelfW = Math.min(px(40), 0.4 * utility.w)
  // Shelf and basket stand at opposite ends of the strip and take at most 0.4 and 0.37 of it, so
  // they cannot overlap.
  const basketW = Math.min(px(32), 0.37 * utility.w)
  const basketX = utility.x + utility.w - basketW / 2
  return {
    sofa: withFoot(stand('sofa', sofaX, floor + px(3), sofaW)),
    pouf: withFoot(stand('pouf', sofaX - 0.35 * sofaW, floor + px(23), Math.min(px(26), 0.31 * sofaW))),
    tisch: withFoot(stand('tisch', sofaX + 0.2 * sofaW, floor + px(29), Math.min(px(38), 0.46 * sofaW))),
    regal: stand('regal', utility.x + shelfW / 2, floor - px(5), shelfW),
    spielzeugkorb: withFoot(stand('spielzeugkorb', basketX, floor + px(22), basketW)),
    lampe: withFoot(stand('stehlampe', lampX, floor + px(6), px(14))),
  }
}

function layOut(of: string, plan: RoomPlan, box: RoomBox, count: number): RoomLayout {
  // Must come before the shell, which raises the floor line when the rows of beds need more than
  // the usual share of the height.
  const grid = bedGrid(of, box, count)
  const shell = shellOf(of, plan, box, grid)
  const { floor, px } = shell
  const { edge } = grid
  const [left, middle, bottom] = [box.x, box.x + box.w / 2, box.y + box.h]
  const { door, clear, middle: doorX } = placeDoor(shell)
  const places = corners(shell, clear)
  const furniture = placeFurniture(shell, places)
  const { sofa, spielzeugkorb: basket } = furniture
  const windows = placeWindows(shell)
  const picture = placePicture(shell, [...windows, clear])
  // Turns middle and foot line into upper left corners, the form that the windows and the door's
  // clear space already have.
  const standing = [sofa, furniture.regal, furniture.lampe].map(({ x, y, w, h }) => ({
    x: x - w / 2,
    y: y - h,
    w,
    h,
  }))
  const others = [...windows, clear, picture, ...standing]
  return {
    wide: box.wide,
    box,
    floor,
    bottom,
    window: windows[0],
    windows,
    door,
    zones: {
      doorClear: clear,
      living: { x: places.living.x, y: floor - sofa.h, w: places.living.w, h: sofa.h + px(31) },
      play: { x: basket.x - basket.w / 2, y: basket.y - basket.h, w: basket.w, h: basket.h },
      sleep: { x: left, y: bottom - edge - grid.band, w: box.w, h: grid.band },
      window: { ...windows[0] },
      wall: { x: left, y: box.y, w: box.w, h: floor - box.y },
      foregroundLow: { x: left, y: bottom - edge, w: box.w, h: edge },
    },
    anchors: {
      doorInside: { x: doorX, y: floor },
      entryInside: { x: doorX, y: floor + px(36) },
      ...furniture,
      erinnerung: picture,
      beds: placeBeds(grid, box, count),
    },
    navigation: { pixelScale: box.pixelScale },
    wall: shell.wall,
    hanging: hang(shell, others, ratio('interior-zeichnungen')),
    idle: [
      { x: middle, y: floor + px(39) },
      { x: middle, y: Math.min(bottom - px(12), floor + px(58)) },
      { x: middle, y: floor + px(42) },
    ],
  }
}

/** The world whose room is drawn; older backgrounds have the meadow's. */
export const roomWorld = (of = world()) => (own(PetArt.layouts.worlds, of) ? of : 'meadow')

/** The house for a number of beds on this screen. Measured anew each time: bars come and go. */
export function roomLayout(petCount?: number): RoomLayout {
  const of = roomWorld()
  const pets = petCount ?? S?.pets?.length ?? BED_CAPACITY
  // Fractions are cut off, and what is not a number counts as 0. A count of 0 is kept and gives a
  // room without beds.
  const count = clamp(Math.trunc(pets) || 0, 0, BED_CAPACITY)
  return layOut(of, PetArt.layouts.worlds[of], roomBox(), count)
}
