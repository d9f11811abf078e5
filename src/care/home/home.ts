/*
 * Draws the home from the active pet: its need bars, its picture, the banner with its call and the
 * farewell countdown. install puts refresh into drawHome, and refresh then runs through the parts
 * in a fixed order, with a shorter way when there is no pet. Several parts remember what they last
 * drew, in barsFor, moment.petKey or an element's dataset, and skip equal content, so that
 * frequent calls cost little. The scene and an absent pet are left to the slots paintScene and
 * drawAbsence, and petDrawn tells others of new drawing.
 */
import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { SPECIES } from '../../art/species'
import { sfx } from '../../audio/sound'
import { $, h } from '../../core/dom'
import { event, slot } from '../../core/seams'
import { LANG, t } from '../../core/texts'
import { now, two } from '../../core/time'
import { placeToasts } from '../../shell/clearances'
import { drawHome, homeRefresh } from '../../shell/home-refresh'
import { nameMeter } from '../../shell/meter'
import { moment } from '../../shell/moment'
import { navDot, registerScreen } from '../../shell/screens'
import { bubbleUnstick } from '../../shell/speech-bubble'
import { isNight } from '../../sky/sun'
import { activePet } from '../../state/game-state'
import type { CareCall, PetRecord } from '../../state/records'
import { ENERGY } from '../rules/energy'
import { GRIM_TIME, grim, grimPet } from '../rules/farewell'
import { looksOf } from '../rules/looks'
import { petScale } from '../rules/needs'
import { expPetAway } from '../rules/trip'
import { type ActionName, act } from './actions'
import { drawDock } from './dock'
import { drawDroppings } from './droppings'
import { buildHome } from './elements'
import { emotionFor } from './emotion'
import { bindPetTouch } from './gestures'
import { careFitSoon, grimFit } from './head-zone'

/** Paints the place behind the pet, and what the sky does to it; the worlds fill it. */
export const paintScene = slot((_force: boolean) => {})

const NEEDS = [
  ['sat', 'food'],
  ['joy', 'joy'],
  ['ene', 'energy'],
  ['cle', 'clean'],
  ['hp', 'hp'],
] as const

/**
 * Energy has two limits of its own, and the critical one is asked first because such a value would
 * pass for a warning too. The other needs warn below 25 and are never critical: 24 warns, 25 does
 * not.
 */
function level(need: string, value: number): 'normal' | 'warning' | 'critical' {
  if (need !== 'ene') return value < 25 ? 'warning' : 'normal'
  if (value <= ENERGY.CRITICAL) return 'critical'
  return value <= ENERGY.WARN ? 'warning' : 'normal'
}

/**
 * Pet and language that the rows were built for; empty while there is no pet.
 */
let barsFor = ''

export function statBars(): void {
  const stats = $('#stats')
  const pet = activePet()
  if (!stats) return
  const wanted = pet ? `${pet.id}|${LANG}` : ''
  // The titles are texts, so a new language needs new rows just as a new pet does. Fresh rows
  // carry no data-value, and thus the loop below fills each of them.
  if (barsFor !== wanted) {
    barsFor = wanted
    const rows = pet ? NEEDS : []
    stats.replaceChildren(
      ...rows.map(([need, icon]) =>
        h(
          'div',
          { cls: 'stat', 'data-k': need, title: t(`st_${need}`) },
          `${ic(icon)}<span class="bar"><i></i></span>`,
        ),
      ),
    )
  }
  if (!pet) return
  for (const row of stats.children as HTMLCollectionOf<HTMLElement>) {
    const need = row.dataset.k as (typeof NEEDS)[number][0]
    // Rounded before it is judged and compared: 24.6 becomes 25 and does not warn, and a drift
    // from 39.6 to 40.2 writes nothing.
    const value = Math.round(pet[need])
    const state = level(need, value)
    if (row.dataset.value === `${value}`) continue
    row.dataset.value = `${value}`
    nameMeter(row, t(`st_${need}`), value)
    row.dataset.level = state
    row.classList.toggle('warn', state !== 'normal')
    row.classList.toggle('critical', state === 'critical')
    row.querySelector<HTMLElement>('i')!.style.transform = `scaleX(${value / 100})`
  }
}

/**
 * Holds what changes the picture. Cleanliness enters only as below 30 or not, so falling from 80
 * to 31 redraws nothing and falling to 29 does.
 */
const keyOf = (pet: PetRecord, emotion: string, weight: string) =>
  [
    pet.id,
    pet.species,
    pet.stage,
    emotion,
    pet.form,
    pet.gold ? 'G' : '',
    pet.acc.join(','),
    pet.cle < 30,
    pet.sleeping,
    weight,
  ].join('|')

function drawPet(pet: PetRecord, force: boolean): void {
  const emotion = emotionFor(pet)
  const looks = looksOf(pet)
  const key = keyOf(pet, emotion, looks.weightState)
  if (!force && key === moment.petKey) return
  // Must come before lastEm is overwritten. With an empty key nothing has been drawn yet, so the
  // first emotion is not stamped as a change.
  if (moment.petKey && moment.lastEm !== emotion) moment.emFlash = now()
  moment.lastEm = emotion
  moment.petKey = key
  $('#petwrap')!.innerHTML = petSVG({ ...looks, emotion, uid: 'hm' })
  document.documentElement.style.setProperty('--ps', petScale(pet).toFixed(3))
  // Comes last, because listeners need the new elements; those from before the innerHTML write are
  // no longer in the page.
  petDrawn()
}

/** Draws what stands in the place of a pet that is away; false when it is here. */
export const drawAbsence = slot((_pet: PetRecord) => false)

/** The pet was drawn anew: who moves it must look at it again. */
export const petDrawn = event()

export function homeEgg(): void {
  const wrap = $('#petwrap')!
  // Pet keys contain bars and this word does not, so the next pet is sure to be drawn. The child
  // check also clears the place if something else has filled it since.
  if (moment.petKey !== 'eggaway' || wrap.firstChild) {
    moment.petKey = 'eggaway'
    wrap.replaceChildren()
  }
  document.documentElement.style.setProperty('--ps', '1')
  bubbleUnstick()
}

/** Every write dresses all that stands inside anew. */
function setStyle(element: HTMLElement, name: string, value: string, otherwise = ''): void {
  // An unset property counts as `otherwise`: wanting --dim at 0 on an untouched stage writes
  // nothing.
  const now = element.style.getPropertyValue(name) || otherwise
  if (now !== value) element.style.setProperty(name, value)
}

function refresh(force: boolean): void {
  const pet = activePet()
  const stage = $('#stage')
  if (!stage) return
  // The sun looks for a place that they leave free
  for (const id of ['photobtn', 'expbtn']) $(`#${id}`)?.classList.toggle('hidden', !pet || expPetAway(pet))
  paintNestButton()
  statBars()
  // It also says how low these buttons hang
  if (force) placeToasts()
  paintScene(force)
  if (!pet) {
    homeEgg()
    setStyle($('#shadowette')!, '--shade', '0')
    drawDroppings()
    drawDock()
    careCall()
    return
  }
  // The slot draws the absence itself and answers true, and then the pet must not be drawn over
  // it.
  if (!drawAbsence(pet)) {
    bubbleUnstick()
    drawPet(pet, force)
  }
  setStyle($('#shadowette')!, '--shade', SPECIES[pet.species]?.parts.body === 'ghost' ? '0.4' : '1', '1')
  drawDroppings()
  drawDock()
  // Another pet may stand here now, with a call of its own or none
  if (force) careCall()
  const isAsleepHere = pet.sleeping && !expPetAway(pet)
  setStyle(stage, '--dim', isAsleepHere ? (isNight() ? '0.34' : '0.26') : '0', '0')
}

/** The sign of each call, and what a tap on it does. */
const CALLS: Record<CareCall, [icon: string, answer: ActionName]> = {
  sick: ['med', 'heal'],
  hungry: ['food', 'feed'],
  poop: ['broom', 'clean'],
  dirty: ['clean', 'clean'],
  bored: ['joy', 'games'],
  tired: ['moon', 'sleep'],
}

export function careCall(): void {
  const banner = $('#carecall')
  const pet = activePet()
  if (!banner) return
  // A sleeper's call is not shown in the banner. It goes to the dot in the navigation instead:
  // asleep and hungry means banner hidden, dot on.
  const call = pet && !pet.sleeping ? pet.call : null
  banner.classList.toggle('hidden', !call)
  navDot('home', Boolean(pet?.call) && !call)
  if (!pet || !call) return
  const [icon, answer] = CALLS[call]
  const words = t(`care_${call}`, { n: pet.name })
  banner.innerHTML = `<button type="button">${ic(icon)}<span>${words}</span></button>`
  // Writing innerHTML has made a new button, so its handler has to be set again each time.
  banner.querySelector('button')!.onclick = () => {
    sfx('pop')
    act(answer)
  }
  careFitSoon()
}

/**
 * Stays at zero once the time is over. With 125,000 ms left it takes 2 minutes and 5 seconds.
 */
function countdown(): string {
  const left = Math.max(0, GRIM_TIME - (now() - (grim?.since ?? 0)))
  return `${Math.floor(left / 60_000)}:${two(Math.floor((left / 1000) % 60))}`
}

export function grimTimer(): void {
  const pet = grimPet()
  const box = $('#grimbox')
  if (!pet || !box) return
  const time = countdown()
  const name = { n: pet.name }
  box.innerHTML = `<b class="full">☁️ ${t('grim_title', name)}</b><span class="full time">${time}</span><small class="full">${t('grim_help', name)}</small><span class="short">☁️ ${t('grim_short')} <b>${time}</b></span><small class="short help">${t('grim_help_short')}</small>`
  // Fitted after the text is written, as both the full and the short wording are new in the box.
  grimFit()
}

export function showGrim(): void {
  $('#grimbox')?.classList.toggle('hidden', !grim)
  if (grim) grimTimer()
}

function paintNestButton(): void {
  const slot = $('#ic-nest-slot')
  const button = $('#nestbtn')
  if (!slot || !button) return
  if (slot.dataset.icon !== 'hatching-nest') {
    slot.dataset.icon = 'hatching-nest'
    slot.innerHTML = ic('nest004')
    button.classList.remove('hidden')
  }
  // Compared with the text in the present language, so a change of language renews the label while
  // other calls leave it alone.
  if (button.title === t('nest_goto')) return
  button.title = t('nest_goto')
  button.setAttribute('aria-label', t('nest_goto'))
}

export function install(): void {
  buildHome()
  bindPetTouch()
  drawHome.fill(refresh)
  registerScreen('home', { open: () => homeRefresh(true) })
}
