import { SPECIES } from '../../art/species'
import { $ } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { draw, rnd } from '../../core/random'
import { slot } from '../../core/seams'
import { now } from '../../core/time'
import type { Emotion } from '../../shell/moment'
import type { PetRecord } from '../../state/records'

/** Where the pet stands and walks, in pixels from the middle of the scene. */
export const walk = {
  st: 'pause' as 'pause' | 'walk',
  until: 0,
  x: 0,
  tx: 0,
  x0: 0,
  t0: 0,
  dur: 0,
  /** 1 right, -1 left. */
  dir: 1,
}

const SPEED = 58
const STEPS = Math.PI * 4.4

/** Whether somebody else leads the pet now: a scene, or its way through the world. */
export const petIsLed = slot(() => false)

const FLYING = ['kraxx', 'nyx', 'luni']
export const isAirborne = (pet: PetRecord) =>
  SPECIES[pet.species]?.parts.body === 'ghost' || FLYING.includes(pet.species)

function chooseTarget(time: number): void {
  const range = Math.min(0.24 * ($('#stage')?.clientWidth ?? 360), 96)
  const side = Math.abs(walk.x) > 0.3 * range ? -Math.sign(walk.x) : draw() < 0.5 ? -1 : 1
  const target = clamp(walk.x + side * rnd(40, Math.max(56, 0.9 * range)), -range, range)
  walk.tx = Math.abs(target - walk.x) < 15 ? 0 : target
  walk.dir = walk.tx < walk.x ? -1 : 1
  walk.x0 = walk.x
  walk.t0 = time
  walk.dur = Math.max(700, (Math.abs(walk.tx - walk.x) / SPEED) * 1000)
  walk.st = 'walk'
  walk.until = time + walk.dur
}

function rest(time: number): void {
  walk.st = 'pause'
  walk.until = time + rnd(3600, 10_000)
}

/** The pet strolls a little by itself. Answers the phase of its steps, or null while it stands. */
export function wander(pet: PetRecord, emotion: Emotion): number | null {
  const time = now()
  walk.until ||= time + rnd(3000, 8000)
  const share = () => clamp((time - walk.t0) / walk.dur, 0, 1)
  const willing = !pet.sleeping && !['sick', 'sad', 'cry'].includes(emotion)
  if (!petIsLed()) {
    if (!willing) {
      if (walk.st === 'walk') rest(time)
    } else if (time >= walk.until) {
      if (walk.st === 'pause') chooseTarget(time)
      else {
        walk.x = walk.tx
        rest(time)
      }
    }
    if (walk.st === 'walk') walk.x = walk.x0 + (walk.tx - walk.x0) * share()
  }
  return walk.st === 'walk' ? ((time - walk.t0) / 1000) * STEPS : null
}
