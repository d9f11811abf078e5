/*
 * Shows a modal panel for choosing, creating, renaming, migrating and deleting save profiles, and
 * ties it to the menu, the settings, the back key and onboarding. Each view starts with `page`,
 * which empties the one shared `panel` and returns a fresh body, so moving between views means
 * drawing again. Changes go through `change` to `profileStore`, whose boolean answer decides
 * whether the controls wake up again. Failures arrive through `profileFailed` and land in the
 * view's alert line, or in a toast when no panel is open. `install` fills these hooks, while
 * `ready` attaches to the back key and the onboarding element.
 */
import { ic } from '../../art/icons/interface'
import { petSVG } from '../../art/pet/pet'
import { stopMusic } from '../../audio/sound'
import { leaderOf, repairPets } from '../../care/rules/family'
import { looksOf } from '../../care/rules/looks'
import { $, $$, esc, h } from '../../core/dom'
import { numberOr } from '../../core/numbers'
import { LANG, type Pair, t, tx } from '../../core/texts'
import { isMode } from '../../state/difficulty'
import { type GameState, S } from '../../state/game-state'
import { NICKNAME_LENGTH, normalizeNickname } from '../../state/nickname'
import { entered, setEntered } from '../../state/playing'
import {
  type ProfileFailure,
  profileFailed,
  profileStore,
  readStored,
  stopRuntime,
} from '../../state/profiles'
import type { PetRecord, ProfileSlot, Profiles } from '../../state/records'
import { closeOnBack } from '../back-key'
import { cover, uncover } from '../cover'
import { facePortrait, fitPortrait } from '../portrait-frame'
import { clearOfFinger, restAtFirst } from '../shy-answer'
import { toast } from '../toasts'
import { wayRow } from './card-places'
import { addMenuRow } from './more'
import { addSettingsCard } from './settings'
import { showWelcome } from './title'
import './profile-picker.css'

/**
 * `satisfies` checks each entry without widening the keys, so `say` accepts only names that exist
 * here.
 */
const TEXTS = {
  title: { de: 'Deine Profile', en: 'Your profiles' },
  hint: {
    de: 'Drei getrennte Spielstände. Wähle dein Profil.',
    en: 'Three separate saves. Choose your profile.',
  },
  slot: { de: 'Spielstand', en: 'Save slot' },
  fresh: { de: 'Neues Profil', en: 'New profile' },
  empty: { de: 'Ein neues Abenteuer beginnen', en: 'Begin a new adventure' },
  continueSetup: { de: 'Einrichtung fortsetzen', en: 'Continue setup' },
  rename: { de: 'Umbenennen', en: 'Rename' },
  remove: { de: 'Löschen', en: 'Delete' },
  back: { de: 'Zurück', en: 'Back' },
  toTitle: { de: 'Zum Titelbildschirm', en: 'Back to title' },
  create: { de: 'Profil anlegen', en: 'Create profile' },
  renameTitle: { de: 'Dein Nickname', en: 'Your nickname' },
  name: { de: 'Nickname', en: 'Nickname' },
  nameHint: {
    de: 'So heißt du in der Lobby und so können deine Pets dich ansprechen.',
    en: 'This is your name in the lobby and how your pets can address you.',
  },
  save: { de: 'Profil speichern', en: 'Save profile' },
  migrate: { de: 'Deinen Spielstand übernehmen', en: 'Keep your existing save' },
  migrateHint: {
    de: 'Dein bisheriger Fortschritt bleibt erhalten. Gib einmal deinen Nicknamen ein, um diesen Spielstand deinem ersten Profil zuzuordnen.',
    en: 'Your progress will be kept. Enter your nickname once to assign this save to your first profile.',
  },
  migrateSave: { de: 'Übernehmen und spielen', en: 'Keep save and play' },
  deleteTitle: { de: 'Dieses Profil löschen?', en: 'Delete this profile?' },
  deleteHint: {
    de: 'Nur dieser Spielstand wird gelöscht. Die anderen Profile bleiben erhalten.',
    en: 'Only this save will be deleted. Your other profiles will be kept.',
  },
  deleteYes: { de: 'Profil endgültig löschen', en: 'Permanently delete profile' },
  cancel: { de: 'Abbrechen', en: 'Cancel' },
  retry: { de: 'Erneut laden', en: 'Reload' },
  profilesSetting: { de: 'Profile wechseln', en: 'Switch profiles' },
  profilesHint: { de: 'Drei eigene Spielstände mit Nicknamen', en: 'Three separate saves with nicknames' },
} satisfies Record<string, Pair>

/**
 * The record type demands a text for each kind of failure. The name text spells out 1–14, while
 * the input takes its limit from `NICKNAME_LENGTH`, so a change of the constant has to be repeated
 * in these words.
 */
const FAILURES: Record<ProfileFailure, Pair> = {
  name: {
    de: 'Bitte 1–14 Zeichen verwenden, ohne unsichtbare Steuerzeichen.',
    en: 'Please use 1–14 characters, without invisible control characters.',
  },
  read: {
    de: 'Deine Spielstände konnten nicht sicher geladen werden. Sie werden nicht überschrieben.',
    en: 'Your saves could not be loaded safely. They will not be overwritten.',
  },
  changed: {
    de: 'Der Speicherstand hat sich geändert. Bitte wähle noch einmal.',
    en: 'The stored state has changed. Please choose again.',
  },
  write: {
    de: 'Der Spielstand konnte nicht sicher gespeichert werden. Bitte versuche es erneut.',
    en: 'The save could not be stored safely. Please try again.',
  },
}

const say = (key: keyof typeof TEXTS) => tx(TEXTS[key])

/**
 * Null means closed; only `open` and `close` assign it.
 */
let panel: HTMLElement | null = null

const pickerIsOpen = () => panel !== null

/**
 * Returns the existing panel when one is up, so `cover` runs once per opening however many views
 * follow, and one `uncover` in `close` matches it.
 */
function open(): HTMLElement {
  if (panel) return panel
  cover('profiles')
  panel = h('div', { id: 'profiles007', role: 'dialog', 'aria-modal': 'true', tabindex: -1 })
  // The way back, or the no to a question, is the first quiet button
  panel.addEventListener('keydown', ({ key }) => {
    // The rename buttons on the profile cards are ghost buttons too, but they come after the way
    // back in the document.
    if (key === 'Escape') $('#profiles007 .btn.ghost')?.click()
  })
  document.body.append(panel)
  return panel
}

/**
 * Leaves early when already closed, so `uncover` does not run without its `cover`.
 */
function close(): void {
  if (!panel) return
  panel.remove()
  panel = null
  uncover('profiles')
}

/**
 * Clearing `entered` also ends the state that `ready` calls beginning, so the back key no longer
 * leads from the title into the picker.
 */
function backToTitle(): void {
  close()
  setEntered(false)
  showWelcome()
}

/** One page of the panel: a way back, the heading, and a place for problems. */
function page(back: [keyof typeof TEXTS, () => void] | null, heading: string, hint: string): HTMLElement {
  const root = open()
  // The element may be left over from an earlier view, so its language and label are renewed with
  // each page.
  root.lang = LANG
  root.setAttribute('aria-label', say('title'))
  // Both ids belong to elements appended further down; they are in place before the dialog takes
  // focus.
  root.setAttribute('aria-describedby', 'profile007-heading profile007-hint')
  root.replaceChildren()
  const body = h('div', { cls: 'profiles-page' })
  if (back) body.append(button(say(back[0]), back[1], 'ghost'))
  // Heading and hint are handed on as markup, so a caller has to escape player text first, as
  // `confirmRemove` does with the nickname.
  body.append(
    h('small', { cls: 'profiles-brand' }, 'Zibbo · Vortel Studio'),
    h('h1', { id: 'profile007-heading' }, heading),
    h('p', { id: 'profile007-hint', cls: 'profiles-hint' }, hint),
    h('p', { id: 'profile007-error', role: 'alert' }),
  )
  root.append(body)
  root.scrollTop = 0
  // The button that led here was removed with the old view, and focus with it. Focusing the panel
  // keeps Escape arriving at its key listener.
  root.focus({ preventScroll: true })
  return body
}

/**
 * The label is plain text and is escaped here. `attrs` is spread last, so an entry in it would win
 * over the type or class.
 */
function button(label: string, act: () => void, cls = '', attrs: Record<string, string> = {}): HTMLElement {
  const element = h('button', { type: 'button', cls: `btn ${cls}`, ...attrs }, esc(label))
  element.onclick = act
  return element
}

/**
 * Fills the alert line that `page` left empty; the change of its text is what makes a screen
 * reader announce it. With no view on screen there is no such line and nothing happens.
 */
function showProblem(failure: ProfileFailure): void {
  const box = $('#profile007-error')
  if (!box) return
  box.textContent = tx(FAILURES[failure])
  box.scrollIntoView({ block: 'nearest' })
}

/** While a change is being stored nothing can be pressed; after a failure everything can be again. */
function change(commit: () => boolean): void {
  // The list is taken before the commit, so exactly the controls disabled here are enabled again
  // on failure. If the failure handler has drawn a new view meanwhile, its fresh buttons were
  // never disabled. After a success they stay disabled, so a second press cannot start another
  // change.
  const controls = [...(panel?.querySelectorAll<HTMLButtonElement | HTMLInputElement>('button, input') ?? [])]
  for (const control of controls) control.disabled = true
  if (!commit()) for (const control of controls) control.disabled = false
}

/**
 * Each field is optional because a parked save may lack it; a slot without a save is passed as an
 * empty object.
 */
type Summary = Partial<Pick<GameState, 'onboarded' | 'pets' | 'activeIdx' | 'mode' | 'stats'>>

/** A profile in one line: its pets, its difficulty and the games it has played. */
export function summary(state: Summary): string {
  // An empty object ends here too, so a profile without a save reads as one still being set up.
  if (!state.onboarded) return say('continueSetup')
  const pets = Array.isArray(state.pets) ? state.pets.length : 0
  const games = numberOr(state.stats?.games, 0)
  const english = LANG === 'en'
  const petWord = pets === 1 ? (english ? 'pet' : 'Pet') : english ? 'pets' : 'Pets'
  const gameWord = games === 1 ? (english ? 'game' : 'Spiel') : english ? 'games' : 'Spiele'
  // A missing or unknown mode is shown as standard.
  const mode = t(`md_${isMode(state.mode) ? state.mode : 'standard'}`)
  // With one pet and three games in English this gives "1 pet", the mode's text and "3 games",
  // joined by dots.
  return `${pets} ${petWord} · ${mode} · ${games} ${gameWord}`
}

/** A happy pet, or '' where a parked save is too bent to draw it: its profile can be chosen all the same. */
function portrait(pet: () => PetRecord | undefined, uid: string): string {
  // The pet comes as a function so that finding it also happens inside the `try`: an error in
  // `leaderOf` is caught just like one in the drawing.
  try {
    const found = pet()
    return found ? petSVG({ ...looksOf(found), emotion: 'happy', uid }) : ''
  } catch {
    return ''
  }
}

/** Who waits in a profile: its active pet, or the egg of an adventure that has yet to begin. */
const whoWaits = (slot: ProfileSlot | null, state: Summary): string =>
  (slot && portrait(() => leaderOf(state), `waits-${slot.id}`)) || ic('egg')

/**
 * `index` counts from 0 and is shown plus one, so index 0 is labelled as save slot 1. For an empty
 * slot `state` has no effect on the card.
 */
function slotCard(slot: ProfileSlot | null, index: number, state: Summary): HTMLElement {
  const name = slot?.nickname ?? say('fresh')
  const about = slot ? summary(state) : say('empty')
  const card = h('div', { cls: `card profile-card ${slot ? '' : 'free'}` })
  const main = h(
    'button',
    {
      type: 'button',
      cls: 'profile-main',
      'data-profile-slot': index,
      'aria-label': `${say('slot')} ${index + 1} · ${name}`,
      'aria-description': about,
    },
    `<i data-number="${index + 1}">${whoWaits(slot, state)}</i><span data-about="${esc(about)}"><b>${esc(name)}</b></span>`,
  )
  // A taken slot is selected by its id; an empty one has no id yet, so the form for a new profile
  // gets its index.
  main.onclick = () => (slot ? change(() => profileStore.select(slot.id)) : nicknameForm('create', index))
  card.append(main)
  if (slot) {
    const row = h('div', { cls: 'profile-tools' })
    const tool = (text: 'rename' | 'remove', act: () => void, cls: string) =>
      button(say(text), act, cls, { 'aria-label': `${say(text)}: ${name}` })
    row.append(
      tool('rename', () => nicknameForm('rename', slot.id, slot.nickname), 'ghost'),
      tool('remove', () => confirmRemove(slot, state), 'profile-remove'),
    )
    card.append(row)
  }
  return card
}

/**
 * Draws one of three views: the migration form for a legacy save, a lone reload button for
 * unreadable storage, or the cards.
 */
export function showPicker(): void {
  const stored = readStored()
  if (stored.kind === 'legacy') {
    nicknameForm('migrate', 0)
    return
  }
  const body = page(['toTitle', backToTitle], say('title'), say('hint'))
  // No card is offered here, so nothing can be selected, renamed or deleted while the saves cannot
  // be read.
  if (stored.kind === 'unreadable') {
    showProblem('read')
    body.append(button(say('retry'), () => location.reload(), 'mint'))
    return
  }
  const profiles = stored.state.profiles007 as Profiles | undefined
  // Storage without a profile record yields three empty slots.
  const slots = profiles?.slots ?? [null, null, null]
  // The active profile lives at the top level of the stored state, the others in their slot's
  // `save`. Without a profile record an empty slot matches as well, since both ids are undefined,
  // but `slotCard` does not use the state of an empty slot.
  const stateOf = (slot: ProfileSlot | null) =>
    slot?.id === profiles?.activeId ? stored.state : (slot?.save ?? {})
  body.append(...slots.map((slot, index) => slotCard(slot, index, stateOf(slot))))
  // Runs after the cards are appended, because the selector searches the document. Pictures
  // without an element whose id ends in `-rig` are left as they are.
  for (const portrait of $$<SVGSVGElement>('#profiles007 i > svg:has([id$="-rig"])')) facePortrait(portrait)
}

type FormKind = 'create' | 'rename' | 'migrate'

const FORMS: Record<
  FormKind,
  [title: keyof typeof TEXTS, hint: keyof typeof TEXTS, save: keyof typeof TEXTS]
> = {
  create: ['create', 'nameHint', 'save'],
  rename: ['renameTitle', 'nameHint', 'save'],
  migrate: ['migrate', 'migrateHint', 'migrateSave'],
}

/**
 * `target` is the slot index when creating and the slot id when renaming; migrating does not use
 * it.
 */
function nicknameForm(kind: FormKind, target: number | string, nickname = ''): void {
  const [title, hint, saveText] = FORMS[kind]
  // For a migration the way back is the title: `showPicker` would find the same legacy save and
  // open this form again.
  const back: [keyof typeof TEXTS, () => void] =
    kind === 'migrate' ? ['back', backToTitle] : ['back', showPicker]
  const body = page(back, say(title), say(hint))
  const form = h(
    'form',
    {},
    `<label for="profile007-name">${say('name')}</label>
    <input id="profile007-name" name="nickname" autocomplete="nickname" maxlength="${NICKNAME_LENGTH}">`,
  ) as HTMLFormElement
  const field = form.querySelector('input')!
  // Set as a property rather than written into the markup above, so quotes in a nickname need no
  // escaping.
  field.value = nickname
  // Appending an element that is already in the page moves it: the alert line goes from below the
  // hint to between the field and the button.
  form.append(
    $('#profile007-error')!,
    h('button', { id: 'profile007-save', type: 'submit', cls: 'btn mint' }, say(saveText)),
  )
  form.onsubmit = event => {
    event.preventDefault()
    const name = field.value
    // Tested before `change`, so a refused name leaves the field enabled for correction. The store
    // receives the name as typed, not the normalized one.
    if (!normalizeNickname(name)) return showProblem('name')
    change(() => {
      if (kind === 'migrate') return profileStore.migrate(name)
      if (kind === 'rename') return profileStore.rename(String(target), name)
      return profileStore.create(Number(target), name)
    })
  }
  body.append(form)
  // Comes last, because a field outside the document cannot take focus and `page` has just given
  // it to the panel.
  field.focus({ preventScroll: true })
}

/** Who would be gone with a profile. */
function petsOf(state: Summary): HTMLElement {
  // As they would come into the game: a parked save may be bent
  const pets = repairPets(state.pets)
  // The index makes each portrait's `uid` different within the list.
  const portraits = pets.map(
    (pet, i) => `<li>${portrait(() => pet, `farewell-${i}`)}<b>${esc(pet.name)}</b></li>`,
  )
  return h('ul', { cls: 'profile-pets' }, portraits.join(''))
}

function confirmRemove(slot: ProfileSlot, state: Summary): void {
  // There is no way back above the question, so the first ghost button is the cancel below and
  // Escape means no.
  const body = page(null, say('deleteTitle'), `${esc(slot.nickname)} · ${say('deleteHint')}`)
  body.append(petsOf(state))
  for (const portrait of $$<SVGSVGElement>('#profiles007 .profile-pets svg')) fitPortrait(portrait)
  const yes = button(say('deleteYes'), () => change(() => profileStore.remove(slot.id)), 'danger')
  body.append(button(say('cancel'), showPicker, 'ghost'), yes)
  clearOfFinger(yes)
  restAtFirst(yes)
}

/** The row that leads here from the More menu and from the settings. */
const profilesRow = wayRow({
  id: 'profiles007-settings',
  place: 'profiles',
  icon: 'social-friends',
  name: TEXTS.profilesSetting,
  hint: TEXTS.profilesHint,
  open: () => void profileStore.openPicker(),
})

/** Onboarding offers the way to another profile below its content. */
function offerSwitchInBoarding(): void {
  // Runs again whenever the children of the onboarding element change. Appending the button is
  // such a change itself; the check for its id ends that round. When a new step replaces the
  // content and the button with it, the next run adds it again.
  const boarding = $('#boarding')
  if (!boarding?.firstChild || $('#profile007-onboarding-back')) return
  if (!entered || S.onboarded) return
  boarding.append(
    button(say('profilesSetting'), () => profileStore.openPicker(), 'ghost', {
      id: 'profile007-onboarding-back',
    }),
  )
}

export function install(): void {
  addMenuRow('profiles', profilesRow)
  addSettingsCard('profiles', profilesRow)
  profileStore.showPicker.fill(showPicker)
  profileStore.isOpen.fill(pickerIsOpen)
  stopRuntime.on(stopMusic)
  // Only the view with the cards is redrawn after a `changed` failure; in a form the typed
  // nickname stays.
  profileFailed.fill(failure => {
    if (!pickerIsOpen()) {
      toast(tx(FAILURES[failure]), 'help')
      return
    }
    // Another window has changed what there is to choose from
    if (failure === 'changed' && $('#profiles007 .profile-card')) showPicker()
    // Has to follow the redraw, since a new page begins with an empty alert line.
    showProblem(failure)
  })
}

export function ready(): void {
  const isBeginning = () => entered && !S.onboarded
  closeOnBack('profiles', {
    // The back key also counts as taken during unfinished onboarding: there it opens the picker,
    // and with the picker open it leads to the title.
    isOpen: () => pickerIsOpen() || isBeginning(),
    close: () => (pickerIsOpen() ? backToTitle() : profileStore.openPicker()),
  })
  const boarding = $('#boarding')
  if (boarding) new MutationObserver(offerSwitchInBoarding).observe(boarding, { childList: true })
  // The observer reports later changes only, so content that is already there needs this direct
  // call.
  offerSwitchInBoarding()
}
