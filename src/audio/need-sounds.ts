/*
 * Lets a pet in need be heard while the player looks on, and makes presses on certain controls
 * felt. A timer looks every 20 seconds, but at least three minutes pass between two reminders.
 */
import { petNight } from '../care/rules/daytime'
import { MIN, now } from '../core/time'
import { scr } from '../shell/ui'
import { vib } from '../shell/vibration'
import { activePet, S } from '../state/game-state'
import { isPlaying } from '../state/playing'
import { sfx } from './effects'
import { playNotes } from './voices'

const LOOK = 20_000
const APART = 3 * MIN
const HUNGRY = 18

/** What a finger feels when it presses it. */
const FELT = '.tile, .rowbtn, .tab, .qachip, .calday'

/**
 * Three overlapping growls start 0.14 seconds apart at 90, 98 and 106 hertz, and each sinks to 70.
 */
export const grumbleTummy = () =>
  playNotes(
    [0, 1, 2].map(i => ({
      at: 0.14 * i,
      type: 'sawtooth',
      f: 90 + 8 * i,
      f2: 70,
      a: 0.03,
      d: 0.16,
      v: 0.05,
    })),
    'pet',
  )

/**
 * Shared by both sounds, so a cough also holds back a grumble.
 */
let reminded = 0

/** An ill pet coughs and a hungry one's tummy grumbles, now and then, and never at night. */
export function remind(): void {
  const pet = activePet()
  if (!S?.onboarded || document.hidden || scr !== 'home' || !pet || pet.sleeping || petNight(pet)) return
  const hungry = pet.sat < HUNGRY
  if ((!pet.sick && !hungry) || now() - reminded < APART) return
  reminded = now()
  // Illness goes first: a pet both ill and hungry only coughs.
  if (pet.sick) sfx('cough')
  else grumbleTummy()
}

export function install(): void {
  setInterval(() => {
    if (isPlaying()) remind()
  }, LOOK)
  document.addEventListener(
    'pointerdown',
    ({ target }) => {
      // The press may land on a child of the control, so the search climbs through its ancestors.
      if (target instanceof Element && target.closest(FELT)) vib(6)
    },
    { passive: true },
  )
}
