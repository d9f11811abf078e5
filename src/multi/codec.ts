/** What a field of each kind holds once it is read. */
interface Values {
  /** A whole number of at least 0. */
  u: number
  s: string
  b: boolean
  /** A text or none. */
  ns: string | null
  sa: string[]
  ua: number[]
}

type Kind = keyof Values

export type Spec = readonly { readonly k: string; readonly t: Kind }[]

type Decoded<S extends Spec> = { [F in S[number] as F['k']]: Values[F['t']] }

export interface Field {
  t: Kind
  v: unknown
}

/** What a visit code tells of a pet: species, stage, name, clothes, form, gold, difficulty, battle level, talents. */
export const VISIT_SPEC = [
  { k: 's', t: 's' },
  { k: 'st', t: 's' },
  { k: 'n', t: 's' },
  { k: 'a', t: 'sa' },
  { k: 'f', t: 'ns' },
  { k: 'g', t: 'b' },
  { k: 'm', t: 's' },
  { k: 'k', t: 'u' },
  { k: 'tl', t: 'ua' },
] as const satisfies Spec

const LONGEST_CODE = 4096
const LONGEST_NUMBER = 8

const isNumber = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0

function numberBytes(value: unknown): number[] {
  if (!isNumber(value)) throw new Error('code_number')
  const bytes: number[] = []
  let rest = value
  // Divided, not shifted: times are longer than 32 bits
  for (; rest > 127; rest = Math.floor(rest / 128)) bytes.push((rest % 128) + 128)
  return [...bytes, rest]
}

function textBytes(value: unknown): number[] {
  const text = String(value ?? '')
  encodeURIComponent(text) // Throws on half a character, which the encoder would replace
  const bytes = new TextEncoder().encode(text)
  if (bytes.length > 255) throw new Error('code_string')
  return [bytes.length, ...bytes]
}

function listBytes(value: unknown, entryBytes: (entry: unknown) => number[]): number[] {
  const list = value ?? []
  if (!Array.isArray(list) || list.length > 255) throw new Error('code_array')
  return [list.length, ...list.flatMap(entryBytes)]
}

const WRITERS: Record<Kind, (value: unknown) => number[]> = {
  u: numberBytes,
  s: textBytes,
  b: value => [value ? 1 : 0],
  ns: value => (value == null ? [0] : [1, ...textBytes(value)]),
  sa: value => listBytes(value, textBytes),
  ua: value => listBytes(value, numberBytes),
}

/** Reads fields one after another; each reader fails rather than guess. */
function readerOf(bytes: Uint8Array) {
  let at = 0
  const byte = () => {
    if (at >= bytes.length) throw new Error()
    return bytes[at++]
  }
  const u = () => {
    let value = 0
    for (let place = 0; ; place++) {
      const group = byte()
      value += (group % 128) * 128 ** place
      if (value > Number.MAX_SAFE_INTEGER || place >= LONGEST_NUMBER) throw new Error('code_number')
      if (group > 127) continue
      if (place > 0 && group === 0) throw new Error('code_canonical')
      return value
    }
  }
  const s = () => {
    const length = byte()
    const start = at
    at += length
    if (at > bytes.length) throw new Error()
    return new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes.subarray(start, at))
  }
  const b = () => {
    const flag = byte()
    if (flag > 1) throw new Error()
    return flag === 1
  }
  const list = <T>(entry: () => T) => Array.from({ length: byte() }, entry)
  const fields: { [K in Kind]: () => Values[K] } = {
    u,
    s,
    b,
    ns: () => (b() ? s() : null),
    sa: () => list(s),
    ua: () => list(u),
  }
  return { fields, atEnd: () => at === bytes.length }
}

const base64 = (bytes: Iterable<number>) =>
  btoa(Array.from(bytes, byte => String.fromCharCode(byte)).join(''))

/** Writes a record's fields, in their order, as the text of a share code. */
export const enc = (fields: readonly Field[]): string =>
  base64(fields.flatMap(({ t, v }) => WRITERS[t]?.(v) ?? []))

/**
 * Reads the text of a share code, or throws. Each record has exactly one text that is accepted: a code that was
 * used once can't be written a second way.
 */
export function dec<const S extends Spec>(text: unknown, spec: S): Decoded<S> {
  if (typeof text !== 'string' || text.length > LONGEST_CODE) throw new Error('code_size')
  const bytes = Uint8Array.from(atob(text), sign => sign.charCodeAt(0))
  if (base64(bytes) !== text) throw new Error('code_canonical')
  const { fields, atEnd } = readerOf(bytes)
  const record = Object.fromEntries(spec.filter(({ t }) => t in fields).map(({ k, t }) => [k, fields[t]()]))
  if (!atEnd()) throw new Error()
  return record as Decoded<S>
}

export const CODEC = { enc, dec }
