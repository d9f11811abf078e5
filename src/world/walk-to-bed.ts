import { lullaby, sfx } from '../audio/sound'
import { closeDock } from '../care/home/dock'
import { goesToBed } from '../care/home/emotion'
import { gait } from '../care/home/gait'
import { pictureBegins } from '../care/home/pet-motion'
import { antic } from '../care/home/pose'
import { sleepPet, wakePet } from '../care/rules/energy'
import { gameIsOpen } from '../care/rules/simulation'
import { $ } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { clamp } from '../core/numbers'
import { now } from '../core/time'
import { homeDrawn, homeRefresh } from '../shell/home-refresh'
import { screenLeft } from '../shell/screens'
import { scr } from '../shell/ui'
import { holdScenes, stage as scenes } from '../sky/idle/scenes'
import { activePet, S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { bedRoute } from './bed-route'
import { bindHouse, leavesBed } from './house-spots'
import { flow } from './house-walk'
import { GEO, type Point } from './model/geometry'
import { curA, curW, housePets, wstate } from './model/world-state'
import { moveTo, place, roam, walksToBed } from './roaming'
import { roomLayout } from './scene/room-layout'
import './walk-to-bed.css'

type Phase = 'waiting' | 'walk' | 'settle' | 'rise' | 'wakeWalk'

interface RestWalk {
  kind: 'sleep' | 'wake'
  petId: string
  home: string
  phase: Phase
  phaseAt: number
  /** The way that is left, and how long its present part takes. */
  route: Point[]
  duration: number
  /** Sounds that wait until the pet lies in its bed. */
  held: (() => void)[]
}

const OWNER = 'bed-rest'
const LONGEST_WAIT = 3000
const LYING_DOWN = 500
/** So long it neither strolls off meanwhile nor begins a scene. */
const STAYS = 10_000
/** Pixels in a second. */
const SPEED = 80

let walk: RestWalk | null = null

const homeNow = () => `${S.profiles007?.activeId}|${S.profiles007?.epoch}|${curW()}`

const canBeSeen = () => scr === 'home' && !gameIsOpen() && !document.hidden && !wantsLessMotion()

/** The bed of a pet: its place in the house, and the point on which one lies down. */
function bedOf(petId: string): { slot: number; at: Point } | null {
  const slot = housePets().findIndex(pet => pet.id === petId)
  const bed = roomLayout(housePets().length).anchors.beds[slot]
  return bed ? { slot, at: { x: bed.x, y: bed.y + 0.38 * bed.h } } : null
}

const drawnBed = (petId: string) =>
  [...document.querySelectorAll<SVGElement>('#bgart .w6bed')].find(bed => bed.dataset.ownerId === petId)

function turnTo(phase: Phase): void {
  Object.assign(walk!, { phase, phaseAt: performance.now() })
  $('#stage')!.dataset.restPhase = phase
}

/** Ends the walk at once; everything looks as if there had been none. */
export function clear(): void {
  if (!walk) return
  walk = null
  antic.transform = ''
  for (const id of ['#petwrap', '#shadowette']) $(id)!.style.opacity = ''
  delete $('#stage')!.dataset.restPhase
  for (const echo of document.querySelectorAll('[data-rest-echo]')) echo.remove()
  if (roam.owner === OWNER) Object.assign(roam, { owner: '', until: now() + 500 })
  homeRefresh()
  bindHouse()
}

function begin(pet: PetRecord, kind: RestWalk['kind']): boolean {
  const free = pet === activePet() && canBeSeen() && !scenes.active && !wstate()?.edit
  if (!free || (kind === 'wake' && curA() !== 'innen')) return false
  clear()
  walk = {
    kind,
    petId: pet.id,
    home: homeNow(),
    phase: 'waiting',
    phaseAt: 0,
    route: [],
    duration: 0,
    held: [],
  }
  turnTo(kind === 'sleep' ? 'waiting' : 'rise')
  return true
}

function nextPart(): void {
  const to = walk!.route.shift()!
  const far = Math.hypot(to.x - roam.kx, to.y - roam.ky) * GEO.k
  walk!.duration = clamp((far / SPEED) * 1000, 100, 2000)
  walk!.phaseAt = performance.now()
  moveTo(to, walk!.duration, OWNER)
}

/** To the bed, or away from it to where the pet likes to stand. Without a way nobody walks. */
function setOut(phase: 'walk' | 'wakeWalk'): void {
  const bed = bedOf(walk!.petId)
  const room = roomLayout(housePets().length)
  const to = phase === 'walk' ? bed?.at : room.idle[0]
  const route = bed && to && bedRoute(room, { x: roam.kx, y: roam.ky }, to, bed.slot, roam.footprint)
  if (!route) {
    clear()
    return
  }
  walk!.route = route
  turnTo(phase)
  nextPart()
}

function settle(): void {
  turnTo('settle')
  roam.until = now() + STAYS
  const { held } = walk!
  walk!.held = []
  for (const sound of held) sound()
}

function isValid({ kind, petId, home }: RestWalk): boolean {
  const pet = activePet()
  return pet?.id === petId && home === homeNow() && canBeSeen() && pet.sleeping === (kind === 'sleep')
}

/** Brings the walk one picture further. */
function goOn(): void {
  if (!walk) return
  const since = performance.now() - walk.phaseAt
  const inside = curA() === 'innen' && !flow.locked
  if (!isValid(walk)) clear()
  else if (walk.phase === 'waiting') {
    if (inside) setOut('walk')
    else if (since > LONGEST_WAIT) clear()
  } else if (!inside || scenes.active) clear()
  else if (walk.phase === 'walk' || walk.phase === 'wakeWalk') {
    if (since < walk.duration) return
    if (walk.route.length) nextPart()
    else if (walk.phase === 'walk') settle()
    else clear()
  } else if (since >= LYING_DOWN) {
    if (walk.phase === 'settle') clear()
    else setOut('wakeWalk')
  }
}

/** The pet lies back into its bed, or sits up out of it, while the one that is drawn there comes or goes. */
function pose(): void {
  if (walk?.phase !== 'settle' && walk?.phase !== 'rise') return
  const q = clamp((performance.now() - walk.phaseAt) / LYING_DOWN, 0, 1)
  const lying = walk.phase === 'settle' ? q : 1 - q
  const side = gait.facing < 0 ? 1 : -1
  const size = 1 - 0.35 * lying
  antic.transform = ` rotate(${(75 * side * lying).toFixed(1)} 100 190) translate(${(100 * (1 - size)).toFixed(2)} ${(190 * (1 - size)).toFixed(2)}) scale(${size.toFixed(3)})`
  for (const id of ['#petwrap', '#shadowette']) $(id)!.style.opacity = (1 - lying).toFixed(2)
}

/** The room may have been painted anew: the bed of the pet that walks is found again. */
function markBed(): void {
  if (walk) drawnBed(walk.petId)?.setAttribute('data-rest-bed', '')
}

type Sleep = (...args: Parameters<typeof sleepPet>) => boolean
type Wake = (...args: Parameters<typeof wakePet>) => boolean

/** The player puts the pet to bed: it walks there. Night and exhaustion find it in its bed. */
function goToBed(put: Sleep): Sleep {
  return (pet, auto, reason) => {
    const walks = pet && !pet.sleeping && !auto && reason !== 'forced' && begin(pet, 'sleep')
    const asleep = put(pet, auto, reason)
    if (walks) pet.sleeping ? goOn() : clear()
    return asleep
  }
}

function getUp(wake: Wake): Wake {
  return (pet, natural) => {
    const onItsWay = walk?.phase === 'walk'
    const drawn = pet && drawnBed(pet.id)?.querySelectorAll('[data-bed-occupant], [data-bed-blanket]')
    const echo = [...(drawn ?? [])].map(part => part.cloneNode(true) as SVGElement)
    const walks = pet?.sleeping && begin(pet, 'wake')
    const awake = wake(pet, natural)
    if (!walks) return awake
    const bed = bedOf(pet.id)
    if (!awake || !bed) clear()
    else {
      closeDock()
      holdScenes(STAYS)
      if (onItsWay) setOut('wakeWalk')
      else {
        place(bed.at, OWNER, true)
        roam.until = now() + STAYS
        for (const part of echo) part.setAttribute('data-rest-echo', '')
        drawnBed(pet.id)
          ?.querySelector('[data-bed-front-rail]')
          ?.before(...echo)
      }
    }
    return awake
  }
}

/** How far the walk has come, or nothing. */
export const diagnostics = () =>
  walk && { kind: walk.kind, phase: walk.phase, petId: walk.petId, remaining: walk.route.length }

/** What the sleeper sounds like waits until it lies. */
const waits = () => walk?.kind === 'sleep' && (walk.phase === 'waiting' || walk.phase === 'walk')

export const published = {
  PetRestPresentation: {
    walking: walksToBed,
    route: bedRoute,
    clear,
    diagnostics,
    get active() {
      return diagnostics() !== null
    },
  },
}

export function install(): void {
  const isGoing = (pet: PetRecord) => walk?.kind === 'sleep' && walk.petId === pet.id
  goesToBed.fill(isGoing)
  leavesBed.fill(() => walk !== null)
  walksToBed.fill(({ id }) => walk?.petId === id && (walk.phase === 'walk' || walk.phase === 'wakeWalk'))
  sleepPet.layer(goToBed)
  wakePet.layer(getUp)
  sfx.layer(play => (id, options) => {
    if (id !== 'snore' || !waits()) return play(id, options)
    walk!.held.push(() => play(id, options))
  })
  lullaby.layer(play => hertz => {
    if (waits()) walk!.held.push(() => play(hertz))
    else play(hertz)
  })
  pictureBegins.on(goOn)
  pictureBegins.on(pose)
  homeDrawn.on(markBed)
  // Elsewhere no pictures of home are drawn that could end it
  screenLeft.on(next => void (next !== 'home' && clear()))
  addEventListener('resize', clear)
  addEventListener('pagehide', clear)
  document.addEventListener('visibilitychange', () => document.hidden && clear())
}
