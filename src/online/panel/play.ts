/*
 * Draws the play view: a card with the match options, the public search and the direct challenge
 * by ID, and below it a list for invitations. Drawing needs a login and gives way to a match that
 * is still on. It ends with one poll, which asks about the search while one runs and otherwise
 * refreshes the invitations. All polls share one flag, so that two never overlap.
 */
import { h } from '../../core/dom'
import { type Pair, tx } from '../../core/texts'
import { PetOnlineTransport } from '../channel'
import { company } from '../company'
import { PetOnlineIdentity } from '../identity'
import { type OnlineProgress, PetOnlineProgress } from '../match-options'
import { drawChallenges } from './challenges'
import { button, field, markTab, message, panel, reset, section, views } from './frame'
import { matchIsShown } from './match'
import { makeOptions } from './options'
import { cancelSearch, isSearching, pollSearch, startSearch } from './search'
import { requireLogin } from './sign-in-first'

const TEXTS = {
  title: { de: 'Gemeinsam über das Internet', en: 'Play over the internet' },
  about: {
    de: 'Ihr spielt über den Zibbo-Server. WLAN und Mobilfunk gehen beide, und ihr müsst keine Freunde sein.',
    en: "You play over the Zibbo server. Wi-Fi and mobile data both work, and you don't have to be friends.",
  },
  search: { de: 'Öffentlichen Gegner suchen', en: 'Find public opponents' },
  cancel: { de: 'Suche abbrechen', en: 'Cancel search' },
  opponent: { de: 'Gegner-ID', en: 'Opponent ID' },
  challenge: { de: 'Direkt herausfordern', en: 'Challenge directly' },
  sent: { de: 'Herausforderung versendet.', en: 'Challenge sent.' },
} satisfies Record<string, Pair>

async function drawPlay(known?: OnlineProgress, game?: string): Promise<void> {
  if (!requireLogin()) return
  const isShown = reset()
  markTab('play')
  const config = await PetOnlineTransport.configure()
  // A caller that already holds the progress hands it in and saves this request.
  const progress = known ?? (await PetOnlineProgress.read())
  if (!isShown()) return
  if (progress.activeMatchId) {
    // If the match took over the panel, drawing stops after this; if not, the play view is drawn
    // as usual.
    await views.match(String(progress.activeMatchId))
    // The server may name one that is over
    if (!isShown()) return
  }
  const card = section(tx(TEXTS.title), tx(TEXTS.about))
  const options = makeOptions(config, progress)
  if (game) options.prefer(game)
  const search = h('div', { cls: 'online-search' }, company('excited'))
  search.append(
    button(tx(TEXTS.search), () => startSearch(options.wish()), 'mint start'),
    button(tx(TEXTS.cancel), cancelSearch, 'ghost stop'),
  )
  // Pasted with blanks around it, an ID is longer than it is
  const opponent = field(tx(TEXTS.opponent), 'text', {
    maxlength: 64,
    autocapitalize: 'characters',
    spellcheck: 'false',
  })
  const challenge = async () => {
    // The autocapitalize hint doesn't change what is pasted or typed on a keyboard, so " p0a1 "
    // becomes "P0A1" here.
    const publicId = opponent.control.value.trim().toUpperCase()
    // The later key wins: whatever number of players the options hold, a direct challenge is for
    // 2.
    const wish = { ...options.wish(), players: 2 }
    await PetOnlineIdentity.request('POST', '/v1/online/challenges', { publicId, options: wish })
    message(tx(TEXTS.sent))
  }
  card.append(options.element, search, opponent.label, button(tx(TEXTS.challenge), challenge, 'lilac'))
  const invitations = h('section', { cls: 'card', 'data-online-invites': '' })
  panel?.body.append(invitations)
  await pollPlay()
}

let isPolling = false

/** Looks what has happened: how the search goes, or who wants to play. */
export async function pollPlay(): Promise<void> {
  if (isPolling || !panel || matchIsShown()) return
  isPolling = true
  try {
    // Looked up afresh each time, since the view may have been drawn anew. Without a list and
    // without a search nothing is fetched.
    const list = panel.body.querySelector<HTMLElement>('[data-online-invites]')
    if (isSearching()) await pollSearch()
    else if (list) await drawChallenges(list, pollPlay)
  } finally {
    // Runs after a failure too; otherwise one lost request would block every later poll.
    isPolling = false
  }
}

export function install(): void {
  views.play.fill(drawPlay)
}
