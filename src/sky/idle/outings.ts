import { wantsLessMotion } from '../../core/motion'
import { own } from '../../core/numbers'
import { pick, rnd } from '../../core/random'
import { now } from '../../core/time'
import { eachSecond } from '../../shell/start'
import { activePet } from '../../state/game-state'
import { bedRoute } from '../../world/bed-route'
import { flow } from '../../world/house-walk'
import { DEKO } from '../../world/model/decorations'
import { GEO, type Point } from '../../world/model/geometry'
import { curA, curW, placedPieces, wstate } from '../../world/model/world-state'
import { moveTo, roam, strollTime } from '../../world/roaming'
import { roomLayout } from '../../world/scene/room-layout'
import { isClear } from '../../world/ways'
import { weatherBegan, weatherKind } from '../weather'
import { cancel, defs, force, idleOK, stage, start } from './scenes'

/** Something the pet likes to visit, where it stands for that, and what it does there. */
interface Sight {
  at: Point
  scene: 'sniff' | 'peer' | 'lookOut'
  /** On which side of the pet it is then; 0 is straight ahead. */
  side: -1 | 0 | 1
}

/** What smells good, and what one can look into. */
const LIKED: Readonly<Record<string, Sight['scene']>> = {
  topf: 'sniff',
  blume: 'sniff',
  busch: 'sniff',
  kraeuterkasten: 'sniff',
  hochbeet: 'sniff',
  rankgitter: 'sniff',
  bodendeko_saison: 'sniff',
  kompost: 'sniff',
  picknickdecke: 'sniff',
  teich: 'peer',
  vogeltraenke: 'peer',
  brunnen_klein: 'peer',
  regenfass: 'peer',
}

/** The flowers and mushrooms that grow in the yards of themselves. */
const GROWING = ['meadow', 'lichtung', 'bucht']

/** Beside a thing, on the side from which the pet comes, and a little before it. */
function beside(x: number, y: number, width: number, scene: Sight['scene']): Sight {
  const side = roam.kx < x ? 1 : -1
  return { at: { x: x - side * (width / 2 + 0.8 * roam.footprint.bodyRx), y: y + 3 }, scene, side }
}

function outdoors(): Sight[] {
  const placed = placedPieces().flatMap(({ t, x, y }) => {
    const scene = own(LIKED, t)
    return scene ? [beside(x, y, DEKO[t].w, scene)] : []
  })
  if (curA() === 'hof' && GROWING.includes(curW()))
    placed.push(beside(336, Math.min(635, GEO.y1 - 94 / GEO.k), 30, 'sniff'))
  return placed.filter(({ at }) => isClear({ x: roam.kx, y: roam.ky }, at, roam.footprint))
}

/** In the house it looks out of the window, when no furniture stands in its way. */
function indoors(): Sight[] {
  const room = roomLayout()
  const { x, w } = room.window
  const at = { x: x + w / 2, y: roam.ky }
  const way = bedRoute(room, { x: roam.kx, y: roam.ky }, at, -1, roam.footprint)
  return way?.length === 1 ? [{ at, scene: 'lookOut', side: 0 }] : []
}

const OWNER = 'outing'

/** When the pet next feels like visiting something. */
let restlessAt = 0

function visit(): void {
  restlessAt = now() + rnd(50_000, 100_000)
  const sights = curA() === 'innen' ? indoors() : outdoors()
  if (!sights.length) return
  const { at, scene, side } = pick(sights)
  const ms = strollTime({ x: roam.kx, y: roam.ky }, at)
  moveTo(at, ms, OWNER)
  // It comes to rest a moment after its way has ended
  setTimeout(() => {
    const there = roam.owner === OWNER && roam.kx === at.x && roam.ky === at.y
    if (roam.owner === OWNER) roam.owner = ''
    if (!there || stage.active || !idleOK()) return
    roam.dir = side || roam.dir
    start(scene)
    // A visit in passing: whatever else it had in mind need not wait long
    setTimeout(() => stage.active?.id === scene && cancel(), defs[scene].dur)
  }, ms + 500)
}

const isWet = () => ['rain', 'storm'].includes(weatherKind())

let touchedAt = 0

/** Only while nobody plays: the picture must not change under a finger. */
const isUndisturbed = () => now() - touchedAt > 6000 && idleOK() && !flow.locked && !wstate()?.edit

function feelFirstDrops(): void {
  if (curA() === 'hof' && !wantsLessMotion() && isUndisturbed()) force('firstDrops')
}

/** Whether it stood in the yard a second ago. */
let wasOutside = false

/** Who is led in from the rain shakes the water out. */
function comeInFromRain(): void {
  if (wasOutside && curA() === 'innen' && isWet() && idleOK()) force('shakeOff')
  wasOutside = curA() === 'hof'
}

function live(): void {
  if (wantsLessMotion() || !activePet()) return
  comeInFromRain()
  const free = !stage.active && !roam.owner && roam.st === 'pause'
  if (free && now() > restlessAt && isUndisturbed()) visit()
}

export function install(): void {
  restlessAt = now() + rnd(25_000, 40_000)
  eachSecond.on(live)
  weatherBegan.on((kind, isNews) => {
    if (isNews && isWet()) feelFirstDrops()
    else if (isNews && kind === 'rainbow' && curA() === 'hof' && isUndisturbed())
      setTimeout(() => curA() === 'hof' && force('rainbowjoy'), 1500)
  })
  // Whoever leads the pet themselves has other plans for it
  document.addEventListener(
    'pointerdown',
    () => {
      touchedAt = now()
    },
    { passive: true, capture: true },
  )
}
