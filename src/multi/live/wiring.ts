import { t } from '../../core/texts'
import { endMatch, endTogether, livePets, type MatchPet } from '../../games/duo/match'
import { closeGame, startRun } from '../../games/games'
import { loop, resumeRun } from '../../games/lifecycle'
import { endRun } from '../../games/result'
import { decides, isTold, ownSeat, playMove, sideName, tellGuest } from '../../games/sides'
import { liveRuntime as live } from './live'
import { isTogether, type LiveProfile } from './types'

const { match, host, guest, results } = live

/** The pets of both seats, the host's first. */
function petsBySeat(): readonly [MatchPet, MatchPet] | null {
  if (!match.liveRun()) return null
  const own = match.ownProfile()
  const partner: LiveProfile = match.peerProfile ?? own
  return match.isGuest ? [partner, own] : [own, partner]
}

/** Whatever a game does in a match on two phones asks the match first; all other rounds go on as before. */
export function install(): void {
  startRun.layer(begin => () => live.start(begin))
  resumeRun.layer(goOn => () => live.resume(goOn))
  closeGame.layer(leave => () => live.close(leave))
  loop.layer(draw => () => void (live.mayPlay() && draw()))
  playMove.layer(play => (run, side, action) => live.act(run, action, () => play(run, side, action)))
  // The result card ends the round, once both phones have agreed: until then nothing has ended
  endMatch.layer(end => (run, how) => {
    if (run !== match.liveRun()) return end(run, how)
    results.complete(match.liveRun(), how.winner, false)
    return false
  })
  endTogether.layer(end => (run, score) => {
    if (run !== match.liveRun()) return end(run, score)
    run.score = score
    results.complete(match.liveRun(), null, true)
    return false
  })
  endRun.layer(end => win => {
    const run = match.liveRun()
    if (!run) return end(win)
    run.win = win
    const winner = typeof win === 'boolean' && !isTogether(run.id) ? (win ? 0 : 1) : null
    results.complete(run, winner, isTogether(run.id))
    return false
  })
  ownSeat.fill(run => (run === match.liveRun() ? match.roleIndex() : null))
  decides.fill(run => run !== match.liveRun() || (match.isHost && !run._liveCompleted))
  tellGuest.fill(run => void (run === match.liveRun() && host.publish()))
  isTold.fill(() => guest.isTold)
  sideName.fill(side => (match.liveRun() ? match.playerLabel(side) : t(side ? 'p2' : 'p1')))
  livePets.fill(petsBySeat)
}
