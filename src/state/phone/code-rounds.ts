import { closeGame, startRun } from '../../games/games'
import { cur } from '../../games/run'
import { acceptRound, offerFor, offers } from '../../multi/relays'
import { isHolding } from './hold'
import { LocalSession } from './save-session'

/** A friend's round belongs to the save in which it was accepted: nobody else plays or pays for it. */
export function install(): void {
  acceptRound.layer(inner => (kind, code) => {
    const _ownerSession042 = LocalSession.installed
    if (!_ownerSession042 || isHolding() || !inner(kind, code)) return false
    Object.assign(offers[kind] ?? {}, { _ownerSession042 })
    return true
  })
  startRun.layer(inner => () => {
    const owner = cur && offerFor(cur)?._ownerSession042
    if (!owner || owner === LocalSession.installed) return inner()
    closeGame()
    return false
  })
}
