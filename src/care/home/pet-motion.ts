import { readyPet, wearReady } from '../../art/pet/ready-pet'
import { SPECIES, type Species } from '../../art/species'
import { STAGEP, type StageShape } from '../../art/stages'
import { $ } from '../../core/dom'
import { cutFilm, endFilm, filmed, filmGoesOn, filmPlays, setTransform, shootFilm } from '../../core/film'
import { inOneBeat, springStep, untilBeat } from '../../core/motion'
import { clamp, d2, own } from '../../core/numbers'
import { draw, ri, rnd } from '../../core/random'
import { event, slot } from '../../core/seams'
import { now } from '../../core/time'
import type { Emotion } from '../../shell/moment'
import { moment, petStirred } from '../../shell/moment'
import { talk } from '../../shell/speech-bubble'
import { drawSoon, eachFrame } from '../../shell/start'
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

const { sin, cos, abs, sign, PI, max, min } = Math

/** What moves: the groups of the drawn pet by the end of their id. */
const groups = new Map<string, SVGElement | null>()

function group(name: string): SVGElement | null {
  let found = groups.get(name)
  if (found === undefined) {
    found = $<SVGElement & HTMLElement>(`#hm-${name}`)
    // A hand that holds nothing isn't there
    if (!found?.firstElementChild) found = null
    groups.set(name, found)
  }
  return found
}

/** Moves a part, unless this pet lacks it. */
function move(name: string, transform: string): void {
  const part = group(name)
  if (part) setTransform(part, transform)
}

/** The point about which a part turns: its own, or one from the pet's build. */
function pivot(name: string, x: number, y: number): string {
  const data = group(name)?.dataset
  return `${data?.px ?? d2(x)} ${data?.py ?? d2(y)}`
}

/** A tenth of a degree can't be seen, and what would turn by less needn't be drawn. */
const turn = (angle: number, about: string) => `rotate(${angle.toFixed(1)} ${about})`

/** What swings on after the body has stopped. */
const swing = filmed({
  lastTime: 0,
  lastDy: 0,
  ear: [0, 0] as [number, number],
  tail: [0, 0] as [number, number],
  landed: 0,
  side: 1,
  tilt: 0,
  hopAt: 0,
})

/** What waits for its next moment. */
const life = {
  lastTime: 0,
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
  if (time > swing.hopAt) swing.hopAt = time + ri(3800, 9000) / species.anim.hopRate
  const left = (swing.hopAt - time) / 400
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
  const drive = (swing.lastDy - dy) * 34
  if (swing.lastDy < -4 && dy > -0.8) swing.landed = 1
  swing.lastDy = dy
  swing.ear = springStep(...swing.ear, drive, dt, 46, 8.5, 16)
  swing.tail = springStep(...swing.tail, 0.8 * drive, dt, 30, 6.2, 20)
  swing.landed = max(0, swing.landed - 4.2 * dt)
  const q = sin(swing.landed * PI)
  pose.sy *= 1 - 0.11 * q
  pose.sx *= 1 + 0.1 * q
}

function feelWeather(pose: Pose): void {
  const kind = worldOn() ? weatherKind() : ''
  if (kind === 'snow') pose.dx += 0.9 * sin(26 * pose.T)
  if (kind === 'heat') pose.sy *= 1 + 0.012 * sin(5 * pose.T)
}

function getWet(): void {
  const wet = worldOn() && ['rain', 'storm'].includes(weatherKind())
  if (wet === life.wet) return
  life.wet = wet
  $('#petwrap')!.classList.toggle('wet', wet)
}

/** Whoever leads the pet through the world places it, too, where it is at that time. */
export const placePet = slot((_time = now()) => {})

/** Names the way that the pet goes by itself, as long as nobody can tell what it meets; else nothing. */
export const wayAhead = slot(() => '')

const mirrored = (facing: number) =>
  facing === 1 ? '' : ` translate(${d2(100 - 100 * facing)} 0) scale(${d2(facing)} 1)`

function moveBody({ sx, sy, dx, dy, lean, shape }: Pose): void {
  // Halfway between its two sides it would be thin as paper
  if (swing.side !== sign(gait.facing)) cutFilm()
  swing.side = sign(gait.facing)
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

function moveHead({ emotion, T, dt, species, shape }: Pose): void {
  const wanted = TILT[emotion] ?? 0
  swing.tilt += (wanted - swing.tilt) * min(1, dt * 3.2 * species.anim.headTiltEase)
  const sway = sin(1.3 * T) * 2.2
  const turned = turn(sway + swing.tilt, `100 ${shape.headY}`)
  move('headg', turned)
  move('headacc', turned)
}

function moveMouth({ T, time }: Pose): void {
  if (time >= moment.talkUntil) {
    move('mouthg', '')
    return
  }
  const line = Number(group('mouthg')?.dataset.my ?? 120)
  const open = 0.55 + 0.75 * abs(sin(16 * T))
  move('mouthg', `translate(0 ${d2(line * (1 - open))}) scale(1 ${d2(open)})`)
}

function moveTailAndWings(pose: Pose): void {
  const { T, shape, emotion } = pose
  const wag = isGlad(pose) ? sin(7 * T) * 10 : sin(2.4 * T) * 5
  move('tailg', turn(wag + swing.tail[0], pivot('tailg', 100 + shape.bodyW / 2, shape.bodyY)))
  const calm = emotion === 'excited' ? sin(11 * T) * 24 : sin(4 * T) * 9
  const flap = calm + (sin(17 * T) * 26 - calm) * gait.pace
  for (const [name, side] of [
    ['wingLg', -1],
    ['wingRg', 1],
  ] as const) {
    const wing = group(name)?.firstElementChild as SVGElement | null | undefined
    if (wing) setTransform(wing, `rotate(${d2(flap * side)})`)
  }
}

function twitchEars({ time }: Pose): void {
  if (time <= life.earsAt) return
  life.earsAt = time + rnd(2600, 7000)
  moment.earK = time
  moment.earTurn = 6
}

function moveEars({ time, shape }: Pose): number {
  const share = (time - moment.earK) / 420
  const angle = (share < 1 ? moment.earTurn * sin(2 * PI * share) : 0) + swing.ear[0]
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

/** The stars around it twinkle in the pictures that are drawn anyway; left alone, they would ask for all of them. */
function twinkle({ T }: Pose): void {
  const { stars } = life
  if (!stars || inOneBeat(1000 * T, 1000 * life.starsAt)) return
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

/** How long an ear twitches, and an eye or a brow moves; a film has the ears in it. */
const TWITCH = 420
const twitches = (time: number) => time < max(filmPlays() ? 0 : moment.earK, life.blinkFrom) + TWITCH

/** Nobody has touched the pet of late, and it shows nothing. */
const isAlone = (time: number) => time > max(moment.lastTouch.t + 4000, moment.emoteUntil, poseEnds.at + 300)

/** A resting pet only breathes and sways: few pictures of that are enough, and an old phone stays cool. */
function isResting(time: number, emotion: Emotion): boolean {
  const hopping = emotion === 'happy' && swing.hopAt - time < 700
  return (
    isAlone(time) &&
    walk.st === 'pause' &&
    !gait.pace &&
    !antic.transform &&
    abs(gait.facing) === 1 &&
    !moment.squishT &&
    !swing.landed &&
    !hopping &&
    emotion !== 'excited' &&
    emotion !== 'laugh'
  )
}

/** A picture of the living home begins; whoever leads the pet sets it in its place now. */
export const pictureBegins = event<(timestamp: number) => void>()

/** The pet has moved for this picture, unless it is away; what lives around it moves, too. */
export const petMoved = event<(timestamp: number) => void>()

/** One picture of the living home; whether the next one can wait a little. */
export function anim(timestamp: number): boolean {
  pictureBegins(timestamp)
  const emotion = emotionFor(activePet())
  if (!gameIsOpen() && !expPetAway(activePet())) movePet(timestamp, emotion)
  petMoved(timestamp)
  return filmPlays() || isResting(now(), emotion)
}

function poseOf(pet: PetRecord, species: Species, emotion: Emotion, timestamp: number): Pose {
  return {
    pet,
    species,
    shape: own(STAGEP, pet.stage) ?? STAGEP.adult,
    emotion,
    T: timestamp / 1000,
    time: now(),
    dt: life.lastTime ? clamp(timestamp / 1000 - life.lastTime, 0, 0.1) : 0,
    age: own(AGE, pet.stage) ?? 0,
    sx: 1,
    sy: 1,
    dx: 0,
    dy: 0,
    lean: 0,
  }
}

/** Body and limbs, and where they are. */
function moveFigure(pose: Pose): void {
  pose.dt = swing.lastTime ? clamp(pose.T - swing.lastTime, 0, 0.05) : 0
  swing.lastTime = pose.T
  breathe(pose)
  squash(pose)
  hop(pose)
  stroll(pose)
  follow(pose)
  feelWeather(pose)
  placePet(pose.time)
  moveBody(pose)
  if (pose.time < poseEnds.at) return
  moveHead(pose)
  moveTailAndWings(pose)
  moveLimbs(pose, moveEars(pose))
}

/** What moves within the head; it is painted anew with it. */
function moveFace(pose: Pose): void {
  if (pose.time >= poseEnds.at) {
    moveMouth(pose)
    moveBrowsAndGills(pose)
  }
  blink(pose)
  look(pose)
}

/** What the pet does next, if nothing but its way decides it. */
function scriptOf({ emotion, time }: Pose, calm: boolean): string {
  const way = isAlone(time) && !antic.transform && !moment.squishT && wayAhead()
  return way ? [way, emotion, moment.earK, calm].join() : ''
}

/** It only moves parts of the drawing; the drawing itself stays. */
function movePet(timestamp: number, emotion: Emotion): void {
  const pet = activePet()
  const species = own(SPECIES, pet?.species)
  // Who sleeps is drawn in its bed
  const moves = pet && species && scr === 'home' && group('rig') && (!pet.sleeping || goesToBed(pet))
  if (!moves) {
    endFilm()
    return
  }
  const pose = poseOf(pet, species, emotion, timestamp)
  life.lastTime = pose.T
  twitchEars(pose)
  const calm = isResting(pose.time, emotion) && pose.time > moment.earK + TWITCH
  const script = scriptOf(pose, calm)
  if (!script) {
    endFilm(timestamp)
    moveFigure(pose)
  } else if (!filmGoesOn(script, timestamp))
    shootFilm(script, timestamp, calm, ahead =>
      moveFigure({ ...pose, T: pose.T + ahead / 1000, time: pose.time + ahead }),
    )
  turnLight()
  getWet()
  moveFace(pose)
  twinkle(pose)
  chatter(pose)
}

/** In milliseconds: until the second or the third picture of the screen, and until somebody may look at the pet again. */
const [SECOND, THIRD] = [32, 48]
const ELSEWHERE = 100

function picture(timestamp: number): number {
  if (scr !== 'home') return ELSEWHERE
  if (!anim(timestamp)) return 0
  // Rain, a blink and words are faster than breath
  if (life.wet || twitches(now()) || now() < moment.talkUntil) return SECOND
  return filmPlays() ? untilBeat(timestamp) : THIRD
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

function fitScreen(): void {
  $('#petwrap')!.style.setProperty('--pixel', String(1 / devicePixelRatio))
  dress()
}

export function install(): void {
  eachFrame.fill(picture)
  petStirred.on(drawSoon)
  document.addEventListener('pointerdown', drawSoon, { passive: true })
  petDrawn.on(() => {
    const walks = filmPlays()
    endFilm()
    groups.clear()
    // The new drawing goes on where the old one was
    if (walks) movePet(performance.now(), emotionFor(activePet()))
  })
  petDrawn.on(findStars)
  petDrawn.on(dress)
  fitScreen()
  addEventListener('resize', fitScreen)
}
