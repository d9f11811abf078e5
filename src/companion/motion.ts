/*
 * Turns the state of the pet into one picture: transforms for body, head, mouth, lids, ears and
 * tail, and styles for the things around it. `showPet` is the way in; it settles the face first,
 * has the pet drawn with it and then moves the groups of the drawing. Springs, tilt, blink times
 * and the values last written stay in module variables from picture to picture, so this serves a
 * single pet on a page. Groups and styles are written only when their value differs from the last
 * one.
 */
import { STAGEP, type StageShape } from '../art/stages'
import { $ } from '../core/dom'
import { springStep } from '../core/motion'
import { d2, own } from '../core/numbers'
import { rnd } from '../core/random'
import { now } from '../core/time'
import { inWindow } from './box'
import { type Emotion, part, persistentBed, renderPet, turnLight } from './drawing'
import { type Health, isIll } from './health'
import { doing } from './modes'
import { drawWeather } from './rain'
import { BUDDY_MOTION } from './reduced-motion'
import { buddy } from './shared-save'
import { talk } from './speech'
import { feelWeight } from './swing'

const { abs, cos, max, min, round, sin, PI } = Math

/** What one picture of the pet is made from. */
export interface Picture {
  emotion: Emotion
  /** In degrees, and in units of the drawing. */
  turn: number
  /**
   * Positive is downwards, as it is added to y.
   */
  lift: number
  /** Seconds of life, and since the last picture. */
  t: number
  dt: number
  carried: boolean
}

/** Writes only what has changed; breath and nod go in steps that nobody sees. */
function move(name: string, transform: string): void {
  const group = part(name)
  if (!group.element || group.written === transform) return
  group.written = transform
  if (transform) group.element.setAttribute('transform', transform)
  else group.element.removeAttribute('transform')
}

/**
 * A point noted on the drawn group itself wins over the one worked out from the stage, for x and y
 * separately.
 */
function pivot(name: string, x: number, y: number): string {
  const { px, py } = part(name).element?.dataset ?? {}
  return `${px ?? d2(x)} ${py ?? d2(y)}`
}

/**
 * Steps of a fifth of a degree let the same text come up again, so that `move` can skip it: 3.27
 * becomes 3.2.
 */
const about = (angle: number, point: string) =>
  abs(angle) < 0.1 ? '' : `rotate(${round(5 * angle) / 5} ${point})`

/** Squeezed in height towards a line that stays. */
const squeezed = (open: number, line: number) =>
  open === 1 ? '' : `translate(0 ${d2(line * (1 - open))}) scale(1 ${d2(open)})`

/**
 * In `ear` and `tail` the first number is the angle. The pair goes whole into `springStep` and is
 * replaced by its result.
 */
const swing = {
  ear: [0, 0] as [number, number],
  tail: [0, 0] as [number, number],
  lift: 0,
  tilt: 0,
  blinkAt: 0,
  blinkFrom: 0,
}

const TILT: Partial<Record<Emotion, number>> = {
  sleeping: 3.4,
  surprised: 7.5,
  sad: 4.6,
  sick: 5.2,
  angry: -4,
  happy: -2,
  excited: -2,
}

function moveBody({ emotion, turn, lift, t }: Picture, { weightScale }: Health): void {
  const pace = emotion === 'sleeping' ? 1.4 : buddy()?.stage === 'senior' ? 1.8 : 2.4
  // Runs from -0.03 to 0.03 in steps of 0.002. At the top the pet is 1.03 high and 0.982 wide,
  // before its weight widens it.
  const breath = round(15 * sin(pace * t)) / 500
  const [wide, high] = [(1 - 0.6 * breath) * weightScale, 1 + breath]
  // Mirrors around x = 100. The turn is applied inside the mirror, so it goes the other way round
  // when the pet faces left.
  const mirror = doing.face < 0 ? ' translate(200 0) scale(-1 1)' : ''
  const turned = turn ? ` rotate(${d2(turn)} 100 130)` : ''
  // The shift makes up for the scaling, so that x = 100 and the line y = 196 stay where they are:
  // at 1.03 that line would sink to 201.88, and the shift is -5.88.
  move(
    'rig',
    `translate(${d2(100 * (1 - wide))} ${d2(196 * (1 - high) + lift)}) scale(${wide.toFixed(4)} ${high.toFixed(4)})${mirror}${turned}`,
  )
}

function moveHead({ emotion, t, dt }: Picture, shape: StageShape): void {
  const asleep = emotion === 'sleeping'
  // The limit of 1 keeps a long pause between two pictures from carrying the head past its target:
  // after half a second the factor would be 1.6.
  swing.tilt += ((TILT[emotion] ?? 0) - swing.tilt) * min(1, 3.2 * dt)
  const angle = sin(t * (asleep ? 0.9 : 1.3)) * (asleep ? 1.4 : 2.2) + swing.tilt
  const turned = about(angle, `100 ${shape.headY}`)
  move('headg', turned)
  move('headacc', turned)
  const talks = now() < talk.until && !asleep
  const line = Number(part('mouthg').element?.dataset.my ?? 120)
  move('mouthg', squeezed(talks ? 0.55 + 0.75 * abs(sin(16 * t)) : 1, line))
}

/**
 * `blinkAt` begins at 0, so the first picture starts a blink. The next is at least 2200 ms away,
 * long after the 240 ms of this one.
 */
function blink(shape: StageShape): void {
  const time = now()
  if (time > swing.blinkAt) {
    swing.blinkAt = time + rnd(2200, 5800)
    swing.blinkFrom = time
  }
  const share = (time - swing.blinkFrom) / 240
  // Open at the start, nearly shut after 120 ms, open again at 240. The floor of 0.06 keeps the
  // eye from vanishing.
  const lids = squeezed(share < 1 ? max(0.06, abs(cos(PI * share))) : 1, shape.headY - 0.08 * shape.headR)
  move('eyeL', lids)
  move('eyeR', lids)
}

/** Ears and tail follow the body, and swing on when it has stopped. */
function follow({ lift, dt }: Picture, { headR, headY, bodyW, bodyY }: StageShape): void {
  // Uses the change since the last picture, so the new `lift` may be stored only afterwards.
  // Rising from -40 to -45 drives with 5 × 34 = 170.
  const drive = (swing.lift - lift) * 34
  swing.lift = lift
  swing.ear = springStep(...swing.ear, drive, dt, 46, 8.5, 16)
  swing.tail = springStep(...swing.tail, 0.8 * drive, dt, 30, 6.2, 20)
  const y = headY - 0.62 * headR + 14
  move('earL', about(swing.ear[0], pivot('earL', 100 - 0.65 * headR, y)))
  move('earR', about(-swing.ear[0], pivot('earR', 100 + 0.65 * headR, y)))
  move('tailg', about(swing.tail[0], pivot('tailg', 100 + bodyW / 2, bodyY)))
}

/** What the face shows, whatever the pet does. */
function faceOf(wish: Emotion): Emotion {
  const pet = buddy()
  // Illness shows over every other wish, except while the pet sleeps or eats.
  if (isIll() && !pet?.sleeping && wish !== 'eat') return 'sick'
  return wish === 'neutral' && now() < talk.until ? 'happy' : wish
}

/**
 * The key is the id alone, so each element may have just one property written through `style`.
 */
const shown = new Map<string, string>()

/** Writes a style only when it changes. */
function style(id: string, name: 'opacity' | 'display', value: string): void {
  if (shown.get(id) === value) return
  shown.set(id, value)
  const element = $(`#${id}`)
  if (element) element.style[name] = value
}

/**
 * No real streak, so the first call always writes.
 */
let streak = -1

/** The cloud's streaks of rain take turns. */
function drip(t: number): void {
  const next = BUDDY_MOTION.isReduced() ? 0 : Math.floor(3.3 * t) % 3
  if (next === streak) return
  streak = next
  $('#cloud')!.dataset.drip = String(streak)
}

function companions(emotion: Emotion, t: number): void {
  style('cloud', 'display', doing.mode === 'rain' ? 'block' : 'none')
  if (doing.mode === 'rain') drip(t)
  style('balloon', 'display', doing.mode === 'balloon' ? 'block' : 'none')
  const { sleeping, bedId } = persistentBed()
  const dreams = emotion === 'sleeping' && buddy() && !(sleeping && !bedId)
  style('zzz', 'opacity', dreams ? (0.55 + 0.3 * sin(2 * t)).toFixed(2) : '0')
}

/** One picture of the pet and what is around it. */
export function showPet(wish: Picture, health: Health): void {
  const picture = { ...wish, emotion: faceOf(wish.emotion) }
  renderPet(picture.emotion, health)
  companions(picture.emotion, picture.t)
  // Without a pet the shape is a baby's; a stage that isn't in the table gets the adult's.
  const shape = own(STAGEP, buddy()?.stage ?? 'baby') ?? STAGEP.adult
  turnLight(doing.face < 0)
  moveBody(picture, health)
  moveHead(picture, shape)
  blink(shape)
  follow(picture, shape)
  feelWeight(picture.carried, picture.lift, picture.dt)
  if (!inWindow()) drawWeather(picture.dt)
}
