/*
 * Draws the invitations below the friends and the button for inviting a group. drawInvitations
 * fetches pair challenges and group invitations, brings both into the shape of a Card and keeps a
 * card on the page while its signature is unchanged. The state of the row decides which buttons it
 * gets. Answering goes through respondInvitation, after which everything is fetched and drawn
 * again.
 */
import { ic } from '../../art/icons/interface'
import { sfx } from '../../audio/sound'
import { $, esc, h } from '../../core/dom'
import { isPlainMap, type PlainMap } from '../../core/numbers'
import { LANG, type Pair, tx } from '../../core/texts'
import { paragraph } from '../controls'
import { gameName } from '../game-name'
import { PetOnlineIdentity } from '../identity'
import { PetFriends } from './friends-client'
import { type Answerable, enterMatch, respondInvitation, WAITS, type Wish } from './invitations'
import { button, run, view, views, watchView } from './screen'

const TEXTS = {
  group: { de: 'Gruppe einladen', en: 'Invite group' },
  groupAbout: {
    de: 'bis zu 3 Freunde · Knuddel-Karten, Bombengarten, Pfotenflitz',
    en: 'up to 3 friends · Cuddle Cards, Bomb Garden, Paw Dash',
  },
  title: { de: 'Spieleinladungen', en: 'Game invitations' },
  over: { de: 'Partie beendet', en: 'Match finished' },
  join: { de: 'Mitspielen', en: 'Join' },
  cancel: { de: 'Abbrechen', en: 'Cancel' },
  decline: { de: 'Ablehnen', en: 'Decline' },
  open: { de: 'Zur Partie', en: 'Open match' },
} satisfies Record<string, Pair>

const STATES: Record<string, Pair> = {
  pending: { de: 'Wartet auf Antwort', en: 'Waiting for reply' },
  accepted: { de: 'Angenommen', en: 'Accepted' },
  expired: { de: 'Abgelaufen', en: 'Expired' },
  cancelled: { de: 'Abgebrochen', en: 'Cancelled' },
  declined: { de: 'Abgelehnt', en: 'Declined' },
}

export function groupButton(): HTMLElement {
  const element = h('button', { type: 'button', cls: 'btn social-group-invite' }) as HTMLButtonElement
  // The icon needs markup, so the two texts are escaped before they are put into it.
  element.innerHTML = `${ic('social-friends')}<span><b>${esc(tx(TEXTS.group))}</b><small>${esc(tx(TEXTS.groupAbout))}</small></span>`
  element.onclick = () => {
    sfx('click')
    void run(views.inviteGroup, element)
  }
  return element
}

interface Card extends Answerable {
  row: PlainMap
  isOver: boolean
  /** This player has said yes to a group and waits for the others. */
  hasAccepted: boolean
}

/**
 * Anything but a list gives an empty one, so an answer without invitations simply draws no cards.
 */
const maps = (list: unknown): PlainMap[] => (Array.isArray(list) ? list.filter(isPlainMap) : [])

function cardOf(row: PlainMap, kind: Card['kind']): Card {
  // A row without an options map still gets its card, with two players assumed.
  const options = (isPlainMap(row.options) ? row.options : { mode: '', players: 2 }) as unknown as Wish
  // A row without participants leaves me undefined, and hasAccepted becomes false.
  const me = maps(row.participants).find(one => one.publicId === PetOnlineIdentity.identity.publicId)
  return {
    row,
    kind,
    id: String(row.id),
    options,
    isOver: row.match_status === 'ended' || row.match_status === 'aborted',
    hasAccepted: me?.accepted === true,
  }
}

function answers(card: Card): HTMLElement[] {
  const { row, isOver, hasAccepted } = card
  const answer = (text: Pair, action: 'accept' | 'decline' | 'cancel', cls: string) =>
    button(
      tx(text),
      async () => {
        await respondInvitation(card, action)
        // If the answer has led away from the list, this returns before any request.
        await drawInvitations()
      },
      cls,
    )
  // An accepted invitation whose match is over gets past this and the next check without a button,
  // so its card just tells the state.
  if (row.state === 'accepted' && typeof row.match_id === 'string' && !isOver) {
    const matchId = row.match_id
    return [button(tx(TEXTS.open), () => enterMatch(matchId), 'mint')]
  }
  if (row.state !== 'pending') return []
  if (row.outgoing) return [answer(TEXTS.cancel, 'cancel', 'ghost')]
  // A group can stay pending after this player has agreed. The notice then takes the place of the
  // join button, while declining remains possible.
  const yes = hasAccepted ? paragraph(tx(WAITS)) : answer(TEXTS.join, 'accept', 'mint')
  return [yes, answer(TEXTS.decline, 'decline', 'ghost')]
}

function draw(card: Card, signature: string): HTMLElement {
  const { id, row, isOver, options } = card
  const element = h('article', {
    cls: 'card social-friend',
    id: `social-invite-${id}`,
    'data-social-invitation': id,
    'data-invitation-signature': signature,
  })
  // A nickname in the row comes first; without one, the names of all participants are joined, as
  // in 'Ann, Ben'.
  const names =
    row.nickname ??
    maps(row.participants)
      .map(({ nickname }) => nickname)
      .join(', ')
  const title = h('b')
  title.textContent = `${gameName(options.mode)} · ${names}`
  const state = h('small')
  // The end of the match outranks the state: 'accepted' with match_status 'ended' reads as
  // finished.
  state.textContent = tx(isOver ? TEXTS.over : STATES[String(row.state)])
  const who = h('div', { cls: 'social-who' })
  who.append(title, state)
  const actions = h('div', { cls: 'social-actions' })
  actions.append(...answers(card))
  element.append(who, actions)
  return element
}

/** Who wants to play with whom. Cards stay while nothing about them changes. */
export async function drawInvitations(): Promise<void> {
  const place = $('#social-invitations')
  if (view !== 'list' || !place) return
  const isShown = watchView()
  // Both are needed: if one request fails, the error goes to the caller and the cards on the page
  // stay untouched.
  const [pairs, groups] = await Promise.all([
    PetFriends.request('GET', '/v1/online/challenges'),
    PetFriends.request('GET', '/v1/social/invitations'),
  ])
  // The list may have been left, or opened again with a new place, while the requests ran.
  if (!isShown() || !place.isConnected) return
  const cards = [
    ...maps(pairs.challenges).map(row => cardOf(row, 'pair')),
    ...maps(groups.invitations).map(row => cardOf(row, 'group')),
  ]
  const before = new Map([...place.querySelectorAll<HTMLElement>('article')].map(card => [card.id, card]))
  // The old heading is used again, because the comparison at the end goes by element and a new one
  // would always differ.
  const heading = place.querySelector('h2') ?? h('h2')
  heading.textContent = tx(TEXTS.title)
  const drawn = cards.map(card => {
    // Holds the whole row, so a change in any field draws the card anew. LANG is part of it
    // because the texts on the card depend on the language.
    const signature = JSON.stringify([LANG, card])
    const same = before.get(`social-invite-${card.id}`)
    return same?.dataset.invitationSignature === signature ? same : draw(card, signature)
  })
  // Without cards the heading goes too.
  const wanted = drawn.length ? [heading, ...drawn] : []
  // A heading and two kept cards match the three children one by one, and the page isn't touched.
  // One new card or another order is enough to put all of them in again.
  const isSame =
    wanted.length === place.childElementCount && wanted.every((one, i) => one === place.children[i])
  if (!isSame) place.replaceChildren(...wanted)
}
