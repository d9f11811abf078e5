import { activatePet } from '../../care/roles'
import { $ } from '../../core/dom'
import { closeDlg, dialogIsOpen } from '../../shell/dialog'
import { activePet, S } from '../../state/game-state'
import { LocalSession } from '../../state/phone/save-session'
import { PetOnlineTransport } from '../channel'
import { OnlineFailure } from '../identity'
import type { OnlineProgress } from '../match-options'
import { panel, run, stepAside, viewLeft, watchView } from './frame'
import { isSearching } from './search'

type Rows = OnlineProgress['pets']

/** A question of the game that the panel has made room for. */
let pending: (() => void) | null = null

/** Ends the question and comes back; also when nobody has answered. */
function clearPetChoice(): void {
  const comeBack = pending
  pending = null
  if (!comeBack) return
  if (dialogIsOpen()) closeDlg()
  comeBack()
}

const dialogClosed = () =>
  new Promise<void>(done => {
    const overlay = $('#ovl')
    if (!overlay || !dialogIsOpen()) {
      done()
      return
    }
    const watcher = new MutationObserver(() => {
      if (dialogIsOpen()) return
      watcher.disconnect()
      done()
    })
    watcher.observe(overlay, { attributes: true, attributeFilter: ['class'] })
  })

/**
 * Makes room for a question that the game asks, and comes back when it is answered. `ask` answers whether a question
 * is open. False when the player has gone elsewhere meanwhile.
 */
export async function questionAnswered(ask: () => boolean): Promise<boolean> {
  const isShown = watchView()
  const comeBack = stepAside()
  pending = comeBack
  try {
    if (ask()) await dialogClosed()
    return pending === comeBack && isShown()
  } finally {
    if (pending === comeBack) clearPetChoice()
  }
}

/** Waits until nothing of the switch is left to be stored. */
const stored = async () => LocalSession.installed?.flush()

async function choose(list: HTMLSelectElement, rows: Rows, showActive: () => void): Promise<void> {
  const row = rows.find(({ id }) => id === list.value)
  const place = S.pets.findIndex(({ id }) => id === (row?.profilePetId ?? row?.id))
  showActive()
  if (!row || place < 0) throw new OnlineFailure('SERVER_PET_REQUIRED')
  if (place === S.activeIdx) return
  if (isSearching() || PetOnlineTransport.matchId) throw new OnlineFailure('PLAYER_BUSY')
  if (!$('#ovl') || !panel) throw new OnlineFailure('ORIGINAL_RULES_REQUIRED')
  try {
    if (await questionAnswered(() => activatePet(place))) await stored()
  } finally {
    showActive()
  }
}

/** Whoever plays is the active pet; choosing another one here switches pets in the game. */
export function bindPetChoice(list: HTMLSelectElement, rows: Rows): void {
  const showActive = () => {
    const id = activePet()?.id
    const found = rows.filter(row => row.id === id || row.profilePetId === id)
    list.value = found.length === 1 ? found[0].id : ''
  }
  showActive()
  list.onchange = () => void run(() => choose(list, rows, showActive), list)
}

export function install(): void {
  viewLeft.on(clearPetChoice)
}
