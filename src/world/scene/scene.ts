/*
 * Builds the picture of a yard, garden or house as one SVG string and remembers which ground it
 * takes. `szene` empties that memory, paints indoors or outdoors, and wraps the result, stilled if
 * the player wants less motion. While painting, buildings, the house wall and path stones enter
 * the module's lists `keep` and `path`. `isFreeGround` reads them afterwards, so its answer holds
 * for the scene painted last; before the first one all ground is free.
 */
import { PetArt } from '../../art/painted/pictures'
import { mixc } from '../../core/colour'
import { esc } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { d2, own } from '../../core/numbers'
import { slot } from '../../core/seams'
import { snowLies } from '../../sky/snow-cover'
import { type AreaId, CORE, GEB, GORDER, palVon, WELTDETAIL, type WorldPalette } from '../model/catalogue'
import { GEO } from '../model/geometry'
import { gardenLayout } from '../model/layouts'
import { wr } from '../model/scatter'
import { spotFor } from '../model/stands'
import { isBuilt } from '../model/world-state'
import { raum } from './interior-scene'
import { paintedLand, sprite, world, worldDetails } from './painted-layers'

/**
 * An ellipse by its centre and its two radii, used for the stones and for the feet of buildings
 * alike.
 */
interface Stone {
  x: number
  y: number
  rx: number
  ry: number
}

type Taken = { t: 'r'; x0: number; y0: number; x1: number; y1: number } | ({ t: 'e' } & Stone)

/** The ground that the last scene takes: feet of buildings, the wall of the house, stones of the path. */
let keep: Taken[] = []
/**
 * Kept apart from `keep` because stones are tested with smaller radii than they are drawn with.
 */
let path: Stone[] = []

/** The signature plant of the shown garden; the world gardens fill it. */
export const signaturePlant = slot((_world: string) => '')

/**
 * Adds to the list of the current scene. `szene` starts a new list, so anything entered before it
 * runs is lost.
 */
export const noR = (x0: number, y0: number, x1: number, y1: number) => keep.push({ t: 'r', x0, y0, x1, y1 })
export const noE = (x: number, y: number, rx: number, ry: number) => keep.push({ t: 'e', x, y, rx, ry })

/**
 * The edge itself is outside: with rx 58, a point exactly 58 to the side gives 1, which is not
 * below 1.
 */
const inEllipse = ({ x, y, rx, ry }: Stone, px: number, py: number) =>
  ((px - x) / rx) ** 2 + ((py - y) / ry) ** 2 < 1

/** Whether nothing stands on that point of the last scene. */
export function isFreeGround(x: number, y: number): boolean {
  const taken = keep.some(area =>
    area.t === 'r' ? area.x0 < x && x < area.x1 && area.y0 < y && y < area.y1 : inEllipse(area, x, y),
  )
  // A stone takes less ground than it shows: the first, 17 × 7.6, counts as 11.9 × 6.84, so things
  // may stand close to the path or overlap its rim.
  return !taken && !path.some(stone => inEllipse({ ...stone, rx: 0.7 * stone.rx, ry: 0.9 * stone.ry }, x, y))
}

/** Stones lead from the lower edge to the front door, smaller and smaller. */
function pathStones({ stone, ground }: WorldPalette): string {
  const house = spotFor('haus')
  // The first stone lies 8 units above the core scene's or the window's lower edge, whichever is
  // higher, and never below 744.
  const start = Math.min(744, Math.min(CORE.H, GEO.y1) - 8)
  const [end, dark, light] = [house.y + 6, mixc(stone, ground[2], 0.18), mixc(stone, '#FFFFFF', 0.22)]
  const ellipse = ({ x, y, rx, ry }: Stone, paint: string) =>
    `<ellipse cx="${d2(x)}" cy="${d2(y)}" rx="${d2(rx)}" ry="${d2(ry)}" ${paint}/>`
  return Array.from({ length: 15 }, (_, i) => {
    const t = i / 14
    // Squaring t bends the path: halfway along it has gone a quarter of the way sideways. The
    // random shift fades to half its size at the door.
    const x = CORE.CX + (house.x - CORE.CX) * t * t + wr(-3.5, 3.5) * (1 - t / 2)
    // The exponent below 1 draws the stones together towards the house: the first step covers
    // about 11% of the way, the last about 6%.
    const y = start - (start - end) * t ** 0.82
    const one = { x, y, rx: d2(17 - 6.5 * t), ry: d2(7.6 - 2.9 * t) }
    // The stone is stored with its random shift, so the ground test agrees with the picture. Its
    // shadow and its lighter top are left out.
    path.push(one)
    return (
      ellipse({ ...one, y: y + 2.4 }, 'fill="#1A2A14" fill-opacity="0.2"') +
      ellipse(one, `fill="${dark}"`) +
      ellipse(
        { ...one, y: y - 1.2, rx: 0.86 * one.rx, ry: 0.76 * one.ry },
        `fill="${light}" fill-opacity="0.85"`,
      )
    )
  }).join('')
}

/** Plain land in the world's colours, while its backdrop is not painted. */
function drawnLand({ sky, far, mid, ground }: WorldPalette, drop: number): string {
  const { x0, x1, w } = GEO
  const hill = (y: number, rise: number, colour: string) =>
    `<path d="M${d2(x0)} ${y + drop}Q${d2(x0 + w * 0.28)} ${y - rise + drop} ${d2(x0 + w * 0.55)} ${y - rise * 0.2 + drop}T${d2(x1)} ${y - rise * 0.5 + drop}V760H${d2(x0)}Z" fill="${colour}"/>`
  // The colours are spread evenly, three of them at 0, 0.5 and 1. At least two are needed, since
  // one alone would divide 0 by 0.
  const stops = (colours: readonly string[]) =>
    colours
      .map((colour, i) => `<stop offset="${d2(i / (colours.length - 1))}" stop-color="${colour}"/>`)
      .join('')
  // The sky reaches 20 units below the horizon because the ground's curve dips slightly under its
  // starting height. Far hills, near hills and ground follow in this order, each covering the foot
  // of the one before.
  return `<defs><linearGradient id="land-sky" x2="0" y2="1">${stops(sky)}</linearGradient><linearGradient id="land-ground" x2="0" y2="1">${stops(ground)}</linearGradient></defs><rect x="${d2(x0)}" y="0" width="${d2(w)}" height="${CORE.HOR + 20 + drop}" fill="url(#land-sky)"/>${hill(372, 60, far)}${hill(404, 40, mid)}${hill(CORE.HOR, 14, 'url(#land-ground)')}`
}

function yard(of: string, palette: WorldPalette): string {
  return (
    sprite(`world-hero-${of}`, GEO.x0 + 8, 305, 110, 145, 'meet') + worldDetails(of) + pathStones(palette)
  )
}

function garden(of: string, bgId: string): string {
  const layout = gardenLayout(bgId)
  const { x, y, w, h, source } = layout.bed
  const bed = PetArt.svg('garden-bed-common044', x, y, w, h, { rect: source, fit: 'none', snowy: snowLies() })
  return `<g data-garden-foundation="6" data-garden-skin="${layout.skin.skin}" data-garden-material="${layout.material}">${worldDetails(of, layout)}<g data-garden-common-bed044="true">${bed}</g></g>${signaturePlant(bgId)}`
}

function outdoors(bgId: string, area: AreaId, palette: WorldPalette, ambient: string): string {
  const of = world()
  const backdrop = area === 'garten' ? `garden-background-${of}` : `background-${bgId}`
  const drop = GEO.skyDrop(area)
  // Only buildings that stand in this very area take ground. At scale 1 a foot is an ellipse of 58
  // × 34 whose centre lies 14 units above the building's spot.
  for (const id of GORDER) {
    if (GEB[id].area !== area || !isBuilt(id, bgId)) continue
    const { x, y, s } = spotFor(id)
    noE(x, y - 14 * s, 58 * s, 34 * s)
  }
  // An empty string from `paintedLand` leads to the drawn land. Both get the same drop, so the
  // land sits equally low either way.
  const land = paintedLand(backdrop, drop) || drawnLand(palette, drop)
  return (
    `${land}<g class="w6skybody-slot" data-sky-art="${esc(backdrop)}" data-sky-drop="${d2(drop)}" aria-hidden="true"></g>` +
    (area === 'garten' ? garden(of, bgId) : yard(of, palette)) +
    `<g class="w6ambient-signature" data-ambient="${ambient}"></g><g data-world-ambient="true" pointer-events="none"></g>`
  )
}

function indoors(bgId: string, { wall }: WorldPalette): string {
  const { x0, y0, w, h, x1 } = GEO
  const { picture, floor } = raum(bgId)
  // The whole width above the floor is wall, so nothing there counts as free. The floor height
  // comes from `raum`, which therefore has to run first.
  noR(x0, y0, x1, floor)
  return `<rect x="${d2(x0)}" y="${d2(y0)}" width="${d2(w)}" height="${d2(h)}" fill="${wall}"/>${picture}`
}

/** For players who ask for less motion: no animation elements, no moving weather, a door without a swing. */
function still(scene: string): string {
  if (!wantsLessMotion()) return scene
  // The first pattern takes self-closing animations as well as those with a closing tag. The
  // door's pattern relies on `style` following `class` directly, and puts its rule in front of the
  // styles already there.
  return scene
    .replace(/<(animate\w*)\b[^>]*?(?:\/>|>[\s\S]*?<\/\1>)/g, '')
    .replace(/class="(w6room(?:dust|rain|snow))"/g, 'class="$1" style="animation:none !important"')
    .replace(/class="w6doorleaf" style="/g, 'class="w6doorleaf" style="transition-duration:0s !important;')
}

/** The whole place: yard, garden or house of a world, as one picture in the window of the core scene. */
export function szene(bgId: string, area: AreaId): string {
  const palette = palVon(bgId)
  // `own` keeps inherited names such as `constructor` from passing as a world; an unknown world
  // gets the meadow's details.
  const { material, ambient } = own(WELTDETAIL, bgId) ?? WELTDETAIL.meadow
  // Both lists must be emptied before painting, which fills them again. Otherwise feet and stones
  // of the last place would block ground in this one.
  keep = []
  path = []
  const inside = area === 'innen' ? indoors(bgId, palette) : outdoors(bgId, area, palette, ambient)
  return still(
    `<svg class="w6scene" data-world="${esc(bgId)}" data-area="${area}" data-material="${material}" viewBox="${GEO.vb()}" preserveAspectRatio="xMidYMid slice" xmlns="http://www.w3.org/2000/svg">${inside}</svg>`,
  )
}
