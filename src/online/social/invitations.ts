/*
 * Sends and answers invitations and brings the player into the resulting match. There are two ways
 * in: an answer that returns a match ID, and joinAcceptedInvitation, which searches the inbox for
 * accepted invitations. Both end in openInvitationMatch, where opening lets one entry run at a
 * time. The set started tells the search which matches are already dealt with. If the player is
 * busy, the search is put off through whenQuiet.
 */
import { inTheDepths } from '../../audio/surroundings'
import { type Pair, tx } from '../../core/texts'
import { onlineMatchId } from '../../games/games'
import { cur } from '../../games/run'
import { coveredBy } from '../../shell/back-key'
import { whenQuiet } from '../../shell/quiet'
import { toast } from '../../shell/toasts'
import { activePet } from '../../state/game-state'
import { isPlaying } from '../../state/playing'
import { PetOnlineTransport } from '../channel'
import { MOST_GUESTS } from '../group-games'
import { OnlineFailure } from '../identity'
import { type MatchOptions, PetOnlineProgress, type Selection } from '../match-options'
import { panel } from '../panel/frame'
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

/** The matches that were entered from invitations; nobody is led into one twice. */
const started = new Set<string>()

let opening: { matchId: string; entry: Promise<void> } | null = null

const isInGame = () => Boolean(cur) || inTheDepths()

/** What this player brings along. */
async function optionsFor({
  mode,
  ranked = false,
  players,
  variant = 0,
  selection,
}: Wish): Promise<MatchOptions> {
  // Waited for first, so that the options are put together from progress that has been read.
  await PetOnlineProgress.read()
  return PetOnlineProgress.options(mode, ranked, players, variant, activePet(), null, selection ?? 'chosen')
}

/** Asks one friend, or a group of up to three. */
export async function sendInvitation(mode: string, publicIds: readonly string[]): Promise<void> {
  if (!publicIds.length || publicIds.length > MOST_GUESTS) throw new OnlineFailure('PLAYER_COUNT')
  // The sender counts as well: three guests make a game for 4.
  const options = await optionsFor({ mode, players: publicIds.length + 1 })
  if (publicIds.length === 1)
    await PetFriends.request('POST', '/v1/online/challenges', { publicId: publicIds[0], options })
  else await PetFriends.request('POST', '/v1/social/invitations', { publicIds, options })
  // The list must be open before the status is written, because drawing the friends sets the
  // status line too.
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
  // Declining and cancelling are allowed during a game, since they don't lead anywhere.
  if (action === 'accept' && isInGame()) {
    toast(tx(TEXTS.busy), 'help')
    return
  }
  const key = PetFriends.key()
  const more = action === 'accept' ? { options: await optionsFor(options) } : {}
  // The player may have changed while optionsFor waited. PetFriends.request compares the key from
  // its own start onwards, so this earlier wait has to be covered here, or one player's options
  // would go out in another's name.
  if (key !== PetFriends.key()) throw new OnlineFailure('PROFILE_CHANGED')
  const way = kind === 'group' ? '/v1/social/invitations/' : '/v1/online/challenges/'
  const { matchId } = await PetFriends.request('POST', way + encodeURIComponent(id), { action, ...more })
  // An ID means the match exists and can be entered at once. A group that still lacks an answer
  // gives none, and accepting then ends with the waiting notice.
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

function remember(matchId: string): void {
  started.add(matchId)
  // A Set keeps the order of insertion, so the 65th match pushes out the oldest.
  if (started.size > MOST_STARTED) started.delete([...started][0])
}

/** Enters the match of an invitation, once. */
function openInvitationMatch(matchId: string): Promise<void> {
  // A second call for the same match shares the running entry; one for another match is refused
  // until that has ended.
  if (opening?.matchId === matchId) return opening.entry
  if (opening) return Promise.reject(new OnlineFailure('PLAYER_BUSY'))
  if (onlineMatchId() === matchId) return Promise.resolve()
  // Noted before the entry begins, so that joinAcceptedInvitation passes it over. A failed entry
  // takes the note back, and the match can be tried again.
  remember(matchId)
  const entry = enterMatch(matchId)
    .catch(failure => {
      started.delete(matchId)
      throw failure
    })
    .finally(() => {
      opening = null
    })
  // Set after the call, yet in time: the finally handler runs in a later microtask at the
  // earliest, so it can't clear opening before this line.
  opening = { matchId, entry }
  return entry
}

/** Whoever only reads, or waits online for an answer, may be called away. */
const MAY_BE_LEFT = [undefined, 'online panel', 'guide']

const isFree = () =>
  !document.hidden &&
  isPlaying() &&
  !isInGame() &&
  MAY_BE_LEFT.includes(coveredBy()) &&
  !panel?.root.querySelector(':is(input, textarea):focus')

/** The matches of accepted invitations that this player hasn't seen yet. */
const awaited = () =>
  inboxClient.invitations.flatMap(({ state, matchId, options }) =>
    state === 'accepted' && matchId && options.ruleVersion === RULE_VERSION && !started.has(matchId)
      ? [matchId]
      : [],
  )

/**
 * isAsking covers the wait for the progress, before opening is set. isWaiting allows one pending
 * whenQuiet callback, however often joinLater is called.
 */
let isAsking = false
let isWaiting = false

function joinLater(): void {
  if (isWaiting) return
  isWaiting = true
  whenQuiet(() => {
    // Reset before trying again, since a player who is still busy has to be able to line up the
    // next attempt.
    isWaiting = false
    void joinAcceptedInvitation()
  })
}

/** Leads into the match of an accepted invitation as soon as the player has nothing else at hand. */
export async function joinAcceptedInvitation(): Promise<void> {
  const matchIds = awaited()
  // An entry under way or a match on the transport comes first; this call then ends without
  // planning another.
  if (!matchIds.length || isAsking || opening || PetOnlineTransport.matchId) return
  if (!isFree()) {
    joinLater()
    return
  }
  isAsking = true
  try {
    const { activeMatchId } = await PetOnlineProgress.read()
    // An invitation outlives its match
    for (const matchId of matchIds) if (matchId !== activeMatchId) remember(matchId)
    // With A and B awaited and B active, A is remembered and not looked at again, and B is
    // entered.
    const matchId = matchIds.find(one => one === activeMatchId)
    // Asked a second time, because the player may have started something while the progress was
    // read.
    if (matchId && isFree()) await openInvitationMatch(matchId)
    else if (matchId) joinLater()
  } catch (failure) {
    toast(errorText(failure), 'help')
  } finally {
    // Also after a failure, or no accepted invitation would be followed any more.
    isAsking = false
  }
}

const FORGETS = ['cleared', 'chat-reset', 'private-cache-clear']

export function install(): void {
  PetFriends.on(({ type }) => {
    // Without the notes, a match that is still active can be entered again from its invitation.
    // Removing or blocking a friend has this effect too, as it emits 'private-cache-clear'.
    if (FORGETS.includes(type)) started.clear()
  })
}
