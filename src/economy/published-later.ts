import { addMarken } from '../care/rules/purse'
import { DEBUG } from '../core/dom'
import { DAY, now } from '../core/time'
import { activePet, S } from '../state/game-state'
import { markDirty } from '../state/save'
import { showCalendar } from './calendar-dialog'
import { KOSTIDS, openCapsules } from './capsules'
import { festCode } from './festival-code'
import { giftCode } from './gifts'
import { nebenKxp } from './side-experience'
import { openTradingPost } from './trading-post'
import { welcomeBack } from './welcome-back'

/** What can be tried out in every build. */
const OPEN_TOOLS = {
  trade() {
    openTradingPost()
    return S.marken
  },
  /** The player comes back after so many days. */
  comeBack(days: number) {
    S.zuletztDa = (S.zuletztDa || now()) - days * DAY
    welcomeBack()
    return S.coins
  },
  kxp(n: number) {
    nebenKxp(n)
    const { klv, kxp } = activePet()!
    return { klv, kxp }
  },
}

/** Tools for trying things out, on a page opened with `debug=1`. */
const TOOLS = {
  tokens(n = 10) {
    addMarken(n)
    return S.marken
  },
  /** Opens capsules, also without tokens. */
  pull(n = 1) {
    markDirty()
    return Array.from({ length: n }, () => {
      S.marken ||= 1
      return openCapsules(S, 1)
    }).flat()
  },
  costumes() {
    for (const id of KOSTIDS) S.kost[id] = 1
    markDirty()
  },
  festCode,
  giftCode: (items = ['apple']) => giftCode(items, 'Test', 1),
  /** That day of the calendar can be claimed now. */
  cal(day: number) {
    Object.assign(S.login120!, { day: day - 1, lastClaim: '', complete: false })
    markDirty()
    return 'ready'
  },
  calShow: showCalendar,
}

export const published = { PETDBG: { ...OPEN_TOOLS, ...(DEBUG && TOOLS) } }
