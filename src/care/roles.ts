/*
 * Decides which pet leads and switches between them. `S.activeIdx` is the source of truth, and
 * `syncRoles` derives each pet's `role` from it. `activatePet` asks the player and then calls
 * `commitPetSwitch`; both let `candidate` refuse an unknown pet, the one already active, or a
 * switch during the waiting time. `install` hangs both on `Zibbo003` for callers that don't import
 * them.
 */
import { sfx, voice } from '../audio/sound'
import { clamp, numberOr } from '../core/numbers'
import { t } from '../core/texts'
import { fmtDur, now } from '../core/time'
import { confirmDlg } from '../shell/dialog'
import { homeRefresh } from '../shell/home-refresh'
import { moment } from '../shell/moment'
import { dialogPet } from '../shell/pet-picture'
import { show } from '../shell/screens'
import { toast } from '../shell/toasts'
import { topbar } from '../shell/top-bar'
import { scr } from '../shell/ui'
import { petCapacity, switchRemaining, Zibbo003 } from '../state/contract'
import { type GameState, S } from '../state/game-state'
import type { PetRecord } from '../state/records'
import { markDirty, save } from '../state/save'
import { PET_SWITCH_MS } from './rules/family'

declare module '../state/contract' {
  interface Contract {
    activatePet: typeof activatePet
    commitPetSwitch: typeof commitPetSwitch
  }
}

/**
 * Hears false when a switch is refused and true once it is done, which after a question is later
 * than the return of `activatePet`.
 */
type After = (switched: boolean) => void

/** A parked pet's next dropping comes five times later. */
const PARKED_PACE = 5

export const familyIsFull = () => S.pets.length >= petCapacity(S)

/** The pet at the active place leads, all others are parked. */
export function syncRoles(state: GameState): void {
  if (!Array.isArray(state?.pets)) return
  // Repairs the index before use: 'x' becomes 0, 2.7 becomes 2, 7 among three pets becomes 2, and
  // an empty list gives 0.
  state.activeIdx = clamp(
    Math.floor(numberOr(Number(state.activeIdx), 0)),
    0,
    Math.max(0, state.pets.length - 1),
  )
  const time = now()
  state.pets.forEach((pet, i) => {
    if (!pet) return
    const role = i === state.activeIdx ? 'haupt' : 'geparkt'
    // Rescales the wait only when the role changes, so repeated calls do no harm. A dropping due
    // in 10 minutes moves to 50 on parking and, if the pet leads again at once, back to 10. A pet
    // without a former role keeps its time when it becomes the leader.
    if (role !== pet.role && pet.poopAt > time) {
      const pace = role === 'geparkt' ? PARKED_PACE : pet.role === 'geparkt' ? 1 / PARKED_PACE : 1
      pet.poopAt = Math.round(time + (pet.poopAt - time) * pace)
    }
    pet.role = role
  })
}

/** The pet that may become active now, or nothing; a running lock is explained. */
function candidate(index: number): PetRecord | undefined {
  const pet = S.pets[Math.floor(index)]
  if (!pet || Math.floor(index) === S.activeIdx) return
  const left = switchRemaining()
  if (left <= 0) return pet
  toast(t('pet_activate_wait', { t: fmtDur(left) }), 'paw')
}

/** Makes a pet the active one, without asking. */
export function commitPetSwitch(index: number, after?: After): boolean {
  const pet = candidate(index)
  if (!pet) {
    after?.(false)
    return false
  }
  // The index must be set before `syncRoles`, which reads it, and both before `save`, so that
  // index, lock and roles are stored together.
  S.activeIdx = Math.floor(index)
  S.activeSwitchAt = now()
  S.activeSwitchUntil = S.activeSwitchAt + PET_SWITCH_MS
  syncRoles(S)
  markDirty()
  save()
  sfx('pop')
  toast(t('pet_activated', { n: pet.name }), 'paw')
  topbar()
  moment.petKey = ''
  homeRefresh(true)
  if (scr === 'family') show('family')
  voice(pet.species, 'happy')
  after?.(true)
  return true
}

/** The player's own switch asks first. True when the question is open. */
export function activatePet(index: number, after?: After): boolean {
  const pet = candidate(index)
  if (!pet) {
    after?.(false)
    return false
  }
  const { id } = pet
  const body = t('pet_activate_body', { n: pet.name })
  confirmDlg(
    t('pet_activate_title'),
    body,
    () => {
      // Looks the pet up again by id, since places may have shifted while the question stood open.
      // If it is gone, -1 finds no candidate and `after` hears false.
      commitPetSwitch(
        S.pets.findIndex(other => other.id === id),
        after,
      )
    },
    false,
    dialogPet(pet),
  )
  return true
}

export function install(): void {
  Object.assign(Zibbo003, { activatePet, commitPetSwitch })
}
