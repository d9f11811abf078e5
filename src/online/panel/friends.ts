/*
 * Shows the relations of the signed-in player and lets them be changed, by a typed player ID or by
 * the buttons of a row. Every change goes through the same function, which posts it and then draws
 * the whole view anew from the server's answer. Blocking a player and parting from a friend ask
 * for a yes first. Around each change the owner of the list is compared, so that a switch of
 * profile meanwhile ends in an error.
 */
import { isPlainMap } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { need, OnlineFailure, PetOnlineIdentity } from '../identity'
import { askToPart } from '../parting'
import { isPlayerId } from '../player-id'
import { button, empty, field, markTab, message, reset, row, section, views } from './frame'
import { questionAnswered } from './pet-choice'
import { requireLogin } from './sign-in-first'

const TEXTS = {
  title: { de: 'Freunde und Sperrliste', en: 'Friends and blocked players' },
  about: {
    de: 'Zum Herausfordern müsst ihr keine Freunde sein. Wen du blockierst, dem begegnest du nicht mehr.',
    en: "You don't have to be friends for a challenge. You won't meet anyone you block again.",
  },
  id: { de: 'Spieler-ID', en: 'Player ID' },
  request: { de: 'Freundschaft anfragen', en: 'Request friendship' },
  block: { de: 'Spieler blockieren', en: 'Block player' },
  unblock: { de: 'Blockierung aufheben', en: 'Unblock player' },
  accept: { de: 'Annehmen', en: 'Accept' },
  remove: { de: 'Entfernen', en: 'Remove' },
  none: {
    de: 'Noch niemand hier. Tausch mit einem Freund die Spieler-ID!',
    en: 'Nobody here yet. Swap player IDs with a friend!',
  },
  saved: {
    de: 'Gespeichert. Öffne die Freundesliste erneut; die Aktion muss nicht wiederholt werden.',
    en: 'Saved. Reopen the friends list; you do not need to repeat the action.',
  },
} satisfies Record<string, Pair>

const STATES: Record<string, Pair> = {
  pending: { de: 'angefragt', en: 'requested' },
  accepted: { de: 'befreundet', en: 'friends' },
  blocked: { de: 'blockiert', en: 'blocked' },
}

const FRIENDS = '/v1/online/friends'

/** Whose friends they are: none of it may reach another profile or player. */
const owner = () => {
  // Joins the parts to one text that can be compared, such as `a|3|p`; a change in any part gives
  // another text. Without a context the first two parts are just empty.
  const { context, identity } = PetOnlineIdentity
  return [context?.id, context?.epoch, identity.playerId].join('|')
}

async function act(publicId: string, action: string): Promise<void> {
  need(isPlayerId(publicId), 'PLAYER_ID_INVALID')
  const before = owner()
  await PetOnlineIdentity.request('POST', FRIENDS, { publicId, action })
  // The server has carried out the action, but somebody else is here now, so the list isn't drawn
  // for them.
  if (owner() !== before) throw new OnlineFailure('PROFILE_CHANGED')
  try {
    await views.friends()
  } catch (failure) {
    // The action is already saved at this point, so a failed redraw must not look like a failed
    // action. Only a change of owner is passed on as an error.
    if (owner() !== before || (failure as Error).message === 'PROFILE_CHANGED')
      throw new OnlineFailure('PROFILE_CHANGED')
    message(tx(TEXTS.saved))
  }
}

/**
 * The dialog's callback only notes the yes; the caller acts once the question is over. Closing it
 * without a yes leaves the answer at false.
 */
async function isSure(how: 'remove' | 'block', name: string): Promise<boolean> {
  let isYes = false
  const ask = () => {
    askToPart(how, name, () => {
      isYes = true
    })
    return true
  }
  return (await questionAnswered(ask)) && isYes
}

async function drawFriends(): Promise<void> {
  if (!requireLogin()) return
  const isShown = reset()
  markTab('friends')
  const card = section(tx(TEXTS.title), tx(TEXTS.about))
  const id = field(tx(TEXTS.id), 'text', { maxlength: 64, autocapitalize: 'characters', spellcheck: 'false' })
  const actions = (['request', 'block', 'unblock'] as const).map((action, i) => {
    const go = async () => {
      const publicId = id.control.value.trim().toUpperCase()
      // Only a well-formed ID is worth the question before blocking. Any other goes straight to
      // `act`, which refuses it before a request is sent.
      const mayGo = action !== 'block' || !isPlayerId(publicId) || (await isSure(action, publicId))
      if (mayGo) await act(publicId, action)
    }
    return button(tx(TEXTS[action]), go, i ? 'ghost' : 'mint')
  })
  card.append(id.label, ...actions)
  const { relations } = await PetOnlineIdentity.request('GET', FRIENDS)
  // The card with the field already stands while the list is loading; the rows are added only if
  // the player is still on this view.
  if (!isShown()) return
  const rows = Array.isArray(relations) ? relations.filter(isPlainMap) : []
  if (!rows.length) card.append(empty(tx(TEXTS.none)))
  for (const { nickname, public_id: publicId, state, outgoing } of rows) {
    const does = (action: 'accept' | 'remove', cls: string) => {
      const go = async () => {
        // Only parting from an accepted friend asks first; removing a pending request happens at
        // once.
        const isParting = action === 'remove' && state === 'accepted'
        if (!isParting || (await isSure(action, String(nickname)))) await act(String(publicId), action)
      }
      return button(tx(TEXTS[action]), go, cls)
    }
    // An unknown state is shown as sent. A pending request from somebody else gets accept and
    // remove, one's own only remove. A blocked player gets no button here and is unblocked through
    // the field above.
    const word = STATES[String(state)]
    card.append(
      row(
        [nickname, publicId, word ? tx(word) : state].join(' · '),
        ...(state === 'pending' && !outgoing ? [does('accept', 'mint')] : []),
        ...(state === 'blocked' ? [] : [does('remove', 'ghost')]),
      ),
    )
  }
}

export function install(): void {
  views.friends.fill(drawFriends)
}
