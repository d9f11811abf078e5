import { SPECIES } from '../../art/species'
import { STAGEP, type StageShape } from '../../art/stages'
import { filmed } from '../../core/film'
import { clamp, own } from '../../core/numbers'
import type { PetRecord } from '../../state/records'

const { sin, cos, abs, PI, max, min, sign, hypot } = Math

/** How the pet is led through its world; whoever walks it writes here. */
export const walk = {
  st: 'pause' as 'pause' | 'walk',
  t0: 0,
  dur: 1,
  /** 1 right, -1 left. */
  dir: 1,
  /** Then it has arrived, even if nobody has said so yet. */
  until: 0,
}

export const isWalking = (time: number) => walk.st === 'walk' && time < walk.until

const FLYING = ['kraxx', 'nyx', 'luni']
export const isAirborne = (pet: PetRecord) =>
  own(SPECIES, pet.species)?.parts.body === 'ghost' || FLYING.includes(pet.species)

/** How the pet carries itself while it walks, in units and degrees of its drawing. All of it is 0 at rest. */
export const gait = filmed({
  /** Where in its walk it is: each leg stands for half of a turn, the left one around 0. */
  phase: 0,
  /** From standing, 0, to walking on, 1. */
  pace: 0,
  rise: 0,
  /** How far the body is aside of its even way, so that feet on the ground stay where they are. */
  ahead: 0,
  lean: 0,
  legs: [0, 0] as [left: number, right: number],
  lifts: [0, 0] as [left: number, right: number],
  arms: 0,
  /** 1 right, -1 left, narrower while it turns. */
  facing: 1,
  /** From the beginning of a turn, 0, to its end, 1. */
  turned: 1,
})

/** How the pet moves over the ground, in units of its drawing per second; `push` is what speeds it up or brakes it. */
export interface Motion {
  vx: number
  vy: number
  push: number
}

const FULL_PACE = 42
const SWING = 0.42
const TURN = 0.17

function turnAround(dt: number): void {
  if (sign(gait.facing) !== walk.dir && gait.turned >= 1) gait.turned = 0
  if (gait.turned >= 1) return
  gait.turned = min(1, gait.turned + dt / TURN)
  // A round pet may jump over the moment at which it would be thin as paper
  const side = gait.turned < 0.5 ? -walk.dir : walk.dir
  gait.facing = side * (1 - 0.28 * sin(gait.turned * PI))
}

function fly(speed: number, dt: number, ghost: boolean): void {
  const { pace } = gait
  gait.phase += dt * (5 + speed / 40)
  gait.rise = pace * ((ghost ? 4 : 13) + 2.6 * sin(gait.phase))
  gait.ahead = 0
  gait.legs = [15 * pace, 21 * pace]
  gait.lifts = [0, 0]
  gait.arms = 12 * pace
}

/** Short legs make quick steps, and where the ground is still quicker a hop carries the pet over it. */
function step(vx: number, speed: number, dt: number, { bodyH, feet }: StageShape): void {
  const { pace } = gait
  const leg = 0.26 * bodyH + 4 * feet
  const reach = 2 * leg * sin(SWING)
  const cadence = clamp(speed / (1.1 * reach), 1.6, 5.4)
  const length = speed / cadence
  const flight = clamp(1 - reach / max(1, length), 0, 0.7)
  gait.phase = (gait.phase + PI * cadence * dt) % (2 * PI)
  const { phase } = gait
  const swing = (SWING * 180) / PI
  gait.legs = [swing * pace * sin(phase), -swing * pace * sin(phase)]
  // It gets up to walk: the legs come out from under the belly, and one is lifted at a time
  const stretch = 0.11 * bodyH * pace
  gait.lifts = [0.9 * stretch * max(0, -cos(phase)) - stretch, 0.9 * stretch * max(0, cos(phase)) - stretch]
  gait.arms = 15 * pace * sin(phase)
  gait.rise = stretch + pace * abs(sin(phase)) * (2.2 + 15 * flight)
  // In the middle of a step the body is as fast as the foot below it
  const uneven = clamp(1 - (leg * SWING * PI * cadence) / max(1, speed), -0.4, 0.6)
  gait.ahead = (-uneven * length * pace * sin(2 * phase) * vx) / (2 * PI * max(1, speed))
}

/** One picture further: what the pet's body does about its motion. */
export function carry(pet: PetRecord, { vx, vy, push }: Motion, dt: number): void {
  const speed = hypot(vx, vy)
  const wanted = clamp((speed - 3) / FULL_PACE, 0, 1)
  gait.pace += (wanted - gait.pace) * min(1, 16 * dt)
  if (gait.pace < 0.01 && !wanted) Object.assign(gait, { pace: 0, phase: 0 })
  turnAround(dt)
  const airborne = isAirborne(pet)
  if (airborne) fly(speed, dt, own(SPECIES, pet.species)?.parts.body === 'ghost')
  else step(vx, speed, dt, own(STAGEP, pet.stage) ?? STAGEP.adult)
  const forward = clamp(vx * 0.04 + push * 0.011, -9, 9) * (airborne ? 1.5 : 1)
  // Its weight rolls over the leg that stands, more so towards the player than sideways
  const roll = airborne ? 0 : -cos(gait.phase) * gait.pace * (1.4 + (2.6 * abs(vy)) / max(1, speed))
  gait.lean = forward + roll * sign(gait.facing)
}
