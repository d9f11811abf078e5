import { abortedByIllness } from '../../care/illness-guard'
import { mustRest } from '../../care/rules/illness'
import { bridge } from '../../core/host'
import { runPaused, runWentOn } from '../../games/lifecycle'
import { liveLine } from '../../games/live-adapter'
import { Zibbo003 } from '../../state/contract'
import { LIVE_GAMES } from './adapters'
import { LiveRuntime } from './runtime'
import { liveSession } from './session'
import { thisPhone } from './this-phone'

/** The match that this phone plays with another one. */
export const liveRuntime = new LiveRuntime(liveSession, thisPhone, LIVE_GAMES)

export const published = { LiveSession003: liveSession, LiveRuntime003: liveRuntime }

declare module '../../state/contract' {
  interface Contract {
    liveRuntime: LiveRuntime
  }
}

/** So often the phone is asked how the line is, in milliseconds. */
const POLL = 120

export function install(): void {
  Object.assign(Zibbo003, { liveRuntime })
  liveLine.fill(() => liveSession)
  abortedByIllness.on(run => liveRuntime.leaveIll(run))
  mustRest.on(() => liveRuntime.withdrawIll())
  runWentOn.on(run => liveRuntime.wentOn(run))
  runPaused.on(run => void liveRuntime.tellPresence(run))
  document.addEventListener('visibilitychange', () => liveRuntime.tellPresence(thisPhone.run()))
  if (bridge()) setInterval(() => liveSession.poll(), POLL)
}
