/*
 * Paints what waits for the player among friends: numbers on the navigation, the pause button and
 * the rows of friends, and up to two chips with an invitation and a message. paintInbox reads
 * everything anew from inboxClient and may be called as often as one likes, since badge and chip
 * find what they drew before and change, move or remove it. Nothing is remembered here outside the
 * page itself.
 */
import { $, h } from '../../core/dom'
import { type Pair, tx } from '../../core/texts'
import { cur } from '../../games/run'
import { syncTopbarLayout } from '../../shell/clearances'
import { show } from '../../shell/screens'
import { paragraph } from '../controls'
import { gameName } from '../game-name'
import { newsLine } from '../news-line'
import { RULE_VERSION } from '../rule-version'
import { type InboxInvitation, inboxClient } from './inbox-client'
import { respondInvitation } from './invitations'
import { button, friendsAreShown, page, run, views } from './screen'

const TEXTS = {
  unread: { de: 'ungelesene Nachrichten', en: 'unread messages' },
  friendUnread: { de: 'ungelesen', en: 'unread' },
  players: { de: ' Spieler', en: ' players' },
  otherRules: {
    de: 'Beide brauchen dieselbe Spielversion.',
    en: 'Both players need the same game version.',
  },
  accept: { de: 'Annehmen', en: 'Accept' },
  decline: { de: 'Ablehnen', en: 'Decline' },
  from: { de: 'Nachricht von ', en: 'Message from ' },
} satisfies Record<string, Pair>

/** Puts a number on something, or takes it away. */
function badge(place: HTMLElement | null, mark: string, text: string, label = text): void {
  // The mark is an attribute that serves as the badge's identity within its place, so that a
  // second painting finds the first badge instead of adding another.
  const before = place?.querySelector<HTMLElement>(`[${mark}]`)
  if (!place || !text) {
    before?.remove()
    return
  }
  const sign = before ?? h('span', { cls: 'social-badge', [mark]: '' })
  if (sign.textContent !== text) sign.textContent = text
  sign.setAttribute('aria-label', label)
  if (!before) place.append(sign)
}

/**
 * Invitations that the player sent or has already accepted wait for somebody else and are not
 * counted.
 */
const waits = ({ state, outgoing, accepted }: InboxInvitation) =>
  state === 'pending' && !outgoing && !accepted

/** A line with something that waits; without a place, or below a game, there is none. */
function chip(id: string, place: HTMLElement | null, mark: string, fill: (chip: HTMLElement) => void): void {
  // Searched in the whole document, not in the place: a chip that belongs elsewhere by now is
  // moved there with its buttons instead of being drawn twice.
  const before = document.getElementById(id)
  if (!place || cur) {
    before?.remove()
    return
  }
  const element = before ?? h('div', { id, cls: 'chip social-chip', role: 'status' })
  if (element.parentElement !== place) place.append(element)
  // The same mark means the same content. Leaving it alone keeps the buttons that a player may be
  // about to tap; anything fill shows must therefore be part of the mark.
  if (element.dataset.drawn === mark) return
  element.dataset.drawn = mark
  element.replaceChildren()
  fill(element)
}

function drawInvitation(element: HTMLElement, invitation: InboxInvitation): void {
  const { nickname, options } = invitation
  const { mode, players } = options
  // The number of players is named from three on; a game for two shows just the nickname and the
  // game.
  const text = [nickname, gameName(mode), ...(players > 2 ? [players + tx(TEXTS.players)] : [])]
  const accept = button(tx(TEXTS.accept), () => respondInvitation(invitation, 'accept'), 'mint')
  element.append(paragraph(text.join(' · ')))
  // With other rules the invitation can't be accepted, but declining stays possible.
  if (options.ruleVersion !== RULE_VERSION) {
    accept.disabled = true
    element.append(paragraph(tx(TEXTS.otherRules), 'social-note'))
  }
  element.append(
    accept,
    button(tx(TEXTS.decline), () => respondInvitation(invitation, 'decline'), 'ghost'),
  )
}

/** Shows everywhere what waits for the player among friends. */
export function paintInbox(): void {
  const asked = inboxClient.invitations.filter(waits)
  // Invitations count like messages: two unread messages and one invitation make 3. At zero the
  // text is empty, which makes badge remove the sign.
  const total = inboxClient.total() + asked.length
  const text = total ? String(total) : ''
  for (const place of ['#nav-friends', '#g-pause'])
    badge($(place), 'data-unread04', text, `${total} ${tx(TEXTS.unread)}`)
  for (const row of document.querySelectorAll<HTMLElement>('#scr-friends [data-player]')) {
    const unread = inboxClient.unread(row.dataset.player!)
    const words = unread ? `${unread} ${tx(TEXTS.friendUnread)}` : ''
    badge(row.querySelector('.social-who'), 'data-friend-unread04', words)
  }
  const line = friendsAreShown() ? null : newsLine()
  const [first] = asked
  // The list of friends shows invitations itself; whoever writes to a friend reads there what comes
  const place = line ?? ($('#social-invitations') ? null : page())
  // Just the first waiting invitation gets a chip. Without one the place is null, so chip removes
  // the old one and never calls fill with undefined.
  chip('social-invite04', first ? place : null, JSON.stringify(first), element =>
    drawInvitation(element, first),
  )
  const friend = inboxClient.newest()
  // The line is null while friends are shown, so this notice disappears there. The total is part
  // of the mark because the caption repeats it.
  chip('social-notice04', friend ? line : null, `${friend?.id} ${total}`, element => {
    const open = async () => {
      // Asked again at the tap, as a game may have begun since the chip was drawn.
      if (cur || !friend) return
      show('friends')
      await views.chat(friend)
    }
    const notice = button(`${tx(TEXTS.from)}${friend?.nickname} · ${total}`, () => run(open), 'plain')
    element.append(notice)
  })
  // Comes last, when the chips have been added or removed.
  syncTopbarLayout()
}
