/*
 * Runs the pet on its surface: a loop of pictures, with timers and page events around it. Each
 * picture adds to the pet's time, looks at its health, moves on to another mode if one is due, and
 * then poses and draws the pet. `doing` holds the mode, `box` the place, and `life` what one
 * picture hands to the next. BuddyEngine starts all this in a fixed order and returns a handle
 * whose getters read the current state.
 */
import { LANG, type Pair, pair, tx } from '../core/texts'
import { now } from '../core/time'
import { type DayPhase, SUN } from '../sky/sun'
import { SAVE_KEY } from '../state/save-port'
import { beginLife, chooseBehavior, poseOf } from './behaviour'
import {
  applySize,
  type BuddyOptions,
  box,
  groundY,
  inWindow,
  menuIsOpen,
  place,
  resizePage,
  screenTurned,
  settle,
  surface,
} from './box'
import { carryWords, rehang } from './bubble'
import { drawAnew, persistentBed, renderPet } from './drawing'
import { feed } from './feeding'
import { closeMenu, openMenu } from './food-menu'
import * as gestures from './gestures'
import { cancelTouch, flyOn, isCarried } from './gestures'
import { isIll, persistentHealth } from './health'
import { doing, HELD, type Mode, setMode } from './modes'
import { showPet } from './motion'
import { askQuestion, closeQA, isAsking } from './questions'
import { fitRain } from './rain'
import { BUDDY_MOTION } from './reduced-motion'
import { buddy, isReady, readSave } from './shared-save'
import { buddySleep } from './sleep'
import { illnessBubble, say, talk } from './speech'
import { isStill } from './swing'
import { frightened } from './thunder'
import { chirp, type Need, needySound } from './voice'

/** Milliseconds between two looks at what the game has stored, and at the pet's size. */
const READING = 4000
const MEASURING = 15_000

/** A sleeper needs 20 pictures a second, who only breathes 30; what moves is drawn in every one. */
const RESTING: Readonly<Partial<Record<Mode, number>>> = {
  sleep: 42,
  nap: 42,
  idle: 26,
  sit: 26,
  rain: 26,
  illness: 26,
}
/** How long it takes until somebody looks whether the phone lets the pet out again. */
const HELD_BACK = 250

/**
 * `t` is the sum of all dt in seconds; a `last` of 0 means there is no picture to measure from,
 * which makes the next dt 0.
 */
const life = { t: 0, last: 0, health: '' }

/** The pet falls ill or gets well while somebody looks. */
function feelHealth(ill: boolean, nauseaLevel: number): void {
  const pet = buddy()
  // LANG is part of it so that a change of language counts as well. The empty text at the start
  // makes the first picture count as a change.
  const signature = [pet?.id, LANG, ill, nauseaLevel, pet?.sleeping].join('|')
  if (signature !== life.health) {
    life.health = signature
    if (ill) {
      closeQA()
      if (!pet?.sleeping) setMode('illness', HELD)
    } else if (['illness', 'food-sick', 'food-nausea'].includes(doing.mode)) setMode('idle', 2000)
    illnessBubble()
    drawAnew()
  } else if (ill) illnessBubble()
}

/**
 * Modes that an ill pet may finish; when it is awake, any other gives way to illness even before
 * its time is over.
 */
const WHILE_ILL = ['illness', 'food-neutral', 'food-sick', 'food-nausea']

/** Goes on to the next thing when the last one is over. */
function goOn(ill: boolean): void {
  if (isCarried() || menuIsOpen() || isAsking()) return
  const over = now() > doing.until
  if (ill && !buddy()?.sleeping) {
    if (over || !WHILE_ILL.includes(doing.mode)) setMode('illness', HELD)
  } else if (buddySleep()) {
    if (doing.mode !== 'sleep') setMode('sleep', HELD)
  } else if (doing.mode === 'sleep') setMode('idle', 2000)
  else if (over) chooseBehavior()
}

function picture(dt: number): void {
  life.t += dt
  const health = persistentHealth()
  const ill = isIll()
  feelHealth(ill, health.nauseaLevel)
  goOn(ill)
  const carried = isCarried()
  // Without poseOf nothing here pulls a carried pet to the ground or lets it walk on.
  if (carried) {
    const turn = ill ? 0 : 5 * Math.sin(14 * life.t)
    showPet({ emotion: ill ? 'sick' : 'surprised', turn, lift: 0, t: life.t, dt, carried }, health)
    return
  }
  const { emotion, turn = 0, lift = 0 } = poseOf(life.t, dt)
  flyOn(dt)
  showPet({ emotion, turn, lift, t: life.t, dt, carried }, health)
  place()
  // The pull to the ground slows as the pet nears it, so the last 2 pixels count as standing.
  if (doing.mode === 'walk' || box.y < groundY() - 2) carryWords(now())
}

let waiting = 0

/** Asks for the next picture before anything in this one can fail. */
function loop(time: number): void {
  // This request is used up. comeBack starts a loop only when it finds 0 here, which keeps two
  // from running side by side.
  waiting = 0
  if (document.hidden) {
    life.last = 0
    return
  }
  if (!isReady()) {
    life.last = 0
    waiting = window.setTimeout(requestAnimationFrame, HELD_BACK, loop)
    return
  }
  const calm = isStill() && !isCarried() && now() > talk.until
  // At 60 pictures a second a timer of 42 ms ends between the second and the third, so the next
  // one comes after 50 ms: 20 a second.
  const pause = calm ? RESTING[doing.mode] : 0
  waiting = pause ? window.setTimeout(requestAnimationFrame, pause, loop) : requestAnimationFrame(loop)
  // After a gap of 2 seconds the pet moves on by 0.06, not by a leap; a sleeper's 0.05 stays below
  // the limit.
  const dt = life.last ? Math.min(0.06, (time - life.last) / 1000) : 0
  life.last = time
  picture(dt)
}

const GREETINGS: Readonly<Partial<Record<DayPhase, Pair>>> = {
  dawn: pair('Guten Morgen!', 'Good morning!'),
  morning: pair('Guten Morgen!', 'Good morning!'),
  golden: pair('Schöner Abend, oder?', 'Lovely evening, right?'),
  dusk: pair('Schöner Abend, oder?', 'Lovely evening, right?'),
  night: pair('Psst… Nachtwache!', 'Psst… night watch!'),
  deep: pair('Psst… Nachtwache!', 'Psst… night watch!'),
}
const HERE = pair('Da bin ich!', 'Here I am!')
const EGG = pair('Brüte fleißig…', 'Incubating…')

function greet(): void {
  readSave()
  const pet = buddy()
  // Illness goes first: an ill sleeper passes through here and keeps its mode.
  if (isIll()) {
    renderPet(pet?.sleeping ? 'sleeping' : 'sick')
    if (!pet?.sleeping) setMode('illness', HELD)
    illnessBubble()
    return
  }
  if (buddySleep()) {
    renderPet('sleeping')
    setMode('sleep', HELD)
    return
  }
  renderPet('happy')
  say(tx(pet ? (GREETINGS[SUN.upd(true).phase] ?? HERE) : EGG), 2600)
  chirp()
}

function leave(): void {
  cancelTouch()
  closeMenu()
}

function comeBack(): void {
  life.last = 0
  readSave()
  applySize()
  if (!waiting) waiting = requestAnimationFrame(loop)
}

function listen(): void {
  // The browser sends this event to other pages only, so what this page writes itself doesn't
  // arrive here.
  addEventListener('storage', event => {
    if (event.key === SAVE_KEY) readSave()
  })
  document.addEventListener('visibilitychange', () => (document.hidden ? leave() : comeBack()))
  addEventListener('pet-companion-visibility', () => {
    if (!isReady()) leave()
  })
  if (inWindow()) {
    // One turn can fire several of the events below; screenTurned compares with the measures it
    // stored last, so a repeat finds no change.
    const look = () => void (screenTurned() && applySize())
    addEventListener('resize', look)
    addEventListener('resize', rehang)
    addEventListener('orientationchange', look)
    screen.orientation?.addEventListener('change', look)
    return
  }
  // What the page keeps free below the pet stays free
  const bar = Math.max(0, innerHeight - surface.metrics.h)
  addEventListener('resize', () => {
    leave()
    // With 60 pixels kept free, a page 400 high leaves the pet 340.
    resizePage(innerWidth, innerHeight - bar)
    rehang()
    fitRain()
  })
}

declare global {
  interface Window {
    __ZIBBO_TEST_HOOKS__?: boolean
  }
}

/** Plays a sound by itself, for whoever listens to the pet on a phone. */
function audioProbe(kind: 'chirp' | Need): void {
  if (kind === 'chirp') chirp()
  else needySound(kind)
}

/** Lets the pet live on a surface of its own. There is one for each page, and it stays as long as the page. */
export function BuddyEngine(options: BuddyOptions) {
  BUDDY_MOTION.install()
  // Read before settle, which sizes the box by the pet's stage; settle in turn sets the surface
  // that listen and the loop need.
  readSave()
  settle(options)
  setInterval(readSave, READING)
  listen()
  gestures.install()
  setInterval(frightened, 4200)
  setInterval(applySize, MEASURING)
  beginLife()
  waiting = requestAnimationFrame(loop)
  setTimeout(greet, 600)
  const engine = {
    say,
    askQuestion,
    setMode,
    feed,
    openMenu,
    get st() {
      return doing
    },
    get pet() {
      return buddy()
    },
    get bedState() {
      return persistentBed()
    },
    get healthState() {
      return persistentHealth()
    },
    get pos() {
      return { X: box.x, Y: box.y }
    },
  }
  if (window.__ZIBBO_TEST_HOOKS__ === true)
    Object.defineProperty(engine, '__audioProbe', { value: audioProbe })
  return engine
}
