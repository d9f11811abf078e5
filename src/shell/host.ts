/** What the phone app offers the page. A plain browser has none of it; each room declares what it uses. */
export interface Bridge {
  goHome?(): void
}

declare global {
  interface Window {
    PetBridge?: Bridge
    PetOnlineNative?: object
  }
}

export const bridge = (): Bridge | undefined => window.PetBridge
