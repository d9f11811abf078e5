import { isUuid, uuid } from '../../core/ids'
import { byteLength, isCount, isPlainMap, type PlainMap } from '../../core/numbers'
import { PetOnlineTransport, type Transport } from '../../online/channel'
import { type Identity, OnlineFailure, PetOnlineIdentity } from '../../online/identity'
import { saveStore } from '../save-port'
import { backupSnapshot } from './backup-snapshot'
import type { Backup } from './restore'

interface CloudChoice {
  enabled: boolean
  playerId?: string
  /** The line of saves that is being backed up, and the newest of its revisions that this phone has seen. */
  lineId?: string
  revision?: number
  lastHash?: string
  lastSavedAt?: number
  /** An upload whose answer hasn't come. */
  pending?: { requestId: string; hash: string; sourceRevision: number }
}

/** What a profile wants of the server. The phone app keeps it. */
interface ServicePreferences {
  schema: 1
  revision: number
  social: boolean
  cloud: CloudChoice
  deviceId: string
}

export type CloudStatus = 'off' | 'pending' | 'saved' | 'failed' | 'conflict' | 'signed-out'

/** A backup as the server lists it. */
export interface CloudRow {
  lineId: string
  revision: number
  hash: string
  createdAt: number
  deviceId: string
  requestId: string
}

const PATH = '/v1/local04/cloud'
const LONGEST_PAUSE = 1_800_000
const FIRST_PAUSE = 120_000
const AFTER_NETWORK = 2_000
const MOST_ROWS = 16
const DIGEST = /^[\da-f]{64}$/

const fail = (code: string): never => {
  throw new OnlineFailure(code)
}

/** Thrown where an attempt has become pointless: it ends without a word. */
class Stale extends Error {}

/** The save of this profile, and the line that it belongs to. */
function storedSave() {
  const record = saveStore.readRecord()
  if (!record.ok || record.raw === null) return fail('LOCAL_SAVE_REQUIRED')
  const state: PlainMap = JSON.parse(record.raw)
  const line = isPlainMap(state._localSave04) ? state._localSave04.lineId : undefined
  return { record, state, lineId: typeof line === 'string' ? line : fail('LOCAL_SAVE_REQUIRED') }
}

/** What is wanted of the server beside playing: being seen by friends, and copies of the save. Neither holds up play. */
export class OptionalServices {
  readonly #identity: Identity
  readonly #channel: Transport
  status: CloudStatus = 'off'
  error = ''
  background = false
  /** Raised by whatever makes running work pointless. */
  generation = 0
  ownerKey = ''
  cloudFailures = 0
  #timer: ReturnType<typeof setTimeout> | undefined
  /** The line has just come back: the next copy needn't wait. */
  #isDue = false
  #backup: Promise<void> | null = null

  constructor(identity = PetOnlineIdentity, channel = PetOnlineTransport) {
    this.#identity = identity
    this.#channel = channel
  }

  #tell(): void {
    dispatchEvent(new Event('pet-services-changed'))
  }

  #context() {
    return this.#identity.context ?? fail('PROFILE_REQUIRED')
  }

  preferences(): ServicePreferences {
    const { id, epoch } = this.#context()
    let found: unknown
    try {
      found = JSON.parse(this.#identity.native!.servicesRead(id, epoch))
    } catch {
      return fail('SERVICE_PREFERENCES')
    }
    const sound =
      isPlainMap(found) &&
      found.schema === 1 &&
      isCount(found.revision) &&
      typeof found.social === 'boolean' &&
      isPlainMap(found.cloud) &&
      typeof found.cloud.enabled === 'boolean'
    return sound ? (found as unknown as ServicePreferences) : fail('SERVICE_PREFERENCES')
  }

  change(edit: (preferences: ServicePreferences) => void): void {
    const { id, epoch } = this.#context()
    const next = structuredClone(this.preferences())
    const { revision } = next
    edit(next)
    next.revision = revision + 1
    const { native } = this.#identity
    if (native?.servicesWrite(id, epoch, revision, JSON.stringify(next)) !== true)
      fail('SERVICE_PREFERENCES_WRITE')
    this.#tell()
  }

  /** The player who is signed in, if any. */
  get player(): string | null {
    return this.#identity.player
  }

  setStatus(status: CloudStatus, error = ''): void {
    this.status = status
    this.error = error
    this.#tell()
  }

  async setCloud(enabled: boolean): Promise<void> {
    if (typeof enabled !== 'boolean') fail('SERVICE_PREFERENCES')
    if (enabled && !this.player) fail('LOGIN_REQUIRED')
    const { lineId } = storedSave()
    const { player } = this
    this.change(preferences => {
      const { cloud } = preferences
      if (enabled) {
        const isSame = cloud.playerId === player && cloud.lineId === lineId
        preferences.cloud = { revision: 0, ...(isSame && cloud), enabled, playerId: player!, lineId }
      } else cloud.enabled = false
    })
    this.setStatus(enabled ? 'pending' : 'off')
    if (enabled) await this.backup()
  }

  /** A restored save begins a new line: the copies of the old one stay as they are. */
  followLine(): void {
    const { cloud } = this.preferences()
    const { lineId } = storedSave()
    if (!cloud.enabled || cloud.playerId !== this.player) return
    const isNew = cloud.lineId !== lineId
    if (isNew)
      this.change(preferences => {
        preferences.cloud = { enabled: true, playerId: cloud.playerId, lineId, revision: 0 }
      })
    // Nobody has looked yet since the start or the sign-in
    if (isNew || this.status === 'off' || this.status === 'signed-out') this.setStatus('pending')
  }

  /** Nothing while the phone can't tell. */
  #choice(): CloudChoice | null {
    try {
      return this.preferences().cloud
    } catch {
      return null
    }
  }

  /** Whether another copy may be due: where nobody can tell, the next try finds out. */
  #mayBeDue(): boolean {
    if (this.background || !this.#identity.context) return false
    return this.#choice()?.enabled !== false
  }

  schedule(): void {
    clearTimeout(this.#timer)
    if (!this.#mayBeDue()) return
    const grown = FIRST_PAUSE * 2 ** Math.min(this.cloudFailures, 4)
    const usual = navigator.onLine === false ? LONGEST_PAUSE : Math.min(grown, LONGEST_PAUSE)
    const pause = this.#isDue ? AFTER_NETWORK : usual
    this.#timer = setTimeout(() => this.backup().catch(() => {}), pause)
  }

  /** No need to wait any longer, whoever else plans the next copy meanwhile. */
  networkIsBack(): void {
    if (!this.#mayBeDue()) return
    this.cloudFailures = 0
    this.#isDue = true
    this.schedule()
  }

  stopTimer(): void {
    clearTimeout(this.#timer)
  }

  /** Something was stored on the phone that the cloud doesn't have yet. */
  locallySaved(): void {
    if (this.status === 'saved') this.setStatus('pending')
  }

  /** Copies the save to the server now, unless it is there already. */
  backup(): Promise<void> {
    this.#backup ??= this.#attempt().finally(() => {
      this.#backup = null
    })
    return this.#backup
  }

  /** Whatever goes wrong, the next try is planned. */
  async #attempt(): Promise<void> {
    let isStill = () => false
    this.#isDue = false
    try {
      const { cloud } = this.preferences()
      if (this.background || !cloud.enabled) return
      isStill = this.#bind(cloud)
      this.setStatus('pending')
      await this.#upload(() => {
        if (!isStill()) throw new Stale()
      })
      this.cloudFailures = 0
    } catch (failure) {
      if (failure instanceof Stale) return
      this.cloudFailures++
      const code = (failure as Error).message
      if (isStill()) this.setStatus(code === 'CLOUD_CONFLICT' ? 'conflict' : 'failed', code)
      throw failure
    } finally {
      this.schedule()
    }
  }

  /** Answers whether the same player still wants copies of the same profile. */
  #bind({ playerId }: CloudChoice): () => boolean {
    const { generation, player } = this
    const { record: bound } = storedSave()
    if (!player || playerId !== player) fail('CLOUD_OWNER_CHANGED')
    return () => {
      const stored = saveStore.readRecord()
      const choice = this.#choice()
      return (
        generation === this.generation &&
        !this.background &&
        player === this.player &&
        stored.ok &&
        saveStore.sameProfile(stored, bound) &&
        choice?.enabled === true &&
        choice.playerId === player
      )
    }
  }

  async #upload(check: () => void): Promise<void> {
    const rows = await this.listBackups()
    check()
    this.#confirmLost(rows)
    const { cloud, deviceId } = this.preferences()
    const { record, state, lineId } = storedSave()
    if (lineId !== cloud.lineId) fail('CLOUD_LINE_CHANGED')
    const raw = backupSnapshot(state)
    const hash = saveStore.stateHash(raw)
    if (!DIGEST.test(hash)) fail('CLOUD_HASH')
    if (hash !== cloud.lastHash) {
      const requestId = uuid()
      const expectedRevision = cloud.revision ?? 0
      const sourceRevision = record.revision
      this.change(preferences => {
        preferences.cloud.pending = { requestId, hash, sourceRevision }
      })
      check()
      const body = { lineId, requestId, deviceId, schema: 1, sourceRevision, expectedRevision }
      const answer = await this.#identity.request('POST', PATH, {
        ...body,
        raw,
        hash,
        bytes: byteLength(raw),
      })
      check()
      const isOurs = answer.lineId === lineId && answer.requestId === requestId && answer.hash === hash
      if (!isOurs || answer.revision !== expectedRevision + 1) fail('CLOUD_CONFIRMATION')
      this.#confirm(answer as unknown as CloudRow)
    }
    const now = saveStore.readRecord()
    this.setStatus(now.ok && now.revision === record.revision ? 'saved' : 'pending')
  }

  /** An upload may have arrived although its answer got lost; anything else that is new comes from another device. */
  #confirmLost(rows: CloudRow[]): void {
    const { lineId, revision = 0, pending } = this.preferences().cloud
    const [newest] = rows.filter(row => row.lineId === lineId).sort((a, b) => b.revision - a.revision)
    if (!newest || newest.revision === revision) return
    if (pending?.requestId !== newest.requestId || pending.hash !== newest.hash) fail('CLOUD_CONFLICT')
    this.#confirm(newest)
  }

  #confirm({ revision, hash, createdAt }: CloudRow): void {
    this.change(({ cloud }) => {
      Object.assign(cloud, { revision, lastHash: hash, lastSavedAt: createdAt })
      delete cloud.pending
    })
  }

  async listBackups(): Promise<CloudRow[]> {
    if (!this.#identity.identity.signedIn) fail('LOGIN_REQUIRED')
    const { snapshots } = await this.#identity.request('GET', PATH)
    if (!Array.isArray(snapshots) || snapshots.length > MOST_ROWS) return fail('CLOUD_RESPONSE')
    return snapshots.filter(isPlainMap) as unknown as CloudRow[]
  }

  async readBackup({ lineId, revision, hash }: CloudRow): Promise<Backup> {
    if (!isUuid(lineId) || !isCount(revision) || revision < 1) fail('CLOUD_RESPONSE')
    const found = await this.#identity.request('GET', `${PATH}/${lineId}/${revision}`)
    if (found.lineId !== lineId || found.revision !== revision || found.hash !== hash) fail('CLOUD_INTEGRITY')
    return this.#whole(found)
  }

  #whole(found: PlainMap): Backup {
    const { raw, bytes, hash, recovery } = found
    const isWhole = typeof raw === 'string' && byteLength(raw) === bytes && saveStore.stateHash(raw) === hash
    return isWhole ? { raw, recovery } : fail('CLOUD_INTEGRITY')
  }

  /** The save that the server had confirmed before phones kept it themselves; null when there is none. */
  async legacyBackup(): Promise<Backup | null> {
    if (!this.#identity.identity.signedIn) fail('LOGIN_REQUIRED')
    const player = this.player ?? fail('PLAYER_REQUIRED')
    const { context } = this.#identity
    const ask = async (path: string): Promise<PlainMap> => {
      const answer = await this.#identity.request('GET', `/v1/local04/legacy${path}`)
      if (player !== this.player || !this.#identity.isCurrent(context)) fail('PROFILE_CHANGED')
      const isOurs = answer.playerId === player && isCount(answer.revision)
      return answer.available === false || isOurs ? answer : fail('CLOUD_RESPONSE')
    }
    const { available, revision } = await ask('')
    if (available === false) return null
    const found = await ask(`/${revision}`)
    if (found.available === false || found.revision !== revision) fail('CLOUD_RESPONSE')
    return this.#whole(found)
  }

  get hasMatch(): boolean {
    return this.#channel.matchId !== ''
  }
}

export const optionalServices = new OptionalServices()

export const published = { PetOptionalServices04: optionalServices }
