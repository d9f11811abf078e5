import { d2 } from '../../core/numbers'
import { type WeatherKind, weatherKind } from '../../sky/weather'
import { GEO } from '../model/geometry'
import type { HouseBed, HouseLight } from './house'
import { sprite } from './painted-layers'
import type { RoomLayout } from './room-layout'
import { BULBS, WALL_WIDTH } from './wall-bands'

type Tone = readonly [at: number, colour: string, opacity: number]

const stops = (tones: readonly Tone[], strength = 1) =>
  tones
    .map(
      ([at, colour, opacity]) =>
        `<stop offset="${at}" stop-color="${colour}" stop-opacity="${d2(opacity * strength)}"/>`,
    )
    .join('')

/** How much sun each weather lets in. */
const SUNLIGHT: Partial<Record<WeatherKind, number>> = {
  sun: 1,
  heat: 1,
  rainbow: 0.9,
  wind: 0.7,
  cloud: 0.5,
}

/** By day the sun comes in by the window and lies on the floor. */
export function sunlight({ box, floor, wide, window: first }: RoomLayout, { state }: HouseLight): string {
  const strength = SUNLIGHT[weatherKind()]
  if (!state.startsWith('day') || !strength || !first.w) return ''
  const px = (pixels: number) => pixels / box.pixelScale
  const [x, y] = [first.x + 0.1 * first.w, floor + px(wide ? 8 : 36)]
  return `<g pointer-events="none" opacity="${strength}">${sprite('interior-sunbeam', x, y, 1.9 * first.w, px(wide ? 92 : 150))}</g>`
}

const SHADE: readonly Tone[] = [
  [0, '#3c2a48', 0.42],
  [0.6, '#3c2a48', 0.22],
  [1, '#3c2a48', 0],
]

/** What stands on the floor throws one soft shade to the lower right. */
export function shades({ box, anchors }: RoomLayout): string {
  const { sofa, pouf, tisch, spielzeugkorb, lampe, beds } = anchors
  const px = (pixels: number) => pixels / box.pixelScale
  const feet = [
    ...[sofa, pouf, tisch, spielzeugkorb, lampe],
    ...beds.map(({ x, y, w, h }) => ({ x, y: y + h / 2 - px(4), w })),
  ]
  const spots = feet.map(
    ({ x, y, w }) =>
      `<ellipse cx="${d2(x + px(3))}" cy="${d2(y)}" rx="${d2(0.56 * w + px(5))}" ry="${d2(px(7))}"/>`,
  )
  return `<g pointer-events="none" fill="url(#roomshade)"><radialGradient id="roomshade">${stops(SHADE)}</radialGradient>${spots.join('')}</g>`
}

/**
 * What the evening lays over a room: nearly nothing where the light falls, so that its colours stay clean, and ever
 * deeper blue towards the corners. Plain colours, since blended ones cost a phone twice as much in every picture.
 */
const EVENING: Partial<Record<HouseLight['state'], readonly Tone[]>> = {
  'night-on': [
    [0, '#ff9d45', 0.1],
    [0.28, '#c0603c', 0.16],
    [0.62, '#3b2656', 0.46],
    [1, '#17143a', 0.74],
  ],
  'sleep-dim': [
    [0, '#ffb765', 0.07],
    [0.24, '#8a5a60', 0.2],
    [0.56, '#3a2e62', 0.42],
    [1, '#1d1a44', 0.62],
  ],
}

const LAMP: readonly Tone[] = [
  [0, '#fff1c0', 0.95],
  [0.14, '#ffd98c', 0.6],
  [0.45, '#ffb65c', 0.2],
  [1, '#ff9d45', 0],
]

/** The lamp lights the room in the evening; while somebody sleeps, a small light at the beds does. */
export function lamplight(
  { anchors: { lampe }, box, floor, wide }: RoomLayout,
  { state }: HouseLight,
  beds: readonly HouseBed[],
): string {
  const tones = EVENING[state]
  if (!tones) return ''
  const px = (pixels: number) => pixels / box.pixelScale
  const sleepers = beds.filter(({ sleeping }) => sleeping).map(({ anchor }) => anchor)
  const [x, y] = sleepers.length
    ? [sleepers.reduce((sum, bed) => sum + bed.x, 0) / sleepers.length, sleepers[0].y - px(20)]
    : [box.x + 0.58 * box.w, floor + px(wide ? 10 : 30)]
  const r = (sleepers.length ? 0.92 : 1) * Math.max(0.72 * box.w, 0.62 * box.h)
  return (
    `<radialGradient id="lamplight" gradientUnits="userSpaceOnUse" cx="${d2(x)}" cy="${d2(y)}" r="${d2(r)}">${stops(tones)}</radialGradient><rect class="w6lamplight" x="-1000" y="-1000" width="3000" height="3000" fill="url(#lamplight)"/>` +
    `<radialGradient id="lampglow">${stops(LAMP, state === 'night-on' ? 1 : 0.4)}</radialGradient><circle class="w6lamplight" cx="${d2(lampe.x)}" cy="${d2(lampe.y - 0.84 * lampe.h)}" r="${d2(px(74))}" fill="url(#lampglow)"/>`
  )
}

const BULB: readonly Tone[] = [
  [0, '#fffbe6', 1],
  [0.1, '#fff0c0', 0.95],
  [0.17, '#ffd083', 0.5],
  [0.5, '#ffb860', 0.16],
  [1, '#ffb860', 0],
]

export function stringLights({ box, wall }: RoomLayout, { state }: HouseLight): string {
  if (!EVENING[state]) return ''
  const {
    bands: [ceiling],
    times,
    scale,
  } = wall
  const tile = GEO.w / times
  const lights = Array.from({ length: times }, (_, i) =>
    BULBS.map(
      ([u, v]) =>
        `<circle cx="${d2(GEO.x0 + tile * (i + u / WALL_WIDTH))}" cy="${d2(ceiling.y + (v - ceiling.from) * scale)}" r="${d2(22 / box.pixelScale)}"/>`,
    ).join(''),
  )
  return `<g class="w6lamplight" pointer-events="none" fill="url(#bulb)"><radialGradient id="bulb">${stops(BULB, state === 'sleep-dim' ? 0.6 : 1)}</radialGradient>${lights.join('')}</g>`
}
