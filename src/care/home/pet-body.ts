/*
 * Works out how the pet's body stands at one moment and writes it to the drawing. moveFigure first
 * lets breath, squeeze, hop, walk, springs and weather add to the scale, shift and lean of one
 * stance; moveBody turns that into a single transform, and head, tail, wings, ears and limbs get
 * their own. The order counts, since follow reads the height that hop and stroll have left. swing
 * carries over what must last from one picture to the next.
 */
import { cutFilm, filmed, setTransform } from '../../core/film'
import { springStep } from '../../core/motion'
import { clamp, d2 } from '../../core/numbers'
import { ri, rnd } from '../../core/random'
import { slot } from '../../core/seams'
import { now } from '../../core/time'
import type { Emotion } from '../../shell/moment'
import { moment } from '../../shell/moment'
import { weatherKind } from '../../sky/weather'
import { worldOn } from '../../state/difficulty'
import { gait, isAirborne, isWalking } from './gait'
import { group, move, pivot, type Stance, turn } from './pet-parts'
import { antic, poseEnds, setAntic } from './pose'

const { sin, abs, sign, PI, max, min } = Math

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
  earsAt: 0,
  earsFrom: 0,
})

const isGlad = ({ emotion }: Stance) => emotion === 'happy' || emotion === 'excited'

/**
 * Sets the scale where later steps multiply it, so it has to run first. The body narrows as it
 * rises, by 0.6 of the depth. Age makes the breath shallower and slower: at age 1 the depth is
 * 0.022 instead of 0.028.
 */
function breathe(stance: Stance): void {
  const { T, age } = stance
  const depth = 0.028 - 0.006 * age
  const pace = (isGlad(stance) ? 3 : 2.1) * (1 - 0.28 * age)
  stance.sy = 1 + sin(T * pace) * depth
  stance.sx = 1 - sin(T * pace) * depth * 0.6
}

function squash(stance: Stance): void {
  // The squeeze lasts 280 ms and follows half a sine, so it is deepest after 140 ms and ends
  // without a jerk. A squishT of 0 means none is running.
  const share = (stance.time - moment.squishT) / 280
  if (!moment.squishT || share >= 1) {
    moment.squishT = 0
    return
  }
  const q = sin(share * PI) * moment.squishAmp
  stance.sy *= 1 - 0.14 * q
  stance.sx *= 1 + 0.12 * q
}

const isOnFoot = ({ pet, time }: Stance) => isWalking(time) && !isAirborne(pet)

function hop(stance: Stance): void {
  const { T, time, emotion, species } = stance
  if (species.parts.body === 'ghost') stance.dy += 6 * sin(1.6 * T) - 4
  if (emotion === 'excited' && sin(6 * T) > 0.4) stance.dy -= 7 * abs(sin(6 * T))
  if (emotion !== 'happy' || isOnFoot(stance)) return
  if (time > swing.hopAt) swing.hopAt = time + ri(3800, 9000) / species.anim.hopRate
  // Counts down to hopAt in steps of 400 ms. From 1.45 to 1, that is 580 to 400 ms before, the pet
  // ducks; from 1 to 0 it jumps, 12 units high at 0.5. Once the time has passed, the next hop is
  // drawn by lot.
  const left = (swing.hopAt - time) / 400
  if (left > 1 && left < 1.45) {
    const a = sin(((1.45 - left) / 0.45) * PI)
    stance.sy *= 1 - 0.07 * a
    stance.sx *= 1 + 0.06 * a
  } else if (left > 0 && left < 1) {
    const b = sin(left * PI)
    stance.dy -= 12 * b
    stance.sy *= 1 + 0.05 * b
    stance.sx *= 1 - 0.04 * b
  }
}

function stroll(stance: Stance): void {
  stance.dx += gait.ahead
  stance.dy -= gait.rise
  stance.lean += gait.lean
}

/** Ears and tail follow the body, and a landing presses the pet down for a moment. */
function follow(stance: Stance): void {
  const { dt, dy } = stance
  // Up is negative, so a rise from 0 to -1 drives the springs with +34. Both uses of lastDy must
  // come before it is overwritten.
  const drive = (swing.lastDy - dy) * 34
  // Counts as a landing when the pet was more than 4 units up in the last picture and is now
  // almost down. The value then falls from 1 to 0 in about 0.24 seconds, pressing hardest at one
  // half.
  if (swing.lastDy < -4 && dy > -0.8) swing.landed = 1
  swing.lastDy = dy
  swing.ear = springStep(...swing.ear, drive, dt, 46, 8.5, 16)
  swing.tail = springStep(...swing.tail, 0.8 * drive, dt, 30, 6.2, 20)
  swing.landed = max(0, swing.landed - 4.2 * dt)
  const q = sin(swing.landed * PI)
  stance.sy *= 1 - 0.11 * q
  stance.sx *= 1 + 0.1 * q
}

function feelWeather(stance: Stance): void {
  const kind = worldOn() ? weatherKind() : ''
  if (kind === 'snow') stance.dx += 0.9 * sin(26 * stance.T)
  if (kind === 'heat') stance.sy *= 1 + 0.012 * sin(5 * stance.T)
}

/** Whoever leads the pet through the world places it, too, where it is at that time. */
export const placePet = slot((_time = now()) => {})

/**
 * Turns the drawing about x = 100: facing -1 gives a shift of 200 and a scale of -1, so 100 stays
 * at 100 and 50 goes to 150.
 */
const mirrored = (facing: number) =>
  facing === 1 ? '' : ` translate(${d2(100 - 100 * facing)} 0) scale(${d2(facing)} 1)`

function moveBody({ sx, sy, dx, dy, lean, shape }: Stance): void {
  // Halfway between its two sides it would be thin as paper
  if (swing.side !== sign(gait.facing)) cutFilm()
  swing.side = sign(gait.facing)
  const about = `100 ${d2(shape.bodyY + 0.42 * shape.bodyH)}`
  // The shifts make up for the scaling, so that x = 100 and the ground at y = 196 stay put. With
  // sy at 0.9 the ground comes to 176.4, and 19.6 is added back.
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

function moveHead({ emotion, T, dt, species, shape }: Stance): void {
  const wanted = TILT[emotion] ?? 0
  // Goes part of the way at each picture; with dt at 0.05 and an ease of 1 that is 16 percent. The
  // limit of 1 keeps it from overshooting.
  swing.tilt += (wanted - swing.tilt) * min(1, dt * 3.2 * species.anim.headTiltEase)
  const sway = sin(1.3 * T) * 2.2
  const turned = turn(sway + swing.tilt, `100 ${shape.headY}`)
  move('headg', turned)
  move('headacc', turned)
}

function moveTailAndWings(stance: Stance): void {
  const { T, shape, emotion } = stance
  const wag = isGlad(stance) ? sin(7 * T) * 10 : sin(2.4 * T) * 5
  move('tailg', turn(wag + swing.tail[0], pivot('tailg', 100 + shape.bodyW / 2, shape.bodyY)))
  const calm = emotion === 'excited' ? sin(11 * T) * 24 : sin(4 * T) * 9
  // Blends two beats by gait.pace: 0 leaves the calm one, 1 gives the fast one alone.
  const flap = calm + (sin(17 * T) * 26 - calm) * gait.pace
  for (const [name, side] of [
    ['wingLg', -1],
    ['wingRg', 1],
  ] as const) {
    const wing = group(name)?.firstElementChild as SVGElement | null | undefined
    if (wing) setTransform(wing, `rotate(${d2(flap * side)})`)
  }
}

const TWITCH = 420

/** By themselves, or since somebody has touched the pet. */
export const earsTwitch = (time: number) => time < max(moment.earK, swing.earsFrom) + TWITCH

function moveEars({ time, shape }: Stance): number {
  if (time > swing.earsAt) Object.assign(swing, { earsAt: time + rnd(2600, 7000), earsFrom: time })
  // The later of the two causes wins: a touch brings its own strength, a twitch by itself turns by
  // 6. One full sine over the 420 ms starts and ends at rest.
  const touched = moment.earK > swing.earsFrom
  const share = (time - (touched ? moment.earK : swing.earsFrom)) / TWITCH
  const turns = touched ? moment.earTurn : 6
  const angle = (share < 1 ? turns * sin(2 * PI * share) : 0) + swing.ear[0]
  const y = shape.headY - 0.62 * shape.headR + 14
  move('earL', turn(angle, pivot('earL', 100 - 0.65 * shape.headR, y)))
  move('earR', turn(-angle, pivot('earR', 100 + 0.65 * shape.headR, y)))
  // Handed on to moveLimbs, where the arms sway a little with the ears.
  return angle
}

function moveLimbs({ T, shape }: Stance, ears: number): void {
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
  // Gets the very transform of the right arm, so the two move as one.
  move('handacc', right)
}

/** Whether it lands, hops, or will duck for it before the next calm picture. */
export const leaps = (time: number, emotion: Emotion) =>
  swing.landed > 0 || (emotion === 'happy' && swing.hopAt - time < 630)

/** Body and limbs, and where they are. */
export function moveFigure(stance: Stance): void {
  // Zero at the first picture, and never more than 0.05 seconds. After a pause of 3 seconds the
  // springs thus take one small step instead of flying off.
  stance.dt = swing.lastTime ? clamp(stance.T - swing.lastTime, 0, 0.05) : 0
  swing.lastTime = stance.T
  setAntic(stance.time, 1000 * stance.T)
  breathe(stance)
  squash(stance)
  hop(stance)
  stroll(stance)
  follow(stance)
  feelWeather(stance)
  placePet(stance.time)
  moveBody(stance)
  // Until the pose ends only the body is moved here; head, tail, ears and limbs are left as they
  // are.
  if (stance.time < poseEnds.at) return
  moveHead(stance)
  moveTailAndWings(stance)
  moveLimbs(stance, moveEars(stance))
}
