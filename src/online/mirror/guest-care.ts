/*
 * Opens the care page for a guest by giving openCareView callbacks that all lead back to one
 * GuestProgress. The guest's session is opened first, since the line and the page both build on
 * it. What the server answers is kept in that GuestProgress, and pageFacts joins it with the
 * language, sound and nickname of the local game for the page.
 */
import type { PlainMap } from '../../core/numbers'
import { openMultiplayer } from '../../games/duo/partner'
import type { GameState } from '../../state/game-state'
import { profileStore } from '../../state/profiles'
import type { Identity } from '../identity'
import type { CareValue } from './care-stream'
import { type CareView, careHost, endCare, openCareView } from './care-view'
import type { GuestProgress } from './guest'
import { persistPresentation } from './preferences'

/** What the page of the pets must know of who plays. */
export function pageFacts(value: PlainMap, local: GameState, identity: Identity): PlainMap {
  const { id: profileId, epoch: profileEpoch } = identity.context!
  const { playerId, revision, runtime, serverTime, state } = value
  const { playerNickname, lang, sound } = local
  return {
    profileId,
    profileEpoch,
    playerId,
    revision,
    runtime,
    serverTime,
    state: { ...(state as PlainMap), playerNickname },
    presentation: { lang, sound: { ...sound } },
  }
}

/** Opens the pets of a guest, whom the server looks after. */
export async function openGuestCare(
  guest: GuestProgress,
  identity: Identity,
  local: () => GameState,
  initialScreen = 'home',
): Promise<CareView> {
  careHost().close()
  const { playerId } = await guest.open(local())
  return openCareView({
    identity,
    guest: true,
    recover: () => guest.recoverPending(),
    keep: value => guest.keep(value),
    value: () => guest.value as CareValue,
    opened(stream) {
      guest.careStream = stream
    },
    // Runs before an ended line is opened anew. If the session now belongs to another playerId,
    // the waiting command was the former player's and must not be sent again, so it is dropped.
    // The whole page is then opened afresh, and false keeps the old page from connecting.
    async reopen() {
      const before = playerId
      const now = await guest.open(local())
      if (now.playerId === before) return true
      guest.pending.command = null
      careHost().close()
      await openGuestCare(guest, identity, local, initialScreen)
      return false
    },
    options(value, view) {
      // Waits until the page is closed before going elsewhere, so both are not open at once.
      const leaveFor = (act: () => void) => async () => {
        await view()?.close()
        act()
      }
      return {
        initialScreen,
        ...pageFacts(value, local(), identity),
        onClose: () => endCare(guest.careStream),
        onCommand: (request: Parameters<GuestProgress['command']>[0]) => guest.command(request, true),
        onPreferences: persistPresentation,
        onMultiplayer: leaveFor(() => openMultiplayer()),
        onProfilePicker: leaveFor(() => void guest.close().then(() => profileStore.openPicker())),
        onGame: (detail: object) =>
          leaveFor(() => dispatchEvent(new CustomEvent('pet-guest-game-request', { detail })))(),
      }
    },
  })
}
