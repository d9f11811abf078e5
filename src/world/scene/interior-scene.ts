import { petSVG } from '../../art/pet/pet'
import { STAGEP } from '../../art/stages'
import { esc } from '../../core/dom'
import { d2, own } from '../../core/numbers'
import { slot } from '../../core/seams'
import { SUN } from '../../sky/sun'
import { type WeatherKind, weatherKind } from '../../sky/weather'
import { activePet, S } from '../../state/game-state'
import { doorState, housePets } from '../model/world-state'
import { bedsInside, type HouseBed, houseLight } from './house'
import { world } from './painted-layers'
import { type RoomLayout, roomLayout } from './room-layout'
import { roomPicture } from './room-picture'

const fall = (count: number, draw: (i: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(i)).join('')

/** What is seen through a window at (x, y) of that size. */
const OUTSIDE: Partial<Record<WeatherKind, (x: number, y: number, w: number, h: number) => string>> = {
  rain: (x, y, _w, h) =>
    fall(5, i => {
      const from = x + 14 + 20 * i
      return `<path class="w6roomrain" d="M${d2(from)} ${d2(y + 12)}l-11 ${d2(h - 28)}" stroke="#BFE4F2" stroke-width="2" opacity="0.5"/>`
    }),
  snow: (x, y, _w, h) =>
    fall(
      6,
      i =>
        `<circle class="w6roomsnow" cx="${d2(x + 15 + 39 * (i % 3))}" cy="${d2(y + 18 + Math.floor(i / 3) * (h - 35))}" r="3" fill="#FFF" opacity="0.72"/>`,
    ),
  fog: (x, y, _w, h) =>
    `<path d="M${d2(x + 8)} ${d2(y + 0.55 * h)}q35 -9 67 0t43 0M${d2(x + 18)} ${d2(y + 0.72 * h)}q28 -7 55 0t35 0" stroke="#E8EEF0" stroke-width="5" fill="none" opacity="0.44"/>`,
  cloud: (x, y, _w, h) =>
    `<path d="M${d2(x + 17)} ${d2(y + 0.36 * h)}q18 -18 36 0q22 -15 43 3q-36 12 -79 2z" fill="#EFF5F7" opacity="0.42"/>`,
  sun: (x, y, w, h) =>
    `<circle cx="${d2(x + 0.77 * w)}" cy="${d2(y + 0.27 * h)}" r="12" fill="${SUN.night ? '#FBF3D9' : '#FFE4A0'}" opacity="0.76"/>`,
  starsky: () => '',
  rainbow: () => '',
}
OUTSIDE.storm = OUTSIDE.rain
OUTSIDE.wind = OUTSIDE.cloud
OUTSIDE.heat = OUTSIDE.sun

function windowWeather({ window: { x, y, w, h }, floor }: RoomLayout): string {
  const asked = weatherKind()
  const kind = OUTSIDE[asked] ? asked : 'sun'
  const { phase, night, k } = SUN.upd()
  // The land outside darkens with the evening, and its sun becomes a moon
  const dark = `<rect x="${d2(x)}" y="${d2(y)}" width="${d2(w)}" height="${d2(h)}" fill="#18244e" opacity="${d2(0.68 * (1 - k))}"/>`
  const dust = [
    [185, 92, 2],
    [214, 124, 1.5],
    [241, 76, 1.8],
  ].map(([cx, up, r]) => `<circle cx="${cx}" cy="${d2(floor - up)}" r="${r}"/>`)
  return `<g class="w6roomambient" data-house-ambient="sun-wx" data-room-weather="${kind}" data-sun-phase="${phase}" data-sun-night="${night}">${dark}${OUTSIDE[kind]!(x, y, w, h)}<g class="w6roomdust" aria-hidden="true" fill="#FFF4CF">${dust.join('')}</g></g>`
}

/** The middle of the pillow, from the middle of the bed. */
const PILLOW = -0.245

/** The real pet, lying on its side with its head on the pillow. */
function sleeper(bed: HouseBed, w: number, h: number, compact: boolean): string {
  const { species, stage, form, gold, acc, narben, dirty, weightState, renderUid } = bed
  const picture = petSVG({
    species,
    stage,
    form,
    gold,
    acc,
    narben,
    dirty,
    weightState,
    uid: renderUid,
    emotion: 'sleeping',
  })
  const [pw, ph] = compact ? [0.72 * h, 0.66 * w] : [0.78 * h, 0.7 * w]
  // Each stage has its head at another height; here it comes to lie on the pillow
  const { headY } = own(STAGEP, stage) ?? STAGEP.adult
  const aside = PILLOW * w - (headY - 107.5) * Math.min(pw / 200, ph / 215)
  const marks = {
    class: 'w6bedpet',
    'data-bed-real-pet': true,
    'data-bed-sleep-pose': 'reclined',
    'data-bed-pose-angle': -90,
    'data-render-owner': bed.ownerId,
    'data-render-species': species,
    'data-render-stage': stage,
    'data-render-form': form ?? 'normal',
    'data-render-weight': weightState,
    'data-render-gold': gold,
    'data-render-dirty': dirty,
    'data-render-acc': acc.join(','),
    'data-render-scars': narben.length,
    'data-render-uid': renderUid,
    x: d2(-pw / 2),
    y: d2(-ph / 2),
    width: d2(pw),
    height: d2(ph),
    preserveAspectRatio: 'xMidYMid meet',
  }
  const attributes = Object.entries(marks).map(([name, value]) => `${name}="${esc(value)}"`)
  return `<g data-bed-real-pet-layer="true" data-bed-sleep-pose="reclined" data-bed-head-side="left" transform="translate(${d2(aside)} ${d2(0.01 * h)}) rotate(-90)">${picture.replace('<svg ', () => `<svg ${attributes.join(' ')} `)}</g>`
}

/** Whether the pet with the player is drawn in its bed; until someone leads it there it sleeps where it stands. */
export const activePetInBed = slot(() => false)

/** The house of a world with its family, and the line where its floor begins. */
export function raum(bgId: string): { picture: string; floor: number } {
  const pets = housePets()
  const layout = roomLayout(pets.length)
  const away = activePetInBed() ? '' : activePet()?.id
  const beds = bedsInside(pets, layout)
  const picture = roomPicture({
    of: world() || bgId,
    layout,
    beds: beds.map(bed => (bed.ownerId === away ? { ...bed, sleeping: false } : bed)),
    light: houseLight(pets, S?.activeIdx ?? 0),
    renderPet: sleeper,
    weather: windowWeather(layout),
    door: doorState(),
  })
  return { picture, floor: layout.floor }
}
