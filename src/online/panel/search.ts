import { isPlainMap } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { PetOnlineIdentity } from '../identity'
import type { MatchOptions } from '../match-options'
import { message, panel, views } from './frame'
import { matchIsShown } from './match'

const TEXTS = {
  began: {
    de: 'Suche läuft · höchstens 120 Sekunden. Du kannst sie abbrechen.',
    en: 'Searching · up to 120 seconds. You can cancel at any time.',
  },
  stopped: { de: 'Suche beendet.', en: 'Search stopped.' },
  over: {
    de: 'Die Suche ist beendet. Starte sie bei Bedarf erneut.',
    en: 'The search ended. Start it again if needed.',
  },
  left: { de: 'Gegnersuche · ', en: 'Finding players · ' },
} satisfies Record<string, Pair>

const TICKETS = '/v1/matchmaking/tickets'

/** The search that is running. */
let ticket = ''

export const isSearching = (): boolean => ticket !== ''

/** Shows in the panel whether somebody is being looked for. */
function follow(id: string): void {
  ticket = id
  panel?.root.classList.toggle('is-searching', id !== '')
}

/** Ends the search. Nobody waits for that to be confirmed: an old ticket runs out by itself. */
export function stopSearch(): void {
  const id = ticket
  follow('')
  if (!id) return
  try {
    PetOnlineIdentity.request('DELETE', `${TICKETS}/${encodeURIComponent(id)}`).catch(() => {})
  } catch {
    // Nobody is online any more
  }
}

export async function startSearch(options: MatchOptions): Promise<void> {
  stopSearch()
  try {
    const { ticketId } = await PetOnlineIdentity.request('POST', TICKETS, options)
    follow(String(ticketId))
  } catch (failure) {
    if ((failure as Error).message !== 'PLAYER_BUSY') throw failure
    // Somebody was found before, and only that answer got lost
    await views.play()
    if (matchIsShown()) return
    throw failure
  }
  message(tx(TEXTS.began))
  // The panel was closed while the answer was on its way
  if (!panel) stopSearch()
}

export function cancelSearch(): void {
  stopSearch()
  message(tx(TEXTS.stopped))
}

/** Asks how the search goes. */
export async function pollSearch(): Promise<void> {
  const id = ticket
  const answer = await PetOnlineIdentity.request('GET', `${TICKETS}/${encodeURIComponent(id)}`)
  if (ticket !== id || !panel || !isPlainMap(answer.ticket)) return
  const { status, match_id: matchId, expires_at: until } = answer.ticket
  if (status === 'matched') {
    // The search is over once the match is there: an answer that gets lost is asked for again
    await views.match(String(matchId))
    if (ticket === id) follow('')
  } else if (status === 'cancelled' || status === 'expired') {
    follow('')
    message(tx(TEXTS.over))
  } else if (status === 'queued') {
    const seconds = Math.max(0, Math.ceil((Date.parse(String(until)) - Date.now()) / 1000))
    if (Number.isFinite(seconds)) message(`${tx(TEXTS.left)}${seconds} s`)
  }
}
