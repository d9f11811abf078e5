/*
 * Picks what the pet does next and works out, picture by picture, how it looks and where its box
 * goes. chooseBehavior draws a mode with a duration, at times through a scene that suits stage and
 * weather, and poseOf turns the current mode into a face, a turn and a lift. Both work on `doing`;
 * poseOf also moves the shared `box`, but showing it there is left to the caller. beginLife has to
 * run first, because a sceneAt of 0 lets a scene start at once.
 */
import { own } from '../core/numbers'
import { draw, pick, rnd } from '../core/random'
import { type Pair, pair, tx } from '../core/texts'
import { now } from '../core/time'
import { box, farRight, groundY, menuIsOpen, surface } from './box'
import type { Emotion } from './drawing'
import { isIll } from './health'
import { doing, flies, HELD, type Mode, setMode, somewhere } from './modes'
import { askQuestion } from './questions'
import { BUDDY_MOTION } from './reduced-motion'
import { buddy } from './shared-save'
import { FLAKE, NOTE, STAR } from './signs'
import { illnessBubble, letRise, needyLine, pickLine, say } from './speech'
import { chirp, needySound } from './voice'
import { buddyWeather } from './weather'

const { abs, max, min, sin } = Math

const FIRST_SCENE = 9000
const BALLOON = 7400
const SPIN = 1800

let sceneAt = 0
let needySoundAt = 0

/** The first scene waits until the pet has been seen for a while. */
export function beginLife(): void {
  sceneAt = now() + FIRST_SCENE
}

const SNOW_LINES: readonly Pair[] = [
  pair('Schnee!!', 'Snow!!'),
  pair('Ich fang eine Flocke!', 'I will catch a flake!'),
  pair('*zitter* aber schön!', '*shiver* but pretty!'),
]

function talk(): void {
  const line = pickLine()
  if (line) {
    say(line)
    chirp()
  }
  setMode('idle', 7800)
}

const SCENES = {
  talk,
  dance: () => setMode('dance', 4600),
  rain: () => setMode('rain', 6200),
  snow() {
    setMode('snow', 6000)
    say(tx(pick(SNOW_LINES)), 2600)
  },
  spin: () => setMode('spin', SPIN),
  fly: () => setMode('fly', 5200),
  balloon: () => setMode('balloon', BALLOON),
  nap: () => setMode('nap', 6200),
} satisfies Partial<Record<Mode | 'talk', () => void>>

type Scene = keyof typeof SCENES

/**
 * Repeats are weights: a pet that neither flies nor is a senior has five scenes of its own, so
 * rain makes three of eight entries.
 */
const WEATHER: Readonly<Record<string, readonly Scene[]>> = {
  rain: ['rain', 'rain', 'rain'],
  storm: ['rain', 'rain', 'rain'],
  snow: ['snow', 'snow'],
  sun: ['dance', 'balloon'],
  rainbow: ['dance', 'balloon'],
  starsky: ['dance', 'balloon'],
}

function scenes(): readonly Scene[] {
  const weather = own(WEATHER, buddyWeather()) ?? []
  if (buddy()?.stage === 'senior') return ['talk', 'talk', 'nap', 'nap', ...weather]
  if (flies()) return ['talk', 'fly', 'dance', 'spin', ...weather]
  return ['talk', 'dance', 'spin', 'nap', 'balloon', ...weather]
}

/** Says what it lacks; aloud only now and then. */
function callForCare(line: string): void {
  say(line, 3600)
  if (now() - needySoundAt > 180_000) {
    needySoundAt = now()
    const pet = buddy()
    needySound(pet?.sick ? 'sick' : pet && pet.sat < 25 ? 'hunger' : 'sad')
  } else chirp('sad')
  setMode('idle', 3800)
}

function playScene(): void {
  // Set before the scene plays, so the 26 to 81 seconds count from its start.
  sceneAt = now() + rnd(26_000, 81_000)
  const lack = needyLine()
  // Each test draws anew: with something lacking, 55 % complain and 0.45 × 0.3 = 13.5 % try a
  // question. A question that can't be asked ends in a scene.
  if (lack && draw() < 0.55) callForCare(lack)
  else if (draw() < 0.3 && askQuestion()) setMode('idle', 21_000)
  else SCENES[pick(scenes())]()
}

/** What the pet does next, when it has finished something. */
export function chooseBehavior(): void {
  if (isIll()) {
    setMode('illness', HELD)
    illnessBubble()
    return
  }
  // One draw serves the whole chain, so the limits add up: a pet that can't fly walks for 44 %,
  // idles for 18 %, sits for 12 % and walks again for the last 26 %.
  const r = draw()
  if (now() > sceneAt) playScene()
  else if (flies() && r < 0.3) setMode('fly', rnd(3200, 5800))
  else if (r < 0.44) setMode('walk', rnd(2200, 5400))
  else if (r < 0.62) setMode('idle', rnd(1800, 4400))
  else if (r < 0.74) setMode('sit', rnd(2600, 5600))
  else setMode('walk', rnd(2000, 4600))
}

export interface Pose {
  emotion: Emotion
  /** In degrees. */
  turn?: number
  lift?: number
  /** How fast it comes down to the ground; most stand on it. */
  sinks?: number
}

const glad = (joy: number): Emotion => ((buddy()?.joy ?? 0) > joy ? 'happy' : 'neutral')

function walk(t: number, dt: number): Pose {
  // vx counts pixels in a sixtieth of a second: with vx 2 and dt 0.05 the box moves by 6.
  box.x += doing.vx * dt * 60
  const edge = farRight()
  if (box.x <= 0 || box.x >= edge) {
    box.x = max(0, min(box.x, edge))
    doing.face = box.x > 0 ? -1 : 1
    // abs makes the speed point inward whatever its sign was, so the pet can't stick to an edge.
    doing.vx = doing.face * abs(doing.vx)
  }
  return { emotion: glad(60), lift: -5 * abs(sin(9 * t)) }
}

function fly(t: number, dt: number): Pose {
  // Without a target the pet is at its goal already, and the check for arrival below gives it one.
  const { tx: toX = box.x, ty: toY = box.y } = doing.data
  const share = min(1, 1.4 * dt)
  box.x += (toX - box.x) * share
  box.y += (toY - box.y) * share
  doing.face = toX > box.x - 2 ? 1 : -1
  if (abs(toX - box.x) < 20 && abs(toY - box.y) < 20) Object.assign(doing.data, somewhere(0.6))
  return { emotion: 'happy', lift: 6 * sin(3 * t), sinks: 0 }
}

function balloon(t: number, dt: number): Pose {
  // With 5000 ms left, 1 − 5000 / 7400 is 0.32 and it rises; with 2000 left it is 0.73 and it
  // sinks slowly.
  const rises = 1 - (doing.until - now()) / BALLOON < 0.5
  if (!rises) return { emotion: 'excited', lift: 3 * sin(4 * t), sinks: 0.9 }
  box.y += (0.16 * surface.metrics.h - box.y) * min(1, 1.2 * dt)
  return { emotion: 'excited', lift: 5 * sin(2.4 * t), sinks: 0 }
}

/** Something rises from the pet now and then: so often in a second. */
function rises(often: number, dt: number, sign: () => string): void {
  // Scaled by dt so that the rate doesn't hang on the number of pictures: 3 a second at dt 0.05 is
  // a chance of 0.15.
  if (draw() < often * dt) letRise(sign())
}

const POSES: Readonly<Partial<Record<Mode, (t: number, dt: number) => Pose>>> = {
  walk,
  fly,
  balloon,
  illness: t =>
    BUDDY_MOTION.isReduced()
      ? { emotion: 'sick', sinks: 5 }
      : { emotion: 'sick', turn: 2 * sin(3 * t), lift: 0.6 * sin(2 * t), sinks: 5 },
  'food-favorite': t => ({ emotion: 'excited', turn: 8 * sin(12 * t), lift: -7 * abs(sin(8 * t)) }),
  'food-dislike': t => ({ emotion: 'angry', turn: 4 * sin(18 * t) }),
  'food-refuse': t => ({ emotion: 'angry', turn: 4 * sin(18 * t) }),
  'food-nausea': t => ({ emotion: 'sick', turn: 2.5 * sin(4 * t), lift: 2 * sin(3 * t), sinks: 5 }),
  'food-sick': t => ({ emotion: 'sick', turn: 4 * sin(4 * t), lift: 2 * sin(3 * t), sinks: 5 }),
  'food-neutral': () => ({ emotion: 'eat' }),
  dance(t, dt) {
    rises(3, dt, () => pick([NOTE, NOTE, STAR]))
    return { emotion: 'excited', turn: 10 * sin(10 * t), lift: -7 * abs(sin(7 * t)) }
  },
  spin() {
    // The first picture sets the start; 450 ms later the turn is 360 × 450 / 1800 = 90 degrees.
    doing.data.t0 ??= now()
    return { emotion: 'excited', turn: (360 * (now() - doing.data.t0)) / SPIN, sinks: 0 }
  },
  sit: () => ({ emotion: 'happy' }),
  nap: () => ({ emotion: 'sleeping', sinks: 4 }),
  sleep: () => ({ emotion: 'sleeping', sinks: 4 }),
  rain: () => ({ emotion: 'sad' }),
  snow(t, dt) {
    rises(2.4, dt, () => FLAKE)
    return { emotion: 'excited', turn: 6 * sin(3 * t), lift: -4 * abs(sin(4 * t)) }
  },
}

/** How the pet holds itself in this picture; it has moved on when it moves. */
export function poseOf(t: number, dt: number): Pose {
  // An open menu stops the mode's own movement and the pull to the ground, so the box stays put.
  if (menuIsOpen()) {
    const dozes = doing.mode === 'sleep' || doing.mode === 'nap'
    return { emotion: dozes ? 'sleeping' : glad(65), sinks: 0 }
  }
  const pose = POSES[doing.mode]?.(t, dt) ?? { emotion: glad(65) }
  // Closes a share of the gap to the ground: 30 % at dt 0.05 and the usual 6. With sinks 0 the
  // height stays as the mode left it.
  box.y += (groundY() - box.y) * min(1, dt * (pose.sinks ?? 6))
  return pose
}
