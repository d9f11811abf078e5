/** What the phone does for the page around it: going to the background, and the pet outside the game. */
export function app() {
  const companion = { overlay: false, lock: false, permission: false }
  return {
    goHome: () => {
      document.title = 'Zibbo (in the background)'
    },
    overlayEnabled: () => companion.overlay,
    lockEnabled: () => companion.lock,
    buddyRunning: () => companion.overlay || companion.lock,
    canOverlay: () => companion.permission,
    applyBuddyPrefs: (overlay: boolean, lock: boolean) => void Object.assign(companion, { overlay, lock }),
    requestOverlay: () => {
      companion.permission = true
    },
    openAppDetails: () => {},
  }
}
