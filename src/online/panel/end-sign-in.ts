import { PetOnlineTransport } from '../channel'
import { PetOnlineIdentity } from '../identity'
import { resumeServices } from '../services'
import { views } from './frame'

/** Ends the sign-in as the player wishes. The line is closed before the server does it, which would look like a fault. */
export async function endSignIn(ask: () => Promise<unknown>): Promise<void> {
  PetOnlineTransport.close(false)
  try {
    await ask()
  } catch (failure) {
    resumeServices().catch(() => {})
    throw failure
  }
  PetOnlineIdentity.forget()
  PetOnlineIdentity.enable(false)
  await views.account()
}
