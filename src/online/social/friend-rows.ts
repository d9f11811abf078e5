/*
 * Keeps the rows on the friends screen in step with PetFriends.rows. drawFriends matches the rows
 * already on the page to the relations by public ID, updates or adds them and removes the
 * leftovers. The buttons of a row come from actionsFor and are built again only when the relation
 * changes. Such a change goes through PetFriends.action, and afterwards the list is drawn again or
 * the whole screen is opened anew.
 */
import { $, h } from '../../core/dom'
import { type Pair, tx } from '../../core/texts'
import { askToPart } from '../parting'
import { type FriendRelation, PetFriends } from './friends-client'
import { button, portrait, run, status, view, views } from './screen'
import { paintInbox } from './signs'

const TEXTS = {
  nobody: { de: 'Noch keine Freunde. Füge eine Spieler-ID hinzu.', en: 'No friends yet. Add a player ID.' },
  pending: {
    de: 'Gespeichert. Die Freundesliste konnte noch nicht aktualisiert werden. Öffne Freunde erneut; du musst die Anfrage nicht nochmals senden.',
    en: 'Saved. The friends list could not be refreshed yet. Reopen Friends; you do not need to send the request again.',
  },
  chat: { de: 'Chat', en: 'Chat' },
  invite: { de: 'Einladen', en: 'Invite' },
  remove: { de: 'Entfernen', en: 'Remove' },
  accept: { de: 'Annehmen', en: 'Accept' },
  decline: { de: 'Ablehnen', en: 'Decline' },
  withdraw: { de: 'Zurückziehen', en: 'Withdraw' },
  block: { de: 'Blockieren', en: 'Block' },
  unblock: { de: 'Entblockieren', en: 'Unblock' },
} satisfies Record<string, Pair>

const PRESENCE: Record<string, Pair> = {
  online: { de: 'Online', en: 'Online' },
  playing: { de: 'Im Spiel', en: 'In game' },
  offline: { de: 'Offline', en: 'Offline' },
}
const BLOCKED: Pair = { de: 'Blockiert', en: 'Blocked' }
const ASKED: Pair = { de: 'Anfrage gesendet', en: 'Request sent' }
const ASKS: Pair = { de: 'Möchte dein Freund werden', en: 'Wants to be your friend' }

const list = () => $('#scr-friends .social-list')

function stateOf({ state, outgoing, presence }: FriendRelation): string {
  // A presence that PRESENCE doesn't know is shown as offline.
  if (state === 'accepted') return tx(PRESENCE[presence] ?? PRESENCE.offline)
  if (state === 'blocked') return tx(BLOCKED)
  return tx(outgoing ? ASKED : ASKS)
}

/** Says what the list can't show yet. */
export const sayPending = (isPending: boolean) => {
  if (isPending) status(tx(TEXTS.pending))
}

/** What can be done with a player, the most friendly first. */
function actionsFor(friend: FriendRelation): HTMLElement[] {
  const change = async (action: string) => {
    const { refreshPending } = await PetFriends.action(friend.public_id, action)
    // Removing and blocking open the whole screen again, which also fetches the invitations anew.
    // For the other changes the rows are enough.
    if (action === 'remove' || action === 'block') await views.list()
    else drawFriends()
    // Has to come last: drawFriends ends by writing the status line itself and would wipe this
    // notice.
    sayPending(refreshPending)
  }
  const act = (text: Pair, action: string, cls = 'ghost') => button(tx(text), () => change(action), cls)
  // The press hands the change to askToPart as a callback, so nothing is sent before that is
  // called.
  const part = (how: 'remove' | 'block') =>
    button(
      tx(TEXTS[how]),
      () => askToPart(how, friend.nickname, () => void run(() => change(how))),
      'ghost quiet',
    )
  const { state, outgoing } = friend
  if (state === 'blocked') return [act(TEXTS.unblock, 'unblock')]
  const block = part('block')
  if (state === 'accepted')
    return [
      button(tx(TEXTS.chat), () => views.chat(friend), 'mint'),
      button(tx(TEXTS.invite), () => views.invite(friend), 'lilac'),
      part('remove'),
      block,
    ]
  // Taking back a request is sent as 'remove', and so is declining one below. Both therefore take
  // the path in change that reopens the screen.
  if (outgoing) return [act(TEXTS.withdraw, 'remove'), block]
  return [act(TEXTS.accept, 'accept', 'mint'), act(TEXTS.decline, 'remove'), block]
}

function newRow(publicId: string, name: string): HTMLElement {
  const row = h('article', { cls: 'card social-friend', id: `friend-${publicId}`, 'data-player': publicId })
  const who = h('div', { cls: 'social-who' })
  who.append(portrait(name), h('b'), h('small', { cls: 'social-presence' }))
  row.append(who, h('div', { cls: 'social-actions' }))
  return row
}

/** Writes the list; rows stay where they are, so that nothing moves away under a finger. */
export function drawFriends(): void {
  const place = list()
  if (view !== 'list' || !place) return
  const all = PetFriends.rows
  // If two players have asked each other, the same ID can come twice, as outgoing and as incoming.
  // With both pending, asks holds the ID, the outgoing row is left out, and the one that can be
  // accepted stays.
  const asks = new Set(
    all.filter(({ state, outgoing }) => state === 'pending' && !outgoing).map(one => one.public_id),
  )
  const shown = all.filter(one => !(one.state === 'pending' && one.outgoing && asks.has(one.public_id)))
  const rows = new Map(
    [...place.children].map(row => [(row as HTMLElement).dataset.player, row as HTMLElement]),
  )
  for (const friend of shown) {
    const { public_id: publicId, nickname, state, outgoing, presence } = friend
    let row = rows.get(publicId)
    // Whatever is still in the map after the loop has no relation any more and is taken off the
    // page.
    rows.delete(publicId)
    if (!row) {
      row = newRow(publicId, String(nickname))
      // New rows go to the end, so the order on the page can differ from that in PetFriends.rows.
      place.append(row)
    }
    row.querySelector('b')!.textContent = String(nickname)
    row.querySelector('.social-presence')!.textContent = stateOf(friend)
    row.dataset.presence = state === 'accepted' ? String(presence) : ''
    const relation = `${state}:${outgoing}`
    // Going from 'pending:false' to 'accepted:false' changes the buttons; going from online to
    // playing doesn't, and they stay in place.
    if (row.dataset.relation === relation) continue
    row.dataset.relation = relation
    row.querySelector('.social-actions')!.replaceChildren(...actionsFor(friend))
  }
  for (const gone of rows.values()) gone.remove()
  // Counting all instead of shown gives the same answer, since an outgoing request is hidden only
  // beside its incoming one.
  status(all.length ? '' : tx(TEXTS.nobody))
  paintInbox()
}
