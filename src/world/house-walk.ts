import { expPetAway } from '../care/rules/trip'
import { $ } from '../core/dom'
import { wantsLessMotion } from '../core/motion'
import { quietly } from '../core/seams'
import { tx } from '../core/texts'
import { now } from '../core/time'
import { closeOnBack } from '../shell/back-key'
import { atRest, homeDrawn } from '../shell/home-refresh'
import { toast } from '../shell/toasts'
import { scr } from '../shell/ui'
import { cancel as cancelScene, holdScenes } from '../sky/idle/scenes'
import { activePet, S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { goToArea } from './areas'
import { isAway } from './away'
import { houseFlow, swingDoor } from './house-door'
import { bindHouse, syncBeds } from './house-spots'
import type { AreaId } from './model/catalogue'
import { curA, curW, type DoorState, wstate } from './model/world-state'
import { moveTo, onItsWay, passesDoor, place, roam } from './roaming'
import { doorLayout } from './scene/house'
import { raum } from './scene/interior-scene'
import { roomLayout } from './scene/room-layout'
import { isClear } from './ways'

export const PHASES = [
  ...(['idle', 'pathReserved', 'doorRun', 'opening', 'threshold', 'insideSwitch', 'entryInside'] as const),
  ...(['outsideSwitch', 'entryOutside', 'blocked', 'cancelled'] as const),
]
type Phase = (typeof PHASES)[number]

/** Whatever happens, the way through the door is over after it. */
const TIMEOUT_MS = 1800

/** One walk through the front door; only one runs at a time. */
export const flow = {
  phase: 'idle' as Phase,
  /** How it goes: `normal`, `blocked`, `sleeping`, `withoutPet`, or why it was cancelled. */
  mode: 'normal',
  locked: false,
  doorState: 'closed' as DoorState,
}

const NEEDS_HELP = {
  de: 'Dein Pet braucht erst Hilfe.',
  en: 'Your pet needs help before going inside.',
}
const CANCELLED = { de: 'Hausweg abgebrochen.', en: 'House path cancelled.' }

/** Lengths in milliseconds, and for players who ask for less motion. */
const pace = (usual: number, calm: number) => (wantsLessMotion() ? calm : usual)

let run = 0
let timers: number[] = []
let origin: AreaId = 'hof'
/** Whether the player was building when the walk began: a tap on the house leads in then, too. */
let wasBuilding = false

function show(phase: Phase, mode = flow.mode): void {
  Object.assign(flow, { phase, mode })
  const stage = $('#stage')
  if (!stage) return
  Object.assign(stage.dataset, { houseFlow: phase, housePhase: phase, houseMode: mode })
  stage.dataset.houseLocked = String(flow.locked)
}

function swing(state: DoorState): void {
  flow.doorState = swingDoor(state)
}

/** Does something after a while, unless another walk has begun by then. */
function later(ms: number, step: () => void): void {
  const mine = run
  if (!ms) step()
  else timers.push(window.setTimeout(() => mine === run && quietly(step), ms))
}

function clear(): void {
  timers.forEach(clearTimeout)
  timers = []
}

/** Ends a walk, however it went; `of` keeps an old walk from ending a new one. */
export function finish(of = run): boolean {
  if (of !== run) return false
  clear()
  swing('closed')
  flow.locked = false
  show('idle', 'normal')
  Object.assign(roam, { st: 'pause', until: now() + 500 })
  if (roam.owner === 'house') roam.owner = ''
  atRest(bindHouse)
  return true
}

/** Between the walls no way leads on, and nobody sees the pet: it steps back before its door. */
function leaveDoorway(): void {
  const here = onItsWay(now())
  if (!isClear(here, here, roam.footprint)) place(doorLayout().outside.approach, 'house')
}

/** Breaks a running walk off: the picture is that of before, and the pet stays where it got to. */
export function cancel(reason = 'cancelled'): boolean {
  if (!flow.locked) return false
  run++
  clear()
  if (curA() !== origin) goToArea(origin)
  swing('closed')
  show('cancelled', reason)
  toast(tx(CANCELLED), 'home')
  later(pace(45, 16), () => {
    leaveDoorway()
    finish()
  })
  return true
}

/** The pet is on the other side: the picture follows it. */
function arrive(into: boolean): void {
  goToArea(into ? 'innen' : 'hof')
  const { entryInside, doorInside } = roomLayout().anchors
  place(into ? (entryInside ?? doorInside) : doorLayout().outside.approach, 'house', true)
  finish()
}

/** Nobody walks: the pet sleeps, or isn't there. */
function justSwitch(into: boolean, mode: string): void {
  const step = pace(65, 18)
  show(into ? 'insideSwitch' : 'outsideSwitch', mode)
  later(step, () => show(into ? 'entryInside' : 'entryOutside'))
  later(2 * step, () => arrive(into))
}

/** Phase by phase: how far the pet has come by its end, and what the door does. */
const WAY: readonly [phase: Phase, share: number, door?: DoorState][] = [
  ['pathReserved', 0.2],
  ['doorRun', 0.4],
  ['opening', 0.6, 'opening'],
  ['threshold', 0.8, 'open'],
  ['insideSwitch', 1],
  ['entryInside', 1],
]

/** For trying out what happens to a walk that gets stuck: it ends with this phase. */
let stall = ''
export const debugStall = (phase = '') => {
  stall = phase
}

const OUTWARDS: Partial<Record<Phase, Phase>> = {
  insideSwitch: 'outsideSwitch',
  entryInside: 'entryOutside',
}

const fetched = new Set<string>()

/** The room is painted at once when the pet gets there: its pictures come while it walks. */
function fetchRoom(): void {
  if (fetched.has(curW())) return
  fetched.add(curW())
  for (const [, file] of raum(curW()).picture.matchAll(/ href="(art_[^"]+)"/g)) new Image().src = file
}

/** A step of the way. Who has gone elsewhere or begun to build meanwhile is not led through the door. */
const onTheWay = (ms: number, step: () => void) =>
  later(ms, () => {
    if (curA() !== origin) finish()
    else if (wstate()?.edit && !wasBuilding) cancel()
    else step()
  })

function walkThrough(into: boolean): void {
  if (into) fetchRoom()
  const { outside, inside } = doorLayout()
  const to = into ? outside.threshold : inside.threshold
  const from = { x: roam.kx, y: roam.ky }
  const step = pace(220, 36)
  const stuck = WAY.findIndex(([phase]) => phase === stall)
  const way = stuck < 0 ? WAY : WAY.slice(0, stuck + 1)
  for (const [i, [phase, share, door]] of way.entries()) {
    onTheWay(i * step, () => {
      show((!into && OUTWARDS[phase]) || phase, 'normal')
      if (door) swing(door)
      if (i === WAY.length - 1) return
      const next = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share }
      moveTo(next, pace(180, 24), 'house')
    })
  }
  if (way === WAY) onTheWay(WAY.length * step, () => arrive(into))
}

const needsHelp = (pet: PetRecord) => pet.ene <= 0 || (pet.sick && pet.hp <= 10)

function begin(into: boolean): boolean {
  if (flow.locked) return false
  cancelScene()
  holdScenes(TIMEOUT_MS)
  run++
  clear()
  origin = curA()
  wasBuilding = Boolean(wstate()?.edit)
  syncBeds()
  flow.locked = true
  later(TIMEOUT_MS, () => cancel('timeout'))
  const pet = activePet()
  if (!pet || isAway(pet)) justSwitch(into, 'withoutPet')
  else if (pet.sleeping) justSwitch(into, 'sleeping')
  else if (needsHelp(pet)) {
    show('blocked', 'blocked')
    toast(tx(NEEDS_HELP), 'med')
    later(pace(90, 28), finish)
  } else walkThrough(into)
  return true
}

/** Leads the pet into its house, or out of it. False while it is on its way already. */
export const enter = () => begin(true)
export const exit = () => begin(false)

let broughtIn = ''

/** A pet that sleeps lies in its bed: wherever it fell asleep, the player finds it there. */
function followSleeper(): void {
  const pet = activePet()
  const sleep =
    pet?.sleeping && !expPetAway(pet) ? `${S.profiles007?.activeId}|${pet.id}|${pet.sleepSince}` : ''
  // On its way through the door it arrives first
  if (sleep === broughtIn || scr !== 'home' || flow.locked) return
  broughtIn = sleep
  if (!sleep) return
  setTimeout(() => {
    const there = activePet()
    if (there?.sleeping && there.sleepSince === pet!.sleepSince && curA() !== 'innen') enter()
  })
}

const HouseFlow = {
  enter,
  exit,
  cancel,
  finish,
  debugStall,
  phases: [...PHASES],
  timeoutMs: TIMEOUT_MS,
  TIMEOUT_MS,
  flow,
  get phase() {
    return flow.phase
  },
  get state() {
    return flow.phase
  },
  get mode() {
    return flow.mode
  },
  get locked() {
    return flow.locked
  },
  get doorState() {
    return flow.doorState
  },
}

export const published = { House: HouseFlow, HouseFlow }

export function install(): void {
  passesDoor.fill(() => flow.locked)
  houseFlow.fill(() => ({ enter, exit }))
  homeDrawn.on(followSleeper)
  closeOnBack('house walk', { isOpen: () => flow.locked, close: () => cancel('back') })
  closeOnBack('house', { isOpen: () => scr === 'home' && curA() === 'innen', close: exit })
  addEventListener('popstate', () => cancel('back'))
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) cancel('hidden')
  })
}
