import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { AU } from '../../audio/graph'
import { $ } from '../../core/dom'
import { type Op, op } from '../../core/seams'
import { dTxt, t } from '../../core/texts'
import { dialogIsOpen } from '../../shell/dialog'
import { FX } from '../../shell/particles'
import { fitPortrait } from '../../shell/portrait-frame'
import { UI } from '../../shell/ui'
import { vib } from '../../shell/vibration'
import { S } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { ZibboStore007 } from '../../state/save-port'
import { ageDays } from '../rules/needs'
import { gameIsOpen } from '../rules/simulation'
import { poseHomePet } from './pose'
import './life-scenes.css'

declare module '../../shell/ui' {
  interface Interface {
    evolution: Op<(pet: PetRecord) => void>
    deathScene: Op<(pet: PetRecord) => void>
  }
}

/** The pet whose new stage waits until no game and no dialog is in its way. */
let waitingFor: string | null = null

const isBusy = () => gameIsOpen() || dialogIsOpen()

export function stageReached(pet: PetRecord): void {
  if (isBusy()) waitingFor = pet.id
  else UI.evolution(pet)
}

/** A game or a dialog has closed: what waited may come now. */
export function showWaitingStage(): void {
  if (!waitingFor) return
  setTimeout(() => {
    if (!waitingFor || isBusy()) return
    const pet = S.pets.find(other => other.id === waitingFor)
    waitingFor = null
    if (pet) UI.evolution(pet)
  }, 500)
}

function stageName(pet: PetRecord): string {
  const name = t(`stage_${pet.stage}`)
  if (pet.stage !== 'adult') return name
  if (pet.form === 'shiny') return `${name} ✨ ${t('form_shiny').toUpperCase()} ✨`
  return pet.form === 'grumpy' ? `${name} (${t('form_grumpy')})` : name
}

function present(id: string): void {
  const pet = S.pets.find(other => other.id === id)
  if (!pet) return
  if (isBusy()) {
    waitingFor = id
    return
  }
  UI.homeRefresh(true)
  poseHomePet('atk', true)
  FX.confetti(80)
  AU.sfx('fanfare')
  vib([30, 50, 30, 50, 60])
  const { species, stage, form, gold, acc } = pet
  UI.dlg({
    title: `${ic('party', 'icx')} ${t('evolved', { n: pet.name })}`,
    html: `<div class="life-scene grown">${petSVG({ species, stage, form, gold, acc, emotion: 'excited', uid: 'evo' })}</div>`,
    text: `<b>${stageName(pet)}</b>`,
    btns: [{ label: t('ok'), cls: 'mint' }],
    setup: dialog => fitPortrait(dialog.querySelector<SVGSVGElement>('.grown svg')!),
  })
}

const evolution = op((pet: PetRecord) => {
  AU.sfx('evo')
  const owner = ZibboStore007.stamp(S)
  const flash = $('#evoflash')
  flash?.classList.add('on')
  setTimeout(() => {
    flash?.classList.remove('on')
    if (ZibboStore007.sameProfile(owner, S)) present(pet.id)
  }, 400)
})

function toTheMeadow(): void {
  UI.show('home')
  UI.homeRefresh(true)
  UI.topbar()
  UI.toast(t('egg_bought'), 'egg')
  AU.homeMusic()
}

const deathScene = op((pet: PetRecord) => {
  const { species, stage, form, acc } = pet
  const drawing = petSVG({ species, stage, form, acc, emotion: 'sleeping', uid: 'rip' })
  UI.dlg({
    title: `${ic('moon', 'icx')} ${t('death_title', { n: pet.name })}`,
    html: `<div class="life-scene farewell"><div class="rising">${drawing}</div><div class="new-star">${ic('star')}</div></div>`,
    text: t('death_body', { n: pet.name, d: dTxt(Math.max(1, ageDays(pet))) }),
    dismiss: false,
    btns: [{ label: t('death_btn'), cls: 'lilac', cb: toTheMeadow }],
  })
})

export function install(): void {
  Object.assign(UI, { evolution, deathScene })
  UI.closeDlg.layer(inner => () => {
    inner()
    showWaitingStage()
  })
}
