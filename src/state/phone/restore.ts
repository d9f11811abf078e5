/*
 * Replaces the profile's stored save with another one, taken either from a backup that the player
 * confirms in a dialog or from an imported save code, and makes save codes from the stored record.
 * Both ways in pass the state through stripProfiles and backupSnapshot and end in
 * restoreLocalSave. That writes only if the current record still belongs to the profile stamped
 * when the import was prepared. After a successful write the game is held, the session closed and
 * a reload scheduled.
 */
import { petActivityRunning } from '../../care/rules/energy'
import { esc } from '../../core/dom'
import { type Pair, t, tx } from '../../core/texts'
import { PetOnlineTransport } from '../../online/channel'
import { dlg } from '../../shell/dialog'
import { toast } from '../../shell/toasts'
import type { GameState } from '../game-state'
import { load } from '../load'
import { dirty, inStep, reloadPage, save } from '../save'
import { codeOf, commitImport, exportCode, prepareImport } from '../save-code'
import { type SaveStamp, saveStore } from '../save-port'
import { backupSnapshot } from './backup-snapshot'
import { hold } from './hold'
import { recoverLegacy } from './legacy-snapshot'
import { playLeft } from './play-mode'
import { LocalSession } from './save-session'

const TEXTS = {
  finish: {
    de: 'Bitte beende zuerst dein Spiel und speichere den aktuellen Stand.',
    en: 'Please finish your game and save the current progress first.',
  },
  refused: {
    de: 'Der Spielstand wurde nicht ersetzt. Bitte erneut prüfen.',
    en: 'The save was not replaced. Please check again.',
  },
  ask: { de: 'Diesen Stand wiederherstellen?', en: 'Restore this save?' },
  about: {
    de: 'Die gespeicherte Schwierigkeit wird übernommen. Dein jetziger Stand wird vorher auf diesem Gerät gesichert. Andere Profile bleiben erhalten.',
    en: 'The saved difficulty is restored. Your current save is backed up on this device first. Other profiles are kept.',
  },
  legacy: {
    de: 'Dies ist der früher bestätigte Serverstand. Neuere, nur auf einem anderen Gerät gespeicherte Änderungen sind hier nicht enthalten.',
    en: 'This is the previously confirmed server save. Newer changes saved only on another device are not included.',
  },
  cancel: { de: 'Abbrechen', en: 'Cancel' },
  restore: { de: 'Wiederherstellen', en: 'Restore' },
  coins: { de: 'Münzen', en: 'coins' },
} satisfies Record<string, Pair>

const MODES = { easy: 'mode_easy', standard: 'mode_std', hard: 'mode_hard' }

/** What a save holds, in a few words. */
export const summary = (pets: number, coins: number): string =>
  `${pets} ${pets === 1 ? 'Pet' : tx({ de: 'Pets', en: 'pets' })} · ${coins} ${tx(TEXTS.coins)}`

/** A saved state from elsewhere. The server's earlier one says what was still open when it was confirmed. */
export interface Backup {
  raw: string
  recovery?: unknown
}

/**
 * Puts another save in the place of this profile's. The phone keeps a copy of what it replaces; the page begins anew,
 * so that nothing of the old game lives on.
 */
function restoreLocalSave(raw: string, expected: SaveStamp): boolean {
  // A batch in pendingAtomic has changed the memory but not the store. Replacing the record now
  // would lose it, so it has to be settled first, just like a running activity.
  if (petActivityRunning() || LocalSession.installed?.pendingAtomic) {
    toast(tx(TEXTS.finish), 'help')
    return false
  }
  // Open changes are written first, so that the save being replaced is the latest one. If that
  // fails, nothing is replaced.
  if (dirty && save() === false) return false
  const record = saveStore.readRecord()
  // The save above may have raised the revision, so expected is compared by profile only. The
  // store gets the record just read as its starting point, not the older stamp.
  if (!record.ok || !saveStore.sameProfile(record, expected)) return false
  const restored = saveStore.restoreLocal(raw, record)
  if (!restored.ok || restored.raw === null) {
    toast(tx(TEXTS.refused), 'help')
    return false
  }
  // The hold comes before anything is closed, and nothing on this path releases it, so it lasts
  // until the page reloads.
  hold(true)
  LocalSession.installed?.close()
  playLeft()
  PetOnlineTransport.close(false)
  inStep(load(restored.raw)!)
  // The timeout lets the caller receive true and finish its own step before the page goes away.
  setTimeout(reloadPage)
  return true
}

const fail: (code: string) => never = code => {
  throw new Error(code)
}

/** Shows what a backup would bring, and restores it on a yes. `isCurrent`: the same player still looks at it. */
export function previewRestore(backup: Backup, isCurrent: () => boolean, legacy = false): void {
  if (!isCurrent()) fail('PROFILE_CHANGED')
  // An earlier server save goes through load, which may answer null; any other is parsed as it is.
  // Text that isn't JSON makes JSON.parse throw its own error instead of one of the codes used
  // here.
  const found: GameState | null = legacy ? load(backup.raw) : JSON.parse(backup.raw)
  if (!found) fail('CLOUD_INTEGRITY')
  const state = legacy ? recoverLegacy(found, backup.recovery) : found
  // Turning the state into a code and preparing it like an import puts both kinds of backup on the
  // same path as a typed code. It also yields the stamp that restoreLocalSave compares later. With
  // preserveMode off, the difficulty comes from the backup, as the dialog says.
  const prepared = prepareImport(codeOf(state), { preserveMode: false, resetLastSeen: false })
  if (!prepared) fail('CLOUD_INTEGRITY')
  const { pets, coins, mode } = prepared.state
  const snapshot = backupSnapshot(saveStore.stripProfiles(prepared.state))
  const lines = [`${summary(pets.length, coins)} · ${t(MODES[mode])}`, tx(TEXTS.about)]
  if (legacy) lines.push(tx(TEXTS.legacy))
  dlg({
    title: tx(TEXTS.ask),
    text: lines.map(esc).join('<br>'),
    btns: [
      { label: tx(TEXTS.cancel), cls: 'ghost' },
      {
        label: tx(TEXTS.restore),
        answer: 'final',
        // The dialog can stay open while the player changes, so isCurrent is asked again on the
        // yes. The snapshot was made before the dialog opened and isn't read anew.
        cb: () => void (isCurrent() && restoreLocalSave(snapshot, prepared.expected)),
      },
    ],
  })
}

/** The phone's save code is made of what is stored. */
function codeOfStored(): string {
  // The code is made from the record and not from memory, so unsaved changes have to reach the
  // store first.
  if (dirty && save() === false) return ''
  const record = saveStore.readRecord()
  if (!record.ok || record.raw === null) return ''
  try {
    return codeOf(JSON.parse(backupSnapshot(JSON.parse(record.raw))))
  } catch {
    return ''
  }
}

export const published = { PetRestoreLocal04: restoreLocalSave, previewRestore04: previewRestore }

export function install(): void {
  exportCode.layer(() => codeOfStored)
  // Making the snapshot may throw; that counts as a refused import, so the caller gets false
  // instead of an exception.
  commitImport.layer(() => ({ state, expected }) => {
    try {
      return restoreLocalSave(backupSnapshot(saveStore.stripProfiles(state)), expected)
    } catch {
      return false
    }
  })
}
