import { SPECIES, type Species } from '../../art/species'
import { STAGEP } from '../../art/stages'
import { $ } from '../../core/dom'
import { endFilm, filmGoesOn, filmPlays, type Pace, shootFilm } from '../../core/film'
import { BEAT, inOneBeat, untilBeat } from '../../core/motion'
import { clamp, own } from '../../core/numbers'
import { draw, rnd } from '../../core/random'
import { event, op, slot } from '../../core/seams'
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
import { gait, isWalking } from './gait'
import { petDrawn } from './home'
import { earsTwitch, leaps, moveFigure } from './pet-body'
import { turnLight } from './pet-clothes'
import { blinks, moveFace } from './pet-face'
import { forgetParts, group, type Stance } from './pet-parts'
import { antic, anticAhead, poseEnds, setAntic } from './pose'

/** What waits for its next moment. */
const life = {
  lastTime: 0,
  /** The last touch, and when it was noticed. */
  touch: moment.lastTouch,
  touchedAt: Number.NEGATIVE_INFINITY,
  talkAt: 0,
  wet: false,
  /** The drawing, if it twinkles. */
  stars: null as SVGSVGElement | null,
  starsAt: 0,
}

function getWet(): void {
  const wet = worldOn() && ['rain', 'storm'].includes(weatherKind())
  if (wet === life.wet) return
  life.wet = wet
  $('#petwrap')!.classList.toggle('wet', wet)
}

/** Names the way that the pet goes by itself, as long as nobody can tell what it meets; else nothing. */
export const wayAhead = slot(() => '')

/** The stars around it twinkle in the pictures that are drawn anyway; left alone, they would ask for all of them. */
function twinkle({ T }: Stance): void {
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

/** Until then the greeting after a long absence can be read. */
const FIRST_WORDS = 3500

function chatter({ emotion, time }: Stance): void {
  // The first picture shall not wait for a voice
  life.talkAt ||= time + FIRST_WORDS
  if (time <= Math.max(life.talkAt, moment.talkUntil)) return
  life.talkAt = time + rnd(45_000, 120_000)
  if (draw() < 0.7 && !['sad', 'cry', 'sick'].includes(emotion))
    talk(emotion === 'happy' ? 'happy' : undefined)
}

const AGE: Record<string, number> = { senior: 1, mature: 0.5 }

/** No emote and no pose holds the pet. */
const isFree = (time: number) => time > Math.max(moment.emoteUntil, poseEnds.at + 300)

/** A resting pet only breathes and sways: few pictures of that are enough, and an old phone stays cool. */
function isResting(time: number, emotion: Emotion): boolean {
  return (
    isFree(time) &&
    !isWalking(time) &&
    !gait.pace &&
    !antic.transform &&
    Math.abs(gait.facing) === 1 &&
    !moment.squishT &&
    !leaps(time, emotion) &&
    emotion !== 'excited' &&
    emotion !== 'laugh'
  )
}

function paceAt(time: number, emotion: Emotion): Pace {
  if (!isResting(time, emotion)) return 'lively'
  return earsTwitch(time) ? 'small' : 'calm'
}

/** A picture of the living home begins; whoever leads the pet sets it in its place now. */
export const pictureBegins = event<(timestamp: number) => void>()

/** The pet has moved for this picture, unless it is away; what lives around it moves, too. */
export const petMoved = event<(timestamp: number) => void>()

/**
 * Whether something around the pet changes in every common beat, as what it passes on its way; else the page looks after
 * it in every second one.
 */
export const isBusyAround = op(() => gait.pace > 0 || life.stars !== null)

/** One picture of the living home; whether the next one can wait a little. */
export function anim(timestamp: number): boolean {
  pictureBegins(timestamp)
  const emotion = emotionFor(activePet())
  if (!gameIsOpen() && !expPetAway(activePet())) movePet(timestamp, emotion)
  petMoved(timestamp)
  return filmPlays() || isResting(now(), emotion)
}

function stanceOf(pet: PetRecord, species: Species, emotion: Emotion, timestamp: number): Stance {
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

/** Nobody can tell where the finger goes that the eyes follow. */
const eyesFollow = (time: number) => time < life.touchedAt + 300

/** What the pet does next, if nothing but its way decides it. */
function scriptOf({ emotion, time }: Stance): string {
  const [scene, way] = [anticAhead(), wayAhead()]
  const known = scene && way && isFree(time) && !moment.squishT
  const face = eyesFollow(time) ? '' : [moment.talkUntil, life.touchedAt]
  return known ? [scene, way, emotion, moment.earK, face].join() : ''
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
  const stance = stanceOf(pet, species, emotion, timestamp)
  const isFirst = !life.lastTime
  life.lastTime = stance.T
  if (moment.lastTouch !== life.touch)
    Object.assign(life, { touch: moment.lastTouch, touchedAt: stance.time })
  const script = scriptOf(stance)
  const follows = eyesFollow(stance.time)
  const move = (picture: Stance) => {
    moveFigure(picture)
    if (!follows) moveFace(picture)
  }
  // The very first picture doesn't wait until a film is made
  if (!script || isFirst) {
    endFilm(timestamp)
    move(stance)
  } else if (!filmGoesOn(script, timestamp)) {
    shootFilm(script, timestamp, ahead => {
      const time = stance.time + ahead
      move({ ...stance, T: stance.T + ahead / 1000, time })
      return paceAt(time, emotion)
    })
    setAntic(stance.time, timestamp)
  }
  turnLight()
  getWet()
  if (follows) moveFace(stance)
  twinkle(stance)
  chatter(stance)
}

/** In milliseconds: until the second or the third picture of the screen, and until somebody may look at the pet again. */
const [SECOND, THIRD] = [32, 48]
const ELSEWHERE = 100

function picture(timestamp: number): number {
  if (scr !== 'home') {
    endFilm()
    return ELSEWHERE
  }
  if (!anim(timestamp)) return 0
  const time = now()
  if (life.wet || eyesFollow(time)) return SECOND
  if (filmPlays()) return untilBeat(timestamp) + (isBusyAround() ? 0 : BEAT)
  return earsTwitch(time) || blinks(time) || time < moment.talkUntil ? SECOND : THIRD
}

export function install(): void {
  eachFrame.fill(picture)
  petStirred.on(drawSoon)
  document.addEventListener('pointerdown', drawSoon, { passive: true })
  petDrawn.on(() => {
    const played = filmPlays()
    endFilm()
    forgetParts()
    // The new drawing goes on where the old one was
    if (played) movePet(performance.now(), emotionFor(activePet()))
  })
  petDrawn.on(findStars)
}
