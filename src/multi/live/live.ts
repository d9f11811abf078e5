import { abortedByIllness } from '../../care/illness-guard'
import { mustRest } from '../../care/rules/illness'
import { bridge } from '../../core/host'
import { runPaused, runWentOn } from '../../games/lifecycle'
import { liveLine } from '../../games/live-adapter'
import { Zibbo003 } from '../../state/contract'
import { LIVE_GAMES } from './adapters'
import { LiveRuntime } from './runtime'
import { LiveSession003 } from './session'
import { thisPhone } from './this-phone'

/** The match that this phone plays with another one. */
export const LiveRuntime003 = new LiveRuntime(LiveSession003, thisPhone, LIVE_GAMES)

export const published = { LiveSession003, LiveRuntime003 }

declare module '../../state/contract' {
  interface Contract {
    liveRuntime: LiveRuntime
  }
}

/** So often the phone is asked how the line is, in milliseconds. */
const POLL = 120

export function install(): void {
  Object.assign(Zibbo003, { liveRuntime: LiveRuntime003 })
  liveLine.fill(() => LiveSession003)
  abortedByIllness.on(run => LiveRuntime003.leaveIll(run))
  mustRest.on(() => LiveRuntime003.withdrawIll())
  runWentOn.on(run => LiveRuntime003.wentOn(run))
  runPaused.on(run => void LiveRuntime003.tellPresence(run))
  document.addEventListener('visibilitychange', () => LiveRuntime003.tellPresence(thisPhone.run()))
  if (bridge()) setInterval(() => LiveSession003.poll(), POLL)
}
