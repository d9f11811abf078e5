import { inTheDepths } from '../../audio/surroundings'
import { type Pair, tx } from '../../core/texts'
import { onlineMatchId } from '../../games/games'
import { cur } from '../../games/run'
import { dialogIsOpen } from '../../shell/dialog'
import { toast } from '../../shell/toasts'
import { activePet } from '../../state/game-state'
import { isHeld } from '../../state/playing'
import { PetOnlineTransport } from '../channel'
import { OnlineFailure } from '../identity'
import { type MatchOptions, PetOnlineProgress, type Selection } from '../match-options'
import { panel } from '../panel/frame'
import { matchIsOver } from '../panel/match'
import { openMatch } from '../panel/panel'
import { RULE_VERSION } from '../rule-version'
import { PetChat } from './chat-client'
import { PetFriends } from './friends-client'
import { inboxClient } from './inbox-client'
import { errorText, status, views } from './screen'

const TEXTS = {
  busy: {
    de: 'Beende zuerst dein laufendes Spiel. Die Einladung bleibt erreichbar.',
    en: 'Finish your current game first. The invitation remains available.',
  },
  sent: { de: 'Einladung gesendet.', en: 'Invitation sent.' },
} satisfies Record<string, Pair>

/** A group begins when everybody has said yes. */
export const WAITS: Pair = { de: 'Wartet auf weitere Spieler', en: 'Waiting for more players' }

/** What an invitation says of the game. */
export interface Wish {
  mode: string
  ranked?: boolean
  players: number
  variant?: number
  selection?: Selection
}

const MOST_STARTED = 64
const MOST_GUESTS = 3

/** The matches that were entered from invitations; nobody is led into one twice. */
const started = new Set<string>()

let opening: { matchId: string; entry: Promise<void> } | null = null

const isPlaying = () => Boolean(cur) || inTheDepths()

/** What this player brings along. */
async function optionsFor({
  mode,
  ranked = false,
  players,
  variant = 0,
  selection,
}: Wish): Promise<MatchOptions> {
  await PetOnlineProgress.read()
  return PetOnlineProgress.options(mode, ranked, players, variant, activePet(), null, selection ?? 'chosen')
}

/** Asks one friend, or a group of up to three. */
export async function sendInvitation(mode: string, publicIds: readonly string[]): Promise<void> {
  if (!publicIds.length || publicIds.length > MOST_GUESTS) throw new OnlineFailure('PLAYER_COUNT')
  const options = await optionsFor({ mode, players: publicIds.length + 1 })
  if (publicIds.length === 1)
    await PetFriends.request('POST', '/v1/online/challenges', { publicId: publicIds[0], options })
  else await PetFriends.request('POST', '/v1/social/invitations', { publicIds, options })
  await views.list()
  status(tx(TEXTS.sent))
}

export interface Answerable {
  id: string
  kind: 'pair' | 'group'
  options: Wish
}

/** Says yes or no to an invitation, or takes one back. */
export async function respondInvitation(
  { id, kind, options }: Answerable,
  action: 'accept' | 'decline' | 'cancel',
): Promise<void> {
  if (action === 'accept' && isPlaying()) {
    toast(tx(TEXTS.busy), 'help')
    return
  }
  const key = PetFriends.key()
  const more = action === 'accept' ? { options: await optionsFor(options) } : {}
  if (key !== PetFriends.key()) throw new OnlineFailure('PROFILE_CHANGED')
  const way = kind === 'group' ? '/v1/social/invitations/' : '/v1/online/challenges/'
  const { matchId } = await PetFriends.request('POST', way + encodeURIComponent(id), { action, ...more })
  if (typeof matchId === 'string') {
    await openInvitationMatch(matchId)
    return
  }
  if (action === 'accept') toast(tx(WAITS), 'social-friends')
  await inboxClient.refresh()
}

export async function enterMatch(matchId: string): Promise<void> {
  PetChat.clear()
  await openMatch(matchId)
}

/** Enters the match of an invitation, once. */
export function openInvitationMatch(matchId: string): Promise<void> {
  if (opening?.matchId === matchId) return opening.entry
  if (opening) return Promise.reject(new OnlineFailure('PLAYER_BUSY'))
  if (onlineMatchId() === matchId) return Promise.resolve()
  started.add(matchId)
  if (started.size > MOST_STARTED) started.delete([...started][0])
  const entry = enterMatch(matchId)
    .catch(failure => {
      started.delete(matchId)
      throw failure
    })
    .finally(() => {
      opening = null
    })
  opening = { matchId, entry }
  return entry
}

/** Whoever fills in a form online goes on with it; whoever waits there for an answer has it now. */
const isFillingIn = () =>
  panel !== null &&
  (!panel.body.querySelector('[data-online-invites]') || Boolean(panel.root.querySelector('input:focus')))

/** Leads into the match of an accepted invitation as soon as the player has nothing else at hand. */
export async function joinAcceptedInvitation(): Promise<void> {
  const isFree = !opening && !document.hidden && !isHeld() && !isPlaying() && !dialogIsOpen()
  if (!isFree || isFillingIn() || PetOnlineTransport.matchId) return
  const ready = inboxClient.invitations.find(
    ({ state, matchId, options }) =>
      state === 'accepted' &&
      matchId &&
      options.ruleVersion === RULE_VERSION &&
      !started.has(matchId) &&
      !matchIsOver(matchId),
  )
  if (!ready?.matchId) return
  try {
    await openInvitationMatch(ready.matchId)
  } catch (failure) {
    toast(errorText(failure), 'help')
  }
}

const FORGETS = ['cleared', 'chat-reset', 'private-cache-clear']

export function install(): void {
  PetFriends.on(({ type }) => {
    if (FORGETS.includes(type)) started.clear()
  })
}
