/*
 * Gathers the running state, the texts, the profile and save stores and the functions around them
 * under one object, so that callers can reach them by name. It adds no logic: apart from two
 * getters, its entries pass on what other modules made.
 */
import { plain } from '../core/dom'
import { L, LANG, t, tx } from '../core/texts'
import { Zibbo003 } from './contract'
import { activePet, S } from './game-state'
import { load } from './load'
import { profileStore } from './profiles'
import { PetOriginalStateImport, PetSingleSaveCodec } from './projection'
import { adoptFresh, markDirty, save } from './save'
import { exportCode, importCode } from './save-code'
import { saveStore } from './save-port'

// What gets replaced has a getter: every reader must see the newest
export const published = {
  L,
  // A plain property would keep the language from the moment this object was built.
  get LANG() {
    return LANG
  },
  PetOriginalStateImport,
  PetSingleSaveCodec,
  PetText063: Object.freeze({ unescapeOnce: plain }),
  get S() {
    return S
  },
  Zibbo003,
  ZibboProfiles007: profileStore,
  ZibboStore007: saveStore,
  __adoptFresh: adoptFresh,
  activePet,
  exportCode,
  importCode,
  load,
  markDirty,
  save,
  t,
  tx,
}
