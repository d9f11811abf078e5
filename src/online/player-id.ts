import { PetOnlineIdentity } from './identity'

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
