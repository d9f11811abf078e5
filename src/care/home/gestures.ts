import { ic } from '../../art/icons/interface'
import { SPECIES } from '../../art/species'
import { sfx } from '../../audio/sound'
import { $, h } from '../../core/dom'
import { draw, rnd } from '../../core/random'
import { LANG, t } from '../../core/texts'
import { now } from '../../core/time'
import { confirmDlg } from '../../shell/dialog'
import { sideways } from '../../shell/layout'
import { moment } from '../../shell/moment'
import { floaty } from '../../shell/particles'
import { squish } from '../../shell/speech-bubble'
import { activePet, S } from '../../state/game-state'
import { wakePet } from '../rules/energy'
import { isIll } from '../rules/illness'
import { TOUCH } from '../rules/touch'
import { expPetAway } from '../rules/trip'
import { closeDock, openDock } from './dock'
import { boop, stroke, stroking, tickle } from './strokes'

const TAP_TIME = 280
const TAP_MOVE = 24
const LONG_PRESS = 1500
const STILL = 28
const STROKE_LENGTH = 60
const SECOND_CLICK = 220

const HOLD_TEXT = { de: 'Weiter halten …', en: 'Keep holding …' }

interface Press {
  at: number
  x: number
  y: number
  lastX: number
  lastY: number
  /** Moved since the last stroke that counted, and since the press. */
  moved: number
  total: number
  sideways: boolean
  pointer: number
}

/** The one finger on the pet; it outlives every new drawing of the pet. */
let press: Press | null = null
let tickleTimer = 0
let panelTimer = 0

export function clearHoldFeedback(): void {
  $('#hold-feedback')?.remove()
}

export function holdFeedback(x: number, y: number): void {
  clearHoldFeedback()
  const style = `left:${Math.round(x)}px;top:${Math.round(y - 34)}px`
  document.body.append(h('div', { id: 'hold-feedback', style }, `<i></i><span>${HOLD_TEXT[LANG]}</span>`))
}

function stopTimers(): void {
  clearTimeout(tickleTimer)
  clearTimeout(panelTimer)
  clearHoldFeedback()
}

let removeGuard = () => {}

/** A touch sends a click after its release; it must not hit what has appeared under the finger meanwhile. */
export function swallowNextClick(): boolean {
  removeGuard()
  const swallow = (event: Event) => {
    if (!event.isTrusted) return
    event.preventDefault()
    event.stopImmediatePropagation()
    removeGuard()
  }
  const timer = setTimeout(() => removeGuard(), SECOND_CLICK)
  removeGuard = () => {
    clearTimeout(timer)
    document.removeEventListener('click', swallow, true)
    removeGuard = () => {}
  }
  document.addEventListener('click', swallow, true)
  return true
}

function capture({ currentTarget, pointerId }: PointerEvent, on: boolean): void {
  const touched = currentTarget as HTMLElement
  try {
    if (on) touched.setPointerCapture(pointerId)
    else touched.releasePointerCapture(pointerId)
  } catch {
    // Without capture the gesture just ends where the finger leaves the pet.
  }
}

/** Whatever comes of a touch, it is felt: the ears twitch, and upright, where holding does nothing more, it gives way. */
function feelTouch(): void {
  const pet = activePet()
  Object.assign(moment, { earK: now(), earTurn: 20 })
  if (pet && !sideways() && !pet.sleeping && !isIll(pet)) squish(SPECIES[pet.species]?.anim.reactAmp ?? 1)
}

function onDown(event: PointerEvent): void {
  stopTimers()
  // The signs on its postcard can be touched as well
  if (expPetAway(activePet())) return
  const { clientX: x, clientY: y } = event
  press = {
    at: event.timeStamp,
    x,
    y,
    lastX: x,
    lastY: y,
    moved: 0,
    total: 0,
    sideways: sideways(),
    pointer: event.pointerId,
  }
  moment.lastTouch = { x, y, t: now() }
  feelTouch()
  capture(event, true)
  if (!press.sideways) return
  panelTimer = window.setTimeout(() => {
    clearHoldFeedback()
    if (press && sideways()) openDock()
  }, LONG_PRESS)
  // An ill pet wants medicine, not play; its bed is touched as any other
  if (isIll(activePet()) && !activePet()?.sleeping) return
  const factor = SPECIES[activePet()?.species ?? '']?.anim.tickleThresh ?? 1
  tickleTimer = window.setTimeout(() => {
    const pet = activePet()
    if (!press || !sideways() || !pet) return
    if (!pet.sleeping) tickle(pet, press.x, press.y)
    holdFeedback(press.x, press.y)
  }, TOUCH.tickleBaseMs * factor)
}

function onMove(event: PointerEvent): void {
  if (!press || event.pointerId !== press.pointer) return
  const { clientX: x, clientY: y } = event
  const step = Math.hypot(x - press.lastX, y - press.lastY)
  press.moved += step
  press.total += step
  press.lastX = x
  press.lastY = y
  moment.lastTouch = { x, y, t: now() }
  if (press.total > STILL) stopTimers()
  const pet = activePet()
  if (!pet || pet.sleeping || isIll(pet) || press.moved <= 0 || now() < stroking.pauseUntil) return
  if (step > 2 && draw() < 0.25) floaty(ic('heart', 'fxic'), x + rnd(-14, 14), y - 10)
  if (press.moved <= STROKE_LENGTH) return
  press.moved = 0
  stroke(pet)
}

function askToWake(x: number, y: number): void {
  sfx('snore')
  floaty(ic('fxzzz', 'fxic'), x, y - 8)
  setTimeout(() => {
    const pet = activePet()
    if (!pet?.sleeping) return
    const { id } = pet
    confirmDlg(t('wake_confirm_title'), t('wake_confirm_body', { n: pet.name }), () =>
      wakePet(S.pets.find(other => other.id === id) ?? null, false),
    )
  }, 40)
}

function onTap({ x, y, sideways: wide }: Press): void {
  const pet = activePet()
  if (!pet) return
  if (!wide) openDock()
  else if (pet.sleeping) askToWake(x, y)
  else if (!isIll(pet)) boop(pet, x, y)
}

function onUp(event: PointerEvent): void {
  if (!press || event.pointerId !== press.pointer) return
  stopTimers()
  const done = press
  press = null
  capture(event, false)
  if (event.type === 'pointercancel') return
  swallowNextClick()
  if (done.total >= TAP_MOVE) return
  if (event.timeStamp - done.at < TAP_TIME) onTap(done)
  else feelTouch()
}

/** What is touched as the pet is: itself, or the bed it sleeps in. The element must stay when the pet is drawn anew. */
export function bindPetTouch(touched = $('#petwrap')): void {
  if (!touched || touched.onpointerdown) return
  touched.onpointerdown = onDown
  touched.onpointermove = onMove
  touched.onpointerup = onUp
  touched.onpointercancel = onUp
}

/** Ends every pending gesture, when the page turns. */
export function cancelPetGestures(): boolean {
  stopTimers()
  press = null
  closeDock()
  return true
}
