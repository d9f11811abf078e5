import { homeMusic, stopMusic } from '../audio/sound'
import { offlineSim } from '../care/rules/catch-up'
import { petActivityRunning } from '../care/rules/energy'
import { PetIndex } from '../care/rules/pet-index'
import { simTick } from '../care/rules/simulation'
import { event, quietly, slot } from '../core/seams'
import { LANG, setLanguage } from '../core/texts'
import { MIN, now } from '../core/time'
import { activePet, type GameState, S } from '../state/game-state'
import { defaultState, load } from '../state/load'
import { isPlaying } from '../state/playing'
import { profileStore } from '../state/profiles'
import {
  adoptFresh,
  dirty,
  goOnFrom,
  inStep,
  leaveToOtherProfile,
  save,
  wiping,
  withOwnDeeds,
} from '../state/save'
import { newest, saveStore } from '../state/save-port'
import { cover, uncover } from './cover'
import { homeRefresh } from './home-refresh'
import { moment } from './moment'
import { buildBars, show } from './screens'
import { bubble } from './speech-bubble'
import { signUnsaved, topbar } from './top-bar'
import { scr } from './ui'

/** What else happens every second while the game is on the page and visible. */
export const eachSecond = event()

/** The player is back; they were last here at that time. */
export const cameBack = event<(lastSeen: number) => void>()

/** One picture of the living home screen; answers for how many milliseconds nothing moves after it. */
export const eachFrame = slot((_time: number) => 0)

/** Opens the daily offer when one is due; the economy fills it. */
export const offerDaily = slot(() => {})

/** Play may begin now, unless the phone's play mode says when. */
export const whenReady = slot((play: () => void) => play())

/** The first steps of a new profile; onboarding fills it. */
export const startBoarding = slot(() => {})

const LONG_AWAY = 10 * MIN

let deferred = true
let started = false
let frame = 0
let pause = 0

/** In milliseconds: how long a page without a living pet waits before it looks again. */
const NOBODY_THERE = 100

/** Sets the state, and finds out whether a profile was just entered. */
export function boot(): void {
  const stored = load()
  inStep(stored ?? defaultState())
  setLanguage(S.lang)
  // A profile is entered last: one that couldn't be read just now is chosen again, and never begins anew
  deferred = !stored || !saveStore.readRecord().ok || profileStore.deferBoot()
  if (deferred) cover('start')
  else uncover('start')
}

/** Everything is in place: play, or leave the page to the title screen. */
export function begin(): void {
  if (!deferred) whenReady(fullStart)
}

function fullStart(): void {
  if (started) return
  started = true
  if (S.onboarded) welcomeBack()
  else {
    buildBars()
    startBoarding()
  }
  setInterval(() => quietly(liveOn), 1000)
  setInterval(screenTick, 1000)
  document.addEventListener('visibilitychange', onVisibility)
  addEventListener('beforeunload', saveBeforeLeaving)
  // In the window that comes next somebody may enter a profile, and this one could store nothing more
  addEventListener('blur', () => dirty && isPlaying() && saveBeforeLeaving())
  nextFrame()
}

function welcomeBack(): void {
  const away = catchUp()
  document.querySelector('#topbar')?.classList.remove('hidden')
  document.querySelector('#nav')?.classList.remove('hidden')
  buildBars()
  show('home')
  if (away && away.gap > LONG_AWAY && activePet()) {
    setTimeout(() => bubble(LANG === 'en' ? 'You are back!' : 'Du bist wieder da!'), 700)
  }
  setTimeout(offerDaily, 1200)
  save()
}

function catchUp(): ReturnType<typeof offlineSim> {
  const away = offlineSim()
  S.lastSeen = now()
  PetIndex.sync()
  return away
}

/** One second of life. After a standstill, as under a closed laptop lid, the time in between is caught up with. */
function liveOn(): void {
  if (isLeft() || document.hidden) return
  if (S.onboarded && now() - S.lastSeen >= MIN) adoptFresh()
  else {
    simTick()
    S.lastSeen = now()
  }
}

/** Behind the profile picker nobody lives on: what is entered next begins with a fresh page. */
const isLeft = () => !isPlaying()

function screenTick(): void {
  if (!S?.onboarded || document.hidden || isLeft()) return
  signUnsaved(dirty && saveStore.lastError !== '')
  // Below a game or in the depths nobody sees it
  if (scr === 'home' && !petActivityRunning()) quietly(() => homeRefresh())
  eachSecond()
}

function nextFrame(): void {
  if (frame || document.hidden) return
  frame = requestAnimationFrame(live)
}

/** Something shall be seen at once: the next picture doesn't wait for its time. */
export function drawSoon(): void {
  if (!pause) return
  clearTimeout(pause)
  pause = 0
  nextFrame()
}

/** Even a picture in which nothing moves costs the phone something, so none is asked for before it is due. */
function live(time: number): void {
  frame = pause = 0
  if (document.hidden) return
  let still = NOBODY_THERE
  if (S?.onboarded && !isLeft())
    quietly(() => {
      still = eachFrame(time)
    })
  if (still) pause = window.setTimeout(() => live(performance.now()), still)
  else nextFrame()
}

/** When another page was quicker, the first try only takes its state over. */
function saveBeforeLeaving(): void {
  if (save() === undefined && dirty) save()
}

function onVisibility(): void {
  if (!S) return
  if (document.hidden) {
    cancelAnimationFrame(frame)
    clearTimeout(pause)
    frame = 0
    saveBeforeLeaving()
    stopMusic()
  } else {
    adoptFresh()
    clearTimeout(pause)
    nextFrame()
  }
}

/** Goes on from a newer stored state. */
export function takeOver(stored: GameState): void {
  goOnFrom(withOwnDeeds(stored, newest))
  setLanguage(S.lang)
}

/** After an absence: takes over what a companion has written meanwhile, then catches up. */
function readAgain(): void {
  // During the first steps nobody has lived on meanwhile, or come to visit
  if (!S?.onboarded || wiping || !isPlaying() || !saveStore.ready()) return
  const { lastSeen } = S
  const claimed = S.daily?.claimed
  const stored = load()
  if (stored && !saveStore.sameProfile(stored, S)) {
    leaveToOtherProfile()
    return
  }
  if (stored?.onboarded && (stored.extSeq ?? 0) > (S.extSeq ?? 0)) takeOver(stored)
  if (claimed && !(S.daily.claimed >= claimed)) S.daily.claimed = claimed
  catchUp()
  moment.petKey = ''
  homeRefresh(true)
  topbar()
  setTimeout(offerDaily, 800)
  homeMusic()
  cameBack(lastSeen)
}

export function install(): void {
  adoptFresh.fill(readAgain)
}
