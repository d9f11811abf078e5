/*
 * Computes SHA-256 synchronously, of bytes or of a text in UTF-8. `roots` works out the constants
 * from the primes, then the padded input is folded into eight state words, one block of 64 bytes
 * after another.
 */
import { toHex } from '../src/core/ids'

/** The first 32 bits of the fractional parts of the roots of the first primes. */
function roots(count: number, power: number): number[] {
  const found: number[] = []
  for (let n = 2; found.length < count; n++) {
    let prime = true
    for (let d = 2; d * d <= n; d++) prime &&= n % d !== 0
    // `| 0` keeps the 32 bits as a signed number: for 2 and power 1/2, 0.41421… times 2 ** 32
    // becomes 0x6a09e667.
    if (prime) found.push(((n ** power % 1) * 2 ** 32) | 0)
  }
  return found
}

const K = roots(64, 1 / 3)
const turn = (word: number, by: number) => (word >>> by) | (word << (32 - by))

/** SHA-256, at once: the phone answers without a promise too. */
export function sha256Bytes(bytes: Uint8Array): Uint8Array {
  // The 9 makes room for the 0x80 and the 8-byte length: 55 bytes fit in one block, 56 need two.
  const padded = new Uint8Array(Math.ceil((bytes.length + 9) / 64) * 64)
  padded.set(bytes)
  padded[bytes.length] = 0x80
  const view = new DataView(padded.buffer)
  // The length is counted in bits, so its upper half is bytes * 8 / 2 ** 32.
  view.setUint32(padded.length - 8, Math.floor(bytes.length / 2 ** 29))
  view.setUint32(padded.length - 4, bytes.length << 3)
  const state = roots(8, 1 / 2)
  const w = new Int32Array(64)
  for (let at = 0; at < padded.length; at += 64) {
    for (let i = 0; i < 16; i++) w[i] = view.getInt32(at + 4 * i)
    for (let i = 16; i < 64; i++) {
      const [a, b] = [w[i - 15], w[i - 2]]
      const s0 = turn(a, 7) ^ turn(a, 18) ^ (a >>> 3)
      const s1 = turn(b, 17) ^ turn(b, 19) ^ (b >>> 10)
      // The Int32Array wraps this sum to 32 bits by itself.
      w[i] = w[i - 16] + s0 + w[i - 7] + s1
    }
    let [a, b, c, d, e, f, g, h] = state
    for (let i = 0; i < 64; i++) {
      const s1 = turn(e, 6) ^ turn(e, 11) ^ turn(e, 25)
      const first = (h + s1 + ((e & f) ^ (~e & g)) + K[i] + w[i]) | 0
      const s0 = turn(a, 2) ^ turn(a, 13) ^ turn(a, 22)
      const second = (s0 + ((a & b) ^ (a & c) ^ (b & c))) | 0
      ;[h, g, f, e, d, c, b, a] = [g, f, e, (d + first) | 0, c, b, a, (first + second) | 0]
    }
    for (const [i, word] of [a, b, c, d, e, f, g, h].entries()) state[i] = (state[i] + word) | 0
  }
  const digest = new DataView(new ArrayBuffer(32))
  for (const [i, word] of state.entries()) digest.setInt32(4 * i, word)
  return new Uint8Array(digest.buffer)
}

/** SHA-256 of a text as 64 digits. */
export const sha256 = (text: string): string => toHex(sha256Bytes(new TextEncoder().encode(text)))
