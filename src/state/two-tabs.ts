import { onPhone } from '../core/host'
import { S } from './game-state'
import { comesFrom } from './save'
import { SAVE_KEY, saveStore, trail } from './save-port'

const stampOf = (text: string) => saveStore.stamp(JSON.parse(text))

/**
 * A browser can't compare and store in one step: two tabs may both find the same record and store the next one, and
 * only the later text is left. The other tab hears that its own was replaced by one that knows nothing of it, and does
 * its deeds once more on top.
 */
function notice({ key, oldValue, newValue }: StorageEvent): void {
  if (key !== SAVE_KEY || !newValue || oldValue !== trail.at(-1)) return
  const theirs = stampOf(newValue)
  if (!saveStore.sameProfile(theirs, S) || theirs.revision > S.extSeq) return
  const common = trail.findLast(text => stampOf(text).revision < theirs.revision)
  if (common) comesFrom(common)
}

export function install(): void {
  if (!onPhone()) addEventListener('storage', notice)
}
