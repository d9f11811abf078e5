/*
 * Keeps the progress of a profile without an account, in one of two ways. With openHandset the
 * game runs on the phone and its writes go through a journal to the server; with open the server
 * holds the pets and command sends it single deeds. Both ways begin at the same session path and
 * store the checkpoint that the server answers with, from which a later session goes on. The
 * profile can change during a wait, so the owner noted at the start is compared with the current
 * one again before results are kept.
 */
import { isPlainMap, type PlainMap } from '../../core/numbers'
import { PetOriginalStateImport, PetSingleSaveCodec } from '../../state/projection'
import type { SaveRecord } from '../../state/save-port'
import { type Identity, need, OnlineFailure, type ProfileContext } from '../identity'
import { CARE_RULE_VERSION, RULE_VERSION } from '../rule-version'
import { type AdoptingStore, adoptSnapshot } from './adopt'
import type { CareTransport, CareValue, GuestHost } from './care-stream'
import { publicValue } from './care-view'
import {
  digestOf,
  JOURNAL,
  type MirrorStore,
  type SaveAck,
  SingleSaveSync,
  type SyncJournal,
  syncProjection,
} from './journal'
import { PendingCare } from './pending-care'
import { type GuestCheckpoint, guestResumeState } from './resume'

const { encode } = PetSingleSaveCodec
const { project } = PetOriginalStateImport

/** What the app keeps of a guest; only the server can sign it. */
interface GuestRecord extends PlainMap {
  schema: 1
  profileId: string
  checkpoint: GuestCheckpoint
}

/** The app's store of guests. */
type GuestStore = GuestHost & {
  guestRead(profileId: string, epoch: number): string
  guestWrite(profileId: string, epoch: number, text: string): boolean
}

export type SaveStore = MirrorStore &
  AdoptingStore & { acknowledgeSync(profileId: string, epoch: number, text: string): { ok: boolean } }

type KeepsProof = (proof: GuestCheckpoint, row?: PlainMap, ack?: SaveAck) => void

/** The live line, as far as a mirrored save needs it. */
export interface SaveLine {
  /** As a player or as a guest; a guest's proofs are kept before their rows are done. */
  setAccess(guest: boolean, keepsProof: KeepsProof | null): void
  configure(): Promise<unknown>
  openChannel(): Promise<void>
  saveChange(row: PlainMap): Promise<unknown>
  close(leave: boolean): void
  serverSample?: { at: unknown }
}

export interface Opened {
  sync: SingleSaveSync
  state: PlainMap
  serverTime: unknown
}

const SESSION = '/v1/guest/session'
const timeZone = () => Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC'

type Read = Extract<SaveRecord, { ok: true }> & { raw: string }

/**
 * Throws PROFILE_CHANGED unless the record could be read, belongs to this id and epoch, and holds
 * a text. The cast at the end relies on these checks.
 */
export function readOwn(store: AdoptingStore, context: ProfileContext | null): Read {
  const record = store.readRecord()
  const isOurs = record.ok && record.profileId === context?.id && record.epoch === context.epoch
  need(isOurs && record.raw !== null, 'PROFILE_CHANGED')
  return record as Read
}

/** A journal for the save that this store holds. */
export function journalFor(
  store: SaveStore,
  line: SaveLine,
  { id: profileId, epoch }: ProfileContext,
  base: { playerId: string | null; serverRevision: number; stateHash: string },
): SingleSaveSync {
  return new SingleSaveSync({
    store,
    binding: { profileId, epoch, ...base },
    project,
    hash: store.stateHash,
    send: row => line.saveChange(row),
    acknowledge: store.acknowledgeSync,
  })
}

/** A profile without an account, whose save or pets the server holds. */
export class GuestProgress {
  value: PlainMap | null = null
  owner: ProfileContext | null = null
  handsetSync: SingleSaveSync | null = null
  careStream: CareTransport | null = null
  readonly pending = new PendingCare()
  private readonly identity: Identity
  /**
   * openHandset replaces this with the hash of its own store before anything is compared, so
   * inStep may only run after that.
   */
  private digest: (value: unknown) => string = () => ''

  constructor(identity: Identity) {
    this.identity = identity
    identity.on(({ type }) => type === 'invalidated' && this.forget())
  }

  /**
   * Drops the session without asking the server, as the profile it belonged to is no longer valid.
   * close is the way that also ends the session there.
   */
  private forget(): void {
    this.handsetSync?.close()
    Object.assign(this, { value: null, owner: null, handsetSync: null })
    this.pending.command = null
  }

  private get native(): GuestStore {
    return this.identity.native as GuestStore
  }

  /**
   * Answers a copy, so that an owner noted from it keeps its id and epoch whatever happens to the
   * identity's own object.
   */
  binding(): ProfileContext {
    this.identity.start()
    return { ...this.identity.context! }
  }

  private own(): ProfileContext {
    this.owner = this.binding()
    return this.owner
  }

  /**
   * Null means that nothing was kept yet. Anything else that is not a map becomes an empty record,
   * which then fails the GUEST_PROFILE check instead of being taken for a new guest.
   */
  stored(): GuestRecord | null {
    const { id, epoch } = this.binding()
    const found: unknown = JSON.parse(this.native.guestRead(id, epoch))
    if (found === null) return null
    const record: PlainMap = isPlainMap(found) ? found : {}
    if (record.error) throw new OnlineFailure(String(record.error))
    need(record.schema === 1 && record.profileId === id, 'GUEST_PROFILE')
    return record as GuestRecord
  }

  /**
   * The current profile, the noted owner and the expected one must agree in both id and epoch. The
   * same id with epoch 5 in place of 4 counts as a change and throws.
   */
  handsetOwner(expected = this.owner): ProfileContext {
    const { context } = this.identity
    const isSame = (one: ProfileContext | null) => one?.id === context?.id && one?.epoch === context?.epoch
    need(context && isSame(this.owner) && isSame(expected), 'PROFILE_CHANGED')
    return context
  }

  private write(record: PlainMap): void {
    const { id, epoch } = this.handsetOwner()
    const text = JSON.stringify({ schema: 1, profileId: id, ...record })
    need(this.native.guestWrite(id, epoch, text) === true, 'GUEST_STORAGE_UNAVAILABLE')
  }

  /** Keeps what the server has signed, before the row that it confirms is done. */
  persistHandset(
    proof: GuestCheckpoint,
    store: Pick<AdoptingStore, 'stateHash'>,
    row?: PlainMap,
    ack?: SaveAck,
  ) {
    this.handsetOwner()
    // The signature must have the form of 64 lowercase hex digits, and the schema must be 3; the
    // checkpoints of care in the other mode do not have to meet this.
    const isSigned = proof?.schema === 3 && /^[\da-f]{64}$/.test(String(proof.signature))
    need(isSigned, 'GUEST_CHECKPOINT_INVALID')
    if (row || ack) {
      const { receipt } = proof
      // Ties the proof to exactly this row: revision and hash must be those of the ack, and the
      // receipt must name the row's request, its digest and the same response. A row without an
      // ack, or an ack without a row, fails as well.
      const fits =
        row &&
        ack?.playerId === null &&
        proof.revision === ack.serverRevision &&
        proof.stateHash === ack.afterHash &&
        receipt?.requestId === row.requestId &&
        receipt?.hash === digestOf(store.stateHash, row) &&
        encode(receipt?.response) === encode(ack)
      need(fits, 'GUEST_CHECKPOINT_BINDING')
    }
    // Written before the value in memory is touched, so a failed write throws and leaves the old
    // revision standing.
    this.write({ checkpoint: proof })
    if (this.value?.handset)
      Object.assign(this.value, { revision: proof.revision, checkpoint: structuredClone(proof) })
  }

  /** What the server needs to go on where it was. */
  private introduction(local: PlainMap, store: SaveStore): PlainMap {
    const proof = this.stored()?.checkpoint
    const journal = local[JOURNAL] as SyncJournal | undefined
    // A journal that names a player belongs to a registered save and must not be sent as a
    // guest's.
    need(!journal || journal.playerId === null, 'GUEST_REGISTERED_PROFILE')
    // Without a proof there is no confirmed state for waiting rows to build on, so only a save
    // with nothing pending may start afresh.
    if (!proof) {
      need(!journal?.pending.length, 'GUEST_CHECKPOINT_REQUIRED')
      return { state: syncProjection(local) }
    }
    if (proof.schema !== 3) return { checkpoint: proof }
    // With a journal, the state sent is the one that fits the proof, not the newest. If the proof
    // stands at 6 coins and a row to 7 is still waiting, 6 is sent and the row follows later.
    const state = journal ? guestResumeState(local, proof, project, store.stateHash) : syncProjection(local)
    return { state, proof }
  }

  /** The game runs on the phone, and the server has a copy of every write. */
  async openHandset(store: SaveStore, line: SaveLine, retained?: SingleSaveSync): Promise<Opened> {
    const context = this.binding()
    const bound = retained?.binding
    const isOurs = bound?.profileId === context.id && bound.epoch === context.epoch && bound.playerId === null
    // A journal handed in from before may only go on if it is still active and bound to this very
    // guest; one bound to a playerId is refused.
    need(!retained || (retained.active && isOurs), 'PROFILE_CHANGED')
    this.owner = context
    if (this.handsetSync !== retained) this.handsetSync?.close()
    line.close(false)
    this.digest = value => digestOf(store.stateHash, value)

    const local: PlainMap = JSON.parse(readOwn(store, context).raw)
    const body = { ...this.introduction(local, store), handset: true, timeZone: timeZone() }
    const answer = await this.identity.guestRequest('POST', SESSION, { ...body, ruleVersion: RULE_VERSION })
    this.handsetOwner(context)
    const { checkpoint, state, stateHash, revision, sessionId, serverTime } = answer
    const proof = checkpoint as GuestCheckpoint
    // All of this is checked before the save or the guest record is touched. Revision and hash
    // must be the same in the answer and its proof, and the hash is worked out again from the
    // state itself.
    const isSound =
      this.isGuestAnswer(answer, RULE_VERSION) &&
      answer.playerId === null &&
      isPlainMap(proof) &&
      proof.schema === 3 &&
      proof.stateHash === stateHash &&
      proof.revision === revision &&
      this.digest(state) === stateHash
    need(isSound, 'GUEST_RESPONSE')

    // Rows still waiting must survive, so the save is not overwritten here. Instead the phone
    // works out the state for the new proof by itself, which must encode to the same as the
    // server's; this also covers a row that the server took although its answer was lost.
    if ((local[JOURNAL] as SyncJournal | undefined)?.pending.length) {
      const resumed = guestResumeState(local, proof, project, store.stateHash)
      need(encode(resumed) === encode(state), 'GUEST_RESUME_HASH')
    } else this.adopt(store, context, proof, state as PlainMap)
    this.persistHandset(proof, store)
    const kept = { sessionId, timeZone: answer.timeZone, serverTime, revision, checkpoint: proof }
    this.value = { handset: true, guest: true, ...kept }

    // Set before the channel opens, so that the proof of the very first row already finds its way
    // into the guest record.
    line.setAccess(true, (signed, row, ack) => this.persistHandset(signed, store, row, ack))
    await line.configure()
    this.handsetOwner(context)
    await line.openChannel()
    this.handsetOwner(context)
    const base = { playerId: null, serverRevision: proof.revision, stateHash: proof.stateHash }
    // A retained journal keeps its own binding; a new one starts at the revision and hash that the
    // proof confirms.
    const sync = retained ?? journalFor(store, line, context, base)
    this.handsetSync = sync
    await sync.flush()
    this.handsetOwner(context)
    return { sync, state: this.inStep(store, context), serverTime: line.serverSample?.at ?? serverTime }
  }

  private adopt(
    store: SaveStore,
    { id, epoch }: ProfileContext,
    proof: GuestCheckpoint,
    state: PlainMap,
  ): PlainMap {
    const { revision, stateHash } = proof
    const owner = { profileId: id, epoch, playerId: null }
    return adoptSnapshot(store, owner, { playerId: null, revision, state, stateHash })
  }

  /** What was changed beside the journal meanwhile is taken back. */
  private inStep(store: SaveStore, context: ProfileContext): PlainMap {
    // Save and proof are both read anew, because the flush may have moved them on. If their hashes
    // agree the save stays as it is, otherwise the state that fits the proof is adopted.
    const state: PlainMap = JSON.parse(readOwn(store, context).raw)
    const proof = this.stored()!.checkpoint
    if (this.digest(syncProjection(state)) === proof.stateHash) return state
    return this.adopt(store, context, proof, guestResumeState(state, proof, project, store.stateHash))
  }

  private isGuestAnswer({ guest, multiplayer, rule_version }: PlainMap, version: string): boolean {
    return guest === true && multiplayer === false && rule_version === version
  }

  /** Keeps the pets as the server has them. */
  persist(value: PlainMap): void {
    this.handsetOwner()
    // An answer that names no time zone leaves the one known so far in force.
    const { checkpoint, state, serverTime, timeZone: zone = this.value?.timeZone } = value
    need(checkpoint, 'GUEST_STORAGE_UNAVAILABLE')
    this.write({ checkpoint, state, timeZone: zone, serverTime })
  }

  /** What the server has told of the pets. */
  keep(answer: PlainMap): void {
    // A superseded answer carries the newer state in its current field, and that is what has to be
    // kept.
    const news = (answer.superseded ? answer.current : answer) as PlainMap
    this.persist(news)
    // runtimeAfter goes before runtime, and when the news has neither, the former runtime stays.
    // The record is written first, so a failed write leaves the value unchanged.
    const { runtimeAfter, runtime = this.value?.runtime } = news
    this.value = { ...this.value, ...news, runtime: runtimeAfter ?? runtime }
  }

  /** The server looks after the pets. */
  async open(source: unknown): Promise<PlainMap> {
    this.own()
    let answer: PlainMap | null = null
    // A session known in memory is asked for first; only a 401 leads on to a new one, and other
    // errors go to the caller.
    if (this.value) {
      try {
        answer = await this.identity.guestRequest('GET', SESSION)
      } catch (error) {
        // The session has ended: a new one begins
        if ((error as OnlineFailure).status !== 401) throw error
      }
    }
    if (!answer) {
      const checkpoint = this.stored()?.checkpoint
      // A stored checkpoint takes the place of the local save, so source counts only for a guest
      // who has none.
      const begin = checkpoint ? { checkpoint } : { state: project(source) }
      const body = { ...begin, timeZone: 'UTC', ruleVersion: CARE_RULE_VERSION }
      answer = await this.identity.guestRequest('POST', SESSION, body)
    }
    need(this.isGuestAnswer(answer, CARE_RULE_VERSION), 'GUEST_RESPONSE')
    this.persist(answer)
    this.value = answer
    return answer
  }

  /**
   * An arrow function, because recoverPending hands it on by itself and it still needs this.
   */
  private readonly post = (body: object) =>
    this.identity.guestRequest('POST', '/v1/guest/care/actions', body) as Promise<CareValue>

  /** One deed of care. */
  async command(
    { revision, action }: { revision: number; action: unknown },
    isShownByView = false,
  ): Promise<PlainMap> {
    need(this.value, 'GUEST_SESSION_REQUIRED')
    // The deed goes to the active pet, or to the first when no index is given; without a pet
    // there, petId is null.
    const { pets, activeIdx } = this.value.state as { pets?: { id: string }[]; activeIdx?: number }
    const wish = { expectedRevision: revision, petId: pets?.[activeIdx ?? 0]?.id ?? null, input: action }
    const stream = this.careStream?.active ? this.careStream : null
    let requestId = ''
    const answer = await this.pending.send<CareValue>(
      wish,
      command => {
        // Taken from the command really sent, since a repeated deed goes out under its earlier id.
        requestId = command.requestId
        return stream ? stream.command(command) : this.post(command)
      },
      news => this.keep(news),
    )
    // The page reports by itself when it has shown an answer; for other callers it is reported
    // here at once.
    if (!isShownByView) stream?.presented(requestId)
    return structuredClone(publicValue(answer))
  }

  /**
   * Goes by a plain request and not by the live line, because it runs before a new line is made.
   * True means that the deed was not done and the player has to repeat it.
   */
  recoverPending(): Promise<boolean> {
    return this.pending.recover(this.post, news => this.keep(news))
  }

  async onboard(body: object): Promise<PlainMap> {
    this.own()
    const answer = await this.identity.guestRequest('POST', '/v1/guest/onboard', { ...body, timeZone: 'UTC' })
    this.persist(answer)
    this.value = answer
    return answer
  }

  /**
   * The journal and the line end before the session they depend on. The value and the waiting
   * command are cleared only after the server has accepted the end, so they remain if that request
   * fails.
   */
  async close(): Promise<void> {
    this.handsetSync?.close()
    this.handsetSync = null
    if (this.careStream?.active) await this.careStream.close()
    this.handsetOwner()
    if (this.value) await this.identity.guestRequest('DELETE', SESSION)
    this.handsetOwner()
    this.value = null
    this.pending.command = null
  }
}
