/*
 * Draws the family screen as one string of markup from the saved state, then wires its buttons by
 * their data attributes to switching, renaming, rehoming and buying a place. Each second the tick
 * compares the state with what was last drawn: if they agree, it only moves the bars and the
 * countdown, else it draws anew once no dialog is open. Pets are addressed by their index on the
 * page, but a dialog keeps the pet's id and looks it up again when the answer comes.
 */
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { SPECIES } from '../art/species'
import { sfx } from '../audio/sound'
import { $, $$, esc } from '../core/dom'
import { event } from '../core/seams'
import { LANG, t, tx } from '../core/texts'
import { fmtDur } from '../core/time'
import { confirmDlg, dialogIsOpen, dlg } from '../shell/dialog'
import { keepFocus } from '../shell/keep-focus'
import { nameMeter } from '../shell/meter'
import { dialogPet } from '../shell/pet-picture'
import { dialogPicture } from '../shell/postcard'
import { registerScreen } from '../shell/screens'
import { eachSecond } from '../shell/start'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { scr } from '../shell/ui'
import { lockSign } from '../shell/unit'
import { petCapacity, switchRemaining } from '../state/contract'
import { S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { markDirty } from '../state/save'
import { migrationState } from '../state/schema'
import { atomic } from '../state/transactions'
import { typedName } from './pet-name'
import { activatePet } from './roles'
import { petSellValue, sellPet } from './rules/farewell'
import { PET_NAME_LENGTH } from './rules/pet'
import { expPetAway } from './rules/trip'
import './family.css'

/** The coins that open the third and the fourth place. */
export const PLACES = {
  2: { price: 15_000, field: 'platz2' },
  3: { price: 60_000, field: 'platz3' },
} as const
/**
 * The keys count from zero, so 2 is the third place. The fifth has no entry, which is why its card
 * carries no price.
 */
export type Place = keyof typeof PLACES

/**
 * Each pair is a field of the pet and the icon for it. The field also goes into the id of its bar
 * and into the text key that starts with st_.
 */
const NEEDS = [
  ['sat', 'food'],
  ['joy', 'joy'],
  ['ene', 'energy'],
  ['cle', 'clean'],
] as const
const GOLDEN = { de: 'Goldenes Tier', en: 'Golden pet' }
const RENAME = { de: 'Umbenennen', en: 'Rename' }

/**
 * The four needs are not part of this, so a falling bar causes no new drawing; drawBars moves it
 * instead.
 */
function looksOfAll(): string {
  const pets = S.pets.map(pet =>
    [pet.id, pet.stage, pet.sick, pet.sleeping, pet.role, pet.acc.join('+'), pet.bondLvl, pet.name].join(':'),
  )
  return [pets.join(';'), S.activeIdx, LANG].join('|')
}

/** All that the screen shows of the pets; while a switch is locked it changes every second. */
const familySignature = () => `${looksOfAll()}|${Math.ceil(switchRemaining() / 1000)}`

/** What the screen is drawn anew for; a running countdown isn't, it would swallow taps. */
const drawnFrom = () => `${looksOfAll()}|${switchRemaining() > 0}`

/**
 * What drawnFrom gave at the last drawing; familyTick measures the present state against it.
 */
let drawn = ''

/**
 * Here and below, locked is the time left in milliseconds, and 0 means that pets may change
 * places.
 */
const switchLabel = (locked: number) => (locked ? fmtDur(locked) : t('fam_switch'))
const switchNote = (locked: number) =>
  locked ? t('pet_switch_in', { t: fmtDur(locked) }) : t('pet_switch_ready')

/**
 * The button to sell needs at least two pets, so the last one can't be given away. A pet on a trip
 * gets a sign instead; rehome checks both again.
 */
function rightSide(pet: PetRecord, i: number, locked: number): string {
  const active = i === S.activeIdx
  const label = switchLabel(locked)
  const lead = active
    ? `<span class="pill mint">${t('fam_active')}</span>`
    : `<button type="button" class="btn mint" data-switch="${i}" aria-label="${label}: ${esc(pet.name)}"${locked ? ' disabled' : ''}>${label}</button>`
  if (S.pets.length < 2) return lead
  return `${lead}${
    expPetAway(pet)
      ? `<span class="pill" data-sell-blocked>${t('sellpet_away')}</span>`
      : `<button type="button" class="btn ghost" data-sell="${i}" aria-label="${t('sellpet_btn')}: ${esc(pet.name)}">${t('sellpet_btn')}</button>`
  }`
}

/**
 * The bars come out without a value. Only drawBars gives them one, and it finds them by the id
 * made of index and need, so both must build that id alike.
 */
function petCard(pet: PetRecord, i: number, locked: number): string {
  const { species, stage, form, gold, acc } = pet
  // Sleep comes before illness: a sick pet that sleeps is shown sleeping.
  const emotion = pet.sleeping ? 'sleeping' : pet.sick ? 'sick' : 'happy'
  const active = i === S.activeIdx
  const bars = NEEDS.map(
    ([need, icon]) =>
      `${ic(icon)}<span class="bar"><i id="fbar-${i}-${need}" data-need="${need}"></i></span>`,
  ).join('')
  return `<article class="card pet-card${active ? ' on' : ''}" data-pet-card="${i}">
    <div class="portrait">${petSVG({ species, stage, form, gold, acc, emotion, uid: `fam${i}` })}</div>
    <div class="facts"><h3>${esc(pet.name)} <button type="button" class="rename" data-rename="${i}" aria-label="${tx(RENAME)}: ${esc(pet.name)}">${tx(RENAME)}</button></h3>
      <span class="pill ${active ? 'mint' : 'lilac'}">${t(active ? 'pet_role_active' : 'pet_role_parked')}</span>${gold ? ` <span class="pill gold">${ic('star', 'icx')} ${tx(GOLDEN)}</span>` : ''}
      <small>${tx(SPECIES[species]?.kind)} · ${t(`stage_${stage}`)} · Lv ${pet.bondLvl}</small>
      <div class="bars">${bars}</div></div>
    <div class="choices">${rightSide(pet, i, locked)}</div></article>`
}

function placeCard(): string {
  // Only the first place still missing is offered, so they open in order. With platz2 but not
  // platz3 this gives 3; with all of them it gives null and no card.
  const next = !S.platz2 ? 2 : !S.platz3 ? 3 : S.platz4 ? null : 4
  if (!next) return ''
  const inside = `${lockSign()}<span><b>${t(`fam_locked${next}`)}</b>`
  // The fifth place is a plain box without data-platzkauf, so a tap on it does nothing.
  if (next === 4) return `<div class="card row place-card">${inside}</span></div>`
  const price = t('fam_locked_price', { c: PLACES[next].price })
  return `<button type="button" class="card row place-card" data-platzkauf="${next}">${inside}<small>${price}</small></span></button>`
}

function freePlaces(): string {
  const capacity = petCapacity(S)
  // More pets than places count as none free: four pets in three places give 0, not -1.
  const free = Math.max(0, capacity - S.pets.length)
  const text =
    free === 0 ? t('pet_slots_full') : free === 1 ? t('pet_slots_one') : t('pet_slots_free', { n: free })
  return capacity < 5 ? `${text} · ${t('pet_slots_more')}` : text
}

/** The family is drawn; further cards come below the pets: visits, codes, matches. */
export const familyDrawn = event<(page: HTMLElement) => void>()

/** Draws the family. Later rooms add to it. */
function drawFamily(): void {
  const root = $('#scr-family')
  if (!root) return
  migrationState(S)
  drawn = drawnFrom()
  const locked = switchRemaining()
  const page = `<div class="page">
    <h1 class="h1">${t('fam_title')}<small>${t('fam_sub')} · ${t('gen', { g: S.gen })}</small></h1>
    <h2>${ic('paw', 'icx')} ${S.pets.length}/${petCapacity(S)}<small>${freePlaces()}</small></h2>
    <div class="card note" data-pet-park-info="1"><b>${switchNote(locked)}</b><small>${t('pet_parked_care')}</small></div>
    ${S.pets.map((pet, i) => petCard(pet, i, locked)).join('')}${placeCard()}</div>`
  // Setting the markup throws away every old node, also the one that has the focus, so the
  // exchange runs inside keepFocus.
  keepFocus(root, () => {
    root.innerHTML = page
  })
  drawBars()
  // The old handlers went with the old buttons, so this has to run after each drawing. The
  // attribute's value comes back as a number: an index, or the place to buy.
  const each = (name: string, act: (i: number) => void) => {
    for (const button of $$(`#scr-family [data-${name}]`)) {
      button.onclick = () => act(Number(button.getAttribute(`data-${name}`)))
    }
  }
  each('switch', i => activatePet(i))
  each('rename', rename)
  each('sell', rehome)
  // The cast holds because placeCard writes this attribute only for 2 and 3.
  each('platzkauf', i => buyPlace(i as Place))
  // Whatever listeners have added is gone after a new drawing, so they are told each time, with
  // the fresh page.
  familyDrawn(root.firstElementChild as HTMLElement)
}

function drawBars(): void {
  S.pets.forEach((pet, i) => {
    for (const [need] of NEEDS) {
      const bar = $(`#fbar-${i}-${need}`)
      if (!bar) continue
      // Rounded before it is judged: 62.4 gives a scale of 0.62, and 24.6 becomes 25, which no
      // longer counts as low.
      const value = Math.round(pet[need])
      bar.style.transform = `scaleX(${value / 100})`
      bar.classList.toggle('low', value < 25)
      nameMeter(bar, t(`st_${need}`), value)
    }
  })
}

/** Until pets may change places again, the time runs down where it stands. */
function drawCountdown(): void {
  const locked = switchRemaining()
  // When the lock runs out, drawnFrom changes as well, and familyTick draws anew; that is what
  // enables the buttons again.
  if (!locked) return
  $('#scr-family [data-pet-park-info] b')!.textContent = switchNote(locked)
  for (const button of $$('#scr-family [data-switch]')) {
    const label = switchLabel(locked)
    button.textContent = label
    // The name needs no esc here, as setAttribute doesn't read markup; in petCard it does.
    button.setAttribute('aria-label', `${label}: ${S.pets[Number(button.dataset.switch)].name}`)
  }
}

function buyPlace(place: Place): void {
  const { price, field } = PLACES[place]
  if (S[field]) return
  const bed = `<img src="${PetArt.url('ui-incubator-nest')}" alt="${t(`fam_locked${place}`)}">`
  const pay = () => {
    const bought = atomic(`pet-slot:${place}`, state => {
      // Checked once more, since coins and places may have changed while the dialog was open. With
      // 14,999 coins the third place stays shut and nothing is taken.
      if (state[field] || state.coins < price) return false
      state.coins -= price
      state[field] = true
    })
    if (!bought.ok) {
      toast(t('not_enough'), 'coin')
      return
    }
    sfx('buy')
    drawFamily()
    topbar()
  }
  confirmDlg(t('fam_locked_price', { c: price }), '', pay, false, dialogPicture(bed))
}

export function rename(i: number): void {
  const pet = S.pets[i]
  if (!pet) return
  const { id } = pet
  const keep = () => {
    const name = typedName()
    // The list may have shifted while the dialog was open, so the index is no longer relied on. An
    // empty name or a missing pet leaves everything as it was.
    const same = S.pets.find(other => other.id === id)
    if (!name || !same) return
    same.name = name
    markDirty()
    topbar()
    drawFamily()
  }
  dlg({
    title: t('name_title'),
    html: `<input id="nameinp" maxlength="${PET_NAME_LENGTH}" enterkeyhint="done" aria-label="${t('name_title')}">`,
    btns: [
      { label: t('conf_no'), cls: 'ghost' },
      { label: t('ok'), cls: 'mint', cb: keep },
    ],
    setup: () => {
      const field = $<HTMLInputElement>('#nameinp')!
      // Set as a property, not written into the markup above, so quotes in a name can't break the
      // field.
      field.value = pet.name
      field.focus({ preventScroll: true })
    },
  })
}

/** Diary and others hear of a pet that has moved away. */
export const petRehomed = event<(name: string) => void>()

export function rehome(i: number): void {
  const pet = S.pets[i]
  if (!pet || S.pets.length < 2) return
  if (expPetAway(pet)) {
    toast(t('sellpet_away'), 'bag')
    return
  }
  // Taken now, because the message and the event need the name after the pet has left the list.
  const { id, name } = pet
  const title = t('sellpet_title', { n: name })
  const go = () => {
    // Null means that no sale took place: then there is no event, sound or message.
    if (sellPet(S.pets.findIndex(other => other.id === id)) === null) return
    petRehomed(name)
    sfx('coin')
    toast(t('sellpet_done', { n: name }), 'coin')
    topbar()
    drawFamily()
  }
  // Selling takes two answers. The first yes only asks the second question, 250 ms later, and the
  // second yes runs go.
  const sure = () =>
    setTimeout(() => confirmDlg(title, t('sellpet_d2'), go, true, dialogPet(pet, 'sad')), 250)
  confirmDlg(title, t('sellpet_d', { n: name, c: petSellValue(pet) }), sure, true, dialogPet(pet, 'neutral'))
}

/** Redraws only when something changed and no dialog is open; else it moves the bars and the countdown. */
function familyTick(): void {
  if (scr !== 'family') return
  if (drawnFrom() === drawn) {
    drawBars()
    drawCountdown()
  } else if (!dialogIsOpen()) drawFamily()
}

/**
 * The sellPet given out here is rehome with its two questions, not the imported rule that go
 * calls.
 */
export const published = {
  Family: {
    sig: familySignature,
    tick: familyTick,
    screen: drawFamily,
    petCard,
    platzKarte: placeCard,
    platzKauf: buyPlace,
    rename,
    sellPet: rehome,
  },
}

/**
 * Opening always draws, which catches up on what changed while the tick skipped a hidden screen.
 */
export function install(): void {
  registerScreen('family', { open: () => drawFamily() })
  eachSecond.on(familyTick)
}
