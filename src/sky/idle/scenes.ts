import { SPECIES, type Species } from '../../art/species'
import { pictureBegins } from '../../care/home/pet-motion'
import { antic, anticAhead, setAntic } from '../../care/home/pose'
import { grim } from '../../care/rules/farewell'
import { isIll, mustRest } from '../../care/rules/illness'
import { gameIsOpen } from '../../care/rules/simulation'
import { expPetAway } from '../../care/rules/trip'
import { $ } from '../../core/dom'
import { wantsLessMotion } from '../../core/motion'
import { clamp, own } from '../../core/numbers'
import { draw, ri, wpick } from '../../core/random'
import { event, quietly } from '../../core/seams'
import { MIN, now } from '../../core/time'
import { dialogIsOpen } from '../../shell/dialog'
import { screenLeft } from '../../shell/screens'
import { say as speak } from '../../shell/speech-bubble'
import { eachSecond } from '../../shell/start'
import { scr } from '../../shell/ui'
import { activePet, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import type { Question } from './questions'
import { choices } from './weights'

/** What a running scene remembers. Its intervals end with it. */
export interface SceneData {
  timers: number[]
  /** The question that waits for an answer, and its buttons. */
  q?: Question
  box?: HTMLElement
  answered?: boolean
  /** Its pictures show more than the pet's own motion, so they can't be drawn ahead. */
  hasProps?: boolean
  /** What this performance has drawn by lot. */
  lot?: unknown
}

/** A short piece of the pet's own life on the home screen. */
export interface Scene {
  /** In milliseconds. */
  dur: number
  start?(pet: PetRecord, species: Species, data: SceneData): void
  /** On every picture; `k` runs from 0 to 1. */
  frame?(k: number, data: SceneData, timestamp: number): void
  /** However the scene ends. */
  end?(data: SceneData): void
}

/** All scenes by name; the catalogue adds them. */
export const defs: Record<string, Scene> = {}

/** What goes on, and what comes when. Nothing of it is saved. */
export const stage = {
  active: null as { id: string; t0: number; dur: number; data: SceneData } | null,
  /** No scene begins before it. */
  nextAt: 0,
  /** No question is asked before it. */
  qaAt: 0,
  lastId: '',
  /** The rest of what is being said, line after line. */
  convoT: 0,
}

/** A scene takes the pet over, and gives it back. */
export const sceneBegan = event<(id: string) => void>()
export const sceneEnded = event()

const FIRST = 18_000
const QUESTION_PAUSE = 18 * MIN
const LINE = 2400
const NEXT_LINE = 2700

/** Whether the pet may begin something by itself; whoever holds it back puts a layer on. */
export const idleOK = (): boolean =>
  Boolean(
    S?.onboarded &&
      activePet()?.sleeping === false &&
      !isIll(activePet()) &&
      !expPetAway(activePet()) &&
      !grim &&
      scr === 'home' &&
      !document.hidden &&
      !dialogIsOpen() &&
      !gameIsOpen(),
  )

/** A place on the pet, as shares of its box. */
export function petPoint(fx = 0.5, fy = 0.4): { x: number; y: number } {
  const box = $('#petwrap')?.getBoundingClientRect() ?? new DOMRect()
  return { x: box.left + fx * box.width, y: box.top + fy * box.height }
}

/** Says one line, or several one after another. */
export function say(lines: string | readonly string[], i = 0, mood?: string): void {
  if (typeof lines === 'string') {
    speak(lines, mood)
    return
  }
  if (!lines[i]) return
  speak(lines[i], i ? undefined : mood, LINE)
  clearTimeout(stage.convoT)
  stage.convoT = window.setTimeout(say, NEXT_LINE, lines, i + 1, mood)
}

const WALKS = 0.12

/** What the pet would like to do now, by weather, time of day, age and mood. */
export function choose(): string | null {
  const pet = activePet()
  if (!pet) return null
  if (draw() < WALKS) return 'walkabout'
  return wpick(choices(pet, now() > stage.qaAt).filter(([id]) => own(defs, id))) ?? 'monolog'
}

export function start(id: string | null): void {
  const pet = activePet()
  const scene = own(defs, id)
  if (!pet || !scene || id === null || isIll(pet)) return
  const data: SceneData = { timers: [] }
  stage.lastId = id
  sceneBegan(id)
  stage.active = { id, t0: now(), dur: scene.dur, data }
  quietly(() => scene.start?.(pet, own(SPECIES, pet.species) ?? SPECIES.mopsi, data))
}

/** Ends the running scene; after a silent end the next one comes sooner. */
export function end(silent = false): void {
  const { active } = stage
  if (!active) return
  // What the scene says at its end must find it over
  stage.active = null
  active.data.timers.forEach(clearInterval)
  clearTimeout(stage.convoT)
  antic.transform = ''
  quietly(() => own(defs, active.id)?.end?.(active.data))
  sceneEnded()
  stage.nextAt = now() + 1000 * (silent ? ri(12, 26) : ri(26, 75))
  if (active.id === 'askYou') stage.qaAt = now() + QUESTION_PAUSE
}

export const cancel = () => end(true)

/** For so many milliseconds the pet has a way to go, and no ideas. */
export function holdScenes(ms: number): void {
  stage.nextAt = Math.max(stage.nextAt, now() + ms)
}

/** Begins a scene at once, in place of another, if the pet is free for it. A question stays: a finger may be on its way. */
export function force(id: string): void {
  if (stage.active?.id === id || stage.active?.data.box || !idleOK()) return
  end(true)
  start(id)
}

/** Once a second: a scene that has lasted its time ends, and when it is time for another, it begins. */
function tickSec(): void {
  const { active } = stage
  if (active) {
    if (now() - active.t0 > active.dur) end()
  } else if (idleOK() && now() >= stage.nextAt) start(choose())
}

/** The running scene as it is at that time. */
function play(time: number, timestamp: number): void {
  const { active } = stage
  if (!active) return
  antic.transform = ''
  const k = clamp((time - active.t0) / active.dur, 0, 1)
  quietly(() => own(defs, active.id)?.frame?.(k, active.data, timestamp))
}

/** One picture of the running scene. */
export const frame = (timestamp: number) => play(now(), timestamp)

function whatComes(): string {
  const { active } = stage
  if (!active) return antic.transform ? '' : 'none'
  return active.data.hasProps ? '' : active.id + active.t0
}

/** Moves the whole drawn pet for this picture, in units of its drawing. */
export function rigExtra(transform: string): void {
  if (!wantsLessMotion()) antic.transform += ` ${transform}`
}

export const published = {
  SCN: {
    defs,
    idleOK,
    petPoint,
    say,
    tickSec,
    choose,
    force,
    start,
    end,
    cancel,
    frame,
    rigExtra,
    get active() {
      return stage.active
    },
    get nextAt() {
      return stage.nextAt
    },
    set nextAt(at: number) {
      stage.nextAt = at
    },
    get qaAt() {
      return stage.qaAt
    },
    get convoT() {
      return stage.convoT
    },
  },
}

export function install(): void {
  stage.nextAt = now() + FIRST
  pictureBegins.on(frame)
  anticAhead.fill(whatComes)
  setAntic.fill(play)
  screenLeft.on(cancel)
  mustRest.on(cancel)
  document.addEventListener(
    'pointerdown',
    ({ target }) => {
      if ((target as Element).closest?.('#petwrap')) cancel()
    },
    { passive: true },
  )
  eachSecond.on(tickSec)
}
