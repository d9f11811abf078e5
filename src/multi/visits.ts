/*
 * Puts the card for playing with distant friends on the family page and connects its buttons with
 * the dialogs for codes. A visit code that is typed in is parsed and handed to welcome, which lets
 * the guest in and opens the home screen; other codes get a hint where they belong. Duels and
 * relays share one dialog, told apart by their kind. install adds the texts and hooks the card to
 * the drawing of the family, and published offers the same actions by name.
 */
import { ic } from '../art/icons/interface'
import { sfx } from '../audio/sound'
import { familyDrawn } from '../care/family'
import { DEBUG, h } from '../core/dom'
import { addTextRows, t, tx } from '../core/texts'
import { RELAY_GOAL } from '../economy/awards/solo-results'
import { GIFT_CODE } from '../economy/gift-dialog'
import type { RoundKind } from '../games/code-offer'
import { askForCode, codeDialog } from '../shell/codes'
import { dlg } from '../shell/dialog'
import { show } from '../shell/screens'
import { toast } from '../shell/toasts'
import { during } from '../state/save'
import { headed, RELAY_SIGNS, relayText } from './relay-texts'
import { acceptRound, newRound, offers } from './relays'
import { ROUNDS, readRound } from './round-codes'
import { roundCode } from './round-results'
import { parseVisit, type VisitCode, visitCode, writeVisit } from './visit-codes'
import { startVisit } from './visitors'
import './visits.css'

/** A friend's pet comes to the home screen. */
export function welcome(visit: VisitCode): void {
  // The short names of the code become those of a guest. Difficulty, level and talents (m, k and
  // tl) are not handed on.
  const { s: sp, st, n, a, f, g } = visit
  // The cause holds the code written anew from what was read, so blanks around the typed text
  // don't get into it.
  const cause = { action: 'visit-code', code: writeVisit(visit) } as const
  const came = during(cause, () => startVisit({ sp, st, n, a, f, g }, true))
  // The home screen opens only if the action went through and the guest was really let in.
  if (came.ok && came.result) show('home')
}

const showVisitCode = () =>
  codeDialog(`${ic('heart', 'icx')} ${t('visit_show')}`, t('visit_show_d'), visitCode())

/** Codes that have a place of their own on the same card, by how they begin. */
const ELSEWHERE: readonly (readonly [begins: string, place: () => string])[] = [
  [ROUNDS.duel.prefix, () => relayText('duel', 'title')],
  [ROUNDS.relay.prefix, () => relayText('relay', 'title')],
  ['PETGIFT.', () => tx(GIFT_CODE)],
]

function noVisit(code: string): string {
  // Blanks are trimmed as the readers do it, and just the beginning counts: a damaged code that
  // starts with “PETDUEL.” is still sent to the duel. A damaged visit code matches no entry and
  // gets the general answer.
  const place = ELSEWHERE.find(([begins]) => code.trim().startsWith(begins))?.[1]()
  if (!place) return t('visit_bad')
  return tx({ de: `Dieser Code gehört zu „${place}“.`, en: `This code belongs to “${place}”.` })
}

const enterVisitCode = () =>
  askForCode(`${ic('mailcode', 'icx')} ${t('visit_enter')}`, 'PETVISIT.…', code => {
    const visit = parseVisit(code)
    if (visit) welcome(visit)
    else {
      toast(noVisit(code), 'help')
      sfx('bad')
    }
  })

/** Playing a round for a friend, or one of theirs. */
function openRounds(kind: RoundKind): void {
  // Both the hint in the empty field and the reader follow the kind, so a duel asks for
  // “PETDUEL.…” and a relay for “PETKOOP.…”.
  const enter = () =>
    askForCode(headed(kind, 'enter'), `${ROUNDS[kind].prefix}…`, code => acceptRound(kind, code))
  dlg({
    title: headed(kind),
    text: relayText(kind, 'hint'),
    btns: [
      { label: relayText(kind, 'new'), cls: 'mint', cb: () => newRound(kind) },
      { label: relayText(kind, 'enter'), cls: 'lilac', keep: true, cb: enter },
      { label: t('close'), cls: 'ghost' },
    ],
  })
}

/** Where friends far away meet by codes. Gifts have their place there as well. */
function addCard(page: HTMLElement): void {
  const card = h(
    'section',
    { cls: 'card note', id: 'visitcard' },
    `<h2>${ic('heart', 'icx')} ${t('visit_title')}</h2><small>${t('visit_hint')}</small>
    <div class="button-row"><button type="button" class="btn lilac" id="v-show">${t('visit_show')}</button>
      <button type="button" class="btn ghost" id="v-enter">${t('visit_enter')}</button>
      ${friendButton('v-duel', RELAY_SIGNS.duel.icon, relayText('duel', 'title'))}
      ${friendButton('v-koop', RELAY_SIGNS.relay.icon, relayText('relay', 'title'))}</div>`,
  )
  // Buttons are looked up inside the card, which works before it is on the page. The id must be
  // one of those in the markup above, or setting onclick throws.
  const on = (id: string, act: () => void) => {
    card.querySelector<HTMLElement>(`#${id}`)!.onclick = () => {
      sfx('pop')
      act()
    }
  }
  on('v-show', showVisitCode)
  on('v-enter', enterVisitCode)
  on('v-duel', () => openRounds('duel'))
  on('v-koop', () => openRounds('relay'))
  page.append(card)
}

const friendButton = (id: string, icon: string, label: string) =>
  `<button type="button" class="tile" id="${id}">${ic(icon)}<b>${label}</b></button>`

/**
 * The actions of one kind of round, with the kind already filled in, so that duel and relay can't
 * drift apart.
 */
const byName = (kind: RoundKind) => ({
  accept: (code: string) => acceptRound(kind, code),
  parse: (code: string) => readRound(kind, code),
  code: (seed: number, score: number) => roundCode(kind, seed, score),
  dialog: () => openRounds(kind),
})

export const published = {
  visitCode,
  FernDuel: { ...byName('duel'), newChallenge: () => newRound('duel') },
  KoopRelay: { ...byName('relay'), newRelay: () => newRound('relay'), TARGET: RELAY_GOAL },
  Games: {
    // A getter reads the offer at the moment somebody asks; a plain field would keep the value
    // from when this module was loaded.
    get challenge() {
      return offers.duel
    },
    get koop() {
      return offers.relay
    },
  },
  ...(DEBUG && { PETDBG: { visitCode, duelCode: byName('duel').code } }),
}

export function install(): void {
  // The card and its dialogs ask for these texts by key, so the rows are added before the card is
  // hooked up.
  addTextRows([
    ['visit_title', 'Besuch', 'Visit'],
    [
      'visit_hint',
      'Tauscht eure Codes, dann besucht das Tier deiner Liebsten deine Wiese!',
      "Swap codes, then your loved one's pet visits your meadow!",
    ],
    ['visit_show', 'Meinen Besuchs-Code zeigen', 'Show my visit code'],
    ['visit_enter', 'Code eingeben', 'Enter code'],
    ['visit_bad', 'Diesen Code versteht niemand hier…', 'Nobody here understands this code…'],
  ])
  familyDrawn.on(addCard)
}
