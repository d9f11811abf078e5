import type { Road } from './server/road'

/** The app reads the public status document; the game starts a reading and asks for it until it is there. */
export function statusReader(road: Road) {
  let answer: object = { state: 'unavailable' }
  return {
    fetch(): boolean {
      answer = { state: 'running' }
      road.ask('', 'GET', '/status', {}, ({ status, data }) => {
        const ok = status === 200
        answer = { state: 'done', ok, status, body: ok ? JSON.stringify(data) : '', serverDate: Date.now() }
      })
      return true
    },
    poll: () => JSON.stringify(answer),
  }
}
