import { PetSingleSaveCodec as codec } from '../../state/projection'
import { PetOnlineIdentity } from '../identity'
import { PetOnlineProgress } from '../match-options'
import { CARE_RULE_VERSION } from '../rule-version'
import { AccountCare } from './account-care'
import { adoptSnapshot } from './adopt'
import { MirroredAwards } from './awards'
import { activeCare, CareTransport } from './care-stream'
import { GuestProgress } from './guest'
import { openGuestCare } from './guest-care'
import { HandsetSession } from './handset'
import { reviewOriginal } from './import-review'
import { SingleSaveSync, syncProjection, wireChange } from './journal'
import { persistPresentation } from './preferences'
import { guestResumeState } from './resume'

// No way of the game leads here: saves live on the phone. Whoever lets them live on a server finds all for it by these
// names.

/** The account's pets on the server, for as long as saves may live there. */
export const accountCare = new AccountCare({
  identity: PetOnlineIdentity,
  bound: (method, path, body) => PetOnlineProgress.bound(method, path, body),
  read: () => PetOnlineProgress.read(),
})

const PetSingleSaveCodec = Object.freeze({ ...codec, wireChange, guestResumeState })

const guest = new GuestProgress(PetOnlineIdentity)

export const published = {
  PetSingleSaveSync: SingleSaveSync,
  PetAdoptSingleSave: adoptSnapshot,
  PetSingleSaveProjection: syncProjection,
  // It takes the place of the smaller one
  get PetSingleSaveCodec() {
    return PetSingleSaveCodec
  },
  PetGuestProgress: Object.assign(guest, { openCare: openGuestCare.bind(null, guest, PetOnlineIdentity) }),
  PetGuestProgressClass: GuestProgress,
  PetHandsetSessionClass: HandsetSession,
  PetCareTransportClass: CareTransport,
  PetMirroredAwardsClass: MirroredAwards,
  get PetActiveCareTransport() {
    return activeCare ?? undefined
  },
  PetOnlineCareRuleVersion: CARE_RULE_VERSION,
  PetPersistPresentation: persistPresentation,
  PetOnlineProgress: {
    care: accountCare.care.bind(accountCare),
    openCare: accountCare.openCare.bind(accountCare),
    previewOriginal: accountCare.previewOriginal.bind(accountCare),
    commitOriginal: accountCare.commitOriginal.bind(accountCare),
    reviewOriginal: reviewOriginal.bind(null, accountCare),
  },
}
