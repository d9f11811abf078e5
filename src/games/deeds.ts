import { questEvent } from '../garden/deeds'
import { runEnded } from './result'

/** Every finished round counts for quests and festivals. */
export function install(): void {
  runEnded.on(({ id }) => {
    questEvent('game')
    questEvent(`game:${id}`)
  })
}
