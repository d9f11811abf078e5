import { PetOnlineIdentity } from '../identity'
import { run, views } from './frame'

/** Leads whoever isn't signed in, or plays as nobody yet, to where that is done. */
export function requireLogin(): boolean {
  const { enabled, signedIn, playerId } = PetOnlineIdentity.identity
  const isIn = enabled && signedIn
  if (isIn && playerId) return true
  void run(isIn ? views.players : views.account)
  return false
}
