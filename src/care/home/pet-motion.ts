import { readyPet, wearReady } from '../../art/pet/ready-pet'
import { SPECIES, type Species } from '../../art/species'
import { STAGEP, type StageShape } from '../../art/stages'
import { $ } from '../../core/dom'
import { springStep } from '../../core/motion'
import { clamp, d2, own } from '../../core/numbers'
import { draw, ri, rnd } from '../../core/random'
import { event, slot } from '../../core/seams'
import { now } from '../../core/time'
import type { Emotion } from '../../shell/moment'
import { moment } from '../../shell/moment'
import { talk } from '../../shell/speech-bubble'
import { eachFrame } from '../../shell/start'
import { scr } from '../../shell/ui'
import { weatherKind } from '../../sky/weather'
import { worldOn } from '../../state/difficulty'
import { activePet } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { gameIsOpen } from '../rules/simulation'
import { expPetAway } from '../rules/trip'
import { emotionFor, goesToBed } from './emotion'
import { gait, isAirborne, walk } from './gait'
import { petDrawn } from './home'
import { antic, poseEnds } from './pose'

const { sin, cos, abs, PI, max, min } = Math

/** What moves: the groups of the drawn pet by the end of their id, with the transform written last. */
const groups = new Map<string, { element: Element | null; written: string }>()

function group(name: string) {
  let found = groups.get(name)
  if (!found) {
    const element = document.getElementById(`hm-${name}`)
    // A hand that holds nothing isn't there
    found = { element: element?.firstElementChild ? element : null, written: '' }
    groups.set(name, found)
  }
  return found
}

/** Writes a transform only when it changed; parts that this pet lacks are skipped. */
function move(name: string, transform: string): void {
  const part = group(name)
  if (!part.element || part.written === transform) return
  part.written = transform
  if (transform) part.element.setAttribute('transform', transform)
  else part.element.removeAttribute('transform')
}

/** The point about which a part turns: its own, or one from the pet's build. */
function pivot(name: string, x: number, y: number): string {
  const data = (group(name).element as SVGElement | null)?.dataset
  return `${data?.px ?? d2(x)} ${data?.py ?? d2(y)}`
}

/** A tenth of a degree can't be seen, and what would turn by less needn't be drawn. */
const turn = (angle: number, about: string) => `rotate(${angle.toFixed(1)} ${about})`

/** What swings on after the body has stopped, and what waits for its next moment. */
const life = {
  lastTime: 0,
  lastDy: 0,
  ear: [0, 0] as [number, number],
  tail: [0, 0] as [number, number],
  landed: 0,
  tilt: 0,
  hopAt: 0,
  earsAt: 0,
  browsAt: 0,
  browsFrom: 0,
  blinkAt: 0,
  blinkFrom: 0,
  blinkSlow: 0,
  blinkTwice: false,
  gazeAt: 0,
  gaze: [0, 0] as [number, number],
  pupils: [0, 0] as [number, number],
  talkAt: 0,
  box: new DOMRect(),
  boxAt: 0,
  wet: false,
  /** The drawing, if it twinkles. */
  stars: null as SVGSVGElement | null,
  starsAt: 0,
}

/** One picture of the pet, as every step leaves it to the next. */
interface Pose {
  pet: PetRecord
  species: Species
  shape: StageShape
  emotion: Emotion
  /** Seconds, for everything that swings by itself; milliseconds on the clock; seconds since the last picture. */
  T: number
  time: number
  dt: number
  age: number
  sx: number
  sy: number
  dx: number
  dy: number
  lean: number
}

const isGlad = ({ emotion }: Pose) => emotion === 'happy' || emotion === 'excited'

function breathe(pose: Pose): void {
  const { T, age } = pose
  const depth = 0.028 - 0.006 * age
  const pace = (isGlad(pose) ? 3 : 2.1) * (1 - 0.28 * age)
  pose.sy = 1 + sin(T * pace) * depth
  pose.sx = 1 - sin(T * pace) * depth * 0.6
}

function squash(pose: Pose): void {
  const share = (pose.time - moment.squishT) / 280
  if (!moment.squishT || share >= 1) {
    moment.squishT = 0
    return
  }
  const q = sin(share * PI) * moment.squishAmp
  pose.sy *= 1 - 0.14 * q
  pose.sx *= 1 + 0.12 * q
}

const isOnFoot = (pet: PetRecord) => walk.st === 'walk' && !isAirborne(pet)

function hop(pose: Pose): void {
  const { T, time, emotion, species } = pose
  if (species.parts.body === 'ghost') pose.dy += 6 * sin(1.6 * T) - 4
  if (emotion === 'excited' && sin(6 * T) > 0.4) pose.dy -= 7 * abs(sin(6 * T))
  if (emotion !== 'happy' || isOnFoot(pose.pet)) return
  if (time > life.hopAt) life.hopAt = time + ri(3800, 9000) / species.anim.hopRate
  const left = (life.hopAt - time) / 400
  if (left > 1 && left < 1.45) {
    const a = sin(((1.45 - left) / 0.45) * PI)
    pose.sy *= 1 - 0.07 * a
    pose.sx *= 1 + 0.06 * a
  } else if (left > 0 && left < 1) {
    const b = sin(left * PI)
    pose.dy -= 12 * b
    pose.sy *= 1 + 0.05 * b
    pose.sx *= 1 - 0.04 * b
  }
}

function stroll(pose: Pose): void {
  pose.dx += gait.ahead
  pose.dy -= gait.rise
  pose.lean += gait.lean
}

/** Ears and tail follow the body, and a landing presses the pet down for a moment. */
function follow(pose: Pose): void {
  const { dt, dy } = pose
  const drive = (life.lastDy - dy) * 34
  if (life.lastDy < -4 && dy > -0.8) life.landed = 1
  life.lastDy = dy
  life.ear = springStep(...life.ear, drive, dt, 46, 8.5, 16)
  life.tail = springStep(...life.tail, 0.8 * drive, dt, 30, 6.2, 20)
  life.landed = max(0, life.landed - 4.2 * dt)
  const q = sin(life.landed * PI)
  pose.sy *= 1 - 0.11 * q
  pose.sx *= 1 + 0.1 * q
}

function feelWeather(pose: Pose): void {
  const kind = worldOn() ? weatherKind() : ''
  const wet = kind === 'rain' || kind === 'storm'
  if (wet !== life.wet) {
    life.wet = wet
    $('#petwrap')!.classList.toggle('wet', wet)
  }
  if (kind === 'snow') pose.dx += 0.9 * sin(26 * pose.T)
  if (kind === 'heat') pose.sy *= 1 + 0.012 * sin(5 * pose.T)
}

/** Whoever leads the pet through the world places it, too. */
export const placePet = slot(() => {})

const mirrored = (facing: number) =>
  facing === 1 ? '' : ` translate(${d2(100 - 100 * facing)} 0) scale(${d2(facing)} 1)`

function moveBody({ sx, sy, dx, dy, lean, shape }: Pose): void {
  const about = `100 ${d2(shape.bodyY + 0.42 * shape.bodyH)}`
  const base = `translate(${d2(100 * (1 - sx) + dx)} ${d2(196 * (1 - sy) + dy)}) scale(${sx.toFixed(4)} ${sy.toFixed(4)})`
  move('rig', base + (lean ? ` ${turn(lean, about)}` : '') + mirrored(gait.facing) + antic.transform)
}

const TILT: Partial<Record<Emotion, number>> = {
  surprised: 7.5,
  sad: 4.6,
  cry: 4.6,
  sick: 5.2,
  angry: -4,
  happy: -2,
  excited: -2,
  laugh: -2,
}

function moveHead({ emotion, T, dt, species, shape, time }: Pose): void {
  const wanted = TILT[emotion] ?? 0
  life.tilt += (wanted - life.tilt) * min(1, dt * 3.2 * species.anim.headTiltEase)
  const sway = sin(1.3 * T) * 2.2
  const turned = turn(sway + life.tilt, `100 ${shape.headY}`)
  move('headg', turned)
  move('headacc', turned)
  if (time >= moment.talkUntil) {
    move('mouthg', '')
    return
  }
  const line = Number((group('mouthg').element as SVGElement | null)?.dataset.my ?? 120)
  const open = 0.55 + 0.75 * abs(sin(16 * T))
  move('mouthg', `translate(0 ${d2(line * (1 - open))}) scale(1 ${d2(open)})`)
}

function moveTailAndWings(pose: Pose): void {
  const { T, shape, emotion } = pose
  const wag = isGlad(pose) ? sin(7 * T) * 10 : sin(2.4 * T) * 5
  move('tailg', turn(wag + life.tail[0], pivot('tailg', 100 + shape.bodyW / 2, shape.bodyY)))
  const calm = emotion === 'excited' ? sin(11 * T) * 24 : sin(4 * T) * 9
  const flap = calm + (sin(17 * T) * 26 - calm) * gait.pace
  for (const [name, side] of [
    ['wingLg', -1],
    ['wingRg', 1],
  ] as const) {
    group(name).element?.firstElementChild?.setAttribute('transform', `rotate(${d2(flap * side)})`)
  }
}

function moveEars({ time, shape }: Pose): number {
  if (time > life.earsAt) {
    life.earsAt = time + rnd(2600, 7000)
    moment.earK = time
    moment.earTurn = 6
  }
  const share = (time - moment.earK) / 420
  const angle = (share < 1 ? moment.earTurn * sin(2 * PI * share) : 0) + life.ear[0]
  const y = shape.headY - 0.62 * shape.headR + 14
  move('earL', turn(angle, pivot('earL', 100 - 0.65 * shape.headR, y)))
  move('earR', turn(-angle, pivot('earR', 100 + 0.65 * shape.headR, y)))
  return angle
}

function moveLimbs({ T, shape }: Pose, ears: number): void {
  const { bodyW, bodyY, bodyH } = shape
  const leg = (name: string, x: number, angle: number, lift: number) =>
    move(
      name,
      (lift ? `translate(0 ${d2(-lift)}) ` : '') +
        (angle ? turn(angle, pivot(name, x, bodyY + 0.16 * bodyH)) : ''),
    )
  leg('legL', 100 - 0.19 * bodyW, gait.legs[0], gait.lifts[0])
  leg('legR', 100 + 0.19 * bodyW, gait.legs[1], gait.lifts[1])
  const sway = 2.4 * sin(1.15 * T) + 0.35 * ears
  const shoulder = bodyY - 0.16 * bodyH
  move('armL', turn(sway - gait.arms, pivot('armL', 100 - 0.44 * bodyW, shoulder)))
  const right = turn(-sway - gait.arms, pivot('armR', 100 + 0.44 * bodyW, shoulder))
  move('armR', right)
  move('handacc', right)
}

function moveBrowsAndGills({ time, T, species, shape }: Pose): void {
  if (time > life.browsAt) {
    life.browsAt = time + rnd(3200, 9000) / species.anim.blinkRate
    life.browsFrom = time
  }
  const share = (time - life.browsFrom) / 320
  const lift = share < 1 ? `translate(0 ${d2(-2.6 * sin(share * PI))})` : ''
  move('browL', lift)
  move('browR', lift)
  const y = d2(shape.headY - 0.35 * shape.headR)
  move('gillsg', `translate(100 ${y}) scale(${(1 + 0.05 * sin(2.6 * T)).toFixed(3)} 1) translate(-100 ${-y})`)
}

function blink({ pet, time, age, species, shape }: Pose): void {
  if (time > life.blinkAt) {
    const slow = pet.ene < 30 ? 1 : age
    life.blinkSlow = slow
    life.blinkAt = time + ri(2200 - 700 * slow, 5600 - 2400 * slow) / species.anim.blinkRate
    life.blinkFrom = time
    life.blinkTwice = slow < 0.5 && draw() < 0.22
  }
  let share = (time - life.blinkFrom) / (240 + 160 * life.blinkSlow)
  if (life.blinkTwice && share > 1.5 && share < 2.5) share -= 1.5
  let open = share < 1 ? abs(cos(share * PI)) : 1
  const sinceFace = (time - moment.emFlash) / 300
  if (sinceFace < 1) open = min(open, abs(cos(sinceFace * PI)))
  open = max(0.06, open)
  const line = shape.headY - 0.08 * shape.headR
  const closed = open < 1 ? `translate(0 ${d2(line * (1 - open))}) scale(1 ${d2(open)})` : ''
  move('eyeL', closed)
  move('eyeR', closed)
}

/** The eyes follow the finger for a while; else they wander. */
function look({ time, dt }: Pose): void {
  const fresh = time - moment.lastTouch.t < 4000
  if (fresh && time - life.boxAt > 500) {
    life.box = $('#petwrap')!.getBoundingClientRect()
    life.boxAt = time
  }
  const { left, top, width, height } = life.box
  if (fresh && width) {
    const x = ((moment.lastTouch.x - left - width / 2) / width) * 8
    const y = ((moment.lastTouch.y - top - 0.42 * height) / height) * 8
    life.gaze = [clamp(x * walk.dir, -3.2, 3.2), clamp(y, -2.4, 2.6)]
  } else if (gait.pace) life.gaze = [2.4, 0.3]
  else if (time > life.gazeAt) {
    life.gazeAt = time + rnd(1400, 4200)
    life.gaze = draw() < 0.3 ? [0, 0] : [rnd(-2.6, 2.6), rnd(-1.3, 2)]
  }
  const ease = min(1, dt * (fresh ? 18 : 4.5))
  life.pupils = life.pupils.map((at, i) => at + (life.gaze[i] - at) * ease) as [number, number]
  // The whole head is painted again with them: in steps just too small to be seen
  const [x, y] = life.pupils.map(at => at.toFixed(1))
  const shift = `translate(${x} ${y})`
  move('eyeLp', shift)
  move('eyeRp', shift)
}

const TWINKLE = 0.08

/** The stars around it twinkle in the pictures that are drawn anyway; left alone, they would ask for all of them. */
function twinkle({ T }: Pose): void {
  const { stars } = life
  if (!stars || T - life.starsAt < TWINKLE) return
  life.starsAt = T
  stars.setCurrentTime(T)
}

function findStars(): void {
  const drawing = $<SVGSVGElement>('#petwrap > svg')
  life.stars = drawing?.querySelector('animate') ? drawing : null
  life.stars?.pauseAnimations()
}

const FIRST_WORDS = 2000

function chatter({ emotion, time }: Pose): void {
  // The first picture shall not wait for a voice
  life.talkAt ||= time + FIRST_WORDS
  if (time <= life.talkAt) return
  life.talkAt = time + rnd(45_000, 120_000)
  if (draw() < 0.7 && !['sad', 'cry', 'sick'].includes(emotion))
    talk(emotion === 'happy' ? 'happy' : undefined)
}

const AGE: Record<string, number> = { senior: 1, mature: 0.5 }

/** How long an ear twitches, and an eye or a brow moves. */
const TWITCH = 420
const twitches = (time: number) => time < max(moment.earK, life.blinkFrom) + TWITCH

/** A resting pet only breathes and sways: few pictures of that are enough, and an old phone stays cool. */
function isResting(time: number, emotion: Emotion): boolean {
  const busyUntil = max(moment.lastTouch.t + 4000, moment.talkUntil, moment.emoteUntil, poseEnds.at + 300)
  const hopping = emotion === 'happy' && life.hopAt - time < 700
  return (
    time > busyUntil &&
    walk.st === 'pause' &&
    !gait.pace &&
    !antic.transform &&
    abs(gait.facing) === 1 &&
    !moment.squishT &&
    !life.landed &&
    !hopping &&
    emotion !== 'excited' &&
    emotion !== 'laugh'
  )
}

/** A picture of the living home begins; whoever leads the pet sets it in its place now. */
export const pictureBegins = event<(timestamp: number) => void>()

/** The pet has moved for this picture, unless it is away; what lives around it moves, too. */
export const petMoved = event<(timestamp: number) => void>()

/** Whether a bird is on the wing; the wildlife knows. */
export const birdFlies = slot(() => false)

/** One picture of the living home; whether the pet rests in it. */
export function anim(timestamp: number): boolean {
  pictureBegins(timestamp)
  const emotion = emotionFor(activePet())
  if (!gameIsOpen() && !expPetAway(activePet())) movePet(timestamp, emotion)
  petMoved(timestamp)
  return isResting(now(), emotion)
}

/** It only moves parts of the drawing; the drawing itself stays. */
function movePet(timestamp: number, emotion: Emotion): void {
  const pet = activePet()
  const species = own(SPECIES, pet?.species)
  if (!pet || !species || scr !== 'home' || !group('rig').element) return
  // Who sleeps is drawn in its bed
  if (pet.sleeping && !goesToBed(pet)) return
  const time = now()
  const T = timestamp / 1000
  const pose: Pose = {
    pet,
    species,
    shape: own(STAGEP, pet.stage) ?? STAGEP.adult,
    emotion,
    T,
    time,
    dt: life.lastTime ? clamp(T - life.lastTime, 0, 0.05) : 0,
    age: own(AGE, pet.stage) ?? 0,
    sx: 1,
    sy: 1,
    dx: 0,
    dy: 0,
    lean: 0,
  }
  life.lastTime = T
  breathe(pose)
  squash(pose)
  hop(pose)
  stroll(pose)
  follow(pose)
  feelWeather(pose)
  placePet()
  turnLight()
  moveBody(pose)
  if (pose.time >= poseEnds.at) {
    moveHead(pose)
    moveTailAndWings(pose)
    moveLimbs(pose, moveEars(pose))
    moveBrowsAndGills(pose)
  }
  blink(pose)
  look(pose)
  twinkle(pose)
  chatter(pose)
}

/** In milliseconds: until the second or the third picture of the screen, and until somebody may look at the pet again. */
const [SECOND, THIRD] = [32, 48]
const ELSEWHERE = 100

function picture(timestamp: number): number {
  if (scr !== 'home') return ELSEWHERE
  if (!anim(timestamp)) return 0
  // Rain and a blink are faster than breath
  return life.wet || birdFlies() || twitches(now()) ? SECOND : THIRD
}

let sharpening = 0
let turned = false

async function paintBothSides(drawing: SVGSVGElement): Promise<void> {
  await readyPet(drawing, turned)
  wearReady(drawing, turned)
  await readyPet(drawing, !turned)
}

/**
 * It wears ready images, painted once the new drawing stands or its size has changed, first for the side it shows.
 * Whoever can't make images sees it as it was drawn.
 */
function dress(): void {
  clearTimeout(sharpening)
  const drawing = $<SVGSVGElement>('#petwrap > svg')
  if (!drawing?.clientWidth || wearReady(drawing, turned)) return
  sharpening = window.setTimeout(() => paintBothSides(drawing).catch(() => {}), 200)
}

/** The sun stays where it is when the pet turns around. */
function turnLight(): void {
  if (turned === gait.facing < 0) return
  turned = !turned
  dress()
}

export function install(): void {
  eachFrame.fill(picture)
  petDrawn.on(() => groups.clear())
  petDrawn.on(findStars)
  petDrawn.on(dress)
  addEventListener('resize', dress)
}
