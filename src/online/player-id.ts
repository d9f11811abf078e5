import { PetOnlineIdentity } from './identity'

/** What players tell each other to be found. */
export const isPlayerId = (id: unknown): id is string => typeof id === 'string' && /^P[0-9A-F]{24}$/.test(id)

/** Puts the player's ID on the clipboard: the phone app does it, or else the page. */
export async function copyPlayerId(publicId: string): Promise<void> {
  const { native, context } = PetOnlineIdentity
  let isCopied = false
  try {
    isCopied = native?.copyId?.(context!.id, context!.epoch) === true
  } catch {
    // The page can do it too
  }
  if (!isCopied) await navigator.clipboard.writeText(publicId)
}
