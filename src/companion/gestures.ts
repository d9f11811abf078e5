import { $ } from '../core/dom'
import { clamp, numberOr } from '../core/numbers'
import { draw, pick } from '../core/random'
import { type Pair, pair, tx } from '../core/texts'
import {
  box,
  density,
  farRight,
  groundY,
  inWindow,
  measuresChanged,
  menuIsOpen,
  place,
  surface,
  vibrate,
} from './box'
import { giveBoop } from './deeds'
import { closeMenu, openMenu } from './food-menu'
import { isIll } from './health'
import { flies, HELD, setMode } from './modes'
import { isAsking } from './questions'
import { buddy, isReady } from './shared-save'
import { HEART, NOTE, STAR } from './signs'
import { illnessBubble, letRise, pickLine, say } from './speech'
import { poke } from './swing'
import { chirp } from './voice'

/** Milliseconds and pixels. */
const LONG = 520
const TAP = 300
const DOUBLE = 340
const STILL = 14

const OPENING = pair('App öffnen!', 'Opening app!')
const FLIGHTS: readonly Pair[] = [
  pair('Hui! Flugstunde!', 'Whee! Flying lesson!'),
  pair('Wheee!', 'Wheee!'),
  pair('Nochmal!', 'Again!'),
]
const TICKLES: readonly Pair[] = [
  pair('Boop!', 'Boop!'),
  pair('Hihi!', 'Hihi!'),
  pair('Das kitzelt!', 'That tickles!'),
]

interface Press {
  at: number
  /** The finger on the glass, and the box under it. */
  from: { x: number; y: number }
  box: { x: number; y: number }
  /** How far the finger has been from there. */
  moved: number
  /** The pet that was touched. */
  petId: string
  timer: number
}

let press: Press | null = null
let dragging = false
let lastTapAt = Number.NEGATIVE_INFINITY

/** How fast the pet was let go, in pixels a second; it flies on a little. */
const throwing = { x: 0, y: 0, at: 0 }

export const isCarried = () => dragging

export function cancelTouch(): void {
  clearTimeout(press?.timer)
  press = null
  dragging = false
}

const isOther = (event: PointerEvent) => event.pointerType === 'touch' && !event.isPrimary

function rest(): void {
  illnessBubble()
  setMode('illness', HELD)
}

function down(event: PointerEvent): void {
  if (isOther(event)) return
  if (menuIsOpen()) {
    if ((event.target as Element).closest('#bmenu')) return
    closeMenu()
  }
  cancelTouch()
  Object.assign(throwing, { x: 0, y: 0 })
  press = {
    at: event.timeStamp,
    from: { x: event.screenX, y: event.screenY },
    box: { x: box.x, y: box.y },
    moved: 0,
    petId: buddy()?.id ?? '',
    timer: window.setTimeout(() => {
      openMenu()
      vibrate(18)
    }, LONG),
  }
}

function feelSpeed(x: number, y: number): void {
  const time = performance.now()
  const dt = Math.max(8, time - throwing.at) / 1000
  if (dt < 0.1) {
    throwing.x += ((x - box.x) / dt - throwing.x) * 0.5
    throwing.y += ((y - box.y) / dt - throwing.y) * 0.5
  }
  throwing.at = time
}

function move(event: PointerEvent): void {
  if (!press || isOther(event)) return
  const scale = inWindow() ? numberOr(devicePixelRatio, density()) : 1
  const [dx, dy] = [event.screenX - press.from.x, event.screenY - press.from.y]
  press.moved = Math.max(press.moved, Math.hypot(dx, dy))
  if (press.moved <= STILL) return
  clearTimeout(press.timer)
  dragging = true
  if (menuIsOpen()) closeMenu()
  const x = clamp(press.box.x + Math.round(dx * scale), 0, farRight())
  const y = clamp(press.box.y + Math.round(dy * scale), 0, surface.metrics.h - box.h)
  feelSpeed(x, y)
  Object.assign(box, { x, y })
  place()
}

function letGo(): void {
  dragging = false
  if (isIll()) {
    rest()
    return
  }
  // Who holds still before letting go doesn't throw
  if (performance.now() - throwing.at > 80) Object.assign(throwing, { x: 0, y: 0 })
  if (!isAsking()) say(tx(pick(FLIGHTS)), 1800)
  chirp()
  setMode(flies() ? 'fly' : 'idle', 1500)
}

function giggle(): void {
  const line = draw() < 0.35 ? pickLine() : tx(pick(TICKLES))
  // None: it has begun to talk to itself
  if (line) say(line, 1600)
}

function boop(petId: string): void {
  chirp()
  vibrate(10)
  poke()
  letRise(pick(['!', HEART, NOTE, STAR]))
  // While it waits for an answer, its question stays
  if (!isAsking()) giggle()
  giveBoop(petId)
  setMode('idle', 2000)
}

/** A busy page hears of a tap late; what counts is when the finger was there. */
function tap(petId: string, at: number): void {
  const again = at - lastTapAt < DOUBLE
  lastTapAt = at
  if (again) {
    say(tx(OPENING), 1200)
    surface.bridge.openApp()
  } else if (isIll()) rest()
  else boop(petId)
}

function up(event: PointerEvent): void {
  if (!press || isOther(event)) return
  const { at, moved, petId } = press
  const carried = dragging
  cancelTouch()
  if (!isReady()) return
  if (carried) letGo()
  else if (event.timeStamp - at < TAP && moved <= STILL && !menuIsOpen()) tap(petId, event.timeStamp)
}

/** A thrown pet flies on, more and more slowly, and bounces off the edges. */
export function flyOn(dt: number): void {
  if (dragging || Math.abs(throwing.x) + Math.abs(throwing.y) < 20) return
  box.x += throwing.x * dt
  box.y = clamp(box.y + throwing.y * dt, 0, groundY())
  if (box.x < 0 || box.x > farRight()) {
    box.x = clamp(box.x, 0, farRight())
    throwing.x *= -0.5
  }
  const slower = Math.exp(-4 * dt)
  throwing.x *= slower
  throwing.y *= slower
}

export function install(): void {
  const root = inWindow() ? document.body : $('#host')!
  const passive = { passive: true }
  root.addEventListener('pointerdown', down, passive)
  // A quick finger is ahead of what it carries
  addEventListener('pointermove', move, passive)
  addEventListener('pointerup', up, passive)
  addEventListener('pointercancel', cancelTouch, passive)
  addEventListener('blur', cancelTouch)
  measuresChanged.on(cancelTouch)
}
