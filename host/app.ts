/** What the phone does for the page around it: going to the background, links, and the pet outside the game. */
export function app() {
  const companion = { overlay: false, lock: false, permission: false }
  return {
    goHome: () => {
      document.title = 'Zibbo (in the background)'
    },
    /** The link that has started the app (`phone.html?link=…`): handed over once, however often the page begins anew. */
    getDeepLink() {
      const link = new URLSearchParams(location.search).get('link') ?? ''
      if (sessionStorage.getItem('host.link') === link) return ''
      sessionStorage.setItem('host.link', link)
      return link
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
