/*
 * Shows a pet's new stage and its farewell as dialogs. stageReached begins the evolution at once
 * or, while a game or dialog is open, keeps the pet's id in waitingFor until a closing dialog lets
 * showWaitingStage try again. evolution flashes first and then hands over to present, which checks
 * once more, since much can change in between. Only one id waits at a time, and a later one takes
 * its place.
 */
import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { homeMusic, isFarewell, sfx } from '../../audio/sound'
import { $ } from '../../core/dom'
import { dTxt, t } from '../../core/texts'
import { dialogClosed, dialogIsOpen, dlg } from '../../shell/dialog'
import { homeRefresh } from '../../shell/home-refresh'
import { confetti } from '../../shell/particles'
import { fitPortrait } from '../../shell/portrait-frame'
import { dialogPicture } from '../../shell/postcard'
import { show } from '../../shell/screens'
import { toast } from '../../shell/toasts'
import { topbar } from '../../shell/top-bar'
import { vib } from '../../shell/vibration'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { saveStore } from '../../state/save-port'
import { ageDays } from '../rules/needs'
import { gameIsOpen } from '../rules/simulation'
import { poseHomePet } from './pose'
import './life-scenes.css'

/** The pet whose new stage waits until no game and no dialog is in its way. */
let waitingFor: string | null = null

const isBusy = () => gameIsOpen() || dialogIsOpen()

export function stageReached(pet: PetRecord): void {
  if (isBusy()) waitingFor = pet.id
  else evolution(pet)
}

/** A game or a dialog has closed: what waited may come now. */
function showWaitingStage(): void {
  if (!waitingFor) return
  setTimeout(() => {
    // Asked again after the half second, for another dialog may have opened. The id then stays,
    // and the next closing starts a new try.
    if (!waitingFor || isBusy()) return
    const pet = S.pets.find(other => other.id === waitingFor)
    // Cleared even if the pet is no longer among the pets, so that an id without a pet does not
    // wait on.
    waitingFor = null
    if (pet) evolution(pet)
  }, 500)
}

function stageName(pet: PetRecord): string {
  const name = t(`stage_${pet.stage}`)
  if (pet.stage !== 'adult') return name
  if (pet.form === 'shiny') return `${name} ✨ ${t('form_shiny').toUpperCase()} ✨`
  return pet.form === 'grumpy' ? `${name} (${t('form_grumpy')})` : name
}

/**
 * Takes an id and not the record, because the pet is looked up afresh after the flash and may be
 * gone by then.
 */
function present(id: string): void {
  const pet = S.pets.find(other => other.id === id)
  if (!pet) return
  if (isBusy()) {
    waitingFor = id
    return
  }
  homeRefresh(true)
  poseHomePet('atk', true)
  confetti(80)
  sfx('fanfare')
  vib([30, 50, 30, 50, 60])
  const { species, stage, form, gold, acc } = pet
  dlg({
    title: `${ic('party', 'icx')} ${t('evolved', { n: pet.name })}`,
    html: dialogPicture(
      `<div class="life-scene grown">${petSVG({ species, stage, form, gold, acc, emotion: 'excited', uid: 'evo' })}</div>`,
      `background-${S.bg}`,
    ),
    text: `<b>${stageName(pet)}</b>`,
    btns: [{ label: t('ok'), cls: 'mint' }],
    setup: dialog => fitPortrait(dialog.querySelector<SVGSVGElement>('.grown svg')!),
  })
}

export function evolution(pet: PetRecord): void {
  sfx('evo')
  // The profile is noted before the delay and compared after it. If the player has changed
  // profiles meanwhile, the flash still ends but no dialog appears.
  const owner = saveStore.stamp(S)
  const flash = $('#evoflash')
  flash?.classList.add('on')
  setTimeout(() => {
    flash?.classList.remove('on')
    if (saveStore.sameProfile(owner, S)) present(pet.id)
  }, 400)
}

function toTheMeadow(): void {
  show('home')
  homeRefresh(true)
  topbar()
  toast(t('egg_bought'), 'egg')
  homeMusic()
}

/**
 * The dialog cannot be dismissed, so its one button leads on, through toTheMeadow. The age is
 * given as at least one day, so 0 becomes 1.
 */
export function deathScene(pet: PetRecord): void {
  const { species, stage, form, acc } = pet
  const drawing = petSVG({ species, stage, form, acc, emotion: 'sleeping', uid: 'rip' })
  dlg({
    title: `${ic('moon', 'icx')} ${t('death_title', { n: pet.name })}`,
    html: `<div class="life-scene farewell"><div class="rising">${drawing}</div><div class="new-star">${ic('star')}</div></div>`,
    text: t('death_body', { n: pet.name, d: dTxt(Math.max(1, ageDays(pet))) }),
    dismiss: false,
    btns: [{ label: t('death_btn'), cls: 'lilac', cb: toTheMeadow }],
    setup: dialog => fitPortrait(dialog.querySelector<SVGSVGElement>('.rising svg')!),
  })
}

export function install(): void {
  // Recognises the farewell by the class that deathScene writes, so the two must be changed
  // together. The dialog must also be open, as markup alone does not prove that it is seen.
  isFarewell.fill(() => dialogIsOpen() && $('#dlg .farewell') !== null)
  dialogClosed.on(showWaitingStage)
}
