/*
 * Lists the account's sessions, each with a button to revoke it. Revoking the current session goes
 * through endSignIn, while any other is deleted and the list is then fetched anew.
 */
import { isPlainMap } from '../../core/numbers'
import { type Pair, tx } from '../../core/texts'
import { PetOnlineIdentity } from '../identity'
import { endSignIn } from './end-sign-in'
import { button, reset, row, section } from './frame'

const TEXTS = {
  title: { de: 'Angemeldete Geräte', en: 'Signed-in devices' },
  revoke: { de: 'Sitzung widerrufen', en: 'Revoke session' },
} satisfies Record<string, Pair>

const SESSIONS = '/v1/account/sessions'

/** All devices on which this account is signed in. */
export async function drawSessions(): Promise<void> {
  const isShown = reset()
  const card = section(tx(TEXTS.title))
  const { sessions, currentSessionId } = await PetOnlineIdentity.request('GET', SESSIONS)
  if (!isShown()) return
  for (const { id, device_name: device, created_at: since } of Array.isArray(sessions)
    ? sessions.filter(isPlainMap)
    : []) {
    // Sends nothing yet: the same request is either called below or handed to endSignIn.
    const end = () => PetOnlineIdentity.request('DELETE', `${SESSIONS}/${encodeURIComponent(String(id))}`)
    const revoke = async () => {
      if (id === currentSessionId) {
        await endSignIn(end)
        return
      }
      await end()
      await drawSessions()
    }
    // The day follows the device's time zone: a session begun at 23:30 UTC shows the next day one
    // hour further east.
    const day = new Date(String(since)).toLocaleDateString()
    card.append(row(`${device} · ${day}`, button(tx(TEXTS.revoke), revoke, 'ghost')))
  }
}
