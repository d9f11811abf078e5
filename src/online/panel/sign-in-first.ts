import { PetOnlineIdentity } from '../identity'
import { run, views } from './frame'

/** Leads whoever isn't signed in, or plays as nobody yet, to where that is done. */
export function requireLogin(): boolean {
  const { isIn, player } = PetOnlineIdentity
  if (player) return true
  void run(isIn ? views.players : views.account)
  return false
}
