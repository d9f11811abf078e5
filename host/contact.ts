/*
 * Sends an enquiry over the road and keeps its latest outcome by request id, so that the game can
 * poll for it later.
 */
import { uuid } from '../src/core/ids'
import type { Road } from './server/road'

/** The app carries letters to the makers. */
export function postman(road: Road) {
  const outcomes = new Map<string, object>()
  return {
    submit(requestId: string, text: string): boolean {
      outcomes.set(requestId, { state: 'sending' })
      road.ask('', 'POST', '/contact', { requestId, enquiry: JSON.parse(text) }, ({ status, data }) => {
        const { code } = (data.error ?? data) as { code?: string }
        outcomes.set(requestId, {
          state: 'done',
          status: status === 200 ? 202 : status,
          code: code ?? 'UNREACHABLE',
        })
      })
      // True says only that the enquiry was passed on; its result shows in `poll`.
      return true
    },
    poll: (requestId: string) => JSON.stringify(outcomes.get(requestId) ?? { state: 'unknown' }),
    newRequestId: uuid,
  }
}
