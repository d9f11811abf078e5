/*
 * Builds the friends screen and decides what stands on it. openList, reached through views.list,
 * shows a card with one button while something is missing: friends being online, a sign-in or a
 * player ID. Otherwise it lays out the player's own ID, the add form and empty places, then
 * fetches. drawFriends and drawInvitations look up those places on the page, so they must be there
 * before the two are called.
 */
import { h } from '../../core/dom'
import { type Pair, tx } from '../../core/texts'
import { company } from '../company'
import { paragraph } from '../controls'
import { PetOnlineIdentity } from '../identity'
import { openPanel } from '../panel/panel'
import { copyPlayerId, isPlayerId } from '../player-id'
import { isSocial, setSocial } from '../services'
import { PetChat } from './chat-client'
import { drawFriends, sayPending } from './friend-rows'
import { PetFriends } from './friends-client'
import { drawInvitations, groupButton } from './invitation-cards'
import { begin, button, run, shell, status, views } from './screen'

const TEXTS = {
  title: { de: 'Freunde', en: 'Friends' },
  away: {
    de: 'Gehe für Freunde online, um Nachrichten und Einladungen zu empfangen, während die App geöffnet ist. Dein Spielstand bleibt lokal.',
    en: 'Go online for friends to receive messages and invitations while the app is open. Your save stays local.',
  },
  goOnline: { de: 'Für Freunde online', en: 'Go online for friends' },
  expired: {
    de: 'Deine Anmeldung ist abgelaufen. Melde dich neu an, dann findest du deine Freunde und Einladungen wieder. Deine lokalen Spiele bleiben verfügbar.',
    en: 'Your sign-in has expired. Sign in again to see your friends and invitations. Your local games remain available.',
  },
  signIn: { de: 'Neu anmelden', en: 'Sign in again' },
  noAccount: {
    de: 'Mit einem Konto kannst du Freunde hinzufügen, privat schreiben und zusammen spielen. Deine lokalen Spiele bleiben verfügbar.',
    en: 'With an account you can add friends, chat privately and play together. Your local games remain available.',
  },
  noPlayer: {
    de: 'Wähle im Konto zuerst die Spieler-ID für dieses Profil. Danach kannst du Freundschaftsanfragen senden und empfangen.',
    en: 'First select the player ID for this profile in your account. You can then send and receive friend requests.',
  },
  account: { de: 'Zum Konto', en: 'Open account' },
  id: { de: 'Deine Spieler-ID: ', en: 'Your player ID: ' },
  copy: { de: 'ID kopieren', en: 'Copy ID' },
  copied: { de: 'Spieler-ID kopiert.', en: 'Player ID copied.' },
  add: { de: 'Spieler-ID hinzufügen', en: 'Add player ID' },
  ask: { de: 'Anfragen', en: 'Send request' },
  reopen: { de: 'Freunde neu öffnen', en: 'Reopen friends' },
} satisfies Record<string, Pair>

/** A screen that says what is missing, and leads there. */
function drawGate(
  page: HTMLElement,
  text: Pair,
  label: Pair,
  go: () => unknown,
  mood = 'neutral',
): HTMLElement {
  const gate = h('div', { cls: 'card social-gate' }, company(mood))
  gate.append(paragraph(tx(text)), button(tx(label), go, 'mint'))
  page.append(gate)
  return gate
}

/**
 * Pressing the button and submitting the form end in the same handler, because onsubmit clicks the
 * button.
 */
function addForm(): HTMLElement {
  const form = h('form', { cls: 'social-add' })
  const name = tx(TEXTS.add)
  const field = h('input', {
    type: 'text',
    maxlength: 64,
    placeholder: name,
    'aria-label': name,
    autocomplete: 'off',
    autocapitalize: 'characters',
    spellcheck: 'false',
  }) as HTMLInputElement
  const ask = button(
    tx(TEXTS.ask),
    async () => {
      // ' ab12 ' is sent as 'AB12'. An ID that isPlayerId refuses throws in PetFriends.action
      // before any request, and the field keeps its text for correcting.
      const { refreshPending } = await PetFriends.action(field.value.trim().toUpperCase(), 'request')
      // Emptied even when refreshPending is true: the request has gone through then, and just the
      // list is behind.
      field.value = ''
      drawFriends()
      sayPending(refreshPending)
    },
    'mint',
  )
  form.onsubmit = event => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault()
    ask.click()
  }
  form.append(field, ask)
  return form
}

/**
 * The checks run in a fixed order, and the first that applies ends the method with its card.
 * Nothing is fetched for the list until all of them are passed.
 */
async function openList(): Promise<void> {
  // Taken before the first wait, so that a slow start can be told apart from a screen the player
  // has left meanwhile.
  const isShown = begin('list')
  PetChat.clear()
  const page = shell(tx(TEXTS.title))
  const { native, identity, isIn, hasLostSignIn } = PetOnlineIdentity
  // Only a plain false stops here. Any other answer goes on to PetFriends.start(), which looks
  // again after resumeServices().
  if (isIn && isSocial() === false) {
    const go = async () => {
      await setSocial(true)
      // Opening anew runs all checks again, so a missing player ID still gets its own card. If
      // setSocial fails, this isn't reached and the card stays.
      await openList()
    }
    drawGate(page, TEXTS.away, TEXTS.goOnline, go, 'sleepy')
    return
  }
  if (!native || !isIn) {
    const gate = hasLostSignIn
      ? drawGate(page, TEXTS.expired, TEXTS.signIn, () => openPanel(), 'sad')
      : drawGate(page, TEXTS.noAccount, TEXTS.account, () => openPanel(), 'happy')
    if (hasLostSignIn) gate.querySelector('p')!.dataset.signinExpired063 = 'true'
    return
  }
  const { publicId } = identity
  // Being signed in isn't enough: friends belong to a player, and the ID shown and copied below
  // has to be a valid one.
  if (!identity.playerId || !isPlayerId(publicId)) {
    drawGate(page, TEXTS.noPlayer, TEXTS.account, () => openPanel())
    return
  }
  const id = h('p', { cls: 'social-id' })
  const digits = h('b')
  digits.textContent = publicId
  id.append(tx(TEXTS.id), digits)
  const copy = async () => {
    await copyPlayerId(publicId)
    // Said after the wait, so a failed copy doesn't claim success.
    status(tx(TEXTS.copied))
  }
  const line = h('div', { cls: 'card social-own' })
  line.append(id, button(tx(TEXTS.copy), copy, 'ghost'))
  page.append(
    line,
    addForm(),
    groupButton(),
    h('div', { cls: 'social-list' }),
    h('div', { cls: 'social-nobody' }, company('neutral')),
    h('section', { id: 'social-invitations', cls: 'social-invitations' }),
  )
  // The frame with ID and form is already on the page while this waits. Friends are drawn before
  // the invitations are fetched, so they needn't wait for two more requests.
  await run(async () => {
    await PetFriends.start()
    if (!isShown()) return
    drawFriends()
    await drawInvitations()
  })
}

/** What was on the screen belonged to a connection or a player that is gone. */
export function drawReopen(): void {
  // Nothing is fetched here; the button starts openList, which goes through all its checks again.
  begin('list')
  const gate = h('div', { cls: 'card social-gate' }, company('sleepy'))
  gate.append(button(tx(TEXTS.reopen), openList, 'mint'))
  shell(tx(TEXTS.title)).append(gate)
}

export function install(): void {
  // friend-rows and invitations reach this screen through views.list. An import of openList would
  // close a circle, as this file already depends on both, on the second by way of the invitation
  // cards.
  views.list.fill(openList)
}
