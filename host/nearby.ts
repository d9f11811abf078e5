/*
 * Runs a room with one host and its guests over a channel that all phones hear. A guest knocks
 * with the invitation, the host puts it among the waiting, and a yes moves it to the guests with a
 * token for coming back. Both roles live in the same closure: `invitation`, `guests` and `waiting`
 * serve the host, `host` and `knocking` the guest. Whatever happens is queued as news, which the
 * game takes by polling.
 */
import { uuid } from '../src/core/ids'

/** How phones hear each other: here all windows of one browser. */
export interface Air {
  postMessage(text: string): void
  onmessage: ((event: MessageEvent<string>) => void) | null
}

interface Signal {
  from: string
  to: string
  kind: 'join' | 'waits' | 'accepted' | 'refused' | 'text' | 'gone'
  [more: string]: unknown
}

const MOST_GUESTS = 3
/**
 * Ten minutes, in milliseconds.
 */
const LIFE = 10 * 60_000
/** Nobody has opened the door by then: there is none. */
const LONGEST_KNOCK = 3000
/**
 * Three ids are joined because up to 64 digits are asked for, and a UUID without its hyphens has
 * 32.
 */
const digits = (count: number) => (uuid() + uuid() + uuid()).replaceAll('-', '').slice(0, count)

/** The phone's rooms for up to four phones beside each other. Every call answers at once; what comes later is polled. */
export function nearbyRooms(air: Air) {
  const own = uuid()
  let news: object[] = []
  let invitation: Record<string, unknown> | null = null
  let locked = false
  /** The host's guests by their id in the room; the address of one that is away is empty. */
  const guests = new Map<string, { address: string; resumeToken: string }>()
  /** Phones that wait for a yes, by the id that they would have. */
  const waiting = new Map<string, string>()
  /** The address of the host, on a guest. */
  let host = ''
  let knocking = 0

  const send = (to: string, kind: Signal['kind'], more = {}) =>
    air.postMessage(JSON.stringify({ from: own, to, kind, ...more }))
  const tell = (type: string, more = {}) => void news.push({ type, ...more })

  // Guests that are away don't count, though they keep their entry.
  const here = () => [...guests.values()].filter(({ address }) => address).length

  function letIn(playerId: string, address: string, resumeToken: string): void {
    guests.set(playerId, { address, resumeToken })
    send(address, 'accepted', { playerId, resumeToken })
    tell('connected', { peerId: playerId })
  }

  function knocked({ from, roomId, token, resumeToken }: Signal): void {
    if (!invitation || invitation.roomId !== roomId) return
    // A guest that comes back is known by its resume token alone: it needs no new yes, and neither
    // the lock nor the number of guests holds it up. Its old id is kept and its address replaced.
    const known = [...guests].find(([, guest]) => guest.resumeToken === resumeToken)
    if (known) letIn(known[0], from, known[1].resumeToken)
    else if (token !== invitation.token || locked || here() >= MOST_GUESTS) send(from, 'refused')
    else {
      const peerId = `phone-${digits(8)}`
      waiting.set(peerId, from)
      send(from, 'waits')
      tell('pending', { peerId })
    }
  }

  function lost(from: string): void {
    for (const [peerId, address] of waiting) {
      if (address !== from) continue
      waiting.delete(peerId)
      tell('disconnected', { peerId })
    }
    for (const [peerId, guest] of guests) {
      if (guest.address !== from) continue
      // Only the address goes. The entry with its resume token stays, so that the guest can return
      // under the same id.
      guest.address = ''
      tell('disconnected', { peerId })
    }
    if (from !== host) return
    host = ''
    tell('disconnected', { peerId: 'host' })
  }

  function heard(signal: Signal): void {
    const { from, kind } = signal
    if (kind === 'join') knocked(signal)
    if (kind === 'gone') lost(from)
    // 'waits' stops the timer too: the host has been found, and its yes may take longer than the
    // knock is allowed to.
    if (['waits', 'accepted', 'refused'].includes(kind)) clearTimeout(knocking)
    if (kind === 'refused') tell('rejected')
    if (kind === 'accepted') {
      host = from
      tell('connected', { peerId: 'host', playerId: signal.playerId, resumeToken: signal.resumeToken })
    }
    if (kind !== 'text') return
    const guest = [...guests].find(([, { address }]) => address === from)
    // Texts from phones that are neither a guest nor the host are dropped.
    if (guest || from === host) tell('message', { peerId: guest?.[0] ?? 'host', data: signal.text })
  }

  air.onmessage = ({ data }) => {
    const signal = JSON.parse(data) as Signal
    if (signal.from !== own && (signal.to === own || signal.to === '')) heard(signal)
  }

  const status = () => ({
    state: invitation ? 'lobby' : 'idle',
    roomId: invitation?.roomId ?? '',
    invitation,
    peers: [...guests.keys()].map(peerId => ({ peerId, queued: 0 })),
  })

  const close = () => {
    // The farewells need the old addresses, so they go out before anything is cleared.
    if (invitation || host) send('', 'gone')
    // A waiting phone has not set its `host` yet, so 'gone' would mean nothing to it; it gets a
    // refusal instead.
    for (const address of waiting.values()) send(address, 'refused')
    clearTimeout(knocking)
    invitation = null
    host = ''
    locked = false
    guests.clear()
    waiting.clear()
    news = []
  }
  addEventListener('pagehide', close)

  return {
    roomPoll007: () => JSON.stringify(news.splice(0)),
    roomStatus007: () => JSON.stringify(status()),
    roomHost007() {
      close()
      invitation = {
        protocol: 7,
        roomId: digits(22),
        host: '192.168.0.2',
        port: 40_007,
        fingerprint: digits(64),
        token: digits(43),
        expiresAt: Date.now() + LIFE,
      }
      // This has to follow `close`, which throws away all unread news.
      tell('hosted')
      // The answer says 'creating' in place of 'lobby'; that the room is ready comes with the news
      // 'hosted'.
      return JSON.stringify({ ...status(), state: 'creating' })
    },
    roomJoin007(text: string, resumeToken: string) {
      const { roomId, token, expiresAt } = JSON.parse(text)
      // The expiry binds new guests only; with a resume token an old invitation still serves.
      if (!resumeToken && expiresAt < Date.now()) return false
      send('', 'join', { roomId, token, resumeToken })
      clearTimeout(knocking)
      knocking = window.setTimeout(() => tell('error'), LONGEST_KNOCK)
      return true
    },
    roomSend007(peerId: string, text: string) {
      // On a guest, 'host' is the one id that leads anywhere. For a guest that is away the address
      // is empty, so the result is false.
      const address = peerId === 'host' ? host : guests.get(peerId)?.address
      if (address) send(address, 'text', { text })
      return Boolean(address)
    },
    roomLock007(playing: boolean) {
      locked = playing
    },
    roomApprove007(peerId: string, approved: boolean) {
      const address = waiting.get(peerId)
      // Taken out at once, so a second answer for the same phone finds no address and does
      // nothing.
      waiting.delete(peerId)
      if (address && approved) letIn(peerId, address, digits(32))
      else if (address) send(address, 'refused')
    },
    roomClose007: close,
  }
}
