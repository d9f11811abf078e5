/*
 * Shows the journal of goals with its badges and egg choices, and lets the player claim them. The
 * rows are worked out from the game state each time the dialog opens, and the cards are plain
 * markup whose buttons carry an id or a kind. Their taps run a claim as a transaction that works
 * out the rows afresh. A claimed badge opens the journal again in its new state, while a claimed
 * egg leads on to the egg choice.
 */
import { ic } from '../art/icons/interface'
import { PetArt } from '../art/painted/pictures'
import { petSVG } from '../art/pet/pet'
import { sfx } from '../audio/sound'
import { $$ } from '../core/dom'
import { own } from '../core/numbers'
import { type Pair, t, tx } from '../core/texts'
import { dlg } from '../shell/dialog'
import { wayRow } from '../shell/pages/card-places'
import { addMenuRow } from '../shell/pages/more'
import { closePortrait } from '../shell/portrait-frame'
import { toast } from '../shell/toasts'
import { activePet, S } from '../state/game-state'
import { atomic } from '../state/transactions'
import { openEggChoice, openJournal } from './calendar-dialog'
import type { ChoiceKind } from './login-calendar'
import { claimBadge, claimEgg, current, eggReady, type Family, type JournalRow } from './task-journal'
import './task-dialog.css'

const TITLE = { de: 'Aufgabenbuch', en: 'Challenge journal' }
const MENU = {
  de: 'Aufgabenbuch · Ziele und Auszeichnungen',
  en: 'Challenge journal · Goals and badges',
}
/**
 * The keys earned, claim and open are also the states of a card: rowCard picks its button text by
 * them, and both kinds of card use them as class names.
 */
const TEXTS = {
  intro: {
    de: 'Entdecke, spiele und kümmere dich. Jede Auszeichnung und jede Ei-Auswahl gibt es einmal pro Profil. Deine Ziele verfallen nicht.',
    en: 'Explore, play and care. Each badge and egg choice is available once per profile. Your goals never expire.',
  },
  earned: { de: 'Auszeichnung erhalten', en: 'Badge earned' },
  claim: { de: 'Auszeichnung abholen', en: 'Claim badge' },
  open: { de: 'Noch offen', en: 'In progress' },
  eggs: { de: 'Besondere Freundschaften', en: 'Special friendships' },
  received: { de: 'Bereits erhalten', en: 'Already received' },
  choose: { de: 'Ei-Auswahl öffnen', en: 'Choose an egg' },
  resume: { de: 'Offene Ei-Auswahl fortsetzen', en: 'Continue pending egg choice' },
  unavailable: { de: 'Ei-Auswahl noch nicht verfügbar.', en: 'Egg choice is not available yet.' },
} satisfies Record<string, Pair>

/**
 * The order within an entry is fixed, as eggCard takes it apart by position. The kind travels
 * through the button's data attribute to chooseEgg.
 */
const EGGS: [kind: ChoiceKind, icon: string, title: Pair, text: Pair][] = [
  [
    'legendary',
    'egg',
    { de: 'Legendäre Ei-Auswahl', en: 'Legendary egg choice' },
    {
      de: 'Erfülle Einstiegsziele aus vier Aufgabenfamilien.',
      en: 'Complete entry goals in four challenge families.',
    },
  ],
  [
    'mystic',
    'fxsparkle',
    { de: 'Mystische Ei-Auswahl', en: 'Mythic egg choice' },
    {
      de: 'Erfülle alle sechs Einstiegsziele und vier Meisterziele.',
      en: 'Complete all six entry goals and four mastery goals.',
    },
  ],
]

const ICONS: Record<Family, string> = {
  skill: 'gamepad',
  planning: 'cardback',
  care: 'heart',
  explore: 'map',
  collection: 'book',
  garden: 'sprout',
}

function banner(): string {
  // Without the picture there is no banner at all, and the pet isn't drawn either.
  const picture = PetArt.url('ui-task-journal-042')
  if (!picture) return ''
  // With no active pet a mopsi of the stage kid stands in.
  const { species = 'mopsi', stage = 'kid', acc = [], form } = activePet() ?? {}
  const drawing = petSVG({ species, stage, acc, form, emotion: 'happy', uid: 'tasks042-pet' })
  return `<div class="task-banner" aria-hidden="true" style="background-image:url('${picture}')">${drawing}</div>`
}

function rowCard({ id, family, goals, ready, claimed, name }: JournalRow): string {
  // Claimed wins over ready, so a badge already taken can't be offered a second time; only the
  // state claim leaves the button enabled.
  const state = claimed ? 'earned' : ready ? 'claim' : 'open'
  const lines = goals.map(goal => {
    // Capped at the goal, so 7 of 5 reads 5 / 5 and the bar stops at 100%, while 2 of 5 fills 40%.
    const reached = Math.min(goal.value, goal.needed)
    return `<small>${tx(goal)}: ${reached} / ${goal.needed}</small><span class="progress"><i style="width:${(100 * reached) / goal.needed}%"></i></span>`
  })
  return `<article class="task ${state}">${ic(claimed ? 'trophy' : ICONS[family])}<div><b>${tx(name)}</b>${lines.join('')}</div>
    <button type="button" class="btn ${ready ? 'mint' : 'ghost'}" data-task="${id}"${state === 'claim' ? '' : ' disabled'}>${tx(TEXTS[state])}</button></article>`
}

function eggCard(rows: JournalRow[], [kind, icon, title, text]: (typeof EGGS)[number]): string {
  // Relies on login120 being there already; drawing the cards without it would throw.
  const { lifetime, pendingEgg } = S.login120!
  const had = Boolean(own(lifetime, kind))
  // A pending choice blocks both kinds of egg until it is settled; the button above the cards
  // resumes it.
  const ready = !had && !pendingEgg && eggReady(S, kind, rows)
  const label = tx(had ? TEXTS.received : ready ? TEXTS.choose : TEXTS.open)
  return `<article class="task ${had ? 'earned' : ready ? 'claim' : 'open'}">${ic(icon)}<div><b>${tx(title)}</b><small>${tx(text)}</small></div>
    <button type="button" class="btn ${ready ? 'mint' : 'ghost'}" data-task-egg="${kind}"${ready ? '' : ' disabled'}>${label}</button></article>`
}

/** Everything one can aim for, and what has been reached. */
export function show(): void {
  const rows = current(S)
  const pending = S.login120!.pendingEgg
    ? `<button type="button" id="tasks042-pending" class="btn lilac">${tx(TEXTS.resume)}</button>`
    : ''
  dlg({
    title: tx(TITLE),
    html: `${banner()}<p class="dlg-text">${tx(TEXTS.intro)}</p>${pending}
      <div class="tasks">${rows.map(rowCard).join('')}</div>
      <h2>${tx(TEXTS.eggs)}</h2><div class="tasks">${EGGS.map(egg => eggCard(rows, egg)).join('')}</div>`,
    btns: [{ label: t('close'), cls: 'ghost' }],
    setup: dialog => {
      const pet = dialog.querySelector<SVGSVGElement>('.task-banner > svg')
      if (pet) closePortrait(pet)
      const resume = dialog.querySelector<HTMLElement>('#tasks042-pending')
      if (resume) resume.onclick = () => openEggChoice()
    },
  })
  // The buttons exist only once dlg has put the markup into the page, so they are bound after it.
  for (const button of $$('#dlg [data-task]')) button.onclick = () => takeBadge(button.dataset.task!)
  for (const button of $$('#dlg [data-task-egg]'))
    button.onclick = () => chooseEgg(button.dataset.taskEgg as ChoiceKind)
}

function takeBadge(id: string): void {
  // Read before show builds the dialog anew, and put back afterwards, so the player stays at the
  // badge just claimed.
  const { scrollTop } = document.querySelector('#dlg')!
  // The rows come from the state handed to the transaction and not from those on screen, which may
  // be out of date by now.
  if (!atomic(`task042:${id}`, state => claimBadge(state, id, current(state))).ok) {
    toast(t('unsaved'), 'help')
    return
  }
  show()
  document.querySelector('#dlg')!.scrollTop = scrollTop
  sfx('fanfare')
}

function chooseEgg(kind: ChoiceKind): void {
  // The choice opens only after the claim went through; if it fails for whatever reason, the
  // journal stays and a toast says the choice isn't available yet.
  if (atomic(`task042-egg:${kind}`, state => claimEgg(state, kind, current(state))).ok) openEggChoice()
  else toast(tx(TEXTS.unavailable), 'help')
}

export const published = { PetTasks042: { show } }

export function install(): void {
  // Fills the hook through which the calendar dialog's side can open this journal, so that it
  // needn't import it.
  openJournal.fill(show)
  addMenuRow('tasks', wayRow({ id: 'tasks042-open', place: 'tasks', icon: 'trophy', name: MENU, open: show }))
}
