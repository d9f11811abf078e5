import { inTheDepths } from '../audio/surroundings'
import { $, esc } from '../core/dom'
import { event } from '../core/seams'
import { LANG, type Pair, tx } from '../core/texts'
import { GAMES } from '../games/catalogue'
import { closeGame, gameClosed, gameOpened, openGame, startRun } from '../games/games'
import { loop, resumeRun } from '../games/lifecycle'
import { endRun } from '../games/result'
import { cur, type GameRun } from '../games/run'
import { sayAloud } from '../shell/aloud'
import { dialogIsOpen } from '../shell/dialog'
import { homeDrawn, homeRefresh } from '../shell/home-refresh'
import { moment } from '../shell/moment'
import { screenLeft, screenShown } from '../shell/screens'
import { bubbleSticky, bubbleUnstick, keepsToItsWords } from '../shell/speech-bubble'
import { toast } from '../shell/toasts'
import { scr } from '../shell/ui'
import { Zibbo003 } from '../state/contract'
import { activePet, S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { markDirty, save } from '../state/save'
import { tell as lifeEvent } from './rules/events'
import { isIll, mustRest, refuseIll, symptom } from './rules/illness'
import { fellIllOn } from './rules/trip'

declare module '../games/run' {
  interface GameRun {
    /** The pets that play: one, or a team. */
    _healthPetId006?: string
    _healthPetIds006?: string[]
    /** It ended because a pet fell ill. */
    _healthAborted006?: boolean
  }
}

declare module '../state/contract' {
  interface Contract {
    Health006: typeof Health006
  }
}

/** So often is looked after the pets, in milliseconds. */
const CHECK = 250

const petBound = (id: string) => Object.hasOwn(GAMES, id) && GAMES[id as keyof typeof GAMES].petBound
const petOf = (id?: string) => S.pets.find(pet => pet?.id === id)

const homeIsSeen = () =>
  scr === 'home' && !document.hidden && !cur && !inTheDepths() && !dialogIsOpen() && Boolean($('#bubble'))

/** Over its head an ill pet that is awake says what it needs, and nothing else; true while it does. */
function showSymptom(): boolean {
  const pet = activePet()
  if (!pet || !isIll(pet) || pet.sleeping || !homeIsSeen()) {
    hideSymptom()
    return false
  }
  $('#bubble')!.dataset.health006 = pet.id
  bubbleSticky(symptom(pet))
  return true
}

function hideSymptom(): void {
  const words = $('#bubble')
  if (!words?.dataset.health006) return
  delete words.dataset.health006
  bubbleUnstick()
}

/** Says why nothing comes of it. */
function tellIllness(pet: PetRecord | null): void {
  if (showSymptom()) sayAloud(symptom(pet))
  else toast(esc(pet?.name ? `${pet.name}: ${symptom(pet)}` : symptom(pet)), 'med')
}

/** The pet that plays; of a team the one that is ill. */
function participant(run: GameRun): PetRecord | null {
  const team = run._healthPetIds006?.map(petOf).find(isIll)
  if (team) return team
  return run._healthPetId006 ? (petOf(run._healthPetId006) ?? null) : activePet()
}

/** A round ends because a pet fell ill; a partner on another phone must hear of it before the game closes. */
export const abortedByIllness = event<(run: GameRun) => void>()

const isDone = (run: GameRun) => run.state === 'over' || Boolean(run._settled003)

export const PARTNER_RESTS = {
  de: 'Das andere Tier braucht Medizin und Ruhe. Die Partie wurde ohne Ergebnis beendet.',
  en: 'The other pet needs medicine and rest. The match has ended without a result.',
} satisfies Pair

/** Ends the open game without a result. A partner's phone says why itself. */
export function abortGame(run: GameRun | null, byPeer = false): boolean {
  if (!run || run !== cur || isDone(run) || run._healthAborted006) return false
  run._healthAborted006 = true
  const pet = participant(run)
  if (!byPeer) abortedByIllness(run)
  closeGame()
  if (byPeer) toast(tx(PARTNER_RESTS), 'med')
  else tellIllness(pet)
  return true
}

/** Whether a run may go on; it ends here when its pet has fallen ill. */
function guard(run: GameRun | null): boolean {
  if (!run || isDone(run) || !petBound(run.id)) return true
  run._healthPetId006 ??= activePet()?.id
  if (!isIll(participant(run))) return true
  abortGame(run)
  return false
}

/** Whoever falls ill on a trip is home again at once. */
function endTrip(): void {
  const trip = S.exp
  const pet = petOf(trip?.petId)
  if (!trip || !pet || !fellIllOn(trip, pet)) return
  S.exp = null
  markDirty()
  save()
}

let signature = ''
let checking = false

function check(): void {
  if (checking || !S?.onboarded) return
  checking = true
  try {
    guard(cur)
    endTrip()
    const pet = activePet()
    const ill = isIll(pet)
    const now = [pet?.id, ill && symptom(pet), pet?.sleeping, LANG, scr, Boolean(cur)].join('|')
    if (now !== signature) {
      signature = now
      if (ill) {
        Object.assign(moment, { transient: null, transientUntil: 0, squishT: 0 })
        mustRest(pet!)
      }
      if (scr === 'home') homeRefresh()
    }
    showSymptom()
    const wrap = $('#petwrap')
    if (ill && wrap) wrap.dataset.health006 = 'sick'
    else delete wrap?.dataset.health006
  } finally {
    checking = false
  }
}

const Health006 = { isIll, symptom, petBound, sync: check, guard, participant, abortGame }

/** What a finger or a key does in a game whose pet just fell ill counts no more. */
function watchInput(event: Event): void {
  if (!cur || !(event.target as Element).closest?.('#game') || guard(cur)) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

export function install(): void {
  Object.assign(Zibbo003, { Health006 })
  keepsToItsWords.fill(showSymptom)
  refuseIll.fill(pet => {
    if (!isIll(pet)) return false
    tellIllness(pet)
    return true
  })
  screenLeft.on(hideSymptom)
  screenShown.on(check)
  homeDrawn.on(check)
  gameClosed.on(check)
  gameOpened.on(run => {
    if (petBound(run.id)) run._healthPetId006 = activePet()?.id
    check()
  })
  lifeEvent.on(({ what }) => what === 'sick' && check())
}

/** Nobody decides before it: its layers lie outermost. */
export function late(): void {
  openGame.layer(inner => id => (petBound(id) && refuseIll(activePet()) ? false : inner(id)))
  startRun.layer(inner => () => guard(cur) && inner())
  resumeRun.layer(inner => () => guard(cur) && inner())
  endRun.layer(inner => win => guard(cur) && inner(win))
  loop.layer(inner => () => void (guard(cur) && inner()))
  for (const type of ['pointerdown', 'pointermove', 'pointerup', 'click', 'keydown']) {
    document.addEventListener(type, watchInput, true)
  }
  document.addEventListener('visibilitychange', check)
  setInterval(() => document.hidden || check(), CHECK)
  check()
}
