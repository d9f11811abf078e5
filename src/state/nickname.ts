/** Control characters, and marks that are invisible or turn the reading direction. */
const REFUSED = /[\p{Cc}\u061C\u200B\u200E\u200F\u2028-\u202E\u2060\u2066-\u2069\uFEFF]/u
const LONE_SURROGATE = /\p{Cs}/u
const READABLE = /[\p{L}\p{N}\p{P}\p{S}]/u

export const NICKNAME_LENGTH = 14

/** The nickname as it is stored, or the empty text when it can't be one. */
export function normalizeNickname(text: unknown): string {
  if (typeof text !== 'string' || REFUSED.test(text) || LONE_SURROGATE.test(text)) return ''
  const name = text.normalize('NFC').trim().replace(/\s+/g, ' ')
  return [...name].length <= NICKNAME_LENGTH && READABLE.test(name) ? name : ''
}
