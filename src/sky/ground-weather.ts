import { PetArt } from '../art/painted/pictures'
import { $ } from '../core/dom'
import { hashUnits } from '../core/hash'
import { clamp } from '../core/numbers'
import { seeded } from '../core/seeded'
import { now } from '../core/time'
import { atRest } from '../shell/home-refresh'
import type { Point } from '../world/model/geometry'
import { type FreeGround, findPlace, measureGround } from './free-ground'
import type { WeatherKind } from './weather'

interface Lying {
  /** The pictures it is painted with, in turn. */
  pictures: readonly string[]
  most: number
  /** Half its width as a share of the stage, with the limits in pixels, and how much that varies. */
  width: readonly [share: number, least: number, most: number]
  vary: readonly [from: number, range: number]
  /** Its height as a share of its width. */
  flat: readonly [from: number, range: number]
  gap: number
  /** It grows where it lies; the rest settles slowly. */
  wet?: true
}

const PUDDLES: Lying = {
  pictures: ['weather-puddle-1', 'weather-puddle-2'],
  most: 3,
  width: [0.045, 15, 32],
  vary: [0.8, 0.4],
  flat: [0.23, 0.08],
  gap: 8,
  wet: true,
}

const DRIFTS: Lying = {
  pictures: ['weather-drift-1', 'weather-drift-2'],
  most: 7,
  width: [0.055, 16, 46],
  vary: [0.75, 0.5],
  flat: [0.26, 0.08],
  gap: 6,
}

const LIES: Partial<Record<WeatherKind, Lying>> = { rain: PUDDLES, storm: PUDDLES, snow: DRIFTS }

const MOST_GLINTS = 14
const TRIES = 18
const LOOK = 1000

interface Spot extends Point {
  rx: number
  ry: number
}

/** What lies on the ground of the shown place. Nothing of it is saved: every visit finds other puddles. */
const lying = {
  kind: '' as WeatherKind | '',
  seed: 0,
  ground: null as FreeGround | null,
  lookedAt: 0,
  random: Math.random as () => number,
}

let visits = 0

function spots({ most, width: [share, least, widest], vary, flat, gap, wet }: Lying, ground: FreeGround) {
  const random = seeded(lying.seed)
  const base = clamp($('#stage')!.clientWidth * share, least, widest)
  const placed: Spot[] = []
  for (let i = 0; i < most; i++) {
    const rx = base * (vary[0] + vary[1] * random())
    const ry = rx * (flat[0] + flat[1] * random())
    for (let tries = 0; tries < TRIES; tries++) {
      const point = findPlace(ground, random, rx, ry)
      if (!point) break
      if (placed.some(other => Math.hypot(point.x - other.x, point.y - other.y) < rx + other.rx + gap))
        continue
      placed.push({ ...point, rx, ry })
      break
    }
  }
  const glints: Point[] = []
  // Snow glitters
  while (!wet && glints.length < MOST_GLINTS) {
    const point = findPlace(ground, random, 2, 2)
    if (!point) break
    glints.push(point)
  }
  return { placed, glints }
}

const px = (value: number) => `${value.toFixed(1)}px`

function paint(kind: Lying, ground: FreeGround): void {
  const { placed, glints } = spots(kind, ground)
  const pictures = placed.map(({ x, y, rx, ry }, i) => {
    const place = `left:${px(x - rx)};top:${px(y - ry)};width:${px(2 * rx)};height:${px(2 * ry)}`
    return `<img class="wxlying${kind.wet ? ' wet' : ''}" src="${PetArt.url(kind.pictures[i % 2])}" alt="" style="${place}">`
  })
  const lights = glints.map(
    ({ x, y }, i) => `<i style="left:${px(x)};top:${px(y)};scale:${1 + 0.25 * (i % 4)}"></i>`,
  )
  $('#wxground')!.innerHTML = [...pictures, ...lights].join('')
}

/** Lays puddles or snow on the free ground, or takes them away. Says whether something lies there now. */
export function paintGround(kind: WeatherKind | null): boolean {
  const layer = $('#wxground')
  const wanted = kind && LIES[kind]
  lying.kind = wanted ? kind : ''
  lying.ground = wanted ? measureGround() : null
  lying.lookedAt = now()
  layer?.classList.toggle('on', lying.ground !== null)
  layer?.classList.add('wx-new-ground')
  if (!wanted || !lying.ground || !layer) return false
  lying.seed = hashUnits(`${now()}|${++visits}`)
  lying.random = seeded(lying.seed)
  paint(wanted, lying.ground)
  return true
}

/** Whoever builds, plants or opens a bar changes the free ground: from time to time it is looked at again. */
export function watchGround(): void {
  if (!lying.kind || now() - lying.lookedAt < LOOK) return
  lying.lookedAt = now()
  const ground = atRest(measureGround)
  if (ground?.key === lying.ground?.key) return
  lying.ground = ground
  $('#wxground')!.classList.remove('wx-new-ground')
  if (ground) paint(LIES[lying.kind]!, ground)
  else $('#wxground')!.replaceChildren()
}

/** Where a drop of rain lands. */
export const landing = (): Point | null => lying.ground && findPlace(lying.ground, lying.random)

/** The ground of the shown place, in pixels of the stage, while there is rain or snow on it. */
export const groundBox = () => lying.ground?.box
