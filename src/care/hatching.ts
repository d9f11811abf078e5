import { ownEggSVG } from '../art/eggs'
import { eggReveal } from '../art/hatch-light'
import { ic } from '../art/icons/interface'
import { painting } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { RARITY } from '../art/rarity'
import { SPECIES } from '../art/species'
import { sfx, voice } from '../audio/sound'
import { $, $$, esc } from '../core/dom'
import { event, slot } from '../core/seams'
import { t, tx } from '../core/texts'
import { fmtDur } from '../core/time'
import { ELICON, kstats } from '../games/combat/kernel'
import { dialogIsOpen, dlg } from '../shell/dialog'
import { homeRefresh } from '../shell/home-refresh'
import { confetti } from '../shell/particles'
import { fitPortrait } from '../shell/portrait-frame'
import { eggOpens } from '../shell/quiet'
import { rarityPill } from '../shell/rarity-pill'
import { screenShown, show } from '../shell/screens'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { scr } from '../shell/ui'
import { vib } from '../shell/vibration'
import { switchRemaining } from '../state/contract'
import { S } from '../state/game-state'
import type { InventoryEgg, PetRecord } from '../state/records'
import { markDirty, save } from '../state/save'
import { comeOutOfLight, lightUp, putOutLight } from './first-light'
import { typedName } from './pet-name'
import { commitPetSwitch, familyIsFull, syncRoles } from './roles'
import { activeEgg, eggReady, hatchInventoryEgg } from './rules/eggs'
import { PET_NAME_LENGTH } from './rules/pet'
import { gameIsOpen } from './rules/simulation'
import './hatching.css'

/** The hatch that runs now; it belongs to one egg and one drawing of the nest. */
interface HatchRun {
  egg: InventoryEgg
  node: SVGElement
  timers: number[]
}

let run: HatchRun | null = null

export const isHatching = () => run !== null

const eggNode = () => (scr === 'brutplatz' ? $<SVGElement>('#scr-brutplatz.on [data-brut-egg]') : null)

const isFree = () => !document.hidden && !dialogIsOpen() && !gameIsOpen()

function end(): void {
  document.body.classList.remove('hatching')
  run = null
}

/** Stops a hatch that no longer fits what is on the page; the egg stays as it was. */
export function cancelEggHatch(): void {
  if (!run) return
  run.timers.forEach(clearTimeout)
  run.node.style.animation = ''
  run.node.style.filter = ''
  run.node.removeAttribute('data-hatch-phase')
  putOutLight()
  end()
}

const isValid = ({ egg, node }: HatchRun) =>
  // By its name: a save may have put a new copy of the egg in place of the old one
  activeEgg()?.id === egg.id && isFree() && eggNode() === node && !familyIsFull()

/** The egg in the nest has hatched. */
export const nestChanged = event()

/** Draws the words below the nest. */
export const sayBelowNest = slot((_text: string) => {})

function step(after: number, act: (current: HatchRun) => void): number {
  return window.setTimeout(() => {
    if (run && isValid(run)) act(run)
    else cancelEggHatch()
  }, after)
}

const phase = (name: string, brightness: number) => (current: HatchRun) => {
  current.node.dataset.hatchPhase = name
  current.node.style.filter = `brightness(${brightness})`
}

const COVERED = 500

/** The egg shakes, cracks and opens; then the pet is there. */
export function triggerHatch(): boolean {
  const egg = activeEgg()
  const node = eggNode()
  if (!egg || !eggReady(egg) || run || !isFree() || !node) return false
  if (familyIsFull()) {
    toast(t('fam_max'), 'paw')
    return false
  }
  node.style.animation = 'none'
  void node.getBoundingClientRect()
  node.style.animation = 'eggInventoryHatch 1.8s ease-in-out forwards'
  node.dataset.hatchPhase = 'start'
  document.body.classList.add('hatching')
  sayBelowNest(t('nest_hatch'))
  sfx('crack')
  vib([15, 15, 15, 15, 40])
  const crack = (current: HatchRun) => {
    phase('crack', 1.15)(current)
    lightUp(600)
  }
  const finish = (current: HatchRun) => {
    end()
    // The empty nest comes up when the newborn's card lies over it
    if (doHatch(current.egg)) setTimeout(nestChanged, COVERED)
    else {
      putOutLight()
      nestChanged()
    }
  }
  run = {
    egg,
    node,
    timers: [step(600, crack), step(1200, phase('open', 1.45)), step(1800, finish)],
  }
  return true
}

/** A ready egg on the open nest hatches by itself. */
export function eggAutoHatch(): void {
  if (!S || scr !== 'brutplatz' || run || !isFree()) return
  const egg = activeEgg()
  if (egg && eggReady(egg) && !familyIsFull()) triggerHatch()
}

/** The diary and others hear of every new pet here. */
export const petHatched = event<(pet: PetRecord) => void>()

function doHatch(egg: InventoryEgg): PetRecord | undefined {
  const pet = hatchInventoryEgg(0, egg)
  if (!pet) return
  sfx('fanfare')
  confetti(pet.gold ? 160 : 90)
  vib([30, 60, 30, 60, 90])
  petHatched(pet)
  if (pet.gold) {
    setTimeout(() => toast(t('gold_hatch', { s: tx(SPECIES[pet.species].name) }), 'star'), 900)
  }
  introduce(pet, egg)
  return pet
}

/** The open shell in which the new pet still sits; its halves fall to both sides. */
const openShell = (egg: InventoryEgg) =>
  ['left', 'right']
    .map(side => `<div class="hatch-shell ${side}">${ownEggSVG(egg, 3, `shell-${side}`)}</div>`)
    .join('')

/** What the new pet can do in a fight. */
function fightLine({ species, klv, tal }: PetRecord): string {
  const { el, atk, def, spd, hp } = kstats(species, klv || 1, tal)
  const values = [`ATK ${atk}`, `DEF ${def}`, `SPD ${spd}`, `${tx({ de: 'KP', en: 'HP' })} ${hp}`]
  return `<p class="hatch-values">${ic(ELICON[el])} ${t(`el_${el}`)} · ${values.join(' · ')}</p>`
}

const leave = () => show(S.eggs.length ? 'brutplatz' : 'home')

function takeName(id: string): PetRecord | undefined {
  const pet = S.pets.find(other => other.id === id)
  const name = typedName()
  if (!pet) return
  if (name) pet.name = name
  delete pet._offerActive
  return pet
}

function welcome(pet: PetRecord): void {
  syncRoles(S)
  markDirty()
  save()
  voice(pet.species, 'happy')
  topbar()
  homeRefresh(true)
}

function park(id: string): void {
  const pet = takeName(id)
  if (!pet) return
  welcome(pet)
  toast(t('pet_hatched_stays', { n: pet.name }), 'paw')
  leave()
}

function makeActive(id: string, offered: boolean): void {
  const pet = takeName(id)
  if (!pet) return
  const place = S.pets.indexOf(pet)
  if (offered) {
    markDirty()
    commitPetSwitch(place, leave)
    return
  }
  S.activeIdx = place
  welcome(pet)
  leave()
}

/** The new pet in its light, with a place for its name. */
function introduce(pet: PetRecord, egg?: InventoryEgg): void {
  const { id, species, stage, gold } = pet
  const row = SPECIES[species]
  const offered = Boolean(pet._offerActive)
  const locked = offered ? switchRemaining() : 0
  const light = `<svg class="hatch-light" viewBox="0 0 240 240">${eggReveal(row.rar, 'hatch', 120, 125, 0.6)}</svg>`
  const drawing = petSVG({ species, stage, emotion: 'excited', gold, uid: 'hatch004' })
  dlg({
    title: `${ic('party', 'icx')} ${t('hatched', { s: tx(row.name) })}`,
    html: `<div class="hatch-place" style="--cave:${painting('background-brutplatz')}"><div class="hatch-card" style="--light:${RARITY[row.rar].col}">${light}<div class="hatch-pet">${drawing}${egg ? openShell(egg) : ''}</div></div></div>${rarityPill(row.rar)}${fightLine(pet)}<p class="dlg-text">${tx(row.desc)}</p>
      <input id="nameinp" maxlength="${PET_NAME_LENGTH}" enterkeyhint="done" placeholder="${esc(t('name_ph'))}" aria-label="${esc(t('name_title'))}">
      ${locked ? `<p class="dlg-text">${t('pet_activate_wait', { t: fmtDur(locked) })}</p>` : ''}`,
    dismiss: false,
    btns: [
      ...(offered
        ? [{ label: t('pet_hatch_park'), cls: 'ghost' as const, enter: true, cb: () => park(id) }]
        : []),
      { label: t('pet_hatch_active'), cls: 'mint', cb: () => makeActive(id, offered) },
    ],
    setup: dialog => {
      fitPortrait(dialog.querySelector<SVGSVGElement>('.hatch-pet svg')!)
      comeOutOfLight(dialog.querySelector<HTMLElement>('.hatch-place')!)
      const field = $<HTMLInputElement>('#nameinp')!
      field.value = pet.name
      // Typing replaces the name of its kind, wherever the finger has put the mark
      field.onclick = () => field.value === pet.name && field.select()
      setTimeout(() => {
        field.focus({ preventScroll: true })
        field.select()
      }, 300)
      const active = $$<HTMLButtonElement>('#dlg .dlg-btns button').at(-1)
      if (locked && active) active.disabled = true
    },
  })
}

/** Still called by its kind. */
const isUnnamed = ({ species, name }: PetRecord) => Object.values(SPECIES[species].name).includes(name)

/** Who was never welcomed, because the page ended or the back key closed the dialog, is introduced again. */
function introduceAgain(): void {
  const pet = S.pets.find(other => other._offerActive !== undefined && isUnnamed(other))
  if (pet && !run && isFree() && (scr === 'home' || scr === 'brutplatz')) introduce(pet)
}

export const published = { Family: { doHatch: (_place: number, egg: InventoryEgg) => doHatch(egg) } }

export function install(): void {
  eggOpens.fill(isHatching)
  screenShown.on(() => void setTimeout(introduceAgain, 500))
}
