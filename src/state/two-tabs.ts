import { onPhone } from '../core/host'
import { S } from './game-state'
import { entered } from './playing'
import { leaveToOtherProfile, wiping } from './save'
import { SAVE_KEY, saveStore } from './save-port'

/** Somebody has entered a profile in another tab: nothing that is done in this one from now on could be stored. */
function notice({ key }: StorageEvent): void {
  // On its way out already, a page would begin that anew with everything that is stored in the other tab
  if (key !== SAVE_KEY || !entered || wiping) return
  const record = saveStore.readRecord()
  if (record.ok && record.raw !== null && !saveStore.sameProfile(record, S)) leaveToOtherProfile()
}

export function install(): void {
  if (!onPhone()) addEventListener('storage', notice)
}
