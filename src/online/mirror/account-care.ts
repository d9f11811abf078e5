/*
 * Keeps the account's pets in careValue and sends deeds over an open care stream or, without one,
 * as plain requests. The revision in careValue is what deeds and the import are held against. An
 * import takes two steps: previewOriginal stores its request together with the server's preview
 * hash, and commitOriginal sends exactly that request if nothing is left to choose. openCare ties
 * this to a view, whose stream becomes careStream and then carries the deeds while it is active.
 */
import { isPlainMap, type PlainMap } from '../../core/numbers'
import type { GameState } from '../../state/game-state'
import { PetOriginalStateImport } from '../../state/projection'
import { type Identity, need } from '../identity'
import { CARE_RULE_VERSION } from '../rule-version'
import type { CareTransport, CareValue } from './care-stream'
import { type CareView, careHost, endCare, openCareView } from './care-view'
import { pageFacts } from './guest-care'
import { uuidFromLocal } from './local-id'
import { PendingCare } from './pending-care'

export type Side = 'online' | 'local'

/** Something that is there twice, and of which only one can stay. */
export interface Decision {
  path: string
  online: unknown
  local: unknown
  selected: Side | ''
}

/** What would come of taking the progress of this phone into the account. */
export interface ImportReview extends PlainMap {
  counts: { pets: number; eggs: number; inventoryItems: number; plots: number }
  balances?: Record<'coins' | 'marks', { added: number; total: number }>
  decisions: Decision[]
  /** Nothing has to be chosen any more. */
  compatible: boolean
  previewHash: string
}

export type Choices = Record<string, Side>

interface Account {
  identity: Identity
  /** Asks the server, unless the save lives on this phone. */
  bound(method: string, path: string, body?: object): Promise<PlainMap>
  /** Reads the account's progress anew. */
  read(): Promise<unknown>
}

/** An account whose pets live on the server, and the one time that this phone's progress goes there. */
export class AccountCare {
  careValue: CareValue | null = null
  careStream: CareTransport | null = null
  /**
   * What the last preview asked and got. Each new preview replaces it, and a successful import
   * clears it.
   */
  originalPending: { request: PlainMap; review: ImportReview } | null = null
  readonly carePending = new PendingCare()
  private readonly account: Account

  constructor(account: Account) {
    this.account = account
  }

  async readCare(): Promise<CareValue> {
    const value = await this.account.bound('GET', '/v1/online/care')
    need(value.rule_version === CARE_RULE_VERSION, 'UPDATE_REQUIRED')
    this.careValue = value as CareValue
    return this.careValue
  }

  /** What the server has told of the pets. */
  acceptCare(value: PlainMap): void {
    // News may leave out the runtime or the time, and then the known ones stay. A runtimeAfter
    // goes before runtime, and the time of the event before serverTime: an event at 100 in news
    // with serverTime 120 gives 100.
    const { runtimeAfter, runtime = this.careValue?.runtime, event, serverTime } = value
    const at = isPlainMap(event) ? event.at : undefined
    const times = {
      runtime: runtimeAfter ?? runtime,
      serverTime: at ?? serverTime ?? this.careValue?.serverTime,
    }
    // The derived times come last, or the raw fields of the news would overwrite them.
    this.careValue = { ...this.careValue, ...value, ...times } as CareValue
  }

  /**
   * An arrow function, because it is handed to PendingCare as a callback and must keep its `this`.
   */
  private readonly post = (command: object) =>
    this.account.bound('POST', '/v1/online/care/actions', command) as Promise<CareValue>

  recoverCarePending(): Promise<boolean> {
    return this.carePending.recover(this.post, () => {})
  }

  /** One deed of care. */
  async care(
    input: unknown,
    petId: string | null,
    revision?: number,
    isShownByView = false,
  ): Promise<CareValue> {
    const known = this.careValue ?? (await this.readCare())
    // Picked once, so that sending, taking the news and reporting it as shown all use the same way
    // even if the stream ends meanwhile.
    const stream = this.careStream?.active ? this.careStream : null
    const expectedRevision = revision ?? known.revision
    // On a stream the caller may lag behind the news, but can't be ahead of it. With 4 known, a
    // stream lets 3 and 4 through and refuses 5; a plain request passes with 4 alone.
    const isLate = stream ? expectedRevision > known.revision : expectedRevision !== known.revision
    need(!isLate, 'CARE_REVISION')
    let requestId = ''
    const answer = await this.carePending.send<CareValue>(
      { input, petId, expectedRevision },
      command => {
        // The id is given by PendingCare, and it is needed again below to release the stream.
        requestId = command.requestId
        return stream ? stream.command(command) : this.post(command)
      },
      news => (stream ? this.acceptCare(news.superseded ? news.current! : news) : this.readCare()),
    )
    // The stream holds back later events until the deed is reported as shown, and fails if that
    // takes too long. A caller that passes true has to report it itself.
    if (!isShownByView) stream?.presented(requestId)
    return answer
  }

  /** Asks what would come of it. */
  async previewOriginal(state: unknown, mergeChoices: Choices = {}): Promise<ImportReview> {
    const { importRequest } = this.account.identity.identity
    need(importRequest, 'ORIGINAL_IDENTITY_REQUIRED')
    const shared = PetOriginalStateImport.project(state)
    const { revision } = this.careValue ?? (await this.readCare())
    const pets = shared.pets as { id: string }[]
    const request = {
      requestId: await uuidFromLocal(`original-state-v1:${importRequest}`),
      expectedRevision: revision,
      ruleVersion: CARE_RULE_VERSION,
      state: shared,
      petBindings: await Promise.all(
        pets.map(async ({ id }) => ({ sourceId: id, localId: await uuidFromLocal(id) })),
      ),
      mergeChoices,
    }
    const review = (await this.account.bound(
      'POST',
      '/v1/online/original-state/preview',
      request,
    )) as ImportReview
    // The hash ties the import to this very preview; commitOriginal sends the request unchanged.
    this.originalPending = { request: { ...request, previewHash: review.previewHash }, review }
    return review
  }

  /** Does what was asked about, once. */
  async commitOriginal(): Promise<PlainMap> {
    const pending = this.originalPending
    need(pending?.review.compatible === true, 'ORIGINAL_IMPORT_CONFLICT')
    const answer = await this.account.bound('POST', '/v1/online/original-state/import', pending.request)
    // Cleared once the server has answered. If the request fails, it stays and can be sent again
    // under the same id; if one of the reads below fails, the import still isn't repeated.
    this.originalPending = null
    await this.account.read()
    await this.readCare()
    // Sent after both reads, so that listeners find the new progress in place.
    dispatchEvent(new CustomEvent('pet-original-imported', { detail: { revision: answer.revision } }))
    return answer
  }

  /** Opens the pets of the account. */
  async openCare(local: () => GameState, options: PlainMap = {}): Promise<CareView> {
    const { identity } = this.account
    careHost().close()
    return openCareView({
      identity,
      guest: false,
      recover: () => this.recoverCarePending(),
      keep: value => this.acceptCare(value),
      value: () => this.careValue!,
      opened: stream => {
        this.careStream = stream
      },
      options: (value, view) => {
        // Pets open here once the account is set up and its import has been used; otherwise the
        // caller gets ORIGINAL_IMPORT_REQUIRED.
        need(value.initialized === true && value.originalImportUsed === true, 'ORIGINAL_IMPORT_REQUIRED')
        const { pets, activeIdx } = value.state as { pets: { id: string }[]; activeIdx: number }
        const { playerId, publicId } = identity.identity
        return {
          ...options,
          ...pageFacts({ ...value, playerId: playerId ?? publicId }, local(), identity),
          onClose: async () => {
            endCare(this.careStream)
            // The view is closing already, so a failed read is dropped here and doesn't make
            // closing fail.
            if (identity.identity.enabled) await this.account.read().catch(() => {})
          },
          onCommand: ({ action, revision }: { action: unknown; revision: number }) =>
            this.care(action, pets[activeIdx]?.id ?? null, revision, true),
          onGame: async (detail: object) => {
            // The pets are closed before the game is asked for, so the two don't overlap.
            await view()?.close()
            dispatchEvent(new CustomEvent('pet-online-game-request', { detail }))
          },
        }
      },
    })
  }
}
