/*
 * Opens the mirrored save and hands back its state together with the sync that later writes go
 * through. A call to open closes what was open, then takes the guest or the player path, and both
 * end in begin, which applies waiting title screen choices. Much can change during the awaits, so
 * one check closure, bound to the generation and identity at the start, runs again after them.
 * Closing raises the generation, which makes an opening that still runs fail at its next check.
 */
import type { PlainMap } from '../../core/numbers'
import { type Identity, need, type ProfileContext } from '../identity'
import { RULE_VERSION } from '../rule-version'
import { adoptSnapshot, type ServerSnapshot } from './adopt'
import { type GuestProgress, journalFor, type Opened, readOwn, type SaveLine, type SaveStore } from './guest'
import { JOURNAL, type SingleSaveSync, type SyncJournal } from './journal'
import { TITLE_CHOICES } from './title-choices'

interface Surroundings {
  identity: Identity
  store: SaveStore
  transport: SaveLine
  guest: GuestProgress
}

/** Opens a save of which the server has a copy, for a player or a guest, one at a time. */
export class HandsetSession {
  generation = 0
  sync: SingleSaveSync | null = null
  opening: Promise<Opened> | null = null
  private readonly around: Surroundings

  constructor(around: Surroundings) {
    this.around = around
    around.identity.on(({ type }) => type === 'invalidated' && this.close())
  }

  close(): void {
    // An opening in flight cannot be cancelled. It holds the old number and stops with
    // PROFILE_CHANGED once it compares.
    this.generation++
    this.sync?.close()
    this.sync = null
    this.opening = null
  }

  open(isGuest: boolean): Promise<Opened> {
    // Callers that come while an opening runs share its promise, whatever they pass for isGuest.
    if (this.opening) return this.opening
    this.close()
    const opening = this.begin(isGuest).finally(() => {
      // After a close and a new open, this field belongs to the newer promise, which the older one
      // must not clear.
      if (this.opening === opening) this.opening = null
    })
    this.opening = opening
    return opening
  }

  private async begin(isGuest: boolean): Promise<Opened> {
    const { identity, store } = this.around
    identity.start()
    const { generation } = this
    // A copy, so that the comparison in check is against the identity as it was at the start.
    const context = { ...identity.context! }
    const { playerId = null } = identity.identity
    const check = () => {
      need(generation === this.generation && identity.isCurrent(context), 'PROFILE_CHANGED')
      readOwn(store, context)
      need(isGuest || identity.identity.playerId === playerId, 'SYNC_BINDING')
    }
    const opened = await (isGuest ? this.openGuest(check) : this.openPlayer(context, playerId, check))
    // Without waiting choices the state is final. Otherwise they become a normal journal row that
    // is sent before the game gets the state, which is then read again because the one in opened
    // is older.
    if (!opened.state[TITLE_CHOICES]) return opened
    opened.sync.applyTitlePreferences()
    await opened.sync.flush()
    check()
    return { ...opened, state: opened.sync.current().state }
  }

  private async openGuest(check: () => void): Promise<Opened> {
    const { guest, store, transport } = this.around
    const opened = await guest.openHandset(store, transport)
    check()
    this.sync = opened.sync
    return opened
  }

  private async openPlayer(
    context: ProfileContext,
    playerId: string | null,
    check: () => void,
  ): Promise<Opened> {
    const { identity, store, transport } = this.around
    need(identity.identity.signedIn && playerId, 'PLAYER_REQUIRED')
    const local: PlainMap = JSON.parse(readOwn(store, context).raw)
    const journal = local[JOURNAL] as SyncJournal | undefined
    // Rows that wait here were written on this phone and not confirmed. They decide below whether
    // the server's copy may be adopted at once.
    const waits = Boolean(journal?.pending.length)
    need(!journal || journal.playerId === null || journal.playerId === playerId, 'SYNC_BINDING')
    // A guest's journal may pass to a player only when it is empty, since its rows were meant for
    // a save without a player. No journal at all passes too, because undefined is not null.
    need(journal?.playerId !== null || !waits, 'SYNC_PENDING')

    transport.setAccess(false, null)
    await transport.configure()
    check()
    const ask = async (method: string, path: string, body?: object) => {
      const snapshot = (await identity.request(method, path, body)) as ServerSnapshot
      check()
      need(snapshot.playerId === playerId, 'SYNC_BINDING')
      return snapshot
    }
    let snapshot = await ask('POST', '/v1/online/save/open', { ruleVersion: RULE_VERSION })
    await transport.openChannel()
    check()
    const { revision: serverRevision, stateHash } = snapshot
    const sync = journalFor(store, transport, context, { playerId, serverRevision, stateHash })
    // Set before the flush, so that a close during it also reaches this sync.
    this.sync = sync
    if (waits) {
      await sync.flush()
      check()
      // The first snapshot was taken before the waiting rows arrived, so adopting it would set the
      // game back to the state without them.
      snapshot = await ask('GET', '/v1/online/save')
    }
    const owner = { profileId: context.id, epoch: context.epoch, playerId }
    const state = adoptSnapshot(store, owner, snapshot)
    return { sync, state, serverTime: transport.serverSample?.at }
  }
}
