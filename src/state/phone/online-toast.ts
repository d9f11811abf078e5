import { tx } from '../../core/texts'
import { errorMessage } from '../../online/errors'
import { toast } from '../../shell/toasts'

const UNREACHABLE = {
  de: 'Der Onlinedienst ist gerade nicht erreichbar. Du kannst lokal weiterspielen.',
  en: 'The online service is unavailable. You can keep playing locally.',
}

/** Something online failed; the game at home goes on. */
export function tellOnlineFailure(failure: unknown): void {
  if (failure instanceof Error && failure.message === 'PROFILE_CHANGED') return
  toast(errorMessage(failure) ?? tx(UNREACHABLE), 'help')
}

/** Does what a button asks for, and says what went wrong. */
export async function tryOnline(act: () => unknown): Promise<void> {
  try {
    await act()
  } catch (failure) {
    tellOnlineFailure(failure)
  }
}
