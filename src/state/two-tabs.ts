import { onPhone } from '../core/host'
import { S } from './game-state'
import { entered } from './playing'
import { leaveToOtherProfile } from './save'
import { SAVE_KEY, saveStore } from './save-port'

/** Somebody has entered a profile in another tab: nothing that is done in this one from now on could be stored. */
function notice({ key }: StorageEvent): void {
  const record = saveStore.readRecord()
  if (key !== SAVE_KEY || !entered || !record.ok || record.raw === null) return
  if (!saveStore.sameProfile(record, S)) leaveToOtherProfile()
}

export function install(): void {
  if (!onPhone()) addEventListener('storage', notice)
}
