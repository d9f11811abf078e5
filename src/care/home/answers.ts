import { SPECIES } from '../../art/species'
import { AU } from '../../audio/graph'
import { plain } from '../../core/dom'
import { LANG, t } from '../../core/texts'
import { MoreBadges } from '../../shell/more-badges'
import { FX } from '../../shell/particles'
import { eachSecond } from '../../shell/start'
import { UI } from '../../shell/ui'
import { vib } from '../../shell/vibration'
import { activePet } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { save } from '../../state/save'
import { type LifeEvent, tell } from '../rules/events'
import { celebrateMilestone, PetIndex, showBadges } from '../rules/pet-index'
import { bondChanged } from '../rules/purse'
import { drawDroppings } from './droppings'
import { careFit } from './head-zone'
import { stageReached } from './life-scenes'

type Answers = { [What in LifeEvent['what']]: (event: Extract<LifeEvent, { what: What }>) => void }

const isActive = (pet: PetRecord) => pet === activePet()
const name = (pet: PetRecord) => ({ n: pet.name })

const WOKEN = { de: 'HEY! Ich hab geschlafen!!', en: 'HEY! I was sleeping!!' }

function wokenTooEarly(pet: PetRecord): void {
  UI.toast(t('woke_grumpy', name(pet)), 'sun')
  if (SPECIES[pet.species]?.wild) {
    UI.bubble(WOKEN[LANG])
    AU.voice(pet.species, 'sad')
  }
  UI.setTransient('angry', 2600)
}

/** How the home screen answers what happens in the pets' lives. */
const ANSWERS: Answers = {
  balance: () => UI.topbar(),
  tokens: ({ count }) => UI.toast(`+${count}`, 'ticket'),
  'bond-level': ({ level, reward }) => {
    UI.topbar()
    AU.sfx('levelup')
    FX.confetti(60)
    UI.toast(t('lvl_up', { l: level, c: reward }), 'star')
    vib([20, 30, 20])
  },
  'battle-level': ({ pet }) => {
    AU.sfx('levelup')
    UI.toast(t('tf_kxp_up', { n: pet.name, l: pet.klv }), 'star')
  },
  achievements: () => {
    AU.sfx('sparkle')
    UI.toast(`${t('more_ach')}!`, 'trophy')
    MoreBadges.raise('achievement')
    save()
  },
  sick: ({ pet }) => {
    if (!isActive(pet)) return
    AU.sfx('cough')
    UI.homeRefresh(true)
    UI.toast(t('care_sick', name(pet)), 'med')
  },
  dropping: ({ pet }) => {
    if (!isActive(pet)) return
    AU.sfx('plop')
    UI.toast(t('pooped', name(pet)), 'clean')
    if (UI.scr === 'home') drawDroppings()
  },
  'call-began': ({ pet }) => {
    UI.careCall()
    AU.voice(pet.species, 'sad')
    vib(30)
  },
  'call-changed': () => UI.careCall(),
  'care-mistake': ({ pet }) => UI.toast(t('mistake', name(pet)), 'help'),
  'shadow-came': () => {
    AU.sfx('grim')
    UI.grim()
    vib([80, 60, 80])
  },
  'shadow-waits': () => UI.grimTimer(),
  'shadow-left': () => UI.grim(),
  // A heart says it all
  rescued: () => UI.toast('', 'heart'),
  recovered: ({ pet }) => UI.toast(t('revived_easy', name(pet)), 'heart'),
  old: ({ pet }) => UI.toast(t('old_warn', name(pet)), 'heart'),
  'last-cuddle': ({ pet }) => UI.bubble(plain(t('old_farewell', name(pet))), 6000),
  died: ({ pet }) => {
    AU.stopMusic()
    AU.sfx('sad')
    UI.deathScene(pet)
  },
  stage: ({ pet }) => stageReached(pet),
  asleep: ({ pet }) => {
    if (!isActive(pet)) return
    UI.closeDock()
    UI.transient = null
    AU.sfx('snore')
    AU.play('night')
    UI.homeRefresh(true)
    UI.careCall()
    UI.toast(t('sleep_now', name(pet)), 'moon')
  },
  awake: ({ pet, grumpy }) => {
    AU.homeMusic()
    if (grumpy) wokenTooEarly(pet)
    else UI.toast(t('woke', name(pet)), 'sun')
    UI.homeRefresh(true)
  },
  'too-tired-to-wake': ({ pet }) => {
    if (isActive(pet)) UI.toast(t('wake_forced', name(pet)), 'moon')
  },
  'family-full': () => UI.toast(t('fam_max'), 'paw'),
  away: () => UI.toast(t('sellpet_away'), 'bag'),
  'nest-changes': () => {},
}

export function install(): void {
  tell.layer(inner => event => {
    inner(event)
    ;(ANSWERS[event.what] as (event: LifeEvent) => void)(event)
  })
  bondChanged.layer(() => () => PetIndex.sync())
  showBadges.layer(() => news => {
    news.forEach(MoreBadges.raise)
    MoreBadges.sync()
  })
  celebrateMilestone.layer(() => () => {
    UI.topbar()
    AU.sfx('win')
    FX.confetti(45)
    vib([20, 35, 20])
  })
  eachSecond.layer(inner => () => {
    inner()
    if (UI.scr === 'home') careFit()
  })
}
