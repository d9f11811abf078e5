import { quietly } from '../../core/seams'
import { isHeld, type ReadyKind, whenFree } from '../playing'
import { type SaveStamp, saveStore } from '../save-port'
import { LocalSession } from './save-session'

const KINDS: readonly ReadyKind[] = [
  ...(['return-gift', 'calendar', 'wild-return', 'evolution-notice'] as const),
  'match-problem',
]

interface Waiting {
  owner: SaveStamp
  act: () => void
}

/** In the order in which their kinds came first. */
const queue = new Map<ReadyKind, Waiting>()

const isFree = () => !isHeld() && Boolean(LocalSession.installed?.active)

/** Keeps something until the game is free, for the profile that plays now. */
function queueReady(kind: ReadyKind, act: () => void): boolean {
  const owner = saveStore.readRecord()
  if (!KINDS.includes(kind) || typeof act !== 'function' || !owner.ok) return false
  queue.set(kind, { owner, act })
  if (isFree()) runReady()
  return true
}

/** The game is free: what waited comes now, unless somebody else plays. */
export function runReady(): void {
  for (const [kind, { owner, act }] of queue) {
    if (!isFree()) return
    const record = saveStore.readRecord()
    queue.delete(kind)
    if (record.ok && saveStore.sameProfile(record, owner)) quietly(act)
  }
}

export const published = { PetOnHandsetReady: queueReady }

export function install(): void {
  whenFree.fill((kind, act) => void queueReady(kind, act))
}
