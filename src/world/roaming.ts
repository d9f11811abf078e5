import { halt, petStays } from '../care/home/close-up'
import { gait, walk } from '../care/home/gait'
import { placePet } from '../care/home/pet-body'
import { pictureBegins } from '../care/home/pet-motion'
import { poseEnds } from '../care/home/pose'
import { gameIsOpen } from '../care/rules/simulation'
import { $ } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { clamp } from '../core/numbers'
import { ri } from '../core/random'
import { event, quietly, slot } from '../core/seams'
import { now } from '../core/time'
import { dockIsOpen } from '../shell/clearances'
import { homeDrawn } from '../shell/home-refresh'
import { moment } from '../shell/moment'
import { scr } from '../shell/ui'
import { idleOK, sceneBegan, sceneEnded, stage } from '../sky/idle/scenes'
import { activePet } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { isAway } from './away'
import { GEO, type Point } from './model/geometry'
import { curA, curW, wstate } from './model/world-state'
import { roomLayout } from './scene/room-layout'
import { ANKER, type Footprint, isClear, nextAnchor } from './ways'

/** Where the pet is in its place, and where it goes, in units of the scene. Everybody reads the same record. */
export const roam = {
  area: '',
  world: '',
  /** Its foot. */
  kx: 200,
  ky: 524,
  st: 'pause' as 'pause' | 'walk',
  dir: 1,
  /** The leg it walks: when, how long, from where to where. */
  t0: 0,
  dur: 1,
  x0: 200,
  y0: 524,
  tx: 200,
  ty: 524,
  /** No step before it. */
  until: 0,
  /** Who leads it: nobody, `house`, `bed-rest`, `scene-route`, or `scene:` with the scene's name. */
  owner: '',
  /** What a scene moves it aside by, in pixels, and whether it walks meanwhile. */
  sceneX: 0,
  sceneY: 0,
  sceneWalking: false,
  sceneReturn: null as { x: number; y: number; t0: number; dur: number } | null,
  footprint: { cx: 19, cy: 8, bodyRx: 60, bodyH: 130 } as Footprint,
  /** Whether the next picture shows it where it is, without a way there. */
  cut: true,
}

const HOME: Point = { x: 200, y: 524 }

/** How long the pet takes for a way when nothing drives it. */
export const strollTime = (from: Point, to: Point) =>
  Math.max(500, Math.hypot(to.x - from.x, to.y - from.y) / 0.06)

/** Who walks the pet to its bed, or lets it pass the door, though it would stand still otherwise. */
export const walksToBed = slot((_pet: PetRecord) => false)
export const passesDoor = slot(() => false)

function anchors(): readonly Point[] {
  const area = curA()
  const idle = area === 'innen' ? roomLayout().idle : []
  return idle.length ? idle : ANKER[area]
}

/** Where the pet is on its way at that time. */
export function onItsWay(time: number): Point {
  if (roam.st !== 'walk') return { x: roam.kx, y: roam.ky }
  const share = clamp((time - roam.t0) / roam.dur, 0, 1)
  return { x: roam.x0 + (roam.tx - roam.x0) * share, y: roam.y0 + (roam.ty - roam.y0) * share }
}

/** Brings the place up to date while the pet is on its way. */
function arrive(): void {
  const { x, y } = onItsWay(now())
  Object.assign(roam, { kx: x, ky: y })
}

function stand(ms: number, at: Point = { x: roam.kx, y: roam.ky }): void {
  const time = now()
  Object.assign(roam, { kx: at.x, ky: at.y, x0: at.x, y0: at.y, tx: at.x, ty: at.y })
  Object.assign(roam, { st: 'pause', t0: time, dur: 1, until: time + ms })
}

function setOut(to: Point, dur: number, deadband: number): void {
  const across = to.x - roam.kx
  if (Math.abs(across) > deadband) roam.dir = across < 0 ? -1 : 1
  Object.assign(roam, { st: 'walk', x0: roam.kx, y0: roam.ky, tx: to.x, ty: to.y, t0: now(), dur })
}

/** Walks the pet to a point in that many milliseconds, whatever it is doing. */
export function moveTo(to: Point | null | undefined, ms = 120, owner = ''): boolean {
  if (!to) return false
  arrive()
  setOut({ x: Number(to.x), y: Number(to.y) }, Math.max(60, ms || 120), 0)
  Object.assign(roam, { area: curA(), world: curW(), until: roam.t0 + roam.dur, owner })
  return true
}

/** Puts the pet on a point; with `cut` it is there at once, else it glides. */
export function place(at: Point | null | undefined, owner = '', cut = false): boolean {
  if (!at) return false
  if (cut || isElsewhere()) roam.cut = true
  stand(250, at)
  Object.assign(roam, { area: curA(), world: curW(), owner })
  quietly(placePet)
  return true
}

/** Whoever strolls stops where it is. */
function stop(ms: number): void {
  if (roam.owner) return
  place(onItsWay(now()))
  roam.until = now() + ms
}

/** A scene takes the pet; on a stroll it goes on as before. */
function sceneBegin(id: string): boolean {
  const strolls = id === 'walkabout'
  arrive()
  stand(strolls ? 0 : 250)
  Object.assign(roam, { sceneX: 0, sceneY: 0, sceneWalking: false, sceneReturn: null })
  roam.owner = strolls ? 'scene-route' : `scene:${id}`
  return true
}

/** A scene moves the pet aside, in pixels. */
function sceneOffset(x: number, y: number, walking = false, dir = 1): boolean {
  Object.assign(roam, { sceneX: Number(x) || 0, sceneY: Number(y) || 0, sceneReturn: null })
  roam.sceneWalking = Boolean(walking)
  if (walking) roam.dir = dir < 0 ? -1 : 1
  return true
}

const RETURN = 800

/** The scene gives the pet back; it returns from where the scene has moved it. */
function sceneEnd(): boolean {
  arrive()
  const { sceneX: x, sceneY: y } = roam
  const aside = roam.owner !== 'scene-route' && Math.max(Math.abs(x), Math.abs(y)) > 0.1
  stand(aside ? 1050 : 350)
  roam.sceneReturn = aside ? { x, y, t0: now(), dur: RETURN } : null
  if (!aside) Object.assign(roam, { sceneX: 0, sceneY: 0 })
  Object.assign(roam, { owner: '', sceneWalking: false })
  quietly(placePet)
  return true
}

const poses = () => now() < Math.max(poseEnds.at, moment.emoteUntil)

/** A finger on the pet keeps it where it is, and so do the open care buttons. */
const isCaredFor = () => now() - moment.lastTouch.t < 1200 || dockIsOpen()

/** Whether the pet stays where it is, whatever it had in mind. */
function holds(pet: PetRecord): boolean {
  return (
    wantsLessMotion() ||
    (!idleOK() && !walksToBed(pet) && !passesDoor()) ||
    Boolean(wstate()?.edit) ||
    Boolean(stage.active && !(stage.active.id === 'walkabout' && roam.owner === 'scene-route')) ||
    (poses() && !walksToBed(pet)) ||
    (!roam.owner && isCaredFor())
  )
}

/** Where one can look at the pet close by: nowhere while it is led to its bed or through a door, or somebody builds. */
const staysIn = (pet: PetRecord) =>
  pet.sleeping || walksToBed(pet) || passesDoor() || wstate()?.edit ? '' : curA()

const isElsewhere = () => roam.area !== curA() || roam.world !== curW()

function comeIn(): void {
  Object.assign(roam, { area: curA(), world: curW(), cut: true })
  stand(ri(400, 900), anchors()[0])
}

let view = ''

/** On a turned phone the floor of the room lies elsewhere: the pet would hang on the wall. */
function isOffTheFloor(): boolean {
  const before = view
  view = GEO.vb()
  if (view === before || curA() !== 'innen') return false
  const { floor, bottom } = roomLayout()
  return [roam.ky, roam.ty].some(y => y < floor || y > bottom)
}

/** A guest keeps its place: the pet stands beside it, never on it. */
function besideGuest(points: readonly Point[]): readonly Point[] {
  const guest = $('#visitorwrap:not(:empty)')?.getBoundingClientRect()
  const around = $('#stage')?.getBoundingClientRect()
  if (!guest?.width || !around?.width) return points
  const unit = around.width / GEO.w
  const middle = GEO.x0 + (guest.left + guest.width / 2 - around.left) / unit
  const near = guest.width / unit / 2 + roam.footprint.bodyRx
  return points.filter(({ x }) => Math.abs(x - middle) >= near)
}

function stroll(): void {
  const time = now()
  if (roam.st === 'walk') {
    arrive()
    if (time >= roam.t0 + roam.dur) stand(ri(1200, 2600))
  } else if (time >= roam.until) {
    const from = { x: roam.kx, y: roam.ky }
    const to = nextAnchor(besideGuest(anchors()), from, (a, b) => isClear(a, b, roam.footprint))
    // Whoever led it before has forgotten it
    if (roam.owner !== 'scene-route') roam.owner = ''
    if (to) setOut(to, strollTime(from, to), 3)
    else stand(ri(800, 1600))
  }
}

function glideBack(): void {
  const { sceneReturn } = roam
  if (!sceneReturn) return
  const left = 1 - clamp((now() - sceneReturn.t0) / sceneReturn.dur, 0, 1)
  roam.sceneX = sceneReturn.x * left
  roam.sceneY = sceneReturn.y * left
  if (!left) roam.sceneReturn = null
}

/** One picture further on the pet's way. */
function lead(pet: PetRecord): void {
  if (isElsewhere()) comeIn()
  if (!holds(pet)) stroll()
  else if (roam.st === 'walk') {
    arrive()
    stand(250)
  }
  glideBack()
  const { st, t0, dur, dir } = roam
  const isLed = roam.sceneWalking || Boolean(roam.sceneReturn)
  const until = isLed ? Number.POSITIVE_INFINITY : t0 + dur
  Object.assign(walk, { st: isLed ? 'walk' : st, dir, t0, dur, until })
}

/** Nobody leads the pet any more: it stands in the middle when it is seen again. */
function letGo(): void {
  stand(0, HOME)
  Object.assign(roam, { area: '', owner: '', cut: true })
  Object.assign(roam, { sceneX: 0, sceneY: 0, sceneWalking: false, sceneReturn: null })
  Object.assign(gait, { pace: 0, lean: 0, rise: 0, ahead: 0, arms: 0, legs: [0, 0], lifts: [0, 0] })
  petLeft()
}

/** The pet is not in its place any more; what stood beside it there goes, too. */
export const petLeft = event()

let leads = false

/** Whether the pet stands in its place, and not where the page has put it. */
export const ownsOuter = () => leads

/** Finds out whether the pet is led now, and lets go of one that has gone. */
function takeOver(): PetRecord | null {
  const pet = activePet()
  const before = leads
  leads = scr === 'home' && Boolean(pet) && (passesDoor() || !isAway(pet))
  if (before && !leads) quietly(letGo)
  return leads ? pet : null
}

export const published = {
  PETROAM: {
    render: placePet,
    state: () => roam,
    ownsOuter,
    moveTo,
    place,
    sceneBegin,
    sceneOffset,
    sceneEnd,
  },
}

export function install(): void {
  pictureBegins.on(() => {
    const pet = !gameIsOpen() && takeOver()
    if (pet) lead(pet)
    petStays(pet ? staysIn(pet) : '')
  })
  homeDrawn.on(() => {
    if (takeOver() && (isElsewhere() || isOffTheFloor())) comeIn()
  })
  halt.fill(stop)
  sceneBegan.on(sceneBegin)
  sceneEnded.on(sceneEnd)
}
