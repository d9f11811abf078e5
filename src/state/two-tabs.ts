import { onPhone } from '../core/host'
import { S } from './game-state'
import { comesFrom } from './save'
import { SAVE_KEY, saveStore, written } from './save-port'

/**
 * A browser can't compare and store in one step: two tabs may both find the same record and store the next one, and
 * only the later text is left. The other tab hears that its own was replaced by one that knows nothing of it, and does
 * its deeds once more on top.
 */
function notice({ key, oldValue, newValue }: StorageEvent): void {
  if (key !== SAVE_KEY || !newValue || !written?.before || oldValue !== written.text) return
  const theirs = saveStore.stamp(JSON.parse(newValue))
  if (saveStore.sameProfile(theirs, S) && theirs.revision <= S.extSeq) comesFrom(written.before)
}

export function install(): void {
  if (!onPhone()) addEventListener('storage', notice)
}
