/*
 * Turns touches on the pet into sound, pictures and reward. A stroke, tickle or boop enters
 * through a small wrapper that runs its feel function inside during(), and that function changes
 * the pet and plays the effects. Strokes also set the pause in `stroking`; the cuddle button reads
 * it before it strokes.
 */
import { ic } from '../../art/icons/interface'
import { SPECIES } from '../../art/species'
import { sfx } from '../../audio/sound'
import { $, plain } from '../../core/dom'
import { clamp } from '../../core/numbers'
import { draw, pick, rnd } from '../../core/random'
import { event } from '../../core/seams'
import { LANG, t } from '../../core/texts'
import { now } from '../../core/time'
import { sayAloud } from '../../shell/aloud'
import { floaty } from '../../shell/particles'
import { bubble, say, setTransient, squish, talk } from '../../shell/speech-bubble'
import { vib } from '../../shell/vibration'
import { weatherKind, wxMods } from '../../sky/weather'
import { count } from '../../state/counters'
import { worldOn } from '../../state/difficulty'
import { activePet, S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { during, markDirty } from '../../state/save'
import { refuseIll } from '../rules/illness'
import { addBond } from '../rules/purse'
import { TOUCH } from '../rules/touch'
import { poseHomePet } from './pose'

const STROKE_PAUSE = 320

/** Until when a stroke earns nothing; finger and cuddle button share it. */
export const stroking = { pauseUntil: 0 }

/** Weekly quests listen here. */
export const gestureDone = event<(gesture: 'petdist' | 'boop', amount: number) => void>()

const COMFORT = { de: 'Bei dir hab ich keine Angst…', en: 'With you I am not scared…' }
/**
 * Lives in this module and starts at 0, so the first boop in a storm after loading brings the
 * comforting words.
 */
let comfortedAt = 0

const sign = (name: string) => ic(name, 'fxic')

/** What the pet feels is stored as one touch. */
const touch = (kind: 'tickle' | 'stroke' | 'boop', feel: () => void) =>
  void during({ action: 'pet-touch', kind }, feel)

/** How the pet takes it, also for who can't see it. */
function respond(pet: PetRecord, text: 'petted' | 'tickle' | 'sleep_now'): void {
  const words = plain(t(text, { n: pet.name }))
  bubble(words)
  sayAloud(words)
}

/** One stroke that counts. */
export const stroke = (pet: PetRecord, speaks = draw() < 0.16) =>
  touch('stroke', () => feelStroke(pet, speaks))

/**
 * Sets the pause but does not test it, so a caller has to compare now() with pauseUntil first. At
 * joy 100 a stroke still adds bond and counts.
 */
function feelStroke(pet: PetRecord, speaks: boolean): void {
  stroking.pauseUntil = now() + STROKE_PAUSE
  poseHomePet('heal')
  sfx('purr')
  addBond(pet, TOUCH.strokeBond)
  pet.joy = clamp(pet.joy + TOUCH.strokeJoy, 0, 100)
  count(S, 'petDist')
  markDirty()
  gestureDone('petdist', 1)
  if (speaks) respond(pet, 'petted')
}

/** The dock's cuddle button strokes, too. */
export function strokeByButton(): void {
  const pet = activePet()
  // Illness is asked before sleep, so an ill pet that sleeps gets the illness answer and not
  // 'sleep_now'.
  if (!pet || refuseIll(pet)) return
  if (pet.sleeping) {
    respond(pet, 'sleep_now')
    return
  }
  if (now() < stroking.pauseUntil) return
  const box = $('#petwrap')?.getBoundingClientRect()
  stroke(pet, true)
  if (box) floaty(sign('heart'), box.left + box.width / 2, box.top + 20)
}

export const tickle = (pet: PetRecord, x: number, y: number) => touch('tickle', () => feelTickle(pet, x, y))

function feelTickle(pet: PetRecord, x: number, y: number): void {
  sfx('giggle')
  setTransient('laugh', 1800)
  respond(pet, 'tickle')
  for (let i = 0; i < 5; i++) {
    // The five icons appear after 0, 120, 240, 360 and 480 ms, when the touch itself is already
    // over; they may therefore draw pictures but change no pet.
    setTimeout(() => {
      const icon = pick(['joy', 'fxsparkle', 'fxheartbang'])
      floaty(sign(icon), x + rnd(-30, 30), y + rnd(-20, 10))
    }, i * 120)
  }
  addBond(pet, TOUCH.tickleBond)
  vib([15, 30, 15])
}

export const boop = (pet: PetRecord, x: number, y: number) => touch('boop', () => feelBoop(pet, x, y))

function feelBoop(pet: PetRecord, x: number, y: number): void {
  const amp = SPECIES[pet.species]?.anim.reactAmp ?? 1
  sfx('squeak')
  vib(12)
  count(S, 'boops')
  markDirty()
  gestureDone('boop', 1)
  squish(amp)
  floaty(pick(['!', sign('fxnote'), sign('fxheartbang'), sign('star')]), x + rnd(-8, 8), y - 14)
  // In a storm comfortBond takes the place of the boop's bond, and the weather factor is left out.
  const comforting = worldOn() && weatherKind() === 'storm'
  addBond(pet, comforting ? TOUCH.comfortBond : TOUCH.boopBond * wxMods().bond)
  // Within a minute of the last comfort the bond stays the higher storm case, but the words fall
  // through to chance: 30 % talk, 17.5 % (0.7 × 0.25) a bubble, otherwise none.
  if (comforting && now() - comfortedAt > 60_000) {
    comfortedAt = now()
    say(COMFORT[LANG], 'happy', 3200)
    floaty(sign('heart'), x, y - 26)
  } else if (draw() < 0.3) talk('happy')
  else if (draw() < 0.25) bubble(t('boop'))
  // A species with amp 2 gets excited in 70 % of boops; from about 2.86 on it is certain.
  if (draw() < Math.min(1, 0.35 * amp)) setTransient('excited', 1200)
}
