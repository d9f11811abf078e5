import { abortedByIllness } from '../../care/illness-guard'
import { mustRest } from '../../care/rules/illness'
import { bridge } from '../../core/host'
import { asOne } from '../../core/module'
import { runPaused, runWentOn } from '../../games/lifecycle'
import { liveLine } from '../../games/live-adapter'
import { Zibbo003 } from '../../state/contract'
import { LIVE_GAMES } from './adapters'
import { LiveRuntime } from './runtime'
import { liveSession } from './session'
import { thisPhone } from './this-phone'

/** The match that this phone plays with another one. */
export const liveRuntime = new LiveRuntime(liveSession, thisPhone, LIVE_GAMES)

type Open<Part> = { [Name in keyof Part]: Part[Name] }
type PartOf<Name extends 'match' | 'host' | 'guest' | 'results' | 'offers'> = Open<LiveRuntime[Name]>
/** The match as others call it by name: all that its parts know and do, as if it were one. */
export type WholeMatch = Open<LiveRuntime> &
  PartOf<'match'> &
  PartOf<'host'> &
  PartOf<'guest'> &
  PartOf<'results'> &
  PartOf<'offers'>

const { match, host, guest, results, offers } = liveRuntime
const LiveRuntime003 = asOne(match, host, guest, results, offers, liveRuntime) as WholeMatch

export const published = { LiveSession003: liveSession, LiveRuntime003 }

declare module '../../state/contract' {
  interface Contract {
    liveRuntime: WholeMatch
  }
}

/** So often the phone is asked how the line is, in milliseconds. */
const POLL = 120

export function install(): void {
  Zibbo003.liveRuntime = LiveRuntime003
  liveLine.fill(() => liveSession)
  abortedByIllness.on(run => liveRuntime.leaveIll(run))
  mustRest.on(() => liveRuntime.withdrawIll())
  runWentOn.on(run => liveRuntime.wentOn(run))
  runPaused.on(run => void liveRuntime.tellPresence(run))
  document.addEventListener('visibilitychange', () => liveRuntime.tellPresence(thisPhone.run()))
  if (bridge()) setInterval(() => liveSession.poll(), POLL)
}
