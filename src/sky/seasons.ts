/*
 * Derives from the month what is added to the scene: sheets that hang in the air, mist as markup,
 * and one ornament on the ground. The sheets and the mist are handed back to the caller, while the
 * ornament is put into the page here, again whenever home has been drawn. Its last layout is
 * remembered, so that a redraw without changes costs no new search for a place.
 */
import { PetArt } from '../art/painted/pictures'
import { $, h } from '../core/dom'
import { rnd } from '../core/random'
import { dockIsOpen } from '../shell/clearances'
import { homeDrawn } from '../shell/home-refresh'
import { scr } from '../shell/ui'
import { sceneToPage } from '../world/measures'
import { GEO, type Point } from '../world/model/geometry'
import { curA, curW } from '../world/model/world-state'
import { airy } from './airy'
import { paintedBoxes } from './free-ground'
import { month } from './season'
import type { SheetName } from './sheets'
import { isNight } from './sun'
import type { WeatherKind } from './weather'
import './seasons.css'

const MONTHLY = { 0: 'sparkle', 1: 'hearts', 4: 'petals', 10: 'fog' } as const

type Ambient = (typeof MONTHLY)[keyof typeof MONTHLY]

/** What is in the air all month long. */
export const ambientKind = (): Ambient | null => MONTHLY[month() as keyof typeof MONTHLY] ?? null

const OWN_SKY: readonly WeatherKind[] = ['snow', 'rain', 'storm', 'fog']

/** What the season adds to the weather. In December it snows a little unless the weather has plans of its own. */
export function seasonSheets(kind: WeatherKind): SheetName[] {
  const ambient = ambientKind()
  const snow = month() === 11 && !OWN_SKY.includes(kind)
  // Fog is no sheet, so it is left out here and comes from seasonMist. In December with 'sun' this
  // gives only 'december', with 'rain' nothing; January gives 'sparkle' in any weather.
  return [...(snow ? (['december'] as const) : []), ...(ambient && ambient !== 'fog' ? [ambient] : [])]
}

/** The mist of November lies low and moves on slowly. */
export const seasonMist = (): string =>
  ambientKind() === 'fog'
    ? Array.from({ length: 6 }, (_, i) => {
        // The smaller the random number, the longer the pace: from about 115 up to 417.
        const pace = Math.round(1.5 / rnd(0.0036, 0.013))
        const place = `top:${rnd(50, 78).toFixed(1)}%;width:${rnd(40, 75).toFixed(0)}%`
        return airy('weather-mist', 'wxmist', `--i:${i};${place}`, pace)
      }).join('')
    : ''

interface Ornament {
  name: string
  picture: string
  /** In scene units. */
  width: number
  height: number
  isThere: () => boolean
}

const ORNAMENTS: readonly Ornament[] = [
  {
    name: 'oct',
    picture: 'season-pumpkin',
    width: 34,
    height: 34,
    isThere: () => month() === 9 && curA() === 'hof',
  },
  {
    name: 'nov',
    picture: 'deco-laterne',
    width: 24,
    height: 58,
    isThere: () => month() === 10 && curA() !== 'innen' && isNight(),
  },
]

/** Where an ornament may stand, the best place first. */
const PLACES: readonly Point[] = [
  { x: 352, y: 598 },
  { x: 300, y: 618 },
  { x: 248, y: 646 },
  { x: 382, y: 548 },
  { x: 268, y: 590 },
]

const IN_THE_WAY =
  '#stage .w6geb, #stage .w6deko, [data-world-detail044], [data-garden-common-bed044], #areachips, #stats, #corner > *, #nav, #qachips'

/**
 * Key of the layout last handled, even if no place was free in it; empty when no ornament is due.
 */
let placed = ''

/** Puts up what belongs to the month, where nothing is in its way. */
export function decorateSeason(): void {
  const ornament = scr === 'home' ? ORNAMENTS.find(({ isThere }) => isThere()) : undefined
  const matrix = ornament && sceneToPage()
  const stage = $('#stage')
  if (!ornament || !matrix || !stage) {
    if (placed) $('#seasondeco')?.remove()
    placed = ''
    return
  }
  const { name, picture, width, height } = ornament
  const buildings = $('#bauwsvg')?.childElementCount
  const docked = dockIsOpen()
  // Holds what can move the ornament or block its place. Anything new that affects the search must
  // go in here too, or the old result stays.
  const key = [name, curW(), curA(), GEO.vb(), matrix.a, matrix.e, matrix.f, buildings, docked].join('|')
  if (key === placed) return
  // Set before the search, so a layout without a free place isn't searched again at every redraw.
  placed = key
  $('#seasondeco')?.remove()
  const { left, top, right, bottom } = stage.getBoundingClientRect()
  const taken = paintedBoxes(IN_THE_WAY)
  const [w, high] = [width * matrix.a, height * matrix.a]
  // Each point marks the middle of the ornament's foot. At scale 1 and without shift, the pumpkin
  // at 352, 598 fills x 335 to 369 and y 564 to 598. The first box wins that lies wholly within
  // the stage and overlaps nothing taken by more than a pixel.
  const spot = PLACES.map(({ x, y }) => new DOMPoint(x, y).matrixTransform(matrix))
    .map(({ x, y }) => new DOMRect(x - w / 2, y - high, w, high))
    .find(
      box =>
        box.left >= left &&
        box.right <= right &&
        box.top >= top &&
        box.bottom <= bottom &&
        !taken.some(
          one =>
            box.right > one.left + 1 &&
            box.left < one.right - 1 &&
            box.bottom > one.top + 1 &&
            box.top < one.bottom - 1,
        ),
    )
  if (!spot) return
  // The boxes are in page coordinates, so the stage's corner is subtracted.
  const place = `left:${(spot.x - left).toFixed(1)}px;top:${(spot.y - top).toFixed(1)}px;width:${w.toFixed(1)}px`
  const holder = h(
    'div',
    { id: 'seasondeco', cls: 'seasondeco', 'aria-hidden': 'true' },
    `<div data-season-deco="${name}" style="${place}"><img src="${PetArt.url(picture)}" alt=""></div>`,
  )
  $('#poops')?.before(holder)
}

export function install(): void {
  homeDrawn.on(decorateSeason)
}
