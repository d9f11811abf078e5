/*
 * Feeds failure codes to tellOutage and counts the toasts, which a mock records.
 */
import { expect, test, vi } from 'vitest'
import { OnlineFailure } from '../../online/identity'
import { toast } from '../../shell/toasts'
import { outageOver, tellOutage } from './online-toast'

vi.mock('../../shell/toasts', () => ({ toast: vi.fn() }))

test('an outage is told once, however often the line is tried again', () => {
  const fail = (...codes: string[]) => {
    for (const code of codes) tellOutage(new OnlineFailure(code))
    const told = vi.mocked(toast).mock.calls.map(([text]) => text)
    // Clearing the calls lets each round count only its own toasts.
    vi.mocked(toast).mockClear()
    return told
  }
  expect(fail('CONNECTION_LOST', 'SOCKET_UNAVAILABLE', 'SOCKET_TIMEOUT')).toHaveLength(1)
  // Without this reset the next outage would count as already told.
  outageOver()
  expect(fail('CONNECTION_LOST', 'PROFILE_CHANGED', 'CONNECTION_FAILED')).toHaveLength(1)
  // An expired sign-in is told even during an outage.
  expect(fail('AUTH_INVALID')).toEqual([expect.stringContaining('Deine Anmeldung ist abgelaufen')])
})
