/*
 * Sends the active pet on a trip, shows its absence at home and celebrates its return. The trip
 * button leads to the map, the map to startExp, and both the recall button and the clock lead to
 * finishExp and celebrate. S.exp tells all of them whether a trip is running; the rules of leaving
 * and returning lie in setOff and endTrip. moment.petKey remembers what is drawn in the pet's
 * place and is cleared at both ends of a trip, so that the home screen draws anew.
 */
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { sfx } from '../audio/sound'
import { refuseAction } from '../care/home/actions'
import { dockInstead } from '../care/home/dock'
import { drawAbsence } from '../care/home/home'
import { refuseIll } from '../care/rules/illness'
import { expPetAway, expRemain } from '../care/rules/trip'
import { $, $$, esc, h } from '../core/dom'
import { own } from '../core/numbers'
import { event } from '../core/seams'
import { type Pair, t, tx } from '../core/texts'
import { fmtDur, now } from '../core/time'
import { sayAloud } from '../shell/aloud'
import { dlg } from '../shell/dialog'
import { homeDrawn, homeRefresh } from '../shell/home-refresh'
import { moment } from '../shell/moment'
import { confetti } from '../shell/particles'
import { fitPortrait } from '../shell/portrait-frame'
import { isQuiet } from '../shell/quiet'
import { bubbleSticky } from '../shell/speech-bubble'
import { eachSecond } from '../shell/start'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { scr } from '../shell/ui'
import { lockSign, unit } from '../shell/unit'
import { vib } from '../shell/vibration'
import { cancel as endScene } from '../sky/idle/scenes'
import { activePet, S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { atomic } from '../state/transactions'
import { questEvent } from './deeds'
import { diary } from './diary'
import {
  away,
  DESTS,
  type Destination,
  endTrip,
  type Homecoming,
  itemName,
  NEEDED_ENERGY,
  setOff,
} from './expeditions'
import './expedition-dialog.css'

const TEXTS = {
  title: { de: 'Abenteuer-Ausflug', en: 'Adventure trip' },
  recall: { de: 'Zurückrufen (halbe Beute)', en: 'Recall (half loot)' },
  okay: { de: 'Okay', en: 'Okay' },
} satisfies Record<string, Pair>

/**
 * The name is put in as given, so the caller escapes it first, as startExp does.
 */
const tired = (n: string) =>
  tx({
    de: `Dafür braucht ${n} mehr Energie (min. ${NEEDED_ENERGY}).`,
    en: `${n} needs more energy for that (min. ${NEEDED_ENERGY}).`,
  })
const locked = ({ condTxt }: Destination) =>
  tx({ de: `Noch gesperrt: ${condTxt.de}`, en: `Still locked: ${condTxt.en}` })
const back = (n: string) => tx({ de: `${n} ist zurück vom Ausflug!`, en: `${n} is back from the trip!` })
const loot = (l: string) => tx({ de: `Mitgebracht: ${l}`, en: `Brought home: ${l}` })
const underway = (n: string, d: string, time: string) =>
  tx({
    de: `${n} ist unterwegs: ${d} · Zurück in ${time}`,
    en: `${n} is out exploring: ${d} · Back in ${time}`,
  })

/** A trip has ended, and the pet is home again; wild friends may come along. */
export const tripEnded = event<(trip: Homecoming) => void>()

const painting = ({ art }: Destination) => `background-image:url('${PetArt.url(art)}')`

/** The islands on the map, the first one nearest to home. */
const ISLANDS: Record<string, [x: number, y: number]> = {
  forest: [0.27, 0.81],
  beach: [0.72, 0.665],
  mount: [0.28, 0.47],
  lava: [0.72, 0.34],
  space: [0.29, 0.175],
}

function island([id, place]: [string, Destination], pet: PetRecord): string {
  // A locked place is still a button that can be pressed; startExp then explains in a toast what
  // is missing.
  const open = place.cond(S, pet)
  // Every destination needs an entry in ISLANDS, or taking it apart here throws. The stylesheet
  // receives the fractions as --x and --y.
  const [x, y] = ISLANDS[id]
  // The coins are shown as a range: 5 and 12 read as 5-12.
  const facts = `${fmtDur(place.dur)} · ${place.coins.join('-')} ${unit('coin')}`
  const lock = open ? '' : `<small>${lockSign('icx')} ${tx(place.condTxt)}</small>`
  return `<button type="button" class="trip-place${open ? '' : ' locked'}" data-dest="${id}" style="--x:${x};--y:${y}"><span><b>${ic(id)}${tx(place.name)}</b><small>${facts}</small>${lock}</span></button>`
}

/** Where shall the pet go? */
function expDialog(): void {
  const pet = activePet()
  if (!pet) return
  // There is one S.exp for the whole game, so a second trip cannot start while any pet is away.
  if (S.exp) {
    toast(away('?'), 'paw')
    return
  }
  dlg({
    title: `${ic('backpack')} ${tx(TEXTS.title)}`,
    html: `<div class="trip-map">${Object.entries(DESTS)
      .map(entry => island(entry, pet))
      .join('')}</div>`,
    btns: [{ label: t('close'), cls: 'ghost', cb: () => {} }],
  })
  // The buttons exist only once dlg has built the map, so they are connected afterwards.
  for (const button of $$('#dlg [data-dest]')) {
    button.onclick = () => {
      sfx('pop')
      startExp(button.dataset.dest!)
    }
  }
}

/**
 * Returns true only if the trip has really begun; every refusal gives false.
 */
function startExp(dest: string): boolean {
  const pet = activePet()
  const place = own(DESTS, dest)
  if (!pet || !place || S.exp || refuseIll(pet)) return false
  const { id } = pet
  // Set inside the transaction and read after it, because atomic's result is only asked whether it
  // succeeded, not why it failed.
  let why: ReturnType<typeof setOff> = null
  const left = atomic(
    `expedition-start:${id}:${now()}`,
    state => {
      // The pet is looked up by id in the state that atomic hands over, so setOff works on that
      // state's own record. A null from setOff means that the pet may go.
      why = setOff(state, state.pets.find(other => other.id === id)!, dest)
      return why === null
    },
    { action: 'expedition-start', destination: dest },
  )
  // Only these two reasons get a toast here; any other failure ends at the next check without a
  // word.
  if (why === 'tired') toast(tired(esc(pet.name)), 'energy')
  if (why === 'locked') toast(locked(place), 'lock')
  if (!left.ok) return false
  // Its question leaves with it
  endScene()
  sayAloud(underway(pet.name, tx(place.name), fmtDur(place.dur)))
  sfx('whoosh')
  vib(15)
  $('#ovl')?.click()
  // An emptied key matches no drawing, so the refresh that follows puts the postcard in the pet's
  // place.
  moment.petKey = ''
  homeRefresh(true)
  return true
}

/** Brings the pet home; called early it brings half. */
function finishExp(recalled = expRemain() > 0): boolean {
  // Unless told otherwise, a trip counts as recalled while time remains. With nothing remaining
  // the default is false, so pressing the button after the end costs no loot.
  if (!S.exp) return false
  // The home screen is refreshed even if endTrip gives nothing; only the celebration is skipped
  // then.
  const found = endTrip(recalled)
  moment.petKey = ''
  homeRefresh(true)
  if (!found) return false
  celebrate(found)
  return true
}

function celebrate(home: Homecoming): void {
  // Found by the id in the trip and not through activePet, since another pet may be active by now.
  // If it is no longer there, diary, quest and dialog are all skipped.
  const pet = S.pets.find(({ id }) => id === home.petId)
  const place = DESTS[home.dest]
  if (!pet) return
  // The story goes in raw, because diaryTxt escapes it when it is read.
  diary('exp', { d: tx(place.name), story: home.story })
  questEvent('exp')
  sfx('fanfare')
  confetti(50)
  vib([20, 40, 20])
  topbar()
  // Position matters: the second item, if there is one, is shown with the rainbow sign.
  const [first, rainbow] = home.items
  // Absent finds are falsy and filtered out. The coins are already text, so they stay even at 0.
  const finds = [
    `${home.coins} ${unit('coin')}`,
    first && itemName(first),
    rainbow && `${itemName(rainbow)} ${ic('fxrainbow', 'icx')}`,
    home.star && `1 ${unit('star')}`,
  ].filter(Boolean)
  const { species, stage, form, gold, acc } = pet
  dlg({
    title: `${ic('backpack')} ${back(esc(pet.name))}`,
    html: `<div class="trip-view" style="${painting(place)}">${petSVG({ species, stage, form, gold, acc, emotion: 'excited', uid: 'trip' })}</div>
      <p class="dlg-text">${tx({ de: `„${esc(home.story)}“`, en: `“${esc(home.story)}”` })}</p><p><b>${loot(finds.join(' · '))}</b></p>`,
    btns: [{ label: tx(TEXTS.okay), cls: 'mint' }],
    // The portrait can only be fitted once the dialog's markup exists, hence in setup.
    setup: dialog => fitPortrait(dialog.querySelector<SVGSVGElement>('.trip-view > svg')!),
  })
  // Comes last, so listeners find the diary written and the dialog already requested.
  tripEnded(home)
}

/** In the pet's place stands a postcard of where it is. */
function drawPostcard(pet: PetRecord): boolean {
  const trip = S.exp
  // False or empty unless this very pet is away and its destination is known.
  const place = expPetAway(pet) && trip && own(DESTS, trip.dest)
  if (!place) {
    // Only a key left by a postcard is cleared; the key of a normally drawn pet stays, which
    // spares a needless redraw.
    if (moment.petKey.startsWith('away|')) moment.petKey = ''
    return false
  }
  const left = expRemain()
  // Changes once for every 30 seconds of remaining time: 95 seconds give 3, 89 seconds give 2.
  const key = `away|${trip.dest}|${Math.floor(left / 30_000)}`
  // Also draws when the key fits but the card is gone, for instance because something else has
  // filled the place.
  if (moment.petKey !== key || !$('#petwrap .trip-card')) {
    moment.petKey = key
    $('#petwrap')!.innerHTML =
      `<div class="trip-card" style="${painting(place)}">${ic(trip.dest)}${ic('backpack')}</div>`
  }
  // Runs at each call, even when the card is kept, so the remaining time in the bubble stays
  // current.
  if (scr === 'home') bubbleSticky(underway(pet.name, tx(place.name), fmtDur(left)))
  return true
}

function showButton(): void {
  const button = $('#expbtn')
  if (!button) return
  const label = tx(S.exp ? TEXTS.recall : TEXTS.title)
  // The title doubles as the memory of what was drawn last. It changes when a trip starts or ends,
  // and with the language.
  if (button.title === label) return
  button.innerHTML = ic('backpack')
  button.title = label
  button.setAttribute('aria-label', label)
}

/**
 * What cannot be done with a pet that is away; actions not named here pass.
 */
const GUARDED = ['feed', 'clean', 'sleep', 'wake', 'heal', 'cuddle'] as const

export function install(): void {
  drawAbsence.fill(drawPostcard)
  homeDrawn.on(showButton)
  refuseAction.fill(action => {
    const pet = activePet()
    if (!expPetAway(pet) || !(GUARDED as readonly string[]).includes(action)) return false
    // True means refused. A cuddle is refused without a toast, the others say where the pet is.
    if (action !== 'cuddle') toast(away(esc(pet!.name)), 'paw')
    return true
  })
  dockInstead.fill(() => {
    // With null, nothing is offered in place of the dock.
    if (!expPetAway(activePet())) return null
    const recall = h(
      'button',
      { type: 'button', id: 'recallbtn' },
      `${ic('bag')}<span>${tx(TEXTS.recall)}</span>`,
    )
    recall.onclick = () => {
      sfx('pop')
      finishExp()
    }
    return recall
  })
  // Its tale covers no game, and takes the place of nothing that is being read
  eachSecond.on(() => {
    // At the end of the time the trip waits until the screen is quiet and is tried again each
    // second, so the homecoming is delayed but not lost. The explicit false brings the full loot.
    if (S.exp && expRemain() === 0 && isQuiet()) finishExp(false)
  })
  // The button must already be on the page when install runs. One handler serves both purposes and
  // asks S.exp at each press.
  $('#expbtn')!.onclick = () => {
    sfx('pop')
    if (S.exp) finishExp()
    else expDialog()
  }
}
