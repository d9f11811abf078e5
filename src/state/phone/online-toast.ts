import { type Pair, tx } from '../../core/texts'
import { errorMessage, SIGN_IN_ENDED } from '../../online/errors'
import { toast } from '../../shell/toasts'

const UNREACHABLE: Pair = {
  de: 'Der Onlinedienst ist gerade nicht erreichbar. Du kannst lokal weiterspielen.',
  en: 'The online service is unavailable. You can keep playing locally.',
}

/** What the player reads; nothing of what belonged to a profile that has been left. */
function textOf(failure: unknown): string {
  const code = failure instanceof Error ? failure.message : ''
  if (code === 'PROFILE_CHANGED') return ''
  // Nobody signs in out here: a sign-in that doesn't hold is one that has ended
  return code === 'AUTH_INVALID' ? tx(SIGN_IN_ENDED) : (errorMessage(failure) ?? tx(UNREACHABLE))
}

/** Something online failed; the game at home goes on. */
export function tellOnlineFailure(failure: unknown): void {
  const text = textOf(failure)
  if (text) toast(text, 'help')
}

/** What went wrong by itself, and was told. */
let told = ''

/** Something failed that nobody has asked for. However often it is tried again, the player hears of it once. */
export function tellOutage(failure: unknown): void {
  const text = textOf(failure)
  if (!text || text === told) return
  told = text
  toast(text, 'help')
}

/** The line is there: the next outage is another one. */
export function outageOver(): void {
  told = ''
}

/** Does what a button asks for, and says what went wrong. */
export async function tryOnline(act: () => unknown): Promise<void> {
  try {
    await act()
  } catch (failure) {
    tellOnlineFailure(failure)
  }
}
