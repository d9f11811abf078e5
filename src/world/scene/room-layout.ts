import { PetArt } from '../../art/painted/pictures'
import type { RoomPlan } from '../../art/painted/rooms'
import { clamp, own } from '../../core/numbers'
import { S } from '../../state/game-state'
import { BED_CAPACITY } from '../model/catalogue'
import { type Box, GEO, type LayerPlace, layerPlace, type Point } from '../model/geometry'
import { ratio, world } from './painted-layers'

interface RoomBox extends Box {
  /** Scale of the room's small things. */
  s: number
  /** Pixels per scene unit, as the furniture measures them. */
  pixelScale: number
  wide: boolean
  /** The lower left corner of the round buttons that lie over the wall. */
  buttons: Point
}

/** A piece of furniture: the middle of its foot line, its picture's size, and the floor it takes. */
export interface Furniture extends Box {
  footprint?: Box
}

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
  window: Box
  windows: Box[]
  door: Box & { opening: Box }
  zones: Record<Zone, Box>
  anchors: Record<'doorInside' | 'entryInside', Point> &
    Record<'sofa' | 'pouf' | 'tisch' | 'regal' | 'erinnerung' | 'spielzeugkorb' | 'lampe', Furniture> & {
      beds: BedAnchor[]
    }
  navigation: { pixelScale: number }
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

/** On a large screen the furniture grows along; a phone has the size that it was made for. */
const enlarged = (w: number, h: number, [usualW, usualH]: readonly [number, number]) =>
  Math.max(1, Math.min(w / usualW, h / usualH))

const NO_BUTTONS: Point = { x: Number.POSITIVE_INFINITY, y: 0 }

function wallButtons({ k, ox, oy }: LayerPlace): Point {
  const box = document.getElementById('corner')?.getBoundingClientRect()
  return box?.width ? { x: (box.left - 6 - ox) / k, y: (box.bottom + 6 - oy) / k } : NO_BUTTONS
}

/** Held sideways, the room fills what the bars leave of the stage. */
function wideGeometry(): RoomBox | null {
  const place = GEO.quer ? layerPlace('bgart') : null
  if (!place) return null
  const { k, ox, oy, stage } = place
  const chips = [...document.querySelectorAll('#scr-home .w6chip[data-a]')]
    .map(chip => chip.getBoundingClientRect())
    .filter(chip => chip.width)
  const rowBelow = !chips.length || Math.max(...chips.map(chip => chip.bottom)) >= stage.bottom - 80
  const nav = document.getElementById('nav')?.getBoundingClientRect()
  const rail = nav && nav.height > 2 * nav.width && nav.left < stage.left + stage.width / 2 ? nav.right : 0
  const left = Math.max(stage.left, rail) + 12
  // Only the ceiling may lie behind the need bars
  const bars = document.getElementById('stats')?.getBoundingClientRect().bottom ?? 0
  const [right, top] = [stage.right - 12, Math.max(stage.top + 4, bars - 18)]
  const bottom = stage.bottom - (rowBelow ? 72 : 12)
  const [w, h] = [(right - left) / k, (bottom - top) / k]
  if (w < 300 || h < 100) return null
  const s = Math.min(w / 900, h / 800)
  const pixelScale = k / enlarged(right - left, bottom - top, [900, 400])
  return {
    x: (left - ox) / k,
    y: (top - oy) / k,
    w,
    h,
    s,
    pixelScale,
    wide: true,
    buttons: wallButtons(place),
  }
}

/** The plain room, in the proportions of its canvas. */
function baseGeometry(k: number): RoomBox {
  const high = Math.max(120, Math.min(760, GEO.y1) - GEO.y0 - 150 / k)
  const s = Math.min(Math.max(180, GEO.w - 32 / k) / 900, high / 1200)
  return {
    x: GEO.x0 + (GEO.w - 900 * s) / 2,
    y: GEO.y0 + (high - 1200 * s) / 2,
    w: 900 * s,
    h: 1200 * s,
    s,
    pixelScale: k,
    wide: false,
    buttons: NO_BUTTONS,
  }
}

/** Held upright, the room begins below the need bars and ends above the area buttons. */
function freeWall(k: number): [top: number, bottom: number, buttons: Point] {
  const place = layerPlace('bgart')
  if (!place) return [GEO.y0 + 38 / k, GEO.y1 - 58 / k, NO_BUTTONS]
  const bars = document.getElementById('stats')?.getBoundingClientRect().bottom ?? 0
  const top = Math.max(place.stage.top + 38, bars - 44)
  return [(top - place.oy) / place.k, (place.stage.bottom - 70 - place.oy) / place.k, wallButtons(place)]
}

function roomBox(): RoomBox {
  const wide = wideGeometry()
  if (wide) return wide
  const k = Math.max(0.1, GEO.k || 1)
  const [top, bottom, buttons] = freeWall(k)
  const [w, h] = [GEO.w - 16 / k, bottom - top]
  if (GEO.quer || w <= 180 || h <= 180) return baseGeometry(k)
  const s = Math.min(w / 900, h / 800)
  const pixelScale = k / enlarged(w * k, h * k, [440, 720])
  return { x: GEO.x0 + 8 / k, y: top, w, h, s, pixelScale, wide: false, buttons }
}

/** Places left and right of the aisle, numbered from left to right. */
function bedColumns(columns: number, aisle: number, width: number, gap: number, middle: number): number[] {
  const left = Math.ceil(columns / 2)
  return Array.from({ length: columns }, (_, i) => {
    const side = i < left ? -1 : 1
    const fromAisle = i < left ? i : i - left
    return middle + side * (aisle / 2 + width / 2 + fromAisle * (width + gap))
  }).sort((a, b) => a - b)
}

const MEASURES = { edgeCss: 8, bedGapCss: 10, aisleCss: 48, rowGapCss: 20 }

function layOut(of: string, plan: RoomPlan, box: RoomBox, count: number): RoomLayout {
  const { pixelScale, wide } = box
  const px = (pixels: number) => pixels / pixelScale
  const { edgeCss, bedGapCss, aisleCss, rowGapCss } = { ...MEASURES, ...PetArt.layouts.room044 }
  const [edge, gap, aisle, rowGap] = [edgeCss, bedGapCss, aisleCss, rowGapCss].map(px)
  const aspect = (part: string) => ratio(`interior-${of}-${part}`)
  const [left, right, middle] = [box.x, box.x + box.w, box.x + box.w / 2]

  const columns = Math.max(1, Math.min(count, box.w * pixelScale >= 620 ? 8 : 4))
  const rows = Math.ceil(count / columns)
  const perSide = Math.ceil(columns / 2)
  const wanted = count === 1 ? 96 : count <= 2 ? 80 : count <= 4 ? 70 : 60
  const sideWidth = (box.w - 2 * edge - aisle) / 2
  const bedW = Math.min(px(wanted), (sideWidth - (perSide - 1) * gap) / perSide)
  const bedH = bedW / aspect('standardbett')
  const sleepBand = rows ? rows * bedH + (rows - 1) * rowGap : 0
  const bottom = box.y + box.h
  const floor = bottom - Math.max(0.42 * box.h, sleepBand + edge + px(38))
  const wallAbove = (inset: number) => floor - box.y - px(inset)

  const frame = aspect('door-frame')
  const doorW = Math.min(px(82), Math.max(0, Math.min(px(132), wallAbove(wide ? 22 : 48))) * frame)
  const doorH = doorW / frame
  const within = (x: number, width: number, end = right - edge) =>
    clamp(x, left + edge + width / 2, end - width / 2)
  const doorX = within(left + (plan.door[0] + plan.door[2] / 2) * box.w, doorW)
  const door = { x: doorX - doorW / 2, y: floor - doorH, w: doorW, h: doorH }
  const [qx, qy, qw, qh] = own(DOOR_OPENINGS, of) ?? DOOR_OPENINGS.meadow
  const opening = { x: door.x + door.w * qx, y: door.y + door.h * qy, w: door.w * qw, h: door.h * qh }
  const doorClear = { x: door.x - px(6), y: door.y, w: door.w + px(12), h: door.h + px(36) }

  const strip = (from: number, to: number) => ({ x: from, w: Math.max(0, to - from) })
  const leftStrip = strip(left + edge, doorClear.x - px(6))
  const rightStrip = strip(doorClear.x + doorClear.w + px(6), right - edge)
  const [preferred, other] = plan.sofa[0] > 0.5 ? [rightStrip, leftStrip] : [leftStrip, rightStrip]
  const wider = leftStrip.w > rightStrip.w ? leftStrip : rightStrip
  const living = preferred.w >= px(84) ? preferred : wider
  const rest = living === preferred ? other : preferred
  const utility = rest.w >= px(34) ? rest : living
  const livingOnRight = living === rightStrip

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
    Math.max(px(28), wallAbove(wide ? 50 : 45)) * aspect('sofa'),
  )
  const sofaWish = living.x + living.w / 2 + (livingOnRight ? -px(8) : px(8))
  const sofaX = Math.max(living.x + sofaW / 2, Math.min(sofaWish, living.x + living.w - sofaW / 2))
  const sofa = withFoot(stand('sofa', sofaX, floor + px(3), sofaW))
  const lampX = livingOnRight ? living.x + living.w - px(7) : living.x + px(7)
  const shelfW = Math.min(px(40), 0.4 * utility.w)
  const basketW = Math.min(px(32), 0.37 * utility.w)
  const spielzeugkorb = withFoot(
    stand('spielzeugkorb', utility.x + utility.w - basketW / 2, floor + px(22), basketW),
  )

  const wallRight = Math.min(right - edge, box.buttons.x)
  const inset = px(wide ? 24 : 50)
  const windows = [plan.window, plan.window2].flatMap(place => {
    if (!place) return []
    const [x, , w, h] = place
    const free = Math.max(0, floor - box.y - inset - px(4))
    const shape = (w * 900) / (h * 1200)
    const width = Math.min(w * box.w, px(120), free * shape)
    const height = width / shape
    const top = box.y + inset + Math.max(0, (floor - box.y - inset - height) * 0.18)
    return [
      { x: within(left + (x + w / 2) * box.w, width, wallRight) - width / 2, y: top, w: width, h: height },
    ]
  })

  const pictureW = Math.min(
    plan.pictures[2] * box.w,
    px(72),
    Math.max(px(12), wallAbove(wide ? 32 : 57)) * aspect('erinnerung'),
  )
  // A high wall has room below the buttons, a low one only beside them
  const pictureX = clamp(
    left + plan.pictures[0] * box.w,
    left + edge,
    (wide ? wallRight : right - edge) - pictureW,
  )
  const hidden = !wide && pictureX + pictureW > box.buttons.x
  const erinnerung = {
    x: pictureX,
    y: Math.max(box.y + px(wide ? 25 : 50), hidden ? box.buttons.y : 0),
    w: pictureW,
    h: pictureW / aspect('erinnerung'),
  }

  const centres = bedColumns(columns, aisle, bedW, gap, middle)
  const beds = Array.from({ length: count }, (_, slot): BedAnchor => {
    const x = centres[slot % columns]
    const y = bottom - edge - bedH / 2 - Math.floor(slot / columns) * (bedH + rowGap)
    const footprint = { x: x - bedW / 2, y: y - bedH / 2, w: bedW, h: bedH }
    return { slot, id: `bed-slot-${slot + 1}`, x, y, w: bedW, h: bedH, footprint }
  })

  return {
    wide,
    box,
    floor,
    bottom,
    window: windows[0],
    windows,
    door: { ...door, opening },
    zones: {
      doorClear,
      living: { x: living.x, y: floor - sofa.h, w: living.w, h: sofa.h + px(31) },
      play: {
        x: spielzeugkorb.x - basketW / 2,
        y: spielzeugkorb.y - spielzeugkorb.h,
        w: basketW,
        h: spielzeugkorb.h,
      },
      sleep: { x: left, y: bottom - edge - sleepBand, w: box.w, h: sleepBand },
      window: { ...windows[0] },
      wall: { x: left, y: box.y, w: box.w, h: floor - box.y },
      foregroundLow: { x: left, y: bottom - edge, w: box.w, h: edge },
    },
    anchors: {
      doorInside: { x: doorX, y: floor },
      entryInside: { x: doorX, y: floor + px(36) },
      sofa,
      pouf: withFoot(stand('pouf', sofaX - 0.35 * sofaW, floor + px(23), Math.min(px(26), 0.31 * sofaW))),
      tisch: withFoot(stand('tisch', sofaX + 0.2 * sofaW, floor + px(29), Math.min(px(38), 0.46 * sofaW))),
      regal: stand('regal', utility.x + shelfW / 2, floor - px(5), shelfW),
      erinnerung,
      spielzeugkorb,
      lampe: withFoot(stand('stehlampe', lampX, floor + px(6), px(14))),
      beds,
    },
    navigation: { pixelScale },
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
  const count = clamp(Math.trunc(pets) || 0, 0, BED_CAPACITY)
  return layOut(of, PetArt.layouts.worlds[of], roomBox(), count)
}
