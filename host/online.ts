/*
 * Keeps an account state for each profile and carries the game's requests and its live line over
 * the road. Calls for a profile that isn't active are mostly refused on the spot. Answers and line
 * events go into a queue for their profile and epoch, `wake` tells the game, and `poll` hands them
 * out. Identities and services are saved in the store whenever they change, while queues, the
 * request count and the line last only as long as the page.
 */
import { isPlainMap, type PlainMap } from '../src/core/numbers'
import { sha256 } from './digest'
import type { Store } from './save-record'
import type { Plug } from './server/lines'
import type { Road } from './server/road'
import type { Answer } from './server/server'

/** What the game may know of a profile's account: no address, no password, no token. */
interface Identity {
  enabled: boolean
  signedIn: boolean
  playerId: string | null
  publicId: string | null
  binding: string
  playMode: 'online' | 'guest'
  modeChosen: boolean
}

interface Kept {
  identity: Identity
  services: PlainMap & { revision: number }
}

interface Phone {
  /** Tells phones apart in one world. */
  name: string
  store: Store
  road: Road
  /** The profile that the phone's save belongs to; for any other the app does nothing. */
  isActive: (profileId: string, epoch: number) => boolean
  /** Events wait for the game. */
  wake: () => void
}

const KEPT = 'host.online'
const MOST_EVENTS = 40
const MOST_WAITING = 400
const MOST_REQUESTS = 16

/** The app's online client, as the game finds it on the phone: every call answers at once, the rest comes by `poll`. */
export function onlineClient({ name, store, road, isActive, wake }: Phone) {
  // Read once; from then on this object is what counts, and `keep` writes it back whole.
  const kept: Record<string, Kept | undefined> = JSON.parse(store.getItem(KEPT) ?? '{}')
  const waiting = new Map<string, PlainMap[]>()
  let requests = 0
  let plug: Plug | null = null

  // With the phone's name in the key, the same profile id on two phones leads to two accounts:
  // 'ben p1' is not 'mia p1'.
  const keyOf = (profileId: string) => `${name} ${profileId}`

  const of = (profileId: string): Kept => {
    // The first look at a profile makes a signed-out guest. It reaches the store only with the
    // next `keep`.
    kept[profileId] ??= {
      identity: {
        enabled: false,
        signedIn: false,
        playerId: null,
        publicId: null,
        binding: sha256(keyOf(profileId)),
        playMode: 'guest',
        modeChosen: false,
      },
      services: { schema: 1, revision: 0, social: true, cloud: { enabled: false }, deviceId: sha256(name) },
    }
    return kept[profileId]
  }

  const keep = () => store.setItem(KEPT, JSON.stringify(kept))

  const change = (profileId: string, changes: Partial<Identity>): Identity => {
    const own = of(profileId)
    own.identity = { ...own.identity, ...changes }
    keep()
    return own.identity
  }

  const tell = (profileId: string, profileEpoch: number, event: PlainMap) => {
    // The epoch is part of the key, so events of an earlier epoch are not handed to a later one.
    const key = `${profileId} ${profileEpoch}`
    const queue = waiting.get(key) ?? []
    waiting.set(key, queue)
    // When 400 events lie unread, they all give way to one error, and the new event follows it:
    // the queue is then 2 long.
    if (queue.length >= MOST_WAITING) queue.splice(0, queue.length, { type: 'error', code: 'EVENT_OVERFLOW' })
    queue.push({ ...event, profileId, profileEpoch })
    wake()
  }

  /** What an answer changes in the account that the app holds. */
  const learn = (path: string, { status, data }: Answer): Partial<Identity> | null => {
    // At the login a 401 means a failed attempt and changes nothing; anywhere else it means that
    // the session is over.
    if (status === 401 && path !== '/v1/auth/login') return { signedIn: false }
    if (status !== 200) return null
    // Who the player is stays open until '/v1/session/player' has answered.
    if (path === '/v1/auth/login') return { signedIn: true, playerId: null, publicId: null }
    if (path === '/v1/auth/logout') return { signedIn: false, playerId: null, publicId: null }
    if (path !== '/v1/session/player' || !isPlainMap(data.player)) return null
    return { playerId: String(data.player.id), publicId: String(data.player.public_id) }
  }

  const unplug = () => {
    const before = plug
    // Emptied before closing, so that an event which the closing itself sets off no longer counts
    // as one of the current line.
    plug = null
    before?.close()
  }

  return {
    status: (profileId: string, epoch: number) =>
      JSON.stringify(
        isActive(profileId, epoch) ? of(profileId).identity : { enabled: false, signedIn: false },
      ),

    enable: (profileId: string, epoch: number, on: boolean) =>
      JSON.stringify(
        isActive(profileId, epoch) ? change(profileId, { enabled: on }) : { error: 'PROFILE_CHANGED' },
      ),

    // Sets the switch and the mode together, whereas `enable` leaves the mode as it is.
    chooseMode: (profileId: string, epoch: number, online: boolean) =>
      JSON.stringify(
        isActive(profileId, epoch)
          ? change(profileId, { enabled: online, playMode: online ? 'online' : 'guest', modeChosen: true })
          : { error: 'PROFILE_CHANGED' },
      ),

    request(
      profileId: string,
      epoch: number,
      requestId: string,
      method: string,
      path: string,
      body: string,
    ): boolean {
      // The limit of 16 open requests holds for all profiles together. After a false no response
      // event follows.
      const refused = !isActive(profileId, epoch) || requests >= MOST_REQUESTS || !path.startsWith('/v1/')
      if (refused) return false
      requests++
      road.ask(keyOf(profileId), method, path, JSON.parse(body), answer => {
        requests--
        const news = learn(path, answer)
        // The identity goes along only when the answer changed it, and it is saved before the game
        // hears of it.
        const response = { ...answer, ...(news && { identity: change(profileId, news) }) }
        tell(profileId, epoch, { type: 'response', requestId, response })
      })
      return true
    },

    poll(profileId: string, epoch: number): string {
      // Events of a profile that isn't active stay in their queue. Of 100 waiting events, three
      // polls fetch 40, 40 and 20.
      const queue = isActive(profileId, epoch) ? waiting.get(`${profileId} ${epoch}`) : null
      return JSON.stringify(queue?.splice(0, MOST_EVENTS) ?? [])
    },

    connect(profileId: string, epoch: number): boolean {
      // The old line is closed even if the new one is then refused, so there is at most one.
      unplug()
      if (!isActive(profileId, epoch) || !of(profileId).identity.enabled) return false
      // What an earlier line still says is of no interest
      let own: Plug | null = null
      const opened: Plug = road.open(keyOf(profileId), event => {
        // During `road.open` both are still null, so early events pass. After an `unplug` or a new
        // `connect` they differ, and the old line falls silent.
        if (own !== plug) return
        if (event.type === 'disconnected') plug = null
        tell(profileId, epoch, event)
      })
      own = opened
      plug = opened
      return true
    },

    // The profile is not looked at: the frame goes to whichever line is open.
    send(_profileId: string, _epoch: number, frame: string): boolean {
      plug?.send(frame)
      return plug !== null
    },

    disconnect: unplug,

    copyId: () => false,

    servicesRead: (profileId: string, epoch: number) =>
      isActive(profileId, epoch) ? JSON.stringify(of(profileId).services) : '',

    servicesWrite(profileId: string, epoch: number, revision: number, text: string): boolean {
      // A write must name the revision it was based on. The new one comes inside `text`: after a
      // write on 0 that brings revision 1, a second write on 0 is refused and has to read again.
      if (!isActive(profileId, epoch) || of(profileId).services.revision !== revision) return false
      of(profileId).services = JSON.parse(text)
      keep()
      return true
    },
  }
}

export type PetOnlineNative = ReturnType<typeof onlineClient>
