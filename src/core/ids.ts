const drawn = (bytes: number) => crypto.getRandomValues(new Uint8Array(bytes))

export const toHex = (bytes: Uint8Array): string =>
  Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('')

/** Random bytes that nobody can guess, as hex digits. */
export const randomHex = (bytes: number): string => toHex(drawn(bytes))

/** A random UUID, also where the page has no secure address. */
export function uuid(): string {
  const bytes = drawn(16)
  bytes[6] = (bytes[6] & 0x0f) | 0x40
  bytes[8] = (bytes[8] & 0x3f) | 0x80
  return toHex(bytes).replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}

/** Whether a value looks like one: so saves, runs and all that a server knows are named. */
export const isUuid = (value: unknown): value is string =>
  typeof value === 'string' && /^[\da-f-]{36}$/.test(value)
