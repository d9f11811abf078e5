/*
 * Turns a password into a salt and a hash, and checks a password against such a pair. sealPassword
 * draws a new salt each time, so the same password gives different hashes; opens repeats the
 * stretching with the stored salt and compares.
 */
import { randomHex, toHex } from '../../src/core/ids'
import { sha256Bytes } from '../digest'

const BLOCK = 64
const ROUNDS = 1000

export interface Sealed {
  salt: string
  hash: string
}

const bytes = (text: string) => new TextEncoder().encode(text)

function joined(...parts: Uint8Array[]): Uint8Array {
  const whole = new Uint8Array(parts.reduce((sum, part) => sum + part.length, 0))
  let at = 0
  for (const part of parts) {
    whole.set(part, at)
    at += part.length
  }
  return whole
}

function hmac(key: Uint8Array, message: Uint8Array): Uint8Array {
  const pad = new Uint8Array(BLOCK)
  // A key longer than a block is hashed first; a shorter one is filled up with zeros by the fresh
  // array.
  pad.set(key.length > BLOCK ? sha256Bytes(key) : key)
  const mixed = (mask: number) => pad.map(byte => byte ^ mask)
  return sha256Bytes(joined(mixed(0x5c), sha256Bytes(joined(mixed(0x36), message))))
}

/** PBKDF2 with SHA-256, one block; few rounds, since nobody's real password ever comes here. */
function stretch(password: string, salt: string): string {
  const key = bytes(password)
  let round = hmac(key, joined(bytes(salt), Uint8Array.of(0, 0, 0, 1)))
  // A copy, because sum is changed in place while round feeds the next step.
  const sum = round.slice()
  // Starts at 1 since the first round is already done, which makes 1000 in all.
  for (let i = 1; i < ROUNDS; i++) {
    round = hmac(key, round)
    for (const [at, byte] of round.entries()) sum[at] ^= byte
  }
  return toHex(sum)
}

export function sealPassword(password: string): Sealed {
  const salt = randomHex(16)
  return { salt, hash: stretch(password, salt) }
}

export const opens = (password: string, { salt, hash }: Sealed) => stretch(password, salt) === hash
