import { own, type PlainMap } from '../../core/numbers'
import { setLanguage } from '../../core/texts'
import { moment } from '../../shell/moment'
import { topbar } from '../../shell/top-bar'
import { S } from '../game-state'
import { load } from '../load'
import type { PetRecord } from '../records'
import { goOnFrom, withOwnDeeds } from '../save'
import { saveStore } from '../save-port'
import { LocalSession } from './save-session'

/** Scenes and games hold on to a pet: it stays the same object and gets the new values. */
function keepInUse(pet: PetRecord, before: PetRecord | undefined): PetRecord {
  if (!before) return pet
  for (const key of Object.keys(before))
    if (!Object.hasOwn(pet, key)) delete (before as unknown as PlainMap)[key]
  return Object.assign(before, pet)
}

/** Goes on from a newer state that another page of the phone has stored. */
export function adoptStored(): void {
  const session = LocalSession.installed
  if (!session) throw new Error('LOCAL_SAVE_REQUIRED')
  const { raw } = session.current()
  const stored = load(raw)
  if (!stored) throw new Error('LOCAL_SAVE_REQUIRED')
  if (!saveStore.sameProfile(stored, S)) throw new Error('PROFILE_CHANGED')
  if (stored.extSeq < S.extSeq) throw new Error('SYNC_CONFLICT')
  if (stored.extSeq === S.extSeq) return
  const next = withOwnDeeds(stored, raw)
  const inUse = Object.fromEntries(S.pets.map(pet => [pet.id, pet]))
  next.pets = next.pets.map(pet => keepInUse(pet, own(inUse, pet.id)))
  goOnFrom(next)
  setLanguage(next.lang)
  moment.petKey = ''
  topbar()
}

export const published = { PetAdoptLocalAward04: adoptStored }
