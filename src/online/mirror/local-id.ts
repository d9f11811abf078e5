import { toHex } from '../../core/ids'

/** A lasting UUID for something that only this phone has a name for. */
export async function uuidFromLocal(value: unknown): Promise<string> {
  const text = new TextEncoder().encode(`zibbo-online-local-pet-v1:${value}`)
  const bytes = new Uint8Array(await crypto.subtle.digest('SHA-256', text)).slice(0, 16)
  bytes[6] = (bytes[6] & 0x0f) | 0x80
  bytes[8] = (bytes[8] & 0x3f) | 0x80
  return toHex(bytes).replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}
