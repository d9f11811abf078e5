import { isUuid } from '../../core/ids'
import { isPlainMap, type PlainMap } from '../../core/numbers'
import { now } from '../../core/time'
import { bestOf, matchKey } from '../../economy/awards/matches'
import { finishAward, type MatchAward } from '../../economy/awards/recovery'
import { applyConfirmedCoop } from '../../garden/journal'
import type { GameState } from '../../state/game-state'
import { load } from '../../state/load'
import { adoptStored } from '../../state/phone/adoption'
import { prepareWrite } from '../../state/phone/play-mode'
import { LocalSession } from '../../state/phone/save-session'
import { commit, type Replaced } from '../../state/save'
import { saveStore } from '../../state/save-port'
import { need, PetOnlineIdentity } from '../identity'
import { recoverAwards } from '../panel/panel'
import { wentOnline } from '../services'
import { keepReceipt, receiptOf, trimReceipts } from './receipts'

/** A reward that the server has made out to a player, for the save that the match was played from. */
interface Proof extends PlainMap, MatchAward {
  schema: 1
  rewardId: string
  playerId: string
  lineId: string
}

const MOST_LINES = 65
const MOST_PROOFS = 64

/** This save and those that it came from: rewards for any of them belong here. */
function linesOf({ _localSave04: line }: GameState & { _localSave04?: unknown }): string[] {
  const { lineId, parents }: PlainMap = isPlainMap(line) ? line : {}
  const lines = [...new Set([lineId, ...(Array.isArray(parents) ? parents : [])])]
  need(lines.length <= MOST_LINES && lines.every(isUuid), 'AWARD_LINEAGE')
  return lines
}

function isProof(found: unknown, playerId: string, lineId: string): found is Proof {
  if (!isPlainMap(found) || !isPlainMap(found.original)) return false
  const { schema, rewardId, matchId, family, mode, petId, original } = found
  return (
    schema === 1 &&
    isUuid(rewardId) &&
    isUuid(matchId) &&
    found.playerId === playerId &&
    found.lineId === lineId &&
    (family === 'legacy' || family === 'room007') &&
    original.game === mode &&
    (petId === null || typeof petId === 'string')
  )
}

/** Pays a proof to the pet that has played; null while that pet isn't there. */
function credit(stored: GameState, proof: Proof, at: number, finish: typeof finishAward): GameState | null {
  const { activeIdx, pets } = stored
  const place = proof.petId === null ? activeIdx : pets.findIndex(({ id }) => id === proof.petId)
  if (!pets[place]) return null
  const next = finish({ ...stored, activeIdx: place }, proof, at)
  next.activeIdx = activeIdx
  // The pets have lived no longer because of it: the time since then is still caught up with
  next.lastSeen = stored.lastSeen
  applyConfirmedCoop(next, proof, at)
  return next
}

function stateOf({ raw }: Replaced): GameState {
  const state = load(raw)
  need(state, 'LOCAL_SAVE_REQUIRED')
  return state
}

/** All that the rewards need from around them. */
export interface Surroundings {
  store: {
    stateHash(text: string): string
    write(state: GameState, replaced: Replaced): boolean
  }
  session(): Pick<LocalSession, 'active' | 'current'> | null
  /** The player who is signed in. */
  player(): string | null
  request(method: string, path: string, body?: object): Promise<PlainMap>
  finish: typeof finishAward
  /** Stores what the running game still has in memory. */
  prepare(): void
  /** Takes the stored state over into the running game. */
  adopt(): void
  clock(): number
}

/** What a reward is worth to the save; nothing while the pet that it is for isn't there. */
interface Due {
  next: GameState | null
  hash: string
  isPaid: boolean
}

/** The save as it is now, if it still belongs to the same player. */
type Look = () => Replaced

/** Fetches the rewards of matches, and credits each of them once, whatever gets lost on the way. */
export class LocalAwards {
  running: Promise<number> | null = null
  lastError = ''
  private readonly around: Surroundings

  constructor(around: Surroundings) {
    this.around = around
  }

  /** Answers how many rewards have come in. */
  recover(): Promise<number> {
    this.running ??= this.fetch().finally(() => {
      this.running = null
    })
    return this.running
  }

  private async fetch(): Promise<number> {
    const { request, session, player, prepare } = this.around
    const own = session()
    const playerId = player()
    if (!own?.active || !playerId) return 0
    const look: Look = () => {
      need(session() === own && own.active && player() === playerId, 'MATCH_PROFILE_CHANGED')
      prepare()
      return own.current()
    }

    const before = stateOf(look())
    const lines = linesOf(before)
    let paid = 0
    for (const line of lines) {
      const { awards } = await request('GET', `/v1/local04/awards/${line}`)
      look()
      need(Array.isArray(awards) && awards.length <= MOST_PROOFS, 'AWARD_RESPONSE')
      for (const proof of awards) {
        const record = look()
        const state = stateOf(record)
        let due: Due
        try {
          need(isProof(proof, playerId, line), 'AWARD_BINDING')
          due = this.workOut(proof, state)
        } catch (error) {
          // One that is bent stays aside: the others don't wait for it
          this.lastError = (error as Error).message
          continue
        }
        const { next, hash, isPaid } = due
        if (!next) continue
        if (next !== state) this.store(next, record)
        if (isPaid) paid++
        await this.acknowledge(proof.rewardId, line, hash, look)
      }
    }
    for (const [rewardId, receipt] of Object.entries(before._localAwards04 ?? {})) {
      const { lineId, hash, acknowledged } = receipt
      const isOurs = receipt.playerId === playerId && lines.includes(lineId)
      if (isOurs && !acknowledged && receiptOf(stateOf(look()), rewardId)?.acknowledged === false)
        await this.acknowledge(rewardId, lineId, hash, look)
    }
    return paid
  }

  /** What a reward makes of the save; the same save when it has come before. */
  private workOut(proof: Proof, state: GameState): Due {
    const { clock, finish, store } = this.around
    const { rewardId, playerId, matchId, lineId, mode } = proof
    const hash = store.stateHash(JSON.stringify(proof))
    const receipt = receiptOf(state, rewardId)
    need(hash && (!receipt || receipt.hash === hash), 'AWARD_BINDING')
    if (receipt) return { next: state, hash, isPaid: false }
    const at = Math.max(clock(), state.lastSeen ?? 0)
    // Whatever else the server sends, a match is paid once
    const wasPaid = Object.hasOwn(state.tx.matches, matchKey(proof))
    const next = wasPaid ? { ...state } : credit(state, proof, at, finish)
    if (next)
      keepReceipt(next, rewardId, {
        hash,
        playerId,
        matchId,
        lineId,
        at,
        acknowledged: false,
        coins: next.coins - state.coins,
        newBest: bestOf(next, mode) > bestOf(state, mode),
      })
    return { next, hash, isPaid: !wasPaid }
  }

  /** Tells the server that a reward has arrived. When that fails, the next time does it. */
  private async acknowledge(rewardId: string, lineId: string, hash: string, look: Look): Promise<void> {
    let answer: PlainMap
    try {
      answer = await this.around.request('POST', `/v1/local04/awards/${rewardId}/ack`, { lineId })
    } catch {
      look()
      this.lastError = 'AWARD_ACK_PENDING'
      return
    }
    const record = look()
    if (answer.acknowledged !== true || answer.rewardId !== rewardId) {
      this.lastError = 'AWARD_ACK'
      return
    }
    const state = stateOf(record)
    const receipt = receiptOf(state, rewardId)
    need(receipt?.hash === hash, 'AWARD_RECEIPT')
    keepReceipt(state, rewardId, { ...receipt, acknowledged: true })
    trimReceipts(state)
    this.store(state, record)
  }

  private store(next: GameState, record: Replaced): void {
    next.extSeq = record.revision + 1
    need(this.around.store.write(next, record), 'MATCH_LOCAL_SAVE')
    this.around.adopt()
  }
}

export const localAwards = new LocalAwards({
  store: { stateHash: saveStore.stateHash, write: (state, replaced) => commit(state, replaced, {}) },
  session: () => LocalSession.installed,
  player: () => PetOnlineIdentity.player,
  request: (method, path, body) => PetOnlineIdentity.request(method, path, body),
  finish: finishAward,
  prepare: prepareWrite,
  adopt: adoptStored,
  clock: now,
})

export const published = { PetLocalAwardsClass04: LocalAwards, PetLocalAwards04: localAwards }

export function install(): void {
  recoverAwards.fill(() => localAwards.recover())
  wentOnline.on(() => void localAwards.recover().catch(() => {}))
}
