import { isPlainMap, type PlainMap } from '../core/numbers'
import { slot } from '../core/seams'
import { Zibbo003 } from '../state/contract'
import { type CardsState, seenFrom } from './cards/rules'
import { seenCard } from './memory-rules'
import { cur } from './run'

/** The line to the other phone of a match. */
interface LiveLine {
  readonly role: 'host' | 'guest' | ''
  readonly status: string
  connected(): boolean
  markConnected(): void
  send(type: string, payload: object): unknown
  on(listener: (event: { type: string; body?: { type: string; payload: unknown } }) => void): unknown
}

/** The live session fills it when it is set up. */
export const liveLine = slot((): LiveLine | null => null)

declare module '../state/contract' {
  interface Contract {
    multiplayerSnapshot: typeof multiplayerSnapshot
  }
}

/** Games that the computer plays. */
const AI_GAMES = ['duel', 'arena', 'c4', 'race', 'cards', 'fangduell', 'pairs2', 'wurfbude', 'turmbau']

/** What each game looked like on the host's phone last. */
const snapshots = new Map<string, unknown>()

const matchId = () => (cur as { matchId?: string } | null)?.matchId ?? ''

/** A copy without what the other player must not see: hands, the pile, and what lies face down. */
function sanitize(game: string, data: unknown, role: string): PlainMap {
  const seen: PlainMap = structuredClone(isPlainMap(data) ? data : {})
  if (game === 'cards' && Array.isArray(seen.hands))
    return seenFrom(role === 'host' ? 0 : 1, seen as unknown as CardsState)
  if (game === 'pairs2' && isPlainMap(seen.r) && Array.isArray(seen.r.cards))
    seen.r.cards = seen.r.cards.map(seenCard)
  return seen
}

export const liveAdapter = {
  get snapshots() {
    return Object.fromEntries(snapshots)
  },
  sanitize,
  input: (game: string, action: unknown) =>
    liveLine()?.send('game-input', { game, action, matchId: matchId() }) ?? false,
  snapshot(game: string, state: unknown): unknown {
    const line = liveLine()
    return line?.role === 'host' && line.send('game-snapshot', { game, state, matchId: matchId() })
  },
}

function multiplayerSnapshot() {
  const line = liveLine()
  const connected = line?.connected() ?? false
  return {
    status: line?.status ?? '',
    connected,
    role: line?.role ?? '',
    aiGames: [...AI_GAMES],
    coopVisible: connected,
  }
}

export function install(): void {
  Object.assign(Zibbo003, { multiplayerSnapshot })
}

export function late(): void {
  const line = liveLine()
  line?.on(({ type, body }) => {
    if (type !== 'message' || !body) return
    const payload = isPlainMap(body.payload) ? body.payload : {}
    if (body.type === 'connected') line.markConnected()
    if (body.type === 'game-snapshot') snapshots.set(String(payload.game), payload.state)
  })
}
