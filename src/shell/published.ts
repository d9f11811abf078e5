/*
 * Gathers functions from the modules of the shell under the names by which they are published.
 * `UI` and `More` are built while the module loads; `install` then adds to `UI` the fields that
 * belong to `moment`.
 */
import { aliases } from '../core/module'
import { handleBack } from './back-key'
import * as clearances from './clearances'
import * as dialog from './dialog'
import { homeRefresh } from './home-refresh'
import { moment } from './moment'
import * as more from './pages/more'
import { ResetSpielstand } from './pages/reset'
import { playerText } from './player-text'
import { releaseFooterHtml, releaseIdentityV1 } from './release'
import { screenArt } from './screen-art'
import * as screens from './screens'
import * as bubble from './speech-bubble'
import { toast } from './toasts'
import * as topBar from './top-bar'
import { scr } from './ui'

/** The page: its screens, bars and dialogs. Other rooms add what is theirs. */
const UI = {
  init: screens.buildBars,
  buildNav: screens.buildNav,
  navDot: screens.navDot,
  show: screens.show,
  tabInView061: screens.showTab,
  topbar: topBar.topbar,
  wxChip: topBar.wxChip,
  skyInfo: topBar.skyInfo,
  fitDock06: clearances.fitDock,
  dockChips061: clearances.spareDockChips,
  syncToastAnchor06: clearances.placeToasts,
  syncTopbarLayout: clearances.syncTopbarLayout,
  toast,
  dlg: dialog.dlg,
  closeDlg: dialog.closeDlg,
  confirm: dialog.confirmDlg,
  bubble: bubble.bubble,
  bubbleSticky: bubble.bubbleSticky,
  bubbleUnstick: bubble.bubbleUnstick,
  say: bubble.say,
  talk: bubble.talk,
  setTransient: bubble.setTransient,
  squish: bubble.squish,
  homeRefresh,
  // Read anew at each access, since an imported binding can change; a plain property would keep
  // the value from loading time.
  get scr() {
    return scr
  },
}

/** The menu; its pages come to it as `pg_` and their name. */
const More = {
  screen: more.drawMore,
  back: more.backRow,
  bindBack: more.bindBack,
  setLang: more.setLang,
  get page() {
    return more.page
  },
  // An imported binding can't be assigned from outside its module, so writing goes through
  // `setPage`.
  set page(page) {
    more.setPage(page)
  },
}

/**
 * The keys are the outward names. A function may be renamed in its module, but a key has to stay
 * for those who look it up.
 */
export const published = {
  More,
  PetScreenArt043: screenArt,
  ResetSpielstand,
  UI,
  ZibboPlayerText007: playerText,
  __handleBack: handleBack,
  __zibboReleaseFooterHtml: releaseFooterHtml,
  __zibboReleaseIdentityV1: releaseIdentityV1,
  tabsHint: screens.tabsHint,
}

export function install(): void {
  // Pairs the names for `aliases`; the two with an underscore differ between the sides. `as const`
  // keeps the exact names in the type instead of plain strings.
  const fields = {
    petKey: 'petKey',
    transient: 'transient',
    transientUntil: 'transientUntil',
    talkUntil: 'talkUntil',
    emoteUntil: 'emoteUntil',
    lastTouch: 'lastTouch',
    _squishT: 'squishT',
    _squishAmp: 'squishAmp',
  } as const
  Object.defineProperties(UI, aliases(moment, fields))
}
