import { bridge, tryAsk } from '../core/host'
import { isPlainMap, own, type PlainMap } from '../core/numbers'
import { event, slot } from '../core/seams'
import type { Pair } from '../core/texts'
import { S } from '../state/game-state'
import { isPlaying } from '../state/playing'
import { stopRuntime } from '../state/profiles'
import { beginRelay, closeRoom, onlineOwnsRoom, room, roomClosed, roomNews } from './room'
import { MOST_PLAYERS, PROTOCOL, type RoomGame } from './room-protocol'

/** Rooms of phones that lie beside each other; the phone app connects them. */
interface NearbyService {
  /** What has happened in the room since the last call. */
  roomPoll007(): unknown
  roomStatus007(): unknown
  roomHost007(): unknown
  roomJoin007(invitation: string, resumeToken: string): unknown
  roomSend007(peerId: string, text: string): unknown
  roomLock007(playing: boolean): unknown
  roomApprove007(peerId: string, approved: boolean): unknown
  roomClose007(): unknown
}

declare module '../core/host' {
  interface Bridge extends Partial<NearbyService> {}
}

/** What another phone needs to find a room. The phone app makes it, and reads the rest of it. */
export interface Invitation extends PlainMap {
  protocol: typeof PROTOCOL
  roomId: string
}

interface InvitationTools {
  /** The invitation in a pasted text, as JSON, or nothing. */
  decode?(text: string): string | null
  /** The invitation as a picture for another phone's camera, or nothing. */
  qr?(invitation: string): string | null
  /** Looks for an invitation with the camera, and joins its room. */
  scan?(): void
}

/** What else can be done with an invitation. The room of the codes fills it. */
export const invitationTools = slot((): InvitationTools => ({}))

/** The panel has something new to show. */
export const nearbyChanged = event()

interface Nearby {
  /** The game for which the room was entered. */
  game: RoomGame
  invitation: Invitation | null
  /** With it this phone gets its seat back. */
  resumeToken: string
  /** Phones that wait for the host's yes. */
  pending: string[]
  status: PlainMap
  error: Pair | null
  /** This phone asks for the seat that it had. */
  returning: boolean
}

const fresh = (): Omit<Nearby, 'game'> => ({
  invitation: null,
  resumeToken: '',
  pending: [],
  status: {},
  error: null,
  returning: false,
})

export const nearby: Nearby = { game: 'petpong', ...fresh() }

const LOST = {
  de: 'Das hat nicht geklappt. Schaut, ob alle im selben WLAN sind, und versucht es noch einmal.',
  en: "That didn't work. Check that everyone is on the same Wi-Fi, and try again.",
}
const REFUSED = {
  de: 'Diesmal ging die Tür nicht auf. Vielleicht ist der Raum voll, oder es wird gerade gespielt.',
  en: 'The door stayed shut this time. Maybe the room is full, or a match is on.',
}
const NOBODY = {
  de: 'Niemand macht auf. Vielleicht gibt es den Raum nicht mehr.',
  en: 'Nobody answers. Maybe the room is gone.',
}
const NO_ROOM = {
  de: 'Der Raum ging nicht auf. Schalte WLAN oder Hotspot ein und versuche es noch einmal.',
  en: "The room didn't open. Turn on Wi-Fi or a hotspot, and try again.",
}
const NO_INVITATION = {
  de: 'Das ist keine passende Zibbo-Raumeinladung.',
  en: 'This is not a matching Zibbo room invitation.',
}
const EXPIRED = {
  de: 'Einladung ungültig oder abgelaufen. Bitte neu erstellen.',
  en: 'Invitation invalid or expired. Please create a new one.',
}

/** Ids of peers and rooms; whatever is longer was made by nobody who means well. */
const isId = (value: unknown): value is string =>
  typeof value === 'string' && value.length > 0 && value.length <= 80

/** What the phone app answers; null when it can't or fails. */
const ask = <Call extends keyof NearbyService>(
  call: Call,
  ...given: Parameters<NearbyService[Call]>
): unknown => tryAsk(bridge(), call, ...given) ?? null

/** Whether this phone can meet others that lie beside it. */
export const canMeet = (): boolean => typeof bridge()?.roomHost007 === 'function'

function readInvitation(value: unknown): Invitation | null {
  let found = value
  if (typeof value === 'string') {
    const text = value.trim()
    const { decode } = invitationTools()
    try {
      found = JSON.parse((decode ? decode(text) : text) ?? 'null')
    } catch {
      return null
    }
  }
  return isPlainMap(found) && found.protocol === PROTOCOL && isId(found.roomId) ? (found as Invitation) : null
}

// A page that begins anew in the middle of a match finds its way back

const KEPT = 'zibbo_room007'

function keep(): void {
  const { invitation, resumeToken } = nearby
  const profile = S.profiles007?.activeId
  try {
    if (resumeToken) sessionStorage.setItem(KEPT, JSON.stringify({ profile, invitation, resumeToken }))
    else sessionStorage.removeItem(KEPT)
  } catch {
    // Without a session store the player joins by the invitation again
  }
}

function findKept(): void {
  try {
    const kept: unknown = JSON.parse(sessionStorage.getItem(KEPT) ?? 'null')
    if (!isPlainMap(kept) || kept.profile !== S.profiles007?.activeId || !isId(kept.resumeToken)) return
    nearby.invitation = readInvitation(JSON.stringify(kept.invitation))
    nearby.resumeToken = nearby.invitation ? kept.resumeToken : ''
  } catch {
    // As if nothing had been kept
  }
}

/** Whether this phone can take the seat that it had. */
export const canReconnect = (): boolean => Boolean(nearby.invitation && nearby.resumeToken)

function giveUp(error: Pair): false {
  if (room.state === 'creating' || room.state === 'joining') room.reset()
  Object.assign(nearby, { error, returning: false })
  nearbyChanged()
  return false
}

/** Opens a room for the phones around; it stands as soon as the phone app says so. */
export function create(): boolean {
  if (!isPlaying() || room.state !== 'idle') return false
  Object.assign(nearby, fresh())
  beginRelay()
  const status = ask('roomHost007')
  const opens = isPlainMap(status) && (status.state === 'creating' || status.state === 'lobby')
  if (!opens) return giveUp(NO_ROOM)
  room.state = 'creating'
  nearbyChanged()
  return true
}

function enter(invitation: Invitation, resumeToken: string): boolean {
  Object.assign(nearby, { error: null, returning: resumeToken !== '' })
  beginRelay()
  // Who only lost the line in a match keeps what is on the screen
  if (room.roomId !== invitation.roomId || !room.view) room.joining(invitation)
  if (ask('roomJoin007', JSON.stringify(invitation), resumeToken) !== true) return giveUp(EXPIRED)
  nearbyChanged()
  return true
}

/** Knocks at the room of an invitation; its host lets this phone in. */
export function join(text: unknown): boolean {
  if (!isPlaying()) return false
  const invitation = readInvitation(text)
  if (!invitation) return giveUp(NO_INVITATION)
  if (room.state !== 'idle') closeRoom()
  Object.assign(nearby, fresh(), { invitation })
  return enter(invitation, '')
}

export function reconnect(): boolean {
  const { invitation, resumeToken, returning } = nearby
  if (!isPlaying() || !invitation || !resumeToken || returning) return false
  return enter(invitation, resumeToken)
}

export const isFull = (): boolean => room.players.length >= MOST_PLAYERS

/** Lets a phone into the room, or not. */
export function approve(peerId: string, approved: boolean): void {
  if (!nearby.pending.includes(peerId) || (approved && isFull())) return
  forget(peerId)
  ask('roomApprove007', peerId, approved)
  nearbyChanged()
}

function forget(peerId: unknown): void {
  nearby.pending = nearby.pending.filter(id => id !== peerId)
}

function readStatus(): PlainMap {
  const status = ask('roomStatus007')
  if (isPlainMap(status)) nearby.status = status
  return nearby.status
}

function hosted(): void {
  if (room.state !== 'creating') return
  const status = readStatus()
  const invitation = readInvitation(
    typeof status.invitation === 'string' ? status.invitation : JSON.stringify(status.invitation),
  )
  if (!invitation || !room.hosted(status)) {
    giveUp(NO_ROOM)
    return
  }
  nearby.invitation = invitation
  room.choose(nearby.game)
}

function pending({ peerId }: PlainMap): void {
  if (!room.host || !isId(peerId) || nearby.pending.includes(peerId)) return
  nearby.pending.push(peerId)
}

function connected({ peerId, playerId, resumeToken }: PlainMap): void {
  if (!isId(peerId)) return
  forget(peerId)
  nearby.returning = false
  if (!room.host && isId(resumeToken)) {
    nearby.resumeToken = resumeToken
    keep()
  }
  // A phone for which there is no seat any more shouldn't wait for one
  if (!room.connected(peerId, { playerId }) && room.host) ask('roomApprove007', peerId, false)
}

function disconnected({ peerId }: PlainMap): void {
  forget(peerId)
  if (isId(peerId)) room.disconnected(peerId)
}

function failed({ type, peerId }: PlainMap): void {
  forget(peerId)
  if (nearby.returning) giveUp(NOBODY)
  else giveUp(type === 'rejected' ? REFUSED : LOST)
}

const HEARD: Readonly<Record<string, (news: PlainMap) => void>> = {
  hosted,
  pending,
  connected,
  disconnected,
  error: failed,
  rejected: failed,
}

/** At most this much is heard between two pictures; the rest waits. */
const AT_ONCE = 256
let inbox: unknown[] = []

/** Hears what has happened in the room, and what the other phones say. */
function poll(): void {
  if (onlineOwnsRoom()) return
  const news = ask('roomPoll007')
  if (Array.isArray(news)) inbox.push(...news)
  let changed = false
  for (const one of inbox.splice(0, AT_ONCE)) {
    if (!isPlainMap(one)) continue
    if (one.type === 'message') {
      if (isId(one.peerId)) room.receive(one.peerId, one.data)
      continue
    }
    own(HEARD, one.type)?.(one)
    changed = true
  }
  if (changed) nearbyChanged()
}

/** Phones that still have to read what was sent before get no new picture of the match. */
function isBehind(peerId: string): boolean {
  const { peers } = nearby.status
  const peer = Array.isArray(peers) && peers.find(one => isPlainMap(one) && one.peerId === peerId)
  return Boolean(peer?.queued)
}

function closed(): void {
  ask('roomClose007')
  inbox = []
  Object.assign(nearby, fresh())
  keep()
}

export function install(): void {
  Object.assign(room.io, {
    send(peerId: string, text: string): boolean {
      const sent = ask('roomSend007', peerId, text) === true
      if (!sent) room.disconnected(peerId)
      return sent
    },
    beforeSnapshot: readStatus,
    canSnapshot: (peerId: string) => !isBehind(peerId),
    lock: (playing: boolean) => ask('roomLock007', playing),
  })
  roomNews.fill(poll)
  roomClosed.on(closed)
  stopRuntime.on(() => {
    if (room.state !== 'idle') closeRoom()
  })
}

export function ready(): void {
  // The phone may still hold the seat of a page that is gone, and the others would wait for it
  if (canMeet()) ask('roomClose007')
  if (isPlaying()) findKept()
}
