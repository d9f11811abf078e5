/*
 * Turns a finished room layout into SVG markup, without measuring or moving anything in the page.
 * roomPicture settles the world, fills one string for each zone with the help of the functions
 * above it, and joins them in a fixed painting order. Wall, floor, rug, sunlight and shades go
 * beneath the zones, the evening light and the string lights over them. Since later markup covers
 * earlier markup, the order of joining decides what is seen, both among the zones and within a
 * bed, a window or the door.
 */
import { path } from '../../art/drawing'
import { PetArt } from '../../art/painted/pictures'
import { esc } from '../../core/dom'
import { d2, own } from '../../core/numbers'
import { GEO } from '../model/geometry'
import type { DoorState } from '../model/world-state'
import type { HouseBed, HouseLight } from './house'
import { sourceOf, sprite } from './painted-layers'
import { type Furniture, type RoomLayout, roomWorld, type Zone } from './room-layout'
import { lamplight, shades, stringLights, sunlight } from './room-light'
import { WALL_HEIGHT } from './wall-bands'

/**
 * All that roomPicture needs for one picture. The weather and the sleepers come from the caller as
 * ready markup and are inserted as they are.
 */
export interface RoomScene {
  /** The world whose house it is. */
  of: string
  layout: RoomLayout
  beds: readonly HouseBed[]
  light: HouseLight
  /** Draws a sleeper about the middle of its bed. */
  renderPet: (bed: HouseBed, w: number, h: number, compact: boolean) => string
  /** The weather outside, drawn for the first window. */
  weather: string
  door: DoorState
}

/** Where the mattress begins, as a share of the bed's height. */
const MATTRESS: Readonly<Record<string, number>> = {
  meadow: 0.35,
  lichtung: 0.4,
  bucht: 0.37,
  dorf: 0.38,
  insel: 0.34,
}

/** The wall takes this much of the room's painting, the floor the rest. */
const WALL_SHARE = 0.59

const rect = (x: number, y: number, w: number, h: number, more: string) =>
  `<rect x="${d2(x)}" y="${d2(y)}" width="${d2(w)}" height="${d2(h)}" ${more}/>`
/**
 * Has to be the last thing in its group, so that it lies over the pictures. It takes taps over its
 * whole area although nothing of it is seen.
 */
const touch = (x: number, y: number, w: number, h: number) =>
  rect(x, y, w, h, 'data-house-action-hit="true" fill="transparent" pointer-events="all"')

/** The painted wall and floor fill the whole window. */
function background(of: string, { floor, wall: { bands, times } }: RoomLayout): string {
  const picture = `interior-background-${of}`
  const [sx, sy, sw, sh] = sourceOf(picture) ?? [0, 0, 1, 1]
  // The upper 0.59 of the source is wall, and the bands count in rows of WALL_HEIGHT, so `row`
  // converts those rows into the units of the source. Each band is cut out and stretched by
  // itself.
  const cut = sh * WALL_SHARE
  const { x0, y1, w } = GEO
  const row = cut / WALL_HEIGHT
  // Where strips meet they overlap a little, so that no light shows between them
  const strip = (i: number) =>
    bands
      .map(({ from, to, y, h }) =>
        PetArt.svg(picture, x0 + (i * w) / times, y, w / times + 0.5, h + 0.5, {
          rect: [sx, sy + from * row, sw, (to - from) * row],
          fit: 'none',
        }),
      )
      .join('')
  const ground = PetArt.svg(picture, x0, floor, w, y1 - floor, {
    rect: [sx, sy + cut, sw, sh - cut],
    fit: 'none',
  })
  // The ground comes last and covers what the overlap of the wall strips lets reach below the
  // floor line.
  return Array.from({ length: times }, (_, i) => strip(i)).join('') + ground
}

/**
 * Either thing may be absent from the layout, and is then left out.
 */
const hanging = (of: string, { hanging: { zeichnungen: paper, garderobe: hooks } }: RoomLayout) =>
  (paper ? sprite('interior-zeichnungen', paper.x, paper.y, paper.w, paper.h) : '') +
  (hooks ? sprite(`interior-${of}-garderobe`, hooks.x, hooks.y, hooks.w, hooks.h) : '')

function rug(of: string, { box, floor, wide, zones: { living, sleep } }: RoomLayout): string {
  const px = (pixels: number) => pixels / box.pixelScale
  // No rug unless more than a narrow strip of floor is free between the living corner and the
  // beds.
  if (sleep.y - living.y - living.h <= 18 * box.s) return ''
  const top = floor + px(wide ? 12 : 14)
  // Held upright, the rug ends 20 pixels above the beds. Held sideways, it may run on beneath
  // them, which works because it is painted before the zones.
  const end = wide ? box.y + box.h - px(14) : sleep.y - px(20)
  const ry = Math.min((end - top) / 2, 0.21 * box.w)
  // The width follows the height, within limits. Upright, with one pixel to the unit, a room 400
  // wide and 100 of free depth give ry = min(50, 84) = 50 and rx = min(168, 105, 250) = 105, so a
  // rug of 210 by 100.
  const rx = Math.min(0.42 * box.w, (wide ? 3.3 : 2.1) * ry, px(250))
  return `<g data-house-item="rug" data-decor="rug" pointer-events="none">${sprite(`interior-${of}-teppich`, box.x + box.w / 2 - rx, top, 2 * rx, 2 * ry)}</g>`
}

function windows(of: string, { window: first, windows }: RoomLayout, weather: string): string {
  return windows
    .map(({ x, y, w, h }, i) => {
      // Left out together with its tap area. The others keep their own index, so their clip ids do
      // not shift.
      if (!w || !h) return ''
      const clip = `art-window-${of}-${i}`
      // Read from right to left: the weather moves from the first window's corner to the origin,
      // is scaled, and moves to this window. With the first at (100, 50), sized 80 by 100, and
      // this one at (300, 50), sized 40 by 50, the far corner (180, 150) lands on (340, 100). For
      // the first window nothing changes.
      const fit = path`translate(${x} ${y}) scale(${w / first.w} ${h / first.h}) translate(${-first.x} ${-first.y})`
      return (
        `<clipPath id="${clip}">${rect(x + 0.03 * w, y + 0.03 * h, 0.94 * w, 0.93 * h, 'rx="4"')}</clipPath><g data-house-item="curtain" data-house-action="window" data-house-anchor="window">` +
        `<g clip-path="url(#${clip})">${sprite(`background-${of}`, x, y, w, h)}<g data-window-weather="${i}" transform="${fit}">${weather}</g></g>` +
        sprite(`interior-${of}-window`, x, y, w, h) +
        sprite(`interior-${of}-vorhang`, x - 0.05 * w, y - 0.05 * h, 1.1 * w, 1.1 * h) +
        `${touch(x, y, w, h)}</g>`
      )
    })
    .join('')
}

/**
 * Painted from back to front: the dark opening, the leaf, then the frame over the leaf's edges.
 * The leaf has its origin at the middle of its own left edge, so a transform set on it turns it
 * about that side. The state only changes the class and an attribute here.
 */
function door(of: string, { door, anchors, box }: RoomLayout, state: DoorState): string {
  const { x, y, w, h } = door.opening
  const { entryInside, doorInside } = anchors
  return (
    `<g class="w6inside-door w6door-${state}" data-house-exit="true" data-house-anchor="door" data-door-state="${state}">` +
    rect(x, y, w, h, `rx="${d2(w / 2)}" fill="#2e211b"`) +
    `<g class="w6doorleaf" style="transform-box:fill-box;transform-origin:left center">${sprite(`interior-${of}-door-leaf`, x, y, w, h, 'slice')}</g>` +
    `${sprite(`interior-${of}-door-frame`, door.x, door.y, door.w, door.h, 'meet')}</g>` +
    `<g data-house-item="doorMat">${sprite(`interior-${of}-laufmatte`, entryInside.x - 30 * box.s, doorInside.y + 3 * box.s, 60 * box.s, 80 * box.s)}</g>`
  )
}

/**
 * These names are part of the picture names. The layout calls the stehlampe lampe, which
 * roomPicture translates.
 */
type Piece = 'sofa' | 'pouf' | 'tisch' | 'regal' | 'erinnerung' | 'spielzeugkorb' | 'stehlampe'

/** The furniture in the order in which it is painted: its zone, its name in the house, what a tap on it does. */
const FURNITURE: readonly [Piece, zone: Zone, name: string, action?: string][] = [
  ['sofa', 'living', 'sofa', 'sofa'],
  ['pouf', 'living', 'pouf'],
  ['tisch', 'living', 'table'],
  ['regal', 'wall', 'shelf'],
  ['erinnerung', 'wall', 'memory', 'memory'],
  ['spielzeugkorb', 'play', 'toyBasket', 'basket'],
  ['stehlampe', 'living', 'lamp'],
]

function furniture(of: string, part: Piece, name: string, place: Furniture, action?: string): string {
  const { x, y, w, h } = place
  // The picture on the wall is placed by its upper left corner, the rest by the middle of the foot
  // line: a sofa at (100, 200), sized 80 by 40, is painted from (60, 160).
  const [left, top] = part === 'erinnerung' ? [x, y] : [x - w / 2, y - h]
  const marks = action ? ` data-house-action="${action}" data-house-anchor="${action}"` : ''
  return `<g data-house-item="${name}" data-furniture="${part}"${marks}>${sprite(`interior-${of}-${part}`, left, top, w, h)}${action ? touch(left, top, w, h) : ''}</g>`
}

/**
 * A faint glow belonging to the living zone, not to be confused with lamplight, which lies over
 * the whole room. The opacity of the light is multiplied with the 0.25 of the ellipse.
 */
const lampLight = ({ anchors: { lampe }, box }: RoomLayout, { mainOpacity }: HouseLight) =>
  `<g class="w6nightlamp" data-house-main-light="true" opacity="${mainOpacity}"><ellipse cx="${d2(lampe.x)}" cy="${d2(lampe.y - 0.8 * lampe.h)}" rx="${d2(45 * box.s)}" ry="${d2(34 * box.s)}" fill="#ffe3a1" opacity="0.25"/></g>`

/**
 * Coordinates count from the middle of the bed. The plate stays 11 pixels high on any screen,
 * while its width follows the bed.
 */
function namePlate(name: string, w: number, h: number, pixelScale: number): string {
  const px = (pixels: number) => pixels / pixelScale
  const letters = [...name]
  // A bed 60 pixels wide has room for 11 letters. A name of 12 becomes its first 10 and an
  // ellipsis, and the title still holds it in full. Splitting by spread keeps surrogate pairs
  // whole.
  const room = Math.max(4, Math.floor((w * pixelScale) / 5.3))
  const label = letters.length > room ? `${letters.slice(0, room - 1).join('')}…` : name
  const plate = rect(
    -0.45 * w,
    0.5 * h - px(11),
    0.9 * w,
    px(11),
    `rx="${d2(px(2))}" fill="#fbf3e2" opacity="0.94"`,
  )
  // Broad letters are squeezed, so that the name stays on its plate
  const squeezed =
    label.length > 0.75 * room ? ` textLength="${d2(0.84 * w)}" lengthAdjust="spacingAndGlyphs"` : ''
  return `<g data-bed-nameplate="true"><title>${esc(name)}</title>${plate}<text x="0" y="${d2(0.5 * h - px(2))}" text-anchor="middle" font-size="${d2(px(9))}" font-weight="700" fill="#241811"${squeezed}>${esc(label)}</text></g>`
}

function bed(
  of: string,
  entry: HouseBed,
  { navigation }: RoomLayout,
  renderPet: RoomScene['renderPet'],
): string {
  const { anchor, slot, sleeping } = entry
  const { w, h } = anchor
  // Everything in the bed is drawn about its middle, and the group's transform carries it to the
  // anchor.
  const [left, top] = [-w / 2, -h / 2]
  const mattress = own(MATTRESS, of) ?? MATTRESS.meadow
  const picture = `interior-${of}-standardbett`
  const owner = esc(entry.ownerId)
  const [sx, sy, sw, sh] = sourceOf(picture) ?? [0, 0, 1, 1]
  // The lowest 0.26 of the same picture once more, painted over sleeper and blanket so that they
  // lie behind the rail. The shares for source and target must agree, or the rail would not meet
  // the bed beneath it.
  const front = PetArt.svg(picture, left, top + 0.74 * h, w, 0.26 * h, {
    rect: [sx, sy + 0.74 * sh, sw, 0.26 * sh],
    fit: 'none',
  })
  // The blanket goes over the sleeper and starts a little below the mattress line: for a meadow
  // bed 100 high at -50 + 41 = -9. An empty bed gets neither, only a mark for its owner.
  const occupant = sleeping
    ? `<g class="art-breath" data-bed-occupant="${owner}" data-sleeping-pet="${owner}" data-sleeping="true" data-bed-render="real-pet" data-bed-sleep-pose="reclined">${renderPet(entry, w, h, h < 40)}</g>` +
      `<g data-bed-blanket="true" data-bed-front-cover="true">${sprite(`interior-${of}-blanket-${entry.skin}`, -0.04 * w, top + (mattress + 0.06) * h, 0.5 * w, 0.32 * h)}</g>`
    : `<g data-bed-resident="${owner}" data-sleeping="false"></g>`
  return (
    `<g id="house-bed-slot-${slot + 1}" class="w6bed" data-house-item="bed" data-bed-anchor="${esc(entry.slotId)}" data-bed-slot="${slot}" data-bed-id="${esc(entry.bedId)}" data-pet-id="${owner}" data-owner-id="${owner}" data-bed-owner="${owner}" data-bed-skin="${entry.skin}" data-skin="${entry.skin}" data-bed-width="${d2(w)}" data-bed-height="${d2(h)}" data-bed-layout="${d2(w)}x${d2(h)}" transform="translate(${d2(anchor.x)} ${d2(anchor.y)})">` +
    sprite(picture, left, top, w, h) +
    `<g data-bed-pillow="true">${sprite(`interior-${of}-pillow`, left + 0.12 * w, top + (mattress + 0.01) * h, 0.27 * w, 0.28 * h)}</g>` +
    `${occupant}<g data-bed-front-rail="true">${front}</g>${namePlate(entry.name, w, h, navigation.pixelScale || 1)}</g>`
  )
}

/**
 * From back to front. It must name every zone, since roomPicture both prepares and paints the
 * zones by this list.
 */
const ORDER: readonly Zone[] = ['window', 'wall', 'doorClear', 'living', 'play', 'sleep', 'foregroundLow']

/** The inside of a house: wall and floor, what stands in it, and who sleeps. */
export function roomPicture({ of: asked, layout, beds, light, renderPet, weather, door: state }: RoomScene) {
  const of = roomWorld(asked)
  // Each zone starts as an empty string, because the loop over the furniture appends. The window,
  // the door and the beds simply replace theirs.
  const zones = Object.fromEntries(ORDER.map(zone => [zone, ''])) as Record<Zone, string>
  zones.window = windows(of, layout, weather)
  zones.doorClear = door(of, layout, state)
  for (const [part, zone, name, action] of FURNITURE) {
    const place = layout.anchors[part === 'stehlampe' ? 'lampe' : part]
    zones[zone] += furniture(of, part, name, place, action)
  }
  // Appended after the furniture, so that the glow lies over it.
  zones.living += lampLight(layout, light)
  zones.sleep = beds.map(entry => bed(of, entry, layout, renderPet)).join('')
  // The string lights come after the evening's layer, so they are not darkened by it.
  return (
    `<g class="w6room" data-room-world="${of}" data-room-layout="${layout.wide ? 'wide' : 'portrait'}" data-room-zones="${Object.keys(layout.zones).join(' ')}" data-house-lamp-state="${light.state}" data-house-any-sleeping="${light.anySleeping}">` +
    background(of, layout) +
    hanging(of, layout) +
    rug(of, layout) +
    sunlight(layout, light) +
    shades(layout) +
    `${ORDER.map(zone => `<g data-house-zone="${zone}">${zones[zone]}</g>`).join('')}${lamplight(layout, light, beds)}${stringLights(layout, light)}</g>`
  )
}
