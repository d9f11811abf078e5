import { wantsLessMotion } from '../core/motion'
import { own } from '../core/numbers'
import { pick, rnd } from '../core/random'
import { now } from '../core/time'
import { eachSecond } from '../shell/start'
import { force, idleOK, stage, start } from '../sky/idle/scenes'
import { weatherBegan, weatherKind } from '../sky/weather'
import { activePet } from '../state/game-state'
import { enter, exit, flow } from './house-walk'
import { DEKO } from './model/decorations'
import { GEO, type Point } from './model/geometry'
import { curA, curW, platziert, wstate } from './model/world-state'
import { moveTo, roam, strollTime } from './roaming'
import { isClear } from './ways'

/** Something the pet likes to visit, and what it does there. */
interface Sight extends Point {
  scene: 'sniff' | 'peer'
  /** Half of its width. */
  half: number
}

/** What smells good, and what one can look into. */
const LIKED: Readonly<Record<string, Sight['scene']>> = {
  ...{ topf: 'sniff', blume: 'sniff', busch: 'sniff', kraeuterkasten: 'sniff', hochbeet: 'sniff' },
  ...{ rankgitter: 'sniff', bodendeko_saison: 'sniff', kompost: 'sniff', picknickdecke: 'sniff' },
  ...{ teich: 'peer', vogeltraenke: 'peer', brunnen_klein: 'peer', regenfass: 'peer' },
}

/** The flowers and mushrooms that grow in the yards of themselves. */
const GROWING = ['meadow', 'lichtung', 'bucht']

function sights(): Sight[] {
  const placed = platziert().flatMap(({ t, x, y }): Sight[] => {
    const scene = own(LIKED, t)
    return scene ? [{ x, y, scene, half: DEKO[t].w / 2 }] : []
  })
  if (curA() === 'hof' && GROWING.includes(curW()))
    placed.push({ x: 336, y: Math.min(635, GEO.y1 - 94 / GEO.k), scene: 'sniff', half: 15 })
  return placed
}

/** Beside a sight, on the side from which the pet comes, and a little before it. */
function beside({ x, y, half }: Sight): Point {
  const side = roam.kx < x ? -1 : 1
  return { x: x + side * (half + 0.8 * roam.footprint.bodyRx), y: y + 3 }
}

const OWNER = 'outing'

/** When the pet next feels like visiting something. */
let restlessAt = 0

function visit(): void {
  restlessAt = now() + rnd(35_000, 70_000)
  const from = { x: roam.kx, y: roam.ky }
  const free = sights().filter(sight => isClear(from, beside(sight), roam.footprint))
  const sight = free.length ? pick(free) : null
  if (!sight) return
  const to = beside(sight)
  const ms = strollTime(from, to)
  moveTo(to, ms, OWNER)
  // It comes to rest a moment after its way has ended
  setTimeout(() => {
    const there = roam.owner === OWNER && roam.kx === to.x && roam.ky === to.y
    if (roam.owner === OWNER) roam.owner = ''
    if (!there || stage.active || !idleOK()) return
    roam.dir = sight.x < to.x ? -1 : 1
    start(sight.scene)
  }, ms + 500)
}

/** They like it wet. */
const RAIN_LOVERS = ['glibbi', 'prisma', 'donni']
const isWet = () => ['rain', 'storm'].includes(weatherKind())

/** What the pet does about a shower: when it runs inside, and whether it waits there for the end. */
const shower = { runAt: 0, waits: false }

let touchedAt = 0

/** Only while nobody plays: the picture must not change under a finger. */
const isUndisturbed = () => now() - touchedAt > 6000 && idleOK() && !flow.locked && !wstate()?.edit

function feelFirstDrops(): void {
  if (curA() !== 'hof' || wantsLessMotion() || !isUndisturbed()) return
  force('firstDrops')
  if (!RAIN_LOVERS.includes(activePet()!.species)) shower.runAt = now() + 3800
}

function runInside(): void {
  shower.runAt = 0
  if (!isWet() || curA() !== 'hof' || !isUndisturbed() || !enter()) return
  shower.waits = true
  setTimeout(() => curA() === 'innen' && force('shakeOff'), 2000)
}

function live(): void {
  if (wantsLessMotion() || !activePet()) return
  if (shower.runAt && now() > shower.runAt) runInside()
  if (shower.waits && !isWet() && !stage.active && isUndisturbed()) {
    shower.waits = false
    if (curA() === 'innen') exit()
  }
  const free = !stage.active && !roam.owner && roam.st === 'pause' && curA() !== 'innen'
  if (free && now() > restlessAt && isUndisturbed()) visit()
}

export function install(): void {
  restlessAt = now() + rnd(25_000, 40_000)
  eachSecond.on(live)
  weatherBegan.on((_, isNews) => {
    if (isNews && isWet()) feelFirstDrops()
  })
  // Whoever leads the pet themselves has other plans for it
  document.addEventListener(
    'pointerdown',
    () => {
      touchedAt = now()
      shower.waits = false
    },
    { passive: true, capture: true },
  )
}
