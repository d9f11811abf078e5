/*
 * Turns what happens in the pets' lives into what the player sees and hears: sounds, toasts,
 * bubbles, vibration and redraws. `install` hangs one listener on `tell`, which picks the entry of
 * `ANSWERS` by `event.what` and hands it the whole event. Several answers stay silent unless the
 * pet is the active one. `install` also answers new badges, milestones and changed bonds, and
 * refits the care notice while the home screen is up.
 */
import { SPECIES } from '../../art/species'
import { homeMusic, sfx, stopMusic, voice } from '../../audio/sound'
import { $, plain } from '../../core/dom'
import { LANG, t } from '../../core/texts'
import { sayAloud } from '../../shell/aloud'
import { atRest, homeRefresh } from '../../shell/home-refresh'
import { moment } from '../../shell/moment'
import { raiseBadge, syncBadges } from '../../shell/more-badges'
import { confetti } from '../../shell/particles'
import { show } from '../../shell/screens'
import { bubble, bubbleUnstick, setTransient } from '../../shell/speech-bubble'
import { eachSecond } from '../../shell/start'
import { toast } from '../../shell/toasts'
import { topbar } from '../../shell/top-bar'
import { scr } from '../../shell/ui'
import { vib } from '../../shell/vibration'
import { cancel as endScene } from '../../sky/idle/scenes'
import { activePet } from '../../state/game-state'
import type { PetRecord } from '../../state/records'
import { saveWithDeed } from '../../state/save'
import { type LifeEvent, tell } from '../rules/events'
import { milestoneReached, newBadges, PetIndex } from '../rules/pet-index'
import { bondChanged } from '../rules/purse'
import { gameIsOpen } from '../rules/simulation'
import { closeDock } from './dock'
import { drawDroppings } from './droppings'
import { careFit } from './head-zone'
import { careCall, grimTimer, showGrim } from './home'
import { deathScene, stageReached } from './life-scenes'

/**
 * Maps each `what` to a handler whose parameter is narrowed to that very event. A new kind of
 * event does not compile until it has an entry in `ANSWERS`, even an empty one like
 * `nest-changes`.
 */
type Answers = { [What in LifeEvent['what']]: (event: Extract<LifeEvent, { what: What }>) => void }

/**
 * Compares the object itself, not an id: a copy of the active pet's record would count as another
 * pet.
 */
const isActive = (pet: PetRecord) => pet === activePet()
const name = (pet: PetRecord) => ({ n: pet.name })

const WOKEN = { de: 'HEY! Ich hab geschlafen!!', en: 'HEY! I was sleeping!!' }

function wokenTooEarly(pet: PetRecord): void {
  toast(t('woke_grumpy', name(pet)), 'sun')
  // A species without an entry in `SPECIES` counts as not wild: it gets the toast and the angry
  // mood, but neither bubble nor voice.
  if (SPECIES[pet.species]?.wild) {
    bubble(WOKEN[LANG])
    voice(pet.species, 'sad')
  }
  setTransient('angry', 2600)
}

/** How the home screen answers what happens in the pets' lives. */
const ANSWERS: Answers = {
  balance: () => topbar(),
  tokens: ({ count }) => toast(`+${count}`, 'ticket'),
  'bond-level': ({ level, reward }) => {
    topbar()
    sfx('levelup')
    confetti(60)
    toast(t('lvl_up', { l: level, c: reward }), 'star')
    vib([20, 30, 20])
  },
  'battle-level': ({ pet }) => {
    sfx('levelup')
    toast(t('tf_kxp_up', { n: pet.name, l: pet.klv }), 'star')
  },
  achievements: () => {
    sfx('sparkle')
    toast(`${t('more_ach')}!`, 'trophy')
    raiseBadge('achievement')
    saveWithDeed()
  },
  sick: ({ pet }) => {
    if (!isActive(pet)) return
    sfx('cough')
    homeRefresh(true)
    toast(t('care_sick', name(pet)), 'med')
  },
  dropping: ({ pet }) => {
    if (!isActive(pet)) return
    sfx('plop')
    toast(t('pooped', name(pet)), 'clean')
    // Sound and toast reach the player on whatever screen is open, but the ground is measured only
    // while home is shown. `atRest` takes the close-up off the scene meanwhile, so the places are
    // not measured enlarged.
    if (scr === 'home') atRest(drawDroppings)
  },
  'call-began': ({ pet }) => {
    careCall()
    voice(pet.species, 'sad')
    vib(30)
  },
  'call-changed': () => careCall(),
  'care-mistake': ({ pet }) => toast(t('mistake', name(pet)), 'help'),
  'shadow-came': ({ pet }) => {
    sayAloud(`${plain(t('grim_title', name(pet)))} ${plain(t('grim_help', name(pet)))}`)
    sfx('grim')
    // Coming and leaving end in the same call without the pet, so what it shows cannot come from
    // the event.
    showGrim()
    vib([80, 60, 80])
  },
  'shadow-waits': () => grimTimer(),
  'shadow-left': () => showGrim(),
  // A heart says it all
  rescued: () => toast('', 'heart'),
  recovered: ({ pet }) => toast(t('revived_easy', name(pet)), 'heart'),
  old: ({ pet }) => toast(t('old_warn', name(pet)), 'heart'),
  'last-cuddle': ({ pet }) => bubble(plain(t('old_farewell', name(pet))), 6000),
  died: ({ pet }) => {
    // Its game lies over the page, and closes with it
    if (gameIsOpen()) show(scr)
    // The music ends first, so the sad sound is not laid over it.
    stopMusic()
    sfx('sad')
    careCall()
    deathScene(pet)
  },
  stage: ({ pet }) => stageReached(pet),
  asleep: ({ pet }) => {
    if (!isActive(pet)) return
    closeDock()
    moment.transient = null
    // Neither a question nor its last words wait for a pet that sleeps
    endScene()
    bubbleUnstick()
    $('#bubble')?.classList.remove('on')
    sfx('snore')
    homeMusic()
    homeRefresh(true)
    careCall()
    toast(t('sleep_now', name(pet)), 'moon')
  },
  awake: ({ pet, grumpy }) => {
    homeMusic()
    // `wokenTooEarly` brings a toast of its own, so there is one toast either way.
    if (grumpy) wokenTooEarly(pet)
    else toast(t('woke', name(pet)), 'sun')
    homeRefresh(true)
  },
  'too-tired-to-wake': ({ pet }) => {
    if (isActive(pet)) toast(t('wake_forced', name(pet)), 'moon')
  },
  'family-full': () => toast(t('fam_max'), 'paw'),
  away: () => toast(t('sellpet_away'), 'bag'),
  'nest-changes': () => {},
}

export function install(): void {
  // TypeScript cannot see that the handler found under `event.what` takes just this event, hence
  // the cast. The mapped type `Answers` is what makes it hold.
  tell.on(event => (ANSWERS[event.what] as (event: LifeEvent) => void)(event))
  bondChanged.on(() => PetIndex.sync())
  newBadges.on(news => {
    // Three new badges are raised one by one, then synced once at the end.
    news.forEach(raiseBadge)
    syncBadges()
  })
  milestoneReached.on(() => {
    topbar()
    sfx('win')
    confetti(45)
    vib([20, 35, 20])
  })
  eachSecond.on(() => {
    if (scr === 'home') careFit()
  })
}
