/*
 * Turns the session's role, status and error into what the player reads. The tables are searched
 * from the top, so a narrow row has to stand above a wider one: `connect_timeout` fits two rows of
 * the errors and gets `multi_timeout`, the upper one. A live connection outranks an error, and an
 * error outranks the status.
 */
import { t } from '../../core/texts'
import { liveSession as session } from '../live/session'

/** What went wrong, by the words that the phone and the session have for it; the first row that fits counts. */
const ERRORS: readonly (readonly [RegExp, string])[] = [
  [/_BUSY$/, 'multi_radio_busy'],
  [/timeout/, 'multi_timeout'],
  [/^bluetooth_le_/, 'multi_bluetooth'],
  [
    /^(connect_|discover_|service_request_|(socket_connect|handshake_rejected|role_group_mismatch)$)/,
    'multi_wifi_failed',
  ],
  [/^(peer_)?update_required$/, 'multi_update_required'],
  [/^(session_)?expired$/, 'multi_expired'],
  [/^native_join_rejected$/, 'multi_join_rejected'],
  [/^send_failed$/, 'multi_send_failed'],
  [/^location_services_disabled$/, 'multi_location'],
  [/^nearby_permission_denied$/, 'multi_permission'],
  [/^wifi_disabled$/, 'multi_wifi'],
  [/^bluetooth_(unavailable|alias_unavailable)$/, 'multi_bluetooth'],
  [/^bluetooth_discoverable_denied$/, 'multi_bluetooth_denied'],
  [/^peer_disconnected$/, 'multi_peer_lost'],
  [/^third_peer_rejected$/, 'multi_third_peer'],
  [/^native_(host_unavailable|host_invalid|poll_invalid)$/, 'multi_native_unavailable'],
  [/^/, 'multi_bad'],
]

/**
 * The last row fits every word, even an empty one, and must stay last: rows below it would never
 * be reached.
 */
const STATES: readonly (readonly [RegExp, string])[] = [
  [/^(permission|cleaning)$/, 'multi_permission'],
  [/^connecting$/, 'multi_confirm_android'],
  [/^(joining|discovering|bluetooth-(le-)?(discovering|connecting))$/, 'multi_searching'],
  [/hosting$/, 'multi_waiting'],
  [/^/, 'multi_offline'],
]

/**
 * The `!` rests on that last row; a table without one would throw here for an unknown word.
 */
const worded = (rows: typeof STATES, word: string) => t(rows.find(([form]) => form.test(word))![1])

export const errorText = (error: string): string => worded(ERRORS, error)

/** How the way to the second phone is going. */
export function stateText(): string {
  // Asked first, so an error that is still noted doesn't hide that the phones are connected.
  if (session.connected()) return t('multi_ready')
  return session.error ? errorText(session.error) : worded(STATES, session.status)
}

/** A guest's phone is looking for the host. */
export const isJoining = (): boolean =>
  session.role === 'guest' &&
  /^(cleaning|permission|joining|discovering|connecting|bluetooth-(le-)?(discovering|connecting))$/.test(
    session.status,
  )
