/*
 * Moves mouth, brows, gills, eyelids and pupils by setting transforms on the drawn groups, from
 * the Stance that pet-motion hands in for each picture. Times of the next blink, brow lift and
 * glance stay in one shared record between calls, so a picture depends on those before it. Mouth,
 * brows and gills rest while a pose holds; lids and pupils go on.
 */
import { $ } from '../../core/dom'
import { filmed } from '../../core/film'
import { BEAT } from '../../core/motion'
import { clamp, d2 } from '../../core/numbers'
import { draw, ri, rnd } from '../../core/random'
import { moment } from '../../shell/moment'
import { gait, walk } from './gait'
import { group, move, type Stance } from './pet-parts'
import { poseEnds } from './pose'

const { sin, cos, abs, PI, max, min } = Math

/** What waits for its next moment. */
const face = filmed({
  browsAt: 0,
  browsFrom: 0,
  blinkAt: 0,
  blinkFrom: 0,
  blinkSlow: 0,
  blinkTwice: false,
  gazeAt: 0,
  gaze: [0, 0] as [number, number],
  pupils: [0, 0] as [number, number],
  box: { left: 0, top: 0, width: 0, height: 0 },
  boxAt: 0,
})

function moveMouth({ T, time }: Stance): void {
  if (time >= moment.talkUntil) {
    move('mouthg', '')
    return
  }
  const line = Number(group('mouthg')?.dataset.my ?? 120)
  // Swings between 0.55 and 1.3 of the drawn height.
  const open = 0.55 + 0.75 * abs(sin(16 * T))
  move('mouthg', `translate(0 ${d2(line * (1 - open))}) scale(1 ${d2(open)})`)
}

function moveBrowsAndGills({ time, T, species, shape }: Stance): void {
  if (time > face.browsAt) {
    face.browsAt = time + rnd(3200, 9000) / species.anim.blinkRate
    face.browsFrom = time
  }
  const share = (time - face.browsFrom) / 320
  const lift = share < 1 ? `translate(0 ${d2(-2.6 * sin(share * PI))})` : ''
  move('browL', lift)
  move('browR', lift)
  const y = d2(shape.headY - 0.35 * shape.headR)
  // Moves the middle to the origin, stretches the width by up to 5 percent and moves it back, so
  // the gills don't drift sideways.
  move('gillsg', `translate(100 ${y}) scale(${(1 + 0.05 * sin(2.6 * T)).toFixed(3)} 1) translate(-100 ${-y})`)
}

function blink({ pet, time, age, species, shape }: Stance): void {
  if (time > face.blinkAt) {
    // Below 30 energy a pet of any age blinks like a senior: more often, and for 400 ms instead of
    // 240.
    const slow = pet.ene < 30 ? 1 : age
    face.blinkSlow = slow
    face.blinkAt = time + ri(2200 - 700 * slow, 5600 - 2400 * slow) / species.anim.blinkRate
    // In the middle of it a picture must show them closed
    face.blinkFrom = time - BEAT / 4
    face.blinkTwice = slow < 0.5 && draw() < 0.22
  }
  let share = (time - face.blinkFrom) / (240 + 160 * face.blinkSlow)
  // Maps 1.5 to 2.5 onto 0 to 1, so a second blink follows after a gap of half a blink: at 240 ms
  // each, it runs from 360 to 600 ms.
  if (face.blinkTwice && share > 1.5 && share < 2.5) share -= 1.5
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
function look({ time, dt }: Stance): void {
  const fresh = time - moment.lastTouch.t < 4000
  if (fresh && time - face.boxAt > 500) {
    face.box = $('#petwrap')!.getBoundingClientRect()
    face.boxAt = time
  }
  const { left, top, width, height } = face.box
  // The box starts without a width, and dividing by that would spoil the gaze.
  if (fresh && width) {
    const x = ((moment.lastTouch.x - left - width / 2) / width) * 8
    const y = ((moment.lastTouch.y - top - 0.42 * height) / height) * 8
    face.gaze = [clamp(x * walk.dir, -3.2, 3.2), clamp(y, -2.4, 2.6)]
  } else if (gait.pace) face.gaze = [2.4, 0.3]
  else if (time > face.gazeAt) {
    face.gazeAt = time + rnd(1400, 4200)
    face.gaze = draw() < 0.3 ? [0, 0] : [rnd(-2.6, 2.6), rnd(-1.3, 2)]
  }
  // Capped at 1, or a long gap would overshoot: 0.1 s * 18 is 1.8.
  const ease = min(1, dt * (fresh ? 18 : 4.5))
  face.pupils = face.pupils.map((at, i) => at + (face.gaze[i] - at) * ease) as [number, number]
  // The whole head is painted again with them: in steps just too small to be seen
  const [x, y] = face.pupils.map(at => at.toFixed(1))
  const shift = `translate(${x} ${y})`
  move('eyeLp', shift)
  move('eyeRp', shift)
}

/** Whether an eye or a brow moves: faster than all else about a pet at rest. */
export const blinks = (time: number) => time < face.blinkFrom + 420

/** What moves within the head; it is painted anew with it. */
export function moveFace(stance: Stance): void {
  if (stance.time >= poseEnds.at) {
    moveMouth(stance)
    moveBrowsAndGills(stance)
  }
  blink(stance)
  look(stance)
}
